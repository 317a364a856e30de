/*
 * Fills a settings page with three button rows; the number each passes to Visit is the index of
 * the stored address opened in the browser.
 */
namespace Quorvale;

public sealed class SocialPage(SettingWindowV2 window) : SettingsPage(window)
{
    public override void Build()
    {
        Buttons("FILMS", "The best overs of the week.", ("WATCH", () => Visit(0)));
        Buttons("PICTURES", "Grounds and legends.", ("LOOK", () => Visit(1)));
        Buttons("CHAT", "Meet other captains.", ("TALK", () => Visit(2)));
    }

    private static void Visit(int page) => Browser.OpenURL(Settings.GetValue<string>(page, SettingTabs.Social));
}
