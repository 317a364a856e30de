using System.Numerics;
using Quorvale.Engine;
using static Quorvale.SoundLibary;

namespace Quorvale;

// The bowler: who bowls, from which side of the wicket, and the run-up whose animation releases the ball.
public sealed partial class PhysicsSceneManager
{
    private bool mIsNoBallAssistOn;

    /// <summary>The bowler's own device starts the run-up so many seconds later: the other side hears of it first, and its stroke comes back in time.</summary>
    private float mSyncDelayTime = 0.15f;

    public BowlerSide currentBowlerSide { get; private set; }

    /// <summary>Seconds from the start of the run-up to the release.</summary>
    public float BowlerReleaseTime { get; private set; }

    public CameraType mCurrentBowlerFocousCamType { get; private set; }

    /// <summary>The bowler of the next over has been chosen.</summary>
    public void OnClickBowlerTypeBtn(CharacterId aCharId, bool checkNRunGame)
    {
        myBowlerInfo = new BowlerInfo { bowlerCharecterId = aCharId };
        currentBowlerSide = aCharId == CharacterId.QuickSand ? BowlerSide.eRoundTheWicket : BowlerSide.eOverTheWicket;
        if (checkNRunGame) Run(CheckAndRunGame());
    }

    /// <summary>The backend knows how slow the line is.</summary>
    public void UpdateSyncDelayTime(float aUpdatedSyncDelayTimeInMilliSec) => mSyncDelayTime = Math.Clamp(aUpdatedSyncDelayTimeInMilliSec / 1000, 0, 2);

    public void OnClickBowlerSideChangeBtn(BowlerSide aSide)
    {
        currentBowlerSide = aSide;
        UpdateElementBasedOnBowlerSide(false);
        if (mAbilityManager.GetCurrentBowlingAbilityType() == AbilityType.eGumraah) mAbilityManager.GetIntDataValue(false, 1);
    }

    /// <summary>Bowler, non-striker and point of release take the places of this side of the wicket.</summary>
    public void UpdateElementBasedOnBowlerSide(bool aIsFirstTime)
    {
        var bowler = mFielderManager.mCurrentBowler!;
        bowler.SetBowlerAtInitialPos(currentBowlerSide);
        bowler.mMyFielder.Object.Euler = new Vector3(0, 180, 0);
        // With a second bowler on the other side the non-striker has nowhere else to go.
        if (aIsFirstTime || mAbilityManager.GetCurrentBowlingAbilityType() != AbilityType.eGumraah) mBatsmanManager.ResetNonStrikerAtInitialPos(currentBowlerSide);
        P0 = bowler.GetBowlersBallTrowPoint(currentBowlerSide);
        if (!IsBowling) return;
        SetBowlerFocousCam();
        if (mCurrentGamePlayState == GamePlayState.eBowlingControlSelection) StandAsideWhileAiming();
    }

    /// <summary>
    /// While the player aims, bowler and non-striker stand left and right of the pitch, where he sees them and they hide nothing.
    /// The picture cuts to the run-up, so nobody sees them take their places.
    /// </summary>
    private void StandAsideWhileAiming()
    {
        var side = currentBowlerSide == BowlerSide.eOverTheWicket ? 1 : -1;
        mFielderManager.mCurrentBowler!.mMyFielder.Object.Position = new Vector3(2.7f * side, 0, 10.2f);
        mBatsmanManager.mNonStrikerBatsman!.Position = new Vector3(-2.7f * side, 0, 10.2f);
    }

    private void TakePlacesForRunUp()
    {
        mFielderManager.mCurrentBowler!.SetBowlerAtInitialPos(currentBowlerSide);
        mBatsmanManager.ResetNonStrikerAtInitialPos(currentBowlerSide);
    }

    private void SetBowlerFocousCam()
    {
        var over = currentBowlerSide == BowlerSide.eOverTheWicket;
        mCurrentBowlerFocousCamType = CurrentBowler.GetMyCharacterId switch
        {
            CharacterId.Barricade or CharacterId.LoftyNaught or CharacterId.Mysterio or CharacterId.DualPitch or CharacterId.Riru
                or CharacterId.Whirligig or CharacterId.Willow => over ? CameraType.eBarricadeFocousOverW : CameraType.eBarricadeFocousRoundW,
            CharacterId.Slingshot or CharacterId.Triplicate => over ? CameraType.eSlingShotFocousOverW : CameraType.eSlingShotFocousRoundW,
            CharacterId.Trishot or CharacterId.Trauman or CharacterId.Comet or CharacterId.Mistral =>
                over ? CameraType.eTrishotFocousOverW : CameraType.eTrishotFocousRoundW,
            CharacterId.QuickSand or CharacterId.Boxy => over ? CameraType.eQuickSandFocousOverW : CameraType.eQuickSandFocousRoundW,
            CharacterId.HardyShort or CharacterId.Hailstorm => over ? CameraType.eDummy2FocousOverW : CameraType.eDummy2FocousRoundW,
            CharacterId.Sparks => over ? CameraType.eSparksFocousOverW : CameraType.eSparksFocousRoundW,
            _ => mCurrentBowlerFocousCamType,
        };
        if (mCurrentGamePlayState is GamePlayState.eIntroductionStateConsumable or GamePlayState.eIntroductionStatePlayerClass
            or GamePlayState.eWaitingForAbility) mCameraController.ActivateCameraBehaviour(mCurrentBowlerFocousCamType);
    }

    private void SetBowlerIdleAnimation()
    {
        mFielderManager.GetCurrentWK.myCharacter.PlayDirectAnimation(AnimIdForBowlerAndFielder.IdleFielderStand);
        CurrentBowler.PlayDirectAnimation(AnimIdForBowlerAndFielder.IdleWithBall, mirror: CurrentBowler.IsCharacterLefty);
    }

    private IEnumerable<Wait> WaitAndStartBowlerRunning()
    {
        if (mAbilityManager.GetCurrentBowlingAbilityType() == AbilityType.eDelusion)
        {
            mAbilityManager.StartAbilityEffect(false);
            yield return Wait.Seconds(mAbilityManager.GetVectorValue(false, 0).X);
        }
        if (IsBowling && Exchange != null) yield return Wait.Seconds(mSyncDelayTime);
        if (mCurrentGamePlayState != GamePlayState.eBowlerRunnerUp) yield break;
        StartBowlingRunnerUpAnim(mFielderManager.mCurrentBowler!.GetBowlerNormlizedTime(CurrentBowler.GetMyCharacterId));
        if (mAbilityManager.GetCurrentBowlingAbilityType() is AbilityType.eGumraah or AbilityType.eSplit) mAbilityManager.StartAbilityEffect(false);
        yield return Wait.Seconds(0.6f);
        CheckForNoBallAssistIsRequired();
    }

    /// <summary>In his first matches a bowler is told once what he did wrong.</summary>
    private void CheckForNoBallAssistIsRequired()
    {
        if (!IsBowling || mIsNoBallAssistOn || !myBowlingData.isNoBall || MatchPlayed >= 3) return;
        if (mCurrentMatchType is not (MatchType.eLocalBotMatchOutdoor_BotBatFirst or MatchType.eLocalBotMatchIndoor
            or MatchType.eLocalBotMatchOutdoor_PlayerBatFirst)) return;
        mIsNoBallAssistOn = true;
        UpdateGameTime(0);
        _ = new NoBallHelp(mGamePlayUIController.Sheet, ranOutOfTime: noBallStatus == 3, () => UpdateGameTime(1));
    }

    private void StartBowlingRunnerUpAnim(Vector3 aNormlizedTime)
    {
        CurrentBowler.PlayDirectAnimationWithMultipleCallback(AnimIdForBowlerAndFielder.Bowling_RunnerUp, false,
            (aNormlizedTime.X, OnStartCamFollowBowler),
            (aNormlizedTime.Y, () => SetCurrentGamePlayState(GamePlayState.eBowlerAboutToThrowBall)),
            (aNormlizedTime.Z, OnBowlerAnimReachToThrow),
            (0.99f, OnBowlerAnimComplete));
        if (mIsBotMatch) StopPitchMarkerAnimation();
        BowlerReleaseTime = aNormlizedTime.Z * CurrentBowler.LengthOf(AnimIdForBowlerAndFielder.Bowling_RunnerUp);
    }

    private void OnStartCamFollowBowler()
    {
        if (!IsBowling) return;
        var slow = CurrentBowler.GetMyBowllingClass.IsSpinBowlingClass();
        mCameraController.ActivateCameraBehaviour(CameraType.eBowlingControlCam, 0, slow ? 1.2f : 1.8f);
    }

    private void OnBowlerAnimReachToThrow()
    {
        Sounds?.PlaySFXSound(CurrentBowler.GetMyCharacterId switch
        {
            CharacterId.Slingshot => GamePlayPhysicsSounds.SlingshotRelease,
            CharacterId.Trishot => GamePlayPhysicsSounds.TrishotRelease,
            CharacterId.QuickSand or CharacterId.Comet or CharacterId.Hailstorm or CharacterId.Whirligig => GamePlayPhysicsSounds.QuicksandRelease,
            _ => CurrentBowler.Data.rigType == CharacterRigType.FemaleBody
                ? GamePlayPhysicsSounds.BowlerReleaseBallFemale : GamePlayPhysicsSounds.BowlerReleaseBallMale,
        });
        SetCurrentGamePlayState(GamePlayState.eBowlerThrowBall);
    }

    /// <summary>The run-up has carried the bowler down the pitch: there he stands now.</summary>
    private void OnBowlerAnimComplete()
    {
        mFielderManager.mCurrentBowler!.mMyFielder.ResetFielderAfterFinishAnimation();
        // His arm still swings through when the batter hits.
        CurrentBowler.EaseInto(AnimIdForBowlerAndFielder.IdleFielderStand, 0.8f);
    }
}
