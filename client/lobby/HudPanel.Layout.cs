/*
 * Builds the bar of keys, plates and counters that the rest of the panel works on. Build starts
 * with the strip, since the keys and plates are added to it, and makes the counters last, since
 * each takes a finished plate. Clicks go to the panel's own handlers, except the trophies', which
 * their counter answers.
 */
using Quorvale.Engine;

namespace Quorvale;

public sealed partial class HudPanel
{
    private KeyButton back = null!, menu = null!;
    private Shine backVfx = null!;
    private TopStrip strip = null!;
    private ProfilePlate profile = null!;
    private Widget trophyPlate = null!, academyPlate = null!, coinPlate = null!, gemPlate = null!;
    private TrophyCounter trophies = null!;
    private AcademyCounter academy = null!;
    private CurrencyCounter coins = null!, gems = null!;
    private KeyButton inbox = null!;
    private NewsMark news = null!;

    protected override void Build()
    {
        strip = new TopStrip(Root);
        back = strip.AddBack(OnClickBackBtn);
        backVfx = new Shine(back);
        profile = strip.AddProfile();
        profile.Clicked += OnClickPlayerProfileBtn;
        var trophy = strip.AddTrophies();
        trophyPlate = trophy;
        // Their own pages tell it themselves, and the words would cover the titles.
        trophy.Add<Explains>(static about => about.Words = static () => UIFrame.Instance?.GetCurrentWindow() is TrophyRoadWindow ? ""
            : "Win matches to earn {cup} and open new tours.\nThe badge shows the most you've ever had.");
        var school = strip.AddAcademy();
        school.Clicked += OnClickAcademyBtn;
        // Words is a function, so the current window is looked up when the text is asked for, not
        // once while building.
        school.Add<Explains>(static about => about.Words = static () => UIFrame.Instance?.GetCurrentWindow() is AcademyV2Window ? ""
            : "Your academy grows with every legend you upgrade.\nEach level makes your fielders better.");
        (academyPlate, academy) = (school, new AcademyCounter(school));
        // Both plates start at 0; the amounts come through the counters made below.
        var (coin, gem) = (strip.AddCurrency("coin", 0, OnClickCoinPlusBtn), strip.AddCurrency("gem", 0, OnClickGemsPlusBtn));
        (coinPlate, gemPlate) = (coin, gem);
        inbox = strip.AddKey("mail", OnInboxBtn);
        news = new NewsMark(inbox) { Place = Place.TopRight(-16, -16) };
        menu = strip.AddKey("menu", OnClickMainMenuBtn);
        // The balance is handed over as a function, so the counter can read Me.Coins afresh; the
        // second one picks the coins' own field from the properties.
        coins = new CurrencyCounter(this, coin, Coins, static () => Me.Coins, static asked => asked.mCoins);
        gems = new CurrencyCounter(this, gem, Gems, static () => Me.Gems, static asked => asked.mGems, static parent => new Icon(parent, "gem", 44));
        trophies = new TrophyCounter(this, trophy);
        // Hooked up only now: the handler belongs to the counter, which must exist before its
        // method can be taken.
        trophy.Clicked += trophies.OnClickTrophyBtn;
    }
}
