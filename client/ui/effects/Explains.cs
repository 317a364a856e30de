using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Says what something is to whoever lets the mouse rest on it. Nobody else hears it.</summary>
public sealed class Explains : Component
{
    private const float Rest = 0.6f;

    private float rested;
    private bool isKnown;
    private Vector2 beside;

    public Func<string> Words { get; set; } = static () => "";

    /// <summary>Where the arrow points: the words stand on the other side.</summary>
    public VanishingPopupItemTypes Arrow { get; set; } = VanishingPopupItemTypes.ArrowUp;

    protected override void OnCreated() => ((Widget)Object).Clicked += Learn;

    /// <summary>The mouse has not come: the thing has appeared below it.</summary>
    protected override void OnEnabled() => isKnown = true;

    /// <summary>After a click the player looks at what it has opened.</summary>
    private void Learn()
    {
        Fall();
        isKnown = true;
    }

    protected override void OnUpdate()
    {
        if (!ReferenceEquals(Game.Service<Canvases>().Pointers.Hovered, Object))
        {
            (isKnown, beside) = (false, Game.Current.Host.Hover);
            Fall();
            return;
        }
        // The strip has slid below a mouse that stands still.
        isKnown |= rested == 0 && Game.Current.Host.Hover == beside;
        if (isKnown) return;
        var isNew = rested <= Rest;
        rested += Time.RealDelta;
        if (!isNew || rested <= Rest || Words() is not { Length: > 0 } words) return;
        var what = (Widget)Object;
        var edge = Arrow switch
        {
            VanishingPopupItemTypes.ArrowLeft => new Vector2(what.Width / 2, 0), VanishingPopupItemTypes.ArrowRight => new Vector2(-what.Width / 2, 0),
            VanishingPopupItemTypes.ArrowDown => new Vector2(0, what.Height / 2), _ => new Vector2(0, -what.Height / 2),
        };
        VanishTextPopUp.Instance.ShowPopUp(Arrow, words, what.Middle + edge, about: what);
    }

    protected override void OnDisabled() => Fall();

    private void Fall()
    {
        if (rested > Rest) VanishTextPopUp.Instance.HidePopUp(Arrow);
        rested = 0;
    }
}
