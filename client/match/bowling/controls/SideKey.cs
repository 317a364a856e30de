using Quorvale.Engine;

namespace Quorvale;

/// <summary>Says from which side of the wicket the bowler comes, and sends him to the other one.</summary>
public sealed class SideKey : PlayKey
{
    private readonly PhysicsSceneManager match;

    public SideKey(SceneObject parent, PhysicsSceneManager match) : base(parent, "swap", "OVER", new("R", "X"))
    {
        this.match = match;
        Place = Place.BottomLeft(48, 32);
        Clicked += OnClickSideSelectionBtn;
    }

    private bool IsRound => match.Innings.currentBowlerSide == BowlerSide.eRoundTheWicket;

    /// <summary>Over the wicket is where the arm that bowls is next to the stumps: for a left-armer the other side.</summary>
    public void Tell() =>
        (Text, IsKnown) = (IsRound != match.CurrentBowler.IsCharacterLefty ? "ROUND WICKET" : "OVER WICKET", match.mGamePlayUIController.NewKeys.IsKnown("bowling side"));

    private void OnClickSideSelectionBtn()
    {
        match.RunUp.OnClickBowlerSideChangeBtn(IsRound ? BowlerSide.eOverTheWicket : BowlerSide.eRoundTheWicket);
        match.mCameraController.ActivateCameraBehaviour(IsRound ? CameraType.ePitchMarkerFocusCamR : CameraType.ePitchMarkerFocusCamW);
        match.mGamePlayUIController.NewKeys.Use("bowling side");
        Tell();
        this.Punch(1.3f, 0.18f);
    }
}
