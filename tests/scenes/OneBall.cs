/*
 * Finds a ball of the kind named in MOMENT and shows it. Build hands several kinds to FindAll,
 * which only prints where they come; a single kind is either arranged through ArrangedBall or
 * looked for by Find, which plays whole matches seed by seed. Play then starts a match from the
 * seed, side and ball number and advances it until that ball begins. Search and replay must use
 * the same seed, side, skill and stadium, or the ball will not come again at the same place.
 */
using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Scenes;

/// <summary>
/// The next ball of a certain kind, out of a match that plays itself: MOMENT=stumped ./play --scene OneBall. Without a moment it lists them,
/// with MOMENT=all it tells the first of each, with MOMENT=six,wide of these: MATCH=8 BALL=12 then saves the search.
/// Who of the player's batters is stumped, and a wide, need no search: bowler and batter are told what to do. The computer's come so rarely that it may take minutes; an edge in a hall is found with HAND=poor. SIDE=player or SIDE=computer says who bats, PLACE=Indoor_Kolkata where, FROM=eBowlingControlSelection shows the run-up too. HAND=unsteady how well the player plays. NIGHT=1 turns on the lights, QUALITY=High says how finely it is drawn.
/// With DRESSED=yes both wear clothes from the shop, with TAUNT=yes the player taunts when he may. With SAVE=FILE.png the ball is kept as a strip of pictures, and the window closes.
/// </summary>
public sealed class OneBall : TestScene
{
    /// <summary>
    /// Find goes no further than this seed; for FindAll it is the limit when MATCHES is not given.
    /// </summary>
    private const int MostMatches = 400;

    /// <summary>
    /// Read anew at each use, even at each turn of the loop in Play that compares it. The text must
    /// match a name of the enum, case included, or Enum.Parse throws.
    /// </summary>
    private static GamePlayState From => Enum.Parse<GamePlayState>(Environment.GetEnvironmentVariable("FROM") ?? nameof(GamePlayState.eBowlerAboutToThrowBall));
    private static StadiumName Stadium => Enum.Parse<StadiumName>(Environment.GetEnvironmentVariable("PLACE") ?? nameof(StadiumName.Outdoor_Jamaica));

    /// <summary>
    /// Used for the search and for the replay alike, since another skill would change the course of
    /// the match.
    /// </summary>
    private static Skill Hand => Skill.Of(Environment.GetEnvironmentVariable("HAND") ?? "fair");

    /// <summary>
    /// The keys are the words MOMENT takes, case included, and each test sees one finished ball.
    /// Kinds overlap: a six that wins on the last ball is also "six" and "last". Bounds are strict:
    /// a catch with FieldedAt 4 is "nicked", one at 9 with FieldedAfter 0 is "nicked-to-pace", and
    /// one at exactly 5 is neither.
    /// </summary>
    private static readonly Dictionary<string, Func<BallRecord, bool>> Kinds = new()
    {
        ["six"] = static ball => ball.Result == BallResult.eSix,
        ["four"] = static ball => ball.Result == BallResult.eFour,
        ["four-after-bounce"] = static ball => ball is { Result: BallResult.eFour, Lofted: true },
        ["single"] = static ball => ball is { Ran: 1, Runs: 1, Out: false },
        ["two"] = static ball => ball.Ran == 2 && !ball.Out,
        ["signature"] = static ball => ball.IsSignature && ball.Side == "player",
        ["signature-against-us"] = static ball => ball.IsSignature && ball.Side == "computer",
        ["signature-boundary"] = static ball => ball.IsSignature && ball.Side == "player" && ball.Runs >= 4,
        ["left-hander"] = static ball => IsLefty(ball.Batter) && ball.Runs > 0,
        ["left-hander-bowled-to"] = static ball => IsLefty(ball.Batter) && ball.Side == "computer" && ball.Runs > 0,
        ["left-arm"] = static ball => IsLefty(ball.Bowler),
        ["over-the-wicket"] = static ball => ball.From == BowlerSide.eOverTheWicket,
        ["round-the-wicket"] = static ball => ball.From == BowlerSide.eRoundTheWicket,
        ["pace"] = static ball => !Spins(ball.Bowler),
        ["spin"] = static ball => Spins(ball.Bowler),
        ["straight"] = static ball => ball is { Side: "computer", Aside: < 4, Speed: > 14, Result: not BallResult.eBoldOut } && ball.Output.Contains("Shot", StringComparison.Ordinal),
        ["caught"] = static ball => ball.Result == BallResult.eCatchOut,
        ["nicked"] = static ball => ball is { Result: BallResult.eCatchOut, FieldedAt: < 5 },
        ["nicked-to-pace"] = static ball => ball is { Result: BallResult.eCatchOut, FieldedAt: > 5 and < 14, FieldedAfter: 0 },
        ["bowled"] = static ball => ball.Result == BallResult.eBoldOut,
        ["stumped"] = static ball => ball.Result == BallResult.eStumpedOut,
        ["run-out"] = static ball => ball.Result == BallResult.eRunOut,
        ["wide"] = static ball => ball.Result == BallResult.eWideBall,
        ["no-ball"] = static ball => ball.Result == BallResult.eNoBall,
        ["free-hit"] = static ball => ball.FreeHit,
        ["missed"] = static ball => ball.Output.Contains("Miss", StringComparison.Ordinal) && !ball.Out,
        ["last"] = static _ => true,
        ["twelfth"] = static ball => ball is { Innings: 2, Over: 2, Ball: 6 },
        ["winning-six"] = static ball => ball is { Wins: true, Over: 2, Ball: 6, Result: BallResult.eSix },
        ["six-too-late"] = static ball => ball is { Wins: false, Innings: 2, Over: 2, Ball: 6, Result: BallResult.eSix },
        ["minus"] = static ball => ball.Result is BallResult.eMinus1 or BallResult.eMinus2,
        ["overthrow"] = static ball => ball.ThrownWide && ball.Ran > 0 && !ball.Out,
    };

    public override void Build()
    {
        var moment = Environment.GetEnvironmentVariable("MOMENT") ?? "";
        var several = moment == "all" ? [.. Kinds.Keys] : moment.Split(',', StringSplitOptions.RemoveEmptyEntries);
        // Neither "all" nor a list with commas is a key of Kinds, so after the printing the lookup
        // below fails and the scene asks to quit.
        if (moment == "all" || moment.Contains(',')) FindAll(several, Game.Current);
        if (!Kinds.TryGetValue(moment, out var fits))
        {
            if (several.Length == 1) Console.WriteLine($"MOMENT=... is one of: {string.Join(", ", Kinds.Keys)}");
            Game.Current.Host.QuitRequested = true;
            return;
        }
        var batting = Environment.GetEnvironmentVariable("SIDE");
        // A given MATCH always means a search, even for a kind that could be arranged. So does a
        // stumping with SIDE=computer, while MOMENT=stumped alone is arranged.
        var isArranged = ArrangedBall.Kinds.Contains(moment) && (moment, batting) != ("stumped", "computer") && string.IsNullOrEmpty(Environment.GetEnvironmentVariable("MATCH"));
        // An arranged ball is the first of match 1, hence number 0, and the player bats unless
        // SIDE=computer. In a search without SIDE, a ball of either side will do.
        var (seed, side, number) = isArranged ? (1, batting == "computer" ? PlayerState.eBowlingTeam : PlayerState.eBattingTeam, 0)
            : Find(ball => fits(ball) && (batting == null || ball.Side == batting), Game.Current);
        // Without a QUALITY that can be parsed, the renderer keeps the quality it has.
        if (Enum.TryParse<Quality>(Environment.GetEnvironmentVariable("QUALITY"), out var quality)) Renderer.Instance.Quality = quality;
        Play(seed, side, number, isArranged ? moment : null);
        // Play returns only when the wanted ball is about to begin, so the balls before it are not
        // filmed.
        if (Environment.GetEnvironmentVariable("SAVE") is { Length: > 0 } file) Game.Service<Film>().Begin(file);
    }

    /// <summary>The match and the place in it where such a ball comes first. WHICH=2 takes the second such match, MATCH=8 looks from the eighth on.</summary>
    private static (int Seed, PlayerState Side, int Ball) Find(Func<BallRecord, bool> fits, Game shown)
    {
        // With both given nothing is searched. BALL counts from 1 and the result from 0: MATCH=8
        // BALL=12 gives match 8, the player batting, ball 11.
        if (int.TryParse(Environment.GetEnvironmentVariable("MATCH"), out var match) && int.TryParse(Environment.GetEnvironmentVariable("BALL"), out var ball)) return (match, SideOf(match), ball - 1);
        var left = int.TryParse(Environment.GetEnvironmentVariable("WHICH"), out var which) ? which : 1;
        for (var seed = int.TryParse(Environment.GetEnvironmentVariable("MATCH"), out var known) ? known : 1; seed <= MostMatches; seed++)
        {
            var side = SideOf(seed);
            var played = PlayedMatch.Play(seed, Hand, Stadium, side);
            // Called after each match played through, so that what follows works on the shown game
            // again.
            shown.Enter();
            // The test for "last" accepts any ball, so FindIndex would give the first one; the
            // index is taken from the count instead. A match without balls gives -1 and is passed
            // over.
            var number = Environment.GetEnvironmentVariable("MOMENT") == "last" ? played.Balls.Count - 1 : played.Balls.FindIndex(each => fits(each));
            // The count goes down only for a match that has such a ball, because || stops at a
            // negative number. With WHICH=2 the first such match leaves 1 and is skipped, the
            // second leaves 0 and is taken.
            if (number < 0 || --left > 0) continue;
            Console.WriteLine($"match {seed}, ball {number + 1}: {played.Balls[number]}");
            return (seed, side, number);
        }
        throw new InvalidOperationException($"No such ball in {MostMatches} matches.");
    }

    /// <summary>The first of each kind, by whoever bats.</summary>
    private static void FindAll(string[] kinds, Game shown)
    {
        // Pairs each kind with both sides, so two kinds make four searches. Each name must be a
        // key of Kinds, as it is looked up there directly.
        var missing = kinds.SelectMany(static kind => Sides, static (kind, side) => (kind, side)).ToList();
        for (var seed = 1; seed <= (int.TryParse(Environment.GetEnvironmentVariable("MATCHES"), out var most) ? most : MostMatches) && missing.Count > 0; seed++)
        {
            var match = PlayedMatch.Play(seed, Hand, Stadium, SideOf(seed));
            shown.Enter();
            // Goes over a copy, because found pairs are removed from the list inside the loop and
            // a list may not change while it is walked.
            foreach (var (kind, side) in missing.ToArray())
            {
                var ball = match.Balls.FindIndex(ball => ball.Side == side && Kinds[kind](ball));
                if (ball < 0) continue;
                // Printed in the form Find reads: the two values together lead straight to the
                // ball.
                Console.WriteLine($"{kind}, {side}: MATCH={seed} BALL={ball + 1}");
                missing.Remove((kind, side));
            }
        }
    }

    private static readonly string[] Sides = ["player", "computer"];

    /// <summary>
    /// The side hangs on the seed alone, so a match number is enough to get the same match again:
    /// the player bats in match 8 and bowls in match 7.
    /// </summary>
    private static PlayerState SideOf(int seed) => seed % 2 == 0 ? PlayerState.eBattingTeam : PlayerState.eBowlingTeam;

    /// <summary>The same match again, unseen until that ball begins.</summary>
    private static void Play(int seed, PlayerState side, int number, string? arranged)
    {
        BackendTables.Tell();
        BackendTables.TellOfLegends();
        // He has played between walls before.
        Preferences.Set("Indoor_VanishingText01", "1");
        Ground(Stadium);
        DataContainer.Instance.toursData.currentTourIndex = PlayedMatch.UsualTour;
        // Only an arranged ball gives the other squad chosen bowlers; a searched one passes null.
        var (mine, theirs) = (PlayedMatch.Squad(0), PlayedMatch.Squad(1, arranged == null ? null : ArrangedBall.Bowlers));
        if (Environment.GetEnvironmentVariable("DRESSED") != null)
        {
            BackendTables.TellOfGear();
            BackendTables.Dress(mine, "gear_bat_magma", "gear_ball_ice");
            BackendTables.Dress(theirs, "gear_bat_candy", "gear_ball_golden");
        }
        var play = ShortMatch.Start(new ShortMatchSetup(mine, theirs, side, Seed: seed, Stadium: Stadium));
        var player = play.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill, player.Seed) = (play.Match, Hand, seed));
        if (arranged != null) ArrangedBall.Arrange(arranged, play.Match, player);
        var scored = 0;
        // Attached before the match is advanced, so that no ball goes uncounted. The comparison
        // uses the count before it is raised: with number 11, the twelfth ball is the one printed.
        play.Match.BallScored += () =>
        {
            if (scored++ == number) Console.WriteLine($"seen: {play.Match.mScoreManager.currentBallResult}");
        };
        var isOver = false;
        play.Finished += _ => isOver = true;
        // Both must hold: enough balls scored, and the next one in the state From. For number 0 it
        // still waits for that state.
        while (scored < number || play.Match.mCurrentGamePlayState != From)
        {
            Game.Current.Advance();
            // A match that ends early would never meet the loop's condition, so this is the way
            // out.
            if (!isOver) continue;
            Console.WriteLine($"Match {seed} is over after {scored} balls: it takes another course now. Look for the ball anew.");
            Game.Current.Host.QuitRequested = true;
            return;
        }
        if (Environment.GetEnvironmentVariable("TAUNT") != null)
        {
            BackendTables.TellOfTaunts();
            // TAUNT=offered fills in the taunts but presses none; any other value also starts the
            // pressing.
            if (Environment.GetEnvironmentVariable("TAUNT") != "offered") Taunt(play);
        }
        // Set only after the loop, so the balls passed over are played without it.
        play.Match.Sounds = SoundManager.Instance;
        SoundManager.Instance.PlaySFXSound(SoundLibary.CrowdChearupSounds.CrowdNormal);
        play.Finished += _ => play.Object.After(0.2f, () => play.ShowTeamWinMatchEndCutscene(static () => Game.Current.Find<Film>()?.End()));
        play.Match.GamePlayStateChanged += (_, state) =>
        {
            // Once the shown ball is scored, the count stands above number, and the next ball's
            // start ends the film. Without a film nothing happens.
            if (scored > number && state == GamePlayState.eBallLoopInitiate) Game.Current.Find<Film>()?.End();
        };
    }

    private static void Taunt(ShortMatch play)
    {
        // Dust Off is pressed if it is there, otherwise Salute. While neither is on the sheet, the
        // chain yields null and nothing is clicked.
        var offered = play.Match.mGamePlayUIController.Sheet.FindBelow("taunts");
        ((offered?.FindBelow("taunt Dust Off") ?? offered?.FindBelow("taunt Salute")) as Pressable)?.Click();
        // Books its own next try, so a taunt that is offered later is still caught.
        play.Object.After(1.5f, () => Taunt(play));
    }

    /// <summary>
    /// The id must be in the table: Array.Find gives null for an unknown one, and both methods
    /// below read the result at once.
    /// </summary>
    private static LegendEntry Legend(string id) => Array.Find(Tables.Get<LegendEntry[]>("legends"), legend => legend.Id.ToString() == id)!;
    private static bool IsLefty(string id) => Legend(id).Hand == "left";
    /// <summary>
    /// The pattern is also false when Bowling is null, so such a bowler counts as "pace" in Kinds.
    /// </summary>
    private static bool Spins(string id) => Legend(id).Bowling is { Kind: "spin" };
}
