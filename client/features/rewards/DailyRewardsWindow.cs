using Api;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A gift for each day of a week.</summary>
public sealed class DailyRewardsWindow : AWindowController
{
    private const int Days = 7;

    private readonly DailyRewardCard[] cards = new DailyRewardCard[Days];
    private Label hint = null!;
    private bool isClaiming, waits;
    private int shownSecond = -1;

    /// <summary>Days are counted by gifts: nobody has to come.</summary>
    private const string NoHurry = "NO RUSH: YOUR GIFT WAITS FOR YOU";

    private static List<DailyReward> Rewards => DataContainer.Instance.dailyRewardHolder.DailRewardList;

    protected override void Build()
    {
        new Room(Root, Role.Mango);
        new Cheer(Root, "DAILY GIFTS", 120) { Place = Place.Top(130) };
        var row = new Row(Root) { Place = Place.Centre(0, -64), Gap = 16 };
        for (var i = 0; i < Days; i++) cards[i] = new DailyRewardCard(row, i + 1, () => _ = OnClaimCard());
        hint = new Label(Root, NoHurry, Style.Label, Colour.White) { Place = Place.Bottom(110), Outline = 5 };
    }

    protected override void OnPropertiesSet()
    {
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.HudPanel, HudPanelProperties.ForWindow);
        LoadRewards();
    }

    protected override void OnUpdate()
    {
        if (waits != TimeUtils.DailyRewardHasClaim()) LoadRewards();
        var left = TimeUtils.GetDailyRewardTimeRemaining();
        if ((int)Math.Ceiling(left.TotalSeconds) == shownSecond) return;
        shownSecond = (int)Math.Ceiling(left.TotalSeconds);
        if (TimeUtils.GetCurrentDay() is < Days and var next) cards[next].Wait = left > TimeSpan.Zero ? ClockText.OfDay(left) : "";
        else if (left > TimeSpan.Zero) hint.Text = $"SEVEN NEW GIFTS IN {ClockText.OfDay(left)}";
        // The new week begins in his record, a moment after midnight.
        else this.After(2, static () => _ = UserSession.Instance.Refresh());
    }

    private void LoadRewards()
    {
        var day = TimeUtils.GetCurrentDay();
        waits = TimeUtils.DailyRewardHasClaim();
        for (var i = 0; i < Days; i++) cards[i].SetRewardType(Rewards.ElementAtOrDefault(i)?.RewardItem.FirstOrDefault(), isClaimed: i < day, isNext: waits && i == day);
        hint.Text = NoHurry;
        shownSecond = -1;
    }

    private async Task OnClaimCard()
    {
        if (isClaiming) return;
        isClaiming = true;
        var card = cards[TimeUtils.GetCurrentDay()];
        card.MayClaim = false;
        var gains = await UserSession.Instance.ClaimDailyRewardsFromApi(Trouble.Or("PLEASE TRY AGAIN AFTER SOMETIME"));
        isClaiming = false;
        if (IsDestroyed) return;
        if (gains == null)
        {
            card.MayClaim = true;
            return;
        }
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.DailyRewardClaim);
        LoadRewards();
        _ = UserSession.Instance.Refresh();
        _ = MissionStateManager.Instance.CheckForMissionUpdate();
        Showcase.Open(gains);
    }

    /// <summary>A day with its gift. On the one that waits is the key to it.</summary>
    private sealed class DailyRewardCard : Widget
    {
        private readonly Face face;
        private readonly Button claim;

        public DailyRewardCard(SceneObject parent, int day, Action claimed) : base(parent, $"day {day}")
        {
            OwnSize = new System.Numerics.Vector2(244, 580);
            face = new Face(this, day) { Place = Place.AlongTop(540, 270).About(0.5f, 0.5f) };
            claim = new Button(this, "CLAIM", claimed, Role.Gain) { Place = Place.AlongBottom(92, 0, 8, 8), Style = Style.Heading, Name = "claim day" };
            claim.Add<Breathing>();
            new Shine(claim);
        }

        /// <summary>How long until it can be opened.</summary>
        public string Wait { set => face.Wait = value; }

        public bool MayClaim { set => claim.IsEnabled = value; }

        public void SetRewardType(DailyRewardItem? reward, bool isClaimed, bool isNext)
        {
            face.Show(reward, isClaimed, isNext);
            claim.SetActive(isNext);
            claim.IsEnabled = true;
        }
    }

    /// <summary>What a day brings: behind the yellow frame it waits, under the tick it has been taken.</summary>
    private sealed class Face(SceneObject parent, int day) : TouchedPicture(parent, $"day {day}")
    {
        private RewardLook? gift;
        private Action? explain;
        private bool isClaimed, isNext;
        private string name = "", kind = "", wait = "";

        public string Wait { get => wait; set => Show(ref wait, value); }

        public override string Caption => $"DAY {day}";
        protected override float Margin => 40;

        /// <summary>Clearly nearer, or its words would only seem to stand askew.</summary>
        protected override float Near => 1.05f;
        protected override object? Appearance => (day, gift, name, kind, isClaimed, isNext, wait);

        public void Show(DailyRewardItem? reward, bool isClaimed, bool isNext)
        {
            (this.isClaimed, this.isNext, wait, CatchesPointer) = (isClaimed, isNext, "", true);
            gift = reward == null ? null : RewardLook.Of(reward.RewardType, reward.RewardItem, 1);
            var gain = reward == null ? null : GainWords.Of(reward.RewardType, reward.RewardItem, 1);
            name = gain?.Type == RewardType.character ? $"NEW PLAYER : {gift!.Text.ToUpperInvariant()}" : gift?.Text ?? "";
            kind = gain switch
            {
                null => "", _ when !isClaimed && GainWords.IsHeld(gain) => "YOURS: {coin} INSTEAD", { Type: RewardType.character } => GainWords.IntroductionOf(gain),
                { Type: RewardType.bundle } => "FOR MATCHES", _ => GainWords.KindOf(gain),
            };
            Clicked -= explain;
            explain = reward == null ? null : () => Showcase.Explain(reward.RewardType, reward.RewardItem, 1, $"DAY {day} REWARD", isClaimed || isNext ? "" : $"UNLOCKS AT DAY {day}", UIController.UIWindowName.DailyRewardInfoWindow);
            Clicked += explain;
            Repaint();
        }

        protected override void Paint(Pen pen, SKRect box)
        {
            if (isNext) pen.Chosen(box, pen.Theme.Radius.L);
            var face = pen.Slab(box, pen.Theme.Radius.L, pen.Theme[Role.Paper], 10);
            pen.Text($"DAY {day}", face.MidX, face.Top + 36, Style.Heading, pen.Ink, Align.Centre, face.Width - 20);
            // The key lies over the lower edge of the one that waits.
            var foot = isNext ? 56 : 0;
            var window = new SKRect(face.Left + 14, face.Top + 68, face.Right - 14, face.Bottom - 96 - foot);
            gift?.Paint(pen, window);
            var words = TextBlock.Lay(name, Style.Tag, 0, face.Width - 24, 58, wrap: true);
            pen.Text(words, face.Left + 12, face.Bottom - 63 - foot - words.Height / 2, Align.Centre, face.Width - 24, pen.Ink);
            pen.Text(kind, face.MidX, face.Bottom - 20 - foot, Style.Note, pen.Theme.Quiet.OnLight, Align.Centre, face.Width - 20);
            if (wait.Length > 0) pen.Flag(face.MidX, window.Bottom - 10, wait, Role.Sky);
            if (!isClaimed) return;
            pen.Plate(window, pen.Theme.Radius.M, pen.Ink.WithAlpha(110));
            pen.Pin("check", window.MidX, window.MidY, 130);
        }
    }
}
