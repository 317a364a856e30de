"""The key poses of all clips, as plain tables; solver.py tells the controls. Change a move here, then run bake.py."""


import math


def clips():
    """A table and the function that fills it. Numbers given at the end are events, in seconds from the start, or notes.
    Travel is the way (right, forward) that a loop carries the figure, whose keys are made on the spot."""
    table = {}

    def clip(name, length, keys, loop=False, step=1, blinks=None, travel=(0, 0), **events):
        table[name] = dict(length=length, keys=keys, loop=loop, step=step, events=events, travel=travel)
        if blinks is not None:
            table[name]["blinks"] = blinks
    return table, clip


def aimed(keys, angle, start, end, pivot=(0, -0.21)):
    """The same move aimed elsewhere: turned to the left by an angle about the foot that stands, little by little from one
    moment to the other."""
    out = []
    for t, c in keys:
        x = min(1, max(0, (t - start) / (end - start)))
        yaw = angle * x * x * (3 - 2 * x)
        a = math.radians(yaw)
        x0, y0 = pivot
        move = lambda v: (x0 + (v[0] - x0) * math.cos(a) - (v[1] - y0) * math.sin(a), y0 + (v[0] - x0) * math.sin(a) + (v[1] - y0) * math.cos(a), *v[2:])
        spin = lambda v: (v[0] * math.cos(a) - v[1] * math.sin(a), v[0] * math.sin(a) + v[1] * math.cos(a), *v[2:])
        new = dict(c)
        for n in ("hips", "bat", "gl", "gr"):
            if n in c:
                new[n] = move(c[n])
        for n in ("aim", "face", "pl", "pr", "al", "ar"):
            if n in c:
                new[n] = spin(c[n])
        for n in ("fl", "fr"):
            if n in c:
                v = move(c[n])
                new[n] = (*v[:3], v[3] + yaw, v[4])
        for n in ("hipr", "chest"):
            if n in c:
                new[n] = (c[n][0] + yaw, *c[n][1:])
        out.append((t, new))
    return out


def later(keys, by):
    return [(t + by, c) for t, c in keys]


def changed(keys, **more):
    """The same keys with some controls replaced: changed(keys, t0_60=dict(...))."""
    at = {round(float(k[1:].replace("_", ".")), 3): v for k, v in more.items()}
    return [(t, {**c, **at.get(round(t, 3), {})}) for t, c in keys]


def backwards(keys, length, back=0.0):
    """The same way in the other direction, begun `back` metres further behind."""
    out = []
    for t, c in reversed(keys):
        new = dict(c)
        for n in ("hips", "bat", "gl", "gr", "fl", "fr", "root"):
            if n in c:
                new[n] = (c[n][0], c[n][1] - back, *c[n][2:])
        out.append((length - t, new))
    return out


def one_handed(aim, face):
    """The right hand alone holds the bat."""
    return dict(one=1, aim=aim, face=face)


def pump(start, end, every, one, other):
    """To and fro, so that nobody stands like a picture while he shows something."""
    return [(start + i * every, one if i % 2 == 0 else other) for i in range(int((end - start) / every + 0.001) + 1)]
