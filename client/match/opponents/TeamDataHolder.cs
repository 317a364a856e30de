using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>One side of a match: four batters, then three bowlers.</summary>
public sealed class TeamDataHolder
{
    /// <summary>They stand first in the line-up; the others bowl.</summary>
    public const int Batters = 4;

    /// <summary>The parts of the body whose clothes travel to the other device, in this order.</summary>
    private static readonly ModelMeshType[] CostumeSlots =
        [ModelMeshType.eHair, ModelMeshType.eHead, ModelMeshType.eUpperbody, ModelMeshType.eLowerbody, ModelMeshType.eFeet, ModelMeshType.eAccessories];

    public List<CharacterSharedData> characterSharedDataList = [];
    public int UserCurrentAcademyLevel = 1;
    public bool mIsForOpponent;
    public ConsumableType battingConsumableType, bowlingConsumableType;

    /// <summary>The items that the side plays with.</summary>
    public string Bat = "", Ball = "";

    /// <summary>What they add to its play.</summary>
    public List<GearBoostInfo> BattingGearBoostInfos = [], BowlingGearBoostInfos = [];

    /// <summary>The player's squad as he has raised it, with the boosters that he has chosen.</summary>
    /// <param name="ground">The halls have a squad of their own.</param>
    public static TeamDataHolder OfPlayer(StadiumType ground = StadiumType.eOutdoor)
    {
        var squad = UserSession.Instance.SquadFor(ground).Select(DataContainer.Instance.allCharactersDataHolderObj.GetCharacterById)
            .OfType<CharacterFixedData>().ToArray();
        return OfPlayer(Whole(squad),
            static legend => new CharacterSharedData(legend.mCharacterId, legend.level, legend.characterCoustumeIdHolder.GetCurrentCostumesBasedOnPreset()));
    }

    /// <summary>
    /// He may have put somebody into his squad with a newer version of the game, whom this one doesn't know: then one of those plays with whom everybody
    /// begins, of the kind that is missing.
    /// </summary>
    private static CharacterFixedData[] Whole(CharacterFixedData[] squad)
    {
        CharacterFixedData[] usual = [.. Constants.DefaultCharacters.Select(Legends.Get)];
        return [.. squad, .. usual.Except(squad).OrderByDescending(each => Of(usual, each) - Of(squad, each)).Take(Math.Max(0, usual.Length - squad.Length))];

        static int Of(CharacterFixedData[] side, CharacterFixedData kind) => side.Count(each => each.isbatsman == kind.isbatsman);
    }

    /// <summary>
    /// Those whom the player has chosen for the event, at the event's levels. There runs are paid for, so everybody plays with the same bat.
    /// </summary>
    public static TeamDataHolder OfEvent() => OfPlayer(EventSquad.Instance.GetEventBattingSquadData(), static legend =>
        new CharacterSharedData(legend.mCharacterId, legend.EventLevel, legend.characterCoustumeIdHolder.GetCurrentCostumesBasedOnPreset())).WithEventBat();

    /// <summary>The bat that everybody has, and one's own ball.</summary>
    public TeamDataHolder WithEventBat() => InEvent(Ball);

    /// <summary>The bat and the ball that everybody has.</summary>
    public TeamDataHolder WithEventGear() => InEvent(Constants.DefaultGearId_Ball);

    /// <summary>There no tour limits anybody's level.</summary>
    private TeamDataHolder InEvent(string ball)
    {
        foreach (var legend in characterSharedDataList) legend.mCurrentcharUpgradeLevelAfterCap = legend.mCurrentCharUpgradeLevel;
        return UpdateOtherMeshData(Constants.DefaultGearId_Bat, ball);
    }

    private static TeamDataHolder OfPlayer(IEnumerable<CharacterFixedData> squad, Func<CharacterFixedData, CharacterSharedData> share)
    {
        var player = UserSession.Instance;
        return new TeamDataHolder
        {
            UserCurrentAcademyLevel = Math.Max(1, player.AcademyLevel),
            battingConsumableType = SelectedConsumables.Mine.Taken(batting: true),
            bowlingConsumableType = SelectedConsumables.Mine.Taken(batting: false),
            characterSharedDataList = [.. squad.OrderByDescending(static legend => legend.isbatsman).Select(share)],
        }.UpdateOtherMeshData(Preferences.GetText(OwnGear.GearKey(ModelMeshType.eBat)), Preferences.GetText(OwnGear.GearKey(ModelMeshType.eBall)));
    }

    /// <summary>A side for a lesson: legends as they are before anybody has trained them.</summary>
    public static TeamDataHolder Of(IEnumerable<CharacterId> legends, bool isForOpponent) =>
        new() { mIsForOpponent = isForOpponent, characterSharedDataList = [.. legends.Select(static legend => new CharacterSharedData(legend, 1))] };

    /// <summary>Legends whom this version knows, everybody once, and among them somebody who bowls and somebody who keeps wicket to him.</summary>
    public static bool IsSide(IEnumerable<int> legends)
    {
        CharacterId[] all = [.. legends.Select(static legend => (CharacterId)legend)];
        return all.Length >= Batters && all.Distinct().Count() == all.Length && all.All(Legends.Knows)
            && all.Select(static legend => Legends.Get(legend).mBowlingClass != BowlingClass.eNone).Distinct().Count() == 2;
    }

    public static TeamDataHolder OfOpponent(TeamDataBot told) => new TeamDataHolder
    {
        mIsForOpponent = true,
        UserCurrentAcademyLevel = Math.Max(1, told.UserAcademyLevel),
        characterSharedDataList =
        [
            .. told.CharacterDataList.Select(static legend => new CharacterSharedData((CharacterId)legend.CharacterId, legend.Level,
                [.. legend.MeshData.Select(static part => Worn(part.MeshSubData, part.CostumeIdList))])),
        ],
        battingConsumableType = (ConsumableType)told.BattingConsumable,
        bowlingConsumableType = (ConsumableType)told.BowlingConsumable,
    }.UpdateOtherMeshData(GearOf(told, ModelMeshType.eBat), GearOf(told, ModelMeshType.eBall));

    public TeamDataHolder UpdateOtherMeshData(string bat, string ball)
    {
        (Bat, Ball) = (bat, ball);
        (BattingGearBoostInfos, BowlingGearBoostInfos) = (GearAttributeFuntionalityLibary.Of(bat), GearAttributeFuntionalityLibary.Of(ball));
        return this;
    }

    /// <summary>Those who may bowl the next over: nobody does it twice before the others have.</summary>
    public CharacterSharedData[] BowlersBut(IReadOnlyCollection<CharacterId> rested)
    {
        var all = characterSharedDataList.Where(static each => Legends.Get(each.mCharacterId).mBowlingClass != BowlingClass.eNone).ToArray();
        var fresh = all.Where(each => !rested.Contains(each.mCharacterId)).ToArray();
        return fresh.Length > 0 ? fresh : all;
    }

    /// <summary>Those who still wait for their innings, in the order in which they come.</summary>
    /// <param name="place">How many have come before.</param>
    public IEnumerable<CharacterSharedData> BattersFrom(int place) => characterSharedDataList.Take(Batters).Skip(place);

    /// <summary>Changes the order of those who bat, from <paramref name="place"/> on. Whoever has come before, or only bowls, can't be sent in.</summary>
    public void SendIn(int place, IEnumerable<CharacterId> next)
    {
        foreach (var batter in next)
        {
            var now = characterSharedDataList.FindIndex(each => each.mCharacterId == batter);
            if (now < place || now >= Batters) continue;
            var chosen = characterSharedDataList[now];
            characterSharedDataList.RemoveAt(now);
            characterSharedDataList.Insert(place++, chosen);
        }
    }

    /// <summary>Strong computer opponents train their legends a little more.</summary>
    public void RaiseFor(int difficulty)
    {
        var more = difficulty switch { 3 => 1, >= 4 => 2, _ => 0 };
        characterSharedDataList = [.. characterSharedDataList.Select(legend =>
            new CharacterSharedData(legend.mCharacterId, legend.mCurrentCharUpgradeLevel + more, legend.currentCostumes))];
    }

    private static string GearOf(TeamDataBot told, ModelMeshType part) =>
        told.MeshData.FirstOrDefault(mesh => mesh.MeshSubData == (int)part)?.CostumeIdList.FirstOrDefault() ?? "";

    /// <summary>The side of somebody at another device, as he has sent it.</summary>
    public static TeamDataHolder OfOpponent(TeamData told) => new TeamDataHolder
    {
        mIsForOpponent = true,
        UserCurrentAcademyLevel = Math.Max(1, told.UserAcademyLevel),
        battingConsumableType = (ConsumableType)told.BattingConsumable,
        bowlingConsumableType = (ConsumableType)told.BowlingConsumable,
        characterSharedDataList =
        [
            .. told.CharacterDataList.Select(static legend => new CharacterSharedData((CharacterId)legend.CharacterId, legend.Level,
                [.. legend.MeshData.Select(static part => Worn(part.MeshSubData, part.CostumeIdList))])),
        ],
    }.UpdateOtherMeshData(told.MeshData.ElementAtOrDefault(0)?.CostumeIdList.FirstOrDefault() ?? "",
    told.MeshData.ElementAtOrDefault(1)?.CostumeIdList.FirstOrDefault() ?? "");

    public TeamData ToMessage() => new()
    {
        UserAcademyLevel = UserCurrentAcademyLevel, BattingConsumable = (int)battingConsumableType, BowlingConsumable = (int)bowlingConsumableType,
        MeshData = { new MeshData { MeshSubData = (int)ModelMeshType.eBat, CostumeIdList = { Bat } },
            new MeshData { MeshSubData = (int)ModelMeshType.eBall, CostumeIdList = { Ball } } },
        CharacterDataList = { characterSharedDataList.Select(static legend => new CharacterData
        {
            CharacterId = (int)legend.mCharacterId, Level = legend.mCurrentCharUpgradeLevel,
            MeshData = { CostumeSlots.Select(slot => new MeshData { MeshSubData = (int)slot, CostumeIdList = { legend.WornAt(slot) } }) },
        }) },
    };

    private static CharacterCoustumeIdHolderBasedOnType Worn(int part, IEnumerable<string> items) => new((ModelMeshType)part) { CoustumeIdList = [.. items] };

    /// <summary>Who stands for this side where both meet: nobody looks his own double in the face.</summary>
    /// <param name="seen">Those of the other side who stand there.</param>
    public CharacterSharedData? CaptainBeside(params IEnumerable<CharacterSharedData> seen) =>
        characterSharedDataList.Find(each => seen.All(other => other.mCharacterId != each.mCharacterId)) ?? characterSharedDataList.FirstOrDefault();

    public CharacterSharedData? Find(CharacterId id) => characterSharedDataList.Find(each => each.mCharacterId == id);

    /// <summary>The level that counts for this legend; one who is not of this side plays at the first.</summary>
    public int GetCurrentLvlAfterCap(CharacterId id) => Find(id)?.mCurrentcharUpgradeLevelAfterCap ?? 1;
}
