using Api;
using Quorvale.Backend;

namespace Quorvale.Tests;

/// <summary>What all careers have earned, got and spent, and everything that was wrong with it.</summary>
internal sealed class Book
{
    private readonly Dictionary<string, (long Coins, long Gems)> income = [];
    private readonly Dictionary<string, int> times = [];
    private readonly HashSet<(int, string)> earned = [], paid = [];
    private readonly HashSet<int> broke = [];
    private readonly List<string> faults = [];

    public IReadOnlyList<string> Faults => faults;
    public IReadOnlyCollection<(int Player, string What)> PaidOnce => paid;
    public IReadOnlyDictionary<string, (long Coins, long Gems)> Income => income;

    /// <summary>How many players once had too few coins for any match.</summary>
    public int Broke => broke.Count;

    public IEnumerable<string> Names => times.Keys;

    /// <summary>How often something was seen, done or got.</summary>
    public int Times(string what) => times.GetValueOrDefault(what);

    public void Fault(Career who, string what)
    {
        if (faults.Count < 50) faults.Add($"player {who.Number}, {who.Habits.Name}: {what}");
    }

    public void Seen(string what) => times[what] = times.GetValueOrDefault(what) + 1;
    private void Add(string source, long coins, long gems) =>
        income[source] = (income.GetValueOrDefault(source).Coins + coins, income.GetValueOrDefault(source).Gems + gems);

    public void Earned(Career who, string what) => earned.Add((who.Number, what));
    public void HasNothing(Career who) => broke.Add(who.Number);
    public void Spent(Career who, string on, int coins, int gems = 0) => Add(on, -coins, -gems);
    public void Match(Career who, Tours tour, bool won, int coins) => Add("matches", coins, 0);

    public void Paid(Career who, string what, int coins, int gems)
    {
        // A spin, a free kit and a lost fee come again and again.
        var isOnce = what.Split(' ', '_')[0] is not ("fee" or "spin" or "day");
        if (isOnce && !paid.Add((who.Number, what))) Fault(who, $"{what} was paid a second time");
        Add(SourceOf(what), coins, gems);
        Seen(what);
    }

    /// <summary>Everything of this kind that was earned and not taken.</summary>
    public void PaidByMail(Career who, string kind)
    {
        foreach (var (player, what) in earned.Where(each => each.Item1 == who.Number && each.Item2.StartsWith(kind, StringComparison.Ordinal)).ToArray())
            paid.Add((player, what));
    }

    /// <summary>What somebody has earned and never got.</summary>
    public IEnumerable<string> Owed => earned.Except(paid).Select(static each => $"player {each.Item1} never got {each.Item2}");

    private static string SourceOf(string what) => what.Split(' ', '_')[0] switch
    {
        "mission" or "missions" => "missions",
        "milestone" => "milestones",
        "kit" or "free" => "kits",
        "top" => "events",
        "road" => "trophy road",
        "tour" => "tours",
        "day" => "daily gifts",
        var other => other,
    };
}
