namespace Quorvale;

/// <summary>
/// Too many wrong balls lose a match. Whoever has bowled one reads at once how many that makes, and before he is in danger also what he can do;
/// when one more decides the match, both sides know.
/// </summary>
public sealed class WrongBallWarning : MatchPart
{
    private int warnedOf;
    private bool wasWide;

    public WrongBallWarning(PhysicsSceneManager match) : base(match)
    {
        match.GamePlayStateChanged += (_, entered) => { if (entered == GamePlayState.eBowlingControlSelection) WarnOfWrongBalls(); };
        match.BallScored += () =>
        {
            if (mScoreManager.currentBallResult.IsExtra() || mScoreManager.mIsRunoutAtNoBall) wasWide = mScoreManager.currentBallResult == BallResult.eWideBall;
        };
    }

    private void WarnOfWrongBalls()
    {
        const int most = Judge.MaxNoBallCounterToLoose;
        var (left, bowled) = (Fixture.scoreboard.Judge.WrongBallsLeft, Fixture.scoreboard.Judge.Batting.currentNoBallCounterToLoose);
        var isNew = bowled != warnedOf;
        warnedOf = bowled;
        var (what, help) = wasWide ? ("WIDE", "BOWL AT THE STUMPS") : ("NO-BALL", "STOP ON GREEN");
        // In practice they lose nothing, but one wants to bowl fewer.
        if (left > most && isNew && bowled > 0 && IsBowling && !IsTutorial)
            mGamePlayUIController.inGameFeedBackPanel.FeedBackText(false, $"{what}! {help}", 3, isOfStroke: true);
        if (left is < 1 or >= most || !isNew && left > 2) return;
        if (IsBatting)
        {
            if (isNew && left == 1) mGamePlayUIController.inGameFeedBackPanel.FeedBackText(true, "THEIR NEXT WIDE OR NO-BALL WINS YOU THE MATCH", 3);
            return;
        }
        mGamePlayUIController.inGameFeedBackPanel.FeedBackText(false, left switch
        {
            1 => $"ONE MORE WIDE OR NO-BALL LOSES THE MATCH: {help}",
            2 => $"EXTRAS: {bowled} OF {most}. TWO MORE LOSE THE MATCH: {help}",
            _ => $"{what}! {help}. {bowled} OF {most}: THE FIFTH LOSES THE MATCH",
        }, 4, isOfStroke: true);
    }
}
