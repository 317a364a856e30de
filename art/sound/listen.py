"""
Listens to the speaker's lines for those who can't: tells which ones stick out in length, loudness, clipping, pauses, or end in the middle of
a word.  python3 art/sound/make.py listen
"""
from concurrent.futures import ThreadPoolExecutor

import numpy as np

import speaker
import table
from tone import load, loudness

RATE = 16000
# What may be: the least and the most.
RANGES = {
    "letters a second": (6, 19), "loudest 0.4 s (LUFS)": (-18.6, -17), "peak (dB)": (-9, -1), "clipped (share)": (0, 0),
    "silence before (s)": (0, 0.1), "pause inside (s)": (0, 0.35), "level at the end (dB)": (-90, -40), "cut off at the end (share)": (0, 0.004),
}


def measure(item):
    name, (text, mood) = item
    wave = load(name, RATE, 1)[:, 0]
    level = np.sqrt(np.convolve(wave ** 2, np.ones(320) / 320, "same"))
    loud = np.flatnonzero(level > level.max() * 0.03)
    moment, _ = loudness(wave, RATE)
    whole, kept = speaker.speak(text, mood), speaker.read(text, mood)
    values = [
        len(text) / (len(kept) / speaker.RATE), moment, 20 * np.log10(np.abs(wave).max()), float(np.mean(np.abs(wave) > 0.995)), loud[0] / RATE, np.diff(loud).max() / RATE,
        20 * np.log10(level[-400:-160].mean() / level.max() + 1e-9), 1 - np.sum(kept ** 2) / np.sum(whole ** 2),
    ]
    return text, dict(zip(RANGES, values))


def make():
    lines = {values["voice"]: (values["caption"], values["mood"]) for _, values in table.entries() if "voice" in values}
    with ThreadPoolExecutor(4) as pool:
        heard = list(pool.map(measure, lines.items()))
    for what, (least, most) in RANGES.items():
        values = [each[what] for _, each in heard]
        print(f"{what:28} {min(values):8.3f} to {max(values):8.3f}, half of them below {np.median(values):8.3f}")
        for text, each in heard:
            if not least <= each[what] <= most:
                print(f"    {each[what]:8.3f}  {text}")
    print(f"{len(heard)} lines")
