/*
 * Shows one legend at a time before a plain colour, with buttons and arrow keys to change legend,
 * animation, background and quality. The fields subject and state are indices into legends and
 * states, and SetSubject and SetAnimation are what change them. SetSubject rebuilds the figure
 * below place and then calls SetAnimation, which plays the state and renews the caption. Keys sits
 * on place itself, so it outlives each figure.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale.Scenes;

/// <summary>
/// For whoever makes figures: any legend doing anything, before a plain colour, in each quality. Arrow keys turn the figure and change what it does.
/// </summary>
public sealed class LookDevelopment : TestScene
{
    private static readonly (string Name, SKColor Colour)[] Backgrounds =
        [("DEFAULT", new SKColor(128, 128, 128)), ("BATTING", new SKColor(0, 255, 0)), ("BOWLING", new SKColor(0, 0, 255))];

    private readonly LegendEntry[] legends = Tables.Get<LegendEntry[]>("legends");
    /// <summary>
    /// Idle stands first, so the starting index 0 shows it; the ways of all gestures follow in
    /// order, without repeats among themselves.
    /// </summary>
    private readonly string[] states = ["Idle", .. GestureEntry.All.Values.SelectMany(static each => each.Ways).Distinct().Order()];
    private readonly SceneObject place = new("place");
    private Label told = null!;
    private int subject, state;

    public override void Build()
    {
        new SceneObject("camera")
        {
            Position = new Vector3(0, 1.25f, 4.6f), LocalEuler = new Vector3(1, 180, 0), Tag = "MainCamera",
        }.Add<Camera>(static camera => camera.FieldOfView = 34);
        var canvas = new Canvas("tools");
        told = new Label(canvas, "", Style.Heading, Colour.White) { Place = Place.Top(30), Outline = 5 };
        var tools = new Column(canvas) { Place = Place.TopLeft(40, 110), Gap = 16 };
        Offer("NEXT LEGEND", () => SetSubject(subject + 1));
        Offer("NEXT ANIMATION", () => SetAnimation(state + 1));
        foreach (var (name, colour) in Backgrounds) Offer(name, () => SetBackground(colour));
        // Offer reads the variable tools at each call, so from here on its buttons go into the
        // right-hand column.
        tools = new Column(canvas) { Place = Place.TopRight(40, 110), Gap = 16 };
        foreach (var quality in Enum.GetValues<Quality>()) Offer(quality.ToString().ToUpperInvariant(), () => Renderer.Instance.Quality = quality);
        place.Add<Keys>(keys => keys.Tools = this);
        SetBackground(Backgrounds[0].Colour);
        // This comes last because it ends in SetAnimation, which writes to the caption made above.
        SetSubject(0);

        void Offer(string what, Action action) => new Button(tools, what) { Name = what }.Clicked += action;
    }

    private void SetSubject(int which)
    {
        // Adding the length lets a step below zero wrap round: with 10 legends, -1 becomes 9 and
        // 10 becomes 0. A value below minus the length would still give a negative index.
        subject = (which + legends.Length) % legends.Length;
        // The copy keeps the loop sound while Destroy changes the children. Only the figure goes;
        // place keeps its turn, so the next legend is seen from the same side.
        foreach (var old in place.Children.ToArray()) old.Destroy();
        var model = Assets.Get<Model>(Legends.Get(legends[subject].Id).Model);
        var figure = new SceneObject(legends[subject].Key, place);
        figure.Add<Animator>(animator => animator.Model = model);
        figure.Add<ModelView>(view => view.Model = model).Show(Cricketers.Himself);
        // The state is kept from one legend to the next, so the same movement can be compared.
        SetAnimation(state);
    }

    private void SetAnimation(int which)
    {
        state = (which + states.Length) % states.Length;
        // Needs a figure below place, so SetSubject must have run before.
        place.GetBelow<Animator>()!.Play(states[state]);
        told.Text = $"{legends[subject].Key}: {states[state]}";
    }

    /// <summary>
    /// The same colour above and below, and no haze, leave an even background.
    /// </summary>
    private static void SetBackground(SKColor colour) => Surroundings.Current = new Surroundings { SkyTop = colour, SkyBottom = colour, HazeMost = 0 };

    private sealed class Keys : Component
    {
        private const float DegreesASecond = 120;

        public LookDevelopment Tools { get; set; } = null!;

        protected override void OnUpdate()
        {
            var host = Game.Current.Host;
            if (host.KeysPressed.Contains(Key.Up)) Tools.SetAnimation(Tools.state - 1);
            if (host.KeysPressed.Contains(Key.Down)) Tools.SetAnimation(Tools.state + 1);
            // Both keys together cancel out. Scaled by Time.Delta, a full turn takes three seconds
            // at any picture rate.
            var turn = (host.KeysHeld.Contains(Key.Right) ? 1 : 0) - (host.KeysHeld.Contains(Key.Left) ? 1 : 0);
            if (turn != 0) Object.LocalEuler += new Vector3(0, turn * DegreesASecond * Time.Delta, 0);
        }
    }
}
