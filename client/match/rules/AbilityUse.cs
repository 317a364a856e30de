using Quorvale.Engine;

namespace Quorvale;

/// <summary>When abilities are offered, shown, used and taken away again. What each does is its own.</summary>
public sealed class AbilityUse(PhysicsSceneManager match) : MatchPart(match)
{
    private readonly AbilitySense sense = new(match);

    /// <summary>The name of the ability that is presented now, or was last.</summary>
    public string ShownAbility { get; private set; } = "";

    /// <summary>1 is a full charge.</summary>
    public float GetCurrentBattingAbilityFillAmount => IsTutorial ? 1 : (float)Innings.mRunCountToTriggerBattingAbility / Rules.Delivery.RunsForBattingAbility;

    /// <summary>The striker or the bowler may still use his ability.</summary>
    public bool ShowAbilityForPlayer(bool aIsBatsman)
    {
        // With his second ball a pupil learns what an ability is.
        if (IsTutorial && (aIsBatsman || !Lesson.TutorialController.IsAbilityTaughtNow)) return false;
        var player = aIsBatsman ? Striker : CurrentBowler;
        return (aIsBatsman ? player.mIsAlowBattingAbility : player.mIsAlowBowlingAbility) && AbilityManager.HasAbility(player.GetMyAbilityType, aIsBatsman);
    }

    /// <summary>Whether the player's batting ability is charged now and can be offered.</summary>
    public bool CheckForBattingAbilityShow()
    {
        if (GetCurrentBattingAbilityFillAmount < 1 || !ShowAbilityForPlayer(aIsBatsman: true)) return false;
        return Innings.isBattingAbilityActive = true;
    }

    /// <summary>
    /// The other device says that it uses its ability. Nobody does before it is charged, twice, or with the ball in
    /// the air, or before he stands on the field.
    /// </summary>
    public bool MayBeUsed(bool aIsBatsman) => mCurrentGamePlayState < GamePlayState.eBowlerThrowBall && IsThere(aIsBatsman)
        && ShowAbilityForPlayer(aIsBatsman) && (!aIsBatsman || GetCurrentBattingAbilityFillAmount >= 1);

    private bool IsThere(bool aIsBatsman) =>
        (aIsBatsman ? Match.mBatsmanManager.mStrikerBatsman?.myCharacter : Match.mFielderManager.mCurrentBowler?.GetMyCharacter).OrNull() != null;

    /// <summary>When a player is asked for his ability. Its key stays while both get ready: nobody waits for an answer. Only a pupil does nothing else meanwhile.</summary>
    public GamePlayState OfferedIn => IsTutorial ? GamePlayState.eWaitingForAbility : GamePlayState.eBowlingControlSelection;

    /// <summary>Somebody has to be given time to decide, before anybody gets ready.</summary>
    public bool IsAbilityOffered => IsTutorial && (IsBatting ? CheckForBattingAbilityShow() : ShowAbilityForPlayer(aIsBatsman: false));

    /// <summary>The player has pressed the key of his ability, maybe before it was offered. If he can't have it now, he reads why.</summary>
    public void Call(AbilityOffer offer, bool aIsBatsman)
    {
        var isUsed = aIsBatsman ? Ball.isBattingAbilityTriggered || Ball.isBattingAblilityClicked : Ball.isBowlingAbilityTriggered;
        // A pupil has it when his coach says so.
        if (IsTutorial)
        {
            if (offer.IsActive && !isUsed) offer.Take();
            return;
        }
        if (Match.IsHeld || isUsed || mCurrentGamePlayState is < GamePlayState.eBallLoopInitiate or >= GamePlayState.eBallInField) return;
        if (RefusalOf(aIsBatsman ? Striker : CurrentBowler, aIsBatsman) is { } why) mGamePlayUIController.inGameFeedBackPanel.FeedBackText(false, why, 1.5f);
        else offer.Take();
    }

    private string? RefusalOf(Character player, bool aIsBatsman)
    {
        if (!AbilityManager.HasAbility(player.GetMyAbilityType, aIsBatsman))
            return $"{player.GetCharacterData.mCharacterName.ToUpperInvariant()} HAS NO {(aIsBatsman ? "BATTING" : "BOWLING")} ABILITY";
        if (!ShowAbilityForPlayer(aIsBatsman)) return "ABILITY ALREADY USED";
        var missing = Rules.Delivery.RunsForBattingAbility - Innings.mRunCountToTriggerBattingAbility;
        if (aIsBatsman && missing > 0) return $"ABILITY READY IN {Numbers.Counted(missing, "RUN")}";
        return mCurrentGamePlayState == OfferedIn ? null : mCurrentGamePlayState > OfferedIn ? TooLate : "NOT YET";
    }

    public void AnimateBattingAbilityButton()
    {
        if (IsBatting) BattingController?.AnimateAbilityButton();
    }

    public void OnClickBattingAbilityBtn()
    {
        Ball.isBattingAblilityClicked = true;
        // Whoever bowls at another device may have begun his run-up by now: only his game knows.
        if (Exchange != null) Exchange.Tell(DecisionMsgType.eBatsmanWantsAbility);
        else UseBattingAbility();
    }

    private void UseBattingAbility()
    {
        UpdateAfterBattingAbilityTrigger();
        HudDisplayUpdate.AbilityValue(0);
        Striker.botAbilityCounter = 0;
        if (mCurrentGamePlayState == GamePlayState.eBowlingControlSelection) BreakOffForAbility();
        else Match.Run(OnBotAbility(random: false, Chance.Float(0.75f, 3)));
    }

    public void OnClickBowlingAbilityBtn()
    {
        Exchange?.Tell(DecisionMsgType.eBowlerTriggerAbility);
        UpdateAfterBowlingAbilityTrigger();
        CurrentBowler.botAbilityCounter = 0;
        if (mCurrentGamePlayState == GamePlayState.eBowlingControlSelection) BreakOffForAbility();
        else Match.Run(OnBotAbility(random: false, Chance.Float(0.75f, 2)));
    }

    /// <summary>Bowler and batter were getting ready: first the legend shows off, and then they begin anew. The computer may answer with its own.</summary>
    private void BreakOffForAbility()
    {
        mGamePlayUIController.Clock.StopTimerForScreen();
        RunUp.BreakOff();
        if (Fixture.mIsBotMatch && Chance.Int(2) == 0) AnswerWithAbility();
        ShowTriggered();
    }

    /// <summary>The other device speaks of an ability while both get ready.</summary>
    public void Hear(DecisionMsgType word)
    {
        var isBatters = word != DecisionMsgType.eBowlerTriggerAbility;
        if (!MayBeUsed(isBatters)) return;
        switch (word)
        {
            case DecisionMsgType.eBowlerTriggerAbility when IsBatting: UpdateAfterBowlingAbilityTrigger(); break;
            case DecisionMsgType.eBatsmanTriggerAbility when IsBowling: UpdateAfterBattingAbilityTrigger(); break;
            case DecisionMsgType.eBatsmanWantsAbility when IsBowling:
                Exchange!.Tell(word);
                UpdateAfterBattingAbilityTrigger();
                break;
            case DecisionMsgType.eBatsmanWantsAbility when Ball.isBattingAblilityClicked:
                Exchange!.Tell(DecisionMsgType.eBatsmanTriggerAbility);
                UseBattingAbility();
                return;
            default: return;
        }
        BreakOffForAbility();
    }

    /// <summary>The other one had begun to bowl before he heard of it.</summary>
    public void TellIfTooLate()
    {
        if (!Ball.isBattingAblilityClicked || Ball.isBattingAbilityTriggered) return;
        Ball.isBattingAblilityClicked = false;
        mGamePlayUIController.inGameFeedBackPanel.FeedBackText(false, TooLate, 1.5f);
    }

    private const string TooLate = "TOO LATE FOR THIS BALL";

    public void UpdateAfterBattingAbilityTrigger()
    {
        Ball.isBattingAbilityTriggered = true;
        mAbilityManager.TriggerAbility(Striker, true);
        Striker.mIsAlowBattingAbility = false;
        HudDisplayUpdate.UpdateScoreAnimation(IsBowling ? ScoreAnimationType.AbilityActivationOpponent : ScoreAnimationType.AbilityActivationMyTeam);
    }

    public void UpdateAfterBowlingAbilityTrigger()
    {
        Ball.isBowlingAbilityTriggered = true;
        mAbilityManager.TriggerAbility(CurrentBowler, false);
        CurrentBowler.mIsAlowBowlingAbility = false;
        HudDisplayUpdate.UpdateScoreAnimation(IsBatting ? ScoreAnimationType.AbilityActivationOpponent : ScoreAnimationType.AbilityActivationMyTeam);
    }

    public void OnAbilityTimerFinish()
    {
        mGamePlayUIController.playerControllerType?.OnAbilityTimerFinish();
        Match.Run(Steps());

        IEnumerable<Wait> Steps()
        {
            // Where nobody could choose anything, there is nothing to wait for.
            var isUsed = Ball.isBattingAbilityTriggered || Ball.isBowlingAbilityTriggered;
            yield return Wait.Seconds(IsTutorial || !(isUsed || IsAbilityOffered) ? 0 : 1);
            ShowTriggered();
        }
    }

    /// <summary>Each ability is shown once; then the bowler chooses his ball.</summary>
    private void ShowTriggered() => Match.SetCurrentGamePlayState(
        Ball.isBattingAbilityTriggered && !Ball.IsBattingAbilityShown ? GamePlayState.eTriggerBattingAbility
        : Ball.isBowlingAbilityTriggered && !Ball.IsBowlingAbilityShown ? GamePlayState.eTriggerBowlingAbility
        : GamePlayState.eBowlingControlSelection);

    /// <summary>The computer thinks about its legend's ability: the longer it has waited, the likelier it uses it.</summary>
    public IEnumerable<Wait> OnBotAbility(bool random, float delay)
    {
        yield return Wait.Seconds(delay);
        if (mCurrentGamePlayState != GamePlayState.eWaitingForAbility || !MayComputerUse) yield break;
        var legend = IsBowling ? Striker : CurrentBowler;
        var (patience, step) = IsBowling ? (4, 20) : (2, 33);
        var thought = legend.botAbilityCounter;
        var uses = !random || sense.Calls(legend.GetMyAbilityType, thought >= patience ? 1 : (thought + 1) * step / 100f);
        if (uses && IsBowling) OnClickBattingAbilityBtn();
        else if (uses) OnClickBowlingAbilityBtn();
        legend.botAbilityCounter = thought >= patience ? 0 : thought + 1;
    }

    /// <summary>Not against beginners.</summary>
    private bool MayComputerUse => Fixture.mIsBotMatch && !IsTutorial && ShowAbilityForPlayer(aIsBatsman: IsBowling)
        // With the bat it has to earn it, like everybody. With the ball it lets the player see an ordinary one first: a duck off a trick is no fun.
        && (IsBatting ? Innings.ballCounter > 0 : GetCurrentBattingAbilityFillAmount >= 1)
        && Fixture.mCurrentMatchType is not (MatchType.eFirstTraineeMatchOutdoor or MatchType.eLocalBotMatchOutdoor_BotBatFirst
            or MatchType.eLocalBotMatchIndoor or MatchType.eLocalBotMatchOutdoor_PlayerBatFirst);

    private void AnswerWithAbility()
    {
        if (!MayComputerUse) return;
        if (IsBowling) UpdateAfterBattingAbilityTrigger();
        else UpdateAfterBowlingAbilityTrigger();
    }

    /// <summary>The legend shows off; then the ability begins, if it does not wait for a later moment of the ball.</summary>
    public void ShowAbility()
    {
        var isBatting = mCurrentGamePlayState == GamePlayState.eTriggerBattingAbility;
        var (legend, where) = isBatting ? (Striker, default) : (CurrentBowler, mFielderManager.mCurrentBowler!.Position);
        if (isBatting)
        {
            Ball.IsBattingAbilityShown = true;
            Innings.isBattingAbilityActive = false;
            Innings.mRunCountToTriggerBattingAbility = 0;
        }
        else
        {
            Ball.IsBowlingAbilityShown = true;
            actualBall.SetActive(false);
        }
        mTimelineManager.PlayCutScene($"TM_SA_{legend.GetMyCharacterId}", where, () => OnFinishTimeline(isBatting), () =>
        {
            if (isBatting) uniCamGroundEvents.OnTriggerBattingAbility();
            else uniCamGroundEvents.OnTriggerBowlingAbility();
            mGamePlayUIController.ShowAbility(legend.GetCharacterData, legend.GetMyAbilityType);
            ShownAbility = legend.GetCharacterData.abilityName;
            Billboards.ShowBillboard("eAbility");
            Commentator.SayAbility(legend.GetMyCharacterId);
            Footwork.OnStrikerMoveState(0);
        }, legend);
    }

    private void OnFinishTimeline(bool isBatting)
    {
        mGamePlayUIController.HideAbility();
        if (isBatting == IsBowling) RivalNews.TellRivalAbility((isBatting ? Striker : CurrentBowler).GetCharacterData);
        actualBall.SetActive(true);
        uniCamGroundEvents.UniCamOnOff(false);
        ShowTriggered();
    }

    /// <summary>What was used in this ball is gone. Only a wide leaves the batter his.</summary>
    public void ClearAbilities()
    {
        mScoreManager.SettleWorth();
        if (!mAbilityManager.IsAbilityWasTriggered()) return;
        var isWide = mScoreManager.currentBallResult == BallResult.eWideBall;
        Ball.SpentAbilities = (mAbilityManager.IsBattingAbilityTriggered() && !isWide, mAbilityManager.IsBowlingAbilityTriggered());
        mAbilityManager.DeleteAbilitySpecific(false);
        if (isWide) mAbilityManager.ReActivateAbilityForNextBall();
        else mAbilityManager.DeleteAbility();
    }

    /// <summary>This ball has never been: whoever has used his ability in it has it again.</summary>
    public void GiveBack()
    {
        var (batting, bowling) = Ball.SpentAbilities ?? (mAbilityManager.IsBattingAbilityTriggered(), mAbilityManager.IsBowlingAbilityTriggered());
        if (bowling) CurrentBowler.mIsAlowBowlingAbility = true;
        if (!batting) return;
        Striker.mIsAlowBattingAbility = true;
        Innings.mRunCountToTriggerBattingAbility = Math.Max(Innings.mRunCountToTriggerBattingAbility, Rules.Delivery.RunsForBattingAbility);
    }
}
