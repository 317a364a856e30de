/*
 * Leaves the page's Items to a SoundDesk, passing IsInLobby as hasSongs.
 */
namespace Quorvale;

public sealed class SoundPage(SettingWindowV2 window) : SettingsPage(window)
{
    public override void Build() => _ = new SoundDesk(Items, hasSongs: IsInLobby);
}
