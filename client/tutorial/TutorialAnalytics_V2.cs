using System.Globalization;
using Quorvale.Analytics;
using Quorvale.Engine;
using static Quorvale.BattingTutorialController;

namespace Quorvale;

/// <summary>
/// Writes down how a pupil gets on with his bat: each step once by its own name, and once with its attempts and with the reason if he failed.
/// What a row tells follows from its name.
/// </summary>
public sealed class TutorialAnalytics_V2
{
    private const int ReachedPower = 1;

    /// <summary>Where a new part of a lesson begins: the first step, and the part's number. What comes before counts as the first.</summary>
    private static readonly (int From, int Part, int Lesson)[] Parts =
    [
        (1, 1, 1), (23, 2, 1), (25, 3, 1), (27, 4, 1), (29, 5, 2), (30, 6, 2), (32, 7, 2), (34, 8, 2), (35, 9, 2), (40, 10, 3), (41, 11, 3),
        (44, 12, 4), (45, 13, 4), (46, 14, 5), (47, 15, 5),
        (50, 16, 6), (51, 17, 6), (52, 18, 7), (53, 19, 7), (58, 20, 8), (59, 1, 1), (61, 2, 1), (64, 3, 1), (66, 4, 2), (67, 5, 2), (69, 6, 2),
        (72, 7, 2), (73, 8, 2), (78, 9, 3), (79, 10, 3),
        (82, 11, 4), (83, 12, 4), (84, 13, 5), (85, 14, 5), (88, 15, 6),
    ];

    /// <summary>What was missed, by the step that says so. A stroke adds why.</summary>
    private static readonly Dictionary<int, (string Code, bool IsStroke)> Faults = new()
    {
        [35] = ("103", false), [36] = ("106", false), [41] = ("116", false), [47] = ("114", false), [53] = ("111", false), [55] = ("120", false),
        [62] = ("102", false), [70] = ("105", false),
        [73] = ("104", false), [74] = ("108", false), [79] = ("117", false), [85] = ("112", false), [38] = ("107", true), [42] = ("115", true),
        [48] = ("113", true), [54] = ("110", true),
        [76] = ("109", true), [80] = ("118", true), [86] = ("119", true),
    };

    private static readonly int[] Hits = [39, 43, 49, 57, 77, 81, 87];

    private readonly Dictionary<int, (int Attempt, bool IsDone)> attempts = [];
    private BatsmanOutput output = BatsmanOutput.eNoShotPlayed;
    private float power;
    private bool isOff, wasScopeUsed;
    private DateTime dotAppeared;

    private readonly Dictionary<int, int> tries = [];
    private int earlyReleases;

    /// <summary>Under its number happens what happens in every lesson.</summary>
    public int Lesson { get; set; } = 1;

    /// <summary>His scope finds the ball by itself.</summary>
    public bool IsAided { get; set; }

    /// <summary>He has seen the film that shows how it is done.</summary>
    public bool HasSeenFilm { get; set; }

    /// <summary>He has let go while the bowler still had the ball.</summary>
    public void LetGoEarly() => earlyReleases++;

    /// <summary>The last stroke, as the next rows will tell of it.</summary>
    public void Stroke(BatsmanOutput what, float force, bool wasOff, bool usedScope) => (output, power, isOff, wasScopeUsed) = (what, force, wasOff, usedScope);

    public void Enter(CourseStep step)
    {
        foreach (var own in step.Records) SendTutorialAnalytics(own);
        var (part, lesson) = PartOf((int)step.Step);
        var (attempt, wasDone) = attempts.GetValueOrDefault(part);
        var isDone = step.Ticks;
        attempts[part] = (wasDone ? attempt : attempt + 1, isDone);
        AnalyticsDetail.Lesson(SubEventNames.tutorial_Step_update, row =>
        {
            (row.is_complete, row.sub_step, row.attempt, row.ftue_stage) = (isDone ? 1 : 0, part, attempts[part].Attempt, lesson);
            row.step_error_code = GetErrorCode((int)step.Step, output, isOff, wasScopeUsed);
            (row.left_side_check, row.video_helper_active) = (wasScopeUsed ? 1 : -1, HasSeenFilm ? 1 : -1);
        });
    }

    /// <summary>Something that happens in every lesson, and is written down under its number: holding_cross_hair, cross_hair_release ...</summary>
    public void Note(string what)
    {
        if (Enum.TryParse<SubEventNames>($"step{Lesson}_{what}", out var row)) SendTutorialAnalytics(row);
    }

    public static (int Part, int Lesson) PartOf(int step)
    {
        // Two steps of the bat's way stand between others and count as the first.
        if (step is 37 or 56) return (1, 1);
        // Back to hold the scope where he had let go of it.
        if (step == 71) return (6, 2);
        if (step == 70) return (8, 2);
        if (step is 38 or 39) return (9, 2);
        if (step == 57) return (19, 7);
        var (_, part, lesson) = Array.FindLast(Parts, each => each.From <= step);
        return (Math.Max(part, 1), Math.Max(lesson, 1));
    }

    public static string GetErrorCode(int step, BatsmanOutput output, bool isOff, bool wasScopeUsed)
    {
        if (Hits.Contains(step)) return isOff ? wasScopeUsed ? "101_1001" : "101_1002" : "-1";
        if (!Faults.TryGetValue(step, out var fault)) return "-1";
        if (!fault.IsStroke) return fault.Code;
        var why = output switch
        {
            BatsmanOutput.eBatsmanTooFar or BatsmanOutput.eIncorrectBatsmanPos => "1003", BatsmanOutput.eEarlyMiss => "1004", BatsmanOutput.eLateMiss => "1005",
            BatsmanOutput.eNoShotPlayed => wasScopeUsed ? "1001" : "1002", _ => wasScopeUsed ? "" : "1006",
        };
        return why.Length == 0 ? "-1" : $"{fault.Code}_{why}";
    }

    private void SendTutorialAnalytics(SubEventNames name) => AnalyticsDetail.Lesson(name, row =>
    {
        var (text, moment) = (name.ToString(), Time.UtcNow.UtcDateTime);
        var now = moment.ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture);
        row.score = row.param9 = Lesson.ToString(CultureInfo.InvariantCulture);
        row.param5 = IsAided.ToString();
        row.sub_step = tries[Lesson] = Math.Max(1, tries.GetValueOrDefault(Lesson));
        bool Tells(string word) => text.Contains(word, StringComparison.Ordinal);
        if (Tells("hold")) (row.holding_cross_hair, row.holding_cross_hair_time) = (1, now);
        if (Tells("release") || Tells("failed")) (row.cross_hair_release, row.cross_hair_release_time) = (1, now);
        if (Tells("appreance")) (row.red_dot_appreance_time, dotAppeared) = (now, moment);
        if (Tells("disapper"))
            (row.red_dot_disapper_time, row.red_dot_total_time) =
                (now, dotAppeared == default ? "-1" : (moment - dotAppeared).TotalMilliseconds.ToString(CultureInfo.InvariantCulture));
        if (Tells("bowler_release")) row.bowler_ball_release_time = now;
        if (Tells("direction_set")) row.direction_set = 1;
        if (Tells("success") && !Tells("release"))
            (row.cross_hair_successful_overlap, row.cross_hair_successful_overlap_time) = power >= ReachedPower ? (1, now) : (-1, "-1");
        if (Tells("success") || Tells("failed")) (row.tutorial_shot_status, row.scope_of_step_power) = ((int)output, (int)power);
        if (Tells("complete")) earlyReleases = 0;
        if (!Tells("failed")) return;
        (row.cross_hair_successful_overlap, row.param6) = (-1, earlyReleases.ToString(CultureInfo.InvariantCulture));
        tries[Lesson]++;
    });
}
