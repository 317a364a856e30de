using System.Numerics;
using Api;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>Two scripted players meet, each at a device of his own, in one thread.</summary>
/// <param name="FirstHasWon">Nothing when the match never ended there.</param>
/// <param name="FirstBook">What the first device wrote down, a line for each ball.</param>
/// <param name="Words">Of each ball, what its batter told, and what the bowler has seen.</param>
public sealed record Duel(bool? FirstHasWon, bool? SecondHasWon, List<string> FirstBook, List<string> SecondBook, List<DuelBall> Balls,
    List<(SeenBall Told, SeenBall Seen)> Words)
{
    private const int MostFrames = 60 * 900;

    /// <param name="first">Bats first.</param>
    /// <param name="way">Frames that a message needs.</param>
    /// <param name="choose">Both say who plays, and want the last of those who are left.</param>
    /// <param name="change">What the first one has changed in his game.</param>
    /// <param name="abilities">Every batter and every bowler has these, and can call them in each ball.</param>
    /// <param name="boosters">Both sides have brought these.</param>
    /// <param name="ways">In which of the older ways each of them bats and bowls, with his own hands on mouse and keys.</param>
    /// <param name="swapped">Each has the squad of the other.</param>
    public static Duel Play(int seed, Skill first, Skill second, int way = 3, bool choose = false, Action<PhysicsSceneManager>? change = null,
        (AbilityType Bats, AbilityType Bowls)? abilities = null,
        (ConsumableType Bats, ConsumableType Bowls) boosters = default, (int Bats, int Bowls)[]? ways = null,
        StadiumName ground = StadiumName.Outdoor_Jamaica, bool swapped = false)
    {
        using var one = new Device(seed, PlayerState.eBattingTeam, first, way, choose, ground, swapped ? 1 : 0, ways?[0]);
        using var two = new Device(seed + 100_000, PlayerState.eBowlingTeam, second, way, choose, ground, swapped ? 0 : 1, ways?[1]);
        if (abilities is { } given) foreach (var each in new[] { one, two }) each.Give(given.Bats, given.Bowls);
        foreach (var squad in new[] { one, two }.SelectMany(static each => new[] { each.Match.Fixture.mMyTeamData, each.Match.Fixture.mOpponentTeamData }))
            (squad.battingConsumableType, squad.bowlingConsumableType) = boosters;
        (one.Other, two.Other) = (two, one);
        if (change != null) one.Change(change);
        for (var frame = 0; frame < MostFrames && (one.HasWon is null || two.HasWon is null); frame++)
        {
            one.Advance();
            two.Advance();
        }
        return new Duel(one.HasWon, two.HasWon, one.Book, two.Book, [.. one.Balls, .. two.Balls],
            [.. one.Told.Zip(two.Seen), .. two.Told.Zip(one.Seen)]);
    }

    private sealed class Device : IDisposable
    {
        private readonly Queue<(int Due, Envelope What)> inbox = [];
        private readonly Game game;
        private MatchExchange exchange = null!;
        private readonly HashSet<CharacterId> chosen = [];
        private readonly List<CharacterId> team;
        private readonly bool choose;
        private readonly int luck;
        private int frames;

        public Device(int seed, PlayerState side, Skill skill, int way, bool choose, StadiumName ground, int own, (int Bats, int Bowls)? hands)
        {
            game = HeadlessHost.Start(seed);
            // Legends are as strong as in the game.
            BackendTables.Tell();
            DataContainer.Instance.toursData.currentTourIndex = PlayedMatch.UsualTour;
            (this.choose, luck) = (choose, seed % 100_000 * 100);
            team = [.. PlayedMatch.Squad(own).characterSharedDataList.Select(static each => each.mCharacterId)];
            var play = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(own), PlayedMatch.Squad(1 - own), side, Stadium: ground, Seed: seed,
                Kind: MatchType.eRealPlayerOnlineMatch, LetsPlayerChoose: choose));
            Match = play.Match;
            // A beginner has all the help that the game gives him.
            if (skill.Judgement < 0.5f) Match.Fixture.GetCurrentMatchCount = 3;
            play.Object.Add<MatchExchange>(made =>
            {
                (made.Match, made.Send) = (play.Match, envelope => Other!.inbox.Enqueue((Other.frames + way, OnItsWay(envelope.Clone()))));
                exchange = made;
            });
            if (hands is { } used) TakeMouse(used, skill, seed);
            else play.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill, player.Seed) = (play.Match, skill, seed));
            play.Finished += won => HasWon = won;
            play.Match.BallScored += () =>
            {
                var score = play.Match.mScoreManager;
                Book.Add($"{score.currentBallResult} {score.currentBallTotalRun} {score.totalScore}/{score.totalWickets} {play.Match.Striker.GetMyCharacterId} {play.Match.CurrentBowler.GetMyCharacterId}");
                if (play.Match.IsBatting)
                    Balls.Add(new DuelBall(skill.Name, PitchLength.GetBallLength(play.Match.Trajectory.P3.Z), score.currentBallResult,
                        score.currentBallTotalRun, (BatsmanOutput)play.Match.ShotRecord.myBattingData.finalBatsmanOutput,
                        (BatsmanHitTiming)play.Match.ShotRecord.myBattingData.batsmanHitTiming,
                        play.Match.ShotForce.IsloftedShot, play.Match.Chase.mCurrentCatchResult,
                        play.Match.ShotForce.mFinalVelocity, score.mFirstWallHitResult == BallResult.eNone ? null : score.mHitPoint,
                        score.mFirstWallHitResult, play.Match.Runs.totalCountThroughRunning));
            };
        }

        private void TakeMouse((int Bats, int Bowls) ways, Skill skill, int seed)
        {
            (OlderWays.BattingChoice, OlderWays.BowlingChoice) = ways;
            // Nobody shows him how it goes.
            Match.Fixture.GetCurrentMatchCount = 20;
            foreach (var older in Enumerable.Range('A', 26))
            {
                Preferences.Set($"WayShown_BattingControllerOption{(char)older}", 3);
                Preferences.Set($"WayShown_BowlingControllerOption{(char)older}", 3);
            }
            var person = Game.Service<Person>();
            (person.Seed, person.Skill, person.Match) = (seed, skill, Match);
        }

        public PhysicsSceneManager Match { get; }
        public List<SeenBall> Told { get; } = [];
        public List<SeenBall> Seen { get; } = [];

        /// <summary>What the backend does elsewhere: it draws the luck, and writes down both words about a ball.</summary>
        private Envelope OnItsWay(Envelope envelope)
        {
            if (envelope.ScoreBroadcastData is { } score)
                (Match.IsBatting ? Told : Seen).Add(new SeenBall((BallResult)(int)score.CurrentBallResult, (BallResult)score.ReserveForNoBall,
                    score.IsRunoutAtNoBallStatus, score.CountThroughRunning, score.Runs));
            if (envelope.BowlingData is { } delivery) delivery.Luck = luck + Book.Count;
            if (envelope.BattingData is { } stroke) stroke.Luck = luck + Book.Count;
            return envelope;
        }

        public Device? Other { get; set; }
        public bool? HasWon { get; private set; }
        public List<string> Book { get; } = [];
        public List<DuelBall> Balls { get; } = [];

        public void Advance()
        {
            game.Enter();
            frames++;
            while (inbox.TryPeek(out var next) && next.Due <= frames) exchange.OnHandleReceivedMessage(inbox.Dequeue().What);
            if (choose && frames % 30 == 0) ChooseLast();
            game.Advance();
        }

        public void Change(Action<PhysicsSceneManager> change)
        {
            game.Enter();
            change(Match);
        }

        public void Give(AbilityType bats, AbilityType bowls)
        {
            const int batters = 4;
            game.Enter();
            foreach (var squad in new[] { Match.Fixture.mMyTeamData, Match.Fixture.mOpponentTeamData })
                foreach (var (place, legend) in squad.characterSharedDataList.Index())
                    Legends.Get(legend.mCharacterId).mAbilityType = place < batters ? bats : bowls;
            Match.GamePlayStateChanged += (_, state) =>
            {
                if (state != GamePlayState.eBallLoopInitiate) return;
                (Match.Striker.mIsAlowBattingAbility, Match.CurrentBowler.mIsAlowBowlingAbility,
                    Match.Innings.mRunCountToTriggerBattingAbility) = (true, true, 99);
            };
        }

        private void ChooseLast()
        {
            if (game.Sees("confirm selection")) game.Press("confirm selection");
            else if (game.Sees("selection")) game.Press($"choose {team.FindLast(who => game.Sees($"choose {who}") && chosen.Add(who))}");
        }

        public void Dispose() => game.Dispose();
    }
}

/// <summary>A ball, told by whoever batted.</summary>
/// <param name="Catch">What came of it where somebody could have caught it.</param>
/// <param name="Stroke">How it left the bat.</param>
/// <param name="At">Where it met a board, or went over the rope.</param>
public sealed record DuelBall(string Batter, BallLengthType Length, BallResult Result, int Runs, BatsmanOutput Output,
    BatsmanHitTiming Timing, bool IsLifted, CatchResult Catch,
    Vector3 Stroke, Vector3? At, BallResult Board, int Ran);
