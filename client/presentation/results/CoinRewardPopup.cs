/*
 * Pays back the entry fee of a lost tour: whenever properties are set it looks up the tour still
 * owed, which fills the text and decides whether the button works, and a press hands that tour to
 * LostFee and then hides the popup.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Whoever loses in one of the first tours before he has won there gets his fee back.</summary>
public sealed class CoinRewardPopup : APanelController
{
    private Label msgTxt = null!;
    private Button claimBtn = null!;
    private TourData? tour;

    protected override void Build()
    {
        BePopup();
        new Veil(Root);
        var frame = new PopupFrame(Root, "CHIN UP!", 1060, 700);
        var head = new PopupHead(frame, Role.Sky, PopupHead.Tall, CharacterId.Revav, CharacterId.Zezo, CharacterId.Lionheart);
        new Icon(new Icon(head, "shield", 250) { Place = PopupHead.Beside }, "coin", 120) { Place = Place.Centre() };
        msgTxt = new Label(frame, "", Style.Heading) { Place = Place.Top(396, 940, 90), Wrap = true };
        claimBtn = new Button(frame, "CLAIM", () => _ = OnClaim(), Role.Gain) { Place = Place.Bottom(48), Style = Style.Title };
    }

    protected override void OnPropertiesSet()
    {
        tour = DataContainer.Instance.toursData.Owing;
        // With no tour owed the button stays off, and that is what lets OnClaim use the tour
        // without checking it.
        claimBtn.IsEnabled = tour != null;
        msgTxt.Text = $"YOU GET {{coin}} {Numbers.Grouped(tour == null ? 0 : LostFee.Of(tour))} BACK FOR THE LAST MATCH!";
    }

    private async Task OnClaim()
    {
        // Off before the wait begins, so that a second press can't ask for the same fee while the
        // first is under way.
        claimBtn.IsEnabled = false;
        await LostFee.GiveBack(tour!, Trouble.Or("PLEASE TRY AGAIN AFTER SOMETIME"));
        // The popup may have been destroyed during the wait, and then nothing is left to hide.
        if (!IsDestroyed) UIFrame.Instance!.HidePanel(ScreenId);
    }
}
