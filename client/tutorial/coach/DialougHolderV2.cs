using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// What the coach says while the player acts: a plate below the strip, where it hides neither ball nor hands. Its ring fills when a lesson
/// is learnt. It speaks in real time, for the game may stand still.
/// </summary>
public sealed class DialougHolderV2 : Panel
{
    public enum DialougeBoxSizeType { eSmall, eMedium }

    private const float Face = 92, Wide = 1120, Narrow = 620, Tall = 104, FromTop = 180, BesideCall = 60, TallCall = 84, SecondsWithTick = 1.6f;

    private readonly Label text;
    private readonly Image face;
    private readonly TickRing ring;
    private int asked;

    public DialougHolderV2(SceneObject? parent, string face) : base(parent, PanelKind.Float)
    {
        Name = "coach's hint";
        Place = Place.Top(FromTop, Wide, Tall).About(0.5f, 0.5f);
        this.face = new Image(this, face) { Place = Place.Left(6, Face, Face), Radius = 20 };
        text = new Label(this, "", Style.Label, Colour.White) { Wrap = true, Align = Align.Centre, Sprites = ["ball"] };
        ring = new TickRing(this) { Place = Place.Right(18, 72, 72) };
        SetActive(false);
    }

    public override string Caption => IsActive ? text.Caption : "";

    /// <summary>There is something to read.</summary>
    public bool isDialougeBoxEnable { get; private set; }

    /// <summary>What counts for half a second stands where the pupil looks anyway.</summary>
    /// <param name="pivot">Of the plate: 0 or 1 keeps it on one side.</param>
    public void CallBeside(Vector2 at, float pivot, string words)
    {
        asked++;
        this.CancelTweens();
        isDialougeBoxEnable = true;
        face.SetActive(false);
        ring.SetActive(false);
        text.Place = Place.Fill();
        (text.Style, text.Text) = (Style.Heading, words);
        Place = Place.BottomLeft(width: TextBlock.Lay(words, Style.Heading).Width + BesideCall, height: TallCall).About(pivot, 0.5f);
        (At, Scale, Opacity) = (at, 1, 1);
        SetActive(true);
        this.Punch(1.15f, 0.15f).InRealTime();
    }

    public void ShowDialougeBoxNew(DialougeBoxSizeType size, string words, float wait = 0)
    {
        var mine = ++asked;
        if (wait <= 0) Show();
        // The wait must not end with what the box does meanwhile.
        else text.After(wait, () => { if (mine == asked) Show(); }).InRealTime();

        void Show()
        {
            this.CancelTweens();
            var isSmall = size == DialougeBoxSizeType.eSmall;
            isDialougeBoxEnable = true;
            Place = Place.Top(FromTop, isSmall ? Narrow : Wide, Tall).About(0.5f, 0.5f);
            ring.SetActive(true);
            face.SetActive(!isSmall);
            text.Place = Place.Fill(isSmall ? 24 : Face + 24, 8, 100, 8);
            (text.Style, text.Text) = (Style.Label, words);
            ring.Empty();
            Opacity = 1;
            SetActive(true);
            Scale = 0;
            this.ScaleTo(1.3f, 0.2f).InRealTime().Then(() => this.ScaleTo(1, 0.1f).InRealTime());
            SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.PopupOpen);
        }
    }

    public void HideDialougeBoxNew()
    {
        asked++;
        isDialougeBoxEnable = false;
        if (!IsActive) return;
        this.CancelTweens();
        this.ScaleTo(0, 0.1f).InRealTime().Then(() => SetActive(false));
    }

    /// <summary>Learnt: the words have done their work, and go.</summary>
    public void ShowTick()
    {
        // A call is over with its moment.
        if (!ring.ActiveSelf) HideDialougeBoxNew();
        ring.ShowTickWithEffect();
        var mine = asked;
        text.After(SecondsWithTick, () => { if (mine == asked) HideDialougeBoxNew(); }).InRealTime();
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.ObejctiveCompleteUIFeedBack);
    }
}
