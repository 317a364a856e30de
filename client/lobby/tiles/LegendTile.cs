using Quorvale.Engine;

namespace Quorvale;

/// <summary>Until the first legend has joined, he waits where the events will be; later on the trophy road.</summary>
public sealed class LegendTile(SceneObject parent) : LobbyTile(parent, "star", "LEGEND")
{
    private const int TrophiesOfNewcomers = 20;

    private static bool IsReady => FirstLegend.IsReady && UserSession.Instance.MaxTrophy <= TrophiesOfNewcomers;

    public override bool IsOffered => FirstLegend.Id != "" && (!FirstLegend.IsWon || IsReady && !FirstLegend.HasJoined);

    /// <summary>Whoever has him already only has to tick him off.</summary>
    public static void TickOff()
    {
        if (IsReady && FirstLegend.HasJoined) _ = FirstLegend.Claim();
    }

    protected override void ShowNews() =>
        (Flag, FlagRole) = FirstLegend.IsWon ? ("CLAIM", Role.Gain) : ($"AT {AppConfig.DezAdUnlockTrophy} {{cup}}", Role.Slate);

    protected override void Open()
    {
        if (FirstLegend.IsWon) _ = Claim();
        // His page says how many trophies bring him.
        else if (FirstLegend.Who is { } legend) CardSignal.Open(legend);
    }

    /// <summary>Only what the backend has granted is shown.</summary>
    private async Task Claim()
    {
        IsEnabled = false;
        var gains = await FirstLegend.Claim();
        if (IsDestroyed) return;
        IsEnabled = true;
        if (gains == null) return;
        Claimed?.Invoke();
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.RewardClaim);
        Showcase.Open(gains);
    }

    /// <summary>He makes room for somebody else.</summary>
    public event Action? Claimed;
}
