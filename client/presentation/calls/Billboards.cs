/*
 * Picks the message for the boards and hands its name to the match through ShowBillboard. Two
 * state handlers set up in the constructor report how the match stands, while boosters and ball
 * results come in through the public methods. It keeps no state of its own: each choice is made
 * afresh from the innings, fixture and ball.
 */
namespace Quorvale;

/// <summary>What stands on the boards around the ground.</summary>
public sealed class Billboards : MatchPart
{
    public Billboards(PhysicsSceneManager match) : base(match)
    {
        match.GamePlayStateChanged += (_, entered) =>
        {
            // A free hit takes the place of the standings for that ball.
            if (entered != GamePlayState.eBallLoopInitiate) return;
            if (Ball.IsFreeHit) ShowBillboard("eFreeHit");
            else CheckAndShowDigitalBilboardDynamic();
        };
        match.GameStateChanged += (left, entered) =>
        {
            // The "or" belongs to the pattern, so both entered states count only when play was
            // running before.
            if (left == GameState.eGamePlayRunning && entered is GameState.eBowlerChoosePanel or GameState.eWaitingForOpponent) CheckAndShowDigitalBilboardDynamic();
        };
    }

    public void ShowBillboard(string what) => Match.TellBillboards(what);

    public void CheckAndShowDigitalBilboardForConsumable(ConsumableType booster)
    {
        var known = Booster.Of(booster);
        Commentator.Say(known.Says);
        ShowBillboard(known.Board);
    }

    public void CheckAndShowDigitalBilboardForBallResult(BallResult result)
    {
        var what = result switch
        {
            BallResult.eFour => "eBoundaryFour",
            BallResult.eSix => "eBoundarySix",
            BallResult.eCatchOut => "eOutCatch",
            BallResult.eRunOut => "eOutRunout",
            BallResult.eNoBall => "eNoBall",
            BallResult.eWideBall => "eWideBall",
            BallResult.eBoldOut => "eOutBowled",
            BallResult.eStumpedOut => "eOutStumped",
            _ => "",
        };
        // Other results, such as plain runs, send nothing.
        if (what != "") ShowBillboard(what);
    }

    /// <summary>After the first over, and in the chase before each ball and each choice of a bowler, the boards tell how the match stands: what they say has to be true.</summary>
    private void CheckAndShowDigitalBilboardDynamic()
    {
        // After the first innings, standings need a target.
        if (Fixture.IsAlone || !Innings.HasTarget && Fixture.mFirstInningOver) return;
        // In the first innings this holds only while the counter equals exactly one over, not at
        // later over ends.
        if (Fixture.mFirstInningOver || Innings.ballCounter == Judge.BallsOfOver)
            ShowBillboard(!Fixture.mFirstInningOver ? "eDynamicScorecard"
                : Innings.ballCounter == 0 ? "eDynamicTargetNeed"
                : Innings.IsLastBall ? "eDynamicTargetNeedOnLastBall"
                : "eDynamicTargetNeedWithBall");
    }
}
