using System.Numerics;
using Quorvale.Analytics;
using Quorvale.Engine;
using static Quorvale.BattingTutorialController;

namespace Quorvale;

/// <summary>A way through the steps, and the names of its lessons.</summary>
public sealed record CourseOutline(BattingTutorialStep Begins, string[] Lessons);

/// <summary>assets/data/batting-course.json: how somebody learns to bat who has never seen cricket.</summary>
/// <param name="Release">For who holds and lets go: the long course, the usual one, and the usual one with a lesson about aiming.</param>
/// <param name="RedDotInitialPos">Places of the red ball, from where the next ball comes.</param>
/// <param name="CrosshairInitialPos">Places of the scope, from the red ball.</param>
public sealed record BattingCourse(CourseOutline[] Release, CourseOutline Swipe, Vector2[] RedDotInitialPos,
    Vector2[] CrosshairInitialPos, CourseStep[] Steps) : ICheckedTable
{
    private Dictionary<BattingTutorialStep, CourseStep>? known;

    public static BattingCourse Instance => Tables.Get<BattingCourse>("batting-course");

    public CourseStep this[BattingTutorialStep step] => Known[step];

    private Dictionary<BattingTutorialStep, CourseStep> Known => known ??= Steps.ToDictionary(static each => each.Step);

    public string? Fault
    {
        get
        {
            if (Steps.GroupBy(static each => each.Step).FirstOrDefault(static same => same.Count() > 1) is { } twice)
                return $"steps: {twice.Key} is there twice.";
            foreach (var step in Steps)
                if (step.Next.Values.Where(next => !Known.ContainsKey(next)).Select(static next => (BattingTutorialStep?)next).FirstOrDefault() is { } missing)
                    return $"steps: {step.Step} leads to {missing}, which is missing.";
            return null;
        }
    }
}
