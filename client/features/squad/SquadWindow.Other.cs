using Api;
using Quorvale.Engine;

namespace Quorvale;

// The squad on the other ground: it can become the same, and whoever comes into one may come into both.
public sealed partial class SquadWindow
{
    private string[] came = [], left = [];

    private StadiumType OtherGround => m_currentTab == Indoor ? StadiumType.eOutdoor : StadiumType.eIndoor;

    private void CheckAndEnableCopyBtn() =>
        copy.IsEnabled = !Me.SquadFor(StadiumType.eOutdoor).Order().SequenceEqual(Me.SquadFor(StadiumType.eIndoor).Order());

    private void OnClickCopySquadBtn() =>
        question.Open("COPY THE SQUAD", m_currentTab == Indoor ? "DO YOU WANT TO COPY THESE CHANGES TO THE OUTDOOR SQUAD?"
            : "DO YOU WANT TO COPY THESE CHANGES TO THE INDOOR SQUAD?", () => ChangeOther(squad =>
        {
            squad.Clear();
            foreach (var id in Me.SquadFor(Ground)) squad.Add(id);
        }));

    /// <summary>Whoever has just come in would be missed on the other ground.</summary>
    private void OfferOtherSquad(string[] came, string[] left)
    {
        (this.came, this.left) = ([.. came.Except(Me.SquadFor(OtherGround))], left);
        if (this.came.Length == 0) return;
        var who = this.came.Length == 1 ? Legends.GetCharacterById(this.came[0])!.mCharacterName : "They";
        if (m_currentTab == Indoor) Ask($"{who} outdoors, too?", "OUTDOORS, TOO", JoinOtherSquad);
        else Ask($"{who} in the halls, too?", "INDOORS, TOO", JoinOtherSquad);
    }

    /// <summary>They take the places of the same ones as here; where those don't play, of the weakest.</summary>
    private void JoinOtherSquad()
    {
        ChangeOther(squad =>
        {
            foreach (var legend in came.Select(Legends.GetCharacterById).OfType<CharacterFixedData>())
            {
                var leaving = squad.Where(id => !came.Contains(id)).Select(Legends.GetCharacterById).OfType<CharacterFixedData>()
                    .Where(each => each.isbatsman == legend.isbatsman)
                    .OrderByDescending(each => left.Contains(each.id)).ThenBy(static each => each.characterRarity)
                    .ThenBy(static each => each.level).FirstOrDefault();
                if (leaving != null) squad[squad.IndexOf(leaving.id)] = legend.id;
            }
        });
    }

    private void ChangeOther(Action<IList<string>> change)
    {
        var deck = Me.Deck.Clone();
        change(UserSession.PresetOf(deck, OtherGround).Squad);
        DeckKeeper.Instance.Arrange(deck);
        CheckAndEnableCopyBtn();
        // Nobody has to be asked about it any more.
        HideCoach();
        GenericToastMsg.Instance.ShowToast(ToastIcon.CopyIcon,
            m_currentTab == Indoor ? "OUTDOOR SQUAD UPDATED" : "INDOOR SQUAD UPDATED", GenericToastMsg.Short);
    }
}
