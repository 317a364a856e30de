using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// A match that the player has not seen to its end. Where another player waits for him he goes back into it; otherwise it is settled at the next
/// start, and he hears in the lobby how it went.
/// </summary>
public sealed class LastMatch(PlayerLine line)
{
    /// <summary>So long one waits for the backend's word on it before one sees the lobby.</summary>
    private const double LongestAnswer = 5;

    /// <summary>It goes on, and he is on his way back to it.</summary>
    public Appointment? Waits { get; set; }

    /// <summary>How it ended, until he has heard of it.</summary>
    public string? News { get; set; }

    /// <summary>Nobody finds himself in his lobby for a moment while somebody waits for him on the field.</summary>
    public async Task HearWhetherItWaits()
    {
        for (var end = Time.RealNow + LongestAnswer; Waits == null && OpenMatch.Kept is { Meeting: not null } && Time.RealNow < end;) await Delay.RealSeconds(0.05f);
    }

    /// <summary>Whoever closed the game in the middle of a match against the computer has lost it, and is told so.</summary>
    public async Task Settle()
    {
        if (OpenMatch.Kept is not { } left)
        {
            // The backend knows it already, and he does not.
            News = UnseenResult.News;
            return;
        }
        if (left is { Stage: not OpenMatch.Stages.Decided, Result: { } broken }
            && (left.Stage == OpenMatch.Stages.Arranged || await BotResults.IsCalledOff(broken)))
        {
            OpenMatch.Forget(broken.ProcessId);
            News = "YOUR LAST MATCH WAS CALLED OFF, AND YOU KEEP YOUR FEE";
            return;
        }
        if (left.Result is { } result)
        {
            if (!await BotResults.Tell(result)) return;
            News = HowItEnded(result.IsUserWin);
            // Until his first victory the lobby gives back what a defeat has cost, this one too.
            await UserSession.Instance.Refresh();
            return;
        }
        line.Listen(true);
        if (left.Meeting != null) line.ComeBack(left.Online);
        // They had not left for the ground yet.
        else line.Report(new MatchEnd { IsPartialMatch = true });
    }

    public static string NewsOf(NotifyMatchEnd result) => result.IsMatchInvalid ? "YOUR LAST MATCH WAS CALLED OFF"
        : result.WinnerId == "" ? UnseenResult.News ?? UnseenResult.Draw
        : result.WinnerId != UserSession.Instance.UserId && (WonBy)result.WonBy == WonBy.LostLine ? "YOU CAME BACK TOO LATE AND LOST YOUR LAST MATCH"
        : HowItEnded(result.WinnerId == UserSession.Instance.UserId);

    private static string HowItEnded(bool won) => UnseenResult.News ?? (won ? "YOU WON YOUR LAST MATCH" : "YOU LEFT YOUR LAST MATCH AND LOST IT");
}
