namespace Quorvale;

/// <summary>
/// The films that follow a ball. A film's script has its name, or that of its family, in assets/data/timelines.json.
/// </summary>
public enum CutScenesInGame
{
    eNone = 0,
    TM_Drone_Four = 14,
    TM_Drone_NoBall = 15,
    TM_Drone_CatchOut = 16,
    TM_Drone_BoldOut = 17,
    TM_Drone_LBWOut = 18,
    TM_Drone_RunOut = 19,
    TM_Drone_StumpingOut = 20,
    TM_Drone_Six = 21,
    TM_Drone_Wide = 22,
    TM_Match_Victory_Run = 150,
    TM_Wicket_Disappointment_Huddle = 153,
    TM_Drone_ReboundCatchOut = 162,
    TM_DroneVar_Bowler_Reaction_to_Six_02 = 163,
    TM_DroneVar_Bowler_Reaction_to_Six_03 = 164,
    TM_DroneVar_ChitChat = 165,
    TM_DroneVar_Tapping_Pitch = 166,
    TM_DroneVar_Tapping_Pitch_L = 167,
    TM_Batsman_Entry = 175,
    TM_Match_Win_Batsman = 176,
    TM_Match_Win_Fielding = 177,

    // What single bowlers do when they have taken a wicket.
    TM_Wicket_Barricade = 38,
    TM_Wicket_QuickSand = 39,
    TM_Wicket_Slingshot = 40,
    TM_Wicket_Trishot = 46,
    TM_Wicket_LoftyNaught = 118,
    TM_Wicket_Hailstorm = 119,
    TM_Wicket_Whirligig = 120,
    TM_Wicket_Comet = 121,
    TM_Wicket_Boxy = 168,
    TM_Wicket_DualPitch = 169,
    TM_Wicket_HardyShort = 170,
    TM_Wicket_Sparks = 171,
    TM_Wicket_Willow = 172,
    TM_Wicket_Trauman = 173,
    TM_Wicket_Triplicate = 174,
}
