/*
 * Keeps a popup hidden until a subclass opens it with a title, a card height and a callback that
 * fills the row. Opening throws out the former cards, fits the frame to the new ones and brings
 * the popup to the front; closing only hides it, so the cards stay until the next opening. Each
 * card paints its own ground and leaves the face to its subclass.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Explains something by cards that lie side by side over a page. The one that matters to whoever asked stands out.</summary>
public abstract class CardsPopup : Widget
{
    private const float CardWidth = 330, Gap = 24;

    private readonly PopupFrame frame;
    private readonly Row cards;

    protected CardsPopup(SceneObject parent, string name) : base(parent, name)
    {
        Place = Place.Fill();
        new Veil(this);
        frame = new PopupFrame(this, "", 1200, 640, Close);
        cards = new Row(frame) { Place = Place.Centre(0, -8), Gap = Gap };
        SetActive(false);
    }

    protected void Open(string title, float high, Action<Row> lay)
    {
        // ToArray takes a snapshot, so destroying cards can't disturb the walk over the children.
        foreach (var card in cards.Children.ToArray()) card.Destroy();
        lay(cards);
        frame.Title = title;
        // Must follow lay, which decides how many cards there are. There is one gap fewer than
        // cards: three cards make 3 * 354 - 24 + 100 = 1138 wide.
        frame.Size = new Vector2(cards.Children.Count * (CardWidth + Gap) - Gap + 100, high + 140);
        SetActive(true);
        MoveToFront();
        frame.Scale = 0.8f;
        frame.ScaleTo(1, 0.2f).With(Eases.BackOut);
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.PopupOpen);
    }

    private void Close()
    {
        SetActive(false);
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.PopupClose);
    }

    /// <param name="whose">The name of the legend who was looked at, if this one is his.</param>
    protected abstract class Card(SceneObject parent, string name, float high, string whose) : PaintedWidget(parent, name)
    {
        /// <summary>
        /// An empty name means an ordinary card, so whose must not be null.
        /// </summary>
        protected bool IsHis => whose.Length > 0;
        protected override Vector2 Measure(float width) => new(CardWidth, high);

        protected override void Paint(Pen pen, SKRect box)
        {
            if (IsHis) pen.Chosen(box, pen.Theme.Radius.M);
            if (IsHis) pen.Plate(box, pen.Theme.Radius.M, SKColors.White);
            else pen.Panel(box, PanelKind.Well);
            PaintFace(pen, box);
            if (IsHis) pen.Flag(box.MidX, box.Bottom - 4, whose);
        }

        protected abstract void PaintFace(Pen pen, SKRect box);

        protected static void Tell(Pen pen, SKRect box, float top, string words) =>
            pen.Text(TextBlock.Lay(words, Style.Note, 0, box.Width - 40, 0, wrap: true), box.Left + 20, top, Align.Centre, box.Width - 40, pen.Ink);
    }
}
