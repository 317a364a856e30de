using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Scenes;

/// <summary>
/// The films of a match, one after another, with those who stand on the field; FILMS=TM_Drone_Six,TM_Match_Win_Fielding plays some of them,
/// GROUND=Indoor_Dubai somewhere else. BOARD=eNoBall lets the umpire and the boards tell of it, too.
/// With SAVE=FILE.png they are kept as a strip of pictures.
/// </summary>
public sealed class Cutscenes : TestScene
{
    private static readonly string[] Names = (Environment.GetEnvironmentVariable("FILMS")?.Split(','))
        ?? [.. Enum.GetNames<CutScenesInGame>().Skip(1), "TM_SA_Arjun", "TM_Taunt_Disco"];

    public override void Build()
    {
        var ground = Enum.Parse<StadiumName>(Environment.GetEnvironmentVariable("GROUND") ?? nameof(StadiumName.Outdoor_Jamaica));
        EnvironmentManager.Build(ground.ToString());
        var play = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam, Stadium: ground));
        play.Object.Add<Speedometer>().Run(PlayAll(play.Match));
    }

    private static IEnumerable<Wait> PlayAll(PhysicsSceneManager match)
    {
        yield return Wait.Seconds(1);
        if (Environment.GetEnvironmentVariable("SAVE") is { Length: > 0 } file)
        {
            Game.Service<Film>().Gap = 0.4;
            Game.Service<Film>().Begin(file);
        }
        // Some show the last stroke again: here nobody has played one.
        match.ShotSearch.mCurrentBattingShotData.mShotAnimId = ShotAnimId.e_Shot_ff_helicopter;
        match.ShotForce.mFinalVelocity = new System.Numerics.Vector3(9, 14, 20);
        for (var i = 0; ; i++)
        {
            var over = false;
            if (Environment.GetEnvironmentVariable("BOARD") is { Length: > 0 } board)
            {
                if (Enum.TryParse<BallResult>(board, out var result)) match.mScoreManager.currentBallResult = result;
                match.Billboards.ShowBillboard(board);
            }
            match.mTimelineManager.PlayCutScene(Names[i % Names.Length], default, hero: match.Striker, finish: () => over = true);
            yield return Wait.Until(() => over);
        }
    }
}
