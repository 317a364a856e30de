using Api;
using Quorvale.Engine;
using Status = Quorvale.InterruptHandling.InterruptHandlingStatus;

namespace Quorvale;

/// <summary>
/// Keeps a match together when a line breaks or a game is put away: time stands still for both, both see why and for how long, and whoever
/// is back in time plays on. Between players the backend counts the seconds and names the winner; against the computer they are counted
/// here.
/// </summary>
public sealed class InterruptHandling : Component
{
    public enum InterruptHandlingStatus
    {
        eNone, eRequestForServerInterruptData, eMeDisconnected, eOpponentDisconnected, eSyncForScore, eWin, eLose, eMatchDiscontinue,
        eGoingToResume, eServerTimeOverSyncForResult, eExceedExtrasWinPanel, eExceedExtrasLosePanel,
    }

    public enum RequestType { eCasualRequest = 1, eAfterConnectionStatusChange = 2 }

    /// <summary>Seconds that a player may be away in one match, all absences together.</summary>
    public const float Patience = 30;

    /// <summary>Whoever comes back with less than this is too late.</summary>
    private const float LeastLeft = 2;

    private const float CountBeforePlay = 3, mMaxSyncTimeAllowCasual = 20, LongestNews = 5;

    private float mMyRemainingTimeLocal = Patience, untilLook = mMaxSyncTimeAllowCasual;
    private bool isPaused, hasTold, hadLine;
    private (bool Won, WonBy By)? ending;

    /// <summary>Somebody sits at another device.</summary>
    public bool IsAgainstPlayer { get; set; }

    /// <summary>The match ends here: won or not, and by what.</summary>
    public event Action<bool, WonBy>? Ended;

    /// <summary>Nobody here knows how the match ends: the backend will say so when there is a line again.</summary>
    public event Action? Discontinued;

    public static InterruptHandling? Instance => Game.Current.Find<InterruptHandling>().OrNull();

    public InterruptHandlingStatus GetCurrentStatus { get; private set; }

    /// <summary>What the window counts down, in seconds.</summary>
    public float SecondsLeft { get; private set; }

    /// <summary>So many may the player be away in this match, all absences together.</summary>
    public int SecondsToComeBack => (int)mMyRemainingTimeLocal;

    /// <summary>What it began with.</summary>
    public float SecondsAtFirst { get; private set; } = 1;

    /// <summary>The player has put the game away, and is only just back.</summary>
    public bool IsBackFromPause { get; private set; }

    /// <summary>The match will have no result.</summary>
    public bool IsCalledOff { get; private set; }

    private static NetworkService Network => NetworkService.Instance;
    private static UserSession Me => UserSession.Instance;

    private bool IsOver => GetCurrentStatus is Status.eWin or Status.eLose or Status.eMatchDiscontinue
        or Status.eExceedExtrasWinPanel or Status.eExceedExtrasLosePanel;

    /// <summary>The match cannot go on; the player reads why, and then the result.</summary>
    public void End(bool won, WonBy by)
    {
        if (ending != null) return;
        ending = (won, by);
        SetInterruptHandlingStatus((won, by) switch
        {
            (true, WonBy.WrongBalls) => Status.eExceedExtrasWinPanel,
            (false, WonBy.WrongBalls) => Status.eExceedExtrasLosePanel,
            (true, _) => Status.eWin,
            _ => Status.eLose,
        });
    }

    /// <summary>By what it is over, for the window.</summary>
    public WonBy EndedBy => ending?.By ?? WonBy.LostLine;

    /// <summary>How it has ended, once that is known.</summary>
    public Verdict? Verdict => ending is { } how ? Quorvale.Verdict.Of(how.Won, how.By) : null;

    public void OnClickOkBtn()
    {
        if (hasTold || !IsOver) return;
        hasTold = true;
        SetInterruptHandlingStatus(Status.eNone);
        if (ending is { } how) Ended?.Invoke(how.Won, how.By);
        else Discontinued?.Invoke();
    }

    protected override void OnCreated()
    {
        Game.Current.Provide(this);
        hadLine = Network.IsConnected;
        Network.Connected += OnReconnectMe;
        Network.Closed += OnDisconnectMe;
        Network.ReceivedMessage += Hear;
        AppService.Instance.OnGamePause += OnPause;
        AppService.Instance.OnGameResume += OnResume;
    }

    protected override void OnDestroyed()
    {
        // The match may be decided while its players are still counted in again.
        SetInterruptHandlingStatus(Status.eNone);
        Network.Connected -= OnReconnectMe;
        Network.Closed -= OnDisconnectMe;
        Network.ReceivedMessage -= Hear;
        if (!AppService.HasInstance) return;
        AppService.Instance.OnGamePause -= OnPause;
        AppService.Instance.OnGameResume -= OnResume;
    }

    protected override void OnUpdate()
    {
        if (IsAgainstPlayer && Network.IsConnected && (untilLook -= Time.RealDelta) <= 0) RequestServerForInterruptData(RequestType.eCasualRequest);
        if (SecondsLeft <= 0) return;
        SecondsLeft -= Time.RealDelta;
        if (GetCurrentStatus == Status.eMeDisconnected) mMyRemainingTimeLocal = SecondsLeft;
        if (SecondsLeft <= 0) OnFinishTimer();
    }

    /// <summary>Whoever has never had a line does not lose it: he can still play against the computer.</summary>
    private void OnDisconnectMe()
    {
        if (!IsOver && (hadLine || IsAgainstPlayer)) SetInterruptHandlingStatus(Status.eMeDisconnected);
    }

    private void OnReconnectMe()
    {
        hadLine = true;
        if (IsOver || isPaused) return;
        if (IsAgainstPlayer) SetInterruptHandlingStatus(Status.eRequestForServerInterruptData);
        else if (GetCurrentStatus != Status.eMeDisconnected) return;
        else if (mMyRemainingTimeLocal < LeastLeft) End(false, WonBy.LostLine);
        else SetInterruptHandlingStatus(Status.eGoingToResume);
    }

    /// <summary>
    /// The other one sees at once that we are away, and the backend counts the seconds. A computer simply waits, and its opponent finds his
    /// way back into the ball.
    /// </summary>
    private void OnPause()
    {
        if (IsOver) return;
        if (!IsAgainstPlayer)
        {
            // Behind a question it stands still already, and nobody has to get ready before he has answered.
            if (GetCurrentStatus == Status.eNone && PhysicsSceneManager.Instance is not { IsAsked: true }) SetInterruptHandlingStatus(Status.eGoingToResume);
            return;
        }
        isPaused = IsBackFromPause = true;
        Network.SendMessage(new Envelope { CheckPoint = new CheckPoint { PlayerPause = new CheckPoint.Types.PlayerPause { UserId = Me.UserId } } });
        OnDisconnectMe();
    }

    private void OnResume()
    {
        isPaused = false;
        if (!IsAgainstPlayer || IsOver) return;
        Network.SendMessage(new Envelope { CheckPoint = new CheckPoint { PlayerResume = new CheckPoint.Types.PlayerResume { UserId = Me.UserId } } });
        if (Network.IsConnected) OnReconnectMe();
    }

    /// <summary>The backend knows nothing of this match, or nobody has won it.</summary>
    public void CallOff()
    {
        IsCalledOff = true;
        SetInterruptHandlingStatus(Status.eMatchDiscontinue);
    }

    /// <summary>Both see how the ball stands that was broken off; then three, two, one.</summary>
    public void CountIn()
    {
        if (!IsOver && GetCurrentStatus == Status.eNone) SetInterruptHandlingStatus(Status.eGoingToResume);
    }

    private void Hear(Envelope envelope)
    {
        if (IsOver) return;
        if (IsAgainstPlayer && envelope is { Error.Code: MatchCodes.MatchIsGone } or { MatchTerminate: not null }) CallOff();
        if (envelope.ComeBack is { } news && news.UserId != Me.UserId) SetInterruptHandlingStatus(Status.eSyncForScore);
        // Who stands on the field already is counted in there, when both sides have taken their places again.
        if (envelope.PlayOn is { } told) SetInterruptHandlingStatus(told.BatsFirst == "" ? Status.eGoingToResume : Status.eNone);
        if (envelope.CheckPoint is not { } point) return;
        switch (point.MessageCase)
        {
            case CheckPoint.MessageOneofCase.PlayerDisconnected when point.PlayerDisconnected.UserId != Me.UserId: OnDisconnectOpponent(); break;
            case CheckPoint.MessageOneofCase.PlayerPause when point.PlayerPause.UserId != Me.UserId: OnDisconnectOpponent(); break;
            case CheckPoint.MessageOneofCase.PlayerReconnected when point.PlayerReconnected.UserId != Me.UserId: OnReconnectOpponent(); break;
            case CheckPoint.MessageOneofCase.PlayerResume when point.PlayerResume.UserId != Me.UserId: OnReconnectOpponent(); break;
            case CheckPoint.MessageOneofCase.State when point.State.MatchState?.MatchId == Me.Seat.CurrentMatchId: OnResponceServerSyncData(point.State); break;
        }
    }

    /// <summary>How long he has left, the backend says.</summary>
    private void OnDisconnectOpponent()
    {
        if (GetCurrentStatus != Status.eMeDisconnected) SetInterruptHandlingStatus(Status.eRequestForServerInterruptData);
    }

    private void OnReconnectOpponent()
    {
        if (IsWaitingForOpponent)
            SetInterruptHandlingStatus(Status.eGoingToResume);
    }

    private bool IsWaitingForOpponent => GetCurrentStatus is Status.eOpponentDisconnected
        or Status.eRequestForServerInterruptData or Status.eServerTimeOverSyncForResult;

    /// <summary>Of a match that is over the result comes as its own message.</summary>
    private void OnResponceServerSyncData(CheckPoint.Types.State state)
    {
        if (!state.MatchRunning) return;
        var own = state.Connections.GetValueOrDefault(Me.UserId);
        var other = state.Connections.FirstOrDefault(static each => each.Key != Me.UserId).Value;
        if (own != null) mMyRemainingTimeLocal = own.RemainingTime;
        if (other == null) return;
        // He went before anybody here listened.
        var isNews = GetCurrentStatus == Status.eNone && state.MatchState!.RequestType == (int)RequestType.eAfterConnectionStatusChange && other.Status == 0;
        if (!IsWaitingForOpponent && !isNews) return;
        if (other.Status != 0) SetInterruptHandlingStatus(Status.eGoingToResume);
        else if (other.RemainingTime > 0) SetInterruptHandlingStatus(Status.eOpponentDisconnected, other.RemainingTime);
        else untilLook = 1;
    }

    private void OnFinishTimer()
    {
        switch (GetCurrentStatus)
        {
            case Status.eGoingToResume: SetInterruptHandlingStatus(Status.eNone); break;
            case Status.eOpponentDisconnected:
                if (Me.Seat.CustomRoomCode != "") AnalyticsDetail.FriendLost();
                SetInterruptHandlingStatus(Status.eServerTimeOverSyncForResult);
                break;
            case Status.eMeDisconnected when IsAgainstPlayer: SetInterruptHandlingStatus(Status.eMatchDiscontinue); break;
            case Status.eMeDisconnected: End(false, WonBy.LostLine); break;
            default: OnClickOkBtn(); break;
        }
    }

    public void SetInterruptHandlingStatus(InterruptHandlingStatus status, float seconds = 0)
    {
        if (status == GetCurrentStatus) return;
        GetCurrentStatus = status;
        if (status != Status.eMeDisconnected) IsBackFromPause = false;
        SecondsAtFirst = SecondsLeft = status switch
        {
            Status.eMeDisconnected => Math.Max(mMyRemainingTimeLocal, 0.1f),
            Status.eOpponentDisconnected => Math.Max(seconds, 0.1f),
            Status.eGoingToResume => CountBeforePlay,
            _ => IsOver ? LongestNews : 0,
        };
        Time.IsHeld = status != Status.eNone;
        if (status is Status.eRequestForServerInterruptData or Status.eServerTimeOverSyncForResult)
            RequestServerForInterruptData(RequestType.eAfterConnectionStatusChange);
        Game.First<UIController>()?.ShowInterruption(status);
    }

    public void AskHowItStands() => RequestServerForInterruptData(RequestType.eAfterConnectionStatusChange);

    private void RequestServerForInterruptData(RequestType type)
    {
        untilLook = mMaxSyncTimeAllowCasual;
        Network.SendMessage(new Envelope { GetState = new GetState { MatchId = Me.Seat.CurrentMatchId, RequestType = (int)type } });
    }
}
