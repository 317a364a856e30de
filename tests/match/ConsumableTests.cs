/*
 * Follows boosters from the player's choice to their effect on the ground. Each test gets its own
 * game, as xUnit makes a new instance for each, and Dispose ends it. Tests that need play go
 * through Start, which gives each booster to the side that bats or bowls with it and adds a
 * scripted player; the others ask the tables, the gear or the player's selection directly.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>Boosters change one innings of both sides, and nothing of the next.</summary>
public sealed class ConsumableTests : IDisposable
{
    private readonly Game game = HeadlessHost.Start();

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_zone_adds_its_runs_once_to_a_ball_that_comes_there()
    {
        var match = Start(ConsumableType.eBattingScoreAddingZone, ConsumableType.eNone);
        // The zones are scaled from a ground of size 60; one of 75 stretches them by 1.25.
        var zones = Tables.Get<ConsumableTable>("consumables").Outdoor.Select(each => each.Stretched(match.Fixture.GetCurrentStadiumSizeUnit / 60)).ToArray();
        // Somebody may stand in the way: he tries it with one after the other.
        Game.All<ScriptedPlayer>().Single().Aimed = () =>
        {
            // The ball counter walks through the zones in turn and starts over after the last. A
            // zone is flat, so its Y is Z on the ground, and the angle counts from the Z axis: a
            // target straight along positive X is at 90 degrees.
            var (there, bat) = (zones[match.Innings.ballCounter % zones.Length].Middle, match.mBatsmanManager.GetStrikerBatsmanPos);
            return Angles.Wrap(float.RadiansToDegrees(MathF.Atan2(there.X - bat.X, there.Y - bat.Z)));
        };
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBallInField && match.mScoreManager.mBonusZoneScore > 0, 600));
        // Where the ball is at the moment the bonus appears decides which zone must have paid; if
        // none holds it, First throws.
        var zone = zones.First(each => each.Holds(new Vector2(match.BallPosition.X, match.BallPosition.Z)));
        Assert.Equal(zone.Runs, match.mScoreManager.mBonusZoneScore);
    }

    /// <summary>Whoever bowls at once must not carry the runs of a zone into the next ball.</summary>
    [Fact]
    public void What_a_zone_has_added_is_gone_with_its_ball()
    {
        var match = Start(ConsumableType.eBattingScoreAddingZone, ConsumableType.eNone, PlayerState.eBowlingTeam);
        game.Advance(0.1);
        var (earned, carried) = (0, 0);
        match.BallScored += () => earned = Math.Max(earned, match.mScoreManager.mBonusZoneScore);
        match.GamePlayStateChanged += (_, state) => { if (state == GamePlayState.eBallLoopInitiate) carried += match.mScoreManager.mBonusZoneScore; };
        Assert.True(game.AdvanceUntil(() => earned > 0, 900));
        // This leaves time for the next ball to begin. Without it nothing could have been carried,
        // and the test would pass for no reason.
        game.Advance(30);
        Assert.Equal(0, carried);
    }

    /// <summary>So the batter reads it, and so the light on the grass shows it.</summary>
    [Fact]
    public void In_a_power_play_one_man_at_most_stands_outside_the_circle()
    {
        var circle = Tables.Get<ConsumableTable>("consumables").PowerPlayRadius;
        Assert.All(Tables.Get<FieldingTable>("fielding").Presets.OutdoorPowerPlay, field =>
            Assert.InRange(field.Places.Count(man => man.Length() > circle), 0, 1));
    }

    [Fact]
    public void Who_has_read_what_the_boosters_do_plays_at_once()
    {
        var match = Start(ConsumableType.eBattingPowerPlay, ConsumableType.eBowlingFogOnMinimap);
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eIntroductionStateConsumable, 30));
        game.Advance(1);
        Assert.True(game.Sees("boosters"));
        game.Press(Key.Space);
        game.Advance(0.6);
        // Any later state will do as well, since the match may already have moved on during the
        // 0.6 seconds.
        Assert.True(match.mCurrentGamePlayState >= GamePlayState.eWaitingForAbility);
        Assert.False(game.Sees("boosters"));
    }

    [Fact]
    public void A_booster_that_gear_brings_takes_the_place_of_the_chosen_one()
    {
        var team = PlayedMatch.Squad(0);
        (team.battingConsumableType, team.bowlingConsumableType) = (ConsumableType.eBattingScoreAddingZone, ConsumableType.eBowlingHideNoBallZone);
        // The gear only touches batting, so the chosen bowling booster must come through
        // unchanged.
        team.BattingGearBoostInfos.Add(new GearBoostInfo(null, FuntionalityBoostType.PowerPlay, 0, 0));
        Assert.Equal(ConsumableType.eBattingPowerPlay, ConsumableManager.Of(team, batting: true));
        Assert.Equal(ConsumableType.eBowlingHideNoBallZone, ConsumableManager.Of(team, batting: false));
    }

    [Fact]
    public void A_booster_comes_along_into_one_match_and_is_chosen_anew_for_the_next()
    {
        var (mine, owned) = (SelectedConsumables.Mine, new Api.Consumable { Id = "power play", Type = (int)ConsumableType.eBattingPowerPlay, Units = 2 });
        UserSession.Instance.myUser.VirtualGoods = new() { Consumables = { owned } };
        mine.Choose(ConsumableType.eBattingPowerPlay);
        Assert.Equal(ConsumableType.eBattingPowerPlay, mine.Taken(batting: true));
        // From now on the game may be closed at any moment.
        _ = mine.UseUp();
        // UseUp is not awaited: the choice must be gone as soon as the call returns, while the
        // booster stays on offer because he owned two.
        Assert.Equal(ConsumableType.eNone, mine.Taken(batting: true));
        Assert.Equal([ConsumableType.eBattingPowerPlay], mine.More);
        mine.Choose(ConsumableType.eBattingPowerPlay);
        Assert.Equal(ConsumableType.eBattingPowerPlay, mine.Taken(batting: true));
        // The choice still stands, but without units it gives nothing.
        owned.Units = 0;
        Assert.Equal(ConsumableType.eNone, mine.Taken(batting: true));
        Assert.Empty(mine.More);
    }

    private PhysicsSceneManager Start(ConsumableType batting, ConsumableType bowling, PlayerState side = PlayerState.eBattingTeam)
    {
        var (mine, theirs) = (PlayedMatch.Squad(0), PlayedMatch.Squad(1));
        var (batters, bowlers) = side == PlayerState.eBattingTeam ? (mine, theirs) : (theirs, mine);
        (batters.battingConsumableType, bowlers.bowlingConsumableType) = (batting, bowling);
        var play = ShortMatch.Start(new ShortMatchSetup(mine, theirs, side));
        // The first test fetches this player with Single, so a second scripted one in the game
        // would break it.
        play.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill, player.Seed) = (play.Match, Skill.Of("fair") with { Loft = 0.3f }, 1));
        return play.Match;
    }
}
