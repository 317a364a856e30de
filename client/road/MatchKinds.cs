using Quorvale.Engine;

namespace Quorvale;

/// <summary>Whether matches take place under a roof already.</summary>
public enum IndoorMode { Open, Locked, OpensNow }

/// <summary>Which kind of match comes next. The first ones are easy, and are played again after a bad defeat.</summary>
public static class MatchKinds
{
    private const string RepeatFirst = "CheckForRepeatFirstMatch", RepeatOutdoor = "CheckForRepeatLocalMatchOutdoor",
        RepeatIndoor = "CheckForRepeatLocalMatchIndoor";

    /// <summary>At a computer that does not know him yet, his victories tell.</summary>
    private static bool RepeatsFirst => Preferences.GetInt(RepeatFirst, Me.MatchWon > 0 ? 0 : 1) == 1;

    private const string Defeats = "DefeatsInRow";
    private const int TooMany = 3;

    /// <summary>He has lost so often in a row that a few balls for nothing would do him good.</summary>
    public static bool NeedsPractice => Preferences.GetInt(Defeats) is > 0 and var lost && lost % TooMany == 0;

    private const string Friendly = "FirstTraineeMatchPlayed";
    private const int NewHere = 1;

    private static UserSession Me => UserSession.Instance;

    /// <summary>Nothing is at stake, and nothing is told about it.</summary>
    public static bool IsForNothing(this MatchType kind) => kind is MatchType.ePracticeModeMatch or MatchType.eFirstTraineeMatchOutdoor
        or MatchType.eRealPlayerCustomRoomMatch or MatchType.eEventModeMatch_TopScorer;

    /// <summary>Who has never held a bat before plays a friendly first, once.</summary>
    public static bool IsFriendlyDue => Me.PlayerType == NewHere && Me.MatchPlayed == 0 && Preferences.GetInt(Friendly) == 0;

    /// <param name="played">Matches so far.</param>
    public static MatchType NextKind(int played)
    {
        var told = RemoteConfigService.Instance.RemoteConfigData;
        var indoorIsOpen = IsIndoorOpen(played);
        var repeatsFirst = RepeatsFirst;
        return played switch
        {
            0 => told.CohortTypeForBotBatFirst != 0 ? MatchType.eLocalBotMatchOutdoor_BotBatFirst : MatchType.eLocalBotMatchOutdoor_PlayerBatFirst,
            1 => repeatsFirst ? MatchType.eLocalBotMatchOutdoor_BotBatFirst : indoorIsOpen ? MatchType.eLocalBotMatchIndoor : MatchType.eOnlineBotMatch,
            2 => repeatsFirst && indoorIsOpen ? MatchType.eLocalBotMatchIndoor : MatchType.eOnlineBotMatch,
            5 when !indoorIsOpen => MatchType.eLocalBotMatchIndoor,
            < 10 => Repeated(indoorIsOpen) ?? (indoorIsOpen ? Usual(played) : MatchType.eOnlineBotMatch),
            _ => Usual(played),
        };
    }

    /// <summary>The halls open with the match that is first played in one; the player is told once.</summary>
    public static IndoorMode CheckAndReturnCurrentStatusOfIndoorMode()
    {
        var played = Me.MatchPlayed;
        if (Preferences.GetInt(Constants.PlayerPrefNames.IndoorModeUnlockedPopupSeen) == 1 || played > 5) return IndoorMode.Open;
        var (isOpen, repeatsFirst) = (IsIndoorOpen(played), RepeatsFirst);
        return played switch
        {
            0 => IndoorMode.Locked,
            1 => !repeatsFirst && isOpen ? IndoorMode.OpensNow : IndoorMode.Locked,
            2 => !repeatsFirst ? IndoorMode.Open : isOpen ? IndoorMode.OpensNow : IndoorMode.Locked,
            5 => isOpen ? IndoorMode.Open : IndoorMode.OpensNow,
            _ => isOpen ? IndoorMode.Open : IndoorMode.Locked,
        };
    }

    private static bool IsIndoorOpen(int played) => RemoteConfigService.Instance.RemoteConfigData.CohortTypeForIndoorMatch != 1 || played >= 6;

    /// <summary>Players meet players as soon as the backend allows it.</summary>
    private static MatchType Usual(int played) => UntilPlayers(played) == 0 ? MatchType.eRealPlayerOnlineMatch : MatchType.eOnlineBotMatch;

    /// <summary>So many matches are left until the player meets others; nothing where nobody else plays.</summary>
    public static int? MatchesUntilPlayers => UntilPlayers(UserSession.Instance.MatchPlayed);

    private static int? UntilPlayers(int played)
    {
        const int never = 1000;
        return DataContainer.Instance.getGameConfigDataReply?.Config.RealPlayerAllowFromMatchNo is { } first and < never
            ? Math.Max(0, first - 1 - played) : null;
    }

    /// <summary>After a match was lost badly, one more against an easy opponent, outdoors and then indoors.</summary>
    private static MatchType? Repeated(bool indoorIsOpen)
    {
        if (Preferences.GetInt(RepeatOutdoor) == 1)
        {
            Preferences.Set(RepeatOutdoor, 0);
            if (indoorIsOpen) Preferences.Set(RepeatIndoor, 1);
            return MatchType.eLocalBotMatchOutdoor_PlayerBatFirst;
        }
        if (Preferences.GetInt(RepeatIndoor) != 1) return null;
        Preferences.Set(RepeatIndoor, 0);
        return indoorIsOpen ? MatchType.eLocalBotMatchIndoor : MatchType.eOnlineBotMatch;
    }

    /// <summary>Remembers what the next matches depend on.</summary>
    public static void Remember(MatchType kind, StadiumType stadium, FinalScore result)
    {
        if (kind == MatchType.eFirstTraineeMatchOutdoor)
        {
            Preferences.Set(Friendly, 1);
            return;
        }
        if (!kind.IsForNothing() && !result.IsDraw && DataContainer.Instance.toursData.CurrentTour is { } tour)
        {
            Preferences.Set(Defeats, result.Won ? 0 : Preferences.GetInt(Defeats) + 1);
            if (result.Won) tour.tourFirstWinState = TourData.TourFirstWinState.Match_Win;
            else if (tour.HasShield && tour.LossFrom(result.CoinsBefore) is > 0 and var lost) LostFee.Keep(tour, lost);
        }
        if (result.Won && Me.MatchPlayed == 1) Preferences.Set(RepeatFirst, 0);
        var isBad = result.OurRuns < (stadium == StadiumType.eIndoor ? 15 : 20);
        if (!result.Won && isBad && kind is MatchType.eOnlineBotMatch or MatchType.eRealPlayerOnlineMatch && Me.MatchPlayed <= 9)
            Preferences.Set(RepeatOutdoor, 1);
    }
}
