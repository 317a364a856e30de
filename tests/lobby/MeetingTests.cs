/*
 * Lets two simulated players, One and Two, meet over one network and backend, and checks that both
 * see the same match from the toss to the coins, also when one leaves, loses his line, or the
 * backend restarts or ends. Much of the game's state is static, so a value is read with In, which
 * runs a function for the player it is given. GoToTours brings both to where "play tour" can be
 * pressed, and MeetAndBegin goes on from there into a running match. Scores, coins and flow are
 * then compared from both sides.
 */
using Quorvale.Engine;
using Quorvale.Tests.Network;

namespace Quorvale.Tests;

/// <summary>Two players who press PLAY at about the same time.</summary>
public sealed class MeetingTests : TwoPlayers
{
    [Fact]
    public void The_winner_of_the_toss_chooses_and_both_keep_to_it()
    {
        GoToTours();
        One.Press("play tour");
        Two.Press("play tour");
        Assert.True(Network.AdvanceUntil(() => One.Sees("YOU WON THE TOSS") || Two.Sees("YOU WON THE TOSS"), 120));
        // Chance decides who wins the toss, so the roles are given out afterwards, and the rest of
        // the test holds for either.
        var (winner, other) = One.Sees("YOU WON THE TOSS") ? (One, Two) : (Two, One);
        Talk(winner, other);
        winner.Press("BOWL");
        Assert.True(Network.AdvanceUntil(() => In(One, static () => PhysicsSceneManager.Instance != null)
            && In(Two, static () => PhysicsSceneManager.Instance != null), 60));
        // The winner chose to bowl, so the other one has to bat, and each game must know its own
        // part.
        Assert.True(In(winner, static () => PhysicsSceneManager.Instance!.IsBowling));
        Assert.True(In(other, static () => PhysicsSceneManager.Instance!.IsBatting));
    }

    private static int TakeBooster()
    {
        // Choosing does not use the booster up. The number returned is what he holds before the
        // match.
        SelectedConsumables.Mine.Choose(ConsumableType.eBattingPowerPlay);
        return Boosters();
    }

    private static int Boosters() => SelectedConsumables.CountOf(ConsumableType.eBattingPowerPlay);

    [Fact]
    public void They_meet_play_and_divide_the_pot()
    {
        GoToTours();
        var boosters = In(One, TakeBooster);
        // Read before "play tour", so that the stake is still in his purse.
        var before = In(One, static () => UserSession.Instance.Coins);
        One.Press("play tour");
        Two.Press("play tour");
        One.See("MATCH FOUND");
        var rival = In(One, static () => UserSession.Instance.OpponentUser!.Id);
        Assert.Equal(In(Two, static () => UserSession.Instance.UserId), rival);
        One.PlayMatch(Skill.Of("good"));
        Two.PlayMatch(Skill.Of("fair"));
        var (screens, frames) = (new[] { (One, new ScreenWatch { IsStrict = true }), (Two, new ScreenWatch { IsStrict = true }) }, 0);
        Assert.True(Network.AdvanceUntil(() =>
        {
            // The screens are looked at in every sixth frame: 0, 6, 12 and so on.
            if (frames++ % 6 == 0) foreach (var (player, screen) in screens) Watch(player, screen);
            return One.Sees("SCOREBOARD");
        }, 900));
        // Against somebody more is told than against a computer: nothing of it lies over something else for long.
        Assert.Empty(screens.SelectMany(static each => each.Item2.Found).Where(static found => found.Value > 3));
        // The news hang for three seconds only, and the other one may come to his result later than that.
        Assert.True(Network.AdvanceUntil(() => In(One, static () => UIFrame.Instance!.IsPanelOpen(nameof(UIController.UIPanelName.MissionToastMsgPanel))), 10),
            "The match brings the missions forward.");
        Two.See("SCOREBOARD", 60);

        var (first, second) = (In(One, Score), In(Two, Score));
        // What one calls ours is theirs to the other, so the runs must match crosswise.
        Assert.Equal((first.OurRuns, first.TheirRuns), (second.TheirRuns, second.OurRuns));
        // Both cannot have won, while a draw, with no winner, is allowed.
        Assert.False(first.Won && second.Won);
        Assert.Equal(boosters - 1, In(One, Boosters));
        var asking = In(One, static () => NetworkService.ApiService.GetMatchHistory(0, 1, "", null));
        Assert.True(Network.AdvanceUntil(() => asking.IsCompleted));
        var log = asking.Result!.MatchHistory.Single();
        // The history tells overs, the result tells balls, so the balls are converted before they
        // are compared.
        Assert.Equal((Overs(first.OurBalls), Overs(first.TheirBalls)), (log.Overs, log.Opponent.Overs));
        Talk(One, Two);
        Talk(Two, One);
        // Stakes and winnings only change hands: together both have as many coins as before. This
        // counts on both having begun with the same amount.
        Assert.Equal(2 * before, In(One, static () => UserSession.Instance.Coins) + In(Two, static () => UserSession.Instance.Coins));

        static FinalScore Score() => Game.Current.Find<MatchFlow>()!.Result!;
        // Whole overs before the point and the remaining balls behind it: 15 balls are 15 / 6 = 2
        // overs and 3 balls, which gives 2.3.
        static float Overs(int balls) => balls / 6 + balls % 6 / 10f;
    }

    /// <summary>One says something, and the other one sees it.</summary>
    private static void Talk(Newcomer one, Newcomer other)
    {
        one.Press("emoji");
        one.Press("send Smile");
        other.See("emoji of opponent", 3);
    }

    /// <summary>
    /// Without a match there is nothing to look at, and the call does nothing. The 0 is returned
    /// only because In wants a value.
    /// </summary>
    private static void Watch(Newcomer player, ScreenWatch screen) => In(player, () =>
    {
        if (PhysicsSceneManager.Instance is { } match) screen.Look(match.mGamePlayUIController.Sheet, (Widget)VanishTextPopUp.Instance.Object);
        return 0;
    });

    [Fact]
    public void Whoever_stays_wins_and_keeps_what_he_has_not_used()
    {
        GoToTours();
        var boosters = In(Two, TakeBooster);
        One.Press("play tour");
        Two.Press("play tour");
        One.Press("leave");
        One.Press("YES");
        One.See("YOU LOSE!");
        Two.See("They left the field.", 60);
        Two.Press("OK");
        Two.See("YOUR OPPONENT FORFEITED");
        // Both had 500 coins and staked 50: the one who left has 450, and the one who stayed has
        // 550.
        Assert.Equal((450, 550), (In(One, static () => UserSession.Instance.Coins), In(Two, static () => UserSession.Instance.Coins)));
        // The match ended before the booster was used, so the one he had chosen is still his.
        Assert.Equal(boosters, In(Two, Boosters));
    }

    [Fact]
    public void Whoever_agrees_on_another_match_with_somebody_who_vanishes_finds_his_way_home()
    {
        GoToTours();
        One.Press("play tour");
        Two.Press("play tour");
        One.Press("leave");
        One.Press("YES");
        Two.See("They left the field.", 60);
        Two.Press("OK");
        One.Press("rematch");
        // He hears the answer when the other one has given up waiting for him.
        Two.See("accept rematch", 20);
        // The one who asked for the rematch vanishes for 25 seconds just before the other accepts,
        // so the yes finds nobody.
        Network.Minimise(One.Game, 25);
        Two.Press("accept rematch");
        Network.Advance(46);
        One.Press("EXIT TO LOBBY", 3);
    }

    [Fact]
    public void Whoever_finds_nobody_meets_the_computer()
    {
        GoToTours();
        // Only One presses, so no second player can be found for him, and a match comes all the
        // same.
        One.Press("play tour");
        One.See("MATCH FOUND");
        Assert.False(In(One, static () => MatchManager.Instance.Opponent!.IsPlayer));
    }

    /// <summary>Both are in their first over.</summary>
    /// <summary>What only one has seen enough of, the other one may look at.</summary>
    [Fact]
    public void Both_teams_walk_in_until_both_players_have_seen_enough()
    {
        GoToTours();
        One.Press("play tour");
        Two.Press("play tour");
        One.See("CLICK TO CONTINUE", 60);
        Two.See("CLICK TO CONTINUE", 5);
        Network.Advance(1);
        // One alone is done with the walk-in. He is told to wait, and the flow of both games must
        // stay where it is until Two follows.
        GoOn(One);
        One.See("WAITING FOR OPPONENT", 1);
        Network.Advance(1);
        Assert.Equal((GameFlowState.eStadiumIntroState, GameFlowState.eStadiumIntroState), (In(One, Flow), In(Two, Flow)));
        GoOn(Two);
        Network.Advance(1);
        Assert.Equal((GameFlowState.eTossState, GameFlowState.eTossState), (In(One, Flow), In(Two, Flow)));

        static GameFlowState Flow() => GameFlowManager.Instance.GetCurrentGameFlowState;

        void GoOn(Newcomer player)
        {
            player.Game.Host.KeysPressed.Add(Key.Space);
            Network.Advance();
        }
    }

    /// <summary>
    /// Leaves both in the middle of a match that plays itself, 25 seconds after their skills were
    /// set. The tests that use it break something from there.
    /// </summary>
    private void MeetAndBegin()
    {
        GoToTours();
        One.Press("play tour");
        Two.Press("play tour");
        One.PlayMatch(Skill.Of("good"));
        Two.PlayMatch(Skill.Of("fair"));
        Network.Advance(25);
    }

    [Fact]
    public void Time_stands_still_until_both_have_a_line_again()
    {
        MeetAndBegin();
        Network.Cut(One.Game, 16);
        One.See("CONNECTION LOST", 10);
        Two.See("OPPONENT AWAY", 10);
        // The game clocks of both are read once the break is noticed on both sides, and five
        // seconds of network time later they must not have moved at all.
        var (here, there) = (In(One, static () => Time.Now), In(Two, static () => Time.Now));
        Network.Advance(5);
        Assert.Equal((here, there), (In(One, static () => Time.Now), In(Two, static () => Time.Now)));
        Two.See("GET READY");
        One.See("GET READY");
        One.See("SCOREBOARD", 900);
        Two.See("SCOREBOARD", 60);
        // Exactly one of them must have won, so the break has not led the two games to different
        // results.
        Assert.NotEqual(In(One, static () => Game.Current.Find<MatchFlow>()!.Result!.Won), In(Two, static () => Game.Current.Find<MatchFlow>()!.Result!.Won));
    }

    [Fact]
    public void Whoever_has_no_line_for_half_a_minute_has_lost()
    {
        MeetAndBegin();
        // Fifty seconds are well beyond the half minute that is granted, so the match is decided
        // while he is still away.
        Network.Cut(One.Game, 50);
        Two.See("They did not come back in time.", 60);
        Two.See("THE CONNECTION WAS LOST");
        // Nobody is there to be asked for another match.
        Two.See("HAS LEFT");
        Assert.False(Two.Sees("rematch"));
        One.See("YOU CAME BACK TOO LATE AND LOST YOUR LAST MATCH");
        Assert.Equal((450, 550), (In(One, static () => UserSession.Instance.Coins), In(Two, static () => UserSession.Instance.Coins)));
    }

    [Fact]
    public void A_match_goes_on_when_the_backend_is_there_again()
    {
        MeetAndBegin();
        Newcomer[] both = [One, Two];
        // The scenes are kept from before the restart, because only a different object proves that
        // the match was set up anew.
        var before = both.Select(static each => In(each, static () => PhysicsSceneManager.Instance)).ToArray();
        Network.RestartBackend();
        Assert.True(Network.AdvanceUntil(() => both.Zip(before).All(static each => In(each.First, static () => PhysicsSceneManager.Instance) is { } now
            && now != each.Second), 30));
        // The match is a new scene now, so both are told again to play by themselves.
        One.PlayMatch(Skill.Of("good"));
        Two.PlayMatch(Skill.Of("fair"));
        One.See("SCOREBOARD", 900);
        Two.See("SCOREBOARD", 60);
        Assert.NotEqual(In(One, static () => Game.Current.Find<MatchFlow>()!.Result!.Won), In(Two, static () => Game.Current.Find<MatchFlow>()!.Result!.Won));
    }

    [Fact]
    public void A_match_that_the_backend_has_lost_costs_nobody_anything()
    {
        MeetAndBegin();
        // The match is too old to be taken up again once five minutes have been skipped before the
        // restart, unlike in the test above, where it goes on.
        Network.SkipTime(TimeSpan.FromMinutes(5));
        Network.RestartBackend();
        One.See("MATCH CALLED OFF", 30);
        Two.See("MATCH CALLED OFF", 30);
        One.Press("OK");
        Two.Press("OK");
        Assert.True(Network.AdvanceUntil(() => In(One, static () => GameFlowManager.Instance.GetCurrentGameFlowState) == GameFlowState.eLobbyState));
        Network.Advance(5);
        // Both stakes have come back, so each has his 500 coins again.
        Assert.Equal((500, 500), (In(One, static () => UserSession.Instance.Coins), In(Two, static () => UserSession.Instance.Coins)));
        // No match is kept any more, so the next start has nothing to return to.
        Assert.Null(In(One, static () => OpenMatch.Kept));
    }

    /// <summary>Somebody has opened his game to a friend, and closes it while they play.</summary>
    [Fact]
    public void Nobody_waits_for_a_backend_that_has_ended()
    {
        MeetAndBegin();
        Network.Backend.Realtime.CallItADay();
        // A fifth of a second is all that the news of the end has to arrive before the line is
        // cut.
        Network.Advance(0.2);
        Network.Cut(Two.Game, 200);
        // He must be told within 3 seconds, while his line stays away for 200, so the game may not
        // wait for it to return.
        Two.See("MATCH CALLED OFF", 3);
        Two.Press("OK");
        Assert.True(Network.AdvanceUntil(() => In(Two, static () => GameFlowManager.Instance.GetCurrentGameFlowState) == GameFlowState.eLobbyState));
        Assert.Null(In(Two, static () => OpenMatch.Kept));
    }
}
