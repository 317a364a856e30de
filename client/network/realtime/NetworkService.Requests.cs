using Api;

namespace Quorvale;

// The messages that begin, resume, end and measure a match.
public sealed partial class NetworkService
{
    /// <summary>A probe tells where it was taken.</summary>
    public enum LatencyType { MatchStart = 1, MatchEnd = 2, Lobby = 3 }

    /// <summary>Looks for an opponent in the chosen tour.</summary>
    public void AddMatchmaker() => SendMessage(new Envelope
    {
        MatchmakerAdd = new MatchmakerAdd
        {
            Query = "*",
            MinCount = 2,
            MaxCount = 2,
            StringProperties = { ["tour_id"] = DataContainer.Instance.toursData.GetCurrentTourId() },
            NumericProperties = { ["CohortTypeForIndoorMatch"] = RemoteConfigService.Instance.RemoteConfigData.CohortTypeForIndoorMatch },
        },
    });

    /// <summary>Also ends a match that was found and has not begun: nothing leads back into it.</summary>
    public void RemoveFromMatchMaker()
    {
        SendMessage(new Envelope { MatchmakerCancel = new MatchmakerCancel { Ticket = Seat.MatchTicket } });
        Seat.Leave();
    }

    public void JoinMatch(string token, bool rejoin)
    {
        if (string.IsNullOrEmpty(token)) return;
        Seat.MatchToken = token;
        SendMessage(new Envelope { MatchJoin = new MatchJoin { Token = token, Rejoin = rejoin } });
    }

    /// <summary>Reports the result. From now on nothing leads back into this match.</summary>
    public void MatchEnd(MatchEnd result)
    {
        Seat.End();
        SendMessage(new Envelope { MatchEnd = result });
    }

    /// <summary>Measures how long a message takes to the backend and back. The answer arrives like any other message.</summary>
    public void SendMsgForGetLatency(LatencyType type) => SendMessage(new Envelope
    {
        AckId = PendingEnvelopes.ProbeId,
        SentTimestamp = AppService.GetEpochTime(),
        Latency = new Latency { LatencyType = (int)type, SentTime = AppService.ServerTimeStamp },
    });
}
