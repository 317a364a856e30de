using Quorvale.Engine;

namespace Quorvale;

/// <summary>In his first match a player is shown where nobody stands, until he hits it there.</summary>
public sealed class GapHint : MatchPart
{
    private const float HintShownFor = 5, HintAfterShot = 2.5f, Blink = 0.5f, NearEnough = 15;

    private const int MostGaps = 3;

    private readonly MinimapController owner;
    private readonly MinimapView map;
    private bool mIsGapAssistRequired;

    public GapHint(MinimapController owner, MinimapView map) : base(owner.sceneManager) => (this.owner, this.map) = (owner, map);

    /// <summary>Where there was room when the ball was bowled: afterwards nobody stands where he stood.</summary>
    private float? gapOfBall;

    public void On(GamePlayState entered, bool isFirstBall)
    {
        switch (entered)
        {
            case GamePlayState.eBallLoopInitiate when isFirstBall: CheckForGapAssistRequired(aIsOnFirstBall: true); break;
            case GamePlayState.eBowlingControlSelection when mIsGapAssistRequired: owner.Run(ShowGapAssist()); break;
            case GamePlayState.eBowlerThrowBall when IsLearning: gapOfBall = mBatsmanManager.Gaps.GetDefaultMaxGapAngle(); break;
            case GamePlayState.eDroneUmpireState or GamePlayState.eRelaxState: CheckForGapAssistRequired(aIsOnFirstBall: false); break;
        }
    }

    private bool IsLearning => Fixture.mCurrentMatchType is MatchType.eLocalBotMatchOutdoor_BotBatFirst or MatchType.eLocalBotMatchOutdoor_PlayerBatFirst
        && Fixture.GetCurrentMatchCount <= 1 && IsBatting;

    private void CheckForGapAssistRequired(bool aIsOnFirstBall) => mIsGapAssistRequired = IsLearning && (aIsOnFirstBall || HasMissedGap());

    /// <summary>A good shot that went where somebody stood. After a poor one there is something else to learn.</summary>
    private bool HasMissedGap() => Shot.CurrentBatsmanOutput <= BatsmanOutput.eAverageShot
        && !mScoreManager.currentBallResult.IsBoundary()
        && gapOfBall is { } gap
        && MathF.Abs(Angles.Between(gap, Shot.GetCurrentShotAngle)) > NearEnough;

    /// <summary>After a shot at a fielder: there was room for it here.</summary>
    public void UpdatePrecisionFeedBack(bool aMiss)
    {
        if (!aMiss) return;
        map.Hints = [.. mBatsmanManager.Gaps.GetGapAngles().Take(MostGaps)];
        owner.After(HintAfterShot, () => map.Hints = []);
    }

    private IEnumerable<Wait> ShowGapAssist()
    {
        if (mBatsmanManager.Gaps.GetDefaultMaxGapAngle() is not { } gap) yield break;
        for (var left = HintShownFor; left > 0; left -= 2 * Blink)
        {
            map.Hints = [gap];
            yield return Wait.RealSeconds(Blink);
            map.Hints = [];
            yield return Wait.RealSeconds(Blink);
        }
    }
}
