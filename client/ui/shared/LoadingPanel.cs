using Quorvale.Engine;

namespace Quorvale;

public enum LoadingScreenType { Generic, Level, Character, Class, EventMode_TopScorer }

public sealed class LoadingPanelProperties : PanelProperties
{
    public LoadingScreenType loadingScreenType { get; init; }
    public int tour { get; init; }
    public StadiumType stadiumType { get; init; }
    public CharacterId characterId { get; init; }
    public string className { get; init; } = "";

    /// <summary>A newcomer on his way to his first lessons.</summary>
    public bool isForLesson { get; init; }

    /// <summary>In place of a tip.</summary>
    public string? Words { get; init; }
}

/// <summary>How far the stadium is loaded, from 0 to 1.</summary>
public sealed class LoadingPanelSignalsForProgress : ASignal<float>;

/// <summary>Pictures and tips for the time in which one waits: assets/data/loading-screens.json.</summary>
public sealed record LoadingScreenData(LoadingScreen Generic, LoadingScreen[] Levels, string[] IndoorTips, string[] OutdoorTips,
    LoadingScreen[] Characters, LoadingScreen[] Classes, LoadingScreen TopScorer, LoadingScreen Lesson, string[] MatchMakingTips, string[] StakeTips)
{
    public static LoadingScreenData Current => Tables.Get<LoadingScreenData>("loading-screens");
}

/// <param name="Pictures">Names of pictures; one of them is shown. Without any, the room has the tone of its subject.</param>
public sealed record LoadingScreen(string[]? Pictures = null, string[]? Tips = null, Role Tone = Role.Own, int Tour = -1,
    StadiumType? Stadium = null, CharacterId? Character = null, string? Class = null);

/// <summary>Hides the loading of a stadium behind a picture, a tip and the progress.</summary>
public sealed partial class LoadingPanel : APanelController<LoadingPanelProperties>
{
    /// <summary>Read on the whole way by whoever begins his game anew in the middle of a match.</summary>
    public const string MatchWaits = "YOUR MATCH GOES ON: YOUR OPPONENT IS WAITING FOR YOU";

    private const float Way = 8, Nearer = 0.14f;

    /// <summary>Seconds in which the ball rolls to where it stands by now.</summary>
    public const float RollsFor = 0.35f;

    private AssetHandle<Sprite>? opHandleImage;
    private float begun;

    private sealed class Trail { public float Behind; }

    /// <summary>The share of the next wait that the player has behind him when this panel comes.</summary>
    public static float Behind { get => Game.Service<Trail>().Behind; set => Game.Service<Trail>().Behind = value; }

    protected override void OnEnabled() => Signals.Get<LoadingPanelSignalsForProgress>().AddListener(OnHandleLoadingPanelSignals);
    protected override void OnDisabled() => Signals.Get<LoadingPanelSignalsForProgress>().RemoveListener(OnHandleLoadingPanelSignals);

    protected override void OnPropertiesSet()
    {
        var (data, asked) = (LoadingScreenData.Current, Properties ?? new LoadingPanelProperties());
        var screen = asked.isForLesson ? data.Lesson : asked.loadingScreenType switch
        {
            LoadingScreenType.Generic => data.Generic,
            LoadingScreenType.Level => data.Levels.LastOrDefault(each => each.Tour == asked.tour && (each.Stadium ?? asked.stadiumType) == asked.stadiumType),
            LoadingScreenType.Character => data.Characters.LastOrDefault(each => each.Character == asked.characterId),
            LoadingScreenType.Class => data.Classes.LastOrDefault(each => each.Class == asked.className),
            LoadingScreenType.EventMode_TopScorer => data.TopScorer,
            _ => null,
        };
        if (screen is null) Log.Warn("Loading Screen not found.");
        screen ??= data.Generic;
        foot.Bar.Role = asked.loadingScreenType == LoadingScreenType.EventMode_TopScorer ? Role.Violet : Role.Own;
        var tips = asked.isForLesson || asked.loadingScreenType != LoadingScreenType.Level ? screen.Tips
            : asked.stadiumType == StadiumType.eOutdoor ? data.OutdoorTips
            : data.IndoorTips;
        foot.Words = asked.Words ?? Pick(tips) ?? "";
        room.Tone = screen.Tone;
        ShowPicture(Pick(AtThisHour(screen.Pictures)));
        (begun, Behind) = (Behind, 0);
        foot.Bar.CancelTweens();
        foot.Bar.Value = begun;
    }

    protected override void OnDestroyed()
    {
        ShowPicture(null);
        base.OnDestroyed();
    }

    public void OnHandleLoadingPanelSignals(float per)
    {
        var share = ExtraUtils.Remap(per, 0, 1, begun, 1);
        foot.Bar.CancelTweens();
        // A new way begins at its start: the ball never rolls back.
        if (share <= foot.Bar.Value) foot.Bar.Value = share;
        else foot.Bar.RunTo(share, RollsFor).InRealTime();
    }

    private void ShowPicture(string? name)
    {
        opHandleImage?.Release();
        // It is waited for: an empty room between two pictures would be seen as a flash.
        opHandleImage = name is null ? null : Assets.Take<Sprite>(name);
        m_image.CancelTweens();
        m_image.Sprite = opHandleImage?.Result;
        if (m_image.Sprite != null) Approach();
    }

    /// <summary>One comes nearer to the ground while one waits for it.</summary>
    private void Approach() => m_image.Tween(Way, share => m_image.Scale = 1 + Nearer * share).With(Eases.SineOut).InRealTime();

    /// <summary>Whoever will play by day sees the ground by day, if there is such a picture.</summary>
    private static string[]? AtThisHour(string[]? pictures) =>
        pictures?.Where(static name => name.EndsWith("_night", StringComparison.Ordinal) == EnvironmentManager.IsNightMatch)
        .ToArray() is { Length: > 0 } fitting ? fitting : pictures;

    // Tips are no part of a match: they draw from the game's chance, not from the match's.
    private static string? Pick(string[]? all) => all is { Length: > 0 } ? Game.Current.Chance.Pick(all) : null;
}
