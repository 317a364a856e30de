/*
 * Plays matches between two players on one test network, breaks one of them off, and checks what
 * both see after the restart. PlayUntil drives the match by giving the field of each player a
 * scripted player, and In runs a question inside the game of one of them. Standing.Now takes the
 * state of a match as a value, so that the standing before the break can be compared with the one
 * on both sides after it. The other tests cover the limits: a stroke taken back twice, and a match
 * that is gone for good.
 */
using Quorvale.Engine;
using Quorvale.Tests.Network;

namespace Quorvale.Tests;

/// <summary>Somebody's game ends in the middle of a match, and he starts it again.</summary>
public sealed class ComebackTests : TwoPlayers
{
    /// <summary>All that the next ball has to know of those before it.</summary>
    private sealed record Standing(string Score, string Before, CharacterId Striker, CharacterId NonStriker, CharacterId Bowler, string Batters, string Spent,
        int Charge, bool IsFreeHit, string Boosters, string Bowled)
    {
        /// <summary>
        /// Cuts the score at its first blank, so "57/2 31+0" gives "57/2", which is looked for on
        /// the screen.
        /// </summary>
        public string Board => Score[..Score.IndexOf(' ')];

        public static Standing Now
        {
            get
            {
                var match = PhysicsSceneManager.Instance!;
                var (judge, batters, innings) = (match.scoreboard.Judge, match.mBatsmanManager, match.Innings);
                // Lists are joined to strings because a record compares its members with their own
                // equality: two lists with the same content would count as different, two strings
                // do not. Score follows the side that bats now, while Before stays with the side
                // that batted first, so the first innings is still compared during the second.
                return new Standing(Of(judge.Batting), Of(judge[BattingSide.First]), match.Striker.GetMyCharacterId,
                    batters.mNonStrikerBatsman!.myCharacter.GetMyCharacterId, match.CurrentBowler.GetMyCharacterId,
                    string.Join(' ', innings.BattingTeam.BattersFrom(0).Select(static each => each.mCharacterId)),
                    string.Join(' ', match.mFielderManager.mTotalFielders.Select(static each => each.myCharacter).Where(static each => !each.mIsAlowBowlingAbility)
                        .Append(match.Striker).Where(static each => !each.mIsAlowBattingAbility || !each.mIsAlowBowlingAbility).Select(static each => each.GetMyCharacterId)),
                    innings.mRunCountToTriggerBattingAbility, match.Ball.BeganAsFreeHit,
                    $"{match.mConsumableManager.GetCurrentBattingConsumableType()} {match.mConsumableManager.GetCurrentBowlingConsumableType()}",
                    string.Join(' ', match.scoreboard.currentBowlingTeam.bowlerStats.Select(static each => $"{each.ballsCount}/{each.totalRunsGiven}")));

                // Runs, wickets, balls and the no-ball counter: 57 runs for 2 after 31 balls with
                // a counter of 0 gives "57/2 31+0". The blank after the wickets is what Board cuts
                // at.
                static string Of(ScoreHolder side) => $"{side.mTotalScore}/{side.mTotalWickets} {side.Balls}+{side.currentNoBallCounterToLoose}";
            }
        }
    }

    /// <summary>
    /// The batter leaves after at least 3 balls, the bowler after 7 and after 17; in the case with
    /// 7 the backend is restarted as well.
    /// </summary>
    [Theory]
    [InlineData(3, true)]
    [InlineData(7, false, true)]
    [InlineData(17, false)]
    public void He_is_back_on_the_field_as_if_the_ball_had_never_begun(int after, bool isBatter, bool isBackendGone = false)
    {
        GoToTours();
        One.Press("play tour");
        Two.Press("play tour");
        Newcomer? gone = null;
        // Who leaves is not fixed beforehand: it is the first of the two who is in a ball, has the
        // wanted role and has counted enough balls. The search runs anew at each poll, so gone
        // stays null until somebody fits.
        PlayUntil(() => (gone = new[] { One, Two }.FirstOrDefault(player => In(player, () => IsInBall && Match!.IsBatting == isBatter && Counted >= after))) != null);
        var stays = gone == One ? Two : One;
        // Taken before anything is restarted and from the one who stays; both devices are measured
        // against this one value later.
        var before = In(stays, static () => Standing.Now);
        if (isBackendGone) Network.RestartBackend();
        gone!.Restart();
        gone.See(LoadingPanel.MatchWaits, 30);
        // Both have to be in a ball again before they are compared, else one could be read while
        // he is still loading.
        PlayUntil(() => In(gone, static () => IsInBall) && In(stays, static () => IsInBall));
        Assert.Equal(before, In(stays, static () => Standing.Now));
        Assert.Equal(before, In(gone, static () => Standing.Now));
        Assert.True(gone.Sees(before.Board) && stays.Sees(before.Board), $"Nobody reads {before.Board}.");
        PlayUntil(() => In(gone, static () => IsOver) && In(stays, static () => IsOver));
        var (his, other) = (In(gone, Score), In(stays, Score));
        // The results mirror each other: what one calls ours is theirs for the other, for runs as
        // for balls.
        Assert.Equal((his.OurRuns, his.TheirRuns, his.OurBalls, his.TheirBalls), (other.TheirRuns, other.OurRuns, other.TheirBalls, other.OurBalls));
        Assert.False(his.Forfeited || other.Forfeited);
        Assert.DoesNotContain(gone.Complaints.Concat(stays.Complaints), static said => said.StartsWith("The other device", StringComparison.Ordinal));

        static FinalScore Score() => Game.Current.Find<MatchFlow>()!.Result!;
    }

    /// <summary>Else whoever sees his stroke go to a fielder would end his game and bat again.</summary>
    [Fact]
    public void Nobody_takes_a_stroke_back_twice()
    {
        GoToTours();
        One.Press("play tour");
        Two.Press("play tour");
        // The first round restarts and has to get back to a stroke in the field, or the second
        // PlayUntil would fail. The second restart, again 0.2 seconds after the ball went into the
        // field, costs the match.
        for (var time = 0; time < 2; time++)
        {
            PlayUntil(() => In(One, static () => Match is { IsBatting: true, mCurrentGamePlayState: GamePlayState.eBallInField }));
            Network.Advance(0.2);
            One.Restart();
        }
        One.See("YOU LEFT YOUR LAST MATCH AND LOST IT", 60);
        Two.See("They left the field.", 3);
    }

    [Fact]
    public void Where_backend_and_players_were_gone_for_long_he_reads_that_there_is_no_match_any_more()
    {
        GoToTours();
        One.Press("play tour");
        Two.Press("play tour");
        PlayUntil(() => In(One, static () => IsInBall));
        // The time passes before the backend restarts, and One comes back last, so he finds both
        // changes at once.
        Network.SkipTime(TimeSpan.FromMinutes(5));
        Network.RestartBackend();
        One.Restart();
        One.See("YOUR LAST MATCH WAS CALLED OFF", 60);
        Assert.IsType<LobbyWindow>(In(One, static () => UIFrame.Instance!.GetCurrentWindow()));
        Assert.Null(In(One, static () => OpenMatch.Kept));
    }

    /// <summary>
    /// These helpers read static instances, so they have to be called within In, which decides
    /// whose match is meant.
    /// </summary>
    private static PhysicsSceneManager? Match => PhysicsSceneManager.Instance;
    private static bool IsInBall => Match is { mCurrentGamePlayState: GamePlayState.eBowlerThrowBall };
    private static bool IsOver => GameFlowManager.Instance.GetCurrentGameFlowState == GameFlowState.eMatchResultState;
    /// <summary>
    /// Adds the balls of both sides, so the count does not begin again with the second innings.
    /// </summary>
    private static int Counted => Match!.scoreboard.Judge[BattingSide.First].Balls + Match.scoreboard.Judge[BattingSide.Second].Balls;

    /// <summary>Whoever stands on the field plays.</summary>
    private void PlayUntil(Func<bool> condition) => Assert.True(Network.AdvanceUntil(() =>
    {
        // Repeated at every poll, because a restart brings a new match object without a scripted
        // player. The test for null keeps a match from getting a second one; the last comparison
        // only makes the lambda an expression.
        foreach (var player in new[] { One, Two })
            In(player, static () => Match is { } match && match.Object.Get<ScriptedPlayer>() == null
                && match.Object.Add<ScriptedPlayer>(made => (made.Match, made.Skill) = (match, Skill.Of("fair"))) != null);
        return condition();
    }, 900), "The match hangs.");
}
