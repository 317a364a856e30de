"""
The people in the stands whom one sees from close by. "Fan1" to "Fan12" stand at their seats, the substitutes "Fan13" to "Fan22" before their benches and look along +z; "Left1" and "Right1" to "Right22" are their
arms, which point straight up and turn about the shoulders, with what they hold. "Seat" is the chair behind one of them, with the step on which he stands.
"""
import math

import numpy as np

from folk import Folk, turn
from solid import Solid

COLOURS = dict(FanBlue="1C63D8", FanSun="FFC21F", FanRed="D9342B", FanWhite="FFF6E4", FanGreen="2E9E5B", FanRose="E07A8E", FanJeans="27406E", FanSlate="66748C", FanSkinLight="F0B488", FanSkinFair="F7C7A2", FanSkinBrown="C08048",
               FanSkinDark="7E482A", FanHairDark="33231D", FanHairBrown="6E4426", FanHairFair="D9A441", FanHairRed="A8481E", FanHairGrey="B9B4AE", FanInk="1A1420", FanMouth="7A1B22", FanEye="FFFFFF", FanIris="5C3A1E", FanSeat="2F66C4",
               FanStep="C9B79E", FanGlow="9FD8FF")

# Where all of them have their shoulders: metres to each side, and up.
SHOULDER = np.array([0.160, 1.14, 0])

# figure, what is on his head, shirt, its trim, trousers, skin, hair, what he holds. Both sides have people of all colours.
FANS = [("hugo", "Cap", "FanBlue", "FanSun", "FanJeans", "FanSkinBrown", "FanHairDark", None), ("imani", "Hair", "FanBlue", "FanWhite", "FanJeans", "FanSkinDark", "FanHairDark", "scarf"),
        ("dion", "Hair", "FanSun", "FanBlue", "FanJeans", "FanSkinLight", "FanHairBrown", None), ("maya", "Hair", "FanBlue", "FanSun", "FanSlate", "FanSkinBrown", "FanHairDark", "flag"),
        ("goran", "Hair", "FanBlue", "FanSun", "FanSlate", "FanSkinLight", "FanHairGrey", "glove"),
        ("yuki", "Hair", "FanRed", "FanWhite", "FanJeans", "FanSkinBrown", "FanHairDark", None), ("marcus", "Cap", "FanRed", "FanWhite", "FanSlate", "FanSkinDark", "FanHairDark", "scarf"),
        ("kiran", "Hair", "FanWhite", "FanRed", "FanJeans", "FanSkinLight", "FanHairRed", None), ("tendai", "Hair", "FanRed", "FanWhite", "FanJeans", "FanSkinFair", "FanHairFair", "flag"),
        ("celeste", "Hair", "FanGreen", "FanWhite", "FanJeans", "FanSkinBrown", "FanHairBrown", "phone"), ("wendell", "Hair", "FanRose", "FanWhite", "FanSlate", "FanSkinFair", "FanHairGrey", None),
        ("rosa", "Hair", "FanWhite", "FanGreen", "FanJeans", "FanSkinLight", "FanHairDark", "phone"),
        ("jaro", "Cap", "FanBlue", "FanSun", "FanBlue", "FanSkinBrown", "FanHairDark", None), ("solene", "Hair", "FanBlue", "FanSun", "FanBlue", "FanSkinFair", "FanHairBrown", None),
        ("kofi", "Hair", "FanRed", "FanWhite", "FanRed", "FanSkinDark", "FanHairDark", None), ("freya", "Cap", "FanRed", "FanWhite", "FanRed", "FanSkinLight", "FanHairFair", None),
        ("wendell", "Hair", "FanBlue", "FanSun", "FanBlue", "FanSkinDark", "FanHairGrey", None), ("rosa", "Cap", "FanBlue", "FanSun", "FanBlue", "FanSkinLight", "FanHairRed", None),
        ("dion", "Hair", "FanBlue", "FanSun", "FanBlue", "FanSkinBrown", "FanHairBrown", None),
        ("hugo", "Cap", "FanRed", "FanWhite", "FanRed", "FanSkinBrown", "FanHairDark", None), ("celeste", "Hair", "FanRed", "FanWhite", "FanRed", "FanSkinFair", "FanHairRed", None),
        ("goran", "Hair", "FanRed", "FanWhite", "FanRed", "FanSkinLight", "FanHairGrey", None)]


def raised(side):
    """An arm from hanging aside to straight up, palm ahead, the elbow a little bent."""
    sign = -1 if side == "L" else 1
    way = np.array([sign * 0.68, -0.733, 0])
    x, y, _ = way
    # About the arm itself by a quarter, then up.
    twist = np.outer(way, way) + sign * np.array([[0, 0, y], [0, 0, -x], [-y, x, 0]])
    return {"UpperArm." + side: turn(z=sign * 131) @ twist, "LowerArm." + side: twist.T @ turn(z=-sign * 131) @ turn(x=-16, z=sign * 8) @ turn(z=sign * 131) @ twist}


def lifted(degrees=120):
    """Both arms up: so the cloth of the shirt lies well round the shoulders, wherever the arms go."""
    return {"UpperArm.L": turn(z=-degrees), "UpperArm.R": turn(z=degrees)}


def sleeve(s, shirt, trim):
    """About the arm that is there already; its upper end is the shoulder, so it turns in the shirt like a ball in its socket."""
    arm = np.array([at for rows in s.parts[s.part].values() for at, *_ in rows])
    low = arm[arm[:, 1] < arm[:, 1].min() + 0.04]
    middle, wide = low.mean(0)[0], (low[:, 2].max() - low[:, 2].min()) / 2 + 0.026
    hem = np.array([middle, 0.205, 0])
    s.ball((0, 0, 0), (wide, wide, wide), shirt, 9, 6)
    s.pole((0, 0, 0), hem - [0, 0.028, 0], wide, wide, shirt, 9)
    s.pole(hem - [0, 0.028, 0], hem, wide + 0.004, wide + 0.004, trim, 9)
    s.disc(hem - [0, 0.004, 0], wide + 0.003, trim, (0, 1, 0), 9, 0.55)


def held(s, what, side, shirt, trim):
    """Places are told from the shoulder of the arm that holds it."""
    hand = np.array([0.02, 0.52, -0.10])
    if what == "scarf" and side == "L":
        for z in (-0.012, 0.012):
            for i in range(11):
                x, sag = -0.05 + i * 0.042, [0.03 * (1 - ((i + k) / 5.5 - 1) ** 2) for k in (0, 1)]
                at = [(x, 0.57 - sag[0], z - 0.1), (x + 0.042, 0.57 - sag[1], z - 0.1), (x + 0.042, 0.70 - sag[1], z - 0.1), (x, 0.70 - sag[0], z - 0.1)]
                s.face(at, (shirt, trim)[i % 2], (0, 0, z))
            for x in (-0.07, 0.43):
                for i in range(4):
                    y = 0.69 - i * 0.07
                    s.face([(x - 0.045, y - 0.07, z - 0.1), (x + 0.045, y - 0.07, z - 0.1), (x + 0.045, y, z - 0.1), (x - 0.045, y, z - 0.1)], (shirt, trim)[i % 2], (0, 0, z))
    if side == "L":
        return
    if what == "glove":
        # A hand of foam, twice as large as a real one.
        at = hand + [0, 0.12, 0]
        s.ball(at, (0.13, 0.15, 0.06), trim, 12, 7)
        s.ball(at + [-0.02, 0.21, 0], (0.05, 0.17, 0.045), trim, 10, 7)
        s.ball(at + [-0.13, 0.03, 0], (0.07, 0.04, 0.04), trim, 8, 5)
    if what == "phone":
        s.box(hand + [-0.01, 0.08, 0.05], (0.20, 0.105, 0.014), "FanInk")
        s.box(hand + [-0.01, 0.08, 0.041], (0.18, 0.088, 0.006), "FanGlow")
    if what == "flag":
        s.pole(hand + [0, -0.10, 0.03], hand + [0, 0.62, 0.03], 0.009, 0.009, "FanWhite", 5)
        for i in range(6):
            x, y = [0.07 * (i + k) for k in (0, 1)], [0.025 * np.sin((i + k) * 1.4) for k in (0, 1)]
            for low, high, cloth in ((0.28, 0.39, shirt), (0.39, 0.50, trim), (0.50, 0.61, shirt)):
                for z in (-1, 1):
                    s.face([hand + [x[0], low, 0.03 + y[0]], hand + [x[1], low, 0.03 + y[1]], hand + [x[1], high, 0.03 + y[1]], hand + [x[0], high, 0.03 + y[0]]], cloth, (0, 0, z))


def laugh(s, who, size):
    """An open mouth in the place of a closed one: round below, with a row of teeth."""
    line = who.middle("Head", "Mouth")
    wide, high = 0.058, 0.060
    for part, material, depth, low in ((1.0, "FanInk", 0.004, 1.0), (0.88, "FanMouth", 0.007, 0.92), (0.80, "FanEye", 0.010, 0.26)):
        shape = [(math.cos(math.radians(a)) * wide * part, -math.sin(math.radians(a)) * high * low) for a in range(0, 181, 20)]
        # The cheeks fall back to both sides.
        s.face([(line + [x, y + 0.014 * part, depth - 4.0 * x * x + 0.10 * y]) * size for x, y in shape], material, (0, 0, 1))


# There are hundreds of them in a picture, and nobody counts their fingers.
COARSE = dict(Hands=0.024, Arms=0.03, Body=0.04, Trousers=0.06, Hair=0.036, CapHair=0.05, Cap=0.04)
FIRST_SUBSTITUTE = 13


def fan(s, number, figure, head, shirt, trim, trousers, skin, hair, thing):
    who = Folk(figure)
    size = SHOULDER[1] / who.at["UpperArm.R"][1]
    colours = dict(Skin=skin, Hair=hair, Curls=hair, Stubble=hair, HatCloth=trim, Frame="FanInk", Brow="FanHairDark" if hair == "FanHairGrey" else hair, Shirt=shirt, Trim=trim, Trousers=trousers, Cap=trim, EyeWhite="FanEye", Iris="FanIris", Lash="FanInk", Mouth="FanMouth", Accent=trim)
    worn = ["Body", "Head", "Beard", *(("Cap", "CapHair") if head == "Cap" else ("Hair",))]
    s.part = f"Fan{number}"
    who.put(s, worn, colours, lifted(), joy=1.5, of="body", stand=lambda p: p * size, without=("Mouth",) if number % 3 else (), coarse=COARSE)
    # Those who play wear a stripe on their trousers.
    who.put(s, ["Trousers"], colours if number >= FIRST_SUBSTITUTE else colours | dict(Trim=trousers), stand=lambda p: p * size, coarse=COARSE)
    for side in "LR":
        x, y, z = who.at["Foot." + side] * size
        s.ball((x * 1.06, 0, z + 0.055), (0.062, 0.085, 0.125), "FanWhite" if number % 2 else "FanInk", 8, 3, 0)
    if number % 3:
        laugh(s, who, size)
    for side, sign, name in (("L", -1, "Left"), ("R", 1, "Right")):
        s.part = f"{name}{number}"
        shoulder = who.at["UpperArm." + side]
        who.put(s, ["Arms", "Hands"], colours, raised(side), of=side, stand=lambda p: (p - shoulder) * size, coarse=COARSE)
        sleeve(s, shirt, trim)
        held(s, thing, side, shirt, trim)


def seat(s):
    """As wide as a place, as deep and high as a row: beside and above each other they hide the painted crowd."""
    wide = 0.40
    s.face([(-wide, 0, -0.55), (wide, 0, -0.55), (wide, 0, 0.56), (-wide, 0, 0.56)], "FanStep", (0, 1, 0), [0.4, 0.4, 0.9, 0.9])
    s.face([(-wide, -0.45, 0.56), (wide, -0.45, 0.56), (wide, 0, 0.56), (-wide, 0, 0.56)], "FanStep", (0, 0, 1), [0.3, 0.3, 0.8, 0.8])
    # What is seen between the chairs.
    s.face([(-wide, 0, -0.50), (wide, 0, -0.50), (wide, 0.88, -0.50), (-wide, 0.88, -0.50)], "FanStep", (0, 0, 1), [0.2, 0.2, 0.45, 0.45])
    s.box((0, 0.40, -0.30), (0.62, 0.07, 0.36), "FanSeat")
    s.box((0, 0.19, -0.34), (0.10, 0.38, 0.10), "FanInk")
    s.box((0, 0.64, -0.45), (0.62, 0.40, 0.06), "FanSeat")


def build():
    s = Solid(COLOURS)
    for number, who in enumerate(FANS, 1):
        fan(s, number, *who)
    s.part = "Seat"
    seat(s)
    s.save("fans", "things")
