using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>assets/data/gear.json: what the bats and balls look like that players collect.</summary>
public sealed record GearLooks(GearLook[] Bats, GearLook[] Balls)
{
    /// <summary>The look of a bat or ball by its key; what nobody knows looks like the first of its kind.</summary>
    public static GearLook Of(string key)
    {
        var table = Tables.Get<GearLooks>("gear");
        var kind = key.StartsWith("gear_bat", StringComparison.Ordinal) ? table.Bats : table.Balls;
        return Array.Find(kind, each => each.Key == key) ?? kind[0];
    }
}

/// <param name="Body">Colour of the leather, or of the blade.</param>
/// <param name="Accent">Colour of the seam; of sticker and grip.</param>
public sealed record GearLook(string Key, string Name, string Rarity, string Body, string Accent)
{
    /// <summary>What everybody begins with.</summary>
    public bool IsOrdinary => Key.EndsWith("_default", StringComparison.Ordinal);

    /// <summary>What flares up around it: its own colours, and fire around an ordinary one.</summary>
    public (SKColor Inner, SKColor Outer) Flames => IsOrdinary
        ? (new SKColor(0xFFFFE27A), new SKColor(0xFFFF7A1E)) : (Pen.Mix(SKColor.Parse(Accent), SKColors.White, 0.35f), SKColor.Parse(Body));

    public void Paint(ModelView view)
    {
        var (body, accent) = (SKColor.Parse(Body), SKColor.Parse(Accent));
        foreach (var material in new[] { "Leather", "Wood" }) view.Colour(material, body);
        view.Colour("WoodEdge", Pen.Mix(body, SKColors.Black, 0.25f));
        foreach (var material in new[] { "Seam", "Sticker", "Grip" }) view.Colour(material, accent);
    }
}

/// <summary>The bat and the ball that are played with now: those of the side that bats, and of the one that bowls.</summary>
public sealed class BatBallInfo(PhysicsSceneManager match)
{
    private const string DefaultBat = "gear_bat_default", DefaultBall = "gear_ball_default";

    public string GetCurrentBat => BatOf(match.Innings.BattingTeam);
    public string GetCurrentBall => BallOf(match.Innings.FieldingTeam);

    public static string BatOf(TeamDataHolder team) => KeyOf(team.Bat, DefaultBat);
    public static string BallOf(TeamDataHolder team) => KeyOf(team.Ball, DefaultBall);

    private static string KeyOf(string item, string otherwise) =>
        DataContainer.Instance.globalInventoryHolder.GetGlobalInventoryObjectFromDictonary(item)?.AssetUrl is { Length: > 0 } key ? key : otherwise;
}
