using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>
/// Watches everybody on the field in each frame, and tells of those who slide, jump, spin, tremble, run on the spot or stand in somebody else.
/// </summary>
/// <param name="tell">Who, in which part, and what he does.</param>
public sealed class FieldWatch(PhysicsSceneManager match, Action<Character, string, string> tell)
{
    /// <summary>Metres in a frame: faster than any sprinter; and what the eye sees as sliding.</summary>
    private const float Jump = 0.3f, Slide = 0.02f;

    /// <summary>Metres in a frame of somebody who moves his legs, and hardly himself.</summary>
    private const float OnTheSpot = 0.015f;

    /// <summary>Degrees in a frame.</summary>
    private const float Spin = 15;

    /// <summary>Metres between two bodies that touch; and frames after which nobody just runs past.</summary>
    private const float Touch = 0.75f;

    private const int LongTouch = 12;

    private readonly Dictionary<Character, Watched> known = [];
    private readonly Dictionary<(Character, Character), int> touching = [];

    private sealed class Watched
    {
        public Vector3 At, Stand;
        public string Role = "";
        public float Yaw, Turned;
        public double TurnedBack = double.MinValue;
        public bool Slides;
        public int OnTheSpot;
    }

    public void Look()
    {
        // Between balls, and while the bowler plans, everybody is put to his place; the picture cuts then.
        if (match.mCurrentGamePlayState is < GamePlayState.eBowlerAboutToThrowBall or GamePlayState.eDroneUmpireState or >= GamePlayState.eTransiction
            || match.mTimelineManager.IsPlaying)
        {
            known.Clear();
            touching.Clear();
            return;
        }
        var field = match.mFielderManager;
        foreach (var fielder in field.mTotalFielders)
            Look(fielder.myCharacter, fielder.Object, fielder == field.GetActiveFielder ? "chaser" : fielder == field.GetCurrentWK ? "keeper" : "fielder");
        foreach (var batter in new[] { match.mBatsmanManager.mStrikerBatsman, match.mBatsmanManager.mNonStrikerBatsman })
            if (batter != null) Look(batter.myCharacter, batter.Object, "batter");
        LookForCrowds();
    }

    private void LookForCrowds()
    {
        var all = known.Keys.ToArray();
        for (var i = 0; i < all.Length; i++)
            for (var j = i + 1; j < all.Length; j++)
            {
                var isClose = Vector3.Distance(known[all[i]].At, known[all[j]].At) < Touch;
                var frames = touching[(all[i], all[j])] = isClose ? touching.GetValueOrDefault((all[i], all[j])) + 1 : 0;
                if (frames == LongTouch) tell(all[i], known[all[i]].Role, $"stands in {known[all[j]].Role}, who is in {all[j].CurrentState},");
            }
    }

    private void Look(Character who, SceneObject stand, string role)
    {
        var (at, yaw) = (who.RootPosition with { Y = 0 }, who.Object.Euler.Y);
        if (!known.TryGetValue(who, out var last))
        {
            known[who] = new Watched { Role = role, At = at, Yaw = yaw, Stand = stand.Position };
            return;
        }
        var (moved, turned) = (Vector3.Distance(at, last.At), Angles.Between(last.Yaw, yaw));
        // Whoever settles somewhere anew is carried in one frame only.
        var slides = moved > Slide && Vector3.Distance(stand.Position, last.Stand) > Slide && !IsRunning(who.CurrentState);
        last.OnTheSpot = moved < OnTheSpot && who.CurrentState is nameof(AnimIdForBowlerAndFielder.FielderRunningInPlace)
            or nameof(AnimIdForBowlerAndFielder.SlowRunning) or nameof(AnimIdForBatsman.RunningBwWickets) ? last.OnTheSpot + 1 : 0;
        if (moved > Jump) Tell("jumps");
        else if (slides && last.Slides) Tell("slides");
        if (last.OnTheSpot == 20) Tell("runs on the spot");
        if (MathF.Abs(turned) > Spin) Tell("spins");
        else if (MathF.Abs(turned) > 1.5f && turned * last.Turned < -2)
        {
            // Who turns back once has seen something else; who does it again at once trembles.
            if (Time.Now < last.TurnedBack + 0.25) Tell("trembles");
            last.TurnedBack = Time.Now;
        }
        (last.At, last.Stand, last.Yaw, last.Turned, last.Slides) = (at, stand.Position, yaw, turned, slides);

        void Tell(string what)
        {
            // Lightning legs are what their name says.
            if (role != "batter" || match.mAbilityManager.GetCurrentBattingAbilityType() != AbilityType.eSprint) tell(who, role, what);
        }
    }

    private static bool IsRunning(string state) =>
        Array.Exists(["Run", "GiveUpChase", "Step_", "StrikerMove", "Dive", "Reach"], word => state.Contains(word, StringComparison.Ordinal));
}
