using System.Security.Cryptography;
using System.Text;
using Api;
using Google.Protobuf.WellKnownTypes;

namespace Quorvale.Backend;

/// <summary>Logs players in by their device or a linked account, and keeps them logged in.</summary>
internal static class Sessions
{
    private static readonly string[] KeptVars = ["DeviceOS", "DeviceModel", "GameVersion"];

    public static Session Device(Call call, AuthenticateDeviceRequest request)
    {
        var device = Hidden(request.Id);
        if (call.Store.PlayerOf("device", device) is { } known && call.Find(known) is { } user) return Begin(call, user, request.Vars);
        return Create(call, device, request);
    }

    public static Session Google(Call call, AuthenticateDeviceRequest request) => Linked(call, request, "google", "facebook", 411);

    public static Session Facebook(Call call, AuthenticateDeviceRequest request) => Linked(call, request, "facebook", "google", 410);

    public static Session Refresh(Call call, SessionRefreshRequest request)
    {
        var claims = call.Server.Tokens.Check(request.Token, Tokens.Refresh, call.Now);
        if (claims == null || call.Store.Bytes("", "ended", claims.Session) != null || call.Find(claims.PlayerId) is not { } user)
            throw new Refusal(401, "PLEASE LOG IN AGAIN");
        return Begin(call, user, request.Vars.Count > 0 ? request.Vars : claims.Vars, claims.Session);
    }

    public static Empty Logout(Call call, SessionLogoutRequest request)
    {
        if (call.Server.Tokens.Check(request.RefreshToken, Tokens.Refresh, call.Now) is { } claims && claims.PlayerId == call.PlayerId)
            call.Store.Put("", "ended", claims.Session, BitConverter.GetBytes(claims.Expires));
        return new Empty();
    }

    /// <summary>A linked account finds its player on any device. A device whose player is linked elsewhere asks first.</summary>
    private static Session Linked(Call call, AuthenticateDeviceRequest request, string account, string other, int boundToOther)
    {
        var device = Hidden(request.Id);
        var key = Hidden(request.Vars.GetValueOrDefault("OpenId", ""));
        var owner = call.Store.PlayerOf(account, key);
        var here = call.Store.PlayerOf("device", device);
        if (owner != null && call.Find(owner) is { } linked)
        {
            if (request.IsBind && owner != here) throw new Refusal(409, "THIS ACCOUNT ALREADY BELONGS TO ANOTHER PLAYER");
            call.Store.SetKey("device", device, owner);
            return Begin(call, linked, request.Vars);
        }
        var session = here == null || call.Find(here) == null ? Create(call, device, request) : null;
        var user = call.Find(call.Store.PlayerOf("device", device)!)!;
        var elsewhere = other == "google" ? user.GoogleId : user.FacebookId;
        if (elsewhere != "")
        {
            if (!request.ReplaceBindAccount) throw new Refusal(boundToOther, "THIS DEVICE IS LINKED WITH ANOTHER ACCOUNT");
            call.Store.DropKey(other, elsewhere);
        }
        call.Store.SetKey(account, key, user.Id);
        (user.GoogleId, user.FacebookId) = account == "google" ? (key, "") : ("", key);
        return session ?? Begin(call, user, request.Vars);
    }

    private static Session Create(Call call, string device, AuthenticateDeviceRequest request)
    {
        if (request.Create == false) throw Refusal.Unknown("player");
        var user = NewPlayers.Create(call);
        call.Store.SetKey("device", device, user.Id);
        var session = Begin(call, user, request.Vars);
        session.Created = true;
        return session;
    }

    private static Session Begin(Call call, User user, IDictionary<string, string> vars, string? session = null)
    {
        if (user.IsBanned) throw new Refusal(403, "THIS ACCOUNT IS CLOSED");
        user.LastOnline = call.Now;
        session ??= call.NewId();
        var kept = KeptVars.Where(vars.ContainsKey).ToDictionary(name => name, name => vars[name].Length > 100 ? vars[name][..100] : vars[name]);
        string Token(string use) => call.Server.Tokens.Issue(user.Id, user.Username, kept, use, session, call.Now);
        return new Session { Token = Token(Tokens.Auth), RefreshToken = Token(Tokens.Refresh) };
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
        On(Routes.AuthenticateGoogle, Sessions.Google);
        On(Routes.AuthenticateFacebook, Sessions.Facebook);
        On(Routes.SessionRefresh, Sessions.Refresh);
        On(Routes.SessionLogout, Sessions.Logout);
        On(Routes.GetTime, (call, _) => new GetTimeReply { UnixTime = call.Now });
        On(Routes.GetUniqueId, (call, _) => new GetUniqueIdReply { Id = call.NewId() });
        On(Routes.ServerHealthCheck, (_, _) => new ServerHealthCheckReply { Ok = "ok" });
    }
}
