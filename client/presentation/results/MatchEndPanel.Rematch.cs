using Quorvale.Engine;

namespace Quorvale;

// Revenge: one asks, the other one answers, and both go on to the next match from here.
public sealed partial class MatchEndPanel
{
    /// <summary>Seconds after which a computer has made up its mind.</summary>
    private const int LongestThought = 4;

    private const float SeesNo = 1.6f, LongestAnswer = 20;

    /// <summary>Once both have agreed nobody is the opponent any more, until the next match has found one.</summary>
    private readonly bool isAgainstPlayer = MatchManager.Instance.Opponent is { IsPlayer: true };

    private Row right = null!, answer = null!;
    private Button again = null!;
    private Button? next;
    private SpeechBubble myWord = null!, theirWord = null!;
    private Cheer count = null!;
    private double answerBy;
    private int shownSecond;

    /// <summary>Since when the keys are to be seen; never, so far.</summary>
    private double? keysSeenAt;

    private static Rematch? Talk => Game.Current.Find<Rematch>();
    private static string Stake => isCustomRoom || Tour is not { } tour ? "" : $" {{coin}} {Numbers.Grouped(tour.fee)}";

    private void BuildRematch(bool isForPractice)
    {
        again = new Button(right, "REMATCH" + Stake, () => WithChecks(true, OnClickRematch), isAgainstPlayer ? Role.Gain : Role.Plain)
        {
            Size = new(440, 0), Name = "rematch",
        };
        // First in the row: the other keys stand where they always stand.
        again.SiblingIndex = 0;
        // Whoever is offered practice has no need of the same opponent, who would refuse.
        again.SetActive(isCustomRoom || Me.MatchPlayed > 1 && !isForPractice);
        // Whoever presses REMATCH or the way home while the other one asks has said yes or no: the answers stand where these were.
        answer = new Row(this) { Place = Place.BottomRight(Theme.Current.Canvas.Side + (next == null ? 0 : next.Width + right.Gap),
            Theme.Current.Canvas.Bottom) };
        new Button(answer, "ACCEPT" + Stake, () => WithChecks(false, static () => Talk?.OnClickAccept()), Role.Gain)
        {
            Size = new(440, 0), Name = "accept rematch",
        };
        new Button(answer, "DECLINE", () =>
        {
            Talk?.OnClickDecline();
            right.TakesInput = true;
        }, Role.Plain) { Style = Style.Label, Size = new(420, 0), Name = "decline rematch" };
        answer.SetActive(false);
        // Beside the great words, where nobody's face is.
        myWord = new SpeechBubble(this) { Place = In(west, Place.Top(56, x: 556)), Lean = -130 };
        theirWord = new SpeechBubble(this) { Place = In(east, Place.Top(104)) };
        count = new Cheer(this, "") { Place = Place.Centre(0, 40) };
        count.SetActive(false);
        Add<Ear>(ear => ear.Panel = this);
    }

    private const float SecondsToReadKeys = 0.8f;

    private void OnClickRematch()
    {
        if (isAgainstPlayer)
        {
            Talk?.Ask();
            return;
        }
        // A hand that still skips the celebration has asked for nothing.
        if (Time.RealNow < keysSeenAt + SecondsToReadKeys) return;
        myWord.Say("REMATCH?");
        again.SetActive(false);
        this.After(Game.Current.Chance.Int(1, LongestThought), () =>
        {
            myWord.Say("");
            theirWord.Say("NO, THANKS!");
        });
    }

    private void ShowRematch()
    {
        if (!isAgainstPlayer || Talk is not { } talk) return;
        var isFree = talk.Now is Rematch.Standing.Open or Rematch.Standing.WeAsk or Rematch.Standing.Refused;
        // His time was up while he answered: what stands there now has nothing to do with it.
        if (answer.ActiveSelf && isFree)
        {
            right.TakesInput = false;
            this.After(SecondsToReadKeys, () => right.TakesInput = true).InRealTime();
        }
        right.SetActive(isFree && keysSeenAt != null);
        answer.SetActive(talk.Now == Rematch.Standing.TheyAsk);
        again.SetActive(talk.Now == Rematch.Standing.Open);
        next?.SetActive(talk.Now != Rematch.Standing.WeAsk);
        myWord.Say(talk.Now switch { Rematch.Standing.WeAsk => "REMATCH?", Rematch.Standing.Agreed => "LET'S GO!", _ => "" });
        theirWord.Say(talk.Now switch { Rematch.Standing.TheyAsk => "REMATCH?", Rematch.Standing.Agreed => "LET'S GO!",
            Rematch.Standing.Refused => talk.HasLeft ? "HAS LEFT" : "NO, THANKS!", _ => "" });
        // That somebody has gone stays to be read: it says where REMATCH is.
        if (talk.Now == Rematch.Standing.Refused)
            this.After(SeesNo, () => { if (talk is { Now: Rematch.Standing.Refused, HasLeft: false }) theirWord.Say(""); });
        // After a match for trophies the way home has a clock already.
        if (isCustomRoom) clock!.SetActive(talk.Now is Rematch.Standing.WeAsk or Rematch.Standing.TheyAsk);
        else if (!isFree) clock!.SetActive(talk.Now == Rematch.Standing.TheyAsk);
        answerBy = Time.RealNow + LongestAnswer;
    }

    /// <summary>Among friends nobody is sent home; but whoever asks hears something in time.</summary>
    private void CountForAnswer()
    {
        if (!isCustomRoom || Talk is not { Now: Rematch.Standing.WeAsk or Rematch.Standing.TheyAsk } talk) return;
        var left = answerBy - Time.RealNow;
        clock!.Text = $"{Math.Max(0, Math.Ceiling(left)):0}";
        if (left > 0) return;
        if (talk.Now == Rematch.Standing.TheyAsk) talk.OnClickDecline();
        else talk.StopWaiting();
    }

    /// <summary>Three, two, one.</summary>
    private void CountToMatch()
    {
        if (Talk is not { Now: Rematch.Standing.Begins } talk) return;
        var second = (int)MathF.Ceiling(talk.SecondsLeft);
        if (second == shownSecond || second <= 0) return;
        shownSecond = second;
        count.Destroy();
        count = new Cheer(this, $"NEW MATCH IN {second}") { Place = Place.Centre(0, 40) };
        count.Jump();
    }

    /// <summary>What a player should know before he plays on: he cannot pay, has no room for a kit, wins no trophies here, or his bat has run out.</summary>
    /// <param name="isMaster">He asks; else he answers.</param>
    private void WithChecks(bool isMaster, Action goOn)
    {
        if (isCustomRoom || Tour is not { } tour)
        {
            goOn();
            return;
        }
        if (Me.Coins < tour.fee)
        {
            Trouble.Tell("INSUFFICIENT COINS FOR REMATCH");
            return;
        }
        // A computer says no: there will be no match that one has to be warned of.
        if (!isAgainstPlayer)
        {
            goOn();
            return;
        }
        Warn(KitPanel.CheckForKitSlotsFull(), GenericErrorPopupType.KitSlotFullWarning, () => Warn(tour.IsComplete, GenericErrorPopupType.MaxTrophyWarning,
            () => GearWarning.Before(isRematch: true, isMaster, goOn)));

        void Warn(bool isDue, GenericErrorPopupType what, Action then)
        {
            if (isDue)
                UIFrame.Instance!.ShowPanel(UIController.UIPanelName.GenericErrorPanel,
                    new GenericErrorProperties(what, null, isRematch: true, isMaster, then, null));
            else then();
        }
    }

    private sealed class Ear : Component
    {
        public MatchEndPanel Panel { get; set; } = null!;

        protected override void OnEnabled()
        {
            if (Talk is not { } talk) return;
            talk.Changed += OnChanged;
            // Highlights may have covered that he has gone.
            Panel.ShowRematch();
        }

        protected override void OnDisabled() { if (Talk is { } talk) talk.Changed -= OnChanged; }

        protected override void OnUpdate()
        {
            Panel.CountForAnswer();
            Panel.CountToMatch();
        }

        private void OnChanged() => Panel.ShowRematch();
    }
}
