using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Lets a text blink white.</summary>
public sealed class SelfBlink : Component
{
    /// <summary>For each sixtieth of a second.</summary>
    public float blinkRate = 0.01f;

    /// <summary>It never grows fainter than this, so that one can always read it.</summary>
    public float Faintest { get; set; }

    public Label? text;
    private float currentAlpha;
    private bool increase = true;

    protected override void OnEnabled() => increase = true;

    protected override void OnStarted()
    {
        text ??= Object as Label;
        if (text == null) throw new InvalidOperationException("No text assigned in SelfBlink");
        text!.OwnColour = SKColors.White;
    }

    protected override void OnUpdate()
    {
        if (text == null) return;
        currentAlpha += (increase ? blinkRate : -blinkRate) * Time.Delta * 60;
        if (currentAlpha >= 1) (currentAlpha, increase) = (1, false);
        else if (currentAlpha <= Faintest) (currentAlpha, increase) = (Faintest, true);
        text!.Opacity = currentAlpha;
    }
}
