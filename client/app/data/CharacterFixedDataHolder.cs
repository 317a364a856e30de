using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>A legend rose a level, or the backend says that he stands otherwise than the game thought.</summary>
public sealed record CharacterUpgraded(string m_id);

/// <summary>The player holds this many cards of a legend now.</summary>
public sealed record CharacterCardAdded(string m_id, int m_count);

/// <summary>All legends, by their numbers.</summary>
public sealed class CharacterFixedDataHolder
{
    private const string AutoClaim = "CharacterAutoClaim", New = "New_";

    public CharacterFixedDataHolder()
    {
        Message.Subscribe<CharacterUpgraded>(message => GetCharacterById(message.m_id)?.UpdateLevelData(), this);
        Message.Subscribe<CharacterCardAdded>(OnCardAdded, this);
    }

    public List<CharacterFixedData> CharacterFixedDataList { get; private set; } = [.. Enum.GetValues<CharacterId>()
        .Where(static id => id >= 0).Select(Legends.Get)];

    public CharacterFixedData? GetCharacterFixedData(CharacterId id) => CharacterFixedDataList.Find(each => each.mCharacterId == id);
    public CharacterFixedData? GetCharacterById(string id) => CharacterFixedDataList.Find(each => each.id == id);

    /// <summary>With these everybody begins.</summary>
    public IEnumerable<CharacterFixedData> Beginners => Constants.DefaultCharacters.Select(GetCharacterFixedData).OfType<CharacterFixedData>();

    public CharacterId GetCharacterEnumFromId(string id) => GetCharacterById(id)?.mCharacterId ?? CharacterId.None;

    public int GetNewPlayerCount => CharacterFixedDataList.Count(static each => each is { isNew: true, locked: false, UpgradeNotifiedByUser: false });

    /// <summary>Who came last and hasn't been seen in the squad yet.</summary>
    public CharacterFixedData? Newcomer => CharacterFixedDataList.Where(static each =>
        each is { enabled: true, locked: false, isNew: true, isInSquad: false, UpgradeNotifiedByUser: false })
        .MaxBy(static each => Preferences.GetInt(New + each.id));

    public int GetCharacterUpgradeCount => CharacterFixedDataList.Count(static each => each.IsUpgradable);

    /// <summary>Takes what the backend says. A legend of whom it says nothing is not in the game for now.</summary>
    public void UpdateScriptableCharacterFromApi(IEnumerable<Characters> characters)
    {
        foreach (var known in CharacterFixedDataList) known.enabled = false;
        foreach (var character in characters)
        {
            if (GetCharacterFixedData((CharacterId)character.CharacterId) is not { } known)
            {
                Log.Warn($"The backend speaks of a legend {character.CharacterId} whom this version does not know.");
                continue;
            }
            known.Update(character);
            known.isNew = Preferences.Has(New + known.id);
        }
        if (Preferences.GetInt(AutoClaim) == 0) _ = ClaimFirstCharacters();
    }

    /// <summary>The player's record is new: what he made of his legends may have changed elsewhere.</summary>
    public void TakeUp()
    {
        foreach (var known in CharacterFixedDataList)
        {
            if (!known.enabled) continue;
            var before = (known.level, known.units, known.locked);
            known.UpdateLevelData();
            if (before != (known.level, known.units, known.locked)) Message.Publish(new CharacterUpgraded(known.id));
        }
    }

    public void SetNew(string id, bool isNew)
    {
        if (GetCharacterById(id) is not { } known) return;
        known.isNew = isNew;
        if (isNew)
        {
            known.isFirst = true;
            // Whoever came last is the news.
            Preferences.Set(New + id, 1 + CharacterFixedDataList.Max(static each => Preferences.GetInt(New + each.id)));
        }
        else Preferences.Delete(New + id);
    }

    /// <summary>Lets the player be told again, if there is something to tell.</summary>
    public void ResetCharacterUpgradeNotification()
    {
        if (!CharacterFixedDataList.Exists(static each => each.IsUpgradable || each.isNew)) return;
        foreach (var known in CharacterFixedDataList) known.UpgradeNotifiedByUser = false;
    }

    /// <summary>The player has all of them before him: nobody needs to call him there any more.</summary>
    public void CharacterUpgradeNotified()
    {
        foreach (var known in CharacterFixedDataList) known.UpgradeNotifiedByUser |= known.IsUpgradable || known.isNew;
    }

    private void OnCardAdded(CharacterCardAdded message)
    {
        if (GetCharacterById(message.m_id) is not { } known) return;
        known.units = message.m_count;
        known.locked = false;
        ResetCharacterUpgradeNotification();
    }

    /// <summary>Once per installation the backend is asked for legends and clothes that this player should already have.</summary>
    private async Task ClaimFirstCharacters()
    {
        var failed = false;
        var reply = await NetworkService.ApiService.UpdateUserInventoryAsync(_ => failed = true);
        // Without an answer it is asked again with the next start.
        if (failed || reply == null) return;
        Preferences.Set(AutoClaim, 1);
        AllRewardGiverAndHandler.Book(reply, RewardPlace.DailyGift);
        foreach (var character in reply.Characters)
        {
            SetNew(character.Id, false);
            if (GetCharacterById(character.Id) is { } known) known.isFirst = false;
        }
    }
}
