using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>The same team is played at another device, and somebody there was faster: the player reads why he gets nothing.</summary>
public sealed class RefusalTests : IDisposable
{
    private readonly Newcomer player = new();

    public void Dispose() => player.Dispose();

    private static ApiService Api => NetworkService.ApiService;
    private static UserSession Me => UserSession.Instance;

    /// <summary>This device hears nothing of it.</summary>
    private void Elsewhere(Task what) => Assert.True(player.Network.AdvanceUntil(() => what.IsCompleted));

    [Fact]
    public void A_gift_that_was_taken_already_comes_tomorrow()
    {
        player.ComeIntoLobby();
        Doors.Open(UIController.UIWindowName.DailyRewardsWindow);
        Elsewhere(Api.ClaimDailyRewardsAsync(null));
        player.Press("claim day");
        player.See("COME BACK TOMORROW", 3);
    }

    [Fact]
    public void A_legend_of_an_event_that_cannot_be_paid_any_more_is_let_go()
    {
        player.ComeIntoLobby();
        Elsewhere(Api.UpdateCheatAsync([], Me.Gems, Me.Coins, Me.AcademyLevel, 500, 0));
        Elsewhere(Me.Refresh());
        Doors.Open(UIController.UIWindowName.EventModeSelectionWindow);
        player.Press("enter event");
        player.Press("event squad");
        player.Network.Advance(2);
        player.Press($"offer {EventSquad.Instance.EventPlayerPurchaseFinalList[0].Legend.mCharacterName}");
        Elsewhere(Api.UpdateCheatAsync([], 1, Me.Coins, Me.AcademyLevel, 500, 0));
        player.Press("buy legend");
        player.See("NOT ENOUGH GEMS", 3);
        Assert.False(player.Sees("buy legend"));
    }
}
