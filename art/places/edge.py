"""What is to be found between the rope and the boards: the benches of both sides, the television, and what the groundsmen need, as one part of the
stadium. Who is there, ball girls, photographers, stewards, has a model of his own (bystanders.glb): places.json tells where each of them stands."""
import math

import numpy as np

from folk import Folk, limbs, turn
from solid import Solid, around, unit

COLOURS = dict(SkinLight="E8AE82", SkinBrown="A5683E", SkinDark="5E3722", HairDark="2B1B16", HairFair="C98F4A", KitBlue="1E6FD9", KitRed="D82C2C", KitSun="FFC629", KitWhite="F6F3EA",
               Vest="D8F03A", Denim="33538C", Canvas="F4EEDF", Plank="B98A58", PlankDark="A2774A", Lining="7F93B5", Lens="23252E", Metal="A9B4C6", Rubber="2A2D38")
SKIN, HAIR = ("SkinLight", "SkinBrown", "SkinDark"), ("HairDark", "HairDark", "HairFair")


class Spot:
    """A place on the ring and the axes of somebody who stands there: his right, up, and ahead."""

    def __init__(self, degrees, r, turn=180):
        self.at, self.yaw = around(degrees, r, 0), degrees + turn
        self.ahead, self.right = around(self.yaw, 1, 0), around(self.yaw + 90, 1, 0)

    def __call__(self, x, y, z=0.0):
        return self.at + self.right * x + np.array([0, y, 0]) + self.ahead * z


def person(s, p, look, shirt, legs, pose, cap=None):
    """pose: stand, kneel, ground (sits with crossed legs). Everybody is as large as those who play."""
    skin, hair = SKIN[look % 3], HAIR[look // 3 % 3]
    hips = {"stand": 0.98, "kneel": 0.62, "ground": 0.20}[pose]
    for side in (-1, 1):
        foot = {"stand": p(0.14 * side, 0.06, 0.02), "kneel": p(0.16 * side, 0.06, 0.42 if side > 0 else -0.32), "ground": p(-0.16 * side, 0.10, 0.40)}[pose]
        knee = {"stand": p(0.14 * side, 0.52, 0.05), "kneel": p(0.16 * side, 0.60 if side > 0 else 0.12, 0.42 if side > 0 else 0.05), "ground": p(0.42 * side, 0.24, 0.30)}[pose]
        s.pole(p(0.10 * side, hips, 0), knee, 0.12, 0.10, legs, 6)
        s.pole(knee, foot, 0.10, 0.08, legs, 6)
        s.ball(foot + p.ahead * 0.06, (0.10, 0.07, 0.14), "KitWhite", 6, 4)
        hand = {"stand": p(0.20 * side, hips + 0.10, 0.18), "kneel": p(0.10 * side, hips + 0.62, 0.34), "ground": p(0.24 * side, hips + 0.10, 0.30)}[pose]
        elbow = p(0.36 * side, hips + 0.30, 0.06)
        s.pole(p(0.24 * side, hips + 0.56, 0), elbow, 0.09, 0.075, shirt, 5)
        s.pole(elbow, hand, 0.06, 0.055, skin, 5)
    s.pole(p(0, hips - 0.06, 0), p(0, hips + 0.38, 0), 0.21, 0.25, shirt, 8)
    s.pole(p(0, hips + 0.38, 0), p(0, hips + 0.64, 0), 0.25, 0.10, shirt, 8)
    head = hips + 0.88
    s.ball(p(0, head, 0.01), (0.215, 0.235, 0.215), skin, 9, 7)
    for side in (-1, 1):
        s.ball(p(0.078 * side, head + 0.025, 0.185), (0.034, 0.046, 0.034), "Lens", 5, 3)
    s.ball(p(0, head - 0.035, 0.215), (0.03, 0.028, 0.03), skin, 5, 3)
    s.box(p(0, head - 0.105, 0.185), (0.085, 0.022, 0.03), "Lens", yaw=p.yaw, skip="bottom top left right back")
    s.ball(p(0, head + 0.06, -0.03), (0.226, 0.215, 0.222), cap or hair, 9, 5)
    if cap:
        s.box(p(0, head + 0.08, 0.25), (0.24, 0.035, 0.20), cap, yaw=p.yaw)


def bench(s, degrees, shirt, cap):
    """Under a round roof. Who stands before it is the game's own: places.json tells where."""
    middle = Spot(degrees, 65.6)
    width = 5.6
    s.box(middle(0, 0.11, -0.1), (width, 0.22, 2.0), "Concrete", yaw=middle.yaw, skip="bottom top")
    # Planks: the floor is seen from close by when the whole bench jumps up.
    for i in range(7):
        s.box(middle(0, 0.225, -0.957 + i * 0.286), (width, 0.03, 0.274), "PlankDark" if i % 2 else "Plank", yaw=middle.yaw, skip="bottom")
    s.box(middle(0, 0.62, -0.35), (width - 0.5, 0.10, 0.5), shirt, yaw=middle.yaw)
    s.box(middle(0, 1.0, -0.66), (width - 0.5, 0.66, 0.08), shirt, yaw=middle.yaw)
    # What five players leave on their bench: a stripe and panels behind them, bottles, bags, and a bat that leans there.
    s.box(middle(0, 1.22, -0.61), (width - 0.5, 0.09, 0.02), cap, yaw=middle.yaw, skip="back")
    for i in range(6):
        s.box(middle(-2.3 + i * 0.92, 0.93, -0.61), (0.05, 0.44, 0.02), cap, yaw=middle.yaw, skip="back")
    for i, x in enumerate((-2.2, -1.35, -0.5, 0.45, 1.3, 2.2)):
        s.pole(middle(x, 0.67, -0.3), middle(x, 0.87, -0.3), 0.055, 0.055, "KitWhite" if i % 2 else "Glass", 10)
        s.pole(middle(x, 0.87, -0.3), middle(x, 0.91, -0.3), 0.055, 0.032, "KitWhite" if i % 2 else "Glass", 10)
        s.pole(middle(x, 0.91, -0.3), middle(x, 0.97, -0.3), 0.036, 0.032, cap, 10, cap=True)
    for x, look in ((-1.75, cap), (0.9, "KitWhite")):
        s.soft(middle(x, 0.79, -0.32), (0.54, 0.25, 0.30), 0.1, look, yaw=middle.yaw)
        for u in (-0.13, 0.13):
            s.soft(middle(x + u, 0.79, -0.32), (0.05, 0.27, 0.32), 0.025, shirt, yaw=middle.yaw)
    s.soft(middle(1.78, 0.56, -0.02), (0.13, 0.62, 0.06), 0.025, "Canvas", yaw=middle.yaw)
    s.pole(middle(1.78, 0.89, -0.02), middle(1.78, 1.16, -0.06), 0.022, 0.02, "KitBlue", 6)
    arc = [(0.55, 2.35), (0.1, 2.42), (-0.45, 2.3), (-0.85, 1.95), (-1.0, 1.4), (-1.0, 0.24)]
    for (z0, y0), (z1, y1) in zip(arc, arc[1:]):
        quad = [middle(x, y, z) for x, y, z in ((-width / 2, y0, z0), (width / 2, y0, z0), (width / 2, y1, z1), (-width / 2, y1, z1))]
        out = unit(middle.ahead * (y0 - y1) * -1 + np.array([0, abs(z0 - z1), 0]) + 1e-6)
        s.face(quad, "Glass", out)
        s.face(quad, "Lining", -out, 0.8)
    for x in (-width / 2, width / 2):
        for (z0, y0), (z1, y1) in zip(arc, arc[1:]):
            s.pole(middle(x, y0, z0), middle(x, y1, z1), 0.06, 0.06, cap, 5)
    s.soft(middle(width / 2 + 0.7, 0.35, 0.3), (0.8, 0.7, 0.55), 0.07, cap, yaw=middle.yaw)
    s.soft(middle(width / 2 + 0.7, 0.74, 0.3), (0.86, 0.13, 0.61), 0.05, "KitWhite", yaw=middle.yaw)


def television(s, degrees):
    """A camera on its stand, with a lens as long as an arm."""
    p = Spot(degrees, 66.2)
    for a in range(3):
        x, z = 0.55 * math.sin(a * 2.09), 0.55 * math.cos(a * 2.09)
        s.pole(p(x, 0, z), p(0, 1.25, 0), 0.035, 0.045, "Metal", 5)
    s.pole(p(0, 1.22, 0), p(0, 1.34, 0), 0.13, 0.13, "Rubber", 10)
    s.box(p(0, 1.56, -0.05), (0.36, 0.42, 0.62), "KitBlue", yaw=p.yaw)
    s.box(p(0, 1.56, 0.30), (0.40, 0.46, 0.10), "KitWhite", yaw=p.yaw)
    for z0, z1, r0, r1, look in ((0.33, 0.62, 0.15, 0.15, "Rubber"), (0.62, 0.70, 0.165, 0.165, "KitWhite"), (0.70, 1.00, 0.15, 0.20, "Lens")):
        s.pole(p(0, 1.56, z0), p(0, 1.56, z1), r0, r1, look, 14)
    s.disc(p(0, 1.56, 0.985), 0.185, "Glass", p.ahead, 14)
    s.disc(p(0.05, 1.61, 0.99), 0.05, "KitWhite", p.ahead, 8)
    s.box(p(-0.10, 1.81, 0.24), (0.07, 0.07, 0.07), "KitRed", yaw=p.yaw)
    s.pole(p(0.26, 1.40, -0.35), p(0.36, 1.30, -0.75), 0.02, 0.02, "Metal", 5)


def covers(s, degrees):
    """The rolled-up cover and the heavy roller of the groundsmen."""
    p = Spot(degrees, 65.8)
    s.pole(p(-4.2, 0.48, 0), p(4.2, 0.48, 0), 0.46, 0.46, "KitWhite", 12)
    for x in (-4.25, 4.25):
        s.disc(p(x, 0.48, 0), 0.46, "KitBlue", p.right * (1 if x > 0 else -1), 12)
    for x in (-2.8, 0, 2.8):
        s.pole(p(x - 0.14, 0.48, 0), p(x + 0.14, 0.48, 0), 0.48, 0.48, "KitBlue", 12)
    r = Spot(degrees + 7, 65.6)
    s.pole(r(-0.75, 0.5, 0), r(0.75, 0.5, 0), 0.5, 0.5, "Metal", 14)
    for x in (-0.76, 0.76):
        s.disc(r(x, 0.5, 0), 0.5, "KitRed", r.right * (1 if x > 0 else -1), 14)
        s.pole(r(x * 1.1, 0.5, 0), r(x * 0.8, 1.1, 1.5), 0.04, 0.04, "KitRed", 5)
    s.pole(r(-0.65, 1.1, 1.5), r(0.65, 1.1, 1.5), 0.045, 0.045, "Lens", 5)


def build(s):
    s.part = "Edge"
    bench(s, 82, "KitBlue", "KitSun")
    bench(s, 98, "KitRed", "KitWhite")
    for a in (14, 194, 268):
        television(s, a)
    covers(s, 305)
    covers(s, 128)


SIZE = 1.25                    # as large as those who play
ASIDE, HIPS = limbs("arm", (0.30, -0.95, 0.05), (0.10, -0.98, 0.25)), limbs("arm", (0.78, -0.62, -0.15), (-0.80, -0.45, 0.35))
BEHIND = limbs("arm", (0.30, -0.90, -0.30), (-0.62, -0.70, -0.36))
AT_EYES = limbs("arm", (0.42, -0.55, 0.72), (-0.50, 0.75, 0.42))
ROUND_KNEES = limbs("arm", (0.30, -0.42, 0.85), (-0.50, -0.10, 0.85))
KNEES_UP = limbs("leg", (0.12, 0.75, 0.65), (0.05, -0.86, 0.44), (0, -1, 0.05))
CROSSED = limbs("leg", (0.72, 0.05, 0.70), (-0.92, -0.10, 0.22), (0, -0.8, 0.5))
KNEELING = {**limbs("leg", (0.10, -0.05, 1), (0.0, -1, -0.05), sides="R"), **limbs("leg", (0.06, -1, 0.10), (0.04, -0.12, -1), (0, -0.1, -1), sides="L")}

# part, figure, what is on his head, shirt, trim, trousers, skin, hair, pose, how high his hips are
BYSTANDERS = [
    ("Boy1", "jaro", "Cap", "KitSun", "KitBlue", "KitBlue", "SkinBrown", "HairDark", {**KNEES_UP, **ROUND_KNEES}, 0.13),
    ("Boy2", "kiran", "Hair", "KitSun", "KitBlue", "KitBlue", "SkinLight", "HairFair", {**CROSSED, **limbs("arm", (0.45, -0.80, 0.40), (-0.25, -0.45, 0.85))}, 0.13),
    ("Boy3", "astrid", "Cap", "KitSun", "KitBlue", "KitBlue", "SkinDark", "HairDark", {**KNEELING, **limbs("arm", (0.25, -0.85, 0.45), (-0.15, -0.30, 0.94))}, 0.40),
    ("Photographer1", "marcus", "Hair", "Vest", "Denim", "Denim", "SkinLight", "HairDark", {**KNEELING, **AT_EYES, "Neck": turn(x=8)}, 0.40),
    ("Photographer2", "rosa", "Cap", "Vest", "Lens", "Denim", "SkinBrown", "HairDark", {**KNEES_UP, **AT_EYES}, 0.13),
    ("Steward1", "tendai", "Cap", "Vest", "Metal", "Lens", "SkinDark", "HairDark", BEHIND, None),
    ("Steward2", "celeste", "Hair", "Vest", "Metal", "Lens", "SkinLight", "HairFair", HIPS, None),
    ("Cameraman", "hugo", "Cap", "KitBlue", "KitWhite", "Denim", "SkinBrown", "HairDark", limbs("arm", (0.35, -0.72, 0.60), (-0.10, 0.25, 0.96)), None),
    ("Groundsman", "wendell", "Hair", "Grass", "KitWhite", "Slate", "SkinLight", "HairFair", HIPS, None)]


def bystander(s, part, figure, head, shirt, trim, trousers, skin, hair, pose, hips):
    who = Folk(figure)
    colours = dict(Skin=skin, Hair=hair, Curls=hair, Stubble=hair, Brow=hair, HatCloth="KitWhite", Frame="Lens", Shirt=shirt, Trim=trim, Trousers=trousers, Cap=trim, EyeWhite="KitWhite", Iris="Lens", Lash="Lens", Mouth="Lips", Accent=trim,
                   Shoes="KitWhite", Sole="Metal", White="KitWhite")
    low = np.array([0, who.at["Hips"][1] - hips, 0]) if hips else 0
    s.part = part
    who.put(s, ["Body", "Trousers", "Shoes", "Head", "Beard", "Arms", "Hands", *(("Cap", "CapHair") if head == "Cap" else ("Hair",))], colours, pose, joy=1, stand=lambda p: (p - low) * SIZE)
    if part.startswith("Photographer"):
        at = (who.places(pose, 0)[1]["Head"] - low + [0, 0.18, 0.29]) * SIZE
        s.box(at, (0.25, 0.19, 0.15), "Lens")
        s.pole(at + [0, 0, 0.06], at + [0, -0.02, 0.58], 0.085, 0.115, "KitWhite", 10)
        s.pole(at + [0, -0.02, 0.58], at + [0, -0.02, 0.66], 0.13, 0.13, "Lens", 10)
        s.disc(at + [0, -0.02, 0.661], 0.11, "KitBlue", (0, 0, 1), 10)


def build_people():
    s = Solid({**COLOURS, "Grass": "3E8A36", "Slate": "66748C", "Lips": "7A2B26", "Glass": "5C86B8"})
    for who in BYSTANDERS:
        bystander(s, *who)
    # From afar one sees no more of them than this.
    for part, look, shirt, legs, pose, cap in (("FarSitting", 1, "KitSun", "KitBlue", "ground", "KitBlue"), ("FarKneeling", 3, "Vest", "Denim", "kneel", "Lens"), ("FarStanding", 2, "Vest", "Lens", "stand", None)):
        s.part = part
        person(s, Spot(0, 0, 0), look, shirt, legs, pose, cap)
    s.save("bystanders", "things")
