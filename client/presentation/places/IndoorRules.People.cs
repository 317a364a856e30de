/*
 * Puts a fielder and two batters into the arena and acts out rules with them: a catch off a board,
 * a hit into the gallery, a run between the wickets. PutPeople must come first, since Catch and
 * RunAcross use the characters it leaves in catcher and runners. Throw makes a ball, and Send
 * moves it and then hands it to a callback.
 */
using System.Numerics;
using Quorvale.Engine;
using static Quorvale.AnimIdForBowlerAndFielder;

namespace Quorvale;

// What the rules mean for those who play: one of theirs catches, two of ours run.
public sealed partial class IndoorRules
{
    private const float Pace = 6.6f, SecondsToHands = 0.9f;

    private static readonly Vector3 Catcher = new(9, 0, 37.5f), BoardBesideCatcher = new(14.5f, 5.2f, 44.6f), Gallery = new(2, 12.5f, 49);
    /// <summary>
    /// Where the camera stands, then what it looks at; Tell hands each pair to wanted. Throws also
    /// start from BesideCatcher's first point and BesidePitch's second.
    /// </summary>
    private static readonly (Vector3, Vector3) BesideCatcher = (new(10.6f, 1.9f, 31.6f), new(11.2f, 2.6f, 38)),
        BelowGallery = (new(0, 5, 22), new(0, 9, 46)), BesidePitch = (new(9.5f, 2, 0), new(0, 1.4f, 0));

    private readonly SceneObject people = new("Those who show it");
    private readonly List<Character> runners = [];
    private TeamDataHolder ours = null!, theirs = null!;
    private Character catcher = null!;

    private void PutPeople()
    {
        catcher = Put(theirs, 0, CharacterRole.Fielder, Catcher, 75);
        catcher.PlayDirectAnimation(IdleFielder_LookAround);
        for (var i = 0; i < 2; i++)
        {
            // The first stands at x 1.5, z -8.5 with turn 0, the second at x -1.5, z 8.5 turned by
            // 180, so they face opposite ways in lanes 3 apart.
            var way = i == 0 ? 1 : -1;
            var runner = Put(ours, i, CharacterRole.Batter, new Vector3(1.5f * way, 0, -8.5f * way), i * 180);
            runner.UpdateMeshForBat(BatBallInfo.BatOf(ours));
            runner.PlayDirectAnimation(AnimIdForBatsman.IdealStriker);
            runners.Add(runner);
        }
    }

    private Character Put(TeamDataHolder side, int number, CharacterRole role, Vector3 at, float turn)
    {
        var legend = side.characterSharedDataList[number];
        var spot = new SceneObject(legend.mCharacterId.ToString(), people) { Position = at, LocalEuler = new Vector3(0, turn, 0) };
        return spot.Add<Character>(made => made.InitCharacter(Legends.Get(legend.mCharacterId), role, side.mIsForOpponent, legend.currentCostumes));
    }

    /// <summary>Off the board into his hands.</summary>
    private void Catch()
    {
        const AnimIdForBowlerAndFielder reach = Fielding_Forward_Catch_High_Attempt, hold = Fielding_Forward_Catch_High_Success;
        var hands = catcher.RootPosition + Vector3.Transform(catcher.GetFieldPointPos(reach), catcher.Object.Rotation);
        Throw(BesideCatcher.Item1, BoardBesideCatcher, Flight, ball =>
        {
            Answer(BallResult.eSix, BoardBesideCatcher);
            Send(ball, hands, SecondsToHands, held =>
            {
                catcher.AttachBallOnPrimaryHand(held);
                held.LocalScale = Vector3.One;
                SoundManager.Instance.PlaySFXSound(SoundLibary.CrowdChearupSounds.CrowdOo);
            });
        });
        // The reach is timed to end as the ball arrives, 0.6 + 0.9 = 1.5 seconds after the throw:
        // one lasting 1.1 starts after 0.4, one longer than 1.5 at once.
        this.After(MathF.Max(Flight + SecondsToHands - catcher.LengthOf(reach), 0),
            () => catcher.PlayDirectAnimation(reach, 1, () => catcher.PlayDirectAnimation(hold)));
    }

    private void HitGallery() => Throw(BesidePitch.Item2, Gallery, Flight * 1.6f, ball =>
    {
        ball.Destroy();
        EnvironmentManager.Ground?.Spectators.Cheer(1, Gallery);
        SoundManager.Instance.PlaySFXSound(SoundLibary.CrowdChearupSounds.CrowdBoundary);
    });

    private void RunAcross()
    {
        foreach (var runner in runners)
        {
            var (from, way) = (runner.Object.Position, runner.Object.Forward);
            runner.RunAt(AnimIdForBatsman.RunningBwWickets, Pace);
            // 17 is twice the 8.5 each stands from the middle, so each ends level with where the
            // other began, after 17 / 6.6, about 2.6 seconds.
            runner.Object.MoveTo(from + way * 17, 17 / Pace);
        }
    }

    /// <summary>
    /// The callback decides what becomes of the ball: HitGallery destroys it, Catch sends it on.
    /// </summary>
    private void Throw(Vector3 from, Vector3 to, float seconds, Action<SceneObject> then)
    {
        var ball = new SceneObject("Ball", people) { Position = from, LocalScale = new Vector3(BallSize) };
        ball.Add<ModelView>(static view => view.Model = Assets.Get<Model>("ball"));
        Send(ball, to, seconds, then);
    }

    private static void Send(SceneObject ball, Vector3 to, float seconds, Action<SceneObject> then)
    {
        var from = ball.Position;
        // The sine adds nothing at either end and 1.5 halfway: between heights 1.9 and 5.2 the
        // ball passes 3.55 + 1.5 = 5.05.
        ball.Tween(seconds, share => ball.Position = Vector3.Lerp(from, to, share) + Vector3.UnitY * (MathF.Sin(share * MathF.PI) * 1.5f))
            .Then(() => then(ball));
    }
}
