using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>One short line under the score that says what went well or wrong. A new line takes the place of the old one.</summary>
public sealed class InGameFeedBackPanel : Panel
{
    private const float Coming = 0.2f;

    private static readonly Vector2 LineRest = new(92, 0);

    private readonly Icon sign;
    private readonly Label line;
    private readonly Vector2 rest;

    public InGameFeedBackPanel(SceneObject? parent) : base(parent, PanelKind.Float)
    {
        Name = "feedback";
        // Below the word on the timing, and the ground's own board.
        Place = Place.Top(330, 400, 76);
        rest = At;
        sign = new Icon(this, "ok", 64) { Place = Place.Left(16) };
        line = new Label(this, "", Style.Label, Colour.White) { Place = Place.Left(92) };
        Add<MakesRoom>();
        SetActive(false);
    }

    /// <summary>Whether a banner stands where the line belongs; the line then stays below it.</summary>
    public Func<bool> HasBanner { get; set; } = () => false;

    private Vector2 Home => HasBanner() ? rest - new Vector2(0, 190) : rest;

    public void FeedBackText(bool isPraise, string text, float seconds)
    {
        this.CancelTweens();
        line.CancelTweens();
        SetActive(true);
        (line.Text, sign.Pin) = (text, isPraise ? "ok" : "warning");
        Size = new Vector2(line.Width + 124, 76);
        At = Home;
        // The plate comes from one side, its words from the other.
        this.Tween(0, 1, Coming, share => (Pivot, Opacity) = (new Vector2(0.5f + 0.35f * (1 - share), Pivot.Y), share)).With(Eases.SineOut).InRealTime();
        line.At = LineRest + new Vector2(240, 0);
        line.SlideTo(LineRest, Coming).With(Eases.SineOut).InRealTime().Then(() => { if (isPraise) sign.Punch(); });
        Leave(MathF.Max(seconds, 1));
    }

    public void Leave(float wait = 0) => FadeTo(0, 0.2f).After(wait).InRealTime().Then(() => SetActive(false));

    private sealed class MakesRoom : Component
    {
        protected override void OnUpdate()
        {
            var panel = (InGameFeedBackPanel)Object;
            panel.At = Vector2.Lerp(panel.At, panel.Home, 0.25f);
        }
    }
}
