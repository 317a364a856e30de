/*
 * Darkens the edges of the picture while the last ball can still decide the match. Follow hears
 * each change of the match's state and lets share rise to 1 or fall to 0; Heart multiplies share
 * by a pulse in each update and writes the product to Opacity. The dark edge that Paint draws
 * stays the same throughout.
 */
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The last ball decides the match: the edges of the picture darken with the beat of a heart, until it is hit.</summary>
public sealed class Suspense : PaintedWidget
{
    private const float BeatsASecond = 1.3f, Weakest = 0.55f, SecondsToRise = 0.8f, SecondsToGo = 0.15f;
    private const int OneHit = 6;

    private readonly PhysicsSceneManager match;
    private float share;

    public Suspense(SceneObject? parent, PhysicsSceneManager match) : base(parent, "suspense")
    {
        this.match = match;
        (Place, TakesInput) = (Place.Fill(), false);
        match.GamePlayStateChanged += Follow;
        SetActive(false);
        Add<Heart>(heart => heart.Edge = this);
    }

    protected override object? Appearance => "suspense";

    /// <summary>As long as both can still win with it.</summary>
    private bool IsDecisive => match.Innings.HasTarget && match.scoreboard.GetBallsLeft() == 1 && match.scoreboard.RunsRequiredToWin() is > 0 and <= OneHit;

    private void Follow(GamePlayState left, GamePlayState entered)
    {
        if (entered == GamePlayState.eBowlingControlSelection && !ActiveSelf && IsDecisive)
        {
            SetActive(true);
            this.Tween(0, 1, SecondsToRise, now => share = now);
        }
        else if (entered is > GamePlayState.eBowlerThrowBall or GamePlayState.eBallLoopInitiate or GamePlayState.eNone && ActiveSelf)
        {
            // A rise that still runs would write share against the fall. The fall starts from the
            // share reached so far, so the edge does not jump.
            this.CancelTweens();
            this.Tween(share, 0, SecondsToGo, now => share = now).Then(() => SetActive(false));
        }
    }

    protected override void Paint(Pen pen, SKRect box)
    {
        var ink = pen.Theme[Role.Ink].Deep;
        // A unit circle stretched to an ellipse: clear up to half its radius, then darker. The
        // corners lie just beyond the radius, at about 1.01, and get the full 240.
        using var edge = new SKPaint
        {
            Shader = SKShader.CreateRadialGradient(new(0, 0), 1, [ink.WithAlpha(0), ink.WithAlpha(0), ink.WithAlpha(240)], [0, 0.5f, 1], SKShaderTileMode.Clamp,
                SKMatrix.CreateScaleTranslation(box.Width * 0.68f, box.Height * 0.72f, box.MidX, box.MidY)),
        };
        pen.Canvas.DrawRect(box, edge);
    }

    private sealed class Heart : Component
    {
        public Suspense Edge { get; set; } = null!;

        protected override void OnUpdate()
        {
            // Sixty seconds hold 78 whole beats (60 * 1.3), so the remainder starts again without
            // a jump.
            var beat = MathF.Pow(0.5f + 0.5f * MathF.Sin((float)(Time.Now % 60) * MathF.Tau * BeatsASecond), 3);
            Edge.Opacity = Edge.share * (Weakest + (1 - Weakest) * beat);
        }
    }
}
