/*
 * Plays the figure "arjun" without a screen and checks its animations, by clip name and by where
 * the bones end up. The constructor puts one animator on a scene object in a running game, and the
 * tests drive that animator. Some play or seek a clip and read bone positions, others ask directly
 * for a point at the moment of contact. The limits are plain numbers in the game's units, so a
 * changed clip or skeleton can break them.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>What the game plays by name is there, and looks right where a match depends on it.</summary>
public sealed class FigureClipTests : IDisposable
{
    private readonly Game game = HeadlessHost.Start();
    private readonly Complaints complaints = new();
    private readonly Animator animator;

    /// <summary>
    /// xUnit builds a new instance for each test case, so sets, shifts and clips left on the
    /// animator don't reach the next case. The game field is initialised first, so it runs before
    /// the object is made.
    /// </summary>
    public FigureClipTests() => animator = new SceneObject("figure").Add<Animator>(static a => a.Model = Assets.Get<Model>("arjun"));

    public void Dispose()
    {
        complaints.Dispose();
        game.Dispose();
    }

    [Fact]
    public void Every_state_has_a_clip()
    {
        var names = Enum.GetNames<AnimIdForBatsman>().Concat(Enum.GetNames<AnimIdForBowlerAndFielder>()).Concat(Enum.GetNames<ShotAnimId>())
            .Concat(["VictoryCutscene03", "TM_Taunt_Disco_Fat", "Intro_Team_Leader", "Intro_Fold_Hands_Idle_Fem"]).Where(static name => name != "eNone");
        foreach (var name in names) animator.Play(name);
        Assert.Empty(complaints);
    }

    [Theory]
    [InlineData("Joy", "Corner.R", 1, 1)]
    [InlineData("Joy", "Corner.L", -1, 1)]
    [InlineData("Joy", "Jaw", 0, -1)]
    [InlineData("Gloom", "Corner.R", 0, -1)]
    [InlineData("Lids", "Lid", 0, -1)]
    public void A_face_shows_as_much_as_it_is_told(string feeling, string muscle, int aside, int up)
    {
        animator.Play("Idle");
        Vector3 Shown(float share)
        {
            // The shift is the only thing that differs between calls: seeking to 0 holds Idle at
            // the same instant, and subtracting the head's position takes out its own movement.
            animator.Shift(feeling, new Vector3(0, 0, 0.03f * share));
            animator.Seek(0);
            Game.Current.Advance();
            return animator.Bone(muscle).LocalPosition - animator.Bone("Head").LocalPosition;
        }
        var (calm, half, whole) = (Shown(0), Shown(0.5f), Shown(1));
        Assert.True((whole - calm).Y * up > 0.008f && (aside == 0 || (whole - calm).X * aside > 0.008f), $"{whole - calm}");
        // Half the shift must give half the movement. If the whole moves a corner up by 0.010, the
        // half must land within 0.002 of 0.005.
        Assert.InRange(Vector3.Distance(half - calm, (whole - calm) / 2), 0, 0.002f);
    }

    [Fact]
    public void Feet_stay_above_the_ground_and_nobody_jumps_higher_than_a_man()
    {
        var feet = new[] { animator.Bone("Foot.L"), animator.Bone("Foot.R") };
        foreach (var name in Enum.GetNames<AnimIdForBatsman>().Concat(Enum.GetNames<AnimIdForBowlerAndFielder>()).Concat(Enum.GetNames<ShotAnimId>()))
            for (var share = 0f; share < 1; share += 0.1f)
            {
                animator.Play(name, share);
                foreach (var foot in feet) Assert.True(foot.Position.Y is > 0.02f and < 1.2f, $"{name} {share:0.0}: {foot.Position.Y:0.00}");
            }
    }

    [Fact]
    public void Every_stroke_meets_the_ball_in_front_of_the_batter()
    {
        foreach (var name in Enum.GetNames<ShotAnimId>().Where(static name => name != "eNone"))
        {
            // The middle of the blade, as seen from where the batter stands.
            var ball = animator.PointAt(name, animator.ContactOf(name), "Hold.R", new Vector3(0, -0.46f, 0.06f));
            Assert.True(ball.X is > -0.2f and < 1.5f && ball.Y is > 0.05f and < 1.6f && ball.Z is > -0.7f and < 1.3f, $"{name} {ball}");
        }
    }

    [Fact]
    public void Every_bowler_lets_go_high_and_with_a_straight_arm()
    {
        foreach (var legend in Tables.Get<LegendEntry[]>("legends").Where(static legend => legend.Bowling is not null))
        {
            // The set has to change before the release is looked up, because one animator serves
            // all the bowlers in turn.
            animator.Set = legend.Key;
            var (release, side) = (animator.ContactOf("Bowling_RunnerUp"), legend.Hand == "left" ? ".L" : ".R");
            Vector3 At(string bone) => animator.PointAt("Bowling_RunnerUp", release, bone + side);
            var (shoulder, elbow, hand) = (At("UpperArm"), At("LowerArm"), At("Hand"));
            Assert.True(hand.Y > 1.45f, $"{legend.Key} {hand}");
            // A straight arm makes shoulder to hand as long as both halves together. With halves
            // of 0.30 each, the distance must exceed 0.591, which allows a bend of about 20
            // degrees.
            Assert.True(Vector3.Distance(shoulder, hand) > 0.985f * (Vector3.Distance(shoulder, elbow) + Vector3.Distance(elbow, hand)), legend.Key);
        }
    }
}
