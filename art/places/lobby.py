"""
The lobby: a training ground beside the big stand. Every legend has a spot with what he needs for it: nets, a treadmill, a mat, a bench.
The camera looks along +z from the edge of the pitch.
"""
import math

import numpy as np

import stadium
from solid import Solid, around

COLOURS = dict(stadium.COLOURS, Net="DCE8F8", NetPost="86A8D8", Mat="2B7BF0", MatTrim="FFC21F", Machine="37456E", MachineLight="5A6E94", Belt="1B2440",
               Bench="D9974F", BagBlue="1E6FE0")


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
    s.box(at(0, 0.13, 0), (0.92, 0.2, 1.9), "Machine", yaw)
    s.box(at(0, 0.235, 0), (0.6, 0.02, 1.8), "Belt", yaw)
    for u in (-0.42, 0.42):
        s.box(at(u, 0.27, 0), (0.12, 0.08, 1.9), "MatTrim", yaw)
        s.pole(at(u, 0.2, 0.85), at(u, 1.12, 1.0), 0.05, 0.05, "MachineLight", 6)
        s.pole(at(u, 1.02, 0.98), at(u, 0.98, 0.42), 0.045, 0.045, "MachineLight", 6)
    s.box(at(0, 1.2, 1.02), (1.0, 0.34, 0.12), "Machine", yaw, tilt=-25)
    s.box(at(0, 1.21, 0.95), (0.6, 0.2, 0.06), "Glass", yaw, tilt=-25)


def bag(s, at, colour, yaw):
    s.box(np.asarray(at) + [0, 0.24, 0], (1.0, 0.44, 0.42), colour, yaw)
    s.box(np.asarray(at) + [0, 0.47, 0], (0.86, 0.06, 0.12), "Trim", yaw)
    s.box(np.asarray(at) + [0, 0.24, 0], (0.14, 0.47, 0.45), "Trim", yaw)


def training(s):
    s.part = "Training"
    net_lane(s, -8.4, -5.0, 5.5, 15)
    net_lane(s, 5.4, 8.8, 8, 17)
    treadmill(s, 3.1, 3.0, 232)
    # The mat for push-ups.
    s.box((2.35, 0.03, 0.75), (0.95, 0.06, 2.1), "Mat", 75)
    for w in (-0.9, 0.9):
        s.box((2.35 + w * math.sin(math.radians(75)), 0.032, 0.75 + w * math.cos(math.radians(75))), (0.97, 0.066, 0.1), "MatTrim", 75)
    # A bench with a bag. More things between the legends would only take the eye away from them.
    s.box((-4.6, 0.48, 5.0), (2.5, 0.09, 0.5), "Bench", 24)
    for u in (-1, 1):
        s.box((-4.6 + u * math.cos(math.radians(24)), 0.22, 5.0 - u * math.sin(math.radians(24))), (0.1, 0.44, 0.44), "NetPost", 24)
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
