"""
Builds places out of plain flat pieces, without Blender. All in the game's own space: metres, x right, y up, z along the pitch.
A corner is (x, y, z); how open it lies to the sky (0 to 1) is given by piece, and darkens it softly.
"""
import json
import math
import os
import sys

import numpy as np

sys.path.insert(0, os.path.join(os.path.dirname(os.path.abspath(__file__)), ".."))
from glb import BYTE, FLOAT, UINT, Glb

MODELS = os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "..", "assets", "models")


def colour(code):
    return [int(code[i:i + 2], 16) / 255 for i in (0, 2, 4)] + [1]


def around(degrees, r, y):
    """A point on a circle round the middle of the ground; 0 degrees is the bowler's end, 90 lies to the right."""
    a = math.radians(degrees)
    return np.array([r * math.sin(a), y, r * math.cos(a)])


def unit(v):
    return v / (np.linalg.norm(v) or 1)


def read_letters():
    global _letters
    if _letters is None:
        with open(os.path.join(os.path.dirname(os.path.abspath(__file__)), "letters.json")) as file:
            _letters = json.load(file)
    return _letters


_letters = None


class Solid:
    def __init__(self, colours):
        self.colours = colours
        self.parts = {}                 # part -> material -> rows of triangles
        self.part = "Place"

    def _put(self, material, rows):
        if material not in self.colours:
            raise KeyError(material)
        self.parts.setdefault(self.part, {}).setdefault(material, []).extend(rows)

    def face(self, corners, material, towards, open_=1.0, uv=None, normals=None):
        """A flat piece with 3 or more corners in order, seen from the side that it turns `towards`."""
        corners = [np.asarray(c, float) for c in corners]
        normal = unit(np.cross(corners[1] - corners[0], corners[2] - corners[0]))
        if np.linalg.norm(np.cross(corners[1] - corners[0], corners[2] - corners[0])) < 1e-9:
            normal = unit(np.cross(corners[2] - corners[0], corners[-1] - corners[0]))
        turned = np.dot(normal, towards) < 0
        if turned:
            normal = -normal
        open_ = open_ if isinstance(open_, (list, tuple)) else [open_] * len(corners)
        uv = uv or [(0, 0)] * len(corners)
        rows = [(corners[i], unit(np.asarray(normals[i])) if normals else normal, uv[i], open_[i]) for i in range(len(corners))]
        # The game's space is the mirror of the file's, so the order of the corners turns as well.
        for i in range(1, len(corners) - 1):
            triangle = (rows[0], rows[i], rows[i + 1])
            self._put(material, triangle if turned else triangle[::-1])

    def box(self, middle, size, material, yaw=0, tilt=0, open_=1.0, skip="", top=None):
        """A box that stands where its middle is. skip: sides that nobody sees, of "left right bottom top back front"."""
        cy, sy, ct, st = math.cos(math.radians(yaw)), math.sin(math.radians(yaw)), math.cos(math.radians(tilt)), math.sin(math.radians(tilt))

        def place(v):
            y, z = v[1] * ct - v[2] * st, v[1] * st + v[2] * ct
            return np.array([v[0] * cy + z * sy, y, -v[0] * sy + z * cy])
        half = np.asarray(size, float) / 2
        sides = {"left": (0, -1), "right": (0, 1), "bottom": (1, -1), "top": (1, 1), "back": (2, -1), "front": (2, 1)}
        for name, (axis, sign) in sides.items():
            if name in skip:
                continue
            u, v = [i for i in range(3) if i != axis]
            corners, towards = [], np.zeros(3)
            towards[axis] = sign
            for a, b in ((-1, -1), (1, -1), (1, 1), (-1, 1)):
                c = np.zeros(3)
                c[axis], c[u], c[v] = sign * half[axis], a * half[u], b * half[v]
                corners.append(np.asarray(middle) + place(c))
            dark = open_ * (0.75 if name == "bottom" else 1)
            self.face(corners, top if top and name == "top" else material, place(towards), dark)

    def soft(self, middle, size, radius, material, yaw=0, tilt=0, open_=1.0):
        """A box with round edges, like something padded or moulded."""
        cy, sy, ct, st = math.cos(math.radians(yaw)), math.sin(math.radians(yaw)), math.cos(math.radians(tilt)), math.sin(math.radians(tilt))

        def place(v):
            y, z = v[1] * ct - v[2] * st, v[1] * st + v[2] * ct
            return np.array([v[0] * cy + z * sy, y, -v[0] * sy + z * cy])
        core, middle = np.asarray(size, float) / 2 - radius, np.asarray(middle, float)
        # No direction lies on an axis, so that each belongs to one corner; what joins two corners is a flat side.
        around_, heights = np.radians(np.arange(15, 375 + 1, 30)), np.radians([90, 60, 30, -30, -60, -90])

        def corner(a, h):
            d = np.array([math.sin(a) * math.cos(h), math.sin(h), math.cos(a) * math.cos(h)])
            signs = np.array([np.sign(math.sin(a)), np.sign(h), np.sign(math.cos(a))])
            return middle + place(core * signs + radius * d), place(d)
        for h0, h1 in zip(heights, heights[1:]):
            for a0, a1 in zip(around_, around_[1:]):
                corners, normals = zip(*(corner(a, h) for a, h in ((a0, h0), (a1, h0), (a1, h1), (a0, h1))))
                spread = [i for i in range(4) if np.linalg.norm(corners[i] - corners[i - 1]) > 1e-6]
                if len(spread) > 2:
                    self.face([corners[i] for i in spread], material, sum(normals), open_, None, [normals[i] for i in spread])
        for h in (heights[0], heights[-1]):
            self.face([corner(math.radians(a), h)[0] for a in (45, 135, 225, 315)], material, place(np.array([0, math.sin(h), 0])), open_)

    def band(self, profile, start, end, steps, inward=True):
        """Turns a profile of (radius, height, material of the stretch that ends here, openness) round the ground."""
        angles = np.linspace(start, end, steps + 1)
        for (r0, y0, _, o0), (r1, y1, material, o1) in zip(profile, profile[1:]):
            if material is None:
                continue
            for a, b in zip(angles, angles[1:]):
                slope = np.array([y0 - y1, r1 - r0])          # across the stretch: outwards, up
                middle = around((a + b) / 2, 1, 0)
                towards = middle * slope[0] + np.array([0, slope[1], 0])
                if not inward:
                    towards = -towards
                self.face([around(a, r0, y0), around(b, r0, y0), around(b, r1, y1), around(a, r1, y1)], material, towards, [o0, o0, o1, o1])

    def ball(self, middle, radii, material, seg=10, rings=6, low=-1.0, open_=(1.0, 0.72)):
        """A round thing with soft shading; it may be cut off below."""
        middle, radii = np.asarray(middle, float), np.asarray(radii, float)
        heights = np.linspace(1, low, rings + 1)
        for h0, h1 in zip(heights, heights[1:]):
            for i in range(seg):
                corners, normals, dark = [], [], []
                for h, k in ((h0, i), (h0, i + 1), (h1, i + 1), (h1, i)):
                    a, w = 2 * math.pi * k / seg, math.sqrt(max(0, 1 - h * h))
                    d = np.array([w * math.sin(a), h, w * math.cos(a)])
                    corners.append(middle + d * radii)
                    normals.append(unit(d / radii))
                    dark.append(open_[1] + (open_[0] - open_[1]) * (h + 1) / 2)
                if h0 == 1:
                    del corners[1], normals[1], dark[1]
                elif h1 == -1:
                    del corners[2], normals[2], dark[2]
                self.face(corners, material, sum(normals), dark, None, normals)

    def disc(self, middle, radius, material, towards, seg=12, open_=1.0):
        towards = unit(np.asarray(towards, float))
        side = unit(np.cross(towards, [0, 1, 0] if abs(towards[1]) < 0.9 else [1, 0, 0]))
        up = np.cross(side, towards)
        self.face([np.asarray(middle) + radius * (math.cos(a) * side + math.sin(a) * up) for a in np.linspace(0, 2 * math.pi, seg, endpoint=False)], material, towards, open_)

    def pole(self, low, high, r0, r1, material, seg=6, open_=1.0, cap=False):
        """Round and upright, or slanting."""
        low, high = np.asarray(low, float), np.asarray(high, float)
        along = unit(high - low)
        side = unit(np.cross(along, [0, 0, 1] if abs(along[2]) < 0.9 else [1, 0, 0]))
        across = np.cross(along, side)
        ring = [math.cos(a) * side + math.sin(a) * across for a in np.linspace(0, 2 * math.pi, seg + 1)]
        for d, e in zip(ring, ring[1:]):
            self.face([low + d * r0, low + e * r0, high + e * r1, high + d * r1], material, d + e, open_, None, [d, e, e, d])
        if cap:
            self.face([high + d * r1 for d in ring[:-1]], material, along, open_)

    def text(self, words, middle, height, towards, material, deep=0.0, side_material=None, most=None):
        """Letters on a wall, to be read from the side that the wall turns `towards`. With a depth they stand out as solid pieces."""
        letters = read_letters()
        towards, up = unit(np.asarray(towards, float)), np.array([0, 1.0, 0])
        up = unit(up - towards * np.dot(up, towards))
        right = np.cross(up, -towards)
        width = sum(0.32 if c == " " else letters[c]["width"] + 0.09 for c in words) - 0.09
        if most and width * height > most:
            height = most / width
        at = np.asarray(middle, float) - right * width * height / 2 - up * height / 2
        for c in words:
            if c == " ":
                at = at + right * 0.32 * height
                continue
            edges = {}
            for t in letters[c]["triangles"]:
                corners = [at + right * x * height + up * y * height for x, y in t]
                self.face([p + towards * deep for p in corners], material, towards)
                if deep:
                    for i in range(3):
                        a, b = tuple(t[i]), tuple(t[(i + 1) % 3])
                        edges[(a, b)] = edges.get((a, b), 0) + 1
            for a, b in edges:
                if (b, a) not in edges:              # an outer edge
                    p, q = (at + right * e[0] * height + up * e[1] * height for e in (a, b))
                    self.face([p, q, q + towards * deep, p + towards * deep], side_material or material, np.cross(towards, q - p), 0.8)
            at = at + right * (letters[c]["width"] + 0.09) * height

    def save(self, name, folder="places"):
        glb, triangles = Glb(), 0
        names = [m for m in self.colours if any(m in part for part in self.parts.values())]
        glb.json["materials"] = [{"name": m, "pbrMetallicRoughness": {"baseColorFactor": colour(self.colours[m]), "metallicFactor": 0}} for m in names]
        glb.json["meshes"] = []
        for part, surfaces in self.parts.items():
            surfaces_out = []
            for material, rows in surfaces.items():
                triangles += len(rows) // 3
                keys, corners, order = {}, [], []
                for at, normal, uv, open_ in rows:
                    key = (*np.round(at, 3), *np.round(normal, 2), *np.round(uv, 3), round(open_, 2))
                    if key not in keys:
                        keys[key] = len(order)
                        order.append((at, normal, uv, open_))
                    corners.append(keys[key])
                flip = np.array([-1, 1, 1])
                shade = np.clip([o[3] for o in order], 0, 1)
                attributes = {"POSITION": glb.data(np.array([o[0] for o in order]) * flip, FLOAT, limits=True, target=34962),
                              "NORMAL": glb.data(np.array([o[1] for o in order]) * flip, FLOAT, target=34962),
                              "COLOR_0": glb.data([[round(s * 255)] * 3 + [255] for s in shade], BYTE, True, target=34962)}
                if any(np.any(o[2]) for o in order):
                    attributes["TEXCOORD_0"] = glb.data([o[2] for o in order], FLOAT, target=34962)
                surfaces_out.append({"attributes": attributes, "indices": glb.data(corners, UINT, target=34963), "material": names.index(material)})
            glb.json["meshes"].append({"name": part, "primitives": surfaces_out})
            glb.node(part, mesh=len(glb.json["meshes"]) - 1)
        os.makedirs(os.path.join(MODELS, folder), exist_ok=True)
        glb.write(os.path.join(MODELS, folder, name + ".glb"))
        print(f"{name}: {triangles} triangles")
