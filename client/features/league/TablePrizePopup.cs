/*
 * Shows where the player ended in the closed table and lets him take what that place brings. The
 * popup is built once and hidden; Open fills it for one record and notes in hasPrize whether there
 * is a reward. Claim reads that flag: without a prize it only closes, with one it asks for the
 * gains and hands them to the Showcase.
 */
using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The table of trophies has ended: the player's place, and what it brings.</summary>
public sealed class TablePrizePopup : Widget
{
    private readonly PopupFrame frame;
    private readonly Label place;
    private readonly Row rewards;
    private readonly Button claim;
    private bool hasPrize;

    public TablePrizePopup(SceneObject? parent) : base(parent, "table prize")
    {
        Place = Place.Fill();
        new Veil(this);
        frame = new PopupFrame(this, "THE TABLE IS CLOSED", 1000, 720, () => SetActive(false));
        _ = PopupHead.With(frame, Role.Leaf, "podium", 290);
        place = new Label(frame, "", Style.Heading) { Place = Place.Top(320, 880, 54) };
        rewards = new Row(frame) { Place = Place.Top(392), Gap = 20 };
        claim = new Button(frame, "CLAIM", () => _ = Claim(), Role.Gain) { Place = Place.Bottom(30), Name = "claim table prize" };
        SetActive(false);
    }

    public void Open(LeaderboardRecord end)
    {
        place.Text = $"PLACE {end.Rank} OF ALL PLAYERS, WITH {Numbers.Grouped((long)end.Score)} {{cup}}";
        // Tiles of an earlier opening go first; the walk is over a copy, as destroying a tile may
        // change Children.
        foreach (var tile in rewards.Children.ToArray()) tile.Destroy();
        // Rewards are keyed by the place as text, such as "3". No leaderboard, or no entry for the
        // place, gives null and so the CONTINUE button.
        var prize = DataContainer.Instance.leaderboardConfigHolder.GetCurrentLeaderboard?.RankRewards.GetValueOrDefault($"{end.Rank}");
        foreach (var reward in prize?.Rewards ?? []) RewardLook.Of(reward.Type, reward.Id, reward.Unit, reward.DisplayName).TileIn(rewards);
        if (prize == null) new Label(rewards, "A new table starts now. Climb higher!", Style.Body, Colour.Quiet);
        (claim.Text, claim.Role, hasPrize, claim.IsEnabled) = prize == null ? ("CONTINUE", Role.Primary, false, true) : ("CLAIM", Role.Gain, true, true);
        SetActive(true);
        MoveToFront();
        frame.Punch(1.08f, 0.3f);
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.PopupOpen);
    }

    /// <summary>The line was cut when he claimed, and his prize has come by itself.</summary>
    public async Task LeaveWhatHasCome()
    {
        // The server is asked only while a prize is on show and no claim is running, which the
        // enabled button tells.
        if (ActiveSelf && hasPrize && claim.IsEnabled && !await LeagueApiFetch.HasTablePrize() && !IsDestroyed) SetActive(false);
    }

    private async Task Claim()
    {
        if (!hasPrize)
        {
            SetActive(false);
            return;
        }
        claim.IsEnabled = false;
        var gains = await UserSession.Instance.Claims.OnLbRewardClaim(DataContainer.Instance.leaderboardConfigHolder.GetCurrentLeaderboard!.LeaderboardId);
        if (IsDestroyed) return;
        claim.IsEnabled = true;
        // Without gains the popup stays open, its button enabled again for another try.
        if (gains == null) return;
        SetActive(false);
        Showcase.Open(gains);
    }
}
