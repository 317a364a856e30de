using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Runner and ball on their way to the same stumps: who is ahead gets there first.</summary>
public sealed class RunRace : PaintedWidget
{
    private const float High = 52, Words = 176, Lane = 190, SecondsOfLane = 4;

    /// <summary>Seconds ahead of the ball that leave no doubt.</summary>
    public const float Safe = 0.45f;

    /// <summary>By so much a throw may still be slower than it looks: whoever runs is not lost before.</summary>
    private const float Hope = 0.25f;

    /// <summary>Seconds by which it must have become better before one reads so: words that change to and fro advise nobody.</summary>
    private const float Steady = 0.15f;

    private (Role Verdict, bool IsAsked)? told;
    private readonly Icon runner, ball;
    private readonly Label word;

    public RunRace(SceneObject? parent) : base(parent, "run race")
    {
        OwnSize = new Vector2(Words + Lane + 84, High);
        word = new Label(this, "", Style.Tag, Colour.White) { Place = Place.Left(24) };
        runner = new Icon(this, "run", 44) { Place = Place.Left(0).About(0.5f, 0.5f) };
        ball = new Icon(this, "ball", 30) { Place = Place.Left(0).About(0.5f, 0.5f) };
        SetActive(false);
    }

    /// <summary>What a run would be now: safe, a risk, or the end of somebody's innings.</summary>
    public Role Verdict { get; private set; }

    /// <summary>Another ball, another race.</summary>
    public void Begin()
    {
        told = null;
        SetActive(true);
    }

    /// <param name="home">Seconds until the batter has his bat over the line.</param>
    /// <param name="thrown">Seconds until the ball is there.</param>
    /// <param name="isAsked">Nobody runs yet: it is told whether he should, and not how he has hit.</param>
    /// <param name="areOurs">Ours run; when the others do, their luck is not green.</param>
    /// <param name="isUp">Somebody is about to catch it: no run is safe before he has dropped it.</param>
    public void Show(float home, float thrown, bool isAsked, bool areOurs, bool isUp)
    {
        var spare = thrown - home;
        Verdict = isUp ? Role.Sun : Judge(spare, isAsked);
        told = isUp ? null : (Verdict, isAsked);
        word.Text = isUp ? "CATCH?" : (Verdict, areOurs) switch
        {
            (Role.Sun, _) => "CLOSE!",
            (Role.Leaf, true) => "SAFE",
            (Role.Leaf, false) => "THEY GET IN",
            (_, false) => "RUN OUT!",
            _ => isAsked ? "NO RUN" : "TOO LATE",
        };
        word.OwnColour = Theme.Current[areOurs ? Verdict : Verdict switch { Role.Leaf => Role.Paper, Role.Cherry => Role.Leaf, _ => Verdict }].Light;
        (runner.At, ball.At) = (On(home), On(thrown));
    }

    private Role Judge(float spare, bool isAsked)
    {
        var now = Of(spare);
        if (told is not { } last || last.IsAsked != isAsked || last.Verdict == Role.Leaf || now is Role.Cherry || now == last.Verdict) return now;
        return Of(spare - Steady) is var surely && surely != Role.Cherry ? surely : last.Verdict;

        Role Of(float seconds) => seconds >= Safe ? Role.Leaf : seconds > (isAsked ? 0 : -Hope) ? Role.Sun : Role.Cherry;
    }

    public override string Caption => word.Text;
    protected override object? Appearance => null;

    private static Vector2 On(float seconds) => new(Words + 22 + Lane * (1 - Math.Clamp(seconds / SecondsOfLane, 0, 1)), 0);

    protected override void Paint(Pen pen, SKRect box)
    {
        pen.Plate(box, High / 2, pen.Ink.WithAlpha(200));
        pen.Plate(Pen.Box(box.Left + Words + 14, box.MidY - 4, Lane + 16, 8), 4, SKColors.White.WithAlpha(60));
        for (var i = -1; i <= 1; i++) pen.Plate(Pen.Box(box.Right - 36 + i * 9, box.MidY - 17, 6, 34), 3, pen.Theme[Role.Wood].Light);
    }
}
