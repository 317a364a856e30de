using Quorvale.Engine;

namespace Quorvale;

/// <summary>Stands wherever nothing is left to do but to go on, and names what the player has in his hand.</summary>
public sealed class GoOnWord : Label
{
    public const string ByMouse = "CLICK TO CONTINUE";

    private const string ByKeys = "ENTER TO CONTINUE", ByPad = "PRESS A TO CONTINUE";

    public GoOnWord(SceneObject? parent, Style style = Style.Label) : base(parent, Now, style, Colour.White)
    {
        Outline = 5;
        Add<Follows>();
    }

    /// <summary>What there is to be read once he has done so.</summary>
    public string? Answer { get; set; }

    private static string Now => KeyCap.InHand switch { InHand.Pad => ByPad, InHand.Keys => ByKeys, _ => ByMouse };

    private sealed class Follows : Component
    {
        protected override void OnUpdate() => ((GoOnWord)Object).Text = ((GoOnWord)Object).Answer ?? Now;
    }
}
