using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// What the stands and the band do around a ball: they sing while one waits, clap with the run-up, hold their breath when the ball is let
/// go, and answer what comes of it. Drums under the last over gain a voice with every ball.
/// </summary>
public sealed class StandsNoise : Component
{
    private const float SecondsToSong = 1.4f, ChanceOfSong = 0.45f, ChanceOfClaps = 0.35f, SecondsToSting = 0.35f;

    public PhysicsSceneManager Match { get; set; } = null!;

    private Chance Chance => field ??= Match.Chance.Beside(23);

    private SoundManager? Sounds => Match.Sounds;
    private bool IsLastOver => !Match.IsTutorial && Match.Fixture.mFirstInningOver
        && Match.Innings.OversDone >= Match.Fixture.mOverLimit - 1;

    protected override void OnCreated()
    {
        Match.GamePlayStateChanged += Follow;
        Match.GameStateChanged += Turn;
        Match.BatSwung += Swish;
        Match.BoundaryScored += Celebrate;
    }

    protected override void OnDestroyed()
    {
        Match.GamePlayStateChanged -= Follow;
        Match.GameStateChanged -= Turn;
        Match.BatSwung -= Swish;
        Match.BoundaryScored -= Celebrate;
    }

    private void Follow(GamePlayState left, GamePlayState entered)
    {
        if (Sounds is not { } sounds) return;
        switch (entered)
        {
            case GamePlayState.eBallLoopInitiate:
                sounds.HushStands(0.6f);
                if (IsLastOver) sounds.PlayMusic($"LastOver{Match.Innings.BallsOfThisOver + 1}",
                    isLoop: true);
                else if (Match.Innings.BallsOfThisOver == 0) sounds.PlayMusic("StingOver");
                else if (Chance.Float() < ChanceOfSong) this.After(SecondsToSong, Sing);
                break;
            case GamePlayState.eBowlerRunnerUp:
                // Whoever claps for every ball claps for none.
                if (IsLastOver || Match.Innings.BallsOfThisOver is 0 or Judge.BallsOfOver - 1 || Chance.Float() < ChanceOfClaps) sounds.LetStandsClap();
                else sounds.HushStands(0.8f);
                break;
            case GamePlayState.eBowlerThrowBall:
                sounds.HushStands(0.12f, holdsBreath: true);
                sounds.FadeMusic(0.25f);
                break;
            case GamePlayState.eBallInField:
                sounds.HushStands(0.3f);
                break;
            // Whoever rose for nothing sits down again.
            case GamePlayState.eFielderFieldBall or GamePlayState.eRelaxState:
                sounds.HushStands(1.4f);
                break;
        }
    }

    /// <summary>Where no crack follows, one hears how hard he has hit the air.</summary>
    private void Swish(bool willMeet) => Sounds?.PlayAt("BatSwish", Match.Striker.RootPosition, willMeet ? 1 : 2);

    private void Sing()
    {
        if (Match.mCurrentGamePlayState is < GamePlayState.eBowlerRunnerUp) Sounds?.LetStandsSing();
    }

    private void Celebrate(BallResult result) => Sounds?.PlayMusic(result == BallResult.eSix ? "StingSix" : "StingFour", delay: SecondsToSting);

    private void Turn(GameState left, GameState entered)
    {
        if (entered == GameState.eMatchFinish && Match.Fixture.HasWinner) Sounds?.PlayMusic(Match.Fixture.myteamWin ? "StingWin" : "StingLoss");
    }
}
