"""The workshop of all sounds: noise, ringing bodies, filters, rooms, and the way a sound reaches its file."""
import multiprocessing.connection
import os
import subprocess
import tempfile

import numpy as np
from scipy.io import wavfile
from scipy.signal import butter, fftconvolve, lfilter, sosfilt

RATE = 44100
SOUNDS = os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "..", "assets", "sounds")
FORK = multiprocessing.get_context("fork")


def count(seconds):
    return int(round(seconds * RATE))


def clock(seconds):
    return np.arange(count(seconds)) / RATE


def noise(chance, seconds):
    return chance.standard_normal(count(seconds))


def band(sound, low=None, high=None, order=2):
    """Keeps what lies between two frequencies; either may be left open."""
    if low and high:
        return sosfilt(butter(order, [low, high], "bandpass", fs=RATE, output="sos"), sound)
    return sosfilt(butter(order, low or high, "highpass" if low else "lowpass", fs=RATE, output="sos"), sound)


def fade(seconds, tau, attack=0.001):
    """Rises at once and dies away: the shape of everything that is struck."""
    t = clock(seconds)
    return np.exp(-t / tau) * np.minimum(1, t / attack)


def swell(seconds, rise, fall, power=1.5):
    """Rises, stays and sinks: the shape of everything that is blown, called or cheered."""
    t = clock(seconds)
    return np.minimum(1, t / rise) ** power * np.clip((seconds - t) / fall, 0, 1) ** power


def glide(seconds, start, end, curve=1.0):
    """A sine that runs from one pitch to another."""
    part = (clock(seconds) / seconds) ** curve
    return np.sin(2 * np.pi * np.cumsum(start * (end / start) ** part) / RATE)


def body(seconds, modes, attack=0.0006):
    """A struck body: each of its modes is (pitch, seconds until it has sunk to a third, strength)."""
    t = clock(seconds)
    ring = sum(strength * np.sin(2 * np.pi * pitch * t) * np.exp(-t / tau) for pitch, tau, strength in modes)
    return ring * np.minimum(1, t / attack)


def lay(*parts):
    """Lays sounds over one another; each part is (start in seconds, sound, strength)."""
    end = max(count(start) + len(sound) for start, sound, _ in parts)
    stereo = any(np.ndim(sound) == 2 for _, sound, _ in parts)
    out = np.zeros((end, 2) if stereo else end)
    for start, sound, strength in parts:
        if stereo and np.ndim(sound) == 1:
            sound = np.column_stack([sound, sound])
        at = count(start)
        out[at:at + len(sound)] += sound * strength
    return out


def room(sound, seconds, wet, chance, dark=5000, gap=0.012):
    """Places a sound in a hall or a stadium. The answer is different on both sides, so that it opens up."""
    if np.ndim(sound) == 1:
        sound = np.column_stack([sound, sound])
    tail = count(seconds * 1.2)
    out = np.vstack([sound, np.zeros((tail, 2))])
    for side in range(2):
        echo = band(noise(chance, seconds * 1.2) * np.exp(-clock(seconds * 1.2) * 4.6 / seconds), 180, dark, 1)
        echo[:count(gap)] = 0
        echo /= np.sqrt(np.sum(echo ** 2))
        answer = fftconvolve(sound[:, side], echo)[:len(out)]
        out[:len(answer), side] += answer * wet
    return out


def vowel(source, formants):
    """Gives a buzz the mouth of a caller; each formant is (pitch, width, strength)."""
    out = np.zeros(len(source))
    for pitch, width, strength in formants:
        r = np.exp(-np.pi * width / RATE)
        a = [1, -2 * r * np.cos(2 * np.pi * pitch / RATE), r * r]
        out += lfilter([(1 - r) * strength * 2], a, source)
    return out


def load(name, rate=RATE, channels=2):
    """A finished recording, as one hears it."""
    raw = subprocess.run(["ffmpeg", "-v", "error", "-i", os.path.join(SOUNDS, name + ".ogg"), "-f", "f32le", "-ac", str(channels), "-ar", str(rate), "-"], capture_output=True, check=True).stdout
    return np.frombuffer(raw, np.float32).reshape(-1, channels).astype(float)


def ear(rate):
    """How much each pitch counts, by EBU R 128: what is high more, what is very low not at all."""
    def poles(pitch, sharpness):
        k = np.tan(np.pi * pitch / rate)
        return k, k / sharpness, 1 + k / sharpness + k * k
    k, width, whole = poles(1681.974450955533, 0.7071752369554196)
    high, middle = 1.584864701130855, 1.258720930232562
    shelf = [(high + middle * width + k * k) / whole, 2 * (k * k - high) / whole, (high - middle * width + k * k) / whole, 1, 2 * (k * k - 1) / whole, (1 - width + k * k) / whole]
    k, width, whole = poles(38.13547087602444, 0.5003270373238773)
    return np.array([shelf, [1, -2, 1, 1, 2 * (k * k - 1) / whole, (1 - width + k * k) / whole]])


def loudness(sound, rate=RATE):
    """(loudest 0.4 seconds, loudness of the whole) in LUFS, by EBU R 128, to a tenth: nobody hears less."""
    heard = sosfilt(ear(rate), sound, axis=0) ** 2
    tenth = rate // 10
    power = heard if heard.ndim == 1 else heard.sum(axis=1)
    power = np.pad(power, (0, -len(power) % tenth + 5 * tenth)).reshape(-1, tenth).sum(axis=1)
    power = np.convolve(power, np.ones(4))[:len(power)] / (4 * tenth)
    level = lambda power: -0.691 + 10 * np.log10(power + 1e-15)
    # Silence does not count, nor what is much softer than the rest.
    counts = power[3:][level(power[3:]) > -70]
    counts = counts[level(counts) > level(counts.mean()) - 10]
    return round(level(power.max()), 1), round(level(counts.mean()), 1)


working = []


def save(name, sound, *how, **more):
    """
    Writes a sound to its file (see `write`) in a process of its own, while the next one is made. A function in its place is called there too:
    for sounds that take long and draw from no chance that others draw from.
    """
    if len(working) == os.cpu_count():
        multiprocessing.connection.wait([worker.sentinel for worker in working])
        finish(only_ready=True)
    working.append(FORK.Process(target=write, name=name, args=(name, sound, *how), kwargs=more))
    working[-1].start()


def finish(only_ready=False):
    """Waits until all sounds are written."""
    for worker in [worker for worker in working if not only_ready or not worker.is_alive()]:
        worker.join()
        working.remove(worker)
        if worker.exitcode:
            raise SystemExit(f"{worker.name} could not be made")


def write(name, sound, level=-18.0, loop=False, quality=4, rate=RATE):
    """
    Writes assets/sounds/NAME.ogg. Every sound gets the same loudness (its loudest 0.4 seconds; a loop as a whole), so that the
    volumes in sounds.json alone make the mix. Short knocks that would need a peak above -1 dB are pressed softly below it.
    """
    sound = np.asarray(sound() if callable(sound) else sound, dtype=float)
    if not loop:
        sound = overtones(sound)
        quiet = np.flatnonzero(np.abs(sound if sound.ndim == 1 else sound.max(axis=1)) > np.abs(sound).max() * 0.0015)
        sound = sound[:quiet[-1] + 1]
        ramp = min(len(sound) // 4, count(0.02))
        shape = np.ones(len(sound))
        shape[-ramp:] = np.linspace(1, 0, ramp)
        sound = sound * (shape if sound.ndim == 1 else shape[:, None])
    sound = sound / np.abs(sound).max() * 0.5
    for _ in range(3):
        moment, whole = loudness(sound)
        sound = press(sound * 10 ** ((level - (whole if loop else moment)) / 20))
    with tempfile.TemporaryDirectory() as folder:
        wave = os.path.join(folder, "sound.wav")
        wavfile.write(wave, RATE, (np.clip(sound, -1, 1) * 32767).astype(np.int16))
        os.makedirs(SOUNDS, exist_ok=True)
        subprocess.run(["oggenc", "-Q", "-s", "7", "-q", str(quality), "--resample", str(rate), "-o", os.path.join(SOUNDS, name + ".ogg"), wave], check=True)
    print(f"{name:28} {len(sound) / RATE:6.2f} s", flush=True)


def overtones(sound):
    """
    Few loudspeakers play what is lower than 50 Hz, and those of a laptop nothing below 200. What is lowest goes, and overtones of the bass tell
    the ear that it is there: the more of the sound lies down there, the louder they are.
    """
    sound = sosfilt(butter(2, 50, "highpass", fs=RATE, output="sos"), sound, axis=0)
    loudest = np.abs(sound).max()
    bass = sosfilt(butter(2, 200, "lowpass", fs=RATE, output="sos"), sound, axis=0)
    share = np.mean(bass ** 2) / np.mean(sound ** 2)
    if share < 0.2:
        return sound
    driven = sosfilt(butter(2, [260, 1600], "bandpass", fs=RATE, output="sos"), np.tanh(bass / loudest * 6), axis=0)
    return sound - bass * 0.4 * share + driven * loudest * 0.9 * share


def press(sound, knee=0.55, top=0.86):
    """Bends what is louder than the knee, and never reaches the top."""
    loud = np.abs(sound)
    bent = knee + (top - knee) * np.tanh((loud - knee) / (top - knee))
    return np.sign(sound) * np.where(loud > knee, bent, loud)
