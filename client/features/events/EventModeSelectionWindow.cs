using Quorvale.Engine;

namespace Quorvale;

/// <summary>The event of the week: what it is about, what its first places win, and the way in. The prize of the last one is paid here.</summary>
public sealed class EventModeSelectionWindow : AWindowController
{
    private Label name = null!, about = null!, hint = null!;
    private Column prizes = null!;
    private TimerPlate timer = null!;
    private Button enter = null!;
    private bool isBusy;

    private static EventAPIFetch Event => EventAPIFetch.Instance;

    protected override void Build()
    {
        new Room(Root, Role.Cherry);
        var page = new Widget(Root, "page") { Place = LeaguePage.Middle };
        var left = new Column(page) { Place = Place.Left(0, 660, 0, 10), Gap = 26 };
        new Icon(left, "event", 300);
        name = new Label(left, "", Style.Hero, Colour.White) { Outline = 7, Drop = 5, Size = new(650, 100) };
        about = new Label(left, "", Style.Body, Colour.White) { Wrap = true, Outline = 4, Size = new(560, 90) };
        timer = new TimerPlate(left);
        enter = new Button(left, "", () => _ = Enter(), Role.Primary) { Style = Style.Title, Size = new(460, 124), Name = "enter event" };
        var pad = new Panel(page) { Place = Place.Fill(left: 700) };
        new Label(pad, "PRIZES", Style.Title) { Place = Place.Top(34) };
        var scroll = new ScrollView(pad) { Place = Place.Fill(36, 112, 36, 40) };
        prizes = new Column(scroll) { Gap = 10, Across = Lean.Stretch };
        hint = new Label(pad, "", Style.Heading, Colour.Quiet) { Place = Place.Centre(0, 0, 900) };
    }

    protected override void OnPropertiesSet()
    {
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.HudPanel, HudPanelProperties.ForWindow);
        isBusy = false;
        Fill();
        _ = Fetch();
    }

    protected override void OnUpdate()
    {
        if (Event.CurrentEvent is { } now) timer.Text = $"ENDS IN {ExtraUtils.GetTimerFormat(TimeUtils.GetTimeRemaining(now.EndTime / 1000))}";
    }

    private async Task Fetch()
    {
        var isThere = await Event.Fetch();
        if (IsDestroyed || !IsVisible) return;
        Fill();
        if (!isThere) hint.Text = "THE EVENT CANNOT BE READ JUST NOW";
        else if (await Event.ClaimLast() is { } reward && !IsDestroyed) Showcase.Open(reward);
    }

    private void Fill()
    {
        foreach (var row in prizes.Children.ToArray()) row.Destroy();
        var now = Event.CurrentEvent;
        name.Text = now?.Name ?? "EVENT";
        about.Text = now?.Description ?? "The next one begins soon.";
        hint.Text = "";
        timer.SetActive(now != null);
        enter.SetActive(now != null);
        enter.Text = Event.Entry != null ? "GO IN" : $"ENTER {{coin}} {Event.EntryFee}";
        foreach (var prize in Event.Prizes)
            new ListRow(prizes, prize.Rank.ToString(), prize.Chest?.Name ?? "", $"{{coin}} {Numbers.Grouped(prize.Coins)}" + (prize.Gems > 0 ? $"   {{gem}} {prize.Gems}" : ""), pin: PinOf(prize.Chest?.Type));
    }

    private static string PinOf(string? kit) => kit switch { "LEGEND" => "bag-legend", "ACE" => "bag-ace", "SUPER" => "bag-super", _ => "bag" };

    private async Task Enter()
    {
        if (isBusy) return;
        if (Event.Entry == null && UserSession.Instance.Coins < Event.EntryFee)
        {
            GenericToastMsg.Instance.ShowToast(ToastIcon.Error, "INSUFFICIENT COIN BALANCE");
            return;
        }
        isBusy = true;
        var isIn = Event.Entry != null || await Event.Enter();
        isBusy = false;
        if (isIn && !IsDestroyed && IsVisible) UIFrame.Instance!.OpenWindow(UIController.UIWindowName.TopScorerMainUiWindow, new TopScorerMainUiWindowProperties(false));
    }
}
