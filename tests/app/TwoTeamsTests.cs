using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class TwoTeamsTests
{
    [Fact]
    public void A_password_lets_another_team_play_here_and_takes_nobodys_place()
    {
        using var kings = new Newcomer();
        kings.ComeIntoLobby();
        var theirs = UserSession.Instance.UserId;
        var linked = ONDEXManager.Instance.LinkAccount("kings", "googly googly");
        Assert.True(kings.Network.AdvanceUntil(() => linked.IsCompleted) && linked.Result);

        var guest = new Newcomer(kings.Network, seed: 2);
        guest.ComeIntoLobby();
        var mine = UserSession.Instance.UserId;
        Assert.NotEqual(theirs, mine);
        var begins = 0;
        AppService.Instance.RestartRequested += () => begins++;
        OpenAccount();
        guest.Press("I HAVE ONE");
        guest.Game.Type("Name or e-mail", "Kings");
        Give("wrong wrong");
        guest.See("NAME OR PASSWORD IS WRONG");
        Assert.Equal((0, mine), (begins, UserSession.Instance.UserId));
        Give("googly googly");
        Assert.True(guest.Network.AdvanceUntil(() => begins > 0, 10));

        guest.Restart();
        guest.See("PLAY");
        Assert.Equal(theirs, UserSession.Instance.UserId);
        OpenAccount();
        guest.Press("LOG OUT");
        guest.See("LOG OUT?");
        guest.Press("YES");
        guest.Restart();
        guest.Press("PLAY AS GUEST");
        guest.See("PLAY");
        Assert.Equal(mine, UserSession.Instance.UserId);

        void OpenAccount()
        {
            guest.Press("menu");
            guest.Press("ACCOUNT");
        }

        void Give(string word)
        {
            guest.See("CHANGE TEAMS");
            guest.Game.Type("Password", word);
            guest.Game.Press("give password");
        }
    }
}
