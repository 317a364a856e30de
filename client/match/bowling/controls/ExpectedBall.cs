using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Where the computer's batter waits for the next ball, once the bowler has let it see a pattern: red while the mark lies there, green where the ball
/// would surprise it. So the bowler sees what he can play with before he bowls, and not only afterwards.
/// </summary>
public sealed class ExpectedBall : Widget
{
    private const float EyeSize = 46, Gap = 10, BesidePitch = 1.75f, SecondsToLook = 0.2f;

    private readonly PhysicsSceneManager match;
    private readonly Label words;
    private readonly Icon eye;
    private Vector3 place;
    private bool? isElsewhere;
    private double nextLook;

    public ExpectedBall(SceneObject parent, PhysicsSceneManager match) : base(parent, "expected ball")
    {
        this.match = match;
        Place = Place.Fill();
        TakesInput = false;
        words = new Label(this, "", Style.Tag, Colour.White)
        {
            Place = Place.BottomLeft().About(1, 0.5f), Align = Align.Right, Outline = 5, Drop = 3, TakesInput = false,
        };
        eye = new Icon(this, "eye", EyeSize) { Place = Place.BottomLeft().About(0.5f, 0.5f), TakesInput = false };
        SetActive(false);
    }

    /// <summary>The next ball begins. In a lesson, and against a player, nobody knows.</summary>
    public void Tell()
    {
        SetActive(match.Fixture.IsAgainstThisDevice && !match.IsTutorial && match.Innings.BatterEye.ExpectedPlace is not null);
        if (!IsActive) return;
        place = match.Innings.BatterEye.ExpectedPlace!.Value;
        isElsewhere = null;
        if (Camera.Main is { } camera) Compare(camera);
    }

    private Role Tone => isElsewhere == true ? Role.Leaf : Role.Cherry;

    /// <summary>The mark has come out of what the batter waits for, or back to it.</summary>
    public void Compare(Camera camera)
    {
        if (!IsActive) return;
        var beside = camera.ToCanvas(place with { X = BesidePitch });
        (eye.At, words.At) = (beside - new Vector2(EyeSize / 2 + Gap, 0), beside - new Vector2(EyeSize + 2 * Gap, 0));
        // What the batter has just used is read in the same place, and first.
        if (Time.RealNow >= nextLook) (nextLook, words.Opacity) = (Time.RealNow + SecondsToLook, match.mGamePlayUIController.IsRivalTold ? 0 : 1);
        var now = match.Innings.BatterEye.IsElsewhere(match.Trajectory.P3);
        if (now == isElsewhere) return;
        isElsewhere = now;
        var name = match.Striker.GetCharacterData.mCharacterName.ToUpperInvariant();
        (words.Text, eye.Role) = ($"{name} EXPECTS\n{(now ? "IT HERE" : "THIS BALL")}", Tone);
        eye.Punch(1.4f, 0.3f);
    }

    protected override void Draw(Brush brush)
    {
        if (Camera.Main is not { } camera) return;
        const int points = 24;
        Span<Vector2> ring = stackalloc Vector2[points + 1];
        for (var i = 0; i <= points; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / points);
            var at = camera.ToCanvas(place + new Vector3(cos * BatterEye.SameLine, 0.02f, sin * BatterEye.SameLength));
            ring[i] = new Vector2(at.X, Height - at.Y);
        }
        var tone = Theme.Current[Tone];
        brush.Shape(ring, tone.Base.WithAlpha(70));
        brush.Line(ring, 9, Theme.Current[Role.Ink].Base.WithAlpha(200));
        brush.Line(ring, 5, tone.Light);
    }
}
