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

    private const float SecondsToTakePlace = 0.45f;

    /// <summary>One at a time.</summary>
    private int toldAtBall = -1;

    private readonly HashSet<string> known = [];

    public bool IsThere(string key) => match.IsTutorial || match.Fixture.MatchPlayed >= All[key].From;

    /// <summary>Something new has been said in this ball: nobody reads two things at once.</summary>
    public bool HasSpoken => match.Innings.ballCounter == toldAtBall;

    /// <summary>Says again what a key is for, to somebody who does not use it, until he does.</summary>
    public void Remind(string line, VanishingPopupItemTypes arrow, Widget shown)
    {
        toldAtBall = match.Innings.ballCounter;
        shown.After(SecondsToTakePlace, () =>
        {
            if (shown.IsActive && !match.IsTutorial) VanishTextPopUp.Instance.ShowPopUp(arrow, line, EdgeOf(shown, arrow), stopsAt: 0.5f, about: shown);
        });
    }

    public void Offer(string key, params ReadOnlySpan<Widget> keys) => Offer(key, 0, keys);

    /// <summary>Shows those that the player knows by now, and introduces the one that is new.</summary>
    /// <param name="above">Room for what stands between the key and the line.</param>
    public void Offer(string key, float above, params ReadOnlySpan<Widget> keys)
    {
        var isThere = IsThere(key);
        foreach (var each in keys) each.SetActive(isThere);
        if (isThere && !HasSpoken) Introduce(key, keys[0], SecondsToTakePlace, above);
    }

    /// <summary>Says once what a key is for.</summary>
    /// <param name="wait">Until it is in its place.</param>
    /// <param name="above">Room for what stands between the key and the line.</param>
    /// <returns>There was something to say.</returns>
    public bool Introduce(string key, Widget shown, float wait = 0, float above = 0)
    {
        if (match.IsTutorial || !known.Add(key)) return false;
        if (Preferences.GetInt(Met + key) == 1) return false;
        var (from, line, arrow) = All[key];
        if (line.Length == 0) return false;
        Preferences.Set(Met + key, 1);
        if (match.Fixture.MatchPlayed >= from + MatchesToMeet) return false;
        toldAtBall = match.Innings.ballCounter;
        if (wait > 0) shown.After(wait, Say);
        else Say();
        return true;

        void Say()
        {
            if (shown.IsActive) VanishTextPopUp.Instance.ShowVanishTextPopUp(arrow, line, EdgeOf(shown, arrow) + new Vector2(0, above), about: shown);
        }
    }

    /// <summary>Above the running keys one sees who would be first, the runner or the ball.</summary>
    private const float SlowWhileReading = 0.3f, SecondsToRead = 2.2f, AboveRace = 130;

    /// <summary>The same for keys that are there only while the ball runs. Where nobody else waits, time slows down until it is read.</summary>
    /// <param name="lower">By how much the key is lower than the highest one beside it.</param>
    public void IntroduceInPlay(string key, Widget shown, float lower = 0)
    {
        // It may be worth it in each frame.
        if (known.Contains(key) || !Introduce(key, shown, above: AboveRace + lower) || !match.Fixture.HasTimeToLearn) return;
        match.UpdateGameTime(SlowWhileReading);
        shown.After(SecondsToRead, () => match.UpdateGameTime(1)).InRealTime();
    }

    private static Vector2 EdgeOf(Widget key, VanishingPopupItemTypes arrow) => key.Middle + arrow switch
    {
        VanishingPopupItemTypes.ArrowDown => new Vector2(0, key.Height / 2 + 6),
        VanishingPopupItemTypes.ArrowLeft => new Vector2(key.Width / 2 + 6, 0),
        VanishingPopupItemTypes.ArrowRight => new Vector2(-key.Width / 2 - 6, 0),
        _ => new Vector2(0, -key.Height / 2 - 6),
    };
}
