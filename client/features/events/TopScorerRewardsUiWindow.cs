/*
 * Shows how the last ended event went for the player, in two views that share one window: a
 * greeting with his place and prize, and the final table. Opening it fetches the leaderboard; if
 * the prize is already claimed the table comes at once, otherwise the greeting comes first and its
 * button leads on to the table. Properties set again while the window is up fetch no leaderboard,
 * but only check whether the prize has been claimed meanwhile.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>How the last event has ended: the player's place, his prize, and the final table with his matches.</summary>
public sealed class TopScorerRewardsUiWindow : AWindowController
{
    private Widget greeting = null!;
    private Label place = null!, number = null!;
    private Icon medal = null!;
    private Row rewards = null!;
    private Button claim = null!;
    private LeaderboardTopScorerAndMatchResult leaderboardTopScorerAndMatchResult = null!;
    private Cheer? cheer;
    private Confetti? paper;
    private bool isShown;

    private static EventAPIFetch Event => EventAPIFetch.Instance;

    protected override void Build()
    {
        new Room(Root, Role.Cherry);
        greeting = new Widget(Root, "greeting") { Place = Place.Centre(0, 0, 1600, 1000) };
        medal = new Icon(greeting, "medal", 300) { Place = Place.Top(170) };
        number = new Label(greeting, "", Style.Hero, Colour.White) { Place = Place.Top(350), Outline = 9, TextSize = 110 };
        place = new Label(greeting, "", Style.Heading, Colour.White) { Place = Place.Top(520, 1400, 56), Outline = 5 };
        rewards = new Row(greeting) { Place = Place.Top(620), Gap = 24 };
        claim = new Button(greeting, "CLAIM", () => _ = RewardClaimed(), Role.Gain)
        {
            Place = Place.Bottom(20), Style = Style.Title, Name = "claim event prize",
        };

        // Closing the table closes the whole window: there is no way back to the greeting.
        leaderboardTopScorerAndMatchResult = new LeaderboardTopScorerAndMatchResult(Root, UI_Close) { Place = LeaguePage.WithoutStrip };
    }

    protected override void OnPropertiesSet()
    {
        if (isShown)
        {
            _ = LeaveWhatHasCome();
            return;
        }
        isShown = true;
        UIFrame.Instance!.HidePanel(UIController.UIPanelName.HudPanel);
        // Both views stay hidden until Read knows which one is due, so nothing from an earlier
        // showing appears during the wait.
        greeting.SetActive(false);
        leaderboardTopScorerAndMatchResult.SetActive(false);
        _ = Read();
    }

    protected override void WhileHiding() => isShown = false;

    private async Task Read()
    {
        GenericLoadingPanel.Instance.ShowLoading();
        // Without an ended event nothing is fetched, and null takes the same way out below as a
        // fetch that brings null.
        var final = Event.LastEndedEvent is { } last ? await Event.FetchEventLeaderboard(last) : null;
        GenericLoadingPanel.Instance.HideLoading();
        if (HasTurnedAway) return;
        if (final == null)
        {
            Trouble.Tell();
            UI_Close();
            return;
        }
        leaderboardTopScorerAndMatchResult.SetData(final.Rows);
        if (Event.GetRewardClaimStatus == EventRewardStatus.RewardClaimed) ShowBoard();
        else Greet(final.Rank);
    }

    private void Greet(int rank)
    {
        greeting.SetActive(true);
        // Only an exact match of rank counts as a prize. Null then decides the rest: rank 7
        // without a prize gets the bat, HARD LUCK and CONTINUE, with a prize the laurel and CLAIM;
        // rank 3 has the medal either way.
        var prize = EventAPIFetch.PrizesOf(Event.LastEndedEvent, Event.LastEntry?.TourId ?? "1").FirstOrDefault(each => each.Rank == rank);
        // Greet can run again on the same widgets, so what an earlier run added goes first.
        cheer.OrNull()?.Destroy();
        paper.OrNull()?.Destroy();
        cheer = new Cheer(greeting, prize != null ? "CONGRATULATIONS!" : "HARD LUCK!", 110) { Place = Place.Top(20) };
        cheer.Jump();
        (medal.Pin, number.Text) = (rank <= 3 ? "medal" : prize != null ? "laurel" : "bat", $"{rank}");
        place.Text = $"YOU PLACED {rank}{LeagueNames.Ending(rank)} ON THE LEADERBOARD!";
        foreach (var tile in rewards.Children.ToArray()) tile.Destroy();
        if (prize is { Coins: > 0 }) new RewardTile(rewards, ExtraUtils.GetCoinRewardIcon(prize.Coins), Numbers.Grouped(prize.Coins), Role.Mango);
        if (prize is { Gems: > 0 }) new RewardTile(rewards, ExtraUtils.GetGemRewardIcon(prize.Gems), Numbers.Grouped(prize.Gems), Role.Mint);
        if (prize?.Chest is { AssetUrl: { Length: > 0 } picture } kit) new RewardPicture(rewards, picture, kit.Name, RewardPicture.ToneOfKit(picture));
        (claim.Text, claim.Role, claim.IsEnabled) = prize != null ? ("CLAIM", Role.Gain, true) : ("CONTINUE", Role.Primary, true);
        if (prize == null) return;
        paper = new Confetti(greeting, 160);
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.EpicCharacterUnlock);
    }

    private async Task RewardClaimed()
    {
        // Disabled before the first await, so a second press can't start another claim.
        claim.IsEnabled = false;
        if (!Event.IsParticipatedInEventAndRewardNotClaimed)
        {
            _ = Event.GiveRewardsIfNotClaimed();
            ShowBoard();
            return;
        }
        var gains = await Event.ClaimEventReward();
        // FlyHome is handed ShowBoard to go on with; if it returns true, nothing more is done
        // here. Null gains skip it, and the button comes back for another try.
        if (IsDestroyed || gains != null && Showcase.FlyHome(gains, rewards, ShowBoard)) return;
        claim.IsEnabled = true;
        if (gains == null) return;
        ShowBoard();
        Showcase.Open(gains);
    }

    /// <summary>The line was cut when he claimed, and his prize has come by itself.</summary>
    private async Task LeaveWhatHasCome()
    {
        // The greeting is checked again after the fetch, since the player may have gone on to the
        // table meanwhile.
        if (greeting.ActiveSelf && await Event.FetchCurrentAndLastTopScorerEvents() && !HasTurnedAway && greeting.ActiveSelf
            && Event.GetRewardClaimStatus == EventRewardStatus.RewardClaimed)
            ShowBoard();
    }

    private void ShowBoard()
    {
        UIFrame.Instance!.HidePanel(UIController.UIPanelName.HudPanel);
        greeting.SetActive(false);
        leaderboardTopScorerAndMatchResult.Show();
    }
}
