using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The academy's level and the way to the next one. The bar fills from what the player saw last; a level that is reached fills it whole.
/// </summary>
public sealed class AcademyCounter(AcademyPlate plate)
{
    private const float BarTime = 0.5f;

    private (int Level, int Xp) seen = (-1, 0);

    private static UserSession Me => UserSession.Instance;

    public void Count()
    {
        var now = (Level: Me.AcademyLevel, Xp: Me.AcademyXp);
        if (now == seen) return;
        var before = seen;
        seen = now;
        plate.CancelTweens();
        var next = DataContainer.Instance.academyHolder.GetLevelXp(before.Level);
        if (before.Level < 0 || now.Level < before.Level || next < 0) Show(now.Level, now.Xp);
        else if (now.Level == before.Level) Fill(before.Xp, now.Xp).Then(() => plate.Punch(1.1f));
        else Fill(before.Xp, next).Then(() =>
        {
            Show(now.Level, 0);
            plate.Punch(1.3f, 0.5f);
            SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.CheckMarkOnLevelUpdated);
            Fill(0, now.Xp);
        });

        Tween Fill(int from, int to) => plate.Tween(BarTime, t => plate.Points = from + (int)((to - from) * t)).After(0.2f);
    }

    private void Show(int level, int xp) => (plate.Level, plate.Points, plate.Next) = (level, xp, DataContainer.Instance.academyHolder.GetLevelXp(level));
}
