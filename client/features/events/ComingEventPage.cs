/*
 * Shows one coming event on a picture of its ground, with the player's captain at the right. The
 * constructor builds the parts once and leaves them hidden; Show then fills them, and can be
 * called again with another event, or with null to unload the captain and hide the page.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>An event that is still to come: its ground waits, and one of the player's own warms up for it.</summary>
public sealed class ComingEventPage : Widget
{
    private const float Side = 600, AboveHead = 0.12f, UntilHeBegins = 1.2f;

    private readonly EventGround ground;
    private readonly Icon sign;
    private readonly Label name, about;
    private readonly BaseCharacterLoader hero;
    private readonly Button way;

    /// <param name="go">To what there is meanwhile.</param>
    public ComingEventPage(SceneObject parent, Action go) : base(parent, "coming event")
    {
        Place = Place.Fill(28, 28, 28, 32);
        ground = new EventGround(this) { Place = Place.Fill() };
        hero = new BaseCharacterLoader(ground) { Headroom = AboveHead };
        sign = new Icon(ground, "event", 190) { Place = Place.TopLeft(44, 48) };
        name = new Label(ground, "", Style.Hero, Colour.White) { Place = Place.TopLeft(262, 74), Outline = 7, Drop = 5 };
        new Label(ground, "COMING TO A GROUND NEAR YOU", Style.Label, Colour.Sun) { Place = Place.TopLeft(266, 168), Outline = 4 };
        about = new Label(ground, "", Style.Title, Colour.White)
        {
            Place = Place.TopLeft(48, 274, 900, 150), Wrap = true, Align = Align.Left, Outline = 6, FromTop = true,
        };
        way = new Button(ground, "", go, Role.Primary) { Place = Place.BottomLeft(44, 44), Name = "to the event" };
        SetActive(false);
    }

    /// <param name="meanwhile">What the way leads to, or nothing.</param>
    public void Show(ComingEvent? coming, string meanwhile)
    {
        if (coming == null)
        {
            if (ActiveSelf) hero.UnloadCharacter();
            SetActive(false);
            return;
        }
        SetActive(true);
        (name.Text, about.Text, sign.Pin, ground.Picture, way.Text) = (coming.Name, coming.About, coming.Pin, $"ground_{coming.Ground}", meanwhile);
        // With an empty text there is nowhere to go, and the button is hidden.
        way.SetActive(meanwhile != "");
        // The box is 1.12 times as high as it is wide, so a ground 672 high gives the plain 600.
        // The clamp keeps the width between 540 and 780: a height of 1000 asks for 1.49 and gets
        // 1.3.
        var size = Math.Clamp(ground.Height / (Side * (1 + AboveHead)), 0.9f, 1.3f) * Side;
        hero.Place = Place.BottomRight(40, 0, size, size * (1 + AboveHead));
        // The captain is loaded only while no character is there, and his signature then waits 1.2
        // seconds after loading. With one already in place it is asked for at once.
        if (UserSession.Instance.Captain is { } captain && hero.GetCharacter == null)
            hero.LoadCharacter(captain, then: () => hero.After(UntilHeBegins, hero.ShowSignature));
        else hero.ShowSignature();
    }
}
