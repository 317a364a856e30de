/*
 * Keeps the subscribers to two notices in the object that Game.Service returns, not in static
 * fields; adding, removing and dispatching therefore meet only while they resolve the same object,
 * and a dispatch without subscribers does nothing.
 */
using Quorvale.Engine;

namespace Quorvale;

public sealed class GlobalEvents
{
    private Action? networkDisconnected, leagueLastWeekStandingClosed;

    public static event Action OnNetworkDisconnected
    {
        add => Now.networkDisconnected += value;
        remove => Now.networkDisconnected -= value;
    }

    public static event Action LeagueLastWeekStandingClosed
    {
        add => Now.leagueLastWeekStandingClosed += value;
        remove => Now.leagueLastWeekStandingClosed -= value;
    }

    private static GlobalEvents Now => Game.Service<GlobalEvents>();

    public static void DispatchNetworkDisconnected() => Now.networkDisconnected?.Invoke();
    public static void DispatchLeagueLastWeekStandingClosed() => Now.leagueLastWeekStandingClosed?.Invoke();
}
