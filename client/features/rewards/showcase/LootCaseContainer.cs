using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A kit bag in three dimensions. It drops in, shakes, bursts open and throws things out; coins and gems fly out of it by themselves.</summary>
public sealed class LootCaseContainer : LiveStage
{
    private const float Fall = 0.34f, FallsFrom = 2.9f, LidAngle = -118, AjarAngle = -24, LidBack = -0.31f, LidHeight = 0.42f, Wide = 41, Nearer = 2.2f;
    private const int MostPieces = 26;

    private readonly SceneObject bag, lid, podium;
    private readonly ModelView[] views;
    private readonly List<Piece> pieces = [];

    /// <summary>The angle that is seen once it stands: the less, the larger it is.</summary>
    public float Near { get; init; } = 34;

    public LootCaseContainer(SceneObject? parent) : base(parent, "kit bag")
    {
        TakesInput = false;
        Camera.Object.LocalPosition = new Vector3(0, 1.75f, -4.4f);
        Look(Wide);
        bag = new SceneObject("bag", Set) { LocalEuler = new Vector3(0, 180, 0) };
        lid = new SceneObject("lid", bag) { LocalPosition = new Vector3(0, LidHeight, LidBack) };
        views = [View(bag, "Bag"), View(bag, "Glow"), View(new SceneObject("cloth", lid) { LocalPosition = new Vector3(0, -LidHeight, -LidBack) }, "Lid")];
        Set.Add<Life>(each => each.Pieces = pieces);
        podium = new SceneObject("podium", Set) { LocalPosition = new Vector3(0, -BaseCharacterLoader.PodiumHeight, 0) };
        podium.Add<ModelView>(static view =>
        {
            (view.Model, view.CastsShadow) = (Assets.Get<Model>("podium"), false);
            view.Show("Podium");
        });
        HideAll();
    }

    private static ModelView View(SceneObject place, string part) => place.Add<ModelView>(view =>
    {
        view.Model = Assets.Get<Model>("kit");
        view.Show(part);
    });

    /// <summary>It falls from above, closed, and makes itself flat for a moment.</summary>
    /// <param name="colour">That of the kit.</param>
    /// <param name="light">What shines out of it.</param>
    public void Land(SKColor colour, SKColor light)
    {
        foreach (var view in views) view.Colour("Cloth", colour);
        Shine(light);
        Come(Near, Fall);
        bag.SetActive(true);
        podium.SetActive(true);
        bag.CancelTweens();
        lid.CancelTweens();
        lid.LocalEuler = Vector3.Zero;
        (bag.LocalScale, bag.LocalEuler) = (Vector3.One, new Vector3(0, 180, 0));
        bag.Tween(Fall, t => bag.LocalPosition = new Vector3(0, FallsFrom * (1 - t * t), 0)).Then(() =>
        {
            Particles.Burst("Dust", Set.Position, 2);
            Squash(0.32f, 0.4f);
        });
    }

    /// <summary>Something pushes from inside: the bag jumps, and light comes out of the gap.</summary>
    /// <param name="times">Each time harder.</param>
    public void Knock(int times, SKColor light)
    {
        var strength = 0.6f + 0.3f * times;
        Settle();
        Shine(light);
        Come(Near - times * Nearer, 0.14f);
        lid.Tween(0.34f, t => lid.LocalEuler = new Vector3(-20 * strength * MathF.Sin(t * MathF.PI), 0, 0));
        bag.Tween(0.34f, t =>
        {
            var jump = MathF.Sin(t * MathF.PI);
            bag.LocalPosition = new Vector3(0, 0.16f * strength * jump, 0);
            bag.LocalEuler = new Vector3(0, 180, (times % 2 == 0 ? 6 : -6) * strength * jump);
        }).Then(() => Squash(0.2f, 0.25f));
        Particles.Burst("Power", Mouth, 0.12f * times).Colours = [light, SKColors.White];
    }

    /// <summary>Something in it wants out.</summary>
    public void Shake(float seconds, float strength)
    {
        Settle();
        Come(Camera.FieldOfView - 3, seconds);
        bag.Tween(seconds, t =>
        {
            var rage = strength * (0.35f + 0.65f * t);
            bag.LocalEuler = new Vector3(0, 180, 7 * rage * MathF.Sin(t * MathF.Tau * 6));
            bag.LocalPosition = new Vector3(0, MathF.Abs(MathF.Sin(t * MathF.Tau * 3)) * 0.1f * rage, 0);
            bag.LocalScale = Vector3.One * (1 + 0.1f * rage * t * t);
            lid.LocalEuler = new Vector3(-9 * rage * t * MathF.Abs(MathF.Sin(t * MathF.Tau * 6)), 0, 0);
        }).Then(Rest);
    }

    /// <summary>The lid flies up, and the light with it.</summary>
    /// <param name="worth">0 is plain; the better, the more flies out.</param>
    public void Open(int worth = 0, SKColor? light = null)
    {
        Settle();
        Come(Wide, 0.3f);
        Squash(0.35f, 0.35f);
        lid.Tween(0.42f, t => lid.LocalEuler = new Vector3(LidAngle * t, 0, 0)).With(Eases.BackOut);
        Particles.Burst("Flash", Mouth);
        var sparks = Particles.Burst("Power", Mouth, 1 + 0.5f * worth);
        if (light is { } colour) sparks.Colours = [colour, SKColors.White];
        if (worth > 0) Particles.Burst("Confetti", Mouth, 0.25f * worth);
    }

    /// <summary>Somebody looks into it, or it is being unpacked: the lid stands a hand's breadth open.</summary>
    public void StandAjar()
    {
        lid.Tween(0.4f, t => lid.LocalEuler = new Vector3(AjarAngle * t, 0, 0)).With(Eases.BackOut);
        Particles.Burst("Power", Mouth, 0.3f);
    }

    private Vector3 Mouth => Set.Position + new Vector3(0, 0.7f, 0);

    private void Shine(SKColor light)
    {
        foreach (var view in views) view.Colour("Sun", light);
    }

    /// <summary>The eye comes nearer, or steps back.</summary>
    private void Come(float view, float seconds)
    {
        var from = Camera.FieldOfView;
        Camera.Object.CancelTweens();
        Camera.Object.Tween(seconds, t => Look(from + (view - from) * t)).With(Eases.CubicOut);
    }

    /// <summary>From afar there is room above the bag for what comes out of it; from near one sees the bag.</summary>
    private void Look(float view)
    {
        Camera.FieldOfView = view;
        Camera.Object.LookAt(Set.Position + new Vector3(0, 1.02f - 0.026f * (Wide - view), 0));
    }

    private void Settle()
    {
        bag.CancelTweens();
        lid.CancelTweens();
        Rest();
    }

    /// <summary>The next thing comes out.</summary>
    public void GiveOut()
    {
        Squash(0.26f, 0.22f);
        Particles.Burst("Power", Mouth, 0.4f);
    }

    /// <summary>Nothing stands there any more.</summary>
    public void HideAll()
    {
        bag.SetActive(false);
        podium.SetActive(false);
        Clear();
    }

    /// <summary>Money bursts out of the bag, or rains where there is none.</summary>
    /// <param name="model">coin or gem.</param>
    public void Spill(string model, int amount)
    {
        Clear();
        // What only looks must not draw from the match's chance.
        var random = new Random(amount);
        for (var i = 0; i < Math.Clamp(amount, 3, MostPieces); i++)
        {
            var thing = new SceneObject(model, Set) { LocalScale = Vector3.One * (0.9f + 0.5f * random.NextSingle()) };
            thing.Add<ModelView>(view => (view.Model, view.CastsShadow) = (Assets.Get<Model>(model), false));
            var (sin, cos) = MathF.SinCos(random.NextSingle() * MathF.Tau);
            pieces.Add(new Piece(thing, i * 0.03f, new Vector3(sin * 0.18f, 0.5f, cos * 0.1f),
                new Vector3(sin * (0.5f + random.NextSingle()), 3.6f + 1.6f * random.NextSingle(), cos * 0.5f), 200 + 500 * random.NextSingle()));
            thing.SetActive(false);
        }
    }

    private void Clear()
    {
        foreach (var piece in pieces) piece.Thing.Destroy();
        pieces.Clear();
    }

    private void Squash(float seconds, float strength) => bag.Tween(seconds, t =>
    {
        var flat = strength * MathF.Sin(t * MathF.PI * 2.5f) * (1 - t);
        bag.LocalScale = new Vector3(1 + flat * 0.6f, 1 - flat, 1 + flat * 0.6f);
    }).Then(Rest);

    private void Rest() => (bag.LocalScale, bag.LocalPosition, bag.LocalEuler) = (Vector3.One, Vector3.Zero, new Vector3(0, 180, 0));

    private sealed class Piece(SceneObject thing, float delay, Vector3 from, Vector3 speed, float spin)
    {
        private const float Weight = 8.6f;

        public SceneObject Thing => thing;
        private float age;

        public void Advance(float delta)
        {
            var time = (age += delta) - delay;
            if (time < 0) return;
            thing.LocalPosition = from + speed * time - new Vector3(0, Weight / 2 * time * time, 0);
            thing.LocalEuler = new Vector3(time * spin % 360, time * spin * 0.6f % 360, 0);
            thing.SetActive(thing.LocalPosition.Y > -1.2f);
        }
    }

    private sealed class Life : Component
    {
        public List<Piece> Pieces { get; set; } = [];

        protected override void OnUpdate()
        {
            foreach (var piece in Pieces) piece.Advance(Time.Delta);
        }
    }
}
