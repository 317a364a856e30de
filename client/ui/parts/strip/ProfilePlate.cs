using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Badge and name of a squad.</summary>
public sealed class ProfilePlate(SceneObject? parent, string team = "") : StripPlate(parent, "profile")
{
    /// <summary>Wider names are written smaller: coins and gems need their room.</summary>
    private const float Widest = 330;

    private string badge = "";
    private bool hasNews;

    /// <summary>He has won a badge, and not looked at it yet.</summary>
    public bool HasNews { get => hasNews; set => Show(ref hasNews, value); }

    public string Team { get => team; set => Show(ref team, value); }

    /// <summary>The picture of the squad's badge.</summary>
    public string Badge { get => badge; set => Show(ref badge, value); }

    public override string Caption => team;
    protected override object? Appearance => (team, badge, hasNews);
    // The count of news stands beside the name, not on it.
    protected override float Length => MathF.Min(Widest, Wide(team, Style.Label)) + (hasNews ? 156 : 130);

    protected override void PaintPlate(Pen pen, SKRect plate)
    {
        if (badge.Length > 0) pen.Figure(badge, plate.Left + 28, plate.MidY + 47, 94);
        else pen.Pin("crest", plate.Left + 28, plate.MidY, 92);
        pen.Text(team, plate.Left + 88, plate.MidY, Style.Label, SKColors.White, max: Widest + 8);
        if (hasNews) pen.Badge(plate.Right - BeforeNext, plate.Top + 6, "1");
    }
}
