"""
Turns the letters that stand on boards into triangles, once: blender --background --python letters.py
Writes letters.json: for each letter its width and its triangles, one unit high.
"""
import glob
import json
import os

import bpy

HERE = os.path.dirname(os.path.abspath(__file__))
FONT = glob.glob(os.path.join(HERE, "..", "..", "assets", "fonts", "Lilita*.ttf"))[0]
LETTERS = "0123456789-+ABCDEFGHIJKLMNOPQRSTUVWXYZ&!"


def triangles(letter):
    curve = bpy.data.curves.new(letter, "FONT")
    curve.body, curve.font, curve.resolution_u = letter, bpy.data.fonts.load(FONT, check_existing=True), 5
    ob = bpy.data.objects.new(letter, curve)
    bpy.context.scene.collection.objects.link(ob)
    bpy.context.view_layer.update()
    mesh = bpy.data.meshes.new_from_object(ob.evaluated_get(bpy.context.evaluated_depsgraph_get()))
    mesh.calc_loop_triangles()
    return [[[mesh.vertices[v].co.x, mesh.vertices[v].co.y] for v in t.vertices] for t in mesh.loop_triangles]


found = {letter: triangles(letter) for letter in LETTERS}
high = max(p[1] for t in found["H"] for p in t)
out = {}
for letter, rows in found.items():
    left = min(p[0] for t in rows for p in t)
    width = max(p[0] for t in rows for p in t) - left
    out[letter] = {"width": round(width / high, 3), "triangles": [[[round((x - left) / high, 3), round(y / high, 3)] for x, y in t] for t in rows]}
with open(os.path.join(HERE, "letters.json"), "w") as file:
    json.dump(out, file, separators=(",", ":"))
print("letters", len(out), "triangles", sum(len(l["triangles"]) for l in out.values()))
