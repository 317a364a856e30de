/*
 * Stages the toss on a camera's object: OnCreated hangs two captains, a drone and a coin from one
 * scene object, then starts one tween for the coin and a longer one for the camera. When the
 * coin's tween ends, Land sets the captains' reactions going and puts the result on the drone's
 * sign. From then on OnUpdate polls the match flow until a side is chosen, and SetDecision shows
 * that choice once. Ours and Theirs must be set before OnCreated runs, and tossWon before the coin
 * lands.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Both captains meet at the pitch, and the umpire's drone tosses the coin between them. It goes with the camera that shows it.</summary>
public sealed class TossCutsceneSystem : Component
{
    /// <summary>
    /// Each captain stands this far from the middle, one at +1.25 and one at -1.25, so 2.5 lies
    /// between them.
    /// </summary>
    private const float Apart = 1.25f, SecondsOfFlight = 1.7f;

    private SceneObject spot = null!;
    private Character ours = null!, theirs = null!;
    private DroneState drone = null!;
    private SceneObject coin = null!;
    private bool hasLanded, isDecided;

    public TeamDataHolder Ours { get; set; } = null!;
    public TeamDataHolder Theirs { get; set; } = null!;
    public bool tossWon { get; set; }

    protected override void OnCreated()
    {
        // The flight steers this same object, so it has to rest before Look places the camera.
        if (Object.Get<StadiumIntroCutscene>() is { } flight) flight.IsEnabled = false;
        spot = new SceneObject("Toss") { Position = new Vector3(2.6f, 0, 0), LocalEuler = new Vector3(0, -90, 0) };
        ours = Captain(Ours, Ours.CaptainBeside()!, Apart, -24);
        theirs = Captain(Theirs, Theirs.CaptainBeside(Ours.characterSharedDataList.Take(1))!, -Apart, 24);
        drone = new SceneObject("Drone", spot)
        {
            LocalPosition = new Vector3(0, 2.15f, 0), LocalScale = new Vector3(1.5f),
        }.Add<DroneState>(static drone => drone.HasSign = true);
        drone.Sign!.Paint = static (pen, box) => Sign(pen, box, Role.Sky, "TOSS");
        coin = new SceneObject("Coin", spot) { LocalScale = new Vector3(0.7f) };
        coin.Add<ModelView>(static view => view.Model = Assets.Get<Model>("coin"));
        this.Tween(SecondsOfFlight, FlyCoin).Then(Land);
        Look(0);
        Object.Tween(9, share => Look(Eases.Smooth(share)));
    }

    /// <summary>
    /// The scene object has no parent, so it would outlive the camera's object; captains, drone and
    /// coin hang from it and go with it.
    /// </summary>
    protected override void OnDestroyed() => spot.Destroy();

    protected override void OnUpdate()
    {
        // A choice made while the coin is still in the air waits here until it has landed, and
        // isDecided keeps the gestures from starting again every frame.
        if (hasLanded && !isDecided && Game.Current.Find<IMatchOfFlow>() is { Toss.Side: not PlayerState.eNone and var side })
            SetDecision(side == PlayerState.eBattingTeam);
    }

    /// <summary>The drone shows what the winner has chosen. Whoever bats tries his arm, and the other one sends his fielders out.</summary>
    private void SetDecision(bool weBat)
    {
        isDecided = true;
        var (batter, bowler) = weBat ? (ours, theirs) : (theirs, ours);
        batter.Gesture("TM_Drone_Four");
        if (HasBat(bowler)) bowler.Gesture("BatAdjust");
        else bowler.PlayDirectAnimation(AnimIdForBowlerAndFielder.Reaction_Negative_Motivating);
        // The word is the winner's choice, not ours: if they won and we bat, weBat and tossWon
        // differ, and the sign says BOWL.
        drone.Sign!.Paint = (pen, box) => Sign(pen, box, tossWon ? Role.Leaf : Role.Cherry, weBat == tossWon ? "BAT" : "BOWL");
    }

    private Character Captain(TeamDataHolder team, CharacterSharedData captain, float x, float turn)
    {
        var body = new SceneObject("Captain", spot) { LocalPosition = new Vector3(x, 0, 0), LocalEuler = new Vector3(0, turn, 0) };
        var figure = body.Add<Character>(legend =>
            legend.InitCharacter(Legends.Get(captain.mCharacterId), CharacterRole.Himself, team.mIsForOpponent, captain.currentCostumes));
        figure.SetLookatTarget(null);
        figure.UpdateMeshForBat(BatBallInfo.BatOf(team));
        body.Get<Animator>()!.Play($"InfoScreenIdle_{captain.mCharacterId}");
        return figure;
    }

    /// <summary>Out of the drone, up against the sky, and down between their feet.</summary>
    private void FlyCoin(float share)
    {
        const float from = 2.1f, top = 3.1f;
        // Both halves meet at 3.1 when share is 0.35, about 0.6 seconds in. The fall gathers
        // speed: at share 0.675 the coin is still at 2.325, and at 1 the formula gives 0, which
        // the next line lifts to 0.03.
        var height = share < 0.35f ? float.Lerp(from, top, Eases.Smooth(share / 0.35f)) : top * (1 - MathF.Pow((share - 0.35f) / 0.65f, 2));
        coin.LocalPosition = new Vector3(0, MathF.Max(height, 0.03f), 0.55f);
        // Seven whole turns on the way; at the end turn and tilt are dropped, so that it comes to
        // rest level.
        coin.LocalEuler = share < 1 ? new Vector3(share * 360 * 7, 0, 20) : Vector3.Zero;
    }

    /// <summary>One laughs, and one takes it as it comes.</summary>
    private void Land()
    {
        hasLanded = true;
        var (winner, loser) = tossWon ? (ours, theirs) : (theirs, ours);
        React(winner, "BatChest", AnimIdForBowlerAndFielder.Reaction_Positive_WicketCelebrationBowler);
        React(loser, "BatSad", AnimIdForBowlerAndFielder.Reaction_Negative_DisappointedCasual);
        var role = tossWon ? Role.Leaf : Role.Cherry;
        drone.Sign!.Paint = (pen, box) => Sign(pen, box, role, tossWon ? "YOU WIN" : "THEY WIN");
    }

    private static bool HasBat(Character who) => who.GetCharacterData.isbatsman;

    /// <summary>Whoever has brought his bat keeps it. Then they wait as they always do.</summary>
    private static void React(Character who, string withBat, AnimIdForBowlerAndFielder without)
    {
        if (HasBat(who)) who.Gesture(withBat, Wait);
        else who.PlayDirectAnimation(without, 0.97f, Wait);

        // The same clip that Captain starts with, so each falls back into his own stance.
        void Wait() => who.PlayDirectAnimationFromLibary($"InfoScreenIdle_{who.GetMyCharacterId}");
    }

    private static void Sign(Pen pen, SKRect box, Role role, string word)
    {
        using var ground = Pen.Down(box, pen.Theme[role].Base, pen.Theme[role].Deep);
        pen.Canvas.DrawRect(box, ground);
        pen.Text(word, box.MidX, box.MidY, Style.Cheer, SKColors.White, Align.Centre, box.Width * 0.92f, box.Height * 0.84f);
    }

    /// <summary>From the waist up, and slowly round them.</summary>
    private void Look(float share)
    {
        // Reckoned from the toss's own object, so the view follows if that is moved or turned. The
        // camera slides sideways from 1.2 to -1 while its aim stays between the captains, which
        // makes it seem to circle.
        Object.Position = spot.ToWorld(new Vector3(float.Lerp(1.2f, -1f, share), 1.45f, 5f));
        Object.LookAt(spot.ToWorld(new Vector3(0, 1.42f, 0)));
        Object.Get<Camera>()!.FieldOfView = 40;
    }
}
