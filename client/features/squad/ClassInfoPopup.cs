using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The kinds of batters or of bowlers side by side, with what each of them is good at; the one that was asked for stands out.</summary>
public sealed class ClassInfoPopup(SceneObject parent) : CardsPopup(parent, "class info")
{
    private const float High = 500;

    public void Open(CharacterFixedData legend) => Open(legend.isbatsman ? "BATTER CLASSES" : "BOWLER CLASSES", High, cards =>
    {
        foreach (var each in CharacterFixedData.KindsOf(legend.isbatsman))
            _ = new Kind(cards, each, each.class_Id == legend.class_Id ? legend.mCharacterName : "");
    });

    private sealed class Kind(SceneObject parent, CharacterFixedData legend, string whose) : Card(parent, legend.class_, High, whose)
    {
        public override string Caption => legend.class_;
        protected override object? Appearance => (legend, IsHis);

        protected override void PaintFace(Pen pen, SKRect box)
        {
            pen.Figure(legend.classImage, box.MidX, box.Top + 204, 180);
            pen.Text(legend.class_.ToUpperInvariant(), box.MidX, box.Top + 240, Style.Label, pen.Ink, Align.Centre, box.Width - 24);
            pen.Text(legend.ClassShortDescription, box.MidX, box.Top + 280, Style.Note, pen.Theme.Quiet.OnLight, Align.Centre, box.Width - 24);
            Tell(pen, box, box.Top + 316, legend.classDescription);
        }
    }
}
