"""Clicks and jingles: cork, enamel and small bells, all in C, so that they agree with each other."""
import numpy as np

from score import Score
from tone import band, body, clock, count, fade, glide, lay, noise, room, save, swell

C, D, E, G, A = 523.25, 587.33, 659.26, 783.99, 880.0


def cork(chance, pitch, hard=0.5):
    """A thick key sinks into its edge."""
    wood = body(0.14, [(pitch, 0.022, 1), (pitch * 2.76, 0.010, 0.4 * hard), (pitch * 5.4, 0.005, 0.2 * hard)])
    return lay((0, wood, 1), (0, band(noise(chance, 0.02) * fade(0.02, 0.002), 1800, 7000), 0.35 * hard), (0, glide(0.08, 210, 90) * fade(0.08, 0.015), 0.5))


def bell(pitch, tau=0.22, bright=0.5):
    """A small enamel bell."""
    return body(tau * 5, [(pitch, tau, 1), (pitch * 2.005, tau * 0.6, 0.4 * bright), (pitch * 3.98, tau * 0.3, 0.3 * bright), (pitch * 6.1, tau * 0.12, 0.15 * bright)], 0.001)


def whoosh(chance, seconds, low, high, rising=True):
    """Cloth and paper: something slides in or out."""
    length = count(seconds)
    wash, steps = noise(chance, seconds), 24
    out, size = np.zeros(length), length // steps + 1
    for i in range(steps):
        part = (i + 0.5) / steps if rising else 1 - (i + 0.5) / steps
        middle = low * (high / low) ** part
        window = np.interp(np.arange(length) / size, [i - 0.5, i + 0.5, i + 1.5], [0, 1, 0])
        out += band(wash, middle * 0.65, middle * 1.5) * window
    return out * swell(seconds, seconds * 0.4, seconds * 0.5)


def row(notes, step, tau=0.2, bright=0.5):
    return lay(*[(i * step, bell(note, tau, bright), 1) for i, note in enumerate(notes)])


def fanfare(pace, beats, *lines):
    """A jingle by small band; each line is (instrument, loudness, text)."""
    score = Score(pace)
    for program, force, text in lines:
        if program == "drums":
            score.drummer(110)
            score.beat(0, 1, force, **dict(part.split("=") for part in text.split()))
        else:
            score.tune(score.voice(program, 110, 64, 50), 0, text, force)
    return score.play(beats, 2.2)


def kits():
    """What wants out of a kit knocks harder and higher each time; each card is a step higher than the one before; drums roll before the best."""
    chance = np.random.default_rng(7)
    for i, note in enumerate([C / 2, E / 2, G / 2, C]):
        thud = lay((0, glide(0.3, 120 + 14 * i, 46) * fade(0.3, 0.09), 1), (0, cork(chance, 250 + 60 * i, 0.8), 0.5), (0.13, glide(0.2, 100 + 14 * i, 44) * fade(0.2, 0.06), 0.6))
        save(f"kit-knock-{i + 1}", room(lay((0, thud, 1), (0.02, whoosh(chance, 0.34, 260 + 120 * i, 1600 + 1300 * i), 0.22), (0.05, row([note, note * 1.5], 0.03, 0.2 + 0.06 * i, 0.8), 0.5)), 0.5, 0.1, chance), -19)
    for i, note in enumerate([C, D, E, G, A, C * 2, D * 2, E * 2]):
        save(f"kit-card-{i + 1}", room(lay((0, whoosh(chance, 0.16, 900, 4200), 0.45), (0.1, cork(chance, 540, 0.3), 0.35), (0.1, row([note, note * 1.5, note * 2], 0.045, 0.26, 0.7), 0.9)), 0.5, 0.08, chance), -19)
    hits = 26
    drum = lambda strength: lay((0, band(noise(chance, 0.07) * fade(0.07, 0.018), 1200, 7500), strength), (0, body(0.08, [(196, 0.03, 1), (331, 0.02, 0.5)]), 0.7 * strength))
    save("kit-roll", room(lay(*[(i * 0.036 + chance.uniform(0, 0.004), drum(0.25 + 0.75 * (i / hits) ** 1.6), 1) for i in range(hits)], (0.1, whoosh(chance, 0.9, 250, 5200), 0.3)), 0.5, 0.08, chance), -20)


def sling():
    """The bowler's ball on its band: it creaks when it is pulled, and says at once what it becomes when it is let go."""
    chance = np.random.default_rng(11)
    still = lambda sound: room(sound, 0.35, 0.06, chance, 6000)
    # Rubber sticks and slips, faster and higher the tighter it gets.
    slips = lay(*[(0.34 * (1 - (1 - i / 16) ** 1.5), body(0.05, [(240 + 22 * i, 0.012, 1), (610 + 50 * i, 0.007, 0.5)]), 0.5 + i * 0.03) for i in range(16)])
    save("sling-pull", still(lay((0, slips, 1), (0, glide(0.4, 95, 170) * swell(0.4, 0.2, 0.15), 0.35))), -24)
    twang = lay((0, glide(0.22, 260, 120, 0.4) * fade(0.22, 0.06), 1), (0, body(0.2, [(392, 0.05, 1), (783, 0.03, 0.5)]), 0.5), (0.01, whoosh(chance, 0.26, 600, 4200), 0.6))
    save("sling-good", still(lay((0, twang, 1), (0.04, row([E * 2], 0.05, 0.16, 0.6), 0.35))), -20)
    save("sling-trick", still(lay((0, twang, 1), (0.04, row([C * 2, E * 2, G * 2, C * 4], 0.045, 0.2, 0.9), 0.5))), -19)
    save("sling-fault", still(lay((0, glide(0.3, 190, 70) * fade(0.3, 0.08), 1), (0.02, cork(chance, 210, 0.3), 0.8), (0.12, cork(chance, 160, 0.3), 0.7))), -20)


def bat():
    """The ball is there: short and high enough to be told from everything else on a field. And what a perfect stroke adds to its crack."""
    chance = np.random.default_rng(13)
    save("time-to-hit", room(lay((0, cork(chance, 980, 0.7), 0.6), (0, row([G * 2, C * 4], 0.035, 0.11, 0.8), 1)), 0.3, 0.05, chance, 7000), -20)
    save("sweet-spot", room(lay((0, glide(0.3, 130, 48) * fade(0.3, 0.09), 1), (0.01, row([C * 2, G * 2, C * 4], 0.03, 0.3, 0.9), 0.6), (0.02, whoosh(chance, 0.4, 700, 6000), 0.3)), 0.5, 0.08, chance, 8000), -18)


def make():
    kits()
    sling()
    bat()
    chance = np.random.default_rng(5)
    still = lambda sound: room(sound, 0.35, 0.06, chance, 6000)
    save("Sound_AcceptButtonClick", still(lay((0, cork(chance, 620), 1), (0.035, bell(C * 2, 0.07), 0.35))), -21)
    save("click-cancel", still(lay((0, cork(chance, 470), 1), (0.04, cork(chance, 350), 0.5))), -21)
    save("click-back", still(lay((0, cork(chance, 520), 1), (0.05, cork(chance, 390), 0.35))), -21)
    save("click-soft", still(cork(chance, 760, 0.3)), -21)
    save("select", still(lay((0, cork(chance, 700), 0.7), (0.02, bell(E, 0.12), 0.6), (0.08, bell(G, 0.14), 0.6))), -20)
    save("select-player", still(lay((0, cork(chance, 420), 1), (0.03, whoosh(chance, 0.25, 500, 2600), 0.35), (0.1, row([C, G], 0.08), 0.7))), -19)
    save("card-swap", still(lay((0, whoosh(chance, 0.2, 900, 4500), 0.8), (0.15, cork(chance, 560), 0.6))), -20)
    save("popup-open", still(lay((0, whoosh(chance, 0.24, 400, 2400), 0.7), (0.12, cork(chance, 380), 0.8), (0.14, bell(G, 0.1), 0.3))), -20)
    save("popup-close", still(lay((0, whoosh(chance, 0.2, 400, 2000, False), 0.7), (0.1, cork(chance, 300), 0.5))), -21)
    coins = [(i * 0.055 + chance.uniform(0, 0.012), bell(chance.choice([2093, 2349, 2637, 3136]), 0.09, 1), chance.uniform(0.5, 1)) for i in range(9)]
    save("coins", still(lay(*coins)), -19)
    save("good", still(row([G, C * 2], 0.09, 0.25)), -19)
    save("check", still(lay((0, cork(chance, 640), 0.7), (0.03, row([C * 2, E * 2], 0.07, 0.16), 0.7))), -19)
    save("ability-ready", room(lay((0, whoosh(chance, 0.5, 300, 4000), 0.6), (0.3, row([C, E, G, C * 2], 0.05, 0.3, 1), 0.7)), 0.8, 0.12, chance), -18)
    save("room-joined", still(lay((0, cork(chance, 440), 0.8), (0.06, row([C, E], 0.1, 0.2), 0.8))), -19)
    save("room-open", still(lay((0, cork(chance, 300), 1), (0.07, cork(chance, 520), 0.8), (0.16, row([G, C * 2], 0.09, 0.24), 0.8))), -19)
    save("objective-done", lambda: fanfare(150, 4, (11, 100, "g5:.5 c6 e6 g6:1.5"), (61, 84, "r:1 e4+g4:.5 c5+e5:1.5"), ("drums", 80, "tamb=..x.x...........")), -18)
    save("reward", lambda: fanfare(140, 4, (9, 96, "c6:.25 e6 g6 c7:1.5"), (46, 90, "c4:.125 e4 g4 c5 e5 g5 c6 e6:1"), (61, 80, "r:.75 c5+e5+g5:1.5")), -18)
    save("reward-daily", lambda: fanfare(132, 5, (114, 100, "e5:.5 g5 c6 g5 c6+e6:2"), (61, 80, "r:2 e4+g4+c5:2"), ("drums", 84, "shaker=x.x.x.x.x....... clap=........x.......")), -18)
    rattle = lambda pitch, hits: lay(*[(i * 0.11, cork(chance, pitch * chance.uniform(0.9, 1.1)), 0.7) for i in range(hits)])
    for name, hits, notes, brass in [("chest-basic", 3, "c5:.25 e5 g5 c6:1.5", "r:.75 e4+g4+c5:1.5"), ("chest-super", 4, "c5:.25 e5 g5 c6 e6:2", "r:1 e4+g4+c5:.5 f4+a4+c5 g4+c5+e5:2"),
                                     ("chest-ace", 5, "c5:.25 e5 g5 c6 e6 g6 c7:2.5", "r:1 c4+e4+g4:.5 f4+a4+c5 g4+b4+d5 c5+e5+g5:2.5")]:
        start = hits * 0.11
        save(name, lay((0, rattle(330, hits), 0.5), (start, whoosh(chance, 0.35, 300, 3500), 0.25),
                       (start + 0.2, fanfare(140, 6, (9, 100, notes), (61, 92, brass), ("drums", 90, "crash=x............... kick=x...x...........")), 1.6)), -18)
    for name, mode in [("unlock-common", "c4+e4+g4:.5 d4+f#4+a4 e4+g4+c5:2"), ("unlock-rare", "c4+e4+g4:.5 d4+f#4+a4 e4+g#4+b4 e4+a4+c#5:2.5"),
                       ("unlock-epic", "c4+e4+g4:.5 eb4+g4+bb4 f4+a4+c5 ab4+c5+eb5 g4+b4+d5:.5 g4+c5+e5:3")]:
        save(name, lambda: fanfare(126, 7, (61, 100, mode), (48, 76, mode), (47, 100, "c2:.25 c2 c2 c2 g2:.5 c2:1"), (9, 80, "r:1.5 g6:.25 c7 e7:1"), ("drums", 96, "crash=......x.........")), -17)
    save("tutorial-done", lambda: fanfare(132, 8, (61, 100, "g4:.5 c5 e5 g5:1 e5:.5 g5:3"), (60, 88, "e4:.5 g4 c5 e5:1 c5:.5 e5:3"), (48, 70, "c4+e4+g4:2.5 c4+e4+g4:3"),
                                        ("drums", 96, "snare=x.xxx...x.x.x... crash=............x...")), -17)
    # A legend rises: card after card goes into him, a note higher each time, until it breaks out of him.
    notes = [C, D, E, G, A, C * 2, D * 2, E * 2]
    cards = lay(*[(0.05 + i * 0.08, lay((0, cork(chance, 380 + i * 60), 0.8), (0.01, bell(note, 0.12), 0.6)), 0.5 + i * 0.06) for i, note in enumerate(notes)])
    burst = lay((0, glide(0.5, 150, 42) * fade(0.5, 0.16), 1.1), (0, band(noise(chance, 0.5) * fade(0.5, 0.1), 300, 5000), 0.5))
    save("level-up", lay((0, cards, 0.55), (0, whoosh(chance, 0.8, 250, 5200), 0.4), (0.75, burst, 0.8),
                         (0.75, fanfare(138, 7, (61, 100, "c4+e4+g4+c5:.5 f4+a4+c5:.5 g4+c5+e5:2.5"), (56, 92, "g5:.5 a5 c6:2.5"), (9, 84, "c7:.25 e7 g7 c7 e7:1"),
                                        ("drums", 96, "crash=x............... kick=x...x...x.......")), 1.5)), -17)
    # New clothes: cloth flies round, and shines.
    save("dressed", still(lay((0, whoosh(chance, 0.34, 500, 4200), 0.8), (0.3, cork(chance, 520), 0.5), (0.34, row([G * 2, C * 4, E * 4], 0.06, 0.3, 0.8), 0.45))), -19)
