using Quorvale.Engine;
using Quorvale.Scenes;

namespace Quorvale.Tests;

/// <summary>The lessons with the bat, played through on the field.</summary>
public sealed class CourseTests : IDisposable
{
    private readonly Game game = HeadlessHost.Start();
    private readonly List<string> complaints = [];

    public CourseTests() => Log.Listener = (level, text) => { if (level != LogLevel.Info) complaints.Add(text); };

    public void Dispose()
    {
        Log.Listener = null;
        game.Dispose();
    }

    [Theory]
    [InlineData("0", 0)]
    [InlineData("1", 0)]
    [InlineData("2", 0)]
    [InlineData("swipe", 0)]
    [InlineData("0", 4)]
    [InlineData("1", 4)]
    [InlineData("2", 4)]
    [InlineData("swipe", 4)]
    public void Whoever_does_as_he_is_told_learns_to_bat(string course, int clumsiness)
    {
        var pupil = Begin(course, clumsiness);
        var learnt = game.AdvanceUntil(static () => PhysicsSceneManager.Instance!.IsBowling, 300);
        Assert.True(learnt, $"It never ends: {string.Join("\n", pupil.Heard.TakeLast(12))}\nstep {Game.All<BattingTutorialController>().FirstOrDefault()?.mCurrentBattingTutorialStep}, {PhysicsSceneManager.Instance!.mCurrentGamePlayState}, {string.Join("|", complaints)}");
        Assert.Empty(complaints);
        TestContext.Current.TestOutputHelper?.WriteLine($"{Time.Now} s\n{string.Join("\n", pupil.Heard)}");
    }

    private static Pupil Begin(string course, int clumsiness)
    {
        new FirstLesson { Course = course }.Build();
        var pupil = Game.Service<Pupil>();
        (pupil.IsListening, pupil.Clumsiness) = (true, clumsiness);
        return pupil;
    }
}
