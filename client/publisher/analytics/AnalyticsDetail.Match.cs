/*
 * Turns the steps of a match into rows for the backend, and keeps in MatchClock, a shared service,
 * what later rows need from earlier steps. Search time and toss are noted before the start;
 * MatchBegins sets the time, and the first OverBegins sends the start row. PerBallData sends two
 * rows for a ball. SendAnalyticsEventsMatchInfoMatchFinish builds result and summary, sends them
 * and keeps them for the result screen and the lobby. ResetData drops them, so it must come after
 * the last of these and before the next search.
 */
using ONDEX;
using Quorvale.Analytics;
using Quorvale.Engine;

namespace Quorvale;

// A match: how it began, each of its balls, and how it ended.
public static partial class AnalyticsDetail
{
    /// <summary>
    /// TrainingMatchData finds its columns by name, from ball_1_self up to this number, and the
    /// same for the opponent. The row type must have a field for each, or the lookup gives null and
    /// the call fails.
    /// </summary>
    private const int TableBalls = 20;

    /// <summary>Since when the running match runs, and what was chosen before it. It begins anew with each.</summary>
    private sealed class MatchClock
    {
        /// <summary>
        /// Stays at its default until ResetData or MatchBegins has run; Duration and the start time
        /// of the finish row then say -1.
        /// </summary>
        public DateTimeOffset Began;
        /// <summary>
        /// BatsFirst is filled with the start row and read again by the finish row. IsTold keeps
        /// the start row from going out with each over.
        /// </summary>
        public bool BatsFirst, IsTold;

        /// <summary>The player has left a friendly for real matches.</summary>
        public bool IsSkipped;

        /// <summary>
        /// The bowlers are written as WithLevel writes them, so that they can be compared as text;
        /// "-1" marks a place that is still free. Boosters is empty, not "-1", when none was
        /// chosen.
        /// </summary>
        public string Boosters = "", FirstBowler = "-1", SecondBowler = "-1", Toss = "-1";

        /// <summary>Seconds until the opponent was there; none where nobody had to be found.</summary>
        public int Searched = -1;

        /// <summary>Of the player's own, while his fee lies in the pot.</summary>
        public int? CoinsBesidePot;

        /// <summary>Of the last room in which friends met, and of the last match between them.</summary>
        public DateTimeOffset RoomEntered, RoomMatchEnded;
        public string RoomGround = "";

        /// <summary>How it ended; the result tells it once more, and the way into the lobby again.</summary>
        public match_information? Result;
        /// <summary>
        /// Made together with Result and dropped together with it; SendAnalyticsEventsMatchInfo
        /// needs both.
        /// </summary>
        public match_summary_data? Summary;
    }

    private static DateTimeOffset Began => Game.Service<MatchClock>().Began;
    /// <summary>
    /// As in most columns of these rows, no is -1 and not 0.
    /// </summary>
    private static int Skipped => Game.Service<MatchClock>().IsSkipped ? 1 : -1;
    /// <summary>
    /// Whole seconds, cut and not rounded: 90.8 gives 90.
    /// </summary>
    private static int Duration => Began == default ? -1 : (int)(Time.UtcNow - Began).TotalSeconds;

    /// <summary>The number of the running match. One against the computer gets its own when it is first asked for.</summary>
    private static string MatchId
    {
        get
        {
            // The number of a match between players wins. It is also what the finish row goes by
            // when it says whether the opponent was a player.
            if (Me.Seat.CurrentMatchId.Length > 0) return Me.Seat.CurrentMatchId;
            // The made-up number is kept in the seat, so that all rows of the match carry the same
            // one. ResetData empties it, and the next match against the computer gets a new one.
            if (Me.Seat.CurrentBotMatchId.Length == 0) Me.Seat.CurrentBotMatchId = $"bot_match_{ExtraUtils.GetUniqueNumber()}";
            return Me.Seat.CurrentBotMatchId;
        }
    }

    /// <summary>
    /// Without an opponent user the rows name the coach in his place.
    /// </summary>
    private static string Opponent => Me.OpponentUser?.Id ?? UserSession.Coach;
    private static string Room => Me.Seat.CustomRoomCode.Length > 0 ? Me.Seat.CustomRoomCode : "-1";

    /// <summary>Also a rematch has a room of its own, but there the fee is at stake.</summary>
    private static int Friendly => Game.Current.Find<MatchFlow>() is { IsCustomMatch: true } ? 1 : -1;

    /// <summary>
    /// May be null where no tour is chosen. The rows then say "-1" for its number and name and 0
    /// for its fee; only the finish row has a name of its own for that case.
    /// </summary>
    private static TourData? Tour => DataContainer.Instance.toursData.CurrentTour;

    /// <summary>The gems for the first match are taken.</summary>
    public static void ClaimTrainingGems() => new match_start_information { self_player_id = Me.UserId }.SendEvent(SubEventNames.claim_50_gems);

    /// <summary>A step on the way to a match: a tour was chosen, nobody was found.</summary>
    public static void MatchStartInformation(SubEventNames where, float seconds = -1, bool hasLine = true) => new match_start_information
    {
        self_player_id = Me.UserId, match_cntr = Text(Me.MatchPlayed), tour_id = Tour?.tourId ?? "-1", tour_name = Tour?.tourName ?? "-1",
        entry_fee = Tour?.fee ?? 0, match_making_duration = (int)seconds,
        user_trophy = Me.Trophy, user_coin_before_match_start = Me.Coins, user_gems_before_match_start = Me.Gems, skill_score = Text(Me.Skill.skillScore),
        skill_tag = Me.Skill.skillTag, param1 = Text(Me.Skill.averageTrophyGain),
        is_matchmaking = where != SubEventNames.match_not_found ? -1 : hasLine ? NobodyThere : NoLine,
    }.SendEvent(where);

    /// <summary>The opponent is there after so many seconds.</summary>
    public static void OpponentFound(float seconds) => Game.Service<MatchClock>().Searched = (int)seconds;

    /// <summary>Both are on their way to the ground.</summary>
    public static void MatchFound(MatchType kind, TeamDataHolder ours, FoundOpponent opponent)
    {
        // Still -1 when OpponentFound was not called since the last ResetData. The row then says
        // -1 for the matchmaking too; after a search of 12.7 seconds it says 2 (Found) and 12.
        var searched = Game.Service<MatchClock>().Searched;
        new match_start_information
        {
            match_id = MatchId, match_cntr = Text(Me.MatchPlayed), self_player_id = Me.UserId, opponent_player_id = Opponent,
            is_bot_data = KindOfMatch, is_match_with_pvp = opponent.IsPlayer ? "1" : "0",
            tour_id = Tour?.tourId ?? "-1", tour_name = Tour?.tourName ?? "-1", entry_fee = Tour?.fee ?? 0,
            stadium = Text((int)opponent.Stadium.Kind()), match_type = (int)kind, bot_type = opponent.Difficulty,
            is_matchmaking = searched < 0 ? -1 : Found, match_making_duration = searched, room_code = Room, challenge_id = Room,
            friendly_match = Friendly, boster_ids = $"{ours.Bat},{ours.Ball}",
            user_trophy = Me.Trophy, user_coin_before_match_start = Me.Coins, user_gems_before_match_start = Me.Gems, player_squad = Squad(ours),
            opponent_squad = Squad(opponent.Team),
            skill_score = Text(Me.Skill.skillScore), skill_tag = Me.Skill.skillTag, param1 = Text(Me.Skill.averageTrophyGain),
        }.SendEvent(SubEventNames.match_found);
    }

    // How a search ended.
    private const int NoLine = 0, NobodyThere = 1, Found = 2;

    /// <summary>
    /// Each legend is followed by a comma, the last one too, and an empty side gives an empty text.
    /// Unlike WithLevel this does not cast the id to a number, but writes it as its own ToString
    /// does.
    /// </summary>
    private static string Squad(TeamDataHolder side) =>
        string.Concat(side.characterSharedDataList.Select(static each => $"{each.mCharacterId}_{each.mCurrentcharUpgradeLevelAfterCap},"));

    /// <summary>
    /// Null and empty both fail the length pattern, so the column is never blank.
    /// </summary>
    private static string KindOfMatch => MatchManager.Instance.mBotTypeStrForAnalytics is { Length: > 0 } kind ? kind : "-1";

    /// <summary>The coin has fallen.</summary>
    public static void MatchToss(bool isWon)
    {
        // Kept in the clock as well, because the start row tells the toss once more. ResetData
        // between the two would turn it back into "-1".
        var toss = Game.Service<MatchClock>().Toss = isWon ? "1" : "0";
        new match_start_information
        {
            match_id = MatchId, self_player_id = Me.UserId, opponent_player_id = Opponent, coin_toss = toss, is_bot_data = KindOfMatch,
        }.SendEvent(SubEventNames.match_toss);
    }

    /// <summary>A side says who bats, or who bowls the next over.</summary>
    public static void BatsmanSelection() => Selection(SubEventNames.batsman_selection);
    public static void BowlerSelection() => Selection(SubEventNames.bowler_selection);

    /// <summary>
    /// Tells only that the choice came up, not who was chosen; the legends follow in the start and
    /// finish rows.
    /// </summary>
    private static void Selection(SubEventNames whose) => new match_start_information
    {
        match_id = MatchId, self_player_id = Me.UserId, opponent_player_id = Opponent, is_bot_data = KindOfMatch,
    }.SendEvent(whose);

    /// <summary>
    /// Holds until ResetData, and must be set before the finish row is built: ReasonOf then gives 0
    /// for an opponent's forfeit, where it would otherwise give 2. The rows for each ball carry it
    /// too.
    /// </summary>
    public static void MatchSkipped() => Game.Service<MatchClock>().IsSkipped = true;

    /// <summary>From the result into the lobby.</summary>
    public static void SendAnalyticsEventsOnBackToLobby()
    {
        Tell("match_info", ("event_id", "151"), ("game_go_to_lobby", "true"));
        // Null if no match was told as finished since the last ResetData; then only the named
        // event above goes out. Otherwise this is the finish row again, with the balances that
        // SendAnalyticsEventsMatchInfo has put in since.
        Game.Service<MatchClock>().Result?.SendEvent(SubEventNames.go_to_lobby);
    }

    /// <summary>The ground is cleared: nothing of the last match counts for the next one.</summary>
    public static void ResetData()
    {
        Log.Info("Analytics Resetting data");
        // Began is set to now, not to its default, so Duration already counts from here until
        // MatchBegins sets it anew. The bowlers and IsTold are left to MatchBegins, and
        // CoinsBesidePot to MatchMoney, which empties it when the pot is settled.
        var clock = Game.Service<MatchClock>();
        (clock.Began, clock.BatsFirst, clock.IsSkipped, clock.Boosters, clock.Toss, clock.Searched, clock.Result, clock.Summary, Me.Seat.CurrentBotMatchId) =
            (Time.UtcNow, false, false, "", "-1", -1, null, null, "");
    }

    /// <summary>A match in which nothing is at stake.</summary>
    /// <param name="ground">0: in a hall.</param>
    public static void PracticeMode(int ground) => new match_start_information
    {
        self_player_id = Me.UserId, stadium = Text(ground),
    }.SendEvent(SubEventNames.practice_mode);

    /// <summary>Both sides are on their way to the field.</summary>
    public static void MatchBegins()
    {
        // Toss and search time are left alone, for they were noted on the way here and the start
        // row still needs them. Clearing IsTold is what lets the next OverBegins send that row.
        var clock = Game.Service<MatchClock>();
        (clock.Began, clock.IsTold, clock.FirstBowler, clock.SecondBowler) = (Time.UtcNow, false, "-1", "-1");
    }

    /// <summary>An over is about to begin. With the first one the match does, for by then everybody is chosen.</summary>
    /// <param name="bowler">Of our own side; nobody while we bat.</param>
    public static void OverBegins(Fixture match, CharacterId? bowler)
    {
        var clock = Game.Service<MatchClock>();
        // While we bat there is no bowler of ours, and the handler keeps what it had.
        if (bowler is { } ours) AnalyticsHandler.Instance.SetBowlerType(ours);
        // A null bowler equals no id, so nobody is found while we bat. The comparison with the
        // first bowler keeps him from taking the second place as well when he bowls again.
        if (match.mMyTeamData.characterSharedDataList.Find(each => each.mCharacterId == bowler) is { } legend
            && WithLevel(legend) is var name && name != clock.FirstBowler)
        {
            // With overs by 7_3, 7_3, 4_2 and 9_1 the first place goes to 7_3 and the second to
            // 4_2; the repeat and the third legend change nothing.
            if (clock.FirstBowler == "-1") clock.FirstBowler = name;
            else if (clock.SecondBowler == "-1") clock.SecondBowler = name;
        }
        if (clock.IsTold) return;
        // Set before the row is sent, so a start row that fails is not tried again with the next
        // over.
        clock.IsTold = true;
        // Comes after the bowler was noted, so that he stands in the row if we bowl first. The
        // second one is still "-1" at this point, and both are if we bat first; the finish row
        // makes up for it.
        MatchStarted(match);
    }

    private static void MatchStarted(Fixture match)
    {
        var (ours, theirs, bats, chosen) = (match.mMyTeamData, match.mOpponentTeamData, match.scoreboard.mIsPlayerBatting, Game.Service<MatchClock>());
        (ConsumableType Batting, ConsumableType Bowling) boosters = (ours.battingConsumableType, ours.bowlingConsumableType);
        // Kept because the finish row is not given the fixture from which this is read.
        chosen.BatsFirst = bats;
        // The four fillers make the places 0 to 3 exist however few batters there are: two batters
        // give their own texts, then "-1" twice. Without them a short side would run past the end
        // of the array.
        string[] batters = [.. ours.BattersFrom(0).Select(static each => WithLevel(each)), "-1", "-1", "-1", "-1"];
        // Numbers with a comma after each: a batting booster numbered 2 and no bowling booster
        // give "2,". An empty text is what makes is_booster_select say -1 below.
        chosen.Boosters = string.Concat(new[] { boosters.Batting, boosters.Bowling }.Where(static each => each != ConsumableType.eNone)
            .Select(static each => $"{(int)each},"));
        // Whether the computer bats first is told only of a match against this device: "0" if we
        // bat, "1" if it does, and "-1" against a player. A kit slot counts as free when the shelf
        // has no chest in it.
        new match_start_information
        {
            player_select_first_opener = batters[0], player_select_second_opener = batters[1], player_third_down_opener = batters[2],
            player_fourth_down_opener = batters[3],
            player_select_first_bowler = chosen.FirstBowler, player_select_second_bowler = chosen.SecondBowler, is_bot_data = KindOfMatch,
            coin_toss = chosen.Toss,
            is_matchmaking = chosen.Searched < 0 ? -1 : Found, match_making_duration = chosen.Searched, match_id = MatchId,
            match_cntr = Text(Me.MatchPlayed), self_player_id = Me.UserId, opponent_player_id = Opponent, player_choice = bats ? "bat" : "bowl",
            tour_id = Tour?.tourId ?? "-1", tour_name = Tour?.tourName ?? "-1", entry_fee = Tour?.fee ?? 0,
            stadium = Text((int)match.mCurrentStadiumType), match_type = (int)match.mCurrentMatchType,
            is_booster_select = chosen.Boosters == "" ? -1 : 1, batting_booster = NumberOf(boosters.Batting), bowling_booster = NumberOf(boosters.Bowling),
            total_free_chest_slot = Enumerable.Range(0, KitShelf.KitSlots).Count(static slot => Me.Kits.GetChest(slot) == null),
            is_bot_played_first = match.IsAgainstThisDevice ? bats ? "0" : "1" : "-1",
            is_match_with_pvp = match.IsAgainstThisDevice ? "0" : "1", bot_type = match.BotDifficulty, room_code = Room, challenge_id = Room, friendly_match = Friendly,
            boster_ids = $"{ours.Bat},{ours.Ball}", max_tour = DataContainer.Instance.toursData.GetHighestUnlockedTour(), user_trophy = Me.Trophy,
            user_coin_before_match_start = Me.Coins,
            user_gems_before_match_start = Me.Gems, player_squad = Squad(ours), opponent_squad = Squad(theirs), skill_score = Text(Me.Skill.skillScore),
            skill_tag = Me.Skill.skillTag, param1 = Text(Me.Skill.averageTrophyGain),
        }.SendEvent(SubEventNames.match_start_information);

        // None is always told as -1, whatever number the enum gives it.
        static int NumberOf(ConsumableType booster) => booster == ConsumableType.eNone ? -1 : (int)booster;
    }

    /// <summary>
    /// The id as a number and the level after its cap: legend 7 at level 3 gives "7_3". OverBegins
    /// compares these texts, and Named relies on none of them being "-1".
    /// </summary>
    private static string WithLevel(CharacterSharedData legend) => $"{(int)legend.mCharacterId}_{legend.mCurrentcharUpgradeLevelAfterCap}";

    /// <summary>What became of a ball, and how it flew.</summary>
    public static void PerBallData(BallData ball, PhysicsSceneManager match, MyBattingData? shot)
    {
        AnalyticsHandler.Instance.Take(ball, match, shot);
        var (isBowling, delivery, moments,
            caught) = (match.IsBowling, match.Delivery.myBowlingData, match.Ball.Moments, ball.ballResult == BallResult.eCatchOut);
        // Much of this row comes from the moments noted while the ball was played, and one moment
        // may fill several columns: Turned gives both direction flags and the selection time.
        // Without a shot, zone and batting ability say -1. A catcher is named only if the ball was
        // caught and a fielder is active. The last emoji is read only after EmojiSent was noted,
        // for [^1] throws on an empty list.
        new ball_information_within_match
        {
            match_id = MatchId, match_cntr = Me.MatchPlayed, match_skip = Skipped, ball_cntr = ball.ballCounter, tour_id = Tour?.tourId ?? "-1",
            tour_name = Tour?.tourName ?? "-1", stadium = match.Fixture.mCurrentStadiumName.NameOf(),
            power = Text(ball.power), scope = ball.scope.ToString(), shot_precision = ball.scope.ToString(), run = Text(ball.totalRunsInBall),
            ball_speed = Text(ball.ballSpeed), no_ball = Text(ball.noBallReason),
            wide_ball = delivery.WideBallStatus > 0 ? "1" : "-1", turn = Text(ball.ballSpin), zone = ball.ballLengthType.NameOf(),
            seconds_to_ball = Text(ball.secondsToBall), bowling_team_data = isBowling ? 1 : 2,
            wicket_lost = ball.wicket_lost, caught_out = caught ? 1 : -1,
            caught_by = caught && match.mFielderManager.GetActiveFielder is { } catcher ? catcher.myCharacter.GetCharacterData.mCharacterName : "-1",
            catch_drop = ball.catchDrop ? 1 : -1, played_duration = Duration, loft_activated = ball.isLoftActivated ? 1 : -1,
            bat_chars_id = ball.batter.NameOf(), ball_chars_id = ball.bowler.NameOf(), bat_ability_activate = shot?.battingAbilityClick ?? -1,
            ball_ability_activite = ball.hasBowlingAbility ? 1 : -1,
            zone_number = shot?.zoneId ?? -1, bowling_side_change = (int)ball.side, variation_ball = Text(delivery.VariationBallType),
            first_inning_complete = match.Fixture.mFirstInningOver ? 1 : -1, friendly_match = Friendly,
            second_inning_complete = match.mCurrentGameState == GameState.eSecondInningOver ? 1 : -1,
            loft_activated_timestamp = When(BallMoment.Lofted), run_button_activated = Done(BallMoment.RunAsked),
            is_field_changed = Done(BallMoment.FieldChosen), custom_field_change = Done(BallMoment.OwnFieldChosen),
            direction_change = Done(BallMoment.Turned), is_direction_select = Done(BallMoment.Turned),
            zone_selection_time = When(BallMoment.Turned), holding_cross_hair = Done(BallMoment.Held),
            holding_cross_hair_time = When(BallMoment.Held), cross_hair_release = Done(BallMoment.LetGo),
            cross_hair_successful_overlap = Done(BallMoment.LetGo), cross_hair_release_time = When(BallMoment.LetGo),
            red_dot_appreance_time = When(BallMoment.DotShown),
            red_dot_disapper_time = When(BallMoment.DotGone), bowler_ball_release_time = When(BallMoment.Bowled), emoji_select = Done(BallMoment.EmojiSent),
            param4 = match.ShotForce.mCurrentPenaltyType.NameOf(), param5 = (moments.Of(BallMoment.Aided) != null).ToString(),
            param6 = Text(moments.CountOf(BallMoment.LetGoTooSoon)),
            emoji_id = moments.Of(BallMoment.EmojiSent) == null ? "-1" : match.scoreboard.myTeamStats.totalEmojiCount[^1],
        }.SendEvent(SubEventNames.ball_information_within_match);
        // A second row for the same ball, with the numbers behind the delivery; match_id and
        // ball_cntr are the same as in the first. The pitch pointer goes into two spellings of its
        // columns, so a change to one has to be made to the other.
        var row = new bowling_batting_data
        {
            match_id = MatchId, ball_cntr = ball.ballCounter, final_spin_value = delivery.finalSpinValue,
            final_swing_value = delivery.finalSwingValue, final_speed_value = delivery.finalSpeedValue,
            final_extra_bounce_value = delivery.finalExtraBounceValue, pitch_pointer_posx = delivery.pitchPointerPosx,
            pitch_pointer_pos_x = delivery.pitchPointerPosx, pitch_pointer_posz = delivery.pitchPointerPosz,
            pitch_pointer_pos_z = delivery.pitchPointerPosz, ball_skid_perentage = delivery.ballSkidPerentage, bounce = delivery.bounce,
            bowling_speed_zone = delivery.bowlingSpeedZone,
            field_preset_index = delivery.fieldPresetIndex, trajectory = delivery.trajectory,
            pitch_pointer_pos_x_offset = delivery.pitchPointerPosXOffset, pitch_pointer_pos_z_offset = delivery.pitchPointerPosZOffset,
            variation_ball_type = delivery.VariationBallType, variationBallCounter = delivery.variationBallCounter, friendly_match = Friendly,
            bowling_team_data = isBowling ? 2 : 1,
        };
        // Where there was no shot these columns keep the defaults of the row type. The positions
        // of striker and red dot have only two columns each, and there the one that ends in y
        // takes the z of the vector; the velocity has all three.
        if (shot != null)
        {
            (row.zone_id, row.shot_index, row.perfect_data_index, row.final_batsman_output, row.shot_anim_type) =
                (shot.zoneId, shot.shotIndex, shot.perfectDataIndex, shot.finalBatsmanOutput, shot.shotAnimType);
            (row.final_velocity_x, row.final_velocity_y, row.final_velocity_z) = (shot.finalVelocity.x, shot.finalVelocity.y, shot.finalVelocity.z);
            (row.final_actual_ball_pos_z, row.final_striker_pos_x, row.final_striker_pos_y) =
                (shot.finalActualBallPosZ, shot.finalStrikerPos.x, shot.finalStrikerPos.z);
            (row.red_dot_pose_x, row.red_dot_pose_y, row.ball_time_to_reach, row.animation_speed) =
                (shot.redDotPose.x, shot.redDotPose.z, shot.BallTimeToReach, shot.AnimationSpeed);
            // One value for two columns.
            row.m_move_value_for_aoi_x = row.m_move_value_for_ai_x = shot.mMoveValueForAI_X;
        }
        row.SendEvent(SubEventNames.bowling_bating_data);

        // A moment that never came is null and gives -1; one that came gives 1, whatever its time.
        int Done(BallMoment what) => moments.Of(what) == null ? -1 : 1;
        // The time as text, or "-1" for a moment that never came, so that it can't be taken for a
        // time of zero.
        string When(BallMoment what) => moments.Of(what) is { } time ? TimeText(time) : "-1";
    }

    /// <param name="reasons">What was ticked; nothing where it was not.</param>
    public static void FunFeedback(bool isLike, IReadOnlyList<string?> reasons) => new feedback_event
    {
        FeedbackState = isLike ? "Like" : "Dislike", FeedbackKey_0 = reasons[0], FeedbackKey_1 = reasons[1], FeedbackKey_2 = reasons[2],
        FeedbackKey_3 = reasons[3],
        deviceId = ONDEXHandler.UtilityClient.GetDeviceID(), accountId = Me.UserId, matchId = MatchId, matchCount = Me.MatchPlayed,
        userName = Me.Username, trophy = Me.Trophy,
    }.SendEvent(SubEventNames.game_post_match_results);

    /// <summary>Why a match has ended before its last ball, by the number that the figures know it by; -1 where it has not.</summary>
    private static int ReasonOf(GameWinThrough how) => how switch
    {
        GameWinThrough.eLossBySelfForfeited => 0, GameWinThrough.eWinByOpponentForfeited when Skipped == 1 => 0, GameWinThrough.eLossByDisconnected => 1,
        GameWinThrough.eWinByDisconnected or GameWinThrough.eWinByOpponentForfeited => 2, GameWinThrough.eLossByExceedExtraBalls => 3,
        GameWinThrough.eWinByExceedExtraBalls => 4, _ => -1,
    };

    /// <summary>The result, what each legend made of it, and all balls.</summary>
    public static void SendAnalyticsEventsMatchInfoMatchFinish(FinalScore result, Verdict verdict, Team ours, Team theirs,
        TeamDataHolder squad, StadiumType ground, int difficulty)
    {
        // Where boundaries have parted two sides that were alike it still counts as half a victory.
        var score = !result.Forfeited && result.OurRuns == result.TheirRuns ? 0.5f : result.Won ? 1 : 0;
        // Played out at 24 to 24 this is 0.5, even if Won is true. If somebody forfeited at 24 to
        // 24 the runs don't matter, and Won alone makes it 1 or 0.
        AnalyticsHandler.Instance.SetMatchStatus(score);
        // Only those who faced a ball or have bowled. The others leave no gap: if the first batter
        // in the list faced none, the second one stands at place 0.
        var (bats, bowls) = (ours.batsmanStats.Where(static each => each.perBallData.Count > 0).ToArray(),
            ours.bowlerStats.Where(static each => each.hasBowled).ToArray());
        // Id, runs, sixes, fours and uses of the ability: legend 7 with 18 runs, two sixes, one
        // four and one use gives "7_18_2_1_1". A place past the end gives "-1".
        string Bat(int i) => i < bats.Length && bats[i] is var each
            ? $"{(int)each.characterId}_{each.totalRuns}_{each.sixes.Count}_{each.fours.Count}_{each.battingAbilityCount}" : "-1";
        // Id, runs given, wickets and uses of the ability: legend 4 with 9 runs, one wicket and no
        // use gives "4_9_1_0".
        string Bowl(int i) => i < bowls.Length && bowls[i] is var each
            ? $"{(int)each.characterId}_{each.totalRunsGiven}_{each.wicketDeliveries.Count}_{each.bowlingAbilityCount}" : "-1";
        var clock = Game.Service<MatchClock>();
        // Kept in the clock because SendAnalyticsEventsMatchInfo sends it once more and does
        // nothing without it. There is room for four batters and two bowlers; whoever comes after
        // them is left out.
        clock.Summary = new match_summary_data
        {
            batsman_1 = Bat(0), batsman_2 = Bat(1), batsman_3 = Bat(2), batsman_4 = Bat(3), bowler_1 = Bowl(0), bowler_2 = Bowl(1),
            match_id = MatchId, opponent_player_id = Opponent, tour_id = Tour?.tourId ?? "-1",
        };
        clock.Summary.SendEvent(SubEventNames.match_summary_data);

        // Where nobody has paid nobody wins any.
        var coins = result.Won && Game.Current.Find<MatchFlow>() is not { IsForNothing: true } ? 2 * (Tour?.fee ?? 0) : 0;
        // With a fee of 100 a victory gives 200 in coin_win and 100 in rewards_coins; a defeat, or
        // a match for nothing, gives 0 in both. Of win_xp and loss_xp one is always 0. The
        // balances after the match are those of this moment, and SendAnalyticsEventsMatchInfo
        // replaces them once the pot is paid. Anything but a victory is told as result 2.
        clock.Result = new match_information
        {
            match_cntr = Text(Me.MatchPlayed), match_id = MatchId, self_player_id = Me.UserId, opponent_player_id = Opponent,
            result = result.Won ? 1 : 2, first_bat = clock.BatsFirst ? 1 : 2, boster_id = clock.Boosters, entry_fee = Text(Tour?.fee ?? 0),
            self_score = result.OurRuns, opponent_score = result.TheirRuns, coin_win = coins, rewards_coins = coins / 2, bat_count = result.OurBalls,
            bat_dotball = theirs.dotBallCount, match_bat_miss_count = theirs.dotBallCount,
            bat_early = ours.earlyShotCount, bat_late = ours.lateShotCount, bat_scope = ours.perfectShotCount, bat_4 = ours.totalFours,
            bat_6 = ours.totalSix, bat_total_wincket_lost = result.OurWickets,
            bat_caughtout = ours.totalCatchOut, bat_runout = ours.totalRunOut, bowl_count = result.OurBalls, bowl_wicket = result.TheirWickets,
            opponent_player_bowled_count = result.TheirWickets,
            bowl_wide = ours.bowlerStats.Sum(static each => each.numOfWides), bowl_noball = ours.bowlerStats.Sum(static each => each.numOfNoBalls),
            bowl_caughtout = theirs.totalCatchOut, bowl_runout = theirs.totalRunOut,
            bat_taunt_activated = ours.totalTauntBatCount.Count, ball_taunt_activated = ours.totalTauntBallCount.Count,
            bat_taunt_id = List(ours.totalTauntBatCount), ball_taunt_id = List(ours.totalTauntBallCount),
            game_status = verdict.Through == GameWinThrough.eWinByDisconnected ? "2" : "0", win_by = (int)verdict.Through,
            win_xp = result.Won ? Tour?.winTrophy ?? 0 : 0, loss_xp = result.Won ? 0 : Tour?.loseTrophy ?? 0,
            academy_level = Me.AcademyLevel, user_trophy = Me.Trophy, room_code = Room, challenge_id = Room, friendly_match = Friendly,
            duration = Duration, bot_type = difficulty, match_disconnect = ReasonOf(verdict.Through),
            match_start_time = Began == default ? "-1" : Began.ToUnixTimeMilliseconds().ToString(System.Globalization.CultureInfo.InvariantCulture),
            match_disconnect_timestmap = BaseDetails.GetEpochTime().ToString(System.Globalization.CultureInfo.InvariantCulture),
            is_match_with_pvp = Me.Seat.CurrentMatchId.Length > 0 ? "1" : "0",
            bat_chars_id = Join([.. squad.BattersFrom(0).Select(WithLevel)]),
            ball_chars_id = $"{Named(clock.FirstBowler)},{Named(clock.SecondBowler)}", is_bot_data = KindOfMatch,
            single_run_ball_count = ours.total1RunBtwWicket, double_run_ball_count = ours.total2RunBtwWicket,
            total_wrong_placemene = ours.total_wrong_placemene,
            total_loft_count = Text(ours.batsmanStats.Sum(static each => each.totalLoftShotCount)),
            ability_activate_ball_number = List(ours.totalBatsmenAbilityList), emojis_id = List(ours.totalEmojiCount),
            total_ball_played = result.OurBalls, total_ball_bowled = result.TheirBalls, user_coin_before_match_start = result.CoinsBefore,
            user_coin_after_match_finish = Me.Coins,
            user_gems_before_match_start = Me.Gems, user_gems_after_match_finish = Me.Gems, tour_id = Tour?.tourId ?? "-1",
            tour_name = Tour?.tourName ?? "tutorial/practic tour",
            tour_no = DataContainer.Instance.toursData.currentTourIndex, stadium = Text((int)ground),
            // As this match has left it, not as it was when the player chose his tour.
            skill_score = Text(Game.First<PlayerSkillManager>()?.GetFinalAvgScoreOfLastMatch ?? -1),
        };
        // Only sent here, not given away: the clock keeps the object, and whatever is changed in
        // it later goes out with the later rows.
        clock.Result.SendEvent(SubEventNames.match_finish);
        TrainingMatchData(result, ours, theirs);

        // A bowler who never came leaves his place empty, but the comma between the two stays:
        // with one bowler the column reads "7_3,".
        static string Named(string legend) => legend == "-1" ? "" : legend;
        // The first three are followed by a comma, whoever comes next.
        static string Join(string[] legends) => string.Concat(legends.Select(static (each, place) => place < 3 ? each + "," : each));
        // A comma follows the last entry too: 4 and 9 give "4,9,", and an empty list gives an
        // empty text.
        static string List<T>(IEnumerable<T> things) => string.Concat(things.Select(static each => $"{each},"));
    }

    /// <summary>The first twenty balls that each side bowled.</summary>
    private static void TrainingMatchData(FinalScore result, Team ours, Team theirs)
    {
        var row = new match_shot_information
        {
            match_id = MatchId, match_cntr = Me.MatchPlayed, match_skip = Skipped, self_score = result.OurRuns, opponent_score = result.TheirRuns,
            friendly_match = Friendly,
        };
        // The names end the column names, so they must match the row's fields to the letter. A
        // side is the one that bowled: self holds the balls of our bowlers, not those that our
        // batters faced.
        foreach (var (team, side) in new[] { (ours, "self"), (theirs, "opponent") })
        {
            // Starts again for each side, so that both fill their columns from 1.
            var number = 0;
            // Goes through the bowlers one after the other, so the order is that of the list and
            // not of play where bowlers took turns. The count rises before it is used: the first
            // ball lands in ball_1_self. With fewer than twenty balls the remaining fields keep
            // their defaults. The invariant format keeps the decimal sign a point on every device,
            // and the last number is 1 for a wide and -1 for anything else.
            foreach (var ball in team.bowlerStats.SelectMany(static each => each.perBallData).Take(TableBalls))
                typeof(match_shot_information).GetField($"ball_{++number}_{side}")!.SetValue(row, FormattableString.Invariant(
                    $"{ball.power}_{ball.totalRunsInBall}_{(int)ball.scope}_{ball.ballSpeed}_{(int)ball.scope}_{ball.noBallReason}_{(ball.ballResult == BallResult.eWideBall ? 1 : -1)}"));
            Log.Info($"{(side == "self" ? "Self" : "Opponent")} Count Ball Data : {TableBalls}");
        }
        // Goes out even if no ball was bowled; then it carries the scores and the match alone.
        row.SendEvent(SubEventNames.match_shot_information_main);
    }
}
