using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale.Scenes;

/// <summary>
/// For whoever makes places: a click on a board shows what a ball would make it do, THICK AIR how the place looks until its own air comes back, and
/// below the pointer one reads which of the boxes it touches. PLACE=Indoor_Dubai shows another hall.
/// </summary>
public sealed class PlaceDevelopment : TestScene
{
    public override void Build()
    {
        var hall = Enum.Parse<StadiumName>(Environment.GetEnvironmentVariable("PLACE") ?? nameof(StadiumName.Indoor_Kolkata));
        Ground(hall);
        var camera = new SceneObject("camera") { Position = new Vector3(0, 4, -8), Tag = "MainCamera" }.Add<Camera>(static camera => camera.FieldOfView = 50);
        camera.Object.Add<WallCollide>(wall => wall.Layout = Tables.Get<ArenaTable>("arena").Layouts.ContainsKey(hall.ToString()) ? hall.ToString()
            : Tables.Get<ArenaTable>("arena").Layouts.Keys.First());
        var canvas = new Canvas("tools");
        new Button(canvas, "THICK AIR", () => new SceneObject("air").Add<FogSettingsResetter>()) { Place = Place.TopLeft(40, 40) };
        Widget[] boxes = [.. Enumerable.Range(0, 3)
            .Select(i => new Panel(canvas, PanelKind.Float) { Name = $"box {i}", Place = Place.BottomLeft(60 + 330 * i, 60 + 50 * i, 300, 160) })];
        new Label(canvas, "", Style.Strong, Colour.White)
        {
            Name = "overlaps", Place = Place.Top(40), Outline = 5,
        }.Add<OverlapTest>(test => test.Boxes = boxes);
    }

    /// <summary>Where somebody clicks on a wall, a ball has hit it.</summary>
    public sealed class WallCollide : Component
    {
        public string Layout { get; set; } = "";

        protected override void OnUpdate()
        {
            foreach (var touch in Game.Current.Host.Touches)
                if (touch.Phase == TouchPhase.Began && Hit(Object.Get<Camera>()!.ToRay(touch.Position)) is { } at)
                    BallPositionDetermine.ShowImpact(WorthOf(at), at);
        }

        private static Vector3? Hit(Ray sight)
        {
            var hall = Tables.Get<ArenaTable>("arena");
            var at = sight.From + sight.Direction * hall.ToWall(sight.From, sight.Direction);
            return at.Y > 0 && at.Y < hall.Gallery ? at : null;
        }

        private BallResult WorthOf(Vector3 at) => Tables.Get<ArenaTable>("arena").Zones(Layout)
            .MinBy(zone => Vector3.Distance(at, Vector3.Clamp(at, zone.Where - zone.Size / 2, zone.Where + zone.Size / 2))).Result;
    }

    /// <summary>The place's own air comes back by itself, and once more a while later: whatever was loaded meanwhile may have brought its own.</summary>
    public sealed class FogSettingsResetter : Component
    {
        private const float DelayInSeconds = 2, SecondDelayInSeconds = 5;

        private static readonly SKColor Thick = new(205, 214, 222);

        private Surroundings own = null!;

        protected override void OnCreated()
        {
            own = Surroundings.Current;
            Surroundings.Current = own with { Haze = Thick, HazeFrom = 2, HazeTo = 45, HazeMost = 0.95f };
            this.After(DelayInSeconds, Reset);
            this.After(DelayInSeconds + SecondDelayInSeconds, () =>
            {
                Reset();
                Object.Destroy();
            });
        }

        private void Reset() => Surroundings.Current = own;
    }

    /// <summary>A box around the pointer, and those that it touches.</summary>
    public sealed class OverlapTest : Component
    {
        private static readonly Vector2 Half = new(40, 40);

        public Widget[] Boxes { get; set; } = [];
        public string Told => ((Label)Object).Text;

        protected override void OnUpdate()
        {
            var pointer = Game.Service<Canvases>().FromWindow(Game.Current.Host.Hover);
            ((Label)Object).Text = $"Pointer overlaps: {Which(Overlaps)}   Pointer contains: {Which(box => IsWithin(box.ToCanvas(box.Box.Min)))}";

            string Which(Func<Widget, bool> such) =>
                string.Join(", ", Boxes.Index().Where(each => such(each.Item)).Select(static each => each.Index)) is { Length: > 0 } found ? found : "none";

            bool IsWithin(Vector2 point) => Vector2.Abs(point - pointer) is var off && off.X <= Half.X && off.Y <= Half.Y;

            bool Overlaps(Widget box) => IsWithin(Vector2.Clamp(pointer, box.ToCanvas(box.Box.Min), box.ToCanvas(box.Box.Max)));
        }
    }
}
