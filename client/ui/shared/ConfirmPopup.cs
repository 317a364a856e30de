/*
 * Asks the player to confirm a purchase, showing the goods, a question and the price. Build makes
 * the widgets once, and each show fills them from the properties. The buttons only call the
 * caller's actions; the caller must hide the popup afterwards. The picture of the goods lives from
 * one filling until the next, or until the popup begins to hide.
 */
using System.Globalization;
using Quorvale.Engine;

namespace Quorvale;

public enum PurchaseCurrency { None, Gems, Coins, RealMoney }

/// <summary>Something that may be bought, and its price.</summary>
public sealed class ConfirmPopupProperties(string itemId, string assetURL, Action? buyAction, Action? declineAction, float purchaseVal,
    bool isTextConfirmation, PurchaseCurrency purchaseCurrency) : PanelProperties
{
    public string itemId { get; } = itemId;
    public string assetURL { get; } = assetURL;
    public Action? buyAction { get; } = buyAction;
    public Action? declineAction { get; } = declineAction;
    public float purchaseVal { get; } = purchaseVal;
    public bool isTextConfirmation { get; } = isTextConfirmation;
    public PurchaseCurrency purchaseCurrency { get; } = purchaseCurrency;
    public string Title { get; init; } = "NEW BADGE";
    public string Question { get; init; } = "Buy this badge and wear it in every match?";
}

/// <summary>Asks before something is bought. Its buttons only answer; whoever asked hides it.</summary>
public sealed class ConfirmPopup : APanelController<ConfirmPopupProperties>
{
    private Widget contentObj = null!;
    private Button buyBtn = null!;
    private PopupFrame frame = null!;
    private Label question = null!;
    private SceneObject? loadedObj;

    /// <summary>
    /// Runs at creation, before there are properties, so the texts here are only placeholders until
    /// OnPropertiesSet.
    /// </summary>
    protected override void Build()
    {
        BePopup();
        new Veil(Root);
        frame = new PopupFrame(Root, "NEW BADGE", 760, 630, OnDeclineAction);
        contentObj = new Widget(new PopupHead(frame, Role.Sky, 320), "goods") { Place = Place.Centre(0, -14, 250, 250) };
        question = new Label(frame, "", Style.Body, Colour.Quiet) { Place = Place.Top(352, 660, 90), Wrap = true };
        buyBtn = new Button(frame, "", OnBuyAction, Role.Gain) { Place = Place.Bottom(48), Style = Style.Title, Name = "buy" };
    }

    protected override void OnPropertiesSet()
    {
        // OnBuyAction has switched both off, and the same popup may be shown again.
        buyBtn.IsEnabled = frame.CloseKey!.IsEnabled = true;
        (frame.Title, question.Text) = (Properties!.Title, Properties.Question);
        // A show may follow another without a hide between; the old picture would then stay under
        // the new one.
        DropBadge();
        // A template of that name goes first, then a plain picture; if neither exists, the crest
        // below stands in and the error is logged.
        loadedObj = Templates.Exists(Properties.assetURL) ? InGameAssetManager.Instance.Instantiate(Properties.assetURL, contentObj)
            : Look.Picture(Properties.assetURL) != null ? new Image(contentObj, Properties.assetURL) { Place = Place.Fill(18), Whole = true }
            : null;
        if (loadedObj == null)
        {
            Log.Error("Failed to load Confirm Purchase Badge");
            loadedObj = new Icon(contentObj, "crest", 180);
        }
        // Real money is written with a point in every locale, such as 4.99; gems and coins lose
        // any fraction and are grouped.
        var price = Properties.purchaseCurrency == PurchaseCurrency.RealMoney ? Properties.purchaseVal.ToString(CultureInfo.InvariantCulture)
            : Numbers.Grouped((long)Properties.purchaseVal);
        buyBtn.Text = Properties.purchaseCurrency switch
        {
            PurchaseCurrency.Gems => "{gem}  " + price, PurchaseCurrency.Coins => "{coin}  " + price, PurchaseCurrency.RealMoney => price, _ => buyBtn.Text,
        };
        // Red for whoever cannot pay it.
        var purse = Properties.purchaseCurrency switch
        {
            PurchaseCurrency.Gems => UserSession.Instance.Gems,
            PurchaseCurrency.Coins => UserSession.Instance.Coins,
            _ => int.MaxValue,
        };
        // A purse of 120 against a price of 150 turns the button to Danger; an exact match stays
        // Gain. Only the role changes: the button still answers, so the buy action has to deal
        // with a purse that is too small.
        buyBtn.Role = purse < Properties.purchaseVal ? Role.Danger : Role.Gain;
    }

    /// <summary>
    /// Hide calls this right after starting the way out, so the picture doesn't wait for the
    /// animation to end.
    /// </summary>
    protected override void WhileHiding() => DropBadge();

    /// <summary>
    /// Both keys go off before the action runs, so a second press can't buy twice or decline what
    /// is being bought. They stay off until the next show; in this order, an action that shows the
    /// popup again at once leaves them on.
    /// </summary>
    public void OnBuyAction()
    {
        buyBtn.IsEnabled = frame.CloseKey!.IsEnabled = false;
        Properties!.buyAction?.Invoke();
    }

    public void OnDeclineAction() => Properties!.declineAction?.Invoke();

    /// <summary>
    /// Forgets the picture as well, so that calling it on hiding and again on the next show does no
    /// harm.
    /// </summary>
    private void DropBadge()
    {
        loadedObj.OrNull()?.Destroy();
        loadedObj = null;
    }
}
