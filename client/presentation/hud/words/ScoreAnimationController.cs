using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>One banner at a time for the events of a ball. When it has ended, whoever asked for it goes on.</summary>
public sealed class ScoreAnimationController(SceneObject sheet, FreeView view)
{
    private const float AboveReadings = -300;

    /// <summary>Seconds for which words stay where they have gone, unless the picture cuts: somebody may jump up and down before them.</summary>
    private const double Rest = 1;

    /// <summary>So little turns a picture in a frame that only breathes.</summary>
    private const float Calm = 0.004f;

    private double movedAt;
    private readonly CutWatch cut = new();
    private Vector3 lastWay;
    private Widget? banner, cheer;
    private Action? waiting;
    private float speed = 1;

    public ScoreAnimationType CurrentScoreAnimationType { get; set; }

    /// <summary>Whether it stands there now; heights are from the middle of the screen.</summary>
    public bool IsAt(float height, float high) =>
        cheer is { IsDestroyed: false, Opacity: > 0.3f } told && MathF.Abs(told.At.Y - height) < (told.Height + high) / 2;

    /// <param name="note">What it means, beside it. Then it stands until one has read both.</param>
    public void ShowScoreAnimation(ScoreAnimationType type, int runs, int extra, Action? then, string text, float delay, string note = "")
    {
        ResetScoreAnimation();
        CurrentScoreAnimationType = type;
        waiting = then;
        var (words, role, seconds) = Look(type, runs, extra, text);
        if (note.Length > 0) seconds = SecondsToRead;
        var shown = banner = new Widget(sheet, "banner") { Place = Place.Fill(), TakesInput = false };
        shown.After(delay, () =>
        {
            // A ball begins with it: in the middle somebody aims by now, under his clock.
            var isAside = type == ScoreAnimationType.FreeHit;
            var size = isAside ? 100
                : type is ScoreAnimationType.Quorvale or ScoreAnimationType.Four or ScoreAnimationType.SingleleRunsPossetive && text.Length == 0 ? 190
                : 130;
            var told = new Cheer(shown, words, size, role) { Place = Place.Centre(isAside ? -590 : 0, 190) };
            if (!isAside) KeepFree(told, isFirst: true);
            told.Jump();
            // The camera may turn to somebody meanwhile, and as late as while they fade.
            if (!isAside) told.Tween(seconds + Play.Fading, _ => KeepFree(told, isFirst: false));
            cheer = told;
            if (note.Length > 0) Explain(told, note);
            told.Add<Play>(play => (play.Banners, play.Left, play.Ended) = (this, seconds, () => Finish(shown)));
        });
    }

    private const float SecondsToRead = 3;

    /// <summary>On the side where there is more room; it goes where the words go, and with them.</summary>
    private static void Explain(Widget words, string note)
    {
        var side = words.At.X > 0 ? -1 : 1;
        VanishTextPopUp.Instance.ShowVanishTextPopUp(side > 0 ? VanishingPopupItemTypes.ArrowLeft : VanishingPopupItemTypes.ArrowRight, note,
            words.Middle + new Vector2(side * (words.Width / 2 + 44), 0), about: words);
    }

    /// <summary>In slow motion nobody reads one word for ever.</summary>
    public void UpdateAnimationSpeed(float timeScale) => speed = 2 - timeScale;

    /// <summary>A banner stands for its time, fades, and is over.</summary>
    private sealed class Play : Component
    {
        public const float Fading = 0.25f;

        public ScoreAnimationController Banners { get; set; } = null!;
        public float Left { get; set; }
        public Action Ended { get; set; } = null!;

        protected override void OnUpdate()
        {
            Left -= Time.Delta * Banners.speed;
            if (Left < 0) ((Widget)Object).Opacity = MathF.Max(0, 1 + Left / Fading);
            if (Left <= -Fading) Ended();
        }
    }

    /// <summary>Never over the ball, nor over the face of whoever is praised.</summary>
    private void KeepFree(Widget words, bool isFirst)
    {
        var place = view.PlaceFor(new Vector2(words.Width, words.Height), words.At);
        // Low down the card of whoever is out lies on the right, or the race of runner and ball.
        if (place.Y < -200 && sheet.FindBelow("batsman exit") != null || place.Y < 0 && sheet.FindBelow("run race") is Widget { IsActive: true })
            place.X = MathF.Min(place.X, -430);
        if (Camera.Main is not { } camera) return;
        var (hasCut, isTurning) = (cut.HasCut(camera), Vector3.Distance(camera.Object.Forward, lastWay) > Calm);
        lastWay = camera.Object.Forward;
        if (!isFirst && (place == words.At || !hasCut && Time.Now < movedAt + Rest && !view.HidesBall(new Vector2(words.Width, words.Height), words.At)))
            return;
        // As long as the picture turns to somebody they make way for him, and come to rest with it.
        (words.At, movedAt) = (place, isFirst || isTurning ? 0 : Time.Now);
        if (place.Y < AboveReadings)
            foreach (var readings in Game.All<ShotFeedback>()) readings.Hide();
    }

    /// <summary>Takes the banner away, and all that was to follow it. Nobody waits for them in vain.</summary>
    public void ResetScoreAnimation()
    {
        do GoOn();
        while (waiting != null);
    }

    private void GoOn()
    {
        var before = waiting;
        waiting = null;
        banner?.Destroy();
        banner = null;
        CurrentScoreAnimationType = ScoreAnimationType.None;
        before?.Invoke();
    }

    private void Finish(Widget shown)
    {
        if (ReferenceEquals(banner, shown)) GoOn();
    }

    private static (string Words, Role Role, float Seconds) Look(ScoreAnimationType type, int runs, int extra, string text) => type switch
    {
        ScoreAnimationType.Quorvale => ("SIX!", Role.Primary, 1.4f),
        ScoreAnimationType.Four => ("FOUR!", Role.Primary, 1.3f),
        ScoreAnimationType.WideBall_Left or ScoreAnimationType.WideBall_Right => ("WIDE", Role.Violet, 1),
        ScoreAnimationType.NoBall_Left or ScoreAnimationType.NoBall_Right or ScoreAnimationType.NoBall_Timer => ("NO BALL", Role.Violet, 1),
        ScoreAnimationType.Bowled => ("BOWLED!", Role.Cherry, 1.3f),
        ScoreAnimationType.Reprieve => ("NOT OUT!", Role.Leaf, 1.3f),
        ScoreAnimationType.Fooled => ("FOOLED!", Role.Sky, 1.3f),
        ScoreAnimationType.Stumped => ("STUMPED!", Role.Cherry, 1.3f),
        ScoreAnimationType.RunOut => ("RUN OUT!", Role.Cherry, 1.3f),
        ScoreAnimationType.CaughtOut => ("CAUGHT!", Role.Cherry, 1.3f),
        ScoreAnimationType.AllOut => ("ALL OUT", Role.Cherry, 1.2f),
        ScoreAnimationType.Duck => (text.Length > 0 ? text : "DUCK", Role.Mango, 1),
        ScoreAnimationType.Hattrick => ("HAT-TRICK!", Role.Primary, 1.4f),
        ScoreAnimationType.HalfCentury => ("FIFTY!", Role.Primary, 1.4f),
        ScoreAnimationType.FreeHit => ("FREE HIT", Role.Leaf, 1.2f),
        ScoreAnimationType.AbilityActivationMyTeam => ("ABILITY!", Role.Sky, 0.9f),
        ScoreAnimationType.AbilityActivationOpponent => ("ABILITY!", Role.Cherry, 0.9f),
        ScoreAnimationType.AbilityDual => ("SHOWDOWN!", Role.Violet, 0.9f),
        ScoreAnimationType.SingleleRunsNegative => ($"{runs}", Role.Cherry, 0.9f),
        ScoreAnimationType.SingleleRunsPossetive => (text.Length > 0 ? text : $"+{runs}", Role.Primary, 0.9f),
        ScoreAnimationType.MultipleRuns or ScoreAnimationType.BoosterRuns or ScoreAnimationType.AbilityRuns => ($"{runs} + {extra}", Role.Primary, 1.1f),
        _ => (text, Role.Primary, 0.9f),
    };
}
