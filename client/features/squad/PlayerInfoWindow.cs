/*
 * Shows everything about one legend and keeps it up to date; the legend lives in the window's
 * CardSignal, so turning to another means replacing him there and calling Present. Present loads
 * the figure, then ShowLegend writes what stays the same for him and UpdateUIValues what changes
 * with level, cards and coins. UpdateUIValues runs again after wild cards and upgrades. His match
 * record arrives later from the backend and is dropped if the page has moved on.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <param name="dontShowUpgradeButton">He is only shown: in a reward, on a road.</param>
public sealed class CardSignal(CharacterFixedData legend, bool dontShowUpgradeButton = false) : WindowProperties
{
    /// <summary>
    /// Can be replaced, so that an open page can turn to another legend without a new window.
    /// </summary>
    public CharacterFixedData charFixedData { get; set; } = legend;
    public bool dontShowUpgradeButton { get; } = dontShowUpgradeButton;

    /// <summary>Leads to his page, also from a window that lies over somebody else's.</summary>
    public static void Open(CharacterFixedData legend)
    {
        var frame = UIFrame.Instance!;
        // Looks at the second entry of the history. If that is already this page, it is given the
        // new legend and the window on top closes; with fewer than two entries, or another window
        // there, a new page opens.
        if (frame.windowLayer.GetWindowHistory().ElementAtOrDefault(1) is { Screen: PlayerInfoWindow, Properties: CardSignal below })
        {
            below.charFixedData = legend;
            frame.CloseCurrentWindow();
        }
        else frame.OpenWindow(UIController.UIWindowName.PlayerInfoWindow, new CardSignal(legend));
    }
}

/// <summary>All about a legend, who stands there himself: what he can, what only he can, how far he has come, and what his next level brings.</summary>
public sealed partial class PlayerInfoWindow : AWindowController<CardSignal>, IAnswersEscape
{
    /// <summary>
    /// Read afresh from the properties at each use, so code that waits for an answer must remember
    /// whom it asked about.
    /// </summary>
    private CharacterFixedData Legend => Properties!.charFixedData;
    private static UserSession Me => UserSession.Instance;

    protected override void AddListeners() => Message.Subscribe<CharacterUpgraded>(UpgradeCard, this);
    protected override void RemoveListeners() => Message.Unsubscribe(this);

    protected override void OnPropertiesSet()
    {
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.HudPanel, HudPanelProperties.ForWindow);
        stage.FillHeight(StagePlace);
        Present();
    }

    /// <summary>The page is about somebody else from now on.</summary>
    private void TurnTo(CharacterFixedData legend)
    {
        // Must come before Present, which reads the legend from the properties.
        Properties!.charFixedData = legend;
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.Selection);
        Present();
    }

    private void Present()
    {
        // A pending upgrade belongs to the legend shown before; kept, his old level would be
        // compared with this one's.
        asked = null;
        // He has been looked at: nobody calls him new any more.
        if (Legend is { isNew: true, locked: false }) DataContainer.Instance.allCharactersDataHolderObj.SetNew(Legend.id, false);
        Legend.UpgradeNotifiedByUser = true;
        stage.LoadCharacter(Legend);
        ShowLegend();
        UpdateUIValues();
        // Not awaited: the page stands at once and the record is filled in when it comes.
        _ = ShowCareer();
    }

    protected override void WhileHiding()
    {
        // The celebration goes first, because it was given the stage that is emptied next.
        StopCelebrating();
        stage.UnloadCharacter();
    }

    private void ShowLegend()
    {
        name.Text = Legend.mCharacterName;
        flag.Picture = Legend.flag;
        rarity.Text = Legend.characterRarity.ToString().ToUpperInvariant();
        rarity.Role = PlayerCardInfo.RoleOf(Legend.characterRarity);
        kind.Text = TypeOf(Legend);
        (quote.Text, bio.Text, sign.Legend) = (Legend.quote, Legend.isbatsman ? Legend.bio : $"{BallOf(Legend)} {Legend.bio}", Legend);
        story.SetActive(false);
        skillsTitle.Text = Legend.isbatsman ? "BATTER ATTRIBUTES" : "BOWLER ATTRIBUTES";
        var liked = LikedPitch();
        pitch.Text = liked == PitchType.Default ? "AT HOME ON ANY PITCH" : $"{PitchConditionsManager.GetPitchName(liked)} ADVANTAGE";
        // Common legends use the page's own colour for their two cards instead of that of their
        // rarity.
        var tone = Legend.characterRarity == CharacterRarity.common ? Role.Own : rarity.Role;
        ability.Show(Legend.mAbilityType.ToString(), "ABILITY", Legend.abilityName, Legend.abilityShortDescription, tone);
        own.Show(Legend);
        special.Show("", Legend.isbatsman ? "SIGNATURE SHOT" : "VARIATION BALL", Legend.SignatureShotOrVariationBallName, SignatureInWords(), tone);
    }

    /// <summary>Where it goes stands out: in the sentence, or after it.</summary>
    private string SignatureInWords()
    {
        var (words, zone) = (Legend.SignatureShotOrVariationBallDescription, Legend.SignatureShotOrVariationBallZone);
        // Finds the zone whatever its case, but the sentence keeps its own letters: with COVER in
        // "Flat over cover" the match is at 10, and the lower-case word there turns bold. A result
        // below 0 means the zone is not mentioned, so it is added at the end.
        var at = words.IndexOf(zone, StringComparison.OrdinalIgnoreCase);
        return at < 0 ? $"{words} <b>{zone}</b>" : $"{words[..at]}<b>{words[at..(at + zone.Length)]}</b>{words[(at + zone.Length)..]}";
    }

    /// <summary>LEFT ARM OUT SWINGER, RIGHT HAND BATTER.</summary>
    private static string TypeOf(CharacterFixedData legend)
    {
        var side = legend.isLefty ? "LEFT" : "RIGHT";
        // The arms are tried from the top, so a bare style means any but the one named just above.
        // Whatever is neither pace nor swing counts as spin.
        return legend.isbatsman ? $"{side} HAND BATTER" : (legend.mBowlingClass, legend.mBowlingStyle) switch
        {
            (BowlingClass.eFastPacers, BowllingStyle.eOffCutter) => $"{side} ARM OFF CUTTER",
            (BowlingClass.eFastPacers, _) => $"{side} ARM LEG CUTTER",
            (BowlingClass.eSwingSpecialists, BowllingStyle.eOffCutter) => $"{side} ARM IN SWINGER",
            (BowlingClass.eSwingSpecialists, _) => $"{side} ARM OUT SWINGER",
            (_, BowllingStyle.eOffSpiner) => $"{side} ARM OFF SPINNER",
            _ => $"{side} ARM LEG SPINNER",
        };
    }

    /// <summary>The words for his kind are cricket's own: this says what they mean.</summary>
    private static string BallOf(CharacterFixedData legend)
    {
        // Both off styles share one direction and all others take the opposite; the bowling class
        // then chooses the sentence around it. ShowLegend asks this for bowlers only.
        var way = legend.mBowlingStyle is BowllingStyle.eOffCutter or BowllingStyle.eOffSpiner ? "in to" : "away from";
        return legend.mBowlingClass switch
        {
            BowlingClass.eFastPacers => $"Fast, turning {way} right-handers.",
            BowlingClass.eSwingSpecialists => $"Swings {way} right-handers in the air.", _ => $"Slow, turning far {way} right-handers.",
        };
    }

    /// <summary>The first pitch that changes anything for his kind.</summary>
    private PitchType LikedPitch()
    {
        // Enum.GetValues goes by numeric value, so of several liked pitches the lowest one wins.
        foreach (var each in Enum.GetValues<PitchType>())
        {
            // The advantage depends on the condition set just before, so these two steps belong
            // together. The manager is left on the last pitch tried.
            pitches.SetPitchCondition(each.ToString());
            if (each != PitchType.Default && pitches.AdvantageOf(Legend).Length > 0) return each;
        }
        // Default stands for no preference, which ShowLegend puts into words of its own.
        return PitchType.Default;
    }

    /// <summary>What his matches have made of him so far.</summary>
    private async Task ShowCareer()
    {
        // Written before the wait, so that the previous legend's record does not linger; it also
        // stays as the answer when there is none.
        career.Text = Legend.locked ? "" : "No matches yet.";
        // The tuple is evaluated from left to right, so the legend is remembered before the wait
        // begins.
        var (who, all) = (Legend, await NetworkService.ApiService.GetCharacterStatsAsync(Me.UserId, null));
        // Gives up if the page is gone, shows somebody else by now, or there is no record with at
        // least one match.
        if (IsDestroyed || Legend != who || all?.CharStats.FirstOrDefault(each => each.Id == who.id) is not { MatchesPlayed: > 0 } record) return;
        var best = who.isbatsman ? $"{Numbers.Counted((int)record.TotalRuns, "run", "s")}, best {record.HighestScore}"
            : $"{Numbers.Counted((int)record.TotalWickets, "wicket", "s")}, best {LegendRecords.FigureInWords(record.BestFigure).ToLowerInvariant()}";
        career.Text = $"{Numbers.Counted(record.MatchesPlayed, "match", "es")}, {record.MatchWins} won. {best}. {{star}} {record.StarsEarned}";
    }

    /// <summary>
    /// Safe to repeat in one respect only: it sets state and starts no upgrade, so each change of
    /// cards, level or legend ends here. The visibility of the keys must be settled before the pad
    /// is measured at the end.
    /// </summary>
    private void UpdateUIValues()
    {
        level.Level = Legend.level;
        InitiliseStatAttribute();
        stars.Points = SpecialStepsPopup.StarsOf(Legend);
        maxedOut.IsEnabled = !Legend.IsMaxed;

        var canRise = !Legend.locked && !Properties!.dontShowUpgradeButton;
        levelDifference.SetActive(canRise && !Legend.IsMaxed);
        levelDifference.Level = Legend.level + 1;
        // For a locked legend the bar counts trophies instead, which ShowWhereHeIs takes care of.
        if (!Legend.locked) ShowCards(Legend.units);
        wildCards.Initiate(Legend, canRise);
        upgrade.SetActive(canRise && !Legend.IsMaxed);
        if (Legend.nextLevelData is { } level1)
        {
            upgrade.Text = $"UPGRADE  {{coin}} {Numbers.Grouped(level1.Coins)}";
            upgrade.IsEnabled = Legend.IsUpgradable;
            // With the cards there but only 400 of 500 coins, the button can be pressed and yet is
            // slate; a refusal by the backend is then told by OnRefused.
            upgrade.Role = CanRise(Legend) ? Role.Gain : Role.Slate;
            upgrade.Note = $"UPGRADE GIVES +{level1.Xp} {{academy}}";
        }
        play.SetActive(Legend is { locked: false, isInSquad: false } && !Properties!.dontShowUpgradeButton);
        ShowNextUp(canRise);
        ShowWhereHeIs();
        // Where there is nothing to press, the pad ends below his cards.
        var hasKey = upgrade.ActiveSelf || found.ActiveSelf || locked.ActiveSelf;
        // The difference of 124 is the height of the key at the foot, and the bar's distance from
        // the bottom shrinks by the same, from 160 to 36.
        pad.Size = pad.Size with { Y = hasKey ? 900 : 776 };
        // 320 keeps the bar clear of its neighbours: the next shirt takes 88, the gap 16, the wild
        // card button 200, and another 16 follow.
        cards.Place = Place.AlongBottom(50, hasKey ? 160 : 36, 0, levelDifference.ActiveSelf ? 320 : 0);
    }

    private void ShowWhereHeIs()
    {
        var road = DataContainer.Instance.trophyHolder;
        // A last line that is not empty marks a legend who comes with a tour. Tour levels count
        // from 1 and the list from 0; a level outside the list gives null, and he is then treated
        // like one without a tour.
        var tour = Legend.GetUnlockText() is [.., { Length: > 0 }]
            ? DataContainer.Instance.toursData.ToursDataList.ElementAtOrDefault(Legend.tourUnlockLevel - 1) : null;
        var trophies = tour != null ? road.TrophiesFor(tour.tourId) : road.TrophiesFor(Legend.id);
        var way = tour != null ? static () => Doors.Open(UIController.UIWindowName.TourWindow) : Doors.WayTo(Legend.unlockSource);
        // A locked legend without a trophy goal has nothing to count, so his bar disappears.
        cards.SetActive(!Legend.locked || trophies > 0);
        // The bar stops at the goal while the text does not: 2300 trophies for a goal of 2000 fill
        // it and read 2300/2000.
        if (Legend.locked)
            (cards.Most, cards.Value, cards.Text, cards.Role) = (trophies, Math.Min(Me.MaxTrophy, trophies), $"{Me.MaxTrophy}/{trophies} TROPHIES", Role.Own);
        locked.Text = found.Text = "{lock} " + string.Join(' ', Legend.GetUnlockText().Where(static line => line.Length > 0));
        wayToHim = way;
        // The button appears only if it leads somewhere and the page is not merely for show;
        // otherwise the label carries the same words.
        found.SetActive(Legend.locked && way != null && !Properties!.dontShowUpgradeButton);
        locked.SetActive(Legend.locked && !found.ActiveSelf);
    }

    private void InitiliseStatAttribute()
    {
        int[] now = Legend.SkillsAt(Legend.currentLevelData), next = Legend.SkillsAt(Legend.nextLevelData), top = Legend.SkillsAt(Legend.maxLevelData);
        var (names, pins) = (LegendSkills.NamesFor(Legend.isbatsman), LegendSkills.PinsFor(Legend.isbatsman));
        // The gain is shown only when he can be upgraded: 61 now and 64 next gives 3. Otherwise it
        // is 0 and the next values are not read.
        for (var i = 0; i < skillRows.Length; i++) skillRows[i].Show(names[i], pins[i], now[i], Legend.IsUpgradable ? next[i] - now[i] : 0, top[i]);
    }

    /// <summary>
    /// Takes the count as a parameter because the wild card animation passes numbers between the
    /// old and the new. The bar stops at full, but the text may read 57/50.
    /// </summary>
    private void ShowCards(int units)
    {
        (cards.Most, cards.Value, cards.Text) = Legend.IsMaxed ? (1, 1, "MAX")
            : (Legend.maxUnits, Math.Min(units, Legend.maxUnits), $"{units}/{Legend.maxUnits} CARDS");
        cards.Role = Legend.IsMaxed || units >= Legend.maxUnits ? Role.Gain : Role.Own;
    }

    /// <summary>While the key is held one sees what he will be at his best.</summary>
    private void ShowTop(bool isHeld)
    {
        // Restores the plain rows in both cases, so letting go needs nothing more and holding adds
        // the top values to a fresh state.
        InitiliseStatAttribute();
        if (!isHeld) return;
        var top = Legend.SkillsAt(Legend.maxLevelData);
        for (var i = 0; i < skillRows.Length; i++) skillRows[i].Dream(top[i]);
    }

    private void ShowAttributeInfoPopup() =>
        UIFrame.Instance!.OpenWindow(UIController.UIWindowName.AttributeWindow, new AttributeWindowProperty(Legend.isbatsman, Legend.id));

    /// <summary>What the next level brings, before one pays for it.</summary>
    private void ShowLevelDifferencePopup()
    {
        // The popup's button runs the same upgrade as the one on the page, so the guard against a
        // second request holds for both.
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.PopupOpen);
        UIFrame.Instance!.OpenWindow(UIController.UIWindowName.UpgradeInfoPopUpWindow,
            new UpgradeInfoPopUpWindowProperty(Legend, () => _ = UpgradeCharacterClick()));
    }

    private void ShowAbility() => Watch(VideoPlayerInfoType.Ability, Legend.abilityName, Legend.abilityDescription);

    /// <summary>
    /// Takes the last film listed for him, so the list needs at least one entry.
    /// </summary>
    private void ShowSignature() => Watch(LegendFilm.AllOf(Legend.mCharacterId)[^1], Legend.SignatureShotOrVariationBallName, SignatureInWords());

    private void Watch(VideoPlayerInfoType what, string called, string words) => UIFrame.Instance!.OpenWindow(UIController.UIWindowName.VideoPlayerWindow,
        new VideoPlayerWindowProperty(LegendFilm.Of(Legend.mCharacterId, what), called, words));

    private void ToggleBio()
    {
        story.SetActive(!story.ActiveSelf);
        // Stops a growth still running from a quick earlier touch before the scale is set back to
        // 0.8, or the two would pull at the same value.
        story.CancelTweens();
        story.Scale = 0.8f;
        story.ScaleTo(1, 0.2f).With(Eases.BackOut);
    }

    private void OnCompare() => UIFrame.Instance!.OpenWindow(UIController.UIWindowName.PlayerCompareWindow, new PlayerCompareProperties(Legend));

    private void OnPlay() => SquadWindow.Call(Legend);
}
