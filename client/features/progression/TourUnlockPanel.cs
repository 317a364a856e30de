/*
 * Celebrates the tours that have just opened, on a stage that is cleared and filled again whenever
 * properties are set. Landmarks and new legends grow one after the other by staggered delays. The
 * word that asks for a tap is also the gate: until its timer shows it, clicks and keys do nothing.
 * After that, either hides the panel and calls completeAction.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <param name="tours">From the lowest on.</param>
public sealed class TourUnlockPanelProperties(IReadOnlyList<int> tours, Action? completeAction) : PanelProperties
{
    /// <summary>
    /// Places in the tour list, counted from 0. There must be at least one, as the last is taken
    /// for the highest; shown to players, each is one more.
    /// </summary>
    public IReadOnlyList<int> Tours { get; } = tours;
    public Action? completeAction { get; } = completeAction;
}

/// <summary>
/// A new tour has opened: its landmark stands in the light until the player has seen enough.
/// Whoever has reached several sees all of them.
/// </summary>
public sealed class TourUnlockPanel : APanelController<TourUnlockPanelProperties>
{
    private const float UntilTap = 1.2f;

    private Room room = null!;
    private Widget stage = null!;
    private Label tapObj = null!;

    private IReadOnlyList<int> Tours => Properties!.Tours;

    protected override void Build()
    {
        TemplatePriority = PanelPriority.Prioritary;
        room = new Room(Root) { Name = "new tour" };
        room.Clicked += OnPointerClick;
        stage = new Widget(Root, "stage") { Place = Place.Fill() };
        tapObj = new GoOnWord(Root) { Place = Place.Bottom(38) };
        tapObj.Add<SelfBlink>(static blink => blink.Faintest = 0.55f);
    }

    protected override void OnPropertiesSet()
    {
        // Goes through a copy, because destroying a child may change the list that is being
        // walked.
        foreach (var child in stage.Children.ToArray()) child.Destroy();
        var highest = Tours[^1];
        room.Tone = TourSign.ToneOf(highest);
        new Sunburst(stage, 1300, room.Tone) { Place = Place.Centre(0, 60) };
        for (var i = 0; i < Tours.Count; i++) ShowLandmark(i);
        new Cheer(stage, Tours.Count > 1 ? "NEW TOURS UNLOCKED" : $"TOUR {highest + 1} UNLOCKED", 120) { Place = Place.Top(76) }.Jump();
        ShowNewLegends();
        new Confetti(stage, 120);
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.EpicCharacterUnlock);
        HapticsController.CallOneShotHaptics(HapticsEvent.TossVictory);
        tapObj.SetActive(false);
        // The tap is heard after 1.6 seconds. Of six legends the last starts growing only at 2.0,
        // so a quick player may leave before it.
        this.After(UntilTap + 0.4f, () => tapObj.SetActive(true));
    }

    /// <summary>One alone is great; several stand side by side, alike.</summary>
    private void ShowLandmark(int index)
    {
        const float wide = 1720, most = 560;
        // Up to three tours keep the full 560 for a column; four get 1720 / 4 = 430.
        var (isAlone, column) = (Tours.Count == 1, MathF.Min(most, wide / Tours.Count));
        // Spreads the columns evenly about the middle: two stand at -280 and 280, four at -645,
        // -215, 215 and 645. One alone stands at 0.
        var (size, aside) = (isAlone ? 460 : column * 0.64f, (index - (Tours.Count - 1) / 2f) * column);
        var landmark = new Icon(stage, TourSign.Of(Tours[index]), size) { Place = Place.Centre(aside, isAlone ? 92 : 120), Scale = 0 };
        landmark.ScaleTo(1, 0.6f).With(Eases.BackOut).After(0.2f + 0.15f * index);
        var grounds = string.Join(" & ", DataContainer.Instance.toursData.ToursDataList[Tours[index]].stadia.Select(static ground => ground.city));
        // The headline already gives the number of a single tour, so its cities stand here;
        // several need their numbers to be told apart.
        _ = new Label(stage, isAlone ? grounds : $"TOUR {Tours[index] + 1}", Style.Title, Colour.White)
        {
            Place = isAlone ? Place.Bottom(300) : Place.Centre(aside, -112), Outline = 6, Drop = 4,
        };
        if (!isAlone)
            _ = new Label(stage, grounds, Tours.Count > 3 ? Style.Tag : Style.Heading, Colour.White)
            {
                Place = Place.Centre(aside, -182, column - 24, 60), Align = Align.Centre, Outline = 5,
            };
    }

    /// <summary>Whom their kits will bring, the newest first.</summary>
    private void ShowNewLegends()
    {
        // The highest tour comes first, so when there are more than six legends, those of the
        // lowest tours drop out.
        var legends = Tours.Reverse().SelectMany(ToursDataContainer.NewLegends).Take(6).ToArray();
        if (legends.Length == 0) return;
        new Label(stage, $"NEW CHARACTER{(legends.Length > 1 ? "S" : "")} IN {(Tours.Count > 1 ? "THEIR" : "ITS")} KITS", Style.Heading, Colour.Sun)
        {
            Place = Place.Bottom(240), Outline = 5,
        };
        var row = new Row(stage) { Place = Place.Bottom(94), Gap = 18 };
        for (var i = 0; i < legends.Length; i++)
        {
            var legend = legends[i];
            var face = new RewardPicture(row, $"face_{legend.mCharacterId}", legend.mCharacterName.ToUpperInvariant(),
                PlayerCardInfo.RoleOf(legend.characterRarity))
            {
                Size = new(140), Scale = 0,
            };
            face.ScaleTo(1, 0.35f).With(Eases.BackOut).After(UntilTap + i * 0.16f);
        }
    }

    /// <summary>The great keys lead on, too.</summary>
    protected override void OnUpdate()
    {
        // Keys take the same way as a click, so they too must wait for the word.
        if (IsVisible && Game.Current.Host.KeysPressed is var keys && (keys.Contains(Key.Escape) || keys.Contains(Key.Enter) || keys.Contains(Key.Space)))
            OnPointerClick();
    }

    private void OnPointerClick()
    {
        if (!tapObj.ActiveSelf) return;
        // Shuts the gate before anything else, so that a second tap or key cannot call
        // completeAction again.
        tapObj.SetActive(false);
        UIFrame.Instance!.HidePanel(ScreenId);
        Properties!.completeAction?.Invoke();
    }
}
