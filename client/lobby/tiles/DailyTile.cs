using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>
/// Which gift of the week comes next, and whether it waits or how long it still takes. A day after the seventh the next week begins.
/// </summary>
public sealed class DailyTile(SceneObject parent) : LobbyTile(parent, "gift", "DAILY")
{
    private RewardLook? gift;

    public override bool IsOffered => !TimeUtils.DailyRewardHasEnded();
    protected override object? Appearance => (base.Appearance, gift);

    protected override void Open() => Doors.Open(UIController.UIWindowName.DailyRewardsWindow);

    protected override void ShowNews()
    {
        if (!Doors.IsOpen(UIController.UIWindowName.DailyRewardsWindow)) return;
        // Without one: a parcel.
        Show(ref gift, DataContainer.Instance.dailyRewardHolder.Next is { } next ? RewardLook.Of(next.RewardType, next.RewardItem, 1) : null);
        Text = $"DAY {TimeUtils.GetCurrentDay() + 1}";
        (Flag, FlagRole) = TimeUtils.DailyRewardHasClaim() ? ("CLAIM", Role.Gain)
            : (IsPointedAt ? ClockText.Digits(TimeUtils.GetDailyRewardTimeRemaining()) : "", Role.Slate);
    }

    protected override void PaintPicture(Pen pen, float x, float y, float size, Tone? tone)
    {
        if (gift == null) base.PaintPicture(pen, x, y, size, tone);
        else gift.Paint(pen, SKRect.Create(x - size * 0.6f, y - size * 0.5f, size * 1.2f, size));
    }

    protected override void PaintMarks(Pen pen, SKRect box)
    {
        if (gift != null) pen.Pin("gift", box.Right - 34, box.Bottom - 68, 46);
        base.PaintMarks(pen, box);
    }
}
