using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The coach and what he says at length, in front of the darkened ground.</summary>
public sealed class BotPanel : Panel
{
    private const float Way = 600, SecondsOfWay = 0.25f;

    private static readonly Place Usual = Place.Bottom(64, 1240, 262);

    private readonly SpeakingCoach figure;
    private readonly Label textBox;

    public BotPanel(SceneObject? parent) : base(parent)
    {
        Name = "coach";
        figure = new SpeakingCoach(this);
        textBox = new Label(this, "", Style.Title) { Wrap = true, Align = Align.Left };
        IsLow = false;
        SetActive(false);
    }

    /// <summary>He speaks from the lower edge, in half his height.</summary>
    public bool IsLow
    {
        get;
        set
        {
            field = value;
            Place = value ? Place.Bottom(6, 1000, 136) : Usual;
            // His head is higher than what he says.
            figure.Place = value ? Place.BottomLeft(12, 6, 160, 190) : Place.BottomLeft(16, 8, 340, 400);
            (textBox.Style, textBox.Place) = value ? (Style.Heading, Place.Fill(178, 14, 34, 14)) : (Style.Title, Place.Fill(366, 26, 44, 26));
        }
    }

    public override string Caption => IsActive ? textBox.Caption : "";

    public void MakeBotPanelOn(string text)
    {
        Say(text);
        Scale = 0.7f;
        this.ScaleTo(1, 0.25f).With(Eases.BackOut).InRealTime();
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.PopupOpen);
    }

    /// <summary>He comes up from below the screen.</summary>
    public void MakeBotPanelOnAnim(string text)
    {
        Say(text);
        (Place, Scale) = (Usual, 1);
        At -= new Vector2(0, Way);
        SlideTo(Usual.At, SecondsOfWay).InRealTime();
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.PopupOpen);
    }

    private void Say(string text)
    {
        textBox.Text = text;
        SetActive(true);
        this.CancelTweens();
        figure.Say(textBox.Caption);
    }

    public void MakeBotPanelOff() => SetActive(false);
}
