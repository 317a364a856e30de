/*
 * Builds the widgets of the bowling controls once and then switches them for each ball. Build
 * makes them and wires their pointer events, so that one pointer can drag the mark on the pitch
 * while another holds the ball. MainControllerOnOff(true) brings them back to their starting
 * places and slides them in; with false it hides them. The ability key stands apart from that
 * switch: OfferAbility shows it, and its press ends in TriggerAbilityInput, which closes the
 * controls if they are open.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

public sealed partial class BowlingControllerOptionF
{
    /// <summary>
    /// Build fills these widgets and has to run before any other method touches them; null! only
    /// quiets the nullable check.
    /// </summary>
    private Widget field = null!, controls = null!;
    private Row hints = null!;
    private KeyHint[] keys = [];
    private NeedleMeter dial = null!;
    private BowlingBallControl bowlingBallControl = null!;
    private SideKey side = null!;
    private TurnSteps turns = null!;
    private AbilityOffer ability = null!;
    private FingerHalo halo = null!;
    private VariationBallImpactPanel charge = null!;
    private FlightLine flight = null!;
    /// <summary>
    /// Stays null in a tutorial, so each use has to ask first.
    /// </summary>
    private PitchMap? map;
    private HandAnimTutorial hand = null!;
    private BowlingControllerInScene preview = null!;
    private Widget verdict = null!, gains = null!;
    private Label word = null!, meaning = null!;
    private Sunburst trickLight = null!;
    private TrickBurst burst = null!;
    private Wisp handed = null!, earned = null!;
    private Panel hint = null!;
    /// <summary>
    /// Index i here belongs to PitchLength.All[i]; ShowLength relies on the same order to place and
    /// enlarge the names.
    /// </summary>
    private readonly Label[] lengths = new Label[PitchLength.All.Length];

    private void Build()
    {
        // The whole picture moves the mark; what lies above it is pressed first.
        field = new Widget(Object, "pitch") { Place = Place.Fill(), HearsEveryFinger = true };
        field.Dragged += pointer =>
        {
            // The pointer that pulls the ball may have been pressed on the pitch too; without this
            // test its pull would drag the mark along.
            if (!isUpdateMove || ReferenceEquals(pointer, finger)) return;
            match.Marker.FollowHand(pointer.Delta);
            halo.At = pointer.Position;
        };
        if (!match.IsTutorial) map = field.Add<PitchMap>(map => map.Match = match);
        halo = new FingerHalo(field);
        for (var i = 0; i < lengths.Length; i++)
            lengths[i] = new Label(field, PitchLength.All[i].Name(), Style.Heading, Colour.White)
            {
                Place = Place.BottomLeft().About(0, 0.5f), Outline = 6, Drop = 4, TakesInput = false,
            };
        foreach (var each in lengths) each.SetActive(false);
        // The right button pulls the ball from wherever it is pressed.
        field.Pressed += pointer =>
        {
            // Who still learns where his ball shall land has no ball yet.
            if (pointer.Id != PullingButton || !isOpen || !controls.IsActive)
            {
                // A right press that can't pull takes the mark instead. OnBowlingPointerDown then
                // doesn't make the mark jump to the pointer, as it does for other buttons.
                OnBowlingPointerDown(pointer);
                return;
            }
            // One mouse can't do both.
            OnBowlingPointerUp();
            // The mark has been let go just before, so a drag that was under way is finished and
            // counted as use of the mark before the pull begins.
            OnPointerDownEvent(pointer);
        };
        // The release is sorted by who holds the ball, not by button: the pointer kept in finger
        // lets the ball go, any other one lets go of the mark.
        field.Released += pointer => { if (ReferenceEquals(pointer, finger)) OnPointerUpEvent(pointer); else OnBowlingPointerUp(); };
        flight = new FlightLine(Object);
        // The preview draws into this very flight line, so the line has to be made first.
        preview = new BowlingControllerInScene(match, flight);
        controls = new Widget(Object, "bowling controls") { Place = Place.Fill() };
        dial = new NeedleMeter(controls) { Place = Place.Bottom(210) };
        bowlingBallControl = new BowlingBallControl(controls) { Place = Place.Bottom(282) };
        bowlingBallControl.Ball.Name = "bowling ball";
        bowlingBallControl.Ball.Pressed += OnPointerDownEvent;
        bowlingBallControl.Ball.Released += OnPointerUpEvent;
        // Hangs on Object and not on controls, because HandOver slides the controls away after 0.4
        // seconds while the verdict is still read until 1.3 seconds.
        verdict = new Widget(Object, "verdict") { Place = Place.Fill(), TakesInput = false };
        trickLight = new Sunburst(verdict, 460, Role.Violet) { Place = Place.Bottom(338) };
        word = new Label(verdict, "", Style.Title, Colour.White) { Place = Place.Bottom(532), Outline = 6, Drop = 5 };
        meaning = new Label(verdict, "", Style.Heading, Colour.White) { Place = Place.Bottom(468), Outline = 6, Drop = 4 };
        (handed, earned, burst) = (new Wisp(Object), new Wisp(Object), new TrickBurst(Object));
        hint = new Panel(controls, PanelKind.Float) { Place = Place.Bottom(466, 560, 56) };
        _ = new Label(hint, "PULL THE BALL DOWN, LET GO ON GREEN", Style.Tag, Colour.White) { Place = Place.Centre() };
        side = new SideKey(controls, match);
        turns = new TurnSteps(controls) { Place = Place.BottomLeft(48, 112) };
        gains = new Widget(Object, "gains") { Place = Place.Fill(), TakesInput = false };
        charge = new VariationBallImpactPanel(gains, "spin") { Place = Place.BottomRight(48, 112) };
        hints = new Row(controls, "keys of the ball") { Place = Place.BottomRight(48, 32), Gap = 12 };
        keys = [new KeyHint(hints, "LENGTH", new KeyCap(KeyCap.Mouse, "STICK", "ARROWS")), new KeyHint(hints, "PULL", new KeyCap("SPACE", "A")),
            new KeyHint(hints, "SWING", new("Q", "LB"), new("E", "RB"))];
        ability = new AbilityOffer(Object, TriggerAbilityInput) { Place = Place.Left(48, y: 6), HasCap = !match.IsTutorial };
        hand = new HandAnimTutorial(Object);
    }

    /// <summary>
    /// Switching on also undoes what the last ball left behind: slides still running, parts moved
    /// out of the picture, faded hints and a half-finished drag of the mark.
    /// </summary>
    private void MainControllerOnOff(bool on)
    {
        // A slide left over from HandOver would otherwise go on pulling the controls down while
        // they should come in.
        controls.CancelTweens();
        foreach (var read in new[] { verdict, gains })
        {
            read.CancelTweens();
            // HandOver leaves both 700 below their place, where the next verdict would not be
            // seen.
            read.At = Vector2.Zero;
        }
        foreach (var part in new Widget[] { field, flight, controls, verdict, gains }) part.SetActive(on);
        if (!on)
        {
            hand.StopAnim();
            return;
        }
        // In his first match, and when a practice begins, a hand shows how the ball is pulled.
        var isFirstOfPractice = match.Fixture.mCurrentMatchType == MatchType.ePracticeModeMatch && match.Innings.ballCounter == 0;
        // The hand shows in match 1, or at ball 0 of a practice, but not in a tutorial.
        if ((match.Fixture.GetCurrentMatchCount == 1 || isFirstOfPractice) && !match.IsTutorial)
            hand.Show(bowlingBallControl.Ball, HandAnimTutorial.HandAnimType.Hand_Drag, new Vector2(0, -140));
        match.mGamePlayUIController.NewKeys.Offer("bowling side", side);
        match.mGamePlayUIController.NewKeys.Offer("turn steps", turns);
        map?.Explain();
        // Matches 1 to 3 show the hint on each ball; from match 4 on only a practice at ball 0
        // does.
        hint.SetActive(match.Fixture.GetCurrentMatchCount <= 3 || isFirstOfPractice);
        foreach (var key in keys) key.SetActive(!IsKnown(key));
        // Pulling the ball fades hints, side key and field keys to 0; this brings them back.
        ClearTheView(false);
        MoveMark(false);
        // With the same aim as for the last ball, UpdateTrajectory would see no change and skip
        // the drawing.
        preview.Forget();
        // The picture cuts to the pitch only now: before, the way would be drawn where it is not.
        flight.Opacity = 0;
        flight.FadeTo(1, 0.25f).After(0.05f);
        // Has to come after CancelTweens; the controls start 500 below their place and rise into
        // it.
        controls.At = new Vector2(0, -500);
        controls.SlideTo(Vector2.Zero, 0.3f).With(Eases.SineOut);
    }

    private const int PullingButton = 1;

    /// <summary>
    /// The offset counts upwards from the middle of the control: -60 puts the words below it, and
    /// the arrow points up at it.
    /// </summary>
    private static void PointAt(VanishingPopupItemTypes arrow, Widget control, string words, float above) =>
        VanishTextPopUp.Instance.ShowVanishTextPopUp(arrow, words, control.Middle + new Vector2(0, above), about: control);

    /// <summary>The key is new in this match; whatever else is new waits for the next ball.</summary>
    private void PointAtOwnField()
    {
        match.mGamePlayUIController.NewKeys.KeepQuiet();
        PointAt(VanishingPopupItemTypes.ArrowUp, match.mGamePlayUIController.mMinimapController.CustomFieldPresetBtn, "SET CUSTOM FIELDING", -60);
    }

    private const float SecondsToSeeAbility = 0.8f;

    /// <summary>What the batter has just used is read first; it stands in the same place.</summary>
    private void OfferAbilityOnceRead()
    {
        // While the rival's ability is still being told this asks again every half second, and
        // gives up once the ball is closed or locked.
        if (!match.mGamePlayUIController.IsRivalTold) OfferAbility();
        else this.After(0.5f, () => { if (isOpen && !isLocked) OfferAbilityOnceRead(); });
    }

    private void OfferAbility()
    {
        if (!match.AbilityUse.ShowAbilityForPlayer(aIsBatsman: false)) return;
        ability.Show(match.CurrentBowler.GetCharacterData, match.CurrentBowler.GetMyAbilityType);
        // The coach may answer null, and then no lesson runs.
        if (match.IsTutorial && Coach.TriggerLearnToUseBowlingAbility(SecondsToSeeAbility) is { } lesson) Run(lesson);
        // The types joined by "or" form one pattern, so the ball count applies to all three of
        // them.
        if (match.Innings.ballCounter == 1 && match.Fixture.mCurrentMatchType is MatchType.eFirstTraineeMatchOutdoor
            or MatchType.eLocalBotMatchOutdoor_BotBatFirst
            or MatchType.eLocalBotMatchOutdoor_PlayerBatFirst)
        {
            match.mGamePlayUIController.NewKeys.KeepQuiet();
            this.After(0.4f, () => PointAt(VanishingPopupItemTypes.ArrowUp, ability, "ACTIVATE ABILITY", -60));
        }
    }

    private void TriggerAbilityInput()
    {
        // HandOver writes the way of the ball only for Ball.Normal, so a ball left to the ability
        // gets no such words.
        currentBallSpeedBaseSegment = Ball.Ability;
        if (isOpen) MainControllerOnOff(false);
        // Cleared only after the test above has read it; from here on a waiting
        // OfferAbilityOnceRead ends by itself.
        isOpen = false;
        VanishTextPopUp.Instance.HideAllPopUp();
        ability.Fire();
        Coach.TriggerOnSuccessClickOnAbility();
        HapticsController.CallOneShotHaptics(HapticsEvent.BowlingAbilityActivation);
        match.AbilityUse.OnClickBowlingAbilityBtn();
    }
}
