using Quorvale.Engine;

namespace Quorvale;

/// <summary>All is learnt: cheers, what the lessons have earned, and the first match ahead.</summary>
public sealed class FirstMatchPopup : Widget
{
    private const float FirstWord = 0.4f, SecondWord = 1.2f, Button = 1.6f;

    /// <param name="earnsKit">Who learns it all for the first time finds a kit in his lobby.</param>
    public FirstMatchPopup(SceneObject? parent, bool earnsKit, Action then) : base(parent, "get ready")
    {
        Place = Place.Fill();
        _ = new Veil(this);
        _ = new Confetti(this);
        var done = new Cheer(this, "TUTORIAL COMPLETED", 128) { Place = Place.Top(110) };
        done.Jump();
        if (earnsKit)
        {
            var prize = new Panel(this) { Place = Place.Centre(0, 30, 420, 400) };
            var bag = new Icon(prize, "bag", 230) { Place = Place.Top(44) };
            bag.Scale = 0;
            bag.ScaleTo(1, 0.3f).With(Eases.BackOut).After(FirstWord).InRealTime();
            _ = new Label(prize, "YOUR FIRST KIT", Style.Heading) { Place = Place.Bottom(76) };
            _ = new Label(prize, "It waits in the lobby.", Style.Label, Colour.Quiet) { Place = Place.Bottom(34) };
        }
        var ready = new Label(this, earnsKit ? "UNPACK IT, THEN COMES YOUR FIRST MATCH!" : "GET READY FOR YOUR FIRST MATCH!", Style.Title, Colour.White) { Place = Place.Centre(0, earnsKit ? -230 : 0), Outline = 6, Drop = 5 };
        ready.Scale = 0;
        ready.ScaleTo(1, 0.26f).With(Eases.BackOut).After(SecondWord).InRealTime();
        var go = new Button(this, earnsKit ? "TO MY KIT" : "READY!", () =>
        {
            Destroy();
            then();
        }, Role.Primary) { Name = "first match", Place = Place.Bottom(70), Opacity = 0, IsEnabled = false };
        go.FadeTo(1, 0.2f).After(Button).InRealTime().Then(() => go.IsEnabled = true);
    }
}
