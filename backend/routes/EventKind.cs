namespace Quorvale.Backend;

/// <summary>What the backend has to know of a kind of event. One more is one more class, its id in <c>event.json</c>, and its twin in the game.</summary>
internal abstract class EventKind
{
    private static readonly Dictionary<string, EventKind> All = new() { ["top_scorer"] = new TopScorer() };

    /// <summary>Nobody can make more in one match.</summary>
    public abstract int MostScore { get; }

    public virtual string GroundOf(int match) => "Outdoor";

    /// <summary>What a computer team makes in a match that has come as far as a tour, the first one being 1. One plays in a table with one's like.</summary>
    public abstract int RivalScore(Random random, int tour);

    public static bool Knows(string id) => All.ContainsKey(id);
    public static EventKind Of(string id) => All[id];

    private sealed class TopScorer : EventKind
    {
        /// <summary>Two overs of sixes, with all that a booster may add.</summary>
        public override int MostScore => 150;
        public override string GroundOf(int match) => match == 2 ? "Indoor" : "Outdoor";
        public override int RivalScore(Random random, int tour) => 3 + tour + random.Next(16 + 5 * tour);
    }
}
