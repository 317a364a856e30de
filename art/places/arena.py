"""
The indoor arena: a bright hall whose walls are boards with numbers on them (assets/data/arena.json), galleries full of people above
them, and a roof of beams and lamps. Each of the seven layouts is a part of its own, "Zone1" to "Zone7"; the game shows one.
"""
import json
import math
import os
import re

import numpy as np

from solid import Solid

COLOURS = dict(Field="4E9A2E", Floor="2E4F9E", Line="FFC21F", Frame="FFF6E4", FrameDark="1B2F6B", Crowd="2F66C4", Wall="2B4FA8", WallDark="1A2E68", Trim="FFC21F",
               Beam="3E5FB8", BeamDark="24407F", Roof="20357A", RoofLight="284391", Daylight="9FD6FF", Lamp="FFF9DC", LampBlue="6CC6FF", Glass="8FD0F2",
               BoardOne="F4E7CF", BoardTwo="2B7BF0", BoardThree="1FA866", BoardFour="FFB81F", BoardSix="E8382F", BoardMinus="6C2FB8", SignInk="16225A", SignWhite="FFFAEE", FlagBlue="2B7BF0", FlagYellow="FFC928", FlagRed="EA4238",
               Marigold="FF8A1C", LampWarm="FFD27A", Lantern="E8241E")

LOOKS = {"eRun1": ("BoardOne", "1", "SignInk"), "eRun2": ("BoardTwo", "2", "SignWhite"), "eRun3": ("BoardThree", "3", "SignWhite"), "eFour": ("BoardFour", "4", "SignInk"),
         "eSix": ("BoardSix", "6", "SignWhite"), "eMinus1": ("BoardMinus", "-1", "SignWhite"), "eMinus2": ("BoardMinus", "-2", "SignWhite")}

with open(os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "..", "assets", "data", "arena.json"), encoding="utf-8") as file:
    ARENA = json.loads(re.sub(r"^//.*$", "", file.read(), flags=re.M))
HALF, BACK, FRONT, ROW, ROOF = (ARENA[k] for k in ("halfWidth", "back", "front", "rowHeight", "roof"))
DEEP = FRONT - BACK


def walls():
    """(name, its left lower corner seen from inside, along, inwards, length)"""
    yield "sides", np.array([-HALF, 0, BACK]), np.array([0, 0, 1.0]), np.array([1.0, 0, 0]), DEEP
    yield "sides", np.array([HALF, 0, BACK]), np.array([0, 0, 1.0]), np.array([-1.0, 0, 0]), DEEP
    yield "behind", np.array([-HALF, 0, BACK]), np.array([1.0, 0, 0]), np.array([0, 0, 1.0]), 2 * HALF
    yield "ahead", np.array([-HALF, 0, FRONT]), np.array([1.0, 0, 0]), np.array([0, 0, -1.0]), 2 * HALF


def cut(shape, low, high):
    """What of a flat shape lies within a rectangle."""
    for axis in (0, 1):
        for border, sign in ((low[axis], 1), (high[axis], -1)):
            kept = []
            for p, q in zip(shape, shape[1:] + shape[:1]):
                a, b = (p[axis] - border) * sign, (q[axis] - border) * sign
                if a >= 0:
                    kept.append(p)
                if a * b < 0:
                    kept.append(tuple(x + (y - x) * a / (a - b) for x, y in zip(p, q)))
            shape = kept
    return shape


def painted(s, at, colour, ink, inward, low, high):
    """Rays behind the number, and a line along the frame."""
    (a, c), (b, d) = low, high
    x, y = (a + b) / 2, (c + d) / 2
    for i in range(12):
        from_, till = math.radians(i * 30 + 7.5), math.radians(i * 30 + 22.5)
        ray = cut([(x, y), (x + 30 * math.cos(from_), y + 30 * math.sin(from_)), (x + 30 * math.cos(till), y + 30 * math.sin(till))], low, high)
        s.face([at(*p, 0.335) for p in ray], colour, inward, [0.88 if p == (x, y) else 0.80 for p in ray])
    # Thinner than this, and a line breaks up on machines that smooth no edges.
    inset, thick = 0.20, 0.12
    for p, q in (((a + inset, c + inset), (b - inset, c + inset + thick)), ((a + inset, d - inset - thick), (b - inset, d - inset)),
                 ((a + inset, c + inset + thick), (a + inset + thick, d - inset - thick)), ((b - inset - thick, c + inset + thick), (b - inset, d - inset - thick))):
        s.face([at(*r, 0.37) for r in ((p[0], p[1]), (q[0], p[1]), (q[0], q[1]), (p[0], q[1]))], ink, inward)


def board(s, corner, along, inward, length, low, high, look):
    """A thick lit board with a frame, and its number standing out."""
    colour, number, ink = LOOKS[look]
    up = np.array([0, 1.0, 0])
    at = lambda u, v, w: corner + along * u + up * v + inward * w
    gap, rim, deep = 0.14, 0.34, 0.28
    a, b, c, d = gap, length - gap, low + gap, high - gap
    s.face([at(a, c, deep), at(b, c, deep), at(b, d, deep), at(a, d, deep)], "Frame", inward)
    for p, q, towards in (((a, c), (b, c), -up), ((b, c), (b, d), along), ((b, d), (a, d), up), ((a, d), (a, c), -along)):
        s.face([at(*p, 0), at(*q, 0), at(*q, deep), at(*p, deep)], "Frame", towards, 0.7)
    a, b, c, d = a + rim, b - rim, c + rim, d - rim
    s.face([at(a, c, deep + 0.02), at(b, c, deep + 0.02), at(b, d, deep + 0.02), at(a, d, deep + 0.02)], colour, inward, [0.86, 0.86, 1, 1])
    painted(s, at, colour, ink, inward, (a, c), (b, d))
    for u in (gap + rim / 2, length - gap - rim / 2):
        for v in (low + gap + rim / 2, high - gap - rim / 2):
            s.disc(at(u, v, deep + 0.01), 0.085, "FrameDark", inward, 8)
    middle = at((a + b) / 2, (c + d) / 2, deep + 0.11)
    s.text(number, middle, (d - c) * 0.72, inward, ink, 0.08)
    # A row of balls, each with its seam, on both sides of the number.
    for side in (-1, 1):
        for k in (1.35, 2.1, 2.85):
            u = (a + b) / 2 + side * (d - c) * k
            if a + 0.6 < u < b - 0.6:
                s.disc(at(u, (c + d) / 2, deep + 0.11), 0.46, ink, inward, 24)
                s.face([at(u + i, (c + d) / 2 + j, deep + 0.135) for i, j in ((-0.08, -0.47), (0.08, -0.47), (0.08, 0.47), (-0.08, 0.47))], colour, inward)


def layouts(s):
    for name, layout in ARENA["layouts"].items():
        s.part = name
        for wall, corner, along, inward, length in walls():
            rows = layout[wall]
            for r, row in enumerate(rows):
                for c, look in enumerate(row):
                    board(s, corner + along * length * c / len(row), along, inward, length / len(row), r * ROW, (r + 1) * ROW, look)


def gallery(s, corner, along, inward, length):
    """Six rows of people above the boards, under a balcony roof."""
    up, base, rows = np.array([0, 1.0, 0]), 2 * ROW, 6
    at = lambda u, v, w: corner + along * u + up * v + inward * w
    s.face([at(0, base, 0), at(length, base, 0), at(length, base + 0.9, 0), at(0, base + 0.9, 0)], "Wall", inward)
    s.face([at(0, base + 0.9, 0.15), at(length, base + 0.9, 0.15), at(length, base + 1.15, 0.15), at(0, base + 1.15, 0.15)], "Trim", inward)
    s.face([at(0, base + 1.15, 0.15), at(length, base + 1.15, 0.15), at(length, base + 1.15, -0.6), at(0, base + 1.15, -0.6)], "Trim", up)
    seats = length / 0.78
    # Each row stands upright on its own step: here one also looks along the rows, and people on a slope would lean.
    for r in range(rows):
        y, w, dark = base + 0.9 * (1 + r), -0.6 - r * 1.05, 1 - 0.04 * r
        s.face([at(0, y, w), at(length, y, w), at(length, y + 0.9, w), at(0, y + 0.9, w)], "Crowd", inward, dark, [(0, r), (seats, r), (seats, r + 1), (0, r + 1)])
        s.face([at(0, y + 0.9, w), at(length, y + 0.9, w), at(length, y + 0.9, w - 1.05), at(0, y + 0.9, w - 1.05)], "WallDark", up, dark)
    s.face([at(0, ROOF, -1 - rows * 1.05), at(length, ROOF, -1 - rows * 1.05), at(length, base + 5, -1 - rows * 1.05), at(0, base + 5, -1 - rows * 1.05)], "WallDark", inward, 0.8)
    for k in range(int(length / 8) + 1):
        u = k * length / int(length / 8)
        s.box(at(u, (base + 1 + ROOF) / 2, -0.5), (0.55, ROOF - base - 1, 0.55), "Beam", skip="bottom top")
        if 0 < k < int(length / 8):
            flag = ("FlagRed", "FlagYellow", "FlagBlue")[k % 3]
            for w in (-0.1, -0.12):
                s.face([at(u - 0.9, ROOF - 1.5, w), at(u + 0.9, ROOF - 1.5, w), at(u + 0.9, ROOF - 4.6, w), at(u, ROOF - 5.4, w), at(u - 0.9, ROOF - 4.6, w)], flag, inward)


def vault(x, above=0.0):
    """How high the bowed roof is over this line of the hall."""
    return ROOF + 2.6 - 2.6 * (x / (HALF + 6)) ** 2 + above


def roof(s, up):
    """A ball goes up there now and then, and the cameras with it: panels with two bands of daylight, bowed trusses, lamps, and strings of flags."""
    out, edge = 8, HALF + 8
    lines = np.linspace(-edge, edge, 17)
    for i, (x0, x1) in enumerate(zip(lines, lines[1:])):
        look = "Daylight" if i in (5, 10) else ("Roof", "RoofLight")[i % 2]
        slope = np.array([vault(x1) - vault(x0), x0 - x1, 0])
        s.face([(x0, vault(x0, 1.2), BACK - out), (x1, vault(x1, 1.2), BACK - out), (x1, vault(x1, 1.2), FRONT + out), (x0, vault(x0, 1.2), FRONT + out)], look, slope)
    # Behind the walls of the galleries: in the same place the two would flicker.
    behind = 7.8
    for x in (-HALF - behind, HALF + behind):
        s.face([(x, ROOF - 3, BACK - out), (x, ROOF - 3, FRONT + out), (x, ROOF + 3, FRONT + out), (x, ROOF + 3, BACK - out)], "Roof", (-x, 0, 0))
    for z in (BACK - behind, FRONT + behind):
        s.face([(-HALF - out, ROOF - 3, z), (HALF + out, ROOF - 3, z), (HALF + out, ROOF + 3.8, z), (-HALF - out, ROOF + 3.8, z)], "Roof", (0, 0, 1 if z < 0 else -1))
    for z in np.arange(BACK + 3, FRONT, 8.5):
        joints = np.linspace(-HALF - 6, HALF + 6, 15)
        for i, (x0, x1) in enumerate(zip(joints, joints[1:])):
            s.pole((x0, vault(x0, -1.3), z), (x1, vault(x1, -1.3), z), 0.2, 0.2, "Beam", 8)
            s.pole((x0, vault(x0, 0.7), z), (x1, vault(x1, 0.7), z), 0.26, 0.26, "BeamDark", 6)
            low, high = (x0, x1) if i % 2 else (x1, x0)
            s.pole((low, vault(low, -1.3), z), (high, vault(high, 0.7), z), 0.1, 0.1, "Beam", 5)
        for x in (-15, -5, 5, 15):
            lamp(s, np.array([x, vault(x, -1.2), z + 4]))


def lamp(s, at):
    s.pole(at, at + [0, 1.2, 0], 0.92, 0.5, "FrameDark", 20)
    s.pole(at + [0, 1.2, 0], at + [0, 2.4, 0], 0.07, 0.07, "FrameDark", 5)
    s.disc(at - [0, 0.01, 0], 0.92, "Trim", (0, -1, 0), 24)
    s.disc(at - [0, 0.03, 0], 0.78, "Lamp", (0, -1, 0), 24)


def sag(x):
    """How high a string hangs that goes from wall to wall between the trusses."""
    return ROOF - 2.6 + 1.5 * abs(math.sin(x / (HALF + 4) * math.pi * 1.5))


def cord(s, z):
    places = np.linspace(-HALF - 4, HALF + 4, 41)
    for x0, x1 in zip(places, places[1:]):
        s.pole((x0, sag(x0), z), (x1, sag(x1), z), 0.025, 0.025, "FrameDark", 4)


def garland(s, x, z, i):
    """Marigolds, and a longer tail of them now and then."""
    for k in range(6 if i % 4 == 0 else 1):
        s.ball((x, sag(x) - 0.25 - 0.42 * k, z), (0.27, 0.24, 0.27), ("FlagYellow", "Marigold")[(i + k) % 2], 7, 4)


def lamp_of_brass(s, x, z, i):
    if i % 4 != 2:
        return
    y = sag(x) - 0.4
    s.pole((x, y, z), (x, y + 0.4, z), 0.03, 0.03, "FrameDark", 4)
    for r0, r1, low, high, look in ((0.5, 0.08, 0, -0.55, "Trim"), (0.34, 0.5, -0.55, -1.15, "LampWarm"), (0.06, 0.34, -1.15, -1.5, "Trim")):
        s.pole((x, y + high, z), (x, y + low, z), r0, r1, look, 8)
    s.pole((x, y - 1.9, z), (x, y - 1.5, z), 0.02, 0.05, "Trim", 4)


def star(s, x, z, i, points=5, size=0.75, looks=("FlagRed", "SignWhite", "FlagBlue")):
    if i % 2:
        return
    y = sag(x) - size - 0.1
    ring = [(x + math.sin(k * math.pi / points) * size * (1, 0.45)[k % 2], y + math.cos(k * math.pi / points) * size * (1, 0.45)[k % 2], z) for k in range(2 * points)]
    # With a ridge from each point to the middle, it has a light and a dark half.
    for side in (-1, 1):
        middle = (x, y, z + 0.16 * side)
        for k in range(2 * points):
            s.face([middle, ring[k], ring[(k + 1) % (2 * points)]], looks[i // 2 % len(looks)], (0, 0, side), (1, 0.8)[k % 2])


def sun(s, x, z, i):
    """Golden discs, and below them a bead of the river's blue."""
    if i % 2:
        return
    y = sag(x) - 0.75
    for side in (-1, 1):
        s.disc((x, y, z + 0.03 * side), 0.62, "FlagYellow", (0, 0, side), 18)
        s.disc((x, y, z + 0.05 * side), 0.4, "Trim", (0, 0, side), 14, 0.82)
    s.ball((x, y - 0.85, z), (0.16, 0.22, 0.16), "LampBlue", 6, 4)


def kite(s, x, z, i):
    if i % 3:
        return
    y, look = sag(x) - 0.2, ("FlagYellow", "SignWhite", "FlagRed", "FlagBlue")[i // 3 % 4]
    for side in (-1, 1):
        for turn, shade in ((-1, 1), (1, 0.8)):
            s.face([(x, y, z), (x + 0.62 * turn, y - 0.75, z), (x, y - 1.9, z)], look, (0, 0, side), shade)
        for k in range(3):
            s.face([(x - 0.16, y - 2.1 - k * 0.34, z), (x + 0.16, y - 2.1 - k * 0.34, z), (x, y - 2.3 - k * 0.34, z)], look, (0, 0, side))


def paper_star(s, x, z, i):
    """Lanterns of paper with eight points, as they are hung out for the full moon in May."""
    if i % 4 != 2:
        return
    star(s, x, z, 0, 8, 0.95, (("LampWarm", "LampBlue", "SignWhite")[i // 4 % 3],))
    for k in (-0.25, 0, 0.25):
        s.pole((x + k, sag(x) - 3.1 + abs(k), z), (x + k, sag(x) - 1.9, z), 0.03, 0.03, "FlagYellow", 4)


def red_lantern(s, x, z, i):
    if i % 4 != 2:
        return
    y = sag(x) - 0.95
    s.ball((x, y, z), (0.72, 0.56, 0.72), "Lantern", 12, 6, open_=(1.0, 0.95))
    for side in (-1, 1):
        s.pole((x, y + 0.5 * side - 0.07, z), (x, y + 0.5 * side + 0.07, z), 0.3, 0.3, "Trim", 8, cap=True)
    s.pole((x, y - 1.35, z), (x, y - 0.55, z), 0.12, 0.05, "FlagYellow", 5)


# What hangs between the trusses: each hall has its own, so that one knows where one is.
HUNG = {"Garlands": garland, "BrassLamps": lamp_of_brass, "Stars": star, "Suns": sun, "Kites": kite, "PaperStars": paper_star, "RedLanterns": red_lantern}


def hung(s):
    # Not before the score.
    strings = [z for number, z in enumerate(np.arange(BACK + 3, FRONT, 8.5)) if number % 2 and z < FRONT - 16]
    for name, thing in HUNG.items():
        s.part = name
        for z in strings:
            for i, x in enumerate(np.linspace(-HALF - 3, HALF + 3, 41)):
                thing(s, x, z, i)
    s.part = "Hall"
    for z in strings:
        cord(s, z)


def hall(s):
    s.part = "Hall"
    up = np.array([0, 1.0, 0])
    for z0 in np.arange(BACK, FRONT, DEEP / 10):
        z1 = z0 + DEEP / 10
        for x0 in np.linspace(-HALF, HALF, 7)[:-1]:
            x1 = x0 + HALF / 3
            s.face([(x0, 0, z0), (x1, 0, z0), (x1, 0, z1), (x0, 0, z1)], "Field", up)
    for wall, corner, along, inward, length in walls():
        gallery(s, corner, along, inward, length)
    roof(s, up)
    # Two screens hang over the bowler's end, on both sides of where a batter reads his score; the game writes on them.
    s.part = "ScoreBoard"
    for x in (-11.6, 11.6):
        s.box((x, ROOF - 3.4, FRONT - 0.4), (13, 5.4, 1.2), "Trim")
        s.box((x, ROOF - 3.4, FRONT - 0.7), (12.2, 4.6, 1.2), "WallDark")


def build():
    s = Solid(COLOURS)
    hall(s)
    hung(s)
    layouts(s)
    s.save("arena")
