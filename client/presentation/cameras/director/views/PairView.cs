using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>A camera that stands still has the ball and whoever goes for it in the picture, if they aren't too far apart.</summary>
internal sealed class PairView(UniCamController director, Vector3? eye = null) : LooseBallView(director)
{
    /// <summary>Of a camera that stands and waits, in degrees.</summary>
    public const float StillView = 30;

    /// <summary>From the ball to what one looks at.</summary>
    public Vector3 Lean { get; set; }

    /// <summary>The view widens as far as it must; in degrees, it never becomes less than this.</summary>
    public float Least { get; set; } = StillView;

    protected override Character? Comes => Hero;

    /// <summary>One sees him come, not go: from as far ahead of him as the walls leave room. None when there is none.</summary>
    public static PairView? WhereTheyMeet(UniCamController director) => new PairView(director).EyeWhereTheyMeet is { } eye ? new PairView(director, eye) : null;

    private Vector3? EyeWhereTheyMeet
    {
        get
        {
            const float height = 1.7f, leastAhead = 0.1f, farAside = 60;
            ReadOnlySpan<float> farAway = [6.8f, 5.4f, 4.4f];
            var place = Outlook.MeetingPoint with { Y = 0 };
            var coming = Chaser is { } fetcher ? Standpoints.WayOfFace(fetcher) : Vector3.Normalize(Vector3.UnitZ * 0.01f - place);
            // The ball comes there, too: beside its way one stands well.
            var right = Vector3.Cross(Vector3.UnitY, coming);
            var wanted = coming + right * (Vector3.Dot(BallAt - place, right) > 0 ? -0.8f : 0.8f);
            foreach (var away in farAway)
            {
                var stand = Standpoints.WithRoom(place, wanted, away);
                if (Vector3.Dot(Vector3.Normalize(stand - place), coming) < leastAhead) continue;
                // Out of a corner one would see only the ball, and he would still be on his way.
                if (Chaser is { } runs && MathF.Abs(Angles.Between(Angles.YawOf(BallAt - stand), Angles.YawOf(runs.Position - stand))) > farAside) continue;
                return stand with { Y = height };
            }
            return null;
        }
    }

    public override void Begin()
    {
        if (eye is not { } place) return;
        Director.FreeSight.End();
        StandAt(place, BallAt, StillView);
        Frame(1);
    }

    public override void GoOn()
    {
        Frame(0.07f);
        ComeNearRollingBall();
    }

    /// <param name="share">Of the way to there, in a frame.</param>
    public void Frame(float share)
    {
        const float widest = 46, aspect = Standpoints.Aspect, ofHim = 0.9f, halfOfHim = 1.25f;
        var (middle, view) = (BallAt, Least);
        if (BallAt.Y < 4 && Chaser is { } chaser)
        {
            var (toBall, toChaser) = (BallAt - UniCam.Position, chaser.myCharacter.RootPosition - UniCam.Position);
            var apart = Angles.Between(Angles.YawOf(toBall), Angles.YawOf(toChaser));
            var most = widest * aspect * 0.75f;
            if (MathF.Abs(apart) < most)
            {
                view = MathF.Max(view, MathF.Min(MathF.Max(MathF.Abs(apart) / (aspect * 0.75f),
                    float.RadiansToDegrees(2 * MathF.Atan(halfOfHim / MathF.Max(toChaser.Length(), 1)))), widest));
                middle = UniCam.Position + Vector3.Transform(toBall, Angles.FromEuler(0, apart / 2, 0));
                // He is to be seen from head to foot, and the ball at his feet.
                middle.Y = MathF.Max(middle.Y, ofHim);
            }
        }
        Lean = Vector3.Lerp(Lean, middle - BallAt, share);
        Pivot.Position = BallAt + Lean;
        Widen(view, share);
    }
}
