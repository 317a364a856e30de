/*
 * Asks the tutorial controller directly, without windows or a player, whether it keeps out of
 * ordinary matches, when the bowling lesson is over, and which lessons a name or number from the
 * backend stands for. Each case runs in a headless game of its own, so what one sets in the
 * controller doesn't reach the next.
 */
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class TutorialTests : IDisposable
{
    private readonly Game game = HeadlessHost.Start();

    /// <summary>
    /// Looked up at each use, so it is the controller of the game that this test has started.
    /// </summary>
    private static TutorialV2Controller Tutorial => TutorialV2Controller.Instance;

    public void Dispose() => game.Dispose();

    [Fact]
    public void An_ordinary_match_is_left_alone()
    {
        Assert.False(Tutorial.IsOnlyAboutShot || Tutorial.IsBattingTutorialOn || Tutorial.IsBowlingTutorial);
        Assert.Equal((0.7f, 0.4f, 0.9f),
            (Tutorial.UpdateBallSwingForTutorial(0.7f), Tutorial.UpdateBallSpinForTutorial(0.4f), Tutorial.UpdatethirdBallSpeedForTutorial(0.9f)));
        Assert.False(Tutorial.tutorialV2_PhyscenemanegerEvents.TriggerOnPoniterDown(), "The tutorial takes a touch that nobody gave it.");
    }

    /// <summary>
    /// Variant 1 ends with the second ball and variant 0 with the third. A run out doesn't end the
    /// lesson, even on the last ball.
    /// </summary>
    [Theory]
    [InlineData(1, BowlingTutorialV2Steps.PlaySecondBall, BallResult.eBoldOut, true)]
    [InlineData(0, BowlingTutorialV2Steps.PlaySecondBall, BallResult.eBoldOut, false)]
    [InlineData(0, BowlingTutorialV2Steps.PlayThirdBall, BallResult.eCatchOut, true)]
    [InlineData(1, BowlingTutorialV2Steps.PlaySecondBall, BallResult.eRunOut, false)]
    public void The_bowling_lesson_ends_with_a_wicket_of_its_last_ball(int variant, BowlingTutorialV2Steps step, BallResult result, bool isOver)
    {
        (Tutorial.tutorialActive, Tutorial.CurrentTutorialType) = (true, TutorialType.BowlingTutorial);
        (Tutorial.TutorialStepType, Tutorial.currentBowlingTutorialSteps) = (variant, step);
        Assert.Equal(isOver, Tutorial.IsBowlingTutorialOver(result));
    }

    /// <summary>
    /// The names count the lessons from 1, the steps from 0: V3_2 with Video_1 gives 1 and a film.
    /// "0" gives step 0 with a film, and an unknown text such as tutl10001 gives step 1 without
    /// one.
    /// </summary>
    [Theory]
    [InlineData("TutorialV3_1_Video_0", 0, false)]
    [InlineData("TutorialV3_2_Video_1", 1, true)]
    [InlineData("0", 0, true)]
    [InlineData("4", 1, false)]
    [InlineData("", 1, false)]
    [InlineData("tutl10001", 1, false)]
    public void The_backend_chooses_the_lessons_by_name_or_number(string variant, int steps, bool hasFilm)
    {
        Tutorial.UpdateTutorial_Version(variant);
        Assert.Equal((steps, hasFilm), (Tutorial.TutorialStepType, Tutorial.VideoOn));
    }
}
