using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

// What only this legend can do, shown by himself: his shot at a ball that comes for it, and his ball.
public sealed partial class BaseCharacterLoader
{
    private const float Ready = 0.55f, Aside = 32, AfterIt = 1.1f, BallSize = 1.9f, BowlsFrom = 0.5f;
    private const float HighestAfter = 0.57f, LeapTime = 0.5f, LeapHeight = 0.08f;

    private static readonly Vector3 FromBowler = new(-0.35f, 1.8f, -3.6f);

    private SceneObject? shownBall;

    /// <summary>His signature shot, or the ball that is his alone.</summary>
    public void ShowSignature()
    {
        if (m_character.OrNull() is not { } who) return;
        m_rotator!.FaceFront();
        if (!who.GetCharacterData.isbatsman)
        {
            ShowBall(who);
            return;
        }
        var strokes = Tables.Get<BattingShotDataHolder>("shots").Strokes;
        ShowShot(who, (Array.Find(strokes, each => each.Legends.Contains(who.GetMyCharacterId)) ?? strokes[0]).Shot);
    }

    /// <summary>He plays this stroke.</summary>
    /// <param name="isHeard">Who does it again and again is heard once.</param>
    public void ShowStroke(ShotAnimId shot, bool isHeard)
    {
        if (m_character.OrNull() is { } who) ShowShot(who, shot, isHeard);
    }

    /// <summary>He bowls.</summary>
    public void ShowDelivery()
    {
        if (m_character.OrNull() is not { } who) return;
        m_rotator!.FaceFront();
        ShowBall(who);
    }

    /// <summary>It grows dark around him while he gathers all that comes to him; then he leaps, and it breaks out of him as light.</summary>
    /// <param name="seconds">Until he is at his highest.</param>
    public void Rise(float seconds)
    {
        if (m_character.OrNull() is not { } who || spot.OrNull() is not { } place) return;
        m_rotator!.FaceFront();
        place.Tween(0.3f, share => Camera.Light = Lit(1 - 0.6f * share));
        Leap(seconds);
        place.After(seconds, () =>
        {
            Particles.Burst("Flash", Heart + new Vector3(0, 0.4f, -0.6f));
            Particles.Burst("Power", Heart + new Vector3(0, 0.3f, 0), 1.6f);
            Particles.Burst("Rise", Set.Position + new Vector3(0, PodiumHeight, 0));
            Brighten(place);
        });
    }

    /// <summary>With a raised arm, and as if he could fly.</summary>
    /// <param name="seconds">Until he is at his highest.</param>
    private void Leap(float seconds)
    {
        var (who, place) = (m_character!, spot!);
        who.Object.Get<Habits>()!.Hold(seconds);
        place.After(seconds - HighestAfter, () => who.Object.Get<Habits>()!.Do("Celebrate"));
        place.Tween(LeapTime, share => place.LocalPosition = new Vector3(0, LeapHeight * MathF.Sin(share * MathF.PI), 0)).After(seconds - LeapTime / 2);
    }

    /// <summary>A part of what makes him stronger has reached him.</summary>
    public void Take() => Particles.Burst("HitStar", Heart + new Vector3(0, 0.1f, -0.5f));

    /// <summary>Light breaks out, and settles.</summary>
    private void Brighten(SceneObject place) => place.Tween(0.8f, share => Camera.Light = Lit(2.2f - 1.2f * share)).Then(() => Camera.Light = day);

    private Surroundings Lit(float share) => day with { SunStrength = day.SunStrength * share, AmbientStrength = day.AmbientStrength * MathF.Min(1.3f, share) };

    private void ShowShot(Character who, ShotAnimId shot, bool isHeard = true)
    {
        var (meets, seconds) = StrokeMeasures.Take(shot);
        if (who.IsCharacterLefty) meets.X = -meets.X;
        // From the front he would hide his bat behind him.
        m_rotator!.FaceFront(who.IsCharacterLefty ? Aside : -Aside);
        var way = spot!.LocalRotation;
        var at = spot!.ToWorld(meets);
        who.PlayDirectAnimation(AnimIdForBatsman.ReadyForShot);
        Still(who, Ready + seconds + AfterIt);
        who.After(Ready, () =>
        {
            who.SetShotAnimId(shot);
            Still(who, seconds + AfterIt);
            Throw(Set.Position + Vector3.Transform(FromBowler, way), at, seconds, () =>
            {
                Particles.Burst("Hit", at, 2);
                if (isHeard) SoundManager.Instance.PlaySFXSound(SoundLibary.GamePlayPhysicsSounds.ShotHighPower);
                Throw(at, at + Vector3.Transform(new Vector3(who.IsCharacterLefty ? -3.4f : 3.4f, 3.2f, -2.6f), way), 0.45f, null);
                who.After(AfterIt, () => m_rotator?.Return());
            });
        });
    }

    private void ShowBall(Character who)
    {
        const AnimIdForBowlerAndFielder action = AnimIdForBowlerAndFielder.Bowling_RunnerUp;
        var release = who.ContactOf(action);
        var seconds = release * who.LengthOf(action) * (1 - BowlsFrom);
        who.PlayDirectAnimation(action);
        who.Object.Get<Animator>()!.Seek(release * BowlsFrom);
        Still(who, seconds + AfterIt);
        who.After(seconds, () => Throw(who.Hand(right: !who.IsCharacterLefty).Position, Set.Position + new Vector3(0.3f, 0.7f, -6.2f), 0.5f, null));
    }

    /// <summary>He stays on the podium, whatever he does there.</summary>
    private static void Still(Character who, float seconds)
    {
        who.Object.Get<Animator>()!.MovesObject = false;
        who.Object.Get<Habits>()!.Hold(seconds);
    }

    private void Throw(Vector3 from, Vector3 to, float seconds, Action? then)
    {
        shownBall.OrNull()?.Destroy();
        var ball = shownBall = new SceneObject("ball", Set) { Position = from, LocalScale = new Vector3(BallSize) };
        GearLooks.Of(OwnGear.ChosenGearLook(ModelMeshType.eBall)).Paint(ball.Add<ModelView>(static view => view.Model = Assets.Get<Model>("ball")));
        ball.Add<Trail>(static trail => (trail.Seconds, trail.Width, trail.Head, trail.Tail) = (0.25f, 0.12f, SKColors.White, Theme.Current[Role.Sun].Light));
        ball.Tween(seconds, share => ball.Position = Vector3.Lerp(from, to, share)).Then(() =>
        {
            ball.Destroy();
            then?.Invoke();
        });
    }
}
