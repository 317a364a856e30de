using Quorvale.Engine;

namespace Quorvale;

/// <summary>Tells in a few lines what a legend is about to do, or what kind of player he is.</summary>
public sealed class LegendPlate : Panel
{
    private const float PictureSize = 148, Words = 630;

    /// <summary>Seconds from when the words go until the picture has arrived.</summary>
    public const float ClassInfoMoveTime = 0.55f;

    private readonly Image picture;

    /// <summary>He stands in the middle himself: there nothing lies over him.</summary>
    public bool IsAside { init => Place = Place.BottomRight(48, 70, Width, Height); }

    public LegendPlate(SceneObject parent, string picture, string who, string title, string text) : base(parent, PanelKind.Float)
    {
        Name = "legend plate";
        // What takes two lines has a larger one.
        var (wide, more) = TextBlock.Lay(text, Style.Strong).Width > Words ? (Words + 200, 38) : (Words, 0);
        Place = Place.Bottom(70, wide + 230, 190 + more);
        this.picture = new Image(this, picture) { Place = Place.Left(22, PictureSize, PictureSize), Radius = 22 };
        _ = new Label(this, who, Style.Tag, Colour.White) { Place = Place.TopLeft(200, 24, wide, 34), Align = Align.Left };
        _ = new Label(this, title.ToUpperInvariant(), Style.Heading, Colour.White) { Place = Place.TopLeft(200, 60, wide, 56), Align = Align.Left };
        _ = new Label(this, text, Style.Strong, Colour.White) { Place = Place.TopLeft(200, 122, wide, 40 + more), Align = Align.Left, Wrap = more > 0 };
        this.Punch(1.08f, 0.2f);
    }

    /// <summary>The words go, and the picture flies to where the player will find it from now on.</summary>
    public void ClassImageAnimation(PlayerInfoCard badge)
    {
        picture.SetParent(Parent);
        picture.CancelTweens();
        FadeTo(0, 0.15f).Then(Destroy);
        var way = badge.Middle - picture.Middle;
        picture.Punch(1.2f, 0.15f);
        picture.ScaleTo(badge.Width / PictureSize, ClassInfoMoveTime - 0.15f).After(0.15f);
        picture.SlideTo(picture.At + way, ClassInfoMoveTime - 0.15f).With(Eases.SineInOut).After(0.15f).Then(() =>
        {
            picture.Destroy();
            badge.Punch(1.25f, 0.25f);
        });
    }
}
