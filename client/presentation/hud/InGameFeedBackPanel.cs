using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>One short line under the score that says what went well or wrong. A new line takes the place of the old one.</summary>
public sealed class InGameFeedBackPanel : Panel
{
    private readonly Icon sign;
    private readonly Label line;
    private readonly Vector2 rest;

    public InGameFeedBackPanel(SceneObject? parent) : base(parent, PanelKind.Float)
    {
        Name = "feedback";
        Place = Place.Top(300, 400, 76);
        rest = At;
        sign = new Icon(this, "ok", 64) { Place = Place.Left(16) };
        line = new Label(this, "", Style.Label, Colour.White) { Place = Place.Left(92) };
        SetActive(false);
    }

    /// <summary>Whether a banner stands where the line belongs; the line then goes below it.</summary>
    public Func<bool> HasBanner { get; set; } = () => false;

    private Vector2 BelowBanner => rest - new Vector2(0, 190);

    public void MakeRoomForBanner()
    {
        if (IsActive) SlideTo(BelowBanner, 0.2f).InRealTime();
    }

    public void FeedBackText(bool isPraise, string text, float seconds)
    {
        this.CancelTweens();
        SetActive(true);
        (line.Text, sign.Pin) = (text, isPraise ? "ok" : "warning");
        Size = new Vector2(line.Width + 124, 76);
        At = HasBanner() ? BelowBanner : rest;
        Opacity = 1;
        Scale = 0.7f;
        this.ScaleTo(1, 0.2f).With(Eases.BackOut).InRealTime();
        Leave(MathF.Max(seconds, 1));
    }

    public void Leave(float wait = 0) => FadeTo(0, 0.2f).After(wait).InRealTime().Then(() => SetActive(false));
}
