using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>What somebody shows who fields.</summary>
public enum FieldingDeed { Stand, Gather, Catch, Throw, ThrowFar, Chase }

/// <summary>
/// A corner of the training ground, with real grass and stumps at the end of the pitch. One of the player's own shows there how fielders do what they
/// learn, with a ball that comes for it, again and again.
/// </summary>
public sealed class FieldingGround : LiveStage
{
    private const float Sight = 150;

    // Half of what is seen a metre ahead, in height and at least in width.
    private const float Rise = 0.287f, HalfWidth = 0.54f;

    private const float Pause = 0.9f, BeforeBall = 0.5f, BallSize = 2.2f, FlightOfThrow = 0.55f;

    private static readonly Vector3 Spot = new(-2.5f, 0, 8), End = new(0, 0, Stumps.Away);

    private readonly SceneObject spot;
    private readonly Animator stumps;
    private readonly SceneObject ball;
    private Character? who;
    private int asked;
    private Action again = static () => { };

    public FieldingGround(SceneObject? parent) : base(parent, "fielding ground")
    {
        // Grass, pitch and shadows lie where every ground is. No other one is shown beside a menu.
        Set.Position = Vector3.Zero;
        (Camera.Clear, Camera.Far, Camera.Light) = (Clear.Sky, Sight, null);
        Camera.Object.LocalPosition = new Vector3(0.1f, 2.1f, 1.5f);
        Camera.Object.LocalEuler = new Vector3(5, 0, 0);
        Raise("ground", "Ground");
        Raise("distance", "Far").Layer = LobbyDepthManager.Layer;
        Camera.Object.Add<LobbyDepthManager>();
        var wicket = new SceneObject("stumps", Set) { LocalPosition = End, LocalScale = new Vector3(Character.Size) };
        stumps = wicket.Add<Animator>(static made => made.Model = Assets.Get<Model>("stumps"));
        wicket.Add<ModelView>(static view => view.Model = Assets.Get<Model>("stumps"));
        spot = new SceneObject("spot", Set);
        ball = new SceneObject("ball", Set) { LocalScale = new Vector3(BallSize) };
        ball.Add<ModelView>(static view => view.Model = Assets.Get<Model>("ball"));
        ball.Add<Trail>(static trail => (trail.Seconds, trail.Width, trail.Head, trail.Tail) = (0.25f, 0.12f, SKColors.White, Theme.Current[Role.Sun].Light));
        ball.SetActive(false);
    }

    /// <summary>In a narrow frame one sees more above and below, not less at the sides: there he stands.</summary>
    protected override void Resized()
    {
        base.Resized();
        if (Height > 0) Camera.FieldOfView = float.RadiansToDegrees(2 * MathF.Atan(MathF.Max(Rise, HalfWidth * Height / Width)));
    }

    /// <summary>He does what a level of the academy makes better.</summary>
    public void Show(CharacterFixedData legend, FieldingDeed deed) => Call(legend, isLight: false, () => Do(deed));

    /// <summary>A move that takes learning. Somebody of light shows what nobody can do yet.</summary>
    public void Show(CharacterFixedData legend, AnimIdForBowlerAndFielder attempt, bool isLight) =>
        Call(legend, isLight, () => Meet(attempt, from: new Vector3(0, 2.2f, 9), rise: 0.6f, Rest));

    public void Leave()
    {
        asked++;
        this.CancelTweens();
        spot.CancelTweens();
        // He may have it in his hand.
        ball.CancelTweens();
        ball.SetParent(Set);
        ball.SetActive(false);
        who.OrNull()?.Object.Destroy();
        who = null;
    }

    /// <summary>Grass, stands and sky are lit together, as in a place of their own. Whichever place comes next brings its own light.</summary>
    private static string Day { set => Surroundings.Current = Tables.Get<PlaceTable>("places").Lights[value].ToSurroundings(); }

    private SceneObject Raise(string name, string part)
    {
        var made = new SceneObject(name, Set);
        made.Add<ModelView>(view =>
        {
            (view.Model, view.CastsShadow) = (Assets.Get<Model>("lobby"), false);
            view.Show(part);
            view.Use("Field", new Material("field"));
        });
        return made;
    }

    private void Call(CharacterFixedData legend, bool isLight, Action act)
    {
        Leave();
        var call = asked;
        _ = Fetch(legend, () =>
        {
            if (call != asked) return;
            who = new SceneObject(legend.mCharacterName, spot).Add<Character>();
            who.InitCharacter(legend, CharacterRole.Fielder, isForOpponent: false);
            if (isLight) who.UpdateCharMaterialWithHoloEffect(BaseCharacterLoader.Light);
            // Light is seen against the dark.
            Day = isLight ? "floodlit" : "training";
            again = act;
            act();
        });
    }

    private void Do(FieldingDeed deed)
    {
        switch (deed)
        {
            case FieldingDeed.Gather: Meet(AnimIdForBowlerAndFielder.Fielding_Forward_Ground_Low_Attempt, new Vector3(1, 0, 11), 0, Rest); break;
            case FieldingDeed.Catch: Meet(AnimIdForBowlerAndFielder.Fielding_Forward_Catch_High_Attempt, new Vector3(2, 1, 14), 3.4f, Rest); break;
            case FieldingDeed.Throw: Throw(AnimIdForBowlerAndFielder.FielderTrowball_1, Vector3.Zero); break;
            case FieldingDeed.ThrowFar: Throw(AnimIdForBowlerAndFielder.FielderTrowball_1, new Vector3(-1.4f, 0, -2.4f)); break;
            case FieldingDeed.Chase: Chase(); break;
            default: Stand(0); break;
        }
    }

    /// <summary>He waits there, looking so many degrees away from the camera.</summary>
    private void Stand(float degrees, Vector3 aside = default)
    {
        (spot.LocalPosition, spot.LocalEuler) = (Spot + aside, new Vector3(0, 180 - degrees, 0));
        who!.ResetCharData();
        who.PlayDirectAnimation(AnimIdForBowlerAndFielder.FielderReadyToField);
        stumps.Play(nameof(AnimIdForStump.StumpEntryPoint));
    }

    /// <summary>A ball comes, and he gets it.</summary>
    /// <param name="from">As he sees it.</param>
    /// <param name="rise">How high it flies on its way.</param>
    private void Meet(AnimIdForBowlerAndFielder attempt, Vector3 from, float rise, Action then)
    {
        Stand(38);
        var hands = who!.GetFieldPointPos(attempt);
        var reach = who.LengthOf(attempt);
        var flight = BeforeBall + reach;
        Vector3 begin = spot.ToWorld(from), end = spot.ToWorld(hands);
        ball.SetParent(Set);
        ball.SetActive(true);
        ball.Tween(flight, share => ball.Position = Vector3.Lerp(begin, end, share) + Vector3.UnitY * (rise * 4 * share * (1 - share)));
        this.After(BeforeBall, () => who!.PlayDirectAnimation(attempt, 1, () =>
        {
            who!.AttachBallOnSpecificHand(ball, leftHand: false);
            var success = Enum.TryParse<AnimIdForBowlerAndFielder>(attempt.NameOf().Replace("_Attempt", "_Success"), out var known) ? known
                : AnimIdForBowlerAndFielder.IdleFielderStand;
            who.PlayDirectAnimation(success, 1, then);
        }));
    }

    private void Throw(AnimIdForBowlerAndFielder action, Vector3 aside)
    {
        Stand(0, aside);
        var way = End - spot.LocalPosition;
        spot.LocalEuler = new Vector3(0, Angles.YawOf(way), 0);
        ball.SetActive(true);
        who!.AttachBallOnSpecificHand(ball, leftHand: false);
        this.After(BeforeBall, () => who!.PlayDirectAnimationWithMultipleCallback(action, false, (who.ContactOf(action), () =>
        {
            ball.SetParent(Set, keepWorld: true);
            Vector3 begin = ball.Position, end = Set.Position + End + new Vector3(0, 0.7f, 0);
            ball.Tween(FlightOfThrow, share => ball.Position = Vector3.Lerp(begin, end, share)).Then(() =>
            {
                stumps.Play(nameof(AnimIdForStump.StumpFastFlying));
                Particles.Burst("HitStar", end);
                ball.SetActive(false);
            });
        }), (1, Rest)));
    }

    /// <summary>He runs the ball down, and picks it up.</summary>
    private void Chase()
    {
        const float seconds = 1.1f;
        Stand(90, new Vector3(-4.5f, 0, 0));
        var (from, to) = (spot.LocalPosition, Spot);
        ball.SetParent(Set);
        ball.SetActive(true);
        who!.RunAt(AnimIdForBowlerAndFielder.FielderRunningInPlace, 4.1f);
        ball.Tween(seconds, share => ball.Position = Set.Position + Vector3.Lerp(from + new Vector3(2.4f, 0.06f, 0),
            to + new Vector3(0.9f, 0.06f, 0), 1 - (1 - share) * (1 - share)));
        spot.Tween(seconds, share => spot.LocalPosition = Vector3.Lerp(from, to, share)).Then(() =>
            who!.PlayDirectAnimation(AnimIdForBowlerAndFielder.Fielding_Forward_Ground_Low_Attempt, 1, () =>
            {
                who!.AttachBallOnSpecificHand(ball, leftHand: false);
                who.PlayDirectAnimation(AnimIdForBowlerAndFielder.Fielding_Forward_Ground_Low_Success, 1, Rest);
            }));
    }

    private void Rest()
    {
        who!.PlayDirectAnimation(AnimIdForBowlerAndFielder.IdleFielderStand);
        this.After(Pause, again);
    }
}
