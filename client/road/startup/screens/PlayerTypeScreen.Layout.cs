using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

public sealed partial class PlayerTypeScreen
{
    private static readonly (string Pin, string Name, string Text)[] Types =
    [
        ("star", "NEW HERE", "I have never held a bat."),
        ("bat", "STREET CRICKET", "A few overs with friends."),
        ("cup", "CRICKET FAN", "I know what a doosra is."),
    ];

    private Option[] options = null!;
    private Button confirm = null!;

    protected override void Build()
    {
        new StartRoom(Root);
        // The team looks on, and hides none of the cards.
        _ = new Veil(Root) { Strength = 0.8f };
        new Label(Root, "HOW WELL DO YOU KNOW CRICKET?", Style.Hero, Colour.White) { Place = Place.Centre(0, 375), Outline = 7, Drop = 6 };
        var row = new Row(Root) { Place = Place.Centre(0, 20), Gap = 40 };
        options = [.. Types.Select((type, index) => new Option(row, type, () => OnClickType(index)))];
        confirm = new Button(Root, "CONFIRM", OnClickConfirm, Role.Primary) { Place = Place.Centre(0, -365) };
    }

    /// <summary>A thick card to choose.</summary>
    private sealed class Option : Pressable
    {
        private readonly (string Pin, string Name, string Text) type;
        private bool isChosen;

        public Option(SceneObject parent, (string Pin, string Name, string Text) type, Action clicked) : base(parent, type.Name, Role.Plain)
        {
            this.type = type;
            OwnSize = new System.Numerics.Vector2(440, 480);
            Clicked += clicked;
        }

        public bool IsChosen { get => isChosen; set => Show(ref isChosen, value); }
        public override string Caption => type.Name;
        protected override object? Appearance => (type, isChosen, State);

        protected override void PaintFace(Pen pen, SKRect face, Tone tone)
        {
            pen.Pin(type.Pin, face.MidX, face.Top + 165, 210);
            pen.Text(type.Name, face.MidX, face.Top + 330, Style.Heading, pen.Ink, Align.Centre, face.Width - 48);
            pen.Text(type.Text, face.MidX, face.Top + 390, Style.Strong, pen.Theme[Colour.Quiet], Align.Centre, face.Width - 48);
            if (isChosen) pen.Ring(Pen.Grow(face, -4), pen.Theme.Radius.L, pen.Theme[Role.Sun].Base, 12);
        }
    }
}
