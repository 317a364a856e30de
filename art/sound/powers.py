"""What abilities, taunts, gear and emojis sound like. Each legend's power has a sound that tells what it does."""
import numpy as np

from interface import bell, cork, row, whoosh
from tone import RATE, band, body, clock, count, fade, glide, lay, noise, room, save, swell


def wobble(seconds, start, end, rate, depth, edge=1.5):
    t = clock(seconds)
    f = start * (end / start) ** (t / seconds) * (1 + depth * np.sin(2 * np.pi * rate * t))
    return np.tanh(edge * np.sin(2 * np.pi * np.cumsum(f) / RATE))


def spark(chance, seconds, density, low=1800):
    """Crackling: small discharges, thick at first."""
    out = np.zeros(count(seconds) + 500)
    for _ in range(int(density * seconds)):
        at = int(chance.beta(1, 1.7) * count(seconds))
        size = int(chance.uniform(30, 400))
        out[at:at + size] += chance.standard_normal(size) * np.exp(-np.arange(size) / (size / 4)) * chance.uniform(0.2, 1)
    return band(out, low, 10000)


def bubbles(chance, seconds, rate, pitch):
    return lay(*[(chance.uniform(0, seconds), glide(0.09, p := pitch * chance.uniform(0.6, 1.8), p * 1.9) * fade(0.09, 0.03, 0.006), chance.uniform(0.3, 1)) for _ in range(int(rate * seconds))])


def thunder(chance, seconds):
    return lay((0, band(noise(chance, seconds), 40, 500) * fade(seconds, seconds * 0.3, 0.01), 2.0), (0, glide(seconds, 80, 30, 0.4) * fade(seconds, seconds * 0.25), 1))


def ice(chance):
    return lay((0, row([2093, 2637, 3136, 3951, 4186], 0.045, 0.3, 0.2), 0.7), (0.05, spark(chance, 0.6, 60, 4000), 0.3), (0, whoosh(chance, 0.6, 1500, 6000), 0.3))


def fire(chance):
    return lay((0, whoosh(chance, 0.9, 200, 1400), 1.1), (0.15, spark(chance, 1.0, 70, 900), 0.5), (0.1, band(noise(chance, 1.0), 60, 280) * swell(1.0, 0.1, 0.8), 1.2))


def engine(chance):
    return lay((0, wobble(1.1, 60, 240, 28, 0.03, 4), 0.5), (0.1, whoosh(chance, 1.0, 300, 3000), 0.7))


def boing(pitch, seconds=0.6):
    return wobble(seconds, pitch, pitch * 1.2, 11, 0.16, 1.2) * fade(seconds, seconds * 0.3, 0.004)


def voice(notes, step, glide_by=1.12):
    """A small toy voice: the emoji speaks."""
    return lay(*[(i * step, wobble(step * 0.95, note, note * glide_by, 7, 0.012, 2.2) * swell(step * 0.95, 0.02, 0.05), 1) for i, note in enumerate(notes)])


def stone(chance):
    return lay(*[(at, lay((0, glide(0.3, 120, 45) * fade(0.3, 0.07), 1), (0, band(noise(chance, 0.3) * fade(0.3, 0.05), 150, 1800), 0.7)), s) for at, s in [(0, 1), (0.16, 0.8), (0.32, 1)]])


def copies(sound, times, step):
    return lay(*[(i * step, sound, 1 - 0.15 * i) for i in range(times)])


def wind(chance, seconds=1.3):
    return lay((0, whoosh(chance, seconds * 0.6, 400, 1500), 1), (seconds * 0.4, whoosh(chance, seconds * 0.6, 400, 1500, False), 1))


def spells(chance):
    """Name of the sound -> what sounds."""
    n = lambda *a: noise(chance, *a)
    chord = lambda *notes: lay(*[(0, bell(p, 0.35, 0.7), 0.6) for p in notes])
    ready = lambda sound, *notes: lay((0, sound, 1), (0.18, row(notes or (523, 784, 1047), 0.06, 0.25, 0.8), 0.45))
    return {
        "power-replay": lay((0, np.flip(row([1047, 784, 659, 523], 0.09, 0.2)), 0.8), (0.75, row([523, 659, 784, 1047], 0.07, 0.25), 0.8)),
        "power-double": copies(lay((0, cork(chance, 500), 0.6), (0, chord(784, 1175), 1)), 2, 0.18),
        "power-walls": ready(stone(chance), 392, 523),
        "power-sonic": lay((0, whoosh(chance, 0.55, 300, 6000), 1), (0.5, thunder(chance, 0.9), 0.9)),
        "power-triple": copies(lay((0, whoosh(chance, 0.22, 700, 4000), 1), (0.12, bell(1047, 0.15), 0.5)), 3, 0.17),
        "power-decoy": lay((0, boing(220, 0.5), 0.6), (0.25, voice([523, 440], 0.12), 0.4), (0.3, whoosh(chance, 0.4, 600, 3000), 0.5)),
        "power-sand": lay((0, band(n(1.4), 700, 3800) * swell(1.4, 0.2, 1.0) * (1 + 0.5 * np.sin(2 * np.pi * 9 * clock(1.4))), 0.5), (0.1, bubbles(chance, 1.0, 14, 130), 0.9)),
        "power-magnet": lay((0, wobble(1.1, 180, 420, 16, 0.05, 1.6) * swell(1.1, 0.3, 0.4), 0.6), (0.9, cork(chance, 900), 0.9)),
        "power-butter": lay((0, boing(330), 0.7), (0.3, glide(0.5, 900, 240) * swell(0.5, 0.05, 0.3), 0.5), (0.75, cork(chance, 280), 0.7)),
        "power-comet": lay((0, whoosh(chance, 1.0, 5000, 500, False), 0.9), (0, row([3136, 2637, 2093, 1568, 1319, 1047], 0.08, 0.25), 0.4), (0.9, thunder(chance, 0.7), 0.6)),
        "power-heavy": lay((0, glide(0.8, 600, 140) * swell(0.8, 0.05, 0.2), 0.6), (0.7, stone(chance)[:count(0.3)], 1)),
        "power-ice": ice(chance),
        "power-hail": lay((0, ice(chance), 0.7), *[(chance.uniform(0.2, 1.2), cork(chance, chance.uniform(900, 2200)), 0.4) for _ in range(22)]),
        "power-whirl": lay((0, wobble(1.2, 240, 520, 6, 0.2, 1.0) * swell(1.2, 0.3, 0.5), 0.4), (0, bubbles(chance, 1.1, 22, 420), 0.7), (0, wind(chance, 1.2), 0.5)),
        "power-sight": lay((0, row([1568, 1976, 2349, 2960], 0.12, 0.5, 0.2), 0.7), (0, wobble(1.2, 392, 396, 3, 0.004, 0.6) * swell(1.2, 0.5, 0.6), 0.3)),
        "power-boom": lay((0, thunder(chance, 1.3), 1), (0, wobble(0.9, 700, 90, 20, 0.06, 2) * fade(0.9, 0.2), 0.7)),
        "power-riddle": lay((0, row([659, 622, 784, 740, 932], 0.13, 0.4, 0.3), 0.7), (0, wobble(1.3, 330, 311, 5, 0.03, 0.7) * swell(1.3, 0.5, 0.6), 0.35)),
        "power-echo": lay(*[(i * 0.2, bell(880, 0.2, 0.6), 0.9 * 0.6 ** i) for i in range(6)]),
        "power-sprint": lay(*[(i * 0.09, cork(chance, 260 + 14 * i), 0.8) for i in range(8)], (0.2, whoosh(chance, 0.8, 400, 5000), 0.8)),
        "power-nets": lay((0, whoosh(chance, 0.5, 500, 2500), 0.8), (0.4, copies(cork(chance, 420), 4, 0.06), 0.8), (0.5, boing(160, 0.4), 0.4)),
        "power-fire": fire(chance),
        "power-cones": lay(*[(i * 0.14, lay((0, boing(300 + 60 * i, 0.25), 0.5), (0, cork(chance, 380 + 60 * i), 1)), 1) for i in range(4)]),
        "power-split": lay((0, glide(0.5, 500, 1000) * swell(0.5, 0.05, 0.2), 0.5), (0.45, lay((0, bell(1047), 1), (0, bell(740), 1)), 0.7), (0.4, cork(chance, 700), 1)),
        "power-hide": lay((0, whoosh(chance, 0.9, 4000, 500, False), 0.9), (0.1, np.flip(bell(784, 0.25)), 0.4)),
        "power-gun": lay((0, wobble(0.7, 90, 380, 30, 0.02, 3) * swell(0.7, 0.5, 0.05), 0.5), (0.7, thunder(chance, 1.0), 1.1), (0.7, band(n(0.1) * fade(0.1, 0.01), 800, 8000), 1)),
        "power-lock": lay((0, cork(chance, 800), 1), (0.09, body(0.4, [(1240, 0.05, 1), (2480, 0.03, 0.6)]), 0.8), (0.2, cork(chance, 360), 1.2), (0.22, glide(0.2, 180, 80) * fade(0.2, 0.05), 1)),
        "power-charge": lay((0, wobble(1.0, 80, 640, 24, 0.04, 3) * swell(1.0, 0.8, 0.05), 0.4), (0.95, chord(523, 784, 1047, 1568), 0.9), (0.95, thunder(chance, 0.8), 0.7)),
        "power-static": lay((0, spark(chance, 1.2, 160, 1200), 1.2), (0, wobble(1.1, 110, 112, 50, 0.3, 5) * swell(1.1, 0.05, 0.6), 0.25)),
        "power-roar": lay((0, wobble(1.3, 120, 70, 31, 0.16, 6) * swell(1.3, 0.2, 0.8), 0.7), (0, band(n(1.3), 150, 1400) * swell(1.3, 0.2, 0.8), 0.8)),
        "power-perfect": lay((0, row([1047, 1319, 1568, 2093, 2637], 0.08, 0.5, 0.6), 0.8), (0.4, chord(523, 784, 1319), 0.6)),
        "power-roots": lay(*[(i * 0.13, band(n(0.12) * fade(0.12, 0.03), 200, 1500 - 80 * i), 0.9) for i in range(7)], (0.1, wobble(1.1, 140, 300, 9, 0.1, 3) * swell(1.1, 0.3, 0.4), 0.35)),
        "power-bonus": lay((0, row([1568, 2093], 0.09, 0.3, 0.8), 0.9), (0.2, copies(bell(2637, 0.08, 1), 5, 0.06), 0.5), (0, cork(chance, 500), 0.8)),
        "power-boards": lay(*[(i * 0.17, lay((0, stone(chance)[:count(0.15)], 0.8), (0.01, boing(140, 0.2), 0.4)), 1) for i in range(3)], (0.5, row([392, 523], 0.1, 0.2), 0.5)),
        "power-clones": copies(lay((0, whoosh(chance, 0.2, 800, 3500), 0.7), (0.1, row([659, 988], 0.04, 0.15), 0.7)), 3, 0.22),
        "power-spirit": lay((0, wobble(1.6, 440, 660, 5, 0.05, 0.6) * swell(1.6, 0.5, 0.8), 0.6), (0.2, wobble(1.4, 660, 494, 5.5, 0.05, 0.6) * swell(1.4, 0.5, 0.8), 0.4), (0, wind(chance), 0.4)),
        "power-haze": lay((0, wind(chance, 1.7), 1), (0.2, wobble(1.3, 196, 185, 2, 0.02, 0.8) * swell(1.3, 0.6, 0.6), 0.4)),
        # What flies out of a hand that can do more than others, ball after ball: short, and never in the way.
        "release-sonic": lay((0, whoosh(chance, 0.32, 500, 5000), 1), (0.28, band(n(0.2) * fade(0.2, 0.04), 200, 1500), 0.8)),
        "release-triple": copies(whoosh(chance, 0.16, 900, 4200), 3, 0.09),
        "release-sand": band(n(0.5), 900, 5200) * swell(0.5, 0.08, 0.4) * (1 + 0.5 * np.sin(2 * np.pi * 17 * clock(0.5))),
        "power-less": row([784, 659, 523], 0.1, 0.2), "power-more": row([523, 659, 784], 0.1, 0.2),
        "taunt-cheeky": voice([523, 659, 523, 392], 0.13), "taunt-sign": lay((0, whoosh(chance, 0.2, 1500, 5000), 0.6), (0.2, whoosh(chance, 0.3, 1500, 5000), 0.7), (0.55, cork(chance, 700), 1)),
        "taunt-dance": lay(*[(at, s, 1) for at, s in [(0, cork(chance, 300)), (0.17, cork(chance, 600)), (0.34, cork(chance, 300)), (0.42, cork(chance, 300)), (0.51, cork(chance, 600))]], (0, row([523, 659, 784, 659], 0.17, 0.15), 0.5)),
        "taunt-landing": lay((0, glide(0.7, 1200, 260) * swell(0.7, 0.1, 0.1), 0.4), (0.7, stone(chance)[:count(0.3)], 1.1)),
        "taunt-blade": lay((0, whoosh(chance, 0.25, 900, 7000), 0.8), (0.12, body(1.0, [(2870, 0.25, 1), (4310, 0.2, 0.7), (6100, 0.12, 0.4)], 0.01), 0.4)),
        "taunt-dust": lay(*[(i * 0.22, band(n(0.16) * fade(0.16, 0.04, 0.01), 700, 4200), 1) for i in range(3)]),
        "taunt-kaboom": lay((0, thunder(chance, 1.4), 1.2), (0, spark(chance, 0.9, 60), 0.4)),
        "taunt-cut": lay((0, whoosh(chance, 0.3, 500, 7000), 1), (0.28, cork(chance, 240), 0.9)), "taunt-salute": lay((0, cork(chance, 520), 1), (0.1, row([392, 523, 659], 0.12, 0.2, 1), 0.7)),
        "gear-confetti": lay((0, cork(chance, 420, 1), 1.3), (0, band(n(0.08) * fade(0.08, 0.01), 500, 7000), 1), (0.08, spark(chance, 0.9, 40, 3000), 0.3)),
        "gear-gold": row([1568, 2093, 2637, 3136], 0.05, 0.4, 1), "gear-ice": ice(chance),
        "gear-light": lay((0, wobble(0.9, 184, 196, 12, 0.05, 6) * swell(0.9, 0.05, 0.5), 0.6), (0, whoosh(chance, 0.35, 600, 5000), 0.5)),
        "gear-magma": lay((0, fire(chance), 0.8), (0, bubbles(chance, 0.9, 16, 90), 0.9)), "gear-toxic": bubbles(chance, 0.9, 30, 260),
        "emoji-smile": voice([659, 784], 0.14, 1.2), "emoji-angry": voice([330, 294, 262], 0.13, 0.86), "emoji-sad": voice([523, 440, 349], 0.19, 0.85),
        "emoji-hi": voice([523, 784], 0.16, 1.25), "emoji-love": lay((0, voice([659, 784, 988], 0.12, 1.15), 0.6), (0.3, row([1319, 1976], 0.1, 0.3), 0.7)),
        "emoji-nervous": voice([440, 466, 440, 466, 440, 466], 0.07, 1.02), "emoji-thumb": lay((0, cork(chance, 600), 1), (0.06, bell(1047, 0.2), 0.7)),
        "emoji-legend": lay((0, boing(392, 0.3), 0.5), (0.16, voice([659, 880], 0.12, 1.15), 0.7)),
    }


def make():
    chance = np.random.default_rng(8)
    for name, sound in spells(chance).items():
        save(name, room(sound, 0.7, 0.12, chance, 5500), -18 if not name.startswith("emoji") else -20)
