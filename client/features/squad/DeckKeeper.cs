using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The squads are other ones now, for he has arranged them on another device.</summary>
public sealed record ArrangedElsewhere;

/// <summary>
/// The player's squads, as he arranges them. A change counts at once and lies on disk before anybody is asked; then the backend hears of it and
/// has the last word. What it refuses is put back. What could not reach it reaches it later, also when the game was killed in between.
/// </summary>
public sealed class DeckKeeper
{
    private const string Waiting = "SquadToSave";

    private bool isTelling;

    public static DeckKeeper Instance => Game.Service<DeckKeeper>();

    /// <summary>The backend didn't want the last change, and says why. The squads are as they were before it.</summary>
    public event Action<string>? Refused;

    private static UserSession Me => UserSession.Instance;

    /// <summary>What the backend doesn't have yet, and what it had before. Both as the text of the message; whose squads they are stands before them.</summary>
    private static (Deck Known, Deck Wanted)? Kept
    {
        get => Preferences.GetText(Waiting).Split('\n') is [var owner, var known, var wanted] && owner == Me.UserId
            && PlayerPrefsHelper.Message<Deck>(known) is { } before && PlayerPrefsHelper.Message<Deck>(wanted) is { } now ? (before, now) : null;
        set
        {
            if (value is { } kept) Preferences.Set(Waiting, string.Join('\n', Me.UserId, Json.Write(kept.Known), Json.Write(kept.Wanted)));
            else Preferences.Delete(Waiting);
        }
    }

    public void Arrange(Deck deck)
    {
        if (deck.Equals(Me.Deck)) return;
        Kept = (Kept?.Known ?? Me.Deck, deck);
        Preferences.Save();
        Me.Deck = deck.Clone();
        Me.Save();
        _ = Tell();
    }

    /// <summary>
    /// The backend has sent the player's record. It may not know yet what he has changed here; what he has
    /// changed on another device since counts more.
    /// </summary>
    public void TakeUp()
    {
        if (Kept is not { } kept) return;
        if (!Me.Deck.Equals(kept.Known) && !Me.Deck.Equals(kept.Wanted)) Kept = null;
        else
        {
            Me.Deck = kept.Wanted;
            _ = Tell();
        }
    }

    private async Task Tell()
    {
        if (isTelling || ApiService.Session == null) return;
        isTelling = true;
        try
        {
            while (Kept is { } kept)
            {
                ApiResponseException? refusal = null;
                if (await NetworkService.ApiService.UpdateDeckAsync(kept.Wanted, error => refusal = error))
                {
                    // More may have changed meanwhile.
                    Kept = Kept is { } now && !now.Wanted.Equals(kept.Wanted) ? (kept.Wanted, now.Wanted) : null;
                    continue;
                }
                if (refusal is not { StatusCode: 400 or 403 or 404 or 409 }) return;
                Kept = null;
                Me.Deck = kept.Known;
                Me.Save();
                Refused?.Invoke(refusal.Message);
            }
        }
        finally { isTelling = false; }
    }
}
