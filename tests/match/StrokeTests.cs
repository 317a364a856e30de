/*
 * Plays short matches with a scripted player and checks where bat, ball and keeper are around the
 * moment of a hit. Each test hooks into the match's state changes, which fire while the game
 * advances: the handlers set flags, alter the coming ball or strike a batter off a list, and the
 * loop or wait outside reads the result. A handler therefore has to be attached before the game
 * moves on.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>A stroke is an animation, and the ball's way is reckoned apart from it: the player must not notice.</summary>
public sealed class StrokeTests
{
    [Theory]
    [InlineData(PlayerState.eBattingTeam, 1)]
    [InlineData(PlayerState.eBowlingTeam, 2)]
    public void The_bat_is_where_the_ball_is_when_they_meet(PlayerState side, int seed)
    {
        using var game = HeadlessHost.Start();
        BackendTables.Tell();
        var play = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), side, Seed: seed));
        play.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill, player.Seed) = (play.Match, Skill.Of("good"), 2));
        var (match, gaps, speeds, hasHit, last) = (play.Match, new List<float>(), new List<float>(), false, Vector3.Zero);
        // Only raises a flag; the loop measures once the frame is done and then clears it, so each
        // hit is counted once.
        match.GamePlayStateChanged += (left, entered) => hasHit |= left == GamePlayState.eExecuteShot && entered == GamePlayState.eBallInField;
        for (var frame = 0; frame < 12000 && gaps.Count < 8; frame++)
        {
            game.Advance();
            if (match.mBatsmanManager.mStrikerBatsman == null) continue;
            var (bat, before) = (match.Striker.Hand(!match.StrikerIsLefty).ToWorld(new Vector3(0, -0.46f, 0.06f)), last);
            // Has to be kept in every frame with a striker, not just at a hit, since the speed is
            // the way from the frame before times 60: 0.15 m in one frame is 9 m/s.
            last = bat;
            if (!hasHit) continue;
            hasHit = false;
            gaps.Add(Vector3.Distance(bat, match.Shot.IkGoalPose));
            speeds.Add(Vector3.Distance(bat, before) * 60);
        }
        // The loop also gives up after 12000 frames, so too few hits fail here. Element 4 of eight
        // sorted values is the fifth smallest, so at least five gaps must lie under the lower
        // limit and all of them under the higher.
        Assert.Equal(8, gaps.Count);
        // Half a blade, and what the bat moves in one frame.
        Assert.True(gaps.Order().ElementAt(4) < 0.36f && gaps.Max() < 0.6f, string.Join(' ', gaps.Select(static gap => $"{gap:0.00}")));
        Assert.True(speeds.Order().ElementAt(4) > 8, $"The bat waits for the ball: {string.Join(' ', speeds.Select(static speed => $"{speed:0}"))} m/s");
    }

    /// <summary>The bowler's device knows the stroke before the ball is there. Up at the stumps the keeper reaches for it just then.</summary>
    [Fact]
    public void The_keeper_leaves_a_ball_that_is_hit_at_the_last_moment()
    {
        using var game = HeadlessHost.Start();
        BackendTables.Tell();
        var play = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0, ArrangedBall.Bowlers), PlayedMatch.Squad(1), PlayerState.eBowlingTeam, Seed: 2));
        play.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill, player.Seed) = (play.Match, Skill.Of("fair"), 2));
        var (match, isLate, taken) = (play.Match, false, new List<bool>());
        match.GamePlayStateChanged += (_, state) =>
        {
            // When the ball is thrown the stroke's outcome is already settled, so hits can be told
            // from misses and only they are moved to the late point. The flag holds until the next
            // throw, which lets BallScored record just those balls.
            if (state != GamePlayState.eBowlerThrowBall) return;
            isLate = ((BatsmanOutput)match.ShotRecord.myBattingData.finalBatsmanOutput).IsHit();
            if (isLate) match.ShotRecord.myBattingData.finalActualBallPosZ = -14;
        };
        match.BallScored += () => { if (isLate) taken.Add(match.Flight.mIsBallDirectToWk); };
        Assert.True(game.AdvanceUntil(() => taken.Count == 4, 300));
        Assert.DoesNotContain(true, taken);
    }

    /// <summary>He needs a ball that comes to where his bat meets it, and all his power: then nothing takes any of it.</summary>
    [Fact]
    public void Every_batter_can_play_his_own_shot_at_full_power()
    {
        var (left, sure) = (Enum.GetValues<CharacterId>().ToHashSet(), new Skill("sure", TimingError: 0, Judgement: 1, LengthError: 0, AimError: 0, Loft: 0));
        using (HeadlessHost.Start())
        {
            // The legends can be asked only while a game is open; this one closes before each hero
            // gets his own. The count of 18 keeps the test from passing on an empty list.
            left.RemoveWhere(static each => !Legends.Knows(each) || Legends.Get(each).mCharacterType == CharacterType.eBowler);
        }
        Assert.Equal(18, left.Count);
        // Goes through a copy, because the handler below removes heroes from the set while the
        // loop runs.
        foreach (var hero in left.ToArray())
        {
            using var game = HeadlessHost.Start();
            BackendTables.Tell();
            DataContainer.Instance.toursData.currentTourIndex = PlayedMatch.UsualTour;
            var own = Array.Find(Tables.Get<BattingShotDataHolder>("shots").Strokes, each => each.Legends.Contains(hero))!;
            var (ours, theirs) = LegendFilm.SidesOf(hero);
            var match = ShortMatch.Start(new ShortMatchSetup(ours, theirs, PlayerState.eBattingTeam)).Match;
            // The angle is asked for anew whenever the player aims, since the striker can change.
            // For a left-hander it is mirrored: 90 becomes 270.
            match.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill, player.Aimed) =
                (match, sure, () => match.StrikerIsLefty ? 360 - Zones.ZoneMiddles[(int)own.Zones[0]] : Zones.ZoneMiddles[(int)own.Zones[0]]));
            match.GamePlayStateChanged += (_, state) =>
            {
                if (match.mBatsmanManager.mStrikerBatsman == null || match.Striker.GetMyCharacterId != hero) return;
                if (state == GamePlayState.eBowlerRunnerUp)
                    for (var line = -0.5f; line < 1.5f; line += 0.1f)
                    {
                        Trial.KeepToLine(match, line, -6);
                        if (match.ShotSearch.SuitsOwnShot(own.Zones[0])) break;
                    }
                else if (state == GamePlayState.eBallInField && match.Shot.IsWorthyOfLegend) left.Remove(hero);
            };
            // The result is ignored on purpose: a hero who does not manage it stays in the set,
            // and the last check names all of them together.
            game.AdvanceUntil(() => !left.Contains(hero) || match.Innings.ballCounter > 3, 200);
        }
        Assert.Empty(left);
    }
}
