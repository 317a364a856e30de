using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

// Free places: whoever wants another squad takes out whom he doesn't need, and then touches the others one after the other.
public sealed partial class SquadManager
{
    private FreePlace[] free = [];
    private bool hasTakenOut;

    /// <summary>All places are taken again.</summary>
    public event Action? Filled;

    /// <summary>The player would rather have those back whom he took out.</summary>
    public event Action? Regretted;

    public bool HasFreePlace => hasTakenOut && Array.Exists(squad, static each => each == null);

    /// <summary>As they stand on the board; nobody where a place is free.</summary>
    public CharacterFixedData?[] Places => [.. squad];

    /// <summary>Somebody else could take his place.</summary>
    public bool MayLeave(PlayerCard card) =>
        free.Length > 0 && card.m_placement == ePlacement.Squad && pavilion.Exists(each => !each.locked && each.isbatsman == card.Legend.isbatsman);

    /// <summary>Lets places be free for a while.</summary>
    public void AllowFreePlaces() => free = [.. slots.Select((slot, i) => new FreePlace(ours, i < Batters) { Place = slot.Place })];

    public void RemovePlayerCard(PlayerCard card)
    {
        var (legend, from) = (card.Legend, card.Middle);
        squad[Array.IndexOf(squad, legend)] = null;
        pavilion.Insert(0, legend);
        hasTakenOut = true;
        (chosen, CardInteractionType) = (null, SquadCardInteractionType.Normal);
        scroll.Offset = 0;
        Refresh();
        Move(legend, from);
    }

    /// <summary>He goes where the first place for one of his kind is free.</summary>
    private bool AddPlayerToTeam(PlayerCard card, int at = -1)
    {
        if (card.m_placement != ePlacement.Pavillion || card.m_locked || !HasFreePlace) return false;
        var place = at >= 0 ? at : Enumerable.Range(0, squad.Length).FirstOrDefault(i => IsFreeFor(i, card.Legend), -1);
        if (place < 0 || !IsFreeFor(place, card.Legend)) return false;
        var (legend, from) = (card.Legend, card.Middle);
        pavilion.Remove(legend);
        squad[place] = legend;
        NoteSeen(card);
        (chosen, CardInteractionType) = (null, SquadCardInteractionType.Normal);
        Refresh();
        Move(legend, from);
        if (HasFreePlace) return true;
        hasTakenOut = false;
        Filled?.Invoke();
        return true;
    }

    private bool IsFreeFor(int place, CharacterFixedData legend) => squad[place] == null && place < Batters == legend.isbatsman;

    /// <summary>The free place under a card in the hand.</summary>
    private int FreePlaceUnder(Vector2 at) => Array.FindIndex(free, place => place.ActiveSelf && place.Covers(at));

    private void Move(CharacterFixedData legend, Vector2 from)
    {
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.CardSwap);
        if (CardOf(legend) is not { } card) return;
        card.Opacity = 0;
        // Where it lies is known once the list is laid out anew.
        this.After(0, () => Fly(legend, from, card.Middle));
        this.After(FlightTime, () =>
        {
            card.Opacity = 1;
            card.Punch(1.08f, 0.25f);
        }).InRealTime();
    }

    private void ShowFreePlaces()
    {
        for (var i = 0; i < free.Length; i++) free[i].SetActive(hasTakenOut && squad[i] == null);
    }

    /// <summary>An outline where a card belongs.</summary>
    private sealed class FreePlace(SceneObject parent, bool bats) : PaintedWidget(parent, "free place")
    {
        protected override object? Appearance => bats;

        protected override void Paint(Pen pen, SKRect box)
        {
            pen.Panel(box, PanelKind.Float);
            pen.Stitch(box, pen.Theme.Radius.L, SKColors.White.WithAlpha(150), 14);
            pen.Pin(bats ? "bat" : "ball", box.MidX, box.MidY - 24, 110);
            pen.Text("FREE", box.MidX, box.MidY + 70, Style.Label, SKColors.White, Align.Centre);
        }
    }
}
