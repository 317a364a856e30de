/*
 * Presents the prize for last week's place and lets the player claim it. The constructor builds an
 * empty, hidden page, and SetRewardView fills it and can be called again, since it clears the old
 * tiles and confetti. A press on the button runs RewardClaimed, which asks the server-side claim
 * through the session and then either lets the gains fly home or opens the showcase. The button's
 * enabled state doubles as the sign that a claim is under way.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>What last week's place has won. It waits until the player takes it.</summary>
public sealed class LeagueSystemRewardController : Widget
{
    private readonly LeagueLogoController leagueLogoController;
    private readonly Label medal, leagueText, rankText;
    private readonly Row rewards;
    private readonly Button claimButton;
    private readonly Action claimed;

    /// <summary>Whose week it was: the first of his batters, and the last of his bowlers.</summary>
    private readonly BaseCharacterLoader batter, bowler;

    private Confetti? paper;

    /// <param name="claimed">The prize is his: before it is celebrated.</param>
    public LeagueSystemRewardController(SceneObject parent, Action claimed) : base(parent, "prize")
    {
        this.claimed = claimed;
        Place = LeaguePage.Centred;
        batter = new BaseCharacterLoader(this) { Place = Place.Bottom(-40, 600, 680, -620), TakesInput = false };
        bowler = new BaseCharacterLoader(this) { Place = Place.Bottom(-40, 600, 680, 620), TakesInput = false };
        leagueLogoController = new LeagueLogoController(this, 300) { Place = Place.Top(110) };
        medal = new Label(this, "", Style.Hero, Colour.White) { Place = Place.Top(330, x: 190), Outline = 8, TextSize = 90 };
        leagueText = new Label(this, "", Style.Title, Colour.White) { Place = Place.Top(430), Outline = 6, Drop = 5 };
        rankText = new Label(this, "", Style.Label, Colour.White) { Place = Place.Top(512, 1400, 50), Outline = 5 };
        rewards = new Row(this) { Place = Place.Top(600), Gap = 20 };
        claimButton = new Button(this, "CLAIM", () => _ = RewardClaimed(), Role.Gain) { Place = Place.Bottom(20), Style = Style.Title, Name = "claim" };
        // Starts hidden, and SetRewardView doesn't change that: the owner has to switch it on.
        SetActive(false);
    }

    /// <summary>An answer is on its way.</summary>
    public bool IsClaiming => !claimButton.IsEnabled;

    /// <summary>The words tell what is over; the badge is the one that the player wears from now on.</summary>
    public void SetRewardView(RewardDataLeagueAndLeaderboard reward, Leagues currentLeague, Division currentDivision,
        Leagues lastLeague, Division lastDivision, int lastRank)
    {
        leagueLogoController.SetLeagueLogo(currentLeague, currentDivision);
        var squad = UserSession.Instance.Squad;
        // A squad of one puts the same player on both sides, and where no character is found the
        // stage isn't loaded. A place among the first ten adds an effect once the figure has
        // loaded.
        foreach (var (stage, id) in new[] { (batter, squad.FirstOrDefault()), (bowler, squad.LastOrDefault()) })
            if (DataContainer.Instance.allCharactersDataHolderObj.GetCharacterById(id ?? "") is { } legend)
                stage.LoadCharacter(legend, then: lastRank <= 10 ? stage.PlayUpgradeVfx : null);
        // Just the first three places get the large medal; for others an empty text clears what an
        // earlier call may have left.
        medal.Text = lastRank <= 3 ? $"{{medal}} {lastRank}" : "";
        leagueText.Text = $"LAST WEEK: {LeagueNames.Title(lastLeague, lastDivision)}";
        rankText.Text = $"YOU PLACED {lastRank}{LeagueNames.Ending(lastRank)} ON THE DIVISION LEADERBOARD";
        while (rewards.Children.Count > 0) rewards.Children[^1].Destroy();
        // An amount of zero gets no tile, so the row holds nothing but what was won.
        if (reward.coins > 0) new RewardTile(rewards, ExtraUtils.GetCoinRewardIcon(reward.coins), Numbers.Grouped(reward.coins), Role.Mango);
        if (reward.gems > 0) new RewardTile(rewards, ExtraUtils.GetGemRewardIcon(reward.gems), Numbers.Grouped(reward.gems), Role.Mint);
        // A kit needs both its picture and its name; with one missing it is left out.
        if (reward is { chestIcon: not "", chestName: not "" })
            new RewardPicture(rewards, reward.chestIcon, reward.chestName, RewardPicture.ToneOfKit(reward.chestIcon));
        foreach (var tile in rewards.Children) ((Widget)tile).Punch(1.2f, 0.5f);
        // An earlier claim may have left the button off.
        claimButton.IsEnabled = true;
        // Removes the confetti of an earlier call, so that two never fall at once and a lower
        // place gets none.
        paper.OrNull()?.Destroy();
        paper = lastRank <= 3 ? new Confetti(this, 160) : null;
    }

    /// <summary>Without an answer the player may try again, or come back another time.</summary>
    private async Task RewardClaimed()
    {
        // Off before the wait begins, so a second press can't send a second claim.
        claimButton.IsEnabled = false;
        var gains = await UserSession.Instance.Claims.ClaimLeagueReward();
        // The page may have been destroyed during the wait, and its controls must not be touched
        // then.
        if (IsDestroyed) return;
        // If the tiles can fly, FlyHome is given the callback and nothing is left to do here.
        if (gains != null && Showcase.FlyHome(gains, rewards, claimed)) return;
        // Reached when no answer came or when nothing could fly; in the first case the player can
        // press again.
        claimButton.IsEnabled = true;
        if (gains == null) return;
        // Called before the showcase opens, so the owner knows of the prize before it is
        // celebrated.
        claimed();
        Showcase.Open(gains);
    }
}
