/*
 * Plays practice matches from the lobby or the tour window and checks that the choices made there
 * reach the match. One test plays twice with the same plan and compares coins, trophies and
 * matches played before and after. The others look at what outlives a restart and at practice
 * without a connection.
 */
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>Practice against the computer: what, where and for how many runs is the player's choice, and it costs nothing.</summary>
public sealed class PracticeTests : IDisposable
{
    private readonly Newcomer player = new();

    public void Dispose() => player.Dispose();

    [Theory]
    [InlineData("BATTING", "OUTDOORS", StadiumName.Outdoor_Mumbai)]
    [InlineData("BOWLING", "INDOORS", StadiumName.Indoor_Kolkata)]
    public void One_practises_what_one_likes_and_once_more(string what, string where, StadiumName ground)
    {
        player.ComeIntoLobby();
        // Taken before the first match, so that the comparison at the end covers both rounds.
        var before = (UserSession.Instance.Coins, UserSession.Instance.Trophy, UserSession.Instance.MatchPlayed);
        player.Press("PLAY");
        player.See("PRACTICE");
        player.Network.Advance(1);
        player.Game.Press(player.Game.See("PRACTICE"));
        player.Press(what);
        player.Press(where);
        // The target is counted down along with the presses. From 20 in steps of 5, say, it would
        // take three presses to reach 5, the target that the match has to show below.
        for (var target = PracticePlan.UsualTarget; target > 5; target -= PracticePlan.Step) player.Press("target before");
        // One step takes the outdoor choice to the ground that the case expects; indoors the
        // ground offered first is the right one.
        if (where == "OUTDOORS") player.Press("ground after");
        player.Press("PRACTISE");

        for (var round = 0; round < 2; round++)
        {
            player.PlayMatch(Skill.Of("good"));
            var match = PhysicsSceneManager.Instance!;
            // This is checked in both rounds, so AGAIN has to repeat side, ground and target
            // without being asked.
            Assert.Equal((what == "BOWLING", ground, 5), (match.IsBowling, match.Fixture.mCurrentStadiumName, match.Fixture.BotTarget));
            Assert.Equal(where == "OUTDOORS", Game.All<EnvironmentManager>().Any(static place => place is { IsGround: true, IsNight: true }));
            player.See($"YOUR {what} PRACTICE HAS ENDED", 500);
            // After the second match there is nothing to repeat, and the result stays open for the
            // way back to the lobby.
            if (round == 1) continue;
            // He calls it off, and wants it after all.
            player.Press("AGAIN");
            player.Press("no");
            player.Press("AGAIN");
        }
        player.Press("EXIT TO LOBBY");
        player.See("MISSIONS");
        Assert.Equal(before, (UserSession.Instance.Coins, UserSession.Instance.Trophy, UserSession.Instance.MatchPlayed));
        // A missing sound card is the one complaint allowed, since it depends on the machine that
        // runs the tests.
        Assert.DoesNotContain(player.Complaints, static text => !text.Contains("sound card"));
    }

    [Fact]
    public void Who_chooses_another_way_to_bat_finds_it_again_beside_the_one_to_bowl()
    {
        player.ComeIntoLobby();
        Doors.Open(UIController.UIWindowName.TourWindow, new TourWindowProperties { LeadsToPractice = true });
        // The window opens on batting, so this choice belongs to batting; the next one is made
        // after the change to bowling.
        player.Press("way KEYS");
        player.Press("BOWLING");
        player.Press("way COLUMN");
        player.Restart();
        player.See("PLAY");
        Doors.Open(UIController.UIWindowName.TourWindow, new TourWindowProperties { LeadsToPractice = true });
        // BOWLING is not pressed again after the restart, so the window has to come back with that
        // side and its third way.
        player.See(OlderWays.Bowling[2].Does + " You play your matches this way, too.");
        Assert.Equal((2, 2), (OlderWays.BattingChoice, OlderWays.BowlingChoice));
    }

    [Fact]
    public void Whoever_has_no_line_practises_all_the_same()
    {
        player.ComeIntoLobby();
        Doors.Open(UIController.UIWindowName.TourWindow, new TourWindowProperties { LeadsToPractice = true });
        player.See("PRACTISE");
        player.Network.Cut(player.Game, 600);
        // The game takes a while to notice the cut. Going on earlier would test practice with a
        // line that still counts as connected.
        Assert.True(player.Network.AdvanceUntil(static () => !InternetChecker.connected, 20));
        player.Press("INDOORS");
        player.Press("PRACTISE");
        player.PlayMatch(Skill.Of("good"));
        Assert.Equal(StadiumName.Indoor_Kolkata, PhysicsSceneManager.Instance!.Fixture.mCurrentStadiumName);
        player.See("YOUR BATTING PRACTICE HAS ENDED", 500);
    }
}
