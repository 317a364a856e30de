using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>
/// The head of a popup, from edge to edge: a mown ground on which stands, large, whatever the popup is about. What hangs in it comes
/// a moment after the pad. Some of the team may stand there, too, and leave its right side free for a sign.
/// </summary>
public sealed class PopupHead : PaintedWidget
{
    /// <summary>With legends on it, and with a single sign.</summary>
    public const float Tall = 340, Low = 246;

    private const int MostOnPhoto = 5;
    private const float Edge = 10, Dip = 18, Apart = 0.68f, Aside = 0.5f, Knee = 0.84f, Body = 1.76f;

    private Role tone;
    private CharacterId[] who;
    private bool isCrowded;

    public PopupHead(PopupFrame frame, Role tone, float height = Tall, params CharacterId[] who) : base(frame, "head")
    {
        (this.tone, this.who) = (tone, who);
        Place = Place.AlongTop(height, Edge, Edge, Edge);
        // The title hangs over the upper edge.
        frame.TitlePlate.MoveToFront();
        frame.CloseKey?.MoveToFront();
    }

    /// <summary>For a popup that is about one thing.</summary>
    public static Icon With(PopupFrame frame, Role tone, string pin, float height = Low) =>
        new(new PopupHead(frame, tone, height), pin, height * 0.66f) { Place = Alone };

    public Role Tone { get => tone; set => Show(ref tone, value); }

    /// <summary>From the left.</summary>
    public CharacterId[] Who { set => Show(ref who, value); }

    /// <summary>The player's own legends fill it from side to side, as on the photo of a team.</summary>
    public void ShowMyTeam()
    {
        isCrowded = true;
        Who = [.. UserSession.Instance.Squad.Select(DataContainer.Instance.allCharactersDataHolderObj.GetCharacterById)
            .OfType<CharacterFixedData>().Take(MostOnPhoto).Select(static each => each.mCharacterId)];
    }

    /// <summary>Where something stands alone, below the title.</summary>
    public static Place Alone => Place.Centre(0, -12);

    /// <summary>Beside the legends.</summary>
    public static Place Beside => Place.Centre(316, -16);

    protected override float Margin => 2;
    protected override object? Appearance => (tone, isCrowded, string.Join(' ', who));

    protected override void ActiveChanged()
    {
        base.ActiveChanged();
        if (!IsActive) return;
        foreach (var thing in Children.OfType<Widget>())
        {
            thing.Scale = 0.3f;
            thing.ScaleTo(1, 0.35f).With(Eases.BackOut).After(0.08f).InRealTime();
        }
    }

    protected override void Paint(Pen pen, SKRect box)
    {
        var (corner, low) = (pen.Theme[PanelKind.Pad].Radius - Edge, box.Bottom - Dip);
        using var ground = Pen.Shape(shape =>
        {
            shape.MoveTo(box.Left, low);
            shape.LineTo(box.Left, box.Top + corner);
            shape.ArcTo(corner, corner, 0, SKPathArcSize.Small, SKPathDirection.Clockwise, box.Left + corner, box.Top);
            shape.LineTo(box.Right - corner, box.Top);
            shape.ArcTo(corner, corner, 0, SKPathArcSize.Small, SKPathDirection.Clockwise, box.Right, box.Top + corner);
            shape.LineTo(box.Right, low);
            shape.QuadTo(box.MidX, box.Bottom + Dip, box.Left, low);
            shape.Close();
        });
        pen.Canvas.Save();
        pen.Canvas.ClipPath(ground, SKClipOperation.Intersect, true);
        pen.Mown(box, 0, pen.Theme[tone], 0.56f);
        var apart = isCrowded ? box.Width / who.Length : box.Height * Apart;
        for (var i = 0; i < who.Length; i++)
            pen.Figure($"legend_{who[i]}", box.Left + (isCrowded ? apart / 2 : box.Height * Aside) + i * apart, box.Bottom + box.Height * Knee, box.Height * Body);
        pen.Canvas.Restore();
        using var rope = Pen.Shape(shape =>
        {
            shape.MoveTo(box.Left, low);
            shape.QuadTo(box.MidX, box.Bottom + Dip, box.Right, low);
        });
        using var line = Pen.Line(SKColors.White, 8);
        line.StrokeCap = SKStrokeCap.Butt;
        pen.Canvas.DrawPath(rope, line);
    }
}
