"""
Makes all sounds and their table:  python3 art/sound/make.py [field crowd interface powers music speaker table]
Needs Debian's python3-numpy, python3-scipy, fluidsynth, fluid-soundfont-gm, vorbis-tools, flite and ffmpeg.

    python3 art/sound/make.py loudness     measures every finished file, to see whether one sticks out
    python3 art/sound/make.py listen       the same for the speaker's lines, with their length, pauses, and words that are cut off
"""
import glob
import importlib
import os
import sys
from concurrent.futures import ThreadPoolExecutor

from tone import SOUNDS, loudness

ALL = ["field", "crowd", "interface", "powers", "music", "speaker", "table"]


def measure():
    files = sorted(glob.glob(os.path.join(SOUNDS, "*.ogg")))
    with ThreadPoolExecutor(4) as pool:
        for file, (moment, whole, peak) in zip(files, pool.map(loudness, files)):
            print(f"{os.path.basename(file):30} loudest 0.4 s {moment:6.1f} LUFS   whole {whole:6.1f} LUFS   peak {peak:5.1f} dB")


if __name__ == "__main__":
    wanted = sys.argv[1:] or ALL
    for name in wanted:
        measure() if name == "loudness" else importlib.import_module(name).make()
