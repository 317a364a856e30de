using Quorvale.Engine;

namespace Quorvale;

/// <summary>Four batters for the event: the player's own, and legends whom he can have for as long as it lasts.</summary>
public sealed class EventModeSquadWindow : AWindowController, IFoldsAway
{
    private SquadManager board = null!;
    private Label note = null!;
    private Image coach = null!;
    private Row sale = null!;
    private LegendNote about = null!;
    private TopScorerPurchasePopUp topScorerPurchasePopUp = null!;

    private static EventSquad Squad => EventSquad.Instance;

    protected override void Build()
    {
        new Room(Root, Role.Cherry);
        board = new SquadManager(Root) { Place = Place.Fill(0, 208, 0, 0), LevelOf = static legend => Squad.MayPlay(legend) ? legend.EventLevel : 0 };
        new Label(board, "YOUR EVENT SQUAD", Style.Title, Colour.White) { Place = Place.TopLeft(Theme.Current.Canvas.Side, -64), Outline = 6 };
        new Label(board, "{bat} ONE BAT FOR ALL", Style.Label, Colour.White) { Place = Place.TopLeft(Theme.Current.Canvas.Side + 640, -50), Outline = 5 };
        // Where the bowlers stand in the usual squad, legends wait who can be had.
        board.Corner.Place = board.LowerRow;
        note = new Label(board.Corner, "", Style.Heading, Colour.White) { Place = Place.Left(36, 440, 250), Wrap = true, TextSize = 34 };
        coach = new Image(board.Corner, "face_" + TutorialV2Controller.tutorialData.Coach) { Place = Place.BottomLeft(50, 0, 320, 320), Radius = 24 };
        sale = new Row(board.Corner) { Place = Place.Right(0), Gap = 20 };
        about = new LegendNote(board.Corner) { Place = Place.Left(0), LevelOf = board.LevelOf! };
        about.Tell(null, null);
        // Nobody stands there before the event is read.
        board.UpdateSquadDisplay([], []);
        topScorerPurchasePopUp = new TopScorerPurchasePopUp(Root);
    }

    protected override void AddListeners()
    {
        topScorerPurchasePopUp.Bought += Welcome;
        board.Swapped += (_, _) => Squad.SaveSquad(board.Squad);
        board.Considered += (who, insteadOf) =>
        {
            about.Tell(who, insteadOf);
            SpeakUp();
        };
        board.PlayerInfoWindowSignal +=
            static legend => UIFrame.Instance!.OpenWindow(UIController.UIWindowName.PlayerInfoWindow, new CardSignal(legend, dontShowUpgradeButton: true));
        Message.Subscribe<EventChanged>(_ => { if (IsVisible) Follow(); }, this);
    }

    protected override void RemoveListeners() => Message.Unsubscribe(this);

    protected override void OnPropertiesSet()
    {
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.HudPanel, HudPanelProperties.ForWindow);
        Load();
    }

    protected override void WhileHiding()
    {
        board.Deselect();
        topScorerPurchasePopUp.SetActive(false);
    }

    bool IFoldsAway.Fold() => board.PutBack();

    private void Follow()
    {
        // For an event that is over nobody pays any more. The window below says so.
        if (EventAPIFetch.Instance.Entry == null) UI_Close();
        if (!Squad.LacksBought) return;
        topScorerPurchasePopUp.SetActive(false);
        Load();
    }

    private void Load()
    {
        if (Squad.UpdateEventApi())
        {
            Fill();
            board.ShowSquadCardAnim();
            return;
        }
        Trouble.Tell("COULDN'T LOAD THE EVENT");
        UI_Close();
    }

    private void Fill()
    {
        // Behind them, whoever may still be won, with the place where he is found.
        board.UpdateSquadDisplay(Squad.Squad, Squad.Eligible.Concat(Squad.StillToWin));
        board.PavilionTitle = Squad.Eligible.Except(Squad.Squad).Any() ? "YOUR OTHER BATTERS" : "BATTERS YOU CAN WIN";
        note.Text = Squad.Squad.Any(static each => each is { locked: false } && each.EventLevel < each.level) ? "LEGENDS PLAY AT THE LEVEL THEY HAD WHEN PICKED"
            : Squad.EventPlayerPurchaseFinalList.Count > 0 ? "HIRE THEM UNTIL THE EVENT ENDS"
            : "ONLY BATTERS COUNT HERE: PICK YOUR BEST FOUR";
        (note.Place, about.Place) = Squad.EventPlayerPurchaseFinalList.Count is > 0 and var offers
            ? (Place.Left(36, 944 - 252 * offers, 250), Place.Left(380 - 126 * offers)) : (Place.Left(380, 510, 250), Place.Centre());
        SpeakUp();
        foreach (var card in sale.Children.ToArray()) card.Destroy();
        foreach (var offer in Squad.EventPlayerPurchaseFinalList)
        {
            var card = new LegendCard(sale, "", () => topScorerPurchasePopUp.Show(offer))
            {
                Name = $"offer {offer.Legend.mCharacterName}", Size = new(SquadManager.CardWidth, SquadManager.CardHeight),
            };
            card.SetEventData(offer.Legend, offer.Level, offer.Cost);
        }
    }

    /// <summary>Whoever is looked at needs the room; where nobody is for sale the coach has enough of it to show himself.</summary>
    private void SpeakUp()
    {
        note.SetActive(about.Legend == null);
        coach.SetActive(about.Legend == null && Squad.EventPlayerPurchaseFinalList.Count == 0);
    }

    /// <summary>Whoever has left meanwhile finds him when he comes back.</summary>
    private void Welcome(EventSquad.Offer offer, System.Numerics.Vector2 from)
    {
        if (HasTurnedAway) return;
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.RewardClaim);
        Fill();
        board.Welcome(offer.Legend, from);
    }
}
