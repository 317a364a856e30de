using System.Numerics;
using Quorvale.Engine;
using static Quorvale.SoundLibary;

namespace Quorvale;

/// <summary>The two batters in the middle: where they stand, how they run, and whether they were home in time.</summary>
public sealed partial class BatsmanManager : Component
{
    private const float CreaseZ = 11.8f;

    private static readonly AnimIdForBatsman[] MovableIn =
    [
        AnimIdForBatsman.BatTappingGround, AnimIdForBatsman.ReadyForShot, AnimIdForBatsman.StrikerMoveLeft, AnimIdForBatsman.StrikerMoveRight,
        AnimIdForBatsman.Step_Forward_Front, AnimIdForBatsman.Step_backward_Front, AnimIdForBatsman.ReadyForShot_CharSpecific,
        AnimIdForBatsman.IdealStriker_v1_CharSpecific_Avg, AnimIdForBatsman.IdealStriker_v2_CharSpecific_Avg, AnimIdForBatsman.IdealStriker_v3_CharSpecific_Avg,
    ];

    private int mNextBatsmanIndex;

    public PhysicsSceneManager mSceneManager { get; set; } = null!;
    public TeamDataHolder mTeamData { get; private set; } = new();
    public Batsman? mStrikerBatsman { get; private set; }
    public Batsman? mNonStrikerBatsman { get; private set; }
    public ShotTiming mTimingRange { get; private set; } = null!;

    /// <summary>Whose place the next batter takes.</summary>
    public BatsmanSubState mLoadNewCharInPlaceOf { get; set; } = BatsmanSubState.eStriker;

    public Vector3 GetStrikerBatsmanPos => mStrikerBatsman!.Position;
    public Vector3 GetStrikerBatsmanPosRoot => mStrikerBatsman!.myCharacter.RootPosition with { Y = 0 };

    /// <summary>Where the striker waits for the ball.</summary>
    public Vector3 StrikersGuard => new(mStrikerBatsman!.myCharacter.IsCharacterLefty ? 0.4f : -0.4f, 0, -12.1f);

    /// <summary>So many degrees his shot may stray to either side. A pitch that suits him makes it less.</summary>
    public float GetStrikerTechniqueAngle => MathF.Max(1, mSceneManager.AtWork.Striker.Stray);

    /// <summary>From one crease to the other.</summary>
    public float GetSecondsForRun => 24 * mSceneManager.AtWork.Striker.Pace;

    public float GetStrikerForceLimit => mStrikerBatsman!.Attribute.mPower;

    /// <summary>Batters who have hit a boundary in this innings.</summary>
    private readonly HashSet<CharacterId> boundaryHitters = [];
    private readonly HashSet<CharacterId> welcomed = [];

    public bool GetBatsmanFirstBoundaryStatus(CharacterId id) => boundaryHitters.Contains(id);

    public void SetBatsmanFirstBoundaryStatus(CharacterId id, bool hasHit)
    {
        if (hasHit) boundaryHitters.Add(id);
        else boundaryHitters.Remove(id);
    }

    public void InitBatsmanManager(TeamDataHolder team)
    {
        if (mStrikerBatsman != null) return;
        mTeamData = team;
        mTimingRange = new SceneObject("Timing windows", Object).Add<ShotTiming>();
        mStrikerBatsman = new SceneObject("Striker", Object).Add<Batsman>();
        mNonStrikerBatsman = new SceneObject("Non-striker", Object).Add<Batsman>();
        Load(mStrikerBatsman, team.characterSharedDataList[0].mCharacterId);
        Load(mNonStrikerBatsman, team.characterSharedDataList[1].mCharacterId);
        mNextBatsmanIndex = 1;
        ResetStrikerAtInitialPos();
    }

    /// <summary>The commentator welcomes everybody once, when he faces his first ball. False when there is nothing to say.</summary>
    public bool CheckAndPlayFirstTimeBatterCommentary()
    {
        var striker = mStrikerBatsman!.myCharacter.GetMyCharacterId;
        return welcomed.Add(striker) && mSceneManager.Sounds?.PlayFirstTimeBatterCommentary(striker) == true;
    }

    /// <summary>The next batter comes in for the one who is out.</summary>
    public Character LoadNewCharacter(CharacterId id)
    {
        var place = mLoadNewCharInPlaceOf == BatsmanSubState.eNonStiker ? mNonStrikerBatsman! : mStrikerBatsman!;
        Load(place, id);
        return place.myCharacter;
    }

    public CharacterId GetNextBatsmanCharId() => ++mNextBatsmanIndex < mTeamData.characterSharedDataList.Count
        ? mTeamData.characterSharedDataList[mNextBatsmanIndex].mCharacterId : CharacterId.None;

    public void DeleteAllData()
    {
        foreach (var child in Object.Children.ToArray()) child.Destroy();
        mStrikerBatsman = mNonStrikerBatsman = null;
        boundaryHitters.Clear();
        welcomed.Clear();
        mLoadNewCharInPlaceOf = BatsmanSubState.eStriker;
    }

    public void SwapStrikerAndNonStriker() => (mStrikerBatsman, mNonStrikerBatsman) = (mNonStrikerBatsman, mStrikerBatsman);

    public void ResetStrikerAtInitialPos()
    {
        var striker = mStrikerBatsman!;
        StopRunning(striker);
        striker.Position = StrikersGuard;
        striker.Object.Rotation = Quaternion.Identity;
        striker.myCharacter.ResetCharData();
        striker.StayIn(RunningState.eStayInStrikerCrease);
        mLoadNewCharInPlaceOf = BatsmanSubState.eStriker;
    }

    public void ResetNonStrikerAtInitialPos(BowlerSide side)
    {
        var other = mNonStrikerBatsman!;
        StopRunning(other);
        mIsNonStrikerAtLeft = side != BowlerSide.eRoundTheWicket;
        other.Position = new Vector3(mIsNonStrikerAtLeft ? -Lane : Lane, 0, Home);
        other.Object.Euler = new Vector3(0, 180, 0);
        other.myCharacter.ResetCharData();
        other.StayIn(RunningState.eStayInNonStrikerCrease);
        other.myCharacter.PlayDirectAnimation(AnimIdForBatsman.IdealNonStriker, mirror: mIsNonStrikerAtLeft);
        Array.Clear(mInstructionArray);
    }

    public void ResetStrikerAtFinalPos(float x, float y, float z) => mStrikerBatsman!.Position = new Vector3(x, y, z);

    /// <summary>The object follows to where the last animation has carried the body.</summary>
    public void ResetStrikerAtRootPos()
    {
        mStrikerBatsman!.Position = GetStrikerBatsmanPosRoot;
        mStrikerBatsman.myCharacter.ResetCharData();
    }

    /// <summary>He adjusts his gloves before his first ball and each over, loosens up before the others, and then taps the ground with his bat.</summary>
    public void ResetBatsmanAnimation()
    {
        var striker = mStrikerBatsman!;
        var habit = CheckForCharSpecificBattingAnimPlay(striker) ? AnimIdForBatsman.IdealStriker_v1_CharSpecific_Avg
            : mSceneManager.LookChance.Int(2) == 0 ? AnimIdForBatsman.IdealStriker_v2_CharSpecific_Avg
            : AnimIdForBatsman.IdealStriker_v3_CharSpecific_Avg;
        striker.myCharacter.PlayDirectAnimation(habit, 0.95f, () => striker.myCharacter.PlayDirectAnimation(AnimIdForBatsman.BatTappingGround));
    }

    /// <summary>By running, or by a stroke for which nobody has to run.</summary>
    private bool HasGained => mSceneManager.Runs.totalCountThroughRunning > 0 || mSceneManager.EndOfBall.ResultBehindNoBall.IsBoundary();

    /// <summary>The ball is dead: they loosen up until the next one.</summary>
    public void GoOnWaiting()
    {
        if (mStrikerBatsman?.myCharacter is { IsIdle: true } striker)
            mSceneManager.mTimelineManager.ShowFeeling(striker, HasGained ? "RunMade" : mSceneManager.Innings.BatterEye.IsFooled ? "Fooled" : "Beaten");
        if (mNonStrikerBatsman?.myCharacter is { IsIdle: true } other) other.Gesture(nameof(AnimIdForBatsman.IdealStriker_v1_CharSpecific_Avg));
    }

    private bool CheckForCharSpecificBattingAnimPlay(Batsman striker)
    {
        if (mSceneManager.IsTutorial) return false;
        var isFirst = striker.mFacingBallFirstTime;
        striker.mFacingBallFirstTime = false;
        return isFirst || mSceneManager.Innings.ballCounter is 0 or 6;
    }

    /// <summary>The bowler comes: whoever still loosens up gets ready.</summary>
    public void TakeGuard()
    {
        if (Striker.CurrentState.StartsWith("IdealStriker", StringComparison.Ordinal) || GestureEntry.PassesTime(Striker.CurrentState))
            Striker.PlayDirectAnimation(AnimIdForBatsman.BatTappingGround);
    }

    private Character Striker => mStrikerBatsman!.myCharacter;

    public bool IsStrikerMoveValid() => mStrikerBatsman != null &&
        Enum.TryParse<AnimIdForBatsman>(mStrikerBatsman.myCharacter.CurrentState, out var now) && MovableIn.Contains(now);

    /// <summary>1 and −1 sideways, 2 out of the crease, −2 back, 0 stand.</summary>
    public void UpdateStrikeMoveState(int direction)
    {
        var striker = mStrikerBatsman!.myCharacter;
        if (Math.Abs(direction) == 2) mSceneManager.Footwork.mIsStrikerOutOfCrease = direction > 0;
        striker.PlayDirectAnimation(direction switch
        {
            2 => AnimIdForBatsman.Step_Forward_Front,
            -2 => AnimIdForBatsman.Step_backward_Front,
            0 => AnimIdForBatsman.ReadyForShot,
            _ => direction > 0 != striker.IsCharacterLefty ? AnimIdForBatsman.StrikerMoveRight : AnimIdForBatsman.StrikerMoveLeft,
        });
        if (direction == 0) return;
        var isStep = Math.Abs(direction) == 2;
        mSceneManager.Sounds?.PlayBeside((isStep ? GamePlayPhysicsSounds.BatsmanFootstepForward : GamePlayPhysicsSounds.BatsmanFootstepSide).NameOf(),
            mSceneManager.IsBatting ? 1 : 0.2f);
        if (isStep && mSceneManager.IsOutdoor) Particles.Burst("Dust", GetStrikerBatsmanPosRoot with { Y = 0.05f });
    }

    public void PlayNonStrikerBackToCreaseAnimationBeforeRun() =>
        mNonStrikerBatsman!.myCharacter.PlayDirectAnimation(mSceneManager.mScoreManager.currentBallResult.IsOut()
            ? AnimIdForBatsman.NonStrikerDisappointed : AnimIdForBatsman.AnticipateRunRetreat);

    /// <summary>Neither the striker's feet nor his bat are behind his line.</summary>
    public bool CheckForStumpedOutResult() =>
        mStrikerBatsman!.myCharacter.RootPosition.Z > -CreaseZ && mStrikerBatsman.myCharacter.GetBatEndPoint().Z > -CreaseZ;

    private void Load(Batsman place, CharacterId id)
    {
        place.myCharacter.OrNull()?.Object.Destroy();
        place.myCharacter = mSceneManager.Sight.LoadCharacter(id, place.Object, CharacterRole.Batter);
        place.mFacingBallFirstTime = true;
        place.myCharacter.UpdateMeshForBat(new BatBallInfo(mSceneManager).GetCurrentBat);
        place.Attribute = new BattingAttribute(place.myCharacter.GetCharacterData, mTeamData.GetCurrentLvlAfterCap(id));
    }
}
