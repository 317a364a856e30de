using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>An entry of a menu: pin above, one word below; a flag on its edge and a count of news on its corner.</summary>
public class Tile : Pressable
{
    private string pin, label, flag = "", news = "";
    private Role flagRole = Role.Gain;
    private bool isChosen, isQuiet, isLocked;

    public Tile(SceneObject? parent, string pin, string label, Action? clicked = null) : base(parent, label, Role.Plain)
    {
        (this.pin, this.label) = (pin, label);
        if (clicked is not null) Clicked += clicked;
    }

    public string Pin { get => pin; set => Show(ref pin, value); }
    public string Text { get => label; set => Show(ref label, value); }
    public string Flag { get => flag; set => Show(ref flag, value); }
    public Role FlagRole { get => flagRole; set => Show(ref flagRole, value); }

    /// <summary>How many news; none where it is empty or "0".</summary>
    public string News { get => news; set => Show(ref news, value == "0" ? "" : value); }

    /// <summary>A chosen tile stands on yellow.</summary>
    public bool IsChosen { get => isChosen; set => Show(ref isChosen, value); }

    /// <summary>Over the world: dark, and it only lights up when somebody reaches for it.</summary>
    public bool IsQuiet { get => isQuiet; set => Show(ref isQuiet, value); }

    /// <summary>What it leads to opens later.</summary>
    public bool IsLocked { get => isLocked; set => Show(ref isLocked, value); }

    public override string Caption => label;
    protected override ButtonStyle Slab => Theme.Current.Buttons.Tile;
    protected override object? Appearance => (pin, label, flag, news, flagRole, isChosen, isQuiet, isLocked, (Role, State));
    protected override Vector2 Measure(float width) => new(Slab.Width, Slab.Height);

    protected override void Paint(Pen pen, SKRect box)
    {
        if (isQuiet && State == ButtonState.Normal)
        {
            PaintFace(pen, pen.Press(box, Role.Ink, State, Slab), pen.Theme[Role.Own]);
            PaintMarks(pen, box);
            return;
        }
        if (isChosen) pen.Chosen(box, Slab.Radius);
        base.Paint(pen, box);
    }

    protected override void PaintFace(Pen pen, SKRect face, Tone tone)
    {
        var foot = label.Length > 0 ? 38 : 0;
        PaintPicture(pen, face.MidX, face.Top + (face.Height - foot) / 2 + (flag.Length > 0 ? 8 : label.Length > 0 ? 4 : 0),
            Math.Min(face.Width, face.Height) * (flag.Length > 0 ? 0.57f : 0.64f),
            State == ButtonState.Disabled ? tone : isLocked ? pen.Theme[Role.Slate] : null);
        if (label.Length > 0) pen.Text(label, face.MidX, face.Bottom - 24, Style.Tag, tone.On, Align.Centre, face.Width - 12);
    }

    /// <summary>What stands above the word.</summary>
    protected virtual void PaintPicture(Pen pen, float x, float y, float size, Tone? tone) => pen.Pin(pin, x, y, size, tone: tone);

    protected override void PaintMarks(Pen pen, SKRect box)
    {
        if (isLocked) pen.Pin("lock", box.Right - 32, box.MidY, 44);
        if (flag.Length > 0) pen.Flag(box.MidX, box.Top, flag, flagRole);
        if (news.Length > 0) pen.Badge(box.Right - 8, box.Top + (flag.Length > 0 ? 52 : 8), news);
    }
}
