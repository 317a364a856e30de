using Quorvale.Engine;

namespace Quorvale;

// What is said of a match: what decided it, and what is new.
public sealed partial class MatchEndPanel
{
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

    /// <summary>A friendly is told to nobody.</summary>
    private static bool IsRefused => Me.Earnings.IsRefused && Game.Current.Find<MatchFlow>() is { IsForNothing: false };

    private static bool IsFriendly => Game.Current.Find<MatchFlow>()?.Kind == MatchType.eFirstTraineeMatchOutdoor;

    /// <summary>A friendly brings nothing, but it leads to matches that do.</summary>
    private static string WhatComes => Tour is { } tour ? $"WIN YOUR NEXT MATCH: {{coin}} {Numbers.Grouped(tour.prize)}, {{cup}} {tour.winTrophy} AND A KIT"
        : "FROM NOW ON YOU PLAY FOR COINS, TROPHIES AND KITS";

    /// <summary>His victory has brought no kit: there was no room for one.</summary>
    private static bool LacksSlot(FinalScore result) => result.Won && Me is { Earnings: { mChestIdInCaseOfWin: "", IsRefused: false }, Kits.CheckForChestSlotFull: true };

    /// <summary>What a victory is good for all the same.</summary>
    private static string? KitThatComesSooner => Me.Earnings.KitSooner <= 0 ? null
        : Me.Kits.HasReadyKit ? "ONE OF YOUR KITS IS READY: MAKE ROOM!"
        : $"YOUR NEXT KIT OPENS {Numbers.Counted(Math.Max(1, (int)(Me.Earnings.KitSooner / 60)), "MINUTE")} SOONER";

    private static bool HasTourRewards => Tour is { IsComplete: true } tour && !Me.Claims.HasClaimedTour(tour.tourId);

    /// <summary>The number of a tour that this match has opened, for whoever goes on to the next match at once; the lobby celebrates it.</summary>
    private static int? TourThatWaits =>
        DataContainer.Instance.trophyHolder.MilestoneList.FindLast(static station => station.Trophy <= Me.MaxTrophy
            && TrophyHolder.TourOf(station) != null && !TrophyHolder.IsClaimed(station)) is { } reached
        && DataContainer.Instance.toursData.ToursDataList.FindIndex(tour => tour.tourId == TrophyHolder.TourOf(reached)) is > 0 and var index
        && index > DataContainer.Instance.toursData.currentTourIndex ? index + 1 : null;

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
}
