using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>What two players tell each other about playing once more. It travels by name.</summary>
public enum MatchRematchType { RematchRequest, RematchAccept, JoinRoom, RematchDecline, RematchDeclineAcknowledge, BeginMatch }

/// <summary>
/// Once more against the same player, on the same ground and for the same fee, without a way through the lobby. The result's page asks here
/// and shows where things stand; all else happens by itself, up to the next match.
/// </summary>
public sealed class Rematch : Component
{
    public enum Standing
    {
        /// <summary>Nobody has asked.</summary>
        Open,
        WeAsk,
        TheyAsk,

        /// <summary>Both want it; their room is being opened.</summary>
        Agreed,

        /// <summary>Both are in it: the match begins when <see cref="SecondsLeft"/> are over.</summary>
        Begins,

        /// <summary>He does not want to, or has gone.</summary>
        Refused,
    }

    private const string Key = "Rematch", Code = "RoomCode";
    private const float CountBeforeMatch = 3, LongestSetUp = 20;

    /// <summary>Whoever opens the room begins when the other one says that he is in.</summary>
    private bool isWaitingForWord;

    /// <summary>He asks already while this side still celebrates, or reads why the match is over: his question waits for the result.</summary>
    private bool isAskedEarly;

    public Standing Now { get; private set; }

    /// <summary>He has not said no: he has gone, or has lost his line.</summary>
    public bool HasLeft { get; private set; }

    /// <summary>Until the match begins.</summary>
    public float SecondsLeft { get; private set; }

    public event Action? Changed;

    public MatchFlow Flow { get; set; } = null!;

    private static MatchManager Manager => MatchManager.Instance;
    private static UserSession Me => UserSession.Instance;

    private static GameFlowState State => GameFlowManager.Instance.GetCurrentGameFlowState;
    private static bool IsOnField => State is not (GameFlowState.eLobbyState or GameFlowState.eMatchResultState or GameFlowState.eMatchSummaryState);

    /// <summary>Not while he looks for somebody else from there.</summary>
    private bool IsAtResult => Flow.Result != null && State is GameFlowState.eMatchResultState or GameFlowState.eMatchSummaryState;
    private bool IsAfterMatch => Flow.Result != null && State != GameFlowState.eLobbyState;

    /// <summary>There is somebody to ask, and he has not said no.</summary>
    public bool MayAsk => Now == Standing.Open && Manager.Opponent is { IsPlayer: true };

    public void Ask()
    {
        if (Now == Standing.TheyAsk) OnClickAccept();
        if (!MayAsk) return;
        Tell(MatchRematchType.RematchRequest);
        Stand(Standing.WeAsk);
    }

    public void OnClickAccept()
    {
        if (Now != Standing.TheyAsk) return;
        Tell(MatchRematchType.RematchAccept);
        Agree();
    }

    /// <summary>He may change his mind, and ask himself.</summary>
    public void OnClickDecline()
    {
        if (Now != Standing.TheyAsk) return;
        Tell(MatchRematchType.RematchDecline);
        Stand(Standing.Open);
    }

    /// <summary>Nobody has answered. The clock runs out for both, and both may ask again.</summary>
    public void StopWaiting()
    {
        if (Now is Standing.WeAsk or Standing.TheyAsk) Stand(Standing.Open);
    }

    /// <summary>His line has not come back during the match. Should he find his way to the result after all, he may ask.</summary>
    public void MissOpponent()
    {
        isAskedEarly = false;
        HasLeft = true;
        Stand(Standing.Refused);
    }

    /// <summary>The result is left: nobody shall wait for an answer.</summary>
    public void Forget()
    {
        if (Now is Standing.WeAsk or Standing.TheyAsk or Standing.Agreed) Tell(MatchRematchType.RematchDecline);
        // There is a match already.
        if (Now == Standing.Begins) Manager.Line.Report(new MatchEnd { IsPartialMatch = true });
        // The other one still sees the result: he shall not ask an empty chair.
        else if (Manager.Opponent is { IsPlayer: true } && IsAtResult)
            NetworkService.Instance.SendMessage(new Envelope { LeftRoom = new LeftRoom { UserId = Me.UserId } });
        StopRoutines();
        isAskedEarly = false;
        Stand(Standing.Open);
    }

    protected override void OnCreated()
    {
        Game.Current.Provide(this);
        NetworkService.Instance.ReceivedMessage += Hear;
        Manager.OnAllMatchRelatedDataReceived += Begin;
        Manager.Room.Closed += OnRoomClosed;
    }

    protected override void OnDestroyed()
    {
        NetworkService.Instance.ReceivedMessage -= Hear;
        Manager.OnAllMatchRelatedDataReceived -= Begin;
        Manager.Room.Closed -= OnRoomClosed;
    }

    protected override void OnUpdate()
    {
        if (isAskedEarly && IsAtResult)
        {
            isAskedEarly = false;
            Stand(Standing.TheyAsk);
        }
        if (Now != Standing.Begins) return;
        SecondsLeft -= Time.RealDelta;
        if (SecondsLeft > 0) return;
        Stand(Standing.Open);
        Signals.Get<MatchMakingWindowSignals>().Dispatch(MatchMakingWindowSignals.Ready);
    }

    private void Stand(Standing next)
    {
        if (next == Now) return;
        HasLeft &= next == Standing.Refused;
        Now = next;
        Changed?.Invoke();
        // The scorecard and its highlights would cover the question, and the count down to the match.
        if (Now is Standing.TheyAsk or Standing.Agreed && GameFlowManager.Instance.GetCurrentGameFlowState == GameFlowState.eMatchSummaryState)
            GameFlowManager.Instance.SetCurrentGameFlowState(GameFlowState.eMatchResultState);
    }

    private void Hear(Envelope envelope)
    {
        // He may be gone while the winners still celebrate here.
        if (envelope.LeftRoom != null && Now is Standing.Open or Standing.WeAsk or Standing.TheyAsk && IsAfterMatch) MissOpponent();
        // Only his line was gone.
        if (envelope.CheckPoint?.PlayerReconnected is { } back && back.UserId == Me.OpponentUser?.Id && HasLeft && IsAfterMatch) Stand(Standing.Open);
        if (envelope.GenericData?.Data is not { } data || !data.TryGetValue(Key, out var word) || !Enum.TryParse<MatchRematchType>(word, out var what)) return;
        switch (what)
        {
            // Both have asked at once: nobody has to answer.
            case MatchRematchType.RematchRequest when Now == Standing.WeAsk:
                Agree();
                if (string.CompareOrdinal(Me.UserId, envelope.GenericData.UserId) < 0) AcknowledgeAccept();
                break;
            case MatchRematchType.RematchRequest when IsAtResult && Now is Standing.Open or Standing.Refused: Stand(Standing.TheyAsk); break;
            case MatchRematchType.RematchRequest when IsOnField && envelope.GenericData.UserId == Me.OpponentUser?.Id:
                isAskedEarly = true;
                break;
            case MatchRematchType.RematchRequest when !IsAtResult: Tell(MatchRematchType.RematchDecline); break;
            case MatchRematchType.RematchAccept when Now == Standing.WeAsk:
                Agree();
                AcknowledgeAccept();
                break;
            case MatchRematchType.RematchAccept when Now != Standing.Agreed: Tell(MatchRematchType.RematchDecline); break;
            case MatchRematchType.JoinRoom when Now == Standing.Agreed && data.TryGetValue(Code, out var code): Flow.Start.BeginRematch(code); break;
            // Whoever has asked takes his question back only by leaving.
            case MatchRematchType.RematchDecline when isAskedEarly: MissOpponent(); break;
            case MatchRematchType.RematchDecline: GiveUp(); break;
            // His word may have been on its way while we gave up.
            case MatchRematchType.BeginMatch when isWaitingForWord && Now == Standing.Agreed:
                isWaitingForWord = false;
                if (Manager.Opponent != null) CountDown();
                break;
        }
    }

    private void Agree()
    {
        isWaitingForWord = false;
        Stand(Standing.Agreed);
        this.After(LongestSetUp, GiveUp);
    }

    private void AcknowledgeAccept()
    {
        isWaitingForWord = true;
        Flow.Start.BeginRematch();
        Run(Invite());

        IEnumerable<Wait> Invite()
        {
            while (Manager.Room.Code == null) yield return Wait.NextFrame;
            Tell(MatchRematchType.JoinRoom, Manager.Room.Code);
        }
    }

    /// <summary>Each knows the other's team, the ground and the toss.</summary>
    private void Begin(bool isAgainstComputer)
    {
        if (Now != Standing.Agreed || isWaitingForWord) return;
        Tell(MatchRematchType.BeginMatch);
        CountDown();
    }

    private void CountDown()
    {
        StopRoutines();
        Manager.Room.GoToGround();
        SecondsLeft = CountBeforeMatch;
        Stand(Standing.Begins);
    }

    private void OnRoomClosed(string why)
    {
        if (Now == Standing.Agreed) Trouble.Tell(why);
        GiveUp();
    }

    private void GiveUp()
    {
        if (Now is not (Standing.WeAsk or Standing.TheyAsk or Standing.Agreed)) return;
        StopRoutines();
        if (Now == Standing.Agreed) Manager.Room.Leave();
        Stand(Standing.Refused);
    }

    private static void Tell(MatchRematchType what, string code = "")
    {
        var word = new GenericData { UserId = Me.UserId, OpponentId = Me.OpponentUser?.Id ?? "", Data = { [Key] = what.ToString() } };
        if (code != "") word.Data[Code] = code;
        NetworkService.Instance.SendMessage(new Envelope { GenericData = word });
    }
}
