"""
Writes assets/data/sounds.json: which recordings stand behind each name that the game plays, how loud they are, and what the
ground's speaker says. His lines are shown as captions too, and the stands answer them.
"""
import json
import os
import re
import zlib

ROOT = os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "..", "assets")

# name: (recordings, volume, pitch spread)
FIELD = {
    "BatBallHit": ("bat-firm-a bat-firm-b bat-firm-c", 0.85, 0.04), "EdgeHitSound": ("bat-edge-a bat-edge-b", 0.8, 0.05),
    "HighForceBatHitSound": ("bat-hard-a bat-hard-b bat-hard-c", 1, 0.03), "BatTapIdle": ("bat-tap-a bat-tap-b", 0.3, 0.08),
    "ShotHighPower": ("bat-hard-a bat-hard-b bat-hard-c", 1, 0.03), "ShotMediumPower": ("bat-firm-a bat-firm-b bat-firm-c", 0.85, 0.04),
    "ShotLowPower": ("bat-soft-a bat-soft-b bat-soft-c", 0.65, 0.05), "ShotEdge": ("bat-edge-a bat-edge-b", 0.8, 0.05),
    "Fireworks4": ("fireworks-small", 0.7, 0.05), "Fireworks6": ("fireworks-big", 0.8, 0.05), "FireWorksWinScreen": ("fireworks-show", 0.75, 0),
    "DroneSfx4": ("drone-four", 0.5, 0), "DroneSfx6": ("drone-six", 0.55, 0), "DroneSfxNoBall": ("drone-warn", 0.5, 0),
    "DroneSfxWideBall": ("drone-warn", 0.5, 0), "DroneSfxWickets": ("drone-out", 0.55, 0), "StumpHitSound": ("stumps-a stumps-b", 1.5, 0.03),
    "StumpingAndCelebration": ("stumps-b stumps-a", 1.4, 0.03), "BallHitOnScoreZone": ("zone-hit", 0.9, 0.03), "DiveOnPitch": ("dive", 0.6, 0.06),
    "BatsmanFootstepForward": ("step-a step-b step-c", 0.35, 0.08), "BatsmanFootstepSide": ("step-b step-c step-a", 0.28, 0.08),
    "SlingshotRelease": ("release-sonic", 0.45, 0.06), "QuicksandRelease": ("release-sand", 0.45, 0.06), "TrishotRelease": ("release-triple", 0.45, 0.06),
    "BowlerReleaseBallMale": ("bowler-male", 0.5, 0.07), "BowlerReleaseBallFemale": ("bowler-female", 0.45, 0.07), "CoinToss": ("coin-toss", 0.8, 0),
    # Not asked for by the match itself, but there for whoever wants them: the ball on turf and in gloves, and the one that rolls over a cut.
    "BallBounce": ("bounce-a bounce-b", 0.5, 0.08), "BallInGloves": ("gloves-a gloves-b", 0.5, 0.06), "BallRolls": ("ball-rolls", 0.8, 0),
    "BallThrown": ("throw-a throw-b", 0.5, 0.06), "BatSwish": ("swish-a swish-b", 0.45, 0.08), "BoardHit": ("board-a board-b", 1.2, 0.05),
    "Footstep": ("step-a step-b step-c", 0.15, 0.1),
}

CROWD = {
    "CrowdNormal": ("crowd-murmur-a", 0.75), "CrowdNormal1": ("crowd-murmur-b", 0.75), "CrowdBoundary": ("crowd-four", 1.35), "CrowdBoundary2": ("crowd-six", 1.7),
    "CrowdOo": ("crowd-ooh", 1.1), "CrowdCheerVictory": ("crowd-victory", 1.2), "CrowdTutorialIntro": ("crowd-welcome", 0.7),
    "CrowdVictoryCutscene_Run": ("crowd-party-run", 1.2), "CrowdVictoryCutscene_Selfie": ("crowd-party-selfie", 1.15), "CrowdVictoryCutscene_Vehicle": ("crowd-party-ride", 1.2),
}

# What the stands do by themselves, beside the cheers that the match asks for.
STANDS = {"CrowdRise": ("crowd-rise", 0.8), "CrowdGroan": ("crowd-groan", 1.2), "CrowdRunUp": ("crowd-runup-a crowd-runup-b crowd-runup-c", 0.5), "CrowdSong": ("crowd-song-a crowd-song-b crowd-song-c", 0.42)}

# Music in a match: short calls, and drums under the last over that gain a voice with every ball.
MUSIC = {"StingOver": ("sting-over", 0.55), "StingFour": ("sting-four", 0.75), "StingSix": ("sting-six", 0.85), "StingWicket": ("sting-wicket", 0.8), "StingOut": ("sting-out", 0.7), "StingWin": ("sting-win", 0.9),
         "StingLoss": ("sting-loss", 0.7), **{f"LastOver{ball}": (f"last-over-{ball}", 0.5) for ball in range(1, 7)}}

# A kit that opens, and the cards that come out of it.
KITS = {**{f"KitKnock{i}": (f"kit-knock-{i}", 0.9) for i in range(1, 5)}, **{f"KitCard{i}": (f"kit-card-{i}", 0.75) for i in range(1, 9)}, "KitRoll": ("kit-roll", 0.7)}

INTERFACE = {
    "AcceptButtonClick": "Sound_AcceptButtonClick", "CancelButtonClick": "click-cancel", "BackButtonClick": "click-back", "CustomRoomClick": "click-soft",
    "AbilityActivationSfx": "ability-ready", "CurrencyAddOnTophud": "coins", "PopupOpen": "popup-open", "PopupClose": "popup-close", "PossetiveUIFeedBack": "good",
    "ObejctiveCompleteUIFeedBack": "objective-done", "Selection": "select", "CardSwap": "card-swap", "ChestOpenAce": "chest-ace", "ChestOpenBasic": "chest-basic",
    "ChestOpenSuper": "chest-super", "BatsmanBowlerSelection": "select-player", "TutorialCompleteSfx": "tutorial-done", "CheckMarkOnLevelUpdated": "check",
    "CommonCharacterUnlock": "unlock-common", "RareCharacterUnlock": "unlock-rare", "EpicCharacterUnlock": "unlock-epic", "CustomRoomOnPlayerJoined": "room-joined",
    "CustomRoomUnlocked": "room-open", "RewardClaim": "reward", "DailyRewardClaim": "reward-daily", "LegendRises": "level-up", "Dressed": "dressed",
    "SlingPull": "sling-pull", "SlingGood": "sling-good", "SlingTrick": "sling-trick", "SlingFault": "sling-fault", "TimeToHit": "time-to-hit", "SweetSpot": "sweet-spot",
}

# Legend: (the sound of the ability, what is called out when it is used).
POWERS = {
    "Revav": ("replay", "{} wants that ball again!"), "Dorez": ("double", "{} doubles whatever comes now!"), "Barricade": ("walls", "{} builds a wall out there!"),
    "Slingshot": ("sonic", "{} lights the afterburner!"), "Trishot": ("triple", "Three balls from {}! Which one is it?"), "DezAD": ("decoy", "{} has sent them the wrong way!"),
    "QuickSand": ("sand", "{} hides the spot. Where will it land?"), "Pepper": ("magnet", "{} calls the fielders closer!"), "ButterFinger": ("butter", "{} butters their fingers!"),
    "Comet": ("comet", "{} sends a comet down the pitch!"), "LoftyNaught": ("heavy", "{} keeps it on the ground. No lofted shots!"), "Frio": ("ice", "{} freezes the field!"),
    "Hailstorm": ("hail", "{} brings the hail. Wider and wider!"), "Whirligig": ("whirl", "{} puts a whirlpool into that ball!"), "Foresight": ("sight", "{} knows already where it goes!"),
    "Zezo": ("boom", "Cover your ears, {} is here!"), "Mysterio": ("riddle", "Is that the ball? Ask {}!"), "Echo": ("echo", "{} makes the stumps vanish!"),
    "Bolt": ("sprint", "{} puts on the fast shoes!"), "Boxy": ("nets", "{} puts up the nets!"), "Ember": ("fire", "{} sets the bat on fire!"),
    "Conemaster": ("cones", "Cones on the pitch: no yorkers for {}!"), "DualPitch": ("split", "{} splits the ball in two!"), "Skyline": ("hide", "{} draws a curtain over the field!"),
    "Gunner": ("gun", "{} goes for full power!"), "HardyShort": ("lock", "{} locks the runs!"), "Hercules": ("charge", "{} is charged to the brim!"),
    "Sparks": ("static", "{} fills the air with static!"), "Lionheart": ("roar", "{} roars, and the ground shakes!"), "Perfecto": ("perfect", "{} cannot miss this one!"),
    "Willow": ("roots", "{} lets roots grow round the batter's feet!"), "RunMore": ("bonus", "A bonus run for {}!"), "Trauman": ("boards", "{} puts up the big boards!"),
    "Triplicate": ("clones", "Three of {}? I see three!"), "Riru": ("spirit", "{} has called a spirit!"), "Mistral": ("haze", "Mist over the pitch. That is {}!"),
}

ABILITY_NAMES = {"DezAD": "DezAdAbilityAbilitySfx", "QuickSand": "QuicksandAbilitySfx"}

OTHER_POWERS = {
    "AbilityLess": "power-less", "AbilityMore": "power-more", "BattingTauntFakeShot": "taunt-cheeky", "BattingTauntAutograph": "taunt-sign", "BattingTauntDance": "taunt-dance",
    "BattingTauntLanding": "taunt-landing", "BattingTauntSamurai": "taunt-blade", "BattingTauntDustOff": "taunt-dust", "BowlingTauntSalty": "taunt-cheeky",
    "BowlingTauntKaboom": "taunt-kaboom", "BowlingTauntCutThroat": "taunt-cut", "BowlingTauntSalute": "taunt-salute", "gear_bat_confetti_Sfx": "gear-confetti",
    "gear_bat_golden_Sfx": "gear-gold", "gear_bat_ice_Sfx": "gear-ice", "gear_bat_lightsaber_Sfx": "gear-light", "gear_bat_magma_Sfx": "gear-magma",
    "gear_bat_toxic_Sfx": "gear-toxic", "EmojiPepperSfx": "emoji-legend", "EmojiDorezSfx": "emoji-legend", "EmojiSmileyAngrySfx": "emoji-angry",
    "EmojiSmileyFrustratedSfx": "emoji-sad", "EmojiSmileyHiFriendlySfx": "emoji-hi", "EmojiSmileyLoveSfx": "emoji-love", "EmojiSmileyNervousSfx": "emoji-nervous",
    "EmojiSmileySmile": "emoji-smile", "EmojiSmileyThumbsupSfx": "emoji-thumb",
}

# How the stands answer a line, and how loud.
ANSWERS = {
    "cheer": ("answer-cheer-a answer-cheer-b answer-cheer-c", 0.7), "ooh": ("answer-ooh-a answer-ooh-b", 0.6), "aah": ("answer-aah-a answer-aah-b", 0.6),
    "clap": ("answer-clap-a answer-clap-b", 0.55), "hush": ("answer-hush", 0.45), "drums": ("answer-drums", 0.65), "hey": ("answer-hey-a answer-hey-b", 0.6),
}

# Answer, name without its number, then the lines in order. A name with "*" is followed by its number at once, one with "!" stands alone.
LINES = """
cheer | Welcome_Quorvale! | Welcome to Quorvale!
clap | StadiumIntro_Indoor_Dubai! | Under the roof in Dubai: aim for the zones!
clap | StadiumIntro_Indoor_Egypt! | Lights on in Egypt. The arena is yours!
clap | StadiumIntro_Indoor_Kolkata! | Kolkata has come inside, and it is loud!
clap | StadiumIntro_Indoor_USA! | A full house in the United States tonight!
clap | StadiumIntro_Indoor_Wellington! | The wind stays outside in Wellington!
clap | StadiumIntro_Indoor_HongKong! | High above the harbour: Hong Kong!
clap | StadiumIntro_Indoor_SriLanka! | Drums and lights: this is Sri Lanka!
clap | StadiumIntro_Outdoor_Jamaica! | Sun, sea breeze and Jamaica on its feet!
clap | StadiumIntro_Outdoor_Mumbai! | Mumbai! Not an empty seat!
clap | StadiumIntro_Outdoor_Sharjah! | A warm evening in Sharjah!
clap | StadiumIntro_Outdoor_SouthAfrica! | A blue sky over South Africa!
clap | StadiumIntro_Outdoor_Syndey! | Good day from Sydney!
clap | StadiumIntro_Outdoor_Singapore! | Singapore shines tonight!
clap | StadiumIntro_Outdoor_Islamabad! | The hills, the green, the crowd: Islamabad!
clap | StadiumIntro_ | What a ground, what a day! | The gates are open and the stands are full! | You can smell the grass from here!
clap | TeamIntro_ | Here come the legends! | Two squads, one winner!
ooh | BallMiss_ | Past the bat! | Nothing but air! | So close to the edge!
ooh | NoBall_ | No-ball! | Over the line: no-ball! | That is a no-ball, and a free hit follows!
cheer | BowledOut_ | Bowled! | The stumps are gone! | Beaten, and the stumps are down!
cheer | RunOut_ | Run out! | Short of the crease!
cheer | CatchOut! | Caught!
cheer | Four_ | Four! | To the rope for four! | Nobody stops that one! | Four more!
cheer | Six_ | Six! | Into the crowd! | That is huge! | Out of the ground! | Mind your heads up there! | It is still going up! | Six, right from the middle!
aah | MatchLose_ | Not today. Heads up! | So near. Next time!
cheer | MatchWin_ | Victory! | What a win!
cheer | SignatureShot! | That is a signature shot!
clap | BattingTeamEntry_ | Here come the batters! | Pads on, bats ready!
clap | BowlingTeamEntry_ | The fielders spread out! | The bowlers want wickets!
clap | OverEnd_ | End of the over!
aah | WideBall_ | Wide! | Too far out: wide! | The bat could not reach that one! | That one was far outside!
hey | BattingConsumable_ScoreZone! | The score zones are worth more now!
hey | BattingConsumable_PowerPlay! | Power play!
hush | BowlingConsumable_FoggyField! | Fog rolls over the field!
hush | BowlingConsumable_GreenMeter! | More green for the bowler!
aah | BadThrow* | Where was that throw going? | Wide of the stumps! | Nobody is there!
clap | Boundary* | Saved by a hand! | What a stop! | Two runs saved! | Nothing gets past!
ooh | CloseRuns* | Just made it! | By the length of a bat!
ooh | DirectHitCloseCalls* | Direct hit, but just in time! | The stumps are down. Not out!
cheer | DirectHitOut* | Direct hit, and out! | Straight at the stumps. Gone!
cheer | DivingCatch* | What a catch! | Flying for that one! | One hand! | Out of thin air!
aah | Misfield* | Through the hands! | The fielder lets it through! | A gift to the batters! | Slippery fingers! | That one got away!
cheer | Stumping* | Stumped! | Quick hands behind the stumps!
aah | CatchDrop* | Dropped! | In and out of the hands! | That one will hurt for a while!
ooh | CatchOnNoBall* | Caught, but it was a no-ball! | Saved by the no-ball!
ooh | CatchOnFreehit* | Caught, but it is a free hit! | Saved by the free hit!
cheer | MaxPowerShot! | Full power!
hush | OverlapScope! | Bring the scope over the ball!
cheer | PerfectTiming! | Perfect timing!
hush | SlowBall! | A slow one. Wait for it!
hush | EarlyRelease! | Too early!
hush | LateRelease! | Too late!
hush | PlaceTheBallInGap! | Look for the gap!
clap | BattingTutorialEnd! | You can bat!
cheer | TutorialEnd! | You are ready for a match!
hey | TutorialAbility! | Now use your ability!
hush | RedBallIntroduce! | Watch out for the red ball!
hey | BowlerReady_ | The bowler is ready! | Here comes the run-up! | A new over begins! | Eyes on the ball! | What comes next? | Ready, steady!
cheer | BowledOutOnFastBall! | Much too fast!
ooh | BallHighInTheAir_ | High in the air! | Who is under it? | Up, up, up! | That has gone a long way up! | Can they get there? | It hangs in the sky!
clap | HitScoreZone_3Run_ | Three from the zone! | That board is worth three!
cheer | HitScoreZone_4Run_ | Four from the zone! | Right on the four!
cheer | HitScoreZone_6Run_ | The six zone! What an aim!
cheer | Six_OnFirstBall! | Six off the first ball!
hush | TutorialPressInsideBox! | Press inside the box!
hush | IndoorScoreZoneIntro* | The boards count: aim for the high ones! | Hit a zone and take its runs!
drums | RunNeededLastBall_2! | Two to win off the last ball!
drums | RunNeededLastBall_3! | Three to win off the last ball!
drums | RunNeededLastBall_4! | A four wins it!
drums | RunNeededLastBall_6! | Only a six will do!
clap | InningBreak_ | Innings break! | Change of sides! | Now it is your turn! | Can they chase that?
drums | LastBallOfFirstInning_Battingv* | Last ball. Make it count! | One more chance for runs!
drums | LastBallOfFirstInning_Bowlingv* | Last ball. Keep it tight!
ooh | CatchButOutOfBoundary! | Caught, but over the rope!
ooh | VariationBallMiss_Common* | What was that? | Nobody could read that one!
ooh | VariationBallMiss_Flipper! | That was the flipper!
ooh | VariationBallMiss_Slider! | It slid right on!
ooh | VariationBallMiss_LateSwing* | Late swing! | It moved at the last moment!
ooh | VariationBallMiss_TopSpin! | Top spin, over the bat!
ooh | VariationBallMiss_ArmBall! | The arm ball, straight on!
cheer | Four_AndWin! | Four, and the match!
cheer | Six_AndWin! | Six to win it!
clap | SingleRun_ | One run! | A quick single! | They take one!
cheer | FirstWicket_ | The first wicket! | The door is open!
cheer | SecondWicket_ | Two down! | Another one gone!
cheer | ThirdWicket_ | Three down! | That was the last of them!
hush | Tutorial_DragControl! | Drag to move the scope!
hush | Tutorial_ReleaseToPlayShot! | Let go to play the shot!
hush | Tutorial_ScopeNotActivated! | The scope was not ready!
hush | Tutorial_HoldControl! | Hold, and wait for the ball!
hush | Tutorial_MoveScopeForFullPower! | Move the scope for full power!
hush | Tutorial_ReleaseToPlayShotInTutorial! | Now let go!
hush | Tutorial_DragControlOnRedDot! | Drag it onto the red dot!
hush | Tutorial_HoldControl_Short! | Hold!
clap | Two_OverMatch_V* | Two overs each. No time to lose! | Twelve balls to glory!
drums | EventMode_FirstMatch! | The first match of three!
drums | EventMode_SecondMatch! | The second match. Keep going!
drums | EventMode_ThirdMatch! | The last one. All or nothing!
"""

# What is said to fill a pause. It never cuts anybody short, and isn't heard twice in a minute.
SMALL_TALK = ("BowlerReady_", "Striker_", "SingleRun_", "BattingTeamEntry_", "BowlingTeamEntry_", "BallHighInTheAir_", "SignatureShot")

STRIKERS = ["{} takes guard!", "All eyes on {}!", "The crowd has waited for {}!"]
SIX = "{} sends it into the stands!"


def entries():
    with open(os.path.join(ROOT, "data", "legends.json"), encoding="utf-8") as file:
        people = {legend["key"]: legend["name"] for legend in json.load(file)}
    for name, (files, volume, spread) in FIELD.items():
        yield name, entry(files, volume, spread)
    for name, (files, volume) in {**CROWD, **STANDS, **MUSIC, **KITS}.items():
        yield name, entry(files, volume)
    for name, files in INTERFACE.items():
        yield name, entry(files, 0.75 if "click" in files or "Click" in files else 0.8)
    for name, files in OTHER_POWERS.items():
        yield name, entry(files, 0.6)
    for key, (files, called) in POWERS.items():
        who = people.get(key, key)
        yield ABILITY_NAMES.get(key, key + "AbilitySfx"), entry("power-" + files, 0.7)
        yield f"Commentary_Ability_{key}", line("hey", called.format(who))
        for number, text in enumerate(STRIKERS, 1):
            yield f"Commentary_Striker_{key}_{number}", line("clap", text.format(who)) | {"isSmallTalk": True}
        yield f"Commentary_Six_{key}", line("cheer", SIX.format(who))
    yield "Commantary_AimCentre", line("hush", "Aim for the centre!")
    for row in LINES.strip().splitlines():
        answer, name, *texts = [part.strip() for part in row.split("|")]
        for number, text in enumerate(texts, 1):
            end = "" if name.endswith("!") else f"{number:02}" if name in TWO_DIGITS else str(number)
            yield "Commentary_" + name.rstrip("!*") + end, line(answer, text) | ({"isSmallTalk": True} if name.startswith(SMALL_TALK) else {})


TWO_DIGITS = {name + "*" for name in ("BadThrow", "Boundary", "CloseRuns", "DirectHitCloseCalls", "DirectHitOut", "DivingCatch", "Misfield", "Stumping",
                                      "CatchDrop", "CatchOnNoBall", "CatchOnFreehit")}


def entry(files, volume, spread=0):
    out = {"files": files.split(), "volume": volume}
    if spread:
        out["pitchSpread"] = spread
    return out


def line(answer, text):
    """The speaker says it, and the stands answer."""
    name = "-".join(re.findall("[a-z]+", text.lower())[:3])
    return entry(*ANSWERS[answer]) | {"voice": f"say-{name}-{zlib.crc32(text.encode()) % 4096:03x}", "mood": answer, "caption": text}


def make():
    table = {name: {key: value for key, value in values.items() if key != "mood"} for name, values in entries()}
    rows = [f"  {json.dumps(name)}: {json.dumps(values, ensure_ascii=False)}" for name, values in table.items()]
    with open(os.path.join(ROOT, "data", "sounds.json"), "w", encoding="utf-8") as file:
        file.write("// Written by art/sound/table.py. Volumes may be tried out here (F5 in the running game), but belong there.\n{\n" + ",\n".join(rows) + "\n}\n")
    missing = {name for values in table.values() for name in [*values["files"], *([values["voice"]] if "voice" in values else [])] if not os.path.exists(os.path.join(ROOT, "sounds", name + ".ogg"))}
    print(len(table), "names;", "missing recordings:", sorted(missing) or "none")


if __name__ == "__main__":
    make()
