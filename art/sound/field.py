"""Bat, ball, stumps, boots and everything else that sounds on the field."""
import numpy as np

from tone import RATE, band, body, clock, count, fade, glide, lay, noise, room, save, swell, vowel


def knock(chance, power):
    """Willow on leather. Weak strokes are short and woody; strong ones crack, push air and ring round the stands."""
    shift = chance.uniform(0.97, 1.03)
    wood = body(0.35, [(f * shift, tau, s) for f, tau, s in [
        (205, 0.040, 0.45), (470, 0.030, 0.8), (790, 0.024, 0.9), (1240, 0.019, 0.8 + power * 0.3),
        (1930, 0.013, 0.45 + power * 0.6), (3150, 0.008, 0.2 + power * 0.6), (4600, 0.005, power * 0.4)]])
    crack = band(noise(chance, 0.05) * fade(0.05, 0.0035, 0.0003), 1100, 4500 + power * 5500) * (0.4 + power * 1.1)
    thump = glide(0.22, 190, 80, 0.5) * fade(0.22, 0.04, 0.002) * power * 0.5
    dry = lay((0, wood, 1), (0, crack, 1), (0, thump, 1))
    if power > 0.8:  # the swing itself
        dry = lay((0, band(noise(chance, 0.3), 300, 1700) * swell(0.3, 0.05, 0.24), 0.12), (0.003, dry, 1))
    return room(dry, 0.5 + power * 0.9, 0.10 + power * 0.16, chance, 3800, 0.03)


def stumps(chance):
    """Three stumps are hit, rattle against each other, and two bails hop on the turf."""
    stick = lambda pitch: body(0.3, [(pitch, 0.035, 1), (pitch * 2.63, 0.02, 0.7), (pitch * 4.9, 0.01, 0.5)])
    parts = [(0, knock(chance, 0.35)[:, 0], 0.8), (0, band(noise(chance, 0.08) * fade(0.08, 0.008), 1200, 9000), 0.7)]
    for at, pitch, strength in [(0.0, 640, 1), (0.035, 720, 0.8), (0.085, 590, 0.65), (0.16, 810, 0.4), (0.24, 670, 0.3),
                                (0.38, 1480, 0.28), (0.47, 1720, 0.22), (0.55, 1530, 0.14), (0.62, 1660, 0.08)]:
        parts.append((at, stick(pitch * chance.uniform(0.98, 1.02)), strength))
    return room(lay(*parts), 1.0, 0.2, chance, 5000, 0.025)


def turf(chance, weight):
    """Something meets the ground: ball, boot or body."""
    push = glide(0.16, 130 - weight * 40, 55, 0.6) * fade(0.16, 0.03 + weight * 0.03, 0.002)
    grass = band(noise(chance, 0.2), 500, 3800 - weight * 1500) * fade(0.2, 0.018 + weight * 0.04, 0.002)
    # Small loudspeakers play little of the push: what is hard about a ball or a heel must be heard on them too.
    tock = body(0.1, [(335, 0.016, 1), (610, 0.011, 0.7), (1080, 0.006, 0.4)])
    return lay((0, push, 0.7), (0, tock, 0.9 - weight * 0.6), (0, grass, 0.6 + weight * 0.5))


def board(chance):
    """A ball knocks against the hollow boards behind the rope."""
    panel = body(0.5, [(118 * chance.uniform(0.96, 1.04), 0.09, 1), (243, 0.06, 0.8), (391, 0.04, 0.5), (870, 0.015, 0.4)])
    return room(lay((0, panel, 1), (0, band(noise(chance, 0.06) * fade(0.06, 0.006), 700, 4200), 0.7)), 0.7, 0.15, chance, 3500, 0.03)


def gloves(chance):
    slap = band(noise(chance, 0.14) * fade(0.14, 0.016, 0.001), 350, 2600)
    return room(lay((0, slap, 1), (0, glide(0.15, 190, 90) * fade(0.15, 0.03), 0.8), (0.03, slap, 0.3)), 0.5, 0.12, chance, 3000, 0.02)


def edge(chance):
    tick = body(0.12, [(1850, 0.012, 1), (2900, 0.008, 0.8), (4300, 0.005, 0.6), (820, 0.014, 0.5)])
    return room(lay((0, tick, 1), (0, band(noise(chance, 0.03) * fade(0.03, 0.003), 2500, 9000), 0.6)), 0.6, 0.12, chance, 5000, 0.03)


def slide(chance):
    """A dive: the landing, then shirt and pads over the grass."""
    rub = band(noise(chance, 0.7), 500, 3000) * swell(0.7, 0.04, 0.6) * (1 + 0.4 * np.sin(2 * np.pi * 19 * clock(0.7)))
    return lay((0, turf(chance, 1), 1), (0.05, rub, 0.28), (0.12, turf(chance, 0.7), 0.4))


def grunt(chance, pitch, formants):
    """The bowler lets the ball go with all he has."""
    length = 0.32
    t = clock(length)
    f = pitch * (1.25 - 0.55 * t / length) * (1 + 0.02 * np.cumsum(chance.standard_normal(len(t))) / 60)
    buzz = 2 * (np.cumsum(f) / RATE % 1) - 1
    breath = noise(chance, length) * 0.5
    voice = vowel(buzz * 0.7 + breath, formants) * swell(length, 0.03, 0.24)
    arm = band(noise(chance, 0.26), 500, 2600) * swell(0.26, 0.12, 0.12)
    return room(lay((0, arm, 0.5), (0.06, voice / np.abs(voice).max(), 0.8)), 0.6, 0.12, chance, 4000, 0.02)


def rolling(chance):
    """A huge ball rolls past from left to right: its weight, and the stitches of the seam that tick on the grass."""
    length = 1.5
    t = clock(length)
    # It comes fast, hardly moves in the middle, and goes fast.
    at = 2 * t / length - 1
    way = 0.13 * at + 0.87 * at ** 3
    pace = np.abs(np.gradient(way)) / np.abs(np.gradient(way)).max()
    rumble = band(noise(chance, length), 70, 420) * (0.25 + pace) * (1 + 0.3 * np.sin(way * 40))
    leather = band(noise(chance, length), 500, 2200) * pace * (0.5 + 0.5 * np.sign(np.sin(way * 130))) * 0.3
    sound = (rumble + leather) * swell(length, 0.18, 0.3)
    side = np.clip(way, -1, 1) * 0.7
    return np.column_stack([sound * np.sqrt((1 - side) / 2), sound * np.sqrt((1 + side) / 2)])


def rocket(chance, bangs):
    """Fireworks: a rising whistle each, a bang, and sparks that crackle down."""
    parts = []
    for at, size in bangs:
        rise = glide(0.7, 500, 1900, 0.7) * swell(0.7, 0.4, 0.2) * 0.10 + band(noise(chance, 0.7), 1500, 5000) * swell(0.7, 0.5, 0.15) * 0.06
        boom = glide(0.9, 95, 34, 0.4) * fade(0.9, 0.22, 0.003) + band(noise(chance, 0.9), 90, 900) * fade(0.9, 0.13) * 1.6
        sparks = np.zeros(count(1.3))
        for _ in range(int(90 * size)):
            spot = int(chance.beta(1.3, 2.6) * (len(sparks) - 400))
            sparks[spot:spot + 300] += chance.uniform(0.1, 1) * chance.standard_normal(300) * np.exp(-np.arange(300) / 45)
        parts += [(at, rise, 1), (at + 0.68, boom, size), (at + 0.85, band(sparks, 2000, 9000), 0.7 * size)]
    return room(lay(*parts), 2.2, 0.3, chance, 3500, 0.04)


def drone(chance, rise, chimes):
    """The little drone that brings the umpire's sign: humming rotors, then its own short tune."""
    length = 1.7
    t = clock(length)
    f = 172 * (1 + rise * t / length)
    hum = sum(np.sign(np.sin(2 * np.pi * np.cumsum(f * k) / RATE)) * g for k, g in [(1, 0.5), (1.012, 0.5), (2.02, 0.25)])
    parts = [(0, band(hum, 150, 2200) * swell(length, 0.35, 0.7), 0.22)]
    for at, pitch in chimes:
        parts.append((at, body(0.7, [(pitch, 0.18, 1), (pitch * 2, 0.1, 0.35), (pitch * 3.01, 0.05, 0.2)], 0.003), 0.6))
    return room(lay(*parts), 0.9, 0.14, chance, 5000)


def coin(chance):
    ring = lambda p, tau: body(1.2, [(p, tau, 1), (p * 1.52, tau * 0.8, 0.7), (p * 2.31, tau * 0.5, 0.5), (p * 3.7, tau * 0.3, 0.25)])
    spin = ring(3150, 0.32) * (0.6 + 0.4 * np.sin(2 * np.pi * (14 + 6 * clock(1.2)) * clock(1.2)))
    return room(lay((0, ring(3150, 0.05), 0.8), (0.02, spin, 0.7), (1.25, ring(2850, 0.06), 0.5), (1.36, ring(2980, 0.05), 0.3),
                    (1.43, ring(2900, 0.03), 0.2)), 0.6, 0.08, chance)


def panel(chance):
    """The ball meets a lit board of the indoor arena: a drum skin with a bright answer."""
    skin = body(0.5, [(118, 0.11, 1), (188, 0.07, 0.6), (273, 0.05, 0.4)], 0.001)
    glass = body(0.8, [(1047, 0.2, 0.5), (1568, 0.16, 0.4), (2093, 0.1, 0.25)], 0.002)
    return room(lay((0, skin, 1), (0, knock(chance, 0.2)[:, 0], 0.5), (0.03, glass, 0.5)), 1.0, 0.2, chance, 5000)


def make():
    chance = np.random.default_rng(11)
    for name, power in [("bat-tap", 0.0), ("bat-soft", 0.25), ("bat-firm", 0.6), ("bat-hard", 1.0)]:
        for take in "abc" if name != "bat-tap" else "ab":
            save(f"{name}-{take}", knock(chance, power))
    for take in "ab":
        save(f"bat-edge-{take}", edge(chance))
        save(f"gloves-{take}", gloves(chance))
        save(f"bounce-{take}", turf(chance, 0.1))
        save(f"stumps-{take}", stumps(chance))
    for take in "abc":
        save(f"step-{take}", turf(chance, 0.45))
    save("dive", slide(chance))
    save("bowler-male", grunt(chance, 170, [(640, 90, 1), (1150, 110, 0.6), (2500, 180, 0.3)]))
    save("bowler-female", grunt(chance, 300, [(780, 100, 1), (1350, 130, 0.6), (2900, 200, 0.3)]))
    save("ball-rolls", rolling(chance))
    save("fireworks-small", rocket(chance, [(0, 0.8), (0.45, 0.6)]))
    save("fireworks-big", rocket(chance, [(0, 1), (0.3, 0.7), (0.75, 0.9), (1.1, 0.8)]))
    save("fireworks-show", rocket(chance, [(0, 1), (0.4, 0.6), (0.7, 0.8), (1.3, 1), (1.7, 0.7), (2.0, 0.9), (2.6, 1), (2.9, 0.8), (3.1, 1)]))
    save("drone-four", drone(chance, 0.3, [(0.5, 784), (0.66, 988)]))
    save("drone-six", drone(chance, 0.6, [(0.5, 784), (0.63, 988), (0.76, 1319)]))
    save("drone-warn", drone(chance, 0.1, [(0.5, 494), (0.7, 494)]))
    save("drone-out", drone(chance, -0.3, [(0.5, 587), (0.7, 494), (0.9, 370)]))
    save("coin-toss", coin(chance))
    save("zone-hit", panel(chance))
    for take in "ab":
        save(f"swish-{take}", band(noise(chance, 0.34), 420 if take == "a" else 520, 2600) * swell(0.34, 0.16, 0.17, 2.2))
    for take in "ab":
        save(f"board-{take}", board(chance))
    for take, high in (("a", 900), ("b", 1100)):
        # An arm whips round, and the ball sings away.
        save(f"throw-{take}", lay((0, band(noise(chance, 0.2), high, 4200) * swell(0.2, 0.12, 0.07, 2.2), 1), (0.13, glide(0.3, 1500, 700) * swell(0.3, 0.03, 0.25) * 0.05 + band(noise(chance, 0.3), 1400, 3000) * swell(0.3, 0.03, 0.25) * 0.25, 1)))
