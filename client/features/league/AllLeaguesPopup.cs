/*
 * Explains the leagues in a popup and shows the ladder with the player's own place on it. It is
 * built once and hidden; Open shows it and reads the place anew, and closing only hides it again.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>All leagues, over the table of the player's own.</summary>
public sealed class AllLeaguesPopup : Widget
{
    private readonly LeagueProgressView ladder;

    public AllLeaguesPopup(SceneObject? parent) : base(parent, "all leagues")
    {
        Place = Place.Fill();
        new Veil(this);
        var frame = new PopupFrame(this, "ALL LEAGUES", 1780, 740, () => SetActive(false));
        new Label(frame,
            "Each week the top ten of a division move up, the first three by two or three divisions.\nHigher leagues add cards to the kits you win. Below: the first prize of their top division.",
            Style.Body, Colour.Quiet)
        {
            Place = Place.Top(74, 1600, 80), Wrap = true,
        };
        ladder = new LeagueProgressView(frame) { Place = Place.Top(200) };
        SetActive(false);
    }

    public void Open()
    {
        SetActive(true);
        var own = LeagueApiFetch.Instance!.getCurrentLeagueInfo?.UserRecords.FirstOrDefault();
        // Without league info or a record of his own, the player is shown at tier 1, division 1.
        ladder.SetProgress((Leagues)(own?.LeagueTier ?? 1), (Division)(own?.LeagueDivision ?? 1));
    }
}
