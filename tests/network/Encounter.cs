/*
 * Plays one match between two simulated games and a simulated backend, lets a named mishap fall at
 * a named moment, and gathers in Faults whatever the screens and the backend's books contradict.
 * Play drives it all through Go, which advances simulated time and lets each Side look at its
 * screen and press at most one button per look. Moments, Flow, Match and Talk read the singletons
 * of whichever Game was entered last, so they are asked through Side.In or after Game.Enter. When
 * both are home again, CompareBooks sets the backend's records against what each has read. IsHome
 * is never reset, so each match needs a new Encounter.
 */
using Api;
using Quorvale.Backend;
using Quorvale.Engine;

namespace Quorvale.Tests.Network;

/// <summary>
/// Two players meet before their real screens, and at a certain moment something goes wrong for one of them, or for both. Whatever it is: nobody
/// waits for ever, both and the backend tell of the same result, it is paid once, and whoever is left behind reads why.
/// They press PLAY; or one opens a room and tells the other its code; or they have played, and want to do so once more.
/// </summary>
public sealed class Encounter : IDisposable
{
    /// <summary>
    /// CompareBooks reckons with these. A finished match by chance leaves 550 coins with the winner
    /// and 450 or 500 with the loser, and one called off leaves 500 with both. After a rematch the
    /// sum may lie from 1000 to 1100. They must agree with what the backend gives a newcomer.
    /// </summary>
    private const int CoinsAtFirst = 500, Fee = 50, GemsAtFirst = 50, PriceOfRoom = 1;
    /// <summary>
    /// Both are seconds of network.Now, not of the wall clock. With frames of 1/20 s, a look every
    /// 0.1 s falls on about every second frame.
    /// </summary>
    private const double LongestMatch = 900, LookEvery = 0.1;

    /// <summary>What may go wrong: what happens to whom, and for how many seconds.</summary>
    public static readonly SortedDictionary<string, Action<Encounter, Side>> Mishaps = new()
    {
        ["short cut"] = static (all, one) => all.network.Cut(one.Game!, 2),
        ["long cut"] = static (all, one) => all.network.Cut(one.Game!, 12),
        ["no line"] = static (all, one) => all.network.Cut(one.Game!, 100),
        ["closed"] = static (_, one) => one.Close(backIn: 8),
        ["killed"] = static (_, one) => one.Close(backIn: 8, isKilled: true),
        ["killed twice"] = static (all, one) =>
        {
            // He is back after 6 s, so he has had some 24 s in the restarted game when the second
            // blow falls.
            one.Close(backIn: 6, isKilled: true);
            // Asked when the blow falls, not when it is planned: Close needs a running Game, and
            // whoever is home already has nothing left to lose.
            all.Then(30, () => { if (one.Game != null && !one.IsHome) one.Close(backIn: 6, isKilled: true); });
        },
        ["too late"] = static (_, one) => one.Close(backIn: 33, isKilled: true),
        ["gone"] = static (_, one) => one.Close(backIn: 200, isKilled: true),
        ["minimised"] = static (all, one) => all.network.Minimise(one.Game!, 4),
        ["put away"] = static (all, one) => all.network.Minimise(one.Game!, 45),
        ["slow"] = static (all, _) => (all.network.Delay, all.network.Lost, all.network.Late, all.network.Doubled) = (0.3, 12, 15, 12),
        ["slow machine"] = static (all, one) => all.network.SlowDown(one.Game!, 2),
        ["very slow"] = static (all, _) => all.network.Delay = 0.8,
        ["both short"] = static (all, _) => all.sides.ForEach(each => all.network.Cut(each.Game!, 3)),
        ["both long"] = static (all, _) => all.sides.ForEach(each => all.network.Cut(each.Game!, 45)),
        ["both away"] = static (all, _) => all.sides.ForEach(each => all.network.Minimise(each.Game!, 6)),
        ["both leave"] = static (all, _) => all.sides.ForEach(static each => each.Leaves = true),
        ["both killed"] = static (all, _) => all.sides.ForEach(static each => each.Close(backIn: 8, isKilled: true)),
        ["both idle"] = static (all, _) => all.sides.ForEach(static each => each.IsIdle = true),
        ["clock jumps"] = static (_, one) => one.SetClock(TimeSpan.FromDays(3)),
        ["clock back"] = static (_, one) => one.SetClock(TimeSpan.FromDays(-3)),
        ["idle"] = static (_, one) => one.IsIdle = true,
        ["leaves"] = static (_, one) => one.Leaves = true,
        ["other leaves"] = static (all, one) => all.OtherOf(one).Leaves = true,
        ["refuses"] = static (all, one) => all.sides.ForEach(static each => each.Refuses = true),
        ["nothing"] = static (_, _) => { },

        ["altered"] = static (all, one) => all.network.Altering = (all.altered = new Altered(one.Game!, all.seed)).Hear,

        ["hears altered"] = static (all, one) => all.network.AlteringBack = (all.altered = new Altered(one.Game!, all.seed)).Hear,

        ["other plays a newer game"] = static (all, one) => all.network.AlteringBack = (game, heard) =>
        {
            // Only what the struck one hears is changed, and one.Game is read anew for each
            // message, so a game he has restarted counts as well. Messages without a team pass as
            // they are.
            if (game == one.Game && heard.TeamData is { } team) team.CharacterDataList[^1].CharacterId = 999;
            return [(heard, 0)];
        },

        ["requests fail"] = static (all, _) =>
        {
            // Every request throws until the second blow, 14 s later, clears Instead again. The
            // listener in Side.Begin lets errors with this very text pass, so change both
            // together.
            all.network.Instead = static _ => throw new HttpRequestException("There is no line.");
            all.Then(14, () => all.network.Instead = null);
        },
        ["requests hang"] = static (all, _) =>
        {
            // The exception is thrown at once and uses up no simulated time; the game only sees
            // how a hanging request ends.
            all.network.Instead = static _ => throw new TimeoutException();
            all.Then(14, () => all.network.Instead = null);
        },
        ["backend begins anew"] = static (all, _) => all.network.RestartBackend(),
        ["cut again at the countdown"] = static (all, one) =>
        {
            // The line is back after 2 s and breaks again from second 4 to second 7. The second
            // cut goes through Encounter.Cut, since he may have no Game by then.
            all.network.Cut(one.Game!, 2);
            all.Then(4, () => all.Cut(one, 3));
        },
        ["one after the other"] = static (all, one) =>
        {
            // One is cut off from second 0 to 4 and the other from 2 to 8, so between 2 and 4
            // neither has a line.
            all.network.Cut(one.Game!, 4);
            all.Then(2, () => all.Cut(all.OtherOf(one), 6));
        },
        ["put away without a line"] = static (all, one) =>
        {
            // The line returns at second 6 while the game is still minimised, which lasts from
            // second 1 to 9.
            all.network.Cut(one.Game!, 6);
            all.Then(1, () => { if (one.Game is { } game) all.network.Minimise(game, 8); });
        },
        ["killed while the other one is away"] = static (all, one) =>
        {
            // The other is away until second 12, and this one is killed at 3 and back at 11, so
            // for 8 s nobody is there at all.
            all.network.Minimise(all.OtherOf(one).Game!, 12);
            all.Then(3, () => { if (one.Game != null) one.Close(backIn: 8, isKilled: true); });
        },
        ["other leaves behind his back"] = static (all, one) =>
        {
            // The other leaves at second 2, but the line that could tell of it is down until
            // second 10.
            all.network.Cut(one.Game!, 10);
            all.Then(2, () => all.OtherOf(one).Leaves = true);
        },
        ["leaves without a line"] = static (all, one) =>
        {
            // Leaves is only a wish: Side.Live presses the buttons at its next looks, here while
            // his own line is down.
            all.network.Cut(one.Game!, 10);
            all.Then(2, () => one.Leaves = true);
        },
    };

    /// <summary>Where a match stands, as one player sees it.</summary>
    public static readonly Dictionary<string, Func<bool>> Moments = new()
    {
        ["comes"] = static () => MatchManager.Instance is { Opponent: null, Line.Other.HasCome: true },
        ["found"] = static () => Flow == GameFlowState.eLobbyState && MatchManager.Instance.Opponent != null,
        ["loading"] = static () => Flow == GameFlowState.eStadiumLoadingState,
        ["introduction"] = static () => Flow == GameFlowState.eStadiumIntroState,
        ["toss"] = static () => Flow == GameFlowState.eTossState,
        ["openers"] = static () => Match is { } match && Chooses && match.Innings.ballCounter == 0,
        ["aim"] = static () => Match is { IsBowling: true, mCurrentGamePlayState: GamePlayState.eBowlingControlSelection },
        ["await ball"] = static () => Match is { IsBatting: true, mCurrentGamePlayState: GamePlayState.eBowlingControlSelection },
        ["bowler runs"] = static () => Match is { IsBowling: true, mCurrentGamePlayState: GamePlayState.eBowlerRunnerUp },
        ["sees bowler"] = static () => Match is { IsBatting: true, mCurrentGamePlayState: GamePlayState.eBowlerRunnerUp },
        ["ball bowled"] = static () => Match is { IsBowling: true, mCurrentGamePlayState: GamePlayState.eBowlerThrowBall },
        ["ball comes"] = static () => Match is { IsBatting: true, mCurrentGamePlayState: GamePlayState.eBowlerThrowBall },
        ["hit away"] = static () => Match is { IsBowling: true, mCurrentGamePlayState: GamePlayState.eBallInField },
        ["runs"] = static () => Match is { IsBatting: true, mCurrentGamePlayState: GamePlayState.eBallInField } match
            && match.Runs.totalCountThroughRunning > 0,
        ["film"] = static () => Match is { mCurrentGamePlayState: GamePlayState.eDroneUmpireState },
        ["after ball"] = static () => Match is { mCurrentGamePlayState: GamePlayState.eRelaxState },
        ["next batter"] = static () => Match is { IsBatting: true } match && Chooses && match.Innings.ballCounter > 0,
        ["next bowler"] = static () => Match is { IsBowling: true } match && Chooses && match.Innings.ballCounter > 0,
        ["break"] = static () => Flow == GameFlowState.eFirstInningOverState,
        ["last ball"] = static () => Match is { mCurrentGamePlayState: GamePlayState.eBowlerThrowBall, Fixture.mFirstInningOver: true } match
            && match.Innings.ballCounter == match.Fixture.mOverLimit * 6 - 1,
        ["decided"] = static () => Match is { } match && match.scoreboard.Judge.Ruling != null,
        ["result"] = static () => Flow == GameFlowState.eMatchResultState,

        ["room waits"] = static () => IsInRoom && MatchManager.Instance.Opponent == null,
        ["room found"] = static () => IsInRoom && MatchManager.Instance.Opponent != null,
        ["room loading"] = static () => Flow == GameFlowState.eStadiumLoadingState,
        ["room toss"] = static () => Flow == GameFlowState.eTossState,
        ["room ball comes"] = static () => Match is { IsBatting: true, mCurrentGamePlayState: GamePlayState.eBowlerThrowBall },
        ["room result"] = static () => Flow == GameFlowState.eMatchResultState,

        ["rematch asked"] = static () => Talk == Rematch.Standing.WeAsk,
        ["rematch heard"] = static () => Talk == Rematch.Standing.TheyAsk,
        ["rematch both ask"] = static () => Talk is Rematch.Standing.WeAsk or Rematch.Standing.Agreed,
        ["rematch agreed"] = static () => Talk == Rematch.Standing.Agreed,
        ["rematch begins"] = static () => Talk == Rematch.Standing.Begins,
        ["rematch loading"] = static () => Flow == GameFlowState.eStadiumLoadingState,
        ["rematch ball comes"] = static () => Match is { IsBatting: true, mCurrentGamePlayState: GamePlayState.eBowlerThrowBall },
    };

    /// <summary>
    /// How the two come together. The constructor reads it from the beginning of the moment's name,
    /// so a new moment for a room or a rematch needs the right prefix.
    /// </summary>
    private enum Meeting { ByChance, InRoom, OnceMore }

    private static bool IsInRoom => UIFrame.Instance?.GetCurrentWindow() is CustomRoomMatchMaking;
    /// <summary>
    /// Null as long as the entered game has no Rematch, so none of the rematch moments can hold
    /// before then.
    /// </summary>
    private static Rematch.Standing? Talk => Game.Current.Find<Rematch>()?.Now;

    private readonly SimulatedNetwork network;
    /// <summary>
    /// The order counts: the first opens the room and pays for it, and CompareRoom takes the books
    /// in this order.
    /// </summary>
    private readonly List<Side> sides;
    private readonly Func<bool> moment;
    private readonly Action<Encounter, Side> mishap;
    private readonly Meeting meeting;
    private readonly bool bothAsk;
    private readonly int seed;
    /// <summary>
    /// Null unless the mishap alters messages by way of Altered. While it is set, Side.Begin no
    /// longer takes complaints about the other device for faults.
    /// </summary>
    private Altered? altered;

    /// <summary>What was altered on the way.</summary>
    public IReadOnlyList<string> Alterations => altered?.Done ?? [];

    /// <summary>Misfortunes seldom come alone.</summary>
    private (double At, Action Befall) second = (double.MaxValue, static () => { });

    /// <summary>Passed from one to the other, as friends do, some seconds after the room has opened.</summary>
    private (string Code, double At) told = ("", double.MaxValue);

    /// <summary>
    /// Both names must be keys of Moments and Mishaps; an unknown one throws here, before any game
    /// is made.
    /// </summary>
    public Encounter(string moment, string mishap, int seed = 1)
    {
        this.seed = seed;
        // The blank belongs to the prefix. Everything without one of the two prefixes, such as
        // "toss", is a meeting by chance.
        meeting = moment.StartsWith("room ", StringComparison.Ordinal) ? Meeting.InRoom
            : moment.StartsWith("rematch ", StringComparison.Ordinal) ? Meeting.OnceMore
            : Meeting.ByChance;
        // For this one moment the second player asks as well, where otherwise he only answers.
        bothAsk = moment == "rematch both ask";
        (this.moment, this.mishap) = (Moments[moment], Mishaps[mishap]);
        // Must exist before the sides do, because each Side makes its first Game from it while it
        // is being built.
        network = new SimulatedNetwork(seed, dataFolder: ScratchFolder.New()) { FrameSeconds = 1 / 20.0 };
        // The first gets an even seed and the second an odd one, and Side tells from that which of
        // the two it is: seed 3 gives 6 and 7.
        sides = [new Side(this, seed * 2), new Side(this, seed * 2 + 1)];
    }

    /// <summary>What must not be.</summary>
    public List<string> Faults { get; } = [];

    /// <summary>In a few words: how it ended, and how long the other one had to wait.</summary>
    public string Story { get; private set; } = "it never came to that";

    /// <summary>
    /// HasInstance is asked first, so a game that has no flow manager yet answers eNone.
    /// </summary>
    private static GameFlowState Flow => GameFlowManager.HasInstance ? GameFlowManager.Instance.GetCurrentGameFlowState : GameFlowState.eNone;
    private static PhysicsSceneManager? Match => PhysicsSceneManager.Instance;
    private static bool Chooses => Game.Current.Sees("selection");

    public void Dispose()
    {
        // The listener is static and writes into Faults of this encounter; left in place, it would
        // go on hearing what later games log.
        Log.Listener = null;
        network.Dispose();
    }

    /// <returns>Whether the moment ever came.</returns>
    public bool Play()
    {
        // This throws instead of noting a fault: without both at the door nothing has been tried
        // yet.
        if (!Go(200, () => sides.TrueForAll(static side => side.IsAtDoor))) throw new TimeoutException($"They never came so far: {Where}");
        // Sets only a flag; the buttons are pressed by Live, during the next Go.
        foreach (var side in sides) side.LookForMatch();
        // Stays null if both get home without the moment. If it comes to both in the same frame,
        // Find takes the first. MayBeStruck has to be asked before In, which needs a running Game.
        Side? struck = null;
        if (!Go(LongestMatch, () => (struck = sides.Find(side => side.MayBeStruck && side.In(moment))) != null || sides.TrueForAll(static side => side.IsHome)))
            Faults.Add($"they hang before anything happens: {Where}");
        // No books are compared here, and Story keeps its first words.
        if (struck == null) return false;
        var (other, began) = (OtherOf(struck), network.Now);
        // What they waited for before the mishap must not count towards the longest wait in Story.
        foreach (var side in sides) side.ForgetWaiting();
        mishap(this, struck);
        // The other one comes first, so that the time in Story is his alone and not that of a
        // struck player who may be closed for 200 s.
        if (!Go(LongestMatch, () => other.IsHome)) Faults.Add($"the other one is never back in his lobby: {Where}");
        var after = network.Now - began;
        if (!Go(LongestMatch, () => struck.IsHome)) Faults.Add($"he himself is never back in his lobby: {Where}");
        // Whoever has no line yet learns it later.
        Go(120, () => !sides.Exists(side => network.IsOffline(side.Game!)));
        // The condition never holds, so the full 20 s pass, and what is still on its way can
        // arrive before the books are compared.
        Go(20, static () => false);
        CompareBooks();
        // Here the struck one is shown a victory by forfeit while his messages were being altered,
        // so the other was punished for a disturbance that was not his.
        if (network.Altering != null && struck.Shown is { Forfeited: true, Won: true }) Faults.Add("the other one has lost because he waited for what was altered");
        Story =
            FormattableString.Invariant($"{sides.Find(static side => side.How != "")?.How ?? "no result"}; the other one was home after {after:0} s, waited {other.Longest:0} s at {other.LongestAt}, and read {string.Join(", ", other.Read)}; he himself read {string.Join(", ", struck.Read)}");
        // True says only that the moment came and the mishap fell; whether all went well stands in
        // Faults.
        return true;
    }

    /// <summary>What each of them can see again of their match.</summary>
    public List<HighlightDataHolder> Highlights => sides.ConvertAll(static side => side.In(static () => HighlightManager.Instance.Match));

    private string Where => string.Join(" || ", sides);
    private Side OtherOf(Side one) => sides.Find(side => side != one)!;

    /// <summary>
    /// There is room for one pending blow, counted from now: a second call before it falls replaces
    /// the first.
    /// </summary>
    private void Then(double seconds, Action befall) => second = (network.Now + seconds, befall);

    private void Cut(Side one, double seconds)
    {
        // A blow planned earlier may find him closed, and then nothing is cut.
        if (one.Game is { } game) network.Cut(game, seconds);
    }

    /// <summary>
    /// Advances time until the condition holds or the seconds are over, and returns whether it
    /// holds at the end. If it holds already, no time passes. It is asked once more for the return
    /// value, so it must bear being asked repeatedly.
    /// </summary>
    private bool Go(double seconds, Func<bool> isOver)
    {
        var (end, nextLook) = (network.Now + seconds, network.Now);
        while (network.Now < end && !isOver())
        {
            network.Advance();
            if (network.Now >= second.At)
            {
                // Cleared before the call: the blow falls only once, and if it plans another with
                // Then, that one is not wiped out.
                second.At = double.MaxValue;
                second.Befall();
            }
            // Frames go by between two looks, but a pending blow is examined in every one of them.
            if (network.Now < nextLook) continue;
            nextLook = network.Now + LookEvery;
            foreach (var side in sides) side.Live();
        }
        return isOver();
    }

    /// <summary>
    /// Needs both games running and logged in, since each side's own session asks for his book. The
    /// checks on coins, open matches and news come first because they hold against a computer too.
    /// </summary>
    private void CompareBooks()
    {
        if (network.Backend.Realtime.Running is > 0 and var left) Faults.Add($"{left} matches still go on");
        var books = sides.ConvertAll(static side => side.Told());
        var (one, two) = (books[0], books[1]);
        foreach (var side in sides)
        {
            // What his game shows against what the backend holds: a purse that was paid but never
            // refreshed shows up here.
            if (side.Purse != books[sides.IndexOf(side)].Coins) Faults.Add($"{side.Name} reads {side.Purse} coins and has {books[sides.IndexOf(side)].Coins}");
            if (side.In(static () => OpenMatch.Kept != null)) Faults.Add($"{side.Name} still keeps an open match");
            // The blank after YOU matters: "YOU WON YOUR LAST MATCH" contradicts a match called
            // off, but "YOUR OPPONENT FORFEITED" does not begin that way. "You were away too
            // long." is passed over too, as case counts.
            if (side.Read.Contains("MATCH CALLED OFF") && side.Read.Exists(static news => news.StartsWith("YOU ", StringComparison.Ordinal)))
                Faults.Add($"{side.Name} reads {string.Join(", ", side.Read)}");
        }
        // Whoever met a computer played a match of his own, so the two books no longer mirror each
        // other.
        if (sides.Exists(static side => side.HasMetComputer)) return;
        if (meeting == Meeting.InRoom)
        {
            CompareRoom(one, two);
            return;
        }
        // Until his first victory a player gets back what he has lost.
        if (meeting == Meeting.OnceMore ? one.Coins + two.Coins - 2 * CoinsAtFirst is not (>= 0 and <= 2 * Fee) : (Math.Min(one.Coins, two.Coins),
            Math.Max(one.Coins, two.Coins)) is not ((CoinsAtFirst - Fee or CoinsAtFirst, CoinsAtFirst + Fee) or (CoinsAtFirst, CoinsAtFirst)))
            Faults.Add($"{one.Coins} and {two.Coins} coins: the pot was not divided");
        // Both must have the same number, which may be 0 when the match was called off.
        if (one.Matches != two.Matches || one.Matches > (meeting == Meeting.OnceMore ? 2 : 1))
            Faults.Add($"{one.Matches} and {two.Matches} matches in their histories");
        // The same match seen from both ends: 42:37 in one book has to be 37:42 in the other.
        // Without a match all four are 0.
        if ((one.Runs, one.TheirRuns) != (two.TheirRuns, two.Runs)) Faults.Add($"{one.Runs}:{one.TheirRuns} and {two.Runs}:{two.TheirRuns} runs");
        // By chance, more than 500 coins and a victory must go together. After a rematch the coins
        // add up two matches while Won tells only of the last, so there only a double victory is a
        // fault.
        if (one.Won && two.Won || meeting == Meeting.ByChance && (one.Won != one.Coins > CoinsAtFirst || two.Won != two.Coins > CoinsAtFirst))
            Faults.Add($"won {one.Won} and {two.Won}, with {one.Coins} and {two.Coins} coins");
        foreach (var (side, book) in sides.Zip(books))
        {
            // The career adds up all matches, so it equals the runs of the last one only while
            // that is the only one.
            if (book.Matches == 1 && book.CareerRuns != book.Runs) Faults.Add($"{side.Name} made {book.Runs} runs, and his career has {book.CareerRuns}");
            if (side.Shown is { } shown && shown.Won != book.Won) Faults.Add($"{side.Name} sees won {shown.Won}, and the backend says {book.Won}");
            // Runs are compared only where the match was not forfeited.
            if (side.Shown is { Forfeited: false } score && (score.OurRuns, score.TheirRuns) != (book.Runs, book.TheirRuns))
                Faults.Add($"{side.Name} sees {score.OurRuns}:{score.TheirRuns}, and the backend says {book.Runs}:{book.TheirRuns}");
            if (side.Read.Exists(static news => news.StartsWith("YOU WON", StringComparison.Ordinal)) && !book.Won
                || side.Read.Exists(static news => news.StartsWith("YOU LOST", StringComparison.Ordinal)) && book.Won)
                Faults.Add($"{side.Name} reads {string.Join(", ", side.Read)}, and the backend says won {book.Won}");
            // The first match ended before his eyes; that there was no second he has read.
            var isSecondCalledOff = meeting == Meeting.OnceMore && book.Matches == 1 && side.Read.Contains("MATCH CALLED OFF");
            // A match stands in his history, yet he saw no result, was not closed on the result
            // screen, and read no news of his last match.
            if (side is { Shown: null, KnowsEnd: false } && book.Matches > 0 && !isSecondCalledOff
                && !side.Read.Exists(static news => news.Contains("YOUR LAST MATCH")))
                Faults.Add($"{side.Name} was never told how it ended");
        }
    }

    /// <summary>Friends play for honour. A room costs whoever opened it something, and only where a match came of it.</summary>
    private void CompareRoom(Book one, Book two)
    {
        // No coins change hands in a room, so both must still have exactly 500.
        if ((one.Coins, two.Coins) != (CoinsAtFirst, CoinsAtFirst)) Faults.Add($"{one.Coins} and {two.Coins} coins after a match for honour");
        // The host has 50 gems, or 49 if he has paid; the guest keeps his 50 in either case.
        if (one.Gems is not (GemsAtFirst or GemsAtFirst - PriceOfRoom) || two.Gems != GemsAtFirst) Faults.Add($"{one.Gems} and {two.Gems} gems");
        if (sides.TrueForAll(static side => side.Shown != null) && sides[0].Shown!.Won == sides[1].Shown!.Won) Faults.Add("both read the same result");
        // A result that was not forfeited proves that a match was played, so the host must have
        // paid by then.
        if (one.Gems == GemsAtFirst && sides.Exists(static side => side.Shown is { Forfeited: false }))
            Faults.Add("a match for which nobody has paid the room");
        foreach (var side in sides)
            if (network.Backend.Do("", call => RoomPrice.IsOwed(call, side.In(static () => UserSession.Instance.UserId))))
                Faults.Add($"{side.Name} has paid for a room without a match");
        if (sides[0].In(static () => UserSession.Instance.Gems) is var read && read != one.Gems) Faults.Add($"the host reads {read} gems and has {one.Gems}");
    }

    /// <summary>What the backend has written down of a player.</summary>
    public sealed record Book(int Coins, int Gems, int Matches, bool Won, int Runs, int TheirRuns, int CareerRuns);

    /// <summary>One of the two, before his own screen. He answers what he is asked.</summary>
    public sealed class Side(Encounter all, int seed)
    {
        /// <summary>
        /// Live presses the first of these that can be pressed, and only when nothing more
        /// particular was to be done, so the order decides where several are on the screen.
        /// </summary>
        private static readonly string[] Answers =
            ["CONFIRM", "CRICKET FAN", "START PLAYING", "CONTINUE", "Retry", "popup button", "BAT", "BOWL", "OK", "COLLECT",
                "CLAIM", "EXIT TO LOBBY", "YOUR NEW LEGEND"];

        /// <summary>
        /// The folder is learnt from the first Game and handed to the next one, so that a restarted
        /// game finds what the earlier one kept.
        /// </summary>
        private string folder = "", standing = "";
        /// <summary>
        /// MaxValue stands for "not yet": triedAt until he has tried the room, answersAt until he
        /// has heard of a rematch.
        /// </summary>
        private double standsSince, backAt, triedAt = double.MaxValue, answersAt = double.MaxValue;
        /// <summary>
        /// Only hasBegun belongs to the running Game, and Close resets it. The others belong to the
        /// player and outlast a restart.
        /// </summary>
        private bool hasBegun, hasLooked, hasAsked, hasSeenResult;

        /// <summary>
        /// Null while he is closed. Whatever goes through In or Press needs it, so ask for null
        /// first wherever he may be away.
        /// </summary>
        public Game? Game { get; private set; } = all.network.NewGame(seed);
        public string Name => seed % 2 == 0 ? "the first" : "the second";
        /// <summary>
        /// Live takes this back once he has been shown a result, since an idle player would
        /// otherwise never get home.
        /// </summary>
        public bool IsIdle { get; set; }
        public bool Leaves { get; set; }
        public bool Refuses { get; set; }
        private bool IsFirst => seed % 2 == 0;

        /// <summary>The longest time in which nothing changed before his eyes.</summary>
        public double Longest { get; private set; }
        public string LongestAt { get; private set; } = "";

        /// <summary>What he was told when something was wrong.</summary>
        public List<string> Read { get; } = [];
        /// <summary>
        /// The result on his screen. It is forgotten when a rematch loads or when news of his last
        /// match arrives, so that CompareBooks does not hold an earlier match against the latest
        /// book.
        /// </summary>
        public FinalScore? Shown { get; private set; }
        public string How { get; private set; } = "";
        public int Purse => In(static () => UserSession.Instance.Coins);

        public bool IsAtDoor => Game != null
            && In(static () => Flow == GameFlowState.eLobbyState && UIFrame.Instance?.GetCurrentWindow() is TourWindow or CustomRoomWindow);
        /// <summary>
        /// A room moment may strike while he is still alone. Otherwise a real opponent must have
        /// come, and for a rematch he must have seen the first result; else "rematch loading" would
        /// already hold in the first match.
        /// </summary>
        public bool MayBeStruck => Game != null && (all.meeting == Meeting.InRoom || In(static () => MatchManager.Instance is { Line.Other.HasCome: true } or { Opponent.IsPlayer: true }))
            && (all.meeting != Meeting.OnceMore || hasSeenResult);

        /// <summary>He has come back into his lobby, and stays there.</summary>
        public bool IsHome { get; private set; }
        /// <summary>
        /// Tells two visits to the tour window apart: before he has met anyone it is the door,
        /// afterwards it means he is home.
        /// </summary>
        private bool hasMet;

        /// <summary>Whoever was to come did not.</summary>
        public bool HasMetComputer { get; private set; }

        public override string ToString() => Game == null ? "closed" : standing;

        /// <summary>
        /// Also restarts the wait he is in at this moment, not just the record.
        /// </summary>
        public void ForgetWaiting() => (Longest, standsSince) = (0, all.network.Now);

        /// <summary>
        /// Enters his game before looking, because the singletons answer for the entered game. It
        /// stays entered afterwards.
        /// </summary>
        public T In<T>(Func<T> look)
        {
            Game!.Enter();
            return look();
        }

        /// <summary>He has seen the result.</summary>
        public bool KnowsEnd { get; private set; }

        public void Close(double backIn, bool isKilled = false)
        {
            Game!.Enter();
            // Noted before the Game is gone. CompareBooks accepts it as having been told, as the
            // restarted game need not tell him again.
            KnowsEnd |= Flow == GameFlowState.eMatchResultState;
            if (!isKilled)
            {
                // Whoever is asked means it.
                Game.Host.MayClose?.Invoke();
                Game.Dispose();
            }
            else all.network.Drop(Game);
            (Game, backAt, hasBegun) = (null, all.network.Now + backIn, false);
        }

        /// <summary>Somebody sets the clock of his machine.</summary>
        public void SetClock(TimeSpan by) => ((HeadlessHost)Game!.Host).SkipTime(by);

        public void LookForMatch() => hasLooked = true;

        /// <summary>
        /// One look at the screen, ending with the first button that could be pressed. What follows
        /// from a press is seen at a later look.
        /// </summary>
        public void Live()
        {
            if (Game == null)
            {
                if (all.network.Now < backAt) return;
                // The same seed and folder make him the same player as before.
                Game = all.network.NewGame(seed, folder);
            }
            Game.Enter();
            if (!hasBegun) Begin();
            // Comes before the return of those who are home, so that news which reaches him in the
            // lobby is still noted.
            Watch();
            hasMet |= MatchManager.Instance.Opponent is { IsPlayer: true };
            HasMetComputer |= MatchManager.Instance.Opponent is { IsPlayer: false };
            // Being in the lobby counts only after LookForMatch, or he would be home before he had
            // set out.
            IsHome |= hasLooked && Flow == GameFlowState.eLobbyState
                && (UIFrame.Instance?.GetCurrentWindow() is LobbyWindow || hasMet && UIFrame.Instance?.GetCurrentWindow() is TourWindow);
            if (IsHome) return;
            // By chance or in a room, idleness ends with the result. Around a rematch it lasts
            // until he is in the lobby, so he leaves a question on the result screen unanswered
            // too.
            IsIdle &= Shown == null || all.meeting == Meeting.OnceMore && Flow != GameFlowState.eLobbyState;
            // The scripted player acts by itself between looks, so not pressing anything would not
            // be enough to make him idle.
            if (IsIdle && PhysicsSceneManager.Instance is { } still) still.Object.Get<ScriptedPlayer>()?.Leave();
            if (IsIdle) return;
            // Each match object gets one scripted player, so a rematch or a resumed match gets its
            // own. Both sides play with the same skill, but each with his own seed.
            if (PhysicsSceneManager.Instance is { } match && match.Object.Get<ScriptedPlayer>() == null)
                match.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill, player.Seed) = (match, Skill.Of("fair"), seed));
            Doorstep.Agree();
            // Leaving takes several looks: "leave" at one and the "YES" that confirms it at the
            // next, for which reason YES is tried first. If none of these can be pressed, he goes
            // on as usual.
            if (Leaves && (Press("YES") || Press("leave") || IsInRoom && Press("no") || Press("EXIT TO LOBBY") || Press("YOUR NEW LEGEND"))) return;
            if (!hasLooked && Flow == GameFlowState.eLobbyState && GoToDoor()) return;
            if (hasLooked && (all.meeting == Meeting.InRoom ? MeetInRoom() : Press("play tour"))) return;
            // The match before a rematch is not played out: the first player leaves it as soon as
            // he can, and both arrive at the result sooner.
            if (all.meeting == Meeting.OnceMore && hasLooked && (hasSeenResult ? PlayOnceMore() : IsFirst && Match != null && (Press("YES") || Press("leave"))))
                return;
            foreach (var answer in Answers)
                if (Press(answer)) return;
        }

        private void Begin()
        {
            (hasBegun, folder) = (true, Game!.Host.DataFolder);
            Log.Listener = (level, text) =>
            {
                // Errors, hung work and complaints about the other device are faults, except for
                // texts that the mishaps themselves bring about.
                if ((level == LogLevel.Error || text.StartsWith("The other device") && all.altered == null || text.Contains("hung in"))
                    && !text.Contains("There is no line") && !text.Contains("A task was canceled") && !text.Contains("StatusCode=404")
                    && !text.Contains("NO ROOM HAS THIS CODE"))
                    all.Faults.Add($"{Name}: {text}");
            };
            MainScene.LoadLoadingScene();
        }

        /// <summary>The first opens a room, and the other one comes in when he has heard of it. A friend who finds nobody there goes home.</summary>
        private bool MeetInRoom()
        {
            const double patience = 6, untilTold = 3, longestWait = 40;
            var now = all.network.Now;
            // Done once, by the host: if the code appears at second 20, the guest hears of it at
            // 23.
            if (IsInRoom && IsFirst && all.told.Code == "" && UserSession.Instance.Seat.CustomRoomCode is { Length: > 0 } code) all.told = (code, now + untilTold);
            // False hands the look on to the ordinary answers; the returns of true below keep him
            // from pressing anything else while he waits.
            if (UIFrame.Instance?.GetCurrentWindow() is not CustomRoomWindow) return false;
            // Six seconds after his attempt he is still in this window, so it came to nothing and
            // he goes back.
            if (now > triedAt + patience) return Press("back");
            if (triedAt < double.MaxValue) return true;
            // The guest waits for the code, but no longer than 40 s before an unchanged screen;
            // then he tries regardless, so a host who never opens a room cannot hold him here.
            if (!IsFirst && now < all.told.At && now < longestWait + standsSince) return true;
            // Set before the press, so there is a single attempt whether or not the button
            // answers.
            triedAt = now;
            if (IsFirst) return Press("CREATE ROOM");
            Game!.See("room code");
            Game.All<TextInput>().First(static input => input.IsActive).Text = all.told.Code;
            return Press("join room");
        }

        /// <returns>He has something to say, or waits for a word.</returns>
        private bool PlayOnceMore()
        {
            // Away from the result screen there is nothing to agree on, and Live goes on with the
            // ordinary answers.
            if (Flow != GameFlowState.eMatchResultState || Talk is not { } talk) return false;
            const double thinks = 0.5;
            if (talk == Rematch.Standing.TheyAsk)
            {
                // Min keeps the earliest time: heard at 100.0 he answers at 100.5, and the look at
                // 100.1 does not push it to 100.6.
                answersAt = Math.Min(answersAt, all.network.Now + thinks);
                if (all.network.Now >= answersAt) Press(Refuses ? "decline rematch" : "accept rematch");
                return true;
            }
            if (talk is Rematch.Standing.WeAsk or Rematch.Standing.Agreed or Rematch.Standing.Begins) return true;
            // After a refusal, or when his own question has led to nothing, false lets Live press
            // its way to the lobby.
            if (talk == Rematch.Standing.Refused || hasAsked) return false;
            // Becomes true only if the button was really pressed, so he tries again at the next
            // look until it is there.
            if (IsFirst || all.bothAsk) hasAsked = Press("rematch");
            return true;
        }

        /// <summary>
        /// False until the game's configuration has arrived. A newcomer's count of matches is then
        /// set to 12, past the 4 from which real players are allowed, before the button is pressed.
        /// </summary>
        private bool GoToDoor()
        {
            if (DataContainer.Instance.getGameConfigDataReply?.Config is not { } config) return false;
            (config.RealPlayerAllowFromMatchNo, UserSession.Instance.MatchPlayed) = (4, 12);
            return Press(all.meeting == Meeting.InRoom ? "ROOM" : "PLAY");
        }

        private void Watch()
        {
            var now = all.network.Now;
            var status = InterruptHandling.Instance?.GetCurrentStatus ?? default;
            // All that counts as a change before his eyes; as long as this text stays the same, he
            // is waiting.
            var here = $"{Flow} {UIFrame.Instance?.GetCurrentWindow()?.ScreenId} {Match?.mCurrentGameState} {Match?.mCurrentGamePlayState} {status}";
            if (here != standing) (standing, standsSince) = (here, now);
            // Measured at every look, not only when the wait ends: standing since 100 and now at
            // 107.5 gives 7.5 s, even if nothing ever changes again.
            if (now - standsSince > Longest && !IsHome) (Longest, LongestAt) = (now - standsSince, here);
            if (Game!.Sees("InterruptWindow") || status != default) Note(status.ToString());
            foreach (var toast in Engine.Game.All<ToastPlate>())
                if (toast.Caption.Contains(" YOUR LAST MATCH, ", StringComparison.Ordinal)) Note(toast.Caption);
            foreach (var news in new[] { "They left the field.", "They did not come back in time.", "You were away too long.", "MATCH CALLED OFF",
                "YOUR OPPONENT FORFEITED", "THE CONNECTION WAS LOST", "THEIR GAME IS NEWER THAN YOURS", "YOU LEFT YOUR LAST MATCH AND LOST IT",
                "YOU CAME BACK TOO LATE AND LOST YOUR LAST MATCH", "YOU WON YOUR LAST MATCH",
                "YOU LOST YOUR LAST MATCH", "YOUR LAST MATCH WAS CALLED OFF" })
                if (Game!.Sees(news)) Note(news);
            // From here on only the second match's result may count. The flag that he has seen a
            // result stays, as MayBeStruck depends on it.
            if (all.meeting == Meeting.OnceMore && Flow == GameFlowState.eStadiumLoadingState) Shown = null;
            if (Flow != GameFlowState.eMatchResultState || Game!.Find<MatchFlow>() is not { Result: { } result }) return;
            (Shown, How, hasSeenResult) = (result, GameFlowManager.Instance.mGameWinThrough.ToString(), true);
        }

        private void Note(string news)
        {
            // Each piece of news is kept once, in the order he first read it, although it may
            // stand there for many looks.
            if (!Read.Contains(news)) Read.Add(news);
            // What he saw before was the match before that.
            if (news.Contains("YOUR LAST MATCH")) Shown = null;
        }

        /// <summary>
        /// Clicks only what is within reach and enabled, and returns whether it did. Callers chain
        /// these calls with ||, so the first success ends the look.
        /// </summary>
        private bool Press(string what)
        {
            if (!Game!.Reaches(what) || Game!.See(what) is not Pressable { IsEnabled: true } button) return false;
            button.Click();
            return true;
        }

        /// <summary>
        /// Asks the backend itself with his own login and not through his game, so that the book
        /// shows what is written there and not what the game believes. He must have a session.
        /// </summary>
        public Book Told() => In(() =>
        {
            var login = "Bearer " + UserSession.Instance.Session!.AuthToken;
            var user = Ask(Routes.GetPlayerDetails, null, false).User;
            var matches = Ask(Routes.GetMatchHistory, user.Id, 5, "0", 1).MatchHistory;
            // The first match in the answer is taken for the latest. With an empty history he has
            // not won, and both counts of runs are 0.
            return new Book(user.Currencies.Coins, user.Currencies.Gems, matches.Count, matches is [{ IsWinner: true }, ..],
                matches is [var last, ..] ? last.Runs : 0, matches is [{ Opponent: { } rival }, ..] ? rival.Runs : 0, user.CloudData.TotalRun);

            T Ask<T>(Route<T> route, params object?[] values) where T : Google.Protobuf.IMessage<T>, new()
            {
                // Parts the address at its first question mark, which Split drops and the next
                // line puts back: "a?b=1" becomes "a" and "?b=1".
                var address = route.Address(values).Split('?', 2);
                return Json.Read<T>(all.network.Backend.Answer(route.Method, address[0], address.Length > 1 ? "?" + address[1] : "", login).Body);
            }
        });
    }
}
