using Quorvale.Engine;

namespace Quorvale;

/// <summary>A popup: a pad in the middle, its title on the edge, a red key on the corner. Its content hangs in it like in any widget.</summary>
public sealed class PopupFrame : Widget
{
    public PopupFrame(SceneObject? parent, string title, float width, float height, Action? close = null) : base(parent, "popup")
    {
        Place = Place.Centre(0, 0, width, height);
        Pad = new Panel(this) { Place = Place.Fill() };
        TitlePlate = new TitlePlate(this, title) { Place = Place.Top(-50) };
        TitlePlate.SetActive(title.Length > 0);
        if (close is not null) CloseKey = new KeyButton(this, "x", close, Role.Danger) { Name = "close", Place = Place.TopRight(-30, -30) };
    }

    public Panel Pad { get; }
    public TitlePlate TitlePlate { get; }
    public KeyButton? CloseKey { get; }

    /// <summary>None where tabs stand on the edge.</summary>
    public string Title
    {
        get => TitlePlate.Title;
        set
        {
            TitlePlate.Title = value;
            TitlePlate.SetActive(value.Length > 0);
        }
    }
}
