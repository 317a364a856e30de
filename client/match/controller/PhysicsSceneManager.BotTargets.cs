using Quorvale.Engine;

namespace Quorvale;

// What the computer plays for. Whether it is to win was drawn before the match, by how the player has done so far.
public sealed partial class PhysicsSceneManager
{
    /// <summary>Whoever has made more in his first over gets harder balls in the second.</summary>
    private const int EasyOverRuns = 20;

    private ScriptedBowling? scriptedBowling;
    private int? chase;

    /// <summary>The backend's promise about this match; nothing lets the computer do its best.</summary>
    public bool? mBotWillWin { get; set; }

    private ScriptedBowling ScriptedBowling => scriptedBowling ??= new ScriptedBowling(this);

    public bool mIsChosseHardBowlingBotForSecondOver { get; private set; }

    /// <summary>The player's over is done.</summary>
    private void CheckForChangeInBowlingDifficulty() =>
        mIsChosseHardBowlingBotForSecondOver = RemoteConfigService.Instance.RemoteConfigData.NewBotBehaviourLogicOn
            && mCurrentMatchType is MatchType.eLocalBotMatchIndoor or MatchType.eLocalBotMatchOutdoor_PlayerBatFirst && mScoreManager.totalScore > EasyOverRuns;

    /// <summary>Runs that the computer goes for in this innings.</summary>
    private int TargetOfBot()
    {
        if (mFirstInningOver) return chase ??= SecondBattingTargetForBot(mMyScoreHolder.mTotalScore);
        return IsLocalBotMatch ? Tables.Get<BotMatches>("bot-matches").For(mCurrentMatchType).IstBattingTarget : BotTarget;
    }

    private int SecondBattingTargetForBot(int userTotalScore)
    {
        if (mBotWillWin is not { } willWin) return userTotalScore + 1;
        var table = Tables.Get<BotMatches>("bot-matches");
        var score = Math.Max(userTotalScore, table.For(mCurrentMatchType).MinSecondBattingTarget);
        if (BotDifficulty is >= 1 and <= 3 && CurrentTourIndex < table.MostChased.Length && score > table.MostChased[CurrentTourIndex]) willWin = false;
        int Share(int percent) => score * percent / 100;
        var (least, most) = (willWin, IsLocalBotMatch) switch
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
