"""
Things that stand in places: the little drone that is the umpire, the kit bag that is opened, trophy, coin, gem and phone.
Each is a model of its own in assets/models/things; parts that move are apart and turn about their own middle.
"""
import math
import os

import numpy as np

import solid
from solid import Solid

COLOURS = dict(Shell="FFF6E4", Blue="1E6FE0", BlueDark="154FA8", Sun="FFC21F", SunDark="D98F0B", Ink="16225A", Steel="8FA6D8", Screen="1B2F6B", Eye="7FE3FF", Red="E5392E",
               Wood="D9974F", WoodDark="8A5A2E", Gem="35D6B4", GemLight="8CF5DC", GemDark="0E9C86", Cloth="1E6FE0", ClothSide="FFC21F", Strap="E5392E", Glass="8FD0F2", Lining="3F54A8", Gold="FFC21F")


def turned_body(s, profile, material, seg=24, at=(0, 0, 0), shade=True):
    """A body turned on a lathe: (radius, height) from below upwards."""
    at = np.asarray(at, float)
    for (r0, y0), (r1, y1) in zip(profile, profile[1:]):
        out = np.array([y1 - y0, r0 - r1])
        out = out / (np.linalg.norm(out) or 1)
        for k in range(seg):
            a, b = 2 * math.pi * k / seg, 2 * math.pi * (k + 1) / seg
            da, db = np.array([math.sin(a), 0, math.cos(a)]), np.array([math.sin(b), 0, math.cos(b)])
            corners = [at + da * r0 + [0, y0, 0], at + db * r0 + [0, y0, 0], at + db * r1 + [0, y1, 0], at + da * r1 + [0, y1, 0]]
            normals = [da * out[0] + [0, out[1], 0], db * out[0] + [0, out[1], 0], db * out[0] + [0, out[1], 0], da * out[0] + [0, out[1], 0]]
            keep = [0, 1, 2, 3] if r0 > 1e-6 and r1 > 1e-6 else [0, 1, 2] if r1 <= 1e-6 else [0, 2, 3]
            s.face([corners[i] for i in keep], material, (da + db) * out[0] + [0, 2 * out[1], 0], 1, None, [normals[i] for i in keep])


def drone():
    """Looks along +z. Rotors "Rotor1" to "Rotor4" turn; on "Sign" the game shows what the umpire decides."""
    s = Solid(COLOURS)
    s.part = "Body"
    s.ball((0, 0, 0), (0.30, 0.22, 0.28), "Shell", 20, 12)
    turned_body(s, [(0.302, -0.05), (0.315, -0.03), (0.315, 0.03), (0.302, 0.05)], "Blue", 24)
    s.ball((0, 0.02, 0.14), (0.22, 0.15, 0.17), "Screen", 16, 8)
    for x in (-0.075, 0.075):
        s.ball((x, 0.045, 0.285), (0.035, 0.045, 0.02), "Eye", 10, 6)
    s.pole((0, 0.2, 0), (0, 0.32, 0), 0.012, 0.01, "Steel", 6)
    s.ball((0, 0.33, 0), (0.03, 0.03, 0.03), "Red", 8, 6)
    for i, (x, z) in enumerate(((-1, -1), (1, -1), (1, 1), (-1, 1))):
        hub = np.array([x * 0.44, 0.08, z * 0.40])
        s.part = "Body"
        s.pole((x * 0.2, 0.02, z * 0.18), hub, 0.035, 0.028, "Steel", 8)
        turned_body(s, [(0.05, -0.05), (0.055, 0.02), (0.02, 0.05)], "Sun", 12, hub)
        turned_body(s, [(0.205, 0.0), (0.222, 0.012), (0.222, 0.03), (0.205, 0.042), (0.205, 0.0)], "Blue", 20, hub)
        for turn in range(3):
            a = turn * 2 * math.pi / 3 + i
            d, w = np.array([math.sin(a), 0, math.cos(a)]), np.array([math.cos(a), 0, -math.sin(a)])
            s.part = f"Rotor{i + 1}"
            for towards in (1, -1):
                s.face([hub + [0, 0.05, 0] - w * 0.018, hub + [0, 0.05, 0] + w * 0.018, hub + [0, 0.056, 0] + d * 0.19 + w * 0.026, hub + [0, 0.044, 0] + d * 0.19 - w * 0.026], "Ink", [0, towards, 0])
    s.part = "Sign"
    s.box((0, -0.36, 0), (0.56, 0.26, 0.05), "Sun")
    s.box((0, -0.36, 0.01), (0.5, 0.2, 0.05), "Screen")
    s.part = "Body"
    for x in (-0.18, 0.18):
        s.pole((x, -0.24, 0), (x * 0.8, -0.12, 0), 0.012, 0.012, "Steel", 5)
    s.save("drone")


def tube(s, points, radius, material, seg=10):
    """A bent rod without gaps; its ends are closed."""
    points = [np.asarray(p, float) for p in points]
    ways = [solid.unit(points[min(i + 1, len(points) - 1)] - points[max(i - 1, 0)]) for i in range(len(points))]
    side = solid.unit(np.cross(ways[0], [0.1, 0.2, 1]))
    rings = []
    for way in ways:
        side = solid.unit(side - way * np.dot(side, way))
        rings.append([math.cos(a) * side + math.sin(a) * np.cross(way, side) for a in np.linspace(0, 2 * math.pi, seg + 1)])
    for i in range(len(points) - 1):
        for k in range(seg):
            out = [rings[i][k], rings[i][k + 1], rings[i + 1][k + 1], rings[i + 1][k]]
            at = [points[i], points[i], points[i + 1], points[i + 1]]
            s.face([p + d * radius for p, d in zip(at, out)], material, sum(out), 1, None, out)
    for i in (0, -1):
        s.face([points[i] + d * radius for d in rings[i][:-1]], material, ways[i] * (1 if i else -1))


class Duffel:
    """A soft box, as rings of (half its width, half its depth, height) from below upwards. Its ends are of another cloth."""
    END, ROUND = 0.37, 4.4

    def __init__(self, rows):
        self.rows = rows
        self.rings = [self.ring(*row) for row in rows]

    @classmethod
    def depth(cls, x, w, d):
        return d * max(0.0, 1 - min(1.0, abs(x / w)) ** cls.ROUND) ** (1 / cls.ROUND)

    @classmethod
    def ring(cls, w, d, y):
        """Runs round with a corner exactly where the cloths meet."""
        end = cls.END if w > cls.END else w * 0.8
        angle = math.acos((end / w) ** (cls.ROUND / 2))
        turn = [w * math.cos(a) ** (2 / cls.ROUND) for a in np.linspace(0, angle, 9)]
        front = turn + list(np.linspace(end, -end, 7)[1:-1]) + [-x for x in reversed(turn)]
        return [np.array([x, y, cls.depth(x, w, d)]) for x in front] + [np.array([x, y, -cls.depth(x, w, d)]) for x in reversed(front[1:-1])]

    def skin(self, s, material=None, inwards=False):
        """Soft all round."""
        count, sign = len(self.rings[0]), -1 if inwards else 1
        normals = []
        for i, ring in enumerate(self.rings):
            low, high = self.rings[max(i - 1, 0)], self.rings[min(i + 1, len(self.rings) - 1)]
            row = []
            for j in range(count):
                n = solid.unit(np.cross(high[j] - low[j], ring[(j + 1) % count] - ring[j - 1]))
                row.append(n * sign * (1 if np.dot(n, ring[j] * [1, 0, 1] + [0, 1e-3, 0]) >= 0 else -1))
            normals.append(row)
        for i in range(len(self.rings) - 1):
            for j in range(count):
                k = (j + 1) % count
                corners = [self.rings[i][j], self.rings[i][k], self.rings[i + 1][k], self.rings[i + 1][j]]
                out = [normals[i][j], normals[i][k], normals[i + 1][k], normals[i + 1][j]]
                cloth = material or ("ClothSide" if abs(corners[0][0] + corners[1][0]) / 2 > self.END else "Cloth")
                s.face(corners, cloth, sum(out), 1, None, out)

    def way(self, x, front, above=0.0):
        """Up the front or down the back at one place of its width, a little above the cloth."""
        sign = 1 if front else -1
        points = [np.array([x, y, sign * (self.depth(x, w, d) + above)]) for w, d, y in self.rows if w > abs(x) * 1.1]
        return points if front else points[::-1]


def strap(s, points, wide, material, thick=0.016):
    """A flat band along points that lie on cloth; it stands out a little."""
    half = np.array([wide / 2, 0, 0])
    outs = []
    for i in range(len(points)):
        way = points[min(i + 1, len(points) - 1)] - points[max(i - 1, 0)]
        outs.append(solid.unit(np.cross([1, 0, 0], way)))
    middle = sum(points) / len(points)
    if sum(np.dot(o, p - middle) for o, p in zip(outs, points)) < 0 or (np.ptp([p[2] for p in points]) < 0.1 and np.dot(outs[len(outs) // 2], [0, 0, points[0][2]]) < 0):
        outs = [-o for o in outs]
    for (p, a), (q, b) in zip(list(zip(points, outs)), list(zip(points, outs))[1:]):
        up, on = a * thick, b * thick
        s.face([p + up - half, p + up + half, q + on + half, q + on - half], material, a + b, 1, None, [a, a, b, b])
        for edge in (-1, 1):
            s.face([p + half * edge, q + half * edge, q + on + half * edge, p + up + half * edge], material, (edge, 0, 0), 0.8)


def kit():
    """The kit bag: "Bag" stands, "Lid" opens about its back edge, "Glow" shines out of it. Colour it by Cloth and ClothSide."""
    s = Solid(COLOURS)
    body = Duffel([(0.46, 0.23, 0.0), (0.54, 0.30, 0.014), (0.583, 0.333, 0.06), (0.60, 0.345, 0.14), (0.604, 0.348, 0.24), (0.592, 0.338, 0.34), (0.575, 0.325, 0.42)])
    lid = Duffel([(0.575, 0.325, 0.425), (0.57, 0.32, 0.46), (0.545, 0.30, 0.50), (0.49, 0.255, 0.535), (0.40, 0.19, 0.557), (0.28, 0.11, 0.568)])
    rim = Duffel([(0.53, 0.285, 0.30), (0.535, 0.29, 0.42)])
    s.part = "Bag"
    body.skin(s)
    rim.skin(s, "Lining", inwards=True)
    for outer, inner in zip(*[list(zip(r, r[1:] + r[:1])) for r in (body.rings[-1], rim.rings[-1])]):
        s.face([outer[0], outer[1], inner[1], inner[0]], "Shell", (0, 1, 0))
    s.face(body.rings[0], "Ink", (0, -1, 0), 0.6)
    # Piping where the cloths meet, and the zip round the mouth.
    for x in (-Duffel.END, Duffel.END):
        for front in (True, False):
            tube(s, body.way(x, front), 0.011, "Shell", 6)
    tube(s, body.rings[-1] + body.rings[-1][:1], 0.013, "Shell", 6)
    for x in (-0.235, 0.235):
        for front in (True, False):
            strap(s, body.way(x, front), 0.082, "Strap")
    for radius, deep, colour in ((0.122, 0.012, "Ink"), (0.106, 0.018, "Gold")):
        ring = [np.array([radius * math.sin(a), 0.21 + radius * math.cos(a), 0]) for a in np.linspace(0, 2 * math.pi, 29)]
        s.face([p + [0, 0, 0.348 + deep] for p in ring[:-1]], colour, (0, 0, 1))
        for p, q in zip(ring, ring[1:]):
            s.face([p + [0, 0, 0.33], q + [0, 0, 0.33], q + [0, 0, 0.348 + deep], p + [0, 0, 0.348 + deep]], colour, (p + q) / 2 - [0, 0.21, 0])
    s.text("Q", (0, 0.21, 0.368), 0.125, (0, 0, 1), "Ink")
    s.part = "Glow"
    s.face([p + [0, 0.04, 0] for p in rim.rings[0]], "Sun", (0, 1, 0))
    s.part = "Lid"
    lid.skin(s)
    s.face(lid.rings[-1], "Cloth", (0, 1, 0))
    Duffel([(w * 0.95, d * 0.95, y - 0.012) for w, d, y in lid.rows]).skin(s, "Lining", inwards=True)
    s.face([p * [0.95, 1, 0.95] - [0, 0.012, 0] for p in lid.rings[-1]], "Lining", (0, -1, 0), 0.8)
    for x in (-0.235, 0.235):
        strap(s, lid.way(x, True) + lid.way(x, False), 0.082, "Strap")
    # One handle, with a grip in its middle.
    arch = [np.array([-0.235 * math.cos(a), 0.59 + 0.21 * math.sin(a) ** 0.8, 0]) for a in np.linspace(0, math.pi, 25)]
    tube(s, arch, 0.03, "Strap")
    tube(s, arch[9:16], 0.042, "Ink", 12)
    s.box((0.30, 0.425, 0.335), (0.03, 0.075, 0.022), "Gold")
    s.save("kit")


def trophy():
    s = Solid(COLOURS)
    s.part = "Trophy"
    turned_body(s, [(0.0, 0.0), (0.2, 0.0), (0.21, 0.03), (0.21, 0.13), (0.17, 0.15), (0.0, 0.15)], "WoodDark", 28)
    s.box((0, 0.08, 0.205), (0.16, 0.06, 0.02), "Sun")
    turned_body(s, [(0.13, 0.15), (0.12, 0.18), (0.045, 0.22), (0.035, 0.3), (0.06, 0.34), (0.05, 0.37), (0.13, 0.43), (0.21, 0.56), (0.235, 0.72), (0.25, 0.74), (0.25, 0.77), (0.22, 0.77), (0.2, 0.72), (0.15, 0.5), (0.0, 0.45)], "Sun", 32)
    for side in (-1, 1):
        ring = [np.array([side * (0.22 + 0.13 * math.sin(a)), 0.6 + 0.11 * math.cos(a), 0]) for a in np.linspace(0.1, math.pi * 1.05, 11)]
        for p, q in zip(ring, ring[1:]):
            s.pole(p, q, 0.022, 0.022, "SunDark", 8)
    s.ball((0, 0.82, 0), (0.13, 0.13, 0.13), "Red", 18, 12)
    s.save("trophy")


def money():
    s = Solid(COLOURS)
    s.part = "Coin"
    turned_body(s, [(0.0, -0.03), (0.2, -0.03), (0.22, -0.02), (0.22, 0.02), (0.2, 0.03), (0.17, 0.03), (0.165, 0.02), (0.0, 0.02)], "Sun", 32)
    s.text("Q", (0, 0.035, 0), 0.2, (0, 1, 0.001), "SunDark")
    s.save("coin")
    s = Solid(COLOURS)
    s.part = "Gem"
    girdle = [np.array([0.22 * math.sin(a), 0.08, 0.22 * math.cos(a)]) for a in np.linspace(0, 2 * math.pi, 9)[:-1]]
    table = [np.array([0.13 * math.sin(a + 0.39), 0.17, 0.13 * math.cos(a + 0.39)]) for a in np.linspace(0, 2 * math.pi, 9)[:-1]]
    for i in range(8):
        j = (i + 1) % 8
        out = girdle[i] + girdle[j]
        s.face([girdle[i], girdle[j], (0, -0.22, 0)], ("Gem", "GemDark")[i % 2], out * [1, 0, 1] - [0, 0.3, 0])
        s.face([girdle[i], girdle[j], table[i]], "GemLight", out * [1, 0, 1] + [0, 0.4, 0])
        s.face([table[i], table[j], girdle[j]], "Gem", out * [1, 0, 1] + [0, 0.4, 0])
    s.face(table, "GemLight", (0, 1, 0))
    s.save("gem")
    s = Solid(COLOURS)
    s.part = "Phone"
    s.box((0, 0, 0), (0.085, 0.165, 0.014), "Ink")
    s.box((0, 0, 0.004), (0.074, 0.148, 0.012), "Glass")
    s.save("phone")


def build():
    solid.MODELS = os.path.join(os.path.dirname(solid.MODELS), "things")
    for make in (drone, kit, trophy, money):
        make()
