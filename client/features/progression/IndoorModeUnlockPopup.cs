/*
 * Covers the tour window with a notice about indoor matches. The constructor builds everything at
 * once but hides the holder, and a timer of one second shows it with a little jump and a sound.
 * The button hands over to the tour window, which decides what happens next.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Tells once, before the first match under a roof, that there are halls now and how one scores there.</summary>
public sealed class IndoorModeUnlockPopup : Widget
{
    /// <summary>
    /// Holds all that is seen, apart from the popup itself, so it can be hidden while the popup
    /// already catches the pointer.
    /// </summary>
    private readonly Widget indoorModeUnlockPopupHolder;
    private readonly TourWindow mTourWindow;

    /// <param name="hall">Where the next match will be.</param>
    public IndoorModeUnlockPopup(TourWindow window, TourData.Stadium hall) : base(window.Root, "indoor mode")
    {
        mTourWindow = window;
        Place = Place.Fill();
        // Set on the outer widget, so presses are held off during the hidden second, too.
        CatchesPointer = true;
        indoorModeUnlockPopupHolder = new Widget(this, "holder") { Place = Place.Fill() };
        new Veil(indoorModeUnlockPopupHolder);
        var frame = new PopupFrame(indoorModeUnlockPopupHolder, "INDOOR CRICKET IS OPEN!", 1120, 620);
        new PhotoCard(frame, $"ground_{hall.image}", hall.city) { Place = Place.TopLeft(56, 84, 460, 330) };
        var rules = new Column(frame) { Place = Place.TopRight(50, 84, 510, 330), Gap = 12, Across = Lean.Start };
        new Label(rules, "Your next match is played indoors.", Style.Strong);
        Add("target", "No rope here: hit a board, and you score its number.");
        Add("star", "Aim for the big ones!");
        Add("gloves", "Beware: caught off a wall is out!");
        new Button(frame, "GOT IT", OnClickGotItBtn, Role.Primary) { Place = Place.Bottom(44) };
        indoorModeUnlockPopupHolder.SetActive(false);
        this.After(1, () =>
        {
            indoorModeUnlockPopupHolder.SetActive(true);
            // Starts at 0.6 and grows to 1 within 0.35 seconds; BackOut shoots a little past 1 and
            // settles.
            frame.Scale = 0.6f;
            frame.ScaleTo(1, 0.35f).With(Eases.BackOut);
            SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.PopupOpen);
        });

        void Add(string pin, string text)
        {
            var line = new Row(rules) { Gap = 18 };
            new Icon(line, pin, 72);
            new Label(line, text, Style.Strong) { Size = new(410, 78), Wrap = true, Align = Align.Left };
        }
    }

    public void OnClickGotItBtn()
    {
        // The tour window may be gone by the time somebody presses. The popup does not remove
        // itself here.
        if (!mTourWindow.IsDestroyed) mTourWindow.OnClickIndoorModeUnlockGotItBtn();
    }
}
