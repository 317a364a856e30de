using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The ball on its way through the seven windows of timing.</summary>
public sealed class ShotTimingUI : Widget
{
    /// <summary>So far from the upper edge it hangs on the score: there is one thing to look up at, not two.</summary>
    public const float UnderScore = 152;

    internal static readonly Role[] Tones = [Role.Cherry, Role.Mango, Role.Sun, Role.Leaf, Role.Sun, Role.Mango, Role.Cherry];

    private readonly Panel plate;
    private readonly Label word;
    private float[] shares = [];
    private bool isStopped;

    public ShotTimingUI(SceneObject? parent) : base(parent, "timing")
    {
        OwnSize = new Vector2(440, 22);
        // In a hall there are boards with numbers behind it.
        plate = new Panel(this, PanelKind.Float) { Seam = false };
        plate.SetActive(false);
        word = new Label(this, "", Style.Heading, Colour.White) { Place = Place.Bottom(-50), Outline = 5, Drop = 3 };
    }

    /// <summary>How far the ball has come, from 0 to 1.</summary>
    public float Ball { get; set { if (!isStopped) field = value; } }

    /// <summary>Stands below it until the ball comes: why it looks as it does.</summary>
    public string Note
    {
        get;
        set
        {
            field = value;
            ShowFeedbackTextForGamePlayUI(value, Style.Label);
        }
    } = "";

    public void Reset()
    {
        isStopped = false;
        ShowFeedbackTextForGamePlayUI("", Style.Label);
        Ball = 0;
        shares = [];
    }

    /// <summary>The ball is on its way: a word about an attempt before that is forgotten.</summary>
    public void Follow()
    {
        (isStopped, Note) = (false, "");
    }

    private void ShowFeedbackTextForGamePlayUI(string words, Style letters)
    {
        (word.Text, word.Style) = (words, letters);
        plate.SetActive(words.Length > 0 && words == Note);
        plate.Place = Place.Bottom(-56, word.Width + 52, 52);
    }

    /// <summary>
    /// The windows of this ball as shares of the bar. None is drawn longer than it is: only where the ball runs evenly a hand can learn its beat.
    /// </summary>
    public void UpdateUI(float[] windows) => shares = windows[..7];

    public void Stop(string how)
    {
        isStopped = true;
        ShowFeedbackTextForGamePlayUI(how, Style.Heading);
        this.Punch(1.15f, 0.3f);
    }

    protected override void Draw(Brush brush)
    {
        var theme = Theme.Current;
        brush.Shape([new(-7, -7), new(Width + 7, -7), new(Width + 7, Height + 7), new(-7, Height + 7)], theme[Role.Ink].Base);
        var (x, at) = (0f, Math.Clamp(Ball, 0, 1) * Width);
        for (var i = 0; i < shares.Length; i++)
        {
            var end = x + shares[i] * Width;
            if (end - x > 2) brush.Shape([new(x + 1, 0), new(end - 1, 0), new(end - 1, Height), new(x + 1, Height)], theme[Tones[i]].Base);
            x = end;
        }
        brush.Circle(at, Height / 2, Height / 2 + 7, theme[Role.Ink].Base);
        brush.Circle(at, Height / 2, Height / 2 + 2, SKColors.White);
    }
}
