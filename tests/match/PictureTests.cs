using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>What one sees of a match: people who move like people, and a camera that finds them.</summary>
public sealed class PictureTests
{
    /// <summary>Seconds for whoever looks on.</summary>
    private const double LongestDull = 0.5, ShortestCut = 0.5;

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(5)]
    public void Fielders_run_where_they_go_and_the_camera_never_shows_an_empty_field(int seed)
    {
        using var game = HeadlessHost.Start(seed);
        var play = PlayedMatch.Begin(seed);
        var isOver = false;
        play.Finished += _ => isOver = true;
        var (odd, crowded) = (new Dictionary<string, int>(), new List<string>());
        var watch = new FieldWatch(play.Match, (who, role, what) =>
        {
            var key = $"{role} {what} in {who.CurrentState}";
            if (role == "keeper" && what.StartsWith("stands in batter", StringComparison.Ordinal)) crowded.Add(key);
            if (role != "batter" && what is "slides" or "jumps") odd[key] = odd.GetValueOrDefault(key) + 1;
        });
        var (empty, longest, beyondWalls) = (0, 0, 0);
        var (dull, dullest, cuts, lastCut, hasty) = (0.0, 0.0, new CutWatch(), 0.0, 0);
        var (opacity, popped) = (new Dictionary<Character, float>(), new List<string>());
        var hall = Tables.Get<ArenaTable>("arena");
        while (!isOver && Time.Now < 1500)
        {
            game.Advance();
            watch.Look();
            if (play.Match.mBatsmanManager.mStrikerBatsman == null || Camera.Main is not { } camera) continue;
            empty = PictureWatch.ShowsSomething(play.Match, camera) ? 0 : empty + 1;
            longest = Math.Max(longest, empty);
            dull = PictureWatch.IsDull(play.Match, camera) ? dull + Time.RealDelta : 0;
            if (dull > LongestDull) dullest += Time.RealDelta;
            var isCut = cuts.IsCut(camera);
            foreach (var who in PictureWatch.Visible(play.Match, camera))
            {
                var now = who.Object.Get<CharacterLook>()!.Opacity;
                if (!isCut && now - opacity.GetValueOrDefault(who, 1) > 0.5f)
                    popped.Add($"{who.Object.Name} in {play.Match.mCurrentGamePlayState}, seen by {camera.Object.Name}, {Time.Now:0.00} s");
            }
            opacity.Clear();
            foreach (var who in PictureWatch.Everybody(play.Match)) opacity[who] = who.Object.Get<CharacterLook>()!.Opacity;
            if (isCut)
            {
                if (play.Match.mCurrentGamePlayState is > GamePlayState.eBallInField and < GamePlayState.eDroneUmpireState
                    && Time.RealNow - lastCut < ShortestCut)
                    hasty++;
                lastCut = Time.RealNow;
            }
            var eye = camera.Position;
            if (!play.Match.IsOutdoor && (MathF.Abs(eye.X) > hall.HalfWidth || eye.Z < hall.Back || eye.Z > hall.Front)) beyondWalls++;
        }
        // One frame in which somebody finds his feet is nothing that anybody sees.
        Assert.DoesNotContain(odd, static each => each.Value > 3);
        // Each has a place of his own at the stumps.
        Assert.Empty(crowded);
        // Whoever has faded for a picture stays away as long as one sees it.
        Assert.True(popped.Count == 0, string.Join("; ", popped));
        // Nor is a third of a second.
        Assert.InRange(longest, 0, 20);
        // Whatever shows only dots and backs gives way to something better, and nobody sees pictures that he can't understand.
        Assert.InRange(dullest, 0, 4);
        Assert.InRange(hasty, 0, 8);
        // From behind a wall one would see its boards and numbers from behind.
        Assert.Equal(0, beyondWalls);
    }

    /// <summary>Who hits early stops the camera between them.</summary>
    [Fact]
    public void Of_those_at_the_bowlers_end_no_head_is_left_at_the_lower_edge()
    {
        const float near = 7.5f;
        using var game = HeadlessHost.Start();
        BackendTables.Tell();
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBowlingTeam, Stadium: StadiumName.Indoor_Kolkata)).Match;
        var isNear = false;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eExecuteShot, 60));
        for (; match.mCameraController.IsShown; game.Advance())
            foreach (var who in new[] { match.CurrentBowler, match.mBatsmanManager.mNonStrikerBatsman!.myCharacter })
            {
                if (Camera.Main!.Position.Z - who.RootPosition.Z is not (> 0 and < near)) continue;
                isNear = true;
                Assert.Equal(0, who.Opacity);
            }
        Assert.True(isNear, "The camera has left them behind.");
    }

    /// <summary>Also where it is only one run: else nobody knows why it counts. Under a ball that may be caught one looks at the catcher.</summary>
    [Fact]
    public void Between_walls_one_sees_which_board_the_ball_meets()
    {
        using var game = HeadlessHost.Start(14);
        var play = PlayedMatch.Begin(14, StadiumName.Indoor_Kolkata);
        var (isOver, seen, unseen) = (false, 0, new List<string>());
        play.Finished += _ => isOver = true;
        play.Match.WallHit += (worth, at, isFirst) =>
        {
            if (!isFirst || play.Match.Chase.MayBeCaught) return;
            if (PictureWatch.IsBoardSeen(play.Match, Camera.Main!)) seen++;
            else unseen.Add($"{worth} at {at}, {Time.Now:0.0} s");
        };
        Assert.True(game.AdvanceUntil(() => isOver, 1500));
        Assert.Empty(unseen);
        Assert.InRange(seen, 10, 30);
    }

    /// <summary>There is nothing above the boards that it could bounce off.</summary>
    [Fact]
    public void A_ball_that_flies_over_the_boards_of_a_hall_is_gone_among_the_people()
    {
        using var game = HeadlessHost.Start(7);
        var match = PlayedMatch.Begin(7, StadiumName.Indoor_Kolkata).Match;
        var (hall, kept) = (Tables.Get<ArenaTable>("arena"), 0);
        match.WallHit += (_, at, isFirst) => { if (isFirst && at.Y > hall.Gallery) kept++; };
        Assert.True(game.AdvanceUntil(() => kept > 0, 300));
        var ball = match.actualBall.FindBelow("Ball's figure")!.Get<ModelView>()!;
        Assert.True(game.AdvanceUntil(() => ball.Opacity == 0, 1));
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall, 30));
        Assert.Equal(1, ball.Opacity);
    }

    /// <summary>The keeper throws himself after a stray throw that lies at the boards.</summary>
    [Fact]
    public void Who_bends_for_a_ball_at_a_wall_keeps_his_head()
    {
        using var game = HeadlessHost.Start(7);
        var match = PlayedMatch.Begin(7, StadiumName.Indoor_Kolkata).Match;
        const float near = 2;
        var (hall, balls, isAtWall) = (Tables.Get<ArenaTable>("arena"), 0, false);
        match.BallScored += () => balls++;
        while (balls < 2 && Time.Now < 60)
        {
            game.Advance();
            if (match.mBatsmanManager.mStrikerBatsman == null || Camera.Main is not { } camera) continue;
            Assert.False(PictureWatch.IsInWall(match, camera));
            isAtWall |= match.mFielderManager.GetActiveFielder?.myCharacter.RootPosition is { } at
                && (MathF.Abs(at.X) > hall.HalfWidth - near || at.Z < hall.Back + near);
        }
        Assert.True(isAtWall, "Nobody comes to a wall.");
    }
}
