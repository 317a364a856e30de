"""Which clip stands behind each state that the game plays by name. bake.py writes it to assets/data/animations.json.

An entry is a clip's name, or (clip, options). What ends at the ball or begins there takes that moment from the clip."""


def until(clip):
    return clip, {"to": "BallCatch"}


def after(clip):
    return clip, {"from": "BallCatch"}


def once(clip, **more):
    return clip, {"loop": False, **more}


def left(clip):
    return clip, {"mirrored": True}


BATTERS = {
    "BattingEntryPoint": "BatRest", "IdealStriker": "BatRest", "BatTappingGround": "BatStance", "ReadyForShot": "BatReady", "ReadyForShot_CharSpecific": "BatReady",
    "StrikerMoveLeft": "BatStepLeft", "StrikerMoveRight": "BatStepRight", "ReturnToCrease": "BatStepBack", "Step_Forward_Front": "BatStepOut", "Step_backward_Front": "BatStepBack",
    "IdealStriker_v1_CharSpecific_Avg": "BatAdjust", "IdealStriker_v2_CharSpecific_Avg": "BatLoosen", "IdealStriker_v3_CharSpecific_Avg": "BatRest",
    "IdealNonStriker": "BatWait", "ReadyToRun": "BatBackUp", "AnticipateRunRoundTheWicket": "BatGo", "AnticipateRunRetreat": "BatGoBack", "AnticipateRunRetreatWithDownBat": "BatGoBack",
    "RunningBwWickets": "BatRun", "ReachInsideCrease": "BatGround", "ReadyForAnotherRun": "BatTurn", "CancleRunningBwWickets": "BatTurn", "DiveRunner": "BatDive", "DiveRunner_v2": "BatDiveLate",
    "NonStrikerDisappointed": "BatSad", "Batsman_LeaveBall_1": "BatLeave", "Batsman_LeaveBall_2": "BatSway", "Batsman_Bowled_Reaction_1": "BatBowled", "Batsman_Bowled_Reaction_2": "BatAngry",
}

STROKES = {
    # back foot
    "e_Shot_bf_defence": "BatBackDefence", "e_Shot_bf_squarecut": "BatCut", "e_Shot_bf_uppercut": "BatUpperCut", "e_Shot_bf_pull": "BatPull", "e_Shot_bf_latecut": "BatLateCut",
    "e_Shot_bf_hook_loft": "BatHook", "bf_straightdrive": "BatPunch", "e_Shot_bf_legglance": "BatGlance", "bf_grounded_hook": "BatPull", "bf_lofted_whac": "BatHook",
    "bf_mid_wicket_pull": "BatPull", "bf_natraj": "BatPullOneLeg", "bf_push_to_third_man": "BatLateCut", "bf_grounded_hook_Early": "BatPull", "bf_hoick": "BatHook", "bf_upper_slash": "BatUpperCut",
    "bf_punch_zone3": "BatPunchOff", "bf_punch_zone4": "BatPunch", "bf_Wristy_Flick": "BatGlance", "bf_pull_rotate": "BatPullOneLeg", "bf_punch_zone1": "BatPunchOff", "bf_punch_zone1_v2": "BatLateCut",
    # front foot
    "e_Shot_ff_defence": "BatDefence", "e_Shot_ff_flick_loft": "BatLoftLeg", "e_Shot_ff_flick_ground": "BatFlick", "e_Shot_ff_slogswip_loft": "BatSlogSweep", "e_Shot_ff_slogswip_ground": "BatSweep",
    "e_Shot_ff_helicopter": "BatLoft", "e_Shot_ff_strightdrive": "BatDrive", "e_Shot_ff_legglance": "BatFlick", "e_Shot_ff_paddlesweep": "BatSweep", "ff_squaredrive": "BatSquareDrive",
    "e_Shot_ff_glance": "BatFlick", "e_Shot_ff_cut": "BatCut", "ff_cover_drive": "BatCoverDrive", "ff_dab": "BatLateCut", "ff_leg_side_whip": "BatFlick", "ff_off_drive": "BatOffDrive",
    "ff_on_drive": "BatOnDrive", "ff_ramp": "BatScoop", "ff_reverse_ramp": "BatReverseSweep", "ff_reverse_sweep": "BatReverseSweep", "ff_scoop": "BatScoop", "ff_cover_drive_01": "BatLoftOff",
    "ff_Square_cut": "BatCut", "ff_Square_Drive_Away_from_body": "BatSquareDrive", "ff_Square_Drive_Closer_to_body": "BatCoverDrive",
    # single batters' own
    "Sign_bf_OneLegPull": "BatPullOneLeg", "Sign_bf_LeanRamp": "BatUpperCut", "Sign_bf_RampShot": "BatScoop", "Sign_bf_ReverseScoop": "BatReverseSweep", "Sign_bf_Slash": "BatCut",
    "Sign_bf_UnderLegsFlick": "BatGlance", "Sign_bf_WideSwing": "BatHook", "Sign_bf_WristyFlick": "BatGlance", "Sign_ff_OneLegPull": "BatPullOneLeg", "Sign_ff_SquareHoick": "BatSlogSweep",
    "Sign_ff_StraightDrive": "BatLoft", "Sign_ff_StraightPunch": "BatDrive", "Sign_ff_WideSlap": "BatSquareDrive", "Sign_ff_WideSwing": "BatLoftOff",
    # at the toes
    "yorker_deffensive": "BatDigOut", "yorker_offensive_legSide": "BatFlick", "yorker_offensive_middleStump": "BatDrive", "yorker_offensive_offside": "BatSquareDrive",
    "yorker_straightdrive_loft": "BatLoft", "yorker_digDown_1": "BatDigOut", "yorker_digDown_2": "BatDigOut",
}

FIELD = {
    "BowlingEntryPoint": "IdleBall", "Bowling_RunnerUp": "BowlTrishot", "IdleWithBall": "IdleBall", "IdleFielderStand": "Idle", "FielderReadyToField": "Ready", "FielderRunningInPlace": "Sprint",
    "SlowRunning": "Jog", "FielderRotateInPlace": "Turn", "FielderTrowball_1": "Throw", "Fielding_CommonThrow": ("Throw", {"from": 0.45}),
    "IdleFielder_Stretch": "Stretch", "IdleFielder_LookAround": "LookAround", "IdleFielder_ShakeLegs": "ShakeLegs",
    "GiveUpChase": ("Jog", {"speed": 1.28}), "GiveUpChaseWithAttempt": "GiveUp", "GiveUpChaseWithAttemptFromInPlace": "Slump", "GiveUpChaseWithAttemptDive": "DiveStop",
    "GiveUpHighJumpAtBoundary": ("CatchJump", {"to": 0.9}), "GiveUpChaseWithAttemptDiveHighHeight": "DiveStop", "GiveUpChaseWithAttemptDiveHighHeight_V2": "DiveStop", "GiveUpChaseWithAttemptDiveHighHeight_V3": ("CatchJump", {"to": 0.9}),
    "Fielding_Catch_Celebration_Common": "Celebrate", "Fielding_Catch_Celebration_Common_v2": "Hop", "Fielding_Catch_Celebration_Common_v3": "ClapHigh",
    # the keeper
    "WkAnticipateToKeep": "KeepCrouch", "WkIdleAwayFromStumps": "KeepReady", "WkMoveRight": "KeepStep", "WkMoveLeft": left("KeepStep"), "WkMoveAndCollectBall": "KeepTakeSide", "WkStandAndCollectBall": "KeepTakeLow",
    "WkRightSideDive": "KeepDive", "WkSolderHieghtCollectBall": "KeepTakeShoulder", "WkHeadHieghtCollectBall": "KeepTakeHead", "WkHighJumpCollectBall": "KeepTakeJump", "WkCollectAndHitStumps": "KeepBreak",
    "WkStumping": "Stump", "WkStumpingOneHand": "StumpOneHand", "WkAfterStumpingReaction": "Celebrate", "WkAfterStumpingReactionForNotOut1": "Shrug", "WkAfterStumpingReactionForNotOut2": "HandsOnHead",
    # what they make of it
    "Reaction_Negative_Disappointed": "Slump", "Reaction_Negative_Frustrated": "Furious", "Reaction_Negative_FrustratedWithHighKick": ("HighKick", {"to": 1.25}), "HighKick": ("HighKick", {"to": 1.25}), "Reaction_Positive_Clap": "Clap",
    "Reaction_Positive_ClapAndCelebrate": "ClapHigh", "Reaction_Positive_ClapNormal": ("Clap", {"speed": 0.85}), "Reaction_Positive_ClapAndDownHand": "Encourage", "Reaction_Negative_DisappointedCasual": "Shrug",
    "Reaction_Positive_WicketCelebrationBowler": "FistPump", "Reaction_Positive_Clap_V2": ("ClapHigh", {"speed": 0.9}), "Reaction_Positive_Clap_V3": "Encourage", "Reaction_Positive_OnMissBall_V1": "SoClose",
    "Reaction_Positive_OnMissBall_V2": "HandsOnHead", "Reaction_Positive_OnMissBall_V3": "Encourage", "Reaction_Negative_NotHappy": "Slump", "Reaction_Negative_Motivating": "Encourage",
    "Reaction_Negative_HandsOnKnee": "HandsOnKnees", "Reaction_Negative_HandsOnHead": "HandsOnHead", "Reaction_Negative_FielderCatchDrop": "HandsOnHead", "Reaction_Negative_FielderCatchDrop_v2": "HandsOnKnees",
    "Reaction_Negative_FielderCloseNotRunOut": "Slump", "Reaction_Negative_FielderCloseNotRunOut_v2": "HandsOnHead", "Reaction_Positive_FielderWicketCelebration": "Celebrate",
}

# A family's clip, and whether the fielder faces away from the wicket when he throws.
GROUND = {
    "Back_Ground_Low": ("PickUp", True), "Back_Ground_LowSlide": ("Slide", True), "Forward_Ground_Low": ("PickUp", False), "Forward_Ground_LowRight": ("PickUpRight", False),
    "Forward_Ground_LowV3": ("Barrier", False), "Forward_Ground_LowV4": ("PickUp", False), "Forward_Ground_LowV4:Back": ("PickUp", True), "Side_Ground_Low": ("PickUpRight", False),
    "Back_Ground_Boundarysave": ("PickUp", True), "Back_Ground_BoundarysaveDive": ("CatchDive", True), "Side_Ground_BoundarysaveDive": ("DiveStop", False), "Side_Ground_Dive": ("CatchDive", False),
    "Forward_Ground_Low_DiveThrow": ("CatchDive", False), "Back_Ground_BoundarysaveDive2": ("Slide", True), "Back_Ground_BoundarysaveDive3": ("CatchDive", True), "Side_BoundarysaveDive2": ("Slide", False),
    "Side_BoundarysaveDive3": ("CatchDive", False), "Back_Ground_BoundarysaveMidHeight": ("CatchChest", True), "Back_Ground_Boundarysave_High": ("CatchJump", True), "Back_Ground_Boundarysave_High_Mid": ("Catch", True),
}
CATCHES = {
    "Side_Catch_MiddleDive": ("DiveCatch", False), "Forward_Catch_LowDive": ("CatchDive", False), "Forward_Catch_Middle": ("CatchChest", False), "Forward_Catch_MiddleV2": ("CatchLow", False), "Forward_Catch_High": ("Catch", False),
    "Forward_Catch_LowDive:Back": ("CatchDive", True), "Forward_Catch_Middle:Back": ("CatchChest", False), "Back_Catch_HighDive": ("CatchBack", True), "Back_Catch_High_CloseToBoundary": ("Catch", False),
    "Back_Catch_High_Jump_Onehand": ("CatchJump", False), "Back_Catch_High_Jump_Onehand_V2": ("CatchBack", False), "Back_Catch_High_Jump_Onehand_V3": ("CatchJump", False), "Forward_Catch_LowDive_V2": ("CatchDive", False),
    "Back_Catch_HighWhileRunning": ("CatchBack", False), "Side_Catch_MiddleDive_V2": ("DiveCatchBoth", False), "Side_Catch_High": ("Catch", False), "Side_Catch_HighMid": ("CatchChest", False), "Side_Catch_Mid": ("CatchLow", False),
}
LYING = ("CatchDive", "DiveStop", "DiveCatch", "DiveCatchBoth", "Slide")           # he does not get up to fumble
HIGH = ("Catch", "CatchChest", "CatchJump", "CatchBack", "CatchLow")


def families():
    out = {}
    for name, (clip, away) in {**GROUND, **CATCHES}.items():
        family, _, back = name.partition(":")
        phases = {"Attempt": until(clip), "Miss": after(clip) if clip in LYING else "Drop" if clip in HIGH else "Fumble", "Success": after(clip), "Throw": "ThrowTurned" if away else "Throw", "Settle": once("HoldBall")}
        if name in CATCHES:
            phases["Celebration"] = after(clip)
        out.update({f"Fielding_{family}_{phase}{'_Back' if back else ''}": entry for phase, entry in phases.items()})
    for name, clip in (("Back_Catch_HighDive", "CatchBack"), ("Side_Catch_MiddleDive", "DiveCatch"), ("Back_Ground_BoundarysaveDive", "CatchDive"), ("Back_Ground_LowSlide", "Slide"), ("Side_Ground_BoundarysaveDive", "DiveStop"),
                       ("Forward_Catch_LowDive", "CatchDive"), ("Back_Catch_High_CloseToBoundary", "Catch"), ("Back_Catch_High_Jump_Onehand", "CatchJump"), ("Back_Catch_High_Jump_Onehand_V2", "CatchBack"),
                       ("Forward_Catch_LowDive_V2", "CatchDive"), ("Forward_Ground_Low_DiveThrow", "CatchDive"), ("Side_Catch_MiddleDive_V2", "DiveCatchBoth")):
        out[f"Fielding_{name}_Attempt_Preview"] = clip
    out["Fielding_Side_Dive_ForAcademyScreen"] = "DiveCatch"
    return out


# Some of these come with the name of a build behind them ("_Avg", "_Fat", "_Fem"): the star takes it.
SHOWN = {
    "HomeLobby_Batting": "BatShoulder", "HomeLobby_Bowling": "ShowBall", "HomeLobby_FoldHands": "FoldArms", "HomeLobby_HandsOnHip": "Proud", "HomeLobby_OnTreadMill": "Treadmill", "HomeLobby_PlayingGame": "Phone",
    "HomeLobby_PushUps": "PushUps", "CustomizationScreen_Breathing": "Idle", "CustomizationScreen_UpperBody": "Proud", "CustomizationScreen_LowerBody": "ShakeLegs",
    "TM_Taunt_DustOff*": "DustOff", "TM_Taunt_Landing*": "Landing", "TM_Taunt_AutoGraph*": "Autograph", "TM_Taunt_FakeShot*": "BatAir", "TM_Taunt_Disco*": "Disco", "TM_Taunt_Samurai*": "BatSword", "TM_Taunt_Helicopter*": "BatHelicopter",
    "TM_Taunt_CutThroat*": "WagFinger", "TM_Taunt_Salty*": "Sprinkle", "TM_Taunt_Salute*": "Salute", "TM_Taunt_Sledging*": "Talk", "TM_Taunt_Kaboom*": "Kaboom", "TM_Taunt_FunnyDance*": "Dance", "TM_Taunt_Moonwalk*": "Moonwalk",
    # Films after a ball: the batting side's, and what each bowler makes of his wicket.
    "TM_Drone_Four": "BatRaise", "TM_Drone_Six": "BatHelicopter", "TM_Wicket_Barricade": "WagFinger", "TM_Wicket_QuickSand": "Sprinkle", "TM_Wicket_Slingshot": "Snap", "TM_Wicket_Trishot": "Salute",
    "TM_Wicket_LoftyNaught": "Chin", "TM_Wicket_Hailstorm": "Kaboom", "TM_Wicket_Whirligig": "Dance", "TM_Wicket_Comet": "Archer", "TM_Wicket_Boxy": "HighKick", "TM_Wicket_DualPitch": "Disco",
    "TM_Wicket_HardyShort": "Hop", "TM_Wicket_Sparks": "Autograph", "TM_Wicket_Willow": "Greet", "TM_Wicket_Trauman": "FoldArms", "TM_Wicket_Triplicate": "Knees", "TM_Wicket_Mysterio": "Shush", "TM_Wicket_Riru": "SkyPoint", "TM_Wicket_Mistral": "OpenArms", "TM_Wicket_*": "FistPump",
    "VictoryCutscene01*": "Celebrate", "VictoryCutscene02*": "Hop", "VictoryCutscene03*": "FistPump", "VictoryCutscene04*": "AllGood", "VictoryCutscene05*": "Dance", "VictoryCutscene06*": "Clap", "VictoryCutscene07*": "Proud",
    "Intro_All_Good*": "AllGood", "Intro_Bat_in_hand*": "BatHand", "Intro_Bat_On_Shoulder*": "BatShoulder", "Intro_Fold_Hands_Idle*": "FoldArms", "Intro_Formal_Back_Hand*": "BehindBack", "Intro_Left_Hand_On_Hip*": left("OneHip"),
    "Intro_Namaste_Idle*": "Greet", "Intro_One_Hand_On_Chin*": "Chin", "Intro_Right_Hand_On_Hip*": "OneHip", "Intro_Showing_Ball_Idle*": "ShowBall", "Intro_Snap_Finger*": "Snap", "Intro_Stand_Straight_Still*": "BehindBack",
    "Intro_Team_Leader*": "FoldArms", "Intro_TeamB_07*": "Proud", "Intro_*": "Proud", "InfoScreenIdle_*": "Proud",
}

# How a legend stands where he is looked at closely.
CHARACTER = {
    "Revav": "BatHand", "Dorez": "BatShoulder", "Barricade": "FoldArms", "Slingshot": "Snap", "Trishot": "OneHip", "DezAD": "BatSpin", "QuickSand": "Proud", "Pepper": "BatHand", "ButterFinger": "BatShoulder", "Comet": "Snap",
    "LoftyNaught": "Chin", "Frio": "BatShoulder", "Hailstorm": "ShowBall", "Whirligig": "Greet", "Foresight": "BatHand", "Zezo": "BatShoulder", "Mysterio": "BehindBack", "Echo": "BatShoulder", "Bolt": "BatSpin", "Boxy": "FoldArms",
    "Ember": "BatShoulder", "Conemaster": "BatHand", "DualPitch": "ShowBall", "Skyline": "BatShoulder", "Gunner": "BatHand", "HardyShort": "Proud", "Hercules": "BatShoulder", "Sparks": "OneHip", "Lionheart": "BatSpin", "Perfecto": "BatHand",
    "Willow": "ShowBall", "RunMore": "BatHand", "Trauman": "FoldArms", "Triplicate": "ShowBall", "Riru": "Greet", "Mistral": "OneHip",
}

# What single batters do after a six, and after a four; all others as usual.
SIXES = {"Revav": "BatPoint", "Dorez": "BatSpin", "DezAD": "BatGuitar", "Pepper": "BatSword", "ButterFinger": "BatAir", "Frio": "BatChest", "Foresight": "BatEar", "Zezo": "BatBow", "Echo": "BatEar", "Bolt": "BatSword", "Ember": "BatRoar",
         "Conemaster": "BatGuitar", "Skyline": "BatPoint", "Gunner": "BatSword", "Hercules": "BatRoar", "Lionheart": "BatRoar", "Perfecto": "BatBow"}
FOURS = {"Revav": "BatChest", "DezAD": "BatSpin", "Pepper": "BatEar", "Frio": "BatPoint", "Foresight": "BatAir", "Zezo": "BatSpin", "Bolt": "BatPoint", "Conemaster": "BatAir", "Gunner": "BatEar", "Hercules": "BatChest", "RunMore": "BatPoint"}

# How batters wait for the ball; all others as usual.
STANCES = {"Dorez": "BatReadyOpen", "DezAD": "BatReadyLow", "Pepper": "BatReadyLow", "ButterFinger": "BatReadyHigh", "Frio": "BatReadyHigh", "Zezo": "BatReadyHigh", "Bolt": "BatReadyLow", "Ember": "BatReadyOpen",
           "Conemaster": "BatStance", "Skyline": "BatReadyHigh", "Gunner": "BatReadyOpen", "Hercules": "BatReadyHigh", "RunMore": "BatReadyLow"}


def table():
    return {"Batters": BATTERS, "Strokes": STROKES, "Bowlers, fielders and the keeper": FIELD, "Fielding: the attempt ends when the ball is in the hand, what follows begins there": families(), "Lobby, cutscenes, teasing": {**SHOWN, **{f"InfoScreenIdle_{k}": v for k, v in CHARACTER.items()}}}
