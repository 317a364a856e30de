namespace Quorvale;

/// <summary>The second way to an account: a name and a password. Whether they are right, the backend alone says; neither is ever written down here.</summary>
public sealed class ONDEXSecurityVerifier
{
    /// <summary>The name by which the player comes in from any computer; empty while there is only this one.</summary>
    public string GetBindInfo() => UserSession.Instance.BoundName;

    /// <summary>Gives this device's player a name and a password, or others than he had.</summary>
    /// <returns>Whether the backend has taken them; otherwise the player has been told why.</returns>
    public async Task<bool> CreateBindRequest(string address, string secondaryPassword)
    {
        if (!await NetworkService.ApiService.LinkPassword(address, secondaryPassword)) return false;
        UserSession.Instance.BoundName = address.Trim().ToLowerInvariant();
        OndexLogger.Info(static () => "The account has another way in");
        return true;
    }
}
