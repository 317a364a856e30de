using Quorvale.Engine;

namespace Quorvale;

/// <summary>Tells in three lines what a legend is about to do, or what kind of player he is.</summary>
public sealed class LegendPlate : Panel
{
    private const float PictureSize = 148;

    public LegendPlate(SceneObject parent, string picture, string who, string title, string text) : base(parent, PanelKind.Float)
    {
        Name = "legend plate";
        Place = Place.Bottom(70, 860, 190);
        _ = new Image(this, picture) { Place = Place.Left(22, PictureSize, PictureSize), Radius = 22 };
        _ = new Label(this, who, Style.Tag, Colour.White) { Place = Place.TopLeft(200, 24, 630, 34), Align = Align.Left };
        _ = new Label(this, title.ToUpperInvariant(), Style.Heading, Colour.White) { Place = Place.TopLeft(200, 60, 630, 56), Align = Align.Left };
        _ = new Label(this, text, Style.Strong, Colour.White) { Place = Place.TopLeft(200, 122, 630, 40), Align = Align.Left };
        this.Punch(1.08f, 0.2f);
    }
}
