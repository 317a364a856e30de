/*
 * Turns a profile into a shareable picture behind a popup. The controller builds its widgets once
 * in Build, and OnPropertiesSet then fills them for the user in the properties. SAVE writes the
 * picture to a file and hands its path to the share client, and every outcome, a failed write
 * included, ends in Tell.
 */
using Api;
using ONDEX;
using Quorvale.Engine;

namespace Quorvale;

/// <param name="user">Whose profile becomes a picture.</param>
public sealed class ShareWindowProperties(User user) : PanelProperties
{
    public User user { get; } = user;
}

/// <summary>The profile as a picture that one can send to others: shown first, then saved where the player finds it.</summary>
[OpensAs(nameof(UIController.UIPanelName.UIScreenShot))]
public sealed class UIShareWindow : APanelController<ShareWindowProperties>
{
    private ProfilePicture preview = null!;
    private Label place = null!;

    protected override void Build()
    {
        BePopup(PanelPriority.Blocker);
        new Veil(Root);
        var frame = new PopupFrame(Root, "YOUR CARD", 1260, 880, () => UIFrame.Instance!.HidePanel(ScreenId));
        preview = new ProfilePicture(frame) { Place = Place.Top(70, 1120, 630) };
        place = new Label(frame, "", Style.Strong, Colour.Quiet) { Place = Place.BottomLeft(70, 62, 700), Wrap = true, Align = Align.Left };
        new Button(frame, "SAVE", OnDownloadAction, Role.Primary) { Place = Place.BottomRight(70, 40, 340, 104), Name = "save file" };
    }

    protected override void OnPropertiesSet()
    {
        preview.User = Properties!.user;
        place.Text = "A picture for your friends.";
    }

    private void OnDownloadAction()
    {
        try
        {
            // The file is written while the arguments are evaluated, so a failed write lands in
            // the catch below before the share client is called.
            ONDEXHandler.ShareClient.ShareImage(AccountPlatform.System, new ShareImageContent { FilePaths = [ProfilePicture.Save(Properties!.user)] }, Tell);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Tell(new ONDEXShareResult { resultCode = ErrorCode.PluginError, message = error.Message });
        }
    }

    private void Tell(ONDEXShareResult result)
    {
        // The answer may come after the window is gone, and its label with it.
        if (IsDestroyed) return;
        if (!result.IsSuccess) Log.Warn($"The picture was not saved: {result.message}");
        // On success the message is shown to the player, so it is escaped to keep its characters
        // from being read as markup.
        place.Text = result.IsSuccess ? "SAVED: " + TextBlock.Escape(result.message) : "COULDN'T SAVE IT. IS YOUR DISK FULL?";
    }
}
