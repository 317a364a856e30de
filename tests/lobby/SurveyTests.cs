/*
 * Plays the survey as a newcomer does, from the lobby, from the notice that early access is over,
 * and before he has a name. The windows are driven by their captions, and the network is the
 * player's simulated one, whose Instead hook answers or fails chosen calls. The last test needs no
 * game: it checks only how OwnSurveys.Fill puts the user's id into the address of an outside page.
 */
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class SurveyTests
{
    [Fact]
    public void Five_taps_tell_an_opinion_also_over_a_line_that_fails_once()
    {
        using var player = new Newcomer();
        player.ComeIntoLobby();
        UIFrame.Instance!.OpenWindow(UIController.UIWindowName.SurveyWindow);
        player.Press("TAKE SURVEY");
        foreach (var answer in new[] { "Batting", "Just right", "One match", "Alone" }) player.Press(answer);
        // Only calls to survey/answer get a 500; null leaves a call to the usual answer. The hook
        // must stand before the fifth answer and be gone before "Yes" is pressed again.
        player.Network.Instead = call => call.Address.Contains("survey/answer") ? new HttpAnswer(500, "{}") : null;
        player.Press("Yes");
        player.See("PLEASE TRY AGAIN", 60);
        player.Network.Instead = null;
        player.Press("Yes");
        player.See("You have completed your survey.");
        Assert.NotEmpty(UserSession.Instance.Surveys.GetSurveyClaimStatus());
    }

    [Fact]
    public void Who_comes_after_the_early_access_can_still_say_what_he_thought_of_it()
    {
        using var player = new Newcomer();
        player.ComeIntoLobby();
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.MaintenancePopup, new MaintenanceProperty(static () => { }, AppInfoPopup.EarlyAccessEnd));
        player.See("TAKE SURVEY");
        player.Network.Instead = static call =>
        {
            // Set while the list is being fetched, so the address expected below can only come
            // from a value read after that call.
            if (call.Address.Contains("survey/list")) AppConfig.Servers.Api = "http://backend";
            return null;
        };
        // The notice comes before the login.
        UserSession.Instance.Session = null;
        player.Press("TAKE SURVEY");
        var opened = ((HeadlessHost)player.Game.Host).OpenedAddresses;
        Assert.True(player.Network.AdvanceUntil(() => opened.Count > 0), "No page opens.");
        Assert.StartsWith("http://backend/survey?", Assert.Single(opened));
    }

    [Fact]
    public void Who_has_no_name_yet_is_told_that_nobody_asks_him_anything()
    {
        using var player = new Newcomer();
        player.Press("CONTINUE");
        player.See("START PLAYING");
        player.Game.Enter();
        Tables.Get<Dictionary<string, string>>("remote-config")["early_window"] = "true";
        player.Press("START PLAYING");
        player.Press("TAKE SURVEY");
        player.See("THERE ARE NO QUESTIONS RIGHT NOW", 5);
    }

    /// <summary>
    /// With the id "a&amp;b", {0} becomes a%26b, so that the &amp; can't begin a new parameter. {1}
    /// and {2} become nothing, {{1}} becomes {1}, and {name} stays as it stands.
    /// </summary>
    [Theory]
    [InlineData("https://ask.example/page", "https://ask.example/page")]
    [InlineData("https://ask.example/?uid={0}&x={1}{2}", "https://ask.example/?uid=a%26b&x=")]
    [InlineData("https://ask.example/?q={{1}}&uid={0}", "https://ask.example/?q={1}&uid=a%26b")]
    [InlineData("https://ask.example/?q={name}", "https://ask.example/?q={name}")]
    public void The_page_with_the_questions_knows_who_comes(string pattern, string address) =>
        Assert.Equal(address, OwnSurveys.Fill(pattern, "a&b"));
}
