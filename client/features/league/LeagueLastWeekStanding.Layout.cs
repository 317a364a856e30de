using Quorvale.Engine;

namespace Quorvale;

public sealed partial class LeagueLastWeekStanding
{
    private Room room = null!;
    private Widget lastLeaguePanel = null!, outcome = null!;
    private LeagueLogo logo = null!, newLogo = null!;
    private Label leagueName = null!, newName = null!, rankText = null!;
    private LeagueTable table = null!;
    private Row rewards = null!;
    private Button claimButton = null!;
    private Cheer? headline;

    protected override void Build()
    {
        Template.HideOnForegroundLost = false;
        room = new Room(Root, Role.Mint);
        lastLeaguePanel = new Widget(Root, "table page") { Place = LeaguePage.WithoutStrip };
        var left = new Column(lastLeaguePanel) { Place = Place.Left(0, LeaguePage.Side, 0, 80), Gap = 18 };
        new Label(left, "LAST WEEK", Style.Heading, Colour.Sun) { Outline = 5, Size = new(LeaguePage.Side, 52) };
        logo = new LeagueLogo(left, 360);
        leagueName = new Label(left, "", Style.Title, Colour.White) { Outline = 6, Drop = 5, Size = new(LeaguePage.Side, 66) };
        new Button(lastLeaguePanel, "CONTINUE", OnTapToContinueButtonClicked, Role.Primary) { Place = Place.BottomLeft((LeaguePage.Side - 384) / 2, 0) };
        var pad = new Panel(lastLeaguePanel) { Place = Place.Fill(left: LeaguePage.Side + 40), Seam = false };
        table = new LeagueTable(pad) { Place = Place.Fill(28) };

        outcome = new Widget(Root, "outcome") { Place = LeaguePage.WithoutStrip };
        newLogo = new LeagueLogo(outcome, 320) { Place = Place.Centre(0, 150) };
        newName = new Label(outcome, "", Style.Hero, Colour.White) { Place = Place.Centre(0, -62), Outline = 7, Drop = 5 };
        rankText = new Label(outcome, "", Style.Label, Colour.White) { Place = Place.Centre(0, -130), Outline = 5 };
        rewards = new Row(outcome) { Place = Place.Bottom(150), Gap = 20 };
        claimButton = new Button(outcome, "CLAIM", RewardClaimed, Role.Gain) { Place = Place.Bottom(), Style = Style.Title, Name = "claim" };
        outcome.SetActive(false);
    }
}
