using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>A game in the same house that lets others come in.</summary>
/// <param name="Address">The machine on which it runs.</param>
public sealed record Neighbour(House House, string Address)
{
    /// <summary>As one calls it.</summary>
    public string Game => $"{TextBlock.Escape(House.Name)}'{(House.Name.EndsWith('s') || House.Name.EndsWith('S') ? "" : "S")} GAME";
}

/// <summary>Hears which games in this house let others come in. It asks nobody, and nobody hears of it.</summary>
public sealed class HouseFinder
{
    /// <summary>Each calls once a second; a busy machine calls late, and the door to it must not come and go.</summary>
    private const double Patience = 12;

    private readonly Dictionary<string, (Neighbour Game, double At)> heard = [];
    private readonly Clock clock = Game.Current.Clock;
    private bool isListening;

    public static HouseFinder Instance => Game.Service<HouseFinder>();

    /// <summary>None where others can come in here.</summary>
    public Neighbour[] Games => AppConfig.Servers.HasOpenHouse ? [] : [.. heard.Values
        .Where(each => clock.RealNow - each.At < Patience && each.Game.House.Id != AppConfig.Servers.Visited?.House.Id)
        .OrderBy(static each => each.Game.House.Id, StringComparer.Ordinal)
        .Select(static each => each.Game)];

    /// <summary>The first of them.</summary>
    public Neighbour? Found => Games.FirstOrDefault();

    /// <summary>The same game calls from another place: it has ended there, and has begun anew.</summary>
    public Neighbour? MovedFrom(Neighbour place) => heard.TryGetValue(place.House.Id, out var now) && clock.RealNow - now.At < Patience
        && (now.Game.Address, now.Game.House.Http, now.Game.House.Realtime) != (place.Address, place.House.Http, place.House.Realtime) ? now.Game : null;

    /// <summary>So long somebody may need to start his game again.</summary>
    private const double LongestStart = 15;

    /// <returns>Nothing where it doesn't call.</returns>
    public async Task<Neighbour?> WaitFor(Neighbour game)
    {
        Listen();
        for (var end = clock.RealNow + LongestStart; !heard.ContainsKey(game.House.Id) && clock.RealNow < end;) await Delay.RealSeconds(0.1f);
        return heard.GetValueOrDefault(game.House.Id).Game;
    }

    public void Listen()
    {
        if (isListening) return;
        isListening = true;
        _ = Hear();
    }

    private async Task Hear()
    {
        try
        {
            while (true)
            {
                var (call, from) = await Game.Service<NetworkDevice>().HearCall();
                if (House.Hear(call) is { } house) heard[house.Id] = (new Neighbour(house, from), clock.RealNow);
            }
        }
        // Without such an ear the player has to write the address himself.
        catch (Exception error) when (error is System.Net.Sockets.SocketException or ObjectDisposedException)
        {
            Log.Info($"Nobody listens for games in this house: {error.Message}");
        }
    }
}
