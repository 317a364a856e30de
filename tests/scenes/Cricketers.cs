/*
 * Sets up a field of animated players between two sets of stumps and keeps the bowler delivering
 * over and over. Build places them through Cricketer, which makes a figure and starts its
 * animation, and through Give, which hangs a bat or ball on a hand. Build then aims the camera
 * down the pitch and starts the loop in Again. Bowling, Batting and Camera are set only by Build,
 * so a derived scene must call it before using them.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale.Scenes;

/// <summary>A right-armer bowls over the wicket to a right-hander, seen from behind the bowler's end.</summary>
public class Cricketers : TestScene
{
    public static readonly string[] Fielder = CharacterLook.PartsOf(CharacterRole.Fielder), Himself = CharacterLook.PartsOf(CharacterRole.Himself),
        Batter = CharacterLook.PartsOf(CharacterRole.Batter);

    private static readonly string[] Names = ["arjun", "marcus", "maya", "finn"];

    public Animator Bowling { get; private set; } = null!;
    public Animator Batting { get; private set; } = null!;
    public Camera Camera { get; private set; } = null!;

    public override void Build()
    {
        // Both ends lie on the z axis: the bowler stands at positive z near the camera and looks
        // along yaw 180, the batter at negative z looks back along yaw 0.
        EnvironmentManager.Build("Outdoor_Jamaica");
        foreach (var end in new[] { -1, 1 }) Show("stumps", new SceneObject("stumps") { Position = new Vector3(0, 0, 13.616f * end) });

        Bowling = Cricketer(1, Himself, 0.75f, 14.6f, 180, "BowlDeliver");
        Batting = Cricketer(0, Batter, -0.2f, -11.9f, 0, "ReadyForShot", true);
        Give(Batting, "bat", Vector3.Zero);
        Give(Bowling, "ball", new Vector3(-0.035f, 0, 0.026f));
        Give(Cricketer(3, Batter, -1.6f, 12, 180, "ReadyToRun", true), "bat", Vector3.Zero);
        Cricketer(2, Fielder, 0.4f, -16.5f, 0, "FielderReadyToField");
        for (var i = 0; i < 9; i++)
        {
            // Nine directions 40 degrees apart, at distances of 18, 27 and 36 in turn. For i = 4
            // the distance is 27, which gives x = -4.06 and z = -26.7; the arctangent of the
            // negated place is a yaw of about 8.6 degrees, back towards the middle.
            var around = i * MathF.Tau / 9 + 0.5f;
            var (x, z) = (MathF.Sin(around) * (18 + i % 3 * 9), MathF.Cos(around) * (18 + i % 3 * 9));
            Cricketer(i, Fielder, x, z, float.RadiansToDegrees(MathF.Atan2(-x, -z)), i % 2 == 0 ? "FielderReadyToField" : "IdleFielderStand");
        }
        Camera = new SceneObject("camera") { Position = new Vector3(0, 3.4f, 22), LocalEuler = new Vector3(9, 180, 0), Tag = "MainCamera" }
            .Add<Camera>(camera => camera.FieldOfView = 34);
        Again();
        new SceneObject("speed").Add<Speedometer>();
    }

    private void Again() => Bowling.Play("BowlDeliver").At(0.99f, () =>
    {
        // The figure is a child of its "place", so local zero is the spot where it was put;
        // without this a delivery would start from wherever the last one had left him. Calling
        // Again from the callback asks for the next round, as each call sets one mark.
        Bowling.Object.LocalPosition = Vector3.Zero;
        Again();
    });

    public static Animator Cricketer(int who, string[] parts, float x, float z, float yaw, string state, bool isGuest = false)
    {
        // The place holds spot and direction, the figure below it only its own movement, so that
        // can be reset alone.
        var place = new SceneObject("place") { Position = new Vector3(x, 0, z), LocalEuler = new Vector3(0, yaw, 0) };
        var name = Names[who % Names.Length];
        var figure = new SceneObject(name, place);
        var animator = figure.Add<Animator>(a => a.Model = Assets.Get<Model>(name));
        var view = figure.Add<ModelView>(v => (v.Model, v.FarModel) = (Assets.Get<Model>(name), Assets.Get<Model>(name + "_far")));
        view.Show(parts);
        if (isGuest)
            foreach (var (material, colour) in new[] { ("Shirt", 0xFFD82C2Cu), ("Trousers", 0xFFB81F24u), ("Trim", 0xFFFFFFFFu),
                ("Helmet", 0xFFC8202Au), ("PadTrim", 0xFFD82C2Cu), ("GloveTrim", 0xFFD82C2Cu) })
                view.Colour(material, new SKColor(colour));
        // Starts each figure at another point of its animation, so that they don't move in step:
        // who = 8 gives 1.36 % 1 = 0.36.
        animator.Play(state, from: who * 0.17f % 1);
        return animator;
    }

    /// <summary>
    /// The thing becomes a child of the hand's bone and follows it; the offset is measured from
    /// that bone.
    /// </summary>
    public static void Give(Animator to, string what, Vector3 at) => Show(what, new SceneObject(what, to.Bone("Hold.R")) { LocalPosition = at });

    protected static void Show(string model, SceneObject where) => where.Add<ModelView>(view => view.Model = Assets.Get<Model>(model));
}
