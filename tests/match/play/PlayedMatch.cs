/*
 * Plays a whole short match with a ScriptedPlayer on one side and keeps a BallRecord of each
 * scored ball. Play starts a headless host, prepares tables and tour, starts the match, attaches
 * the player, and lets Record subscribe to the match's events before it advances time until the
 * match reports its end. Record's handlers share local variables: what is noted while a ball is
 * bowled waits there until BallScored turns it into a record. Begin prepares a match the same way,
 * but in a game that already runs, and returns at once without recording.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>A short match between a scripted player and the computer, played on the headless host as fast as it goes.</summary>
public sealed class PlayedMatch
{
    /// <summary>The first tour makes it easy for newcomers; here nobody is one.</summary>
    public const int UsualTour = 2;

    /// <summary>
    /// The index is the side: 0 for the scripted player, 1 for the opponent, as Squad marks it with
    /// mIsForOpponent.
    /// </summary>
    private static readonly CharacterId[][] Squads =
    [
        [CharacterId.Revav, CharacterId.Dorez, CharacterId.DezAD, CharacterId.Zezo, CharacterId.Slingshot, CharacterId.Trishot, CharacterId.Barricade],
        [CharacterId.Frio, CharacterId.Bolt, CharacterId.Hercules, CharacterId.Gunner, CharacterId.QuickSand, CharacterId.Mysterio, CharacterId.Whirligig],
    ];

    /// <summary>
    /// In the order of scoring. Play may replace the last entry once the result is known.
    /// </summary>
    public List<BallRecord> Balls { get; } = [];
    public bool HasWon { get; private set; }
    /// <summary>
    /// Game time when the match was over, read before the host is disposed.
    /// </summary>
    public double Seconds { get; private set; }

    /// <summary>Warnings and errors of the game. A sound match has none.</summary>
    public Complaints Complaints { get; } = new();

    /// <summary>
    /// Given legends replace the names only; which still decides whose squad it is.
    /// </summary>
    public static TeamDataHolder Squad(int which, IEnumerable<CharacterId>? legends = null) => new()
    {
        mIsForOpponent = which == 1,
        characterSharedDataList = [.. (legends ?? Squads[which]).Select(static id => new CharacterSharedData { mCharacterId = id })],
    };

    public static PlayedMatch Play(int seed, Skill skill, StadiumName stadium = StadiumName.Outdoor_Jamaica, PlayerState side = PlayerState.eBattingTeam,
        int number = 1, Action<BallRecord>? told = null, CharacterId[]? mine = null, CharacterId[]? theirs = null, int difficulty = 1)
    {
        // Disposed in reverse order when Play leaves, even by an exception: first the listening,
        // then the host.
        using var game = HeadlessHost.Start(seed);
        var result = new PlayedMatch();
        using var listening = result.Complaints;
        BackendTables.Tell();
        var isOver = false;
        DataContainer.Instance.toursData.currentTourIndex = UsualTour;
        var play = ShortMatch.Start(new ShortMatchSetup(Squad(0, mine), Squad(1, theirs), side, Difficulty: difficulty, Seed: seed, Stadium: stadium));
        play.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill, player.Seed) = (play.Match, skill, seed));
        // Only sets flags; AdvanceUntil below sees isOver and stops.
        play.Finished += won => (isOver, result.HasWon) = (true, won);
        result.Record(play.Match, number, told);
        // False means that the limit ran out before Finished came. The message names the seed and
        // both states, so that the same match can be played again.
        if (!game.AdvanceUntil(() => isOver, 1500))
            throw new TimeoutException($"The match with seed {seed} hangs in {play.Match.mCurrentGamePlayState}, {play.Match.mCurrentGameState}.");
        // Marks the last ball as the winning one only if the side that batted second has won. With
        // the computer batting and HasWon false, both sides of the comparison are false, so it is
        // marked; had the player defended his total, it would not be. Needs at least one recorded
        // ball.
        if (result.Balls[^1] is { Innings: 2 } last && last.Side == "player" == result.HasWon) result.Balls[^1] = last with { Wins = true };
        result.Seconds = Time.Now;
        return result;
    }

    /// <summary>One that plays itself in the running game, for those who want to watch: indoors or out, with either side first.</summary>
    public static ShortMatch Begin(int seed, StadiumName? at = null)
    {
        BackendTables.Tell();
        DataContainer.Instance.toursData.currentTourIndex = UsualTour;
        // Without a given stadium, seeds 0 and 2 bat first outdoors, 1 bowls first outdoors, and 3
        // bowls first indoors; then it repeats.
        var side = seed % 2 == 0 ? PlayerState.eBattingTeam : PlayerState.eBowlingTeam;
        var stadium = at ?? (seed % 4 < 3 ? StadiumName.Outdoor_Jamaica : StadiumName.Indoor_Kolkata);
        var play = ShortMatch.Start(new ShortMatchSetup(Squad(0), Squad(1), side, Seed: seed, Stadium: stadium));
        play.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill, player.Seed) = (play.Match, Skill.Of("fair"), seed));
        return play;
    }

    private void Record(PhysicsSceneManager match, int number, Action<BallRecord>? told)
    {
        // Captured by the handlers below and overwritten with each ball, except innings, which
        // changes once the first is over.
        var (released, innings, freeHit) = (0.0, 1, false);
        Vector3[] placed = [];
        var used = (Batting: AbilityType.eNone, Bowling: AbilityType.eNone);
        match.GameStateChanged += (_, page) => { if (page == GameState.eFirstInningOver) innings = 2; };
        match.GamePlayStateChanged += (_, state) =>
        {
            if (state == GamePlayState.eBowlingControlSelection) freeHit = match.Ball.IsFreeHit;
            if (state == GamePlayState.eBowlerThrowBall)
            {
                released = Time.Now;
                // Copied at the release, so that Room is measured against the field as it stood
                // then.
                placed = [.. match.mFielderManager.FieldPlaces];
                used = (match.mAbilityManager.GetCurrentBattingAbilityType(), match.mAbilityManager.GetCurrentBowlingAbilityType());
            }
            // Checked at each change of state. It adds a complaint instead of throwing, so the
            // match plays on.
            if (!IsFinite(match.BallPosition) || !IsFinite(match.ShotForce.mFinalVelocity)) Complaints.Add($"The ball is nowhere in {state}.");
        };
        match.BallScored += () =>
        {
            // The score includes this ball by now, so Needed adds its runs back: target 50 and
            // total 34 after a four give 20. Room needs places noted at a release, as Min throws
            // on an empty array.
            var (delivery, shot, score) = (match.Delivery.myBowlingData, match.ShotRecord.myBattingData, match.mScoreManager);
            // Counted balls before this one. The counter already includes it, unless it was an
            // extra or a run-out on a no-ball. A counter of 7 after a counted ball gives 6, so
            // over 2, ball 1; a wide at counter 6 gets the same number.
            var before = match.Innings.ballCounter - (score.currentBallResult.IsExtra() || score.mIsRunoutAtNoBall ? 0 : 1);
            var ball = new BallRecord
            {
                Match = number,
                Innings = innings,
                Over = before / 6 + 1,
                Ball = before % 6 + 1,
                Side = match.IsBatting ? "player" : "computer",
                Bowler = match.CurrentBowler.GetMyCharacterId.ToString(),
                Batter = match.Striker.GetMyCharacterId.ToString(),
                Partner = match.mBatsmanManager.mNonStrikerBatsman!.myCharacter.GetMyCharacterId.ToString(),
                Delivery = FormattableString.Invariant($"{match.Delivery.currentBowlingSpeed:0} km/h {delivery.pitchPointerPosx:0.0} {delivery.pitchPointerPosz:0.0}"),
                From = match.Innings.currentBowlerSide,
                Shot = shot.perfectDataIndex < 0 ? "" : match.ShotSearch.mCurrentBattingShotData.mShotName,
                IsSignature = shot.perfectDataIndex >= 0 && match.Shot.IsSignatureShot,
                Output = ((BatsmanOutput)shot.finalBatsmanOutput).ToString(),
                Timing = ((BatsmanHitTiming)shot.batsmanHitTiming).ToString(),
                BattingAbility = used.Batting,
                BowlingAbility = used.Bowling,
                Result = score.currentBallResult,
                Behind = score.resurveInCaseOfNoBall,
                RunOutOnNoBall = score.mIsRunoutAtNoBall,
                FreeHit = freeHit,
                Runs = score.currentBallTotalRun,
                Wanted = match.IsBatting ? null : match.mBattingAIController.mAIBallResult,
                Needed = match.IsBatting ? 0 : match.mBattingAIController.TargetRunForAI - score.totalScore + score.currentBallTotalRun,
                Lofted = match.ShotForce.IsloftedShot,
                Aside = Math.Round(MathF.Abs(float.RadiansToDegrees(MathF.Atan2(match.ShotForce.mFinalVelocity.X, match.ShotForce.mFinalVelocity.Z)))),
                Speed = Math.Round(match.ShotForce.mFinalVelocity.Length(), 1),
                FieldedAt = Math.Round(Vector3.Distance(match.Chase.fielderBallConnectPoint, match.mBatsmanManager.GetStrikerBatsmanPos), 1),
                Room = Math.Round(placed.Min(place => Vector3.Distance(place with { Y = 0 }, Down(match) with { Y = 0 })), 1),
                FieldedAfter = Math.Round(match.Chase.fielderWaitTime + match.Chase.fielderRunningTime, 2),
                Ran = match.Ball.mScoreBroadcastData.mCountThroughRunning,
                Out = score.currentBallResult.IsOut(),
                ThrownWide = match.Chase.mIsTrajectoryForOverThrow,
                Total = score.totalScore,
                Wickets = score.totalWickets,
                Seconds = Math.Round(Time.Now - released, 2),
            };
            // Told gets the record during play, so it never carries the Wins that Play sets
            // afterwards.
            Balls.Add(ball);
            told?.Invoke(ball);
        };
    }

    /// <summary>Where a ball comes down if nobody catches it.</summary>
    private static Vector3 Down(PhysicsSceneManager match) => match.Foresight.startOfFlight + match.ShotForce.mFinalVelocity with { Y = 0 } * (match.ShotForce.mFinalVelocity.Y * 2 / 9.81f);

    /// <summary>
    /// One NaN or infinite component is enough to fail.
    /// </summary>
    private static bool IsFinite(Vector3 v) => float.IsFinite(v.X) && float.IsFinite(v.Y) && float.IsFinite(v.Z);
}
