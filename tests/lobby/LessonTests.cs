using Quorvale.Engine;
using Quorvale.Tests.Network;

namespace Quorvale.Tests;

/// <summary>The first match of a new player: he only does what his coach says, and has learnt everything in the end.</summary>
public sealed class LessonTests : IDisposable
{
    private readonly Newcomer player = new(new SimulatedNetwork(teaches: true));

    public void Dispose() => player.Dispose();

    private void MeetCoach()
    {
        player.Press("CONTINUE");
        player.Press("PLAY AS GUEST");
        player.Press("NEW HERE");
        player.Press("CONFIRM");
        player.See("tap to continue");
    }

    private bool IsInLobby => player.Sees("PLAY");

    [Theory]
    [InlineData(0)]
    [InlineData(6)]
    public void Whoever_follows_the_coach_has_batted_and_bowled_in_the_end(int clumsiness)
    {
        MeetCoach();
        var coins = UserSession.Instance.Coins;
        var pupil = new Pupil(player) { Clumsiness = clumsiness };
        while (!IsInLobby)
        {
            Assert.True(Time.Now < 600, $"The lesson never ends: {string.Join(" | ", pupil.Heard.TakeLast(6))}");
            pupil.GoOn();
        }
        Assert.Equal((5, coins, 0), (UserSession.Instance.FtueProgress, UserSession.Instance.Coins, UserSession.Instance.MatchPlayed));
        foreach (var lesson in new[] { "WELCOME", "PRESS & HOLD", "red dot", "timing", "AIM", "LOFT", "score 12 runs", "how to bowl", "PITCH MARKER", "PULL & RELEASE", "completed" })
            Assert.Contains(pupil.Heard, line => line.Contains(lesson));
        Assert.Empty(player.Complaints);
    }

    [Fact]
    public void The_name_that_he_gives_his_squad_stands_on_the_board_at_once()
    {
        MeetCoach();
        var pupil = new Pupil(player);
        while (!player.Sees("save squad name")) pupil.GoOn();
        Game.All<TextInput>().First(static input => input.IsActive).Text = "wild_comets";
        player.Press("save squad name");
        player.See("tap to continue");
        player.See("WILD_COMETS", 5);
        Assert.Equal("wild_comets", UserSession.Instance.Username);
    }

    [Fact]
    public void In_the_match_at_the_end_his_ability_is_ready_once()
    {
        MeetCoach();
        var pupil = new Pupil(player) { WaitsForAbility = true };
        while (pupil.WaitsForAbility)
        {
            Assert.True(Time.Now < 600 && !IsInLobby, $"Nobody offers an ability: {string.Join(" | ", pupil.Heard.TakeLast(6))}");
            pupil.GoOn();
        }
        while (!pupil.Heard[^1].Contains("how to bowl"))
        {
            Assert.True(Time.Now < 700, $"The match hangs: {string.Join(" | ", pupil.Heard.TakeLast(6))}");
            pupil.GoOn();
        }
        Assert.Empty(player.Complaints);
    }

    [Fact]
    public void Whoever_knows_it_all_is_let_go_and_not_asked_again()
    {
        MeetCoach();
        player.Press("SKIP TRAINING");
        player.See("PLAY");
        player.Network.Advance(1);
        player.Restart();
        player.See("PLAY");
        Assert.Equal(5, UserSession.Instance.FtueProgress);

        // One way only leads on from here.
        player.See("coach");
        Assert.Throws<InvalidOperationException>(() => player.Press("MISSIONS"));
        player.Press("PLAY");
        player.Press("back");
        player.See("MISSIONS");
        Assert.False(player.Sees("coach"));
        Assert.Equal(6, UserSession.Instance.FtueProgress);
    }
}
