using System.Numerics;
using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Bench;

/// <summary>Watches everybody on the field in each frame, and tells of those who slide, jump or spin.</summary>
internal static class Moves
{
    /// <summary>Metres in a frame: faster than any sprinter; and what the eye sees as sliding.</summary>
    private const float Jump = 0.3f, Slide = 0.02f;

    /// <summary>Degrees in a frame.</summary>
    private const float Spin = 15;

    private sealed class Watched
    {
        public Vector3 At, Stand;
        public float Yaw, Turned;
        public bool Slides;
        public int OnTheSpot;
    }

    public static void Watch(Options options)
    {
        var seen = new Dictionary<string, (int Count, string First)>();
        for (var match = 0; match < options.Get("count", 24); match++) Watch(options.Get("seed", 1) + match, seen);
        foreach (var (what, (count, first)) in seen.OrderByDescending(static each => each.Value.Count)) Console.WriteLine($"{count,6}  {what}   first: {first}");
    }

    private static void Watch(int seed, Dictionary<string, (int, string)> seen)
    {
        using var game = HeadlessHost.Start(seed);
        var play = Begin(seed);
        var isOver = false;
        play.Finished += _ => isOver = true;
        var known = new Dictionary<Character, Watched>();
        while (!isOver && Time.Now < 1500)
        {
            game.Advance();
            var match = play.Match;
            // Between balls everybody is put back to his place, while the picture cuts.
            if (match.mCurrentGamePlayState is < GamePlayState.eWaitingForAbility or GamePlayState.eDroneUmpireState or >= GamePlayState.eTransiction || match.mTimelineManager.IsPlaying)
            {
                known.Clear();
                continue;
            }
            foreach (var fielder in match.mFielderManager.mTotalFielders) Look(fielder.myCharacter, fielder.Object, fielder == match.mFielderManager.GetActiveFielder ? "chaser" : fielder == match.mFielderManager.GetCurrentWK ? "keeper" : "fielder");
            foreach (var batter in new[] { match.mBatsmanManager.mStrikerBatsman, match.mBatsmanManager.mNonStrikerBatsman })
                if (batter != null) Look(batter.myCharacter, batter.Object, "batter");

            void Look(Character who, SceneObject stand, string role)
            {
                var (at, yaw) = (who.RootPosition with { Y = 0 }, who.Object.Euler.Y);
                if (!known.TryGetValue(who, out var last))
                {
                    known[who] = new Watched { At = at, Yaw = yaw, Stand = stand.Position };
                    return;
                }
                var (moved, turned) = (Vector3.Distance(at, last.At), Angles.Between(last.Yaw, yaw));
                var carried = Vector3.Distance(stand.Position, last.Stand);
                if (moved > Jump) Tell($"jumps {Size(moved)}");
                // Whoever settles somewhere anew is carried in one frame only.
                var slides = moved > Slide && carried > Slide && !IsRunning(who.CurrentState);
                if (slides && last.Slides && moved <= Jump) Tell("slides");
                last.Slides = slides;
                last.OnTheSpot = moved < 0.005f && who.CurrentState.Contains("unning", StringComparison.Ordinal) ? last.OnTheSpot + 1 : 0;
                if (last.OnTheSpot == 20) Tell("runs on the spot");
                if (MathF.Abs(turned) > Spin) Tell("spins");
                else if (MathF.Abs(turned) > 1.5f && turned * last.Turned < -2) Tell("trembles");
                (last.At, last.Stand, last.Yaw, last.Turned) = (at, stand.Position, yaw, turned);

                void Tell(string what)
                {
                    // Lightning legs are what their name says.
                    if (role == "batter" && match.mAbilityManager.GetCurrentBattingAbilityType() == AbilityType.eSprint) return;
                    var key = $"{role} {what} in {who.CurrentState}, {match.mCurrentGamePlayState}";
                    var (count, first) = seen.GetValueOrDefault(key, (0, FormattableString.Invariant($"match {seed}, {Time.Now:0.00} s, ball {match.ballCounter}, {who.GetMyCharacterId} {moved:0.00} m {turned:0} degrees")));
                    seen[key] = (count + 1, first);
                }
            }
        }
    }

    /// <summary>A short match that plays itself, indoors or out, with either side first.</summary>
    public static ShortMatch Begin(int seed)
    {
        BackendTables.Tell();
        DataContainer.Instance.toursData.currentTourIndex = PlayedMatch.UsualTour;
        var side = seed % 2 == 0 ? PlayerState.eBattingTeam : PlayerState.eBowlingTeam;
        var stadium = seed % 4 < 3 ? StadiumName.Outdoor_Jamaica : StadiumName.Indoor_Kolkata;
        var play = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), side, Seed: seed, Stadium: stadium));
        play.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill, player.Seed) = (play.Match, Skill.Of("fair"), seed));
        return play;
    }

    private static string Size(float moved) => moved > 3 ? "far" : moved > 1 ? "1 to 3 m" : "up to 1 m";

    private static bool IsRunning(string state) => state.Contains("Run", StringComparison.Ordinal) || state.Contains("GiveUpChase", StringComparison.Ordinal) || state.Contains("Step_", StringComparison.Ordinal)
        || state.Contains("StrikerMove", StringComparison.Ordinal) || state.Contains("Dive", StringComparison.Ordinal) || state.Contains("Reach", StringComparison.Ordinal);
}
