using Api;
using Google.Protobuf;
using Quorvale.Analytics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The player as the backend last described him, and who he plays against. His own record lies in "user.bin"; it is written at the end of each
/// frame that changed it. What he owns and does is in rooms of its own, which all work on this one record.
/// </summary>
public sealed partial class UserSession : GameSystem, IDisposable
{
    private readonly string path = FileReader.GetPersistentPath(Constants.Bin.UserBin);
    private byte[]? written;
    private bool isUnsaved;
    private string localSessionId = "";

    // Of the newest record in this run of the game.
    private (string Id, int Revision) newest = ("", 0);

    public UserSession()
    {
        (Legends, Goods, Gear, Kits) = (new(this), new(this), new(this), new(this));
        (Claims, Lessons, Surveys, Earnings) = (new(this), new(this), new(this), new(this));
        myUser = Complete(Read());
        // From the first start on there is a file.
        isUnsaved = true;
    }

    public static UserSession Instance => Game.Service<UserSession>();

    public User myUser { get; private set; }

    public OwnLegends Legends { get; }
    public Goods Goods { get; }
    public OwnGear Gear { get; }
    public KitShelf Kits { get; }
    public Claims Claims { get; }
    public LessonProgress Lessons { get; }
    public OwnSurveys Surveys { get; }
    public SkillRating Skill { get; } = new();
    public MatchSeat Seat { get; } = new();
    public MatchEarnings Earnings { get; }

    /// <summary>The other side of the match, until the next one.</summary>
    public User? OpponentUser { get; private set; }

    /// <summary>The login. It is written by the requests that make and renew it.</summary>
    public ISession? Session { get; set; }

    /// <summary>When the backend's day ends.</summary>
    public long LoginTill { get; set; }

    /// <summary>Whoever has no name of his own stands in for the coach.</summary>
    public string GetOpponentPlayerName => OpponentUser?.Username is { Length: > 0 } name ? name : Coach;

    public const string Coach = "C.O.A.C.H";

    public void UpdateOpponentUser(User user) => OpponentUser = Complete(user);

    public void UpdateOpponentUserAsBotUser(string id, string userName, string profileImage, int trophy, int academyLevel) => UpdateOpponentUser(new User
    {
        Id = id,
        Username = userName,
        ProfileImage = profileImage,
        CloudData = new CloudData { AcademyLevel = academyLevel, Trophy = trophy },
    });

    /// <summary>Names this run of the game in analytics.</summary>
    public string LocalSessionId => localSessionId.Length > 0 ? localSessionId : RefreshLocalSessionId();

    public string RefreshLocalSessionId() => localSessionId = Guid.NewGuid().ToString();

    /// <summary>Lets the record be written at the end of this frame.</summary>
    public void Save() => isUnsaved = true;

    public override void AfterUpdate()
    {
        if (!isUnsaved) return;
        isUnsaved = false;
        var record = myUser.ToByteArray();
        if (written != null && record.AsSpan().SequenceEqual(written)) return;
        try
        {
            FileWriter.WriteToFile(path, record);
            written = record;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // The model stays right, and the next save writes all of it again.
            Log.Error($"The player's file cannot be written: {error.Message}");
        }
    }

    /// <summary>Takes the newest record. Without an answer the old one stays, and it says so.</summary>
    public async Task<bool> Refresh()
    {
        if (await NetworkService.ApiService.GetProfileDetailsAsync(forceUpdate: true, onError: static _ => { }) is not { User: { } record } reply) return false;
        UpdateCurrentUser(record);
        LoginTill = reply.LoginTill;
        return true;
    }

    /// <summary>The backend has a newer record than the one that lies here.</summary>
    public bool IsOlderThan(int revision) => newest.Id == myUser.Id && newest.Revision < revision;

    /// <summary>
    /// Takes a whole new record. Only the name of this device stays as it was. Answers may overtake each other: an older one changes nothing.
    /// </summary>
    public void UpdateCurrentUser(User? netUser)
    {
        if (netUser == null || netUser.Id == newest.Id && netUser.Revision < newest.Revision) return;
        newest = (netUser.Id, netUser.Revision);
        var (deviceId, deck) = (myUser.DeviceId, Deck);
        myUser = Complete(netUser);
        myUser.DeviceId = deviceId;

        TellBalances();
        MatchPlayed = myUser.CloudData.TotalMatchesPlayed;
        Claims.TakeUp();
        Legends.TakeUp();
        DeckKeeper.Instance.TakeUp();
        if (!Deck.Equals(deck)) Message.Publish(new ArrangedElsewhere());
        (AnalyticsService.Instance.MatchData.IndoorDeckSequence, AnalyticsService.Instance.MatchData.OutdoorDeckSequence) =
            ([.. Deck.Indoor.FirstOrDefault()?.Squad ?? []], [.. Deck.Outdoor.FirstOrDefault()?.Squad ?? []]);
        DataContainer.Instance.toursData.TakeUp(myUser.CloudData.Tour);
    }

    /// <summary>The account is gone: nothing of it may come back to this device.</summary>
    public void Forget()
    {
        myUser = Complete(new User());
        Session = null;
        isUnsaved = false;
    }

    public void Dispose() => AfterUpdate();

    private User Read()
    {
        try
        {
            written = FileReader.ReadAllBytes(path);
            return User.Parser.ParseFrom(written ?? []);
        }
        catch (Exception error) when (error is InvalidProtocolBufferException or IOException or UnauthorizedAccessException)
        {
            Log.Warn($"The player's file is broken and begins anew: {error.Message}");
            return new User();
        }
    }

    /// <summary>A record may come without parts that its readers rely on.</summary>
    private static User Complete(User user)
    {
        user.CloudData ??= new CloudData();
        user.PrivateData ??= new PrivateData();
        user.PrivateData.Deck ??= new Deck();
        user.Currencies ??= new Currencies();
        user.VirtualGoods ??= new VirtualGoods();
        user.Inventory ??= new Inventory();
        user.Ftue ??= new Ftue();
        return user;
    }
}
