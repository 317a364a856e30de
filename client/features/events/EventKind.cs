using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// A kind of event: what it is about, where its matches are played, and what counts in them. One more kind is one more class here, and one in
/// the backend's <c>events</c> folder; everything else goes by these questions.
/// </summary>
public abstract class EventKind
{
    public static IReadOnlyList<EventKind> All { get; } = [new TopScorerEvent()];

    /// <summary>The ids of its events begin with it.</summary>
    public abstract string Id { get; }
    public abstract string Name { get; }
    public abstract string Pin { get; }
    public virtual Role Tone => Role.Cherry;

    /// <summary>What is special about it, in two words each.</summary>
    public virtual IReadOnlyList<(string Pin, string Text)> Signs => [];

    /// <summary>What one has to know, page by page.</summary>
    public virtual IReadOnlyList<(string Pin, string Text)> Rules => [];

    /// <summary>Of the matches of an entry, counted from 1.</summary>
    public virtual StadiumType GroundOf(int match) => StadiumType.eOutdoor;

    /// <summary>What the player's innings is worth.</summary>
    public virtual int ScoreOf(Team mine) => mine.totalScore;

    public virtual string Verdict(int score) => "";

    public static EventKind Of(EventInfo? what) => All.FirstOrDefault(kind => what?.Id.StartsWith(kind.Id, StringComparison.Ordinal) ?? false) ?? All[0];
}

/// <summary>Three matches, one table: only the player bats, and every run counts.</summary>
public sealed class TopScorerEvent : EventKind
{
    private const int IndoorMatch = 2;

    public override string Id => "top_scorer";
    public override string Name => "TOP SCORER";
    public override string Pin => "event";

    public override IReadOnlyList<(string Pin, string Text)> Signs => [("bat", "ONLY YOU BAT"), ("hourglass", "2 OVERS"), ("run", "EVERY RUN COUNTS")];

    public override IReadOnlyList<(string Pin, string Text)> Rules =>
    [
        ("bat", "Only you bat. Two overs, four batters: score as many runs as you can."),
        ("home", "An entry is three matches: outdoors, indoors, outdoors. Your best score in each one counts."),
        ("podium", "Your runs add up to your place. When the event ends, the top places win coins, gems and kits."),
    ];

    public override StadiumType GroundOf(int match) => match == IndoorMatch ? StadiumType.eIndoor : StadiumType.eOutdoor;

    public override string Verdict(int score) => score < 20 ? "NICE TRY!" : score < 50 ? "GREAT!" : "EXCELLENT!";
}
