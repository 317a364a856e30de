using Quorvale.Engine;

namespace Quorvale;

public sealed class ReplayProperties(HighlightDataHolder match, HighlightsInningFor side, HighlightData[] balls) : WindowProperties
{
    public HighlightDataHolder Match { get; } = match;
    public HighlightsInningFor Side { get; } = side;
    public HighlightData[] Balls { get; } = balls;

    /// <summary>The ball to begin with, and then the one that is played.</summary>
    public HighlightData Shown { get; set; } = balls[0];
}

/// <summary>Lies over the balls that are played again: which one it is, faster, the next one, and out.</summary>
public sealed partial class HighlightGamePlayWindow : AWindowController<ReplayProperties>
{
    private HighlightReplay? replay;

    protected override void OnPropertiesSet()
    {
        UIFrame.Instance!.HidePanel(UIController.UIPanelName.HudPanel);
        faster.Role = Role.Plain;
        cover.SetActive(true);
        // First the cover, then the work.
        Root.After(0.1f, Begin).InRealTime();
    }

    protected override void OnUpdate()
    {
        if (replay.OrNull() != null) title.Text = Running;
    }

    protected override void WhileHiding()
    {
        replay.OrNull()?.Object.Destroy();
        replay = null;
        BgSoundManager.Instance.SetBgMusicVolume(isLowVolume: false);
    }

    private void Begin()
    {
        if (!Root.IsActive || replay != null) return;
        BgSoundManager.Instance.SetBgMusicVolume(isLowVolume: true);
        replay = HighlightReplay.LoadStadiumToShowHighlights(Properties!.Match, Properties.Side, Properties.Balls, Array.IndexOf(Properties.Balls, Properties.Shown));
        replay.BallBegan += Tell;
        replay.OnFinishInningHighlights += () =>
        {
            // Whoever has seen all of them begins again at the first.
            Properties.Shown = Properties.Balls[0];
            UI_Close();
        };
    }

    private void Tell()
    {
        cover.SetActive(false);
        var ball = Properties!.Shown = replay!.GetCurrentHighlightData;
        who.Text = $"{Array.IndexOf(Properties.Balls, ball) + 1} / {Properties.Balls.Length}   {Legends.Get(ball.mBowlerId).mCharacterName} to {Legends.Get(ball.mStrikerId).mCharacterName}".ToUpperInvariant();
    }

    /// <summary>It is no match that is played now: the dots run as long as it lasts.</summary>
    private static string Running => "HIGHLIGHTS " + new string('.', 1 + (int)(Time.RealNow / 0.5 % 3));

    private void ChangePace()
    {
        if (replay is not { } shown) return;
        shown.IsFast = !shown.IsFast;
        faster.Role = shown.IsFast ? Role.Secondary : Role.Plain;
    }
}
