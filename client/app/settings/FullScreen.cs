using Quorvale.Engine;

namespace Quorvale;

/// <summary>Whether the game fills the screen. F11 changes it wherever one is, and the next start begins as the last one ended.</summary>
public sealed class FullScreen : GameSystem
{
    internal const string Key = "isFullScreen";

    public static bool IsOn
    {
        get => Game.Current.Host.IsFullScreen;
        set
        {
            Game.Current.Host.IsFullScreen = value;
            Preferences.Set(Key, value ? 1 : 0);
            Preferences.Save();
        }
    }

    /// <summary>As the player left it.</summary>
    public static void Init()
    {
        Game.Service<FullScreen>();
        if (Preferences.Has(Key)) Game.Current.Host.IsFullScreen = Preferences.GetInt(Key) == 1;
    }

    public override void Poll()
    {
        if (Game.Current.Host.KeysPressed.Contains(Engine.Key.F11)) IsOn = !IsOn;
    }
}
