using System.Numerics;
using Quorvale.Engine;
using static Quorvale.SoundLibary;

namespace Quorvale;

// The names by which the rest of the game knows what now lives in the parts of the match.
public sealed partial class PhysicsSceneManager
{
    // Fixture
    public int CurrentTourIndex => Fixture.CurrentTourIndex;
    public Scoreboard scoreboard => Fixture.scoreboard;
    public int MatchPlayed { get => Fixture.MatchPlayed; set => Fixture.MatchPlayed = value; }
    public bool? mBotWillWin { get => Fixture.mBotWillWin; set => Fixture.mBotWillWin = value; }
    public bool myteamWin => Fixture.myteamWin;
    public bool IsPlayedToItsEnd => Fixture.IsPlayedToItsEnd;
    public void OnStartFirstInning() => Fixture.OnStartFirstInning();
    public void OnStartSecondInning() => Fixture.OnStartSecondInning();
    public void OnMatchForfeit(bool aIsMyTeamWin, WonBy by = WonBy.Surrender) => Fixture.OnMatchForfeit(aIsMyTeamWin, by);
    public float BoundaryRadius => Fixture.BoundaryRadius;
    public void LoadStadiumColliders() => Fixture.LoadStadiumColliders();
    public void UpdateSyncDelayTime(float aUpdatedSyncDelayTimeInMilliSec) => Fixture.UpdateSyncDelayTime(aUpdatedSyncDelayTimeInMilliSec);
    public Chance Chance { get => Fixture.Chance; set => Fixture.Chance = value; }
    public MatchType mCurrentMatchType { get => Fixture.mCurrentMatchType; set => Fixture.mCurrentMatchType = value; }
    public ControllerOption currentControllerOption => Fixture.currentControllerOption;
    public BattingControlType mCurrentBattingControlType { get => Fixture.mCurrentBattingControlType; set => Fixture.mCurrentBattingControlType = value; }
    public StadiumType mCurrentStadiumType { get => Fixture.mCurrentStadiumType; set => Fixture.mCurrentStadiumType = value; }
    public StadiumName mCurrentStadiumName { get => Fixture.mCurrentStadiumName; set => Fixture.mCurrentStadiumName = value; }
    public DecisionMsgType battingOrBowlingSelectionFirst { get => Fixture.battingOrBowlingSelectionFirst; set => Fixture.battingOrBowlingSelectionFirst = value; }
    public int mOverLimit { get => Fixture.mOverLimit; set => Fixture.mOverLimit = value; }
    public bool isSinglePlayClicked => Fixture.isSinglePlayClicked;
    public bool mIsBotMatch { get => Fixture.mIsBotMatch; set => Fixture.mIsBotMatch = value; }
    public MatchExchange? Exchange { get => Fixture.Exchange; set => Fixture.Exchange = value; }
    public bool mFirstInningOver => Fixture.mFirstInningOver;
    public int BotDifficulty { get => Fixture.BotDifficulty; set => Fixture.BotDifficulty = value; }
    public int BotTarget { get => Fixture.BotTarget; set => Fixture.BotTarget = value; }
    public TeamDataHolder mMyTeamData { get => Fixture.mMyTeamData; set => Fixture.mMyTeamData = value; }
    public TeamDataHolder mOpponentTeamData { get => Fixture.mOpponentTeamData; set => Fixture.mOpponentTeamData = value; }
    public bool IsAgainstThisDevice => Fixture.IsAgainstThisDevice;
    public bool IsLocalBotMatch => Fixture.IsLocalBotMatch;
    public bool IsTutorial => Fixture.IsTutorial;
    public bool IsOutdoor => Fixture.IsOutdoor;

    // Innings
    public int variationBallCounter { get => Innings.variationBallCounter; set => Innings.variationBallCounter = value; }
    public int mRequiredRunToWin => Innings.mRequiredRunToWin;
    public void SetCurrentPlayerState(PlayerState aPlayerState) => Innings.SetCurrentPlayerState(aPlayerState);
    public BallResult prevBallResult { get => Innings.prevBallResult; set => Innings.prevBallResult = value; }
    public BowlerSide currentBowlerSide => Innings.currentBowlerSide;
    public void OnClickBowlerTypeBtn(CharacterId aCharId, bool checkNRunGame) => Innings.OnClickBowlerTypeBtn(aCharId, checkNRunGame);
    public PlayerState mCurrentPlayerState => Innings.mCurrentPlayerState;
    public int ballCounter => Innings.ballCounter;
    public BowlerInfo? myBowlerInfo => Innings.myBowlerInfo;
    public TeamDataHolder BattingTeam => Innings.BattingTeam;
    public TeamDataHolder FieldingTeam => Innings.FieldingTeam;
    public bool IsBatting => Innings.IsBatting;
    public bool IsBowling => Innings.IsBowling;
    public bool IsStriker => Innings.IsStriker;

    // ComputersGoal
    public bool mIsChosseHardBowlingBotForSecondOver => ComputersGoal.mIsChosseHardBowlingBotForSecondOver;

    // Ball
    public bool GetBallOutOfBoundaryStatus => Ball.GetBallOutOfBoundaryStatus;
    public ScoreBroadcastData mScoreBroadcastData => Ball.mScoreBroadcastData;
    public float mCurrentBallInFieldTime => Ball.mCurrentBallInFieldTime;
    public bool IsFreeHit => Ball.IsFreeHit;
    public Vector3 BallPosition => actualBall.Position;

    // Delivery
    public const float FastestBall = Delivery.FastestBall;
    public const float SlowestBall = Delivery.SlowestBall;
    public BallMovementSettings BallMovement => Delivery.BallMovement;
    public MyBowlingData myBowlingData => Delivery.myBowlingData;
    public const float BatZ = Delivery.BatZ;
    public float currentBowlingSpeed => Delivery.currentBowlingSpeed;
    public int VariationBallType { get => Delivery.VariationBallType; set => Delivery.VariationBallType = value; }
    public int noBallStatus => Delivery.noBallStatus;
    public float GetLerpRateFromSpeedValue() => Delivery.GetLerpRateFromSpeedValue();
    public static float GetFinalSpinValueFromUIValue(float turn) => Delivery.GetFinalSpinValueFromUIValue(turn);
    public float GetFinalBowlingSpeedForBot(float UISpeedPercentage) => Delivery.GetFinalBowlingSpeedForBot(UISpeedPercentage);
    public float GetFinalSpinValue() => Delivery.GetFinalSpinValue();
    public int GetBatsmanBowlerLevelDiff() => Delivery.GetBatsmanBowlerLevelDiff();
    public void OnFinalBowlingControl() => Delivery.OnFinalBowlingControl();
    public void UpdateBowlingData(MyBowlingData? aData) => Delivery.UpdateBowlingData(aData);
    public void FillCommon(MyBowlingData delivery) => Delivery.FillCommon(delivery);
    public bool myBowlingDataUpdated => Delivery.myBowlingDataUpdated;

    // Trajectory
    public Vector3 P0 => Trajectory.P0;
    public Vector3 P3 => Trajectory.P3;
    public Vector3 E3 => Trajectory.E3;
    public Vector3[] dataHolder => Trajectory.dataHolder;
    public float[] dataTimeHolder => Trajectory.dataTimeHolder;
    public float ExtraBounceValue { get => Trajectory.ExtraBounceValue; set => Trajectory.ExtraBounceValue = value; }
    public int firstSegmentCount => Trajectory.firstSegmentCount;
    public void ShowBowlingTrejectory(bool OnfinalBowlingCn) => Trajectory.ShowBowlingTrejectory(OnfinalBowlingCn);
    public static Vector3 CalculateCubicBezierPoint(float t, Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3) => Trajectory.CalculateCubicBezierPoint(t, p0, p1, p2, p3);
    public Vector3 GetPredictedBallHitPos() => Trajectory.GetPredictedBallHitPos();
    public Vector3 GetPredictedBallHitPosWithoutTurn() => Trajectory.GetPredictedBallHitPosWithoutTurn();
    public Vector3 GetOffsetPoseFromPredictedPose() => Trajectory.GetOffsetPoseFromPredictedPose();
    public bool mIsBallWillHitOnWicket => Trajectory.mIsBallWillHitOnWicket;

    // Flight
    public int mCurrentBallIndex => Flight.mCurrentBallIndex;
    public void UpdateWkCollectBallData(Vector3 aBallWkPos, float aInTime) => Flight.UpdateWkCollectBallData(aBallWkPos, aInTime);
    public void OnWKAttachBallOnHand() => Flight.OnWKAttachBallOnHand();

    // Shot
    public float ShotAngle => Shot.ShotAngle;
    public bool IsBallIsInV => Shot.IsBallIsInV;
    public BatsmanOutput CurrentBatsmanOutput => Shot.CurrentBatsmanOutput;
    public void OnBattingControllerUp(bool aIsOutOfRange, int aEdgeConnectZone) => Shot.OnBattingControllerUp(aIsOutOfRange, aEdgeConnectZone);
    public bool ShotConnected => Shot.ShotConnected;
    public Vector3 IkGoalPose => Shot.IkGoalPose;
    public void OnBattingControllerDown() => Shot.OnBattingControllerDown();
    public bool IsSignatureShot => Shot.IsSignatureShot;

    // ShotRecord
    public MyBattingData myBattingData => ShotRecord.myBattingData;
    public void UpdateBattingData(MyBattingData? aData) => ShotRecord.UpdateBattingData(aData);
    public bool myBattingDataUpdated => ShotRecord.myBattingDataUpdated;

    // ShotSearch
    public float ShotForcePercentage => ShotSearch.ShotForcePercentage;
    public ZoneId mCurrentZoneId => ShotSearch.mCurrentZoneId;
    public int mPerfectDataIndex => ShotSearch.mPerfectDataIndex;
    public BattingShotData mCurrentBattingShotData => ShotSearch.mCurrentBattingShotData;
    public BattingShotData CalculateBattingShotDataV2(float aDirection, float aForcePercentage, bool IsAI) => ShotSearch.CalculateBattingShotDataV2(aDirection, aForcePercentage, IsAI);

    // StrokeTiming
    public BatsmanHitTiming currentHitTiming => StrokeTiming.currentHitTiming;
    public bool mIsPerfectTimeZoneOnPitchOn => StrokeTiming.mIsPerfectTimeZoneOnPitchOn;
    public bool IsPerfectTimeZoneOnPitchShown => StrokeTiming.IsPerfectTimeZoneOnPitchShown;
    public float GetBatBallConnectionPoint_Z() => StrokeTiming.GetBatBallConnectionPoint_Z();
    public void ForeseeTiming() => StrokeTiming.ForeseeTiming();
    public void UpdateTimingBasedOnBatBallConnectionPose() => StrokeTiming.UpdateTimingBasedOnBatBallConnectionPose();
    public void UpdateShotTimingV2(float aBallZPos) => StrokeTiming.UpdateShotTimingV2(aBallZPos);
    public Vector2 GetTimingRange(BatsmanHitTiming window) => StrokeTiming.GetTimingRange(window);

    // ShotForce
    public Vector3 mFinalVelocity => ShotForce.mFinalVelocity;
    public float mPenaltyPercentage => ShotForce.mPenaltyPercentage;
    public PenaltyType mCurrentPenaltyType => ShotForce.mCurrentPenaltyType;
    public bool IsloftedShot => ShotForce.IsloftedShot;
    public List<ZoneId> GetNonPenaltyZoneList() => ShotForce.GetNonPenaltyZoneList();
    public float GetAngleBasedOnZoneId(ZoneId aZoneId, bool aWithLeftyCheck) => ShotForce.GetAngleBasedOnZoneId(aZoneId, aWithLeftyCheck);

    // Foresight
    public bool mIsHitBoundary => Foresight.mIsHitBoundary;
    public bool isBallGrounded => Foresight.isBallGrounded;
    public float mBallFirstGroundedDistance => Foresight.mBallFirstGroundedDistance;
    public float GetTimeForBallToReachBoundary => Foresight.GetTimeForBallToReachBoundary;

    // Chase
    public void UpdateFieldingData(bool isTrajectoryData, MyFieldingData? aData) => Chase.UpdateFieldingData(isTrajectoryData, aData);
    public void UpdateBallTrajectoryAfterAnimStart(int aBallIndex, float aInTime, Vector3 aConnectionPoint) => Chase.UpdateBallTrajectoryAfterAnimStart(aBallIndex, aInTime, aConnectionPoint);
    public void OnFielderReachedToBall() => Chase.OnFielderReachedToBall();
    public void OnFielderAttachBallOnHand() => Chase.OnFielderAttachBallOnHand();
    public void OnFielderThrowBall() => Chase.OnFielderThrowBall();
    public void OnFielderNotThrowBall() => Chase.OnFielderNotThrowBall();
    public void OnCatchCelebrateLeaveBall(Vector3 aForceDir) => Chase.OnCatchCelebrateLeaveBall(aForceDir);
    public bool IsAllowToCollectBall() => Chase.IsAllowToCollectBall();
    public Vector3 GetTargetPos(FollowTarget aTarget) => Chase.GetTargetPos(aTarget);

    // Throw
    public void ReThrowAgainToWk() => Throw.ReThrowAgainToWk();
    public Vector3 GetWKNearToStumpPos(bool aStrikerSideStump) => Throw.GetWKNearToStumpPos(aStrikerSideStump);

    // Runs
    public int totalCountThroughRunning => Runs.totalCountThroughRunning;
    public List<RunningBwWicketData> mRunningBwWicketDataList => Runs.mRunningBwWicketDataList;
    public void OnClickRunBnt() => Runs.OnClickRunBnt();
    public void OnClickCancleRunBtn() => Runs.OnClickCancleRunBtn();
    public void OnClickDiveBtn() => Runs.OnClickDiveBtn();
    public void OnStrikerReachedInCrease(bool aIsSuccess) => Runs.OnStrikerReachedInCrease(aIsSuccess);
    public void OnNonStrikerReachedInCrease(bool aIsSuccess) => Runs.OnNonStrikerReachedInCrease(aIsSuccess);
    public void EnableDiveOption(bool on) => Runs.EnableDiveOption(on);
    public void DisableRunOption() => Runs.DisableRunOption();
    public void OnFinishDive() => Runs.OnFinishDive();

    // Footwork
    public bool mIsStrikerOutOfCrease { get => Footwork.mIsStrikerOutOfCrease; set => Footwork.mIsStrikerOutOfCrease = value; }
    public void OnStrikerMoveState(int aMoveDirection) => Footwork.OnStrikerMoveState(aMoveDirection);

    // Marker
    public const float horizontalRangeForTouch = Marker.horizontalRangeForTouch;
    public const float verticalRangeForTouch = Marker.verticalRangeForTouch;
    public Vector3 PitchMarkerPosition => Marker.PitchMarkerPosition;
    public bool IsPitchMarkerShown => Marker.IsPitchMarkerShown;
    public float PitchMarkerScale => Marker.PitchMarkerScale;
    public float mRangPitchBourderX1 => Marker.mRangPitchBourderX1;
    public float mRangPitchBourderX2 => Marker.mRangPitchBourderX2;
    public float mRangPitchBourderZ1 => Marker.mRangPitchBourderZ1;
    public float mRangPitchBourderZ2 => Marker.mRangPitchBourderZ2;
    public bool IsPitchLengthShown => Marker.IsPitchLengthShown;
    public void OnChangePitchMarkerMovingStatus(bool aIsMoving) => Marker.OnChangePitchMarkerMovingStatus(aIsMoving);
    public void UpdateMarkerPosition(Vector2 drag) => Marker.UpdateMarkerPosition(drag);
    public void PlaceMarker(float x, float z) => Marker.PlaceMarker(x, z);
    public (float X, float Z) KeepAllowed(float x, float z, float within = 0) => Marker.KeepAllowed(x, z, within);
    public void UpdateMarkerPosForOpponent(Vector3 aNewPos, Action? aCallBack = null) => Marker.UpdateMarkerPosForOpponent(aNewPos, aCallBack);
    public void SetPitchMarkerActiveState(bool aIsActive, bool anim) => Marker.SetPitchMarkerActiveState(aIsActive, anim);
    public void UpdateMarkerPositionTutorial(float x, float z, Action then) => Marker.UpdateMarkerPositionTutorial(x, z, then);
    public void PitchMarkerAnimationForAssist() => Marker.PitchMarkerAnimationForAssist();
    public void StopPitchMarkerAnimationForAssist() => Marker.StopPitchMarkerAnimationForAssist();

    // RunUp
    public void OnBowlingControlLocked() => RunUp.OnBowlingControlLocked();
    public void OnBowlerControllerTimerFinish() => RunUp.OnBowlerControllerTimerFinish();
    public void OnClickBowlerSideChangeBtn(BowlerSide aSide) => RunUp.OnClickBowlerSideChangeBtn(aSide);

    // Umpire
    public void OnWkTouchStump() => Umpire.OnWkTouchStump();
    public void OnWKStumpingAnimFinish() => Umpire.OnWKStumpingAnimFinish();
    public void OnDummyBallReachedBoundary() => Umpire.OnDummyBallReachedBoundary();
    public void OnBallReachedBoundaryForOutdoor() => Umpire.OnBallReachedBoundaryForOutdoor();
    public void OnBallReachedBoundaryForIndoor() => Umpire.OnBallReachedBoundaryForIndoor();
    public void OnBallHitBoundaryRopeInReturn() => Umpire.OnBallHitBoundaryRopeInReturn();
    public void OnBallCollideWithBoundaryBoard() => Umpire.OnBallCollideWithBoundaryBoard();
    public void ScoreCarriedBall() => Umpire.ScoreCarriedBall();

    // EndOfBall
    public bool IsWaitingForScore => EndOfBall.IsWaitingForScore;
    public void OnTransictionOver() => EndOfBall.OnTransictionOver();
    public Action<Action<CharacterId>> NextBatsmanChooser { get => EndOfBall.NextBatsmanChooser; set => EndOfBall.NextBatsmanChooser = value; }

    // Zones
    public static ZoneId GetZoneIdBasedOnAngle(float aAngle) => Zones.GetZoneIdBasedOnAngle(aAngle);
    public static (float From, float To) GetZoneLimitAngle(ZoneId zone) => Zones.GetZoneLimitAngle(zone);
    public static ZoneId InvertAndGetZoneInCaseOfLefty(ZoneId zone, bool isLefty) => Zones.InvertAndGetZoneInCaseOfLefty(zone, isLefty);
    public static Vector3 GetPosition(float degrees, float dist) => Zones.GetPosition(degrees, dist);

    // Announcer
    public SoundManager? Sounds { get => Announcer.Sounds; set => Announcer.Sounds = value; }
    public Chance VoiceChance => Announcer.VoiceChance;
    public void Shake(HapticsEvent what) => Announcer.Shake(what);
    public void Say(params ReadOnlySpan<CommentarySounds> oneOf) => Announcer.Say(oneOf);
    public void SayMissedDelivery() => Announcer.SayMissedDelivery();
    public void ShowCaughtOut() => Announcer.ShowCaughtOut();
    public void SayAbility(CharacterId legend) => Announcer.SayAbility(legend);
    public void SayWallHit(BallResult worth) => Announcer.SayWallHit(worth);
    public void Announce(ConsumableType booster) => Announcer.Announce(booster);
    public void ShowBillboard(string what) => Announcer.ShowBillboard(what);
    public void ShowBillboard(BallResult result) => Announcer.ShowBillboard(result);
    public void AnnounceExtra() => Announcer.AnnounceExtra();

    // Sight
    public Character LoadCharacter(CharacterId id, SceneObject parent, CharacterRole role) => Sight.LoadCharacter(id, parent, role);
    public void ActivateLoftVfx(bool enable) => Sight.ActivateLoftVfx(enable);
    public void SetBallActiveStatus(bool aIsActive) => Sight.SetBallActiveStatus(aIsActive);
    public void DoStuffBeforeAttachBallOnHand(bool aIsAttach, bool aEffectTrailStatus, bool aAvoidSignatureShotCheck) => Sight.DoStuffBeforeAttachBallOnHand(aIsAttach, aEffectTrailStatus, aAvoidSignatureShotCheck);

    // Lesson
    public TutorialV2Controller TutorialController => Lesson.TutorialController;
    public bool IsNextBallMissed => Lesson.IsNextBallMissed;
    public void OnCompleteSecondBallOfBattingTutorial() => Lesson.OnCompleteSecondBallOfBattingTutorial();
    public void PlayBattingTutorialVictoryAnim() => Lesson.PlayBattingTutorialVictoryAnim();
    public void ShowBowlingWicketCelebration() => Lesson.ShowBowlingWicketCelebration();
    public bool WaitForCoach() => Lesson.WaitForCoach();
    public bool mIsTimingAssistOn { get => Lesson.mIsTimingAssistOn; set => Lesson.mIsTimingAssistOn = value; }

    // Abilities
    public int mRunCountToTriggerBattingAbility { get => Innings.mRunCountToTriggerBattingAbility; set => Innings.mRunCountToTriggerBattingAbility = value; }
    public bool isBattingAbilityActive { get => Innings.isBattingAbilityActive; set => Innings.isBattingAbilityActive = value; }
    public bool isBattingAbilityTriggered { get => Ball.isBattingAbilityTriggered; set => Ball.isBattingAbilityTriggered = value; }
    public bool isBowlingAbilityTriggered { get => Ball.isBowlingAbilityTriggered; set => Ball.isBowlingAbilityTriggered = value; }
    public bool isBattingAblilityClicked { get => Ball.isBattingAblilityClicked; set => Ball.isBattingAblilityClicked = value; }
    public bool isBowlingAblilityClicked { get => Ball.isBowlingAblilityClicked; set => Ball.isBowlingAblilityClicked = value; }

    // AbilityUse
    public string ShownAbility => AbilityUse.ShownAbility;
    public float GetCurrentBattingAbilityFillAmount => AbilityUse.GetCurrentBattingAbilityFillAmount;
    public bool ShowAbilityForPlayer(bool aIsBatsman) => AbilityUse.ShowAbilityForPlayer(aIsBatsman);
    public bool CheckForBattingAbilityShow() => AbilityUse.CheckForBattingAbilityShow();
    public bool IsAbilityOffered => AbilityUse.IsAbilityOffered;
    public void OnClickBattingAbilityBtn() => AbilityUse.OnClickBattingAbilityBtn();
    public void OnClickBowlingAbilityBtn() => AbilityUse.OnClickBowlingAbilityBtn();
    public void UpdateAfterBattingAbilityTrigger() => AbilityUse.UpdateAfterBattingAbilityTrigger();
    public void UpdateAfterBowlingAbilityTrigger() => AbilityUse.UpdateAfterBowlingAbilityTrigger();
    public void OnAbilityTimerFinish() => AbilityUse.OnAbilityTimerFinish();
    public void ChargeBattingAbility() => AbilityUse.ChargeBattingAbility();
    public void ClearAbilities() => AbilityUse.ClearAbilities();

    // Delivery
    public void TakeBowlersStrength() => Delivery.TakeBowlersStrength();

    // Innings
    public void CheckAndTriggerConsumableForGameplay() => Innings.CheckAndTriggerConsumableForGameplay();
}
