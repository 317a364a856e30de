using Quorvale.Engine;

namespace Quorvale;

public sealed class TourUnlockPanelProperties(int tourIndex, Action? completeAction) : PanelProperties
{
    public int tourIndex { get; } = tourIndex;
    public Action? completeAction { get; } = completeAction;
}

/// <summary>A new tour has opened: its landmark stands in the light until the player has seen enough.</summary>
public sealed class TourUnlockPanel : APanelController<TourUnlockPanelProperties>
{
    private const float UntilTap = 1.6f;

    private Widget stage = null!;
    private Label tapObj = null!;

    protected override void Build()
    {
        TemplatePriority = PanelPriority.Prioritary;
        var veil = new Veil(Root) { Name = "new tour", Strength = 0.86f };
        veil.Clicked += OnPointerClick;
        stage = new Widget(Root, "stage") { Place = Place.Fill() };
        tapObj = new Label(Root, "TAP TO CONTINUE", Style.Label, Colour.White) { Place = Place.Bottom(60), Outline = 5 };
        tapObj.Add<SelfBlink>();
    }

    protected override void OnPropertiesSet()
    {
        foreach (var child in stage.Children.ToArray()) child.Destroy();
        new Sunburst(stage, 1300, TourSign.ToneOf(Properties!.tourIndex)) { Place = Place.Centre(0, 60) };
        var landmark = new Icon(stage, TourSign.Of(Properties.tourIndex), 460) { Place = Place.Centre(0, 80), Scale = 0 };
        landmark.ScaleTo(1, 0.6f).With(Eases.BackOut).After(0.2f);
        var tour = DataContainer.Instance.toursData.ToursDataList[Properties.tourIndex];
        new Cheer(stage, $"TOUR {Properties.tourIndex + 1} UNLOCKED", 120) { Place = Place.Top(80) }.Jump();
        new Label(stage, string.Join("  &  ", tour.stadia.Select(static ground => ground.city)), Style.Title, Colour.White) { Place = Place.Bottom(270), Outline = 7, Drop = 5 };
        ShowNewLegends();
        new Confetti(stage, 120);
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.EpicCharacterUnlock);
        HapticsController.CallOneShotHaptics(HapticsEvent.TossVictory);
        tapObj.SetActive(false);
        this.After(UntilTap, () => tapObj.SetActive(true));
    }

    /// <summary>Whom its kits will bring.</summary>
    private void ShowNewLegends()
    {
        var legends = ToursDataContainer.NewLegends(Properties!.tourIndex).Take(6).ToArray();
        if (legends.Length == 0) return;
        var row = new Row(stage) { Place = Place.Bottom(104), Gap = 18 };
        new Label(row, "IN ITS KITS:", Style.Heading, Colour.Sun) { Outline = 5 };
        foreach (var legend in legends) new RewardPicture(row, $"face_{legend.mCharacterId}", legend.mCharacterName.ToUpperInvariant(), PlayerCardInfo.RoleOf(legend.characterRarity)) { Size = new(140) };
    }

    private void OnPointerClick()
    {
        if (!tapObj.ActiveSelf) return;
        tapObj.SetActive(false);
        UIFrame.Instance!.HidePanel(ScreenId);
        Properties!.completeAction?.Invoke();
    }
}
