using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// From afar the crowd is painted on the stands. Where a camera comes close to them, people with faces and hands stand at the seats that it
/// sees: they jump when their side has something to cheer, and stretch for a ball that comes down among them.
/// </summary>
public sealed class CloseFans : Component
{
    /// <summary>
    /// Metres of half a picture's height up to which one sees that painted people are flat. Where the processor draws by
    /// itself it has no time for hundreds of others.
    /// </summary>
    private static float Close => Renderer.Instance.Quality < Quality.High ? 3.2f : 5;

    /// <summary>Metres from whoever sits among them: nearer, one back would fill his picture, and these figures are too simple for that.</summary>
    private const float Nearest = 3;

    /// <summary>How much farther than its edges a picture is filled.</summary>
    private const float Spare = 1.15f;

    /// <summary>Numbers of the figures in fans.glb.</summary>
    private static readonly int[] Ours = [1, 2, 3, 4, 5], Guests = [6, 7, 8, 9], Neutral = [10, 11, 12, 3, 8];
    private const int Kinds = 13, WithFoamHand = 5;

    private readonly List<Fan>[] kinds = [.. Enumerable.Range(0, Kinds).Select(static _ => new List<Fan>())];
    private readonly int[] taken = new int[Kinds];

    /// <summary>By night the lamps of the stands are warm: in the cold light of the towers alone all faces would be grey.</summary>
    private static readonly Vector3 LampLight = new(1, 0.9f, 0.78f);
    private readonly List<Fan> shown = [];
    private readonly List<SceneObject> chairs = [];
    private int chairsTaken;
    private Patch? patch;
    private float seconds, since;

    public EnvironmentManager Place { get; set; } = null!;
    public Seating Seats { get; set; } = null!;

    /// <summary>Those who stand there now.</summary>
    public IReadOnlyList<Fan> Shown => shown;

    /// <summary>The nearest block that holds with a side, in its front rows, and the way they look there: as near to its middle as one sees only people.</summary>
    public (Vector3 Place, float Yaw)? BlockOf(int side, Vector3 near)
    {
        const float row = 2;
        const int farthest = 8, beside = 7;
        var first = (int)Seats.Of(near).Seat / Seating.Block;
        for (var away = 0; away <= farthest; away++)
            foreach (var block in new[] { first + away, first - away })
                foreach (var aside in (ReadOnlySpan<int>)[0, 3, -3, 6, -6, 9, -9])
                    if (Seats.Find(block * Seating.Block + Seating.Block / 2 + aside, (int)row + 3) is { } seat && Seating.SideOf(seat) == side
                        && !IsBesideDoor(seat) && Seats.At(seat, row) is var found && !IsBehindScreen(found.Place))
                        return found;
        return null;

        // One would look at its white frame, and into the dark.
        bool IsBesideDoor(int seat)
        {
            const int inPicture = 7;
            for (var i = -inPicture; i <= inPicture; i++)
                if (Seats.Find(seat + i, (int)row) == null) return true;
            return false;
        }

        // Before those at both ends of the pitch stands a white wall.
        bool IsBehindScreen(Vector3 at) => Place.m_BoundaryBoardManager is { Course.Gap: > 0 and var gap }
            && MathF.Abs(at.X) < MathF.Abs(at.Z) * MathF.Tan(float.DegreesToRadians(gap + beside));
    }

    /// <summary>The seats that a camera sees from close by, and whether it stands among them.</summary>
    private readonly record struct Patch(float Seat, float Row, float Beside, float Above, float Below, bool IsAmong);

    /// <summary>While the ground is built: a whole stand full would take too long in the middle of a match.</summary>
    protected override void OnStarted()
    {
        const int ofEach = 60, seats = 320;
        foreach (var kind in (ReadOnlySpan<int>)[.. Ours, .. Guests, .. Neutral])
            while (taken[kind] < ofEach) Take(kind).Body.SetActive(false);
        while (chairsTaken < seats) TakeChair().SetActive(false);
        chairsTaken = 0;
        Array.Clear(taken);
    }

    protected override void OnUpdate()
    {
        if (Camera.Main is not { } camera || SeenBy(camera) is not { } seen)
        {
            Leave();
            return;
        }
        if (patch is not { } now || now.IsAmong != seen.IsAmong || MathF.Abs(now.Seat - seen.Seat) > seen.Beside * (Spare - 1) + 1
            || MathF.Abs(now.Row - seen.Row) > 1.5f)
            Gather(seen);
        seconds += Time.Delta;
        since += Time.Delta;
        foreach (var fan in shown) fan.Move(seconds, Wanted(fan, seen.IsAmong), seen.IsAmong);
    }

    private Patch? SeenBy(Camera camera)
    {
        const float farthest = 45, step = 0.5f, above = 2.5f;
        var (eye, way, open) = (camera.Position, camera.Object.Forward, camera.Rise);
        var (seat, row) = Seats.Of(eye);
        if (row >= -0.5f)
            return row < Seats.Rows.Count && eye.Y < Seats.FloorAt(row) + above && Vector3.Dot(way, eye with { Y = 0 }) < 0
                ? new Patch(seat, row, 9, -0.7f, 3.5f, true) : null;
        if (way.Y > open + 0.3f) return null;
        for (var away = step; away < farthest; away += step)
        {
            var at = eye + way * away;
            (seat, row) = Seats.Of(at);
            if (row < 0 || row > Seats.Rows.Count || at.Y > Seats.FloorAt(row) + 0.8f) continue;
            var (half, rows) = (away * open, away * open * Spare / Seats.Rows.Rise);
            // Too far away, or only the wall below them.
            return half > Close || Seats.FloorAt(0) - at.Y > half ? null : new Patch(seat, row, Seats.Within(half * camera.Aspect * Spare), rows, rows, false);
        }
        return null;
    }

    private void Leave()
    {
        if (patch == null) return;
        patch = null;
        foreach (var fan in shown) fan.Body.SetActive(false);
        for (var i = 0; i < chairsTaken; i++) chairs[i].SetActive(false);
        shown.Clear();
        chairsTaken = 0;
        Place.Spectators.LeaveFree(default, 0);
    }

    private void Gather(Patch seen)
    {
        Leave();
        (patch, since) = (seen, 0);
        Array.Clear(taken);
        if (!seen.IsAmong && Seats.Find((int)seen.Seat, (int)seen.Row) is { } middle)
            Place.Spectators.LeaveFree(Seats.At(middle, seen.Row).Place, seen.Beside / Seats.Within(1));
        for (var row = Math.Max(0, (int)MathF.Ceiling(seen.Row - seen.Below)); row <= Math.Min(Seats.Rows.Count - 1, seen.Row + seen.Above); row++)
            for (var seat = (int)(seen.Seat - seen.Beside); seat <= seen.Seat + seen.Beside; seat++)
                if (Seats.Find(seat, row) is { } found) TakeSeat(row, found);
    }

    private void TakeSeat(int row, int seat)
    {
        if (seat % Seating.Block == 0) return; // Stairs.
        PutChair(row, seat);
        if (Draw(0) < 0.06f) return; // Here and there a place that nobody took.
        if (patch!.Value.IsAmong && Vector3.Distance(Seats.At(seat, row).Place, Camera.Main!.Position with { Y = Seats.FloorAt(row) }) < Nearest) return;
        // Whoever bats has hit the ball among his own people.
        var side = patch.Value.IsAmong && PhysicsSceneManager.Instance is { } match ? match.IsBatting ? 1 : -1 : Seating.SideOf(seat);
        var figures = side > 0 ? Ours : side < 0 ? Guests : Neutral;
        var kind = figures[LookOf(row, seat, figures.Length)];
        // Whoever sits among them wants to see the ball.
        var fan = Take(kind == WithFoamHand && patch.Value.IsAmong ? figures[0] : kind);
        (fan.At, fan.Yaw) = Seats.At(seat, row + 0.16f * Draw(2) - 0.08f);
        fan.Yaw += 28 * Draw(3) - 14;
        (fan.Side, fan.Temper, fan.Joy) = (side, Draw(4), patch.Value.IsAmong ? 0.5f : Mood(side));
        fan.Body.LocalScale = Vector3.One * (0.92f + 0.16f * Draw(5));
        fan.Body.SetActive(true);
        shown.Add(fan);

        // Everybody always sits at the same place.
        float Draw(int what) => Chance.Once((row * 7919 + seat) * 8 + what, 1000) / 1000f;
    }

    /// <summary>One of so many: along a row all have their turn before the first one comes again, so that nobody cheers beside his double.</summary>
    private static int LookOf(int row, int seat, int looks)
    {
        // From anywhere, forwards or backwards.
        var draw = Chance.Once(row, 1000);
        return (draw / 2 + seat * (draw % 2 == 0 ? 1 : looks - 1)) % looks;
    }

    private SceneObject TakeChair()
    {
        if (chairsTaken == chairs.Count)
        {
            chairs.Add(Fan.Raise("Seat", Object));
            if (Place.IsNight) Fan.Light(chairs[^1], LampLight);
        }
        return chairs[chairsTaken++];
    }

    private void PutChair(int row, int seat)
    {
        var chair = TakeChair();
        (chair.LocalPosition, var yaw) = Seats.At(seat, row);
        (chair.LocalEuler, chair.LocalScale) = (new Vector3(0, yaw, 0), new Vector3(1 / Seats.Within(Seating.Width), 1, 1));
        chair.SetActive(true);
    }

    private Fan Take(int kind)
    {
        var of = kinds[kind];
        if (taken[kind] == of.Count)
        {
            of.Add(new Fan(kind, Object));
            if (Place.IsNight) of[^1].Light(LampLight);
        }
        return of[taken[kind]++];
    }

    private float Mood(int side) => side == 0 ? 0.7f * MathF.Max(Place.Spectators.MoodOf(1), Place.Spectators.MoodOf(-1)) : Place.Spectators.MoodOf(side);

    /// <summary>Whoever sits where the ball comes down gets up before the others shout.</summary>
    private float Wanted(Fan fan, bool isAmong) => isAmong ? Math.Clamp(0.45f + (since - 0.5f * fan.Temper) * 2.5f, 0.45f, 1) : Mood(fan.Side);
}
