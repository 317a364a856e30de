using Quorvale.Engine;

namespace Quorvale;

/// <summary>What decided a match, and what else there is to tell. Where the runs did not, a press tells the rule behind it.</summary>
public sealed class DrawRulePanel : Row
{
    private const string DrawRule = "Both sides scored the same. These decide, in this order:\n\n"
        + "1.  more boundaries (none off no-balls)\n2.  more sixes\n3.  fewer dot balls (a wicket isn't one)\n4.  fewer wickets lost (run outs don't count)\n5.  the best single score";

    private static readonly string ExtraBallRule =
        $"Wides and no-balls are extras. Bowl {Judge.MaxNoBallCounterToLoose} of them in an innings, and you lose the match at once.";

    /// <param name="how">What decided it, in a few words.</param>
    /// <param name="more">What both sides had of it, where the runs were equal; else some advice, or what comes now.</param>
    public DrawRulePanel(SceneObject? parent, string how, GameWinThrough through, string? more = null) : base(parent, "how it was decided")
    {
        Gap = 18;
        var lines = new Column(this) { Gap = 4 };
        _ = new Label(lines, how, Style.Label);
        if (more != null) _ = new Label(lines, more, Style.Tag, Colour.Quiet);
        if (through is >= GameWinThrough.eWinbyDrawMostBoundaries and <= GameWinThrough.eWinbyDrawHighestIndivisualScore) Explain("A TIE", DrawRule, 620);
        else if (through is GameWinThrough.eWinByExceedExtraBalls or GameWinThrough.eLossByExceedExtraBalls) Explain("EXTRAS", ExtraBallRule, 420);
    }

    private void Explain(string title, string rule, float height) => _ = new KeyButton(this, "info", () =>
    {
        // Over everything that the result shows.
        var sheet = new Widget(GetAbove<MatchEndPanel>() ?? Parent, "rule") { Place = Place.Fill() };
        _ = new Veil(sheet);
        var popup = new PopupFrame(sheet, title, 900, height, sheet.Destroy);
        _ = new Label(popup, rule, Style.Body) { Place = Place.Top(110, 780, height - 150), Wrap = true, Align = Align.Left, FromTop = true };
    }) { Name = "rule", Size = new(62, 66) };
}
