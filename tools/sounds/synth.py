"""A small synthesiser: oscillators, filters and the instruments that the effects and the music share."""

import numpy as np

RATE = 44100
TAU = 2 * np.pi
SEMITONES = {"C": 0, "D": 2, "E": 4, "F": 5, "G": 7, "A": 9, "B": 11}


def pitch(name):
    """The MIDI number of a note such as "F#4" or "Bb2"."""
    return 12 * (int(name[-1]) + 1) + SEMITONES[name[0]] + name.count("#") - name[1:].count("b")


def hertz(note):
    return 440 * 2 ** (((pitch(note) if isinstance(note, str) else note) - 69) / 12)


def clock(seconds):
    return np.arange(round(seconds * RATE)) / RATE


def edges(wave, attack=0.002, release=0.01):
    """Fades both ends, so that a sound neither starts nor stops with a click."""
    t = np.arange(len(wave)) / RATE
    return wave * np.minimum(1, t / attack) * np.minimum(1, t[::-1] / release)


def decay(wave, seconds):
    return edges(wave * np.exp(-np.arange(len(wave)) / RATE / seconds))


def swell(wave):
    return wave * np.sin(np.linspace(0, np.pi, len(wave))) ** 2


def throb(wave, times_a_second, depth=1.0):
    return wave * (1 - depth * (0.5 + 0.5 * np.cos(TAU * times_a_second * np.arange(len(wave)) / RATE)))


def glide(start, end, seconds, harmonics=(1,)):
    """A tone that slides from one frequency to another."""
    phase = TAU * np.cumsum(np.geomspace(start, end, round(seconds * RATE))) / RATE
    return sum(level * np.sin(phase * (k + 1)) for k, level in enumerate(harmonics))


def band(wave, low, high):
    """Keeps what lies between two frequencies. The result loops seamlessly if the input does."""
    f = np.maximum(np.fft.rfftfreq(len(wave), 1 / RATE), 1e-3)
    return np.fft.irfft(np.fft.rfft(wave) / np.sqrt((1 + (low / f) ** 4) * (1 + (f / high) ** 4)), len(wave))


def brighten(wave):
    """Lifts the treble: by 5 dB at 3 kHz, and by 8 from 5 kHz on."""
    f = np.maximum(np.fft.rfftfreq(len(wave), 1 / RATE), 1)
    return np.fft.irfft(np.fft.rfft(wave) * 10 ** (np.interp(np.log2(f / 3000), [-1, 0, 0.8], [0, 5, 8]) / 20), len(wave))


def noise(seconds, low, high, seed=0):
    """Band-limited noise; the same arguments give the same samples."""
    wave = band(np.random.default_rng([seed, int(low), int(high)]).standard_normal(round(seconds * RATE)), low, high)
    return wave / np.abs(wave).max()


def mix(*parts):
    """Adds up waves, each given alone or as (start in seconds, wave)."""
    placed = [(round(p[0] * RATE), p[1]) if isinstance(p, tuple) else (0, p) for p in parts]
    out = np.zeros(max(start + len(wave) for start, wave in placed))
    for start, wave in placed:
        out[start : start + len(wave)] += wave
    return out


def fold(wave, seconds):
    """Cuts a wave to a length and lays what rings on over its start, so that it loops without a seam."""
    size = round(seconds * RATE)
    return np.pad(wave, (0, -len(wave) % size)).reshape(-1, size).sum(axis=0)


def reverb(wave, seconds=0.5, amount=0.2, seed=0):
    room = decay(noise(seconds, 250, 4500, seed), seconds / 6)
    size = len(wave) + len(room)
    padded = 1 << size.bit_length()
    echo = np.fft.irfft(np.fft.rfft(wave, padded) * np.fft.rfft(room / np.linalg.norm(room), padded))
    return mix(wave, amount * echo[:size])


def partials(frequency, seconds, modes):
    """A struck body, from its modes as (frequency ratio, level, decay time)."""
    t = clock(seconds)
    audible = [mode for mode in modes if frequency * mode[0] < 16000]
    return edges(sum(level * np.sin(TAU * frequency * ratio * t) * np.exp(-t / time) for ratio, level, time in audible))


# Instruments take a note and how long it is held.


def marimba(note, seconds=0.3):
    return partials(hertz(note), seconds + 0.35, [(1, 1, 0.15), (4, 0.28, 0.035), (9.2, 0.07, 0.012)])


def bell(note, seconds=0.3):
    return partials(hertz(note), seconds + 0.9, [(1, 0.8, 0.3), (2, 0.22, 0.2), (3, 0.1, 0.1), (5.4, 0.06, 0.05)])


def pluck(note, seconds=0.3):
    return partials(hertz(note), seconds + 0.3, [(k, 0.7 / k**1.3, 0.28 / k**0.8) for k in range(1, 8)])


def piano(note, seconds=0.5):
    """Two strings, slightly apart, whose upper partials are a little sharp and die first."""
    modes = [(k * (1 + 0.0002 * k * k) * string, 0.36 / k**1.25, 1.2 / k**0.7) for k in range(1, 9) for string in (0.9994, 1.0006)]
    return edges(partials(hertz(note), seconds + 0.3, modes), 0.003, 0.3)


def vibraphone(note, seconds=0.5):
    return edges(throb(partials(hertz(note), seconds + 0.6, [(1, 0.55, 1.1), (4, 0.11, 0.15), (10, 0.02, 0.03)]), 4.5, 0.25), 0.003, 0.5)


def blown(note, seconds, harmonics, vibrato, breath):
    """A pipe, whose vibrato sets in on a long note."""
    t = clock(seconds + 0.08)
    phase = TAU * hertz(note) * t + vibrato * np.minimum(1, t / 0.5) * np.sin(TAU * 5.2 * t)
    tone = sum(level * np.sin(k * phase) for k, level in enumerate(harmonics, 1))
    air = noise(seconds + 0.08, hertz(note), 3 * hertz(note)) * (0.35 + np.exp(-t / 0.06))
    return edges((tone + breath * air) * (0.7 + 0.3 * np.exp(-t / 0.5)), 0.04, 0.12)


def flute(note, seconds=0.5):
    return 0.45 * blown(note, seconds, (1, 0.25, 0.09, 0.03), 0.5, 0.16)


def clarinet(note, seconds=0.5):
    return 0.45 * blown(note, seconds, (1, 0.05, 0.42, 0.07, 0.18, 0.03, 0.06), 0.12, 0.06)


def steel_drum(note, seconds=0.3):
    return partials(hertz(note), seconds + 0.5, [(1, 0.7, 0.25), (2.005, 0.45, 0.2), (3.01, 0.2, 0.1), (4, 0.1, 0.06)])


def strings(note, seconds=1.0):
    t = clock(seconds + 0.4)
    voices = [np.sin(TAU * hertz(note) * detune * k * t + k) / k**1.7 for detune in (0.997, 1.003) for k in range(1, 6)]
    return edges(sum(voices), min(0.35, seconds / 2), 0.5) * 0.22


def bass(note, seconds=0.4):
    return edges(partials(hertz(note), seconds + 0.05, [(1, 1, 0.7), (2, 0.7, 0.4), (3, 0.4, 0.25), (4, 0.2, 0.12)]), 0.006, 0.06)


def kick():
    return decay(glide(130, 42, 0.25), 0.07)


def snare():
    return mix(decay(noise(0.18, 900, 6000), 0.04), 0.3 * decay(glide(220, 160, 0.1), 0.03))


def shaker():
    return edges(decay(noise(0.08, 5000, 11000), 0.02), 0.008)


def wood_block():
    return partials(1150, 0.12, [(1, 1, 0.018), (2.4, 0.4, 0.008)])


def heartbeat():
    return mix(decay(glide(85, 50, 0.2, (1, 0.3)), 0.05), (0.22, 0.7 * decay(glide(75, 45, 0.2, (1, 0.3)), 0.05)))


def loudness(wave):
    """The root mean square as the ear weighs it: without the deep bass, and with more of the treble."""
    channels = np.atleast_2d(wave)
    f = np.fft.rfftfreq(channels.shape[1], 1 / RATE)
    weights = f**2 / (f**2 + 60**2) * np.sqrt((1 + (f / 1340) ** 2) / (1 + (f / 2120) ** 2))
    return np.sqrt(np.mean(np.fft.irfft(np.fft.rfft(channels) * weights) ** 2))
