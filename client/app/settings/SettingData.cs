using Quorvale.Engine;

namespace Quorvale;

public enum SettingTabs { Account, Game, Controls, Sound, Social, None }

/// <summary>
/// The player's settings. Each can be read and written by name, or by tab and item, so that the widgets of the settings window are
/// written once for all. Only <see cref="SetValue"/> lets a change take effect at once.
/// </summary>
public sealed class SettingData
{
    /// <summary>With this every hand begins.</summary>
    public const float UsualSensitivity = 60;

    private const string ReleaseToHit = "ReleaseToHit", SwipeToHit = "SwipeToHit";

    public static SettingData Instance => Game.Service<SettingData>();

    public bool isFacebookConnect { get; set; }
    public bool playStoreConnect { get; set; }
    public string youtubeLink => "https://quorvale.example/video";
    public string instagramLink => "https://quorvale.example/pictures";
    public string discordLink => "https://quorvale.example/chat";

    public bool downloadbleResources { get => GetFlag(nameof(downloadbleResources)); set => SetFlag(nameof(downloadbleResources), value); }
    public bool isHaptic { get => GetFlag(nameof(isHaptic)); set => SetFlag(nameof(isHaptic), value); }

    /// <summary>The desktop tells what is ready to a player who looks elsewhere, or has left the game.</summary>
    public bool hasReminders { get => GetFlag(nameof(hasReminders)); set => SetFlag(nameof(hasReminders), value); }

    /// <summary>Tells the backend how the game is played: sums only, and no other place ever hears of it.</summary>
    public bool isAnalytics { get => GetFlag(nameof(isAnalytics)); set => SetFlag(nameof(isAnalytics), value); }

    /// <summary>How each ball was played is remembered, to be seen again after the match.</summary>
    public bool hasHighlights { get => GetFlag(nameof(hasHighlights)); set => SetFlag(nameof(hasHighlights), value); }

    /// <summary>A click ends a film early.</summary>
    public bool skipsFilms
    {
        get => GetFlag(Constants.PlayerPrefNames.CutsceneSpikOnOffStatusForMe);
        set => SetFlag(Constants.PlayerPrefNames.CutsceneSpikOnOffStatusForMe, value);
    }

    /// <summary>The bar that shows when to hit stays, however well he hits.</summary>
    public bool keepsTimingBar { get => Preferences.GetInt(nameof(keepsTimingBar)) == 1; set => SetFlag(nameof(keepsTimingBar), value); }

    public QualityType qualityType => DeviceIdentification.Instance.currentConfiguration;

    /// <summary>0: swipe to hit, 1: release to hit. The remote configuration gives the first value, and the player keeps it.</summary>
    public int controlSceme
    {
        get
        {
            // What names no way of hitting leaves the one that every match begins with.
            if (!Preferences.Has(nameof(controlSceme)))
                controlSceme = GivenControl == BattingControlType.SwipeToHit ? 0 : 1;
            return Preferences.GetInt(nameof(controlSceme));
        }
        set => Preferences.Set(nameof(controlSceme), value);
    }

    /// <summary>What the remote configuration names, by its name or its number; nothing where that is no way of hitting.</summary>
    public static BattingControlType? GivenControl =>
        Enum.TryParse<BattingControlType>(RemoteConfigService.Instance.RemoteConfigData.BattingControllerType, out var given) && Enum.IsDefined(given)
            ? given : null;

    /// <summary>What the player has chosen; nothing as long as he plays with what he was given.</summary>
    public BattingControlType? ChosenControl => !Preferences.Has(nameof(controlSceme)) ? null
        : controlSceme == 0 ? BattingControlType.SwipeToHit
        : BattingControlType.ReleaseToHit;

    public int invertControl { get => Preferences.GetInt(nameof(invertControl)); set => Preferences.Set(nameof(invertControl), value); }
    public float scopeSensitivity { get => GetNumber(nameof(scopeSensitivity), UsualSensitivity); set => Preferences.Set(nameof(scopeSensitivity), value); }
    public float coneSensitivity { get => GetNumber(nameof(coneSensitivity), UsualSensitivity); set => Preferences.Set(nameof(coneSensitivity), value); }
    public float pitchMarkerSensitivity
    {
        get => GetNumber(nameof(pitchMarkerSensitivity), UsualSensitivity);
        set => Preferences.Set(nameof(pitchMarkerSensitivity), value);
    }

    /// <summary>0 to 100, as the other volumes.</summary>
    public float gameMusicVol { get => GetNumber(nameof(gameMusicVol), 50); set => Preferences.Set(nameof(gameMusicVol), value); }
    public float gameSFXVol { get => GetNumber(nameof(gameSFXVol), 50); set => Preferences.Set(nameof(gameSFXVol), value); }
    public float gameCommentaryVol { get => GetNumber(nameof(gameCommentaryVol), 50); set => Preferences.Set(nameof(gameCommentaryVol), value); }

    /// <exception cref="InvalidCastException">The setting is of another type.</exception>
    public T GetValue<T>(int item, SettingTabs tab) => (T)((tab, item) switch
    {
        (SettingTabs.Account, 0) => isFacebookConnect,
        (SettingTabs.Account, 1) => playStoreConnect,
        (SettingTabs.Account, _) => downloadbleResources,
        (SettingTabs.Game, 0) => qualityType,
        (SettingTabs.Game, _) => isHaptic,
        (SettingTabs.Controls, 0) => controlSceme,
        (SettingTabs.Controls, 1) => scopeSensitivity,
        (SettingTabs.Controls, 2) => coneSensitivity,
        (SettingTabs.Controls, 3) => invertControl,
        (SettingTabs.Controls, _) => pitchMarkerSensitivity,
        (SettingTabs.Social, 0) => youtubeLink,
        (SettingTabs.Social, 1) => instagramLink,
        (SettingTabs.Social, _) => discordLink,
        (_, 0) => gameMusicVol,
        (_, 1) => gameSFXVol,
        _ => (object)gameCommentaryVol,
    });

    /// <summary>What a slider's or the quality's reset button goes back to.</summary>
    public T GetDefaultValue<T>(int item, SettingTabs tab) => (T)((tab, item) switch
    {
        (SettingTabs.Account, _) => false,
        (SettingTabs.Game, 0) => DeviceIdentification.Recommended,
        (SettingTabs.Game, _) => 1,
        (SettingTabs.Controls, 0 or 3) => 0,
        (SettingTabs.Controls, 1) => UsualSensitivity,
        (SettingTabs.Controls, _) => 50f,
        (SettingTabs.Social, _) => GetValue<string>(item, tab),
        _ => (object)50f,
    });

    /// <summary>Stores a setting and lets it take effect.</summary>
    public void SetValue(int item, SettingTabs tab, object value)
    {
        switch (tab, item)
        {
            case (SettingTabs.Account, 0): isFacebookConnect = (bool)value; break;
            case (SettingTabs.Account, 1): playStoreConnect = (bool)value; break;
            case (SettingTabs.Account, _): downloadbleResources = (bool)value; break;
            case (SettingTabs.Game, 0): DeviceIdentification.Instance.ChangeQualityConfiguration((QualityType)value); break;
            case (SettingTabs.Game, _):
                isHaptic = (bool)value;
                HapticsV2.Vibrate(milliseconds: 200, amplitude: 50);
                break;
            case (SettingTabs.Controls, 0):
                controlSceme = (int)value;
                RemoteConfigService.Instance.RemoteConfigData.BattingControllerType = controlSceme != 0 ? ReleaseToHit : SwipeToHit;
                break;
            case (SettingTabs.Controls, 1): scopeSensitivity = Convert.ToSingle(value); break;
            case (SettingTabs.Controls, 2): coneSensitivity = Convert.ToSingle(value); break;
            case (SettingTabs.Controls, 3): invertControl = (int)value; break;
            case (SettingTabs.Controls, _): pitchMarkerSensitivity = Convert.ToSingle(value); break;
            case (_, 0):
                gameMusicVol = Convert.ToSingle(value);
                BgSoundManager.Instance.UpdateVolume(gameMusicVol);
                break;
            case (_, 1):
                gameSFXVol = Convert.ToSingle(value);
                SoundManager.Instance.UpdateVolume(SoundLibary.SFXAudioSourceType.eUIInteractionSounds, gameSFXVol);
                break;
            default:
                gameCommentaryVol = Convert.ToSingle(value);
                SoundManager.Instance.UpdateVolume(SoundLibary.SFXAudioSourceType.eCommentarySounds, gameCommentaryVol);
                break;
        }
    }

    private static bool GetFlag(string key) => Preferences.GetInt(key, 1) != 0;
    private static void SetFlag(string key, bool value) => Preferences.Set(key, value ? 1 : 0);

    /// <summary>What no slider can set is none of his settings.</summary>
    private static float GetNumber(string key, float otherwise) => Preferences.GetFloat(key, otherwise) is >= 0 and <= 100 and var set ? set : otherwise;
}
