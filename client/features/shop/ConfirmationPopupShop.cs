using Quorvale.Engine;

namespace Quorvale;

/// <param name="show">Puts what is to be bought into the popup's middle.</param>
/// <param name="gems">Its price.</param>
/// <param name="buy">Runs once, if the player wants it and can pay.</param>
public sealed class ConfirmPopupShopProperties(string title, Action<SceneObject> show, int gems, Action buy) : PanelProperties
{
    public string Title { get; } = title;
    public Action<SceneObject> Show { get; } = show;
    public int Gems { get; } = gems;
    public Action Buy { get; } = buy;
}

/// <summary>Shows what somebody is about to buy, and its price in the colour of his purse. Who has too little is led to more.</summary>
[OpensAs(nameof(UIController.UIPanelName.ConfirmPopupShop))]
public sealed class ConfirmationPopupShop : APanelController<ConfirmPopupShopProperties>
{
    private PopupFrame frame = null!;
    private Row goods = null!;
    private Button price = null!;
    private Label note = null!;

    public static void Ask(string title, Action<SceneObject> show, int gems, Action buy) =>
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.ConfirmPopupShop, new ConfirmPopupShopProperties(title, show, gems, buy));

    protected override void Build()
    {
        BePopup();
        new Veil(Root);
        frame = new PopupFrame(Root, "", 1000, 800, Close);
        goods = new Row(frame) { Place = Place.Top(84), Gap = 40 };
        note = new Label(frame, "", Style.Tag, Colour.Quiet) { Place = Place.Bottom(176, 700) };
        price = new Button(frame, "", Buy, Role.Gain) { Place = Place.Bottom(44, 340, 116), Style = Style.Title, Name = "pay" };
    }

    protected override void OnPropertiesSet()
    {
        foreach (var child in goods.Children.ToArray()) child.Destroy();
        Properties!.Show(goods);
        frame.Title = Properties.Title;
        // Few things don't lie lost on a great pad.
        frame.Place = Place.Centre(0, 0, Math.Clamp(goods.DesiredSize.X + 220, 720, 1000), 800);
        var (gems, mine) = (Properties.Gems, UserSession.Instance.Gems);
        price.Text = $"{{gem}} {gems}";
        price.Role = gems <= mine ? Role.Gain : Role.Danger;
        note.Text = gems <= mine ? $"You have {{gem}} {Numbers.Grouped(mine)}" : $"You have only {{gem}} {Numbers.Grouped(mine)}";
    }

    private void Buy()
    {
        var asked = Properties!;
        Close();
        if (asked.Gems <= UserSession.Instance.Gems) asked.Buy();
        else OutOfGemsPopup.Show(asked.Gems);
    }

    private void Close() => UIFrame.Instance!.HidePanel(ScreenId);
}
