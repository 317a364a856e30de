/*
 * Registers a picture for each bat and ball of the gear table and gives Hold to the films, which
 * puts gear into a figure's hand. Show builds the small scene for a gear picture when the studio
 * asks for it.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Pictures;

/// <summary>"Bat_2D_KEY" and "Ball_2D_KEY": the gear of the table "gear".</summary>
internal static class GearPictures
{
    public static void Add(Album album, Studio studio)
    {
        var gear = Tables.Get<GearLooks>("gear");
        // The angle of 9.6 degrees at a distance of 4 shows about 0.67 of the scene; the ball's
        // 5.4 at a distance of 1 shows about 0.09.
        foreach (var bat in gear.Bats)
            album.Add($"gear/Bat_2D_{bat.Key}", () => studio.Shoot(300, 300, new Vector3(0, 0, 4), Vector3.Zero, 9.6f, stage =>
                Show(stage, "bat", bat, new Vector3(0, 0.235f, 0), new Vector3(0, 22, 0), 44)));
        foreach (var ball in gear.Balls)
            album.Add($"gear/Ball_2D_{ball.Key}", () => studio.Shoot(300, 300, new Vector3(0, 0, 1), Vector3.Zero, 5.4f, stage =>
                Show(stage, "ball", ball, Vector3.Zero, new Vector3(0, 62, 0), -24)));
    }

    /// <summary>
    /// Hung below the bone, so that it follows the pose of the hand. A bat sits right at the bone,
    /// anything else at the place in the palm.
    /// </summary>
    public static void Hold(Animator hand, string what) =>
        new SceneObject(what, hand.Bone("Hold.R"))
        {
            LocalPosition = what == "bat" ? Vector3.Zero : CharacterLook.InPalm,
        }.Add<ModelView>(view => view.Model = Assets.Get<Model>(what));

    private static void Show(SceneObject stage, string model, GearLook gear, Vector3 at, Vector3 turn, float lean)
    {
        // The lean has an object of its own so that it tilts the gear in the plane of the picture
        // after the gear has turned about its upright axis.
        var leaning = new SceneObject("leaning", stage) { LocalEuler = new Vector3(0, 0, lean) };
        new SceneObject(model, leaning) { LocalPosition = at, LocalEuler = turn }.Add<ModelView>(view =>
        {
            view.Model = Assets.Get<Model>(model);
            gear.Paint(view);
        });
    }
}
