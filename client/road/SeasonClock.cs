using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Days, weeks and events end while the player looks on, and the next ones begin. Then what he sees is read anew, in menus only; who shows it
/// hears of the change. Where nobody answers, it is tried again.
/// </summary>
public sealed class SeasonClock : Component
{
    private const int SecondsToNextTry = 10;

    private long? endOfWeek;
    private double? ahead;

    protected override void OnStarted() => Run(Watch());

    private IEnumerable<Wait> Watch()
    {
        while (true)
        {
            yield return Wait.RealSeconds(1);
            // Somebody has set this machine's clock, or it has slept.
            var now = Time.UtcNow.ToUnixTimeSeconds() - Time.RealNow;
            if (Math.Abs(now - (ahead ??= now)) > 5) yield return Wait.For(AppService.Instance.UpdateUnixTimeStamp());
            ahead = now;
            if (GameFlowManager.Instance.GetCurrentGameFlowState != GameFlowState.eLobbyState) continue;
            var isNew = false;
            if (DataContainer.Instance.missionData.missionRoot?.Mission is { } day && TimeUtils.GetTimeRemaining(day.MissionEndTime) == TimeSpan.Zero)
            {
                isNew = true;
                yield return Wait.For(MissionStateManager.Instance.Read());
                // What was left behind comes by mail.
                yield return Wait.For(DataContainer.Instance.inboxData.UpdateInfoMessages());
            }
            if (EventAPIFetch.Instance.IsOutdated)
            {
                isNew = true;
                yield return Wait.For(EventAPIFetch.Instance.FetchCurrentAndLastTopScorerEvents());
            }
            if (LeagueApiFetch.Instance is { } league)
            {
                var end = league.EndOfWeek;
                if (end > endOfWeek) yield return Wait.For(league.BeginWeek());
                endOfWeek = end;
            }
            if (isNew) yield return Wait.RealSeconds(SecondsToNextTry);
        }
    }
}
