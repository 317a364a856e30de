"""
Things that stand in places: the little drone that is the umpire, the kit bag that is opened, trophy, coin, gem and phone.
Each is a model of its own in assets/models/things; parts that move are apart and turn about their own middle.
"""
import math

import numpy as np

import kitbag
from solid import Solid

COLOURS = dict(Shell="FFF6E4", Blue="1E6FE0", BlueDark="154FA8", Sun="FFC21F", SunDark="D98F0B", Ink="16225A", Steel="8FA6D8", Screen="1B2F6B", Eye="7FE3FF", Red="E5392E",
               Wood="D9974F", WoodDark="8A5A2E", Gem="35D6B4", GemLight="8CF5DC", GemDark="0E9C86", Cloth="1E6FE0", ClothSide="FFC21F", Strap="E5392E", Glass="8FD0F2", Lining="3F54A8", Gold="FFC21F", Coin="FFB01E", Amber="C46E00")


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
        # Inside their ring and as thick as it: seen from the side, thin blades would break up into specks. An even number, so that they turn about their hub.
        s.part = f"Rotor{i + 1}"
        for turn in range(4):
            a = turn * math.pi / 2 + i
            d, w = np.array([math.sin(a), 0, math.cos(a)]), np.array([math.cos(a), 0, -math.sin(a)])
            for y, towards in ((0.012, -1), (0.03, 1)):
                s.face([hub + d * 0.03 + [0, y, 0] - w * 0.02, hub + d * 0.03 + [0, y, 0] + w * 0.02, hub + d * 0.2 + [0, y, 0] + w * 0.034, hub + d * 0.2 + [0, y, 0] - w * 0.034], "Ink", [0, towards, 0])
            for side in (-1, 1):
                s.face([hub + d * 0.03 + [0, 0.012, 0] + w * 0.02 * side, hub + d * 0.2 + [0, 0.012, 0] + w * 0.034 * side, hub + d * 0.2 + [0, 0.03, 0] + w * 0.034 * side, hub + d * 0.03 + [0, 0.03, 0] + w * 0.02 * side], "Ink", w * side)
    s.part = "Sign"
    s.box((0, -0.36, 0), (0.56, 0.26, 0.05), "Sun")
    s.box((0, -0.36, 0.01), (0.5, 0.2, 0.05), "Screen")
    s.part = "Body"
    for x in (-0.18, 0.18):
        s.pole((x, -0.24, 0), (x * 0.8, -0.12, 0), 0.012, 0.012, "Steel", 5)
    s.save("drone", "things")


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
    ball(s, np.array([0, 0.82, 0]), 0.13)
    s.save("trophy", "things")


def ball(s, middle, radius):
    """Of leather, with two rows of stitches that run round it aslant."""
    s.ball(middle, (radius, radius, radius), "Red", 18, 12)
    across = np.array([0.62, 0.55, 0.56])
    side = np.cross(across, (0, 1, 0))
    side /= np.linalg.norm(side)
    up = np.cross(side, across) / np.linalg.norm(across)
    across /= np.linalg.norm(across)
    for row in (-1, 1):
        for k in range(20):
            a, b = (2 * math.pi * (k + share) / 20 for share in (0.14, 0.86))
            s.pole(*(middle + across * row * 0.02 + (side * math.cos(x) + up * math.sin(x)) * radius * 0.985 for x in (a, b)), 0.0075, 0.0075, "Shell", 5)


def money():
    s = Solid(COLOURS)
    s.part = "Coin"
    # Struck on both sides, and with the dark rim that drawn coins have.
    turned_body(s, [(0.225, -0.02), (0.225, 0.02)], "SunDark", 32)
    for side in (-1, 1):
        ring = [(0.225, 0.02), (0.2, 0.03), (0.155, 0.034), (0.142, 0.024), (0.0, 0.024)]
        for (outer, inner), material in zip(zip(ring, ring[1:]), ("Ink", "Coin", "SunDark", "Coin")):
            turned_body(s, [outer, inner] if side > 0 else [(r, -y) for r, y in (inner, outer)], material, 32)
        s.text("Q", (0, 0.03 * side, 0), 0.19, (0, side, 0.001), "Amber")
    s.save("coin", "things")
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
    s.save("gem", "things")
    s = Solid(COLOURS)
    s.part = "Phone"
    s.box((0, 0, 0), (0.085, 0.165, 0.014), "Ink")
    s.box((0, 0, 0.004), (0.074, 0.148, 0.012), "Glass")
    s.save("phone", "things")


def build():
    for make in (drone, trophy, money):
        make()
    kitbag.build(COLOURS)
