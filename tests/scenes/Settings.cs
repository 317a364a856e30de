/*
 * Opens the settings window over a room, with a made-up user whose long name and address try the
 * layout. The user is set before the window is shown.
 */
using Quorvale.Engine;

namespace Quorvale.Scenes;

/// <summary>The settings window with all its tabs; TAB=ACCOUNT opens one. Its player has a long name.</summary>
public sealed class Settings : TestScene
{
    public override void Build()
    {
        ScreenController.Instance.InitUIFrame(UIController.UIFor.eOutSideGamePlay);
        new Room(UIFrame.Instance!.Object).SiblingIndex = 0;
        UserSession.Instance.UpdateCurrentUser(new Api.User { Username = "Cover Kings", Vid = "Q7F2-99KD",
            EmailId = "kings.and.queens.of.the.covers@somewhere.example", CloudData = new Api.CloudData { Trophy = 1245 } });
        UIFrame.Instance.ShowPanel(nameof(SettingWindowV2), new SettingWindowV2Properties());
        // The tab is clicked at 0.3 seconds and the film ends at 1, so the chosen tab is open by
        // then.
        if (Environment.GetEnvironmentVariable("TAB") is { } tab) UIFrame.Instance.After(0.3f, () => Game.Current.See(tab).Click());
        if (Environment.GetEnvironmentVariable("SAVE") is not { Length: > 0 } file) return;
        Game.Service<Film>().Begin(file);
        UIFrame.Instance.After(1, static () => Game.Service<Film>().End());
    }
}
