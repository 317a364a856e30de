/*
 * Holds the table of requests as static Route objects, tying an HTTP method and path to a login,
 * its query keys and the message types that travel. Whoever asks picks a field, lets Route.Address
 * fill the path and query from values in declared order, and reads the answer with the route's
 * Replies parser. The fields are filled from top to bottom when the class is first used, and All,
 * which gathers them by reflection, relies on standing last. Route.OnlyReads in turn names two of
 * these fields, so the two classes must be changed together. The constants beside them are
 * addresses, status numbers and names that are not Route objects.
 */
using Google.Protobuf.WellKnownTypes;

namespace Api;

/// <summary>
/// Every request that the backend answers. Game and backend share this table, so neither can know a route that the
/// other doesn't. A route that answers with nothing has the reply <see cref="Empty"/>.
/// </summary>
public static class Routes
{
    /// <summary>Where a game tells how it is played, and where its owner reads it.</summary>
    public const string AddFigures = "/telemetry/v1.0/events/add/", FiguresPage = "/telemetry/";

    /// <summary>Where whoever runs a backend changes what is in it.</summary>
    public const string OwnersPage = "/owner/";

    /// <summary>Tells whoever has a code whether his account is gone.</summary>
    public const string DeletionPage = "/deleted";

    /// <summary>The match channel for games whose net lets no datagrams through.</summary>
    public const string MatchLine = "/ws";

    /// <summary>Refuses a device into which somebody came with a password that was changed elsewhere.</summary>
    public const int PasswordIsNew = 412;

    /// <summary>The backend's number for a disk that takes nothing more.</summary>
    public const int DiskIsFull = 503;

    /// <summary>The backend's own word on the line to friends: "Title" and "Text". No player can send it.</summary>
    public const string Notice = "NOTICE";

    /// <summary>The player's record has come as far as "Revision", by what he did on another device or while this one had no line.</summary>
    public const string TeamChanged = "TEAM_CHANGED";

    /// <summary>Holds a request's number. The same number again gets the answer that was given, and changes nothing more.</summary>
    public const string NumberHeader = "Idempotency-Key";

    // Whatever a route has answered under a number, for whoever did not hear it; never asked for the first time by this
    public static readonly Route<GivenAnswerReply> GetGivenAnswer = new("GET", "/v1/global/given_answer", "number");

    // Login and session
    public static readonly Route<AuthenticateDeviceRequest, Session> AuthenticateDevice = new("POST", "/v1/authenticate/device", Login.ServerKey);
    /// <summary>
    /// Takes the same message as the device and Facebook logins, so the path alone tells the three
    /// apart. A field added to AuthenticateDeviceRequest for one of them shows up in the other two.
    /// </summary>
    public static readonly Route<AuthenticateDeviceRequest, Session> AuthenticateGoogle = new("POST", "/v1/authenticate/google", Login.ServerKey);
    public static readonly Route<AuthenticateDeviceRequest, Session> AuthenticateFacebook = new("POST", "/v1/authenticate/facebook", Login.ServerKey);
    /// <summary>
    /// Shares its request message with SendLoginCode below, but only this one answers with a
    /// Session. The other has the reply Empty, so nothing can be read from it beyond whether the
    /// request went through.
    /// </summary>
    public static readonly Route<AuthenticateEmailRequest, Session> AuthenticateEmail = new("POST", "/v1/authenticate/email", Login.ServerKey);
    public static readonly Route<AuthenticateEmailRequest, Empty> SendLoginCode = new("POST", "/v1/authenticate/email/code", Login.ServerKey);
    /// <summary>
    /// Asks with the server key, because Login.Player would demand the very auth token that this
    /// request is there to replace.
    /// </summary>
    public static readonly Route<SessionRefreshRequest, Session> SessionRefresh = new("POST", "/v1/session/refresh", Login.ServerKey);
    /// <summary>
    /// No login is given, so the constructor's default, Login.Player, holds: whoever logs out must
    /// still send the auth token of a session. Drop the token only after this has been asked.
    /// </summary>
    public static readonly Route<SessionLogoutRequest, Empty> SessionLogout = new("POST", "/v1/session/logout");
    public static readonly Route<GetInviteCodeRequest, GetInviteCodeReply> GetInviteCode = new("POST", "/v1/session/get_invite_code");
    /// <summary>
    /// The device that is to be bound asks with the server key and so needs no session of its own,
    /// whereas GetInviteCode is asked with a player's token.
    /// </summary>
    public static readonly Route<BindDeviceWithInviteCodeRequest, BindDeviceWithInviteCodeReply> BindDeviceWithInviteCode =
        new("POST", "/v1/session/bind_device_with_invite_code", Login.ServerKey);

    // Account and profile
    public static readonly Route<GetUniqueIdReply> GetUniqueId = new("GET", "/v1/global/unique_id");
    /// <summary>
    /// A Login as third argument picks the constructor that takes one. A text in that place would
    /// be read as a query key, and the login would then be Login.Player. Anyone is needed here for
    /// the time to be had without a session.
    /// </summary>
    public static readonly Route<GetTimeReply> GetTime = new("GET", "/v1/global/get_time", Login.Anyone);
    /// <summary>
    /// Values for Address go by position, not by name: Address("u1", null) fills "uid", leaves out
    /// "o_p_v" and gives "/v1/user/get_player_details?uid=u1&amp;". The "&amp;" at the end comes
    /// whenever at least one query value was written.
    /// </summary>
    public static readonly Route<GetPlayerDetailsReply> GetPlayerDetails = new("GET", "/v1/user/get_player_details", "uid", "o_p_v");
    public static readonly Route<GetPlayerPropertiesRequest, GetPlayerPropertiesReply> GetPlayerProperties = new("POST", "/v1/user/get_player_properties");
    public static readonly Route<SetPlayerDetailsRequest, SetPlayerDetailsReply> SetPlayerDetails = new("POST", "/v1/user/set_player_details");
    public static readonly Route<UpdateUserNameRequest, UpdateUserNameReply> SetUsername = new("POST", "/v1/user/set_username");
    public static readonly Route<UpdatePlayerTypeRequest, UpdatePlayerTypeReply> UpdatePlayerType = new("POST", "/v1/user/update/player_type");
    public static readonly Route<UpdateFtueRequest, UpdateFtueReply> UpdateFtue = new("POST", "/v1/ftue/update_ftue");
    public static readonly Route<UpdateSquadFtueRequest, UpdateSquadFtueReply> UpdateSquadFtue = new("POST", "/v1/ftue/update_squad_ftue");
    public static readonly Route<DeleteUserRequest, DeleteUserReply> DeleteUser = new("POST", "/v1/user/delete_requested_user");
    /// <summary>
    /// Asked with the owner's key, which no game has. A player who wants his own account gone goes
    /// through DeleteUser, with his session's token.
    /// </summary>
    public static readonly Route<UserDeletionRequest, UserDeletionResponse> UserDeletionCallback = new("POST", "/v1/user/deletion_request", Login.Owner);
    public static readonly Route<RegisterFcmRequest, RegisterFcmResponse> RegisterFcm = new("POST", "/v1/fcm/token");
    public static readonly Route<ServerHealthCheckReply> ServerHealthCheck = new("GET", "/v1/server/health/check");

    // Static data
    public static readonly Route<GetStaticVersionReply2> GetStaticVersion2 = new("GET", "/v2/global/get_remote_config");
    /// <summary>
    /// Differs from GetStaticVersion2 in the version at the head of the path and in the reply
    /// message. The two must be changed as a pair, since a reply parsed with the other route's
    /// message would not have the fields that are expected.
    /// </summary>
    public static readonly Route<GetStaticVersionReply> GetStaticVersion = new("GET", "/v1/global/get_remote_config");
    public static readonly Route<GetGameConfigDataReply> GetConfig = new("GET", "/v1/config/get_config");
    /// <summary>
    /// Writing needs the owner's key, while GetConfig above is open to a player with a session.
    /// </summary>
    public static readonly Route<UpdateGameConfigRequest, UpdateGameConfigReply> UpdateGameConfig = new("POST", "/v1/config/update_game_config", Login.Owner);
    public static readonly Route<GetGlobalMetaReply> GetGlobalMeta = new("GET", "/v1/get_global_meta", "type");
    public static readonly Route<GetAttributesReply> GetAttributes = new("GET", "/v1/attributes/get_attributes");
    public static readonly Route<GetCharAttributesReply> GetCharAttributes = new("GET", "/v1/attributes/get_char_attributes");
    public static readonly Route<GetGearAttributesReply> GetGearAttributes = new("GET", "/v1/attributes/get_gear_attributes");
    /// <summary>
    /// What is wanted stands in the body, hence POST. OnlyReads goes by the method, so it is false
    /// here and for the other "get" routes that are sent as POST: code that relies on it must treat
    /// them like requests that change something.
    /// </summary>
    public static readonly Route<GetRaritiesRequest, GetRaritiesReply> GetRarities = new("POST", "/v1/rarity/get_rarities");
    public static readonly Route<GetRaritiesRequest, GetRaritiesReply> GetCharRarities = new("POST", "/v1/rarity/get_char_rarities");
    public static readonly Route<GetCharacterRequest, GetCharacterReply> GetCharacters = new("POST", "/v1/character/get_characters");
    public static readonly Route<BowlingClassVariationReply> GetBowlerClassVariationData = new("GET", "/v1/character/bowler/variation_data");
    public static readonly Route<TourWiseData> GetSkillSystemConfig = new("GET", "/v1/match/get_skill_system_config");
    public static readonly Route<GetCharacterStatsThresholdReply> GetCharacterStatsThreshold = new("GET", "/v1/match/char_stats_threshold");
    public static readonly Route<GetCostumeTauntGearDataRequest, GlobalInventoryCostumeTauntGearReply> GetCostumeTauntGearGlobalData =
        new("POST", "/v1/inventory/item/global/get_cos_taunt_gear");
    /// <summary>
    /// To give a later key, the values before it must be given too, as null if they are not wanted:
    /// Address("u1", null, 20) gives "?user_id=u1&amp;limit=20&amp;" behind the path. Values
    /// missing at the end, here "page", are simply not sent.
    /// </summary>
    public static readonly Route<InventoryBundleItemReply> GetInventoryBundleItems =
        new("GET", "/v1/inventory/bundle/items", "user_id", "parameters", "limit", "page");

    // Friends
    public static readonly Route<FriendList> ListFriends = new("GET", "/v1/friend/list", "limit", "state", "next_page_cursor");
    public static readonly Route<FriendList> InGameSuggestFriends = new("GET", "/v1/friend/suggest/list", "limit", "state", "next_page_cursor");
    public static readonly Route<AddFriendsRequest, Empty> AddFriends = new("POST", "/v1/friend/add");
    /// <summary>
    /// Has no body, so lists travel in the address with their key repeated: Address(new[] { "a",
    /// "b" }, null) gives "/v1/friend?ids=a&amp;ids=b&amp;". An empty list writes nothing, just as
    /// null does.
    /// </summary>
    public static readonly Route<Empty> DeleteFriends = new("DELETE", "/v1/friend", "ids", "usernames");
    public static readonly Route<BlockFriendsRequest, Empty> BlockFriends = new("POST", "/v1/friend/block");
    public static readonly Route<AddFriendsRequest, Empty> AddSuggestedFriends = new("POST", "/v1/friend/suggest/add");

    // Referrals and private rooms
    public static readonly Route<FriendReferralInviteRequest, FriendReferralInviteReply> GenerateFriendInviteCode = new("POST", "/v1/friend/referral/invite");
    public static readonly Route<FriendAcceptRequest, FriendAcceptReply> AcceptFriendInviteCode = new("POST", "/v1/friend/accept/referral/invite");
    /// <summary>
    /// Easily mixed up with GenerateFriendInviteCode: this one and the two below work on rooms
    /// under "community", with messages of their own, while the two above work on referrals.
    /// </summary>
    public static readonly Route<CustomRoomRequest, CustomRoomReply> GenerateInviteCode = new("POST", "/v1/friend/community/invite");
    public static readonly Route<AcceptRoomRequest, AcceptRoomReply> AcceptInviteCode = new("POST", "/v1/friend/community/add");
    public static readonly Route<RemoveRoomRequest, RemoveRoomReply> RemoveInviteCode = new("POST", "/v1/friend/community/remove");

    // Gifts
    public static readonly Route<GiftDataReply> GetGiftConfig = new("GET", "/v1/gift/get_gift_config");
    public static readonly Route<GetGiftsReply> GetGifts = new("GET", "/v1/gift/get_gifts");
    public static readonly Route<SendGiftRequest, GiftRequestReply> SendGift = new("POST", "/v1/gift/request");
    /// <summary>
    /// The reward lies inside the reply and is reached through IBringsReward.Reward. It may be
    /// null, so check it before use.
    /// </summary>
    public static readonly Route<AcceptRequest, AcceptGiftReply> AcceptGift = new("POST", "/v1/gift/accept");
    public static readonly Route<AcceptAndReturnRequest, AcceptReturnGiftReply> AcceptAndReturnGift = new("POST", "/v1/gift/accept_and_return_gift");

    // Leagues
    public static readonly Route<UserLeagueRecordsRequest, UserLeagueRecordsReply> ListUserLeagueRecords = new("POST", "/v1/league/user_league");
    /// <summary>
    /// Request and reply are the same messages as in ListUserLeagueRecords; only the path says that
    /// the last league is meant.
    /// </summary>
    public static readonly Route<UserLeagueRecordsRequest, UserLeagueRecordsReply> ListLastUserLeagueRecords = new("POST", "/v1/league/user_last_league");
    public static readonly Route<GetLeagueListRequest, GetLeagueListReply> ListLeague = new("POST", "/v1/league/list");
    public static readonly Route<JoinLeagueRequest, JoinLeagueReply> JoinLeague = new("POST", "/v1/league/join_league");
    public static readonly Route<GetPlayerLeagueRankReply> GetPlayerLeagueRank = new("GET", "/v1/league/get_rank", "user_id");
    public static readonly Route<LeaderboardRecord> GetLeagueUserRank = new("GET", "/v1/league/user/rank");
    public static readonly Route<UserLeagueScoreRequest, UserLeagueScoreReply> UpdateUserLeagueScore = new("POST", "/v1/league/update_score");
    /// <summary>
    /// Gives a prize although it is a GET, which is why Route.OnlyReads names this field. That
    /// comparison is by reference: a second Route object with the same path would count as a mere
    /// question. A further GET that gives something must be named there as well.
    /// </summary>
    public static readonly Route<GlobalRewardsResp> ClaimLeagueRewards = new("GET", "/v1/league/claim_rewards");
    public static readonly Route<League, Empty> CreateLeague = new("POST", "/v1/league/create", Login.Owner);
    public static readonly Route<UserLeagueSpecificRequest, UserLeagueSpecificReply> AddPlayerToSpecificLeague =
        new("POST", "/v1/league/specific_league", Login.Owner);

    // Leaderboards
    public static readonly Route<GetLeaderboardListRequest, GetLeaderboardListReply> ListLeaderBoard = new("POST", "/v1/leaderboard/list");
    /// <summary>
    /// Address("lb1", new[] { "a", "b" }, 10) gives
    /// "/v1/leaderboard/records?leaderboard_id=lb1&amp;user_ids=a&amp;user_ids=b&amp;limit=10&amp;".
    /// The order of the keys here is the order callers count on; moving one would put their values
    /// under the wrong key without any error.
    /// </summary>
    public static readonly Route<LeaderboardRecordList> ListLeaderboardRecords =
        new("GET", "/v1/leaderboard/records", "leaderboard_id", "user_ids", "limit", "cursor", "expiry", "lb_type");
    /// <summary>
    /// Both values belong to the path and are required: Address("lb1", "u1") gives
    /// "/v1/leaderboard/records/lb1/user/u1". A missing or null one throws an ArgumentException,
    /// and so does a third value, as there is no query key to take it.
    /// </summary>
    public static readonly Route<LeaderboardRecordList> ListLeaderboardRecordsAroundOwner = new("GET", "/v1/leaderboard/records/{leaderboardId}/user/{userId}");
    public static readonly Route<LeaderboardRecord> GetLeaderboardUserRank = new("GET", "/v1/leaderboard/user/rank", "leaderboard_id");
    /// <summary>
    /// ClaimRewardReply is also the answer of ClaimRewards and ClaimTourRewards, so a change to
    /// that message touches all three. It is itself an IReward, with its TeamBadge list standing in
    /// for TeamBadges.
    /// </summary>
    public static readonly Route<ClaimLeaderboardRewardRequest, ClaimRewardReply> LeaderboardClaimRewards =
        new("POST", "/v1/leaderboard/rewards/claim/reward_id");
    /// <summary>
    /// The field has the name of its request message. Inside the angle brackets only a type can
    /// stand, so the message is meant there; Routes.AddLeaderboardRecord is the route.
    /// </summary>
    public static readonly Route<AddLeaderboardRecord, Empty> AddLeaderboardRecord = new("POST", "/v1/leaderboard/add/score", Login.Owner);
    public static readonly Route<Leaderboard, Empty> CreateLeaderBoard = new("POST", "/v1/leaderboard/create", Login.Owner);
    /// <summary>
    /// Here the login comes first and the query key after it. Without Login.Owner the line would
    /// still compile, but would let a player's token through.
    /// </summary>
    public static readonly Route<Empty> DeleteLeaderboardRecord = new("DELETE", "/v1/leaderboard", Login.Owner, "id");

    // Seasons: one is the time of a leaderboard from prize to prize
    public static readonly Route<GetLeaderboardListRequest, GetLeaderboardListReply> ListSeason = new("POST", "/v1/season/list");
    /// <summary>
    /// The first key is "s_leaderboard_id", while GetSeasonUserRank sends "leaderboard_id". Keys go
    /// into the address as they are written, so one cannot be taken for the other.
    /// </summary>
    public static readonly Route<LeaderboardRecordList> ListSeasonRecords =
        new("GET", "/v1/season/records", "s_leaderboard_id", "user_ids", "limit", "cursor", "expiry", "lb_type");
    public static readonly Route<LeaderboardRecordList> ListSeasonRecordsAroundOwner = new("GET", "/v1/season/records/{leaderboardId}/user/{userId}");
    public static readonly Route<LeaderboardRecord> GetSeasonUserRank = new("GET", "/v1/season/user/rank", "leaderboard_id");
    public static readonly Route<AddSeasonLeaderboardRecord, Empty> AddSeasonRecord = new("POST", "/v1/season/add/score", Login.Owner);
    public static readonly Route<Season, Empty> CreateSeason = new("POST", "/v1/season/create", Login.Owner);
    public static readonly Route<Empty> DeleteSeasonRecord = new("DELETE", "/v1/season", Login.Owner, "id");

    // Shop
    public static readonly Route<PurchaseItemRequest, PurchaseItemReply> PurchaseItems = new("POST", "/v1/item/purchase");
    public static readonly Route<ListMarketActiveStore> ListLMarketActiveStoreRecords = new("GET", "/v1/active/market/store");
    public static readonly Route<ListMarketPacks> ListMarketPacksRecords = new("GET", "/v1/market/packs/records", "limit", "cursor", "tour_tag");
    /// <summary>
    /// Address(50, null, "s1") gives "/v1/market?limit=50&amp;store_id=s1&amp;": null skips
    /// "cursor", and the four keys behind "store_id" are left out because no values are left for
    /// them.
    /// </summary>
    public static readonly Route<MarketRecordList> ListMarketSlotRecords =
        new("GET", "/v1/market", "limit", "cursor", "store_id", "slot_id", "player_tag", "g_d_d", "tour_tag");
    public static readonly Route<GetOfferSystemReply> GetOffers = new("GET", "/v1/offer/get_offers", "version", "tour_tag");
    /// <summary>
    /// The answer is itself the reward, whereas PurchaseItems has one inside its reply. Code that
    /// reads IBringsReward.Reward handles both, since an IReward returns itself there.
    /// </summary>
    public static readonly Route<MarketPurchaseItemRequest, GlobalRewardsResp> PurchaseMarketItems = new("POST", "/v1/market/purchase");
    public static readonly Route<PaymentNotificationRequest, PaymentNotificationResponse> PaymentCallback = new("POST", "/notify/event", Login.Owner);

    // Inbox and notices
    public static readonly Route<ListInboxMessages> ListInboxMessages = new("GET", "/v1/inbox/list", "limit", "next_page_cursor", "msg_type", "state");
    public static readonly Route<ClaimInboxRewardsRequest, GlobalRewardsResp> ClaimInboxRewards = new("POST", "/v1/inbox/claim");
    /// <summary>
    /// Sends the same message as ClaimInboxRewards but is answered with Empty, so what the code
    /// brings cannot be read from this reply.
    /// </summary>
    public static readonly Route<ClaimInboxRewardsRequest, Empty> RedeemCode = new("POST", "/v1/inbox/redeem");
    public static readonly Route<Empty> DeleteInboxMessages = new("DELETE", "/v1/inbox", "ids");
    /// <summary>
    /// Shares the path "/v1/inbox" with DeleteInboxMessages and differs from it by its method
    /// alone. Whoever looks up a route must therefore compare method and path, not the path by
    /// itself.
    /// </summary>
    public static readonly Route<ReadInboxRequest, ReadInboxResponse> ReadInboxMessages = new("PUT", "/v1/inbox");
    public static readonly Route<InboxSendMessageRequest, Empty> AddInboxMessages = new("POST", "/v1/inbox/send", Login.Owner);
    /// <summary>
    /// Same message as AddInboxMessages; the path decides whether it is the bulk request.
    /// </summary>
    public static readonly Route<InboxSendMessageRequest, Empty> AddBulkInboxMessages = new("POST", "/v1/inbox/send/bulk", Login.Owner);
    public static readonly Route<SaveFcmCustomMessageRequest, SaveFcmCustomMessageResponse> StoreCustomMessage =
        new("POST", "/v1/fcm/custom-message", Login.Owner);
    public static readonly Route<SendPushNotificationRequest, SendPushNotificationResponse> SendPushNotification = new("POST", "/v1/fcm/send", Login.Owner);

    // Squad, items, legends
    public static readonly Route<WildCardRequest, WildCardReply> UseWildCard = new("POST", "/v1/user/use_wild_cards");
    /// <summary>
    /// The deck itself is the body, with no request message around it, so a change to Deck changes
    /// what is sent here.
    /// </summary>
    public static readonly Route<Deck, UpdateDeckReply> UpdateDeck = new("POST", "/v1/user/update_deck");
    public static readonly Route<UpdateDeckReply> UnlockDeck = new("GET", "/v1/user/unlock_deck", "type_of_deck");
    public static readonly Route<AddInventoryItemsRequest, GlobalRewardsResp> AddInventoryItems = new("POST", "/v1/user/inventory/add_items");
    public static readonly Route<GetCostumeTauntGearDataRequest, UserInventoryCostumeTauntGearReply> GetCostumeTauntGearUserData =
        new("POST", "/v1/inventory/item/user/get_cos_taunt_gear");
    public static readonly Route<ConsumableDataRequest, ConsumableDataReply> DeductUserConsumables = new("POST", "/v1/user/deduct_consumables");
    public static readonly Route<UpgradeCharacterRequest, UpgradeCharacterReply> UpgradeCharacter = new("POST", "/v1/character/upgrade_character");
    public static readonly Route<UpdateCheatRequest, UpdateCheatReply> UpdateCheat = new("POST", "/v1/admin/update_character_levels");

    // Events
    public static readonly Route<GetCurrentAndLastEndedEventsResponse> ListEvent = new("GET", "/v1/event/list", "status");
    public static readonly Route<LeaderboardRecordList> EventLeaderBoard = new("GET", "/v1/event/leaderboard", "player_id", "event_id");
    /// <summary>
    /// Same path and reply as EventLeaderBoard, but what is asked for stands in the body instead of
    /// the query. OnlyReads is true for that one and false for this one.
    /// </summary>
    public static readonly Route<EventLeaderBoardRequest, LeaderboardRecordList> EventLeaderBoard2 = new("POST", "/v1/event/leaderboard");
    public static readonly Route<PlayerEventEntryResponse> PlayerEventEntry = new("GET", "/v1/event/player_event_entry", "player_id", "event_id");
    public static readonly Route<EnterEventRequest, EnterEventResponse> EnterEvent = new("POST", "/v1/event/enter");
    public static readonly Route<PlayMatchRequest, PlayMatchResponse> PlayMatch = new("POST", "/v1/event/play_match");
    public static readonly Route<PurchaseCharacterRequest, PurchaseCharacterResponse> PurchaseCharacter = new("POST", "/v1/event/purchase_character");
    public static readonly Route<SetDCharacterStateRequest, SetCharacterStateResponse> SetCharacterState = new("POST", "/v1/event/set_character_state");
    public static readonly Route<ClaimEventRewardRequest, GlobalRewardsResp> ClaimRewardAPI = new("POST", "/v1/event/claim_event_reward");
    /// <summary>
    /// Takes the same request as ClaimRewardAPI, but its GenericResponse is not the
    /// GlobalRewardsResp that the claim returns.
    /// </summary>
    public static readonly Route<ClaimEventRewardRequest, GenericResponse> UpdateEventRewardState = new("POST", "/v1/event/update_event_reward_state");
    /// <summary>
    /// Values are escaped and written independently of the device's language: Address("a/b", 2)
    /// gives "/v1/event/team-bot/a%2Fb/2", so a slash in a value cannot add a step to the path.
    /// </summary>
    public static readonly Route<GetTeamBotDataResponse> GetEventTeamBot = new("GET", "/v1/event/team-bot/{tourId}/{matchAttempts}");
    public static readonly Route<CreateEventRequest, CreateEventResponse> CreateEvent = new("POST", "/v1/event/create", Login.Owner);
    public static readonly Route<AddBotsAndPlayRequest, GenericResponse> AddBotsAndPlay = new("POST", "/v1/event/add/users", Login.Owner);
    public static readonly Route<GenerateEventRewardsRequest, GenerateEventRewardsResponse> GenerateEventRewards =
        new("POST", "/v1/event/generate_rewards", Login.Owner);
    public static readonly Route<CreateTeamBotDataRequest, GenericResponse> CreateEventTeamBot = new("POST", "/v1/event/team-bot", Login.Owner);
    public static readonly Route<CreateTeamBotDataRequest, GenericResponse> UploadEventTeamBot = new("POST", "/v1/event/upload/team-bot/data", Login.Owner);
    public static readonly Route<UpdateTeamBotRequest, GenericResponse> UpdateEventTeamBot = new("POST", "/v1/event/team-bot/update", Login.Owner);

    // Kits and rewards
    public static readonly Route<GetChestRequest, GetChestReply> GetChests = new("POST", "/v1/chest/get_chests");
    public static readonly Route<StartChestSlotRequest, StartChestSlotReply> StartChestSlot = new("POST", "/v1/chest/start_chest_slot");
    public static readonly Route<OpenChestSlotRequest, GlobalRewardsResp> OpenChestSlot = new("POST", "/v1/chest/open_chest_slot");
    public static readonly Route<ClaimFreeChestRequest, ClaimFreeChestReply> ClaimFreeChest = new("POST", "/v1/chest/claim_free_chest");
    public static readonly Route<ClaimRewardRequest, ClaimRewardReply> ClaimRewards = new("POST", "/v1/user/claim_rewards");
    /// <summary>
    /// The reward lies inside this reply, unlike ClaimRewards above, whose reply is the reward.
    /// </summary>
    public static readonly Route<UpdateTourCoinClaimRequest, UpdateTourCoinClaimReply> UpdateTourCoinClaimStatus = new("POST", "/v1/user/tour_coin_claim");

    // Tours, academy, trophy road
    public static readonly Route<TourDetailsReply> GetTourDetails = new("GET", "/v1/tour/get_tour_details");
    public static readonly Route<ClaimTourRewardRequest, ClaimRewardReply> ClaimTourRewards = new("POST", "/v1/tour/claim/rewards");
    public static readonly Route<TourCompletionRewardRequest, GlobalRewardsResp> ClaimTourCompletionRewards = new("POST", "/v1/tour/complete_rewards");
    public static readonly Route<UpdateTourProfileRequest, UpdateTourProfileReply> UpdateTourProfile = new("POST", "/v1/tour/update_tour");
    public static readonly Route<GetAcademyReply> GetAcademyDetails = new("GET", "/v1/academy/get_academy_details");
    public static readonly Route<GetAcademyReply> GetAcademyMilestone = new("GET", "/v1/academy/get_academy_milestone");
    public static readonly Route<ClaimAcademyRewardRequest, ClaimAcademyRewardReply> ClaimAcademyRewards = new("POST", "/v1/academy/reward");
    public static readonly Route<GetTrophyDetailsRequest, TrophyObjects> GetTrophyProgression = new("POST", "/v1/trophy/get_trophy_progression_data");

    // Daily rewards, surveys, the spin wheel
    public static readonly Route<GetDailyRewardRequest, GetDailyRewardReply> GetDailyRewards = new("POST", "/v1/reward/get_daily_rewards");
    public static readonly Route<ClaimDailyRewardRequest, ClaimDailyRewardReply> ClaimDailyRewards = new("POST", "/v1/reward/claim_daily_rewards");
    public static readonly Route<SurveyAnswersRequest, Empty> AnswerSurvey = new("POST", "/v1/survey/answer");
    /// <summary>
    /// The platform is part of the path and cannot be left out: Address() throws an
    /// ArgumentException that names 'platform'.
    /// </summary>
    public static readonly Route<SurveyDetailsReply> GetSurveyDetails = new("GET", "/v1/survey/list/{platform}");
    public static readonly Route<ClaimSurveyRewardsRequest, ClaimSurveyRewardsReply> ClaimSurveyRewards = new("POST", "/v1/survey/reward");
    public static readonly Route<SpinWheelDataReply> GetSpinWheelData = new("GET", "/v1/user/spin_wheel_data");
    /// <summary>
    /// The other GET that gives a prize, and so the other field named in Route.OnlyReads. Anything
    /// that repeats or stores answers to mere questions must not do so with this one.
    /// </summary>
    public static readonly Route<ClaimSpinWheelRewardReply> GetSpinWheelRewards = new("GET", "/v1/user/spin_wheel_reward");

    // Matches against the computer, records of matches
    public static readonly Route<GetBotStadiumRequest, GetBotStadiumReply> GetStadiumForBot = new("POST", "/v1/user/get_bot_stadium");
    public static readonly Route<GetRandomBotRequest, GetRandomBotReply> GetRandomBot = new("POST", "/v1/user/get_random_bot");
    public static readonly Route<BotMatchSquadHistoryRequest, BotMatchSquadHistoryReply> UpdateBotLogData = new("POST", "/v1/user/match/discontinued");
    public static readonly Route<BotMatchEndRequest, BotMatchEndReply> GetBotRewards = new("POST", "/v1/user/bot_match_end");
    public static readonly Route<GetSkillScoreRequest, GetSkillScoreReply> GetSkillScore = new("POST", "/v1/user/get_skill_score");
    public static readonly Route<UpdateSkillScoreRequest, UpdateSkillScoreReply> UpdateSkillScore = new("POST", "/v1/user/set_skill_score");
    public static readonly Route<GetCharacterStatsReply> GetCharacterStats = new("GET", "/v1/match/char_stats", "user_id");
    public static readonly Route<UpdateCharacterStatsRequest, UpdateCharacterStatsReply> UpdateCharacterStats = new("POST", "/v1/match/update_char_stats");
    /// <summary>
    /// The cursor stands before the last key, so a first page of one log type needs a null for it:
    /// Address("u1", 20, null, "x") gives "?user_id=u1&amp;limit=20&amp;log_type=x&amp;" behind the
    /// path.
    /// </summary>
    public static readonly Route<MatchHistoryReply> GetMatchHistory = new("GET", "/v1/user/match_history", "user_id", "limit", "next_page_cursor", "log_type");
    public static readonly Route<BotConfigTourWiseReply> FetchBotConfigTourWise = new("GET", "/v1/bot/get_config");
    public static readonly Route<UpsertBotConfigTourWiseRequest, UpsertBotConfigTourWiseReply> UpdateBotConfigTourWise =
        new("POST", "/v1/bot/upsert_bot_config", Login.Owner);
    public static readonly Route<GetDynamicBowlingBotRequest, GetDynamicBowlingBotReply> GetBowlingBotData =
        new("POST", "/v1/bot/get_bowling_bot_data", Login.Owner);
    public static readonly Route<SetDynamicBowlingBotRequest, BotDataReply> SetDynamicBowlingBotData = new("POST", "/v1/bot/set_bowling_bot_data", Login.Owner);
    public static readonly Route<SetDynamicScoreRequest, BotDataReply> SetDynamicScoreData = new("POST", "/v1/bot/set_dynamic_bot_score", Login.Owner);
    public static readonly Route<SetPersonalisedScoreRequest, BotDataReply> SetPersonalisedScoreData =
        new("POST", "/v1/bot/set_personalised_bot_score", Login.Owner);
    /// <summary>
    /// Null leaves a key out, but 0 is sent: Address(3, 0, 100) gives
    /// "?stadium=3&amp;trophy_lower=0&amp;trophy_upper=100&amp;" behind the path. To name only the
    /// user, four nulls must come before his id.
    /// </summary>
    public static readonly Route<BotDataReply> DeleteDynamicBotData =
        new("DELETE", "/v1/bot/delete_bot_data", Login.Owner, "stadium", "trophy_lower", "trophy_upper", "score", "userid", "tour_id");
    public static readonly Route<Empty> UpdateBotNamesInRedis = new("GET", "/v1/bot/save_bot_names", Login.Owner);
    public static readonly Route<MatchEndTest, Empty> CallMatchEnd = new("POST", "/v1/match/endcall");

    // Missions
    public static readonly Route<ActiveMission> ListLActivenessMissionRecords = new("GET", "/v1/am/records", "limit", "cursor");
    public static readonly Route<AMMileStoneRecordList> ListLActivenessMissionMilestoneRecords = new("GET", "/v1/am/milestone/records", "limit", "cursor");
    /// <summary>
    /// Its reply calls two fields ChestKeys and Consumables; as an IReward they are read as Keys
    /// and Consumable. ClaimBattlePassRewards uses the same two messages under another path.
    /// </summary>
    public static readonly Route<ClaimActivenessRewardRequest, ClaimActivenessRewardReply> ClaimActivenessRewards = new("POST", "/v1/am/reward");
    public static readonly Route<MissionAccomplishments, Reply> MissionUpdate = new("POST", "/v1/user/mission_update");
    public static readonly Route<Empty> CreateMission = new("GET", "/v1/am/create", Login.Owner);

    // Battle pass and achievements: whoever runs a backend may have one; no screen shows them yet
    public static readonly Route<GetActiveBattlePassReply> GetActiveBattlePass = new("GET", "/v1/bp/active");
    public static readonly Route<CreateBattlePassConfigRequest, BattlePassConfigResponse> CreateBattlePass = new("POST", "/v1/bp/create", Login.Owner);
    public static readonly Route<UpdateBattlePassConfigRequest, BattlePassConfigResponse> UpdateBattlePass = new("POST", "/v1/bp/update", Login.Owner);
    public static readonly Route<BattlePassMission> ListLActiveBattlePassMissionRecords = new("GET", "/v1/bp/records", "limit", "cursor");
    public static readonly Route<AMMileStoneRecordList> ListLBattlePassMilestoneRecords = new("GET", "/v1/bp/milestone/records", "limit", "cursor");
    public static readonly Route<ClaimActivenessRewardRequest, ClaimActivenessRewardReply> ClaimBattlePassRewards = new("POST", "/v1/bp/reward");
    public static readonly Route<GetAchievementConfigDataRequest, AchievementDataReply> GetAchievementProgression =
        new("POST", "/v1/ach/get_ach_progression_data");
    public static readonly Route<AchievementUpdateRequest, AchievementUpdateReply> UpdateUserAchievement = new("POST", "/v1/ach/update");

    /// <summary>
    /// Must stay the last field. Static fields are filled in the order in which they are written,
    /// so a route declared below would still be null here, and OfType would drop it without a word.
    /// GetFields finds public fields only, so a private route would be missing too. The constants
    /// are found as well, but OfType passes them over because they are texts and numbers.
    /// Reflection promises no order, so nothing should depend on a route's place in this list.
    /// </summary>
    public static readonly IReadOnlyList<Route> All =
        [.. typeof(Routes).GetFields().Select(field => field.GetValue(null)).OfType<Route>()];
}
