"""
The outdoor ground for a rope at 60 metres. Larger grounds stretch it: their seats, boards and towers move out with the rope.
The crowd is painted by the shader: its texture coordinates count seats along a row and rows upwards.
"""
import math

import numpy as np

import edge
from solid import Solid, around, unit

COLOURS = dict(Field="4E9A2E", Verge="4A9430", Rope="FFF8E6", RopeFoot="FFF8E6", Concrete="E9DCC8", Step="C9B79E", Wall="2456B4", Trim="FFC21F", Crowd="2F66C4",
               Roof="FFF6E4", RoofStripe="2F7BE8", Under="D9E6F5", Steel="F2EADB", SteelDark="5A6E94", Lamp="FFF9DC", Glass="7CC4EE", Window="6FA9CF",
               BoardBlue="1C63D8", BoardYellow="FFC21F", BoardRed="E23A33", BoardGreen="1FA866", BoardWhite="FFF6E4", BoardDark="15275A",
               Screen="16264F", ScreenGlow="FFD34A", Sight="FFFDF6", Leaf="4FA53A", LeafLight="74C043", Trunk="9A6B42", Brick="D9744A", Tile="C9483A",
               FlagBlue="2B7BF0", FlagYellow="FFC928", FlagRed="EA4238", Cloud="FFFFFF", Sea="3FB4D8", Sand="F2DCA4", Rock="B08A6E", Hill="7FBF6A", HillFar="9CCBA8", **edge.COLOURS)

SEAT = 0.78                                      # metres along a row
FIRST, ROWS, DEPTH, RISE = 72.5, 12, 1.1, 0.86   # the lower tier
TIERS = [(-37, 37), (60, 118), (242, 300)]       # where a second tier and a roof stand: behind the bowler and at both sides
PAVILION = (156, 204)                            # behind the batter


def turned(start, end, step):
    """Angles from start to end, about so far apart."""
    count = max(1, round((end - start) / step))
    return np.linspace(start, end, count + 1)


def tier(s, first, height, rows, depth, rise, start, end, open_=lambda degrees, row: 1, row0=0):
    """A slope of seats: one strip for each four rows, so that it stays round at the back as well."""
    for a, b in zip(turned(start, end, 3)[:-1], turned(start, end, 3)[1:]):
        for row in range(0, rows, 4):
            r0, r1 = first + row * depth, first + (row + 4) * depth
            y0, y1 = height + row * rise, height + (row + 4) * rise
            # Seats are counted on the front row, so that neighbours of different rows stay in line.
            u0, u1 = [round(math.radians(x) * first / SEAT, 3) for x in (a, b)]
            dark = [open_(a, row), open_(b, row), open_(b, row + 4), open_(a, row + 4)]
            s.face([around(a, r0, y0), around(b, r0, y0), around(b, r1, y1), around(a, r1, y1)], "Crowd", around((a + b) / 2, -1, 0) + [0, 1.2, 0], dark,
                   [(u0, row0 + row), (u1, row0 + row), (u1, row0 + row + 4), (u0, row0 + row + 4)])


def field(s):
    s.part = "Field"
    # Small pieces near the pitch keep the painted lines exact.
    for r0, r1 in ((0, 16), (16, 40), (40, 61)):
        for a in range(0, 360, 6):
            corners = [around(a, r0, 0), around(a, r1, 0), around(a + 6, r1, 0), around(a + 6, r0, 0)]
            s.face(corners[:3] if r0 == 0 else corners, "Field", [0, 1, 0])
    s.band([(61, 0, None, 1), (72.4, 0, "Verge", 1)], 0, 360, 60)
    rope(s)


# Half a pad of the rope, cut across: metres from its middle, height, how free it lies, and how far down on its picture.
PAD = [(0.0, 0.345, 1, 0.0), (0.11, 0.315, 1, 0.17), (0.22, 0.222, 0.98, 0.40), (0.31, 0.102, 0.85, 0.63), (0.355, 0.0, 0.55, 0.8)]
ROPE, PADS, PICTURED = 60.4, 162, 3        # where its middle is, how many lie all round, and how many are on the picture
# What lies at its foot: a shadow that fades away.
FOOT = [(0.30, 0.86), (0.45, 0.89), (0.85, 0.93)]


def rope(s):
    """Soft pads that lie end to end, pulled in where each is sewn up. What is written on them is painted by the game (BoundaryRope)."""
    s.part = "Rope"
    each = 360 / PADS
    # How plump a pad is along its way.
    plump = [(0.0, 0.80), (0.03, 0.96), (0.5, 1.02), (0.97, 0.96), (1.0, 0.80)]
    slopes = [unit(np.array([y0 - y1, x1 - x0])) for (x0, y0, *_), (x1, y1, *_) in zip(PAD, PAD[1:])]
    normals = [np.array([0, 1]), *(unit(a + b) for a, b in zip(slopes, slopes[1:])), slopes[-1]]
    for i in range(PADS):
        for (t0, thick0), (t1, thick1) in zip(plump, plump[1:]):
            a, b = (i + t0) * each, (i + t1) * each
            for side in (-1, 1):
                # It is read from left to right by those on the field and by those behind the rope.
                u0, u1 = [-side * (i % PICTURED + t) / PICTURED for t in (t0, t1)]
                for (x0, y0, o0, v0), (x1, y1, o1, v1), n0, n1 in zip(PAD, PAD[1:], normals, normals[1:]):
                    corners = [around(d, ROPE + side * x * thick, y * thick) for d, x, y, thick in ((a, x0, y0, thick0), (b, x0, y0, thick1), (b, x1, y1, thick1), (a, x1, y1, thick0))]
                    faces = [around(d, side * n[0], n[1]) for d, n in ((a, n0), (b, n0), (b, n1), (a, n1))]
                    s.face(corners, "Rope", sum(faces), [o0, o0, o1, o1], [(u0, v0), (u1, v0), (u1, v1), (u0, v1)], faces)
    for side in (-1, 1):
        for a, b in zip(turned(0, 360, 3)[:-1], turned(0, 360, 3)[1:]):
            for (x0, v0), (x1, v1) in zip(FOOT, FOOT[1:]):
                s.face([around(d, ROPE + side * x, 0.015) for d, x in ((a, x0), (b, x0), (b, x1), (a, x1))], "RopeFoot", [0, 1, 0], 1, [(0, v0), (1, v0), (1, v1), (0, v1)])


def boards(s):
    """The walls behind the running boards, which the game puts in front of them."""
    s.part = "Boards"
    for i in range(72):
        a = i * 5
        if min(abs((a + 2.5 + 180) % 360 - 180), abs((a + 2.5) % 360 - 180)) < 6:
            continue
        s.band([(68, 0, None, 0.8), (68.0, 1.25, "BoardDark", 1), (68.5, 1.25, "BoardWhite", 1), (68.6, 0, None, 1)], a, a + 5, 2)


def painted_boards(s):
    """For places without lamps: chunky boards with one big sign each: a ball, a bat's stripe, a star of two squares."""
    s.part = "Boards"
    kinds = [("BoardBlue", "BoardYellow"), ("BoardWhite", "BoardRed"), ("BoardYellow", "BoardDark"), ("BoardRed", "BoardWhite"), ("BoardDark", "BoardYellow"), ("BoardGreen", "BoardWhite")]
    for i in range(72):
        a = i * 5
        if min(abs((a + 2.5 + 180) % 360 - 180), abs((a + 2.5) % 360 - 180)) < 6:
            continue
        ground, sign = kinds[i // 2 % 6]
        s.band([(68, 0, None, 0.8), (68.15, 1.25, ground, 1), (68.5, 1.25, "BoardWhite", 1), (68.6, 0, None, 1)], a + 0.06, a + 4.94, 2)
        middle, inward = around(a + 2.5, 67.95, 0.68), -around(a + 2.5, 1, 0)
        side = np.array([inward[2], 0, -inward[0]])
        for k in range(-2, 3):
            at = middle + side * k * 1.12
            if i % 4 < 2:
                s.disc(at, 0.3 if k % 2 else 0.42, sign, inward, 10)
            else:
                s.face([at + side * x + np.array([0, y, 0]) for x, y in ((-0.42, -0.4), (0.02, -0.4), (0.42, 0.4), (-0.02, 0.4))], sign, inward)


def sight_screens(s):
    s.part = "SightScreens"
    for end in (0, 180):
        out = around(end, 1, 0)
        s.box(around(end, 69, 3.3), (13.5, 5.7, 0.3), "Sight", skip="bottom")
        for k in range(-3, 3):
            s.box(around(end, 68.84, 3.3) + np.array([k * 1.9 + 0.95, 0, 0]), (0.14, 5.7, 0.05), "Concrete", skip="bottom top")
        for x in (-6.9, 6.9):
            s.box(around(end, 69, 3.2) + np.array([x, 0, 0]), (0.35, 6.4, 0.5), "BoardBlue")
        s.box(around(end, 69, 6.3), (14.2, 0.4, 0.5), "BoardBlue")
        s.box(around(end, 69.2, 0.35) - out * 0.1, (14.2, 0.5, 0.6), "BoardBlue")


# What people have painted on bed sheets: where it hangs (degrees), the words, sheet and letters.
SHEETS = [(21, "HOWZAT!", "BoardWhite", "BoardRed"), (38, "HIT IT HERE", "BoardYellow", "BoardDark"), (53, "GO BLUE!", "BoardBlue", "BoardWhite"), (72, "ONE MORE!", "BoardWhite", "BoardBlue"),
          (108, "UP THE REDS", "BoardRed", "BoardWhite"), (143, "HI MUM!", "BoardYellow", "BoardRed"), (161, "CATCH!", "BoardWhite", "BoardGreen"), (199, "GO BLUE!", "BoardWhite", "BoardBlue"),
          (232, "SIX!", "BoardYellow", "BoardDark"), (252, "HI GRANDMA!", "BoardWhite", "BoardRed"), (291, "HIT IT HERE", "BoardWhite", "BoardDark"), (327, "BOWL HIM!", "BoardRed", "BoardYellow")]


def sheets(s):
    """They hang over the wall before the first row, a little crooked, and sag between their knots."""
    s.part = "Stands"
    for i, (a, words, cloth, ink) in enumerate(SHEETS):
        inward = -around(a, 1, 0)
        right = np.array([-inward[2], 0, inward[0]])
        wide, high, lean = 1.2 + 0.42 * len(words), 1.0, (0.05, -0.04, 0.02, -0.06)[i % 4]
        at = lambda x, y: around(a, 71.85, 2.92) + right * x + np.array([0, y + lean * x / wide, 0])
        xs = np.linspace(-wide / 2, wide / 2, 7)
        sag = [0, -0.07, -0.03, 0, -0.06, -0.05, 0]
        for (x0, y0), (x1, y1) in zip(zip(xs, sag), zip(xs[1:], sag[1:])):
            s.face([at(x0, y0), at(x1, y1), at(x1, y1 * 0.4 - high), at(x0, y0 * 0.4 - high)], cloth, inward, [1, 1, 0.86, 0.86])
        s.text(words, at(0, -0.53) + inward * 0.05, 0.56, inward, ink, most=wide - 0.5)


def lower_ring(s):
    s.part = "Stands"
    top = 2.6 + ROWS * RISE
    back = FIRST + ROWS * DEPTH
    s.band([(72.2, 0, None, 0.7), (72.2, 2.0, "Wall", 1), (72.1, 2.0, "Trim", 1), (72.1, 2.45, "Trim", 1), (FIRST, 2.6, "Concrete", 1)], 0, 360, 120)
    # The last rows sit below the balconies of the high stands.
    below = lambda degrees, row: 0.4 if row == ROWS and any(start <= (degrees + 60) % 360 - 60 <= end for start, end in TIERS) else 1
    tier(s, FIRST, 2.6, ROWS, DEPTH, RISE, 0, 360, below)
    s.band([(back, top, None, 1), (back + 1.6, top, "Concrete", 0.8)], 0, 360, 90)
    # Dark doors between the rows lead out of the stand.
    for a in range(15, 360, 30):
        inward = -around(a, 1, 0)
        side = np.array([inward[2], 0, -inward[0]])
        at = around(a, FIRST + 2.9, 0)
        base = 2.6 + 1.2
        s.box(at + np.array([0, base + 0.9, 0]), (3.4, 2.6, 1.5), "Concrete", yaw=a, skip="bottom front")
        s.face([at + inward * 0.8 + side * x + np.array([0, y + base, 0]) for x, y in ((-1.1, -0.2), (1.1, -0.2), (1.1, 1.7), (-1.1, 1.7))], "BoardDark", inward)


def grand_stand(s, start, end):
    """A second tier above the first one, and a bright roof that hangs far out over it."""
    s.part = "Stands"
    first, floor, rows = 82.0, 15.0, 12
    rise, depth = 0.95, 1.05
    back, top = first + rows * depth, floor + rows * rise
    n = len(turned(start, end, 3)) - 1
    # The front of the balcony, with a yellow line of lights.
    s.band([(86.5, 12.4, None, 0.5), (first - 0.5, 13.0, "Under", 0.65), (first - 0.5, 13.3, "Trim", 1), (first - 0.7, 13.3, "Wall", 1), (first - 0.7, 14.7, "Wall", 1),
            (first - 0.7, 15.1, "Trim", 1), (first, 15.1, "Concrete", 1)], start, end, n)
    tier(s, first, floor, rows, depth, rise, start, end, lambda _, row: (1, 0.92, 0.72, 0.42)[row // 4], 40)
    # Behind the last row are boxes for guests, and the dark below the roof.
    s.band([(back, top, None, 0.35), (back, top + 0.9, "Wall", 0.5), (back, top + 1.15, "Trim", 0.7), (back, top + 3.1, "Window", 0.7), (back, top + 3.3, "Trim", 0.6),
            (back, top + 4.5, "Wall", 0.2)], start, end, n)
    for a in turned(start, end, 1.5):
        s.box(around(a, back - 0.1, top + 2.1), (0.22, 2.0, 0.2), "SteelDark", yaw=a, skip="bottom top front", open_=0.5)
    # Behind the lower tier, under the balcony: rooms with glass.
    s.band([(87.3, 12.9 - 0.0, None, 0.5), (87.3, 13.0, "Glass", 0.5)], start, end, n)
    roof = top + 4.5
    for i, (a, b) in enumerate(zip(turned(start, end, 3)[:-1], turned(start, end, 3)[1:])):
        s.band([(back + 1, roof, None, 0.2), (back - 5, roof + 0.8, "RoofStripe" if i % 4 == 0 else "Under", 0.6), (first + 1, roof + 1.8, "RoofStripe" if i % 4 == 0 else "Under", 0.95)], a, b, 1)
        s.pole(around(a, back + 0.5, roof - 0.1), around(a, first + 1.4, roof + 1.6), 0.34, 0.2, "SteelDark", 4, 0.6)
        s.band([(first + 1, roof + 1.8, None, 1), (first + 0.6, roof + 1.8, "Roof", 1), (first + 0.6, roof + 3.0, "RoofStripe" if i % 4 == 0 else "Roof", 1), (back + 1, roof + 1.2, "Roof", 1)], a, b, 1)
    # Outside: walls, closed at both ends.
    for edge, sign in ((start, -1), (end, 1)):
        side = around(edge + 90 * sign, 1, 0)
        s.face([around(edge, r, y) for r, y in ((first - 0.7, 13), (first - 0.7, 15.1), (back, top), (back, top + 4.5), (back + 1.2, top + 4.5), (back + 1.2, 0), (86.5, 0), (86.5, 12.4))], "Wall", side, 0.6)
        # A line in the club's yellow climbs with the rows, and the guests' rooms look out at the side, too.
        s.face([around(edge, r, y) + side * 0.06 for r, y in ((first - 0.7, 15.1), (first - 0.7, 16.0), (back, top + 0.9), (back, top))], "Trim", side, 0.9)
        s.face([around(edge, r, y) + side * 0.06 for r, y in ((back - 3.4, top + 1.6), (back + 0.6, top + 1.6), (back + 0.6, top + 3.4), (back - 1.6, top + 3.4))], "Window", side, 0.8)
    for a in turned(start + 1.5, end - 1.5, 11):
        s.pole(around(a, back + 1.6, roof - 2), around(a, back - 2, roof + 7), 0.5, 0.4, "Steel", 5)
        s.pole(around(a, back - 2, roof + 6.8), around(a, first + 2, roof + 2.6), 0.16, 0.16, "SteelDark", 4)
        s.pole(around(a, back + 1.0, top + 3.8), around(a, back - 4.5, roof + 0.6), 0.28, 0.22, "Steel", 5, 0.8)
    for a in turned(start, end, 7):                       # flags on the edge of the roof
        flag(s, around(a, first + 1, roof + 2.9), 3.2, a, "FlagYellow" if round(a) % 2 else "FlagBlue")


def flag(s, foot, height, yaw, colour_, length=2.4):
    foot = np.asarray(foot, float)
    s.pole(foot, foot + [0, height, 0], 0.09, 0.07, "Steel", 4)
    side = around(yaw + 90, 1, 0)
    out = around(yaw, 1, 0)
    top = foot + [0, height, 0]
    for k in range(3):
        p = [top + side * length * i / 3 + out * 0.28 * math.sin(i * 2.1) for i in (k, k + 1)]
        h = [1.5 - 0.25 * i for i in (k, k + 1)]
        quad = [p[0], p[1], p[1] - [0, h[1], 0], p[0] - [0, h[0], 0]]
        for towards in (-out, out):
            s.face(quad, colour_, towards)


def pavilion(s, start, end):
    """The old house of the club, behind the batter: brick, a red roof, a balcony and a clock."""
    s.part = "Pavilion"
    middle = (start + end) / 2
    out = around(middle, 1, 0)
    side = np.array([out[2], 0, -out[0]])
    at = lambda x, y, r: out * r + side * x + np.array([0, y, 0])
    wide, base, top = 24, 12.6, 22.5
    front, back = 89.0, 100.0
    turn = middle
    s.box(at(0, (base + top) / 2, (front + back) / 2), (wide * 2, top - base, back - front), "Brick", yaw=turn, skip="bottom", open_=0.95)
    for level in (0, 1):
        y = base + 0.9 + level * 4.7
        for k in range(-7, 8):
            if abs(k) < 1 and level:
                continue
            s.box(at(k * 3.05, y + 1.65, front - 0.05), (2.0, 2.7, 0.3), "Roof", yaw=turn, skip="front")
            s.box(at(k * 3.05, y + 1.65, front - 0.15), (1.5, 2.2, 0.3), "Window", yaw=turn, skip="front")
        s.box(at(0, y - 0.35, front - 1.4), (wide * 2 + 1, 0.45, 3.2), "Roof", yaw=turn)
        s.box(at(0, y + 0.75, front - 2.9), (wide * 2 + 1, 0.22, 0.22), "Roof", yaw=turn)
        for k in range(-12, 13):
            s.box(at(k * 2.0, y + 0.25, front - 2.9), (0.16, 0.9, 0.16), "Roof", yaw=turn, skip="bottom top front")
    for x in (-wide, -wide / 2, wide / 2, wide):
        s.box(at(x, base + 4.8, front - 2.9), (0.5, 10, 0.5), "Roof", yaw=turn, skip="bottom")
    # The roof with three gables.
    eaves, ridge, over = top, top + 5.5, 3.4
    a, b, c, d = at(-wide - 1.4, eaves, front - over), at(wide + 1.4, eaves, front - over), at(wide + 1.4, eaves, back + 1), at(-wide - 1.4, eaves, back + 1)
    e, f = at(-wide + 4, ridge, (front + back) / 2 - 1), at(wide - 4, ridge, (front + back) / 2 - 1)
    s.face([a, b, f, e], "Tile", -out + [0, 1, 0])
    s.face([c, d, e, f], "Tile", out + [0, 1, 0])
    s.face([a, e, d], "Tile", -side + [0, 1, 0])
    s.face([b, c, f], "Tile", side + [0, 1, 0])
    s.face([a, b, c, d], "Under", [0, -1, 0], 0.6)
    for x in (-15, 0, 15):
        w, h = (4.6, 5.6) if x else (6.2, 8.2)
        l, r, t = at(x - w, eaves + 0.2, front - over - 0.4), at(x + w, eaves + 0.2, front - over - 0.4), at(x, eaves + h, front - over - 0.4)
        tb = at(x, eaves + h, front + 4.5)
        s.face([l, r, t], "Roof", -out)
        s.face([l, t, tb, at(x - w, eaves + 0.2, front + 4.5)], "Tile", -side + [0, 1, 0])
        s.face([r, t, tb, at(x + w, eaves + 0.2, front + 4.5)], "Tile", side + [0, 1, 0])
        if x == 0:
            s.disc(at(0, eaves + 3, front - over - 0.55), 1.9, "Trim", -out, 16)
            s.disc(at(0, eaves + 3, front - over - 0.65), 1.55, "Sight", -out, 16)
            s.box(at(0, eaves + 3.5, front - over - 0.72), (0.2, 1.2, 0.1), "BoardDark", yaw=turn)
            s.box(at(0.35, eaves + 2.95, front - over - 0.72), (0.8, 0.2, 0.1), "BoardDark", yaw=turn)
        else:
            s.disc(at(x, eaves + 1.9, front - over - 0.55), 1.0, "Glass", -out, 12)
    flag(s, at(0, ridge + 2.6, front - over + 2), 6, turn, "FlagBlue", 4)
    for x in (-wide + 4, wide - 4):
        flag(s, at(x, ridge, (front + back) / 2), 5, turn, "FlagYellow", 3)


def lights(s):
    """Four towers, each with a thick frame full of lamps."""
    s.part = "Lights"
    for a in (48, 132, 228, 312):
        foot, inward = around(a, 101, 0), -around(a, 1, 0)
        s.pole(foot, foot + [0, 40, 0], 1.5, 0.8, "Steel", 7)
        for k in range(3):
            s.pole(foot + [0, 10 + k * 10, 0], foot + [0, 11 + k * 10, 0], 1.5 - k * 0.16, 1.46 - k * 0.16, "RoofStripe", 7)
        head = foot + np.array([0, 43.5, 0]) + inward * 0.8
        s.box(head, (12.4, 8.8, 0.9), "SteelDark", yaw=a, tilt=-14)
        side = np.array([inward[2], 0, -inward[0]])
        down = inward * math.cos(math.radians(14)) - np.array([0, math.sin(math.radians(14)), 0])
        up = np.cross(side, down) * (1 if np.cross(side, down)[1] > 0 else -1)
        for i in range(5):
            for j in range(4):
                s.disc(head + side * (i - 2) * 2.35 + up * (j - 1.5) * 2.05 + down * 0.55, 0.88, "Lamp", down, 8)


SCREENS = (48, 312)


def score_screens(s):
    """Two big screens above the open parts of the ring. What they show is up to the game."""
    s.part = "Screens"
    for a in SCREENS:
        middle, inward = around(a, 90, 19.5), -around(a, 1, 0)
        s.box(middle, (17, 9.4, 1.2), "RoofStripe", yaw=a)
        s.box(middle + inward * 0.25, (16, 8.4, 1.2), "Screen", yaw=a)
        side = np.array([inward[2], 0, -inward[0]])
        s.box(middle + np.array([0, 5.3, 0]), (18, 1.2, 1.8), "Trim", yaw=a)
        for x in (-6, 6):
            s.pole(around(a, 90.5, 12) + side * x, around(a, 90.5, 15.5) + side * x, 0.5, 0.5, "Steel", 5)


def score_board(s):
    """The big board on posts beside the sight screen, where the striker reads it past the bowler. The game writes on it."""
    s.part = "ScoreBoard"
    for x in (-17.4, -10):
        s.box((x, 2.4, 69.9), (0.6, 4.8, 0.6), "SteelDark")
    s.box((-13.7, 5.2, 69.6), (11.2, 4.1, 1), "Trim")
    s.box((-13.7, 5.2, 69.3), (10.4, 3.4, 1), "Screen")


GAPS = [(38, 59), (119, 155), (205, 241), (301, 322)]      # between the high stands one sees the land


def rim(s):
    """The upper edge of the open parts of the ring, with flags."""
    s.part = "Stands"
    for start, end in GAPS:
        s.band([(87.4, 12.9, None, 1), (87.4, 14.0, "Wall", 1), (87.9, 14.0, "Trim", 1), (87.9, 12, None, 1)], start, end, 6)
        for a in turned(start + 3, end - 3, 6):
            if min(abs(a - screen) for screen in SCREENS) < 6:
                continue                                      # it would wave before what is shown there
            flag(s, around(a, 87.6, 14), 4.2, a, ("FlagRed", "FlagYellow", "FlagBlue")[round(a) % 3], 2.8)


def hills(s, chance, count=18, high=1.0, flat=1.0):
    for i in range(count):
        a, r = i * 360 / count + chance.uniform(-6, 6), chance.uniform(210, 290)
        far = r > 250
        s.ball(around(a, r, -14), (chance.uniform(50, 80) * flat, chance.uniform(34, 62 if far else 46) * high, chance.uniform(40, 60)), "HillFar" if far else "Hill", 12, 4, 0.1, (1, 0.9))


def spots(chance, near, far, step, room=1):
    """Places behind the open parts, so many degrees from the high stands: what is broad there must not grow through their roofs."""
    for start, end in GAPS:
        for a in turned(start + room, end - room, step):
            yield a, around(a + chance.uniform(-1, 1), chance.uniform(near, far), 0)


def green_land(s):
    """Round trees and soft hills."""
    s.part, chance = "GreenLand", np.random.default_rng(4)
    for a, foot in spots(chance, 97, 112, 4.3, 4):
        size = chance.uniform(0.85, 1.35)
        s.pole(foot, foot + [0, 13 * size, 0], 0.7, 0.5, "Trunk", 5, 0.8)
        for dx, dy, dz, w in ((0, 17, 0, 5.2), (2.8, 14.4, 1, 3.8), (-2.8, 14.8, -1, 3.9)):
            s.ball(foot + np.array([dx, dy, dz]) * size, np.array([w, w * 0.85, w]) * size, "LeafLight" if w > 5 else "Leaf", 8, 5)
    hills(s, chance)


def palm_coast(s):
    """Palms, islands and the sea."""
    s.part, chance = "PalmCoast", np.random.default_rng(7)
    s.band([(118, 9, None, 1), (420, 16, "Sea", 1)], 0, 360, 36)
    s.band([(108, 8, None, 1), (120, 9.4, "Sand", 1)], 0, 360, 36)
    for a, foot in spots(chance, 96, 108, 3.6, 6):
        high, lean = chance.uniform(24, 38), chance.uniform(-4, 4)
        side = around(a + 90, 1, 0)
        points = [foot + side * lean * t * t + [0, high * t, 0] for t in (0, 0.35, 0.7, 1)]
        for i, (p, q) in enumerate(zip(points, points[1:])):
            s.pole(p, q, 0.6 - i * 0.1, 0.5 - i * 0.1, "Trunk", 5, 0.9)
        top = points[-1]
        s.ball(top, (0.8, 0.7, 0.8), "Trunk", 6, 4)
        for k in range(8):
            d = around(k * 45 + a, 1, 0)
            w = np.cross([0, 1, 0], d) * 0.95
            spine = [top + d * x + [0, y, 0] for x, y in ((0.3, 0.4), (2.6, 1.3), (4.8, 0.3), (6.2, -1.8))]
            for i, (p, q) in enumerate(zip(spine, spine[1:])):
                u, v = w * (0.5, 1, 0.8)[i], w * (1, 0.8, 0.1)[i]
                for sign in (-1, 1):
                    piece = [p, q, q + v * sign - [0, 0.5, 0], p + u * sign - [0, 0.5, 0]]
                    s.face(piece, "LeafLight" if k % 2 else "Leaf", [0, 1, 0])
                    s.face(piece, "Leaf", [0, -1, 0], 0.8)
    for i in range(6):
        a = i * 60 + chance.uniform(-15, 15)
        s.ball(around(a, 300, 6), (chance.uniform(40, 75), chance.uniform(22, 44), 40), "HillFar", 12, 4, 0.1, (1, 0.9))


def towers(s, name, seed, tall, wide, colours, step=2.6):
    """A city looks over the wall: blocks with rows of windows."""
    s.part, chance = name, np.random.default_rng(seed)
    for ring, (near, far) in enumerate(((112, 130), (150, 185))):
        for a in np.arange(0, 360, step * (1 + ring)):
            foot = around(a + chance.uniform(-1, 1), chance.uniform(near, far), 0)
            high, width = chance.uniform(*tall) * (1 + 0.45 * ring), chance.uniform(*wide)
            colour_ = colours[chance.integers(len(colours))]
            s.box(foot + [0, high / 2, 0], (width, high, width), colour_, yaw=a, skip="bottom front", open_=0.95)
            if ring == 0:
                inward = -around(a, 1, 0)
                side = np.array([inward[2], 0, -inward[0]])
                for y in np.arange(17, high - 2, 3.6):
                    at = foot + inward * (width / 2 + 0.06) + [0, y, 0]
                    s.face([at - side * width * 0.38, at + side * width * 0.38, at + side * width * 0.38 + [0, 1.5, 0], at - side * width * 0.38 + [0, 1.5, 0]], "Window", inward)
            if chance.random() < 0.3:
                s.box(foot + [0, high + 1.2, 0], (width * 0.4, 2.4, width * 0.4), "Roof", yaw=a, skip="bottom")


def dunes(s):
    """Sand, far domes and a few date palms."""
    s.part, chance = "Dunes", np.random.default_rng(9)
    hills(s, chance, 20, 0.55, 1.3)
    for a, foot in spots(chance, 112, 134, 7):
        width, high = chance.uniform(13, 20), chance.uniform(21, 30)
        s.box(foot + [0, high / 2, 0], (width, high, width), "Roof", yaw=a, skip="bottom front")
        s.ball(foot + [0, high, 0], (width * 0.42, width * 0.5, width * 0.42), "Tile", 10, 5, 0)
        s.pole(foot + [0, high + width * 0.48, 0], foot + [0, high + width * 0.48 + 3, 0], 0.2, 0.05, "Trim", 4)
        minaret = foot + around(a + 90, width * 0.8, 0)
        s.pole(minaret, minaret + [0, high + 11, 0], 1.5, 1.2, "Roof", 8)
        s.ball(minaret + [0, high + 11, 0], (1.7, 2.6, 1.7), "Tile", 8, 5, 0)


def table_mountain(s):
    """A mountain with a flat top, and thorn trees like umbrellas."""
    s.part, chance = "TableMountain", np.random.default_rng(12)
    hills(s, chance, 16, 0.6)
    for middle, wide, high in ((48, 44, 100), (312, 34, 78), (12, 40, 88), (140, 38, 92), (222, 44, 104)):
        rows = [(300, -5, wide), (280, high * 0.55, wide * 0.8), (276, high, wide * 0.66)]
        for (r0, y0, w0), (r1, y1, w1) in zip(rows, rows[1:]):
            for k in range(8):
                u0, u1 = k / 4 - 1, (k + 1) / 4 - 1
                jut = 6 if k % 2 else 0
                s.face([around(middle + u0 * w0 / 2, r0 + jut, y0), around(middle + u1 * w0 / 2, r0 + 6 - jut, y0), around(middle + u1 * w1 / 2, r1 + 6 - jut, y1), around(middle + u0 * w1 / 2, r1 + jut, y1)],
                       "Rock", -around(middle, 1, 0) + [0, 0.3, 0], [0.8, 0.8, 1, 1])
    for a, foot in spots(chance, 98, 110, 4.4, 6):
        high = chance.uniform(20, 27)
        s.pole(foot, foot + [0, high, 0], 0.7, 0.4, "Trunk", 5)
        s.ball(foot + [0, high + 0.6, 0], (7.5, 1.7, 7.5), "Leaf", 10, 4)
        s.ball(foot + [2, high + 2.2, 1], (5, 1.3, 5), "LeafLight", 10, 4)


def high_mountains(s):
    """Peaks with snow on them, and dark firs."""
    s.part, chance = "HighMountains", np.random.default_rng(15)
    for i in range(16):
        a, r, high = i * 22.5 + chance.uniform(-5, 5), chance.uniform(230, 300), chance.uniform(70, 125)
        foot, wide = around(a, r, -6), chance.uniform(48, 70)
        for k in range(7):
            d0, d1 = (around(a + j * 360 / 7, 1, 0) for j in (k, k + 1))
            low, up = 0.62, 0.38
            s.face([foot + d0 * wide, foot + d1 * wide, foot + d1 * wide * up + [0, high * low, 0], foot + d0 * wide * up + [0, high * low, 0]], "Rock" if k % 2 else "HillFar", d0 + d1 + [0, 0.6, 0], [0.85, 0.85, 1, 1])
            s.face([foot + d0 * wide * up + [0, high * low, 0], foot + d1 * wide * up + [0, high * low, 0], foot + [0, high, 0]], "Cloud", d0 + d1 + [0, 0.8, 0])
    hills(s, chance, 14, 0.7)
    for a, foot in spots(chance, 96, 112, 3.1, 3):
        high = chance.uniform(20, 28)
        for k in range(3):
            s.pole(foot + [0, high * (0.3 + 0.2 * k), 0], foot + [0, high * (0.62 + 0.2 * k), 0], 4.6 - k * 1.2, 0.1, "Leaf" if k < 2 else "LeafLight", 7, (0.8, 0.9, 1)[k])


def harbour(s):
    """White sails of a great hall, a bridge and the water between them."""
    s.part, chance = "Harbour", np.random.default_rng(18)
    s.band([(112, 9, None, 1), (420, 15, "Sea", 1)], 0, 360, 36)
    for middle in (48, 222):
        side, out = around(middle + 90, 1, 0), around(middle, 1, 0)
        s.box(around(middle, 140, 9), (100, 8, 34), "Brick", yaw=middle, skip="bottom front")
        for k, (x, high, wide) in enumerate(((-36, 34, 19), (-17, 48, 24), (6, 58, 27), (30, 38, 20))):
            foot, tip = around(middle, 140, 12) + side * x, around(middle, 140, 12 + high) + side * (x + wide * 0.75)
            for depth in (-1, 1):
                edge = foot + out * depth * wide * 0.55 - side * wide * 0.3
                heel = foot + out * depth * 0.6 + side * wide * 0.9
                s.face([edge, heel, tip], "Sight", out * depth - side * 0.2 + [0, 0.3, 0], [0.85, 0.85, 1])
            s.face([foot - out * wide * 0.55 - side * wide * 0.3, foot + out * wide * 0.55 - side * wide * 0.3, tip], "Sight", -side + [0, 0.3, 0], [0.75, 0.75, 1])
    for middle in (312, 137):
        side = around(middle + 90, 1, 0)
        at = lambda u, y: around(middle, 190, y) + side * u
        for u in np.arange(-70, 70, 7.0):
            y0, y1 = (16 + 42 * (1 - (x / 72) ** 2) for x in (u, u + 7))
            s.pole(at(u, y0), at(u + 7, y1), 1.5, 1.5, "Wall", 4)
            s.pole(at(u, 24), at(u, max(24.1, y0)), 0.5, 0.5, "Wall", 4)
        s.box(at(0, 23), (150, 2.4, 6), "Steel", yaw=middle)
        for u in (-74, 74):
            s.box(at(u, 18), (9, 40, 9), "Roof", yaw=middle, skip="bottom")
    for a, foot in spots(chance, 96, 108, 6):
        for dx, w in ((0, 5.2), (3, 3.8)):
            s.ball(foot + np.array([dx, 15, 0]), (w, w, w), "Leaf" if dx else "LeafLight", 8, 5)
        s.pole(foot, foot + [0, 14, 0], 0.6, 0.5, "Trunk", 5)


def clouds(s):
    s.part, chance = "Clouds", np.random.default_rng(3)
    for i in range(11):
        a, r, y = i * 33 + chance.uniform(-8, 8), chance.uniform(300, 380), chance.uniform(95, 170)
        size = chance.uniform(0.8, 1.5)
        # Half hidden behind a high roof, a cloud would seem to lie on it.
        if any(start - 16 < a % 360 < end + 16 or start - 16 < a % 360 - 360 < end + 16 for start, end in TIERS):
            y = r * chance.uniform(0.6, 0.75)
        side = around(a + 90, 1, 0)
        for x, w, h in ((0, 26, 15), (22, 18, 10), (-23, 17, 9), (40, 10, 5.5), (-39, 9, 5)):
            s.ball(around(a, r, y) + side * x * size + [0, (h - 15) * 0.55 * size, 0], np.array([w, h, w]) * size, "Cloud", 10, 6, -1, (1, 0.86))


def build():
    s = Solid(COLOURS)
    field(s)
    boards(s)
    edge.build(s)
    sight_screens(s)
    lower_ring(s)
    sheets(s)
    for start, end in TIERS:
        grand_stand(s, start, end)
    pavilion(s, *PAVILION)
    lights(s)
    score_screens(s)
    score_board(s)
    rim(s)
    clouds(s)
    # What lies behind the stands is another part for each ground.
    for land in (green_land, palm_coast, dunes, table_mountain, high_mountains, harbour):
        land(s)
    towers(s, "OldCity", 21, (18, 34), (9, 15), ("Brick", "Roof", "Trim", "Concrete", "Tile"))
    towers(s, "NewCity", 22, (34, 78), (10, 15), ("Glass", "Steel", "RoofStripe", "Concrete"))
    s.save("stadium")
    edge.build_people()
