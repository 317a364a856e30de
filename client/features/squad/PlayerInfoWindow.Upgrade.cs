using Quorvale.Engine;

namespace Quorvale;

// A level more: the moment for which one has collected.
public sealed partial class PlayerInfoWindow
{
    private const int MostCaps = 8;
    private const float FlightTime = 0.6f, TurnTime = 0.3f, PadAway = 1300;

    private bool isUpgrading;

    /// <summary>What he was like when the player last asked for a level that nobody has said yes to.</summary>
    private Before? asked;

    /// <summary>How far the academy was before it learnt from him.</summary>
    private (int Level, int Xp) academy;

    /// <summary>From the yes of the backend until the page is there again.</summary>
    public bool IsCelebrating => rise.ActiveSelf;

    private async Task UpgradeCharacterClick()
    {
        if (isUpgrading || Legend.nextLevelData is not { } next) return;
        if (!InternetChecker.connected)
        {
            Trouble.Tell("CHECK INTERNET CONNECTION");
            return;
        }
        isUpgrading = true;
        SoundManager.Instance.PlaySFXSound(SoundLibary.AbilitySounds.AbilityLess);
        asked = new Before(Legend.level, Legend.SkillsAt(Legend.currentLevelData), Legend.units, next, Me.AcademyLevel, Me.AcademyXp);
        try
        {
            await Me.Legends.UpgradeCharacter(Legend.id, null, OnRefused);
        }
        finally { isUpgrading = false; }
        if (!IsDestroyed) Rise();
    }

    private void OnRefused(ApiResponseException error)
    {
        if (!error.IsRefusal)
        {
            Trouble.Tell(error);
            return;
        }
        AnalyticsDetail.WarningPopupEvent("3", "char_upgrade_out_of_coin");
        Trouble.Tell("Insuficient Coins or Cards");
        upgrade.Punch(0.94f, 0.2f);
    }

    /// <summary>An answer may get lost on its way: then the player's record brings the news, a little later.</summary>
    private void UpgradeCard(CharacterUpgraded news)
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
        if (Me.myUser.Ftue.Upgrade == 1) _ = Me.Lessons.UpdateSquadFtueAsync(LessonProgress.Upgrade, 2);
        if (Object.IsActive) Celebrate(before);
    }

    private sealed record Before(int Level, int[] Skills, int Cards, Api.Level Price, int Academy, int AcademyXp);

    /// <summary>The page makes room for it.</summary>
    private void Celebrate(Before before)
    {
        var points = SpecialStepsPopup.StarsOf(Legend);
        var isNews = MilestoneKey(points) is { } key && Preferences.GetInt(key) == 0;
        if (isNews) Preferences.Set(MilestoneKey(points)!, 1);
        level.Level = before.Level;
        // The way back is the end of the moment.
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.HudPanel, new HudPanelProperties { IsOnlySeen = true });
        rise.Begin(new Gained(Legend, before.Skills, Legend.SkillsAt(Legend.currentLevelData), before.Price.Xp, isNews ? points : 0, NextUp),
            cards.Middle, upgrade);
        ShowPage(false);
        // One piece of news is enough: after a step of his own the academy says nothing.
        academy = isNews ? (Me.AcademyLevel, Me.AcademyXp) : (before.Academy, before.AcademyXp);
    }

    private void OnRisen()
    {
        level.Level = Legend.level;
        level.Punch(1.7f, 0.5f);
    }

    private void AfterUpgradeCycleComplete(CharacterFixedData? next)
    {
        if (next == null) UpdateUIValues();
        else TurnTo(next);
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.HudPanel, HudPanelProperties.ForWindow);
        ShowPage(true);
        // What the academy has learnt is shown there.
        if (Me.AcademyLevel > academy.Level) Doors.Open(UIController.UIWindowName.AcademyV2Window, new AcademyV2WindowProperties(academy.Level, academy.Xp));
    }

    /// <summary>All that is told of him goes out of the picture, or comes back.</summary>
    private void ShowPage(bool isShown, float seconds = TurnTime)
    {
        story.SetActive(false);
        asides.SetActive(isShown);
        stand.SetActive(isShown);
        pad.SlideTo(pad.At with { X = isShown ? -Theme.Current.Canvas.Side : PadAway }, seconds).With(isShown ? Eases.CubicOut : Eases.SineIn);
    }

    void IAnswersEscape.OnEscape() => rise.Hurry();

    /// <summary>His experience belongs to everybody: it flies up to the academy.</summary>
    private void FlyToAcademy(int xp)
    {
        var points = new Label(Root, $"+{xp} {{academy}}", Style.Title, Colour.White)
        {
            Place = Place.BottomLeft().About(0.5f, 0.5f), Outline = 6, At = level.Middle, TakesInput = false,
        };
        var to = Game.All<Widget>().FirstOrDefault(static each => each.Name == "academy" && each.IsActive)?.Middle
            ?? new System.Numerics.Vector2(level.Middle.X, Root.Height);
        points.Punch(1.4f, 0.25f);
        points.SlideTo(to, FlightTime - 0.15f).With(Eases.SineInOut).After(0.15f).Then(points.Destroy);
        var caps = new Widget(Root, "experience") { Place = Place.Fill(), TakesInput = false };
        for (var i = 0; i < Math.Clamp(xp / 2, 3, MostCaps); i++) new Icon(caps, "academy", 64);
        caps.Add<FlyAnimation>().Play(level.Position, new System.Numerics.Vector3(to, 0), FlightTime - 0.15f, caps.Destroy);
    }

    /// <summary>Each step is celebrated once.</summary>
    private string? MilestoneKey(int points) => points == 1 ? null
        : $"{Legend.mCharacterName}Character_{(Legend.isbatsman ? "SignatureShot" : "VariationBall")}_Level_Variation_{(points == 5 ? 5 : 3)}";

    /// <summary>Whoever leaves in the middle finds everything as it is now.</summary>
    private void StopCelebrating()
    {
        if (!IsCelebrating) return;
        rise.Stop();
        ShowPage(true, 0);
    }
}
