/*
 * Shows one prize whose look and ownership are settled in the constructor; Paint only draws them,
 * scaled to the box it is given. Both are readonly, so a legend won later is marked only on a new
 * item, such as SpinCaseContainer.Show builds.
 */
using Api;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A prize of the wheel: its picture, and how much of it or what it is called.</summary>
public sealed class SpinItem : PaintedWidget
{
    /// <summary>In its slice.</summary>
    public const float Side = 176;

    private readonly RewardLook look;
    private readonly bool isOwned;

    public SpinItem(SceneObject parent, SpinWheelRewards prize) : base(parent, prize.DisplayName)
    {
        look = RewardLook.Of(prize.Type, prize.Id, prize.Unit, prize.DisplayName);
        if (prize.Type == "consumable") look = look with { Text = prize.DisplayName };
        // One sees from afar where there is more to win.
        if (prize.Type is "coins" or "gems") look = look with { Picture = PackOf(prize.Type, prize.Unit) };
        isOwned = prize.Type == "character" && UserSession.Instance.Legends.GetCharacterFromInventory(prize.Id) != null;
        OwnSize = new System.Numerics.Vector2(Side);
    }

    private static string PackOf(string type, int unit)
    {
        // Counts the limits the unit exceeds, so a limit itself stays in the smaller pack: 500
        // coins pass only 250 and give Coins_Pack_2, 501 give Coins_Pack_3.
        var (pack, most) = type == "coins" ? ("Coins_Pack_", (int[])[250, 500, 1000]) : ("Gems_Pack_", [5, 10, 15]);
        return $"{pack}{1 + most.Count(limit => unit > limit)}";
    }

    protected override object? Appearance => (look, isOwned);

    protected override void Paint(Pen pen, SKRect box)
    {
        // The numbers below are meant for a box as wide as Side; at 352 the figure's 124 becomes
        // 248.
        var scale = box.Width / Side;
        // Whoever is his already stands back.
        using var faded = new SKPaint { Color = SKColors.White.WithAlpha(77) };
        // The layer fades picture or pin as a whole, to 77 of 255. It is closed before the text,
        // so YOURS keeps its full strength.
        if (isOwned) pen.Canvas.SaveLayer(faded);
        if (look.Picture.Length > 0) pen.Figure(look.Picture, box.MidX, box.Bottom - 42 * scale, 124 * scale);
        else pen.RewardPin(look.Pin, box.MidX, box.MidY - 16 * scale, 112 * scale);
        if (isOwned) pen.Canvas.Restore();
        pen.Text(isOwned ? "{check} YOURS" : look.Text, box.MidX, box.Bottom - 24 * scale, Style.Label, SKColors.White, Align.Centre, box.Width,
            stroke: 6 * scale, size: Theme.Current[Style.Label].Size * scale);
    }
}
