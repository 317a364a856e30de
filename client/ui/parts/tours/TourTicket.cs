/*
 * Paints a pressable ticket for a tour in two passes: PaintFace draws the poster, the name and, if
 * locked, the lock with its condition; PaintMarks adds the flag at the lower edge. Two strings act
 * as switches as well as texts: an empty one for the condition means unlocked, an empty one for
 * the flag means no flag.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A tour that is not chosen: only its ground, and whether it is done or what unlocks it.</summary>
public sealed class TourTicket : Pressable
{
    /// <summary>
    /// Made once, when the type is first used, and shared by every ticket; a theme set later
    /// doesn't reach it. The theme's own tile style keeps its radius.
    /// </summary>
    private static readonly ButtonStyle Body = Theme.Current.Buttons.Tile with { Radius = Theme.Current.Radius.L };

    private string name, landmark, ground = "", locked = "", flag = "";
    private Role tone;

    public TourTicket(SceneObject? parent, string name, string landmark, Role tone, Action? clicked = null) : base(parent, name, Role.Plain)
    {
        (this.name, this.landmark, this.tone) = (name, landmark, tone);
        if (clicked is not null) Clicked += clicked;
    }

    public string Title { get => name; set => Show(ref name, value); }
    public string Landmark { get => landmark; set => Show(ref landmark, value); }
    public Role Tone { get => tone; set => Show(ref tone, value); }

    /// <summary>Where its matches are played: Outdoor_Mumbai.</summary>
    public string Ground { get => ground; set => Show(ref ground, value); }

    /// <summary>What unlocks it: 1,500 {cup}.</summary>
    public string Locked { get => locked; set => Show(ref locked, value); }

    /// <summary>A word on its lower edge, such as COMPLETE.</summary>
    public string Flag { get => flag; set => Show(ref flag, value); }

    public override string Caption => name;
    protected override ButtonStyle Slab => Body;
    /// <summary>
    /// Holds State besides the ticket's own six values, which are those the two paint methods read.
    /// </summary>
    protected override object? Appearance => (name, landmark, tone, ground, locked, flag, State);
    protected override Vector2 Measure(float width) => new(290, 530);

    protected override void PaintFace(Pen pen, SKRect face, Tone _)
    {
        // A negative growth draws the art in by 14, so the slab shows as a rim around it.
        var art = Pen.Grow(face, -14);
        var isLocked = locked.Length > 0;
        pen.GroundPoster(art, pen.Theme.Radius.M, ground, landmark, pen.Theme[tone], isLocked ? 146 : 160, isLocked ? 0.6f : 0.68f, isLocked);
        pen.Text(name, face.MidX, art.Top + 50, Style.Heading, SKColors.White, Align.Centre, art.Width - 20, stroke: 5, drop: 4);
        // All that follows belongs to a locked ticket. The flag is painted in PaintMarks, so this
        // return doesn't skip it.
        if (!isLocked) return;
        pen.Pin("lock", face.MidX, art.Top + art.Height * 0.715f, 68);
        // With "1,500 {cup}" as the condition, this gives two lines: UNLOCKS AT, then 1,500 {cup}.
        pen.Lines("UNLOCKS AT\n" + locked, face.MidX, art.Bottom - 56, Style.Label, SKColors.White, Align.Centre, art.Width - 24);
    }

    /// <summary>
    /// Works from the whole box and not the face, and doesn't ask whether the ticket is locked.
    /// </summary>
    protected override void PaintMarks(Pen pen, SKRect box)
    {
        if (flag.Length > 0) pen.Flag(box.MidX, box.Bottom - 10, flag);
    }
}
