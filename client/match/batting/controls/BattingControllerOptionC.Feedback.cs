using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

// What the player learns: how the shot went, and why it failed.
public sealed partial class BattingControllerOptionC
{
    private const string ReleaseAfterBowler = "Hold this stick to start the delivery. Let go when the ring closes",
        SwipeAfterBowler = "Hold this stick to start the delivery. Swipe when the ring closes";

    /// <summary>Who has hardly played is told before each ball what to do.</summary>
    private bool IsNewcomer => match.Fixture.GetCurrentMatchCount <= 3 && !match.IsTutorial;

    public void UpdateShotTimingUI(BatsmanHitTiming time, BatsmanOutput output, float ballZPos, bool batsmanInLine)
    {
        var word = time.Word();
        ShowTimingAssistRelatedEffect(false);
        CheckForAutoAimAssistOnAfterNoOverlap();
        Help.Learn(output, mIsScopeActivated, isOutOfScopeWhenShotHit);
        guide.Judge(output, word, ballZPos);
        if (Course is { } course)
        {
            course.mCrosshairAccuracyPercentage = edgeZone > 0 && PowerReading.HasBar ? LeastPower : GetFinalHorizontalForce();
            course.OnShot(output, isOutOfScopeWhenShotHit, mIsScopeActivated);
            if (output == BatsmanOutput.eNoShotPlayed) Leave();
            return;
        }
        feedback.Moment = match.mBatsmanManager.mTimingRange.GetTimingPercentage(ballZPos);
        UpdateBottomShotFeedback(output, word);
        if (output <= BatsmanOutput.eAverageShot && !isOutOfScopeWhenShotHit)
            Run(mBattingFeedbackController.TellWhereItGoes(output, PowerOfShot, dotInScope, shotAngle, ShowPrecisionFeedBack));
        else mBattingFeedbackController.ShowFeedbackAfterBallDelivered(output, mIsScopeActivated, isOutOfScopeWhenShotHit);
        if (output == BatsmanOutput.eNoShotPlayed) Leave();
    }

    /// <summary>Only what explains this shot is shown, and the reading that the striker's class lives by stands out.</summary>
    private void UpdateBottomShotFeedback(BatsmanOutput output, string word)
    {
        var (force, wait) = (PowerOfShot, match.Shot.SecondsUntilBat);
        feedback.Favourite = mBattingController.mCurrentSelectedClassType;
        feedback.Contact = output.IsHit() && !isOutOfScopeWhenShotHit ? dotInScope / (scope.Width / 2) : null;
        SetFeedbackPowerTextColor();
        switch (output)
        {
            case <= BatsmanOutput.eAverageShot:
                feedback.Show(ShotFeedback.PowerWord(force), word, null, force, wait: wait);
                match.HudDisplayUpdate.ShowBattingShotFeedBackInHud(word, output.Colour(), force);
                break;
            case BatsmanOutput.eOutsideEdge or BatsmanOutput.eInsideEdge:
                // Where his aim was good, his timing is to blame.
                feedback.Show("MIN", edgeZone > 0 ? null : word, null, wait: wait);
                this.After(wait, () => centreText.TellEdge(output, scope.At - new Vector2(0, 40)));
                break;
            case BatsmanOutput.eOutOfScope: feedback.Show("MISSED", word, null, fault: BattingClass.ePowerHitter); break;
            case BatsmanOutput.eEarlyMiss or BatsmanOutput.eLateMiss:
                feedback.Show(null, word, null, fault: BattingClass.eTimingMaster);
                centreText.TellMiss(output, BesideScope.At, match.StrikerIsLefty);
                match.HudDisplayUpdate.ShowBattingShotFeedBackInHud(word, output.Colour(), 0);
                break;
            case BatsmanOutput.eIncorrectBatsmanPos: feedback.Show(null, null, "MISS", fault: BattingClass.ePlacementMaster); break;
        }
    }

    /// <summary>The bar over the scope lends its colour to all that is told of the power.</summary>
    private void SetFeedbackPowerTextColor() => feedback.PowerColour = flying.Tint = scope.PowerColour ?? SkiaSharp.SKColors.White;

    private void ShowPrecisionFeedBack(ShotFate fate)
    {
        feedback.Placement = match.ShotForce.mPenaltyPercentage > 0 ? ShotFeedback.Penalty(match.ShotForce.mPenaltyPercentage)
            : fate switch { ShotFate.Covered => "AT A FIELDER", ShotFate.Board => "ON THE BOARD", _ => "IN THE GAP" };
        mBattingController.mGamePlayUIController!.mMinimapController.UpdatePrecisionFeedBack(fate == ShotFate.Covered);
    }

    /// <summary>In percent, once the shot is played.</summary>
    private float PowerOfShot => isOutOfScopeWhenShotHit ? 0 : match.ShotForce.CheckForAnyPenalty(GetFinalHorizontalForce());

    /// <summary>The power leaps out of the scope when bat and ball have met, away from the batter, and flies to where it is read.</summary>
    private void MoveForceTextAfterHit()
    {
        const float leap = 0.4f, stay = 0.3f, flight = 0.4f, grown = 3;
        var aside = new Vector2(match.StrikerIsLefty ? -250 : 250, 210);
        flying.CancelTweens();
        flying.SetActive(true);
        flying.Text = isOutOfScopeWhenShotHit ? "NO" : match.Shot.CurrentBatsmanOutput.IsEdge() ? "MIN" : ShotFeedback.PowerWord(PowerOfShot);
        (flying.At, flying.Opacity, flying.Scale) = (scope.At, 1, 1);
        // A hint may stop the match meanwhile.
        flying.ScaleTo(grown, leap).InRealTime().Then(() => flying.ScaleTo(1, flight).After(stay).InRealTime());
        flying.SlideTo(scope.At + aside, leap).InRealTime()
            .Then(() => flying.SlideTo(feedback.PowerAt, flight).After(stay).InRealTime().Then(() => flying.SetActive(false)));
    }

    /// <summary>A power hitter's scope comes with a bang.</summary>
    private void ShowStrength()
    {
        var whole = scope.Scale;
        scope.Scale = 0.01f;
        scope.ScaleTo(1.3f, 0.2f).Then(() => scope.ScaleTo(whole, 0.1f));
        burst.At = scope.At;
        burst.Begin();
    }

    private void Say(bool isPraise, string text, float seconds) =>
        mBattingController.mGamePlayUIController!.inGameFeedBackPanel.FeedBackText(isPraise, text, seconds);
}
