/*
 * Feeds a MinimapView from the match: state changes decide whether it is seen, and each late
 * update copies the positions of batters, fielders and ball into it. The map is created hidden and
 * waits for a state that shows it. The scene manager must be set before the first state change
 * arrives.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The field from above: who stands where, where the ball is and where the striker aims.</summary>
public sealed class MinimapController : Component
{
    private const float IndoorRadius = 46;

    private MinimapView map = null!;

    public PhysicsSceneManager sceneManager { get; set; } = null!;

    public void ShowHideMinimap(bool on) => map.SetActive(on);

    /// <summary>Degrees clockwise from down the pitch; none hides the beam.</summary>
    public void RotateMinimapStriker(float? angle) => map.Aim = angle;

    public void UpdateAfterGamePlayStateChange(GamePlayState entered)
    {
        map.WeBat = sceneManager.IsBatting;
        // A state that is not named here leaves the map as the last one set it.
        switch (entered)
        {
            case GamePlayState.eBallLoopInitiate or GamePlayState.eBowlingControlSelection or GamePlayState.eBallInField:
                ShowHideMinimap(!sceneManager.IsTutorial);
                break;
            case GamePlayState.eDroneUmpireState or GamePlayState.eRelaxState or GamePlayState.eSpecialShotExecution:
                ShowHideMinimap(false);
                map.Aim = null;
                break;
        }
        if (sceneManager.IsBowling) map.Aim = null;
    }

    protected override void OnCreated()
    {
        map = new MinimapView(Object) { Place = Place.TopRight(54, 318) };
        map.SetActive(false);
    }

    protected override void OnLateUpdate()
    {
        // The non-striker is read below without a check, so he must be there whenever the striker
        // is.
        if (!map.IsActive || sceneManager.mBatsmanManager.mStrikerBatsman == null) return;
        map.Batters.Clear();
        map.Batters.Add(OnMap(sceneManager.mBatsmanManager.GetStrikerBatsmanPos));
        map.Batters.Add(OnMap(sceneManager.mBatsmanManager.mNonStrikerBatsman!.myCharacter.RootPosition));
        map.Fielders.Clear();
        foreach (var fielder in sceneManager.mFielderManager.mTotalFielders) map.Fielders.Add(OnMap(fielder.myCharacter.RootPosition));
        // Relies on the order of the enum: from eBowlerThrowBall on, the ball has a place on the
        // map.
        map.Ball = sceneManager.mCurrentGamePlayState >= GamePlayState.eBowlerThrowBall ? OnMap(sceneManager.BallPosition) : null;
    }

    private Vector2 OnMap(Vector3 place)
    {
        // World X and Z become shares of the radius: indoors, 23 to the side gives 23 / 46 = 0.5.
        // Whoever is beyond 0.96 is drawn at 0.96 in the same direction, so he stays inside the
        // rim.
        var at = new Vector2(place.X, place.Z) / (sceneManager.IsOutdoor ? sceneManager.BoundaryRadius : IndoorRadius);
        return at.Length() > 0.96f ? Vector2.Normalize(at) * 0.96f : at;
    }
}
