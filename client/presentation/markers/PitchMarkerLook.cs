using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The rings on the pitch where the ball is to land. An ability can show a second one.</summary>
public sealed class PitchMarkerLook : FlatView
{
    /// <summary>So much of the marker the batter sees: it is not his. Gold would be lost on the sand of the pitch.</summary>
    private const float ForBatter = 0.6f;

    private const float DegreesPerSecond = 80;

    private static readonly SKColor Gold = new(0xFFFFC629), Ink = new(0xFF16224F);

    private Vector3? destination;

    public PhysicsSceneManager Match { get; set; } = null!;
    public bool IsSecond { get; set; }

    /// <summary>Of a second one; the first lies where the match has put it.</summary>
    public Vector3 Place { get; set; }

    /// <summary>Arrows lead from the marker to where it belongs.</summary>
    public void ActivatePitchMarkerArrowAssist(bool active, Vector3 target = default) => destination = active ? target with { Y = 0.02f } : null;

    protected override void Draw(FlatBatch batch)
    {
        if (!Match.Marker.IsPitchMarkerShown || Match.mFielderManager.mCurrentBowler == null) return;
        if (destination is { } target) DoAssistArrows(batch, Match.Marker.PitchMarkerPosition with { Y = 0.02f }, target);
        var blink = (Match.IsBowling && !Match.AtWork.View.Marker ? 0.5f + 0.5f * MathF.Sin((float)Time.Now * 30) : 1) * (Match.IsBatting ? ForBatter : 1);
        var at = (IsSecond ? Place : Match.Marker.PitchMarkerPosition) with { Y = 0.03f };
        var size = 0.42f * Match.Marker.PitchMarkerScale;
        var colour = Match.IsBatting ? SKColors.White : IsSecond ? new SKColor(0xFFE5392E) : Gold;
        batch.Ring(at, 0, size, colour, 0.28f * blink);
        batch.Ring(at, size * 0.94f, size * 1.12f, Ink, 0.9f * blink);
        batch.Ring(at, size * 0.8f, size * 0.95f, colour, blink);
        batch.Ring(at, size * 0.5f, size * 0.58f, colour, 0.9f * blink);
        batch.Ring(at, 0, size * 0.14f, SKColors.White, blink);
        if (Match.mCurrentGamePlayState != GamePlayState.eBowlingControlSelection) return;
        // While the bowler still aims, it turns. Seen from behind him it lies flat: more and smaller pieces would be crumbs.
        for (var i = 0; i < 3; i++)
        {
            var from = (float)(Time.Now * DegreesPerSecond % 360) + i * 120;
            batch.Ring(at, size * 1.28f, size * 1.44f, Ink, 0.9f * blink, from, from + 75);
        }
    }

    /// <summary>They run, and the nearer the marker comes, the clearer they are. There are none where it has all but arrived.</summary>
    private static void DoAssistArrows(FlatBatch batch, Vector3 from, Vector3 to)
    {
        const float apart = 1.1f, wide = 0.3f, deep = 0.6f, maxDistance = 12;
        var distance = Vector3.Distance(from, to);
        if (distance < 1) return;
        var (way, green) = ((to - from) / distance, Theme.Current[Role.Leaf].Light);
        var clear = Math.Clamp(1.2f - 1.2f * distance / maxDistance, 0.15f, 1);
        var side = new Vector3(way.Z, 0, -way.X) * wide;
        for (var at = 0.5f + (float)(Time.RealNow * 1.6 % apart); at < distance - 0.4f; at += apart)
        {
            var (tip, opacity) = (from + way * at, clear * MathF.Sin(at / distance * MathF.PI));
            var back = way * -deep;
            batch.Quad(tip, tip + side + back, tip + side + back * 2, tip + back, green, opacity: opacity);
            batch.Quad(tip, tip + back, tip - side + back * 2, tip - side + back, green, opacity: opacity);
        }
    }
}
