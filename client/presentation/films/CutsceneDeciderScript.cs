using Quorvale.Engine;

namespace Quorvale;

/// <summary>Chooses the film that follows a ball. Its chance is its own: what is shown never changes what is played.</summary>
public sealed class CutsceneDeciderScript(Chance chance)
{
    // Both come before either comes again.
    private readonly List<CutScenesInGame> BowlerDisappointmentCutsceneList = [];
    private int noOfWicketsInOver;

    /// <summary>After a ball that we have bowled.</summary>
    /// <param name="bowlerDisappointmentException">The match is over with this ball: then the umpire's word counts, not the bowler's face.</param>
    public CutScenesInGame GetBowlerCutscene(BallResult ballResult, CatchResult catchResult, bool bowlerDisappointmentException)
    {
        CountWicket(ballResult);
        return ballResult switch
        {
            BallResult.eFour => bowlerDisappointmentException ? CutScenesInGame.TM_Drone_Four : BowlersFace(),
            BallResult.eSix => bowlerDisappointmentException ? CutScenesInGame.TM_Drone_Six : BowlersFace(),
            BallResult.eCatchOut => catchResult == CatchResult.eSuccessReboundCatch
                ? CutScenesInGame.TM_Drone_ReboundCatchOut : CutScenesInGame.TM_Drone_CatchOut,
            BallResult.eBoldOut => CutScenesInGame.TM_Drone_BoldOut,
            BallResult.eLBWOut => CutScenesInGame.TM_Drone_LBWOut,
            _ => Common(ballResult),
        };
    }

    /// <summary>After a ball that we have batted.</summary>
    public CutScenesInGame GetBatterCutscene(BallResult ballResult, bool isLefty)
    {
        CountWicket(ballResult);
        return ballResult switch
        {
            BallResult.eFour => GetDroneCutsceneForBatsman(CutScenesInGame.TM_Drone_Four, isLefty),
            BallResult.eSix => GetDroneCutsceneForBatsman(CutScenesInGame.TM_Drone_Six, isLefty),
            BallResult.eCatchOut or BallResult.eBoldOut or BallResult.eLBWOut => CutScenesInGame.TM_Wicket_Disappointment_Huddle,
            _ => Common(ballResult),
        };
    }

    /// <summary>What this bowler does when he has taken a wicket; nothing when he has no way of his own.</summary>
    public static CutScenesInGame GetBowlerCelebration(CharacterId bowler) =>
        Enum.TryParse<CutScenesInGame>($"TM_Wicket_{bowler}", out var own) ? own : CutScenesInGame.eNone;

    public void EndOfOver() => noOfWicketsInOver = 0;

    /// <summary>He has taken more than one in this over.</summary>
    public bool CanPlayBowlerSignatureCelebration() => noOfWicketsInOver > 1;

    private void CountWicket(BallResult result)
    {
        if (result.IsBowlerWicket()) noOfWicketsInOver++;
    }

    private static CutScenesInGame Common(BallResult result) => result switch
    {
        BallResult.eRunOut => CutScenesInGame.TM_Drone_RunOut,
        BallResult.eStumpedOut => CutScenesInGame.TM_Drone_StumpingOut,
        BallResult.eNoBall => CutScenesInGame.TM_Drone_NoBall,
        BallResult.eWideBall => CutScenesInGame.TM_Drone_Wide,
        _ => CutScenesInGame.eNone,
    };

    private CutScenesInGame BowlersFace()
    {
        if (BowlerDisappointmentCutsceneList.Count == 0)
            BowlerDisappointmentCutsceneList.AddRange([CutScenesInGame.TM_DroneVar_Bowler_Reaction_to_Six_02,
                CutScenesInGame.TM_DroneVar_Bowler_Reaction_to_Six_03]);
        var drawn = chance.Int(BowlerDisappointmentCutsceneList.Count);
        var film = BowlerDisappointmentCutsceneList[drawn];
        BowlerDisappointmentCutsceneList.RemoveAt(drawn);
        return film;
    }

    /// <summary>Seven of ten times the deed itself; else a word between the batters, or a look at the pitch.</summary>
    private CutScenesInGame GetDroneCutsceneForBatsman(CutScenesInGame film, bool isLefty) => chance.Int(10) switch
    {
        < 7 => film,
        _ when chance.Int(2) == 0 => CutScenesInGame.TM_DroneVar_ChitChat,
        _ => isLefty ? CutScenesInGame.TM_DroneVar_Tapping_Pitch_L : CutScenesInGame.TM_DroneVar_Tapping_Pitch,
    };
}
