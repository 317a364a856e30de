using System.Numerics;
using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <param name="milestones">The badges, from the lowest on.</param>
/// <param name="target">Where the best one goes in the end.</param>
/// <param name="gains">They, and what came with them.</param>
/// <param name="onClosed">Follows once.</param>
public sealed class BadgeRewardProperties(IReadOnlyList<TrophiesMilestonesData> milestones, IReadOnlyList<Gain> gains,
    Widget target, Action onClosed) : PanelProperties
{
    public IReadOnlyList<TrophiesMilestonesData> Milestones => milestones;
    public IReadOnlyList<Gain> Gains => gains;
    public Widget Target => target;
    public Action OnClosed => onClosed;
}

/// <summary>
/// A new badge: it drops in before everybody's eyes, and flies to its place in the strip when the player has seen enough.
/// If he has jumped over some, they stand beside it.
/// </summary>
public sealed class BadgeRewardScreen : APanelController<BadgeRewardProperties>
{
    private const float BadgeSize = 460, Height = 130, MostWidth = 660, LowerSize = 210, UntilTap = 1.4f, Flight = 0.45f;

    private BadgePicture badge = null!;
    private Widget words = null!, lower = null!;
    private Label title = null!, rewardTxt = null!, tapToContinue = null!;
    private Row rewards = null!;
    private Confetti? paper;
    private bool isClosing;

    protected override void Build()
    {
        TemplatePriority = PanelPriority.Prioritary;
        new Room(Root, Role.Violet) { Name = "new badge" }.Clicked += OnPointerClick;
        words = new Widget(Root, "words") { Place = Place.Fill() };
        new Sunburst(words, 1100) { Place = Place.Centre(0, Height) };
        badge = new BadgePicture(Root) { Place = Place.Centre(0, Height, BadgeSize, BadgeSize) };
        lower = new Widget(words, "lower badges") { Place = Place.Centre(0, Height) };
        rewardTxt = new Label(words, "", Style.Title, Colour.White) { Place = Place.Top(70), Outline = 6 };
        title = new Label(words, "", Style.Hero, Colour.White) { Place = Place.Centre(0, -160), Outline = 8, Drop = 6 };
        rewards = new Row(words) { Place = Place.Centre(0, -300), Gap = 20 };
        tapToContinue = new GoOnWord(words) { Place = Place.Bottom(60) };
        tapToContinue.Add<SelfBlink>(static blink => blink.Faintest = 0.55f);
    }

    protected override void OnPropertiesSet()
    {
        isClosing = false;
        var milestone = Properties!.Milestones[^1];
        badge.Picture = TrophyHolder.GetTrophyBadgeAssetURLWithId(milestone.TrophyBadge);
        title.Text = TrophyHolder.GetTrophyBadgeNameWithId(milestone.TrophyBadge).ToUpperInvariant();
        var shown = Properties.Gains.Where(static gain => gain.Type is RewardType.coins or RewardType.gems).ToArray();
        // A badge may come alone, or with something that has a page of its own.
        // The cups in the cups' colour: they are not the number of rewards.
        rewardTxt.Text = $"<color=#FFD54A>{{cup}}{Numbers.Grouped(milestone.Trophy)}</color>  {(shown.Length > 0 ? "REWARDS" : "REACHED")}";
        foreach (var child in rewards.Children.ToArray()) child.Destroy();
        foreach (var gain in shown) RewardLook.Of(gain).TileIn(rewards);
        ShowLower([.. Properties.Milestones.SkipLast(1)]);
        (words.Opacity, badge.At) = (1, new Vector2(0, Height));
        badge.CancelTweens();
        badge.Scale = 0;
        badge.ScaleTo(1, 0.55f).With(Eases.BackOut).After(0.15f);
        title.Scale = 0;
        title.ScaleTo(1, 0.3f).With(Eases.BackOut).After(0.6f);
        tapToContinue.SetActive(false);
        this.After(UntilTap, () => tapToContinue.SetActive(true));
        paper.OrNull()?.Destroy();
        paper = new Confetti(Root);
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.EpicCharacterUnlock);
        HapticsController.CallOneShotHaptics(HapticsEvent.TossVictory);
    }

    /// <summary>The great keys lead on, too.</summary>
    protected override void OnUpdate()
    {
        if (IsVisible && Game.Current.Host.KeysPressed is var keys && (keys.Contains(Key.Escape) || keys.Contains(Key.Enter) || keys.Contains(Key.Space)))
            OnPointerClick();
    }

    /// <summary>Those that he has won on the way: half of them on each side, the better the nearer, and the last one where one comes from.</summary>
    private void ShowLower(TrophiesMilestonesData[] milestones)
    {
        foreach (var child in lower.Children.ToArray()) child.Destroy();
        var size = MathF.Min(LowerSize, MostWidth / MathF.Max(1, (milestones.Length + 1) / 2));
        for (var i = 0; i < milestones.Length; i++)
        {
            var (place, side) = ((milestones.Length - 1 - i) / 2, i % 2 == milestones.Length % 2 ? 1 : -1);
            var picture = new BadgePicture(lower)
            {
                Place = Place.Centre(side * (BadgeSize / 2 + size * (place + 0.5f)), -40, size * 0.9f, size * 0.9f),
                Picture = TrophyHolder.GetTrophyBadgeAssetURLWithId(milestones[i].TrophyBadge), Scale = 0,
            };
            picture.ScaleTo(1, 0.3f).With(Eases.BackOut).After(0.7f + place * 0.06f);
        }
    }

    /// <summary>Nobody clicks it away before he has seen it.</summary>
    private void OnPointerClick()
    {
        if (isClosing || !tapToContinue.ActiveSelf) return;
        isClosing = true;
        tapToContinue.SetActive(false);
        words.FadeTo(0, 0.2f);
        var (from, to) = (badge.Position, new Vector3(Properties!.Target.OrNull()?.Middle ?? badge.Middle, 0));
        badge.ScaleTo(0.12f, Flight).With(Eases.SineIn);
        badge.Tween(Flight, t => badge.Position = Vector3.Lerp(from, to, t)).With(Eases.SineIn).Then(Close);
    }

    private void Close()
    {
        paper.OrNull()?.Destroy();
        UIFrame.Instance!.HidePanel(ScreenId);
        Properties!.OnClosed();
    }

    private sealed class BadgePicture(SceneObject parent) : PaintedWidget(parent, "badge")
    {
        private string picture = "";

        public string Picture { get => picture; set => Show(ref picture, value); }
        protected override float Margin => 0;
        protected override object? Appearance => picture;

        protected override void Paint(Pen pen, SkiaSharp.SKRect box)
        {
            pen.Figure(picture, box.MidX, box.Bottom, box.Height);
        }
    }
}
