namespace Quorvale.Backend;

/// <summary>How a backend runs. Port 0 lets the system choose a free one.</summary>
public sealed record BackendSettings
{
    public string Address { get; init; } = "127.0.0.1";
    public int HttpPort { get; init; }
    public int RealtimePort { get; init; }
    public int PresencePort { get; init; }

    /// <summary>What a game must know to log in here at all.</summary>
    public required string ServerKey { get; init; }

    /// <summary>The owner's requests need so long a key.</summary>
    public const int ShortestOwnerKey = 16;

    /// <summary>With this whoever runs the backend changes events, leagues, letters and opponents while it runs. Without one nobody can.</summary>
    public string? OwnerKey { get; init; }

    /// <summary>Others can reach it: nobody may ask too much, or open too many connections.</summary>
    public bool IsOpenToOthers { get; init; }

    /// <summary>The name under which games in the same house find this one, and may come in; nobody hears of it where there is none.</summary>
    public string? HouseName { get; init; }

    /// <summary>Where the players are kept; in memory only where there is none.</summary>
    public string? DataFolder { get; init; }

    /// <summary>Where the content lies that games may fetch; nowhere where there is none.</summary>
    public string? ContentFolder { get; init; } = ContentShelf.FindAssets();

    /// <summary>Lets the developer panel change accounts.</summary>
    public bool DeveloperTools { get; init; }

    /// <summary>Nobody is charged here. What would cost money is given away, each pack once a day and each offer once; or nobody can have it.</summary>
    public bool GivesAway { get; init; }

    /// <summary>Hears whose team a number opens that was asked for, and the number: for whoever runs it. Nobody can ask for one where nobody listens.</summary>
    public Action<string, string>? CodeAsked { get; init; }

    /// <summary>New players begin with their coach; otherwise they know the game already.</summary>
    public bool TeachesNewPlayers { get; init; } = true;

    /// <summary>Seconds until a lone player is sent to a computer opponent.</summary>
    public int MatchmakingSeconds { get; init; } = 12;

    /// <summary>The match from which on players meet each other; never where there is nobody but the one who runs it.</summary>
    public int? PlayersMeetFrom { get; init; }

    /// <summary>The time where it is made; that of this machine otherwise.</summary>
    public Func<DateTimeOffset>? Clock { get; init; }

    /// <summary>The same seed draws the same opponents, kits and prizes.</summary>
    public int? Seed { get; init; }
}
