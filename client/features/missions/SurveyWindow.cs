/*
 * Invites the player to a survey and thanks him afterwards, with one popup and one button for
 * both. OnPropertiesSet resets the texts, then loads the survey or, if the session already holds a
 * claim status, goes straight to the thanks. The button starts the survey or leads to the inbox,
 * whichever HasAnswered says at the press. Questions open in a SurveyForm in place of the popup; a
 * survey without them opens in the browser.
 */
using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Asks for the player's opinion: here, or on a page where the backend sends no questions. The reward comes with the letter in his inbox.</summary>
public sealed class SurveyWindow : AWindowController
{
    private Label heading = null!, info = null!, reward = null!;
    private Button take = null!;
    private PopupFrame popup = null!;
    /// <summary>
    /// Empty until GetSurveyInfo succeeds. OnTakeSurvey reads it without a check, so the button
    /// must stay disabled until it is set.
    /// </summary>
    private (SurveyData Survey, string Address) found;
    private SurveyForm? form;

    protected override void Build()
    {
        BePopup();
        popup = new PopupFrame(Root, "YOUR OPINION", 1060, 780, UI_Close);
        var head = new PopupHead(popup, Role.Sun, PopupHead.Tall, CharacterId.Sparks, CharacterId.Zezo, CharacterId.Lionheart);
        new Icon(new Icon(head, "chat", 230) { Place = PopupHead.Beside }, "star", 100) { Place = Place.Centre(0, 14) };
        heading = new Label(popup, "", Style.Title) { Place = Place.Top(388, 920, 62) };
        reward = new Label(popup, "", Style.Title, Colour.Gain) { Place = Place.Top(462) };
        info = new Label(popup, "", Style.Body, Colour.Quiet) { Place = Place.Top(544, 920, 40) };
        take = new Button(popup, "TAKE SURVEY", OnTakeSurvey, Role.Primary) { Place = Place.Bottom(48) };
    }

    protected override void OnPropertiesSet()
    {
        // An earlier visit may have left the popup hidden behind the questions.
        popup.SetActive(true);
        take.IsEnabled = false;
        (heading.Text, reward.Text, info.Text) = ("How do you like it?", "", "");
        take.Text = "TAKE SURVEY";
        if (!HasAnswered)
        {
            _ = GetSurveyInfo();
            return;
        }
        foreach (var _ in UserSession.Instance.Surveys.GetSurveyClaimStatus()) AnalyticsDetail.SurveyCompleted();
        ShowThanks();
    }

    /// <summary>Whoever is called away in the middle begins anew.</summary>
    protected override void WhileHiding() => form.OrNull()?.Destroy();

    private async Task GetSurveyInfo()
    {
        var answer = await UserSession.Instance.Surveys.GetSurveyDetailsFromApi();
        if (IsDestroyed) return;
        // No answer at all is a failed request and gets the words of the trouble; an answer
        // without a survey means there is nothing to ask. The button stays disabled in both cases.
        if (answer is not { Survey: { } survey, Address: var address })
        {
            if (answer == null) info.Text = Trouble.Words();
            else (heading.Text, info.Text) = ("There are no questions right now.", "We'll write to you when there are.");
            return;
        }
        found = (survey, address);
        heading.Text = survey.Body.SPopupText;
        // Takes the last currency of the list; a missing or empty list leaves the label blank.
        // Five of "gems" become "+5 {gem}", and any other id is shown as coins.
        if (survey.RewardItems?.Currency is [.., var gift]) reward.Text = $"+{gift.Unit} {{{(gift.Id == "gems" ? "gem" : "coin")}}}";
        take.IsEnabled = true;
    }

    /// <summary>
    /// An entry counts whether its reward has been claimed or not; ShowThanks tells the two apart.
    /// </summary>
    private static bool HasAnswered => UserSession.Instance.Surveys.GetSurveyClaimStatus().Count > 0;

    private void OnTakeSurvey()
    {
        if (HasAnswered)
        {
            UI_Close();
            Doors.Open(UIController.UIWindowName.UIInbox);
            return;
        }
        AnalyticsDetail.SurveyOpened();
        if (found.Survey.Body.Questions.Count > 0)
        {
            // The questions take its place.
            popup.SetActive(false);
            // ShowThanks runs once the backend has taken the answers, UI_Close if the player
            // leaves. Passing the second also keeps the form from laying a veil of its own over
            // this popup's.
            form = new SurveyForm(Root, found.Survey.Body, ShowThanks, UI_Close);
            return;
        }
        if (!Browser.OpenURL(found.Address))
        {
            info.Text = "Open the copied link in a browser.";
            return;
        }
        (heading.Text, info.Text) = ("It is open in your browser.", "Once you've answered, your reward waits in the inbox.");
    }

    private void ShowThanks()
    {
        // One unclaimed entry is enough to keep the way to the inbox open. If all are claimed,
        // nothing waits there and the button is disabled.
        var hasReward = UserSession.Instance.Surveys.GetSurveyClaimStatus().Values.All(static isClaimed => isClaimed);
        // OnTakeSurvey hid the popup for the questions, and the thanks are written on it.
        popup.SetActive(true);
        (heading.Text, info.Text) =
            ("You have completed your survey.", hasReward ? "Reward already added to your account." : "Your reward waits in the inbox.");
        (take.Text, take.IsEnabled) = ("TO THE INBOX", !hasReward);
        _ = DataContainer.Instance.inboxData.UpdateInfoMessages();
    }
}
