/*
 * Turns one batter's ball-by-ball statistics into a painted card. The constructor does the
 * reckoning: it builds a list of named lines with their runs and sets the card's size. Paint only
 * lays that list out below the head with the batter's face and total. Rows starts as the card's
 * own line count, and whoever sets several cards side by side can raise it before painting, so
 * that equal lines stand at equal heights.
 */
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>How a batter has made his runs.</summary>
public sealed class EventModeCharStats : PaintedWidget
{
    public const float Wide = 330;

    private readonly CharacterFixedData legend;
    private readonly BattingStats stats;
    private readonly List<(string Name, int Runs)> lines = [];

    public EventModeCharStats(SceneObject parent, BattingStats stats, bool isIndoor) : base(parent, Legends.Get(stats.characterId).mCharacterName)
    {
        (legend, this.stats) = (DataContainer.Instance.allCharactersDataHolderObj.GetCharacterById(Legends.Get(stats.characterId).id)!, stats);
        // With two sixes, one four and three singles the lines give 12 + 4 + 3 = 19; a total of 25
        // then leaves 6 for OTHER RUNS. A count of zero still makes a line, which Paint shows as
        // "--".
        Tell("SIXES", stats.sixes.Count, 6);
        Tell("FOURS", stats.fours.Count, 4);
        Tell("SINGLES", stats.perBallData.Count(static ball => ball.runThroughRunningBwWickets == 1), 1);
        // Only indoors do twos and threes get lines of their own, read from the declared result of
        // the ball. Outdoors they fall into the remainder below.
        if (isIndoor)
        {
            Tell("3 RUNS ZONE", stats.perBallData.Count(static ball => ball.ballResultByDeclareRun == BallResult.eRun3), 3);
            Tell("2 RUNS ZONE", stats.perBallData.Count(static ball => ball.ballResultByDeclareRun == BallResult.eRun2), 2);
        }
        // Twos and threes that were run, and what boosters have added: the lines make the sum.
        if (stats.totalRuns - lines.Sum(static line => line.Runs) is > 0 and var others) lines.Add(("OTHER RUNS", others));
        Rows = lines.Count;
        // The 90 more indoors make room for the two zone lines.
        OwnSize = new(Wide, isIndoor ? 566 : 476);

        void Tell(string name, int count, int worth) => lines.Add(($"{name} x{count}", count * worth));
    }

    /// <summary>Room for so many lines.</summary>
    public int Rows { get; set; }

    protected override object? Appearance => stats;

    protected override void Paint(Pen pen, SKRect box)
    {
        pen.Panel(box, PanelKind.Pad);
        var head = new SKRect(box.Left + 16, box.Top + 16, box.Right - 16, box.Top + 216);
        // Whoever has not been needed stands back.
        pen.Mown(head, pen.Theme.Radius.M, pen.Theme[stats.perBallData.Count == 0 ? Role.Stone : PlayerCardInfo.RoleOf(legend.characterRarity)], 0.5f);
        pen.Figure($"face_{legend.mCharacterId}", head.Left + 84, head.Bottom - 4, 186);
        pen.Text(stats.perBallData.Count == 0 ? "--" : $"+{stats.totalRuns}", head.Right - 20, head.MidY, Style.Hero,
            SKColors.White, Align.Right, 140, stroke: 6);
        pen.Text(legend.mCharacterName.ToUpperInvariant(), box.MidX, head.Bottom + 30, Style.Label, pen.Ink, Align.Centre, box.Width - 30);
        // The lines share what is left of the card.
        var step = (box.Bottom - head.Bottom - 84) / Rows;
        foreach (var (i, (name, runs)) in lines.Index())
        {
            // In a box 476 high with 4 rows a step is (476 - 216 - 84) / 4 = 44, so the first line
            // is centred 58 + 22 = 80 below the head. If Rows exceeds the lines, the lowest steps
            // stay empty.
            var y = head.Bottom + 58 + (i + 0.5f) * step;
            pen.Text(name, box.Left + 24, y, Style.Strong, pen.Theme.Quiet.OnLight, max: 200);
            pen.Text(runs == 0 ? "--" : $"+{runs}", box.Right - 24, y, Style.Label, pen.Ink, Align.Right, 80);
        }
    }
}
