using Quorvale.Engine;

namespace Quorvale;

// The map of a hall has room for the lowest boards only. While he waits for the bowler, a batter can look up what all of them are worth.
public sealed partial class MinimapController
{
    private Button viewScoreZone = null!;
    private Widget? scoreZone;

    private void MakeScoreZoneKey()
    {
        viewScoreZone = new Button(Object, "BOARDS", OnClickViewScoreBtn) { Name = "view boards", Size = new(150, 72), Style = Style.Tag };
        viewScoreZone.SetActive(false);
    }

    private void ShowIndoorScoreZoneViewBtn(bool on)
    {
        if (!on) HideScoreZone();
        if (on && sceneManager is { IsBatting: true, IsOutdoor: false, IsTutorial: false }) sceneManager.mGamePlayUIController.NewKeys.Offer("boards", viewScoreZone);
        else viewScoreZone.SetActive(false);
    }

    private void OnClickViewScoreBtn()
    {
        HideScoreZone();
        scoreZone = new Widget(Object, "all boards") { Place = Place.Fill() };
        new Veil(scoreZone).Clicked += HideScoreZone;
        var frame = new PopupFrame(scoreZone, "WHAT THE BOARDS ARE WORTH", 1160, IndoorScoreZones.High + 150, HideScoreZone);
        new IndoorScoreZones(frame, sceneManager.Fixture.mCurrentStadiumName) { Place = Place.AlongTop(IndoorScoreZones.High, 92, 70, 70) }.Unfold();
        frame.Punch(1.04f, 0.25f);
    }

    private void HideScoreZone()
    {
        scoreZone.OrNull()?.Destroy();
        scoreZone = null;
    }
}
