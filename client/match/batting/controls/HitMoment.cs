using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The moment to hit. Ring, scope, pitch, words and sound tell of the same one.</summary>
public sealed class HitMoment : BattingPart
{
    /// <summary>Metres from the best moment at which the ring around the red ball is twice as wide as the scope.</summary>
    private const float RingDoublesIn = 8;

    private readonly PerfectTimingZone zone;
    private readonly ClosingRing ring;
    private readonly Label zoneName, prompt;
    private bool isNow, isCalled;

    public HitMoment(BattingControllerOptionC controls) : base(controls)
    {
        var stage = controls.Object;
        zone = new SceneObject("Perfect timing zone", Match.Object).Add<PerfectTimingZone>(made => made.Match = Match);
        ring = new ClosingRing(stage);
        zoneName = new Label(stage, "", Style.Tag, Colour.White) { Place = Place.BottomLeft().About(0, 0.5f), Outline = 5, Drop = 3 };
        prompt = new Label(stage, "", Style.Title, Colour.White) { Place = Place.BottomLeft().About(0.5f, 0.5f), Outline = 6, Drop = 5 };
    }

    /// <summary>He reads that he shall hit now.</summary>
    public bool IsPrompting => prompt.IsActive;

    /// <summary>He reads what the green on the pitch is for.</summary>
    public bool IsNamingZone => zoneName.IsActive;

    private Vector2 Perfect => StrokeTiming.GetTimingRange(BatsmanHitTiming.ePerfectTiming);

    /// <summary>Where the eye is anyway, a ring closes around the red ball: it lies on the scope when the ball is to be hit.</summary>
    public void CloseRing()
    {
        Scope.IsAlive = Hand.IsHolding && mCurrentGamePlayState < GamePlayState.eBowlerThrowBall;
        var (timing, perfect) = (StrokeTiming, Perfect);
        // It tells no more of the ball than one sees.
        var isTold = mCurrentGamePlayState == GamePlayState.eBowlerThrowBall && !Controls.HasPlayed && Dot.IsActive
            && (Guide.Bar.IsActive || timing.GetPerfectTimeZoneOnPitchStatus)
            && perfect.X > perfect.Y && AtWork.View is { Dot: 1, FalseDot: null } && BallPosition.Z > perfect.Y;
        var wasNow = isNow;
        isNow = isTold && timing.IsTimeToCall;
        if (isNow && !wasNow && timing.GetPerfectTimeZoneOnPitchStatus) Sounds?.PlayBeside(nameof(SoundLibary.UIInteractionSounds.TimeToHit));
        if (isTold) ring.Close(Dot.At, Scope.Width / 2 * Overlap.ScopeScale, 1 + (BallPosition.Z - (perfect.X + perfect.Y) / 2) / RingDoublesIn, isNow);
        else ring.Leave();
    }

    /// <summary>In the first matches the scope says itself when to let go, once it covers the ball; a master of timing sees it turn green.</summary>
    public void Call(float ballZ)
    {
        var perfect = Perfect;
        var speaks = mCurrentGamePlayState == GamePlayState.eBowlerThrowBall && StrokeTiming.IsTimeToCall
            && (Fixture.GetCurrentMatchCount <= 2 || Lesson.mIsTimingAssistOn) && (Hand.IsHolding || IsSwipe)
            && Course?.Now is not { Stands: true, Plays: false } && Overlap.Read();
        if (speaks != isCalled) Prompt(speaks);
        if (Controls.Striking == BattingClass.eTimingMaster || Fixture.mCurrentMatchType == MatchType.eFirstTraineeMatchOutdoor)
            Scope.Tint = ballZ < perfect.X && ballZ > perfect.Y ? Theme.Current[Role.Leaf].Light : SKColors.White;
    }

    public void Prompt(bool on)
    {
        // A pupil reads it on his coach's plate.
        isCalled = on;
        prompt.SetActive(on && Scope.IsActive && Course == null);
        prompt.Text = IsSwipe ? Sticks.InWords("SWIPE NOW") : "RELEASE NOW";
        Note.PutBeside(prompt);
        Scope.Tint = on ? Theme.Current[Role.Leaf].Light : SKColors.White;
    }

    /// <summary>Beside the stretch of the pitch that is meant, until the ball comes: then nobody reads.</summary>
    public void NameZone()
    {
        zoneName.SetActive(Help.NeedsBeat && !Steering.TellsOfBoard && StrokeTiming.GetPerfectTimeZoneOnPitchStatus && mCurrentGamePlayState < GamePlayState.eBowlerThrowBall);
        if (!zoneName.IsActive) return;
        // It is a time, not a place: the ball is met further on, at the red target.
        zoneName.Text = $"GREEN ZONE\n<size=80%>{(IsSwipe ? "SWIPE" : "LET GO")} WHILE THE\nBALL IS OVER IT</size>";
        // Behind the striker: on the other side lies the scope.
        var side = StrikerIsLefty ? 1 : -1;
        zoneName.Pivot = new Vector2(StrikerIsLefty ? 0 : 1, 0.5f);
        zoneName.At = OnCanvas(new Vector3(side * (PerfectTimingZone.HalfWidth + 0.1f), 0, (Perfect.X + Perfect.Y) / 2));
    }

    public void Hide()
    {
        foreach (var part in new Widget[] { ring, prompt, zoneName }) part.SetActive(false);
    }

    public void Remove() => zone.OrNull()?.Object.Destroy();
}
