using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Somebody at another device who comes to play: who he is, his team, the ground and the toss come one by one, in any order. There is a new
/// one for each search.
/// </summary>
public sealed class OtherPlayer(MatchManager match)
{
    private StadiumSelect? ground;
    private TeamDataHolder? team;
    private bool isKnown, hasOurTeam;

    private static UserSession Me => UserSession.Instance;

    /// <summary>He is there, whoever he may be.</summary>
    public bool HasCome { get; private set; }

    /// <summary>His device has loaded the ground too.</summary>
    public bool isOpponentReadyForMatch { get; private set; }

    /// <summary>What he has chosen after he won the toss.</summary>
    public DecisionMsgType? TossDecision { get; set; }

    /// <summary>The player has searched anew, or turned away.</summary>
    public bool IsForgotten { get; set; }

    /// <returns>Whether it was about him.</returns>
    public bool Hears(Envelope envelope)
    {
        switch (envelope.MessageCase)
        {
            case Envelope.MessageOneofCase.JoinedRoom: _ = OnJoinedRoomMessage(envelope.JoinedRoom.Match); return true;
            case Envelope.MessageOneofCase.StadiumSelect: ground ??= envelope.StadiumSelect; break;
            case Envelope.MessageOneofCase.TeamData when !TeamDataHolder.IsSide(envelope.TeamData.CharacterDataList.Select(static legend => legend.CharacterId)):
                // The backend has looked whether they are his. Only a newer game has legends whom this one cannot show.
                if (!IsForgotten && match.Opponent == null) match.Line.TurnAway("THEIR GAME IS NEWER THAN YOURS");
                return true;
            case Envelope.MessageOneofCase.TeamData when team == null: team = TeamDataHolder.OfOpponent(envelope.TeamData); break;
            case Envelope.MessageOneofCase.Decision when envelope.Decision.DecisionType == (int)DecisionMsgType.ePlayerIsReadyForMatch:
                isOpponentReadyForMatch = true;
                return true;
            default: return false;
        }
        GameBeingCheck();
        return true;
    }

    private async Task OnJoinedRoomMessage(Match room)
    {
        Me.Seat.CurrentMatchId = room.MatchId;
        match.Room.LearnCode(room.InviteId);
        if (isKnown || room.UserIds.FirstOrDefault(static id => id != Me.UserId) is not { } other) return;
        HasCome = true;
        GetPlayerDetailsReply? found;
        // The line may break just now; the search goes on.
        while ((found = await NetworkService.ApiService.GetProfileDetailsAsync(other, onError: static _ => { })) is not { User: not null }
            && !IsForgotten && !isKnown)
            await Delay.RealSeconds(1);
        if (IsForgotten || isKnown) return;
        Me.UpdateOpponentUser(found!.User!);
        isKnown = true;
        match.Room.Welcome();
        GameBeingCheck();
    }

    private void GameBeingCheck()
    {
        // Where the backend has called it off meanwhile, that news comes next.
        if (!isKnown || ground == null || match.Opponent != null || Me.Seat.CurrentMatchId == "") return;
        var hasGround = Enum.TryParse<StadiumName>(ground.StadiumId, out var stadium);
        if (!hasOurTeam)
        {
            hasOurTeam = true;
            // The backend knows to the second whose bat is his.
            Me.Gear.RemoveGearFromInventoryAuto();
            NetworkService.Instance.SendMessage(new Envelope { TeamData = (hasGround ? match.SendTeamTo(stadium) : match.MyTeam).ToMessage() });
        }
        if (team == null) return;
        match.Meet(new FoundOpponent(stadium, ground.PitchType, team, IsPlayer: true, WeWonToss: ground.TossUserWon == Me.UserId),
            Me.Seat.CustomRoomCode == "" ? "RealPlayerOnlineMatch" : "RealPlayerCustomRoomMatch");
    }
}
