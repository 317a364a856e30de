using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The bar that shows when to hit, whatever one bats with: in the first matches, and in practice. Afterwards whoever can hit in time bats without it, from the
/// first ball of a match to the last; only if he misses time and again it comes back, and stays. An ability may show it, too.
/// </summary>
public sealed class TimingGuide(SceneObject parent, PhysicsSceneManager match, Place place)
{
    private const int MatchesWithBar = 6, KnowsTheBeat = 85;

    /// <summary>Known from the first ball of the match on.</summary>
    private bool? isInUse;

    private int offBeats;

    /// <summary>So many misses bring it back. In an event few balls are left after two.</summary>
    private int OffBeatsInARow => match.Fixture.mCurrentMatchType == MatchType.eEventModeMatch_TopScorer ? 1 : 2;

    private const float SecondsToRead = 0.8f;

    /// <summary>Whoever takes up another way to bat has its beat to learn.</summary>
    private static string InTime => "StrokesInTime" + Way;
    private static string HasLeft => "TimingBarLeft" + Way;
    private static string HasHelped => "TimingBarSeen" + Way;
    private static string Way => OlderWays.BattingChoice is > 0 and var way ? way.ToString() : "";

    public ShotTimingUI Bar { get; } = new(parent) { Place = place };

    private ShotTiming Windows => match.mBatsmanManager.mTimingRange;

    /// <summary>Percent of his last strokes that were in time, the newest counting most. Who comes with matches behind him knows how it goes.</summary>
    private int SenseOfTime => Preferences.GetInt(InTime, match.Fixture.GetCurrentMatchCount < MatchesWithBar || Way != "" ? 50 : 85);

    public void On(GamePlayState entered)
    {
        switch (entered)
        {
            case GamePlayState.eBallLoopInitiate: Bar.Reset(); break;
            case GamePlayState.eBowlerThrowBall:
                // Now he looks at the ball.
                Bar.Note = "";
                Bar.Follow();
                break;
            case GamePlayState.eBallInField: Bar.After(SecondsToRead, Hide); break;
            case GamePlayState.eDroneUmpireState or GamePlayState.eRelaxState: Hide(); break;
        }
    }

    /// <summary>The batter gets ready, and sees where the good moments will be.</summary>
    public void Show()
    {
        LayWindows();
        var isOn = RemoteConfigService.Instance.RemoteConfigData.TimingBarOn == 1;
        var isShown = match.AtWork.View.Timing;
        var isBeginner = match.Fixture.GetCurrentMatchCount < MatchesWithBar
            || match.Fixture.mCurrentMatchType == MatchType.ePracticeModeMatch || SettingData.Instance.keepsTimingBar;
        var isLast = false;
        // Also when the settings have just asked for it.
        if (isBeginner) isInUse = true;
        if (isInUse == null)
        {
            // Between walls there is enough to look at: it takes its leave on grass.
            isInUse = SenseOfTime < KnowsTheBeat || !match.IsOutdoor && Preferences.GetInt(HasLeft) == 0;
            // He is not left alone from one ball to the next: he sees it once more, and reads that it goes.
            isLast = isInUse == false && Preferences.GetInt(HasLeft) == 0
                && (Preferences.GetInt(HasHelped) == 1 || match.Fixture.GetCurrentMatchCount <= 2 * MatchesWithBar);
            if (isLast) Preferences.Set(HasLeft, 1);
        }
        if (isInUse == true && isOn) Preferences.Set(HasHelped, 1);
        var isBack = !isBeginner && offBeats >= OffBeatsInARow;
        if (isBack && isInUse == false)
        {
            isInUse = true;
            // His next match begins with it.
            Preferences.Set(InTime, Math.Min(SenseOfTime, KnowsTheBeat - 30));
        }
        Bar.CancelTweens();
        // What is there can be read.
        Bar.Opacity = 1;
        Bar.SetActive(isShown || isOn && (isInUse == true || isLast));
        // On a new computer nobody has seen yet how well he times.
        Bar.Note = isLast ? (Preferences.GetInt(InTime) > 0 ? "GREAT TIMING! " : "") + "LAST BALL WITH THIS BAR (SEE SETTINGS)"
            : WhoTakesPerfect() is { Length: > 0 } whose ? whose
            : isBack ? "HIT WHEN THE WHITE DOT IS ON GREEN"
            : "";
    }

    /// <summary>As far as they are known before the ball is bowled.</summary>
    public void LayWindows()
    {
        match.StrokeTiming.UpdateTimingBasedOnBatBallConnectionPose();
        Bar.UpdateUI(Windows.GetTimingPercentage(0));
    }

    /// <summary>The ball has come so far that one sees where it will be.</summary>
    public void Foresee(float ballZ)
    {
        match.StrokeTiming.ForeseeTiming();
        Bar.UpdateUI(Windows.GetTimingPercentage(ballZ));
    }

    public void Follow(float ballZ) => Bar.Ball = Windows.GetTimingPercentage(ballZ)[7];

    /// <summary>The stroke has moved the windows a little: the bar shows what was judged.</summary>
    public void Judge(BatsmanOutput output, string word, float ballZ)
    {
        var judged = Windows.GetTimingPercentage(ballZ);
        Bar.UpdateUI(judged);
        Bar.Ball = output == BatsmanOutput.eNoShotPlayed ? 1 : judged[7];
        // The readings of the stroke have the word for it.
        Bar.Stop("");
        if (!match.IsTutorial) Learn(output != BatsmanOutput.eNoShotPlayed && word is "GOOD" or "PERFECT");
    }

    private void Learn(bool isInTime)
    {
        const float newest = 0.06f;
        Preferences.Set(InTime, (int)MathF.Round(float.Lerp(SenseOfTime, isInTime ? 100 : 0, newest)));
        offBeats = isInTime ? 0 : offBeats + 1;
    }

    /// <summary>A bar without green says whose doing that is, how long it lasts, and what is left to aim at.</summary>
    private string WhoTakesPerfect() => match.AtWork.Striker.Perfect > 0 ? ""
        : match.gearBoostManager.OfRival.FirstOrDefault(static boost => boost.mFuntionalityBoostType == FuntionalityBoostType.BadTiming) is { } boost
            ? $"{{ball}} {boost.Name.ToUpperInvariant()}, ALL INNINGS: HIT ON YELLOW" : "";

    /// <summary>Over it the umpire's call is read.</summary>
    public void GiveWayToWide()
    {
        if (Bar.IsActive && match.Ball.mMayBeWideBall && match.mCurrentGamePlayState >= GamePlayState.eBowlerThrowBall) Hide();
    }

    private void Hide() => Bar.SetActive(false);
}
