using Quorvale.Engine;

namespace Quorvale;

/// <summary>Tells once, before the first match under a roof, that there are halls now and how one scores there.</summary>
public sealed class IndoorModeUnlockPopup : Widget
{
    private readonly Widget indoorModeUnlockPopupHolder;
    private readonly TourWindow mTourWindow;

    public IndoorModeUnlockPopup(TourWindow window) : base(window.Root, "indoor mode")
    {
        mTourWindow = window;
        Place = Place.Fill();
        CatchesPointer = true;
        indoorModeUnlockPopupHolder = new Widget(this, "holder") { Place = Place.Fill() };
        new Veil(indoorModeUnlockPopupHolder);
        var hall = DataContainer.Instance.toursData.ToursDataList[0].stadia[0];
        var frame = new PopupFrame(indoorModeUnlockPopupHolder, "INDOOR CRICKET IS OPEN!", 1120, 620);
        new PhotoCard(frame, $"ground_{hall.image}", hall.city) { Place = Place.TopLeft(56, 84, 460, 330) };
        new Label(frame, "Your next match is played indoors. There is no rope: hit a board on the wall and you score the number on it. Aim for the big ones, but beware: caught off a wall is out!", Style.Strong)
            { Place = Place.TopRight(56, 84, 500, 330), Wrap = true };
        new Button(frame, "GOT IT", OnClickGotItBtn, Role.Primary) { Place = Place.Bottom(44) };
        indoorModeUnlockPopupHolder.SetActive(false);
        this.After(1, () =>
        {
            indoorModeUnlockPopupHolder.SetActive(true);
            frame.Scale = 0.6f;
            frame.ScaleTo(1, 0.35f).With(Eases.BackOut);
            SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.PopupOpen);
        });
    }

    public void OnClickGotItBtn()
    {
        if (!mTourWindow.IsDestroyed) mTourWindow.OnClickIndoorModeUnlockGotItBtn();
    }
}
