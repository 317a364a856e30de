using Api;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A gift for each of the first seven days.</summary>
public sealed class DailyRewardsWindow : AWindowController
{
    private const int Days = 7;

    private readonly DayCard[] cards = new DayCard[Days];
    private Button claim = null!;
    private TimerPlate timer = null!;
    private bool isClaiming;
    private int shownSecond = -1;

    private static List<DailyReward> Rewards => DataContainer.Instance.dailyRewardHolder.DailRewardList;

    protected override void Build()
    {
        new Room(Root, Role.Mango);
        new Cheer(Root, "DAILY GIFTS", 120) { Place = Place.Top(130) };
        var row = new Row(Root) { Place = Place.Centre(0, -40), Gap = 20 };
        for (var i = 0; i < Days; i++) cards[i] = new DayCard(row, i + 1);
        claim = new Button(Root, "CLAIM", () => _ = Claim(), Role.Gain) { Place = Place.Bottom(70, 420, 130), Style = Style.Title, Name = "claim day" };
        new Shine(claim);
        timer = new TimerPlate(Root) { Place = Place.Bottom(110) };
    }

    protected override void OnPropertiesSet()
    {
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.HudPanel, HudPanelProperties.ForWindow);
        Fill();
    }

    protected override void OnUpdate()
    {
        var left = TimeUtils.GetDailyRewardTimeRemaining();
        if ((int)left.TotalSeconds == shownSecond) return;
        shownSecond = (int)left.TotalSeconds;
        timer.Text = ExtraUtils.GetTimerFormat(left);
        if (claim.ActiveSelf != TimeUtils.DailyRewardHasClaim()) Fill();
    }

    private void Fill()
    {
        var (day, waits) = (TimeUtils.GetCurrentDay(), TimeUtils.DailyRewardHasClaim());
        for (var i = 0; i < Days; i++) cards[i].Show(Rewards.ElementAtOrDefault(i)?.RewardItem.FirstOrDefault(), isClaimed: i < day, isNext: waits && i == day);
        claim.SetActive(waits);
        claim.IsEnabled = true;
        timer.SetActive(!waits && !TimeUtils.DailyRewardHasEnded());
    }

    private async Task Claim()
    {
        if (isClaiming) return;
        isClaiming = true;
        claim.IsEnabled = false;
        var gains = await UserSession.Instance.ClaimDailyRewardsFromApi();
        isClaiming = false;
        if (IsDestroyed) return;
        if (gains == null)
        {
            claim.IsEnabled = true;
            GenericToastMsg.Instance.ShowToast(ToastIcon.Error, InternetChecker.connected ? "PLEASE TRY AGAIN AFTER SOMETIME" : "CHECK INTERNET CONNECTION");
            return;
        }
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.DailyRewardClaim);
        Fill();
        Showcase.Open(gains);
    }

    /// <summary>What a day brings: behind the yellow frame it waits, under the tick it has been taken.</summary>
    private sealed class DayCard(SceneObject parent, int day) : PaintedWidget(parent, $"day {day}")
    {
        private RewardLook? gift;
        private bool isClaimed, isNext;

        public override string Caption => $"DAY {day}";
        protected override float Margin => 40;
        protected override object? Appearance => (gift, isClaimed, isNext);
        protected override System.Numerics.Vector2 Measure(float width) => new(232, 400);

        public void Show(DailyRewardItem? reward, bool isClaimed, bool isNext)
        {
            (this.isClaimed, this.isNext) = (isClaimed, isNext);
            gift = reward == null ? null : RewardLook.Of(reward.RewardType, reward.RewardItem, 1);
            Repaint();
        }

        protected override void Paint(Pen pen, SKRect box)
        {
            if (isNext) pen.Chosen(box, pen.Theme.Radius.L);
            var face = pen.Slab(box, pen.Theme.Radius.L, pen.Theme[Role.Paper], 10);
            pen.Text($"DAY {day}", face.MidX, face.Top + 36, Style.Heading, pen.Ink, Align.Centre, face.Width - 20);
            var window = new SKRect(face.Left + 14, face.Top + 68, face.Right - 14, face.Bottom - 92);
            gift?.Paint(pen, window);
            var words = TextBlock.Lay(gift?.Text ?? "", Style.Tag, 0, face.Width - 24, 0, wrap: true);
            pen.Text(words, face.Left + 12, face.Bottom - 46 - words.Height / 2, Align.Centre, face.Width - 24, pen.Ink);
            if (!isClaimed) return;
            pen.Plate(window, pen.Theme.Radius.M, pen.Ink.WithAlpha(110));
            pen.Pin("check", window.MidX, window.MidY, 130);
        }
    }
}
