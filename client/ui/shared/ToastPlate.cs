using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>An ink plate with a pin and one line; what is long stands on two.</summary>
public sealed class ToastPlate(SceneObject? parent) : PaintedWidget(parent, "toast plate")
{
    private const float Longest = 1000, Slide = 0.2f, LettersASecond = 22;
    private const int FromAbove = -2;

    private string text = "", pin = "info";

    public string Text { get => text; set => Show(ref text, value); }
    public string Pin { get => pin; set => Show(ref pin, value); }
    public override string Caption => TextBlock.Plain(text);

    public static string PinOf(ToastIcon icon) => icon switch
    {
        ToastIcon.Error => "warning", ToastIcon.WildCard => "star", ToastIcon.CopyIcon => "edit", ToastIcon.NameUpdated => "crest",
        ToastIcon.RequestSent or ToastIcon.Letter => "mail", ToastIcon.Gift => "gift", ToastIcon.Online => "friends",
        ToastIcon.Jersey => "shirt", ToastIcon.Gear => "bat", ToastIcon.Taunt => "taunt", ToastIcon.Emoji => "chat", _ => "info",
    };

    /// <summary>Comes from above to where it covers nothing that one may want to press, stays and leaves.</summary>
    /// <param name="spot">What it hangs on.</param>
    /// <param name="stay">Seconds; whole sentences stay until one has read them.</param>
    public void SlideThrough(MessageSpot spot, float stay, Action then)
    {
        stay = MathF.Max(stay, Caption.Length / LettersASecond);
        var height = spot.Find(new System.Numerics.Vector2(Width, Height));
        var way = height + Height + 40;
        this.ShowWithAnimation(Slide, FromAbove, distance: way,
            callback: () => this.HideWithAnimation(Slide, FromAbove, delay: stay, callback: then, distance: way));
    }

    protected override object? Appearance => (text, pin);
    protected override System.Numerics.Vector2 Measure(float width) => new(Words.Width + 156, MathF.Max(84, Words.Height + 40));

    private TextBlock Words => TextBlock.Lay(text, Style.Label) is { Width: <= Longest } line ? line
        : TextBlock.Lay(text, Style.Label, 0, Longest, 0, wrap: true);

    protected override void Paint(Pen pen, SKRect box)
    {
        pen.Shade(box, pen.Theme.Radius.M, "raised");
        pen.Plate(box, pen.Theme.Radius.M, pen.Ink);
        pen.Pin(pin, box.Left + 58, box.MidY, 72);
        var words = Words;
        pen.Text(words, box.Left + 112, box.MidY - words.Height / 2, Align.Left, words.Width, SKColors.White);
    }
}
