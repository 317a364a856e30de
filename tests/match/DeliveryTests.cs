/*
 * Takes a delivery apart between choice and bat: its path, the bowler's mark, the meter, and data
 * from another device. The tests of the path start a match, let it run until its bowling data is
 * there, write their own values over it and draw the path again before they measure. The meter is
 * built directly from a bowler, a level and a list of changes, without a match.
 */
using System.Numerics;
using Api;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>What becomes of a delivery between the bowler's choice and the bat.</summary>
public sealed class DeliveryTests : IDisposable
{
    private readonly Game game = HeadlessHost.Start();

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_skidding_ball_is_faster_from_the_pitch_on_and_keeps_its_time()
    {
        var match = Start(PlayerState.eBattingTeam);
        // The values are set only once the match has written its own, so that these do not replace
        // them.
        Assert.True(game.AdvanceUntil(() => match.Delivery.myBowlingDataUpdated, 30));
        (match.Delivery.myBowlingData.ballSkidPerentage, match.Delivery.myBowlingData.finalSpeedValue) = (0.2f, 0.04f);
        match.Trajectory.ShowBowlingTrejectory(false);
        // A copy is needed, because the times after the pitch change in the holder once the ball
        // has landed.
        var before = match.Trajectory.dataTimeHolder.ToArray();
        var pitched = match.Trajectory.firstSegmentCount;
        Assert.True(game.AdvanceUntil(() => match.Flight.mCurrentBallIndex > pitched + 1, 30));
        // Skid shortens the time for a metre: 0.04 * (1 - 0.2) = 0.032. The time at the pitch
        // stays, and the span after it shrinks to 0.8, without ever running backwards.
        Assert.Equal(0.032f, match.Delivery.SecondsForMetre, 1e-5f);
        Assert.Equal(before[pitched - 1], match.Trajectory.dataTimeHolder[pitched - 1]);
        Assert.Equal((before[^1] - before[pitched - 1]) * 0.8f, match.Trajectory.dataTimeHolder[^1] - match.Trajectory.dataTimeHolder[pitched - 1], 1e-3f);
        for (var i = 1; i < before.Length; i++) Assert.True(match.Trajectory.dataTimeHolder[i] >= match.Trajectory.dataTimeHolder[i - 1]);
    }

    /// <summary>A yorker may be met before it pitches. Whoever hears of the stroke at another device has seen it pitch already.</summary>
    [Theory]
    [InlineData(-11.9f)]
    [InlineData(-6)]
    public void Where_a_ball_can_be_met_stays_so_once_it_has_pitched(float length)
    {
        var match = Start(PlayerState.eBattingTeam);
        Assert.True(game.AdvanceUntil(() => match.Delivery.myBowlingDataUpdated, 30));
        match.Delivery.myBowlingData.pitchPointerPosz = length;
        match.Trajectory.ShowBowlingTrejectory(false);
        var (from, to) = (match.Trajectory.startIndexForShotCalculate, match.Trajectory.endIndexForShotCalculate);
        // At -11.9 the window for a stroke opens before the pitch, at -6 it does not.
        Assert.Equal(length < -9.5f, from < match.Trajectory.firstSegmentCount);
        match.Trajectory.DrawCurvePostPitch();
        Assert.Equal((from, to), (match.Trajectory.startIndexForShotCalculate, match.Trajectory.endIndexForShotCalculate));
    }

    [Fact]
    public void The_mark_crosses_its_range_with_one_long_drag_and_stays_in_it()
    {
        var match = Start(PlayerState.eBowlingTeam);
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 30));
        match.Marker.PlaceMarker(match.Marker.mRangPitchBourderX2, match.Marker.mRangPitchBourderZ2);
        // From one corner of the range a single drag reaches the limits on the other side; the
        // same drag again must be held there.
        match.Marker.UpdateMarkerPosition(new Vector2(-400, -420));
        Assert.Equal((1.54f, -2.46f), (match.Trajectory.P3.X, match.Trajectory.P3.Z));
        match.Marker.UpdateMarkerPosition(new Vector2(-400, -420));
        Assert.Equal((1.54f, -2.46f), (match.Trajectory.P3.X, match.Trajectory.P3.Z));
        // The path and the delivery each hold the mark for themselves, so both are checked.
        Assert.Equal((1.54f, -2.46f), (match.Delivery.myBowlingData.pitchPointerPosx, match.Delivery.myBowlingData.pitchPointerPosz));
    }

    /// <summary>
    /// The fields read as first index, one letter per segment, and the index after the last: "2 r g
    /// g g v r 8" covers segments 2 to 7. NoNoball turns r into g, NoVarationBall turns v into g,
    /// and IncreaseMeter adds one segment at each end.
    /// </summary>
    [Theory]
    [InlineData(3, "", "2 r g g g v r 8")]
    [InlineData(3, "NoNoball", "2 g g g g v g 8")]
    [InlineData(3, "IncreaseMeter", "1 r g g g g v g r 9")]
    [InlineData(3, "NoVarationBall", "2 r g g g g r 8")]
    [InlineData(10, "IncreaseMeter", "0 r g g g g g g g v g r 11")]
    public void Gear_and_boosters_lay_the_meter_anew(int level, string change, string fields)
    {
        BowlingMeterRunTimeUpdate[] changes = change.Length == 0 ? [] : [Enum.Parse<BowlingMeterRunTimeUpdate>(change)];
        var meter = new BowlingMeter(Legends.Get(CharacterId.Slingshot), level, changes);
        var seen = meter.allSegmentsType[meter.IstSegmentIndex..(meter.LastSegmentIndex + 1)].Select(static kind => kind switch
        {
            TopBarSegmentTypes.eNoBall => 'r', TopBarSegmentTypes.eSafeZone => 'g', TopBarSegmentTypes.eSpecialZone => 'v', _ => '?',
        });
        Assert.Equal(fields, $"{meter.IstSegmentIndex} {string.Join(' ', seen)} {meter.LastSegmentIndex + 1}");
    }

    [Theory]
    [InlineData(float.NaN)]
    [InlineData(float.PositiveInfinity)]
    [InlineData(-1e9f)]
    public void A_ball_that_another_device_makes_up_still_comes_to_the_keeper(float nonsense)
    {
        var match = Start(PlayerState.eBattingTeam);
        Assert.True(game.AdvanceUntil(() => match.Delivery.myBowlingDataUpdated, 30));
        match.Delivery.UpdateBowlingData(new BowlingData
        {
            FinalSpinValue = nonsense, FinalSwingValue = nonsense, FinalSpeedValue = nonsense, FinalExtraBounceValue = nonsense, PitchPointerPosX = nonsense,
            PitchPointerPosZ = nonsense, TrajectoryFactor = nonsense, BallSkidPercentage = nonsense, PitchMarkerSize = nonsense, VariationBallType = -1,
        }.ToRecord());
        match.Trajectory.ShowBowlingTrejectory(false);
        // Adding the coordinates is enough, as a single NaN or infinity leaves no finite sum.
        Assert.All(match.Trajectory.dataHolder, static point => Assert.True(float.IsFinite(point.X + point.Y + point.Z)));
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eFielderFieldBall, 20));
    }

    private static PhysicsSceneManager Start(PlayerState side) => ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), side)).Match;
}
