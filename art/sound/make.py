"""
Makes all sounds and their table:  python3 art/sound/make.py [field crowd interface powers music speaker table]
Needs Debian's python3-numpy, python3-scipy, fluidsynth, fluid-soundfont-gm, vorbis-tools, flite and ffmpeg.

    python3 art/sound/make.py loudness     measures every finished file, to see whether one sticks out
    python3 art/sound/make.py listen       the same for the speaker's lines, with their length, pauses, and words that are cut off
"""
import importlib
import os
import sys

import numpy as np

from tone import SOUNDS, finish, load, loudness

ALL = ["field", "crowd", "interface", "powers", "music", "speaker", "table"]


def measure():
    for name in sorted(file[:-4] for file in os.listdir(SOUNDS) if file.endswith(".ogg")):
        sound = load(name)
        moment, whole = loudness(sound)
        print(f"{name:30} loudest 0.4 s {moment:6.1f} LUFS   whole {whole:6.1f} LUFS   peak {20 * np.log10(np.abs(sound).max()):5.1f} dB")


if __name__ == "__main__":
    wanted = sys.argv[1:] or ALL
    for name in wanted:
        if name == "table":
            finish()  # it looks whether all of them are there
        measure() if name == "loudness" else importlib.import_module(name).make()
    finish()
