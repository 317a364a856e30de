/*
 * Builds the question of how well a new player knows cricket: three cards in a row, and a button
 * to confirm. A click on a card hands its index to OnClickType, which chooses it or, on the second
 * click, confirms it. Select writes IsChosen on every card, so that one at most is marked. Each
 * card draws a still picture until its living legend is there.
 */
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

public sealed partial class PlayerTypeScreen
{
    /// <summary>
    /// The order counts: the index of a card plus one is what Send gives to the backend, so "star"
    /// is 1 and "cup" is 3. Moving an entry changes what an answer means.
    /// </summary>
    private static readonly Kind[] Types =
    [
        new("star", "NEW HERE", "I have never held a bat.", CharacterId.Sparks, Role.Gain),
        new("bat", "STREET CRICKET", "A few overs with friends.", CharacterId.Zezo, Role.Rare),
        new("cup", "CRICKET FAN", "I know what a doosra is.", CharacterId.Lionheart, Role.Epic),
    ];

    /// <param name="Who">He looks as if he would say it.</param>
    private sealed record Kind(string Pin, string Name, string Text, CharacterId Who, Role Tone);

    private Option[] options = null!;
    private Button confirm = null!;

    protected override void Build()
    {
        new StartRoom(Root);
        // The team looks on, and hides none of the cards.
        _ = new Veil(Root) { Strength = 0.8f };
        new Label(Root, "HOW WELL DO YOU KNOW CRICKET?", Style.Hero, Colour.White) { Place = Place.Centre(0, 385), Outline = 7, Drop = 6 };
        var row = new Row(Root) { Place = Place.Centre(0, 0), Gap = 40 };
        options = [.. Types.Select((type, index) => new Option(row, type, () => OnClickType(index)))];
        confirm = new Button(Root, "CONFIRM", OnClickConfirm, Role.Primary) { Place = Place.Centre(0, -392) };
    }

    /// <summary>A thick card to choose.</summary>
    private sealed class Option : Pressable
    {
        private const float Edge = 16, Picture = 404;

        private readonly Kind type;
        private readonly LegendWindow legend;
        /// <summary>
        /// The legend window's callback sets isHere, and from then on PaintFace leaves the still
        /// picture out.
        /// </summary>
        private bool isChosen, isHere;

        public Option(SceneObject parent, Kind type, Action clicked) : base(parent, type.Name, Role.Plain)
        {
            this.type = type;
            OwnSize = new System.Numerics.Vector2(440, 580);
            Clicked += clicked;
            legend = new LegendWindow(this, type.Who, () => Show(ref isHere, true)) { Place = Place.Top(Edge, 400, Picture) };
            _ = new Icon(this, type.Pin, 120) { Place = Place.TopRight(28, 310) };
        }

        public bool IsChosen
        {
            get => isChosen;
            set
            {
                // Compared before the new value is stored, so the legend greets only when his card
                // becomes the chosen one, not when it is set to true again.
                if (value && !isChosen) legend.Greet();
                Show(ref isChosen, value);
            }
        }

        public override string Caption => type.Name;
        /// <summary>
        /// Holds the card's own state that PaintFace draws from. A new field that changes the
        /// drawing belongs in here too.
        /// </summary>
        protected override object? Appearance => (type, isChosen, isHere, State);

        protected override void PaintFace(Pen pen, SKRect face, Tone tone)
        {
            // The same top edge and height as the legend window above, so the still picture and
            // the legend share one place.
            var view = new SKRect(face.Left + Edge, face.Top + Edge, face.Right - Edge, face.Top + Edge + Picture);
            pen.Mown(view, pen.Theme.Radius.M, pen.Theme[type.Tone], 0.42f);
            if (!isHere) ShowPicture(pen, view);
            pen.Text(type.Name, face.MidX, face.Top + 468, Style.Heading, pen.Ink, Align.Centre, face.Width - 48);
            pen.Text(type.Text, face.MidX, face.Top + 522, Style.Strong, pen.Theme[Colour.Quiet], Align.Centre, face.Width - 48);
            if (isChosen) pen.Ring(Pen.Grow(face, -4), pen.Theme.Radius.L, pen.Theme[Role.Sun].Base, 12);
        }

        /// <summary>Until he comes himself, as large as he will be.</summary>
        private void ShowPicture(Pen pen, SKRect view)
        {
            // The clip holds only until Restore; without that it would also cut off the name, the
            // text and the ring, which are drawn later.
            pen.Canvas.Save();
            using (var clip = Pen.Shape(shape => shape.AddRoundRect(view, pen.Theme.Radius.M, pen.Theme.Radius.M)))
                pen.Canvas.ClipPath(clip, SKClipOperation.Intersect, true);
            // Placed 353 below the window's lower edge, so the clip has to keep the figure off the
            // words beneath.
            pen.Figure($"legend_{type.Who}", view.MidX, view.Bottom + 353, 805);
            pen.Canvas.Restore();
        }
    }
}
