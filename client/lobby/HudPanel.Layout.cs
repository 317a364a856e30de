using Quorvale.Engine;

namespace Quorvale;

public sealed partial class HudPanel
{
    private KeyButton back = null!, menu = null!;
    private ProfilePlate profile = null!;
    private TrophyPlate trophy = null!;
    private AcademyPlate academy = null!;
    private CurrencyPlate coins = null!, gems = null!;
    private KeyButton inbox = null!;
    private NewsMark news = null!;

    protected override void Build()
    {
        var strip = new TopStrip(Root);
        back = strip.AddBack(OnClickBackBtn);
        profile = strip.AddProfile();
        profile.Clicked += OnClickPlayerProfileBtn;
        trophy = strip.AddTrophies();
        trophy.Clicked += OnClickTrophyBtn;
        academy = strip.AddAcademy();
        academy.Clicked += OnClickAcademyBtn;
        coins = strip.AddCurrency("coin", 0, OnClickPlusBtn);
        gems = strip.AddCurrency("gem", 0, OnClickPlusBtn);
        inbox = strip.AddKey("mail", OnInboxBtn);
        news = new NewsMark(inbox) { Place = Place.TopRight(-16, -16) };
        menu = strip.AddKey("menu", OnClickMainMenuBtn);
    }
}
