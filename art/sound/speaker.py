"""
The ground's own speaker. Debian's flite reads his lines; the loudspeakers under the roofs and the stands around them do the rest.
"""
import os
import subprocess
import tempfile
import zlib

import numpy as np
from scipy.io import wavfile
from scipy.signal import resample_poly

import table
from tone import RATE, SOUNDS, band, count, room, save

# How he says it: (pace, pitch, how far his voice moves).
MOODS = {"cheer": (0.94, 138, 42), "drums": (1.06, 116, 26), "hey": (0.98, 130, 34), "ooh": (1.0, 124, 34), "aah": (1.08, 108, 22), "clap": (1.0, 122, 28), "hush": (1.02, 116, 18)}


def speak(text, mood):
    """As it comes from the reader, with the silence around it."""
    pace, pitch, movement = MOODS[mood]
    with tempfile.TemporaryDirectory() as folder:
        wave = os.path.join(folder, "said.wav")
        subprocess.run(["flite", "-voice", "rms", "--setf", f"duration_stretch={pace}", "--setf", f"int_f0_target_mean={pitch}", "--setf", f"int_f0_target_stddev={movement}",
                        "-t", text, "-o", wave], check=True, capture_output=True)
        rate, said = wavfile.read(wave)
    return resample_poly(said.astype(float) / 32768, RATE, rate)


def read(text, mood):
    said = speak(text, mood)
    loud = np.flatnonzero(np.abs(said) > np.abs(said).max() * 0.02)
    return said[max(0, loud[0] - count(0.02)):loud[-1] + count(0.06)]


def loudspeakers(said, seed):
    """
    Horns that carry far, heard once more from two other stands. Each echo costs words: a machine that had to write them down understood 85 of 100
    lines with three strong ones, and 97 with these.
    """
    chance = np.random.default_rng(seed)
    horn = band(said, 220, 5600)
    horn = horn + band(said, 1800, 4500)
    horn = np.tanh(horn / np.abs(horn).max() * 1.4)
    horn = band(horn, 190, 6300, 1)
    out = np.concatenate([horn, np.zeros(count(0.5))])
    for late, strength, dark in ((0.110, 0.16, 2600), (0.230, 0.08, 1800)):
        echo = band(horn, None, dark, 1) * strength
        out[count(late):count(late) + len(echo)] += echo[:len(out) - count(late)]
    return room(out, 1.5, 0.10, chance, 2600, 0.05).mean(axis=1)


def make():
    lines = {}
    for name, values in table.entries():
        if "voice" in values:
            lines[values["voice"]] = (values["caption"], values["mood"])

    for name, (text, mood) in lines.items():
        save(name, lambda: loudspeakers(read(text, mood), zlib.crc32(text.encode())), -18, quality=1, rate=16000)
    # Whoever is no longer asked for goes.
    for file in os.listdir(SOUNDS):
        if file.startswith("say-") and file[:-4] not in lines:
            os.remove(os.path.join(SOUNDS, file))
