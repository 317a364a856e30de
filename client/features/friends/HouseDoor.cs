using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The way into the game of somebody else in this house. The first time one types the code that stands on his screen; from then on the door is
/// known. It hangs in the screen that asks.
/// </summary>
public sealed class HouseDoor(SceneObject? parent)
{
    private readonly WordForm form = new(parent, "house code", "home", "JOIN", 12, static word => word.Count(char.IsLetterOrDigit) == HouseLock.CodeLength);

    /// <param name="whenOpen">Hears of it as soon as the player may come in, at once where he has been before.</param>
    public void Knock(Neighbour host, Action<Neighbour> whenOpen)
    {
        if (ServerAddresses.WordFor(host.House) != null) whenOpen(host);
        else
            form.Open($"JOIN {host.Game}", "Type the code shown under FRIENDS on the other screen. You only need it once.",
                typed => _ = Try(host, typed, whenOpen));
    }

    private async Task Try(Neighbour host, string typed, Action<Neighbour> whenOpen)
    {
        // A letter that is in no code is a wrong one, too.
        var word = HouseLock.Read(typed) is { } code ? await Task.Run(() => HouseLock.Open(code, host.House.Lock)) : null;
        if (form.IsDestroyed || !form.ActiveSelf) return;
        if (word == null)
        {
            form.Refuse("WRONG CODE");
            return;
        }
        ServerAddresses.Remember(host.House, word);
        form.SetActive(false);
        whenOpen(host);
    }
}
