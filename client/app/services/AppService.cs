using System.Globalization;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The clock that the game shares with the backend, and what happens when the game pauses, goes on or starts anew.</summary>
public sealed class AppService : Singleton<AppService>
{
    public const string PauseTime = "PauseTime", SessionID = "SessionID", AccountID = "AccountID";
    private const string RestartReason = "RestartReason";

    private TimeSpan deltaTime = TimeSpan.Zero;
    private DateTimeOffset lastPausedTime;

    public event Action? OnGamePause, OnGameResume;

    /// <summary>The game shall begin anew, as if it had just been started.</summary>
    public event Action? RestartRequested;

    public bool IsPaused { get; private set; }

    /// <summary>The backend's date and time, as far as the game knows it.</summary>
    public static DateTimeOffset ServerTime => TimeUtils.GetTime() + Instance.deltaTime;

    /// <summary>The same in Unix seconds.</summary>
    public static long ServerTimeStamp => ServerTime.ToUnixTimeSeconds();

    /// <summary>Each day has its number.</summary>
    public static int ServerDay => (int)(ServerTimeStamp / 86400);

    public static long GetEpochTime() => TimeUtils.GetUnixTimeStampMilli();

    /// <summary>Begins to compare the clocks, and lets nobody wait for it.</summary>
    public void Init() => _ = UpdateUnixTimeStamp();

    /// <summary>Compares the clocks. Without an answer the last difference stays.</summary>
    public async Task<bool> UpdateUnixTimeStamp()
    {
        if (await NetworkService.ApiService.GetServerUnixTimeStamp() is not { } reply) return false;
        deltaTime = TimeUtils.GetUnixToLocalTime(reply.UnixTime) - TimeUtils.GetTime();
        return true;
    }

    /// <param name="reason">The player reads it once the game is back.</param>
    public void Restart(string reason = "")
    {
        if (reason != "") Preferences.Set(RestartReason, reason);
        RestartRequested?.Invoke();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        Game.Current.Host.KeepsScreenOn = true;
        if (!Preferences.Has(RestartReason)) return;
        GenericToastMsg.Instance.ShowToast(ToastIcon.Error, Preferences.GetText(RestartReason));
        Preferences.Delete(RestartReason);
    }

    protected override void OnPaused(bool paused)
    {
        if (paused == IsPaused) return;
        IsPaused = paused;
        if (paused) OnPause();
        else _ = OnResume();
    }

    private void OnPause()
    {
        lastPausedTime = ServerTime;
        WriteDownSession();
        OnGamePause?.Invoke();
    }

    /// <summary>Most who close the window have never minimised it. Of an account that is gone nothing is written down.</summary>
    protected override void OnQuitting()
    {
        if (UserSession.Instance.UserId != "") WriteDownSession();
    }

    /// <summary>It may end here: the next start tells when, and whose it was.</summary>
    private static void WriteDownSession()
    {
        Preferences.Set(PauseTime, Time.UtcNow.ToString("O", CultureInfo.InvariantCulture));
        Preferences.Set(AccountID, UserSession.Instance.UserId);
        Preferences.Set(SessionID, UserSession.Instance.LocalSessionId);
        Preferences.Save();
    }

    /// <summary>
    /// The computer has waited with the player, and their match goes on where it stood, be it at the toss, with a ball in the air, or at its result.
    /// </summary>
    private static bool IsAgainstComputer => GameFlowManager.HasInstance && GameFlowManager.Instance.GetCurrentGameFlowState != GameFlowState.eLobbyState
        && Game.Current.Find<IMatchOfFlow>() is { IsAgainstPlayer: false };

    /// <summary>
    /// After a long pause a match with others and all data are stale: the game begins anew, unless it has not even begun. Whoever has told a friend the
    /// code of his room still waits for him there.
    /// </summary>
    private async Task OnResume()
    {
        // He may turn away again before the backend answers.
        var (isLoading, since) = (Game.Current.ActiveScene.Name == Constants.Scenes.LoadingScene, lastPausedTime);
        if (await RefreshSessionAndUpdateTimer() && !isLoading && !IsAgainstComputer && !MatchManager.Instance.Room.IsWaitingInRoom
            && ServerTime - since > TimeSpan.FromSeconds(AppConfig.AppTimeoutTimeSec)) Restart();
        OnGameResume?.Invoke();
    }

    /// <summary>
    /// Whoever was logged in is logged in again, or the game begins anew; a match against the computer needs no login until it is over. Without the
    /// backend's time it says false.
    /// </summary>
    public async Task<bool> RefreshSessionAndUpdateTimer()
    {
        if (UserSession.Instance.Session != null && !ApiService.IsLoggedIn() && !await RefreshSession() && !IsAgainstComputer)
        {
            Restart();
            return false;
        }
        return await UpdateUnixTimeStamp();
    }

    private static async Task<bool> RefreshSession()
    {
        try { return await NetworkService.ApiService.CheckAndRefreshSession(); }
        catch (ApiResponseException error)
        {
            Log.Warn(error.Message);
            return false;
        }
    }
}
