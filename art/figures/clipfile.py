"""Clips as the game reads them: a header in JSON, then plain numbers. glTF would need thousands of accessors, which take half a
second to read at each start.

The header names the bones with their parents and places at rest, and each clip's length, notes and the bones that travel. After
it follow, clip by clip, a rotation for each bone in each frame (four shorts) and a place for each travelling bone (three floats).
All is in the game's own axes: X right, Y up, Z forward."""
import json
import struct
import numpy as np
from skeleton import TO_GLTF


def game_place(p):
    return (-p[0], p[2], -p[1])


def game_turn(q):
    """From glTF's axes."""
    return (q.x, -q.y, -q.z, q.w)


class ClipFile:
    def __init__(self, bones):
        """bones: (name, parent name, place, own turn) as they rest, parents first."""
        self.names = [n for n, _, _, _ in bones]
        at = {n: p for n, _, p, _ in bones}
        self.bones, self.clips, self.data = [], [], bytearray()
        for name, parent, p, turn in bones:
            self.bones.append({"name": name, "parent": self.names.index(parent) if parent else -1, "at": [round(x, 6) for x in game_place(p - at[parent] if parent else p)],
                               "turn": [round(x, 6) for x in game_turn(TO_GLTF @ turn)]})

    def add(self, name, seconds, turns, places, notes):
        places = {b: np.array(rows, np.float32) for b, rows in places.items()}
        rest = {b["name"]: b["at"] for b in self.bones}
        travel = [b for b, rows in places.items() if np.abs(rows - rest[b]).max() > 1e-3]
        frames = len(turns["Root"])
        self.clips.append({"name": name, "seconds": round(seconds, 4), "frames": frames, "travel": [self.names.index(b) for b in travel], "notes": notes})
        rows = np.stack([np.array(turns[b]) for b in self.names], axis=1)
        self.data += np.rint(rows * 32767).astype("<i2").tobytes()
        for b in travel:
            self.data += places[b].astype("<f4").tobytes()

    def write(self, path):
        header = json.dumps({"bones": self.bones, "clips": self.clips}, separators=(",", ":")).encode()
        header += b" " * (-len(header) % 4)
        with open(path, "wb") as f:
            f.write(struct.pack("<I", len(header)) + header + self.data)
        print(f"WROTE {path} {(len(header) + len(self.data)) / 1024:.0f} KB")


def notes_of(path):
    """What each clip of a file brings with it."""
    with open(path, "rb") as f:
        return {c["name"]: c["notes"] for c in json.loads(f.read(struct.unpack("<I", f.read(4))[0]))["clips"]}
