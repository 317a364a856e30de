"""
Stages without a ground: where opponents meet ("versus"), and a podium for whoever or whatever is shown alone ("podium").
"""
import math

import numpy as np

from solid import Solid, around

COLOURS = dict(Floor="1C3F96", FloorLight="2757C4", Own="2B7BF0", OwnDark="1A4FA8", Theirs="E5392E", TheirsDark="A8231F", Trim="FFC21F", White="FFF6E4", Back="17306F", BackLight="234A9E",
               Lamp="FFF9DC", Steel="8FA6D8", Crowd="2B4FA8", Ring="58B947", RingLight="74CF5C", Beam="3C6AD0")

# The leaning border crosses the middle of the picture where the great VS stands.
LEFT = -0.726

# Corners of a round step: menus look at shoes from so near that fewer would be seen.
ROUND = 96


def podium_of(s, x, z, radius, top, side, rings=True):
    """Round steps with a yellow rim; on top the mown rings of a ground."""
    at = np.array([x, 0, z])
    for r, low, high, material in ((radius + 0.36, 0, 0.16, side), (radius + 0.18, 0.16, 0.3, "White"), (radius, 0.3, 0.46, side)):
        s.pole(at + [0, low, 0], at + [0, high, 0], r, r, material, ROUND, 0.9)
        s.disc(at + [0, high, 0], r, "Trim" if high < 0.4 else top, (0, 1, 0), ROUND)
    if rings:
        for i, r in enumerate(np.linspace(radius * 0.94, radius * 0.2, 5)):
            s.disc(at + [0, 0.464 + i * 0.003, 0], r, ("Ring", "RingLight")[i % 2], (0, 1, 0), ROUND)


def wall(s, colours, z, wide, high, lean=0.0, foot=0.0):
    """A wall of slanting planks that lead to the middle; foot: where that is on the floor."""
    for i in range(24):
        x0, x1 = foot + (-1 + i / 12) * wide, foot + (-1 + (i + 1) / 12) * wide
        material = colours[0 if x0 < 0 else 1][i % 2]
        s.face([(x0, 0, z), (x1, 0, z), (x1 + lean * high, high, z), (x0 + lean * high, high, z)], material, (0, 0, -1), [0.55, 0.55, 1, 1])


def versus():
    s = Solid(COLOURS)
    s.part = "Stage"
    s.face([(-30, 0, -12), (30, 0, -12), (30, 0, 16), (-30, 0, 16)], "Floor", (0, 1, 0))
    for i in range(-14, 14):
        s.face([(i * 1.6, 0.004, -12), (i * 1.6 + 0.8, 0.004, -12), (i * 1.6 * 0.4 + 0.3, 0.004, 9), (i * 1.6 * 0.4, 0.004, 9)], "FloorLight", (0, 1, 0))
    wall(s, (("Own", "OwnDark"), ("Theirs", "TheirsDark")), 9, 30, 14, 0.22, LEFT)
    # The border between the two sides leans like their planks.
    for half, material, z in ((0.85, "White", 8.94), (0.5, "Trim", 8.9)):
        s.face([(LEFT - half, 0, z), (LEFT + half, 0, z), (LEFT + half + 3.08, 14, z), (LEFT - half + 3.08, 14, z)], material, (0, 0, -1))
    s.disc((0, 3.3, 8.8), 2.0, "White", (0, 0, -1), 72)
    s.disc((0, 3.3, 8.76), 1.72, "Back", (0, 0, -1), 72)
    s.text("VS", (0, 3.3, 8.7), 1.7, (0, 0, -1), "Trim", 0.3, "White")
    for x in (-1.75, 1.75):
        podium_of(s, x, 0.6, 0.95, "White", "OwnDark" if x < 0 else "TheirsDark")
    for side in (-1, 1):
        for k in range(3):
            foot = np.array([side * (6.2 + k * 2.6), 0, 6.5 - k * 1.8])
            s.pole(foot, foot + [0, 7.4, 0], 0.16, 0.14, "Steel", 6)
            s.box(foot + [0, 7.8, -0.1], (1.7, 1.3, 0.35), "Back", side * 18, 14)
            for u in (-0.42, 0.42):
                for v in (-0.3, 0.3):
                    s.disc(foot + [u, 7.8 + v, -0.42], 0.25, "Lamp", (0, -0.2, -1), 10)
    s.save("versus")


def podium():
    s = Solid(COLOURS)
    s.part = "Stage"
    s.face([(-30, 0, -12), (30, 0, -12), (30, 0, 16), (-30, 0, 16)], "Floor", (0, 1, 0))
    for i in range(18):
        a, b = i * 20, i * 20 + 10
        s.face([(0, 0.004, 0), (14 * math.sin(math.radians(a)), 0.004, 14 * math.cos(math.radians(a))), (14 * math.sin(math.radians(b)), 0.004, 14 * math.cos(math.radians(b)))], "FloorLight", (0, 1, 0))
    # Menus show the podium alone, before a room of their own.
    s.part = "Podium"
    podium_of(s, 0, 0, 1.15, "White", "Own")
    s.part = "Stage"
    # Rays of light and a round window behind whoever stands there.
    s.face([(-30, 0, 9), (30, 0, 9), (30, 16, 9), (-30, 16, 9)], "Back", (0, 0, -1), [0.7, 0.7, 1, 1])
    for i in range(24):
        a, b = math.radians(i * 15), math.radians(i * 15 + 7.5)
        s.face([(0, 2.4, 8.95), (22 * math.sin(a), 2.4 + 22 * math.cos(a), 8.95), (22 * math.sin(b), 2.4 + 22 * math.cos(b), 8.95)], "BackLight", (0, 0, -1))
    for r, material, z in ((4.3, "White", 8.9), (4.0, "Own", 8.86), (3.3, "Beam", 8.82)):
        s.disc((0, 2.4, z), r, material, (0, 0, -1), 48)
    s.save("podium")


def build():
    versus()
    podium()
