/*
 * Paints a wide card with the player's badge, name and squad above, and a title with a note in the
 * foot below. Whoever makes the card puts the buttons into Controls, and Paint fits the text
 * beside them.
 */
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The team whose settings these are, in a picture, and what opens it elsewhere.</summary>
internal sealed class AccountCard : WhitePlate
{
    private const float High = 290, Foot = 104, Edge = 12, Side = 24;

    private readonly string title, text;
    private readonly Api.User me = UserSession.Instance.myUser;

    public AccountCard(SceneObject parent, string title, string text) : base(parent, title)
    {
        (this.title, this.text, Size) = (title, text, new(0, High));
        Controls = new Row(this) { Place = Place.BottomRight(Side, 16), Gap = 12 };
    }

    public Row Controls { get; }
    public override string Caption => title;
    /// <summary>
    /// The width of Controls belongs here because Paint derives the room for title and note from
    /// it.
    /// </summary>
    protected override object? Appearance => (title, text, me.Username, me.ProfileImage, (int)Controls.Width);

    protected override void Paint(Pen pen, SKRect box)
    {
        base.Paint(pen, box);
        var art = new SKRect(box.Left + Edge, box.Top + Edge, box.Right - Edge, box.Bottom - Foot);
        var radius = pen.Theme.Radius.M - 8;
        pen.Mown(art, radius, pen.Theme[Role.Own], 0.2f, 30);
        pen.Canvas.Save();
        using (var clip = Pen.Shape(shape => shape.AddRoundRect(art, radius, radius))) pen.Canvas.ClipPath(clip, SKClipOperation.Intersect, true);
        var x = art.Right - 90;
        // From the last of the squad to the first, right to left, so the first is painted last and
        // lies on top. An id without a legend still takes its 106 and leaves a gap.
        foreach (var id in UserSession.Instance.Squad.Reverse())
        {
            if (DataContainer.Instance.allCharactersDataHolderObj.GetCharacterById(id) is { } legend) pen.Figure($"face_{legend.mCharacterId}", x, art.Bottom, 158);
            x -= 106;
        }
        pen.Canvas.Restore();
        pen.Figure(DataContainer.Instance.globalInventoryHolder.BadgeOf(me.ProfileImage), art.Left + 92, art.Bottom - 8, 158);
        pen.Text(me.Username.ToUpperInvariant(), art.Left + 184, art.MidY, Style.Title, SKColors.White, max: 300, stroke: 6, drop: 4);

        // Three sides of 24 are kept free: before the text, between text and buttons, and after
        // the buttons.
        var (middle, free) = (box.Bottom - Foot / 2, box.Width - Controls.Width - 3 * Side);
        pen.Text(title, box.Left + Side, middle - 18, Style.Label, pen.Ink, max: free);
        pen.Text(text, box.Left + Side, middle + 22, Style.Note, pen.Theme[Colour.Quiet], max: free);
    }
}
