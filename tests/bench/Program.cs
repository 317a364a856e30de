/*
 * Starts the bench that the first word of the command line names, and turns its outcome into the
 * exit code of the process. Benches that judge something return a bool, which becomes 0 or 2.
 * Those that only measure or write something leave the switch and end with 0 at the bottom. A word
 * that isn't known prints the list of commands and ends with 1. The same Options object goes to
 * each bench that takes settings, and the bench itself looks up the names it knows.
 */
using Quorvale.Bench;

// dotnet run -c Release --project tests/bench -- overs --count 100 --seed 1 --skill fair
var options = new Options(args);
// The word must match exactly, in lower case, and must come first: with "--seed 5 overs" the
// command would be "--seed", which leads to the help. Option names aren't checked here, so a
// misspelt one is simply not found and the default holds. The same goes for a number that can't be
// read: "--count ten" plays the default count. If a name is given twice, the first one counts.
switch (options.Command)
{
    // Exit code 2 means that the bench ran and found something wrong, which a script can tell from
    // 1, the unknown command. A new bench that returns a verdict should keep to this, or its
    // failure would look like success.
    case "overs": return Overs.Play(options) ? 0 : 2;
    case "duels": return Duels.Play(options) ? 0 : 2;
    case "climb": return Climb.Play(options) ? 0 : 2;
    case "matches": return Matches.Play(options) ? 0 : 2;
    case "influences": return Influences.Play(options) ? 0 : 2;
    // Watch returns nothing, so the code 0 that follows says only that it ran to its end, not that
    // the matches were free of oddities. Whoever calls it has to read the output.
    case "moves": Moves.Watch(options); break;
    case "fielding": Fielding.Watch(options); break;
    case "bowling": Bowling.Compare(options); break;
    case "ways": return Ways.Compare(options) ? 0 : 2;
    case "pauses": Pauses.Count(options); break;
    case "views": Views.Watch(options); break;
    case "variety": Variety.Count(options); break;
    case "reading": Reading.Count(options); break;
    case "feelings": Feelings.Watch(options); break;
    case "liveliness": Liveliness.Measure(options); break;
    case "screens": return Screens.Look(options) ? 0 : 2;
    case "heard": HeardInOrder.Tell(options); break;
    case "sounds": return Mixes.Listen(options) ? 0 : 2;
    // Takes no options: the number of flights and steps is fixed in the bench, so a count or seed
    // on the command line has no effect.
    case "physics": PhysicsSpeed.Measure(); break;
    case "parts": PictureParts.Measure(options); break;
    case "drawing": DrawingSpeed.Measure(); break;
    // The await binds more tightly than the conditional, so the bench is finished and its bool
    // known before the code is chosen.
    case "kills": return await Kills.Count(options) ? 0 : 2;
    case "nonsense": return await Nonsense.Send(options) ? 0 : 2;
    case "evening": return Evenings.Spend(options) ? 0 : 2;
    case "careers": return Careers.Watch(options) ? 0 : 2;
    case "cheats": return Cheats.Play(options) ? 0 : 2;
    case "rude": return Rude.Play(options) ? 0 : 2;
    case "mishaps": return Mishaps.Try(options) ? 0 : 2;
    case "clicks": return Clicks.Click(options) ? 0 : 2;
    // This and the next command live in the same class, but only Receive is asynchronous and has
    // to be awaited.
    case "rush": return await Rush.Receive(options) ? 0 : 2;
    case "crowd": return Rush.Compare(options) ? 0 : 2;
    // Without the await the switch would be left at once and the process could end with 0 while
    // the measurement was still running. An exception in it would go unnoticed too.
    case "backend": await BackendSpeed.Measure(); break;
    case "frames": MatchFrames.Measure(options); break;
    case "menus": MenuFrames.Measure(); break;
    case "showcase": ShowcaseSpeed.Measure(options); break;
    case "meter": BowlingTables.ExportMeter(); break;
    case "lengths": BowlingTables.RecordForAll(options); break;
    case "record": ShotDatatGenerator.Record(options); break;
    case "films": LegendFilms.Record(options); break;
    case "canvas": CanvasSpeed.Measure(options); break;
    // Also reached without any arguments, since the command is then an empty string, and by words
    // such as "help" that have no case of their own.
    default:
        // The list goes to standard error, so it doesn't mix with results that are piped from
        // standard output. It is written by hand and nothing ties it to the cases above, so a new
        // command or option has to be added here as well. The indentation of the closing quotes is
        // cut from each line of the text, and a line indented less than that wouldn't compile.
        Console.Error.WriteLine("""
            overs    [--count 100] [--seed 1] [--skill poor|fair|good] [--loft PERCENT] [--only shares]
                     plays overs against the computer, one JSON line for each ball, and tells in what shares they ended
            duels    [--count 400] [--seed 1] [--stadium NAME]           a good player meets a fair one, and a fair one a beginner: who wins how often?
            duels    --first good --second fair                          one pair, and what each kind of ball is worth to them
            duels    --helped 1                                          every ability and booster, on grass and in a hall: do both devices see the same come of it?
            duels    --mixed 1                                           the same for two who bat and bowl in different ways, with mouse and keys
            climb    [--skill fair] [--players 10] [--matches 30] [--tell 1]  newcomers against the computers that the backend sends; how often does one win?
            matches  [--count 10000] [--seed 1] [--threads N] [--tell SECONDS]   players meet over bad lines; do both devices and the backend agree?
            moves    [--count 24] [--seed 1] [--stadium NAME]            who slides, jumps, spins or stands in somebody on the field, and when first
            fielding [--count 1000] [--seed 1] [--stadium NAME]          what becomes of the balls that are hit into the field
            bowling  [--innings 40] [--seed 1] [--level N] [--plan N]    does it pay to vary one's balls, and to bowl good ones?
            ways     [--balls 300] [--skill fair] [--tour 1] [--side bat|bowl] [--only KEYS]   is each way to bat or to bowl worth the same to the same hand?
            pauses   [--count 300] [--seed 1] [--stadium NAME]           how long each stretch of a ball takes, and how long nothing happens
            views    [--count 24] [--seed 1] [--least 2] [--dull 12]     when the camera shows neither a ball nor anybody, and where it is dull for long
            variety  [--count 3] [--seed 1] [--stadium NAME]             what is shown after each kind of ball: does it come twice in a row, or too often?
            reading  [--matches 2] [--side bat,bowl] [--played 1,5,50] [--tell 12]   how much there is to read in each stretch of a ball, and what it covers
            feelings [--count 8] [--seed 1] [--stadium NAME]             who laughs about his own bad luck, or grieves over his success?
            liveliness [--states TM_Drone_Six,ReadyToRun] [--set KEY]    how much a figure stirs in each state, tenth of a second by tenth
            screens  [--played 0,1,2,3,5,12] [--seconds 200]             in three windows: what of the match's interface lies over something else, or over the ball?
            sounds   [--count 4] [--seed 1] [--save FILE.wav]            mixes whole matches: what is heard when and how loud, does anything click, is it ever silent or pressed together?
            heard    [--count 2] [--seed 1] [--save FILE]                the same as a score to read: which sound begins beside what happens, what is said, what is cut short
            physics                                                      how long 600 foreseen steps take
            influences [--balls 200] [--only eWalls,Fog] [--stadium NAME] [--difficulty 4]  what each ability, boost, booster changes in play, and whether it was promised
            influences --table FILE [--threads 8]                           the same of all abilities and boosters, for both sides, on grass and in a hall
            drawing                                                      a picture of 22 cricketers beside the bare library; needs a display
            parts    [--stadium NAME] [--quality Low,High] [--state eBowlerRunnerUp]   what makes a picture of a match dear, with --lobby 1 one of the lobby; needs a display
            frames   [--seconds 60]                                      time and memory that a frame of a running match takes
            menus                                                        the same for each page of the shop and the wardrobe; needs a display
            backend                                                      start, memory and profile requests of the local backend
            kills    [--count 100] [--seed 1]                            kills a backend under load: what was answered must be there, once
            nonsense [--count 100000] [--seed 1]                         broken and mutated requests to all three servers of a backend
            evening  [--games 8] [--minutes 180] [--seed 1]              friends come, challenge, play, lose their line, go: who waits, who sees what isn't true?
            careers  [--players 100] [--days 90] [--seed 1]              players live for months: is each reward paid once, do all seasons end, how rich do they get?
            rude     [--count 100] [--seed 1] [--threads 8]              matches against a game that also sends nonsense: the other one must bear it
            cheats   [--count 20] [--seed 1] [--threads 2]               matches against a game with legends stronger than its player's: what does he win?
            mishaps  [--moments toss,runs] [--mishaps killed,idle] [--seed 1] [--count 1] [--threads 4]   two players meet, and something goes wrong at each moment
            clicks   [--players 20] [--seed 1] [--threads 4]             restless hands click whatever they find in the menus: does anything break, is anybody stuck?
            rush     [--players 4000]                                    how many players a minute log in, play and are paid
            crowd    [--few 1000] [--many 100000]                        what a request costs among many stored players
            showcase [--window yes]                                      frames while thirty rewards are shown
            meter                                                        the bowlers' table of variation balls, as the backend sends it
            record   [--shots 0,3] [--fielding none] [--keeper yes] [--write FILE]   when and where bat and hands have the ball in each stroke and each fielder's move
            lengths  [--left yes] [--write FILE]                         from where a ball with full turn still comes past the batter on each line
            films    [--only Revav,Dorez] [--innings 10] [--write FILE]  looks for balls that show what only this legend can do, for his page
            canvas   [--window yes]                                      a frame of 500 widgets of which 10 change; a window that opens
            """);
        // Nothing was run, so this must not be 0: a script with a misspelt command would otherwise
        // take it for a pass.
        return 1;
}
// Reached only through the cases that end in break. An exception in a bench doesn't come this far,
// so it isn't reported as 0.
return 0;
