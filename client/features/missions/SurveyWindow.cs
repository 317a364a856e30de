using Quorvale.Engine;

namespace Quorvale;

/// <summary>Asks the player to answer a few questions in his browser. Their reward comes with the letter in his inbox.</summary>
public sealed class SurveyWindow : AWindowController
{
    private Label heading = null!, info = null!, reward = null!;
    private Button take = null!;
    private string address = "";

    protected override void Build()
    {
        BePopup();
        var popup = new PopupFrame(Root, "YOUR OPINION", 920, 560, UI_Close);
        new Icon(popup, "chat", 150) { Place = Place.Top(76) };
        heading = new Label(popup, "", Style.Heading) { Place = Place.Top(236, 800, 54) };
        reward = new Label(popup, "", Style.Title, Colour.Gain) { Place = Place.Top(296) };
        info = new Label(popup, "", Style.Body, Colour.Quiet) { Place = Place.Top(372, 800, 40) };
        take = new Button(popup, "TAKE SURVEY", OnTakeSurvey, Role.Primary) { Place = Place.Bottom(40) };
    }

    protected override void OnPropertiesSet()
    {
        take.IsEnabled = false;
        (heading.Text, reward.Text, info.Text) = ("How do you like it?", "", "");
        if (UserSession.Instance.GetSurveyClaimStatus().Count > 0) (heading.Text, info.Text) = ("You have completed your survey.", "Your reward waits in the inbox.");
        else _ = GetSurveyInfo();
    }

    private async Task GetSurveyInfo()
    {
        var found = await UserSession.Instance.FindSurvey();
        if (IsDestroyed) return;
        if (found is not { } survey)
        {
            info.Text = InternetChecker.connected ? "PLEASE TRY AGAIN" : "CHECK INTERNET CONNECTION";
            return;
        }
        address = survey.Address;
        heading.Text = survey.Survey.Body.SPopupText;
        if (survey.Survey.RewardItems?.Currency is [.., var gift]) reward.Text = $"+{gift.Unit} {{{(gift.Id == "gems" ? "gem" : "coin")}}}";
        take.IsEnabled = true;
    }

    private void OnTakeSurvey()
    {
        AnalyticsDetail.SurveyOpened();
        if (!ONDEXHandler.WebViewClient.OpenCustomTabs(address))
        {
            info.Text = "Open the copied address where you have a browser.";
            return;
        }
        (heading.Text, info.Text) = ("It is open in your browser.", "When you have answered, your reward waits in the inbox.");
    }
}
