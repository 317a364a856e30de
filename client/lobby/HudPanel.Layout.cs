using Quorvale.Engine;

namespace Quorvale;

public sealed partial class HudPanel
{
    private KeyButton back = null!, menu = null!;
    private Shine backVfx = null!;
    private TopStrip strip = null!;
    private ProfilePlate profile = null!;
    private TrophyPlate trophy = null!;
    private AcademyPlate academy = null!;
    private CurrencyPlate coins = null!, gems = null!;
    private KeyButton inbox = null!;
    private NewsMark news = null!;
    private Label coinLoss = null!, gemLoss = null!, trophyLoss = null!;
    private CoinShatterUI coinBurst = null!, gemBurst = null!;
    private AnimateStars trophyFlight = null!;
    private Breathing trophyBounce = null!;
    private Widget pause = null!;

    protected override void Build()
    {
        strip = new TopStrip(Root);
        back = strip.AddBack(OnClickBackBtn);
        backVfx = new Shine(back);
        profile = strip.AddProfile();
        profile.Clicked += OnClickPlayerProfileBtn;
        trophy = strip.AddTrophies();
        trophy.Clicked += OnClickTrophyBtn;
        trophyBounce = trophy.Add<Breathing>();
        // Their own pages tell it themselves, and the words would cover the titles.
        trophy.Add<Explains>(static about => about.Words = static () => UIFrame.Instance?.GetCurrentWindow() is TrophyRoadWindow ? ""
            : "Win matches to earn {cup} and open new tours.\nThe badge shows the most you've ever had.");
        academy = strip.AddAcademy();
        academy.Clicked += OnClickAcademyBtn;
        academy.Add<Explains>(static about => about.Words = static () => UIFrame.Instance?.GetCurrentWindow() is AcademyV2Window ? ""
            : "Your academy grows with every legend you upgrade.\nEach level makes your fielders better.");
        coins = strip.AddCurrency("coin", 0, OnClickCoinPlusBtn);
        gems = strip.AddCurrency("gem", 0, OnClickGemsPlusBtn);
        inbox = strip.AddKey("mail", OnInboxBtn);
        news = new NewsMark(inbox) { Place = Place.TopRight(-16, -16) };
        menu = strip.AddKey("menu", OnClickMainMenuBtn);
        (coinLoss, gemLoss, trophyLoss) = (Loss(), Loss(), Loss());
        coinBurst = Flight("coins").Add<CoinShatterUI>();
        gemBurst = Flight("gems").Add<CoinShatterUI>(static burst => burst.miniCoinTemplate = static parent => new Icon(parent, "gem", 44));
        trophyFlight = Flight("trophies").Add<AnimateStars>(static flight =>
            (flight.animatedCoinTemplate, flight.maxCoins) = (static parent => new Icon(parent, "cup", 72), MostCups));

        pause = new Widget(Root, "pause") { Place = Place.Fill(), CatchesPointer = true };
        pause.SetActive(false);

        Label Loss()
        {
            var change = new Label(Root, "", Style.Heading, Colour.Loss)
            {
                Place = Place.BottomLeft().About(0.5f, 0.5f), OwnColour = Theme.Current[Role.Danger].Light, Outline = 6,
            };
            change.SetActive(false);
            return change;
        }

        Widget Flight(string what) => new(Root, $"flying {what}") { Place = Place.Fill() };
    }
}
