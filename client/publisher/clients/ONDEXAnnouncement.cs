/*
 * Asks the machine's side for the club's news and passes on what becomes of it to a single
 * delegate. A request leaves through NativeSide by class and method name; its answer comes back
 * later as JSON to OnAnnouncementRequestFinished, which turns it into a result for the delegate.
 * The same delegate decides about links in the news. Set it before asking, because notices and
 * results that find no delegate are dropped.
 */
using ONDEX.Internal;
using Quorvale.Engine;

namespace ONDEX;

/// <summary>
/// Crosses the bridge as a number, Navigable as 0, Independent as 1 and Splash as 2, so a changed
/// order changes what is asked for.
/// </summary>
public enum AnnouncementType { Navigable, Independent, Splash }

/// <summary>
/// An answer without a list leaves data empty, not null; IsSuccess tells a failure from a lack of
/// news.
/// </summary>
public sealed class AnnouncementListResult : BaseResult
{
    public List<AnnouncementEntity> data = [];
}

/// <summary>
/// Filled from JSON by exact field name: after a rename the value is skipped without an error and
/// the default stays.
/// </summary>
public sealed class AnnouncementEntity
{
    public ulong id;
    public int priority;
    public long displayTimeStart, displayTimeEnd;
    public ulong navigationBarID;
    /// <summary>
    /// A missing or null payload keeps this empty one, so its texts can be read without a null
    /// check.
    /// </summary>
    public AnnouncementPayload payload = new();
}

public sealed class AnnouncementPayload
{
    public string title = "", cover = "", content = "", catalogTitle = "";
}

/// <summary>Hears what becomes of the news.</summary>
public interface IONDEXAnnouncementDelegate
{
    void OnStartRequestAnnouncementsList();
    /// <summary>
    /// True means that the receiver opens the link himself.
    /// </summary>
    bool ShouldOverrideUrlLoading(string url);
    void OnRequestCancelled();
    void OnDialogShown();
    void OnDialogClosed();
    void OnResult(AnnouncementListResult result);
}

public interface IUrlBlocker
{
    bool ShouldBlockUrl(string url);
}

/// <summary>Whoever hears the news also says which links in them he opens himself.</summary>
public sealed class CustomUrlBlocker(ONDEXAnnouncement client) : IUrlBlocker
{
    /// <summary>
    /// Looks up the delegate at each question, so a blocker made before SetDelegate still follows
    /// later changes.
    /// </summary>
    public bool ShouldBlockUrl(string url) => client.Delegate?.ShouldOverrideUrlLoading(url) ?? false;
}

public interface IONDEXAnnouncement
{
    void GetAnnouncementList(AnnouncementType announcementType, int serverId, string region, string locale);
    void SetDelegate(IONDEXAnnouncementDelegate? delegateObj);
    void CloseDialog();
    void CancelRequest();
    bool ShouldOverrideUrlLoadingWithUrl(string url);
}

/// <summary>News of the club.</summary>
public sealed class ONDEXAnnouncement : IONDEXAnnouncement
{
    internal IONDEXAnnouncementDelegate? Delegate { get; private set; }

    /// <summary>Shows the latest one that the player has not met yet, once.</summary>
    public void GetAnnouncementList(AnnouncementType announcementType, int serverId, string region, string locale) =>
        NativeSide.Current.Call("features.AnnouncementFeature", "getAnnouncementList", (int)announcementType, serverId, region, locale);

    /// <summary>
    /// Replaces the receiver before; null makes later notices go unheard and links count as not
    /// taken over.
    /// </summary>
    public void SetDelegate(IONDEXAnnouncementDelegate? delegateObj) => Delegate = delegateObj;
    public void CloseDialog() { }
    public void CancelRequest() { }
    public IUrlBlocker CreateUrlBlocker() => new CustomUrlBlocker(this);

    public bool ShouldOverrideUrlLoadingWithUrl(string url)
    {
        Log.Info($"StaticShouldOverrideUrlLoadingWithUrl: {url}");
        return Delegate?.ShouldOverrideUrlLoading(url) ?? false;
    }

    public static bool StaticShouldOverrideUrlLoadingWithUrl(string url) => ONDEXHandler.AnnouncementClient.ShouldOverrideUrlLoadingWithUrl(url);

    public void OnStartRequestAnnouncementsList() => Delegate?.OnStartRequestAnnouncementsList();
    public void OnRequestCancelled() => Delegate?.OnRequestCancelled();
    public void OnDialogShown() => Delegate?.OnDialogShown();
    public void OnDialogClosed() => Delegate?.OnDialogClosed();

    public void OnAnnouncementRequestFinished(string msg)
    {
        // Read before the delegate is looked at: text that is no such record throws a
        // JsonException even when nobody listens.
        var result = BridgeText.Read<AnnouncementListResult>(msg);
        Delegate?.OnResult(result);
    }
}
