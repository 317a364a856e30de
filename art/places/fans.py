"""
The people in the stands whom one sees from close by. "Fan1" to "Fan9" stand at their seats and look along +z; "Hands1" to "Hands9" are what each
of them holds up, and turn about his shoulders. "Seat" is the chair behind one of them, with the step on which he stands.
"""
import math
import os

import numpy as np

import solid
from solid import Solid

COLOURS = dict(FanBlue="1C63D8", FanSun="FFC21F", FanRed="D9342B", FanWhite="FFF6E4", FanGreen="2E9E5B", FanRose="E07A8E", FanJeans="27406E", FanSkinLight="F0B488", FanSkinBrown="C08048",
               FanSkinDark="7E482A", FanHairDark="4A3226", FanHairFair="D9A441", FanHairRed="A8481E", FanInk="1A1420", FanMouth="7A1B22", FanEye="FFFFFF", FanSeat="2F66C4", FanStep="C9B79E")

SHOULDER = 0.87
HEAD = np.array([0, 1.21, 0.015])

# shirt, its trim, skin, hair, what is on the head, what is in the hands
FANS = [("FanBlue", "FanSun", "FanSkinBrown", "FanHairDark", "cap", None), ("FanBlue", "FanWhite", "FanSkinLight", "FanHairFair", "long", "scarf"),
        ("FanSun", "FanBlue", "FanSkinDark", "FanHairDark", "curls", None), ("FanBlue", "FanSun", "FanSkinLight", "FanHairRed", "short", "glove"),
        ("FanRed", "FanWhite", "FanSkinBrown", "FanHairDark", "long", None), ("FanRed", "FanWhite", "FanSkinLight", "FanHairDark", "cap", "scarf"),
        ("FanWhite", "FanRed", "FanSkinDark", "FanHairDark", "short", None), ("FanGreen", "FanWhite", "FanSkinBrown", "FanHairDark", "bun", None),
        ("FanRose", "FanWhite", "FanSkinLight", "FanHairFair", "short", None)]


def head(s, skin, hair, kind, shirt, trim):
    s.ball(HEAD, (0.225, 0.235, 0.215), skin, 10, 7)
    for x in (-0.222, 0.222):
        s.ball(HEAD + [x, -0.01, 0], (0.03, 0.05, 0.035), skin, 5, 3)
    s.ball(HEAD + [0, -0.025, 0.215], (0.032, 0.03, 0.03), skin, 5, 3)
    for x in (-0.082, 0.082):
        s.ball(HEAD + [x, 0.035, 0.178], (0.05, 0.062, 0.03), "FanEye", 7, 3)
        s.ball(HEAD + [x * 0.96, 0.035, 0.200], (0.026, 0.036, 0.016), "FanInk", 5, 3)
        # Raised, and lower at the outer end: whoever cheers does not frown.
        s.pole(HEAD + [x * 0.5, 0.128, 0.192], HEAD + [x * 1.5, 0.106, 0.172], 0.011, 0.009, hair, 4)
    # All of them shout.
    s.ball(HEAD + [0, -0.105, 0.168], (0.07, 0.052, 0.035), "FanMouth", 7, 3)
    s.box(HEAD + [0, -0.078, 0.196], (0.085, 0.020, 0.012), "FanEye")
    if kind == "cap":
        s.ball(HEAD + [0, 0.045, -0.005], (0.238, 0.225, 0.232), trim, 16, 6, low=0.15)
        s.ball(HEAD + [0, 0.085, 0.225], (0.135, 0.018, 0.12), trim, 8, 3)
        s.ball(HEAD + [0, -0.02, -0.03], (0.232, 0.19, 0.205), hair, 16, 8, low=-0.6)
        return
    # One looks at them from behind when a ball comes into the stands: there are the most points.
    s.ball(HEAD + [0, 0.05, -0.025], (0.242, 0.225, 0.232), hair, 16, 7, low=0.05 if kind != "curls" else -0.1)
    if kind == "curls":
        for row, (around, up, wide) in enumerate([(11, 0.16, 0.205), (8, 0.235, 0.13), (9, 0.06, 0.20)]):
            for i in range(around):
                a = (i + 0.5 * row) * 2 * math.pi / around
                # The lowest curls hang at the back only.
                if row < 2 or math.cos(a) < -0.2:
                    s.ball(HEAD + [wide * math.sin(a), up, -0.03 + 0.85 * wide * math.cos(a)], (0.078, 0.074, 0.078), hair, 8, 5)
        s.ball(HEAD + [0, 0.275, -0.03], (0.09, 0.06, 0.09), hair, 8, 5)
    s.ball(HEAD + [0, -0.02, -0.06], (0.236, 0.21, 0.185), hair, 16, 9)
    if kind == "long":
        s.ball(HEAD + [0, -0.16, -0.1], (0.22, 0.24, 0.13), hair, 14, 9)
    if kind == "bun":
        s.ball(HEAD + [0, 0.28, -0.06], (0.1, 0.095, 0.1), hair, 12, 8)


def turned(s, rings, material, seg=9, deep=0.70):
    """A body with round sides, flatter from front to back: (half its width, height, openness) from below upwards."""
    for (r0, y0, o0), (r1, y1, o1) in zip(rings, rings[1:]):
        for k in range(seg):
            a, b = 2 * math.pi * k / seg, 2 * math.pi * (k + 1) / seg
            da, db = np.array([math.sin(a), 0, deep * math.cos(a)]), np.array([math.sin(b), 0, deep * math.cos(b)])
            na, nb = (np.array([math.sin(x), (r0 - r1) / (y1 - y0), math.cos(x) / deep]) for x in (a, b))
            s.face([da * r0 + [0, y0, 0], db * r0 + [0, y0, 0], db * r1 + [0, y1, 0], da * r1 + [0, y1, 0]], material, na + nb, [o0, o0, o1, o1], None, [na, nb, nb, na])


def body(s, shirt, trim, skin):
    for x in (-0.095, 0.095):
        s.pole((x, 0, 0), (x * 1.05, 0.5, 0), 0.09, 0.11, "FanJeans", 5, 0.75)
    turned(s, [(0.215, 0.40, 0.7), (0.222, 0.46, 0.8)], trim)
    turned(s, [(0.222, 0.46, 0.8), (0.20, 0.62, 0.9)], shirt)
    # A broad stripe, which one also sees from afar.
    turned(s, [(0.20, 0.62, 0.9), (0.212, 0.72, 0.95)], trim)
    turned(s, [(0.212, 0.72, 0.95), (0.235, 0.84, 1), (0.20, 0.93, 1), (0.09, 0.985, 0.8)], shirt)
    s.pole((0, 0.93, 0), (0, 1.02, 0.01), 0.085, 0.08, skin, 6, 0.7)


def hands(s, shirt, trim, skin, held):
    """From the shoulders straight up."""
    for side in (-1, 1):
        elbow, hand = np.array([side * 0.315, 0.22, 0.03]), np.array([side * 0.275, 0.50, 0.045])
        s.ball((side * 0.215, 0, 0), (0.075, 0.08, 0.075), shirt, 5, 3)
        s.pole((side * 0.215, 0, 0), elbow * 0.75 + np.array([side * 0.05, 0, 0]), 0.07, 0.075, shirt, 5)
        s.pole(elbow * 0.72 + np.array([side * 0.058, 0, 0]), elbow, 0.05, 0.046, skin, 5)
        s.pole(elbow, hand, 0.047, 0.038, skin, 5)
        # Hands from behind are what one sees when something comes flying into the stands.
        s.ball(hand + [0, 0.054, 0.004], (0.060, 0.066, 0.032), skin, 7, 4)
        for i in range(4):
            x, short = -side * (0.043 - i * 0.0287), 0.010 * abs(i - 1.3)
            root, tip = hand + [x, 0.086 - short, 0.004], hand + [x * 1.45, 0.180 - short * 1.6, 0.014]
            s.pole(root, tip, 0.0185, 0.0160, skin, 5)
            s.ball(tip, (0.0160, 0.016, 0.0160), skin, 5, 3)
        s.pole(hand + [-side * 0.036, 0.026, 0.006], hand + [-side * 0.098, 0.084, 0.016], 0.022, 0.017, skin, 5)
        s.ball(hand + [-side * 0.098, 0.084, 0.016], (0.017, 0.018, 0.017), skin, 5, 3)
    if held == "scarf":
        for z in (-0.012, 0.012):
            for i in range(9):
                x = -0.315 + i * 0.07
                s.face([(x, 0.53, z), (x + 0.07, 0.53, z), (x + 0.07, 0.64, z), (x, 0.64, z)], (shirt, trim)[i % 2], (0, 0, z))
            # Its ends hang down outside the hands.
            for side in (-1, 1):
                for i in range(5):
                    x, y = side * 0.36, 0.64 - i * 0.062
                    s.face([(x - 0.045, y - 0.062, z), (x + 0.045, y - 0.062, z), (x + 0.045, y, z), (x - 0.045, y, z)], (shirt, trim)[i % 2], (0, 0, z))
    if held == "glove":
        # A hand of foam, twice as large as a real one.
        at = np.array([0.275, 0.66, 0.045])
        s.ball(at, (0.13, 0.14, 0.06), trim, 12, 7)
        s.ball(at + [-0.02, 0.2, 0], (0.05, 0.16, 0.045), trim, 10, 7)
        s.ball(at + [-0.13, 0.03, 0], (0.07, 0.04, 0.04), trim, 8, 5)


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
    solid.MODELS = os.path.join(os.path.dirname(solid.MODELS), "things")
    s = Solid(COLOURS)
    for i, (shirt, trim, skin, hair, kind, held) in enumerate(FANS, 1):
        s.part = f"Fan{i}"
        body(s, shirt, trim, skin)
        head(s, skin, hair, kind, shirt, trim)
        s.part = f"Hands{i}"
        hands(s, shirt, trim, skin, held)
    s.part = "Seat"
    seat(s)
    s.save("fans")
