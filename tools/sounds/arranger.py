"""Plays scores.

A piece is a list of passages. A passage has one chord per bar of four beats. Its melody and its patterns are written in
eighth notes, where "-" holds the note before and "." rests. A pattern's digits count the chord's notes upwards.
"""

from dataclasses import dataclass, replace

import numpy as np

from .synth import (RATE, bass, brighten, fold, heartbeat, kick, mix, piano, pitch, pluck, reverb, shaker, snare, strings,
                    wood_block)

CHORDS = {"": (0, 4, 7), "m": (0, 3, 7), "7": (0, 4, 7, 10), "m7": (0, 3, 7, 10), "maj7": (0, 4, 7, 11),
          "sus": (0, 5, 7), "dim": (0, 3, 6)}
DRUMS = {"k": (kick, 0.26), "s": (snare, 0.13), "h": (shaker, 0.09), "w": (wood_block, 0.09), "b": (heartbeat, 0.4)}
ACCENTS = (1, 0.8, 0.9, 0.8, 0.95, 0.8, 0.9, 0.82)  # Of the eighths of a bar.


@dataclass(frozen=True)
class Passage:
    tempo: int
    chords: str = ""
    melody: str = ""
    lead: object = piano  # None leaves the melody out.
    octave: int = 0
    backing: object = pluck
    pattern: str = "0 1 2 3 2 1 2 1"
    bass_line: str = "0 - - - 2 - - -"
    drums: str = ""
    pad: float = 0.3
    swing: float = 0  # How late the second eighth of a beat comes, as a share of an eighth.
    opens: bool = False  # Whether a movement begins here, at which the game may start the piece.

    def but(self, **changes):
        return replace(self, **changes)

    def of(self, tune, **changes):
        """The same band, playing a tune given as (chords, melody)."""
        return replace(self, chords=tune[0], melody=tune[1], **changes)

    @property
    def seconds(self):
        return len(self.chords.split()) * 240 / self.tempo


def chord_notes(chord, lowest, from_root):
    """Three octaves of a chord's notes from `lowest` up. Unless it starts on its root, one chord lies close to the next."""
    root = chord[:2] if chord[1:2] in ("#", "b") else chord[:1]
    tones = {(pitch(f"{root}0") + step) % 12 for step in CHORDS[chord[len(root):]]}
    first = pitch(lowest) + (pitch(f"{root}0") - pitch(lowest)) % 12 * from_root
    return [note for note in range(first, first + 36) if note % 12 in tones]


def events(line):
    """The (first eighth, length in eighths, token) of every note of a line."""
    notes = []
    for at, token in enumerate(line.replace("|", " ").split()):
        if token == "-":
            notes[-1][1] += 1
        elif token != ".":
            notes.append([at, 1, token])
    return notes


def notes_of(passage):
    """The (first eighth, wave, pan) of everything that sounds in a passage."""
    eighth = 30 / passage.tempo
    chords = passage.chords.split()
    assert all(len(bar.split()) == 8 for bar in passage.melody.split("|") if bar), passage.melody
    assert not passage.melody or passage.melody.count("|") + 1 == len(chords), passage.melody
    for at, held, note in events(passage.melody) if passage.lead else ():
        yield at, 0.42 * passage.lead(pitch(note) + 12 * passage.octave, held * eighth), 0.15
    for bar, chord in enumerate(chords):
        for at, held, degrees in events(passage.pattern):
            for order, degree in enumerate(degrees):
                wave = passage.backing(chord_notes(chord, "G3", False)[int(degree)], held * eighth)
                yield 8 * bar + at + 0.04 * order, 0.24 / len(degrees) ** 0.5 * wave, -0.4
        for at, held, degree in events(passage.bass_line):
            yield 8 * bar + at, 0.17 * bass(chord_notes(chord, "A1", True)[int(degree)], held * eighth), 0
        for at, _, hits in events(passage.drums):
            for hit in hits:
                yield 8 * bar + at, DRUMS[hit][1] * DRUMS[hit][0](), 0.35 * (hit in "hw")
        for voice, note in enumerate(chord_notes(chord, "A3", False)[:3] if passage.pad else ()):
            yield 8 * bar, 0.4 * passage.pad * strings(note, 8 * eighth), 0.6 * (voice - 1)


def play(piece, loop=True):
    """A piece as left and right channels. Its players are a little uneven in time and touch, the same way in every run."""
    random = np.random.default_rng(1)
    notes, start = [], 0
    for passage in piece:
        for at, wave, pan in notes_of(passage):
            time = start + (at + passage.swing * (int(at) % 2)) * 30 / passage.tempo + random.uniform(0, 0.012)
            notes.append((time, ACCENTS[int(at) % 8] * random.uniform(0.88, 1), wave, pan))
        start += passage.seconds
    channels = [reverb(mix(*[(time, wave * (touch * (1 + side * pan))) for time, touch, wave, pan in notes]), 1.8, 0.35, side + 1)
                for side in (-1, 1)]
    return np.array([brighten(fold(wave, start) if loop else wave) for wave in channels])


def movements(piece):
    """The seconds at which the movements of a piece begin."""
    starts = np.cumsum([0] + [passage.seconds for passage in piece])
    return [start for start, passage in zip(starts, piece) if passage.opens]


def lead_in(piece, loop):
    """A piece that ends as the wave `loop` does, and so runs into its start without a seam."""
    wave = play(piece, loop=False)[:, : round(sum(passage.seconds for passage in piece) * RATE)]
    blend = np.linspace(0, 1, RATE // 20)
    wave[:, -len(blend):] = wave[:, -len(blend):] * (1 - blend) + loop[:, -len(blend):] * blend
    return wave
