using Quorvale.Engine;

namespace Quorvale;

/// <summary>All gems that the day gives away: the captain is glad of them, and one key takes them.</summary>
public sealed class DayGems : LivingPoster
{
    public DayGems(SceneObject shelf, IReadOnlyList<ShopPack> packs, Action taken) : base(shelf, "today's gems")
    {
        OwnSize = BaseShopPackItem.Standard with { X = 470 };
        ShopPack[] waiting = [.. packs.Where(static pack => pack.Wait == TimeSpan.Zero)];
        var poster = new BaseShopPackItem(this, "", "TODAY'S GEMS", "TAKE ALL", taken, waiting.Length > 0 ? $"{{gem}} {waiting.Sum(static pack => pack.TotalItemCount)} FREE" : "MORE TOMORROW", tone: Role.Sky) { Place = Place.Fill() };
        if (waiting.Length == 0) poster.WaitFor(packs.Min(static pack => pack.Wait));
        if (UserSession.Instance.Captain is not { } captain) return;
        var stage = StageIn(poster);
        stage.LoadCharacter(captain, null, () =>
        {
            var habits = stage.GetCharacter!.Object.Get<Habits>()!;
            if (waiting.Length > 0) habits.Do("Celebrate");
            else habits.Greet();
        });
    }
}
