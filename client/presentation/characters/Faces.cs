/*
 * Keeps one word for the moment of the ball and, late in the frame, looks up its moods and hands
 * them to the Face of those near the camera. State changes and boundaries from Match set the word,
 * and the score turns it to "out" once the ball is delivered. Match must be set before OnCreated,
 * which subscribes to it. A word used here must be a key of Moments in the mood table, or the
 * lookup throws.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Gives those whom one sees from near the faces that fit the moment: grim, proud, startled, and their eyes on the ball.</summary>
public sealed class Faces : Component
{
    private string moment = "wait";

    public PhysicsSceneManager Match { get; set; } = null!;

    protected override void OnCreated()
    {
        Match.GamePlayStateChanged += Follow;
        Match.BoundaryScored += Boundary;
    }

    protected override void OnDestroyed()
    {
        Match.GamePlayStateChanged -= Follow;
        Match.BoundaryScored -= Boundary;
    }

    /// <summary>
    /// The arms are tried from the top, so "out" outlives eBallInField but yields to
    /// eBowlerRunnerUp. A fielder who picks up straight after the delivery states gives "missed";
    /// coming from eBallInField it falls through and stays "field".
    /// </summary>
    private void Follow(GamePlayState left, GamePlayState entered) => moment = entered switch
    {
        GamePlayState.eBallLoopInitiate => "wait",
        // Whatever still happens to the ball: it is decided, and they know it.
        _ when moment is "out" or "boundary" && entered is not GamePlayState.eBowlerRunnerUp => moment,
        GamePlayState.eBowlerRunnerUp or GamePlayState.eBowlerAboutToThrowBall => "runUp",
        GamePlayState.eBowlerThrowBall or GamePlayState.eCalculateShotData or GamePlayState.eExecuteShot => "delivery",
        GamePlayState.eBallInField => "field",
        GamePlayState.eFielderFieldBall when left is GamePlayState.eBowlerThrowBall or GamePlayState.eCalculateShotData
            or GamePlayState.eExecuteShot => "missed",
        _ => moment,
    };

    private void Boundary(BallResult result) => moment = "boundary";

    protected override void OnLateUpdate()
    {
        if (Camera.Main is not { } camera || Match.mBatsmanManager.mStrikerBatsman is not { } striker
            || Match.mFielderManager.mCurrentBowler == null) return;
        // They see it long before it is written down.
        if (moment is "delivery" or "field" or "missed" && Match.mScoreManager.currentBallResult.IsOut()) moment = "out";
        var table = Tables.Get<MoodTable>("moods");
        var moods = table.Moments[moment];
        var (keeper, bowler) = (Match.mFielderManager.GetCurrentWK.myCharacter, Match.CurrentBowler);
        Show(striker.myCharacter, moods.Striker);
        if (Match.mBatsmanManager.mNonStrikerBatsman is { } partner) Show(partner.myCharacter, moods.Partner);
        foreach (var fielder in Match.mFielderManager.mTotalFielders)
            Show(fielder.myCharacter,
                fielder.myCharacter == keeper ? moods.Keeper : fielder.myCharacter == bowler ? moods.Bowler : moods.Fielder);

        void Show(Character who, string mood)
        {
            if (!who.IsShown || Vector3.DistanceSquared(who.RootPosition, camera.Position) > table.Near * table.Near) return;
            // Null makes Face look straight ahead; the striker and the bowler get it when they
            // themselves are the one to watch.
            Vector3? watched = moods.Eyes switch
            {
                Watched.Ball => Match.BallSeenAt,
                Watched.Striker when who != striker.myCharacter => HeadOf(striker.myCharacter),
                Watched.Bowler when who != bowler => HeadOf(bowler),
                Watched.Around => Glance(who),
                _ => null,
            };
            who.Face.Show(table.Moods[mood], watched, Time.Delta);
        }
    }

    private static Vector3 HeadOf(Character who) => who.RootPosition + Vector3.UnitY * 1.9f;

    /// <summary>Who waits looks here and there, everybody in his own time.</summary>
    private static Vector3 Glance(Character who)
    {
        // Floor holds the glance for 1 / 0.7, about 1.4 seconds, then turn jumps by 2.4 radians;
        // the id shifts both when and where. The modulo keeps the float fine enough after hours.
        var turn = MathF.Floor((float)(Time.Now % 3600) * 0.7f + (int)who.GetMyCharacterId * 0.37f) * 2.4f + (int)who.GetMyCharacterId;
        return who.RootPosition + Vector3.Transform(new Vector3(MathF.Sin(turn) * 3, 1.9f + MathF.Sin(turn * 1.7f), 5),
            who.Object.Rotation);
    }
}
