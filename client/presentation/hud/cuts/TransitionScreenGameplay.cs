using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>
/// A great cut of the match: the ball rolls over the picture, as large as the screen is high, and what comes next lies behind it. On its leather stand
/// the sign of the tour and what the player does now.
/// </summary>
public sealed class TransitionScreenGameplay : Component
{
    private const float Seconds = 1.5f;

    /// <summary>Of the screen's height. Across the edge between both pictures it must cover all of it.</summary>
    private const float Radius = 0.66f;

    /// <summary>How fast it passes the middle, where one reads it, against how fast it comes and goes.</summary>
    private const float Pace = 0.13f;

    /// <summary>Updates; without a window nothing is ever drawn.</summary>
    private const int MostWaiting = 30;

    /// <summary>Over the match with all of its cards, and over the coach: they belong to the picture behind.</summary>
    private const int Above = Overlays.Loading - 1;

    private string look = "";
    private PlayerState begins;
    private RenderPicture before = null!;
    private RollingBall ball = null!;
    private float way;
    private int waited;
    private bool isRolling;

    /// <param name="owner">It goes with him.</param>
    /// <param name="ball">The look of the ball that is played with.</param>
    /// <param name="begins">What the player does in the innings that begins; none where nothing begins.</param>
    public static void PlayTransitionWithPause(SceneObject? owner, string ball, PlayerState begins = PlayerState.eNone) =>
        new Canvas("Transition", Above, owner) { TakesInput = false }.Add<TransitionScreenGameplay>(made => (made.look, made.begins) = (ball, begins));

    protected override void OnCreated()
    {
        VanishTextPopUp.Instance.CoveredBy = Object;
        before = Renderer.Instance.KeepLastPicture();
        var canvas = (Canvas)Object;
        _ = new Last(canvas, this);
        ball = new RollingBall(canvas, look, begins);
        Roll(0);
    }

    protected override void OnUpdate()
    {
        // A match that begins takes the machine's breath away: it comes when there is something to be seen of it.
        if (isRolling || !ball.HasPicture && waited++ < MostWaiting) return;
        isRolling = true;
        // The coach may hold the match at once: it rolls all the same.
        Object.Tween(Seconds, Roll).InRealTime().Then(Object.Destroy);
        SoundManager.Instance.PlayBeside("BallRolls");
    }

    protected override void OnDestroyed() => before.Dispose();

    private void Roll(float share)
    {
        var canvas = (Canvas)Object;
        var (radius, at) = (canvas.Height * Radius, share * 2 - 1);
        way = (Pace * at + (1 - Pace) * at * at * at) * (canvas.Width / 2 + radius * 1.1f);
        (ball.Place, ball.Angle) = (Place.Centre(way, 0, radius * 2 * RollingBall.Margin, radius * 2 * RollingBall.Margin), way / radius);
    }

    /// <summary>What was seen before, as far as the ball has not rolled yet.</summary>
    private sealed class Last : Widget
    {
        private const int Rings = 7;

        private readonly TransitionScreenGameplay roll;

        public Last(SceneObject? parent, TransitionScreenGameplay roll) : base(parent, "before") => (this.roll, Place) = (roll, Place.Fill());

        protected override void Draw(Brush brush)
        {
            // Where pictures come slowly the ball may still be missing: nothing is cut without it.
            var at = roll.ball.HasPicture ? Math.Clamp(Width / 2 + roll.way, 0, Width) : 0;
            if (at < Width && roll.before.Texture is { } texture)
                brush.Texture(texture, new SKRect(at, 0, Width, Height), new SKRect(at / Width * texture.Width, texture.Height, texture.Width, 0));
            if (!roll.ball.HasPicture) return;
            // It throws a soft shadow on both pictures.
            for (var i = 0; i < Rings; i++)
                brush.Circle(Width / 2 + roll.way, Height / 2 + 10, Height * Radius + 6 + i * 7, Theme.Current[Role.Ink].Deep.WithAlpha(22));
        }
    }

    /// <summary>The ball itself, and what is printed on it.</summary>
    private sealed class RollingBall : LiveStage
    {
        /// <summary>Round the leather, for the stitches that stand out of it.</summary>
        public const float Margin = 1.06f;

        /// <summary>Where stages lie, far from the field, numbers are too coarse for something as small as a ball: there it is as large as a man.</summary>
        private const float Enlarged = 24;

        private const float HalfHeight = 0.042f * Enlarged, Away = 5;

        private readonly SceneObject figure;
        private readonly Widget print;

        public RollingBall(SceneObject? parent, string look, PlayerState begins) : base(parent, "ball")
        {
            var (words, pin) = begins switch
            {
                PlayerState.eBattingTeam => ("YOU BAT", "bat"),
                PlayerState.eBowlingTeam => ("YOU BOWL", "stumps"),
                _ => ("", "bat"),
            };
            (Camera.Object.LocalPosition, Camera.OrthographicSize) = (new Vector3(0, 0, -Away), HalfHeight * Margin);
            figure = new SceneObject("rolling", Set) { LocalScale = new Vector3(Enlarged) };
            // One sees the seam run past the print.
            var seam = new SceneObject("seam", figure) { LocalEuler = new Vector3(0, 52, 90) };
            GearLooks.Of(look).Paint(seam.Add<ModelView>(static view => (view.Model, view.CastsShadow) = (Assets.Get<Model>("ball_near"), false)));
            print = new Widget(this, "print") { Place = Place.Centre(0, 0, 900, 760) };
            var tour = DataContainer.Instance.toursData.currentTourIndex;
            _ = new Icon(print, tour >= 0 ? TourSign.Of(tour) : pin, 430) { Place = Place.Top(words == "" ? 165 : 30), Role = Role.Sun };
            if (words != "") _ = new Label(print, words, Style.Hero, Colour.Sun) { Place = Place.Bottom(150), Scale = 1.2f, Outline = 8, Drop = 6 };
        }

        /// <summary>It can be seen.</summary>
        public bool HasPicture => Picture.HasPicture;

        /// <summary>How far it has turned, in radians with the clock.</summary>
        public float Angle
        {
            set
            {
                var degrees = float.RadiansToDegrees(value);
                (figure.LocalEuler, print.Turn, print.Opacity) = (new Vector3(0, 0, -degrees), degrees, HasPicture ? 1 : 0);
            }
        }
    }
}
