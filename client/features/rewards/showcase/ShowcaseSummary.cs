using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>In the end all of it lies there, as large as it fits, and leads to where it is used.</summary>
public sealed class ShowcaseSummary : ShowcasePart
{
    private const float LargestCard = 1.35f, BesideFew = 620;
    private const int MostColumns = 8, Few = 4;

    private static readonly Vector2 Room = new(1780, 630);

    private readonly Widget page;
    private readonly Grid cards;
    private readonly Label useHint;

    public ShowcaseSummary(GameRewardWindow window) : base(window)
    {
        page = new Widget(window.Root, "summary") { Place = Place.Fill() };
        new Label(page, "YOU GOT", Style.Hero, Colour.White) { Place = Place.Top(44), Outline = 7, Drop = 5 };
        cards = new Grid(page, MostColumns) { Place = Place.Centre(0, 36), Cell = new(232, 356), Gap = new(26, 60), LastRow = Lean.Middle };
        useHint = new Label(page, "CLICK A REWARD TO USE IT", Style.Label, Colour.White) { Place = Place.Bottom(190), Outline = 5 };
    }

    public bool IsOpen => page.ActiveSelf;
    public void Hide() => page.SetActive(false);

    /// <summary>What came in several parts is one card.</summary>
    /// <returns>The room beside them for somebody who is glad of them; nothing where there are no cards.</returns>
    public float? Lay(IReadOnlyList<Gain> gains)
    {
        page.SetActive(true);
        foreach (var card in cards.Children.ToArray()) card.Destroy();
        useHint.SetActive(gains.Any(static gain => GainWords.DoorOf(gain) != null));
        foreach (var gain in Gain.Sum(gains))
            // What leads nowhere is as good as the ground.
            if (GainWords.DoorOf(gain) is { } door) ShowcaseCards.CardOf(cards, gain, clicked: () => Window.LeaveFor(door));
            else ShowcaseCards.CardOf(cards, gain).TakesInput = false;
        var count = cards.Children.Count;
        if (count == 0) return null;
        var aside = count <= Few ? BesideFew : 0;
        page.Place = Place.Fill(right: aside);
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
        return aside;
    }

    private static float ScaleFor(int columns, int count, float aside) =>
        MathF.Min(LargestCard, MathF.Min((Room.X - aside) / (columns * 258 - 26), Room.Y / ((count + columns - 1) / columns * 416 - 60)));
}
