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

    /// <summary>Both sides were alike in everything that counts.</summary>
    private static bool IsDraw => Game.Service<Scoreboard>().Judge.Ruling is { Winner: null };

    /// <summary>What follows is praise, and somebody else may have earned it.</summary>
    private static string Tie => Game.Current.Find<MatchFlow>() is { myteamWin: true } ? "YOU WIN THE TIE: " : "THEY WIN THE TIE: ";

    /// <summary>What decided it, unless the runs did.</summary>
    private static string HowText => GameFlowManager.Instance.mGameWinThrough switch
    {
        GameWinThrough.eWinbyDrawMostBoundaries => Tie + "MOST BOUNDARIES SCORED",
        GameWinThrough.eWinbyDrawMostSixes => Tie + "MOST SIXES SCORED",
        GameWinThrough.eWinbyDrawLeastDotBalls => Tie + "LEAST DOT BALLS FACED",
        GameWinThrough.eWinbyDrawLeastWicketsLost => Tie + "LEAST WICKETS LOST",
        GameWinThrough.eWinbyDrawHighestIndivisualScore when IsDraw => MatchSummaryPanel.AllEqual,
        GameWinThrough.eWinbyDrawHighestIndivisualScore => Tie + "HIGHEST INDIVIDUAL SCORE",
        GameWinThrough.eWinByExceedExtraBalls or GameWinThrough.eLossByExceedExtraBalls => "EXCEEDED EXTRA LIMIT",
        GameWinThrough.eWinByDisconnected or GameWinThrough.eLossByDisconnected => "THE CONNECTION WAS LOST",
        GameWinThrough.eLossBySelfForfeited => "MATCH FORFEITED",
        GameWinThrough.eWinByOpponentForfeited => "YOUR OPPONENT FORFEITED",
        _ => "",
    };

    /// <summary>What made the difference, for whoever doesn't know how cricket counts; nothing, when it was not played to its end.</summary>
    private static string? ReasonText(FinalScore result, Scoreboard book)
    {
        var (more, balls) = (Math.Abs(result.OurRuns - result.TheirRuns), book.Judge.BallsLeft);
        if (result.Forfeited || more == 0) return null;
        // Whoever batted first has won by what the others lacked.
        if (result.Won == book.mIsPlayerBatting) return $"{(result.Won ? "YOU" : "THEY")} WON BY {Numbers.Counted(more, "RUN")}";
        var when = balls == 0 ? "WITH THE LAST BALL" : $"WITH {balls} BALL{(balls == 1 ? "" : "S")} LEFT";
        return $"{(result.Won ? $"YOU PASSED THEIR {result.TheirRuns}" : $"THEY PASSED YOUR {result.OurRuns}")} {when}";
    }

    /// <summary>The number of a tour that this match has opened, for whoever goes on to the next match at once; the lobby celebrates it.</summary>
    private static int? TourThatWaits =>
        DataContainer.Instance.trophyHolder.MilestoneList.FindLast(static station => station.Trophy <= Me.MaxTrophy
            && TrophyHolder.TourOf(station) != null && !TrophyHolder.IsClaimed(station)) is { } reached
        && DataContainer.Instance.toursData.ToursDataList.FindIndex(tour => tour.tourId == TrophyHolder.TourOf(reached)) is > 0 and var index
        && index > DataContainer.Instance.toursData.currentTourIndex ? index + 1 : null;

    /// <summary>A friendly brings nothing, but it leads to matches that do.</summary>
    private static string WhatComes => Tour is { } tour ? $"WIN YOUR NEXT MATCH: {{coin}} {Numbers.Grouped(tour.prize)}, {{cup}} {tour.winTrophy} AND A KIT"
        : "FROM NOW ON YOU PLAY FOR COINS, TROPHIES AND KITS";

    private static bool HasTourRewards => Tour is { IsComplete: true } tour && !Me.Claims.HasClaimedTour(tour.tourId);

    /// <summary>A friendly is told to nobody.</summary>
    private static bool IsRefused => Me.Earnings.IsRefused && Game.Current.Find<MatchFlow>() is { IsForNothing: false };

    /// <summary>What is new in the lobby.</summary>
    private static List<string> WhatWaits(FinalScore result)
    {
        var news = new List<string>();
        if (BadgeCeremony.NewBadges.Any()) news.Add("NEW BADGE");
        if (HasTourRewards) news.Add("TOUR REWARDS");
        if (TourThatWaits is { } tour) news.Add($"TOUR {tour}");
        if (FirstLegend.Waits) news.Add("NEW LEGEND");
        // Where a clock runs already there is nothing to do but wait.
        if (LacksSlot(result) && Me.Earnings.KitSooner <= 0 || Me.Kits.HasReadyKit) news.Add("YOUR KITS");
        if (DataContainer.Instance.toursData.ShouldShowShield()) news.Add("COINS BACK");
        return news;
    }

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

    private static bool IsFriendly => Game.Current.Find<MatchFlow>()?.Kind == MatchType.eFirstTraineeMatchOutdoor;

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

    /// <summary>Three of ours, whoever has done most in the middle, and their captain between his own thoughts.</summary>
    private void ShowHeroes(bool won)
    {
        var mine = MatchManager.Instance.MyTeam.characterSharedDataList;
        var heroes = Deed.Of(Game.Service<Scoreboard>().myTeamStats).OrderByDescending(static deed => deed.Worth)
            .Select(static deed => deed.Who).OfType<CharacterId>();
        var shown = heroes.Concat(mine.Select(static each => each.mCharacterId)).Distinct().Take(3).ToArray();
        if (shown.Length == 3)
        {
            var stage = new HeroStage(this, CharacterRole.Fielder, isForOpponent: false, 2.05f, 0.38f,
                (shown[1], Mood(won, 0)), (shown[0], Mood(won, 1)), (shown[2], Mood(won, 2)))
                { Place = In(west, Place.Top(Plates - 450, 1150, 720)) };
            if (won) stage.GiveTrophy();
            else
            {
                if (!IsDraw) stage.Feel("sad");
                // Heads go up again, one after the other.
                for (var i = 0; i < shown.Length; i++)
                {
                    var who = i;
                    stage.After(SecondsOfGrief + 0.5f * who, () => stage.Cheer(who, Courage[who]));
                }
            }
        }
        if (MatchManager.Instance.Opponent?.Team.CaptainBeside(mine.Where(each => shown.Contains(each.mCharacterId))) is { } captain)
            // His plate hides where the picture ends.
            new HeroStage(this, CharacterRole.Fielder, isForOpponent: true, 1.36f, 0.25f, (captain.mCharacterId, Mood(!won && !IsDraw, 1)))
            {
                Place = In(east, Place.Top(Plates - 435, 600, 509)),
            };
    }

    /// <summary>Measured from the upper edge of the smallest canvas; in a higher window all of it stays in the middle.</summary>
    public static Place OnOurs(Place place) => In(west, place);

    public static Place OnTheirs(Place place) => In(east, place);

    private static Place In(float half, Place place) =>
        place with { AnchorMin = new(half, 0.5f), AnchorMax = new(half, 0.5f),
            At = place.At + new System.Numerics.Vector2(0, Theme.Current.Canvas.Height / 2) };

    private const float SecondsOfGrief = 2.8f;

    /// <summary>One of them calls the others together; nobody is glad.</summary>
    private static readonly AnimIdForBowlerAndFielder[] Courage =
        [AnimIdForBowlerAndFielder.IdleFielder_LookAround, AnimIdForBowlerAndFielder.Reaction_Negative_Motivating,
            AnimIdForBowlerAndFielder.IdleFielder_LookAround];

    private static AnimIdForBowlerAndFielder Mood(bool won, int who) => (won, who) switch
    {
        (true, 0) => AnimIdForBowlerAndFielder.Fielding_Catch_Celebration_Common_v2,
        (true, 1) => AnimIdForBowlerAndFielder.Reaction_Positive_FielderWicketCelebration,
        (true, _) => AnimIdForBowlerAndFielder.Reaction_Positive_WicketCelebrationBowler,
        (false, 1) => AnimIdForBowlerAndFielder.Reaction_Negative_FielderCloseNotRunOut_v2,
        (false, 0) => AnimIdForBowlerAndFielder.Reaction_Negative_Disappointed,
        _ => AnimIdForBowlerAndFielder.Reaction_Negative_DisappointedCasual,
    };
}
