"""The crowd: some hundred voices, each with its own pitch, mouth and seat, over the roar of those too far away to tell apart."""
import numpy as np
from scipy.signal import resample

from tone import RATE, band, body, clock, count, noise, save, swell, vowel

# Where the mouth resonates, for a man; women lie a sixth higher. Whoever shouts is rich in what lies above 2000 Hz.
MOUTHS = {
    "a": [(760, 90, 1.0), (1220, 110, 0.85), (2550, 170, 0.95), (3500, 220, 0.6)],
    "e": [(560, 80, 1.0), (1750, 120, 0.85), (2500, 170, 0.9), (3500, 220, 0.55)],
    "o": [(480, 70, 1.0), (840, 90, 0.75), (2450, 170, 0.4), (3300, 220, 0.22)],
    "u": [(330, 60, 1.0), (760, 90, 0.5), (2300, 170, 0.2), (3300, 220, 0.1)],
}


def call(chance, mouth, seconds, pitch, bend, rise=0.12, fall=0.45):
    """One person calls. The voice starts at pitch and ends at pitch * bend, breaking a little as it gets loud."""
    woman = chance.random() < 0.45
    t = clock(seconds)
    path = pitch * (1.65 if woman else 1) * bend ** (t / seconds)
    path = path * (1 + 0.012 * np.sin(2 * np.pi * chance.uniform(4.5, 6.5) * t + chance.uniform(0, 6)))
    path = path * (1 + 0.05 * np.interp(t, np.linspace(0, seconds, 9), chance.standard_normal(9)))
    buzz = 2 * (np.cumsum(path) / RATE % 1) - 1
    size = chance.uniform(0.94, 1.06) * (1.17 if woman else 1)
    voice = vowel(buzz + 0.25 * noise(chance, seconds), [(f * size, w, g) for f, w, g in MOUTHS[mouth]])
    voice = voice * swell(seconds, rise * seconds, fall * seconds)
    return voice / (np.sqrt(np.mean(voice ** 2)) + 1e-9)


class Stands:
    """A stretch of time in the stadium, into which people are placed. What runs over the end of a loop goes on at its beginning."""

    def __init__(self, chance, seconds, loop=False):
        self.chance, self.seconds, self.loop = chance, seconds, loop
        self.near = np.zeros((count(seconds), 2))
        self.far = np.zeros((count(seconds), 2))

    def put(self, at, sound, strength, distance=None):
        distance = self.chance.random() if distance is None else distance
        side = self.chance.uniform(0.1, 0.9)
        spots = count(at) + np.arange(len(sound))
        if self.loop:
            spots %= len(self.near)
        else:
            sound, spots = sound[:max(0, len(self.near) - count(at))], spots[:max(0, len(self.near) - count(at))]
        seat = np.column_stack([sound * np.sqrt(1 - side), sound * np.sqrt(side)]) * strength
        # Nobody is at two places of one loop at once, so plain indexing adds up rightly.
        self.near[spots] += seat * (1 - distance) ** 2 * 0.7
        self.far[spots] += seat * (0.4 + 0.6 * distance)

    def voices(self, amount, mouths, pitch, bend, length, when, strength=1.0):
        """People who call the same thing, each at a moment and a pitch of his own."""
        bank = [call(self.chance, self.chance.choice(list(mouths)), self.chance.uniform(*length), pitch * self.chance.uniform(0.8, 1.35),
                     bend * self.chance.uniform(0.92, 1.08)) for _ in range(min(amount, 70))]
        for number in range(amount):
            voice = bank[number % len(bank)]
            if number >= len(bank):  # the same throat, a little slower or faster, is somebody else
                voice = resample(voice, int(len(voice) * self.chance.uniform(0.86, 1.16)))
            self.put(max(0, when()), voice, strength * self.chance.uniform(0.4, 1))

    def roar(self, shape, strength, low=250, high=1900):
        """Thousands at once are a coloured noise that breathes."""
        wash = np.column_stack([noise(self.chance, self.seconds), noise(self.chance, self.seconds)])
        wash = np.column_stack([cyclic(wash[:, side], low, high) for side in range(2)])
        wash /= np.sqrt(np.mean(wash ** 2))
        self.near += wash * np.asarray(shape)[:, None] * strength

    def claps(self, rate, shape, strength=1.0, beat=None):
        """Applause: each clap a small slap of air. With a beat, the whole stand claps together."""
        bank = [band(noise(self.chance, 0.05) * np.exp(-clock(0.05) / self.chance.uniform(0.004, 0.009)),
                     self.chance.uniform(600, 1100), self.chance.uniform(2200, 5200)) for _ in range(24)]
        if beat:
            moments = [b * beat + self.chance.normal(0, 0.022) for b in range(int(self.seconds / beat)) for _ in range(int(rate * beat))]
        else:
            moments = self.chance.uniform(0, self.seconds, int(rate * self.seconds))
        for at in moments:
            power = shape[int(np.clip(count(at), 0, len(shape) - 1))]
            if power > 0.02:
                self.put(at % self.seconds, bank[self.chance.integers(24)], strength * power * self.chance.uniform(0.5, 1) * 3)

    def drums(self, beats, strength=1.0):
        for at, pitch, loud in beats:
            skin = body(0.4, [(pitch, 0.1, 1), (pitch * 1.6, 0.05, 0.5), (pitch * 2.3, 0.03, 0.3)], 0.001)
            self.put(at, skin / np.abs(skin).max(), strength * loud * 5, 0.45)

    def horn(self, at, seconds, pitch, strength=1.0):
        t = clock(seconds)
        f = pitch * (1 - 0.03 * np.exp(-t / 0.05))
        tone = np.tanh(2.5 * np.sin(2 * np.pi * np.cumsum(f) / RATE)) + 0.5 * np.tanh(2 * np.sin(2 * np.pi * np.cumsum(f * 1.498) / RATE))
        self.put(at, band(tone, 250, 2800) * swell(seconds, 0.05, 0.12), strength * 1.2, 0.6)

    def whistles(self, amount, when, strength=1.0):
        """Two fingers in the mouth: up, and over."""
        for _ in range(amount):
            seconds, high = self.chance.uniform(0.35, 0.8), self.chance.uniform(1900, 2900)
            part = clock(seconds) / seconds
            path = high * (0.72 + 0.28 * np.sin(np.pi * part ** self.chance.uniform(0.5, 0.9))) * (1 + 0.006 * np.sin(2 * np.pi * 23 * clock(seconds)))
            tone = np.sin(2 * np.pi * np.cumsum(path) / RATE) + 0.12 * noise(self.chance, seconds)
            self.put(max(0, when()), tone * swell(seconds, 0.05, 0.12), strength * self.chance.uniform(0.3, 1), self.chance.uniform(0.3, 0.9))

    def heard(self):
        """All of it from the middle of the field: the near ones clear, the far ones dark and late."""
        length = len(self.near) if self.loop else len(self.near) + count(1.6)
        out = np.zeros((length, 2))
        size = length if self.loop else length + count(1.6)
        for side in range(2):
            echo = band(noise(self.chance, 1.6) * np.exp(-clock(1.6) * 3.2), 150, 3200, 1)
            echo[:count(0.03)] = 0
            echo /= np.sqrt(np.sum(echo ** 2))
            answer = np.fft.irfft(np.fft.rfft(self.far[:, side] + 0.4 * self.near[:, side], size) * np.fft.rfft(echo, size), size)
            out[:len(self.near), side] = cyclic(self.near[:, side], 120, 7500) + cyclic(self.far[:, side], 150, 4200) * 0.6
            out[:, side] = presence(out[:, side] + answer[:length] * 0.75)
        return out


def cyclic(sound, low, high):
    """Filters round the end of a loop, so that no seam is heard."""
    spectrum = np.fft.rfft(sound)
    pitch = np.fft.rfftfreq(len(sound), 1 / RATE)
    return np.fft.irfft(spectrum / np.sqrt(1 + (low / np.maximum(pitch, 1)) ** 4) / np.sqrt(1 + (pitch / high) ** 4), len(sound))


def presence(sound):
    """Lifts what carries words and claps: without it a crowd sounds as if behind a wall."""
    spectrum, pitch = np.fft.rfft(sound), np.fft.rfftfreq(len(sound), 1 / RATE)
    return np.fft.irfft(spectrum * (1 + 2.4 * pitch ** 2 / (pitch ** 2 + 2100 ** 2)), len(sound))


def shape(seconds, *points):
    times, values = zip(*points)
    return np.interp(clock(seconds), times, values)


def breathing(chance, seconds, depth):
    """Loudness that wanders and comes back to where it began."""
    t = clock(seconds) / seconds
    return 1 + depth * sum(np.sin(2 * np.pi * (k * t + chance.random())) / k for k in (1, 2, 3, 5))


def murmur(seed, seconds=22):
    """The bed: people talk, somebody calls, a few clap, a far drum."""
    chance = np.random.default_rng(seed)
    stands = Stands(chance, seconds, loop=True)
    anytime = lambda: chance.uniform(0, seconds)
    stands.roar(breathing(chance, seconds, 0.15), 0.9, 200, 1100)
    stands.voices(900, "aeou", 125, 0.92, (0.18, 0.55), anytime, 0.55)
    stands.voices(34, "aeo", 210, 0.85, (0.5, 1.1), anytime, 0.7)
    stands.claps(14, np.ones(count(seconds)), 0.3)
    stands.whistles(3, lambda: chance.uniform(0, seconds - 1), 0.5)
    start = chance.uniform(3, 9)
    stands.drums([(start + k * 0.31, 96, 0.35) for k in (0, 1, 2, 2.5, 3, 4, 5, 6, 6.5, 7)], 0.5)
    return stands.heard()


def cheer(seed, seconds, power, mouths="ae", bend=1.08, horns=(), late=0.0):
    """A shout that breaks out at once, stays, and runs out into applause."""
    chance = np.random.default_rng(seed)
    stands = Stands(chance, seconds)
    arc = shape(seconds, (0, 0.05), (0.18 + late, 0.9), (0.6 + late, 1), (seconds * 0.5, 0.75), (seconds, 0))
    stands.roar(arc, 0.9 * power, 300, 3400)
    stands.voices(int(330 * power), mouths, 235, bend, (0.7, 2.0), lambda: late + chance.gamma(1.6, 0.16 * seconds) * 0.6, 0.9)
    stands.claps(95 * power, shape(seconds, (0, 0), (0.8 + late, 0.5), (seconds * 0.45, 1), (seconds, 0)), 0.6)
    stands.whistles(int(9 * power), lambda: late + chance.uniform(0.3, seconds * 0.7), 1.4)
    for at, length, pitch in horns:
        stands.horn(at, length, pitch)
    return stands.heard()


def gasp(seed, seconds, mouth, pitch, bend, late=0.0, people=260):
    """Everybody says one vowel together: oh, ah, ooh."""
    chance = np.random.default_rng(seed)
    stands = Stands(chance, seconds)
    stands.roar(shape(seconds, (0, 0), (0.25 + late, 0.8), (seconds * 0.6, 0.35), (seconds, 0)), 0.5, 220, 900 if mouth in "ou" else 1500)
    stands.voices(people, mouth, pitch, bend, (seconds * 0.45, seconds * 0.85), lambda: late + abs(chance.normal(0.04, 0.09)), 1)
    return stands.heard()


def applause(seed, seconds, voices):
    chance = np.random.default_rng(seed)
    stands = Stands(chance, seconds)
    stands.roar(shape(seconds, (0, 0.1), (0.5, 0.5), (seconds, 0)), 0.5)
    stands.voices(voices, "aeo", 190, 1.0, (0.4, 1.0), lambda: chance.uniform(0, seconds * 0.6), 0.7)
    stands.claps(150, shape(seconds, (0, 0), (0.25, 0.9), (seconds * 0.5, 1), (seconds, 0)), 0.9)
    return stands.heard()


def party(seed, seconds, beat, chant, drums, voices=420):
    """A stand that celebrates in time, without end: everybody claps, drums lead, and calls come in on the beat."""
    chance = np.random.default_rng(seed)
    stands = Stands(chance, seconds, loop=True)
    stands.roar(breathing(chance, seconds, 0.2), 1.1, 300, 3200)
    stands.whistles(int(seconds * 1.5), lambda: chance.uniform(0, seconds - 1), 1.2)
    stands.voices(voices, "ae", 235, 1.03, (0.6, 1.6), lambda: chance.uniform(0, seconds), 0.6)
    stands.claps(110, np.ones(count(seconds)), 0.7, beat)
    bars = int(round(seconds / (beat * 4)))
    for bar in range(bars):
        start = bar * beat * 4
        stands.drums([(start + k * beat, pitch, loud) for k, pitch, loud in drums], 0.9)
        for at, length, mouth, pitch in chant:
            stands.voices(60, mouth, pitch, 0.97, (length * 0.9, length), lambda: start + at * beat + abs(chance.normal(0, 0.02)), 0.9)
    return stands.heard()


def rise(seed, seconds=7.5):
    """The ground gets up while a ball is on its way: louder and higher, and never there. What happens then is another sound."""
    chance = np.random.default_rng(seed)
    stands = Stands(chance, seconds)
    arc = shape(seconds, (0, 0.12), (seconds * 0.72, 0.9), (seconds * 0.9, 1), (seconds, 0.2))
    stands.roar(arc, 0.8, 240, 1500)
    stands.voices(330, "uo", 175, 1.34, (1.6, 3.2), lambda: chance.beta(2.2, 1.5) * (seconds - 2.6), 0.9)
    stands.claps(40, arc, 0.5)
    return stands.heard()


def run_up(seed, seconds=4.2, people=1.0, drums=0.8):
    """Slow claps that everybody joins, faster with the bowler's steps."""
    chance = np.random.default_rng(seed)
    stands = Stands(chance, seconds)
    stands.roar(shape(seconds, (0, 0.1), (seconds, 0.7)), 0.4, 220, 1300)
    at, gap = 0.05, 0.46
    while at < seconds - 0.2:
        share = at / seconds
        bank = [band(noise(chance, 0.05) * np.exp(-clock(0.05) / chance.uniform(0.004, 0.009)), chance.uniform(600, 1100), chance.uniform(2200, 5200)) for _ in range(10)]
        for _ in range(int((50 + 90 * share) * people)):
            stands.put(max(0, at + chance.normal(0, 0.020)), bank[chance.integers(10)], (1.1 + 1.4 * share) * chance.uniform(0.5, 1))
        stands.drums([(at, 84, 0.30 + 0.4 * share)], drums)
        gap = max(0.15, gap * 0.93)
        at += gap
    stands.voices(50, "o", 150, 1.2, (1.2, 2.2), lambda: chance.uniform(0.8, seconds - 2.2), 0.5)
    return stands.heard()


def song(seed, notes, beat, drums, mouth="o", people=150):
    """A block sings a few notes that everybody knows: (beat, length in beats, pitch in Hz)."""
    chance = np.random.default_rng(seed)
    seconds = (max(at + length for at, length, _ in notes) + 1) * beat
    stands = Stands(chance, seconds)
    stands.roar(shape(seconds, (0, 0.1), (0.8, 0.4), (seconds - 0.8, 0.4), (seconds, 0)), 0.35, 220, 1300)
    for at, length, high in notes:
        # Many throats, some an octave lower, none quite in tune.
        for octave, share in ((1, 0.6), (0.5, 0.4)):
            bank = [call(chance, mouth, length * beat * 0.96, high * octave * chance.normal(1, 0.012), 1.0, 0.10, 0.22) for _ in range(16)]
            for _ in range(int(people * share)):
                stands.put(max(0, at * beat + abs(chance.normal(0, 0.035))), bank[chance.integers(16)], chance.uniform(0.4, 1), chance.uniform(0.2, 0.8))
    stands.drums([(k * beat, pitch, loud) for k, pitch, loud in drums if k * beat < seconds - 0.3], 0.6)
    stands.claps(26, shape(seconds, (0, 0.3), (seconds, 0.6)), 0.5, beat * 2)
    return stands.heard()


def drumroll(seed, seconds=2.6):
    """Before a ball on which all hangs."""
    chance = np.random.default_rng(seed)
    stands = Stands(chance, seconds)
    stands.roar(shape(seconds, (0, 0.1), (seconds * 0.85, 0.8), (seconds, 0)), 0.6, 220, 1300)
    at, beats = 0.0, []
    while at < seconds * 0.88:
        beats.append((at, 92, 0.35 + 0.65 * at / seconds))
        at += 0.30 - 0.20 * at / seconds
    stands.drums(beats)
    stands.voices(60, "o", 150, 1.25, (1.2, 2.0), lambda: chance.uniform(0.1, 0.6), 0.5)
    return stands.heard()


def make():
    save("crowd-murmur-a", lambda: murmur(1), -23, loop=True)
    save("crowd-murmur-b", lambda: murmur(2), -23, loop=True)
    save("crowd-four", lambda: cheer(3, 5.0, 0.85))
    save("crowd-six", lambda: cheer(4, 6.5, 1.25, horns=[(1.1, 0.5, 233), (1.75, 0.9, 233), (3.4, 0.5, 277)]))
    save("crowd-ooh", lambda: gasp(5, 2.4, "o", 205, 0.72))
    save("crowd-welcome", lambda: cheer(6, 7.0, 0.9, late=0.9, horns=[(0.2, 0.35, 233), (0.6, 0.35, 233), (1.0, 0.9, 311)]))
    hey = [(0, 0.35, "e", 260), (2, 0.35, "e", 260)]
    march = [(0, 88, 1), (1, 130, 0.6), (2, 88, 1), (2.5, 88, 0.6), (3, 130, 0.7)]
    save("crowd-victory", lambda: party(7, 16.0, 0.5, hey, march), -19, loop=True)
    save("crowd-party-run", lambda: cheer(8, 8.0, 1.2, horns=[(1.5, 0.4, 262), (2.0, 0.8, 262)]))
    save("crowd-party-selfie", lambda: cheer(9, 7.0, 1.0, mouths="eo", bend=1.2))
    save("crowd-party-ride", lambda: cheer(10, 9.0, 1.2, horns=[(0.5, 0.25, 349), (0.85, 0.25, 349), (1.2, 0.6, 349), (4.5, 0.25, 349), (4.85, 0.6, 349)]))
    save("crowd-rise", lambda: rise(11), -19)
    save("crowd-groan", lambda: gasp(16, 3.0, "o", 215, 0.6, people=330))
    for take, people, drums in [("a", 1, 0.8), ("b", 0.6, 1.5), ("c", 1.5, 0)]:
        save(f"crowd-runup-{take}", lambda: run_up(12 + ord(take) * 7, people=people, drums=drums), -20)
    c, d, e, g, a = 261.6, 293.7, 329.6, 392.0, 440.0
    tom = [(k, 88 if k % 2 == 0 else 120, 0.9 if k % 2 == 0 else 0.6) for k in range(0, 40)]
    save("crowd-song-a", lambda: song(13, [(0, 1, c), (1, 1, e), (2, 2, g), (4, 1, a), (5, 1, g), (6, 2, e), (8, 1, c), (9, 1, e), (10, 1, d), (11, 1, d), (12, 3, c)], 0.42, tom), -20)
    save("crowd-song-b", lambda: song(14, [(0, 1.5, g), (1.5, .5, g), (2, 1, e), (3, 1, c), (4, 1.5, a), (5.5, .5, a), (6, 2, g), (8, 1.5, g), (9.5, .5, e), (10, 1, d), (11, 1, e), (12, 3, c)], 0.40, tom, "a"), -20)
    save("crowd-song-c", lambda: song(15, [(k, 0.8, e) for k in (0, 1, 2.5, 3.5)] + [(k, 0.8, g) for k in (5, 6, 7.5, 8.5)] + [(10, 1.2, a), (11.5, 1.2, g), (13, 2, e)], 0.38, tom, "e"), -20)
    # Short answers of the stands, in place of a speaker.
    save("answer-cheer-a", lambda: cheer(21, 2.4, 0.7))
    save("answer-cheer-b", lambda: cheer(22, 2.8, 0.8, mouths="eo"))
    save("answer-cheer-c", lambda: cheer(23, 2.2, 0.6, mouths="a", bend=1.2))
    save("answer-ooh-a", lambda: gasp(24, 1.5, "o", 210, 0.80))
    save("answer-ooh-b", lambda: gasp(25, 1.7, "u", 230, 1.18))
    save("answer-aah-a", lambda: gasp(26, 1.6, "a", 230, 0.66))
    save("answer-aah-b", lambda: gasp(27, 1.9, "a", 200, 0.62))
    save("answer-clap-a", lambda: applause(28, 2.2, 12))
    save("answer-clap-b", lambda: applause(29, 2.6, 26))
    save("answer-hush", lambda: gasp(30, 1.4, "o", 150, 1.12, people=90))
    save("answer-drums", lambda: drumroll(31))
    save("answer-hey-a", lambda: gasp(32, 0.9, "e", 265, 0.9))
    save("answer-hey-b", lambda: gasp(33, 0.8, "a", 250, 0.85))
