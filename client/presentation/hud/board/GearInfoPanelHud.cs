using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Whoever presses a bat or a ball on the board reads what it does. It goes by itself.</summary>
public sealed class GearInfoPanelHud : Panel
{
    private const float Stays = 3.5f;

    private readonly Label header, boosts;

    public GearInfoPanelHud(SceneObject parent, bool isOwn) : base(parent, PanelKind.Float)
    {
        Name = isOwn ? "own gear" : "other gear";
        Place = Place.Top(150, 380, 120, isOwn ? -290 : 290);
        TakesInput = false;
        header = new Label(this, "", Style.Tag, Colour.Sun) { Place = Place.Top(14, 340) };
        boosts = new Label(this, "", Style.Note, Colour.White) { Place = Place.Top(48, 340, 60), Wrap = true, Align = Align.Centre, FromTop = true };
        SetActive(false);
    }

    /// <param name="item">As the catalogue calls it.</param>
    /// <param name="plain">What is played with where the catalogue knows nothing.</param>
    public void Show(string item, string plain)
    {
        var gear = DataContainer.Instance.globalInventoryHolder.GetGlobalInventoryObjectFromDictonary(item);
        header.Text = (gear?.DisplayName ?? plain).ToUpperInvariant();
        boosts.Text = gear != null && InventoryItem.HelpOf(gear) is { Length: > 0 } help ? help : "NO ATTRIBUTES";
        Size = Size with { Y = boosts.Text.Contains('\n') ? 120 : 84 };
        this.CancelTweens();
        MoveToFront();
        SetActive(true);
        Opacity = 1;
        this.Punch(1.08f, 0.2f);
        FadeTo(0, 0.3f).After(Stays).Then(() => SetActive(false));
    }
}
