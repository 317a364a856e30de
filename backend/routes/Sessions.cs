using System.Security.Cryptography;
using System.Text;
using Api;
using Google.Protobuf.WellKnownTypes;
using Quorvale.Backend.Tables;

namespace Quorvale.Backend;

/// <summary>Logs players in by the secret of their device, and keeps them logged in.</summary>
internal static class Sessions
{
    private const int KnowsCricket = 3, InviteLength = 10;

    /// <summary>Logins from before are worth nothing any more.</summary>
    private const string LoginsSince = "logins since";

    private const string Ended = "ended";

    private static readonly string[] KeptVars = ["DeviceOS", "DeviceModel", "GameVersion"];

    /// <summary>
    /// A device is the key of the player who began on it. Whoever has come in there with a password is a visitor: he takes nobody's team away.
    /// </summary>
    private const string Owner = "device", Visitor = "visitor";

    /// <summary>The visitor had to leave: see <see cref="Passwords.Give"/>.</summary>
    private const string Nobody = "";

    /// <summary>Lets the visitor of this device in again, or its owner. Who wants to replace the visitor is the owner in any case.</summary>
    public static Session Device(Call call, AuthenticateDeviceRequest request)
    {
        var device = Hidden(request.Id);
        if (request.ReplaceBindAccount) call.Store.DropKey(Visitor, device);
        else if (call.Store.PlayerOf(Visitor, device) is { } visitor)
            return Begin(call, call.Find(visitor)
                ?? throw new Refusal(401, "YOUR PASSWORD HAS CHANGED. PLEASE LOG IN WITH THE NEW ONE.", Routes.PasswordIsNew), request.Vars);
        if (call.Store.PlayerOf(Owner, device) is { } known && call.Find(known) is { } user) return Begin(call, user, request.Vars);
        return Create(call, device, request);
    }

    /// <summary>The number of an account proves nothing. Until somebody can check what its service has signed, it opens no door.</summary>
    public static Session Linked(Call call, AuthenticateDeviceRequest request) =>
        throw new Refusal(403, "PLEASE PLAY AS GUEST. OTHER LOGINS ARE NOT OFFERED HERE.");

    /// <summary>
    /// With a device that is known already, its player gets a name and a password, and whoever came in elsewhere by the old one has to show the new
    /// one. Otherwise whoever knows both comes in, and is the visitor of this device from now on.
    /// </summary>
    public static Session Password(Call call, AuthenticateEmailRequest request)
    {
        var device = Hidden(request.Vars.TryGetValue("Device", out var id) ? id : "");
        if (request.Create == true)
        {
            if ((call.Store.PlayerOf(Visitor, device) ?? call.Store.PlayerOf(Owner, device)) is not { } mine || call.Find(mine) is not { } me)
                throw new Refusal(401, "PLEASE LOG IN AGAIN");
            Passwords.Give(call, mine, request);
            call.Store.MoveKeys(Visitor, from: mine, to: Nobody, but: device);
            call.Store.Put(mine, LoginsSince, "", BitConverter.GetBytes(call.Now));
            return Begin(call, me, request.Vars);
        }
        if (call.Find(Passwords.Find(call, request) ?? "") is not { } user) throw new Refusal(401, "NAME OR PASSWORD IS WRONG");
        call.Server.LoginCodes.Drop(request.EmailId);
        if (call.Store.PlayerOf(Owner, device) == user.Id) call.Store.DropKey(Visitor, device);
        else call.Store.SetKey(Visitor, device, user.Id);
        return Begin(call, user, request.Vars);
    }

    /// <summary>Nobody learns here whether there is such a team.</summary>
    public static Empty SendCode(Call call, AuthenticateEmailRequest request)
    {
        if (call.Server.Settings.CodeAsked is not { } tell) throw new Refusal(403, "NOBODY CAN HELP YOU WITH A LOST PASSWORD HERE");
        if (call.Find(Passwords.LostTeam(call, request.EmailId) ?? "") is { } user
            && call.Server.LoginCodes.Add(request.EmailId, user.Id, request.Password, call.Now))
            tell(user.Username, request.Username);
        return new Empty();
    }

    /// <summary>
    /// A word that brings the player's team to another device of his, once and within minutes. Only he himself gets it: with the game's key alone nobody could
    /// say whose team it is.
    /// </summary>
    public static GetInviteCodeReply InviteDevice(Call call, GetInviteCodeRequest request)
    {
        var code = RandomNumberGenerator.GetString(CodeLetters.All, InviteLength);
        call.Server.DeviceCodes.DropOf(call.PlayerId);
        return call.Server.DeviceCodes.Add(Hidden(code), call.PlayerId, "", call.Now) ? new GetInviteCodeReply { InviteCode = code }
            : throw new Refusal(429, "TOO MANY ASK FOR THIS. PLEASE WAIT A MINUTE.");
    }

    /// <summary>The device logs in as usual then, and finds that team. Its own one stays, for when the visitor leaves.</summary>
    public static BindDeviceWithInviteCodeReply BindDevice(Call call, BindDeviceWithInviteCodeRequest request)
    {
        var (device, code) = (Hidden(request.DeviceId), Hidden(request.InviteCode.Trim().ToUpperInvariant()));
        if (call.Server.DeviceCodes.PlayerOf(code, "", call.Now) is not { } player || call.Find(player) == null)
            return new BindDeviceWithInviteCodeReply { Success = false, Message = "THIS CODE IS WRONG OR TOO OLD" };
        call.Server.DeviceCodes.Drop(code);
        if (call.Store.PlayerOf(Owner, device) == player) call.Store.DropKey(Visitor, device);
        else call.Store.SetKey(Visitor, device, player);
        return new BindDeviceWithInviteCodeReply { Success = true, Message = "YOUR TEAM IS HERE" };
    }

    public static Session Refresh(Call call, SessionRefreshRequest request)
    {
        var claims = call.Server.Tokens.Check(request.Token, Tokens.Refresh, call.Now);
        if (claims == null || HasEnded(call.Store, claims) || call.Find(claims.PlayerId) is not { } user
            || call.Store.Bytes(user.Id, LoginsSince, "") is { } since && claims.Expires
            - Tokens.LifeOf(Tokens.Refresh) is var begun && (begun < BitConverter.ToInt64(since) || begun > call.Now))
            throw new Refusal(401, "PLEASE LOG IN AGAIN");
        return Begin(call, user, request.Vars.Count > 0 ? request.Vars : claims.Vars, claims.Session);
    }

    /// <summary>Either token ends the login, and with it the other one.</summary>
    public static Empty Logout(Call call, SessionLogoutRequest request)
    {
        var tokens = call.Server.Tokens;
        foreach (var claims in new[] { tokens.Check(request.Token, Tokens.Auth, call.Now), tokens.Check(request.RefreshToken, Tokens.Refresh, call.Now) })
            if (claims?.PlayerId == call.PlayerId) call.Store.Put("", Ended, claims.Session, BitConverter.GetBytes(claims.Expires));
        return new Empty();
    }

    public static bool HasEnded(Store store, Claims claims) => store.Bytes("", Ended, claims.Session) != null;

    private static Session Create(Call call, string device, AuthenticateDeviceRequest request)
    {
        if (request.Create == false) throw Refusal.Unknown("player");
        // Each lies in the players' file for good: nobody shall fill the disk with them.
        if (call.Server.Settings.IsOpenToOthers && !call.Server.Newcomers.Spend(call.From))
            throw new Refusal(503, "TOO MANY NEW TEAMS COME FROM WHERE YOU ARE. PLEASE TRY AGAIN LATER.", 429);
        var user = NewPlayers.Create(call, request.Username);
        call.Store.SetKey(Owner, device, user.Id);
        if (call.Server.Settings.HouseName != null)
        {
            // He has come to play with those who are here.
            user.PlayerType = KnowsCricket;
            Friends.MeetHouse(call, user);
        }
        var session = Begin(call, user, request.Vars);
        session.Created = true;
        return session;
    }

    private static Session Begin(Call call, User user, IDictionary<string, string> vars, string? session = null)
    {
        if (user.IsBanned) throw new Refusal(403, "THIS ACCOUNT IS CLOSED");
        user.LastOnline = call.Now;
        Heal(call, user);
        session ??= call.NewId();
        var kept = KeptVars.Where(vars.ContainsKey).ToDictionary(name => name, name => vars[name].Length > 100 ? vars[name][..100] : vars[name]);
        Letters.Know(call, user.Id, kept);
        string Token(string use) => call.Server.Tokens.Issue(user.Id, user.Username, kept, use, session, call.Now);
        return new Session { Token = Token(Tokens.Auth), RefreshToken = Token(Tokens.Refresh) };
    }

    /// <summary>
    /// Older records lack what is relied on by now. A clock that was ahead for a while must lock neither gifts away for as long nor the player out.
    /// And names of old stand under what they look like, too.
    /// </summary>
    private static void Heal(Call call, User user)
    {
        user.CreateTime ??= new Timestamp { Seconds = call.Now };
        user.CloudData.WildCard ??= new WildCardData();
        user.MendClocks(call.Now);
        if (call.Store.Bytes(user.Id, LoginsSince, "") is { } since && BitConverter.ToInt64(since) > call.Now)
            call.Store.Put(user.Id, LoginsSince, "", BitConverter.GetBytes(call.Now));
        if (Names.OwnerOf(call, user.Username) == null) Names.Give(call, user.Username, user.Id);
        CompleteOutfits(call, user);
    }

    /// <summary>Whoever had a whole outfit before it got sunglasses or a chain gets them, too. Once: since then each piece has its price.</summary>
    private static void CompleteOutfits(Call call, User user)
    {
        const string mended = "mended", outfits = "accessories";
        if (call.Store.Bytes(user.Id, mended, outfits) != null) return;
        call.Store.Put(user.Id, mended, outfits, [1]);
        var owned = user.VirtualGoods.Costumes.Select(static piece => piece.Id).ToHashSet();
        foreach (var (id, bundle) in call.Data.Catalogue.BundleById)
            if (bundle.BundleItemsDetails.Where(piece => !owned.Contains(piece.Id)).ToArray() is [var missing] && Catalogue.IsAccessory(missing.Id))
                user.VirtualGoods.Costumes.Add(new Costume { Id = missing.Id, Units = 1, Bundle = true, BundleId = id });
    }

    /// <summary>Whoever knows a device or account id can log in with it: only its digest is kept.</summary>
    private static string Hidden(string id) => id is { Length: > 0 and <= 512 }
        ? Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(id)))
        : throw new Refusal(400, "THE LOGIN IS INCOMPLETE");
}

internal sealed partial class RouteBook
{
    private void AddSession()
    {
        On(Routes.AuthenticateDevice, Sessions.Device);
        On(Routes.AuthenticateGoogle, Sessions.Linked);
        On(Routes.AuthenticateFacebook, Sessions.Linked);
        On(Routes.AuthenticateEmail, Sessions.Password);
        On(Routes.SendLoginCode, Sessions.SendCode);
        On(Routes.SessionRefresh, Sessions.Refresh);
        On(Routes.SessionLogout, Sessions.Logout);
        On(Routes.GetInviteCode, Sessions.InviteDevice);
        On(Routes.BindDeviceWithInviteCode, Sessions.BindDevice);
        On(Routes.GetTime, (call, _) => new GetTimeReply { UnixTime = call.Now });
        On(Routes.GetUniqueId, (call, _) => new GetUniqueIdReply { Id = call.NewId() });
        On(Routes.ServerHealthCheck, (_, _) => new ServerHealthCheckReply { Ok = "ok" });
    }
}
