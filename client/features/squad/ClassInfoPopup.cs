using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The kinds of batters or of bowlers side by side, with what each of them is good at; the one that was asked for stands out.</summary>
public sealed class ClassInfoPopup : Widget
{
    private const float CardWidth = 330, Gap = 24;

    private readonly PopupFrame frame;
    private readonly Row kinds;

    public ClassInfoPopup(SceneObject parent) : base(parent, "class info")
    {
        Place = Place.Fill();
        new Veil(this);
        frame = new PopupFrame(this, "", 1200, 640, Close);
        kinds = new Row(frame) { Place = Place.Centre(0, -8), Gap = Gap };
        SetActive(false);
    }

    public void Open(CharacterFixedData legend)
    {
        foreach (var kind in kinds.Children.ToArray()) kind.Destroy();
        var all = CharacterFixedData.KindsOf(legend.isbatsman).ToArray();
        frame.Size = new Vector2(all.Length * (CardWidth + Gap) - Gap + 100, 640);
        frame.Title = legend.isbatsman ? "BATTER CLASSES" : "BOWLER CLASSES";
        foreach (var each in all) _ = new Kind(kinds, each, each.class_Id == legend.class_Id ? legend.mCharacterName : "");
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

    /// <param name="whose">The name of the legend who was looked at, if he is of this kind.</param>
    private sealed class Kind(SceneObject parent, CharacterFixedData legend, string whose) : PaintedWidget(parent, legend.class_)
    {
        public override string Caption => legend.class_;
        protected override object? Appearance => (legend, whose);
        protected override Vector2 Measure(float width) => new(CardWidth, 500);

        protected override void Paint(Pen pen, SKRect box)
        {
            if (whose.Length > 0) pen.Chosen(box, pen.Theme.Radius.M);
            if (whose.Length > 0) pen.Plate(box, pen.Theme.Radius.M, SKColors.White);
            else pen.Panel(box, PanelKind.Well);
            pen.Figure(legend.classImage, box.MidX, box.Top + 204, 180);
            pen.Text(legend.class_.ToUpperInvariant(), box.MidX, box.Top + 240, Style.Label, pen.Ink, Align.Centre, box.Width - 24);
            pen.Text(legend.ClassShortDescription, box.MidX, box.Top + 280, Style.Note, pen.Theme.Quiet.OnLight, Align.Centre, box.Width - 24);
            var text = TextBlock.Lay(legend.classDescription, Style.Note, 0, box.Width - 40, 0, wrap: true);
            pen.Text(text, box.Left + 20, box.Top + 316, Align.Centre, box.Width - 40, pen.Ink);
            if (whose.Length > 0) pen.Flag(box.MidX, box.Bottom - 4, whose);
        }
    }
}
