/*
 * Registers stills of three-dimensional scenes: the ground, three short sequences and one batter
 * for each quality. Every recipe has the studio shoot a stage that its callback fills anew, so no
 * picture depends on another having been made. Movement is shown by starting an animation at a
 * share of its length and setting its speed to 0. Figure does this for people, the local Cut
 * numbers the frames of a sequence, and GearPictures.Hold puts the bat into the hand.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Pictures;

/// <summary>
/// What the coach's little films are cut from: a ground from the side, and batter, fielder and wicket in a few moments each. "quality_NAME": a batter
/// as each quality shows him.
/// </summary>
internal static class FilmPictures
{
    /// <summary>Shares of a stroke: he waits, lifts the bat, brings it down, hits, and follows through.</summary>
    private static readonly float[] Stroke = [0.02f, 0.25f, 0.35f, 0.45f, 0.55f, 0.7f];

    /// <summary>Hands ready, reaching, and there.</summary>
    private static readonly float[] Catch = [0.02f, 0.4f, 0.8f];

    public static void Add(Album album, Studio studio)
    {
        // The recipes take entries 0 and 4, so the table needs at least five, and its order
        // decides who is seen.
        var legends = Tables.Get<LegendEntry[]>("legends");
        album.Add("films/film_ground", () => studio.Shoot(1032, 640, new Vector3(13, 2.1f, -3), new Vector3(-30, 3.4f, -1), 34,
            static stage => EnvironmentManager.Build("Outdoor_Mumbai", stage), isCutOut: false), 80);
        // Six shares give film_bat_1 to film_bat_6. Figure returns the animator because Hold needs
        // its bones.
        Cut("film_bat", Stroke, (stage, share) => GearPictures.Hold(Figure(stage, legends[0], CharacterRole.Batter, "e_Shot_ff_strightdrive", share), "bat"));
        // The stage here is the "actor" object that Cut makes, so turning it turns the fielder
        // standing on it. WearRed looks for the view below the stage and therefore has to follow
        // Figure.
        Cut("film_catch", Catch, (stage, share) =>
        {
            Figure(stage, legends[4], CharacterRole.Fielder, "Fielding_Back_Ground_BoundarysaveMidHeight_Attempt", share);
            CharacterLook.WearRed(stage.GetBelow<ModelView>()!);
            // He looks at the batter.
            stage.LocalEuler = new Vector3(0, 180, 0);
        });
        // Share 0 takes the state of the standing wicket; the other frame is the flying one,
        // stopped at 6 percent.
        Cut("film_stumps", [0, 0.06f], static (stage, share) =>
        {
            var wicket = new SceneObject("stumps", stage) { LocalEuler = new Vector3(0, -58, 0) };
            var animator = wicket.Add<Animator>(static each => each.Model = Assets.Get<Model>("stumps"));
            wicket.Add<ModelView>(static view => view.Model = Assets.Get<Model>("stumps"));
            animator.Play(share == 0 ? nameof(AnimIdForStump.StumpEntryPoint) : nameof(AnimIdForStump.LeftandMiddleFastFlying), from: share).Speed = 0;
        });

        // Same batter, camera and moment, Stroke[4] = 0.55, so that only the quality differs
        // between these pictures. The whole name is put in lower case, folder included.
        foreach (var quality in Enum.GetValues<Quality>())
            album.Add($"quality/quality_{quality}".ToLowerInvariant(), () => studio.Shoot(620, 270, new Vector3(5.6f, 1.7f, -3.6f), new Vector3(0.2f, 0.66f, 0.6f), 19,
                stage =>
                {
                    EnvironmentManager.Build("Outdoor_Mumbai", stage);
                    GearPictures.Hold(Figure(stage, legends[0], CharacterRole.Batter, "e_Shot_ff_strightdrive", Stroke[4]), "bat");
                }, isCutOut: false, quality: quality), 80);

        void Cut(string name, float[] shares, Action<SceneObject, float> build)
        {
            for (var i = 0; i < shares.Length; i++)
            {
                // Read now and not in the lambda: by the time that runs, i equals the length of
                // shares and would point past its end.
                var share = shares[i];
                // Frames are numbered from 1. At a distance of 8 an angle of 19 degrees shows
                // about 2.7 from top to bottom, enough for a figure with a lifted bat.
                album.Add($"films/{name}_{i + 1}", () => studio.Shoot(360, 360, new Vector3(8, 1.25f, 0), new Vector3(0, 1.05f, 0), 19,
                    stage => build(new SceneObject("actor", stage), share)));
            }
        }
    }

    /// <summary>
    /// Puts a legend on the stage, frozen in one moment. The model is found by the legend's name in
    /// lower case, so the two have to agree. The role picks which parts of the model are shown.
    /// </summary>
    private static Animator Figure(SceneObject stage, LegendEntry legend, CharacterRole role, string state, float share)
    {
        var model = legend.Name.ToLowerInvariant();
        var figure = new SceneObject(model, stage);
        var animator = figure.Add<Animator>(each => each.Model = Assets.Get<Model>(model));
        figure.Add<ModelView>(view =>
        {
            view.Model = Assets.Get<Model>(model);
            view.Show(CharacterLook.PartsOf(role));
        });
        animator.Play(state, from: share).Speed = 0;
        return animator;
    }
}
