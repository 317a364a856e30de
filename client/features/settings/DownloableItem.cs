using Quorvale.Engine;

namespace Quorvale;

/// <summary>One piece of content: what it is, and how much of it is on this computer.</summary>
public sealed class DownloableItem : Widget
{
    private readonly DownloadableCategory category;
    private readonly DownloadableItemsData item;
    private readonly int screen;
    private readonly Action changed;
    private readonly Button get, delete;
    private readonly Bar progress;
    private readonly Label here;

    public DownloableItem(SceneObject parent, DownloadableCategory category, DownloadableItemsData item, int screen, Action changed) : base(parent, item.bundleName)
    {
        (this.category, this.item, this.screen, this.changed) = (category, item, screen, changed);
        var row = new SettingItems(this, item.bundleName.ToUpperInvariant(), item.bundleDescription, item.Icon) { Place = Place.Fill() };
        OwnSize = SettingItems.Standard;
        progress = new Bar(row.Controls) { Size = new(460, 48) };
        here = new Label(row.Controls, "{check} INSTALLED", Style.Label);
        get = new Button(row.Controls, "", DownloadBundle, Role.Secondary) { Size = new(260, 84), Style = Style.Label, Name = $"get {item.bundleName}" };
        delete = new Button(row.Controls, "CLEAR", DeleteBundle, Role.Plain) { Size = new(150, 70), Style = Style.Tag, Name = $"clear {item.bundleName}" };
        // Whatever is on its way already goes on telling here.
        if (item.downloadState == DownloadState.Downloading) DownloadBundle();
        else Show();
    }

    public void Measure()
    {
        DownloadManager.Measure(item);
        Show();
    }

    public void Show()
    {
        progress.SetActive(item.downloadState == DownloadState.Downloading);
        here.SetActive(item.downloadState == DownloadState.Downloaded);
        get.SetActive(item.downloadState == DownloadState.Download);
        delete.SetActive(item.downloadState == DownloadState.Downloaded && Game.Service<ContentStore>().HasFetched(item.bundleURL));
        get.Text = $"GET {ExtraUtils.FormatBytes(item.totalDownloadSize, true)}";
        changed();
    }

    private void DownloadBundle()
    {
        DownloadManager.Instance.DowloadBundle(category, item.bundleURL, _ => Show(), Tell, screen);
        Show();
    }

    private void Tell(long there, long total, float share) =>
        (progress.Value, progress.Text) = (share, $"{ExtraUtils.FormatBytes(there, false)}/{ExtraUtils.FormatBytes(total, true)}");

    private void DeleteBundle()
    {
        Game.Service<ContentStore>().Clear(item.bundleURL);
        Measure();
    }
}
