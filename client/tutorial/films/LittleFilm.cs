using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>A few seconds on a piece of grass that say more than a page. It runs in real time, again and again.</summary>
public abstract class LittleFilm : Widget
{
    private readonly Label caption;
    private float time;

    /// <param name="isOnGround">It is seen from beside the pitch; else on plain grass.</param>
    protected LittleFilm(SceneObject? parent, string name, float length, bool isOnGround = false) : base(parent, name)
    {
        Length = length;
        TakesInput = false;
        Clips = true;
        if (isOnGround) _ = new Ground(this);
        else _ = new Panel(this, PanelKind.Float) { Place = Place.Fill(), Role = Role.Grass };
        caption = new Label(this, "", Style.Label, Colour.White) { Place = Place.Bottom(12), Outline = 5 };
        Add<Projector>(projector => projector.Film = this);
    }

    public float Length { get; }

    /// <summary>Share of it that has passed.</summary>
    public float Share => time / Length;

    /// <summary>How often it has been seen to its end.</summary>
    public int Loops { get; private set; }

    public override string Caption => caption.Text;

    protected void Say(string words) => caption.Text = words;

    /// <summary>Puts everything where it is at this moment.</summary>
    protected abstract void Show(float at);

    /// <summary>Share of a stretch that has passed, softly.</summary>
    protected static float Part(float at, float from, float to) => Eases.SineInOut(Math.Clamp((at - from) / (to - from), 0, 1));

    protected Icon Thing(string pin, float size) => new(this, pin, size) { Place = Place.Centre(0, 0, size, size) };

    /// <summary>Somebody, or something, in one of his moments.</summary>
    protected Image Actor(string picture, float size, Vector2 at) => new(this, picture) { Place = Place.Centre(0, 0, size, size), At = at, Whole = true };

    protected Image Batter() => Actor("film_bat_1", 236, new Vector2(-128, -8));

    /// <summary>From the lifted bat to the follow-through; two thirds of the way it meets the ball.</summary>
    protected static void Swing(Image batter, float share) => batter.Picture = $"film_bat_{1 + (int)MathF.Round(5 * share)}";

    /// <summary>Where bat and ball meet.</summary>
    protected static readonly Vector2 Meets = new(-78, -74);

    private void Advance()
    {
        time += Time.RealDelta;
        if (time >= Length) (time, Loops) = (time % Length, Loops + 1);
        Show(time);
    }

    /// <summary>The pitch from its side, and the stand behind it.</summary>
    private sealed class Ground : PaintedWidget
    {
        public Ground(SceneObject parent) : base(parent, "ground") => Place = Place.Fill();

        protected override object? Appearance => "ground";

        protected override void Paint(Pen pen, SkiaSharp.SKRect box)
        {
            using var clip = Pen.Shape(path => path.AddRoundRect(box, pen.Theme.Radius.M, pen.Theme.Radius.M));
            pen.Canvas.Save();
            pen.Canvas.ClipPath(clip, SkiaSharp.SKClipOperation.Intersect, true);
            pen.Figure("film_ground", box.MidX, box.Bottom, box.Height);
            pen.Canvas.Restore();
        }
    }

    private sealed class Projector : Component
    {
        public LittleFilm Film { get; set; } = null!;
        protected override void OnStarted() => Film.Show(0);
        protected override void OnUpdate() => Film.Advance();
    }
}
