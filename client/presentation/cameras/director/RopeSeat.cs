using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>From where one sees a ball come to the rope. Nothing of the ground stands right before the lens there.</summary>
/// <param name="From">The share of the ball's way after which it is seen from here.</param>
/// <param name="Behind">Metres behind the rope.</param>
/// <param name="Beside">Metres beside the ball's way.</param>
/// <param name="View">Degrees.</param>
public readonly record struct RopeSeat(float From, float Behind, float Beside, float Height, float View)
{
    /// <summary>In the stands, behind those who reach for it. Those on the field are dots from there: one sits down when the ball is nearly there.</summary>
    public static readonly RopeSeat AmongSpectators = new(From: 0.74f, Behind: 16.2f, Beside: 3.5f, Height: 6.35f, View: 50);

    /// <summary>On the grass between rope and boards, where the ball runs past.</summary>
    public static readonly RopeSeat AtRope = new(From: 0.74f, Behind: 2.6f, Beside: 3.4f, Height: 1.25f, View: 31);

    /// <summary>A four comes down before the rope: from above one would see nothing behind it but grass, from here the other stands.</summary>
    public static readonly RopeSeat BelowFlight = AtRope with { Beside = 5.5f, Height = 1.7f, View = 34 };

    private bool IsInStands => Behind > 10;

    /// <param name="crossing">Where the ball comes over the rope.</param>
    /// <param name="radius">Metres from the middle to the rope.</param>
    public Vector3 At(Vector3 crossing, float radius)
    {
        var outwards = Vector3.Normalize(crossing with { Y = 0 });
        // On the side from which one looks along the pitch rather than across it.
        var aside = Vector3.Cross(Vector3.UnitY, outwards) * (crossing.X * crossing.Z < 0 ? 1 : -1);
        var place = outwards * (radius + Behind) + aside * Beside;
        if (IsInStands) place = BesideDoors(BesideBenches(BesideScreens(place, 7), crossing));
        return place with { Y = Height };
    }

    /// <summary>
    /// Behind both ends of the pitch stand white screens, and the big board beside one of them: neither from behind nor from before them one
    /// sees anything. The nearest place from which one does.
    /// </summary>
    /// <param name="more">Degrees that are wanted free besides.</param>
    public static Vector3 BesideScreens(Vector3 place, float more)
    {
        const float screen = 12, board = 21, between = -4.5f;
        var at = Angles.YawOf(place);
        var free = at > -board - more && at < screen + more ? at < between ? -board - more : screen + more
            : MathF.Abs(at) > 180 - screen - more ? MathF.CopySign(180 - screen - more, at)
            : at;
        return Turned(place, free - at);
    }

    /// <summary>Somebody who sits behind a bench of the teams sees its roof where the ball comes down.</summary>
    private static Vector3 BesideBenches(Vector3 place, Vector3 crossing)
    {
        // Of the way from the rope to whoever sits there, and in degrees half of a bench and the farthest that one moves up for it.
        const float toBench = 0.4f, half = 5.5f;
        const int most = 16;
        if (Tables.Get<PlaceTable>("places").Benches?.GetValueOrDefault("stadium") is not { } benches) return place;
        var (over, seat) = (Angles.YawOf(crossing), Angles.YawOf(place));
        for (var turn = 0; turn <= most; turn++)
            foreach (var way in (ReadOnlySpan<int>)[turn, -turn])
                if (!Array.Exists(benches, bench => MathF.Abs(Angles.Between(over + toBench * Angles.Between(over, seat + way), bench.Degrees)) < half))
                    return Turned(place, way);
        return place;
    }

    /// <summary>One of them is the background of whoever stands before this place of the rope.</summary>
    public static bool IsAtScreen(Vector3 place) => BesideScreens(place, 1) != place;

    /// <summary>The doors of a stand are as high as those who sit beside them: from behind one there is only its roof to be seen.</summary>
    private static Vector3 BesideDoors(Vector3 place)
    {
        const float free = 5;
        var toDoor = RingSeats.FromDoor(Angles.YawOf(place));
        return MathF.Abs(toDoor) < free ? Turned(place, MathF.CopySign(free, toDoor) - toDoor) : place;
    }

    private static Vector3 Turned(Vector3 place, float degrees) => Vector3.Transform(place, Angles.FromEuler(0, degrees, 0));
}
