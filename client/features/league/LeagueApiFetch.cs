using Api;
using Quorvale.Engine;
using static Quorvale.UIController;

namespace Quorvale;

/// <summary>
/// Knows where the player stands in the weekly league, and what each place is worth. It asks the backend when the
/// game starts, and when a table is opened.
/// </summary>
public sealed class LeagueApiFetch : GenericSingleton<LeagueApiFetch>
{
    private const string CurrentLeagueNumber = Constants.PlayerPrefNames.CurrentLeagueNumber;
    private const int MostRows = 100;

    private int week;
    private long secondsOfWeek;

    /// <summary>The week and the window in which he has let the prize wait: there nobody shows it again today.</summary>
    private readonly HashSet<(int Week, string Window)> putOff = [];

    private (int Week, string Window) shownIn;

    private static ApiService Api => NetworkService.ApiService;

    public GetLeagueListReply mGetAllLeagueData { get; private set; } = new();
    public UserLeagueRecordsReply? getCurrentLeagueInfo { get; private set; } = new();
    public UserLeagueRecordsReply? getLastLeagueInfo { get; private set; } = new();

    /// <summary>The place that the player was shown last this week; 0: none yet.</summary>
    public int MyLastRankInLeague { get; set; }

    private League? League => mGetAllLeagueData.Details.FirstOrDefault();

    protected override void OnStarted() => _ = StartSequence();

    /// <summary>Once a start: the rules, then the player's place, then what last week brought.</summary>
    private async Task StartSequence()
    {
        try
        {
            await FetchLeagueList();
            if (UserSession.Instance.Lessons.FtueProgress < TutorialV2Controller.LessonsOver || !await ReadStanding()) return;
            ShowLastLeague();
            SendPushNotification();
        }
        catch (Exception error) { Log.Error("The league cannot be read", error); }
    }

    public async Task FetchLeagueList()
    {
        if (await Api.GetAllLeagueData(Report("Error fetching league data: ")) is not { } all) return;
        mGetAllLeagueData = all;
        secondsOfWeek = 0;
        // Clocks all over the game ask when the week ends: without a length it has no end, and they go on.
        try { secondsOfWeek = League is { } league ? ExtraUtils.ParseIntervalToSeconds(league.AdvancementInterval) : 0; }
        catch (Exception error) when (error is FormatException or OverflowException) { Log.Warn($"Nobody can tell how long a league lasts: {error.Message}"); }
    }

    public Task EnterLeague() => Api.JoinLeague(Report("Error joining the league: "));

    public async Task<UserLeagueRecordsReply?> GetCurrentLeagueInfo()
    {
        getCurrentLeagueInfo = await Api.GetCurrentLeagueInfo(Report("Error fetching current league info: "));
        // Nobody has fallen in a table in which he has never stood.
        if (getCurrentLeagueInfo is { UserRecords: [var own, ..] } && own.LeagueWeekNo != week) (week, MyLastRankInLeague) = (own.LeagueWeekNo, 0);
        return getCurrentLeagueInfo;
    }

    public async Task<UserLeagueRecordsReply?> GetLastLeagueInfo() =>
        getLastLeagueInfo = await Api.GetLastLeagueInfo(Report("Error fetching last league info: "));
    public Task<GlobalRewardsResp?> ClaimLeagueReward() =>
        Api.ClaimLeagueReward(Report("Error claiming league reward ") + Trouble.Or("PLEASE TRY AGAIN AFTER SOMETIME"));

    /// <summary>The table of trophies of all players.</summary>
    public static async Task<LeaderboardRecordList?> GetLeaderboardRecords() =>
        DataContainer.Instance.leaderboardConfigHolder.GetCurrentLeaderboard is { } board
        ? await Api.GetLeaderboardRecordAsync(board.LeaderboardId, MostRows, null, null) : null;

    /// <summary>A table that whoever runs the server keeps himself.</summary>
    public static async Task<LeaderboardRecordList?> GetLeaderboardRecords(Leaderboard board) =>
        await Api.GetLeaderboardRecordAsync(board.LeaderboardId, MostRows, null, null);

    /// <summary>Whether a prize of the last table of trophies waits for the player.</summary>
    public static async Task<bool> HasTablePrize() => DataContainer.Instance.leaderboardConfigHolder.GetCurrentLeaderboard is { } board
        && await Api.GetLeaderboardRecordAsync(board.LeaderboardId, 1, null, null) is { UserRecords.Count: > 1 };

    /// <summary>Reads the player's place anew and shows last week's end if he has not seen it.</summary>
    public async Task ForceShowLastLeague()
    {
        if (await ReadStanding()) ShowLastLeague();
    }

    /// <summary>A new week has begun while the player looks on.</summary>
    public async Task BeginWeek()
    {
        await ForceShowLastLeague();
        Message.Publish(new LeagueChanged());
    }

    private async Task<bool> ReadStanding()
    {
        await EnterLeague();
        if (await GetCurrentLeagueInfo() is not { UserRecords: [var own, ..] })
        {
            Log.Info("No current league info available.");
            return false;
        }
        MyLastRankInLeague = (int)own.Rank;
        await GetLastLeagueInfo();
        return true;
    }

    /// <summary>Whether last week's end waits to be seen. Its prize waits until it is taken.</summary>
    public bool HasNewsOfLastWeek => getCurrentLeagueInfo is { UserRecords: [var now, ..] }
        && getLastLeagueInfo is { UserRecords.Count: > 0, IsLastRewardClaimed: false }
        && Preferences.GetInt(CurrentLeagueNumber) != now.LeagueWeekNo;

    /// <summary>
    /// Only in the lobby: nobody is called away from a match or another screen, nor from a badge that he is to receive. The next visit asks again.
    /// </summary>
    public void ShowLastLeague()
    {
        if (!HasNewsOfLastWeek || UIFrame.Instance is not { } frame
            || frame.GetCurrentWindow() is not { ScreenId: nameof(LobbyWindow) or nameof(LeagueRankingControllerWindow) } window
            || BadgeCeremony.NewBadges.Any() || HudPanel.IsSomethingTold) return;
        shownIn = (getCurrentLeagueInfo!.UserRecords[0].LeagueWeekNo, window.ScreenId);
        if (putOff.Contains(shownIn)) return;
        frame.OpenWindow(UIWindowName.LeagueLastWeekStanding, new LeagueLastWeekProperties(getLastLeagueInfo!, getCurrentLeagueInfo));
    }

    /// <summary>The player has gone back without his prize.</summary>
    public void PutOff() => putOff.Add(shownIn);

    /// <summary>The player knows how last week ended.</summary>
    public void RememberWeek()
    {
        if (getCurrentLeagueInfo is { UserRecords: [var now, ..] }) Preferences.Set(CurrentLeagueNumber, now.LeagueWeekNo);
    }

    /// <summary>How long this week's league still runs.</summary>
    public TimeSpan GetTimeRemainingToNextLeague() => EndOfWeek is { } end ? TimeSpan.FromSeconds(end - AppService.ServerTimeStamp) : TimeSpan.Zero;

    /// <summary>Whoever runs the server has closed it: its prizes are worked out.</summary>
    public bool HasEnded => League is { Locked: 1 };

    /// <summary>When this week's league ends, in Unix seconds; nothing where none runs.</summary>
    public long? EndOfWeek
    {
        get
        {
            if (League is not { Locked: not 1 } league) return null;
            var start = league.StartTime / 1000;
            return secondsOfWeek <= 0 ? null : start + secondsOfWeek * ((AppService.ServerTimeStamp - start) / secondsOfWeek + 1);
        }
    }

    /// <summary>The last place that goes up, and the last that stays. From the highest division of all nobody goes up.</summary>
    public (int Promotion, int Staying) Zones(UserLeagueRecord own)
    {
        if (TierOf((Leagues)own.LeagueTier) is not { Division.BucketLimit: > 0 and var limit } tier) return (0, int.MaxValue);
        var isHighest = own.LeagueTier == League!.TierDivision.Count && own.LeagueDivision >= tier.LeagueRewards.Count;
        return (isHighest ? 0 : (int)((tier.PromotionThreshold?.Value ?? 0) * limit), (int)((1 - (tier.DemotionThreshold?.Value ?? 0)) * limit));
    }

    /// <summary>From the first division of the first league nobody can fall.</summary>
    public static bool IsLowest(UserLeagueRecord own) => own is { LeagueTier: 1, LeagueDivision: 1 };

    public RankItemData? GetRankItemDataOfUserAtRank(int rank, UserLeagueRecordsReply reply)
    {
        if (reply is not { UserRecords: [var own, ..] } || reply.Records.FirstOrDefault(each => each.Rank == rank) is not { } record) return null;
        var reward = RewardOf(own, rank);
        return new RankItemData(rank, record.Username ?? "", record.AcademyLevel, record.TeamBadge, reward?.gems ?? 0,
            reward?.coins ?? 0, (int)record.Score, rank == own.Rank)
            { UserId = record.UserId, Face = FaceOf(record.Data, rank == own.Rank), Reward = reward is { chestId: not "" } ? new GlobalRewardsType { Type = "chest", Id = reward.chestId, Unit = 1 } : null };
    }

    /// <summary>What last week's place brought.</summary>
    public RewardDataLeagueAndLeaderboard? GetRewardDataForRank(int rank) => getLastLeagueInfo is { UserRecords: [var own, ..] } ? RewardOf(own, rank) : null;

    /// <summary>A place in the table of trophies; below the hundredth there is only the player's own.</summary>
    public static RankItemData? GetTopPlayerRankItemDataOfUserAtRank(int rank, LeaderboardRecordList reply)
    {
        var own = reply.UserRecords.FirstOrDefault();
        if ((rank <= MostRows ? reply.Records.FirstOrDefault(each => each.Rank == rank) : own) is not { } record) return null;
        return RowOf(record, DataContainer.Instance.leaderboardConfigHolder.GetCurrentLeaderboard, record.Rank == own?.Rank,
            DataContainer.Instance.trophyHolder.GetCurrentTrophyBadge((int)record.Score),
            record.MatchWins is { } won ? $"{won} WON, {record.WinStreak ?? 0} IN A ROW" : "");
    }

    /// <summary>Somebody in a table, with what his place brings there.</summary>
    public static RankItemData RowOf(LeaderboardRecord record, Leaderboard? board, bool isMine, string rank = "", string note = "")
    {
        var prize = board?.RankRewards.GetValueOrDefault($"{record.Rank}")?.Rewards;
        return new RankItemData((int)record.Rank, record.Username ?? "", record.AcademyLevel, record.TeamBadge, Amount("gems"),
            Amount("coins"), (int)record.Score, isMine, rank)
        {
            UserId = record.UserId, Face = FaceOf(record.MatchCharacters.FirstOrDefault(), isMine), Note = note, Reward = prize?.FirstOrDefault(static each => each.Type is not ("gems" or "coins")),
        };

        int Amount(string type) => prize?.FirstOrDefault(each => each.Type == type)?.Unit ?? 0;
    }

    /// <summary>The captain of a side in a table: blue are we, red the others.</summary>
    public static string FaceOf(string? captain, bool isMine) => isMine ? $"face_{MeetingPicture.Captain}"
        : DataContainer.Instance.allCharactersDataHolderObj.GetCharacterById(captain ?? "") is { } legend ? Portrait.Of(legend.mCharacterId, false) : "";

    /// <summary>How many more cards kits hold for players of a league, in percent.</summary>
    public float ExtraPercentageOfCards(Leagues league) => TierOf(league)?.LeagueRewards.FirstOrDefault()?.PassiveReward?.ExtraPercentage ?? 0;

    public Division TopDivisionOf(Leagues league) => (Division)(TierOf(league)?.LeagueRewards.Count ?? 5);

    /// <summary>What the first of its best division wins.</summary>
    public (int Gems, string Kit) BestPrizeOf(Leagues league)
    {
        var prize = TierOf(league)?.LeagueRewards.MaxBy(static rewards => rewards.Division)?.RankRewards.GetValueOrDefault("1")?.Rewards;
        return (prize?.FirstOrDefault(static each => each.Type == "gems")?.Unit ?? 0, prize?.FirstOrDefault(static each => each.Type == "chest")?.ImgUrl ?? "");
    }

    private TierDivisionConfig? TierOf(Leagues league) => League?.TierDivision.FirstOrDefault(tier => tier.TierNo == (int)league);

    private RewardDataLeagueAndLeaderboard? RewardOf(UserLeagueRecord own, int rank)
    {
        var prizes = TierOf((Leagues)own.LeagueTier)?.LeagueRewards.FirstOrDefault(rewards => rewards.Division == own.LeagueDivision)?.RankRewards;
        if (prizes is null || KeyOf(prizes.Keys, rank) is not { } key) return null;
        var prize = prizes[key].Rewards;
        var kit = prize.FirstOrDefault(static each => each.Type == "chest");
        return new RewardDataLeagueAndLeaderboard(Amount("gems"), Amount("coins"), kit?.ImgUrl ?? "", kit?.DisplayName ?? "", kit?.Id ?? "");

        int Amount(string type) => prize.FirstOrDefault(each => each.Type == type)?.Unit ?? 0;
    }

    /// <summary>A place has its own key, or lies between the two ends of one: 4_10.</summary>
    public static string? KeyOf(IEnumerable<string> keys, int rank)
    {
        var all = keys.ToArray();
        return Array.Find(all, key => key == rank.ToString()) ?? Array.Find(all, key => key.Split('_') is [var low, var high, ..]
            && int.TryParse(low, out var from) && int.TryParse(high, out var to) && from <= rank && rank <= to);
    }

    private void SendPushNotification()
    {
        var left = GetTimeRemainingToNextLeague();
        if (left > TimeSpan.Zero)
            PushNotificationManager.Instance.ScheduleNotification(NotificationType.League,
                "Weekly league has ended! Tap to view your standing!", TimeUtils.GetTime() + left, "League");
    }

    private static Action<ApiResponseException> Report(string what) => error => Log.Warn(what + error.Message);
}
