/*
 * Checks the score of single balls, what is kept of them from one match to the next, and the
 * advice that is drawn from a player's mistakes. The scores come straight from PlayerSkillManager
 * and need no game. For the match that is cut short a scripted batter plays a few balls, and the
 * stored preferences are read after the next match has begun.
 */
using Api;
using Quorvale.Backend.Tables;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>The backend finds opponents by this number: good balls must raise it, bad ones lower it, and a cut match must not lose it.</summary>
public sealed class PlayerSkillTests
{
    /// <summary>
    /// Shared by the tests, so whoever needs other numbers makes a new set from it and leaves this
    /// one alone.
    /// </summary>
    private static readonly SkillBasedParameters Rules = new StaticData().Opponents.Skill.Tour[1];

    [Fact]
    public void The_better_the_ball_the_higher_its_score()
    {
        // Listed from the worst ball to the best, since the order of this list is what is tested.
        float[] scores =
        [
            Score(BallResult.eBoldOut, BatsmanOutput.eEarlyMiss, BatsmanHitTiming.eEarlyTiming, 0, 0),
            Score(BallResult.eCatchOut, BatsmanOutput.eGoodShot, BatsmanHitTiming.eGoodEndTiming, 0, 60),
            Score(BallResult.eNone, BatsmanOutput.eAverageShot, BatsmanHitTiming.eAverageEndTiming, 1, 60),
            Score(BallResult.eSix, BatsmanOutput.ePerfectShot, BatsmanHitTiming.ePerfectTiming, 6, 100),
        ];
        // Sorting must change nothing. Equal neighbours would pass too; only the ends are pinned,
        // at exactly 0 and at 0.9 or more.
        Assert.Equal(scores.Order(), scores);
        Assert.Equal(0, scores[0]);
        Assert.InRange(scores[^1], 0.9f, 1);
    }

    [Fact]
    public void The_backend_may_leave_out_any_list() =>
        Assert.Equal(1, PlayerSkillManager.CalculateSkillScorePerBall(new SkillBasedParameters(), BallResult.eSix, BatsmanOutput.ePerfectShot,
            BatsmanHitTiming.ePerfectTiming, 6, 100, default), 3);

    [Fact]
    public void A_match_that_is_cut_short_counts_when_the_next_one_begins()
    {
        using var game = HeadlessHost.Start(2);
        BackendTables.Tell();
        // Must stand before the match starts. The minimum of 1000 balls lies far above the 5 that
        // are played, and the pool of 3 lies below them.
        DataContainer.Instance.skillBasedMatchMakingConfig = new TourWiseData
        {
            Tour = { [1] = new SkillBasedParameters(Rules) { MinBallData = 1000, PoolSize = 3 } },
        };
        var play = Play();
        var balls = 0;
        play.Match.BallScored += () => balls++;
        Assert.True(game.AdvanceUntil(() => balls == 5, 400));
        // The match is taken away without having finished. What it has left behind is settled only
        // by the start of the next one.
        play.Object.Destroy();
        Play();
        game.Advance(0.1);
        Assert.Equal("", Preferences.GetText("LastMatchSkillData"));
        // Two commas before the first closing bracket part three entries: as many as the pool
        // holds, although five balls were scored.
        Assert.Equal(2, Preferences.GetText("TotalSkillData_Tour0").Split("],")[0].Count(static each => each == ','));
    }

    [Fact]
    public void After_a_defeat_the_coach_names_what_cost_most_and_nothing_where_it_was_luck()
    {
        using var game = HeadlessHost.Start();
        var notes = new CoachsNotes();
        // Two shots so far are late: the miss, and the good shot with average end timing. The nine
        // perfect ones don't count, nor do the three wides, though they carry a late timing,
        // because no shot was played. Two are too few for advice. The next late shot makes three,
        // and the coach speaks.
        Bat(BatsmanOutput.eLateMiss, BatsmanHitTiming.eLateTiming, 1);
        Bat(BatsmanOutput.eGoodShot, BatsmanHitTiming.eAverageEndTiming, 1);
        Bat(BatsmanOutput.ePerfectShot, BatsmanHitTiming.ePerfectTiming, 9);
        for (var i = 0; i < 3; i++) notes.Write(true, BallResult.eWideBall, BatsmanOutput.eNoShotPlayed, BatsmanHitTiming.eLateTiming);
        Assert.Null(notes.Advice);
        Bat(BatsmanOutput.eGoodShot, BatsmanHitTiming.eLateTiming, 1);
        Assert.Equal("3 SHOTS WERE LATE: HIT A MOMENT EARLIER", notes.Advice);
        // Now with the ball in hand, hence false. Four extras outweigh three late shots, so the
        // advice changes.
        for (var i = 0; i < 4; i++) notes.Write(false, BallResult.eNoBall, default, default);
        Assert.Equal("4 EXTRAS: STOP THE NEEDLE ON GREEN", notes.Advice);

        void Bat(BatsmanOutput output, BatsmanHitTiming timing, int times)
        {
            for (var i = 0; i < times; i++) notes.Write(true, BallResult.eNone, output, timing);
        }
    }

    private static ShortMatch Play()
    {
        var play = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam));
        // Skill and seed are fixed, so that the batter plays alike in each run of the test.
        play.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill, player.Seed) = (play.Match, Skill.Of("good"), 2));
        return play;
    }

    private static float Score(BallResult result, BatsmanOutput output, BatsmanHitTiming timing, int runs, float power) =>
        PlayerSkillManager.CalculateSkillScorePerBall(Rules, result, output, timing, runs, power, PenaltyType.eNoPenalty);
}
