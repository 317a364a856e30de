using Api;
using Google.Protobuf;
using Quorvale.Analytics;
using Quorvale.Engine;
using Window = Quorvale.UIController.UIWindowName;

namespace Quorvale;

// Where a player goes, and what he does there.
public static partial class AnalyticsDetail
{
    /// <summary>A window has come to the front, or was closed.</summary>
    public static void ScreenSeen(string window, bool isEntered)
    {
        if (!Enum.TryParse<Window>(window, out var name)) return;
        var (came, left) = isEntered ? (Now, "-1") : ("-1", Now);
        switch (name)
        {
            case Window.UIProfile:
                new player_profile { profile_visit = came, profile_scr_leave = left, team_badge_id = Me.userBadgeId }.SendEvent(SubEventNames.profile_main);
                break;
            case Window.TrophyRoadWindow: new trophy_road { trophy_visit = came, trophy_scr_leave = left }.SendEvent(SubEventNames.trophy_main); break;
            case Window.UIInbox: new user_inbox { inbox_visit = came, inbox_scr_leave = left }.SendEvent(SubEventNames.inbox_main); break;
            case Window.MissionWindow: new mission { mission_visit = came, mission_scr_leave = left }.SendEvent(SubEventNames.mission_visit); break;
            case Window.DailyRewardsWindow when isEntered && TimeUtils.DailyRewardHasClaim():
                new daily_reward { rewards_unlock = 1, reward_id = DataContainer.Instance.dailyRewardHolder.Next?.RewardItem ?? "-1",
                    day = TimeUtils.GetCurrentDay() + 1 }.SendEvent(SubEventNames.daily_rewards);
                break;
            case Window.CustomizationWindow: new Analytics.inventory().SendEvent(isEntered ? SubEventNames.inventory_enter : SubEventNames.go_to_lobby); break;
            case Window.LeagueRankingControllerWindow when isEntered:
                new Analytics.leaderboard
                {
                    lb_id = DataContainer.Instance.leaderboardConfigHolder.GetCurrentLeaderboard?.LeaderboardId ?? "-1", ld_view_time = came,
                    lb_type = "league",
                }.SendEvent(SubEventNames.leaderboard_main);
                break;
        }
    }

    /// <summary>A squad has another name than before.</summary>
    public static void ProfileNameChange() => new player_profile { team_name_change = 1 }.SendEvent(SubEventNames.profile_main);

    /// <summary>A squad's badge was bought.</summary>
    public static void ProfileBadgeChange(string badgeId) => new player_profile { team_badge_id = badgeId }.SendEvent(SubEventNames.profile_main);

    /// <param name="hasRisen">A new level has led there.</param>
    public static void AcademyVisit(bool hasRisen) =>
        new academy_information { academy_visit = Now, academy_lvl = Me.AcademyLevel, reward_claim = hasRisen ? 1 : 0, academy_info = 0,
            academy_stats = 0 }.SendEvent(SubEventNames.academy_main);

    /// <summary>The backend has said yes to something that the player did. What it gives is told by the purse.</summary>
    public static void Done(Route what, IMessage? said)
    {
        if (said is AddFriendsRequest { Usernames.Count: > 0 }) new friend_system { friend_req_sent = 1 }.SendEvent(SubEventNames.invite_sent);
        else if (what == Routes.SendGift) GiftSent();
        else if (what == Routes.GetSpinWheelRewards) new spin_wheel { spin_rewards = 1 }.SendEvent(SubEventNames.consume_spin_token);
        else if (what == Routes.EnterEvent) InEvent(new events { enter_event = "1" }, SubEventNames.event_enter);
        else if (what == Routes.ClaimRewardAPI) InEvent(new events { reward_claim = 1 }, SubEventNames.reward_claim);
    }

    /// <summary>A match of an event begins.</summary>
    public static void Event_PlayMatch() => InEvent(new events { play_match = 1 }, SubEventNames.play_match);

    /// <summary>One more entry into an event, after the last one was played out.</summary>
    /// <param name="played">Matches in all entries before.</param>
    public static void Event_RetryMatch(int count, int cost, int played) =>
        InEvent(new events { retry_event = 1, retry_count = count, retry_cost = cost, total_match_played = played }, SubEventNames.retry_match);

    /// <summary>The score of an event match stands in the table.</summary>
    /// <param name="best">The best score of each match of an entry.</param>
    public static void Event_MatchComplete(int place, int played, IReadOnlyList<int> best) => InEvent(new events
    {
        match_complete = 1, lb_rank = place, lb_total_score = best.Sum(), total_match_played = played, match1_score = Best(best, 0),
        match2_score = Best(best, 1), match3_score = Best(best, 2),
    }, SubEventNames.match_complete);

    private static int Best(IReadOnlyList<int> scores, int match) => scores.ElementAtOrDefault(match) is var runs and > 0 ? runs : -1;

    /// <summary>A mission has come nearer to its end, and the player was told.</summary>
    public static void MissionMoved(string mission, bool isDone) => new mission
    {
        mission_id = mission, is_mission_complete = isDone ? 1 : 0,
    }.SendEvent(SubEventNames.mission_main);

    /// <param name="earned">Points that it has brought.</param>
    /// <param name="isReached">They have brought him to a milestone.</param>
    public static void MissionClaimed(string mission, int earned, bool isReached) =>
        new mission { reward_claimed = 1, reward_type = 0, mission_id = mission, mission_earn_point = earned,
            reward_unlock = isReached ? 1 : 0 }.SendEvent(SubEventNames.mission_main);

    public static void MilestoneClaimed(string milestone, string reward) =>
        new mission { reward_claimed = 1, reward_type = 1, milestone_id = milestone, reward_id = milestone, is_milestone_complete = 1,
            reward_name = reward }.SendEvent(SubEventNames.mission_main);

    /// <summary>A station of the trophy road was claimed, by its own number and by what it gives first.</summary>
    public static void TrophyClaim(long trophies)
    {
        var station = DataContainer.Instance.trophyHolder.MilestoneList.Find(each => each.Trophy == trophies);
        new trophy_road { reward_claim = 1, reward_id = station?.Id ?? "-1",
            reward_name = station == null ? "-1" : GetRewardType(station) }.SendEvent(SubEventNames.trophy_main);
    }

    private static string GetRewardType(TrophiesMilestonesData station) =>
        station.BaseRewards is { } all && all.Currency.Concat(all.Inventory).Concat(all.ChestBox).Concat(all.OtherItems)
        .FirstOrDefault() is { } first ? first.Type
        : TrophyHolder.HasBadge(station) ? "TrophyBadge"
        : "-1";

    /// <summary>Somebody who does not play yet was asked to begin.</summary>
    public static void FriendInviteSent() => new friend_system { friend_req_sent = 2 }.SendEvent(SubEventNames.invite_sent);

    /// <summary>What the wheel has drawn. Money has no id, and is told by its amount.</summary>
    public static void SpinWheelRewards(Api.SpinWheelRewards prize) => new spin_wheel
    {
        spin_rewards = 1, rewards_type = prize.Type, rewards_value = prize.Id == "0" ? Text(prize.Unit) : prize.Id,
    }.SendEvent(SubEventNames.spin_rewards);

    /// <summary>A friend was asked to begin; who comes by this code brings a spin.</summary>
    public static void SpinWheelEarn(string code) => new spin_wheel { spin_token_id = code }.SendEvent(SubEventNames.earn_spin_token);

    public static void SurveyOpened() => new tea_survey { survey_click = 1 }.SendEvent(SubEventNames.survey_main);
    public static void SurveyCompleted() => new tea_survey { survey_completed = 1 }.SendEvent(SubEventNames.survey_main);

    /// <summary>The page of the best legends, from the first on.</summary>
    public static void MVPVisit(IEnumerable<string> legends) => new player_profile
    {
        mvp_visit = 1, mvp_top_legends_list = string.Concat(legends.Select(static name => name + ",")),
    }.SendEvent(SubEventNames.mvp_top_legends);

    public static void FriendRequestReceived(int requests) => new friend_system { friend_req_rcv = requests }.SendEvent(SubEventNames.invite_rcv);
    public static void GiftSent() => new friend_system { gift_sent = 1 }.SendEvent(SubEventNames.gift_sent);
    public static void GiftReceived(int gifts) => new friend_system { gift_rcv = gifts }.SendEvent(SubEventNames.gift_rcv);
    public static void ChallengeSent() => new friend_system { challenge_sent = 1 }.SendEvent(SubEventNames.challenge_sent);
    public static void ChallengeReceived() => new friend_system { challenge_rcv = 1 }.SendEvent(SubEventNames.challenge_rcv);
    public static void ChallengeAccept() => new friend_system { challenge_accept = 1 }.SendEvent(SubEventNames.challenge_accept);
    public static void FriendRequestAccepted() => new friend_system { friend_req_accept = 1 }.SendEvent(SubEventNames.invite_accept);
    public static void MatchLogVisit() => new friend_system { match_log_scr_visit = 1 }.SendEvent(SubEventNames.match_log_scr_visit);

    /// <summary>A legend came to play in an event.</summary>
    public static void Event_CharPurchase(string characterId, string characterName, int purchaseCost) =>
        InEvent(new events { char_purcahse = characterId, char_name = characterName, char_purcahse_cost = purchaseCost }, SubEventNames.char_purchase);

    /// <summary>The player leaves his squad: first that he does, then whom he leaves there.</summary>
    public static void SquadEntered() => InSquad(new squad_information { squad_visit = Now }, SubEventNames.squad_enter);

    public static void SquadLeft()
    {
        InSquad(new squad_information(), SubEventNames.squad_back);
        InSquad(new squad_information { outdoor_deck = InShort(Me.Deck.Outdoor), indoor_deck = InShort(Me.Deck.Indoor) }, SubEventNames.squad_back);
    }

    /// <summary>The first line-up, everybody with his level: a_3,b_5.</summary>
    private static string InShort(IEnumerable<DeckData> presets) =>
        string.Join(',', (presets.FirstOrDefault()?.Squad
            ?? []).Select(static id => $"{id}_{DataContainer.Instance.allCharactersDataHolderObj.GetCharacterById(id)?.level ?? 1}"));

    private static void InSquad(squad_information row, SubEventNames occasion)
    {
        (row.squad_tab, row.tour_no, row.user_trophy) =
            (Game.First<SquadWindow>(withInactive: true)?.m_currentTab ?? -1, Text(DataContainer.Instance.toursData.GetHighestUnlockedTour()), Me.Trophy);
        row.SendEvent(occasion);
    }

    /// <summary>A legend was raised by a level.</summary>
    /// <param name="cards">That he had before.</param>
    public static void Upgraded(CharacterFixedData legend, int cost, int cards) => InSquad(new squad_information
    {
        squad_type = 1, is_char_upgrade = 1, upgrade_char_id = legend.id, char_name = legend.mCharacterName,
        char_rairty = legend.characterRarity.ToString(), upgrade_cost = cost,
        coin_bal_before_upgrade = Me.Coins + cost, coin_bal_after_upgrade = Me.Coins, char_upgrade_lvl_before_upgrade = legend.level - 1,
        char_upgrade_lvl_after_upgrade = legend.level, char_card_before_upgrade = cards, char_card_after_upgrade = legend.units, upgrade_type = 1,
    }, SubEventNames.squad_main);

    /// <summary>A legend's page was opened from the squad.</summary>
    public static void LookedAt(CharacterFixedData legend)
    {
        var isReady = legend.IsUpgradable ? 1 : 0;
        InSquad(new squad_information { squad_type = isReady, upgrade_char_id = legend.id, is_char_upgrade = isReady == 1 ? 1 : -1 }, SubEventNames.squad_main);
    }

    /// <summary>Somebody was to leave his place, and stayed.</summary>
    public static void SwapCancelled(string who) =>
        InSquad(new squad_information { squad_type = 3, char_id1 = who, swap_complete = 0 }, SubEventNames.squad_main);

    /// <summary>One legend took another's place.</summary>
    public static void Swapped(string came, string went) =>
        InSquad(new squad_information { squad_type = 3, char_id1 = came, char_id2 = went, swap_complete = 1 }, SubEventNames.squad_main);

    /// <summary>How a comparison ended: nobody was chosen, somebody was, or both changed places.</summary>
    public enum Comparison { Alone, Seen, Swapped }

    /// <summary>Two legends were compared.</summary>
    public static void Compared(string one, string? other, Comparison end, DateTimeOffset since) => InSquad(new squad_information
    {
        squad_type = 2, char_id1 = one, char_id2 = other ?? "-1", compare = (int)end, comapre_start_timestamp = TimeText(since), comapre_end_timestamp = Now,
        compare_total_duration = Text((int)(Quorvale.Engine.Time.UtcNow - since).TotalMilliseconds),
    }, SubEventNames.squad_main);

    /// <summary>Something of the wardrobe was bought.</summary>
    /// <param name="cost">With its money: 100_gems.</param>
    public static void ItemBought(ModelMeshType part, string id, string cost) =>
        new Analytics.inventory { inventory_item = PageOf(part), item_type = CodeOf(part), item_id = id, item_cost = cost }.SendEvent(SubEventNames.item_buy);

    /// <summary>Something was put into a slot.</summary>
    public static void ItemChosen(ModelMeshType part, string id) =>
        new Analytics.inventory { inventory_item = PageOf(part), item_type = CodeOf(part), item_id = id,
            item_save_decline = 1 }.SendEvent(SubEventNames.gear_save_decline);

    /// <summary>Clothes or gear that were chosen are worn from now on.</summary>
    public static void LookSaved(IReadOnlyCollection<(ModelMeshType Part, string Id)> all) => new Analytics.inventory
    {
        inventory_item = PageOf(all.First().Part),
        item_type = string.Join(',', all.Select(static each => CodeOf(each.Part)).Where(static code => code != "")),
        item_id = string.Concat(all.Select(static each => each.Id + ",")), item_save_decline = 1,
    }.SendEvent(SubEventNames.gear_save_decline);

    /// <summary>They are not.</summary>
    public static void LookDeclined(bool isGear) => new Analytics.inventory
    {
        inventory_item = isGear ? 3 : 1, item_id = "", item_save_decline = 2,
    }.SendEvent(SubEventNames.gear_save_decline);

    /// <summary>Clothes, taunts, gear, emojis.</summary>
    private static int PageOf(ModelMeshType part) => part switch
    {
        ModelMeshType.eBat or ModelMeshType.eBall => 3, ModelMeshType.eBattingTaunt or ModelMeshType.eBowlingTaunt => 2, ModelMeshType.eEmojis => 4, _ => 1,
    };

    private static string CodeOf(ModelMeshType part) => part switch
    {
        ModelMeshType.eHair => "1", ModelMeshType.eUpperbody => "2", ModelMeshType.eLowerbody => "3", ModelMeshType.eFeet => "4",
        ModelMeshType.eBat => "5", ModelMeshType.eBall => "6",
        ModelMeshType.eBattingTaunt => "7", ModelMeshType.eBowlingTaunt => "8", ModelMeshType.eEmojis => "9", ModelMeshType.eAccessories => "10", _ => "",
    };

    private static void InEvent(events row, SubEventNames occasion)
    {
        var tour = DataContainer.Instance.toursData.GetHighestUnlockedTour();
        (row.tour_no, row.tour_name) = (Text(tour + 1), DataContainer.Instance.toursData.ToursDataList[tour].tourName);
        row.SendEvent(occasion);
    }
}
