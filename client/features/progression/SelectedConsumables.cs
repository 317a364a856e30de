using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The boosters that the player takes into his next match: at most one for batting and one for bowling. For the match after it he
/// chooses anew: nobody shall lose one that he has forgotten.
/// </summary>
public sealed class SelectedConsumables
{
    public ConsumableType Batting { get => Read("BattingConsumableType"); set => Preferences.Set("BattingConsumableType", (int)value); }
    public ConsumableType Bowling { get => Read("BowlingConsumableType"); set => Preferences.Set("BowlingConsumableType", (int)value); }

    private readonly List<ConsumableType> used = [];

    /// <summary>Those of the last match, as far as there are more.</summary>
    public IEnumerable<ConsumableType> More => used.Where(static type => CountOf(type) > 0);

    /// <summary>Into a match for nothing nobody takes any.</summary>
    public bool StayAtHome { get; set; }

    public static SelectedConsumables Mine => Game.Service<SelectedConsumables>();

    /// <summary>What comes along: as long as he has one.</summary>
    public ConsumableType Taken(bool batting) =>
        (batting ? Batting : Bowling) is var chosen && !StayAtHome && Owned(chosen).Any(static item => item.Units > 0) ? chosen : default;

    /// <summary>Takes it along, in the place of another; or leaves it at home, if it was to come.</summary>
    public void Choose(ConsumableType type)
    {
        if (Booster.Of(type).IsForBatters) Batting = Batting == type ? default : type;
        else Bowling = Bowling == type ? default : type;
    }

    /// <summary>
    /// The match begins, and takes them; but for one in whose place his gear brings another. However it ends, they are not chosen for the next one.
    /// </summary>
    public Task UseUp()
    {
        var team = TeamDataHolder.OfPlayer();
        used.Clear();
        used.AddRange(new[] { true, false }.Where(batting => !ConsumableManager.IsBroughtByGear(team, batting)).Select(Taken)
            .Where(static type => type != default));
        if (used.Contains(Batting)) Batting = default;
        if (used.Contains(Bowling)) Bowling = default;
        return UserSession.Instance.Goods.DeductUserConsumablesAsync([.. used.Select(static type => Owned(type).First(static item => item.Units > 0).Id)]);
    }

    public static int CountOf(ConsumableType type) => Owned(type).Sum(static item => item.Units ?? 0);

    private static IEnumerable<Api.Consumable> Owned(ConsumableType type) =>
        UserSession.Instance.Goods.GetMyConsumableList().Where(item => type != default && item.Type == (int)type);

    private static ConsumableType Read(string name) =>
        Enum.IsDefined((ConsumableType)Preferences.GetInt(name)) ? (ConsumableType)Preferences.GetInt(name) : default;
}
