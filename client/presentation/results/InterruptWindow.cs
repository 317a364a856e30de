/*
 * Follows the status of InterruptHandling and turns it into a message. OnPropertiesSet shows the
 * status it was opened with; after that OnUpdate polls the match, calls Show when the status has
 * changed, and feeds the clock. Show looks the status up in Panels and sets every widget anew, so
 * nothing lingers from the message before. The window decides nothing about the match itself: the
 * OK button only passes the press on to InterruptHandling.
 */
using Quorvale.Engine;
using static Quorvale.InterruptHandling;

namespace Quorvale;

/// <summary>Says why the match stands still, and how long; or how it ended before its time.</summary>
public sealed partial class InterruptWindow : AWindowController<CustomWindowProperty>
{
    /// <summary>
    /// A status needs an entry here to be shown at all. Empty Words are filled in by Show for a win
    /// or a loss, and an empty Pin leaves out both the sign and the captain.
    /// </summary>
    private static readonly Dictionary<InterruptHandlingStatus, News> Panels = new()
    {
        [InterruptHandlingStatus.eRequestForServerInterruptData] = new("ONE MOMENT", "The match is paused until both of you are back.", "hourglass"),
        [InterruptHandlingStatus.eMeDisconnected] = new("CONNECTION LOST", "Nothing is lost yet: the match waits for you.", "hourglass", HasClock: true),
        [InterruptHandlingStatus.eOpponentDisconnected] = new("OPPONENT AWAY",
            "The match is paused. If they don't come back in time, you win.", "hourglass", HasClock: true),
        [InterruptHandlingStatus.eSyncForScore] = new("OPPONENT BACK", "They are on their way to the field. The last ball is bowled again.", "run"),
        [InterruptHandlingStatus.eWin] = new("YOU WIN!", "", "trophy", IsEnd: true),
        [InterruptHandlingStatus.eLose] = new("YOU LOSE!", "", "exit", IsEnd: true),
        [InterruptHandlingStatus.eMatchDiscontinue] = new("TIME IS OVER",
            "You were away too long. You'll see the result once you're back online.", "clock", IsEnd: true),
        [InterruptHandlingStatus.eGoingToResume] = new("GET READY", "", "", IsCount: true),
        [InterruptHandlingStatus.eServerTimeOverSyncForResult] = new("TIME IS OVER", "The result is on its way.", "clock"),
        [InterruptHandlingStatus.eExceedExtrasWinPanel] = new("EXCEEDED EXTRA LIMIT",
            "They bowled five wides or no-balls in one innings. That loses the match at once: you win!", "", IsEnd: true),
        [InterruptHandlingStatus.eExceedExtrasLosePanel] = new("EXCEEDED EXTRA LIMIT",
            "You bowled five wides or no-balls in one innings. That loses the match at once.", "", IsEnd: true),
    };

    /// <summary>
    /// What the window shows now; OnUpdate compares with it, so that Show runs on a change and not
    /// at every update.
    /// </summary>
    private InterruptHandlingStatus shown;

    /// <param name="Pin">What it is like; where it is about wrong balls these are shown.</param>
    /// <param name="HasClock">Seconds run out.</param>
    /// <param name="IsCount">Three, two, one.</param>
    /// <param name="IsEnd">The player reads it and goes on.</param>
    private sealed record News(string Title, string Words, string Pin, bool HasClock = false, bool IsCount = false, bool IsEnd = false);

    protected override void OnPropertiesSet() => Show((InterruptHandlingStatus)Properties!.screenId);

    protected override void OnUpdate()
    {
        if (InterruptHandling.Instance is not { } match) return;
        // With eNone the last message stays up instead of giving way to an empty one.
        if (match.GetCurrentStatus != shown && match.GetCurrentStatus != InterruptHandlingStatus.eNone) Show(match.GetCurrentStatus);
        // The seconds are read from the match each time and not counted here, so the clock can't
        // drift away from it.
        clock.Set(match.SecondsLeft, match.SecondsAtFirst);
    }

    private void Show(InterruptHandlingStatus status)
    {
        // An unknown status leaves both the window and shown untouched, so OnUpdate will try again
        // at its next run.
        if (!Panels.TryGetValue(status, out var news)) return;
        shown = status;
        InGameEmoji.Current?.Hush();
        // This replaces the whole entry, its flags too: the clock runs, and OK and the count stay
        // hidden whatever the status. The status itself still decides on the cards, the wrong
        // balls and the tone.
        if (InterruptHandling.Instance is { IsBackFromPause: true }) news = new News("WELCOME BACK", "The match has waited for you.", "hourglass", HasClock: true);
        // Being called off changes only title, words and sign. Whether there is a clock or an OK
        // button still follows from the news.
        var isCalledOff = InterruptHandling.Instance is { IsCalledOff: true };
        frame.Title = isCalledOff ? "MATCH CALLED OFF" : news.Title;
        // First match wins: called off, then the words of the news, then the reason for a win or
        // loss. The surrender case has to stand before the plain eWin, which would otherwise catch
        // it.
        words.Text = isCalledOff ? "It can't go on. Nobody loses anything." : news.Words != "" ? news.Words : status switch
        {
            InterruptHandlingStatus.eWin when InterruptHandling.Instance is { EndedBy: WonBy.Surrender } => "They left the field.",
            InterruptHandlingStatus.eWin => "They did not come back in time.",
            InterruptHandlingStatus.eLose => "You were away too long.",
            _ => "",
        };
        sign.Pin = isCalledOff ? "umbrella" : news.Pin;
        head.Tone = status == InterruptHandlingStatus.eWin ? Role.Sun : Role.Own;
        // While the count runs the spinner below is switched on as well, but it can't be seen,
        // since its frame is hidden.
        clock.SetActive(news.HasClock);
        // Nobody knows how long: but the game has not stopped.
        spinner.SetActive(!news.HasClock && !news.IsEnd);
        we.SetActive(status == InterruptHandlingStatus.eMeDisconnected);
        // Without a known opponent there is no card, and the layout further down falls back to the
        // smaller frame. This check also covers the use of OpponentUser two lines on.
        they.SetActive(status is (InterruptHandlingStatus.eOpponentDisconnected or InterruptHandlingStatus.eSyncForScore)
            && UserSession.Instance.OpponentUser != null);
        if (we.ActiveSelf) we.ShowMe();
        if (they.ActiveSelf) they.Show(UserSession.Instance.OpponentUser!);
        // Above the name of the other side he would be taken for its captain.
        head.Who = news.Pin != "" && !they.ActiveSelf && UserSession.Instance.Captain is { } captain ? [captain.mCharacterId] : [];
        // With the opponent's card up no captain stands in the head, so the sign moves from 130 to
        // the middle. The cards must therefore be switched before this.
        sign.At = sign.At with { X = they.ActiveSelf ? 0 : BesideCaptain };
        var isMissing = we.ActiveSelf || they.ActiveSelf;
        // A card makes the frame 120 taller and pushes the words 82 further down, to leave room
        // for it above them.
        frame.Size = frame.Size with { Y = isMissing ? 740 : 620 };
        words.At = words.At with { Y = isMissing ? -412 : -330 };
        wrongBalls.SetActive(status is InterruptHandlingStatus.eExceedExtrasWinPanel or InterruptHandlingStatus.eExceedExtrasLosePanel);
        if (wrongBalls.ActiveSelf) CountWrongBalls();
        // One sees the field again before one has to play.
        ready.SetActive(news.IsCount);
        // Started once for each change of status with what is left at that moment, so a window
        // that opens late counts from fewer seconds.
        if (news.IsCount && InterruptHandling.Instance is { } match) count.StartTimer(match.SecondsLeft);
        veil.SetActive(!news.IsCount);
        frame.SetActive(!news.IsCount);
        ok.SetActive(news.IsEnd);
    }

    /// <summary>One after the other: he sees what it was that has decided the match.</summary>
    private void CountWrongBalls()
    {
        // Only as many balls are shown as the row has signs; Build made
        // Judge.MaxNoBallCounterToLoose of them.
        var bowled = Game.Service<Scoreboard>().currentBowlingTeam.WrongBalls.ToArray();
        for (var i = 0; i < wrongBalls.Children.Count; i++)
        {
            var ball = (BallSign)wrongBalls.Children[i];
            // Only a wide gets WD; everything else reads NB, also a sign that has no ball behind
            // it.
            ball.Kind = i < bowled.Length && bowled[i].ballResult == BallResult.eWideBall ? "WD" : "NB";
            // A tween left from an earlier showing would go on changing the scale that is reset
            // here.
            ball.CancelTweens();
            ball.Scale = 0;
            // Each sign starts 0.22 seconds after the one before: the first after 0.3, the fifth
            // after 0.3 + 0.88 = 1.18. It runs in real time because the match stands still
            // meanwhile.
            ball.ScaleTo(1, 0.25f).With(Eases.BackOut).After(0.3f + 0.22f * i).InRealTime();
        }
    }

    private static void OnClickOkBtn() => InterruptHandling.Instance?.OnClickOkBtn();
}
