/*
 * Scores each ball the player faces in the match types that count, stores the running list after
 * every ball, and folds it into a per-tour pool when the match finishes. Record turns the ball
 * just scored into a number through CalculateSkillScorePerBall, using weights the backend supplies
 * for the tour. CheckAndUpdateSkillDataOnServer later works from the stored copy, not the one in
 * memory, so a match that never reached its finish is merged at the next start. A tour without
 * rules is neither recorded nor merged.
 */
using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Measures how well the player bats, ball by ball, in matches that count for a tour. The backend finds opponents of his strength by
/// the average over his last balls there.
/// </summary>
public sealed class PlayerSkillManager : Component
{
    private const string LastMatch = "LastMatchSkillData", PoolOfTour = "TotalSkillData_Tour";
    private const float Worst = -0.3f, Best = 0.7f;

    /// <summary>
    /// Null until the first ball that counts, and again once the match is merged.
    /// </summary>
    private PerTourSkillData? mCurrentMatchPerBallData;

    public PhysicsSceneManager mSceneManager { get; set; } = null!;

    /// <summary>What was last told to the backend; −1 before.</summary>
    public float GetFinalAvgScoreOfLastMatch { get; private set; } = -1;

    private static string GetKeyForTotalSkillData(int tour) => PoolOfTour + tour;

    private bool CheckCorrectMatchTypeToHoldSkillScore => mSceneManager.Fixture.mCurrentMatchType is MatchType.eOnlineBotMatch
        or MatchType.eRealPlayerOnlineMatch || mSceneManager.Fixture.IsLocalBotMatch
        || mSceneManager.Fixture.mCurrentMatchType == MatchType.eThirdLocalBotMatchIndoor;

    protected override void OnStarted()
    {
        // Left over from a match that was cut short.
        CheckAndUpdateSkillDataOnServer();
        // Subscribed only after the leftover is merged, because the first Record of a new match
        // writes under the same key and would replace it.
        mSceneManager.BallScored += Record;
        mSceneManager.GameStateChanged += (_, page) => { if (page == GameState.eMatchFinish) CheckAndUpdateSkillDataOnServer(); };
    }

    /// <summary>The score of one ball, from 0 to 1.</summary>
    public static float CalculateSkillScorePerBall(SkillBasedParameters rules, BallResult result, BatsmanOutput output, BatsmanHitTiming timing,
        int runs, float power, PenaltyType penalty)
    {
        var points = rules.DotBall?.Points ?? [];
        // Outputs above eInsideEdge take only the dot-ball points: the second entry when bowled,
        // otherwise the first. The rest add up runs, power, timing and penalty and subtract the
        // wicket class. Thresholds for runs and power must descend, since the first one reached
        // wins.
        var score = output > BatsmanOutput.eInsideEdge
            ? points.Count >= 2 ? points[result == BallResult.eBoldOut ? 1 : 0] : result == BallResult.eBoldOut ? Worst : 0
            : Of(rules.Runs, 3, static (outcome, runs) => runs >= outcome[0] ? 0 : runs >= outcome[1] ? 1 : runs <= outcome[2] ? 2 : -1, runs)
            + (output.IsEdge() ? 0 : Of(rules.Power, 5, static (outcome, power) => outcome.Take(5).ToList().FindIndex(least => power >= least), power))
            + Of(rules.Timing, 3, static (_, timing) => timing switch { 3 => 0, 2 or 4 => 1, 1 or 5 => 2, _ => -1 }, (int)timing)
            + Of(rules.ShotPenalty, 3, static (_, penalty) => (int)penalty, (int)penalty, without: 1)
            - Of(rules.Wicket, 3, static (_, result) => (BallResult)result switch { BallResult.eCatchOut => 0,
                BallResult.eRunOut or BallResult.eStumpedOut => 1, _ => 2 }, (int)result);
        // Shifts the clamped range −0.3 to 0.7 up to 0 to 1: a raw 0 becomes 0.3, and a raw 0.9 is
        // cut to 0.7 and becomes 1.
        return Math.Clamp(score, Worst, Best) - Worst;
    }

    /// <summary>Weight and points of the class to which the ball belongs; <paramref name="without"/> where the backend's lists are too short.</summary>
    private static float Of(SkillBasedData? rule, int classes, Func<IReadOnlyList<float>, float, int> find, float value, float without = 0)
    {
        if (rule == null || Math.Min(Math.Min(rule.Outcome.Count, rule.Points.Count), rule.Weightage.Count) < classes) return without;
        var found = find(rule.Outcome, value);
        // A value that fits no class scores nothing, which differs from missing lists, where the
        // caller's fallback applies.
        return found < 0 ? 0 : rule.Points[found] * rule.Weightage[found];
    }

    private void Record()
    {
        var result = mSceneManager.mScoreManager.currentBallResult;
        if (!mSceneManager.IsBatting || !CheckCorrectMatchTypeToHoldSkillScore || result == BallResult.eWideBall
            || RulesOf(mSceneManager.Fixture.CurrentTourIndex) is not { } rules)
            return;
        var shot = mSceneManager.ShotRecord.myBattingData;
        mCurrentMatchPerBallData ??= new PerTourSkillData([], mSceneManager.Fixture.CurrentTourIndex);
        mCurrentMatchPerBallData.mPerBallSkillScoreList.Add(CalculateSkillScorePerBall(rules, result, (BatsmanOutput)shot.finalBatsmanOutput,
            (BatsmanHitTiming)shot.batsmanHitTiming,
            mSceneManager.mScoreManager.currentBallTotalRun, shot.crossHairForce, mSceneManager.ShotForce.mCurrentPenaltyType));
        // Stored after every ball, so that an interrupted match loses none already recorded.
        PlayerPrefsHelper.Keep(LastMatch, mCurrentMatchPerBallData);
    }

    /// <summary>Adds the last match to the balls of its tour, and tells their average.</summary>
    private void CheckAndUpdateSkillDataOnServer()
    {
        mCurrentMatchPerBallData = null;
        if (PlayerPrefsHelper.Read<PerTourSkillData>(LastMatch) is not { } last) return;
        Preferences.Set(LastMatch, "");
        if (RulesOf(last.mTourIndex) is not { } rules) return;
        var pool = PlayerPrefsHelper.Read<PerTourSkillData>(GetKeyForTotalSkillData(last.mTourIndex)) ?? new PerTourSkillData([], last.mTourIndex);
        var scores = pool.mPerBallSkillScoreList;
        scores.AddRange(last.mPerBallSkillScoreList);
        // Drops the oldest balls from the front: 28 pooled plus 5 new with a PoolSize of 30
        // removes 3. At least the newest ball stays, even if PoolSize is zero.
        scores.RemoveRange(0, Math.Max(0, scores.Count - Math.Max(1, rules.PoolSize)));
        PlayerPrefsHelper.Keep(GetKeyForTotalSkillData(last.mTourIndex), pool);
        // A smaller pool is kept but not reported. MinBallData must not exceed PoolSize, or the
        // trimmed pool never gets there.
        if (scores.Count >= rules.MinBallData) _ = PostAvgSkillScore(scores.Average(), last.mTourIndex);
    }

    private async Task PostAvgSkillScore(float average, int tour)
    {
        // Set before the tour is looked up and the request sent, so it changes even if neither
        // succeeds.
        GetFinalAvgScoreOfLastMatch = average;
        var tours = DataContainer.Instance.toursData.ToursDataList;
        if (tour < tours.Count)
            await NetworkService.ApiService.UpdateSkillScoreAsync(tours[tour].tourId, average,
                static error => Log.Warn($"player skill data .. post on serve called failed {error.Message}"));
    }

    /// <summary>
    /// Tour indexes start at 0 but the configuration is keyed from 1, so tour 0 reads key 1.
    /// </summary>
    private static SkillBasedParameters? RulesOf(int tour) =>
        DataContainer.Instance.skillBasedMatchMakingConfig?.Tour is { } tours && tours.TryGetValue(tour + 1, out var rules) ? rules : null;

    private sealed record PerTourSkillData(List<float> mPerBallSkillScoreList, int mTourIndex);
}
