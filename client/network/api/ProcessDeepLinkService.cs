using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The link through which a player came into the game: a friend's referral ("fi") or the invitation to a room ("ri").
/// A link's first parameter is its language; the others follow it.
/// </summary>
public sealed class ProcessDeepLinkService
{
    public const string Referral = Constants.referal_code, RoomInvite = Constants.room_invite;
    private const string NoLink = "[none]";

    public static ProcessDeepLinkService Instance => Game.Service<ProcessDeepLinkService>();

    /// <summary>The latest link, unchanged.</summary>
    public string? deeplinkURL { get; private set; }

    public string? referralCode { get; private set; }

    /// <summary>The lobby leaves its panels alone while this holds.</summary>
    public bool enterUsingDeepLink { get; set; }

    /// <param name="launchLink">The link that started the game, if one did.</param>
    public void Init(string? launchLink = null) => ParseDeeplinkURL(string.IsNullOrEmpty(launchLink) ? deeplinkURL ?? NoLink : launchLink);

    public void ParseDeeplinkURL(string url) => deeplinkURL = url;

    /// <summary>A link was opened while the game runs.</summary>
    public void OnDeepLinkActivated(string url)
    {
        ParseDeeplinkURL(url);
        enterUsingDeepLink = false;
    }

    /// <param name="action">What the link leads to.</param>
    public static string LinkOf(string action, string code) => $"{AppConfig.ShareAddress}/?lang=en&action={action}&secret_code={Uri.EscapeDataString(code)}";

    /// <summary>Takes the code out of a friend's link. Any other link gives none and changes nothing.</summary>
    public string? ReadReferralCode()
    {
        if (CodeIn(deeplinkURL, Referral) is not { } code) return null;
        return referralCode = code;
    }

    public bool HasRoomCode => CodeIn(deeplinkURL, RoomInvite) != null;

    /// <summary>The room that the link leads to; only once, for nobody is led there again.</summary>
    public string? TakeRoomCode()
    {
        if (CodeIn(deeplinkURL, RoomInvite) is not { } code) return null;
        deeplinkURL = NoLink;
        return code;
    }

    /// <returns>The code of such a link; nothing for any other text, nor for a link that was tampered with.</returns>
    public static string? CodeIn(string? link, string action)
    {
        if (string.IsNullOrEmpty(link) || link == NoLink) return null;
        var values = new Dictionary<string, string>();
        foreach (var piece in link.Split('&'))
        {
            var parts = piece.Split('=');
            if (parts.Length < 2 || !values.TryAdd(parts[0], Uri.UnescapeDataString(parts[1]))) return null;
        }
        return values.GetValueOrDefault("action") == action && values.GetValueOrDefault("secret_code") is { Length: > 0 } code ? code : null;
    }
}
