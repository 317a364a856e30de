"""The key poses of all clips, as plain tables; solver.py tells the controls. Change a move here, then run bake.py."""


def clips():
    """A table and the function that fills it. Numbers given at the end are events, in seconds from the start, or notes."""
    table = {}

    def clip(name, length, keys, loop=False, step=1, blinks=None, **events):
        table[name] = dict(length=length, keys=keys, loop=loop, step=step, events=events)
        if blinks is not None:
            table[name]["blinks"] = blinks
    return table, clip
