/*
 * Remembers where its object was in the last Seconds and draws a ribbon through those places.
 * OnLateUpdate alone adds places and drops old ones, while Draw only reads them, from the newest
 * to the oldest. Width, colour and opacity all follow from the age of a place.
 */
using System.Numerics;
using SkiaSharp;

namespace Quorvale.Engine;

/// <summary>A ribbon of light behind something that moves: a ball, the end of a bat. It follows real updates, however few pictures are drawn.</summary>
public sealed class Trail : FlatView
{
    private const int Most = 120;

    private readonly (Vector3 At, double Time)[] path = new (Vector3, double)[Most];
    /// <summary>
    /// The path is a ring: first is the oldest place and the newest lies at (first + count - 1) %
    /// Most. With first 118 and count 5 that is 2.
    /// </summary>
    private int first, count;

    public float Seconds { get; set; } = 0.4f;
    public float Width { get; set; } = 0.08f;
    public SKColor Head { get; set; } = SKColors.White;
    public SKColor Tail { get; set; } = SKColors.White;
    public float Opacity { get; set; } = 0.8f;

    /// <summary>1 adds light only, 0 covers what is behind.</summary>
    public float Glow { get; set; } = 0.6f;

    /// <summary>Without it the ribbon fades away where it is.</summary>
    public bool IsDrawing { get; set; } = true;

    public void Clear() => count = 0;

    protected internal override void OnLateUpdate()
    {
        while (count > 0 && Time.Now - path[first].Time > Seconds) Drop();
        // Less than about 3 mm from the newest place adds nothing, so the ribbon of a resting
        // thing runs out.
        if (!IsDrawing || (count > 0 && Vector3.DistanceSquared(path[(first + count - 1) % Most].At, Position) < 1e-5f)) return;
        // When full, the oldest place makes room, even if it is younger than Seconds.
        if (count == Most) Drop();
        path[(first + count++) % Most] = (Position, Time.Now);
    }

    protected internal override void OnDisabled()
    {
        base.OnDisabled();
        Clear();
    }

    protected internal override void Draw(FlatBatch batch)
    {
        if (count < 2) return;
        var side = Vector3.Zero;
        for (var i = count - 1; i > 0; i--)
        {
            var (from, to) = (path[(first + i - 1) % Most], path[(first + i) % Most]);
            var across = Vector3.Cross(to.At - from.At, batch.Eye - to.At);
            if (across.LengthSquared() < 1e-10f) continue;
            across = Vector3.Normalize(across) * Width / 2;
            float start = Share(to.Time), end = Share(from.Time);
            if (side == Vector3.Zero) side = across * start;
            var next = across * end;
            batch.Ribbon(to.At - side, to.At + side, from.At + next, from.At - next, Mix(start), Mix(end), Opacity * start, Opacity * end, Glow, isSoft: true);
            // The next piece starts with the edge on which this one ended, so no gap opens at
            // bends.
            side = next;
        }
    }

    private void Drop()
    {
        first = (first + 1) % Most;
        count--;
    }

    /// <summary>
    /// 1 for now, 0 at the age of Seconds: 0.1 s of 0.4 s gives 0.75.
    /// </summary>
    private float Share(double time) => Math.Clamp(1 - (float)((Time.Now - time) / Seconds), 0, 1);

    private SKColor Mix(float head) => new((byte)(Tail.Red + (Head.Red - Tail.Red) * head), (byte)(Tail.Green + (Head.Green - Tail.Green) * head),
        (byte)(Tail.Blue + (Head.Blue - Tail.Blue) * head));
}
