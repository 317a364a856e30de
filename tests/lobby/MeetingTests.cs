using Quorvale.Engine;
using Quorvale.Tests.Network;

namespace Quorvale.Tests;

/// <summary>Two players who press PLAY at about the same time.</summary>
public sealed class MeetingTests : IDisposable
{
    private readonly SimulatedNetwork network = new();
    private readonly Newcomer one, two;

    public MeetingTests() => (one, two) = (new Newcomer(network, 1), new Newcomer(network, 2));

    public void Dispose()
    {
        Log.Listener = null;
        network.Dispose();
    }

    private static T In<T>(Newcomer player, Func<T> look)
    {
        player.Game.Enter();
        return look();
    }

    private void GoToTours()
    {
        foreach (var player in new[] { one, two })
        {
            player.ComeIntoLobby();
            In(player, static () =>
            {
                DataContainer.Instance.getGameConfigDataReply!.Config.RealPlayerAllowFromMatchNo = 4;
                return UserSession.Instance.MatchPlayed = 12;
            });
            player.Press("PLAY");
        }
    }

    [Fact]
    public void The_winner_of_the_toss_chooses_and_both_keep_to_it()
    {
        GoToTours();
        one.Press("play tour");
        two.Press("play tour");
        Assert.True(network.AdvanceUntil(() => one.Sees("YOU WON THE TOSS") || two.Sees("YOU WON THE TOSS"), 120));
        var (winner, other) = one.Sees("YOU WON THE TOSS") ? (one, two) : (two, one);
        winner.Press("BOWL");
        Assert.True(network.AdvanceUntil(() => In(one, static () => PhysicsSceneManager.Instance != null) && In(two, static () => PhysicsSceneManager.Instance != null), 60));
        Assert.True(In(winner, static () => PhysicsSceneManager.Instance!.IsBowling));
        Assert.True(In(other, static () => PhysicsSceneManager.Instance!.IsBatting));
    }

    [Fact]
    public void They_meet_play_and_divide_the_pot()
    {
        GoToTours();
        var before = In(one, static () => UserSession.Instance.Coins);
        one.Press("play tour");
        two.Press("play tour");
        one.See("MATCH FOUND");
        var rival = In(one, static () => UserSession.Instance.OpponentUser!.Id);
        Assert.Equal(In(two, static () => UserSession.Instance.UserId), rival);
        one.PlayMatch(Skill.Of("good"));
        two.PlayMatch(Skill.Of("fair"));
        one.See("EXIT TO LOBBY", 900);
        two.See("EXIT TO LOBBY", 60);

        var (first, second) = (In(one, Score), In(two, Score));
        Assert.Equal((first.OurRuns, first.TheirRuns), (second.TheirRuns, second.OurRuns));
        Assert.False(first.Won && second.Won);
        Assert.Equal(2 * before, In(one, static () => UserSession.Instance.Coins) + In(two, static () => UserSession.Instance.Coins));
        Assert.True(network.AdvanceUntil(() => In(one, static () => UIFrame.Instance!.IsPanelOpen(nameof(MissionToastMsgPanel))), 10), "The match brings the missions forward.");

        static FinalScore Score() => Game.Current.Find<MatchFlow>()!.Result!;
    }

    [Fact]
    public void Whoever_stays_wins()
    {
        GoToTours();
        one.Press("play tour");
        two.Press("play tour");
        one.Press("leave");
        one.Press("YES");
        one.See("YOU LOSE!");
        two.See("YOU WIN!", 60);
        Assert.True(two.Sees("THEY LEFT THE FIELD"));
    }

    [Fact]
    public void Whoever_finds_nobody_meets_the_computer()
    {
        GoToTours();
        one.Press("play tour");
        one.See("MATCH FOUND");
        Assert.False(In(one, static () => MatchManager.Instance.Opponent!.IsPlayer));
    }
}
