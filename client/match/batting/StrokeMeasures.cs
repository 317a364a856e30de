using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Where bat and ball meet in each stroke, taken from the animations themselves: what is seen is what is played.</summary>
public sealed class StrokeMeasures
{
    /// <summary>The middle of the blade, from the hand that holds the bat.</summary>
    private static readonly Vector3 SweetSpot = new(0, -0.46f, 0.06f);

    private readonly Dictionary<ShotAnimId, (Vector3 Meets, float Seconds)> known = [];

    public StrokeMeasures()
    {
        var model = new SceneObject("Stroke measures");
        var animator = model.Add<Animator>(static animator => animator.Model = Assets.Get<Model>("arjun"));
        foreach (var stroke in Enum.GetValues<ShotAnimId>())
        {
            if (stroke == ShotAnimId.eNone) continue;
            var (name, contact) = (stroke.ToString(), animator.ContactOf(stroke.ToString()));
            known[stroke] = (animator.PointAt(name, contact, "Hold.R", SweetSpot) * Character.Size, contact * animator.LengthOf(name));
        }
        model.Destroy();
    }

    /// <summary>From the feet of a right-hander, and in seconds from the start of the stroke.</summary>
    public static (Vector3 Meets, float Seconds) Take(ShotAnimId stroke) => Game.Service<StrokeMeasures>().known[stroke];
}
