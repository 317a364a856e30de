/*
 * Runs the screen of the seven daily gifts: it builds a card for each day, fills the cards from
 * the player's record and takes the claim. LoadRewards sets all cards at once; it runs on opening,
 * after a successful claim, and when OnUpdate sees that the record has changed. In between,
 * OnUpdate only rewrites the countdown. The fields waits, shown and shownSecond hold what was last
 * drawn, so that an update with nothing new ends early.
 */
using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>A gift for each day of a week.</summary>
public sealed class DailyRewardsWindow : AWindowController
{
    private const int Days = 7;

    /// <summary>Days are counted by gifts: nobody has to come.</summary>
    private const string NoHurry = "NO RUSH: YOUR GIFT WAITS FOR YOU";

    private readonly DailyRewardCard[] cards = new DailyRewardCard[Days];
    private Label hint = null!;
    private bool isClaiming, waits;
    private List<DailyReward> shown = [];
    private int shownSecond = -1;

    private static List<DailyReward> Rewards => DataContainer.Instance.dailyRewardHolder.DailRewardList;

    protected override void Build()
    {
        new Room(Root, Role.Mango);
        new Cheer(Root, "DAILY GIFTS", 108) { Place = Place.Top(116) };
        var row = new Row(Root) { Place = Place.Centre(0, -92), Gap = 16 };
        for (var i = 0; i < Days; i++) cards[i] = new DailyRewardCard(row, i + 1, () => _ = OnClaimCard());
        hint = new Label(Root, NoHurry, Style.Label, Colour.White) { Place = Place.Bottom(34), Outline = 5 };
    }

    protected override void OnPropertiesSet()
    {
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.HudPanel, HudPanelProperties.ForWindow);
        LoadRewards();
    }

    protected override void OnUpdate()
    {
        // The lists are compared by reference: a new list object causes a reload, a change inside
        // the old one does not.
        if (waits != TimeUtils.DailyRewardHasClaim() || shown != Rewards) LoadRewards();
        var left = TimeUtils.GetDailyRewardTimeRemaining();
        if ((int)Math.Ceiling(left.TotalSeconds) == shownSecond) return;
        shownSecond = (int)Math.Ceiling(left.TotalSeconds);
        // Days 0 to 6 put the countdown on that card; at 7 no card is left, so the hint carries
        // it. At zero shownSecond keeps the refresh from being planned again on each update.
        if (TimeUtils.GetCurrentDay() is < Days and var next) cards[next].Wait = left > TimeSpan.Zero ? ClockText.OfDay(left) : "";
        else if (left > TimeSpan.Zero) hint.Text = $"SEVEN NEW GIFTS IN {ClockText.OfDay(left)}";
        // The new week begins in his record.
        else this.After(2, static () => _ = UserSession.Instance.Refresh());
    }

    private void LoadRewards()
    {
        var day = TimeUtils.GetCurrentDay();
        (waits, shown) = (TimeUtils.DailyRewardHasClaim(), Rewards);
        // A high window has room for higher cards.
        var more = Math.Clamp(Root.Height - Theme.Current.Canvas.Height, 0, 280);
        for (var i = 0; i < Days; i++)
            cards[i].SetRewardType([.. DataContainer.Instance.dailyRewardHolder.OfDay(i + 1)?.RewardItem ?? []], isClaimed: i < day,
                isNext: waits && i == day, isStar: i == day, more, day < Days);
        hint.Text = NoHurry;
        // SetRewardType has just emptied each card's Wait. Without this reset the countdown would
        // stay blank until the second changes.
        shownSecond = -1;
    }

    private async Task OnClaimCard()
    {
        if (isClaiming) return;
        isClaiming = true;
        // Both are read before the await, because a successful claim can move the current day and
        // the next gift on.
        var (card, gift) = (cards[TimeUtils.GetCurrentDay()], DataContainer.Instance.dailyRewardHolder.Next);
        card.MayClaim = false;
        var gains = await UserSession.Instance.Claims.ClaimDailyRewardsFromApi(Trouble.Or("PLEASE TRY AGAIN AFTER SOMETIME"));
        isClaiming = false;
        // The window may have been closed during the await; its cards must not be touched then.
        if (IsDestroyed) return;
        if (gains == null)
        {
            card.MayClaim = true;
            return;
        }
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.DailyRewardClaim);
        LoadRewards();
        DailyRewardHolder.Remind();
        _ = UserSession.Instance.Refresh();
        _ = MissionStateManager.Instance.CheckForMissionUpdate();
        Showcase.Open(Gain.InKit(gift?.RewardType, gift?.RewardItem, gains));
    }
}
