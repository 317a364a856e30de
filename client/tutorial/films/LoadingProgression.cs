/*
 * Shows a percentage as a bar with matching text; it starts hidden, and ActivatePanel sets it back
 * to zero before showing or hiding it.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>A bar that says how much of something has passed.</summary>
public sealed class LoadingProgression : Widget
{
    private readonly Bar progressSlider;

    public LoadingProgression(SceneObject? parent) : base(parent, "progress")
    {
        TakesInput = false;
        progressSlider = new Bar(this) { Place = Place.Fill(), Most = 100, Text = "0%" };
        SetActive(false);
    }

    public void ActivatePanel(bool on)
    {
        UpdateProgression(0);
        SetActive(on);
    }

    /// <param name="value">In percent.</param>
    public void UpdateProgression(int value)
    {
        // The cast drops any fraction, so an unchanged whole percent leaves bar and text as they
        // are.
        if ((int)progressSlider.Value == value) return;
        (progressSlider.Value, progressSlider.Text) = (value, $"{value}%");
    }
}
