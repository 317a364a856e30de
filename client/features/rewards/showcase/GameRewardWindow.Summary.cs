using Quorvale.Engine;
using static Quorvale.SoundLibary;

namespace Quorvale;

// In the end all of it lies there.
public partial class GameRewardWindow
{
    /// <summary>
    /// Past the best of the new legends, for nobody shall miss him by mistake. He goes by himself, and whoever presses again sees him on his card.
    /// </summary>
    private void ShowAll()
    {
        // The key stays in its place: a second press belongs to the first.
        if (isInHurry && Time.RealNow - since < LeastLook) return;
        if (isInHurry || unmet.Count == 0)
        {
            RevealAllRewards();
            return;
        }
        isInHurry = true;
        show?.Stop();
        PutAway();
        bag.HideAll();
        // Nobody is asked to go on before he has seen who it is.
        tapToContinue.SetActive(false);
        show = Run(Celebrate([unmet[^1]]));
    }

    /// <summary>All that came, as large as it fits; what came in several parts is one card.</summary>
    private void RevealAllRewards()
    {
        // On its way out its buttons can still be pressed.
        if (shown is not { } all) return;
        show?.Stop();
        Clear();
        bag.HideAll();
        // One heading is enough.
        foreach (var widget in (ReadOnlySpan<Widget>)[skip, tapToContinue, left, occasion]) widget.SetActive(false);
        Light(Role.Violet);
        summary.SetActive(true);
        foreach (var card in cards.Children.ToArray()) card.Destroy();
        useHint.SetActive(RewardOrder.Flat(all.Gains).Any(static gain => GainWords.DoorOf(gain) != null));
        foreach (var gain in Gain.Sum(RewardOrder.Flat(all.Gains)))
            // What leads nowhere is as good as the ground.
            if (GainWords.DoorOf(gain) is { } door) CardOf(cards, gain, clicked: () => LeaveFor(door));
            else CardOf(cards, gain).TakesInput = false;
        var count = cards.Children.Count;
        if (count == 0)
        {
            Leave();
            return;
        }
        // Beside a few there is room for somebody who is glad of them.
        var aside = count <= Few ? BesideFew : 0;
        summary.Place = Place.Fill(right: aside);
        if (aside > 0)
        {
            SetStage(Stand with { At = new(960 - aside / 2, 0) });
            CallHolder(UserSession.Instance.Captain, CharacterRarity.common);
        }
        // As square as the screen is; more than six never stand in one row.
        var columns = Enumerable.Range(1, ExtraUtils.GetSplitCount(count).First).MaxBy(columns => ScaleFor(columns, count, aside));
        (cards.Columns, cards.Scale) = (columns, ScaleFor(columns, count, aside));
        for (var i = 0; i < count; i++)
        {
            var card = (Widget)cards.Children[i];
            card.Scale = 0;
            // One after the other also because each is drawn when it is seen first.
            card.ScaleTo(1, 0.25f).With(Eases.BackOut).After(i * 0.035f);
        }
        collect.Place = Place.Bottom(48, 360, 124, -aside / 2);
        nextKit.Place = Place.Bottom(48, 320, 124, 380 - aside / 2);
        collect.SetActive(true);
        nextKit.SetActive(all.NextKit != null);
        since = Time.RealNow;
        SoundManager.Instance.PlaySFXSound(UIInteractionSounds.RewardClaim);
    }

    private static float ScaleFor(int columns, int count, float aside) =>
        MathF.Min(LargestCard, MathF.Min((RoomForCards.X - aside) / (columns * 258 - 26), RoomForCards.Y / ((count + columns - 1) / columns * 416 - 60)));
}
