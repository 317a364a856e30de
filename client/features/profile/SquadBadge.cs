/*
 * Shows a badge's picture and moves it with two components: UIMagic swings it in when Init brings
 * a new picture, and Sway lets it float all the time. Both work on the inner picture, so the
 * widget's own Place stays free for whoever uses it.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>A squad's badge that lives: it comes in with a swing, and then breathes.</summary>
public sealed class SquadBadge : Widget
{
    private const float Swing = 0.5f;

    private readonly Image picture;
    private readonly UIMagic swing;

    public SquadBadge(SceneObject? parent) : base(parent, "badge")
    {
        picture = new Image(this) { Place = Place.Fill(), Whole = true };
        picture.Add<Sway>();
        swing = picture.Add<UIMagic>(static magic =>
        {
            magic.restAfterDutation = false;
            // The curve falls from 1 to 0 and is mapped onto 0 to 200, so the turn starts at 200,
            // is at 50 by half time and ends upright.
            magic.rotationSettings = new()
            {
                curveZ = static t => (1 - t) * (1 - t), remapRangeX = default, remapRangeY = default, remapRangeZ = new(0, 200), duration = Swing,
            };
            magic.scalingSettings = new()
            {
                curveX = Eases.BackOut, curveY = Eases.BackOut, remapRangeX = new(0.2f, 1), remapRangeY = new(0.2f, 1), remapRangeZ = new(1, 1),
                duration = Swing,
            };
        });
    }

    public void Init(string badge, bool withIntro = true)
    {
        // The same badge again neither reloads nor swings, so Init may be called on every refresh.
        if (picture.Picture == badge) return;
        picture.Picture = badge;
        if (withIntro) swing.ScaleAndRotate();
    }

    private sealed class Sway : Component
    {
        /// <summary>
        /// The sine swings 5 either way, and one round takes 2π / 1.6, about 3.9 seconds.
        /// </summary>
        protected override void OnUpdate() => ((Widget)Object).At = new(0, 5 * MathF.Sin((float)Time.RealNow * 1.6f));
    }
}
