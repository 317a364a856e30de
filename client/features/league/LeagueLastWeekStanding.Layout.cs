using Quorvale.Engine;

namespace Quorvale;

public sealed partial class LeagueLastWeekStanding
{
    private Room room = null!;
    private Widget lastLeaguePanel = null!;
    private LeagueLogoController logo = null!;
    private Label leagueName = null!, result = null!;
    private LeagueTable table = null!;
    private LeagueDivisionPromotionDemotion leagueDivisionPromotionDemotion = null!;
    private LeagueSystemRewardController leagueSystemRewardController = null!;

    protected override void Build()
    {
        Template.HideOnForegroundLost = false;
        room = new Room(Root, Role.Mint);
        lastLeaguePanel = new Widget(Root, "table page") { Place = LeaguePage.WithoutStrip };
        var left = new Column(lastLeaguePanel) { Place = Place.Left(0, LeaguePage.Side, 0, 80), Gap = 18 };
        new Label(left, "LAST WEEK", Style.Heading, Colour.Sun) { Outline = 5, Size = new(LeaguePage.Side, 52) };
        logo = new LeagueLogoController(left, 360);
        leagueName = new Label(left, "", Style.Title, Colour.White) { Outline = 6, Drop = 5, Size = new(LeaguePage.Side, 66) };
        result = new Label(left, "", Style.Heading, Colour.White) { Outline = 5, Size = new(LeaguePage.Side, 52) };
        new Button(lastLeaguePanel, "CONTINUE", OpenPromotionDemotionPanel, Role.Primary) { Place = Place.BottomLeft((LeaguePage.Side - 384) / 2, 0) };
        var pad = new Panel(lastLeaguePanel) { Place = Place.Fill(left: LeaguePage.Side + 40), Seam = false };
        table = new LeagueTable(pad) { Place = Place.Fill(28) };
        leagueDivisionPromotionDemotion = new LeagueDivisionPromotionDemotion(Root, room, OpenReward);
        leagueSystemRewardController = new LeagueSystemRewardController(Root, OnRewardClaimed);
    }
}
