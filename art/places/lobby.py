"""
The lobby: a training ground beside the big stand. Every legend has a spot with what he needs for it: nets, a treadmill, a mat, a bench.
The camera looks along +z from the edge of the pitch.
"""
import math

import numpy as np

import stadium
from solid import Solid, around

COLOURS = dict(stadium.COLOURS, Net="DCE8F8", NetPost="86A8D8", Mat="2B7BF0", MatTrim="FFC21F", Machine="37456E", MachineLight="5A6E94", Belt="1B2440",
               Bench="D9974F", BagBlue="1E6FE0", Screen="6FE0FF", Gain="4CC42E", Stop="E8403A")


def cord(s, a, b):
    """A cord of a net, the thicker the farther it is from the camera: thinner than a pixel it would break up into dashes."""
    thick = lambda at: 0.0011 * (at[2] + 6.1)
    s.pole(a, b, thick(a), thick(b), "Net", 4)


def net(s, a, b, high):
    """A net of cords between two corners on the ground."""
    a, b = np.array([a[0], 0, a[1]], float), np.array([b[0], 0, b[1]], float)
    for part in np.arange(0.4, np.linalg.norm(b - a), 0.4) / np.linalg.norm(b - a):
        foot = a + (b - a) * part
        cord(s, foot, foot + [0, high, 0])
    for y in np.arange(0.4, high, 0.4):
        cord(s, a + [0, y, 0], b + [0, y, 0])


def net_lane(s, x0, x1, z0, z1, high=3.2):
    """A cage for batting practice: posts, a rail, and nets."""
    for x in (x0, x1):
        for z in np.arange(z0, z1 + 0.1, (z1 - z0) / 4):
            s.pole((x, 0, z), (x, high, z), 0.06, 0.06, "NetPost", 6)
        s.box((x, high, (z0 + z1) / 2), (0.09, 0.09, z1 - z0), "NetPost")
        net(s, (x, z0), (x, z1), high)
    s.box(((x0 + x1) / 2, high, z1), (x1 - x0, 0.09, 0.09), "NetPost")
    net(s, (x0, z1), (x1, z1), high)


def treadmill(s, x, z, yaw):
    a = math.radians(yaw)
    at = lambda u, y, w: np.array([x + u * math.cos(a) + w * math.sin(a), y, z - u * math.sin(a) + w * math.cos(a)])
    s.soft(at(0, 0.13, 0), (0.96, 0.2, 1.94), 0.06, "Machine", yaw)
    s.box(at(0, 0.236, -0.08), (0.6, 0.02, 1.7), "Belt", yaw)
    for w in np.arange(-0.8, 0.7, 0.25):
        s.box(at(0, 0.238, w), (0.6, 0.02, 0.035), "MachineLight", yaw)
    s.soft(at(0, 0.27, 0.86), (0.9, 0.2, 0.34), 0.08, "MachineLight", yaw)
    for u in (-0.41, 0.41):
        s.soft(at(u, 0.27, -0.06), (0.14, 0.09, 1.76), 0.035, "MatTrim", yaw)
        s.pole(at(u, 0.2, 0.86), at(u, 1.14, 1.0), 0.055, 0.05, "MachineLight", 10)
        s.pole(at(u, 1.04, 0.98), at(u, 0.99, 0.46), 0.04, 0.04, "MachineLight", 10)
        s.pole(at(u, 0.992, 0.62), at(u, 0.985, 0.4), 0.055, 0.055, "Belt", 10)
        s.ball(at(u, 0.985, 0.4), (0.055, 0.055, 0.055), "Belt", 10, 6)
    s.soft(at(0, 1.22, 1.03), (1.0, 0.4, 0.16), 0.07, "Machine", yaw, tilt=-25)
    # What it shows: a way up and down, and two keys beside it.
    s.soft(at(0, 1.24, 0.95), (0.62, 0.27, 0.06), 0.025, "Belt", yaw, tilt=-25)
    for i, high in enumerate((0.06, 0.1, 0.15, 0.12, 0.17, 0.13)):
        s.box(at(-0.2 + i * 0.08, 1.165 + high / 2, 0.917 + (1.165 + high / 2 - 1.24) * 0.466), (0.055, high, 0.02), "Screen", yaw, tilt=-25)
    for u, look in ((-0.39, "Gain"), (0.39, "Stop")):
        s.ball(at(u, 1.24, 0.95), (0.05, 0.05, 0.05), look, 10, 6)


def bag(s, at, colour, yaw):
    at, turn = np.asarray(at, float), math.radians(yaw)
    along, across = np.array([math.cos(turn), 0, -math.sin(turn)]), np.array([math.sin(turn), 0, math.cos(turn)])
    s.soft(at + [0, 0.24, 0], (1.04, 0.44, 0.44), 0.17, colour, yaw)
    for u in (-0.24, 0.24):
        s.soft(at + along * u + [0, 0.24, 0], (0.09, 0.46, 0.46), 0.17 * 0.25, "Trim", yaw)
    # The handle between both straps.
    arch = [at + along * u + [0, y, 0] for u, y in ((-0.24, 0.46), (-0.17, 0.6), (0, 0.65), (0.17, 0.6), (0.24, 0.46))]
    for a, b in zip(arch, arch[1:]):
        s.pole(a, b, 0.028, 0.028, "Trim", 8)
    s.soft(at + across * -0.2 + [0, 0.2, 0], (0.34, 0.2, 0.12), 0.05, "Trim", yaw)


def training(s):
    s.part = "Training"
    net_lane(s, -8.4, -5.0, 5.5, 15)
    net_lane(s, 5.4, 8.8, 8, 17)
    treadmill(s, 3.1, 3.0, 232)
    # The mat for push-ups: askew, so that his feet keep clear of the keys at the screen's edge.
    x, z, yaw = 2.33, 1.1, 40
    s.soft((x, 0.035, z), (0.95, 0.07, 2.1), 0.03, "Mat", yaw)
    for w in (-0.9, 0.9):
        s.soft((x + w * math.sin(math.radians(yaw)), 0.036, z + w * math.cos(math.radians(yaw))), (0.966, 0.078, 0.1), 0.03, "MatTrim", yaw)
    # A bench with a bag. More things between the legends would only take the eye away from them.
    turn = math.radians(24)
    along, across = np.array([math.cos(turn), 0, -math.sin(turn)]), np.array([math.sin(turn), 0, math.cos(turn)])
    for w in (-0.18, 0, 0.18):
        s.soft(np.array([-4.6, 0.48, 5.0]) + across * w, (2.5, 0.08, 0.16), 0.03, "Bench", 24)
    for u in (-1, 1):
        for w in (-0.19, 0.19):
            s.pole(np.array([-4.6, 0, 5.0]) + along * u + across * w * 1.25, np.array([-4.6, 0.45, 5.0]) + along * u + across * w * 0.7, 0.035, 0.035, "NetPost", 8)
        s.box(np.array([-4.6, 0.42, 5.0]) + along * u, (0.08, 0.05, 0.5), "NetPost", 24)
    bag(s, (-3.9, 0.53, 4.7), "BagBlue", 24)
    stumps = lambda x, z: [s.pole((x + k * 0.13, 0, z), (x + k * 0.13, 0.72, z), 0.024, 0.024, "Trim", 6, cap=True) for k in (-1, 0, 1)]
    stumps(0, 13.6), stumps(-6.7, 14), stumps(7.1, 16)


def build():
    s = Solid(COLOURS)
    s.part = "Ground"
    for x in range(-48, 48, 8):
        for z in range(-16, 56, 8):
            s.face([(x, 0, z), (x + 8, 0, z), (x + 8, 0, z + 8), (x, 0, z + 8)], "Field", (0, 1, 0))
    # Only what the camera can see of the great ground, brought nearer.
    s.part = "Far"
    far = Solid(COLOURS)
    for make in (stadium.lower_ring, lambda t: stadium.grand_stand(t, *stadium.TIERS[0]), stadium.painted_boards, stadium.lights, stadium.rim, stadium.clouds, stadium.green_land):
        make(far)
    near = np.array([0, 0, -22.0])
    for surfaces in far.parts.values():
        for material, rows in surfaces.items():
            for i in range(0, len(rows), 3):
                middle = sum(row[0] for row in rows[i:i + 3]) / 3
                if middle[2] > abs(middle[0]) * 0.8:
                    s._put(material, [(row[0] + near, *row[1:]) for row in rows[i:i + 3]])
    training(s)
    s.save("lobby")
