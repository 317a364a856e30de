using Quorvale.Engine;

namespace Quorvale;

public sealed class PlayerInfoProperties(CharacterFixedData legend) : WindowProperties
{
    public CharacterFixedData Legend { get; } = legend;
}

/// <summary>All about a legend: what he can, what his next level brings, and the way into the squad.</summary>
public sealed partial class PlayerInfoWindow : AWindowController<PlayerInfoProperties>
{
    private bool isUpgrading;

    private CharacterFixedData Legend => Properties!.Legend;
    private bool IsMaxed => Legend.currentLevelData is { } now && Legend.maxLevelData is { } last && now.Lvl >= last.Lvl;

    protected override void OnPropertiesSet()
    {
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.HudPanel, HudPanelProperties.ForWindow);
        // He has been looked at: nobody calls him new any more.
        if (Legend is { isNew: true, locked: false }) DataContainer.Instance.allCharactersDataHolderObj.SetNew(Legend.id, false);
        Legend.UpgradeNotifiedByUser = true;
        ShowLegend();
        ShowLevel();
    }

    private void ShowLegend()
    {
        room.Tone = Legend.characterRarity == CharacterRarity.common ? Role.Own : PlayerCardInfo.RoleOf(Legend.characterRarity);
        figure.Picture = $"legend_{Legend.id}";
        figure.Opacity = Legend.locked ? 0.5f : 1;
        name.Text = Legend.mCharacterName;
        rarity.Text = Legend.characterRarity.ToString().ToUpperInvariant();
        rarity.Role = PlayerCardInfo.RoleOf(Legend.characterRarity);
        kind.Text = $"{Legend.class_.ToUpperInvariant()}, {(Legend.isLefty ? "LEFT" : "RIGHT")} {(Legend.isbatsman ? "HAND" : "ARM")}";
        bio.Text = Legend.bio;
        abilityPicture.Picture = Legend.mAbilityType.ToString();
        abilityName.Text = Legend.abilityName.ToUpperInvariant();
        abilityText.Text = Legend.abilityDescription;
        specialName.Text = Legend.SignatureShotOrVariationBallName.ToUpperInvariant();
        specialText.Text = Legend.SignatureShotOrVariationBallDescription;
        specialIcon.Pin = Legend.isbatsman ? "bat" : "ball";
    }

    private void ShowLevel()
    {
        var (now, next, last) = (Legend.currentLevelData, Legend.nextLevelData, Legend.maxLevelData);
        level.Level = Legend.level;
        if (now is null || next is null || last is null) return;
        (string Name, int Now, int Next, int Most)[] skills = Legend.isbatsman
            ? [("POWER", now.Power, next.Power, last.Power), ("PRECISION", now.Technique, next.Technique, last.Technique),
               ("SCOPE", now.BattingScope, next.BattingScope, last.BattingScope), ("TIMING", now.Agility, next.Agility, last.Agility)]
            : [("SPEED", now.Speed, next.Speed, last.Speed), ("TURN", now.Turn, next.Turn, last.Turn),
               ("PITCH MARKER", now.PitchMarkerSize, next.PitchMarkerSize, last.PitchMarkerSize), ("SIGHT", now.WhiteBallVisibility, next.WhiteBallVisibility, last.WhiteBallVisibility)];
        for (var i = 0; i < skillRows.Length; i++) skillRows[i].Show(skills[i].Name, skills[i].Now, IsMaxed || Legend.locked ? 0 : skills[i].Next - skills[i].Now, skills[i].Most);

        cards.SetActive(!Legend.locked);
        (cards.Most, cards.Value, cards.Text) = IsMaxed ? (1, 1, "MAX") : (Legend.maxUnits, Math.Min(Legend.units, Legend.maxUnits), $"{Legend.units}/{Legend.maxUnits} CARDS");
        cards.Role = IsMaxed || Legend.IsUpgradable ? Role.Gain : Role.Own;
        upgrade.SetActive(!Legend.locked && !IsMaxed);
        upgrade.Text = $"UPGRADE  {{coin}} {Numbers.Grouped(next.Coins)}";
        upgrade.Role = Legend.IsUpgradable && UserSession.Instance.Coins >= next.Coins ? Role.Gain : Role.Slate;
        upgrade.Note = $"GIVES +{next.Xp} {{academy}}";
        play.SetActive(Legend is { locked: false, isInSquad: false });
        locked.SetActive(Legend.locked);
        locked.Text = "{lock} " + string.Join(' ', Legend.GetUnlockText().Where(static line => line.Length > 0));
    }

    private void OnPlay()
    {
        UI_Close();
        UIFrame.Instance!.GetWindow<SquadWindow>(nameof(SquadWindow))?.BeginSwap(Legend);
    }

    private async Task OnUpgrade()
    {
        if (isUpgrading || Legend.nextLevelData is not { } next) return;
        if (!Legend.IsUpgradable || UserSession.Instance.Coins < next.Coins)
        {
            GenericToastMsg.Instance.ShowToast(ToastIcon.Error, Legend.IsUpgradable ? "NOT ENOUGH COINS" : $"WIN {Legend.maxUnits - Legend.units} MORE CARDS IN KITS");
            return;
        }
        isUpgrading = true;
        var before = Legend.level;
        await UserSession.Instance.UpgradeCharacter(Legend.id, null, static error =>
            GenericToastMsg.Instance.ShowToast(ToastIcon.Error, InternetChecker.connected ? error.Message : "CHECK INTERNET CONNECTION"));
        isUpgrading = false;
        if (IsDestroyed || Legend.level == before) return;
        ShowLevel();
        Celebrate();
    }

    private void Celebrate()
    {
        level.Punch(1.5f, 0.45f);
        foreach (var skill in skillRows) skill.Punch(1.05f, 0.3f);
        figure.Punch(1.06f, 0.4f);
        var cheer = new Cheer(Root, IsMaxed ? "MAX LEVEL!" : $"LEVEL {Legend.level}!", 150) { Place = Place.Left(150, 0, 0, -330), TakesInput = false };
        var paper = new Confetti(Root) { TakesInput = false };
        cheer.Jump();
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.CheckMarkOnLevelUpdated);
        HapticsController.CallOneShotHaptics(HapticsEvent.TossVictory);
        cheer.FadeTo(0, 0.3f).After(1.8f).Then(() =>
        {
            cheer.Destroy();
            paper.Destroy();
        });
    }
}
