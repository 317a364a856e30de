using Api;
using Google.Protobuf;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The player as the backend last described him, with his balances, the opponent and the match that is being played. His own record
/// lies in "user.bin"; it is written at the end of each frame that changed it.
/// </summary>
public sealed partial class UserSession : GameSystem, IDisposable
{
    private readonly string path = FileReader.GetPersistentPath(Constants.Bin.UserBin);
    private byte[]? written;
    private bool isUnsaved;
    private string localSessionId = "";

    public UserSession()
    {
        myUser = Complete(Read());
        // From the first start on there is a file.
        isUnsaved = true;
    }

    public static UserSession Instance => Game.Service<UserSession>();

    public User myUser { get; private set; }

    /// <summary>The other side of the match, until the next one.</summary>
    public User? OpponentUser { get; private set; }

    /// <summary>Whoever has no name of his own stands in for the coach.</summary>
    public string GetOpponentPlayerName => OpponentUser?.Username is { Length: > 0 } name ? name : Coach;

    public const string Coach = "C.O.A.C.H";

    /// <summary>The login. It is written by the requests that make and renew it.</summary>
    public ISession? Session { get; set; }

    /// <summary>The legends that the player owns, by their ids.</summary>
    public Dictionary<string, InventoryCharacter> UserCharacterInventory { get; } = [];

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
