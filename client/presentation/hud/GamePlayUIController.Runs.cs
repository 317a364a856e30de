using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

// The runs of a ball pop up and fly into the score.
public partial class GamePlayUIController
{
    private const float Grow = 0.2f, Stay = 0.25f, Fly = 0.35f, BelowScore = 48, AboveWords = 320;

    private Label? movingRuns;
    private int shownRuns;

    public void StartMovingScorePanel(float delay)
    {
        var runs = sceneManager.mScoreManager.currentBallTotalRun;
        movingRuns?.Destroy();
        movingRuns = null;
        // The score, a banner, or the card of the innings may say it already.
        if (sceneManager.IsTutorial || runs < 1 || sceneManager.Innings.IsOver && !sceneManager.Fixture.mFirstInningOver
            || shownRuns == sceneManager.mScoreManager.totalScore || hudDisplayScore.GetCurrentScoreAnimationType() is ScoreAnimationType.MultipleRuns
            or ScoreAnimationType.BoosterRuns or ScoreAnimationType.AbilityRuns)
        {
            ShowTotal();
            return;
        }
        // The sum takes the place of what a wall has promised.
        if (hudDisplayScore.GetCurrentScoreAnimationType() == ScoreAnimationType.SingleleRunsPossetive) hudDisplayScore.ResetHud();
        var label = movingRuns = new Label(Sheet, InWords(runs), Style.Hero, Colour.Sun)
        {
            Place = Place.Centre(0, -90), Outline = 8, Drop = 6, Scale = 0, Name = "runs of the ball",
        };
        // Who has just run may be looked in the face, and what is said of the ball be read: on their way up they would pass over it.
        label.At = new Vector2(0, inGameFeedBackPanel.IsActive ? AboveWords
            : new FreeView(sceneManager).HeightFor(new Vector2(label.Width, label.Height) * 1.5f, label.At.Y));
        // Also when a question holds the match meanwhile: they don't hang there behind it.
        label.ScaleTo(1.5f, Grow).With(Eases.BackOut).After(delay).InRealTime();
        label.SlideTo(new Vector2(0, Game.Service<Canvases>().Units.Y / 2 - BelowScore), Fly).With(Eases.SineIn).After(delay + Grow + Stay).InRealTime();
        label.ScaleTo(0.5f, Fly).After(delay + Grow + Stay).InRealTime().Then(() =>
        {
            label.Destroy();
            movingRuns = null;
            ShowTotal();
        });
    }

    /// <summary>Somebody is asked something, and time stands still: what was on its way to the score is there.</summary>
    public void SettleRuns()
    {
        if (movingRuns == null) return;
        movingRuns.Destroy();
        movingRuns = null;
        ShowTotal();
    }

    /// <summary>One reads what they are made of: the stroke, the runs between the wickets, what a zone has added, and what an ability has.</summary>
    private string InWords(int runs)
    {
        var (score, usual) = (sceneManager.mScoreManager, new BallWorth());
        var (result, behind) = (score.currentBallResult, score.resurveInCaseOfNoBall);
        var (made, ran, added) = (usual.Declared(result, behind, score.mIsRunoutAtNoBall),
            usual.Ran(result, behind, sceneManager.Runs.totalCountThroughRunning, sceneManager.IsOutdoor), score.mBonusZoneScore);
        int[] parts = [made, ran, added, runs - made - ran - added];
        return parts.Any(static part => part < 0) || parts.Count(static part => part > 0) == 1 ? $"+ {runs}"
            : string.Join(" + ", parts.Where(static part => part > 0));
    }

    /// <summary>The film of a decision takes its time: the score does not wait for its end.</summary>
    public void ShowTotal()
    {
        (shownRuns, var wickets, var balls, _) = sceneManager.mScoreManager.OnBoards;
        sceneManager.HudDisplayUpdate.SetCurrentBattingTeamScore(shownRuns, wickets);
        hudDisplayScore.SetCurrentOvers(balls);
        if (sceneManager.Fixture.mFirstInningOver) hudDisplayScore.DisplayTarget();
    }
}
