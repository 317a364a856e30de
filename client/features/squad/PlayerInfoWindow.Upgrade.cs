using Quorvale.Engine;

namespace Quorvale;

// A level more: the moment for which one has collected.
public sealed partial class PlayerInfoWindow
{
    private const int MostCaps = 8;
    private const float CardsDrain = 0.7f, SkillsAfter = 1.0f, SkillApart = 0.16f, FlightTime = 0.6f, CheerTime = 2.6f;

    private bool isUpgrading;
    private IDisposable? touches;

    /// <summary>What he was like when the player last asked for a level that nobody has said yes to.</summary>
    private Before? asked;

    /// <summary>From the yes of the backend until the last paper has fallen.</summary>
    public bool IsCelebrating => Game.Service<Canvases>().Pointers.IsLocked || cheer is { IsDestroyed: false };

    private async Task OnUpgrade()
    {
        if (isUpgrading || Legend.nextLevelData is not { } next) return;
        if (!Legend.IsUpgradable || Me.Coins < next.Coins)
        {
            GenericToastMsg.Instance.ShowToast(ToastIcon.Error, Legend.IsUpgradable ? "NOT ENOUGH COINS" : $"WIN {Numbers.Counted(Legend.maxUnits - Legend.units, "MORE CARD")} IN KITS");
            upgrade.Punch(0.94f, 0.2f);
            return;
        }
        if (!InternetChecker.connected)
        {
            GenericToastMsg.Instance.ShowToast(ToastIcon.Error, "CHECK INTERNET CONNECTION");
            return;
        }
        isUpgrading = true;
        SoundManager.Instance.PlaySFXSound(SoundLibary.AbilitySounds.AbilityLess);
        asked = new Before(Legend.level, Legend.SkillsAt(Legend.currentLevelData), Legend.units, next, Me.AcademyLevel, Me.AcademyXp);
        try
        {
            await Me.UpgradeCharacter(Legend.id, null, Trouble.Tell);
        }
        finally { isUpgrading = false; }
        if (!IsDestroyed) Rise();
    }

    /// <summary>An answer may get lost on its way: then the player's record brings the news, a little later.</summary>
    private void OnUpgraded(CharacterUpgraded news)
    {
        if (isUpgrading || !IsVisible || news.m_id != Legend.id) return;
        if (asked == null || Legend.level <= asked.Level) UpdateUIValues();
        else Rise();
    }

    private void Rise()
    {
        if (asked is not { } before || Legend.level <= before.Level) return;
        asked = null;
        AnalyticsDetail.Upgraded(Legend, before.Price.Coins, before.Cards);
        if (Me.myUser.Ftue.Upgrade == 1) _ = Me.UpdateSquadFtueAsync(UpgradeStep, 2);
        if (Object.IsActive) Celebrate(before);
    }

    private const int UpgradeStep = 2;

    private sealed record Before(int Level, int[] Skills, int Cards, Api.Level Price, int Academy, int AcademyXp);

    /// <summary>The cards go into him, he rises, one skill after the other grows, and the academy learns from it.</summary>
    private void Celebrate(Before before)
    {
        touches = Game.Service<Canvases>().Pointers.Lock(SkillsAfter + 4 * SkillApart + 0.3f);
        var after = Legend.SkillsAt(Legend.currentLevelData);
        upgrade.SetActive(false);
        for (var i = 0; i < skillRows.Length; i++) skillRows[i].Hold(before.Skills[i]);
        cards.Tween(before.Cards, 0, CardsDrain, left => (cards.Value, cards.Text) = (left, $"{(int)left} CARDS"));
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.CheckMarkOnLevelUpdated);
        HapticsController.CallOneShotHaptics(HapticsEvent.TossVictory);
        moments.After(0.35f, () =>
        {
            stage.PlayUpgradeVfx();
            level.Level = Legend.level;
            level.Punch(1.7f, 0.5f);
            Cheer();
        });
        for (var i = 0; i < skillRows.Length; i++)
        {
            var (row, from, to) = (skillRows[i], before.Skills[i], after[i]);
            moments.After(SkillsAfter + i * SkillApart, () => row.Rise(from, to));
        }
        moments.After(SkillsAfter + skillRows.Length * SkillApart + 0.3f, () =>
        {
            special.Points = PointsOf(Legend);
            FlyToAcademy(before.Price.Xp);
            UpdateUIValues();
        });
        // Whatever comes next lets him be happy first.
        moments.After(CheerTime + 0.7f, () => GoOn(before));
    }

    private void Cheer()
    {
        cheer.OrNull()?.Destroy();
        cheer = new Widget(Root, "level up") { Place = Place.Fill(), TakesInput = false };
        new Confetti(cheer);
        var word = new Cheer(cheer, Legend.IsMaxed ? "MAX LEVEL!" : $"LEVEL {Legend.level}!", 150) { Place = Place.Bottom(176, x: -560) };
        word.Jump();
        cheer.FadeTo(0, 0.3f).After(CheerTime).Then(cheer.Destroy);
    }

    /// <summary>His experience belongs to everybody: it flies up to the academy.</summary>
    private void FlyToAcademy(int xp)
    {
        var points = new Label(Root, $"+{xp} {{academy}}", Style.Title, Colour.White) { Place = Place.BottomLeft().About(0.5f, 0.5f), Outline = 6, At = level.Middle, TakesInput = false };
        var to = Game.All<Widget>().FirstOrDefault(static each => each.Name == "academy" && each.IsActive)?.Middle ?? new System.Numerics.Vector2(level.Middle.X, Root.Height);
        points.Punch(1.4f, 0.25f);
        points.SlideTo(to, FlightTime - 0.15f).With(Eases.SineInOut).After(0.15f).Then(points.Destroy);
        var caps = new Widget(Root, "experience") { Place = Place.Fill(), TakesInput = false };
        for (var i = 0; i < Math.Clamp(xp / 2, 3, MostCaps); i++) new Icon(caps, "academy", 64);
        caps.Add<FlyAnimation>().Play(level.Position, new System.Numerics.Vector3(to, 0), FlightTime - 0.15f, caps.Destroy);
    }

    /// <summary>His shot or ball may have made a step, and the academy one: the first is told here, the other shown there.</summary>
    private void GoOn(Before before)
    {
        if (PointsOf(Legend) is var points && MilestoneKey(points) is { } key && Preferences.GetInt(key) == 0)
        {
            Preferences.Set(key, 1);
            levelUp.Open(Legend, points);
        }
        else if (Me.AcademyLevel > before.Academy) Doors.Open(UIController.UIWindowName.AcademyV2Window, new AcademyV2WindowProperties(before.AcademyXp, fromLobby: false));
    }

    /// <summary>Each step is celebrated once.</summary>
    private string? MilestoneKey(int points) => points == 1 ? null
        : $"{Legend.mCharacterName}Character_{(Legend.isbatsman ? "SignatureShot" : "VariationBall")}_Level_Variation_{(points == 5 ? 5 : 3)}";

    /// <summary>Whoever leaves in the middle finds everything as it is now.</summary>
    private void StopCelebrating()
    {
        moments.CancelTweens();
        cards.CancelTweens();
        cheer.OrNull()?.Destroy();
        levelUp.Close();
        touches?.Dispose();
    }
}
