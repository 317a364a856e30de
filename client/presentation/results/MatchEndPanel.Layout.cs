using Quorvale.Engine;

namespace Quorvale;

public sealed partial class MatchEndPanel
{
    /// <summary>Where the slanted edge parts the screen, and the middle of each half.</summary>
    private const float Share = 0.62f, west = 0.315f, east = 0.785f;

    /// <summary>The upper edge of both sides' plates, and of the pads behind them.</summary>
    private const float Plates = 548, Pads = Plates + 48;

    /// <summary>The width of a pad and the gap between its tiles, which share it.</summary>
    private const float OurWidth = 880, TheirWidth = 640, Between = 20;

    private Cheer headline = null!;
    private SideScore ours = null!, theirs = null!;
    private Row gains = null!, right = null!;
    private Button? next;
    private RematchTalk talk = null!;

    private void Build(FinalScore result)
    {
        ShowWinner(result);
        var book = Game.Service<Scoreboard>();
        TellWhy(result, book);
        ShowTheirDeeds(book);
        ours = new SideScore(this, true) { Place = In(west, Place.Top(Plates)) };
        theirs = new SideScore(this, false) { Place = In(east, Place.Top(Plates)) };
        // Wrong balls alone may have decided it.
        if (!result.Forfeited || result.OurBalls + result.TheirBalls + result.OurRuns + result.TheirRuns > 0)
            new Button(this, "SCOREBOARD", static () => VsWindow.Leave(VsWindowSignals.Summary), Role.Plain)
                { Place = Place.BottomLeft(Theme.Current.Canvas.Side, Theme.Current.Canvas.Bottom), Style = Style.Label };
        ShowGround();
        if (FunFeedbackPanel.Over(this) is { } thumbs) thumbs.Place = Place.Left(Theme.Current.Canvas.Side);
        BuildWaysOn(result);
        // Whoever still pulls at the last ball must not ask for another match with it.
        right.SetActive(false);
        this.After(SecondsToKeys, () =>
        {
            right.SetActive(true);
            right.ComeFrom(0, -260);
            if (next != null) ShowBoosters();
            talk.SeeKeys();
        });
    }

    private void ShowWinner(FinalScore result)
    {
        // Gold and rays for who has won, and little light on the others; a defeat is a day like others, and so is a match that nobody counts.
        var isFeast = result.Won && !IsRefused;
        new VersusRoom(this, Share, isFeast ? Role.Sun : Role.Own, isFeast ? Role.Slate : Role.Opponent);
        if (isFeast) _ = new Sunburst(this, 1300, Role.Paper) { Place = In(west, Place.Centre(0, -330)), Opacity = 0.8f };
        headline = new Cheer(this, result.Won ? "YOU WIN!" : IsDraw ? "A DRAW!" : "YOU LOSE!", role: Role.Paper) { Place = In(west, Place.Top(42)) };
        // Whoever jumps for joy jumps before the letters, but not so high that nobody can read them.
        ShowHeroes(result.Won);
        if (isFeast) new Confetti(this);
    }

    /// <summary>Under what the match has brought: what decided it, or what is new.</summary>
    private void TellWhy(FinalScore result, Scoreboard book)
    {
        var reason = HowText != "" ? HowText : ReasonText(result, book);
        var tie = MatchSummaryPanel.BrokenBy(book) is { Ruling.Winner: not null } parted ? TieWords.ForBoth(parted, book.Ours) : null;
        var news = tie ?? (IsRefused ? "THE SERVER DID NOT COUNT THIS MATCH: NO KIT, NO PRIZE"
            : HasTourRewards ? $"TOUR {DataContainer.Instance.toursData.currentTourIndex + 1} IS COMPLETE! ITS REWARDS WAIT FOR YOU"
            : TourThatWaits is { } opened ? $"TOUR {opened} IS OPEN! FIND IT IN THE LOBBY"
            : !result.Won && result.Advice is { } advice ? advice
            : IsFriendly ? WhatComes
            : KitThatComesSooner);
        var pad = new Panel(this) { Place = In(west, Place.Top(Pads, OurWidth, 298)) };
        gains = new Row(pad) { Place = Place.Top(60), Gap = Between };
        // Who has lost hears from his coach what to do about it.
        var isTaught = news != null && news == result.Advice;
        if (isTaught) _ = new Image(pad, "face_" + TutorialV2Controller.tutorialData.Coach) { Place = Place.BottomLeft(32, 14, 108, 108), Radius = 24 };
        _ = new DrawRulePanel(pad, reason ?? news ?? "", GameFlowManager.Instance.mGameWinThrough, reason == null ? null : news)
        {
            Place = Place.Centre(isTaught ? 52 : 0, -80),
        };
    }

    private void BuildWaysOn(FinalScore result)
    {
        right = new Row(this) { Place = Place.BottomRight(Theme.Current.Canvas.Side, Theme.Current.Canvas.Bottom) };
        // One click leads on, whatever is new: that waits at home, and the way there says so.
        var waits = isCustomRoom || IsFriendly ? [] : WhatWaits(result);
        var home = new Button(right, IsFriendly || !isCustomRoom && Me.MatchPlayed == 1 ? "CONTINUE" : "EXIT TO LOBBY", OnClickLobbyBtn,
            isCustomRoom ? Role.Primary : Role.Plain)
        {
            Style = Style.Label, Note = waits.Count > 2 ? $"{waits.Count} NEW THINGS" : string.Join(" & ", waits), Size = new(420, 0), Name = "back",
        };
        _ = new NewsMark(home) { Place = Place.TopRight(-14, -14), Count = waits.Count };
        if (!isCustomRoom)
            next = new Button(right, Tour is { } tour ? $"NEXT MATCH {{coin}} {Numbers.Grouped(tour.fee)}" : "AGAIN", OnClickNextMatch, Role.Primary)
            {
                Size = new(480, 0), Name = "next match",
            };
        // Over the key that does the same.
        clock = new TimerPlate(this, "LOBBY IN 60")
        {
            Place = Place.BottomRight(Theme.Current.Canvas.Side + (next == null ? 0 : next.Width + right.Gap) + 95, Theme.Current.Canvas.Bottom + 136),
            Opacity = 0,
        };
        clock.FadeTo(1, 0.2f).After(SecondsToKeys);
        clock.SetActive(!isCustomRoom && Me.MatchPlayed > 1);
        // Who loses again and again gets a place where no coins are at stake.
        var isAgainstPlayer = MatchManager.Instance.Opponent is { IsPlayer: true };
        var isForPractice = next != null && Tour != null && !isAgainstPlayer && MatchKinds.NeedsPractice;
        if (isForPractice)
            new Button(right, "PRACTICE FIRST", () => GoOn(toPractice: true), Role.Secondary)
            {
                Style = Style.Label, Note = "FREE", Name = "practice first", SiblingIndex = 1,
            };
        talk = Add<RematchTalk>(made => (made.Headline, made.Ways, made.Next, made.Clock, made.IsAgainstPlayer, made.IsForPractice) =
            (headline, right, next, clock, isAgainstPlayer, isForPractice));
    }

    /// <summary>What came along into the last match can come into the next one, too, if he presses it: he sees how many he has left.</summary>
    private void ShowBoosters()
    {
        var mine = SelectedConsumables.Mine;
        var taken = mine.More.ToArray();
        if (taken.Length == 0) return;
        // Over the key that takes them along, and as wide.
        var wide = MathF.Max(480, 240 + 120 * taken.Length);
        var plate = new Panel(this, PanelKind.Float)
        {
            Place = Place.BottomRight(Theme.Current.Canvas.Side + 240 - wide / 2f, Theme.Current.Canvas.Bottom + 132, wide, 116),
            Name = "boosters of the next match",
        };
        plate.ComeFrom(0, -420);
        var row = new Row(plate) { Place = Place.Centre(0, 2), Gap = 26 };
        _ = new Label(row, "TAKE ALONG?", Style.Tag, Colour.White);
        foreach (var type in taken)
        {
            BoosterTile tile = null!;
            tile = new BoosterTile(row, Booster.Of(type).Pin, SelectedConsumables.CountOf(type), () =>
            {
                mine.Choose(type);
                Show();
            }) { Size = new(92, 92), Name = $"take {type}" };
            Show();

            void Show() => tile.IsChosen = mine.Taken(Booster.Of(type).IsForBatters) == type;
        }
    }

    /// <summary>Where it was played, with the sign of the tour.</summary>
    private void ShowGround()
    {
        var (ground, tours) = (MatchManager.Instance.Opponent?.Stadium, DataContainer.Instance.toursData);
        if (tours.CityOf(ground) is not { } city) return;
        var photo = new PhotoCard(this, $"ground_{ground}", city) { Place = Place.Right(Theme.Current.Canvas.Side, 184, 142, y: 126), Turn = 4 };
        if (Game.Current.Find<MatchFlow>()?.Kind != MatchType.eFirstTraineeMatchOutdoor)
            new Icon(photo, TourSign.Of(tours.TourOf(ground.ToString())), 78) { Place = Place.TopRight(-24, -30) };
    }

    /// <summary>Measured from the upper edge of the smallest canvas; in a higher window all of it stays in the middle.</summary>
    public static Place OnOurs(Place place) => In(west, place);

    public static Place OnTheirs(Place place) => In(east, place);

    private static Place In(float half, Place place) =>
        place with { AnchorMin = new(half, 0.5f), AnchorMax = new(half, 0.5f),
            At = place.At + new System.Numerics.Vector2(0, Theme.Current.Canvas.Height / 2) };
}
