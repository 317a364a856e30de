using Quorvale.Engine;

namespace Quorvale;

/// <summary>The names of the keys that move the mark, pull the ball and lean it. Who has used a key often enough needn't read its name any more.</summary>
public sealed class BowlingKeys : BowlingPart
{
    private readonly KeyHint[] keys;

    public BowlingKeys(BowlingControllerOptionF controls) : base(controls)
    {
        Row = new Row(controls.Panel, "keys of the ball") { Place = Place.BottomRight(48, 32), Gap = 12 };
        keys = [new KeyHint(Row, "LENGTH", new KeyCap(KeyCap.Mouse, "STICK", "ARROWS")), new KeyHint(Row, "PULL", new KeyCap("SPACE", "A")),
            new KeyHint(Row, "SWING", new("Q", "LB"), new("E", "RB"))];
    }

    public Row Row { get; }

    private static string NameOf(KeyHint key) => key.Caption + (KeyCap.IsPad ? " on a pad" : "");

    public void Show()
    {
        foreach (var key in keys) key.SetActive(!Hud.NewKeys.HasUsed(NameOf(key)));
    }

    /// <summary>The ball is on its way: what he has used for it he knows a little better.</summary>
    public void Learn()
    {
        const float leastSwing = 0.3f;
        foreach (var key in keys)
            if (key.Caption switch { "LENGTH" => Mark.IsUsed, "PULL" => Sling.IsPulled, _ => MathF.Abs(Sling.Lean) > leastSwing })
                Hud.NewKeys.Use(NameOf(key));
    }
}
