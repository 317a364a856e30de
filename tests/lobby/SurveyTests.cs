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
        player.Network.Instead = call => call.Address.Contains("survey/answer") ? new HttpAnswer(500, "{}") : null;
        player.Press("Yes");
        player.See("PLEASE TRY AGAIN", 60);
        player.Network.Instead = null;
        player.Press("Yes");
        player.See("You have completed your survey.");
        Assert.NotEmpty(UserSession.Instance.GetSurveyClaimStatus());
    }
}
