using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

// What abilities let grow, run and glow on the pitch, so that one sees what holds in this ball.

/// <summary>Something that an ability paints into the world. It comes up within a moment.</summary>
internal abstract class Spell : FlatView
{
    private const float SecondsToCome = 0.6f;

    private readonly double since = Time.Now;

    public PhysicsSceneManager Match { get; set; } = null!;

    /// <summary>From 0 to 1 while it comes.</summary>
    protected float Grown => Eases.SineOut(Math.Clamp((float)(Time.Now - since) / SecondsToCome, 0, 1));

    /// <summary>What stands right before the camera would cover the ball.</summary>
    protected static bool IsBeforeEye(FlatBatch batch, Vector3 foot) => Vector3.Distance(foot, batch.Eye with { Y = foot.Y }) < 7;

    protected Vector3 Striker => Match.mBatsmanManager.GetStrikerBatsmanPosRoot with { Y = 0 };

    /// <summary>A piece of a cord that shows its whole width to the camera.</summary>
    protected static void Cord(FlatBatch batch, Vector3 from, Vector3 to, float thickFrom, float thickTo, SKColor colour, float opacity = 1, float glow = 0)
    {
        var aside = Vector3.Cross(to - from, batch.Eye - from);
        if (aside.LengthSquared() < 1e-8f) return;
        aside = Vector3.Normalize(aside) / 2;
        batch.Quad(from - aside * thickFrom, from + aside * thickFrom, to + aside * thickTo, to - aside * thickTo, colour, opacity: opacity, glow: glow);
    }
}

/// <summary>The pitch has turned into quicksand: it drifts, and whoever stands on it sinks in.</summary>
internal sealed class QuickSand : Spell
{
    private const float HalfWidth = 1.9f, End = 13.6f, Y = 0.02f, Gap = 1.1f;

    private static readonly SKColor Wet = new(0xFFAB6E32), Crest = new(0xFFE6B970), Deep = new(0xFF6B3F18);

    protected override void Draw(FlatBatch batch)
    {
        var (grown, drift) = (Grown, (float)(Time.Now * 0.4 % Gap));
        batch.Quad(new Vector3(-HalfWidth, Y, -End), new Vector3(HalfWidth, Y, -End), new Vector3(HalfWidth, Y, End), new Vector3(-HalfWidth, Y, End), Wet, opacity: 0.85f * grown);
        for (var z = drift - End; z < End; z += Gap)
            for (var part = 0; part < 8; part++)
            {
                var (from, to) = (OnCrest(part, z), OnCrest(part + 1, z));
                batch.Quad(from, to, to + Vector3.UnitZ * 0.16f, from + Vector3.UnitZ * 0.16f, Crest, opacity: 0.7f * grown);
            }
        Sink(batch, Striker, grown);
        if (Match.mBatsmanManager.mNonStrikerBatsman is { } other) Sink(batch, other.Position with { Y = 0 }, grown);
    }

    private static Vector3 OnCrest(int part, float z)
    {
        var x = -HalfWidth + part * HalfWidth / 4;
        return new Vector3(x, Y + 0.005f, z + 0.22f * MathF.Sin(x * 2.2f + z * 1.7f));
    }

    /// <summary>Rings that close in on his feet, or on whatever else goes down there.</summary>
    public static void Sink(FlatBatch batch, Vector3 feet, float grown)
    {
        for (var ring = 0; ring < 3; ring++)
        {
            var away = 1 - (float)((Time.Now * 0.6 + ring / 3.0) % 1);
            batch.Ring(feet with { Y = Y + 0.01f }, 1.1f * away, 1.1f * away + 0.1f, Deep, (1 - away) * grown);
        }
        batch.Ring(feet with { Y = Y + 0.012f }, 0, 0.42f, Deep, 0.7f * grown);
    }
}

/// <summary>The mark has gone down in sand. Whirls wander over the pitch, and the ball may land in any of them.</summary>
internal sealed class SunkenMarker : Spell
{
    private const int Whirls = 5;
    private const float Nearest = -9.6f, Gap = 1.9f, Across = 0.75f, Turn = 0.9f;

    protected override void Draw(FlatBatch batch)
    {
        for (var i = 0; i < Whirls; i++)
        {
            var (sin, cos) = MathF.SinCos((float)(Time.Now * Turn) + i * 2.4f);
            QuickSand.Sink(batch, new Vector3(sin * Across, 0, Nearest + Gap * i + cos * 0.4f), Grown);
        }
    }
}

/// <summary>Mist creeps over the pitch from one end to the other. It lies flat: the ball flies above it, and is never behind it.</summary>
internal sealed class LowMist : Spell
{
    private const int Banks = 54;
    private const float HalfWidth = 3.4f, End = 11, Opacity = 0.5f, Drift = 0.55f;

    private static readonly SKColor White = new(0xFFF4F8FC), Grey = new(0xFFD5DFEA);

    protected override void Draw(FlatBatch batch)
    {
        for (var bank = 0; bank < Banks; bank++)
        {
            // Spread evenly however many there are, and each on its own way across.
            var (share, row) = (bank * 0.618034f % 1, (bank + 0.5f) / Banks);
            var across = (float)((share + Time.Now * Drift / (2 * HalfWidth) * (bank % 2 == 0 ? 1 : -1)) % 1);
            if (across < 0) across++;
            var (sin, cos) = MathF.SinCos(bank * 2.4f + (float)Time.Now * 0.12f);
            var wide = (1.1f + bank % 5 * 0.16f) * Grown;
            // At its sides it thins out, and there one bank goes and another one comes.
            var opacity = Opacity * MathF.Sin(across * MathF.PI) * Grown;
            batch.Sprite(SpriteShape.Smoke, new Vector3((across * 2 - 1) * HalfWidth, 0.05f + bank % 4 * 0.02f, (row * 2 - 1) * End),
                new Vector3(cos, 0, sin) * wide, new Vector3(-sin, 0, cos) * wide, bank % 3 == 0 ? Grey : White, opacity);
        }
    }
}

/// <summary>Roots come out of the pitch and wind round the striker's legs.</summary>
internal sealed class GrownRoots : Spell
{
    private const int Roots = 9, Pieces = 9;
    private const float Height = 0.72f, Thick = 0.085f;

    private static readonly SKColor Bark = new(0xFF6E4320), Light = new(0xFF9A6432), Leaf = new(0xFF3FA83A);

    protected override void Draw(FlatBatch batch)
    {
        var (feet, grown) = (Striker, Grown);
        batch.Ring(feet + Vector3.UnitY * 0.022f, 0, 0.7f * grown, Bark, 0.45f);
        for (var root = 0; root < Roots; root++)
        {
            var before = On(root, 0);
            for (var piece = 1; piece <= Pieces * grown; piece++)
            {
                var (now, share) = (On(root, piece / (float)Pieces), piece / (float)Pieces);
                Cord(batch, feet + before, feet + now, Thick * (1.15f - share), Thick * (1.04f - share), root % 2 == 0 ? Bark : Light);
                before = now;
            }
            if (grown >= 1) batch.Sprite(SpriteShape.Star, feet + On(root, 0.75f), batch.Right * 0.07f, batch.Up * 0.07f, Leaf);
        }
    }

    /// <summary>From the ground, where it comes out, once half round to his knee.</summary>
    private static Vector3 On(int root, float share)
    {
        var (sin, cos) = MathF.SinCos(root * MathF.Tau / Roots + share * 2.6f);
        var away = float.Lerp(0.85f, 0.2f, MathF.Sqrt(share));
        return new Vector3(sin * away, Height * share * share * (1 + root % 3 * 0.18f), cos * away);
    }
}

/// <summary>A roof of glowing panels hangs low over the pitch: nothing gets up past it.</summary>
internal sealed class Ceiling : Spell
{
    /// <summary>Seen from below, and above every delivery.</summary>
    private const float Height = 4.4f, HalfWidth = 6, From = -8, To = 16, Panel = 3, Frame = 0.05f, Lamp = 0.9f, Edge = 0.6f;

    private static readonly SKColor Roof = new(0xFF2E4396), Beam = new(0xFFDCE8F8), Glow = new(0xFFFF5A4E), Warning = new(0xFFFFC629), Ink = new(0xFF16224F);

    protected override void Draw(FlatBatch batch)
    {
        // Whoever looks down on the pitch, as a bowler does who chooses his ball, would see nothing else.
        if (Camera.Main is { } camera && camera.Position.Y > Height) return;
        // It comes down.
        var y = Height + 6 * (1 - Grown);
        for (var z = From; z < To; z += Panel)
        {
            // Light runs along it, towards the batter.
            var lit = MathF.Max(0, MathF.Sin((float)(Time.Now * 3 % MathF.Tau) + z * 0.35f));
            for (var x = -HalfWidth; x < HalfWidth; x += Panel)
            {
                Lay(batch, x, y, z, Frame, Roof, 0.85f, glow: 0);
                Lay(batch, x, y - 0.01f, z, Lamp, Glow, 0.25f + 0.75f * lit, lit);
            }
        }
        for (var z = From; z <= To; z += Panel) Cord(batch, new Vector3(-HalfWidth, y, z), new Vector3(HalfWidth, y, z), 2 * Frame, 2 * Frame, Beam);
        for (var x = -HalfWidth; x <= HalfWidth; x += Panel) Cord(batch, new Vector3(x, y, From), new Vector3(x, y, To), 2 * Frame, 2 * Frame, Beam);
        Warn(batch, y, To);
    }

    /// <param name="rim">As much of the panel stays free on each side.</param>
    private static void Lay(FlatBatch batch, float x, float y, float z, float rim, SKColor colour, float opacity, float glow) =>
        batch.Quad(new Vector3(x + rim, y, z + rim), new Vector3(x + Panel - rim, y, z + rim), new Vector3(x + Panel - rim, y, z + Panel - rim), new Vector3(x + rim, y, z + Panel - rim), colour, opacity: opacity, glow: glow);

    /// <summary>Mind your head: slanting stripes along an edge.</summary>
    private static void Warn(FlatBatch batch, float y, float z)
    {
        const float stripe = 0.75f, slant = 0.35f;
        for (var i = 0; i * stripe < 2 * HalfWidth; i++)
        {
            var (left, right) = (i * stripe - HalfWidth, (i + 1) * stripe - HalfWidth);
            batch.Quad(new Vector3(left, y - Edge, z), new Vector3(right, y - Edge, z), new Vector3(MathF.Min(HalfWidth, right + slant), y, z), new Vector3(MathF.Min(HalfWidth, left + slant), y, z), i % 2 == 0 ? Warning : Ink);
        }
    }
}

/// <summary>Golden lanes beside the pitch, on which arrows run from crease to crease: each run is worth more.</summary>
internal sealed class RunningLanes : Spell
{
    private const float Inner = 1.62f, Wide = 0.5f, End = 12.4f, Gap = 1.6f, Y = 0.024f, Speed = 5;

    protected override void Draw(FlatBatch batch)
    {
        var (gold, reach, shift) = (Theme.Current[Role.Sun].Light, End * Grown, (float)(Time.Now * Speed % Gap));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var (inner, outer) = (Inner * side, (Inner + Wide) * side);
            batch.Quad(new Vector3(inner, Y, -reach), new Vector3(outer, Y, -reach), new Vector3(outer, Y, reach), new Vector3(inner, Y, reach), gold, opacity: 0.9f);
            var middle = (inner + outer) / 2;
            for (var at = shift - reach; at < reach - 0.7f; at += Gap)
            {
                // One lane leads up the pitch, the other one down.
                var (foot, tip) = (at * side, (at + 0.55f) * side);
                foreach (var half in (ReadOnlySpan<float>)[inner, outer])
                    batch.Quad(new Vector3(half, Y + 0.004f, foot), new Vector3(middle, Y + 0.004f, tip), new Vector3(middle, Y + 0.004f, tip + 0.35f * side), new Vector3(half, Y + 0.004f, foot + 0.35f * side), SKColors.White, opacity: 0.95f);
            }
        }
    }
}

/// <summary>The whole way of the ball, before it has gone it: down to where it will pitch, and on to the bat.</summary>
internal sealed class ForeseenWay : Spell
{
    private const float Thick = 0.15f;

    protected override void Draw(FlatBatch batch)
    {
        var state = Match.mCurrentGamePlayState;
        if (!Match.Delivery.myBowlingDataUpdated || state is < GamePlayState.eBowlerRunnerUp or > GamePlayState.eBowlerThrowBall) return;
        var (points, violet, beat) = (Match.Trajectory.dataHolder, Theme.Current[Role.Violet].Base, (int)(Time.Now * 30));
        for (var i = 1; i < points.Length && points[i].Z > -11; i++)
        {
            // What the ball has behind it is gone.
            if (state == GamePlayState.eBowlerThrowBall && points[i].Z > Match.BallPosition.Z) continue;
            Cord(batch, points[i - 1], points[i], Thick, Thick, violet, 0.8f);
            // Light runs along it, towards him.
            if ((i - beat % 6 + 6) % 6 < 3) Cord(batch, points[i - 1], points[i], Thick * 0.5f, Thick * 0.5f, SKColors.White);
        }
        batch.Ring(Match.Trajectory.P3 with { Y = 0.03f }, 0.22f, 0.34f, violet);
    }
}

/// <summary>The grass is charged: sparks jump over it everywhere, and will not let the ball go.</summary>
internal sealed class ChargedGrass : Spell
{
    private const int Arcs = 34, Pieces = 8;
    private const float Nearest = 5, Farthest = 32, Seconds = 0.12f, BeforeEye = 9, Bend = 2.6f, Bow = 0.5f, Jag = 0.35f;

    private static readonly SKColor Blue = new(0xFF2F6BFF), Pale = new(0xFF9FD8FF);

    protected override void Draw(FlatBatch batch)
    {
        var (striker, beat) = (Striker, (int)(Time.Now / Seconds));
        for (var arc = 0; arc < Arcs; arc++)
        {
            // Each jumps elsewhere with every third beat, flickers in between, and looks the same in every picture of a beat.
            var (place, shape) = (unchecked((uint)((beat + arc) / 3 * 7919 + arc * 104729)), unchecked((uint)(beat * 15485863 + arc * 32452843)));
            var (sin, cos) = MathF.SinCos(Next(ref place) * MathF.Tau);
            var away = Nearest + (Farthest - Nearest) * Next(ref place);
            var from = striker + new Vector3(sin * away, 0.05f, cos * away);
            if (Vector3.Distance(from, batch.Eye) < BeforeEye) continue;
            var (way, length) = (Next(ref place) * MathF.Tau, 0.35f + 0.3f * Next(ref place));
            batch.Glow(new Vector3(from.X, 0.3f, from.Z), 1.6f, Blue, 0.15f + 0.25f * Next(ref shape));
            for (var piece = 1; piece <= Pieces; piece++)
            {
                var (aside, ahead) = MathF.SinCos(way + Bend * (Next(ref shape) - 0.5f));
                // It leaps from the ground and comes down again, and ends in a tip.
                var share = piece / (float)Pieces;
                var to = new Vector3(from.X + aside * length, 0.05f + 4 * share * (1 - share) * (Bow + Jag * Next(ref shape)), from.Z + ahead * length);
                var (thickFrom, thickTo) = (1.1f - share + 1f / Pieces, 1.1f - share);
                Cord(batch, from, to, 0.26f * thickFrom, 0.26f * thickTo, Blue, 0.4f, glow: 0.5f);
                Cord(batch, from, to, 0.11f * thickFrom, 0.11f * thickTo, Pale, 0.9f, glow: 0.5f);
                Cord(batch, from, to, 0.045f * thickFrom, 0.045f * thickTo, SKColors.White);
                from = to;
            }
        }
    }

    private static float Next(ref uint number)
    {
        number = unchecked(number * 1664525 + 1013904223);
        return (number >> 8) / (float)(1 << 24);
    }
}

/// <summary>Where the ball will pitch, two currents part: it can turn either way, and as far.</summary>
internal sealed class TwoCurrents : Spell
{
    private const int Pieces = 10;
    private const float Aside = 1.15f, BatZ = -11.6f, Y = 0.04f;

    private static readonly SKColor Deep = new(0xFF1E5FD0), Foam = new(0xFFBFE6FF);

    protected override void Draw(FlatBatch batch)
    {
        if (!Match.Marker.IsPitchMarkerShown || Match.mCurrentGamePlayState > GamePlayState.eBowlerThrowBall) return;
        var (from, beat) = (Match.Marker.PitchMarkerPosition with { Y = Y }, (float)(Time.Now * 1.6 % 1));
        for (var turn = 0; turn < 12; turn++) batch.Ring(from, 0.5f, 0.62f, turn % 2 == 0 ? Deep : Foam, 1, turn * 30 + (float)(Time.Now * 200 % 360), turn * 30 + 24 + (float)(Time.Now * 200 % 360));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var before = from;
            for (var piece = 1; piece <= Pieces; piece++)
            {
                var share = piece / (float)Pieces;
                var now = new Vector3(from.X + side * Aside * share * share, Y, float.Lerp(from.Z, MathF.Min(BatZ, from.Z - 1.5f), share));
                var isFoam = MathF.Abs(share - beat) < 0.16f;
                Cord(batch, before, now, 0.2f, 0.2f, isFoam ? Foam : Deep);
                before = now;
            }
            var way = Vector3.Normalize(new Vector3(side * 0.8f, 0, -1));
            var across = new Vector3(-way.Z, 0, way.X) * 0.3f;
            batch.Quad(before + across, before + way * 0.5f, before - across, before, Deep);
        }
    }
}

/// <summary>Where a ball has gone through a wall there is a hole, and cracks run from it.</summary>
internal sealed class HoleInWall : Spell
{
    private const int Corners = 13;

    private static readonly SKColor Dark = new(0xFF131A30), Broken = new(0xFFF4EBD8);

    protected override void Draw(FlatBatch batch)
    {
        var middle = Object.Position with { Y = MathF.Max(Object.Position.Y, 1.1f) };
        for (var i = 0; i < Corners; i++)
        {
            var (from, to) = (Corner(i, 1), Corner(i + 1, 1));
            batch.Quad(middle + from * 1.18f, middle + to * 1.18f, middle, middle, Broken);
            batch.Quad(middle + from, middle + to, middle, middle, Dark);
            if (i % 2 == 0) Cord(batch, middle + from, middle + Corner(i, 2.4f + i % 3 * 0.5f), 0.12f, 0.02f, Dark);
        }
    }

    private Vector3 Corner(int i, float away)
    {
        var (sin, cos) = MathF.SinCos(i % Corners * MathF.Tau / Corners);
        var radius = (0.85f + 0.3f * (i % Corners * 7 % 5 / 4f)) * away;
        return Vector3.Transform(new Vector3(cos * radius, sin * radius, 0), Object.LocalRotation);
    }
}

/// <summary>Each man in the field stands in a block of ice.</summary>
internal sealed class IceBlocks : Spell
{
    private const float Half = 0.85f, Height = 2.9f;

    private static readonly SKColor Ice = new(0xFF8FD8FF), Deep = new(0xFF3D9BFF);

    protected override void Draw(FlatBatch batch)
    {
        var up = Vector3.UnitY * (Height * Grown);
        foreach (var fielder in Match.mFielderManager.mTotalFielders)
        {
            // Bowler and keeper still have to bowl and to keep: they freeze when the ball is theirs to fetch.
            if (!Match.mFielderManager.Others.Contains(fielder) && (fielder != Match.mFielderManager.GetActiveFielder || fielder.mIsFielderRunning)) continue;
            var foot = fielder.Position with { Y = 0.02f };
            if (IsBeforeEye(batch, foot)) continue;
            for (var side = 0; side < 4; side++)
            {
                var (a, b) = (foot + Corner(side), foot + Corner(side + 1));
                batch.Ribbon(a, b, b + up, a + up, Deep, Ice, 0.55f, 0.6f);
                Cord(batch, a, a + up, 0.05f, 0.05f, SKColors.White, 0.95f);
                Cord(batch, a + up, b + up, 0.05f, 0.05f, SKColors.White, 0.95f);
            }
            batch.Quad(foot + Corner(0) + up, foot + Corner(1) + up, foot + Corner(2) + up, foot + Corner(3) + up, SKColors.White, opacity: 0.5f);
        }
    }

    private static Vector3 Corner(int number) => (number % 4) switch { 0 => new(-Half, 0, -Half), 1 => new(Half, 0, -Half), 2 => new(Half, 0, Half), _ => new(-Half, 0, Half) };
}

/// <summary>The whole side is wide awake: light stands around each of them, and most around the bowler.</summary>
internal sealed class WakeLights : Spell
{
    private const int Sides = 10;

    private static readonly SKColor Green = new(0xFF12C97F), Gold = new(0xFFFFC629);

    protected override void Draw(FlatBatch batch)
    {
        var (grown, beat) = (Grown, 0.75f + 0.25f * MathF.Sin((float)Time.Now * 6));
        var bowler = Match.mFielderManager.mCurrentBowler?.mMyFielder;
        foreach (var fielder in Match.mFielderManager.mTotalFielders)
        {
            var (isBowler, foot) = (fielder == bowler, fielder.Position with { Y = 0.03f });
            if (IsBeforeEye(batch, foot)) continue;
            var (colour, high, wide) = (isBowler ? Gold : Green, (isBowler ? 2.6f : 1.7f) * grown, isBowler ? 0.95f : 0.8f);
            batch.Ring(foot, wide * 0.82f, wide, colour, beat);
            for (var side = 0; side < Sides; side++)
            {
                var (a, b) = (foot + Way(side) * wide, foot + Way(side + 1) * wide);
                batch.Ribbon(a, b, b + Vector3.UnitY * high, a + Vector3.UnitY * high, colour, colour, 0.55f * beat, 0);
            }
        }
    }

    private static Vector3 Way(int side)
    {
        var (sin, cos) = MathF.SinCos(side * MathF.Tau / Sides);
        return new Vector3(sin, 0, cos);
    }
}

/// <summary>A beam of light stands over each man who was not there before: from the bat one sees which gaps are gone.</summary>
internal sealed class CopyBeams : Spell
{
    private const float High = 9, Wide = 0.55f;

    private static readonly SKColor Blue = new(0xFF46C8FF);

    protected override void Draw(FlatBatch batch)
    {
        foreach (var fielder in Match.mFielderManager.mTotalFielders)
        {
            if (!Match.mFielderManager.IsAdditional(fielder)) continue;
            var foot = fielder.Position with { Y = 0.03f };
            Cord(batch, foot, foot + Vector3.UnitY * High * Grown, Wide, Wide, Blue, 0.5f, glow: 0.5f);
            Cord(batch, foot, foot + Vector3.UnitY * High * Grown, Wide * 0.3f, Wide * 0.3f, SKColors.White, 0.7f);
            batch.Ring(foot, 0.9f, 1.3f, Blue);
        }
    }
}

/// <summary>Where the bowler's stumps were, light runs in rings, and whoever throws there throws at nothing.</summary>
internal sealed class LostStumps : Spell
{
    private const int Rings = 3;
    private const float Widest = 3, High = 1.5f;

    private static readonly Vector3 Place = new(0, 0.03f, 13.6f);

    protected override void Draw(FlatBatch batch)
    {
        var (violet, beat) = (Theme.Current[Role.Violet].Light, 0.45f + 0.35f * MathF.Sin((float)Time.Now * 7));
        for (var ring = 0; ring < Rings; ring++)
        {
            var share = (float)((Time.Now * 0.7 + ring / (double)Rings) % 1);
            batch.Ring(Place, Widest * share, Widest * share + 0.35f, violet, (1 - share) * Grown);
        }
        // A breath of them is left.
        foreach (var x in (ReadOnlySpan<float>)[-0.26f, 0, 0.26f]) Cord(batch, Place + Vector3.UnitX * x, Place + new Vector3(x, High, 0), 0.11f, 0.11f, violet, beat * Grown);
    }
}
