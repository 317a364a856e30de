"""Cloth hangs in folds: soft ridges along lines that are drawn on it, with a valley at each side."""
import math
import numpy as np
from mathutils import Vector

import meshkit as mk

# Round the body: degrees from the front to the left, height. From where a fold runs to where, how it sways, how wide it is and how high it stands.
SHIRT = (((64, 1.150), (36, 1.110), 0.10, 0.019, 0.0116), ((68, 1.095), (44, 0.985), 0.16, 0.021, 0.0130), ((72, 1.035), (44, 0.925), 0.14, 0.020, 0.0116),
         ((96, 0.915), (24, 0.872), -0.18, 0.020, 0.0110), ((84, 0.850), (10, 0.812), -0.14, 0.018, 0.0116), ((104, 0.965), (52, 0.935), -0.16, 0.018, 0.0101),
         ((112, 1.130), (134, 1.060), 0.12, 0.020, 0.0116), ((108, 1.060), (136, 0.965), 0.18, 0.021, 0.0130), ((106, 0.955), (170, 0.912), -0.12, 0.020, 0.0092), ((100, 0.875), (172, 0.846), -0.14, 0.019, 0.0095))
# Round the sleeve: degrees from above to the back, how far from the shoulder.
SLEEVE = (((150, 0.075), (40, 0.165), 0.0, 0.015, 0.0084), ((178, 0.110), (78, 0.198), 0.0, 0.014, 0.0084), ((205, 0.085), (318, 0.175), 0.0, 0.015, 0.0078), ((190, 0.135), (268, 0.200), 0.0, 0.013, 0.0065))
# Round each leg: degrees from the front to the outside, height.
LEGS = (((-62, 0.700), (46, 0.742), 0.16, 0.020, 0.0072), ((-64, 0.655), (18, 0.698), 0.14, 0.020, 0.0062), ((2, 0.600), (4, 0.250), 0.0, 0.018, 0.0035),
        ((-66, 0.488), (58, 0.452), 0.20, 0.016, 0.0048), ((-56, 0.402), (78, 0.360), -0.18, 0.017, 0.0066), ((-86, 0.338), (26, 0.286), -0.20, 0.017, 0.0045),
        ((112, 0.464), (252, 0.440), -0.14, 0.015, 0.0080), ((106, 0.412), (246, 0.396), 0.12, 0.015, 0.0080), ((124, 0.364), (258, 0.326), 0.16, 0.016, 0.0052),
        ((-100, 0.218), (60, 0.196), 0.16, 0.016, 0.0076), ((-36, 0.172), (116, 0.165), -0.16, 0.014, 0.0086), ((100, 0.230), (246, 0.200), -0.18, 0.016, 0.0070), ((150, 0.172), (296, 0.165), 0.14, 0.014, 0.0080),
        ((140, 0.664), (206, 0.605), 0.10, 0.020, 0.0060), ((150, 0.706), (214, 0.662), 0.10, 0.020, 0.0060))


def line(a, b, sway, n=9):
    """Points from a to b that leave the straight way by a share of its length."""
    d = Vector((b[0] - a[0], b[1] - a[1]))
    return [(a[0] + d.x * t, a[1] + d.y * t + sway * 0.12 * math.sin(math.pi * t)) for t in (i / (n - 1) for i in range(n))]


def pressed(ob, folds):
    """folds: for each its points on the cloth, its width and height. Moves the cloth, and remembers how deep each point lies."""
    me = ob.data
    count = len(me.vertices)
    at, normal = np.empty(count * 3), np.empty(count * 3)
    me.vertices.foreach_get("co", at)
    me.vertices.foreach_get("normal", normal)
    at, normal = at.reshape(-1, 3), normal.reshape(-1, 3)
    move = np.zeros(count)
    for points, wide, high in folds:
        p = np.array([tuple(q) for q in points])
        near, along = np.full(count, 9.0), np.zeros(count)
        for i, (a, b) in enumerate(zip(p, p[1:])):
            t = np.clip((at - a) @ (b - a) / max((b - a) @ (b - a), 1e-9), 0, 1)
            d = np.linalg.norm(at - a - t[:, None] * (b - a), axis=1)
            closer = d < near
            near, along = np.where(closer, d, near), np.where(closer, (i + t) / (len(p) - 1), along)
        # It runs out at both ends, and does not reach through the body.
        taper = np.clip(np.sin(math.pi * np.clip(along, 0.02, 0.98)), 0, 1) ** 0.7
        q = near / wide
        move += high * taper * (np.exp(-q * q) - 0.55 * np.exp(-((q - 1.75) / 0.8) ** 2))
    me.vertices.foreach_set("co", (at + normal * move[:, None]).ravel())
    me.update()
    deep = me.attributes.new("Deep", "FLOAT", "POINT")
    deep.data.foreach_set("value", np.clip(-move / 0.004, 0, 1))
    return ob


def sewn(ob, seams):
    """Tells the shader where stitches run: for each point how far from the seam it is, and from the hem."""
    ob.data.attributes.new("Sewn", "FLOAT_VECTOR", "POINT").data.foreach_set("vector", [x for v in ob.data.vertices for x in (*seams(v.co), 0)])


def round_body(ob, k, lines):
    """Lines on the shirt, on both sides; the right side's lie a little higher."""
    tree, folds = mk.surface_of(ob), []
    for a, b, sway, wide, high in lines:
        for side in (1, -1):
            points = []
            for turn, z in line(a, b, sway):
                turn, z = math.radians(turn * side + (0 if side > 0 else 5)), z + (0 if side > 0 else 0.014)
                hit = tree.ray_cast(Vector((0, 0, z * k)), Vector((math.sin(turn), -math.cos(turn), 0)))[0]
                if hit:
                    points.append(hit)
            if len(points) > 2:
                folds.append((points, wide * k, high * k))
    return folds


def round_limb(ob, axis, lines, k, turned=0):
    """axis tells for a place along the limb its middle there, and for an angle the way out; the second limb's folds are turned a little."""
    tree, folds = mk.surface_of(ob), []
    for a, b, sway, wide, high in lines:
        points = []
        for turn, along in line(a, b, sway):
            o, way = axis(along, math.radians(turn + turned))
            hit = tree.ray_cast(o, way)[0]
            if hit:
                points.append(hit)
        if len(points) > 2:
            folds.append((points, wide * k, high * k))
    return folds
