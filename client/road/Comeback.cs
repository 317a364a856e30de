using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Another player waits on the field for somebody whose game has begun anew: the way back to him, and where the match stands.</summary>
internal sealed class Comeback(MatchStart start)
{
    private PlayOn? soFar;

    private static LastMatch Last => MatchManager.Instance.Last;

    /// <summary>The player himself has begun his game anew, and is on his way to the field.</summary>
    public static bool IsUnderWay => Last.Waits != null;

    /// <summary>The backend has told where the match stands.</summary>
    public bool IsTold => soFar != null;

    /// <summary>Who bats first is known: there is no other toss.</summary>
    public bool IsTossed => soFar is { BatsFirst: not "" };

    public PlayerState FirstSide => soFar!.BatsFirst == UserSession.Instance.UserId ? PlayerState.eBattingTeam : PlayerState.eBowlingTeam;

    public void Hear(PlayOn told) => soFar = told;

    public void Forget() => soFar = null;

    /// <summary>He is there. What was told holds for this beginning only.</summary>
    public PlayOn? Arrive()
    {
        var told = soFar;
        (soFar, Last.Waits) = (null, null);
        return told;
    }

    /// <summary>From the lobby. The backend may say only now that somebody still waits for him.</summary>
    public IEnumerable<Wait> Return()
    {
        yield return Wait.NextFrame;
        while (!IsUnderWay && OpenMatch.Kept is { Meeting: not null }) yield return Wait.RealSeconds(0.2f);
        if (Last.Waits is { } meeting && GameFlowManager.Instance.GetCurrentGameFlowState == GameFlowState.eLobbyState) start.GoBack(meeting);
    }
}
