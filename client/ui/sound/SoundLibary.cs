/*
 * Names the sounds in five enums, which pair off by name with the five categories of
 * SFXAudioSourceType, and finds the ability sound that belongs to a legend, a bat or a taunt.
 * OfAbility and OfBat build a member's name from text and let Find look it up, so they give null
 * where no such member exists. OfTaunt compares the film's exact name instead and always has an
 * answer, since an unknown film gets the Kaboom sound. Member names are therefore data as well as
 * code: some are reached only through text, where the compiler sees no use of them.
 */
namespace Quorvale;

/// <summary>
/// Every sound of the game. The clip of a member is the asset "Sound_" and its name, so names stay as they are, misspellings included.
/// Several legends have sounds of their own under their <c>CharacterId</c> name.
/// </summary>
public static class SoundLibary
{
    /// <summary>The category of a sound, each with one source of its own.</summary>
    public enum SFXAudioSourceType { eGamePlayPhysicsSounds, eCrowdChearupSounds, eUIInteractionSounds, eAbilitySounds, eCommentarySounds }

    /// <summary>
    /// A member's name is also the key under which SoundData.Of looks for a row in the table
    /// "sounds". Renaming a member parts it from its row without any error: the lookup then returns
    /// the plain defaults, with volume 1, pitch 1 and the whole clip from its start.
    /// </summary>
    public enum GamePlayPhysicsSounds
    {
        BatBallHit, EdgeHitSound, HighForceBatHitSound, BatTapIdle, ShotHighPower, ShotMediumPower, ShotLowPower, ShotEdge, Fireworks4,
        Fireworks6, DroneSfx4, DroneSfx6, FireWorksWinScreen, StumpHitSound, BallHitOnScoreZone, DiveOnPitch, BatsmanFootstepForward,
        BatsmanFootstepSide, StumpingAndCelebration, SlingshotRelease, QuicksandRelease, TrishotRelease, DroneSfxNoBall,
        DroneSfxWideBall, DroneSfxWickets, BowlerReleaseBallMale, BowlerReleaseBallFemale, CoinToss,
    }

    public enum CrowdChearupSounds
    {
        /// <summary>
        /// The first of a family may carry no number: CrowdNormal is followed by CrowdNormal1, but
        /// CrowdBoundary by CrowdBoundary2. A name can't be had by counting up from 1.
        /// </summary>
        CrowdBoundary, CrowdNormal, CrowdOo, CrowdCheerVictory, CrowdNormal1, CrowdTutorialIntro, CrowdVictoryCutscene_Run,
        CrowdVictoryCutscene_Selfie, CrowdVictoryCutscene_Vehicle, CrowdBoundary2,
    }

    public enum UIInteractionSounds
    {
        /// <summary>
        /// ClickSounds plays AcceptButtonClick for enabled buttons and touched pictures, and
        /// PopupClose for the key button whose sign is "x". A change to either clip is heard on
        /// many screens at once.
        /// </summary>
        AcceptButtonClick, CancelButtonClick, AbilityActivationSfx, CurrencyAddOnTophud, PopupOpen, PopupClose, PossetiveUIFeedBack,
        ObejctiveCompleteUIFeedBack, Selection, CardSwap, ChestOpenAce, ChestOpenBasic, ChestOpenSuper, BatsmanBowlerSelection,
        /// <summary>
        /// CustomRoomClick reaches further than its name: ClickSounds gives it to whatever answers
        /// a click without being a button or a touched picture.
        /// </summary>
        TutorialCompleteSfx, CheckMarkOnLevelUpdated, CommonCharacterUnlock, RareCharacterUnlock, EpicCharacterUnlock, CustomRoomClick,
        CustomRoomOnPlayerJoined, CustomRoomUnlocked, RewardClaim, DailyRewardClaim, BackButtonClick, LegendRises, Dressed, SlingPull, SlingGood,
        SlingTrick, SlingFault, TimeToHit, SweetSpot,
    }

    /// <summary>
    /// Three kinds of names are mixed here. Those of a legend and "AbilitySfx" are found by
    /// OfAbility, those of a bat's look and "_Sfx" by OfBat, and both only as text, so a renamed
    /// member falls silent instead of stopping the build. The taunts that OfTaunt returns are
    /// written out in code, where the compiler would notice.
    /// </summary>
    public enum AbilitySounds
    {
        SlingshotAbilitySfx, AbilityLess, AbilityMore, DorezAbilitySfx, QuicksandAbilitySfx, RevavAbilitySfx, BattingTauntFakeShot,
        /// <summary>
        /// DezAdAbilityAbilitySfx has "Ability" twice, so the usual pattern, which gives
        /// DezADAbilitySfx, misses it even with case ignored. OfAbility names it outright for that
        /// reason.
        /// </summary>
        BowlingTauntSalty, DezAdAbilityAbilitySfx, PepperAbilitySfx, LoftyNaughtAbilitySfx, BattingTauntAutograph, BattingTauntDance,
        BattingTauntLanding, BattingTauntSamurai, BattingTauntDustOff, BowlingTauntKaboom, CometAbilitySfx, FrioAbilitySfx,
        TrishotAbilitySfx, HailstormAbilitySfx, ZezoAbilitySfx, WhirligigAbilitySfx, EchoAbilitySfx, EmberAbilitySfx,
        MysterioAbilitySfx, BowlingTauntCutThroat, BowlingTauntSalute, SkylineAbilitySfx, BoltAbilitySfx, BoxyAbilitySfx,
        ButterFingerAbilitySfx, ConemasterAbilitySfx, DualPitchAbilitySfx, ForesightAbilitySfx, GunnerAbilitySfx, HardyShortAbilitySfx,
        HerculesAbilitySfx, SparksAbilitySfx, LionheartAbilitySfx, PerfectoAbilitySfx, WillowAbilitySfx, RunMoreAbilitySfx,
        /// <summary>
        /// The bats begin here. OfBat adds only "_Sfx", so the look "gear_bat_ice" leads to
        /// gear_bat_ice_Sfx; a look without a member of its own gives null.
        /// </summary>
        TraumanAbilitySfx, TriplicateAbilitySfx, BarricadeAbilitySfx, gear_bat_confetti_Sfx, gear_bat_golden_Sfx, gear_bat_ice_Sfx,
        gear_bat_lightsaber_Sfx, gear_bat_magma_Sfx, gear_bat_toxic_Sfx, EmojiPepperSfx, EmojiDorezSfx, EmojiSmileyAngrySfx,
        /// <summary>
        /// EmojiSmileySmile is the one emoji here without "Sfx" at its end, so a name built by that
        /// pattern would miss it.
        /// </summary>
        EmojiSmileyFrustratedSfx, EmojiSmileyHiFriendlySfx, EmojiSmileyLoveSfx, EmojiSmileyNervousSfx, EmojiSmileySmile,
        EmojiSmileyThumbsupSfx, RiruAbilitySfx, MistralAbilitySfx,
    }

    /// <summary>
    /// Values follow from the order, beginning at 0 with the welcome. A member put in the middle
    /// moves the value of all that come after it, up to the alias at the end, which takes its value
    /// from another member.
    /// </summary>
    public enum CommentarySounds
    {
        Commentary_Welcome_Quorvale, Commentary_StadiumIntro_Indoor_Dubai, Commentary_StadiumIntro_Indoor_Egypt,
        Commentary_StadiumIntro_Indoor_Kolkata, Commentary_StadiumIntro_Indoor_USA, Commentary_StadiumIntro_Outdoor_Jamaica,
        Commentary_StadiumIntro_Outdoor_Mumbai, Commentary_StadiumIntro_Outdoor_Sharjah, Commentary_StadiumIntro_Outdoor_SouthAfrica,
        Commentary_StadiumIntro_1, Commentary_StadiumIntro_2, Commentary_StadiumIntro_3, Commentary_TeamIntro_1,
        Commentary_TeamIntro_2, Commentary_BallMiss_1, Commentary_BallMiss_2, Commentary_BallMiss_3, Commentary_NoBall_1,
        Commentary_NoBall_2, Commentary_NoBall_3, Commentary_BowledOut_1, Commentary_BowledOut_2, Commentary_BowledOut_3,
        Commentary_RunOut_1, Commentary_RunOut_2, Commentary_CatchOut, Commentary_Four_1, Commentary_Four_2, Commentary_Four_3,
        Commentary_Four_4, Commentary_Six_1, Commentary_Six_2, Commentary_Six_3, Commentary_Six_4, Commentary_Six_5, Commentary_Six_6,
        Commentary_Six_7, Commentary_MatchLose_1, Commentary_MatchLose_2, Commentary_MatchWin_1, Commentary_MatchWin_2,
        Commentary_SignatureShot, Commentary_Ability_Barricade, Commentary_Ability_Frio, Commentary_Ability_Pepper,
        /// <summary>
        /// QuickSand has a capital S here, but the ability sound is QuicksandAbilitySfx. One text
        /// serves for both only where case is ignored, as Find does.
        /// </summary>
        Commentary_Ability_Revav, Commentary_Ability_LoftyNaught, Commentary_Ability_QuickSand, Commentary_Ability_Dorez,
        Commentary_Ability_Comet, Commentary_Ability_Slingshot, Commentary_Ability_DezAD, Commentary_Ability_Trishot,
        Commentary_Ability_Hailstorm, Commentary_BattingTeamEntry_1, Commentary_BattingTeamEntry_2, Commentary_BowlingTeamEntry_1,
        Commentary_BowlingTeamEntry_2, Commentary_OverEnd_1, Commentary_WideBall_1, Commentary_WideBall_2, Commentary_WideBall_3,
        Commentary_Ability_Whirligig, Commentary_Ability_Echo, Commentary_Ability_Zezo, Commentary_Ability_Ember,
        Commentary_Ability_Mysterio, Commentary_Ability_Skyline, Commentary_StadiumIntro_Outdoor_Syndey,
        Commentary_StadiumIntro_Indoor_Wellington, Commentary_BattingConsumable_ScoreZone, Commentary_BattingConsumable_PowerPlay,
        Commentary_BowlingConsumable_FoggyField, Commentary_BowlingConsumable_GreenMeter, Commentary_BadThrow01, Commentary_BadThrow02,
        Commentary_BadThrow03, Commentary_Boundary01, Commentary_Boundary02, Commentary_Boundary03, Commentary_Boundary04,
        Commentary_CloseRuns01, Commentary_CloseRuns02, Commentary_DirectHitCloseCalls01, Commentary_DirectHitCloseCalls02,
        Commentary_DirectHitOut01, Commentary_DirectHitOut02, Commentary_DivingCatch01, Commentary_DivingCatch02,
        Commentary_DivingCatch03, Commentary_DivingCatch04, Commentary_Misfield01, Commentary_Misfield02, Commentary_Misfield03,
        Commentary_Misfield04, Commentary_Stumping01, Commentary_Stumping02, Commentary_CatchDrop01, Commentary_CatchDrop02,
        Commentary_CatchDrop03, Commentary_CatchOnNoBall01, Commentary_CatchOnNoBall02, Commentary_CatchOnFreehit01,
        Commentary_CatchOnFreehit02, Commentary_MaxPowerShot, Commentary_OverlapScope, Commentary_PerfectTiming, Commentary_SlowBall,
        /// <summary>
        /// Commantary_AimCentre begins unlike its neighbours, so a search or filter for
        /// "Commentary_" passes over it.
        /// </summary>
        Commentary_EarlyRelease, Commantary_AimCentre, Commentary_LateRelease, Commentary_PlaceTheBallInGap,
        Commentary_BattingTutorialEnd, Commentary_TutorialEnd, Commentary_TutorialAbility, Commentary_RedBallIntroduce,
        Commentary_Striker_Conemaster_1, Commentary_Striker_Conemaster_2, Commentary_Striker_Pepper_1, Commentary_Striker_Pepper_2,
        /// <summary>
        /// The number of lines differs from striker to striker: Hercules has one, DezAD two and
        /// Dorez three. Whoever picks one by number must know how many there are.
        /// </summary>
        Commentary_Striker_Hercules_1, Commentary_Striker_DezAD_1, Commentary_Striker_DezAD_2, Commentary_Striker_Dorez_1,
        Commentary_Striker_Dorez_2, Commentary_Striker_Dorez_3, Commentary_Striker_Perfecto_1, Commentary_Striker_Perfecto_2,
        Commentary_Striker_Revav_1, Commentary_Striker_Revav_2, Commentary_Striker_Zezo_1, Commentary_Striker_Zezo_2,
        Commentary_Striker_Echo_1, Commentary_Striker_Echo_2, Commentary_Striker_Ember_1, Commentary_Striker_Ember_2,
        Commentary_Striker_Ember_3, Commentary_Striker_Frio_1, Commentary_Striker_Frio_2, Commentary_Striker_Lionheart_1,
        Commentary_Striker_Lionheart_2, Commentary_Striker_RunMore_1, Commentary_Striker_RunMore_2, Commentary_Striker_RunMore_3,
        Commentary_Striker_Bolt_1, Commentary_Striker_Bolt_2, Commentary_Striker_Bolt_3, Commentary_Striker_Gunner_1,
        Commentary_Striker_Gunner_2, Commentary_Striker_Gunner_3, Commentary_BowlerReady_1, Commentary_BowlerReady_2,
        Commentary_BowlerReady_3, Commentary_BowlerReady_4, Commentary_BowlerReady_5, Commentary_BowlerReady_6,
        /// <summary>
        /// Families are not always kept together. Misfield04 has the value 94 and Misfield05 has
        /// 159, while 95 is Stumping01, so adding to the value of a first line can end in another
        /// family.
        /// </summary>
        Commentary_BowledOutOnFastBall, Commentary_BallHighInTheAir_1, Commentary_BallHighInTheAir_2, Commentary_Misfield05,
        Commentary_HitScoreZone_3Run_1, Commentary_HitScoreZone_3Run_2, Commentary_Six_OnFirstBall, Commentary_Ability_Bolt,
        Commentary_Ability_Boxy, Commentary_Ability_ButterFinger, Commentary_Ability_Conemaster, Commentary_Ability_DualPitch,
        Commentary_Ability_Foresight, Commentary_Ability_Gunner, Commentary_Ability_HardyShort, Commentary_Ability_Hercules,
        Commentary_Ability_Sparks, Commentary_Ability_Lionheart, Commentary_Ability_Perfecto, Commentary_Ability_Willow,
        Commentary_Ability_RunMore, Commentary_Ability_Trauman, Commentary_Ability_Triplicate, Commentary_TutorialPressInsideBox,
        Commentary_IndoorScoreZoneIntro1, Commentary_IndoorScoreZoneIntro2, Commentary_RunNeededLastBall_2,
        /// <summary>
        /// The numbers of this family are 2, 3, 4 and 6; a name built with 1 or 5 matches no
        /// member.
        /// </summary>
        Commentary_RunNeededLastBall_3, Commentary_RunNeededLastBall_4, Commentary_RunNeededLastBall_6, Commentary_HitScoreZone_4Run_1,
        Commentary_HitScoreZone_4Run_2, Commentary_HitScoreZone_6Run_1, Commentary_InningBreak_1, Commentary_InningBreak_2,
        Commentary_InningBreak_3, Commentary_InningBreak_4, Commentary_BallHighInTheAir_3, Commentary_BallHighInTheAir_4,
        Commentary_LastBallOfFirstInning_Battingv1, Commentary_LastBallOfFirstInning_Battingv2,
        Commentary_LastBallOfFirstInning_Bowlingv1, Commentary_CatchButOutOfBoundary, Commentary_VariationBallMiss_Common1,
        Commentary_VariationBallMiss_Common2, Commentary_VariationBallMiss_Flipper, Commentary_VariationBallMiss_Slider,
        Commentary_VariationBallMiss_LateSwing1, Commentary_VariationBallMiss_LateSwing2, Commentary_VariationBallMiss_TopSpin,
        Commentary_VariationBallMiss_ArmBall, Commentary_Four_AndWin, Commentary_Six_AndWin, Commentary_Six_Bolt,
        /// <summary>
        /// Only some legends have a six of their own, Lionheart's standing further down; the
        /// numbered Commentary_Six lines belong to no legend.
        /// </summary>
        Commentary_Six_Conemaster, Commentary_Six_Pepper, Commentary_Six_Gunner, Commentary_Six_Echo, Commentary_Six_Ember,
        Commentary_Six_Revav, Commentary_Six_RunMore, Commentary_Six_Skyline, Commentary_SingleRun_1, Commentary_SingleRun_2,
        Commentary_SingleRun_3, Commentary_FirstWicket_1, Commentary_FirstWicket_2, Commentary_SecondWicket_1,
        Commentary_SecondWicket_2, Commentary_ThirdWicket_1, Commentary_ThirdWicket_2, Commentary_StadiumIntro_Outdoor_Singapore,
        Commentary_StadiumIntro_Indoor_HongKong, Commentary_StadiumIntro_Outdoor_Islamabad, Commentary_StadiumIntro_Indoor_SriLanka,
        Commentary_Six_Lionheart, Commentary_Ability_Riru, Commentary_Tutorial_DragControl, Commentary_Tutorial_ReleaseToPlayShot,
        Commentary_Tutorial_ScopeNotActivated, Commentary_Tutorial_HoldControl, Commentary_Tutorial_MoveScopeForFullPower,
        Commentary_Tutorial_ReleaseToPlayShotInTutorial, Commentary_Tutorial_DragControlOnRedDot,
        Commentary_Tutorial_HoldControl_Short, Commentary_Two_OverMatch_V1, Commentary_Two_OverMatch_V2, Commentary_Ability_Mistral,
        Commentary_BallHighInTheAir_5, Commentary_BallHighInTheAir_6, Commentary_EventMode_FirstMatch,
        Commentary_EventMode_SecondMatch, Commentary_EventMode_ThirdMatch,
        /// <summary>
        /// A second name for the same value, 61, so both compare equal and can't be told apart
        /// afterwards; turning the value into text may give either name. It has to stay last: a
        /// member after it without a number of its own would count on from 61 and get 62, which is
        /// already Commentary_Ability_Whirligig. New members go above it.
        /// </summary>
        Commentary_WideBall_4 = Commentary_WideBall_3,
    }

    /// <summary>What one hears when this legend's ability is at work.</summary>
    public static AbilitySounds? OfAbility(CharacterId legend) =>
        legend == CharacterId.DezAD ? AbilitySounds.DezAdAbilityAbilitySfx : Find($"{legend}AbilitySfx");

    /// <summary>What a bat sounds like that isn't made of wood alone.</summary>
    public static AbilitySounds? OfBat(string look) => Find(look + "_Sfx");

    /// <summary>
    /// Ignores case, so a legend or look may be spelt with other capitals than the member. No match
    /// is an ordinary outcome and gives null, which leaves it to the caller to play something else
    /// or nothing. TryParse would also accept a bare number, even one that no member has; the
    /// endings that OfAbility and OfBat add keep such a text from getting here.
    /// </summary>
    private static AbilitySounds? Find(string name) => Enum.TryParse<AbilitySounds>(name, ignoreCase: true, out var sound) ? sound : null;

    /// <summary>What one hears of a taunt, by the name of its film.</summary>
    public static AbilitySounds OfTaunt(string film) => film switch
    {
        "TM_Taunt_DustOff" => AbilitySounds.BattingTauntDustOff,
        "TM_Taunt_Landing" or "TM_Taunt_Helicopter" => AbilitySounds.BattingTauntLanding,
        "TM_Taunt_AutoGraph" => AbilitySounds.BattingTauntAutograph,
        "TM_Taunt_FakeShot" => AbilitySounds.BattingTauntFakeShot,
        "TM_Taunt_Disco" => AbilitySounds.BattingTauntDance,
        "TM_Taunt_Samurai" => AbilitySounds.BattingTauntSamurai,
        "TM_Taunt_CutThroat" => AbilitySounds.BowlingTauntCutThroat,
        "TM_Taunt_Salty" => AbilitySounds.BowlingTauntSalty,
        "TM_Taunt_Salute" => AbilitySounds.BowlingTauntSalute,
        _ => AbilitySounds.BowlingTauntKaboom,
    };
}
