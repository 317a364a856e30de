using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A kind of event, and in which phase it is for the player.</summary>
public sealed class EventsCard : Pressable
{
    private static readonly ButtonStyle Body = Theme.Current.Buttons.Tile with { Radius = Theme.Current.Radius.L };

    private string phase = "", flag = "";
    private bool isChosen;

    public EventsCard(SceneObject parent, Action chosen) : base(parent, "event", Role.Cherry) => Clicked += chosen;

    public EventKind Kind
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            (Name, Role) = (value.Name, value.Tone);
            Repaint();
        }
    } = EventKind.All[0];

    /// <summary>ENDS IN 2D 5H, COMING SOON ...</summary>
    public string Phase { get => phase; set => Show(ref phase, value); }

    /// <summary>Something waits here.</summary>
    public string Flag { get => flag; set => Show(ref flag, value); }
    public bool IsChosen { get => isChosen; set => Show(ref isChosen, value); }

    public override string Caption => Kind.Name;
    protected override ButtonStyle Slab => Body;
    protected override float Margin => 40;
    protected override object? Appearance => (Kind, phase, flag, isChosen, State);
    protected override Vector2 Measure(float width) => new(560, 176);

    protected override void PaintFace(Pen pen, SKRect face, Tone tone)
    {
        if (isChosen) pen.Ring(Pen.Grow(face, 5), pen.Theme.Radius.L, pen.Theme[Role.Sun].Base, 9);
        pen.Pin(Kind.Pin, face.Left + 92, face.MidY, 130);
        pen.Text(Kind.Name, face.Left + 176, face.MidY - 20, Style.Heading, tone.On, max: face.Width - 200, stroke: 0);
        pen.Text(phase, face.Left + 176, face.MidY + 28, Style.Strong, tone.On, max: face.Width - 200);
    }

    protected override void PaintMarks(Pen pen, SKRect box)
    {
        if (flag.Length > 0) pen.Flag(box.Right - 110, box.Top + 6, flag);
    }
}
