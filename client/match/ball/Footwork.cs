using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The striker's feet before the ball comes: along the crease, out of it and back.</summary>
public sealed class Footwork(Ball ball) : BallPart(ball)
{
    private const float SlideSeconds = 0.32f, FastestSteps = 2, CreaseEdge = 0.5f, SidewaysSpeed = 1.1f, StepOutWay = 1.9f, StepSeconds = 0.45f;

    private float strikerTargetPosX;
    private Tween? slide;

    /// <summary>Down the pitch or back he goes all of the way: this puts him there.</summary>
    private Action? arrive;

    public bool mIsStrikerOutOfCrease { get; set; }

    /// <summary>1 and −1 sideways, 0 stand, 2 out of the crease, −2 back.</summary>
    public void OnStrikerMoveState(int aMoveDirection)
    {
        if (aMoveDirection == 0) StandFirm();
        if (Innings.mCurrentPlayerState == PlayerState.eNone || !mBatsmanManager.IsStrikerMoveValid()) return;
        if (IsBatting) Exchange?.BroadcastStrikerMoveState(aMoveDirection);
        slide?.Cancel();
        mBatsmanManager.UpdateStrikeMoveState(aMoveDirection);
        if (Math.Abs(aMoveDirection) == 2) StepDownPitch(aMoveDirection > 0);
        if (Math.Abs(aMoveDirection) != 1) return;
        var striker = mBatsmanManager.mStrikerBatsman!;
        var (from, to) = (striker.Position.X, aMoveDirection * CreaseEdge);
        slide = striker.Tween(from, to, MathF.Abs(to - from) / SidewaysSpeed, x => striker.Position = striker.Position with { X = x });
    }

    /// <summary>His step is over: he stands where he is, or where he was going down the pitch.</summary>
    private void StandFirm()
    {
        slide?.Cancel();
        arrive?.Invoke();
    }

    /// <summary>He plays his stroke from here: nothing carries him on. Whoever was on his way back may not be home yet.</summary>
    public void Plant()
    {
        slide?.Cancel();
        if (arrive != null) mIsStrikerOutOfCrease = IsDownPitch(mBatsmanManager.mStrikerBatsman!.Position);
        arrive = null;
    }

    public static bool IsDownPitch(Vector3 feet) => feet.Z > Pitch.Guard + 0.01f;

    /// <summary>Nobody glides along his crease while he swings; whoever comes down the pitch still gets there.</summary>
    public void StopSideways()
    {
        if (arrive == null) slide?.Cancel();
    }

    /// <summary>Slides the striker to a place on the crease, step by step. A new goal replaces the old one.</summary>
    private void OnBatsmanSliderValueChange(float aStrikerTargetPosX)
    {
        if (mCurrentGamePlayState == GamePlayState.eBallLoopInitiate) return;
        strikerTargetPosX = aStrikerTargetPosX;
        var striker = mBatsmanManager.mStrikerBatsman!;
        var from = striker.Position.X;
        if (MathF.Abs(strikerTargetPosX - from) < 0.01f) return;
        mBatsmanManager.UpdateStrikeMoveState(strikerTargetPosX > from ? 1 : -1);
        slide?.Cancel();
        slide = striker.Tween(from, strikerTargetPosX, MathF.Max(SlideSeconds, MathF.Abs(strikerTargetPosX - from) / FastestSteps),
            x => striker.Position = striker.Position with { X = x })
            .Then(() => mBatsmanManager.UpdateStrikeMoveState(0));
    }

    /// <summary>The nearest place at which the striker of the other device can really stand.</summary>
    public static Vector3 KeepAtCrease(Vector3 feet) =>
        new(float.IsNaN(feet.X) ? 0 : Math.Clamp(feet.X, -CreaseEdge, CreaseEdge), 0,
            float.IsNaN(feet.Z) ? Pitch.Guard : Math.Clamp(feet.Z, Pitch.Guard, Pitch.Guard + StepOutWay));

    private void OnFinishStepOutMoveAnimation() => BattingController?.OnFinishStepOutMoveAnimation();
    private void OnFinishStepInMoveAnimation() => BattingController?.OnFinishStepInMoveAnimation();

    /// <summary>He comes down the pitch to meet the ball earlier, or goes back behind his line.</summary>
    private void StepDownPitch(bool isOut)
    {
        var (striker, to) = (mBatsmanManager.mStrikerBatsman!, isOut ? Pitch.Guard + StepOutWay : Pitch.Guard);
        arrive = () =>
        {
            arrive = null;
            striker.Position = striker.Position with { Z = to };
            if (mBatsmanManager.IsStrikerMoveValid()) mBatsmanManager.UpdateStrikeMoveState(0);
            if (isOut) OnFinishStepOutMoveAnimation();
            else OnFinishStepInMoveAnimation();
        };
        slide = striker.Tween(striker.Position.Z, to, StepSeconds, z => striker.Position = striker.Position with { Z = z }).Then(arrive);
    }

    /// <summary>
    /// At the other device its batter has missed the ball, or let it go, from here. The word of his last step may have come too late for this one:
    /// then he would be stumped here, and not there.
    /// </summary>
    public void StandAsTold(MyBattingData told)
    {
        var place = KeepAtCrease(new Vector3(told.finalStrikerPos.x, 0, told.finalStrikerPos.z));
        if (Exchange == null || IsDownPitch(place) == mIsStrikerOutOfCrease) return;
        Plant();
        mIsStrikerOutOfCrease = IsDownPitch(place);
        mBatsmanManager.ResetStrikerAtFinalPos(place.X, 0, place.Z);
    }

    /// <summary>It is known already where he will meet the ball, or miss it: he goes there in time.</summary>
    public void MoveStrikerToPlannedPlace()
    {
        if (!ShotRecord.myBattingDataUpdated) return;
        Vector3 place = new(ShotRecord.myBattingData.finalStrikerPos.x, 0, ShotRecord.myBattingData.finalStrikerPos.z);
        if (IsDownPitch(place)) OnStrikerMoveState(2);
        else OnBatsmanSliderValueChange(place.X);
    }
}
