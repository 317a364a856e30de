namespace Api;

/// <summary>Where a server listens. Written as its host, and with its ports where they are not the usual ones: "cricket.example:9080,9010,9011".</summary>
public readonly record struct ServerPlace(string Host, int Http = ServerPlace.UsualHttp, int Realtime = ServerPlace.UsualRealtime,
    int Presence = ServerPlace.UsualPresence)
{
    public const int UsualHttp = 8080, UsualRealtime = 8010, UsualPresence = 8011;

    public override string ToString() => this == new ServerPlace(Host) ? Host : $"{Host}:{Http},{Realtime},{Presence}";

    /// <returns>Nothing where the ports make no sense.</returns>
    public static ServerPlace? Read(string text)
    {
        var colon = text.LastIndexOf(':');
        // More than one colon without a comma: an address of the new kind.
        if (colon < 0 || (text.IndexOf(':') != colon && !text.Contains(','))) return new ServerPlace(text);
        var ports = text[(colon + 1)..].Split(',').Select(static port => ushort.TryParse(port, out var number) ? number : 0).ToArray();
        return colon > 0 && ports.Length == 3 && !ports.Contains(0) ? new ServerPlace(text[..colon], ports[0], ports[1], ports[2]) : null;
    }
}
