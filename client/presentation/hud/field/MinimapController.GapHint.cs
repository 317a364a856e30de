using Quorvale.Engine;

namespace Quorvale;

// In his first match a player is shown where nobody stands, until he hits it there.
public sealed partial class MinimapController
{
    private const float HintShownFor = 5, HintAfterShot = 2.5f, Blink = 0.5f, NearEnough = 15;

    private const int MostGaps = 3;

    private bool mIsGapAssistRequired;

    /// <summary>Where there was room when the ball was bowled: afterwards nobody stands where he stood.</summary>
    private float? gapOfBall;

    private void UpdateGapHint(GamePlayState entered)
    {
        switch (entered)
        {
            case GamePlayState.eBallLoopInitiate when isFirstBall: CheckForGapAssistRequired(aIsOnFirstBall: true); break;
            case GamePlayState.eBowlingControlSelection when mIsGapAssistRequired: Run(ShowGapAssist()); break;
            case GamePlayState.eBowlerThrowBall: gapOfBall = sceneManager.mBatsmanManager.Gaps.GetDefaultMaxGapAngle(); break;
            case GamePlayState.eDroneUmpireState or GamePlayState.eRelaxState: CheckForGapAssistRequired(aIsOnFirstBall: false); break;
        }
    }

    private void CheckForGapAssistRequired(bool aIsOnFirstBall)
    {
        var isLearning = sceneManager.Fixture.mCurrentMatchType is MatchType.eLocalBotMatchOutdoor_BotBatFirst or MatchType.eLocalBotMatchOutdoor_PlayerBatFirst
            && sceneManager.Fixture.GetCurrentMatchCount <= 1 && sceneManager.IsBatting;
        mIsGapAssistRequired = isLearning && (aIsOnFirstBall || HasMissedGap());
    }

    /// <summary>A good shot that went where somebody stood. After a poor one there is something else to learn.</summary>
    private bool HasMissedGap() => sceneManager.Shot.CurrentBatsmanOutput <= BatsmanOutput.eAverageShot
        && !sceneManager.mScoreManager.currentBallResult.IsBoundary()
        && gapOfBall is { } gap
        && MathF.Abs(Angles.Between(gap, sceneManager.Shot.GetCurrentShotAngle)) > NearEnough;

    /// <summary>After a shot at a fielder: there was room for it here.</summary>
    public void UpdatePrecisionFeedBack(bool aMiss)
    {
        if (!aMiss) return;
        map.Hints = [.. sceneManager.mBatsmanManager.Gaps.GetGapAngles().Take(MostGaps)];
        this.After(HintAfterShot, () => map.Hints = []);
    }

    private IEnumerable<Wait> ShowGapAssist()
    {
        if (sceneManager.mBatsmanManager.Gaps.GetDefaultMaxGapAngle() is not { } gap) yield break;
        for (var left = HintShownFor; left > 0; left -= 2 * Blink)
        {
            map.Hints = [gap];
            yield return Wait.RealSeconds(Blink);
            map.Hints = [];
            yield return Wait.RealSeconds(Blink);
        }
    }
}
