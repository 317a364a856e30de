using Quorvale.Engine;

namespace Quorvale;

/// <summary>What the computer plays for. Whether it is to win was drawn before the match, by how the player has done so far.</summary>
public sealed class ComputersGoal(PhysicsSceneManager match) : MatchPart(match)
{
    /// <summary>Whoever has made more in his first over gets harder balls in the second.</summary>
    private const int EasyOverRuns = 20;

    /// <summary>Between walls runs are harder to get than on a ground: the near boards pay little.</summary>
    private const float BetweenWalls = 0.85f;

    private int? chase;
    private float grit;

    public BotSystem? scriptedBowling { get; set; }

    /// <summary>How long a side holds out that chases more than it can get: 1 nearly to the end, close to 0 hardly at all.</summary>
    public float Grit => grit > 0 ? grit : grit = Chance.Float(0.2f, 0.8f);

    public BotSystem BotSystem => scriptedBowling ??= new BotSystem(Match);

    public bool mIsChosseHardBowlingBotForSecondOver { get; private set; }

    /// <summary>The player's over is done.</summary>
    public void CheckForChangeInBowlingDifficulty() =>
        mIsChosseHardBowlingBotForSecondOver = RemoteConfigService.Instance.RemoteConfigData.NewBotBehaviourLogicOn
            && Fixture.mCurrentMatchType is MatchType.eLocalBotMatchIndoor or MatchType.eLocalBotMatchOutdoor_PlayerBatFirst
            && mScoreManager.totalScore > EasyOverRuns;

    /// <summary>Runs that the computer goes for in this innings.</summary>
    public int TargetOfBot()
    {
        if (Fixture.mFirstInningOver) return chase ??= SecondBattingTargetForBot(Fixture.scoreboard.mMyScoreHolder.mTotalScore);
        return Fixture.IsLocalBotMatch ? Tables.Get<AutomatedBowlingCn>("bot-matches").GetBotMatchCondition(Fixture.mCurrentMatchType).IstBattingTarget
            : IsOutdoor ? Fixture.BotTarget
            : (int)(Fixture.BotTarget * BetweenWalls);
    }

    private int SecondBattingTargetForBot(int userTotalScore)
    {
        if (Fixture.mBotWillWin is not { } willWin) return userTotalScore + 1;
        var table = Tables.Get<AutomatedBowlingCn>("bot-matches");
        var score = Math.Max(userTotalScore, table.GetBotMatchCondition(Fixture.mCurrentMatchType).MinSecondBattingTarget);
        if (Fixture.BotDifficulty is >= 1 and <= 3 && Fixture.CurrentTourIndex < table.MostChased.Length && score > table.MostChased[Fixture.CurrentTourIndex])
            willWin = false;
        int Share(int percent) => score * percent / 100;
        var (least, most) = (willWin, Fixture.IsLocalBotMatch) switch
        {
            (true, _) => (Share(110), Math.Max(Share(110), Share(120))),
            (_, false) => (Share(50), Share(70)),
            _ when score < 21 => (Share(50), score - 3),
            _ when RemoteConfigService.Instance.RemoteConfigData.NewBotBehaviourLogicOn => (Share(70), Share(85)),
            _ => (Share(30), Share(score >= 41 ? 50 : score >= 31 ? 60 : 70)),
        };
        if (!willWin) (most, least) = (Math.Max(1, most), Math.Min(Math.Max(1, least), Math.Max(1, most)));
        return Chance.Int(least, most + 1);
    }
}
