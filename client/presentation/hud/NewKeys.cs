using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>assets/data/new-keys.json: when a key of the match is there for the first time.</summary>
/// <param name="From">The match of a player's career; the first is 1.</param>
/// <param name="Arrow">From the line to the key.</param>
public sealed record NewKey(int From, string Line, VanishingPopupItemTypes Arrow);

/// <summary>In his first matches a player meets the keys one at a time, each with a line that says what it is for.</summary>
public sealed class NewKeys(PhysicsSceneManager match)
{
    private static Dictionary<string, NewKey> All => Tables.Get<Dictionary<string, NewKey>>("new-keys");

    private const string Met = "KeyMet_";

    /// <summary>Who has played more has met it, on this device or another one.</summary>
    private const int MatchesToMeet = 3;

    /// <summary>One at a time.</summary>
    private int toldAtBall = -1;

    public bool IsThere(string key) => match.IsTutorial || match.Fixture.MatchPlayed >= All[key].From;

    /// <summary>Shows those that the player knows by now, and introduces the one that is new.</summary>
    public void Offer(string key, params ReadOnlySpan<Widget> keys)
    {
        var isThere = IsThere(key);
        foreach (var each in keys) each.SetActive(isThere);
        if (!isThere || match.IsTutorial || match.Innings.ballCounter == toldAtBall || Preferences.GetInt(Met + key) == 1) return;
        var (from, line, arrow) = All[key];
        if (line.Length == 0) return;
        Preferences.Set(Met + key, 1);
        if (match.Fixture.MatchPlayed >= from + MatchesToMeet) return;
        toldAtBall = match.Innings.ballCounter;
        var first = keys[0];
        // It has to be in its place.
        first.After(0.45f, () => { if (first.IsActive) VanishTextPopUp.Instance.ShowVanishTextPopUp(arrow, line, EdgeOf(first, arrow)); });
    }

    private static Vector2 EdgeOf(Widget key, VanishingPopupItemTypes arrow) => key.Middle + arrow switch
    {
        VanishingPopupItemTypes.ArrowDown => new Vector2(0, key.Height / 2 + 6),
        VanishingPopupItemTypes.ArrowLeft => new Vector2(key.Width / 2 + 6, 0),
        VanishingPopupItemTypes.ArrowRight => new Vector2(-key.Width / 2 - 6, 0),
        _ => new Vector2(0, -key.Height / 2 - 6),
    };
}
