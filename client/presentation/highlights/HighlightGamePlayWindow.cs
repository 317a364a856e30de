using Quorvale.Engine;

namespace Quorvale;

/// <summary>Balls of one innings, in their order.</summary>
public sealed record Reel(HighlightsInningFor Side, HighlightData[] Balls);

/// <param name="reels">One after the other; none of them is empty.</param>
public sealed class ReplayProperties(HighlightDataHolder match, params Reel[] reels) : WindowProperties
{
    public HighlightDataHolder Match { get; } = match;
    public HighlightData[] Balls { get; } = [.. reels.SelectMany(static reel => reel.Balls)];

    /// <summary>The ball to begin with, and then the one that is played.</summary>
    public HighlightData Shown { get; set; } = reels[0].Balls[0];

    public Reel Reel => Array.Find(reels, reel => reel.Balls.Contains(Shown))!;
}

/// <summary>Lies over the balls that are played again: which one it is, faster, the next one, and out.</summary>
public sealed partial class HighlightGamePlayWindow : AWindowController<ReplayProperties>
{
    private HighlightReplay? replay;

    protected override void OnPropertiesSet()
    {
        UIFrame.Instance!.HidePanel(UIController.UIPanelName.HudPanel);
        faster.Role = Role.Plain;
        Prepare();
    }

    private void Prepare()
    {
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
        EndReplay();
        BgSoundManager.Instance.SetBgMusicVolume(isLowVolume: false);
    }

    /// <summary>Also when the whole frame makes room for another one.</summary>
    protected override void OnDestroyed()
    {
        EndReplay();
        base.OnDestroyed();
    }

    private void EndReplay()
    {
        replay.OrNull()?.Object.Destroy();
        replay = null;
    }

    private void Begin()
    {
        if (!Root.IsActive || replay != null) return;
        BgSoundManager.Instance.SetBgMusicVolume(isLowVolume: true);
        var reel = Properties!.Reel;
        replay = HighlightReplay.LoadStadiumToShowHighlights(Properties.Match, reel.Side, reel.Balls, Array.IndexOf(reel.Balls, Properties.Shown));
        replay.IsFast = faster.Role == Role.Secondary;
        replay.BallBegan += Tell;
        replay.OnFinishInningHighlights += GoOn;
    }

    /// <summary>To the other innings, or back; whoever has seen all of them begins again at the first.</summary>
    private void GoOn()
    {
        var next = Array.IndexOf(Properties!.Balls, Properties.Shown) + 1;
        var isLast = next == Properties.Balls.Length;
        Properties.Shown = Properties.Balls[isLast ? 0 : next];
        if (isLast)
        {
            UI_Close();
            return;
        }
        EndReplay();
        Prepare();
    }

    private void Tell()
    {
        cover.SetActive(false);
        var ball = Properties!.Shown = replay!.GetCurrentHighlightData;
        who.Text =
            $"{Array.IndexOf(Properties.Balls, ball) + 1} / {Properties.Balls.Length}   {Legends.Get(ball.mBowlerId).mCharacterName} to {Legends.Get(ball.mStrikerId).mCharacterName}".ToUpperInvariant();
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
