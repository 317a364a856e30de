using Quorvale.Engine;

namespace Quorvale;

/// <summary>Says what the other side has just brought into play, below the commentary, and goes by itself.</summary>
public sealed class RivalEffectLine : Panel
{
    public const string Named = "rival effect";
    private const float SecondsToRead = 5;

    public RivalEffectLine(SceneObject parent, string name, string effect, string answer) : base(parent, PanelKind.Float)
    {
        Name = Named;
        TakesInput = false;
        // Left of the striker, who stands in the middle.
        Place = answer.Length > 0 ? Place.Left(32, 560, 188, 24) : Place.Left(32, 560, 146, 39);
        _ = new Label(this, name.ToUpperInvariant(), Style.Tag, Colour.Sun) { Place = Place.TopLeft(24, 12, 512, 30), Align = Align.Left };
        _ = new Label(this, effect, Style.Strong, Colour.White) { Place = Place.Fill(24, 44, 24, answer.Length > 0 ? 52 : 10), Wrap = true, Align = Align.Left };
        if (answer.Length > 0) _ = new Label(this, answer, Style.Strong, Colour.Sun) { Place = Place.BottomLeft(24, 12, 512, 34), Align = Align.Left };
        this.Punch(1.06f, 0.2f);
        FadeTo(0, 0.25f).After(SecondsToRead).Then(Destroy);
    }
}
