"""
The kit bag: "Bag" stands, "Lid" opens about its back edge, "Glow" shines out of it. The game colours it by Cloth and Sun.
Cloth hangs between a stiff bottom and a zip, so it bellies out; piping runs where pieces are sewn together.
"""
import math

import numpy as np

from solid import Solid, unit

SQUARE = 3.4            # how square it is seen from above: 2 is an ellipse
END, MIDDLE = 7, 11     # pieces of a ring from the end to a seam, and from there to the middle of the wall
HALF = 2 * (END + MIDDLE)
RIM, BACK = 0.42, 0.31  # where the lid lies, and its hinge behind
# Half width, half depth and height of the cloth from below upwards.
BELLY = [(0.475, 0.235, 0.03), (0.53, 0.28, 0.045), (0.565, 0.308, 0.085), (0.59, 0.328, 0.15), (0.6, 0.336, 0.22), (0.594, 0.33, 0.3), (0.576, 0.318, 0.37), (0.56, 0.31, RIM)]
# It ends in a ridge, so that the seams run straight over it.
DOME = [(0.562, 0.312, RIM + 0.012), (0.558, 0.305, 0.455), (0.545, 0.28, 0.495), (0.525, 0.23, 0.528), (0.505, 0.155, 0.55), (0.495, 0.075, 0.56), (0.49, 0.0, 0.563)]
ENDS = 0.72             # the end pieces begin at this share of the half width


def depth(x, width, deep):
    """How far the wall lies from the middle line at this place."""
    return deep * max(0.0, 1 - abs(x / width) ** SQUARE) ** (1 / SQUARE)


def ring(width, deep, y):
    """From the right end round: END points to the first seam, MIDDLE more to the middle of the wall, and so on."""
    seam = math.atan2(depth(ENDS, 1, 1), ENDS)
    quarter = [*np.linspace(0, seam, END, endpoint=False), *np.linspace(seam, math.pi / 2, MIDDLE, endpoint=False)]
    half = quarter + [math.pi - t for t in (math.pi / 2, *reversed(quarter[1:]))]
    points = []
    for t in half + [t + math.pi for t in half]:
        c, s = math.cos(t), math.sin(t)
        r = (abs(c) ** SQUARE + abs(s) ** SQUARE) ** (-1 / SQUARE)
        points.append(np.array([c * r * width, y, s * r * deep]))
    return points


def cloth(i):
    """Which cloth the piece after a ring's point is cut from."""
    return "Cloth" if END <= i % HALF < HALF - END else "ClothSide"


def skin(s, rows, colour, shades):
    """Cloth over rings of the same number of points, smooth everywhere. colour: of a piece, by its number in the ring."""
    rings = [ring(*row) for row in rows]
    count = len(rings[0])
    normals = []
    for k, points in enumerate(rings):
        below, above = rings[max(0, k - 1)], rings[min(len(rings) - 1, k + 1)]
        line = []
        for i in range(count):
            across = points[(i + 1) % count] - points[i - 1]
            up = above[i] - below[i]
            line.append(unit(np.cross(up, across)) if np.linalg.norm(np.cross(up, across)) > 1e-9 else np.array([0, 1.0, 0]))
        normals.append([n if np.dot(n, p * [1, 0, 1] + [0, 0.02 if k else 0, 0]) >= 0 or n[1] > 0.9 else -n for n, p in zip(line, points)])
    for k in range(len(rings) - 1):
        low, high, n0, n1 = rings[k], rings[k + 1], normals[k], normals[k + 1]
        for i in range(count):
            j = (i + 1) % count
            corners, ns, dark = [low[i], low[j], high[j], high[i]], [n0[i], n0[j], n1[j], n1[i]], [shades[k]] * 2 + [shades[k + 1]] * 2
            s.face(corners, colour(i), sum(ns), dark, None, ns)
    return rings


def tube(s, points, radius, material, seg=10, closed=False, open_=1.0):
    """A cord without gaps: its rings are shared where it bends."""
    points = [np.asarray(p, float) for p in points]
    count, rings = len(points), []
    side = None
    for i, p in enumerate(points):
        before, after = (points[i - 1], points[(i + 1) % count]) if closed else (points[max(0, i - 1)], points[min(count - 1, i + 1)])
        along = unit(after - before)
        if side is None:
            side = np.cross(along, [0, 0, 1] if abs(along[2]) < 0.9 else [1, 0, 0])
        side = unit(side - along * np.dot(side, along))
        across = np.cross(along, side)
        rings.append([math.cos(a) * side + math.sin(a) * across for a in np.linspace(0, 2 * math.pi, seg, endpoint=False)])
    for i in range(count if closed else count - 1):
        j = (i + 1) % count
        # Where a closed cord ends its ring may have turned: the nearest points belong together.
        shift = max(range(seg), key=lambda k: np.dot(rings[i][0], rings[j][k])) if j == 0 else 0
        for a in range(seg):
            b = (a + 1) % seg
            ns = [rings[i][a], rings[i][b], rings[j][(b + shift) % seg], rings[j][(a + shift) % seg]]
            s.face([points[i] + ns[0] * radius, points[i] + ns[1] * radius, points[j] + ns[2] * radius, points[j] + ns[3] * radius], material, sum(ns), open_, None, ns)


def strap(s, x, side, top, width=0.085, thick=0.014):
    """A webbing sewn to the wall from the bottom up to where the handle begins."""
    heights = np.linspace(0.035, top, 12)
    rows = list(zip(*BELLY))

    def at(px, y, out):
        w, d = (np.interp(y, rows[2], rows[k]) for k in (0, 1))
        return np.array([px, y, side * (depth(px, w, d) + out)])
    for y0, y1 in zip(heights, heights[1:]):
        lines = [(at(x + e * width / 2, y0, o), at(x + e * width / 2, y1, o)) for e, o in ((-1, -0.01), (-1, thick), (1, thick), (1, -0.01))]
        for (a, b), (c, d), towards in zip(lines, lines[1:], ((-1, 0, 0), (0, 0, side), (1, 0, 0))):
            s.face([a, c, d, b], "Strap", towards, 0.85 if towards[0] else 1)
    # Two rows of stitches hold it.
    for y in (top - 0.03, top - 0.09):
        s.box(at(x, y, thick + 0.001), (width * 0.72, 0.008, 0.004), "Shell")


def build(colours):
    s = Solid(colours)
    s.part = "Bag"
    base = ring(0.475, 0.235, 0.0)
    skin(s, [(0.46, 0.22, 0.0), (0.485, 0.245, 0.012), (0.485, 0.245, 0.035)], lambda *_: "Ink", [0.6, 0.7, 0.8])
    s.face(base, "Ink", (0, -1, 0), 0.6)
    rings = skin(s, BELLY, cloth, [0.72, 0.8, 0.88, 0.95, 1, 1, 1, 0.96])
    # Piping on the four seams of the ends, and a rim.
    for i in (END, HALF - END, HALF + END, 2 * HALF - END):
        tube(s, [r[i] for r in rings], 0.011, "Shell", 8)
    tube(s, ring(0.56, 0.31, RIM), 0.016, "Ink", 8, True)
    # What one sees of its inside while the lid is open.
    skin(s, [(0.545, 0.295, RIM - 0.07), (0.55, 0.3, RIM + 0.008)], lambda *_: "Lining", [0.5, 0.8])
    s.face(ring(0.545, 0.295, RIM - 0.005), "Lining", (0, 1, 0), 0.7)
    for side in (-1, 1):
        for x in (-0.25, 0.25):
            strap(s, x, side, 0.36)
        front = depth(0.25, 0.578, 0.318)
        # The front handle stands, the back one hangs: the lid falls that way.
        high = 0.29 if side > 0 else -0.24
        lean = 0.07 if side > 0 else 0.045
        points = []
        for t in np.linspace(0, 1, 25):
            lift = math.sin(math.pi * t) ** 0.55
            points.append((-0.25 * math.copysign(abs(math.cos(math.pi * t)) ** 0.8, math.cos(math.pi * t)), 0.345 + high * lift, side * (front + 0.014 + lean * lift)))
        tube(s, points, 0.023, "Strap", 12)
        if side > 0:
            tube(s, points[9:16], 0.034, "Ink", 12)
    # The badge, sewn on.
    plate = [np.array([0.125 * math.cos(a), 0.205 + 0.105 * math.sin(a), 0.352]) for a in np.linspace(0, 2 * math.pi, 40, endpoint=False)]
    tube(s, plate, 0.014, "Gold", 8, True)
    s.face(plate, "Shell", (0, 0, 1))
    s.disc((0, 0.205, 0.356), 0.068, "Red", (0, 0, 1), 32)
    for x in (-1, 1):
        tube(s, [(x * (0.02 + 0.012 * math.cos(a * 2.2)), 0.205 + 0.062 * math.sin(a), 0.358) for a in np.linspace(-1.35, 1.35, 12)], 0.004, "Shell", 6)
    for x in (-1, 1):
        # A ring at each end, for a shoulder belt.
        s.box((x * 0.598, 0.3, 0), (0.03, 0.09, 0.07), "Strap")
        tube(s, [(x * (0.625 + 0.004 * math.cos(a)), 0.27 + 0.035 * math.sin(a), 0.035 * math.cos(a)) for a in np.linspace(0, 2 * math.pi, 16, endpoint=False)], 0.008, "Steel", 6, True)
    s.part = "Glow"
    s.face(ring(0.535, 0.287, RIM + 0.003), "Sun", (0, 1, 0))
    s.part = "Lid"
    skin(s, DOME, cloth, [0.9, 1, 1, 1, 1, 1, 1])
    s.face(ring(0.552, 0.302, RIM + 0.014), "Lining", (0, -1, 0), 0.7)
    tube(s, ring(0.562, 0.312, RIM + 0.022), 0.012, "Shell", 8, True)
    # The zip's two pullers.
    for x in (-0.05, 0.05):
        s.box((x, RIM + 0.022, 0.33), (0.05, 0.02, 0.022), "Steel")
        s.box((x * 1.3, RIM - 0.012, 0.342), (0.02, 0.06, 0.01), "Gold")
    s.save("kit", "things")
