/*
 * Builds batting, bowling and fielding attributes for a low and a high level and compares them,
 * without playing a match. The test framework makes a new instance for each test, so the host is
 * started and the tables are told before any attribute is built, and Dispose ends the host
 * afterwards. The checks mostly ask for a direction, not for exact values, so the tables may be
 * tuned as long as training still pays.
 */
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>Levels must pay: who is trained better bats, bowls and fields better, and meets a stronger opponent with less ease.</summary>
public sealed class AttributeTests : IDisposable
{
    private readonly Game game = HeadlessHost.Start();

    public AttributeTests() => BackendTables.Tell();

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_higher_level_makes_a_better_batter()
    {
        var (young, old) = (new BattingAttribute(Legends.Get(CharacterId.Revav), 0), new BattingAttribute(Legends.Get(CharacterId.Revav), 99));
        // Level 0 is lifted to 1, while 99 is kept as it is.
        Assert.Equal((1, 99), (young.mCurrentCharUpgradeLevel, old.mCurrentCharUpgradeLevel));
        Assert.True(old.mPower > young.mPower);
        Assert.True(old.mConeSize < young.mConeSize, "Better technique scatters less.");
        Assert.True(old.mBattingScopeForcePercentage.Rim > young.mBattingScopeForcePercentage.Rim);
        foreach (var bowling in new[] { BowlingClass.eFastPacers, BowlingClass.eQuickSpinners })
            Assert.True(old.WindowsAgainst(bowling, 0).Perfect > young.WindowsAgainst(bowling, 0).Perfect);
    }

    [Fact]
    public void A_stronger_bowler_narrows_the_perfect_moment_and_never_turns_it_inside_out()
    {
        var batter = new BattingAttribute(Legends.Get(CharacterId.Revav), 3);
        var even = batter.WindowsAgainst(BowlingClass.eFastPacers, 0);
        // A batter who is ahead gains nothing: five levels of lead give the same windows as none.
        Assert.Equal(even, batter.WindowsAgainst(BowlingClass.eFastPacers, 5));
        var last = even;
        foreach (var behind in new[] { 1, 7, 14, 40 })
        {
            var now = batter.WindowsAgainst(BowlingClass.eFastPacers, -behind);
            // With every larger lag the perfect window must shrink without falling below zero,
            // while the good one grows.
            Assert.True(now.Perfect < last.Perfect && now.Perfect >= 0 && now.Good > last.Good, $"{behind} levels behind: {now}");
            last = now;
        }
    }

    [Theory]
    [InlineData(CharacterId.Slingshot)]
    [InlineData(CharacterId.Barricade)]
    public void A_higher_level_makes_a_better_bowler(CharacterId who)
    {
        var (young, old) = (new BowlingAttribute(Legends.Get(who), 1), new BowlingAttribute(Legends.Get(who), 15));
        Assert.True(old.mBowlingSpeedForUI.Y > young.mBowlingSpeedForUI.Y && old.mBowlingSpeedForUI.Y is > 75 and < 160);
        Assert.True(old.mSpin.X > young.mSpin.X && old.mSpin.X > old.mSpin.Y);
        Assert.True(old.mWhiteDotVisibility < young.mWhiteDotVisibility, "The batter sees his ball later.");
        // Both ends are included, so the upper end of old - 1 demands a real gain in turn.
        Assert.InRange(young.GetCurrentTurnLevelIndex, 1, old.GetCurrentTurnLevelIndex - 1);
    }

    [Fact]
    public void A_trained_side_fields_better()
    {
        var (young, old) = (AttributeLevelValueHolder.Fielding(0)!, AttributeLevelValueHolder.Fielding(99)!);
        // Pace is better when smaller, and it alone may stay equal.
        Assert.True(old.MissField < young.MissField && old.MissCatch < young.MissCatch
            && old.DirectHitInField > young.DirectHitInField && old.Pace <= young.Pace);
        Assert.InRange(young.Pace, 0.1f, 0.2f);
    }
}
