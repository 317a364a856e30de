"""Writes .glb files: smaller than Blender's exporter does, and with nothing in them that the game doesn't read.

Blender's axes (X left, -Y forward, Z up) become glTF's (X left, Y up, Z forward). Colours are written as they are shown."""
import json
import struct
import numpy as np

BYTE, SHORT, USHORT, UINT, FLOAT = 5121, 5122, 5123, 5125, 5126
TYPES = {1: "SCALAR", 2: "VEC2", 3: "VEC3", 4: "VEC4", 16: "MAT4"}
KINDS = {BYTE: np.uint8, SHORT: np.int16, USHORT: np.uint16, UINT: np.uint32, FLOAT: np.float32}


def place(p):
    return (p[0], p[2], -p[1])


class Glb:
    def __init__(self):
        self.bin = bytearray()
        self.json = {"asset": {"version": "2.0"}, "scene": 0, "scenes": [{"nodes": []}], "nodes": [], "bufferViews": [], "accessors": []}
        self.materials = {}

    # ------------------------------------------------------------ numbers
    def data(self, rows, kind, normalised=False, limits=False, target=None):
        a = np.ascontiguousarray(rows, dtype=KINDS[kind])
        width = 1 if a.ndim == 1 else a.shape[1]
        while len(self.bin) % 4:
            self.bin.append(0)
        view = {"buffer": 0, "byteOffset": len(self.bin), "byteLength": a.nbytes}
        if target:
            view["target"] = target
        self.bin += a.tobytes()
        self.json["bufferViews"].append(view)
        acc = {"bufferView": len(self.json["bufferViews"]) - 1, "componentType": kind, "count": len(a), "type": TYPES[width]}
        if normalised:
            acc["normalized"] = True
        if limits:
            b = a.reshape(len(a), width)
            acc["min"], acc["max"] = b.min(0).tolist(), b.max(0).tolist()
        self.json["accessors"].append(acc)
        return len(self.json["accessors"]) - 1

    def node(self, name, parent=None, **more):
        self.json["nodes"].append({"name": name, **more})
        n = len(self.json["nodes"]) - 1
        (self.json["scenes"][0]["nodes"] if parent is None else self.json["nodes"][parent].setdefault("children", [])).append(n)
        return n

    # ------------------------------------------------------------ bones
    def skeleton(self, bones):
        """bones: (name, parent name, place, own rotation or None[, the bones that it follows]) as they rest, parents first. Only last ones may be turned."""
        ids, at, joints, binds = {}, {}, [], []
        for name, parent, p, q, *follows in bones:
            p = np.array(place(p))
            more = {"translation": [round(float(x), 6) for x in (p - at[parent] if parent else p)]}
            if q is not None:
                more["rotation"] = [q.x, q.y, q.z, q.w]
            if follows and follows[0]:
                more["extras"] = {"follows": follows[0]}
            ids[name], at[name] = self.node(name, ids.get(parent), **more), p
            joints.append(ids[name])
            m = np.identity(4, np.float32)
            if q is not None:
                x, y, z, w = q.x, q.y, q.z, q.w
                m[:3, :3] = np.array([[1 - 2 * (y * y + z * z), 2 * (x * y - z * w), 2 * (x * z + y * w)],
                                      [2 * (x * y + z * w), 1 - 2 * (x * x + z * z), 2 * (y * z - x * w)],
                                      [2 * (x * z - y * w), 2 * (y * z + x * w), 1 - 2 * (x * x + y * y)]])
            m[:3, 3] = p
            binds.append(np.linalg.inv(m).T.reshape(16))
        self.json["skins"] = [{"joints": joints, "skeleton": joints[0], "inverseBindMatrices": self.data(binds, FLOAT)}]
        self.bones = ids
        return ids

    # ------------------------------------------------------------ surfaces
    def material(self, name):
        if name not in self.materials:
            import bpy                  # not at the top: the places are made without Blender
            bsdf = bpy.data.materials[name].node_tree.nodes["Principled BSDF"]
            colour = [round(x, 5) for x in bsdf.inputs["Base Color"].default_value]
            self.json.setdefault("materials", []).append({"name": name, "pbrMetallicRoughness": {"baseColorFactor": colour, "metallicFactor": 0}})
            self.materials[name] = len(self.json["materials"]) - 1
        return self.materials[name]

    def mesh(self, ob, parent=None, skinned=False, seen_from=None):
        """One node with one surface for each material; points are shared wherever the shading is smooth.

        seen_from: a place, a size and names of materials. Their points tell how far they lie before and above it: shaders know a face by that.
        Cloth tells where its seams are."""
        me = ob.data
        me.calc_normals_split()
        me.calc_loop_triangles()
        colours = me.color_attributes[0] if len(me.color_attributes) else None
        groups = {g.index: list(self.bones).index(g.name) for g in ob.vertex_groups} if skinned else {}
        surfaces = {}
        for tri in me.loop_triangles:
            s = surfaces.setdefault(tri.material_index, ({}, []))
            for loop in tri.loops:
                n = me.loops[loop].normal
                key = (me.loops[loop].vertex_index, round(n.x, 2), round(n.y, 2), round(n.z, 2))
                if key not in s[0]:
                    s[0][key] = (len(s[0]), tuple(n))
                s[1].append(s[0][key][0])
        prims = []
        for m, (points, corners) in sorted(surfaces.items()):
            ids = [k[0] for k in points]
            attributes = {"POSITION": self.data([place(me.vertices[i].co) for i in ids], FLOAT, limits=True, target=34962),
                          "NORMAL": self.data([place(v[1]) for v in points.values()], FLOAT, target=34962)}
            if colours:
                shade = [min(255, max(0, round(colours.data[i].color[0] * 255))) for i in ids]
                attributes["COLOR_0"] = self.data([(c, c, c, 255) for c in shade], BYTE, True, target=34962)
            if seen_from and me.materials[m].name in seen_from[2]:
                o, size, _ = seen_from
                attributes["TEXCOORD_0"] = self.data([((o[1] - me.vertices[i].co[1]) / size, (me.vertices[i].co[2] - o[2]) / size) for i in ids], FLOAT, target=34962)
            elif "Sewn" in me.attributes and me.materials[m].name in ("Shirt", "Trousers"):
                attributes["TEXCOORD_0"] = self.data([tuple(me.attributes["Sewn"].data[i].vector)[:2] for i in ids], FLOAT, target=34962)
            if skinned:
                js, ws = [], []
                for i in ids:
                    g = sorted(((x.weight, groups[x.group]) for x in me.vertices[i].groups if x.weight > 0.002), reverse=True)[:4]
                    total = sum(w for w, _ in g)
                    w = [round(x / total * 255) for x, _ in g]
                    w[0] += 255 - sum(w)
                    js.append([b for _, b in g] + [0] * (4 - len(g)))
                    ws.append(w + [0] * (4 - len(g)))
                attributes["JOINTS_0"] = self.data(js, BYTE, target=34962)
                attributes["WEIGHTS_0"] = self.data(ws, BYTE, True, target=34962)
            prims.append({"attributes": attributes, "indices": self.data(corners, USHORT if len(ids) < 65535 else UINT, target=34963),
                          "material": self.material(me.materials[m].name)})
        self.json.setdefault("meshes", []).append({"name": ob.name, "primitives": prims})
        more = {"mesh": len(self.json["meshes"]) - 1}
        if skinned:
            more["skin"] = 0
        elif ob.location.length > 0:
            more["translation"] = list(place(ob.location))
        return self.node(ob.name, parent, **more)

    def write(self, path, **extras):
        if extras:
            self.json["asset"]["extras"] = extras
        self.json["buffers"] = [{"byteLength": len(self.bin)}]
        text = json.dumps(self.json, separators=(",", ":")).encode()
        text += b" " * (-len(text) % 4)
        body = bytes(self.bin) + b"\0" * (-len(self.bin) % 4)
        with open(path, "wb") as f:
            f.write(struct.pack("<III", 0x46546C67, 2, 28 + len(text) + len(body)))
            f.write(struct.pack("<II", len(text), 0x4E4F534A) + text + struct.pack("<II", len(body), 0x004E4942) + body)
        print(f"WROTE {path} {(28 + len(text) + len(body)) / 1024:.0f} KB")
