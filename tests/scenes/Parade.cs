/*
 * Sets up a stage to look at in one pass of Build: a stadium, the figures of the legends table in
 * rows of nine, a line of wickets nearer the camera, and the camera itself. The figures are given
 * one animation each and then left alone. The wickets keep calling back, as Fall starts itself
 * again through each animator.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Scenes;

/// <summary>All legends side by side, each as he waits to be chosen, and the wicket in front of them, which falls in every way it can.</summary>
public sealed class Parade : TestScene
{
    private static readonly string[] Falls = ["StumpEntryPoint", "MiddleStumpSlow", "MiddleStumpFast", "RightStumpFast",
        "LeftandMiddleFastFlying", "StumpFastFlying"];

    public override void Build()
    {
        EnvironmentManager.Build("Outdoor_Jamaica");
        var legends = Tables.Get<LegendEntry[]>("legends");
        for (var i = 0; i < legends.Length; i++)
        {
            var name = legends[i].Name.ToLowerInvariant();
            // Nine to a row, with column i % 9 and row i / 9 in whole numbers: figure 10 stands at
            // x -3.9 and z -1.8, turned by 9 degrees. Across a row the turn goes from 12 to -12.
            var figure = new SceneObject(name, new SceneObject("place") { Position = new Vector3(i % 9 * 1.3f - 5.2f, 0, -1.8f * (i / 9)),
                LocalEuler = new Vector3(0, i % 9 * -3 + 12, 0) });
            var animator = figure.Add<Animator>(a => a.Model = Assets.Get<Model>(name));
            var view = figure.Add<ModelView>(v => (v.Model, v.FarModel) = (Assets.Get<Model>(name), Assets.Get<Model>(name + "_far")));
            view.Show(Cricketers.Himself);
            // Staggered starts keep neighbours out of step. The remainder holds the value below 1:
            // figure 6 gets 1.02 % 1, about 0.02.
            animator.Play("InfoScreenIdle_" + legends[i].Key, from: i * 0.17f % 1);
            if (animator.NoteOf(animator.State, "Bat") > 0) animator.Bone("Hold.R").Add<ModelView>(v => v.Model = Assets.Get<Model>("bat"));
            else if (animator.NoteOf(animator.State, "Ball") > 0)
                new SceneObject("ball", animator.Bone("Hold.R"))
                {
                    LocalPosition = new Vector3(-0.035f, 0, 0.026f),
                }.Add<ModelView>(v => v.Model = Assets.Get<Model>("ball"));
        }
        for (var i = 0; i < Falls.Length; i++)
        {
            var wicket = new SceneObject("wicket") { Position = new Vector3(i * 1.3f - 3.25f, 0, 2.4f), LocalScale = Vector3.One * 1.4f };
            var animator = wicket.Add<Animator>(a => a.Model = Assets.Get<Model>("stumps"));
            wicket.Add<ModelView>(v => v.Model = Assets.Get<Model>("stumps"));
            Fall(animator, Falls[i]);
        }
        new SceneObject("camera")
        {
            Position = new Vector3(0, 3.6f, 9.5f), LocalEuler = new Vector3(14, 180, 0), Tag = "MainCamera",
        }.Add<Camera>(camera => camera.FieldOfView = 46);
        new SceneObject("speed").Add<Speedometer>();
    }

    /// <summary>
    /// At 1.4 it calls itself with the same name, so the wicket falls again and again.
    /// </summary>
    private static void Fall(Animator wicket, string how) => wicket.Play(how).At(1.4f, () => Fall(wicket, how));
}
