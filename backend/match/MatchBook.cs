using Api;

namespace Quorvale.Backend;

/// <summary>
/// Writes a match down from what the two players say to each other on their way through the backend. The batting side tells what a ball
/// was worth, the bowling side what it has seen; it counts when both say that it is over and counts, and their words fit together.
/// </summary>
internal sealed class MatchBook(string tossWinner, string other, bool isOutdoor)
{
    /// <summary>So often in a match one may be a moment late.</summary>
    private const int MostMoments = 3;

    /// <summary>Two honest games work out the same ball: in thousands they did not differ once. So often it is bowled again all the same.</summary>
    private const int MostQuarrels = 1;

    /// <summary>More than a game says in one ball.</summary>
    private const int MostWaiting = 200;

    private sealed class Numbered
    {
        public int Next = 1;
        public Dictionary<int, Envelope> Early { get; } = [];
    }

    private readonly Dictionary<string, Numbered> numbered = [];
    private readonly Dictionary<string, bool> ends = [];
    private readonly Dictionary<string, int> untruths = [];
    private readonly ThirdUmpire umpire = new(isOutdoor);
    private ScoreBroadcastData? told, seen;
    private int moments, quarrels;
    private string batsFirst = "";
    private readonly Turn turn = new();
    private MatchSoFar soFar = new();
    private readonly HashSet<string> voided = [], spared = [];

    public Judge Judge { get; private set; } = new();

    /// <summary>Balls that were bowled, also those that had to be bowled again.</summary>
    public int Balls { get; private set; }

    /// <summary>The same with those that did not count.</summary>
    public int BallsBegun { get; private set; }

    /// <summary>The last ball was written down. Otherwise it is bowled again.</summary>
    public bool HasCounted { get; private set; }

    public string TossWinner => tossWinner;

    /// <summary>Nobody, until the winner of the toss has chosen.</summary>
    public string BatsFirst => batsFirst;

    /// <summary>All that a game has to know to go on from here.</summary>
    public PlayOn SoFar => soFar.Tell(batsFirst, Judge.Overs);

    /// <summary>An earlier run of the backend has written it down: the same balls, counted once more.</summary>
    public void TakeUp(PlayOn told)
    {
        (batsFirst, soFar, Judge) = (told.BatsFirst, new MatchSoFar(told), new Judge(Math.Clamp(told.Overs, 1, Judge.MostOvers)));
        foreach (var ball in told.Balls) Count(ball.Score);
    }

    /// <summary>So many overs each, said before the first ball.</summary>
    public void Last(int overs)
    {
        if (Balls == 0 && !turn.IsBowled) Judge = new Judge(Math.Clamp(overs, 1, Judge.MostOvers));
    }

    /// <summary>How much of all that has to be said before the next ball has been said.</summary>
    public int Words => turn.Words + ends.Count + (batsFirst == "" ? 0 : 1);

    /// <summary>Whom the judge has named: nobody after a tie, nothing while the match goes on.</summary>
    public string? Winner => Judge.Ruling is not { } ruling ? null
        : ruling.Winner is not { } side ? ""
        : SideOf(tossWinner) == side ? tossWinner
        : other;

    /// <summary>Both have said that the ball is over.</summary>
    public bool IsBetweenBalls => ends.Count == 0;

    /// <summary>They cannot agree on what they see.</summary>
    public bool IsQuarrel => quarrels > MostQuarrels;

    /// <summary>How often somebody has told what cannot be.</summary>
    public int UntruthsOf(string player) => untruths.GetValueOrDefault(player);

    public BattingSide SideOf(string player) => player == batsFirst ? BattingSide.First : BattingSide.Second;

    /// <summary>On whom the match waits now. Nobody, where a ball does not end though all was said: one of the games hangs.</summary>
    public string? Awaited => batsFirst == "" ? tossWinner
        : turn.IsOfBatter(isBowlerFirst: !IsBatting(tossWinner) && Judge.Batting.Balls == 0) is { } isBatter ? IsBatting(tossWinner) == isBatter ? tossWinner : other
        : ends.Count == 1 ? ends.ContainsKey(tossWinner) ? other : tossWinner
        : null;

    /// <summary>What has no number counts at once. All else counts when it can reach the other game: that one waits for the numbers before it.</summary>
    public void Hear(string player, Envelope envelope)
    {
        if (envelope.ClientSeqNum == 0)
        {
            Take(player, envelope);
            return;
        }
        if (!numbered.TryGetValue(player, out var told)) numbered[player] = told = new Numbered();
        if (envelope.ClientSeqNum < told.Next || told.Early.Count >= MostWaiting || !told.Early.TryAdd(envelope.ClientSeqNum, envelope)) return;
        while (told.Early.Remove(told.Next, out var next))
        {
            told.Next++;
            Take(player, next);
        }
    }

    private void Take(string player, Envelope envelope)
    {
        soFar.Hear(envelope, IsBatting(player));
        if (envelope.BowlingData is { } delivery && !IsBatting(player))
            umpire.IsNoBall = turn.IsBowled && umpire.IsNoBall != delivery.IsNoball ? null : delivery.IsNoball;
        turn.Hear(envelope, IsBatting(player));
        if (envelope.BattingData is { } stroke && IsBatting(player)) umpire.IsHit |= ((BatsmanOutput)stroke.FinalBatsmanOutput).IsHit();
        if (envelope.RunningBwWicketData is { RunOrCancelRun: MatchCodes.SetsOff } && IsBatting(player)) umpire.Calls++;
        if (envelope.ScoreBroadcastData is { } score)
        {
            // The first word holds: the other game goes by it already.
            if (IsBatting(player)) told ??= score;
            else seen ??= score;
        }
        switch ((DecisionMsgType?)envelope.Decision?.DecisionType)
        {
            case DecisionMsgType.eChooseAsBattingTeam or DecisionMsgType.eChooseAsBowlingTeam when player == tossWinner && batsFirst == "":
                batsFirst = envelope.Decision!.DecisionType == (int)DecisionMsgType.eChooseAsBattingTeam ? player : other;
                break;
            case DecisionMsgType.eBatsmanTriggerAbility when IsBatting(player): umpire.HasAbility = true; break;
            case DecisionMsgType.eOneBallFinishWithUpdateBall or DecisionMsgType.eOneBallFinishWithoutUpdateBall:
                ends[player] = envelope.Decision!.DecisionType == (int)DecisionMsgType.eOneBallFinishWithUpdateBall;
                if (ends.Count == 2) EndBall();
                break;
        }
    }

    /// <summary>
    /// The bowler has gone while nobody had played his ball yet: it is dead, for the batter would meet it unprepared. Once a match, so that
    /// nobody takes his bad balls back.
    /// </summary>
    public bool Voids(string player)
    {
        if (!turn.IsBowled || turn.IsPlayed || batsFirst == "" || IsBatting(player) || !voided.Add(player)) return false;
        turn.Void();
        return true;
    }

    /// <summary>
    /// Somebody has begun his game anew: the ball that was on its way has never been, and what was chosen after the last one is chosen again.
    /// </summary>
    public void BreakOff()
    {
        ends.Clear();
        numbered.Clear();
        // Nobody knows the luck of the next ball.
        BallsBegun++;
        (told, seen) = (null, null);
        turn.BreakOff();
        umpire.BeginBall(isBowledAgain: true);
        soFar.BowlAgain();
    }

    /// <summary>
    /// He may begin his game anew in the middle of a stroke that is played already. Once a match, so that nobody takes his wickets back.
    /// </summary>
    public bool Spares(string player) => !turn.IsPlayed || spared.Add(player);

    /// <summary>By this the ball on its way will be counted.</summary>
    public bool GoesBy(ScoreBroadcastData score) => ReferenceEquals(told, score);

    public bool IsBatting(string player) => batsFirst == "" || SideOf(player) == Judge.Side;

    private void EndBall()
    {
        var ball = ends.Values.All(static counts => counts) && told != null && IsTrue(told) ? told : null;
        ends.Clear();
        BallsBegun++;
        (told, seen, HasCounted) = (null, null, ball != null);
        turn.BeginBall();
        numbered.Clear();
        var result = ball == null ? BallResult.eNone : (BallResult)(int)ball.CurrentBallResult;
        umpire.BeginBall(isBowledAgain: ball == null || result.IsExtra());
        if (ball == null)
        {
            soFar.BowlAgain();
            return;
        }
        soFar.Count(ball);
        if (Count(ball)) soFar.BeginSecondInnings();
    }

    /// <returns>With this ball the sides change.</returns>
    private bool Count(ScoreBroadcastData ball)
    {
        var result = (BallResult)(int)ball.CurrentBallResult;
        Balls++;
        Judge.Count(new JudgedBall(result, ball.Runs, ball.Striker, ball.IsRunoutAtNoBallStatus));
        var (isOff, isNewInnings) = (result.IsExtra() || ball.IsRunoutAtNoBallStatus, Judge is { Side: BattingSide.First, IsInningsOver: true });
        if (isNewInnings) Judge.BeginSecondInnings();
        turn.Expect(batter: isNewInnings || result.IsOut(), bowler: isNewInnings || !isOff && Judge.Batting.Balls % Judge.BallsOfOver == 0);
        return isNewInnings;
    }

    private bool IsTrue(ScoreBroadcastData score)
    {
        var ball = Seen(score);
        var difference = seen == null ? Difference.None : ThirdUmpire.Compare(ball, Seen(seen));
        if (!umpire.CanBe(ball))
        {
            var batter = IsBatting(tossWinner) ? tossWinner : other;
            untruths[batter] = UntruthsOf(batter) + 1;
        }
        else if (difference == Difference.None || difference == Difference.Moment && moments++ < MostMoments) return true;
        quarrels++;
        return false;
    }

    private static SeenBall Seen(ScoreBroadcastData score) =>
        new((BallResult)(int)score.CurrentBallResult, (BallResult)score.ReserveForNoBall, score.IsRunoutAtNoBallStatus, score.CountThroughRunning, score.Runs);
}
