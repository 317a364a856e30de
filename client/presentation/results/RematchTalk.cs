using Quorvale.Engine;

namespace Quorvale;

/// <summary>Revenge: one asks, the other one answers, and both go on to the next match from here.</summary>
public sealed class RematchTalk : Component
{
    /// <summary>Seconds after which a computer has made up its mind.</summary>
    private const int LongestThought = 4;

    private const float SeesNo = 1.6f, LongestAnswer = 20, SecondsToReadKeys = 0.8f, SizeOfCount = 88;

    /// <summary>An answer of the last second needs a while to arrive.</summary>
    private const float LongestWay = 2;

    private Row answer = null!;
    private Button again = null!, accept = null!;
    private SpeechBubble myWord = null!, theirWord = null!;
    private double answerBy;
    private int shownSecond;

    /// <summary>Since when the keys are to be seen; never, so far.</summary>
    private double? keysSeenAt;

    /// <summary>Once both have agreed nobody is the opponent any more, until the next match has found one.</summary>
    public bool IsAgainstPlayer { get; set; }

    /// <summary>He has been offered practice, and has no need of the same opponent, who would refuse.</summary>
    public bool IsForPractice { get; set; }

    /// <summary>The keys that lead on from the result, and the one to the next match, where there is one.</summary>
    public Row Ways { get; set; } = null!;
    public Button? Next { get; set; }

    /// <summary>Who has won; once both have agreed, nobody looks back any more, and the next match is counted in there.</summary>
    public Cheer Headline { get; set; } = null!;

    /// <summary>Until he is sent home, or has to answer.</summary>
    public TimerPlate Clock { get; set; } = null!;

    private static UserSession Me => UserSession.Instance;
    private static bool IsInRoom => Game.Current.Find<MatchFlow>() is { IsCustomMatch: true };
    private static TourData? Tour => DataContainer.Instance.toursData.CurrentTour;
    private static Rematch? Talk => Game.Current.Find<Rematch>();
    private static string Stake => IsInRoom || Tour is not { } tour ? "" : $" {{coin}} {Numbers.Grouped(tour.fee)}";

    protected override void OnCreated()
    {
        again = new Button(Ways, "REMATCH" + Stake, () => WithChecks(true, OnClickRematch), IsAgainstPlayer ? Role.Gain : Role.Plain)
        {
            Size = new(440, 0), Name = "rematch",
        };
        // First in the row: the other keys stand where they always stand.
        again.SiblingIndex = 0;
        again.SetActive(IsInRoom || Me.MatchPlayed > 1 && !IsForPractice);
        // Whoever presses REMATCH or the way home while the other one asks has said yes or no: the answers stand where these were.
        answer = new Row(Object) { Place = Place.BottomRight(Theme.Current.Canvas.Side + (Next == null ? 0 : Next.Width + Ways.Gap),
            Theme.Current.Canvas.Bottom) };
        accept = new Button(answer, "ACCEPT" + Stake, OnClickAccept, Role.Gain)
        {
            Size = new(440, 0), Name = "accept rematch",
        };
        new Button(answer, "DECLINE", () =>
        {
            Talk?.OnClickDecline();
            Ways.TakesInput = true;
        }, Role.Plain) { Style = Style.Label, Size = new(420, 0), Name = "decline rematch" };
        answer.SetActive(false);
        // Beside the great words, where nobody's face is.
        myWord = new SpeechBubble(Object) { Place = MatchEndPanel.OnOurs(Place.Top(56, x: 594)), Lean = -130 };
        theirWord = new SpeechBubble(Object) { Place = MatchEndPanel.OnTheirs(Place.Top(104, x: 92)), Lean = -92 };
    }

    protected override void OnEnabled()
    {
        if (Talk is not { } talk) return;
        talk.Changed += ShowRematch;
        // Highlights may have covered that he has gone.
        ShowRematch();
    }

    protected override void OnDisabled()
    {
        if (Talk is { } talk) talk.Changed -= ShowRematch;
    }

    protected override void OnUpdate()
    {
        CountForAnswer();
        CountToMatch();
    }

    /// <summary>Now he can press them.</summary>
    public void SeeKeys()
    {
        keysSeenAt = Time.RealNow;
        ShowRematch();
    }

    private void OnClickRematch()
    {
        if (IsAgainstPlayer)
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

    private void OnClickAccept() => WithChecks(false, static () => Talk?.OnClickAccept());

    private void ShowRematch()
    {
        if (!IsAgainstPlayer || Talk is not { } talk) return;
        // He is just pressing REMATCH himself, and would let go of a key that is not there any more.
        var hasMeantYes = talk.Now == Rematch.Standing.TheyAsk && again.State == ButtonState.Pressed;
        var isFree = talk.Now is Rematch.Standing.Open or Rematch.Standing.WeAsk or Rematch.Standing.Refused;
        // His time was up while he answered: what stands there now has nothing to do with it.
        if (answer.ActiveSelf && isFree)
        {
            Ways.TakesInput = false;
            this.After(SecondsToReadKeys, () => Ways.TakesInput = true).InRealTime();
        }
        Ways.SetActive(isFree && keysSeenAt != null);
        answer.SetActive(talk.Now == Rematch.Standing.TheyAsk);
        again.SetActive(talk.Now == Rematch.Standing.Open);
        Next?.SetActive(talk.Now != Rematch.Standing.WeAsk);
        myWord.Say(talk.Now switch { Rematch.Standing.WeAsk => "REMATCH?", Rematch.Standing.Agreed => "LET'S GO!", _ => "" });
        theirWord.Say(talk.Now switch { Rematch.Standing.TheyAsk => "REMATCH?", Rematch.Standing.Agreed => "LET'S GO!",
            Rematch.Standing.Refused => talk.HasLeft ? "HAS LEFT" : "NO, THANKS!", _ => "" });
        // That somebody has gone stays to be read: it says where REMATCH is.
        if (talk.Now == Rematch.Standing.Refused)
            this.After(SeesNo, () => { if (talk is { Now: Rematch.Standing.Refused, HasLeft: false }) theirWord.Say(""); });
        // After a match for trophies the way home has a clock already.
        if (IsInRoom) Clock.SetActive(talk.Now is Rematch.Standing.WeAsk or Rematch.Standing.TheyAsk);
        else if (!isFree) Clock.SetActive(talk.Now == Rematch.Standing.TheyAsk);
        answerBy = Time.RealNow + LongestAnswer;
        if (hasMeantYes) OnClickAccept();
    }

    /// <summary>Among friends nobody is sent home; but whoever asks hears something in time.</summary>
    private void CountForAnswer()
    {
        if (!IsInRoom || Talk is not { Now: Rematch.Standing.WeAsk or Rematch.Standing.TheyAsk } talk) return;
        var left = answerBy - Time.RealNow;
        Clock.Text = $"{Math.Max(0, Math.Ceiling(left)):0}";
        if (left <= (talk.Now == Rematch.Standing.WeAsk ? -LongestWay : 0) && accept.State != ButtonState.Pressed) talk.StopWaiting();
    }

    /// <summary>Three, two, one.</summary>
    private void CountToMatch()
    {
        if (Talk is not { Now: Rematch.Standing.Begins } talk) return;
        var second = (int)MathF.Ceiling(talk.SecondsLeft);
        if (second == shownSecond || second <= 0) return;
        Headline.Destroy();
        Headline = new Cheer(Object, $"NEW MATCH IN {second}", SizeOfCount) { Place = MatchEndPanel.OnOurs(Place.Top(42)) };
        // The words stay where they are: only the number changes.
        if (shownSecond == 0) Headline.Jump();
        shownSecond = second;
    }

    /// <summary>What a player should know before he plays on: he cannot pay, has no room for a kit, wins no trophies here, or his bat has run out.</summary>
    /// <param name="isMaster">He asks; else he answers.</param>
    private void WithChecks(bool isMaster, Action goOn)
    {
        if (IsInRoom || Tour is not { } tour)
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
        if (!IsAgainstPlayer)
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
}
