using Quorvale.Engine;

namespace Quorvale;

// The academy's level and the way to the next one. The bar fills from what the player saw last; a level that is reached fills it whole.
public sealed partial class HudPanel
{
    private const float BarTime = 0.5f;

    private (int Level, int Xp) seenAcademy = (-1, 0);

    private void SetAcademy(Observable<int> _, int before, int now)
    {
        // Level and experience come one after the other.
        if (Properties != null && Object.IsActive) this.After(0, OnAcademyXpUpdated);
    }

    private void OnAcademyXpUpdated()
    {
        var now = (Level: Me.AcademyLevel, Xp: Me.AcademyXp);
        if (now == seenAcademy) return;
        var before = seenAcademy;
        seenAcademy = now;
        academy.CancelTweens();
        var next = DataContainer.Instance.academyHolder.GetLevelXp(before.Level);
        if (before.Level < 0 || now.Level < before.Level || next < 0) UpdateAcedemyInfoHudAction(now.Level, now.Xp);
        else if (now.Level == before.Level) Fill(before.Xp, now.Xp).Then(() => academy.Punch(1.1f));
        else Fill(before.Xp, next).Then(() =>
        {
            UpdateAcedemyInfoHudAction(now.Level, 0);
            academy.Punch(1.3f, 0.5f);
            SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.CheckMarkOnLevelUpdated);
            Fill(0, now.Xp);
        });

        Tween Fill(int from, int to) => academy.Tween(BarTime, t => academy.Points = from + (int)((to - from) * t)).After(0.2f);
    }

    private void UpdateAcedemyInfoHudAction(int level, int xp) =>
        (academy.Level, academy.Points, academy.Next) = (level, xp, DataContainer.Instance.academyHolder.GetLevelXp(level));
}
