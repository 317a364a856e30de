using Quorvale.Engine;

namespace Quorvale;

public sealed partial class AcademyV2Window
{
    private readonly SkillPlate[] skills = new SkillPlate[Skills.Length];
    private ScrollView scroll = null!;
    private Row track = null!;

    protected override void Build()
    {
        new Room(Root, Role.Sky);
        new Label(Root, "TRAIN YOUR LEGENDS, AND THE WHOLE SIDE LEARNS TO FIELD", Style.Label, Colour.White) { Place = Place.Top(128), Outline = 5 };
        scroll = new ScrollView(Root, isVertical: false) { Place = Place.Fill(0, 180, 0, 270) };
        track = new Row(scroll) { Gap = 26, Padding = new(48, 40, 48, 30) };
        var pad = new Panel(Root) { Place = Place.AlongBottom(226, Theme.Current.Canvas.Bottom, 48, 48) };
        new Label(pad, "YOUR FIELDERS", Style.Tag, Colour.Quiet) { Place = Place.TopLeft(36, 26) };
        var row = new Row(pad) { Place = Place.AlongBottom(128, 28, 32, 32), Gap = 20 };
        for (var i = 0; i < skills.Length; i++) skills[i] = new SkillPlate(row) { Grow = 1 };
    }

    /// <summary>How often something goes well, and what the academy has added to it.</summary>
    private sealed class SkillPlate(SceneObject parent) : PaintedWidget(parent, "skill")
    {
        private string pin = "academy", name = "";
        private int value, learnt;

        public void Show(string sign, string skill, int now, int more)
        {
            (pin, name, value, learnt) = (sign, skill, now, more);
            Repaint();
        }

        public override string Caption => name;
        protected override object? Appearance => (pin, name, value, learnt);
        protected override System.Numerics.Vector2 Measure(float width) => new(270, 128);

        protected override void Paint(Pen pen, SkiaSharp.SKRect box)
        {
            pen.Panel(box, PanelKind.Well);
            pen.Pin(pin, box.Left + 58, box.MidY, 88);
            pen.Text(name, box.Left + 112, box.Top + 34, Style.Tag, pen.Theme.Quiet.OnLight, max: box.Width - 122);
            var wide = pen.Text($"{value}%", box.Left + 112, box.Bottom - 42, Style.Heading, pen.Ink);
            if (learnt > 0) pen.Text($"+{learnt}", box.Left + 122 + wide, box.Bottom - 40, Style.Tag, pen.Theme[Colour.Gain]);
        }
    }
}
