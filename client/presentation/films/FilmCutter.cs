using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Cuts the little films of a match out of their shots, so that none looks like the last one: what a moment has of its own comes first.
/// The shots are in assets/data/timelines.json, what people do when they feel something in gestures.json.
/// </summary>
public sealed class FilmCutter(PhysicsSceneManager match)
{
    /// <summary>The role of the bench of those who are glad.</summary>
    public const string Bench = "bench";

    private readonly Turns shots = new(match.Chance.Beside(13)), gestures = new(match.Chance.Beside(19));
    private readonly HashSet<(CharacterId, string)> felt = [];
    private readonly HashSet<string> told = [];
    private readonly SceneObject stands = new("Those who cheer", match.Object), bench = new("Those on the bench", match.Object),
        rope = new("The rope", match.Object), crease = new("The crease", match.Object), sight = new("The ground behind him", match.Object);
    private readonly List<string> cut = [];
    private FilmMoment? moment;

    /// <summary>Over the rope, and lost all the same.</summary>
    public bool IsInVain => moment?.Has(["TooLate"]) == true;

    /// <summary>The shots of the last film.</summary>
    public IReadOnlyList<string> Shown => cut;

    public TimelineScript Cut(string film)
    {
        var script = TimelineScript.Find(film);
        if (script.Shots == null) return script;
        moment = new FilmMoment(match, told);
        cut.Clear();
        return script.CutTogether(Choose);
    }

    private string Choose(string[] group)
    {
        var fitting = Array.FindAll(group, shot => TimelineScript.Find(shot).When is not { } words || moment!.Has(words));
        // No film may stop a match because nothing in it is true.
        if (fitting.Length == 0) fitting = group;
        // What belongs to this very moment isn't kept for another one, and is told once in a match.
        var own = Array.FindAll(fitting, shot => TimelineScript.Find(shot).When is { } words && moment!.IsRare(words));
        var fresh = Array.FindAll(own, shot => !shots.Has(shot));
        var next = shots.Next(fresh.Length > 0 ? fresh : own.Length < fitting.Length ? [.. fitting.Except(own)] : fitting);
        if (TimelineScript.Find(next).Shots == null) cut.Add(next);
        return next;
    }

    /// <summary>What he does when he feels so: the first time what only he does, then what nobody has done for long.</summary>
    /// <returns>Nothing, when this is no feeling but a state.</returns>
    public string? GestureOf(Character? who, string feeling)
    {
        if (feeling == StrokeReplay.Stroke) return StrokeReplay.StrokeOf(match);
        // A six is more than a four.
        if (feeling == "HerosJoy") feeling = match.mScoreManager.ResultBehindNoBall == BallResult.eSix ? "Triumph" : "Joy";
        if (!GestureEntry.All.TryGetValue(feeling, out var known)) return null;
        if (who != null && known.Own != null && felt.Add((who.GetMyCharacterId, feeling)))
            return known.Own.Replace("*", who.GetMyCharacterId.ToString(), StringComparison.Ordinal);
        return gestures.Next(known.Ways);
    }

    /// <summary>Those behind the rope where the ball went over it.</summary>
    public Vector3 Stand => rope.ToWorld(new Vector3(0.6f, 2.6f, -7));

    /// <summary>Lends a film what lies round the field: the stand and the bench of those who are glad, and the rope where the ball went over it.</summary>
    public void SetTheScene(Timeline film)
    {
        // A left-hander is seen from his own side.
        crease.LocalScale = new Vector3(match.StrikerIsLefty ? -1 : 1, 1, 1);
        Put("crease", crease, new Vector3(match.StrikerIsLefty ? 0.45f : -0.45f, 0, Pitch.Guard - 0.4f), 0);
        // A stick from him to the camera, as this ground wants it.
        var view = GroundView.Of(match.Fixture.mCurrentStadiumName);
        Put("sight", sight, new Vector3(3.4f, 0, 3), view.Behind + 180, -view.Above);
        var glad = match.mScoreManager.currentBallResult.IsOut() ? -match.Innings.SideThatBats : match.Innings.SideThatBats;
        var ball = match.BallPosition;
        if (Game.First<CloseFans>()?.BlockOf(glad, ball) is { } block) Put("stands", stands, block.Place, block.Yaw);
        if (Game.First<Substitutes>()?.BenchOf(glad) is { } team) Put(Bench, bench, team.Place, team.Yaw);
        if (match.IsOutdoor && ball with { Y = 0 } is var way && way.Length() > 1)
            Put("rope", rope, Vector3.Normalize(way) * match.Fixture.GetCurrentStadiumSizeUnit, Angles.YawOf(way) + 180);

        void Put(string role, SceneObject mark, Vector3 at, float yaw, float pitch = 0)
        {
            (mark.Position, mark.Euler) = (at, new Vector3(pitch, yaw, 0));
            film.Lend(role, mark);
        }
    }
}

/// <summary>What people do when they feel something.</summary>
/// <param name="Own">A state that each legend has in his own way; * stands for his key.</param>
public sealed record GestureEntry(string[] Ways, string? Own = null)
{
    public static Dictionary<string, GestureEntry> All => Tables.Get<Dictionary<string, GestureEntry>>("gestures");

    private static readonly string[] BetweenBalls = ["Gathered", "RunMade", "Beaten", "Fooled"];

    /// <summary>What fielders and batters do between two balls: whoever is in the middle of it may go over into something else.</summary>
    public static bool PassesTime(string state)
    {
        foreach (var feeling in BetweenBalls)
            if (All[feeling].Ways.Contains(state)) return true;
        return false;
    }
}
