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

/// <summary>Says which ball it is, and leads to the next one, faster, and out.</summary>
public sealed partial class HighlightGamePlayWindow : ReplayWindow<ReplayProperties>
{
    protected override void OnPropertiesSet()
    {
        faster.Role = Role.Plain;
        base.OnPropertiesSet();
    }

    protected override void OnUpdate()
    {
        if (Replay.OrNull() != null) title.Text = Running;
    }

    protected override HighlightReplay Load()
    {
        var reel = Properties!.Reel;
        var replay = HighlightReplay.LoadStadiumToShowHighlights(Properties.Match, reel.Side, reel.Balls, Array.IndexOf(reel.Balls, Properties.Shown));
        replay.IsFast = faster.Role == Role.Secondary;
        replay.BallBegan += Tell;
        replay.OnFinishInningHighlights += GoOn;
        return replay;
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
        Prepare();
    }

    private void Tell()
    {
        var ball = Properties!.Shown = Replay!.GetCurrentHighlightData;
        who.Text =
            $"{Array.IndexOf(Properties.Balls, ball) + 1} / {Properties.Balls.Length}   {Legends.Get(ball.mBowlerId).mCharacterName} to {Legends.Get(ball.mStrikerId).mCharacterName}".ToUpperInvariant();
    }

    /// <summary>It is no match that is played now: the dots run as long as it lasts.</summary>
    private static string Running => "HIGHLIGHTS " + new string('.', 1 + (int)(Time.RealNow / 0.5 % 3));

    private void ChangePace()
    {
        if (Replay is not { } shown) return;
        shown.IsFast = !shown.IsFast;
        faster.Role = shown.IsFast ? Role.Secondary : Role.Plain;
    }
}
