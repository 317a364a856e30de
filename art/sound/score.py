"""Music written as text and played by fluidsynth with Debian's fluid-soundfont-gm."""
import os
import re
import subprocess
import tempfile

import numpy as np
from scipy.io import wavfile

from tone import RATE, count

FONT = "/usr/share/sounds/sf2/FluidR3_GM.sf2"
STEPS = {"c": 0, "d": 2, "e": 4, "f": 5, "g": 7, "a": 9, "b": 11}
KINDS = {"": (0, 4, 7), "m": (0, 3, 7), "7": (0, 4, 7, 10), "m7": (0, 3, 7, 10), "maj7": (0, 4, 7, 11), "sus": (0, 5, 7), "dim": (0, 3, 6), "9": (0, 4, 10, 14), "m9": (0, 3, 10, 14)}
DRUMS = {"kick": 36, "snare": 38, "rim": 37, "clap": 39, "hat": 42, "open": 46, "ride": 51, "crash": 49, "low": 45, "mid": 47, "high": 50, "shaker": 70,
         "tamb": 54, "bell": 56, "conga": 63, "tumba": 64, "slap": 62, "bongo": 60, "bongolow": 61, "block": 76, "blocklow": 77, "castanet": 85, "guiro": 73,
         "triangle": 81, "timbale": 65, "surdo": 87, "cabasa": 69}


def pitch(name):
    """c4 is the middle of the keyboard; a sign follows the letter: f#4, bb3."""
    letter, sign, octave = re.fullmatch(r"([a-g])([#b]?)(-?\d)", name).groups()
    return 12 * (int(octave) + 1) + STEPS[letter] + {"#": 1, "b": -1, "": 0}[sign]


class Score:
    def __init__(self, beats_a_minute, swing=0.0, seed=1):
        self.pace, self.swing = beats_a_minute, swing
        self.events, self.channel = [], 0
        self.chance = np.random.default_rng(seed)

    def voice(self, program, volume=100, side=64, hall=40):
        """A new player. Returns the channel to write for."""
        channel = self.channel
        self.channel += 1 + (self.channel == 8)  # channel 9 is the drummer's
        self._set(channel, program, volume, side, hall)
        return channel

    def drummer(self, volume=100, kit=0, hall=25):
        self._set(9, kit, volume, 64, hall)
        return 9

    def _set(self, channel, program, volume, side, hall):
        self.events.append((0, 0, bytes([0xC0 | channel, program])))
        for what, value in ((7, volume), (10, side), (91, hall), (93, 10)):
            self.events.append((0, 0, bytes([0xB0 | channel, what, value])))

    def note(self, channel, beat, key, length, force=90):
        late = self.swing if abs(beat % 0.5 - 0.25) < 0.01 else 0
        start = beat + late + max(0, self.chance.normal(0, 0.006))
        force = int(np.clip(force + self.chance.normal(0, 4), 1, 127))
        self.events.append((start, 2, bytes([0x90 | channel, key, force])))
        self.events.append((start + length * 0.96, 1, bytes([0x80 | channel, key, 0])))

    def tune(self, channel, beat, text, force=90, shift=0, times=1):
        """"e5:1 g5:.5 r a5+c6": notes with their length in beats, which stays until another is given. Returns the beat at its end."""
        length = 1.0
        for _ in range(times):
            for word in text.split():
                names, _, long = word.partition(":")
                length = float(long) if long else length
                accent = 14 if names.endswith("!") else 0
                for name in names.rstrip("!").split("+"):
                    if name != "r":
                        self.note(channel, beat, pitch(name) + shift, length, force + accent)
                beat += length
        return beat

    def chords(self, channel, beat, names, each, rhythm="x", force=70, low=55, length=None):
        """Plays a row of chords in a rhythm of sixteenths; every chord takes the position that lies nearest to `low`."""
        for name in names.split():
            root, kind = re.fullmatch(r"([A-G][#b]?)(.*)", name).groups()
            base = pitch(root.lower() + "3")
            keys = sorted(low + (base + step - low) % 12 for step in KINDS[kind])
            hits = [i for i in range(int(each * 4)) if rhythm[i % len(rhythm)] != "."]
            for place, at in enumerate(hits):
                following = hits[place + 1] if place + 1 < len(hits) else int(each * 4)
                accent = 12 if rhythm[at % len(rhythm)] == "X" else 0
                for key in keys:
                    self.note(channel, beat + at / 4, key, length or (following - at) / 4, force + accent)
            beat += each
        return beat

    def bass(self, channel, beat, names, each, steps, force=95, low=33):
        """A figure over the roots of the chords: each step is (beat, half tones above the root, length)."""
        for name in names.split():
            root = low + (pitch(re.match(r"[A-G][#b]?", name).group().lower() + "2") - low) % 12
            minor = "m" in name and "maj" not in name
            for at, above, length in steps:
                self.note(channel, beat + at, root + (3 if above == 4 and minor else above), length, force)
            beat += each
        return beat

    def beat(self, start, bars, force=90, **patterns):
        """Drums as rows of sixteenths: kick="x...x...", where X is struck harder and o softer."""
        for name, row in patterns.items():
            for i in range(bars * 16):
                mark = row[i % len(row)]
                if mark != ".":
                    self.note(9, start + i / 4, DRUMS[name], 0.2, force + {"x": 0, "X": 18, "o": -28}[mark])
        return start + bars * 4

    def play(self, beats, tail=2.5):
        """Renders the first beats and what rings on after them."""
        ticks = 480
        out, last = bytearray(), 0
        for at, _, data in sorted(self.events, key=lambda event: (event[0], event[1])):
            moment = int(round(at * ticks))
            out += length_of(moment - last) + data
            last = moment
        out += length_of(int(beats * ticks + tail * self.pace / 60 * ticks) - last if beats * ticks > last else ticks * 4) + b"\xff\x2f\x00"
        pace = int(60e6 / self.pace).to_bytes(3, "big")
        track = b"\x00\xff\x51\x03" + pace + bytes(out)
        with tempfile.TemporaryDirectory() as folder:
            notes, wave = os.path.join(folder, "notes.mid"), os.path.join(folder, "notes.wav")
            with open(notes, "wb") as file:
                file.write(b"MThd" + (6).to_bytes(4, "big") + b"\x00\x00\x00\x01" + ticks.to_bytes(2, "big") + b"MTrk" + len(track).to_bytes(4, "big") + track)
            subprocess.run(["fluidsynth", "-ni", "-q", "-g", "0.5", "-r", str(RATE), "-F", wave, FONT, notes], check=True, capture_output=True)
            sound = wavfile.read(wave)[1].astype(float) / 32768
        size = count(beats * 60 / self.pace + tail)
        return np.vstack([sound, np.zeros((max(0, size - len(sound)), 2))])[:size]


def length_of(ticks):
    """A time between two events, as its file wants it: seven bits a byte."""
    out = [ticks & 127]
    while ticks := ticks >> 7:
        out.insert(0, ticks & 127 | 128)
    return bytes(out)


def loop(write, pace, beats, **how):
    """A piece without a seam: it is played twice, and the second round, with the first one still ringing in it, is kept."""
    score = Score(pace, **how)
    write(score, 0.0)
    write(score, float(beats))
    sound = score.play(beats * 2, 0.2)
    length, blend = count(beats * 60 / pace), count(0.04)
    once = sound[length:length * 2].copy()
    part = np.linspace(0, 1, blend)[:, None]
    once[-blend:] = once[-blend:] * (1 - part) + sound[length - blend:length] * part
    return once - once.mean(axis=0)
