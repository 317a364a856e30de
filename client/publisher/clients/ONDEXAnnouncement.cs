using Quorvale.Engine;

namespace Quorvale;

public enum AnnouncementType { Navigable, Independent, Splash }

public sealed class AnnouncementPayload
{
    public string title = "", cover = "", content = "", catalogTitle = "";
}

/// <summary>A piece of news from whoever runs the server.</summary>
public sealed class AnnouncementEntity
{
    public ulong id;
    public int priority;
    public long displayTimeStart, displayTimeEnd;
    public ulong navigationBarID;
    public AnnouncementPayload payload = new();
}

public sealed class AnnouncementListResult : BaseResult
{
    public List<AnnouncementEntity> data = [];
}

/// <summary>Hears what becomes of the news.</summary>
public interface IONDEXAnnouncementDelegate
{
    void OnStartRequestAnnouncementsList() { }

    /// <summary>Whether the game opens this link itself.</summary>
    bool ShouldOverrideUrlLoading(string url) => false;

    void OnRequestCancelled() { }
    void OnDialogShown() { }
    void OnDialogClosed() { }
    void OnResult(AnnouncementListResult result) { }
}

public interface IUrlBlocker
{
    bool ShouldBlockUrl(string url);
}

/// <summary>The news of the club.</summary>
public sealed class ONDEXAnnouncement
{
    private const string Feature = "features.AnnouncementFeature";

    internal IONDEXAnnouncementDelegate? Delegate { get; private set; }

    public void GetAnnouncementList(AnnouncementType announcementType, int serverId, string region, string locale) => Call("getAnnouncementList", (int)announcementType, serverId, region, locale);
    public void SetDelegate(IONDEXAnnouncementDelegate? delegateObj) => Delegate = delegateObj;
    public void CloseDialog() => Call("closeDialog");
    public void CancelRequest() => Call("cancelRequest");
    public IUrlBlocker CreateUrlBlocker() => new CustomUrlBlocker(this);

    public bool ShouldOverrideUrlLoadingWithUrl(string url)
    {
        Log.Info($"StaticShouldOverrideUrlLoadingWithUrl: {url}");
        return Delegate?.ShouldOverrideUrlLoading(url) ?? false;
    }

    public static bool StaticShouldOverrideUrlLoadingWithUrl(string url) => ONDEXHandler.AnnouncementClient.ShouldOverrideUrlLoadingWithUrl(url);

    private static void Call(string method, params object?[] arguments) => NativeSide.Current.Call(Feature, method, arguments);

    private sealed class CustomUrlBlocker(ONDEXAnnouncement client) : IUrlBlocker
    {
        public bool ShouldBlockUrl(string url) => client.Delegate?.ShouldOverrideUrlLoading(url) ?? false;
    }
}
