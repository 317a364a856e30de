/*
 * Makes a computer opponent in one of four ways: from the backend's choice, as a copy of the
 * player's side, as the tutorial's coach, or as an event team. Whichever method returns a
 * FoundOpponent has first written who he is into UserSession, for the record itself carries only
 * ground, team and odds. Teams told by the backend pass through one check, and the player's own
 * side, turned into the same kind of message, stands in where it fails.
 */
using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The computer as an opponent: who it is, with which legends it comes, and where it plays.</summary>
internal static class BotFinder
{
    private const int EventDifficulty = 4, CoachsTrophies = 50;

    private static ApiService Api => NetworkService.ApiService;

    /// <summary>The backend's choice; nothing without an answer.</summary>
    public static async Task<FoundOpponent?> FindBot(MatchManager match, MatchType kind, Action<ApiResponseException> failed)
    {
        // The version goes into both requests below, so ground and bot are asked for under the
        // same rule. For kinds without a case of their own it hangs on matches played: with 4 it
        // is 1, with 5 it is 0.
        var (version, tours) = (VersionOf(kind), DataContainer.Instance.toursData);
        // A friendly costs nothing, so nobody asks whether he can pay for the tour.
        var (tour, tourId) = (tours.currentTourIndex, kind == MatchType.eFirstTraineeMatchOutdoor ? "" : tours.GetCurrentTourId());
        if (await Api.GetStadiumForBotAsync(tour, tourId, version, failed) is not { } ground) return null;
        // TryParse also takes plain numbers, so "999" would pass as a ground without the IsDefined
        // check; negative members are turned away too.
        if (!Enum.TryParse<StadiumName>(ground.StadiumId, out var stadium) || !Enum.IsDefined(stadium) || stadium < 0)
        {
            Log.Warn($"The backend names a ground that this version does not know: {ground.StadiumId}");
            stadium = StadiumName.Outdoor_Mumbai;
        }
        // The backend's ground counts only when this is no practice and GroundToTry is empty.
        stadium = kind == MatchType.ePracticeModeMatch ? PracticePlan.Current.Place.Stadium : match.GroundToTry ?? stadium;
        // The ground must be settled before this: the side that comes back is what the backend is
        // told and what a missing bot team is copied from.
        var ours = match.SendTeamTo(stadium);
        // An answer without BotData counts as none. UserSession still holds the former opponent
        // then.
        if (await Api.GetRandomBotAsync(tour, tourId, GetTeamDataBotObj(ours), version, stadium.ToString(), failed) is not { BotData: { } bot } reply) return null;
        var team = CreateOpponentTeamDataFromServerTeamData(bot.TeamBotData, ours);
        // Who comes with legends of his own has trained them himself.
        var hasOwnTeam = IsTeam(bot.TeamBotData);
        // Only the copy of the player's side is raised by difficulty.
        if (!hasOwnTeam) team.RaiseFor(reply.Difficulty);
        UserSession.Instance.UpdateOpponentUserAsBotUser(bot.UserId, bot.Username, bot.PImage, bot.Trophy, team.UserCurrentAcademyLevel);
        return new FoundOpponent(stadium, ground.PitchType, team, reply.Difficulty, reply.Target, reply.BotWinProbability, HasOwnTeam: hasOwnTeam);
    }

    /// <summary>Whoever has no line practises against his own like.</summary>
    public static FoundOpponent FindOwnLike(MatchManager match)
    {
        var ground = PracticePlan.Current.Place.Stadium;
        // Null is no team, so this yields the copy of the player's side.
        var team = CreateOpponentTeamDataFromServerTeamData(null, match.SendTeamTo(ground));
        // A level of 0 is shown as 1.
        UserSession.Instance.UpdateOpponentUserAsBotUser("practice", UserSession.Coach, AppConfig.coachBadgeId, 0, Math.Max(1, team.UserCurrentAcademyLevel));
        return new FoundOpponent(ground, "", team);
    }

    public static FoundOpponent Coach()
    {
        UserSession.Instance.UpdateOpponentUserAsBotUser("coach", UserSession.Coach, AppConfig.coachBadgeId, CoachsTrophies, 1);
        return new FoundOpponent(StadiumName.Outdoor_Mumbai, "", TeamDataHolder.Of(TutorialV2Controller.tutorialData.TutorialBowlingTeam, isForOpponent: true));
    }

    /// <summary>
    /// Gives an opponent even without an answer: the error is only logged, and the announcement
    /// runs on without being awaited.
    /// </summary>
    public static async Task<FoundOpponent> EventTeam(MatchManager match, int number, int tour, StadiumName stadium)
    {
        var reply = await Api.GetEventTeamBotAsync(number, tour, static error => Log.Warn($"Error fetching event team bot: {error.Message}"));
        // He plays against his own like then.
        if (reply == null) _ = EventAPIFetch.AnnounceMatch(number, tour);
        var team = CreateOpponentTeamDataFromServerTeamData(reply?.TeamBotData, match.MyTeam).WithEventGear();
        UserSession.Instance.UpdateOpponentUserAsBotUser("event", "THE BOWLERS", AppConfig.coachBadgeId, 0, Math.Max(1, team.UserCurrentAcademyLevel));
        return new FoundOpponent(stadium, "", team, EventDifficulty);
    }

    /// <summary>Where the backend names no team, the player faces his own.</summary>
    private static TeamDataHolder CreateOpponentTeamDataFromServerTeamData(TeamDataBot? told, TeamDataHolder ours) =>
        TeamDataHolder.OfOpponent(IsTeam(told) ? told! : GetTeamDataBotObj(ours));

    /// <summary>
    /// Null ends the check before the list is read, which is why the caller may use told! after it.
    /// </summary>
    private static bool IsTeam(TeamDataBot? told) =>
        told != null && TeamDataHolder.IsSide(told.CharacterDataList.Select(static legend => legend.CharacterId));

    /// <summary>The same as another player would be told.</summary>
    private static TeamDataBot GetTeamDataBotObj(TeamDataHolder team)
    {
        var told = team.ToMessage();
        return new TeamDataBot
        {
            UserAcademyLevel = told.UserAcademyLevel, BattingConsumable = told.BattingConsumable, BowlingConsumable = told.BowlingConsumable,
            MeshData = { told.MeshData.Select(Worn) },
            CharacterDataList = { told.CharacterDataList.Select(static legend => new CharacterDataBot { CharacterId = legend.CharacterId,
                Level = legend.Level, MeshData = { legend.MeshData.Select(Worn) } }) },
        };

        // Serves the team's parts and each legend's alike.
        static MeshDataBot Worn(MeshData part) => new() { MeshSubData = part.MeshSubData, CostumeIdList = { part.CostumeIdList } };
    }

    /// <summary>Which ground the backend shall choose: 1 outdoors, 2 indoors, 0 any.</summary>
    private static int VersionOf(MatchType kind) => kind switch
    {
        MatchType.ePracticeModeMatch => PracticePlan.Current.IsIndoor ? 2 : 1,
        MatchType.eFirstTraineeMatchOutdoor or MatchType.eLocalBotMatchOutdoor_BotBatFirst or MatchType.eLocalBotMatchOutdoor_PlayerBatFirst => 1,
        MatchType.eLocalBotMatchIndoor => 2,
        _ => UserSession.Instance.MatchPlayed <= 4 ? 1 : 0,
    };
}
