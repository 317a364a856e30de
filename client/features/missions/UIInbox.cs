using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Letters from the club: news, what was left behind, and gifts that one takes out of them.</summary>
public sealed class UIInbox : AWindowController
{
    private const float Slide = 0.25f, SecondsBetweenLooks = 4, LookAtEmpty = 1.6f, Aside = 256, AboveHead = 0.14f;

    /// <summary>Where his head begins, as a share of his picture from above, and what the bubble takes over it.</summary>
    private const float HeadAt = 0.21f, AboveMouth = 150;

    private const int LooksForAnswers = 100, FewLetters = 2;

    private Column letters = null!;
    private Button claimAll = null!;
    private BaseCharacterLoader postman = null!;
    private SpeechBubble word = null!;
    private bool isClaiming, isEmptied;

    private static InboxData Inbox => DataContainer.Instance.inboxData;
    private IEnumerable<BaseInboxMessage> Cards => letters.Children.Cast<BaseInboxMessage>();

    protected override void Build()
    {
        new Room(Root);
        // Somebody of the player's has brought them, and waits with him for the next ones.
        postman = new BaseCharacterLoader(Root) { TakesInput = false, Headroom = AboveHead };
        var page = new Widget(Root, "page") { Place = new(new(0.5f, 0), new(0.5f, 1), new(0.5f), new(Aside, -52), new(BaseInboxMessage.Wide + 40, -104)) };
        new Label(page, "INBOX", Style.Hero, Colour.White) { Place = Place.TopLeft(20, 22), Outline = 7, Drop = 5 };
        claimAll = new Button(page, "CLAIM ALL", () => _ = OnClaimAllAction(), Role.Gain) { Place = Place.TopRight(20, 22, 340, 96), Name = "claim all" };
        var scroll = new ScrollView(page) { Place = Place.Fill(0, 140) };
        word = new SpeechBubble(postman);
        letters = new Column(scroll) { Gap = 24, Padding = new(20, 10, 20, 60), Across = Lean.Stretch };
    }

    protected override void AddListeners() => Message.Subscribe<InboxChanged>(_ => { if (IsVisible) GenerateMessages(); }, this);
    protected override void RemoveListeners() => Message.Unsubscribe(this);

    protected override void OnPropertiesSet()
    {
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.HudPanel, HudPanelProperties.ForWindow);
        isEmptied = false;
        postman.FillHeight(Place.Bottom(-30, 900, 900 * (1 + AboveHead), -650));
        word.Place = Place.Top(postman.Height * HeadAt - AboveMouth);
        if (UserSession.Instance.Captain is { } legend) postman.LoadCharacter(legend);
        GenerateMessages();
        _ = Inbox.UpdateInfoMessages();
    }

    protected override void OnEnabled() => Run(Count());

    private IEnumerable<Wait> Count()
    {
        while (true)
        {
            foreach (var card in Cards.ToArray())
            {
                card.Tick();
                // Whose time is over leaves by itself.
                if (card.IsOver) MessageExpired(card);
            }
            yield return Wait.RealSeconds(1);
        }
    }

    /// <summary>Who stays keeps his place; new ones come below.</summary>
    private void GenerateMessages()
    {
        var all = Inbox.Waiting.ToArray();
        foreach (var card in Cards.Where(card => all.All(letter => letter.MsgId != card._messageData.MsgId)).ToArray()) card.Destroy();
        foreach (var letter in all)
            if (Cards.All(card => card._messageData.MsgId != letter.MsgId)) new BaseInboxMessage(letters, letter, card => _ = OnClickAction(card)).Tick();
        claimAll.SetActive(Cards.Count(static card => card.HasGift && card.Kind != InboxMessageCategory.Survey) > 1);
        word.Say(all.Length <= FewLetters ? "Gifts come here!" : "");
        if (all.Length > 0 || isEmptied) return;
        isEmptied = true;
        // He sees that it is empty, and is not thrown out with the last letter in his hand.
        this.After(LookAtEmpty, () =>
        {
            // While the last gift is celebrated above it, the window waits.
            if (!IsVisible || UIFrame.Instance?.GetCurrentWindow()?.ScreenId != ScreenId) return;
            UI_Close();
            GenericToastMsg.Instance.ShowToast(ToastIcon.Letter, "NO MESSAGES");
        });
    }

    private async Task OnClickAction(BaseInboxMessage card)
    {
        if (card.Kind == InboxMessageCategory.Survey && UserSession.Instance.Surveys.GetSurveyClaimStatus().Count == 0)
        {
            await OpenSurvey(card);
            return;
        }
        if (!card.HasGift)
        {
            card.MayAnswer = false;
            // What the backend hasn't heard of would lie here again the next time.
            var isGone = await NetworkService.ApiService.DeleteInboxMessage(card._messageData.MsgId, Trouble.Tell);
            if (card.IsDestroyed) return;
            card.MayAnswer = true;
            if (isGone) MessageExpired(card);
            return;
        }
        if (await ClaimAction(card) is not { } gains || IsDestroyed) return;
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.RewardClaim);
        Showcase.Open(gains, occasion: card._messageData.Title.ToUpperInvariant(), from: card);
    }

    /// <summary>The questions stand here, or on a page. Once they are answered the letter opens by itself.</summary>
    private async Task OpenSurvey(BaseInboxMessage card)
    {
        card.MayAnswer = false;
        var survey = await UserSession.Instance.Surveys.GetSurveyDetailsFromApi();
        if (card.IsDestroyed) return;
        card.MayAnswer = true;
        if (survey is not { Survey: { } asked } found)
        {
            Trouble.Tell();
            return;
        }
        AnalyticsDetail.SurveyOpened();
        if (asked.Body.Questions.Count > 0)
        {
            _ = new SurveyForm(Root, asked.Body, () => { if (!card.IsDestroyed) _ = OnClickAction(card); });
            return;
        }
        Browser.OpenURL(found.Address);
        Run(WaitForAnswers(card));
    }

    private IEnumerable<Wait> WaitForAnswers(BaseInboxMessage card)
    {
        for (var i = 0; i < LooksForAnswers && !card.IsDestroyed; i++)
        {
            yield return Wait.RealSeconds(SecondsBetweenLooks);
            yield return Wait.For(UserSession.Instance.Refresh());
            if (UserSession.Instance.Surveys.GetSurveyClaimStatus().Count == 0) continue;
            AnalyticsDetail.SurveyCompleted();
            _ = OnClickAction(card);
            yield break;
        }
    }

    /// <summary>One after the other, and one celebration for all. What cannot be taken now, a key too many, stays.</summary>
    private async Task OnClaimAllAction()
    {
        var gains = new List<Gain>();
        using (Showcase.Gather())
            foreach (var card in Cards.Where(static card => card.HasGift && card.Kind != InboxMessageCategory.Survey).ToArray())
                if (await ClaimAction(card) is { } won) gains.AddRange(won);
        if (!IsDestroyed && gains.Count > 0) Showcase.Open(Gain.Sum(gains), from: claimAll);
    }

    private async Task<IReadOnlyList<Gain>?> ClaimAction(BaseInboxMessage card)
    {
        if (isClaiming) return null;
        isClaiming = true;
        card.MayAnswer = false;
        var gains = await UserSession.Instance.Claims.ClaimLetter(card._messageData.MsgId, Trouble.Tell,
            card.Kind == InboxMessageCategory.Survey ? RewardPlace.Survey : RewardPlace.Letter);
        isClaiming = false;
        if (card.IsDestroyed) return gains;
        card.MayAnswer = true;
        if (gains == null) return null;
        // His record says now that he has been rewarded for his opinion.
        if (card.Kind == InboxMessageCategory.Survey) _ = UserSession.Instance.Refresh();
        MessageExpired(card);
        return gains;
    }

    private static void MessageExpired(BaseInboxMessage card)
    {
        if (!card.TakesInput) return;
        card.TakesInput = false;
        card.FadeTo(0, Slide);
        card.MoveLocalTo(card.LocalPosition + new System.Numerics.Vector3(card.Width, 0, 0), Slide).Then(() => Inbox.PutAway(card._messageData));
    }
}
