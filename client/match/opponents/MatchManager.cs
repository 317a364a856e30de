using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Whom the player meets, and with which side. The backend chooses opponent and ground, and it alone says what a match has won. The computer is
/// found here; what goes on between players, in their rooms, and with results, has an object each.
/// </summary>
public sealed class MatchManager
{
    private int search;

    public MatchManager()
    {
        (Line, Room) = (new PlayerLine(this), new FriendsRoom(this));
        Last = new LastMatch(Line);
    }

    public static MatchManager Instance => Game.Service<MatchManager>();

    public PlayerLine Line { get; }
    public FriendsRoom Room { get; }
    public LastMatch Last { get; }

    /// <summary>Whom the player is about to meet; nobody while one still looks for him.</summary>
    public FoundOpponent? Opponent { get; private set; }

    /// <summary>The player's own side in the coming match.</summary>
    public TeamDataHolder MyTeam { get; private set; } = new();

    /// <summary>What kind of match this is, as its figures tell it.</summary>
    public string mBotTypeStrForAnalytics { get; private set; } = "";

    /// <summary>A developer wants to see this ground, whatever the backend says.</summary>
    public StadiumName? GroundToTry { get; set; }

    /// <summary>A developer wants to see this stroke, whatever he aims at.</summary>
    public ShotAnimId ShotToTry { get; set; } = ShotAnimId.eNone;

    /// <summary>Opponent and ground are known. True: the opponent is the computer.</summary>
    public event Action<bool>? OnAllMatchRelatedDataReceived;

    /// <summary>Waiting longer would not help. True: there is no line.</summary>
    public event Action<bool>? NobodyFound;

    /// <summary>Begins anew with the squad as it is now.</summary>
    public void Prepare(TeamDataHolder mine)
    {
        StopSearch();
        (MyTeam, Opponent, Room.Overs) = (mine, null, AppConfig.OverLimit);
    }

    /// <summary>He meets nobody new, and can still talk to whom he has met.</summary>
    public void StayWith(FoundOpponent? opponent) => Opponent = opponent;

    /// <summary>Only the ground decides which of his squads plays.</summary>
    public TeamDataHolder SendTeamTo(StadiumName ground) => MyTeam = TeamDataHolder.OfPlayer(ground.Kind());

    /// <summary>Looks for an opponent, and lets the player wait at least so long: nobody believes in one who is there at once.</summary>
    public async Task InitialiseBotSystem(MatchType kind, float wait)
    {
        var mine = ++search;
        await Delay.Seconds(wait);
        if (mine != search) return;
        try
        {
            var isCutOff = false;
            var isPractice = kind == MatchType.ePracticeModeMatch;
            var found = isPractice && !InternetChecker.connected ? null : await BotFinder.FindBot(this, kind, error => isCutOff = error.IsCutOff);
            if (mine != search) return;
            if (isPractice) found ??= BotFinder.FindOwnLike(this);
            if (found == null)
            {
                NobodyFound?.Invoke(isCutOff);
                return;
            }
            Meet(isPractice ? found with { Target = PracticePlan.Current.Target, PitchType = "" } : found, kind switch
            {
                MatchType.ePracticeModeMatch => "PracticeModeMatch",
                MatchType.eOnlineBotMatch => found.HasOwnTeam ? "OnlineBot" : "OnlineBot_Backup",
                _ => "LocalBot",
            });
        }
        catch (ApiResponseException error)
        {
            Log.Warn($"No opponent was found: {error.Message}");
            if (mine == search) NobodyFound?.Invoke(error.IsCutOff);
        }
    }

    /// <summary>The coach needs no search.</summary>
    public void MeetCoach()
    {
        mBotTypeStrForAnalytics = "TutorialMatch";
        Prepare(TeamDataHolder.Of(TutorialV2Controller.tutorialData.TutorialBattingTeam, isForOpponent: false));
        Opponent = BotFinder.Coach();
    }

    /// <summary>The side that bowls in the event.</summary>
    public async Task MeetEventTeam(int match, int tour, StadiumName stadium)
    {
        Prepare(EventSquad.Instance.UpdateEventApi() ? TeamDataHolder.OfEvent() : TeamDataHolder.OfPlayer(stadium.Kind()).WithEventBat());
        Opponent = await BotFinder.EventTeam(this, match, tour, stadium);
    }

    /// <summary>The game has begun anew in the middle of this match.</summary>
    public void MeetAgain(Appointment meeting)
    {
        var me = UserSession.Instance;
        Room.Return(meeting);
        me.UpdateOpponentUser(Json.Read<User>(meeting.Rival));
        (MyTeam, Opponent) = (meeting.Mine, meeting.Opponent);
        mBotTypeStrForAnalytics = meeting.Kind == MatchType.eRealPlayerCustomRoomMatch ? "RealPlayerCustomRoomMatch" : "RealPlayerOnlineMatch";
        OnAllMatchRelatedDataReceived?.Invoke(false);
    }

    /// <summary>What a search that was given up still finds is forgotten.</summary>
    public void StopSearch()
    {
        search++;
        Line.LeaveQueue();
    }

    /// <summary>Now it is certain that there will be a match.</summary>
    public void Meet(FoundOpponent found, string kind)
    {
        (Opponent, mBotTypeStrForAnalytics) = (found, kind);
        if (found.IsPlayer) Line.Meet();
        OnAllMatchRelatedDataReceived?.Invoke(!found.IsPlayer);
    }
}
