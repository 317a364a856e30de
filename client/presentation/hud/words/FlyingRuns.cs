using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The runs of a ball pop up and fly into the score.</summary>
public sealed class FlyingRuns(GamePlayUIController hud) : MatchPart(hud.sceneManager)
{
    private const float Grow = 0.2f, Stay = 0.25f, Fly = 0.35f, BelowScore = 48, AboveWords = 320;

    private Label? movingRuns;
    private int shownRuns;

    public void StartMovingScorePanel(float delay)
    {
        var runs = mScoreManager.currentBallTotalRun;
        movingRuns?.Destroy();
        movingRuns = null;
        // The score, a banner, or the card of the innings may say it already.
        if (IsTutorial || runs < 1 || Innings.IsOver && !Fixture.mFirstInningOver
            || shownRuns == mScoreManager.totalScore || hud.hudDisplayScore.GetCurrentScoreAnimationType() is ScoreAnimationType.MultipleRuns
            or ScoreAnimationType.BoosterRuns or ScoreAnimationType.AbilityRuns)
        {
            ShowTotal();
            return;
        }
        // The sum takes the place of what a wall has promised.
        if (hud.hudDisplayScore.GetCurrentScoreAnimationType() == ScoreAnimationType.SingleleRunsPossetive) hud.hudDisplayScore.ResetHud();
        var label = movingRuns = new Label(hud.Sheet, InWords(runs), Style.Hero, Colour.Sun)
        {
            Place = Place.Centre(0, -90), Outline = 8, Drop = 6, Scale = 0, Name = "runs of the ball",
        };
        // Who has just run may be looked in the face, and what is said of the ball be read: on their way up they would pass over it.
        label.At = new Vector2(0, hud.inGameFeedBackPanel.IsActive ? AboveWords
            : new FreeView(Match).HeightFor(new Vector2(label.Width, label.Height) * 1.5f, label.At.Y));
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
        var (score, usual) = (mScoreManager, new BallWorth());
        var (result, behind) = (score.currentBallResult, score.resurveInCaseOfNoBall);
        var (made, ran, added) = (usual.Declared(result, behind, score.mIsRunoutAtNoBall),
            usual.Ran(result, behind, Runs.totalCountThroughRunning, IsOutdoor), score.mBonusZoneScore);
        int[] parts = [made, ran, added, runs - made - ran - added];
        return parts.Any(static part => part < 0) || parts.Count(static part => part > 0) == 1 ? $"+ {runs}"
            : string.Join(" + ", parts.Where(static part => part > 0));
    }

    /// <summary>The film of a decision takes its time: the score does not wait for its end.</summary>
    public void ShowTotal()
    {
        (shownRuns, var wickets, var balls, _) = mScoreManager.OnBoards;
        HudDisplayUpdate.SetCurrentBattingTeamScore(shownRuns, wickets);
        hud.hudDisplayScore.SetCurrentOvers(balls);
        if (Fixture.mFirstInningOver) hud.hudDisplayScore.DisplayTarget();
    }
}
