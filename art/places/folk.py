"""People who don't play: the simple figures of the legends, in other clothes and colours, who keep one pose. They are read back from assets/models, so
make the figures first."""
import json
import math
import os
import struct

import numpy as np

from solid import unit

FIGURES = os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "..", "assets", "models")
KINDS = {5121: np.uint8, 5123: np.uint16, 5125: np.uint32, 5126: np.float32}
WIDTHS = {"SCALAR": 1, "VEC2": 2, "VEC3": 3, "VEC4": 4, "MAT4": 16}
LAUGH = 0.030                    # how far the bone of joy moves when all of it is seen


def turn(x=0, y=0, z=0):
    """Degrees about the axes of the game: x nods, y looks round, z leans to his left."""
    (cx, sx), (cy, sy), (cz, sz) = [(math.cos(math.radians(a)), math.sin(math.radians(a))) for a in (x, y, z)]
    return (np.array([[cy, 0, sy], [0, 1, 0], [-sy, 0, cy]]) @ np.array([[1, 0, 0], [0, cx, -sx], [0, sx, cx]]) @ np.array([[cz, -sz, 0], [sz, cz, 0], [0, 0, 1]]))


def aimed(way, to):
    """The shortest turn from one way to another."""
    a, b = unit(np.asarray(way, float)), unit(np.asarray(to, float))
    axis, c = np.cross(a, b), float(np.dot(a, b))
    if c < -0.9999:
        return turn(x=180)
    x, y, z = axis
    k = np.array([[0, -z, y], [z, 0, -x], [-y, x, 0]])
    return np.identity(3) + k + k @ k / (1 + c)


def limbs(kind, upper, lower, last=None, sides="LR"):
    """Turns of an arm or a leg from the ways that its pieces point, as told of the right one: x outwards, y up, z ahead."""
    names, rest = (("UpperArm", "LowerArm", "Hand"), (0.68, -0.733, 0)) if kind == "arm" else (("UpperLeg", "LowerLeg", "Foot"), (0.02, -1, 0))
    pose = {}
    for side in sides:
        flip = np.array([-1 if side == "L" else 1, 1, 1])
        before = np.identity(3)
        for name, way in zip(names, (upper, lower, last)):
            whole = aimed(rest * flip, way * flip) if way is not None else np.identity(3) if kind == "leg" else before
            pose[f"{name}.{side}"] = before.T @ whole
            before = whole
    return pose


class Folk:
    """One figure. Places are in the game's own space: x to his right, y up, z ahead."""

    def __init__(self, name):
        with open(os.path.join(FIGURES, name + "_far.glb"), "rb") as file:
            data = file.read()
        length = struct.unpack("<I", data[12:16])[0]
        self.json, self.bin = json.loads(data[20:20 + length]), data[28 + length:]
        joints = self.json["skins"][0]["joints"]
        self.bones = [self.json["nodes"][j]["name"] for j in joints]
        self.parent = {self.json["nodes"][c]["name"]: node["name"] for node in self.json["nodes"] for c in node.get("children", [])}
        self.follows = {n: self.json["nodes"][j].get("extras", {}).get("follows") for n, j in zip(self.bones, joints)}
        # The last column of a bind is the way back from the bone's place.
        self.at = {n: self.json["nodes"][j] for n, j in zip(self.bones, joints)}
        rest = {}
        for n in self.bones:
            rest[n] = np.array(self.at[n].get("translation", (0, 0, 0)), float) + rest.get(self.parent.get(n), 0)
        self.at = {n: p * [-1, 1, 1] for n, p in rest.items()}
        self.parts = {m["name"]: m["primitives"] for m in self.json["meshes"]}

    def _read(self, number):
        accessor = self.json["accessors"][number]
        view = self.json["bufferViews"][accessor["bufferView"]]
        width = WIDTHS[accessor["type"]]
        rows = np.frombuffer(self.bin, KINDS[accessor["componentType"]], accessor["count"] * width, view["byteOffset"])
        return rows.reshape(-1, width) if width > 1 else rows

    def hangs_on_arm(self, bone):
        return bone is not None and (bone.startswith("UpperArm") or self.hangs_on_arm(self.parent.get(bone)))

    def middle(self, part, material):
        """Where what is made of it lies, and how far it stands out."""
        at = np.concatenate([self._read(p["attributes"]["POSITION"]) * [-1, 1, 1] for p in self.parts[part] if self.json["materials"][p["material"]]["name"] == material])
        return np.array([0, at[:, 1].mean(), at[:, 2].max()])

    def places(self, pose, joy=0.0):
        """For each bone how it is turned, and where a point of it comes to."""
        turned, moved = {}, {}
        for n in self.bones:
            up = self.parent.get(n)
            own, at = pose.get(n, np.identity(3)), self.at[n]
            if up not in turned:
                turned[n], moved[n] = own, at
            else:
                turned[n], moved[n] = turned[up] @ own, moved[up] + turned[up] @ (at - self.at[up])
            ways = self.follows[n] or {}
            if joy and "Joy" in ways:
                left, high, ahead = ways["Joy"]
                moved[n] = moved[n] + turned[n] @ np.array([-left, high, ahead]) * LAUGH * joy
        return turned, moved

    def put(self, s, parts, colours, pose=None, joy=0.0, of=None, stand=lambda p: p, face=lambda n: n, without=(), coarse=None):
        """Adds him to a model. colours: what each of his materials is called there. of: "body", "L" or "R" takes only these of his triangles.
        coarse: for some parts how near to each other two points become one, in metres."""
        turned, moved = self.places(pose or {}, joy)
        is_arm = np.array([self.hangs_on_arm(n) for n in self.bones])
        is_left = np.array([n.endswith(".L") for n in self.bones])
        for part in parts:
            pieces = []
            for surface in self.parts.get(part, ()):
                a = surface["attributes"]
                material = self.json["materials"][surface["material"]]["name"]
                if material in without:
                    continue
                at, normals = self._read(a["POSITION"]) * [-1, 1, 1], self._read(a["NORMAL"]) * [-1, 1, 1]
                shade = self._read(a["COLOR_0"])[:, 0] / 255 if "COLOR_0" in a else np.ones(len(at))
                bones, weights = self._read(a["JOINTS_0"]).astype(int), self._read(a["WEIGHTS_0"]) / 255
                corners = self._read(surface["indices"]).reshape(-1, 3)
                if of:
                    arm = (weights * is_arm[bones]).sum(1)
                    # Both take the few that lie between them, so that no hole is left.
                    share = arm[corners].mean(1)
                    mine = share > (0.62 if of == "body" else 0.2)
                    left = (weights * (is_arm & is_left)[bones]).sum(1)[corners].mean(1) > 0.25
                    corners = corners[~mine if of == "body" else mine & (left if of == "L" else ~left)]
                    if of != "body":
                        # A sleeve goes with its arm, whole.
                        upper = self.bones.index("UpperArm." + of)
                        bones = np.where(is_arm[bones], bones, upper)
                if not len(corners):
                    continue
                placed, faced = np.zeros_like(at, float), np.zeros_like(at, float)
                for i in range(4):
                    for b in np.unique(bones[:, i]):
                        who, n = bones[:, i] == b, self.bones[b]
                        w = weights[who, i:i + 1]
                        placed[who] += w * ((at[who] - self.at[n]) @ turned[n].T + moved[n])
                        faced[who] += w * (normals[who] @ turned[n].T)
                pieces.append((colours[material], at, placed, faced, shade, corners))
            if pieces and (cell := (coarse or {}).get(part)):
                pieces = self._thinned(pieces, cell)
            for material, _, placed, faced, shade, corners in pieces:
                rows = [(stand(p), face(unit(f)), (0, 0), float(o)) for p, f, o in zip(placed, faced, shade)]
                s._put(material, [rows[c] for c in corners.reshape(-1)])

    @staticmethod
    def _thinned(pieces, cell):
        """Points that lie near to each other become one, also where two colours meet: else there would be a gap between them."""
        def mean(values):
            values = np.concatenate(values)
            return np.stack([np.bincount(number, column) / size for column in values.T], 1)
        _, number = np.unique(np.floor(np.concatenate([at for _, at, *_ in pieces]) / cell), axis=0, return_inverse=True)
        number, first, thinned = number.reshape(-1), 0, []
        size = np.bincount(number)
        placed, faced, shade = (mean(values) for values in ([p[2] for p in pieces], [p[3] for p in pieces], [p[4].reshape(-1, 1) for p in pieces]))
        for material, at, *_, corners in pieces:
            a, b, c = (corners := number[first + corners]).T
            first += len(at)
            corners = corners[(a != b) & (b != c) & (a != c)]
            if len(corners):
                corners = np.unique(np.array([np.roll(t, -t.argmin()) for t in corners]), axis=0)
                thinned.append((material, at, placed, faced, shade[:, 0], corners))
        return thinned
