using System.Numerics;
using Quorvale.Engine;
using static Quorvale.SoundLibary;

namespace Quorvale;

/// <summary>The two batters in the middle: who they are and where they stand. What they do is told by the parts that it names.</summary>
public sealed class BatsmanManager : Component
{
    private static readonly AnimIdForBatsman[] MovableIn =
    [
        AnimIdForBatsman.BatTappingGround, AnimIdForBatsman.ReadyForShot, AnimIdForBatsman.StrikerMoveLeft, AnimIdForBatsman.StrikerMoveRight,
        AnimIdForBatsman.Step_Forward_Front, AnimIdForBatsman.Step_backward_Front, AnimIdForBatsman.ReadyForShot_CharSpecific,
        AnimIdForBatsman.IdealStriker_v1_CharSpecific_Avg, AnimIdForBatsman.IdealStriker_v2_CharSpecific_Avg, AnimIdForBatsman.IdealStriker_v3_CharSpecific_Avg,
    ];

    private int mNextBatsmanIndex;

    /// <summary>Batters who have hit a boundary in this innings.</summary>
    private readonly HashSet<CharacterId> boundaryHitters = [];

    private readonly HashSet<CharacterId> welcomed = [];

    public PhysicsSceneManager mSceneManager { get; private set; } = null!;
    public Gaps Gaps { get; private set; } = null!;
    public BetweenWickets BetweenWickets { get; private set; } = null!;
    public BattersMoods Moods { get; private set; } = null!;
    public TeamDataHolder mTeamData { get; private set; } = new();
    public Batsman? mStrikerBatsman { get; private set; }
    public Batsman? mNonStrikerBatsman { get; private set; }
    public ShotTiming mTimingRange { get; private set; } = null!;

    /// <summary>Whose place the next batter takes.</summary>
    public BatsmanSubState mLoadNewCharInPlaceOf { get; set; } = BatsmanSubState.eStriker;

    public Vector3 GetStrikerBatsmanPos => mStrikerBatsman!.Position;
    public Vector3 GetStrikerBatsmanPosRoot => mStrikerBatsman!.myCharacter.RootPosition with { Y = 0 };

    /// <summary>Where the striker waits for the ball.</summary>
    public Vector3 StrikersGuard => new(mStrikerBatsman!.myCharacter.IsCharacterLefty ? 0.4f : -0.4f, 0, Pitch.Guard);

    /// <summary>So many degrees his shot may stray to either side. A pitch that suits him makes it less.</summary>
    public float GetStrikerTechniqueAngle => MathF.Max(1, mSceneManager.AtWork.Striker.Stray);

    /// <summary>From one crease to the other.</summary>
    public float GetSecondsForRun => 24 * mSceneManager.AtWork.Striker.Pace;

    public float GetStrikerForceLimit => mStrikerBatsman!.Attribute.mPower;

    public bool GetBatsmanFirstBoundaryStatus(CharacterId id) => boundaryHitters.Contains(id);

    public void SetBatsmanFirstBoundaryStatus(CharacterId id, bool hasHit)
    {
        if (hasHit) boundaryHitters.Add(id);
        else boundaryHitters.Remove(id);
    }

    public void ComeTo(PhysicsSceneManager match) =>
        (mSceneManager, Gaps, BetweenWickets, Moods) = (match, new(match), new(match), new(match));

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
        // Where an ability is announced nobody welcomes him, and a ball later it would be too late.
        return welcomed.Add(striker) && !mSceneManager.mAbilityManager.IsAbilityWasTriggered()
            && mSceneManager.Sounds?.PlayFirstTimeBatterCommentary(striker) == true;
    }

    /// <summary>These two are in the middle, whoever stood there before.</summary>
    /// <param name="come">So many of their side have batted.</param>
    public void PutIn(CharacterId striker, CharacterId nonStriker, int come)
    {
        if (mStrikerBatsman!.myCharacter.GetMyCharacterId != striker) Load(mStrikerBatsman, striker);
        if (mNonStrikerBatsman!.myCharacter.GetMyCharacterId != nonStriker) Load(mNonStrikerBatsman, nonStriker);
        mNextBatsmanIndex = come - 1;
        ResetStrikerAtInitialPos();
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
        striker.StopRunning();
        striker.Position = StrikersGuard;
        striker.Object.Rotation = Quaternion.Identity;
        striker.myCharacter.ResetCharData();
        striker.StayIn(RunningState.eStayInStrikerCrease);
        mLoadNewCharInPlaceOf = BatsmanSubState.eStriker;
    }

    public void ResetStrikerAtFinalPos(float x, float y, float z) => mStrikerBatsman!.Position = new Vector3(x, y, z);

    /// <summary>The object follows to where the last animation has carried the body.</summary>
    public void ResetStrikerAtRootPos()
    {
        mStrikerBatsman!.Position = GetStrikerBatsmanPosRoot;
        mStrikerBatsman.myCharacter.ResetCharData();
    }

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

    /// <summary>Neither the striker's feet nor his bat are behind his line.</summary>
    public bool CheckForStumpedOutResult() =>
        mStrikerBatsman!.myCharacter.RootPosition.Z > -Pitch.Crease && mStrikerBatsman.myCharacter.GetBatEndPoint().Z > -Pitch.Crease;

    protected override void OnUpdate()
    {
        if (mStrikerBatsman == null) return;
        BetweenWickets.Go();
        Moods.GoOnWithMoods();
        BetweenWickets.CheckForEnableDiveOption();
    }

    private void Load(Batsman place, CharacterId id)
    {
        place.myCharacter.OrNull()?.Object.Destroy();
        place.myCharacter = mSceneManager.Sight.LoadCharacter(id, place.Object, CharacterRole.Batter);
        place.mFacingBallFirstTime = true;
        place.myCharacter.UpdateMeshForBat(new BatBallInfo(mSceneManager).GetCurrentBat);
        place.Attribute = new BattingAttribute(place.myCharacter.GetCharacterData, mTeamData.GetCurrentLvlAfterCap(id));
    }
}
