/*
 * Builds the three pages of the window that closes a week, all in front of one room: last week's
 * table, the change of division and the prize. Turn, in the other half of the class, shows one of
 * them at a time. The pages lead on through the methods handed to them here:
 * OpenPromotionDemotionPanel, then OpenReward, then OnRewardClaimed.
 */
using Quorvale.Engine;

namespace Quorvale;

public sealed partial class LeagueLastWeekStanding
{
    private Room room = null!;
    private Widget lastLeaguePanel = null!;
    private LeagueLogoController logo = null!;
    private BaseCharacterLoader captain = null!;
    private Label leagueName = null!, result = null!;
    private LeagueTable table = null!;
    private LeagueDivisionPromotionDemotion leagueDivisionPromotionDemotion = null!;
    private LeagueSystemRewardController leagueSystemRewardController = null!;

    protected override void Build()
    {
        // Losing the foreground is no reason to hide this window; WhileHiding would forget that it
        // was seen and unload the captain.
        Template.HideOnForegroundLost = false;
        room = new Room(Root, Role.Mint);
        lastLeaguePanel = new Widget(Root, "table page") { Place = LeaguePage.WithoutStrip };
        // Whoever led the team through the week stands beside its table.
        captain = new BaseCharacterLoader(lastLeaguePanel) { Place = Place.BottomLeft((LeaguePage.Side - 900) / 2, -44, 900, 850), TakesInput = false };
        logo = new LeagueLogoController(lastLeaguePanel, 150) { Place = Place.TopLeft(0, 0) };
        new Label(lastLeaguePanel, "LAST WEEK", Style.Heading, Colour.Sun)
        {
            // The text begins 14 to the right of the 150 wide badge, and its width is cut by the
            // same 164 to end at the side's edge.
            Outline = 5, Place = Place.TopLeft(164, 26, LeaguePage.Side - 164, 52), Align = Align.Left,
        };
        leagueName = new Label(lastLeaguePanel, "", Style.Title, Colour.White)
        {
            Outline = 6, Drop = 5, Place = Place.TopLeft(164, 76, LeaguePage.Side - 164, 66), Align = Align.Left,
        };
        result = new Label(lastLeaguePanel, "", Style.Title, Colour.White) { Outline = 7, Drop = 5, Place = Place.TopLeft(0, 160, LeaguePage.Side, 76) };
        // The captain's picture reaches over this place, but it takes no input, so clicks arrive
        // here.
        new Button(lastLeaguePanel, "CONTINUE", OpenPromotionDemotionPanel, Role.Primary) { Place = Place.BottomLeft((LeaguePage.Side - 384) / 2, 0) };
        var pad = new Panel(lastLeaguePanel) { Place = Place.Fill(left: LeaguePage.Side + 40), Seam = false };
        table = new LeagueTable(pad) { Place = Place.Fill(28) };
        // The room must exist by now, because this page keeps it to change its colour. OpenReward
        // closes the window instead of turning the page where the place won nothing.
        leagueDivisionPromotionDemotion = new LeagueDivisionPromotionDemotion(Root, room, OpenReward);
        leagueSystemRewardController = new LeagueSystemRewardController(Root, OnRewardClaimed);
    }
}
