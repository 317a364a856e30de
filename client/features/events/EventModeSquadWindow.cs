using Quorvale.Engine;

namespace Quorvale;

/// <summary>Four batters for the event: the player's own, and legends whom he can have for as long as it lasts.</summary>
public sealed class EventModeSquadWindow : AWindowController
{
    private SquadManager board = null!;
    private Label note = null!;
    private Row sale = null!;
    private Widget popup = null!;
    private LegendCard offered = null!;
    private Button buy = null!;
    private EventSquad.Offer? asked;
    private bool isBuying;

    private static EventSquad Squad => EventSquad.Instance;

    protected override void Build()
    {
        new Room(Root, Role.Cherry);
        board = new SquadManager(Root) { Place = Place.Fill(0, 208, 0, 0), LevelOf = static legend => legend.EventLevel };
        new Label(board, "YOUR EVENT SQUAD", Style.Title, Colour.White) { Place = Place.TopLeft(Theme.Current.Canvas.Side, -64), Outline = 6 };
        new Label(board, "{bat} ONE BAT FOR ALL", Style.Label, Colour.White) { Place = Place.TopLeft(Theme.Current.Canvas.Side + 640, -50), Outline = 5 };
        // Where the bowlers stand in the usual squad, legends wait who can be had.
        board.Corner.Place = board.LowerRow;
        note = new Label(board.Corner, "", Style.Heading, Colour.White) { Place = Place.Left(36, 440, 250), Wrap = true, TextSize = 34 };
        sale = new Row(board.Corner) { Place = Place.Right(0), Gap = 20 };
        // Nobody stands there before the event is read.
        board.UpdateSquadDisplay([], []);
        BuildPopup();
    }

    protected override void AddListeners()
    {
        board.Swapped += (_, _) => Squad.SaveSquad(board.Squad);
        board.InfoAsked += static legend => UIFrame.Instance!.OpenWindow(UIController.UIWindowName.PlayerInfoWindow, new PlayerInfoProperties(legend, dontShowUpgradeButton: true));
    }

    protected override void OnPropertiesSet()
    {
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.HudPanel, HudPanelProperties.ForWindow);
        _ = Load();
    }

    protected override void WhileHiding()
    {
        board.Deselect();
        popup.SetActive(false);
    }

    private async Task Load()
    {
        var isRead = await Squad.Load();
        if (HasTurnedAway) return;
        if (isRead)
        {
            Fill();
            board.Appear();
            return;
        }
        GenericToastMsg.Instance.ShowToast(ToastIcon.Error, "THE EVENT CANNOT BE READ JUST NOW");
        UI_Close();
    }

    private void Fill()
    {
        board.UpdateSquadDisplay(Squad.Squad, Squad.Eligible);
        board.PavilionTitle = Squad.Eligible.Except(Squad.Squad).Any() ? "YOUR OTHER BATTERS" : "KITS BRING MORE BATTERS";
        note.Text = Squad.Squad.Any(static each => each is { locked: false } && each.EventLevel < each.level) ? "WHOEVER HAS RISEN SINCE HE WAS PICKED PLAYS AS HE WAS" : Squad.ForSale.Count > 0 ? "THEY PLAY FOR YOU UNTIL THE EVENT ENDS" : "ONLY BATTERS COUNT HERE: PICK YOUR BEST FOUR";
        foreach (var card in sale.Children.ToArray()) card.Destroy();
        foreach (var offer in Squad.ForSale)
        {
            var card = new LegendCard(sale, "", () => Ask(offer)) { Name = $"offer {offer.Legend.mCharacterName}" };
            card.SetEventData(offer.Legend, offer.Level, offer.Cost);
        }
    }

    private void BuildPopup()
    {
        popup = new Widget(Root, "event purchase") { Place = Place.Fill() };
        new Veil(popup);
        var frame = new PopupFrame(popup, "A LEGEND FOR THE EVENT", 900, 640, () => popup.SetActive(false));
        offered = new LegendCard(frame) { Place = Place.Centre(0, 56), TakesInput = false, Scale = 1.1f };
        buy = new Button(frame, "", () => _ = Buy(), Role.Gain) { Place = Place.Bottom(34, 380, 104), Name = "buy legend" };
        popup.SetActive(false);
    }

    private void Ask(EventSquad.Offer offer)
    {
        if (!InternetChecker.connected)
        {
            GenericToastMsg.Instance.ShowToast(ToastIcon.Error, "CHECK INTERNET CONNECTION");
            return;
        }
        if (UserSession.Instance.Gems < offer.Cost) GenericToastMsg.Instance.ShowToast(ToastIcon.Error, "Insuficient Gems");
        asked = offer;
        offered.SetEventData(offer.Legend, offer.Level);
        buy.Text = $"{{gem}} {offer.Cost}";
        popup.SetActive(true);
        popup.MoveToFront();
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.PopupOpen);
    }

    private async Task Buy()
    {
        if (isBuying || asked is not { } offer) return;
        if (!InternetChecker.connected)
        {
            GenericToastMsg.Instance.ShowToast(ToastIcon.Error, "CHECK INTERNET CONNECTION");
            return;
        }
        if (UserSession.Instance.Gems < offer.Cost) GenericToastMsg.Instance.ShowToast(ToastIcon.Error, "Insuficient Gems");
        isBuying = true;
        try
        {
            // Whoever has left meanwhile finds him when he comes back.
            var isBought = await Squad.Buy(offer);
            if (isBought == null || HasTurnedAway) return;
            if (isBought == false)
            {
                popup.SetActive(false);
                return;
            }
        }
        finally { isBuying = false; }
        var from = offered.Middle;
        popup.SetActive(false);
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.RewardClaim);
        Fill();
        board.Welcome(offer.Legend, from);
    }
}
