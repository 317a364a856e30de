using Quorvale.Engine;

namespace Quorvale;

public sealed partial class LeagueLastWeekStanding
{
    private Room room = null!;
    private Widget lastLeaguePanel = null!, change = null!, prize = null!;
    private LeagueLogoController logo = null!, oldLogo = null!, newLogo = null!, prizeLogo = null!;
    private Label leagueName = null!, oldName = null!, newName = null!, outcome = null!, rankText = null!, prizeLeague = null!, medal = null!;
    private Icon arrow = null!;
    private LeagueTable table = null!;
    private LeagueProgressView ladder = null!;
    private Row rewards = null!;
    private Button claimButton = null!;
    private Cheer? headline;

    protected override void Build()
    {
        Template.HideOnForegroundLost = false;
        room = new Room(Root, Role.Mint);
        BuildTable();
        BuildChange();
        BuildPrize();
    }

    private void BuildTable()
    {
        lastLeaguePanel = new Widget(Root, "table page") { Place = LeaguePage.WithoutStrip };
        var left = new Column(lastLeaguePanel) { Place = Place.Left(0, LeaguePage.Side, 0, 80), Gap = 18 };
        new Label(left, "LAST WEEK", Style.Heading, Colour.Sun) { Outline = 5, Size = new(LeaguePage.Side, 52) };
        logo = new LeagueLogoController(left, 360);
        leagueName = new Label(left, "", Style.Title, Colour.White) { Outline = 6, Drop = 5, Size = new(LeaguePage.Side, 66) };
        new Button(lastLeaguePanel, "CONTINUE", ShowChange, Role.Primary) { Place = Place.BottomLeft((LeaguePage.Side - 384) / 2, 0) };
        var pad = new Panel(lastLeaguePanel) { Place = Place.Fill(left: LeaguePage.Side + 40), Seam = false };
        table = new LeagueTable(pad) { Place = Place.Fill(28) };
    }

    /// <summary>From the old badge to the new one, and along the ladder.</summary>
    private void BuildChange()
    {
        change = new Widget(Root, "change") { Place = Centred };
        oldLogo = new LeagueLogoController(change, 190) { Place = Place.Top(124, x: -250) };
        oldName = Name(-250);
        arrow = new Icon(change, "up", 90) { Place = Place.Top(176), Turn = -90 };
        newLogo = new LeagueLogoController(change, 190) { Place = Place.Top(124, x: 250) };
        newName = Name(250);
        outcome = new Label(change, "", Style.Heading, Colour.Sun) { Place = Place.Top(362), Outline = 5 };
        ladder = new LeagueProgressView(change) { Place = Place.Top(426) };
        new LeagueClock(change) { Place = Place.BottomLeft(20, -26, 400, 104) };
        new Button(change, "CONTINUE", ShowPrize, Role.Primary) { Place = Place.BottomRight(20, -26), Name = "see prize" };
        change.SetActive(false);

        Label Name(float x) => new(change, "", Style.Label, Colour.White) { Place = Place.Top(314, 460, 46, x), Outline = 5 };
    }

    private void BuildPrize()
    {
        prize = new Widget(Root, "prize") { Place = Centred };
        prizeLogo = new LeagueLogoController(prize, 300) { Place = Place.Top(110) };
        medal = new Label(prize, "", Style.Hero, Colour.White) { Place = Place.Top(330, x: 190), Outline = 8, TextSize = 90 };
        prizeLeague = new Label(prize, "", Style.Title, Colour.White) { Place = Place.Top(430), Outline = 6, Drop = 5 };
        rankText = new Label(prize, "", Style.Label, Colour.White) { Place = Place.Top(512, 1400, 50), Outline = 5 };
        rewards = new Row(prize) { Place = Place.Top(600), Gap = 20 };
        claimButton = new Button(prize, "CLAIM", () => _ = Claim(), Role.Gain) { Place = Place.Bottom(20), Style = Style.Title, Name = "claim" };
        prize.SetActive(false);
    }

    /// <summary>The same picture on every screen, in its middle.</summary>
    private static Place Centred => Place.Centre(0, 0, 1824, 1000);
}
