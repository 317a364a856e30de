/*
 * Paints one side's result on a cloth, in a box 600 wide for the own side and 500 for the other.
 * The setters hand new values to Show. Appearance gathers the five values that Paint reads, so
 * another painted value belongs there too.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A side's score under its heroes: badge, name, runs and overs on its cloth.</summary>
public sealed class SideScore : PaintedWidget
{
    private readonly bool isOwn;
    private string name = "", score = "", overs = "", badge = "";

    public SideScore(SceneObject? parent, bool isOwn) : base(parent, isOwn ? "own score" : "other score") => this.isOwn = isOwn;

    public string Team { get => name; set => Show(ref name, value); }

    /// <summary>The picture of the side's badge.</summary>
    public string Badge { get => badge; set => Show(ref badge, value); }

    public string Score { get => score; set => Show(ref score, value); }
    public string Overs { get => overs; set => Show(ref overs, value); }
    public override string Caption => name;
    protected override object? Appearance => (name, score, overs, badge, isOwn);
    protected override Vector2 Measure(float width) => new(isOwn ? 600 : 500, 96);

    protected override void Paint(Pen pen, SKRect box)
    {
        var face = pen.Cloth(box, isOwn);
        if (badge.Length > 0) pen.Figure(badge, face.Left + 50, face.MidY + 46, 100);
        else pen.Pin(isOwn ? "crest" : "crest2", face.Left + 50, face.MidY - 4, 96);
        // With overs below it the score sits 16 above the middle instead of 4. It is drawn before
        // the name because its width limits the name.
        var wide = pen.Text(score, face.Right - 24, face.MidY - (overs.Length > 0 ? 16 : 4), Style.Heading, SKColors.White, Align.Right, size: 46);
        // Left inset 112, right inset 24, a gap of 20 and the score come off: a face 500 wide with
        // a score of 100 leaves 244.
        pen.Text(name, face.Left + 112, face.MidY - 4, Style.Label, SKColors.White, max: face.Width - 112 - 24 - 20 - wide);
        pen.Text(overs, face.Right - 24, face.MidY + 20, Style.Strong,
            isOwn ? pen.Theme.Quiet.OnOwn : pen.Theme.Quiet.OnOpponent, Align.Right, size: pen.Theme.Smallest);
    }
}
