using Quorvale.Engine;

namespace Quorvale;

/// <summary>Something that the other side has brought against the player.</summary>
/// <param name="From">Whose it is: a legend, or their ball.</param>
public readonly record struct RivalEffect(string From, string Name, string Does);

/// <summary>
/// Says what the other side has just brought into play, for how long, and what one can do about it. It stands
/// below the commentary, and goes by itself.
/// </summary>
public sealed class RivalEffectLine : Panel
{
    private const float SecondsToRead = 5, Wide = 690, Side = 24, Inner = Wide - 2 * Side, Title = 30;

    /// <summary>Above the middle of the screen; left of the striker, who stands there. Below it lies what the player could do himself.</summary>
    private const float UpperEdge = 118, LowerEdge = -34;

    private readonly Action read;
    private Tween? leaving;

    /// <param name="read">He has had time to read it.</param>
    public RivalEffectLine(SceneObject parent, string term, string answer, IReadOnlyList<RivalEffect> effects, Action read) : base(parent, PanelKind.Float)
    {
        Name = "rival effect";
        TakesInput = false;
        var top = 12f;
        foreach (var (from, name, does) in effects)
        {
            _ = new Label(this, $"{from}: {name}".ToUpperInvariant(), Style.Tag, Colour.Sun)
            {
                Place = Place.TopLeft(Side, top, Inner - 150, Title), Align = Align.Left,
            };
            if (top < Title) _ = new Label(this, term, Style.Tag, Colour.White) { Place = Place.TopRight(Side, top, 150, Title), Align = Align.Right };
            var tall = TextBlock.Lay(does, Style.Strong, 0, Inner, 0, wrap: true).Height;
            _ = new Label(this, does, Style.Strong, Colour.White)
            {
                Place = Place.TopLeft(Side, top + Title + 2, Inner, tall), Wrap = true, Align = Align.Left,
            };
            top += Title + tall + 8;
        }
        if (answer.Length > 0)
        {
            var tall = TextBlock.Lay(answer, Style.Strong, 0, Inner, 0, wrap: true).Height;
            _ = new Label(this, answer, Style.Strong, Colour.Sun) { Place = Place.TopLeft(Side, top, Inner, tall), Wrap = true, Align = Align.Left };
            top += tall + 6;
        }
        Place = Place.Left(Side + 8, Wide, top, MathF.Max(UpperEdge - top / 2, LowerEdge + top / 2));
        this.Punch(1.06f, 0.2f);
        this.read = read;
        LeaveIn(SecondsToRead + 2 * (effects.Count - 1));
    }

    /// <summary>The bowler runs: what one has still to read of it, one reads now.</summary>
    public void GiveWayToBowler() => LeaveIn(0.8f);

    private void LeaveIn(float seconds)
    {
        leaving?.Cancel();
        leaving = FadeTo(0, 0.25f).After(seconds).Then(() =>
        {
            Destroy();
            read();
        });
    }
}
