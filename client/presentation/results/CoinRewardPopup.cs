using Quorvale.Engine;

namespace Quorvale;

/// <summary>Whoever loses in one of the first tours before he has won there gets his fee back.</summary>
public sealed class CoinRewardPopup : APanelController
{
    /// <summary>How many more matches than the last one were lost since the player got his coins back.</summary>
    public const string RematchCounter = "RematchCounter";

    /// <summary>Where this device keeps how many coins will come back.</summary>
    public static string LostIn(TourData tour) => $"LostCoins_{tour.tourId}";

    /// <summary>What his defeats in this tour have cost him, and gives itself back.</summary>
    public static int ComingBack(TourData tour) =>
        Preferences.GetInt(LostIn(tour)) is > 0 and var lost ? lost : tour.fee * (1 + Preferences.GetInt(RematchCounter));

    /// <summary>Once he has won there, nothing comes back any more: whoever plays on at once has his coins before he can.</summary>
    public static async Task<bool> GiveBack(TourData tour, Action<ApiResponseException>? complain)
    {
        if (await NetworkService.ApiService.ClaimShieldReward(tour.tourId, complain) is not { } reply) return false;
        AllRewardGiverAndHandler.Book(reply, RewardPlace.Match);
        tour.tourFirstWinState = TourData.TourFirstWinState.None;
        Preferences.Set(RematchCounter, 0);
        Preferences.Set(LostIn(tour), 0);
        return true;
    }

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
        claimBtn.IsEnabled = tour != null;
        msgTxt.Text = $"YOU GET {{coin}} {Numbers.Grouped(tour == null ? 0 : ComingBack(tour))} BACK FOR THE LAST MATCH!";
    }

    private async Task OnClaim()
    {
        claimBtn.IsEnabled = false;
        await GiveBack(tour!, Trouble.Or("PLEASE TRY AGAIN AFTER SOMETIME"));
        if (!IsDestroyed) UIFrame.Instance!.HidePanel(ScreenId);
    }
}
