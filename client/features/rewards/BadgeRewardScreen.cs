using System.Numerics;
using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <param name="target">Where the badge goes in the end.</param>
/// <param name="gains">It, and what came with it.</param>
/// <param name="onClosed">Follows once.</param>
public sealed class BadgeRewardProperties(TrophiesMilestonesData milestone, IReadOnlyList<Gain> gains, Widget target, Action onClosed) : PanelProperties
{
    public TrophiesMilestonesData Milestone => milestone;
    public IReadOnlyList<Gain> Gains => gains;
    public Widget Target => target;
    public Action OnClosed => onClosed;
}

/// <summary>A new badge: it drops in before everybody's eyes, and flies to its place in the strip when the player has seen enough.</summary>
public sealed class BadgeRewardScreen : APanelController<BadgeRewardProperties>
{
    private const float BadgeSize = 460, UntilTap = 1.4f, Flight = 0.45f;

    private Veil veil = null!;
    private BadgePicture badge = null!;
    private Widget words = null!;
    private Label title = null!, rewardTxt = null!, tapToContinue = null!;
    private Row rewards = null!;
    private Confetti? paper;
    private bool isClosing;

    protected override void Build()
    {
        TemplatePriority = PanelPriority.Prioritary;
        veil = new Veil(Root) { Name = "new badge", Strength = 0.86f };
        veil.Clicked += OnPointerClick;
        words = new Widget(Root, "words") { Place = Place.Fill() };
        new Sunburst(words, 1100) { Place = Place.Centre(0, 130) };
        badge = new BadgePicture(Root) { Place = Place.Centre(0, 130, BadgeSize, BadgeSize) };
        rewardTxt = new Label(words, "", Style.Heading, Colour.White) { Place = Place.Top(70), Outline = 6 };
        title = new Label(words, "", Style.Hero, Colour.White) { Place = Place.Centre(0, -160), Outline = 8, Drop = 6 };
        rewards = new Row(words) { Place = Place.Centre(0, -300), Gap = 20 };
        tapToContinue = new Label(words, "TAP TO CONTINUE", Style.Label, Colour.White) { Place = Place.Bottom(60), Outline = 5 };
        tapToContinue.Add<SelfBlink>();
    }

    protected override void OnPropertiesSet()
    {
        isClosing = false;
        var milestone = Properties!.Milestone;
        badge.Picture = TrophyHolder.GetTrophyBadgeAssetURLWithId(milestone.TrophyBadge);
        title.Text = TrophyHolder.GetTrophyBadgeNameWithId(milestone.TrophyBadge).ToUpperInvariant();
        rewardTxt.Text = $"{{cup}} {milestone.Trophy} REWARDS";
        foreach (var child in rewards.Children.ToArray()) child.Destroy();
        foreach (var gain in Properties.Gains.Where(static gain => gain.Type is RewardType.coins or RewardType.gems)) RewardLook.Of(gain).TileIn(rewards);
        (words.Opacity, badge.At) = (1, new Vector2(0, 130));
        badge.CancelTweens();
        badge.Scale = 0;
        badge.ScaleTo(1, 0.55f).With(Eases.BackOut).After(0.15f);
        title.Scale = 0;
        title.ScaleTo(1, 0.3f).With(Eases.BackOut).After(0.6f);
        tapToContinue.SetActive(false);
        this.After(UntilTap, () => tapToContinue.SetActive(true));
        paper = new Confetti(Root);
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.EpicCharacterUnlock);
        HapticsController.CallOneShotHaptics(HapticsEvent.TossVictory);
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
