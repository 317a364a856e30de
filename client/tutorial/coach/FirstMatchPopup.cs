/*
 * Plays a fixed run of tweens in real time, all started in the constructor and told apart only by
 * their delays: veil, headline, then the kit if one is earned, then the call to play and last the
 * button. The button is the one way on: it destroys the popup and calls what was handed in.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>All is learnt: cheers, what the lessons have earned, and the first match ahead.</summary>
public sealed class FirstMatchPopup : Widget
{
    /// <summary>Seconds: first one sees who has done it.</summary>
    private const float Dusk = 1.2f, FirstWord = 1.5f, SecondWord = 2.5f, Button = SecondWord + 0.26f;

    /// <param name="earnsKit">Who learns it all for the first time finds a kit in his lobby.</param>
    public FirstMatchPopup(SceneObject? parent, bool earnsKit, Action then) : base(parent, "get ready")
    {
        Place = Place.Fill();
        new Veil(this) { Opacity = 0 }.FadeTo(1, 0.3f).After(Dusk).InRealTime();
        _ = new Confetti(this);
        var done = new Cheer(this, "TUTORIAL COMPLETED", 128) { Place = Place.Top(110) };
        done.SetActive(false);
        // Inactive until its moment, for the jump has to begin when the headline is first seen.
        this.After(FirstWord, () =>
        {
            done.SetActive(true);
            done.Jump();
        }).InRealTime();
        if (earnsKit)
        {
            var rays = new Sunburst(this, 900) { Place = Place.Centre(0, 20), Opacity = 0 };
            rays.FadeTo(1, 0.3f).After(FirstWord).InRealTime();
            var bag = new Icon(this, "bag", 330) { Place = Place.Centre(0, 60), Scale = 0 };
            // It begins to float only when it has grown to full size, so that the two movements do
            // not meet.
            bag.ScaleTo(1, 0.3f).With(Eases.BackOut).After(FirstWord).InRealTime().Then(() => bag.Add<Afloat>());
            var whose = new Label(this, "YOUR FIRST KIT", Style.Title, Colour.Sun) { Place = Place.Centre(0, -140), Outline = 7, Drop = 5, Opacity = 0 };
            whose.FadeTo(1, 0.2f).After(FirstWord).InRealTime();
        }
        var ready = new Label(this, earnsKit ? "OPEN IT, THEN PLAY YOUR FIRST MATCH!" : "GET READY FOR YOUR FIRST MATCH!", Style.Title, Colour.White)
        {
            Place = Place.Centre(0, earnsKit ? -240 : 0), Outline = 6, Drop = 5,
        };
        ready.Scale = 0;
        // Up to double size in 0.16 s and back in 0.1 s: these 0.26 s are what the button waits
        // for beyond SecondWord, so it comes at 2.76 s.
        ready.ScaleTo(2, 0.16f).After(SecondWord).InRealTime().Then(() => ready.ScaleTo(1, 0.1f).InRealTime());
        var go = new Button(this, earnsKit ? "TO MY KIT" : "READY!", () =>
        {
            Destroy();
            then();
        }, Role.Primary) { Name = "first match", Place = Place.Bottom(70), Opacity = 0, IsEnabled = false };
        // Disabled until it is fully there, at about 2.96 s: an early tap must not skip what is
        // still to be shown.
        go.FadeTo(1, 0.2f).After(Button).InRealTime().Then(() => go.IsEnabled = true);
    }
}
