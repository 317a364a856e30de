using System.Security.Cryptography;
using System.Text;
using Api;
using OnError = System.Action<Quorvale.ApiResponseException>;

namespace Quorvale;

// Logging in, and the player's own record.
public sealed partial class ApiService
{
    /// <param name="shouldReplace">Whoever came in here with a password has to leave: this device's own player is asked for.</param>
    /// <returns>The auth token of the new session.</returns>
    public Task<string?> AuthenticateDeviceAsync(string deviceId, string openId, string? username = null, bool create = true,
        bool shouldReplace = false, OnError? onError = null) =>
        Authenticate(Routes.AuthenticateDevice, DeviceLogin(deviceId, openId, username, create, shouldReplace: shouldReplace), onError);

    /// <param name="isBinding">Ties the account to this device's player instead of logging in as another.</param>
    public Task<string?> AuthenticateGoogleAsync(string deviceId, string openId, bool isBinding, string? username = null, bool create = true,
        bool shouldReplace = false, OnError? onError = null) =>
        Authenticate(Routes.AuthenticateGoogle, DeviceLogin(deviceId, openId, username, create, isBinding, shouldReplace), onError);

    public Task<string?> AuthenticateFacebookAsync(string deviceId, string openId, bool isBinding, string? username = null, bool create = true,
        bool shouldReplace = false, OnError? onError = null) =>
        Authenticate(Routes.AuthenticateFacebook, DeviceLogin(deviceId, openId, username, create, isBinding, shouldReplace), onError);

    /// <summary>Whoever comes in so needs no password on this device the next time.</summary>
    public async Task<string?> AuthenticateEmailAsync(string device, string name, string password, OnError? onError = null) =>
        Begin(await Send(Routes.AuthenticateEmail, PasswordLogin(device, name, password, isNew: false), How.Plain, onError))?.AuthToken;

    public async Task<bool> LinkPassword(string name, string password) =>
        Begin(await Send(Routes.AuthenticateEmail, PasswordLogin(DeviceKey, name, password, isNew: true), How.Covered, ShowToast)) != null;

    /// <summary>A word that brings this player's team to another of his computers, once.</summary>
    /// <param name="isExternal">It goes to somebody else's program; here there are only games.</param>
    public Task<GetInviteCodeReply?> GetInviteCodeAsync(bool isExternal) => Send(Routes.GetInviteCode, new() { IsExternal = isExternal }, How.Covered);

    /// <summary>From the next login on this device finds the team from which the word comes.</summary>
    public Task<BindDeviceWithInviteCodeReply?> BindDeviceWithInviteAsync(string deviceId, string inviteId) =>
        Send(Routes.BindDeviceWithInviteCode, new() { DeviceId = deviceId, InviteCode = inviteId }, How.Plain);

    /// <summary>For whoever has lost his password.</summary>
    public Task SendLoginCode(string name, OnError onError) => Send(Routes.SendLoginCode, new() { EmailId = name }, How.Covered, onError);

    public async Task<string?> GetUniqueId() => (await Ask(Routes.GetUniqueId, How.Plain, null))?.Id;

    /// <summary>Works without a login.</summary>
    public Task<GetTimeReply?> GetServerUnixTimeStamp() => Ask(Routes.GetTime, How.Plain, null);

    /// <param name="forceUpdate">Asks for the player behind the login, whoever that is.</param>
    public Task<GetPlayerDetailsReply?> GetProfileDetailsAsync(string? userId = null, bool forceUpdate = false,
        bool isOpponent = false, OnError? onError = null) =>
        Ask(Routes.GetPlayerDetails, How.Plain, onError ?? ShowToast, forceUpdate ? userId : userId ?? UserSession.Instance.UserId, isOpponent);

    /// <param name="user">Holds only what shall change.</param>
    /// <param name="filter">A <see cref="ProfileUpdateFilter"/>.</param>
    public Task<SetPlayerDetailsReply?> SetPlayerDetailGeneric(User user, int filter, OnError? onFailure) =>
        Send(Routes.SetPlayerDetails, new() { User = user.Clone(), Filter = filter }, How.Covered, onFailure);

    /// <param name="worn">What has changed.</param>
    public async Task<bool> KeepWorn(IDictionary<string, string> worn, OnError? onFailure) =>
        await Send(Routes.SetPlayerDetails, new() { User = new User { Worn = { worn } }, Filter = ProfileUpdateFilter.Worn }, How.Plain, onFailure) is { Success: true };

    /// <param name="limit">How many free names to propose when this one is taken.</param>
    public Task<UpdateUserNameReply?> SetUserName(string userName, int limit = 3, OnError? onError = null) =>
        Send(Routes.SetUsername, new() { UserName = userName, Limit = limit }, How.Covered, onError);

    public Task<UpdatePlayerTypeReply?> SetPlayerType(int playerType, OnError? onFailure) =>
        Send(Routes.UpdatePlayerType, new() { PlayerType = playerType }, How.Covered, onFailure);

    public Task<UpdateFtueReply?> UpdateFtueAsync(int progress) => Send(Routes.UpdateFtue, new() { FtueProgress = progress }, How.Plain);

    public Task<UpdateSquadFtueReply?> UpdateSquadFtueAsync(UpdateSquadFtueRequest request, OnError? onError) =>
        Send(Routes.UpdateSquadFtue, request, How.Plain, onError);

    public async Task<DeleteUserReply?> DeleteUserAccount(OnError? onError) =>
        await Send(Routes.DeleteUser, new() { UserId = UserSession.Instance.UserId, Username = UserSession.Instance.Username }, How.Covered, onError);

    /// <summary>What opens the player's own game is nobody else's business: on another's server his device has another key.</summary>
    public static string DeviceKey => AppConfig.Servers.KeyPart is { Length: > 0 } part
        ? Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(UserSession.Instance.DeviceId + part))) : UserSession.Instance.DeviceId;

    private static AuthenticateEmailRequest PasswordLogin(string device, string name, string password, bool isNew) =>
        new() { EmailId = name, Password = password, Create = isNew, Vars = { LoginVariables(), { "Device", device } } };

    private static AuthenticateDeviceRequest DeviceLogin(string deviceId, string openId, string? username, bool create,
        bool isBinding = false, bool shouldReplace = false)
    {
        var request = new AuthenticateDeviceRequest
        {
            Id = deviceId, Username = username ?? "", Create = create, IsBind = isBinding, ReplaceBindAccount = shouldReplace, Vars = { LoginVariables() },
        };
        request.Vars["OpenId"] = openId;
        return request;
    }

    private async Task<string?> Authenticate(Route<AuthenticateDeviceRequest, Session> route, AuthenticateDeviceRequest request, OnError? onError)
    {
        if (Begin(await Send(route, request, How.Plain, onError)) is not { } session) return null;
        ProcessDeepLinkService.Instance.ReadReferralCode();
        if (session.Created) _ = CheckForReferral();
        return session.AuthToken;
    }

    private static NetworkSession? Begin(Session? reply)
    {
        if (reply == null) return null;
        var session = new NetworkSession(reply.Token, reply.RefreshToken, reply.Created);
        UserSession.Instance.Session = session;
        return session;
    }
}
