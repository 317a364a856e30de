/*
 * Plays the lucky wheel as a fresh Newcomer, who is created for each test and disposed after it. A
 * test brings him into the lobby, opens the wheel by its window name or its tile, presses buttons
 * by their words and waits for the words that should follow. The clock moves only through the
 * player's network and its waits, so a test can act while a spin is still turning or its answer is
 * on its way.
 */
using Api;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>The lucky wheel: what it turns for, and what it brings.</summary>
public sealed class WheelTests : IDisposable
{
    private readonly Newcomer player = new();

    public void Dispose() => player.Dispose();

    /// <summary>
    /// Enters the player's game before looking for the wheel, and counts 0 while there is no wheel,
    /// so it can be polled before the window is built.
    /// </summary>
    private int Slices
    {
        get
        {
            player.Game.Enter();
            return Game.First<PrizeWheel>()?.Count ?? 0;
        }
    }

    [Fact]
    public void Spins_that_friends_have_brought_wait_at_the_wheel()
    {
        player.ComeIntoLobby();
        // Set on the backend before the wheel opens, since the window is to show 3 from the start.
        player.Network.Backend.Do(UserSession.Instance.UserId, static call => call.Player.CloudData.TotalSpinCount = 3);
        Doors.Open(UIController.UIWindowName.UISpinWheel);
        player.See("3 SPINS LEFT");
        for (var left = 2; left >= 0; left--)
        {
            player.Press("spin");
            player.See("YOU WON!");
            player.Network.Advance(2);
            // Money has flown to its counter; everything else is looked at.
            if (UIFrame.Instance!.GetCurrentWindow() is GameRewardWindow) player.Collect();
            // Only 1 takes the singular: the labels run 2 SPINS, 1 SPIN, 0 SPINS.
            player.See(left == 1 ? "1 SPIN LEFT" : $"{left} SPINS LEFT");
        }
        player.Press("spin");
        player.See("INVITE FRIENDS TO EARN SPINS", 3);
    }

    [Fact]
    public void The_wheel_stands_in_the_lobby_as_long_as_a_spin_waits()
    {
        player.ComeIntoLobby();
        player.Press("lucky wheel");
        player.See("1 SPIN LEFT");
        player.Press("spin");
        player.See("YOU WON!");
        player.Network.Advance(2);
        if (UIFrame.Instance!.GetCurrentWindow() is GameRewardWindow) player.Collect();
        player.See("0 SPINS LEFT");
        player.Press("back");
        player.See("PLAY");
        player.Network.Advance(1);
        // A tile that still exists but is inactive passes.
        Assert.DoesNotContain(Game.All<Tile>(), static tile => tile is { Name: "lucky wheel", IsActive: true });
    }

    [Fact]
    public void What_arrives_late_over_a_turning_wheel_leaves_its_prize_to_be_seen()
    {
        player.ComeIntoLobby();
        Doors.Open(UIController.UIWindowName.UISpinWheel);
        player.Press("spin");
        player.Network.Advance(1);
        player.Game.Enter();
        Message.Publish(new LateGains([new Gain(RewardType.coins, "", 5), new Gain(RewardType.gems, "", 2)]));
        player.Press("COLLECT");
        player.See("YOU WON!", 12);
    }

    [Fact]
    public void Whoever_leaves_before_the_wheel_turns_sees_his_prize_in_the_lobby()
    {
        player.ComeIntoLobby();
        Doors.Open(UIController.UIWindowName.UISpinWheel);
        player.See("spin");
        player.Network.Advance(1);
        // The answer now takes a second, so the press on back comes before the prize is known.
        player.Network.Delay = 1;
        player.Press("spin");
        player.Game.Press("back");
        player.See("IT HAS ARRIVED", 10);
        player.Collect();
        player.See("PLAY");
    }

    [Fact]
    public void Whoever_comes_back_to_the_wheel_finds_the_prizes_of_today()
    {
        player.ComeIntoLobby();
        Doors.Open(UIController.UIWindowName.UISpinWheel);
        // More than 3 slices must stand here first; otherwise the 3 awaited at the end could be
        // the old ones.
        Assert.True(player.Network.AdvanceUntil(() => Slices > 3));
        player.Press("back");
        player.See("PLAY");
        var prizes = new SpinWheelDataReply
        {
            SpinWheel = new SpinWheelData { SpinWheelRewards1 = { Enumerable.Range(1, 3)
                .Select(static gems => new SpinWheelRewards { Id = "0", Type = "gems", Unit = gems }) } },
        };
        player.Network.Instead = call => call.Address.Contains(Routes.GetSpinWheelData.Path) ? new HttpAnswer(200, Json.Write(prizes)) : null;
        Doors.Open(UIController.UIWindowName.UISpinWheel);
        Assert.True(player.Network.AdvanceUntil(() => Slices == 3));
    }
}
