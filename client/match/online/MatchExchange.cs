using System.Numerics;
using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Plays a match with somebody at another device. Both play every ball. The bowling side tells its delivery, the batting side its
/// stroke and the score. What comes of them each device works out for itself: a ball counts when both have seen the same.
/// </summary>
public sealed class MatchExchange : Component
{
    private readonly InboundOrder order;
    private ScoreBroadcastData? score;
    private Envelope? earlyField;
    private CharacterId[]? choice;
    private Action<CharacterId[]>? onChoice;
    private Action<bool>? ballEnded;

    /// <summary>Abilities of which the other device has spoken before this one was ready to look on.</summary>
    private readonly Queue<DecisionMsgType> abilities = [];
    private bool? myUpdateBallDataStatus, opponentUpdateBallDataStatus;
    private bool isLocked, isNonStrikerOut;
    private int mClientMsgSeqNo;

    public MatchExchange() => order = new InboundOrder(Apply);

    public PhysicsSceneManager Match { get; set; } = null!;

    /// <summary>Brings an envelope to the other device.</summary>
    public Action<Envelope> Send { get; set; } = null!;

    /// <summary>Bowling, this device plays what the other one has worked out.</summary>
    public bool IsSlave => Match.IsBowling;

    public bool isBatsmanScoreReceived => score != null;

    /// <summary>The men stand on the field, and there is somebody to bowl.</summary>
    private bool IsFieldSet => Match.mFielderManager.mCurrentBowler != null;

    /// <summary>Nothing goes on here until the other device has said what it owes.</summary>
    public SyncLoadingController.ShowWaitingFor WaitsFor => Match.IsWaitingForStroke ? SyncLoadingController.ShowWaitingFor.eWaitingForBattingData
        : myUpdateBallDataStatus != null && opponentUpdateBallDataStatus == null || Match.EndOfBall.IsWaitingForScore && !isBatsmanScoreReceived || IsBowlerLate
        ? SyncLoadingController.ShowWaitingFor.eWaitingForOpponentBallloopFinish
        : SyncLoadingController.ShowWaitingFor.eNone;

    /// <summary>His time to choose a ball is over, and nobody runs up.</summary>
    private bool IsBowlerLate => Match is { IsBatting: true, mCurrentGamePlayState: GamePlayState.eBowlingControlSelection, mGamePlayUIController.Clock.SecondsToDecide: null };

    /// <summary>Plays the match with whoever sits at the same table of the backend.</summary>
    public static MatchExchange OverNetwork(PhysicsSceneManager match)
    {
        var network = NetworkService.Instance;
        var exchange = match.Object.Add<MatchExchange>(made =>
            (made.Match, made.Send) = (match, envelope => network.SendMessage(envelope, shouldIgnore: IsPassing(envelope))));
        network.ReceivedMessage += exchange.OnHandleReceivedMessage;
        return exchange;
    }

    /// <summary>Where somebody aims or stands just now. The next one tells more than a late one.</summary>
    private static bool IsPassing(Envelope envelope) =>
        envelope.MessageCase is Envelope.MessageOneofCase.UpdatePitchMarkerPosition or Envelope.MessageOneofCase.UpdateStrikerPosition;

    public void OnHandleReceivedMessage(Envelope envelope) => order.Receive(envelope);

    // What this side tells.

    public void BroadcastBowlingData(MyBowlingData delivery) => Numbered(new Envelope { BowlingData = delivery.ToMessage() });
    public void BroadcastBattingData(MyBattingData shot) => Numbered(new Envelope { BattingData = shot.ToMessage() });

    /// <summary>The batter sees where the bowler aims. It comes often, and only the last one matters.</summary>
    public void TellMarker(float x, float z) =>
        Send(new Envelope { UpdatePitchMarkerPosition = new UpdatePitchMarkerPosition { CustomVector2 = new Api.CustomVector2 { X = x, Z = z } } });

    /// <summary>The field that the bowling side has set.</summary>
    public void BroadcastFieldPresetToOpponent(int preset, bool isCustom, IEnumerable<int> points) =>
        Send(new Envelope { FieldPreset = new Api.FieldPreset { IntValue = preset, CustomFieldSelected = isCustom, CustomFieldIndex = { points } } });

    public void BroadcastTauntRelatedData(TauntRelatedData taunt) =>
        Numbered(new Envelope { TauntData = new TauntData { IsBattingTaunt = taunt.mIsBattingTaunt, TauntId = taunt.mTauntId } });

    public void TellBowler(CharacterId bowler) => Send(new Envelope { BowlerInfo = new Api.BowlerInfo { BowlerCharacterId = (int)bowler } });

    public void BroadCastBatsmanInfo(IEnumerable<CharacterId> order) =>
        Send(new Envelope { BatsmenInfo = new BatsmenInfo { BatsmenCharacterIdSeq = { order.Select(static batter => (int)batter) } } });

    public void Tell(DecisionMsgType decision) => Numbered(new Envelope { Decision = new Decision { DecisionType = (int)decision } });

    /// <param name="what">See <see cref="MatchCodes.SetsOff"/>.</param>
    public void BroadcastRunningBwWicketDataToOpponent(int what) =>
        Numbered(new Envelope { RunningBwWicketData = new Api.RunningBwWicketData { RunOrCancelRun = what,
            BallDistanceFrmStriker = Match.Ball.mCurrentBallInFieldTime } });

    /// <summary>The striker moves in his crease, or stops: what the bowler sees while he thinks.</summary>
    public void BroadcastStrikerMoveState(int direction) =>
        Send(new Envelope { UpdateStrikerPosition = new UpdateStrikerPosition { CommonInt = new CommonInt { IntValue = direction } } });

    public void BroadcastScoreToOpponent(ScoreBroadcastData result, bool nonStrikerIsOut)
    {
        if (nonStrikerIsOut) Send(new Envelope { Decision = new Decision { DecisionType = (int)DecisionMsgType.eRunOutNonStriker } });
        Send(new Envelope { ScoreBroadcastData = result.ToMessage() });
    }

    /// <summary>The ball is over here. When it is over there too, <paramref name="then"/> hears whether it counts: both must think so.</summary>
    public void EndBall(bool counts, Action<bool> then)
    {
        (myUpdateBallDataStatus, ballEnded) = (counts, then);
        Send(new Envelope { Decision =
            new Decision { DecisionType = (int)(counts ? DecisionMsgType.eOneBallFinishWithUpdateBall : DecisionMsgType.eOneBallFinishWithoutUpdateBall) } });
        CompareEnds();
    }

    /// <summary>Waits for the players whom the other side sends in next: its bowler, or those who bat, in their order.</summary>
    public void AwaitChoice(Action<CharacterId[]> then)
    {
        onChoice = then;
        HandOnChoice();
    }

    /// <summary>The score as the batting side has settled it.</summary>
    public ScoreBroadcastData TakeScore()
    {
        Match.mBatsmanManager.mLoadNewCharInPlaceOf = isNonStrikerOut ? BatsmanSubState.eNonStiker : BatsmanSubState.eStriker;
        var settled = score!;
        (score, isNonStrikerOut) = (null, false);
        return settled;
    }

    protected override void OnCreated()
    {
        Match.Exchange = this;
        Match.GamePlayStateChanged += (_, state) =>
        {
            if (state != GamePlayState.eBallLoopInitiate) return;
            mClientMsgSeqNo = 0;
            isLocked = false;
            abilities.Clear();
            SeenEnough.Instance.Begin();
            Send(new Envelope { CheckPoint = new CheckPoint { CurrentBallLoop = new CheckPoint.Types.CurrentBallLoop { Ball = Match.Innings.ballCounter } } });
            order.BeginBall();
        };
    }

    protected override void OnDestroyed() => NetworkService.Instance.ReceivedMessage -= OnHandleReceivedMessage;

    protected override void OnUpdate()
    {
        if (earlyField is { } field && IsFieldSet)
        {
            earlyField = null;
            Apply(field);
        }
        while (Match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection && abilities.TryDequeue(out var word)) Match.AbilityUse.Hear(word);
        if (!isLocked || Match.mCurrentGamePlayState != GamePlayState.eBowlingControlSelection) return;
        isLocked = false;
        Match.AbilityUse.TellIfTooLate();
        Match.SetCurrentGamePlayState(GamePlayState.eBowlerRunnerUp);
    }

    private void Numbered(Envelope envelope)
    {
        envelope.ClientSeqNum = ++mClientMsgSeqNo;
        Send(envelope);
    }

    private void Apply(Envelope envelope)
    {
        switch (envelope.MessageCase)
        {
            case Envelope.MessageOneofCase.BowlingData when Match.IsBatting && !Match.Delivery.myBowlingDataUpdated && IsFieldSet:
                var delivery = envelope.BowlingData.ToRecord();
                Match.Delivery.KeepWithinStrength(delivery);
                Match.RunUp.OnClickBowlerSideChangeBtn((BowlerSide)Math.Clamp(delivery.bowlerSide, 0, 1));
                Match.Delivery.UpdateBowlingData(delivery);
                Match.mGamePlayUIController.mMinimapController.FieldKeys.SetNewFieldPreset(delivery.fieldPresetIndex, false, false);
                Match.Trajectory.ShowBowlingTrejectory(false);
                break;
            case Envelope.MessageOneofCase.BattingData when Match.IsBowling && !Match.ShotRecord.myBattingDataUpdated:
                // It comes back with the stroke: no bowler knows beforehand what luck his field will have.
                Match.Delivery.myBowlingData.luck = envelope.BattingData.Luck;
                Match.ShotRecord.UpdateBattingData(envelope.BattingData.ToRecord());
                break;
            case Envelope.MessageOneofCase.RunningBwWicketData when Match.IsBowling:
                var tap = envelope.RunningBwWicketData;
                Match.Runs.mRunningBwWicketDataList.Add(new RunningBwWicketData { mRunOrCancleRunOrDive = tap.RunOrCancelRun,
                    mBallDistanceFromStriker = tap.BallDistanceFrmStriker });
                break;
            case Envelope.MessageOneofCase.ScoreBroadcastData when IsSlave: score = envelope.ScoreBroadcastData.ToRecord(); break;
            case Envelope.MessageOneofCase.FieldPreset when Match.IsBatting && !IsFieldSet: earlyField = envelope; break;
            case Envelope.MessageOneofCase.FieldPreset when Match.IsBatting:
                var field = envelope.FieldPreset;
                if (field.CustomFieldSelected) Match.mFielderManager.Placement.UpdateCustomFieldPreset([.. field.CustomFieldIndex]);
                Match.mFielderManager.Placement.IsCustomFieldPresetClicked = field.CustomFieldSelected;
                Match.mGamePlayUIController.mMinimapController.FieldKeys.SetNewFieldPreset(field.IntValue, aForceResetField: true, false);
                break;
            case Envelope.MessageOneofCase.TauntData:
                Match.mTauntSytem.UpdateTauntRelatedDataForOpponent(new TauntRelatedData { mIsBattingTaunt = envelope.TauntData.IsBattingTaunt,
                    mTauntId = envelope.TauntData.TauntId });
                break;
            case Envelope.MessageOneofCase.BowlerInfo: Choose([envelope.BowlerInfo.BowlerCharacterId]); break;
            case Envelope.MessageOneofCase.BatsmenInfo: Choose(envelope.BatsmenInfo.BatsmenCharacterIdSeq); break;
            case Envelope.MessageOneofCase.UpdatePitchMarkerPosition when Match.IsBatting && !Match.Delivery.myBowlingDataUpdated:
                if (envelope.UpdatePitchMarkerPosition.CustomVector2 is { } marker && float.IsFinite(marker.X) && float.IsFinite(marker.Z))
                    Match.Marker.UpdateMarkerPosForOpponent(new Vector3(marker.X, 0, marker.Z));
                break;
            case Envelope.MessageOneofCase.UpdateStrikerPosition when Match.IsBowling:
                Match.Footwork.OnStrikerMoveState(Math.Clamp(envelope.UpdateStrikerPosition.CommonInt?.IntValue ?? 0, -2, 2));
                break;
            case Envelope.MessageOneofCase.ChangeSyncDelay: Match.Fixture.UpdateSyncDelayTime(envelope.ChangeSyncDelay.SyncDelay); break;
            case Envelope.MessageOneofCase.CheckPoint when envelope.CheckPoint.InvalidateBallLoop != null: Match.EndOfBall.SetConsiderAsDeadBallStatus(); break;
            case Envelope.MessageOneofCase.Decision: OnDecisionMessage((DecisionMsgType)envelope.Decision.DecisionType); break;
        }
    }

    /// <summary>The other side may choose before this one asks.</summary>
    private void Choose(IEnumerable<int> players)
    {
        choice = [.. players.Select(static player => (CharacterId)player)];
        HandOnChoice();
    }

    private void HandOnChoice()
    {
        if (choice is not { } chosen || onChoice is not { } then) return;
        (choice, onChoice) = (null, null);
        then(chosen);
    }

    private void OnDecisionMessage(DecisionMsgType decision)
    {
        switch (decision)
        {
            // Once the bowler runs, nobody calls anything any more.
            case DecisionMsgType.eBatsmanTriggerAbility or DecisionMsgType.eBowlerTriggerAbility or DecisionMsgType.eBatsmanWantsAbility
                when Match.mCurrentGamePlayState <= GamePlayState.eBowlingControlSelection:
                abilities.Enqueue(decision);
                break;
            case DecisionMsgType.eBowlingControlLocked when Match.IsBatting: isLocked = true; break;
            case DecisionMsgType.eRunOutNonStriker: isNonStrikerOut = true; break;
            case DecisionMsgType.eOneBallFinishWithUpdateBall or DecisionMsgType.eOneBallFinishWithoutUpdateBall:
                opponentUpdateBallDataStatus = decision == DecisionMsgType.eOneBallFinishWithUpdateBall;
                CompareEnds();
                break;
        }
    }

    private void CompareEnds()
    {
        if (myUpdateBallDataStatus is not { } here || opponentUpdateBallDataStatus is not { } there) return;
        (myUpdateBallDataStatus, opponentUpdateBallDataStatus) = (null, null);
        // What a dead ball brought must not count for the next one.
        if (!here || !there) (score, isNonStrikerOut) = (null, false);
        order.ResetPendingMsgDict();
        ballEnded!(here && there);
    }
}
