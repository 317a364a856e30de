using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The link through which a player came into the game: a friend's referral ("fi") or the invitation to a room ("ri").
/// A link's first parameter is its language; the others follow it.
/// </summary>
public sealed class ProcessDeepLinkService
{
    public const string Referral = "fi", RoomInvite = "ri";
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

    /// <summary>Takes the code out of a friend's link. Any other link gives none and changes nothing.</summary>
    public string? ReadReferralCode()
    {
        if (string.IsNullOrEmpty(deeplinkURL) || deeplinkURL == NoLink) return null;
        var values = new Dictionary<string, string>();
        foreach (var piece in deeplinkURL.Split('&'))
        {
            var parts = piece.Split('=');
            if (parts.Length > 1) values.TryAdd(parts[0], Uri.UnescapeDataString(parts[1]));
        }
        if (values.GetValueOrDefault("action") != Referral || string.IsNullOrEmpty(values.GetValueOrDefault("secret_code"))) return null;
        return referralCode = values["secret_code"];
    }
}
