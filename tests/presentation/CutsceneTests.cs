/*
 * Plays films in a match and checks which shots they choose, whom they show, when their ends are
 * heard, and what they leave behind. xUnit makes a new instance for each test case, so each has
 * its own game, match and list of callbacks. Most tests set currentBallResult before PlayCutScene,
 * because the choice of shots depends on the state of the match at that call. They then step the
 * game, often end the film with RemoveCutscene, and look at Shots, the camera's loan, or the
 * people on the field.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class CutsceneTests : IDisposable
{
    /// <summary>
    /// Field initialisers run before the constructor's body, so the game is there when the match
    /// starts in it.
    /// </summary>
    private readonly Game game = HeadlessHost.Start();
    /// <summary>
    /// What the films' callbacks have said, in the order in which they came; the tests compare both
    /// order and number.
    /// </summary>
    private readonly List<string> said = [];
    private readonly PhysicsSceneManager match;

    public CutsceneTests()
    {
        match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam,
            Stadium: StadiumName.Outdoor_Jamaica)).Match;
        // The match sets itself up over many frames. Tests begin where a bowler is to be chosen,
        // before the first ball; if that isn't reached within 20 seconds, the test fails here and
        // not somewhere in its middle.
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 20));
    }

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Three rules in one run: a taunt gives way to a later film, a film under way refuses later
    /// ones, and whoever asked hears the end in either case.
    /// </summary>
    [Fact]
    public void What_runs_is_seen_to_its_end_and_every_end_is_heard_once()
    {
        var (sheet, films) = (match.mGamePlayUIController.Sheet, match.mTimelineManager);
        films.PlayCutScene("TM_Taunt_Disco", default, () => said.Add("taunt"));
        game.Advance(0.5);
        // A taunt holds up nobody.
        films.PlayCutScene("TM_SA_1", default, () => said.Add("first"));
        game.Advance(0.5);
        // The sheet of the match's controls is invisible while the film runs, and is back at 1
        // once it has been removed.
        Assert.Equal(0, sheet.Opacity);
        // The last argument is a second callback, which a refused film must not call. The end
        // callback does come, so that whoever waits for it can go on.
        films.PlayCutScene("TM_SA_2", default, () => said.Add("refused"), () => said.Add("never begins"));
        films.PlayCutScene("TM_Taunt_Disco", default, () => said.Add("refused too"));
        game.Advance(0.1);
        // "first" is missing here because its film still runs; the two that were refused have been
        // answered before it.
        Assert.Equal(["taunt", "refused", "refused too"], said);
        Assert.True(films.IsPlaying && match.mCameraController.IsLent);
        films.RemoveCutscene();
        game.Advance(0.1);
        Assert.Equal(["taunt", "refused", "refused too", "first"], said);
        Assert.False(match.mCameraController.IsLent);
        Assert.Equal(1, sheet.Opacity);
        // Time enough for a callback that comes twice: it would be a fifth entry.
        game.Advance(4);
        Assert.Equal(4, said.Count);
    }

    /// <summary>As many as a good innings has, of one kind.</summary>
    [Theory]
    [InlineData(nameof(CutScenesInGame.TM_Drone_Four), BallResult.eFour)]
    [InlineData(nameof(CutScenesInGame.TM_Drone_Six), BallResult.eSix)]
    [InlineData(nameof(CutScenesInGame.TM_Drone_CatchOut), BallResult.eCatchOut)]
    [InlineData(nameof(CutScenesInGame.TM_Wicket_Trishot), BallResult.eBoldOut)]
    [InlineData(nameof(CutScenesInGame.TM_Drone_Wide), BallResult.eWideBall)]
    public void No_film_looks_like_the_last_one_and_none_comes_all_the_time(string film, BallResult result)
    {
        match.mScoreManager.currentBallResult = result;
        List<string> films = [];
        // Nine times the same request after the same result, so that a difference can only come
        // from what was shown before or from chance.
        for (var i = 0; i < 9; i++)
        {
            match.mTimelineManager.PlayCutScene(film, default);
            game.Advance(0.1);
            // The shots are joined to one string: two films count as equal only when they have the
            // same shots in the same order.
            films.Add(string.Join(" + ", match.mTimelineManager.Shots));
            match.mTimelineManager.RemoveCutscene();
            game.Advance(0.1);
        }
        // The list is paired with itself moved on by one: nine films give eight pairs of
        // neighbours.
        Assert.All(films.Zip(films.Skip(1)), static pair => Assert.NotEqual(pair.First, pair.Second));
        // No film may come more than three times in nine, so there are at least three different
        // ones. Two that take turns would pass the check above, but fail here with five and four.
        Assert.All(films.GroupBy(static each => each), static each => Assert.InRange(each.Count(), 1, 3));
    }

    /// <summary>The second one of its kind has one short picture. Only a no-ball brings something each time.</summary>
    [Theory]
    [InlineData(nameof(CutScenesInGame.TM_Drone_Four), BallResult.eFour, true)]
    [InlineData(nameof(CutScenesInGame.TM_DroneVar_Bowler_Reaction_to_Six_02), BallResult.eSix, true)]
    [InlineData(nameof(CutScenesInGame.TM_Drone_Wide), BallResult.eWideBall, true)]
    [InlineData(nameof(CutScenesInGame.TM_Drone_NoBall), BallResult.eNoBall, false)]
    public void What_one_has_seen_before_is_told_in_short(string film, BallResult result, bool isShorter)
    {
        match.mScoreManager.currentBallResult = result;
        List<int> shots = [];
        for (var i = 0; i < 3; i++)
        {
            match.mTimelineManager.PlayCutScene(film, default);
            // The shots are chosen within PlayCutScene itself, so they can be counted before a
            // frame has passed.
            shots.Add(match.mTimelineManager.Shots.Count);
            match.mTimelineManager.RemoveCutscene();
            game.Advance(0.1);
        }
        // Only the third showing is judged: one shot where the film gets shorter, two for the
        // no-ball.
        Assert.Equal(isShorter ? 1 : 2, shots[^1]);
    }

    [Fact]
    public void What_only_this_moment_has_is_shown_now()
    {
        // He goes without a run; nobody had hit this bowler before.
        match.mScoreManager.currentBallResult = BallResult.eBoldOut;
        // The shots of both showings are put together. It is enough when one of them has the
        // wanted shot, but neither may have the other one.
        List<string> seen = [];
        for (var i = 0; i < 2; i++)
        {
            match.mTimelineManager.PlayCutScene(nameof(CutScenesInGame.TM_Wicket_Disappointment_Huddle), default);
            seen.AddRange(match.mTimelineManager.Shots);
            match.mTimelineManager.RemoveCutscene();
        }
        Assert.Contains("GoesForNothing", seen);
        Assert.DoesNotContain("TakerHushes", seen);
    }

    /// <summary>Each of them has faced one ball; the one who is about to be told of comes from the same bowler.</summary>
    [Theory]
    [InlineData(BallResult.eNone, 0, BallResult.eSix, false, "Answer")]
    [InlineData(BallResult.eNone, 1, BallResult.eSix, false, null)]
    [InlineData(BallResult.eNoBall, 7, BallResult.eBoldOut, false, "Revenge")]
    [InlineData(BallResult.eFour, 24, BallResult.eWideBall, false, null)]
    [InlineData(BallResult.eFour, 24, BallResult.eFour, false, "Milestone")]
    [InlineData(BallResult.eNone, 0, BallResult.eRunOut, false, "Duck")]
    [InlineData(BallResult.eNone, 0, BallResult.eRunOut, true, "GoodInnings")]
    public void What_has_been_before_gives_a_ball_its_meaning(BallResult before, int made, BallResult now, bool isPartnerOut, string? meaning)
    {
        // The partner gets 20 runs, so that he and the striker have different stories. In the
        // run-out cases the striker has made 0: if he goes it is a "Duck", if his partner goes it
        // is a "GoodInnings".
        var partner = match.mBatsmanManager.mNonStrikerBatsman!.myCharacter;
        Play(partner, BallResult.eFour, 20);
        // The striker's earlier ball makes the difference. A six after a ball without runs is an
        // "Answer", but not after one that brought a run; a wicket after a no-ball that was hit
        // for six is "Revenge".
        Play(match.Striker, before, made);
        (match.mScoreManager.currentBallResult, match.mScoreManager.Announced) = (now, (now.IsBoundary() ? 4 : now == BallResult.eWideBall ? 1 : 0, 0, 1));
        // This field says who is out. Left as it is, the moment is told of the striker.
        if (isPartnerOut) match.mBatsmanManager.mLoadNewCharInPlaceOf = BatsmanSubState.eNonStiker;
        // The moment is made last, when the balls before, the result and the announced runs are
        // all in place. With 24 made, a boundary announced as 4 leads to 28 and is a "Milestone";
        // a wide, announced as 1, is not.
        var moment = new FilmMoment(match, []);
        // All five words are asked for, so a wrong one fails as well as a missing one. Where the
        // expected meaning is null, none of them may fit.
        Assert.All(["Answer", "Revenge", "Milestone", "Duck", "GoodInnings"], word => Assert.Equal(word == meaning, moment.Has([word])));

        // Writes a ball straight into the scoreboard, as if the current bowler had bowled it;
        // nothing moves on the field. A no-ball also carries what was hit off it, here a six.
        void Play(Character who, BallResult result, int runs) => match.scoreboard.UpdateScoreboard(new ScoredBall(1, who.GetMyCharacterId,
            match.CurrentBowler.GetMyCharacterId, result, runs, 0, IsOutdoor: true, BatsmanOutput.eGoodShot, new MyBowlingData(), 40,
            ResultInCaseOfNoball: result == BallResult.eNoBall ? BallResult.eSix : BallResult.eNone));
    }

    /// <summary>A six off the very last ball: nobody is glad when it isn't enough, not even to break the tie.</summary>
    [Theory]
    [InlineData(5, BallResult.eNone, CutScenesInGame.TM_Drone_Six, "HeroWins")]
    [InlineData(6, BallResult.eNone, CutScenesInGame.TM_DroneVar_ChitChat, "HeroWins")]
    [InlineData(6, BallResult.eSix, CutScenesInGame.TM_Drone_Six, "HeroTooLate")]
    [InlineData(9, BallResult.eNone, CutScenesInGame.TM_DroneVar_Tapping_Pitch, "HeroTooLate")]
    public void The_last_six_is_shown_as_what_it_is_worth(int theirs, BallResult theirBall, CutScenesInGame film, string shot)
    {
        // The judge is fed directly, which brings the match to its last ball without playing it.
        var judge = match.scoreboard.Judge;
        // One ball stands for the whole first innings. Its result counts too: with 6 against 6 the
        // striker wins if the others had no six, and is too late if they had one.
        judge.Count(new JudgedBall(theirBall, theirs, 1));
        // The innings must change before the empty balls are counted, for they use up the second
        // side's balls until one is left. The six itself is only announced, not yet counted.
        match.scoreboard.InnningsOver();
        while (judge.BallsLeft > 1) judge.Count(new JudgedBall(BallResult.eNone, 0, 2));
        (match.mScoreManager.currentBallResult, match.mScoreManager.Announced) = (BallResult.eSix, (6, 0, 1));
        // The cases ask for different films and still expect the same shots: what the six is worth
        // decides, not the name of the film. Against 5 it wins, against 9 it doesn't.
        match.mTimelineManager.PlayCutScene(film.ToString(), default);
        Assert.Equal([shot], match.mTimelineManager.Shots);
    }

    /// <summary>Whoever has something of his own shows it first; then it is the turn of all the other ways.</summary>
    [Fact]
    public void Nobody_celebrates_as_he_or_another_one_has_just_done()
    {
        match.mScoreManager.currentBallResult = BallResult.eSix;
        List<string> deeds = [];
        for (var i = 0; i < 8; i++)
        {
            // Striker and partner take turns, four times each, so neighbours in the list belong to
            // different men.
            match.mTimelineManager.ShowFeeling(i % 2 == 0 ? match.Striker : match.mBatsmanManager.mNonStrikerBatsman!.myCharacter, "Triumph");
            deeds.Add((i % 2 == 0 ? match.Striker : match.mBatsmanManager.mNonStrikerBatsman!.myCharacter).CurrentState);
        }
        // Each man's first joy is the same state; only from the third on is repetition forbidden.
        Assert.Equal(["TM_Drone_Six", "TM_Drone_Six"], deeds[..2]);
        // Six deeds are left after the first two, which makes five pairs of neighbours.
        Assert.All(deeds.Skip(2).Zip(deeds.Skip(3)), static pair => Assert.NotEqual(pair.First, pair.Second));
    }

    /// <summary>It falls for seconds: whoever has to hit the next ball sees nothing through it.</summary>
    [Fact]
    public void No_confetti_falls_into_the_next_ball()
    {
        match.mScoreManager.currentBallResult = BallResult.eSix;
        match.mTimelineManager.PlayCutScene(nameof(CutScenesInGame.TM_Drone_Six), default);
        // First it has to fall. Without this, a film that has no confetti at all would pass the
        // check at the end.
        Assert.True(game.AdvanceUntil(IsFalling, 3));
        match.mTimelineManager.RemoveCutscene();
        game.Advance(0.1);
        // Removing the film must take away the particles that are already in the air, not only
        // stop new ones.
        Assert.False(IsFalling());

        static bool IsFalling() => Game.All<Particles>().Any(static each => each.Style == "Confetti");
    }

    /// <summary>They stand from edge to edge while the six is still told: by a loud word, by how far it flew, and by the umpire's sign.</summary>
    [Fact]
    public void Those_who_jump_up_from_their_bench_keep_their_faces()
    {
        EnvironmentManager.Build(nameof(StadiumName.Outdoor_Jamaica));
        match.mScoreManager.currentBallResult = BallResult.eSix;
        // This and the two calls after the film has begun bring up all that could lie over the
        // faces: the billboard's moment, the loud word and the longest six.
        match.Billboards.ShowBillboard("eBoundarySix");
        game.Advance(0.5);
        match.mTimelineManager.PlayCutScene("BenchJumps", default);
        match.mGamePlayUIController.hudDisplayScore.UpdateScoreAnimation(ScoreAnimationType.Quorvale);
        match.mGamePlayUIController.LongestSix.checkForRecord(70);
        game.Advance(0.3);
        // Taken only now, since Single fails unless exactly one drone carries a sign. The camera
        // and the sign are kept as objects, so their positions are read anew in each frame.
        var (view, eye, sign) = (new FreeView(match), Camera.Main!.Object, Game.All<DroneState>().Single(static drone => drone.HasSign).Object);
        for (var i = 0; i < 30; i++)
        {
            game.Advance();
            Assert.True(Vector3.Distance(eye.Position, sign.Position) > 5, "The umpire hangs before them.");
            Assert.All([Game.All<Cheer>().Single(), (Widget)match.mGamePlayUIController.inGameFeedBackPanel], words =>
            {
                // The middle of the words as seen from the middle of the canvas: words in the very
                // centre give zero both ways. HasFace takes the height first and then the side.
                var off = words.Middle - Game.Service<Canvases>().Units / 2;
                // Words that have shrunk to 0.3 or less may lie anywhere, as they cover next to
                // nothing.
                Assert.False(words.Scale > 0.3f && view.HasFace(new(words.Width, words.Height), off.Y, off.X), $"{words.Name} lies over a face.");
            });
        }
    }

    [Theory]
    [InlineData("LuckyMet")]
    [InlineData("WrongAndInTrouble")]
    public void The_umpires_sign_hides_nobody_who_comes_into_the_picture(string shot)
    {
        EnvironmentManager.Build(nameof(StadiumName.Outdoor_Jamaica));
        match.mScoreManager.currentBallResult = BallResult.eNoBall;
        match.Billboards.ShowBillboard("eNoBall");
        game.Advance(0.5);
        match.mTimelineManager.PlayCutScene(shot, default);
        game.Advance(0.1);
        var (camera, sign) = (Camera.Main!, Game.All<DroneState>().Single(static drone => drone.HasSign).Object);
        // The picture moves, so each of 50 frames is looked at: somebody may walk behind the sign
        // later on.
        for (var i = 0; i < 50; i++)
        {
            game.Advance();
            // The sign has a width, so its edge is taken 0.08 of the picture before its middle.
            // With the sign at 0.85 the edge is at 0.77: somebody at 0.80 is hidden, somebody at
            // 0.70 is not.
            var left = camera.ToViewport(sign.Position).X - 0.08f;
            // Only people whom this film directs count, and only between 0.5 and 8 before the
            // camera. Others may stand behind the sign.
            Assert.All(match.mFielderManager.mTotalFielders.Select(static fielder => fielder.myCharacter).Append(match.mBatsmanManager.mNonStrikerBatsman!.myCharacter),
                who => Assert.False(match.mTimelineManager.Directs(who) && camera.ToViewport(who.RootPosition) is { Z: > 0.5f and < 8 } at && at.X > left,
                    $"{who.GetMyCharacterId} stands behind the sign."));
        }
    }

    [Fact]
    public void Nobody_hears_the_end_of_a_film_whose_match_has_gone()
    {
        match.mTimelineManager.PlayCutScene("TM_SA_1", default, () => said.Add("over"));
        game.Advance(0.5);
        // The match goes while its film is under way. The callback belongs to it and would reach
        // into something that is no longer there.
        match.Object.Destroy();
        game.Advance(4);
        Assert.Empty(said);
    }

    [Fact]
    public void One_may_leave_while_a_legend_shows_off()
    {
        match.mTimelineManager.PlayCutScene("TM_SA_1", default, () => said.Add("over"));
        game.Advance(0.5);
        // The controls are invisible, yet the key to leave must still work.
        Assert.Equal(0, match.mGamePlayUIController.Sheet.Opacity);
        game.Press("leave");
        game.Advance(0.2);
        Assert.Contains(Game.All<Widget>(), static widget => widget is ForfeitPopup);
        // He says no, and the film has to reach its own end afterwards: nobody removes it here.
        match.mGamePlayUIController.hudDisplayScore.OnNoBtnPressed();
        Assert.True(game.AdvanceUntil(() => said.Count > 0, 4));
        // The one of the match is there again, and no second one.
        Assert.Equal(1, Game.All<KeyButton>().Count(static key => key is { Name: "leave", IsActive: true }));
    }

    [Theory]
    [InlineData(ShotAnimId.e_Shot_ff_helicopter)]
    [InlineData(ShotAnimId.e_Shot_bf_squarecut)]
    public void A_stroke_is_shown_again_as_it_was(ShotAnimId stroke)
    {
        (match.ShotSearch.mCurrentBattingShotData.mShotAnimId, match.ShotForce.mFinalVelocity) = (stroke, new Vector3(6, 12, 22));
        // The film takes the stroke and the ball's flight from the match, so both had to be set
        // before this call.
        match.mTimelineManager.PlayCutScene("StrokeAgain", default);
        var bat = match.Striker.Object.Get<Animator>()!.Bone("Hold.R");
        // Begins as high as it can: if the ball never appears, it stays there and the range check
        // fails.
        var nearest = float.MaxValue;
        for (var i = 0; i < 80; i++)
        {
            game.Advance();
            // The point lies 0.46 below the hand in the hand's own space, so it turns with the
            // bat. The nearest of 80 frames counts, since ball and bat meet only for a moment.
            if (Again() is { } ball) nearest = MathF.Min(nearest, Vector3.Distance(ball.Position, bat.ToWorld(new Vector3(0, -0.46f, 0.06f))));
        }
        Assert.InRange(nearest, 0, 0.3f);
        match.mTimelineManager.RemoveCutscene();
        game.Advance(0.1);
        // The second ball exists for the film alone and must go with it.
        Assert.Null(Again());

        SceneObject? Again() => match.Object.FindBelow("Ball again");
    }

    [Fact]
    public void A_film_looks_at_its_hero()
    {
        var hero = match.CurrentBowler;
        match.mTimelineManager.PlayCutScene("TM_Taunt_Disco", default, hero: hero);
        // Time for the hero to take up his state and for the camera to find him.
        game.Advance(0.5);
        Assert.Equal("TM_Taunt_Disco", hero.CurrentState);
        // One unit above his feet, so that his body and not the ground is sought in the middle of
        // the picture.
        var seen = Camera.Main!.ToViewport(hero.RootPosition + System.Numerics.Vector3.UnitY);
        Assert.InRange(seen.X, 0.3f, 0.7f);
        Assert.InRange(seen.Z, 1, 8);
    }

    [Fact]
    public void Whoever_is_out_is_there_in_the_first_picture_of_him()
    {
        // He was on his way for a run when the ball was caught, and would stand before those who are glad.
        match.mBatsmanManager.mStrikerBatsman!.Object.Position = new Vector3(0.5f, 0, 2);
        match.mScoreManager.currentBallResult = BallResult.eBoldOut;
        var wasHidden = false;
        // The same request may bring other shots each time, so three films are looked at.
        for (var film = 0; film < 3; film++)
        {
            match.mTimelineManager.PlayCutScene("TakenThenGone", default);
            game.Advance(0.3);
            var isCut = false;
            // A cut is known by the camera: more than one unit within a single frame is a jump and
            // not a movement. The loop also ends when the film does, and then isCut stays false
            // and the test fails.
            while (!isCut && match.mTimelineManager.IsPlaying)
            {
                // Noted before the step, so it tells only of frames before the cut. One hidden
                // frame in any of the three films is enough.
                wasHidden |= !match.Striker.IsShown;
                var before = Camera.Main!.Position;
                game.Advance();
                isCut = Vector3.Distance(Camera.Main!.Position, before) > 1;
            }
            // Looked at in the very frame of the cut: if he came back one frame later, this would
            // fail.
            Assert.True(isCut && match.Striker.IsShown, string.Join(" + ", match.mTimelineManager.Shots));
        }
        // Proves that he was away at all; otherwise the check above would say nothing about his
        // coming back.
        Assert.True(wasHidden);
    }

    [Theory]
    [InlineData(BatsmanSubState.eStriker)]
    [InlineData(BatsmanSubState.eNonStiker)]
    public void Whoever_is_run_out_has_to_go_and_not_his_partner(BatsmanSubState place)
    {
        match.mScoreManager.currentBallResult = BallResult.eRunOut;
        // A run-out can hit either of the two, and the result alone doesn't say whom. This has to
        // be set before the film chooses its actors.
        match.mBatsmanManager.mLoadNewCharInPlaceOf = place;
        match.mTimelineManager.PlayCutScene(nameof(CutScenesInGame.TM_Drone_RunOut), default, () => said.Add("over"));
        var (striker, partner) = (match.Striker, match.mBatsmanManager.mNonStrikerBatsman!.myCharacter);
        HashSet<Character> sad = [];
        // The condition also watches: whenever it is asked, it notes who shows a bowled reaction.
        // The set keeps each man once, however long he is sad.
        Assert.True(game.AdvanceUntil(() =>
        {
            foreach (var who in new[] { striker, partner })
                if (who.CurrentState.StartsWith("Batsman_Bowled_Reaction", StringComparison.Ordinal)) sad.Add(who);
            return said.Count > 0;
        }, 10));
        // Exactly one man, the right one: it fails if both are sad, and also if nobody is.
        Assert.Equal([place == BatsmanSubState.eStriker ? striker : partner], sad);
    }

    /// <summary>The last run was made before somebody was run out for another one.</summary>
    [Theory]
    [InlineData(0, "Reaction_Positive")]
    [InlineData(1, "Reaction_Negative")]
    public void A_wicket_is_a_joy_only_while_there_is_something_to_win(int runs, string mood)
    {
        // The first side has made nothing, so a single announced run wins the match, and the
        // wicket that comes with it is worth nothing any more.
        match.scoreboard.Judge.BeginSecondInnings();
        (match.mScoreManager.currentBallResult, match.mScoreManager.Announced) = (BallResult.eRunOut, (runs, 1, 1));
        var keeper = match.mFielderManager.GetCurrentWK;
        // The same joy is asked for in both cases; with the match lost, Play must turn it into a
        // negative reaction.
        keeper.Play(AnimIdForBowlerAndFielder.Reaction_Positive_ClapAndCelebrate);
        game.Advance(1);
        Assert.StartsWith(mood, keeper.myCharacter.CurrentState);
    }

    /// <summary>A click in the first picture, or somewhere in the middle, after any ball.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(0.4)]
    [InlineData(1.7)]
    public void Any_film_may_be_cut_short_and_nobody_stays_hidden(double after)
    {
        // Faults are gathered and not asserted one by one, so one run names all the films that
        // fail.
        List<string> faults = [];
        foreach (var film in Enum.GetValues<CutScenesInGame>().Where(static film => film != CutScenesInGame.eNone))
        {
            // A new counter for each film: a late callback of an earlier one can't be taken for
            // this one's.
            var heard = 0;
            match.mTimelineManager.PlayCutScene(film.ToString(), default, () => heard++);
            // With 0 no frame passes between beginning and end, so a film must also be able to
            // clear up what has hardly begun.
            if (after > 0) game.Advance(after);
            match.mTimelineManager.RemoveCutscene();
            game.Advance(0.2);
            var people = match.mFielderManager.mTotalFielders.Select(static fielder => fielder.myCharacter).Append(match.Striker)
                .Append(match.mBatsmanManager.mNonStrikerBatsman!.myCharacter);
            // One end, the camera given back, nothing running, the controls visible and everybody
            // shown. Should a film have ended by itself before the click, its end must not be
            // heard again.
            if (heard != 1 || match.mCameraController.IsLent || match.mTimelineManager.IsPlaying || match.mGamePlayUIController.Sheet.Opacity < 1
                || people.Any(static who => !who.IsShown))
                faults.Add($"{film}, heard {heard} times");
        }
        Assert.Empty(faults);
    }

    [Fact]
    public void A_click_beside_all_buttons_goes_on()
    {
        match.mTimelineManager.PlayCutScene(nameof(CutScenesInGame.TM_Drone_Six), default, () => said.Add("over"));
        game.Advance(0.5);
        // The film hasn't ended by itself, so the end that follows comes from the click.
        Assert.Empty(said);
        game.Press("go on");
        game.Advance(0.1);
        Assert.Equal(["over"], said);
        Assert.False(match.mTimelineManager.IsPlaying);
    }

    [Theory]
    [InlineData(VictoryCutscene.Kind.Champagne)]
    [InlineData(VictoryCutscene.Kind.Run)]
    [InlineData(VictoryCutscene.Kind.Selfie)]
    [InlineData(VictoryCutscene.Kind.Vehicle)]
    public void All_winners_are_in_the_picture_and_the_match_goes_on_once(VictoryCutscene.Kind what)
    {
        var party = VictoryCutscene.ShowCutscene(match, what, () => said.Add("over"));
        // The match's own routines stop after the party has begun; the party must still come to
        // its end without them.
        match.StopRoutines();
        game.Advance(1.5);
        var legends = party.Object.Get<TeamIntroCutscene>()!.Legends;
        Assert.Equal(7, legends.Count);
        foreach (var legend in legends)
        {
            // The head is what must be seen: within the picture from side to side, above its
            // lowest fifth, and more than one unit before the camera.
            var at = Camera.Main!.ToViewport(legend.PlaceOf("Head"));
            Assert.True(at is { X: > 0 and < 1, Y: > 0.2f and < 1, Z: > 1 }, $"{legend.GetMyCharacterId} is at {at}.");
        }
        game.Press("go on");
        // Long enough for the film's own end to come after the click; "over" must still be there
        // only once.
        game.Advance(5);
        Assert.Equal(["over"], said);
    }

    /// <summary>A picture may be drawn before anything has moved.</summary>
    [Theory]
    [InlineData(StadiumName.Outdoor_Mumbai)]
    [InlineData(StadiumName.Indoor_Dubai)]
    public void The_first_picture_of_a_ground_is_not_taken_out_of_its_grass(StadiumName ground)
    {
        var look = StadiumIntroCutscene.Over(ground);
        // No frame has passed yet, so the height must already be set by Over.
        Assert.True(look.Position.Y > 3);
        var opening = MatchOpening.Begin(look.Get<StadiumIntroCutscene>()!, ground, null, null, isShared: true);
        // A copy of the position, taken before the step. The opening's place after 0.02 seconds is
        // measured against it, and may be less than one unit away.
        var first = look.Position;
        game.Advance(0.02);
        Assert.True(first.Y > 1 && Vector3.Distance(first, opening.Object.Position) < 1, "It jumps.");
    }

    [Fact]
    public void A_bowler_who_is_hit_does_not_pull_the_same_face_twice()
    {
        // A fixed seed, so the same choices come in each run.
        var decider = new CutsceneDeciderScript(new Chance(3));
        // The decider remembers its last choice: the four is asked for first, then the six, and
        // the two must differ. Five rounds make a lucky hit unlikely.
        for (var i = 0; i < 5; i++)
            Assert.NotEqual(decider.GetBowlerCutscene(BallResult.eFour, default, false), decider.GetBowlerCutscene(BallResult.eSix, default, false));
        // After the last ball of the match the umpire has the word.
        Assert.Equal(CutScenesInGame.TM_Drone_Six, decider.GetBowlerCutscene(BallResult.eSix, default, true));
    }

    [Fact]
    public void Every_film_has_a_script()
    {
        var log = new List<string>();
        // Skip(1) leaves out the lowest value of the enum, so a new film must not be numbered
        // below it. Of each group of alternatives the first is taken; a film without a script
        // fails the pattern just as one that is too short, has one camera entry or has no acts.
        foreach (var film in Enum.GetValues<CutScenesInGame>().Skip(1))
            if (TimelineScript.Find(film.ToString()).CutTogether(static group => group[0]) is not { Seconds: > 1, Camera.Length: > 1, Acts.Length: > 0 })
                log.Add(film.ToString());
        Assert.Empty(log);
    }

    [Fact]
    public void Whoever_takes_a_wicket_is_not_alone_and_nobody_is_lost_in_the_film()
    {
        // ToArray fixes the places now. A query left open would read them after the film and
        // compare them with themselves.
        var places = match.mFielderManager.mTotalFielders.Select(static each => each.myCharacter.RootPosition).ToArray();
        match.mScoreManager.currentBallResult = BallResult.eBoldOut;
        match.mTimelineManager.PlayCutScene(nameof(CutScenesInGame.TM_Wicket_Trishot), default, () => said.Add("over"));
        // Three of them must be within 2.5 of the bowler at the same moment, and before 3.5
        // seconds have passed.
        Assert.True(game.AdvanceUntil(() => match.mFielderManager.mTotalFielders.Count(each =>
            Vector3.Distance(each.myCharacter.RootPosition, match.CurrentBowler.RootPosition) < 2.5f) >= 3, 3.5));
        game.Advance(4);
        // The picture goes on, and the match as well.
        Assert.Equal(["over"], said);
        Assert.True(match.mCameraController.IsLent);
        // No step follows: camera and fielders must be back as soon as this returns, and each
        // fielder exactly where he stood.
        match.mTimelineManager.RemoveCutscene();
        Assert.False(match.mCameraController.IsLent);
        Assert.Equal(places, match.mFielderManager.mTotalFielders.Select(static each => each.myCharacter.RootPosition));
    }

    /// <summary>What he does in a film is mirrored, and his bat stays where he has it; afterwards he stands as before.</summary>
    [Fact]
    public void Left_handers_keep_their_bats_in_every_film()
    {
        // The new man takes the striker's place; 1.5 seconds let him arrive before his hand and
        // place are noted.
        match.mBatsmanManager.mLoadNewCharInPlaceOf = BatsmanSubState.eStriker;
        match.mBatsmanManager.LoadNewCharacter(CharacterId.Frio);
        game.Advance(1.5);
        // Nobody bowls meanwhile.
        match.SetCurrentGamePlayState(GamePlayState.eRelaxState, true);
        match.StopRoutines();
        var (hand, place) = (Hand(), match.Striker.RootPosition);
        // Makes sure that he is a left-hander. With the bat in the other hand, the test would
        // prove nothing about mirroring.
        Assert.Equal("Hold.L", hand);
        List<string> faults = [];
        foreach (var film in Enum.GetNames<CutScenesInGame>().Skip(1).Concat(["TM_SA_Frio", "TM_Taunt_Samurai"]))
        {
            match.mTimelineManager.PlayCutScene(film, default, () => said.Add(film), hero: match.Striker);
            // Eight looks, 0.4 seconds apart, cover the first 3.2 seconds of each film.
            for (var i = 0; i < 8; i++)
            {
                game.Advance(0.4);
                if (Hand() != hand) faults.Add($"{film}: {match.Striker.CurrentState} has the bat in {Hand()}");
            }
            match.mTimelineManager.RemoveCutscene();
            game.Advance(0.1);
            // He may be off by half a unit. The place is the one from before the first film, so
            // small shifts can't add up unnoticed from film to film.
            if (Vector3.Distance(match.Striker.RootPosition, place) > 0.5f) faults.Add($"{film} leaves him at {match.Striker.RootPosition}, not {place}");
        }
        // The same fault may be seen in up to eight looks; Distinct names it once.
        Assert.True(faults.Count == 0, string.Join("; ", faults.Distinct()));

        // The bat hangs from a bone of the hand, and that bone's name tells which hand it is.
        string Hand() => match.Striker.Object.FindBelow("bat")!.Parent!.Name;
    }
}
