using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>Where the camera stands while a ball is played, seen from the one who bats.</summary>
public sealed class DirectorTests
{
    [Fact]
    public void It_stands_over_the_striker_draws_back_from_a_miss_and_follows_a_ball_over_the_grass()
    {
        var (aside, behindMiss, behindBall, onGrass) = (new Dictionary<bool, float>(), 0f, new List<float>(), new List<float>());
        // One match has too few balls of each kind.
        foreach (var seed in new[] { 14, 1, 2, 3, 5, 7, 8, 16 })
        {
            using var game = HeadlessHost.Start(seed);
            var play = PlayedMatch.Begin(seed);
            var match = play.Match;
            // Somebody who misses now and then.
            play.Object.Get<ScriptedPlayer>()!.Skill = Skill.Of("poor");
            var isOver = false;
            play.Finished += _ => isOver = true;
            var since = 0.0;
            match.GamePlayStateChanged += (_, _) => since = Time.Now;
            while (!isOver && Time.Now < 900)
            {
                game.Advance();
                if (!match.IsBatting || match.mBatsmanManager.mStrikerBatsman == null || Camera.Main is not { } camera) continue;
                var head = match.Striker.PlaceOf("Head");
                if (match.mCurrentGamePlayState is >= GamePlayState.eBowlerThrowBall and <= GamePlayState.eFielderFieldBall
                    && match.BallSeenAt.Z is < -13.9f and > -30
                    && !match.Shot.CurrentBatsmanOutput.IsHit()) behindMiss = MathF.Max(behindMiss, head.Z - camera.Position.Z);
                switch (match.mCurrentGamePlayState)
                {
                    case GamePlayState.eBowlerRunnerUp when Time.Now - since > 1:
                        aside[match.StrikerIsLefty] = camera.Position.X - head.X;
                        // It rises when he steps out to the bowler, and does not go along.
                        Assert.InRange(camera.Position.Z, -21.5f, -17);
                        Assert.InRange(camera.Position.Y - head.Y, 0.5f, 1.7f);
                        break;
                    case GamePlayState.eBallInField when match.Ball.mCurrentBallInFieldTime > 1 && !match.ShotForce.IsloftedShot
                        && !match.Shot.IsSignatureShot && !match.Shot.CurrentBatsmanOutput.IsEdge()
                        && match.mScoreManager.currentBallResult == BallResult.eNone:
                        var away = Vector2.Distance(new(camera.Position.X, camera.Position.Z), new(match.BallSeenAt.X, match.BallSeenAt.Z));
                        if (match.Ball.mCurrentBallInFieldTime < 1.8f) behindBall.Add(away);
                        else if (match.Ball.mCurrentBallInFieldTime > 2.1f) onGrass.Add(MathF.Min(away, NearestRunner(match, camera)));
                        break;
                }
            }
        }
        // Right-handers are seen over one shoulder, left-handers over the other.
        Assert.True(aside[false] > 0.2f);
        if (aside.TryGetValue(true, out var other)) Assert.True(other < -0.2f);
        Assert.InRange(behindMiss, 10, 20);
        Assert.InRange(behindBall.Order().ElementAt(behindBall.Count / 2), 8, 20);
        // A ball that rolls for long is seen from close by, or somebody who runs while it does.
        Assert.InRange(onGrass.Order().ElementAt(onGrass.Count / 2), 4, 10.5f);
    }

    /// <summary>Who bowls runs along behind his bowler, also from far away: the picture only goes on ahead when he will be there in time.</summary>
    [Fact]
    public void A_bowler_stays_in_the_picture_of_whoever_bowls_with_him()
    {
        using var game = HeadlessHost.Start(3);
        BackendTables.Tell();
        DataContainer.Instance.toursData.currentTourIndex = PlayedMatch.UsualTour;
        CharacterId[] mine = [CharacterId.Revav, CharacterId.Dorez, CharacterId.DezAD, CharacterId.Zezo, CharacterId.Comet, CharacterId.Trishot, CharacterId.Barricade];
        var play = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0, mine), PlayedMatch.Squad(1), PlayerState.eBowlingTeam, Seed: 3));
        var (match, hand, aimsSince, balls, runs, farthest, wasAsked) = (play.Match, play.Object.Add<ScriptedPlayer>(), 0.0, 0, 0, 0f, false);
        (hand.Match, hand.Skill, hand.Seed) = (match, Skill.Of("fair"), 3);
        match.GamePlayStateChanged += (_, state) => balls += state == GamePlayState.eBowlerThrowBall ? 1 : 0;
        while (balls < 3)
        {
            Assert.True(Time.Now < 200);
            game.Advance();
            var state = match.mCurrentGamePlayState;
            if (state != GamePlayState.eBowlingControlSelection) aimsSince = Time.Now;
            // He takes his time, and his bowler steps aside meanwhile.
            hand.IsEnabled = state > GamePlayState.eBowlingControlSelection || Time.Now - aimsSince > 1.5;
            var isRound = match.Innings.currentBowlerSide == BowlerSide.eRoundTheWicket;
            if (state == GamePlayState.eBowlingControlSelection && balls == 2 && !isRound) match.RunUp.OnClickBowlerSideChangeBtn(BowlerSide.eRoundTheWicket);
            if (state is not (GamePlayState.eBowlerRunnerUp or GamePlayState.eBowlerAboutToThrowBall)) continue;
            // Once he is asked something on the way: the picture waits with the match.
            if (!wasAsked && match.mCameraController.mCurrentCamBehaviour == CameraType.eBowlingControlCam)
            {
                wasAsked = true;
                game.Press(Key.Escape);
                game.Advance(3);
                game.Press("NO");
            }
            var (camera, bowler) = (Camera.Main!, match.CurrentBowler.RootPosition);
            var chest = camera.Object.ToLocal(bowler + Vector3.UnitY * 1.1f);
            Assert.InRange(chest.Y / (chest.Z * camera.Rise), -0.85f, 0.5f);
            // The pitch lies beside him, not behind his back.
            Assert.Equal(isRound, chest.X > 0);
            farthest = MathF.Max(farthest, camera.Position.Z - bowler.Z);
            runs++;
        }
        Assert.True(wasAsked && runs > 300 && match.Innings.currentBowlerSide == BowlerSide.eRoundTheWicket);
        Assert.InRange(farthest, 4, 11.5f);
    }

    private static float NearestRunner(PhysicsSceneManager match, Camera camera)
    {
        var batters = new[] { match.mBatsmanManager.mStrikerBatsman,
            match.mBatsmanManager.mNonStrikerBatsman }.Where(static each => each is { IsRunning: true }).Select(static each => each!.myCharacter);
        return (match.mFielderManager.GetActiveFielder is { } chaser ? batters.Append(chaser.myCharacter) : batters)
            .Select(who => Vector3.Distance(camera.Position, who.RootPosition)).DefaultIfEmpty(float.MaxValue).Min();
    }

    [Fact]
    public void Whoever_waits_below_a_high_ball_is_in_the_picture()
    {
        // One goes up behind the striker's back, to the keeper.
        var together = WatchHighBalls(68);
        // Not every match has a high catch.
        for (var seed = 9; together < 1.5; seed++)
        {
            Assert.True(seed < 20);
            together += WatchHighBalls(seed);
        }
    }

    /// <summary>How long ball and catcher were seen together: first one sees both, then his face alone.</summary>
    private static double WatchHighBalls(int seed)
    {
        // So long one looks at the stroke itself.
        const double patience = 1;
        using var game = HeadlessHost.Start(seed);
        var play = PlayedMatch.Begin(seed);
        var match = play.Match;
        var isOver = false;
        play.Finished += _ => isOver = true;
        var (together, alone, longest) = (0.0, 0.0, 0.0);
        match.GamePlayStateChanged += (_, state) => { if (state == GamePlayState.eBallInField) alone = 0; };
        while (!isOver && Time.Now < 900)
        {
            game.Advance();
            if (match.mCurrentGamePlayState is not (GamePlayState.eBallInField or GamePlayState.eFielderReachedAtFieldPoint) || match.BallSeenAt.Y < 4
                || match.Chase.mCurrentCatchResult != CatchResult.eSuccessDirectCatch || match.mFielderManager.GetActiveFielder is not { } catcher) continue;
            var isSeen = IsInPicture(catcher.myCharacter.RootPosition + Vector3.UnitY);
            alone = isSeen ? 0 : alone + Time.Delta;
            if (isSeen && IsInPicture(match.BallSeenAt)) together += Time.Delta;
            longest = Math.Max(longest, alone);
        }
        Assert.InRange(longest, 0, patience);
        return together;
    }

    private static bool IsInPicture(Vector3 point) => Camera.Main!.ToViewport(point) is { X: > 0 and < 1, Y: > 0 and < 1, Z: > 0 };
}
