using Quorvale.Engine;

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
