using Quorvale.Engine;

namespace Quorvale;

/// <summary>The coach and what he says: at length in front of the darkened ground, or in passing from the left edge.</summary>
public sealed class BotPanel : Panel
{
    private readonly bool isHint;
    private readonly Label textBox, heading;

    public BotPanel(SceneObject? parent, string face, bool isHint) : base(parent)
    {
        this.isHint = isHint;
        Name = isHint ? "coach's hint" : "coach";
        Place = isHint ? Place.TopLeft(28, 296, 480, 226) : Place.Bottom(64, 1240, 262);
        var size = isHint ? 132 : 214;
        _ = new Image(this, face) { Place = Place.Left(isHint ? 16 : 34, size, size), Radius = 26 };
        var left = size + (isHint ? 30 : 74);
        heading = new Label(this, "", Style.Tag, Colour.Quiet) { Place = Place.TopLeft(left, 26, 480 - left - 24, 30), Align = Align.Left };
        heading.SetActive(isHint);
        textBox = new Label(this, "", isHint ? Style.Strong : Style.Heading) { Place = Place.Fill(left, isHint ? 58 : 24, isHint ? 24 : 44, isHint ? 28 : 24), Wrap = true, Align = Align.Left };
        SetActive(false);
    }

    public override string Caption => IsActive ? textBox.Caption : "";

    /// <param name="step">Which lesson this is: STEP 2/5.</param>
    /// <param name="isLower">Below the key of the ability, of which it speaks.</param>
    public void MakeBotPanelOn(string text, string step = "", bool isLower = false)
    {
        if (isHint) Place = Place.TopLeft(28, isLower ? 516 : 296, 480, isLower ? 186 : 226);
        (textBox.Text, heading.Text) = (text, step);
        SetActive(true);
        if (isHint) this.ComeFrom(-560, 0);
        else this.ComeFrom(0, -600);
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.PopupOpen);
    }

    public void MakeBotPanelOff() => SetActive(false);
}
