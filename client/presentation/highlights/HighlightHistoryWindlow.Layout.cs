/*
 * Builds the window of saved matches: a large screen on the left with the hero's stage, scores and
 * buttons, and a column for the cards of the matches on the right. Build makes the widgets empty
 * or with fixed words; Fill later puts cards into the column, and Show decides which of the
 * widgets are seen and what they say. Photo paints the ground behind them and is given a new
 * picture through Ground.
 */
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

public sealed partial class HighlightHistoryWindlow
{
    /// <summary>
    /// Two buttons of HalfSide and the gap of 16 between them make up one Side: 252 + 16 + 252 =
    /// 520. Whoever changes the gap in the row of buttons has to change it here, too.
    /// </summary>
    private const float Wide = 1824, High = 836, ScreenWide = 1180, Between = 22, Side = 520, HalfSide = (Side - 16) / 2;

    private Column cards = null!;
    private BaseCharacterLoader stage = null!;
    private Photo photo = null!;
    /// <summary>
    /// Both have the same place on the screen, so one of them at a time may be active; Show sees to
    /// that.
    /// </summary>
    private Column told = null!, nothing = null!;
    private Label moment = null!, who = null!, verdict = null!;
    private SideScore ours = null!, theirs = null!;
    private Button play = null!, balls = null!, keep = null!;
    private KeyButton delete = null!;

    protected override void Build()
    {
        new Room(Root);
        var page = new Widget(Root, "page") { Place = Place.Centre(0, -58, Wide, High) };
        photo = new Photo(page) { Place = Place.TopLeft(0, 0, ScreenWide, High) };
        // The inset of 12 is that of the white edge in Photo.Paint. Clipping keeps the figure from
        // standing over that edge.
        var frame = new Widget(photo, "frame") { Place = Place.Fill(12), Clips = true, TakesInput = false };
        stage = new BaseCharacterLoader(frame) { Place = Place.BottomLeft(-10, 0, 720, 780) };
        new TitlePlate(photo, "SAVED MATCHES") { Place = Place.TopLeft(40, -44) };
        var right = Place.TopRight(36, 74, Side);
        told = new Column(photo, "told") { Place = right, Gap = 14, Across = Lean.Stretch };
        moment = new Label(told, "", Style.Hero, Colour.White) { Outline = 8, Drop = 6, Align = Align.Centre };
        who = new Label(told, "", Style.Label, Colour.White) { Outline = 6, Align = Align.Centre };
        ours = new SideScore(told, isOwn: true) { Size = new(Side, 96) };
        theirs = new SideScore(told, isOwn: false) { Size = new(Side, 96) };
        verdict = new Label(told, "", Style.Label, Colour.White) { Outline = 6, Align = Align.Centre };
        nothing = new Column(photo, "nothing yet") { Place = right, Gap = 20, Across = Lean.Middle };
        new Label(nothing, "WHO WILL BE\nYOUR FIRST STAR?", Style.Title, Colour.White) { Outline = 7, Drop = 5, Align = Align.Centre };
        new Label(nothing, "Play a match, then come back: its best moments wait here.", Style.Body, Colour.White)
        {
            Outline = 6, Align = Align.Centre, Wrap = true, Size = new(Side, 0),
        };
        var buttons = new Column(photo, "buttons") { Place = Place.BottomRight(36, 40, Side), Gap = 16, Across = Lean.Stretch };
        var aside = new Row(buttons) { Gap = 16 };
        keep = new Button(aside, "KEEP", Keep, Role.Gain) { Size = new(HalfSide, 92), Style = Style.Label, Name = "keep match" };
        // Built at half width, beside KEEP. Show widens it to the whole Side when KEEP is hidden.
        balls = new Button(aside, "ALL BALLS", ChooseBalls, Role.Plain) { Size = new(HalfSide, 92), Style = Style.Label, Name = "choose balls" };
        play = new Button(buttons, "PLAY", Play, Role.Primary) { Size = new(Side, 124) };
        delete = new KeyButton(photo, "bin", AskToDelete, Role.Danger) { Place = Place.TopRight(-18, -18) };
        // What the screen leaves of the page, less a gap of 32: 1824 - 1180 - 32 = 612.
        cards = new Column(page, "matches") { Place = Place.TopRight(0, 0, Wide - ScreenWide - 32), Gap = Between, Across = Lean.Stretch };
    }

    /// <summary>The ground of the match on a large screen.</summary>
    private sealed class Photo(SceneObject parent) : PaintedWidget(parent, "screen")
    {
        private string ground = "";

        public string Ground { get => ground; set => Show(ref ground, value); }
        protected override object? Appearance => ground;

        protected override void Paint(Pen pen, SKRect box)
        {
            var radius = pen.Theme.Radius.L;
            pen.Shade(box, radius, "raised");
            pen.Plate(box, radius, SKColors.White);
            var view = Pen.Grow(box, -12);
            pen.Canvas.Save();
            // Picture and shade are both cut to the round view inside the white edge, so the clip
            // has to last until both are drawn.
            using (var clip = Pen.Shape(shape => shape.AddRoundRect(view, radius - 8, radius - 8))) pen.Canvas.ClipPath(clip, SKClipOperation.Intersect, true);
            pen.Cover(ground, view, focusX: 0.4f, zoom: 1.1f);
            // Words stand on the right: there it is darker.
            using var dark = new SKPaint
            {
                Shader = SKShader.CreateLinearGradient(new(view.MidX - 120, 0), new(view.Right, 0),
                    [pen.Ink.WithAlpha(0), pen.Ink.WithAlpha(190)], SKShaderTileMode.Clamp),
            };
            // On a screen 1180 wide the shade begins at 470 and is deepest, 190 of 255, at 1168.
            // The column of words starts at 624, where it has reached about 42. Clamp leaves
            // everything further left clear.
            pen.Canvas.DrawRect(view, dark);
            pen.Canvas.Restore();
        }
    }
}
