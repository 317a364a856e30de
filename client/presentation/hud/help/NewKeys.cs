using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>assets/data/new-keys.json: when a key of the match is there for the first time.</summary>
/// <param name="From">The match of a player's career; the first is 1.</param>
/// <param name="Arrow">From the line to the key.</param>
/// <param name="Hand">Shows how it is used, as long as the line stands there.</param>
public sealed record NewKey(int From, string Line, VanishingPopupItemTypes Arrow, HandAnimTutorial.HandAnimType? Hand = null);

/// <summary>In his first matches a player meets the keys one at a time, each with a line that says what it is for.</summary>
public sealed class NewKeys(PhysicsSceneManager match)
{
    /// <summary>One at a time.</summary>
    private int toldAtBall = -1;

    private readonly HashSet<string> known = [];
    private HandAnimTutorial? hand;
    private readonly Dictionary<string, Ball> usedIn = [];

    private static Dictionary<string, NewKey> All => Tables.Get<Dictionary<string, NewKey>>("new-keys");

    private const string Met = "KeyMet_", Used = "KeyUsed_";

    /// <summary>Who has played more has met it, on this device or another one.</summary>
    private const int MatchesToMeet = 3;

    private const float SecondsToTakePlace = 0.45f;

    public bool IsThere(string key) => match.IsTutorial || match.Fixture.GetCurrentMatchCount >= All[key].From;

    /// <summary>Something new has been said in this ball: nobody reads two things at once.</summary>
    public bool HasSpoken => match.Innings.ballCounter == toldAtBall || match.mGamePlayUIController.IsRivalTold;

    /// <summary>Its line has been read, in this match or before.</summary>
    public bool HasMet(string key) => Preferences.GetInt(Met + key) == 1 || match.Fixture.GetCurrentMatchCount >= All[key].From + MatchesToMeet;

    /// <summary>Balls in which he has used it, or matches since he met it, after which he needs no word for it.</summary>
    private const int UsesToKnow = 3, MatchesToKnow = 5;

    /// <summary>He plays with it: its sign is enough from now on.</summary>
    public bool IsKnown(string key) => !match.IsTutorial && match.Fixture.mCurrentMatchType != MatchType.ePracticeModeMatch
        && (HasUsed(key) || match.Fixture.GetCurrentMatchCount >= All[key].From + MatchesToKnow);

    public bool HasUsed(string key) => Preferences.GetInt(Used + key) >= UsesToKnow;

    /// <summary>He has used it in this ball.</summary>
    public void Use(string key)
    {
        if (match.IsTutorial || HasUsed(key) || usedIn.TryGetValue(key, out var ball) && ball == match.Ball) return;
        usedIn[key] = match.Ball;
        Preferences.Set(Used + key, Preferences.GetInt(Used + key) + 1);
    }

    /// <summary>He has used it by himself: nobody has to tell him any more.</summary>
    public void Learn(string key)
    {
        if (known.Add(key)) Preferences.Set(Met + key, 1);
    }

    /// <summary>Somebody else explains something in this ball.</summary>
    public void KeepQuiet() => toldAtBall = match.Innings.ballCounter;

    /// <summary>Says again what a key is for, to somebody who does not use it, until he does.</summary>
    public void Remind(string line, VanishingPopupItemTypes arrow, Widget shown, HandAnimTutorial.HandAnimType? how = null)
    {
        toldAtBall = match.Innings.ballCounter;
        shown.After(SecondsToTakePlace, () =>
        {
            if (!shown.IsActive || match.IsTutorial) return;
            VanishTextPopUp.Instance.ShowPopUp(arrow, line, EdgeOf(shown, arrow), stopsAt: 0.5f, about: shown);
            Demonstrate(shown, how);
        });
    }

    /// <returns>It has just been introduced.</returns>
    public bool Offer(string key, params ReadOnlySpan<Widget> keys) => Offer(key, 0, keys);

    /// <summary>Shows those that the player knows by now, and introduces the one that is new.</summary>
    /// <param name="above">Room for what stands between the key and the line.</param>
    public bool Offer(string key, float above, params ReadOnlySpan<Widget> keys)
    {
        // What comes later comes with its line: a key that nobody has explained is only in the way.
        var isThere = IsThere(key) && (!HasSpoken || HasMet(key) || All[key] is { From: 0 } or { Line.Length: 0 });
        foreach (var each in keys) each.SetActive(isThere);
        return isThere && !HasSpoken && Introduce(key, keys[0], SecondsToTakePlace, above);
    }

    /// <summary>Says once what a key is for.</summary>
    /// <param name="wait">Until it is in its place.</param>
    /// <param name="above">Room for what stands between the key and the line.</param>
    /// <param name="stays">Until he touches something.</param>
    /// <returns>There was something to say.</returns>
    public bool Introduce(string key, Widget shown, float wait = 0, float above = 0, bool stays = false)
    {
        if (match.IsTutorial || !known.Add(key)) return false;
        if (Preferences.GetInt(Met + key) == 1) return false;
        var (from, line, arrow, how) = All[key];
        if (line.Length == 0) return false;
        Preferences.Set(Met + key, 1);
        if (match.Fixture.GetCurrentMatchCount >= from + MatchesToMeet) return false;
        toldAtBall = match.Innings.ballCounter;
        if (wait > 0) shown.After(wait, Say);
        else Say();
        return true;

        void Say()
        {
            if (!shown.IsActive) return;
            VanishTextPopUp.Instance.ShowPopUp(arrow, Sticks.InWords(line), EdgeOf(shown, arrow) + new Vector2(0, above), stays ? 0.5f : null, shown);
            Demonstrate(shown, how);
        }
    }

    /// <summary>For as long as the line stands there.</summary>
    private void Demonstrate(Widget shown, HandAnimTutorial.HandAnimType? how)
    {
        match.mGamePlayUIController.Clock.GiveTimeToRead();
        if (how is not { } type) return;
        hand ??= new HandAnimTutorial(match.mGamePlayUIController.Sheet) { KeepsBeside = true };
        hand.MoveToFront();
        hand.Show(shown, type);
        match.mGamePlayUIController.Run(Steps());

        IEnumerable<Wait> Steps()
        {
            while (VanishTextPopUp.Instance.IsTelling(shown) && shown is { IsDestroyed: false, IsActive: true }) yield return Wait.NextFrame;
            hand.StopAnim();
        }
    }

    /// <summary>Above the running keys one sees who would be first, the runner or the ball.</summary>
    private const float LongestWait = 5, AboveRace = 142;

    /// <summary>The ball rolls on, and he still has time to read before it comes to a fielder.</summary>
    private const float SlowMotion = 0.12f;

    /// <summary>
    /// The same for keys that are there only while the ball runs. Where nobody else waits, time passes slowly until he has pressed it: the first one
    /// is never lost because he still read. Who lets it be meets it again in his next match.
    /// </summary>
    /// <param name="lower">By how much the key is lower than the highest one beside it.</param>
    public void IntroduceInPlay(string key, Pressable shown, float lower = 0)
    {
        // It may be worth it in each frame.
        if (known.Contains(key) || !Introduce(key, shown, above: AboveRace + lower, stays: match.Fixture.HasTimeToLearn) || !match.Fixture.HasTimeToLearn)
            return;
        var isPressed = false;
        shown.Clicked += OnPressed;
        foreach (var readings in Game.All<ShotFeedback>()) readings.Settle();
        match.UpdateGameTime(SlowMotion);
        match.mGamePlayUIController.Run(Steps());

        void OnPressed() => isPressed = true;

        IEnumerable<Wait> Steps()
        {
            for (var left = LongestWait; !isPressed && left > 0 && shown is { IsDestroyed: false, IsActive: true, IsEnabled: true };)
            {
                yield return Wait.NextFrame;
                // Who is asked whether he wants to leave reads nothing else meanwhile.
                if (!match.IsAsked) left -= Time.RealDelta;
            }
            shown.Clicked -= OnPressed;
            if (!isPressed) Preferences.Set(Met + key, 0);
            VanishTextPopUp.Instance.HideAllPopUp();
            match.EndSlowness(SlowMotion);
        }
    }

    /// <summary>Where the tip of an arrow touches a control.</summary>
    public static Vector2 EdgeOf(Widget key, VanishingPopupItemTypes arrow) => key.Middle + arrow switch
    {
        VanishingPopupItemTypes.ArrowDown => new Vector2(0, key.Height / 2 + 6),
        VanishingPopupItemTypes.ArrowLeft => new Vector2(key.Width / 2 + 6, 0),
        VanishingPopupItemTypes.ArrowRight => new Vector2(-key.Width / 2 - 6, 0),
        _ => new Vector2(0, -key.Height / 2 - 6),
    };
}
