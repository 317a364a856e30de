using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Whom one meets, and where. Who he is, <see cref="UserSession.OpponentUser"/> tells.</summary>
/// <param name="Difficulty">How good the computer is, from 1 to 5. One without a number is no rival: he never wins the toss, nor more than he earns.</param>
/// <param name="Target">Runs that the computer goes for when it bats first.</param>
/// <param name="mWinPercentageChance">The computer's, in percent.</param>
/// <param name="IsPlayer">Somebody sits at another device.</param>
/// <param name="WeWonToss">Between two players the backend has tossed.</param>
public sealed record FoundOpponent(StadiumName Stadium, string PitchType, TeamDataHolder Team, int Difficulty = 1, int Target = 0, int mWinPercentageChance = 0,
    bool IsPlayer = false, bool WeWonToss = false);

/// <summary>
/// Finds opponents, and reports how the matches ended. The backend chooses opponent and ground, and it alone says what a match has won.
/// This file is about the computer as an opponent, the other one about players.
/// </summary>
public sealed partial class MatchManager
{
    private const int Attempts = 3, EventDifficulty = 4;

    /// <summary>So long the result is sent again and again, before the player is asked. Where only the answers are late, so often.</summary>
    private const double SecondsToSettle = 6;

    private int search;

    /// <summary>The backend has sent its legends, too.</summary>
    private bool hasOwnTeam;

    public static MatchManager Instance => Game.Service<MatchManager>();

    /// <summary>Whom the player is about to meet; nobody while one still looks for him.</summary>
    public FoundOpponent? Opponent { get; private set; }

    /// <summary>A developer wants to see this ground, whatever the backend says.</summary>
    public StadiumName? GroundToTry { get; set; }

    /// <summary>A developer wants to see this stroke, whatever he aims at.</summary>
    public ShotAnimId ShotToTry { get; set; } = ShotAnimId.eNone;

    /// <summary>The player's own side in the coming match.</summary>
    public TeamDataHolder MyTeam { get; private set; } = new();

    /// <summary>What kind of match this is, as its figures tell it.</summary>
    public string mBotTypeStrForAnalytics { get; private set; } = "";

    /// <summary>Opponent and ground are known. True: the opponent is the computer.</summary>
    public event Action<bool>? OnAllMatchRelatedDataReceived;

    /// <summary>Waiting longer would not help. True: there is no line.</summary>
    public event Action<bool>? NobodyFound;

    /// <summary>Begins anew with the squad as it is now.</summary>
    public void Prepare(TeamDataHolder mine)
    {
        StopSearch();
        (MyTeam, Opponent, Overs) = (mine, null, AppConfig.OverLimit);
    }

    /// <summary>Looks for an opponent, and lets the player wait at least so long: nobody believes in one who is there at once.</summary>
    public async Task InitialiseBotSystem(MatchType kind, float wait)
    {
        var mine = ++search;
        await Delay.Seconds(wait);
        if (mine != search) return;
        try
        {
            var isCutOff = false;
            var isPractice = kind == MatchType.ePracticeModeMatch;
            var found = isPractice && !InternetChecker.connected ? null : await FindBot(kind, error => isCutOff = error.IsCutOff);
            if (mine != search) return;
            if (isPractice) found ??= FindOwnLike();
            if (found == null)
            {
                NobodyFound?.Invoke(isCutOff);
                return;
            }
            Meet(isPractice ? found with { Target = PracticePlan.Current.Target, PitchType = "" } : found);
        }
        catch (ApiResponseException error)
        {
            Log.Warn($"No opponent was found: {error.Message}");
            if (mine == search) NobodyFound?.Invoke(error.IsCutOff);
        }
    }

    /// <summary>The coach needs no search.</summary>
    public void MeetCoach()
    {
        var lesson = TutorialV2Controller.tutorialData;
        mBotTypeStrForAnalytics = "TutorialMatch";
        Prepare(TeamDataHolder.Of(lesson.TutorialBattingTeam, isForOpponent: false));
        UserSession.Instance.UpdateOpponentUserAsBotUser("coach", UserSession.Coach, AppConfig.coachBadgeId, 0, 1);
        Opponent = new FoundOpponent(StadiumName.Outdoor_Mumbai, "", TeamDataHolder.Of(lesson.TutorialBowlingTeam, isForOpponent: true));
    }

    /// <summary>The side that bowls in the event.</summary>
    public async Task MeetEventTeam(int match, int tour, StadiumName stadium)
    {
        Prepare(EventSquad.Instance.UpdateEventApi() ? TeamDataHolder.OfEvent() : TeamDataHolder.OfPlayer(stadium.Kind()).WithEventBat());
        var reply = await NetworkService.ApiService.GetEventTeamBotAsync(match, tour,
            static error => Log.Warn($"Error fetching event team bot: {error.Message}"));
        // He plays against his own like then.
        if (reply == null) _ = EventAPIFetch.AnnounceMatch(match, tour);
        var team = CreateOpponentTeamDataFromServerTeamData(reply?.TeamBotData).WithEventGear();
        UserSession.Instance.UpdateOpponentUserAsBotUser("event", "THE BOWLERS", AppConfig.coachBadgeId, 0, Math.Max(1, team.UserCurrentAcademyLevel));
        Opponent = new FoundOpponent(stadium, "", team, EventDifficulty);
    }

    /// <summary>What a search that was given up still finds is forgotten.</summary>
    public void StopSearch()
    {
        search++;
        LeaveQueue();
    }

    /// <summary>From now on there is a match.</summary>
    /// <param name="defeat">What the backend hears if nothing better comes.</param>
    public void Begin(BotMatchEndRequest defeat)
    {
        defeat.ProcessId = ExtraUtils.GetUniqueNumber().ToString();
        OpenMatch.Keep(defeat, OpenMatch.Stages.Arranged);
        WriteDown(defeat, hasBegun: false);
    }

    /// <summary>The first ball is on its way: until the match has another result it is lost, and what the player took along is used up.</summary>
    public void Count()
    {
        if (OpenMatch.Kept?.Result is not { } defeat) return;
        OpenMatch.Keep(defeat, OpenMatch.Stages.Running);
        WriteDown(defeat, hasBegun: true);
        _ = SelectedConsumables.Mine.UseUp();
    }

    private void WriteDown(BotMatchEndRequest match, bool hasBegun) => _ = NetworkService.ApiService.UpdateBotLogDataAsync(new BotMatchSquadHistoryRequest
    {
        OpponentAcademy = hasOwnTeam ? match.OpponentAcademy : 1, IsIndoor = match.IsIndoor, OpponentTrophy = match.OpponentTrophy,
        OpponentId = match.OpponentUserId,
        OpponentName = match.OpponentUsername, OpponentProfileImage = UserSession.Instance.OpponentUser!.ProfileImage, StadiumId = match.Stadium,
        TourId = match.TourId,
        BotDifficulty = match.BotDifficulty, OpponentPlayedChars = { match.OpponentPlayedChars }, HasBegun = hasBegun,
    }, static error => Log.Warn($"match history for bot match saved Failed {error.Message}"));

    /// <summary>The last ball has been bowled. Until now the match would have been lost for whoever closes the game.</summary>
    public static void Decide(BotMatchEndRequest result)
    {
        if (OpenMatch.Kept?.Result is not { } defeat) return;
        result.ProcessId = defeat.ProcessId;
        OpenMatch.Keep(result);
    }

    /// <summary>Tells the backend the result, as often as it takes. Its number is that of the match: it counts once.</summary>
    public async Task InitSetResultForDummyUser(BotMatchEndRequest result)
    {
        if (result.ProcessId == "") result.ProcessId = OpenMatch.Kept?.Result?.ProcessId ?? ExtraUtils.GetUniqueNumber().ToString();
        OpenMatch.Keep(result);
        string? advice = null;
        // A line that is gone for a moment costs nobody the sight of his victory.
        var began = Time.RealNow;
        for (var pause = 1; ; pause++)
        {
            if (await Tell(result, error => advice = error.Advice)) return;
            if (Time.RealNow - began >= SecondsToSettle && (pause >= Attempts || !InternetChecker.connected)) break;
            await Delay.RealSeconds(pause);
        }
        await PopupManager.WhenFree();
        var hasLine = InternetChecker.connected;
        PopupManager.Instance.ShowSingleButtonPopup(advice ?? Constants.Errors.NetworkOfflinePopup, "Retry", () => _ = InitSetResultForDummyUser(result));
        if (hasLine) return;
        // Once the line is back nobody has to press for it.
        await Delay.Until(static () => InternetChecker.connected || !PopupManager.Instance.IsPopupEnabled);
        if (!PopupManager.Instance.IsPopupEnabled) return;
        PopupManager.Instance.Close();
        _ = InitSetResultForDummyUser(result);
    }

    /// <summary>Whoever closed the game in the middle of a match has lost it, and is told so.</summary>
    public async Task SettleLastMatch()
    {
        if (OpenMatch.Kept is not { } left)
        {
            // The backend knows it already, and he does not.
            NewsOfLastMatch = UnseenResult.News;
            return;
        }
        if (left is { Stage: not OpenMatch.Stages.Decided, Result: { } broken } && (left.Stage == OpenMatch.Stages.Arranged || await IsCalledOff(broken)))
        {
            OpenMatch.Forget(broken.ProcessId);
            NewsOfLastMatch = "YOUR LAST MATCH WAS CALLED OFF, AND YOU KEEP YOUR FEE";
            return;
        }
        if (left.Result is { } result)
        {
            if (!await Tell(result)) return;
            NewsOfLastMatch = HowItEnded(result.IsUserWin);
            // Until his first victory the lobby gives back what a defeat has cost, this one too.
            await UserSession.Instance.Refresh();
            return;
        }
        // The other one may still be waiting.
        Listen(true);
        Report(new MatchEnd { IsPartialMatch = true });
    }

    /// <summary>Nobody loses a match because his power failed; but not twice a day.</summary>
    private static async Task<bool> IsCalledOff(BotMatchEndRequest match) =>
        await NetworkService.ApiService.UpdateBotLogDataAsync(new BotMatchSquadHistoryRequest { OpponentId = match.OpponentUserId, IsCalledOff = true },
            static _ => { }) is { Success: true };

    /// <summary>How the match ended that the player has not seen to its end, until he has heard of it.</summary>
    public string? NewsOfLastMatch { get; set; }

    public static string HowItEnded(bool won) => UnseenResult.News ?? (won ? "YOU WON YOUR LAST MATCH" : "YOU LEFT YOUR LAST MATCH AND LOST IT");

    /// <returns>The backend has answered. Where it says no, it has settled the match without us: its balances hold.</returns>
    private static async Task<bool> Tell(BotMatchEndRequest result, Action<ApiResponseException>? onError = null)
    {
        var (api, me) = (NetworkService.ApiService, UserSession.Instance);
        var isRefused = false;
        var reply = await api.GetBotRewardsAsync(result, error =>
        {
            isRefused = error.StatusCode is >= 400 and < 500 and not (401 or 408 or 429);
            onError?.Invoke(error);
            Log.Warn($"The result was not taken: {error.Message}");
        });
        if (reply == null && isRefused && await api.GetProfileDetailsAsync(forceUpdate: true, onError: static _ => { }) is { User: { } user })
            reply = new BotMatchEndReply { Coins = user.Currencies.Coins, Trophy = user.CloudData.Trophy, MaxTrophy = user.CloudData.MaxTrophy };
        if (reply == null) return false;
        var isOfLastMatch = OpenMatch.Kept is not { } kept || kept.Result?.ProcessId == result.ProcessId;
        OpenMatch.Forget(result.ProcessId);
        if (isOfLastMatch) me.Earnings.UpdateDataAfterMatchOver(reply.Coins, reply.Trophy, reply.MaxTrophy, reply.Chest, reply.Index);
        // So late that another match has begun: its own result must not be taken for this one.
        else await me.Refresh();
        return true;
    }

    /// <summary>Now it is certain that there will be a match. Between players what one takes along is used up.</summary>
    private void Meet(FoundOpponent found)
    {
        Opponent = found;
        if (found.IsPlayer)
        {
            OpenMatch.Keep(Seat.CurrentMatchId);
            Network.SendMessage(new Envelope { OverLimit = new OverLimit { CommonInt = new CommonInt { IntValue = Overs } } });
            _ = SelectedConsumables.Mine.UseUp();
        }
        OnAllMatchRelatedDataReceived?.Invoke(!found.IsPlayer);
    }

    private async Task<FoundOpponent?> FindBot(MatchType kind, Action<ApiResponseException> failed)
    {
        var version = VersionOf(kind);
        var (api, tours) = (NetworkService.ApiService, DataContainer.Instance.toursData);
        // A friendly costs nothing, so nobody asks whether he can pay for the tour.
        var (tour, tourId) = (tours.currentTourIndex, kind == MatchType.eFirstTraineeMatchOutdoor ? "" : tours.GetCurrentTourId());
        if (await api.GetStadiumForBotAsync(tour, tourId, version, failed) is not { } ground) return null;
        if (!Enum.TryParse<StadiumName>(ground.StadiumId, out var stadium) || stadium < 0)
        {
            Log.Warn($"The backend names a ground that this version does not know: {ground.StadiumId}");
            stadium = StadiumName.Outdoor_Mumbai;
        }
        stadium = kind == MatchType.ePracticeModeMatch ? PracticePlan.Current.Place.Stadium : GroundToTry ?? stadium;
        MyTeam = TeamDataHolder.OfPlayer(stadium.Kind());
        if (await api.GetRandomBotAsync(tour, tourId, GetTeamDataBotObj(MyTeam), version, stadium.ToString(), failed) is not { BotData: { } bot } reply)
            return null;
        var team = CreateOpponentTeamDataFromServerTeamData(bot.TeamBotData);
        // Who comes with legends of his own has trained them himself.
        hasOwnTeam = IsTeam(bot.TeamBotData);
        if (!hasOwnTeam) team.RaiseFor(reply.Difficulty);
        mBotTypeStrForAnalytics = kind switch
        {
            MatchType.ePracticeModeMatch => "PracticeModeMatch",
            MatchType.eOnlineBotMatch => hasOwnTeam ? "OnlineBot" : "OnlineBot_Backup",
            _ => "LocalBot",
        };
        UserSession.Instance.UpdateOpponentUserAsBotUser(bot.UserId, bot.Username, bot.PImage, bot.Trophy, team.UserCurrentAcademyLevel);
        return new FoundOpponent(stadium, ground.PitchType, team, reply.Difficulty, reply.Target, reply.BotWinProbability);
    }

    /// <summary>Whoever has no line practises against his own like.</summary>
    private FoundOpponent FindOwnLike()
    {
        var ground = PracticePlan.Current.Place.Stadium;
        MyTeam = TeamDataHolder.OfPlayer(ground.Kind());
        var team = CreateOpponentTeamDataFromServerTeamData(null);
        mBotTypeStrForAnalytics = "PracticeModeMatch";
        UserSession.Instance.UpdateOpponentUserAsBotUser("practice", UserSession.Coach, AppConfig.coachBadgeId, 0, Math.Max(1, team.UserCurrentAcademyLevel));
        return new FoundOpponent(ground, "", team);
    }

    public static IEnumerable<PlayedCharData> PlayedBy(TeamDataHolder team) => team.characterSharedDataList.Select(static legend =>
        new PlayedCharData { Id = Legends.Get(legend.mCharacterId).id, Level = legend.mCurrentCharUpgradeLevel });

    /// <summary>Where the backend names no team, the player faces his own.</summary>
    private TeamDataHolder CreateOpponentTeamDataFromServerTeamData(TeamDataBot? told) =>
        TeamDataHolder.OfOpponent(IsTeam(told) ? told! : GetTeamDataBotObj(MyTeam));

    /// <summary>Legends whom this version knows, everybody once, and among them somebody who bowls.</summary>
    private static bool IsTeam(TeamDataBot? told)
    {
        CharacterId[] all = [.. told?.CharacterDataList.Select(static legend => (CharacterId)legend.CharacterId) ?? []];
        return all.Length >= TeamDataHolder.Batters && all.Distinct().Count() == all.Length && all.All(Legends.Knows)
            && all.Any(static legend => Legends.Get(legend).mBowlingClass != BowlingClass.eNone);
    }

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
