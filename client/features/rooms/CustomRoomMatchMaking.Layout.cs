/*
 * Builds the widgets of the private room's waiting window and places the captains' figures in it.
 * The rest of the class switches these widgets on and off as the wait goes on, which is why
 * several of them share a place on the screen. The fields are null until Build has run, so nothing
 * may touch them earlier.
 */
using Quorvale.Engine;

namespace Quorvale;

public sealed partial class CustomRoomMatchMaking
{
    private Image ground = null!;
    private Widget captains = null!;
    private Label header = null!, roomId = null!, whoseCode = null!, roomCode = null!, startsIn = null!, countdown = null!;
    private Panel code = null!, waiting = null!;
    private TimerPlate timer = null!;
    private CaptainCard myCard = null!, opponentCard = null!;
    private CrossedBats found = null!;
    private Button cancel = null!, pastime = null!;
    private WayBackBar wayBack = null!;

    protected override void Build()
    {
        ground = new Image(Root) { Place = Place.Fill(), CatchesPointer = true };
        new Veil(Root);
        // A layer of its own for the figures: emptying it removes the captains and nothing else.
        // It is made before the cards and labels, so these lie in front.
        captains = new Widget(Root, "captains") { Place = Place.Fill() };
        // They fly behind the words.
        found = new CrossedBats(Root) { Place = Place.Centre(0, 60) };
        header = new Label(Root, "", Style.Hero, Colour.White) { Place = Place.Top(70), Outline = 7, Drop = 5 };
        roomId = new Label(Root, "", Style.Heading, Colour.White) { Place = Place.Top(186), Outline = 6 };
        // The labels and both copy buttons are its children, so switching off this one panel takes
        // them all along.
        code = new Panel(Root) { Place = Place.Centre(0, 60, 780, 460) };
        whoseCode = new Label(code, "", Style.Heading, Colour.Quiet) { Place = Place.Top(46) };
        roomCode = new Label(code, "", Style.Hero) { Place = Place.Top(108, 720, 170), TextSize = 150 };
        new Button(code, "COPY", OnClickCopy, Role.Secondary) { Place = Place.Bottom(44, 280, 96, -160), Style = Style.Label, Name = "copy code" };
        new Button(code, "COPY LINK", OnClickShare, Role.Plain) { Place = Place.Bottom(44, 300, 96, 160), Style = Style.Label, Name = "copy link" };
        // Lies in the same band as roomId at 186. They do not collide, because roomId stays empty
        // until the match is found, and the timer is hidden then.
        timer = new TimerPlate(Root) { Place = Place.Top(190) };
        startsIn = new Label(Root, "MATCH STARTS IN", Style.Title, Colour.Sun) { Place = Place.Centre(0, 220), Outline = 6 };
        countdown = new Label(Root, "", Style.Hero, Colour.White) { Place = Place.Centre(0, 60), TextSize = 240, Outline = 12, Drop = 8 };
        myCard = new CaptainCard(Root, true) { Place = Place.Bottom(48, x: -610) };
        opponentCard = new CaptainCard(Root, false) { Place = Place.Bottom(48, x: 610) };
        // Takes the place at 610 where the opponent's card will come in, so it has to be hidden
        // before that card is shown.
        waiting = new Panel(Root, PanelKind.Float) { Place = Place.Bottom(48, 600, 138, 610) };
        // Somebody will stand there.
        new Image(waiting, "legend_Boxy") { Place = Place.Bottom(118, 460, 700), Whole = true, Role = Role.Ink, Opacity = 0.75f };
        new Label(waiting, "?", Style.Hero, Colour.White) { Place = Place.Bottom(530), TextSize = 150, Outline = 10 }.Add<Breathing>();
        new Label(waiting, "WAITING FOR OPPONENT", Style.Label, Colour.White)
        {
            Place = Place.Centre(),
        }.Add<SelfBlink>(static blink => (blink.blinkRate, blink.Faintest) = (0.015f, 0.45f));
        pastime = new Button(Root, "MINI GAME", PassTime, Role.Plain) { Place = Place.Bottom(64, 330, 96), Style = Style.Label };
        // Sits in the middle like the code panel and the countdown; it is started only after those
        // have been hidden.
        wayBack = new WayBackBar(Root) { Place = Place.Centre(0, 60, 540, 60) };
        cancel = new Button(Root, "CANCEL", OnClickCancelBtn, Role.Plain)
        {
            Place = Place.TopRight(Theme.Current.Canvas.Side, 40, 260, 96), Style = Style.Label, Name = "no",
        };
    }

    /// <summary>Each captain stands above his own card.</summary>
    private void Stand(CharacterSharedData? captain, bool isForOpponent)
    {
        // Without a captain the place stays empty. The 610 and -610 repeat the x of the two cards
        // in Build, so a card that is moved there needs the same change here.
        if (captain != null)
            new HeroStage(captains, CharacterRole.Himself, isForOpponent, 2.3f, 0,
                (captain.mCharacterId, isForOpponent ? AnimIdForBowlerAndFielder.HomeLobby_HandsOnHip : AnimIdForBowlerAndFielder.HomeLobby_FoldHands))
            { Place = Place.Bottom(150, 900, 760, isForOpponent ? 610 : -610) };
    }
}
