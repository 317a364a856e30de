using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Where a batter's own shot goes, on a little field; or the part of his meter on which a bowler's own ball lies.</summary>
public sealed class SpecialSign(SceneObject parent) : Widget(parent, "own shot or ball")
{
    private const float FieldDip = 0.86f;

    private CharacterFixedData? legend;
    private (float From, float To)[] reach = [];

    /// <summary>
    /// From the first to the last degree of each part of the ground to which a batter's own shot goes, clockwise from straight down the pitch.
    /// </summary>
    public static IEnumerable<(float From, float To)> Reach(CharacterFixedData batter) =>
        from stroke in Tables.Get<BattingShotDataHolder>("shots").Strokes
        where stroke.Legends.Contains(batter.mCharacterId)
        from zone in stroke.Zones
        select Zones.GetZoneLimitAngle(Zones.InvertAndGetZoneInCaseOfLefty(zone, batter.isLefty));

    public void Show(CharacterFixedData shown) => (legend, reach) = (shown, [.. Reach(shown).Distinct()]);

    protected override void Draw(Brush brush)
    {
        if (legend == null) return;
        var (middle, radius) = (new Vector2(Width / 2, Height / 2), Width / 2);
        if (!legend.isbatsman)
        {
            AttributeIconAnimation.Meter(brush, middle + new Vector2(0, radius * 0.6f), radius, legend.SkillsAt(legend.currentLevelData)[1], isOnOwn: true);
            return;
        }
        var theme = Theme.Current;
        brush.Circle(middle.X, middle.Y, radius, SKColors.White);
        brush.Circle(middle.X, middle.Y, radius * 0.92f, theme[Role.Leaf].Base);
        // Seen from above, with the bowler's end on top; it pulses as long as one looks.
        var striker = middle + new Vector2(0, radius * 0.18f);
        var far = radius * FieldDip * (0.9f + 0.1f * MathF.Sin((float)(Time.RealNow % 10) * MathF.Tau));
        Span<Vector2> sector = stackalloc Vector2[8];
        sector[0] = striker;
        foreach (var (from, to) in reach)
        {
            for (var i = 1; i < sector.Length; i++)
            {
                var (sin, cos) = MathF.SinCos(float.DegreesToRadians(from + (to - from + 360) % 360 * (i - 1) / (sector.Length - 2)));
                sector[i] = middle + Vector2.Normalize(striker + new Vector2(sin, -cos) * radius - middle) * far;
            }
            brush.Shape(sector, theme[Role.Sun].Light);
        }
        brush.Rectangle(SKRect.Create(middle.X - radius * 0.07f, middle.Y - radius * 0.3f, radius * 0.14f, radius * 0.5f), theme[Role.Mango].Light);
        brush.Circle(striker.X, striker.Y, radius * 0.1f, theme[Role.Own].Deep);
    }
}
