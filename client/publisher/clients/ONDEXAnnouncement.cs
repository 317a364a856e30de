namespace Quorvale;

/// <summary>The news of the club.</summary>
public sealed class ONDEXAnnouncement
{
    /// <summary>Shows the latest one that the player has not met yet, once.</summary>
    public void GetAnnouncementList() => NativeSide.Current.Call("features.AnnouncementFeature", "getAnnouncementList");
}
