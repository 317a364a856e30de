using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The player's innings in an event is over: his runs, a word for them, and how each batter has made his.</summary>
public sealed class EventModeTopScorerGameplayPanel : Widget
{
    private const float UntilWord = 0.6f, WordStays = 1.6f, UntilButton = 1.2f;
    private const float Gap = 22, Room = 1860;

    /// <param name="closed">Leads back to the event, once.</param>
    public EventModeTopScorerGameplayPanel(SceneObject? parent, EventKind kind, int number, PhysicsSceneManager match, Action closed)
        : base(parent, "event innings over")
    {
        Place = Place.Fill();
        new Veil(this) { Strength = 0.72f };
        var team = match.scoreboard.myTeamStats;
        var score = kind.ScoreOf(team);
        var runs = new Panel(this, PanelKind.Cloth) { Place = Place.Centre(0, 0, 620, 264), Seam = false };
        new Label(runs, $"MATCH {number}", Style.Heading, Colour.Sun) { Place = Place.Top(26) };
        // Wides and no-balls count here and are on nobody's card.
        var extras = score == team.totalScore ? score - team.batsmanStats.Sum(static batter => batter.totalRuns) : 0;
        var worth = new Label(runs, extras > 0 ? $"+{extras} EXTRAS" : "", Style.Label, Colour.White) { Place = Place.Bottom(20), Name = "what it is worth" };
        _ = TellPlace(worth, number, score);
        var count = new Label(runs, "0", Style.Hero, Colour.White) { Place = Place.Top(70), TextSize = 92, Name = "event runs" };
        runs.Tween(0.5f, t => count.Text = $"{(int)MathF.Round(score * t)} {{bat}}");
        runs.SlideTo(new(0, 386), 0.3f).With(Eases.SineOut).After(UntilWord);

        var word = new Cheer(this, kind.Verdict(score), 130) { Place = Place.Centre(0, 30), Opacity = 0 };
        word.After(UntilWord + 0.3f, () =>
        {
            word.Opacity = 1;
            word.Jump();
            SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.ObejctiveCompleteUIFeedBack);
        });
        word.FadeTo(0, 0.25f).After(UntilWord + 0.3f + WordStays);

        var cards = new Row(this) { Place = Place.Centre(0, -40), Gap = Gap };
        // Those who may bat here; of the bowlers nobody walks in.
        var batters = team.batsmanStats.Where(static (each, place) => place < TeamDataHolder.Batters || each.perBallData.Count > 0).ToArray();
        var isIndoor = match.Fixture.mCurrentStadiumType == StadiumType.eIndoor;
        EventModeCharStats[] all = [.. batters.Select(batter => new EventModeCharStats(cards, batter, isIndoor))];
        // The same stands at the same height on each.
        foreach (var card in all) card.Rows = all.Max(static each => each.Rows);
        // Nobody's card may lie beyond the edge.
        cards.Scale = MathF.Min(1, Room / (batters.Length * (EventModeCharStats.Wide + Gap) - Gap));
        cards.SetActive(false);
        var back = new Button(this, "TO THE EVENT", closed, Role.Primary) { Place = Place.Bottom(46, 480, 120), Style = Style.Title, Name = "back" };
        back.SetActive(false);
        this.After(UntilWord + WordStays + 0.4f, () => cards.ComeFrom(0, -500));
        this.After(UntilWord + WordStays + UntilButton, () => back.ComeFrom(0, -300));
    }

    /// <summary>How good that was shows among all the others.</summary>
    private static async Task TellPlace(Label worth, int match, int score)
    {
        var all = EventAPIFetch.Instance;
        if (all is not { CurrentEvent: { } now, Entry: { } entry } || await all.FetchEventLeaderboard(now) is not { } table || worth.IsDestroyed) return;
        var best = entry.MatchResult.ElementAtOrDefault(match - 1)?.Runs ?? 0;
        var total = entry.TotalRuns + Math.Max(0, score - best);
        var place = 1 + table.Rows.Count(row => !row.isMine && row.totalPrize > total);
        worth.Text = $"{(worth.Text.Length > 0 ? $"{worth.Text}: " : "")}PLACE {place} OF {table.Rows.Count}";
    }
}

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
        Tell("SIXES", stats.sixes.Count, 6);
        Tell("FOURS", stats.fours.Count, 4);
        Tell("SINGLES", stats.perBallData.Count(static ball => ball.runThroughRunningBwWickets == 1), 1);
        if (isIndoor)
        {
            Tell("3 RUNS ZONE", stats.perBallData.Count(static ball => ball.ballResultByDeclareRun == BallResult.eRun3), 3);
            Tell("2 RUNS ZONE", stats.perBallData.Count(static ball => ball.ballResultByDeclareRun == BallResult.eRun2), 2);
        }
        // Twos and threes that were run, and what boosters have added: the lines make the sum.
        if (stats.totalRuns - lines.Sum(static line => line.Runs) is > 0 and var others) lines.Add(("OTHER RUNS", others));
        Rows = lines.Count;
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
            var y = head.Bottom + 58 + (i + 0.5f) * step;
            pen.Text(name, box.Left + 24, y, Style.Strong, pen.Theme.Quiet.OnLight, max: 200);
            pen.Text(runs == 0 ? "--" : $"+{runs}", box.Right - 24, y, Style.Label, pen.Ink, Align.Right, 80);
        }
    }
}
