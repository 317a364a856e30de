using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// A legend on the field, as batter, bowler, keeper or fielder. The match moves it by the names of its animations and asks it
/// where its hands and its bat are.
/// </summary>
public class Character : Component
{
    private readonly List<(float Time, Action Call)> calls = [];
    private float length = 1, speed = 1, time;

    public CharacterFixedData Data { get; private set; } = new();
    public CharacterId GetMyCharacterId => Data.mCharacterId;
    public bool IsCharacterLefty => Data.isLefty;
    public BowlingClass GetMyBowllingClass => Data.mBowlingClass;
    public BowllingStyle GetMyBowllingStyle => Data.mBowlingStyle;

    public AbilityType GetMyAbilityType => Data.mAbilityType;

    /// <summary>Whether he may still use his ability in this match, as a batter and as a bowler.</summary>
    public bool mIsAlowBattingAbility { get; set; } = true;

    public bool mIsAlowBowlingAbility { get; set; } = true;

    /// <summary>How often the computer has thought about this ability.</summary>
    public int botAbilityCounter { get; set; }

    /// <summary>The animation that plays now.</summary>
    public string CurrentState { get; private set; } = "";

    public void InitCharacter(CharacterFixedData data) => Data = data;

    public void PlayDirectAnimation(AnimIdForBatsman id, float time = 0, Action? then = null, bool mirror = false) =>
        Play(id.ToString(), (time, then));

    public void PlayDirectAnimation(AnimIdForBowlerAndFielder id, float time = 0, Action? then = null, bool mirror = false) =>
        Play(id.ToString(), (time, then));

    /// <summary>Calls back at several shares of the animation, in their order.</summary>
    public void PlayDirectAnimationWithMultipleCallback(AnimIdForBowlerAndFielder id, bool mirror, params (float Time, Action? Call)[] moments) =>
        Play(id.ToString(), moments);

    /// <summary>Plays a stroke; none lets go of the last one.</summary>
    public void SetShotAnimId(ShotAnimId id, float aSpeed = 1)
    {
        if (id != ShotAnimId.eNone) Play(id.ToString());
        speed = aSpeed;
    }

    public void SetAnimSpeedDefault() => speed = 1;

    /// <summary>Seconds that an animation takes at its own speed.</summary>
    public float LengthOf(AnimIdForBowlerAndFielder id) => id == AnimIdForBowlerAndFielder.Bowling_RunnerUp ? 3.4f : 1.2f;

    /// <summary>Turns the head: to something that moves, or back to the animation's own look.</summary>
    public void SetLookatTarget(SceneObject? target) { }

    /// <summary>Bends the arms towards the ball by what the stroke leaves open.</summary>
    public void UpdateIKGoalPose(float x, float y) { }

    public void ResetIKGoalPoseOvertheTime() { }
    public void SetActiveCharGeo(bool shown) { }

    /// <summary>Back to where the object stands, with empty hands.</summary>
    public void ResetCharData()
    {
        Object.LocalPosition = Vector3.Zero;
        Object.LocalRotation = Quaternion.Identity;
    }

    public void AttachBallOnPrimaryHand(SceneObject ball) => AttachBallOnSpecificHand(ball, IsCharacterLefty);

    public virtual void AttachBallOnSpecificHand(SceneObject ball, bool leftHand)
    {
        ball.SetParent(Object);
        ball.LocalPosition = new Vector3(leftHand ? -0.3f : 0.3f, 1, 0.2f);
    }

    public void DetachBallFromHand(SceneObject ball)
    {
        if (ReferenceEquals(ball.Parent, Object)) ball.SetParent(null, keepWorld: true);
    }

    /// <summary>The tip of the bat, for the crease.</summary>
    public virtual Vector3 GetBatEndPoint() => Object.Position + Vector3.Normalize(Object.Forward with { Y = 0 }) * 1.2f;

    /// <summary>Where the body is, wherever the animation has carried it.</summary>
    public Vector3 RootPosition => Object.Position;

    protected override void OnLateUpdate()
    {
        time += Time.Delta * speed / length;
        while (calls.Count > 0 && calls[0].Time <= time)
        {
            var call = calls[0].Call;
            calls.RemoveAt(0);
            call();
        }
    }

    private void Play(string state, params (float Time, Action? Call)[] moments)
    {
        (CurrentState, time, speed) = (state, 0, 1);
        length = state == nameof(AnimIdForBowlerAndFielder.Bowling_RunnerUp) ? 3.4f : 1.2f;
        calls.Clear();
        foreach (var (at, call) in moments.OrderBy(static moment => moment.Time))
            if (call != null) calls.Add((at, call));
    }
}
