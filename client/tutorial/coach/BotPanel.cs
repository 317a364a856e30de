using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The coach and what he says at length, in front of the darkened ground.</summary>
public sealed class BotPanel : Panel
{
    private const float Face = 214, Way = 600, SecondsOfWay = 0.25f;

    private static readonly Place Usual = Place.Bottom(64, 1240, 262);

    private readonly Image face;
    private readonly Label textBox;

    public BotPanel(SceneObject? parent, string face) : base(parent)
    {
        Name = "coach";
        Place = Usual;
        this.face = new Image(this, face) { Place = Place.Left(34, Face, Face), Radius = 26 };
        textBox = new Label(this, "", Style.Heading) { Place = Place.Fill(Face + 74, 24, 44, 24), Wrap = true, Align = Align.Left };
        SetActive(false);
    }

    /// <summary>He speaks from the lower edge, in half his height.</summary>
    public bool IsLow
    {
        get;
        set
        {
            field = value;
            if (value) Place = Place.Bottom(6, 1000, 136);
            face.Place = value ? Place.Left(30, 104, 104) : Place.Left(34, Face, Face);
            textBox.Place = value ? Place.Fill(158, 14, 34, 14) : Place.Fill(Face + 74, 24, 44, 24);
        }
    }

    public override string Caption => IsActive ? textBox.Caption : "";

    public void MakeBotPanelOn(string text)
    {
        textBox.Text = text;
        SetActive(true);
        this.CancelTweens();
        Scale = 0.7f;
        this.ScaleTo(1, 0.25f).With(Eases.BackOut).InRealTime();
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.PopupOpen);
    }

    /// <summary>He comes up from below the screen.</summary>
    public void MakeBotPanelOnAnim(string text)
    {
        textBox.Text = text;
        SetActive(true);
        this.CancelTweens();
        (Place, Scale) = (Usual, 1);
        At -= new Vector2(0, Way);
        SlideTo(Usual.At, SecondsOfWay).InRealTime();
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.PopupOpen);
    }

    public void MakeBotPanelOff() => SetActive(false);
}
