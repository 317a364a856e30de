using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// A legend on the field, as batter, bowler, keeper or fielder. The match plays his animations by name, and asks where his hands
/// and his bat are. Animations move this object; whoever stands above it follows when he settles.
/// </summary>
public sealed partial class Character : Component
{
    /// <summary>Where the middle of the blade and its tip are.</summary>
    private static readonly Vector3 BatTip = new(0, -0.66f, 0), SweetSpot = new(0, -0.46f, 0.06f);

    /// <summary>The pitch is longer than a real one, and so are those who play on it.</summary>
    public const float Size = 1.25f;

    private readonly Dictionary<(AnimIdForBowlerAndFielder, bool), Vector3> ballPoints = [];
    private Animator mAnimator = null!;
    private CharacterLook look = null!;

    public CharacterFixedData GetCharacterData { get; private set; } = new();
    public CharacterId GetMyCharacterId => GetCharacterData.mCharacterId;
    public bool IsCharacterLefty => GetCharacterData.isLefty;
    public BowlingClass GetMyBowllingClass => GetCharacterData.mBowlingClass;
    public BowllingStyle GetMyBowllingStyle => GetCharacterData.mBowlingStyle;

    public AbilityType GetMyAbilityType => GetCharacterData.mAbilityType;

    /// <summary>Whether he may still use his ability in this match, as a batter and as a bowler.</summary>
    public bool mIsAlowBattingAbility { get; set; } = true;

    public bool mIsAlowBowlingAbility { get; set; } = true;

    /// <summary>How often the computer has thought about this ability.</summary>
    public int botAbilityCounter { get; set; }

    public Face Face { get; private set; } = null!;

    /// <summary>The animation that plays now.</summary>
    public string CurrentState => mAnimator.State;

    /// <summary>What he did is over, and he stands in its last pose.</summary>
    public bool HasEnded => mAnimator.HasEnded;

    /// <summary>He goes on breathing while the match stands still.</summary>
    public bool LivesInRealTime { set => mAnimator.InRealTime = value; }

    /// <summary>From 0 to 1 in what he does now; what goes on for ever never comes to 1.</summary>
    public float Progress => mAnimator.HasEnded ? 1 : MathF.Min(mAnimator.NormalisedTime, 0.999f);

    /// <summary>He only stands there: nothing that he does has still to end.</summary>
    public bool IsIdle => HasEnded || CurrentState is nameof(AnimIdForBowlerAndFielder.IdleFielderStand) or nameof(AnimIdForBatsman.IdealStriker);

    /// <summary>Where the body is, wherever the animation has carried it.</summary>
    public Vector3 RootPosition => Object.Position;

    /// <param name="clothes">Of an opponent's legend. The player's own wear what he has given them.</param>
    public void InitCharacter(CharacterFixedData data, CharacterRole role, bool isForOpponent,
        IReadOnlyList<CharacterCoustumeIdHolderBasedOnType>? clothes = null)
    {
        GetCharacterData = data;
        Object.LocalScale = new Vector3(Size);
        mAnimator = Object.Add<Animator>(made => made.Set = data.id);
        Face = new Face(mAnimator);
        look = Object.Add<CharacterLook>(made => made.Dress(data, mAnimator, role, isForOpponent, clothes ?? []));
        if (role == CharacterRole.Batter) PlayDirectAnimation(AnimIdForBatsman.BattingEntryPoint);
        else PlayDirectAnimation(AnimIdForBowlerAndFielder.BowlingEntryPoint);
    }

    /// <summary>Puts on the clothes that his owner has chosen for him.</summary>
    public void InitCharacterCostume() => look.Wear(GetCharacterData);

    /// <summary>Shows him in something that he needn't own.</summary>
    public void UpdateMeshForCharacter(ModelMeshType part, string item) => look.TryOn(part, item);

    /// <param name="then">Called when this share of the animation has passed; never, when another one comes before.</param>
    public void PlayDirectAnimation(AnimIdForBatsman id, float time = 0, Action? then = null, bool mirror = false)
    {
        Play(id.NameOf(), mirror || CheckForAutoMirrorStatusIfLefty(id), 0.12f);
        mAnimator.MovesObject = !IsMovedByMatch(id);
        if (then != null) mAnimator.At(time, then);
    }

    public void PlayDirectAnimation(AnimIdForBowlerAndFielder id, float time = 0, Action? then = null, bool mirror = false)
    {
        Play(id.NameOf(), mirror, 0.1f);
        if (then != null) mAnimator.At(time, then);
    }

    /// <summary>Plays a clip by its own name, on the spot: for menus.</summary>
    public void PlayDirectAnimationFromLibary(string clip, float fade = 0.3f)
    {
        Play(clip, IsCharacterLefty, fade);
        mAnimator.MovesObject = false;
    }

    /// <summary>The same on the field: his bat stays in the hand in which he has it.</summary>
    public void Gesture(string clip, Action? then = null)
    {
        Play(clip, mAnimator.IsMirrored, 0.3f);
        mAnimator.MovesObject = false;
        if (then != null) mAnimator.At(0.97f, then);
    }

    /// <summary>When the stroke has swung out, he goes over into something else, unless he has done so before.</summary>
    public void AfterStroke(AnimIdForBatsman next) => mAnimator.At(0.98f, () =>
    {
        Play(next.NameOf(), CheckForAutoMirrorStatusIfLefty(next), 0.35f);
        mAnimator.MovesObject = !IsMovedByMatch(next);
    });

    /// <summary>Lets what he does now fade away slowly.</summary>
    public void EaseInto(AnimIdForBowlerAndFielder id, float seconds) => Play(id.NameOf(), mirror: false, seconds);

    /// <summary>Calls back at several shares of the animation.</summary>
    public void PlayDirectAnimationWithMultipleCallback(AnimIdForBowlerAndFielder id, bool mirror, params ReadOnlySpan<(float Time, Action Call)> moments)
    {
        Play(id.NameOf(), mirror, 0.1f);
        foreach (var (time, call) in moments) mAnimator.At(time, call);
    }

    /// <summary>The first part of his animation has happened unseen: he is where it has carried him.</summary>
    public void SkipTo(float share) => mAnimator.Seek(share);

    /// <summary>Does what he does now so many times as fast.</summary>
    public void Hurry(float times) => mAnimator.Speed = times;

    /// <summary>Runs on the spot with steps that fit the speed at which he is moved, in metres a second.</summary>
    public void RunAt(AnimIdForBatsman id, float speed) => Run(id.NameOf(), speed);

    public void RunAt(AnimIdForBowlerAndFielder id, float speed) => Run(id.NameOf(), speed);

    public void WalkAt(float speed) => Run("Walk", speed);
    public void RunOnSpot(float speed) => Run("Run", speed);

    /// <summary>Plays a stroke; none lets go of the last one.</summary>
    public void SetShotAnimId(ShotAnimId id, float speed = 1)
    {
        if (id != ShotAnimId.eNone) Play(id.NameOf(), IsCharacterLefty, 0.06f);
        mAnimator.Speed = speed;
    }

    /// <summary>Seconds that an animation takes at its own speed.</summary>
    public float LengthOf(AnimIdForBowlerAndFielder id) => mAnimator.LengthOf(id.NameOf());

    /// <summary>The share of an animation at which hand and ball come together or part.</summary>
    public float ContactOf(AnimIdForBowlerAndFielder id) => mAnimator.ContactOf(id.NameOf());

    /// <summary>How far a share of the animation carries him over the ground, as he sees it.</summary>
    public Vector3 WayOf(AnimIdForBowlerAndFielder id, float share) => mAnimator.WayOf(id.NameOf(), share) * Size;

    /// <summary>Where the ball is in his hand at that moment, seen from where he starts the animation.</summary>
    /// <param name="leftHand">For animations that are left-handed by themselves.</param>
    public Vector3 GetFieldPointPos(AnimIdForBowlerAndFielder id, bool mirror = false, bool leftHand = false)
    {
        if (!ballPoints.TryGetValue((id, mirror), out var point))
            ballPoints[(id, mirror)] = point = mAnimator.PointAt(id.NameOf(), ContactOf(id),
                leftHand || mirror ? "Hold.L" : "Hold.R", CharacterLook.InPalm, mirror) * Size;
        return point;
    }

    /// <summary>When and where his hand comes nearest to the ground in an animation that begins now, after what has slipped out of it has fallen.</summary>
    public (float Share, Vector3 Place) WhereHandIsLow(AnimIdForBowlerAndFielder id, bool mirror)
    {
        var (lowest, when) = (new Vector3(float.MaxValue), 0f);
        for (var share = 0.3f; share < 0.6f; share += 0.05f)
        {
            var hand = mAnimator.PointAt(id.NameOf(), share, mirror ? "Hold.L" : "Hold.R", CharacterLook.InPalm, mirror);
            if (hand.Y < lowest.Y) (lowest, when) = (hand, share);
        }
        return (when, Object.ToWorld(lowest));
    }

    /// <summary>Lower than the knee, up to the chest, or above it.</summary>
    public FieldingHeightType GetHeightBasedOnChar(float height) =>
        height > 1.15f * Size ? FieldingHeightType.eHigh : height > 0.5f * Size ? FieldingHeightType.eMid : FieldingHeightType.eLow;

    /// <summary>As high as his hands come when he jumps.</summary>
    public float GetMaxHeightValue => 2.1f * Size;

    /// <summary>Turns the head to something that moves, or back to the animation's own look.</summary>
    public void SetLookatTarget(SceneObject? target)
    {
        if (target is null) mAnimator.LookAhead();
        else mAnimator.LookAt(target, weight: 0.8f);
    }

    /// <summary>Lets one see what is behind him, or nothing.</summary>
    public void SetOpacity(float opacity) => look.Opacity = opacity;

    public float Opacity => look.Opacity;

    public void UpdateMeshForBat(string key) => look.TakeBat(key);

    public void AttachBallOnBallJOint(string key) => look.TakeBall(key);

    public void LayBatAside() => look.LayBatAside();

    /// <summary>He shows what they have won.</summary>
    public void Lift(SceneObject trophy) => look.Lift(trophy);

    public void SetActiveCharGeo(bool shown) => look.IsShown = shown;

    public bool IsShown => look.IsShown;

    /// <summary>Nor has he faded from the picture.</summary>
    public bool IsSeen => look is { IsShown: true, Opacity: > 0.3f };

    /// <summary>Back to where the object above stands, looking its way.</summary>
    public void ResetCharData()
    {
        Object.LocalPosition = Vector3.Zero;
        Object.LocalRotation = Quaternion.Identity;
    }

    public void AttachBallOnPrimaryHand(SceneObject ball) => AttachBallOnSpecificHand(ball, IsCharacterLefty);

    public void AttachBallOnSpecificHand(SceneObject ball, bool leftHand)
    {
        ball.SetParent(mAnimator.Bone(leftHand ? "Hold.L" : "Hold.R"));
        ball.LocalPosition = CharacterLook.InPalm;
    }

    /// <summary>The ball comes into his hand from where it is.</summary>
    public void AttachBallOnBallJOint(SceneObject ball, bool leftHand, float seconds)
    {
        var hand = Hand(right: !leftHand);
        ball.SetParent(hand, keepWorld: true);
        var from = ball.LocalPosition;
        this.Tween(seconds, share =>
        {
            if (ReferenceEquals(ball.Parent, hand)) ball.LocalPosition = Vector3.Lerp(from, CharacterLook.InPalm, share);
        });
    }

    public void DetachBallFromHand(SceneObject ball)
    {
        if (ball.Parent is { } hand && ReferenceEquals(hand.Parent, Object)) ball.SetParent(null, keepWorld: true);
    }

    /// <summary>Something to hang things on.</summary>
    public SceneObject Hand(bool right) => mAnimator.Bone(right ? "Hold.R" : "Hold.L");

    /// <summary>Paints him in another way, such as a hologram; nothing gives him his own look back.</summary>
    public void UpdateCharMaterialWithHoloEffect(Material? material) => look.Material = material;

    /// <summary>Where one of his bones is.</summary>
    public Vector3 PlaceOf(string bone) => mAnimator.Bone(bone).Position;

    /// <summary>Degrees from +z to where his chest looks: an animation may have turned him round on the spot.</summary>
    public float Facing
    {
        get
        {
            var way = Vector3.Cross(PlaceOf("UpperArm.R") - PlaceOf("UpperArm.L"), Vector3.UnitY);
            return Angles.YawOf(way);
        }
    }

    /// <summary>The tip of the bat, for the crease.</summary>
    public Vector3 GetBatEndPoint() => mAnimator.Bone(mAnimator.IsMirrored ? "Hold.L" : "Hold.R").ToWorld(BatTip);

    private void Run(string state, float speed)
    {
        mAnimator.FadeTo(state, mAnimator.IsMirrored);
        var own = mAnimator.NoteOf(state, "Speed") * Size;
        mAnimator.Speed = own > 0 ? Math.Clamp(speed / own, 0.5f, 2) : 1;
    }

    private void Play(string state, bool mirror, float fade)
    {
        mAnimator.Play(state, mirrored: mirror, fade: fade);
        mAnimator.Speed = 1;
        mAnimator.MovesObject = true;
        look.HoldIn(leftHand: mirror);
    }

    /// <summary>The match itself carries him over the ground meanwhile.</summary>
    private static bool IsMovedByMatch(AnimIdForBatsman id) => id is AnimIdForBatsman.StrikerMoveLeft or AnimIdForBatsman.StrikerMoveRight
        or AnimIdForBatsman.Step_Forward_Front or AnimIdForBatsman.Step_backward_Front or AnimIdForBatsman.ReachInsideCrease
        or AnimIdForBatsman.DiveRunner or AnimIdForBatsman.DiveRunner_v2;

    /// <summary>Left-handers stand and play the other way round. Between the wickets everybody keeps his bat in the hand in which he has it.</summary>
    private bool CheckForAutoMirrorStatusIfLefty(AnimIdForBatsman id) => id switch
    {
        <= AnimIdForBatsman.ReturnToCrease or AnimIdForBatsman.Step_Forward_Front or AnimIdForBatsman.Step_backward_Front
            or (>= AnimIdForBatsman.Batsman_LeaveBall_1 and <= AnimIdForBatsman.ReadyForShot_CharSpecific) => IsCharacterLefty,
        AnimIdForBatsman.IdealNonStriker => false,
        _ => mAnimator.IsMirrored,
    };
}
