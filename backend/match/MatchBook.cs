using Api;

namespace Quorvale.Backend;

/// <summary>
/// Writes a match down from what the two players say to each other on their way through the backend. The batting side tells what a ball
/// was worth; it counts when both say that it is over and counts.
/// </summary>
internal sealed class MatchBook(string tossWinner, string other)
{
    private const int ChoosesToBowl = 5, ChoosesToBat = 6, BallCounts = 11, BallIsDead = 12;

    /// <summary>More than any ball can bring.</summary>
    private const int MostRuns = 60;

    /// <summary>More than a game says in one ball.</summary>
    private const int MostWaiting = 200;

    private sealed class Numbered
    {
        public int Next = 1;
        public Dictionary<int, Envelope> Early { get; } = [];
    }

    private readonly Dictionary<string, Numbered> numbered = [];
    private readonly Dictionary<string, bool> ends = [];
    private ScoreBroadcastData? told;
    private string batsFirst = "";
    private bool isBowled, isPlayed, isBatterMissing = true;
    private readonly HashSet<string> voided = [];

    public Judge Judge { get; } = new();

    /// <summary>Balls that were bowled, also those that had to be bowled again.</summary>
    public int Balls { get; private set; }

    /// <summary>Whom the judge has named: nobody after a tie, nothing while the match goes on.</summary>
    public string? Winner => Judge.Ruling is not { } ruling ? null
        : ruling.Winner is not { } side ? "" : SideOf(tossWinner) == side ? tossWinner : other;

    public BattingSide SideOf(string player) => player == batsFirst ? BattingSide.First : BattingSide.Second;

    /// <summary>On whom the match waits now.</summary>
    public string Awaited => batsFirst == "" ? tossWinner
        : ends.Count == 1 ? ends.ContainsKey(tossWinner) ? other : tossWinner
        : (SideOf(tossWinner) == Judge.Side) == (isBowled || isBatterMissing) ? tossWinner : other;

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
        if (envelope.BowlingData != null && (batsFirst == "" || !IsBatting(player))) isBowled = true;
        if (envelope.BattingData != null && IsBatting(player)) isPlayed = true;
        if (envelope.BatsmenInfo != null && IsBatting(player)) isBatterMissing = false;
        if (envelope.ScoreBroadcastData is { } score && IsBatting(player))
        {
            told = score;
            if (batsFirst == "") batsFirst = player;
        }
        switch (envelope.Decision?.DecisionType)
        {
            case ChoosesToBat or ChoosesToBowl when player == tossWinner && batsFirst == "":
                batsFirst = envelope.Decision.DecisionType == ChoosesToBat ? player : other;
                break;
            case BallCounts or BallIsDead:
                ends[player] = envelope.Decision.DecisionType == BallCounts;
                if (ends.Count == 2) EndBall();
                break;
        }
    }

    /// <summary>
    /// The bowler has gone while nobody had played his ball yet: it is dead, for the batter would meet it unprepared. Once a match, so that
    /// nobody takes his bad balls back.
    /// </summary>
    public bool Voids(string player) => isBowled && !isPlayed && batsFirst != "" && !IsBatting(player) && voided.Add(player);

    private bool IsBatting(string player) => batsFirst == "" || SideOf(player) == Judge.Side;

    private void EndBall()
    {
        var ball = ends.Values.All(static counts => counts) ? told : null;
        ends.Clear();
        (told, isBowled, isPlayed) = (null, false, false);
        numbered.Clear();
        if (ball == null) return;
        Balls++;
        Judge.Count(new JudgedBall((BallResult)(int)ball.CurrentBallResult, Math.Clamp(ball.Runs, -MostRuns, MostRuns), ball.Striker, ball.IsRunoutAtNoBallStatus));
        isBatterMissing = ((BallResult)(int)ball.CurrentBallResult).IsOut();
        if (Judge is not { Side: BattingSide.First, IsInningsOver: true }) return;
        Judge.BeginSecondInnings();
        isBatterMissing = true;
    }
}
