using Api;
using Kind = Api.Envelope.MessageOneofCase;

namespace Quorvale.Backend;

/// <summary>
/// The match so far, as a game has to know it that begins in the middle: each ball that has counted, and what both sides have chosen for this innings.
/// </summary>
internal sealed class MatchSoFar
{
    public MatchSoFar(PlayOn? taken = null) => told = taken?.Clone() ?? new PlayOn { Batters = { new BatsmenInfo() } };

    private const int Batters = 4;

    private readonly PlayOn told;
    private PlayedBall ball = new();
    private int bowler;

    /// <summary>The striker's ability is left over from a wide.</summary>
    private bool hasKeptAbility;

    public void Hear(Envelope envelope, bool isBatting)
    {
        switch (envelope.MessageCase)
        {
            case Kind.BowlerInfo when !isBatting: bowler = envelope.BowlerInfo.BowlerCharacterId; break;
            case Kind.BatsmenInfo when isBatting: Order(envelope.BatsmenInfo.BatsmenCharacterIdSeq); break;
            case Kind.FieldPreset when !isBatting: told.Field = envelope.FieldPreset; break;
            case Kind.BowlingData when !isBatting: ball.BowlingData = envelope.BowlingData; break;
            case Kind.BattingData when isBatting: ball.BattingData = envelope.BattingData; break;
            case Kind.Decision when isBatting:
                ball.HadBattingAbility |= envelope.Decision.DecisionType == (int)DecisionMsgType.eBatsmanTriggerAbility;
                ball.IsNonStrikerOut |= envelope.Decision.DecisionType == (int)DecisionMsgType.eRunOutNonStriker;
                break;
            case Kind.Decision: ball.HadBowlingAbility |= envelope.Decision.DecisionType == (int)DecisionMsgType.eBowlerTriggerAbility; break;
        }
    }

    /// <summary>Whoever is sent in comes before all who still wait.</summary>
    private void Order(IReadOnlyCollection<int> next)
    {
        if (next.Count is 0 or > Batters) return;
        told.Batters[^1] = new BatsmenInfo { BatsmenCharacterIdSeq = { told.Batters[^1].BatsmenCharacterIdSeq.Take(Batters - next.Count), next } };
    }

    public void Count(ScoreBroadcastData score)
    {
        (ball.Score, ball.BowlerCharacterId) = (score, bowler);
        told.Balls.Add(ball);
        hasKeptAbility = ball.HadBattingAbility && (BallResult)(int)score.CurrentBallResult == BallResult.eWideBall;
        BowlAgain();
    }

    /// <summary>The last ball has never been.</summary>
    public void BowlAgain() => ball = new PlayedBall { HadBattingAbility = hasKeptAbility };

    public void BeginSecondInnings()
    {
        told.Batters.Add(new BatsmenInfo());
        (told.Field, hasKeptAbility) = (null, false);
        BowlAgain();
    }

    public PlayOn Tell(string batsFirst, int overs)
    {
        var now = told.Clone();
        (now.BatsFirst, now.Overs) = (batsFirst, overs);
        return now;
    }
}
