"""The music: short scores, and the arranger that plays them.

A score has one chord per bar of four beats. Its melody and its patterns are written in eighth notes, where "-" holds
the note before and "." rests. A pattern's digits count the chord's notes upwards from its root.
"""

from dataclasses import dataclass

import numpy as np

from . import effects
from .synth import (bass, bell, flute, fold, heartbeat, kick, marimba, mix, noise, piano, pitch, pluck, reverb, shaker,
                    snare, steel_drum, strings, throb)

CHORDS = {"": (0, 4, 7), "m": (0, 3, 7), "7": (0, 4, 7, 10), "m7": (0, 3, 7, 10), "maj7": (0, 4, 7, 11),
          "sus": (0, 5, 7), "dim": (0, 3, 6)}
DRUMS = {"k": (kick, 0.45), "s": (snare, 0.16), "h": (shaker, 0.1), "b": (heartbeat, 0.6)}


@dataclass
class Score:
    tempo: int
    chords: str
    melody: str = ""
    leads: tuple = (piano,)  # The score is played once through with each.
    backing: object = pluck
    pattern: str = "0 1 2 3 2 1 2 1"
    bass_line: str = "0 - - - 2 - - -"
    drums: str = ""
    pad: float = 0.3


def chord_note(chord, degree, octave):
    root = chord[:2] if chord[1:2] in ("#", "b") else chord[:1]
    steps = CHORDS[chord[len(root):]]
    lowest = pitch(f"{root}{octave}")
    lowest -= 12 * (lowest % 12 > 7)  # Keeps all chords in one register.
    return lowest + steps[degree % len(steps)] + 12 * (degree // len(steps))


def events(line):
    """The (first eighth, length in eighths, token) of every note of a line."""
    notes = []
    for at, token in enumerate(line.replace("|", " ").split()):
        if token == "-":
            notes[-1][1] += 1
        elif token != ".":
            notes.append([at, 1, token])
    return notes


def play(score, loop=True):
    """The score as left and right channels."""
    eighth = 30 / score.tempo
    chords = score.chords.split()
    assert not score.melody or len(score.melody.replace("|", " ").split()) == 8 * len(chords), score.melody
    length = 8 * len(chords) * eighth
    notes = []  # (start, wave, pan)
    for verse, lead in enumerate(score.leads):
        for at, held, note in events(score.melody):
            notes.append((verse * length + at * eighth, 0.5 * lead(note, held * eighth), 0.1))
        for bar, chord in enumerate(chords):
            start = verse * length + bar * 8 * eighth
            for at, held, degrees in events(score.pattern):
                for degree in degrees:
                    wave = score.backing(chord_note(chord, int(degree), 4), held * eighth)
                    notes.append((start + at * eighth, 0.2 / len(degrees) ** 0.5 * wave, -0.4))
            for at, held, degree in events(score.bass_line):
                notes.append((start + at * eighth, 0.3 * bass(chord_note(chord, int(degree), 2), held * eighth), 0))
            for at, _, hits in events(score.drums):
                notes += [(start + at * eighth, DRUMS[hit][1] * DRUMS[hit][0](), 0.3 * (hit == "h")) for hit in hits]
            for degree in range(3):
                wave = strings(chord_note(chord, degree + 1, 3), 8 * eighth)
                notes.append((start, 0.4 * score.pad * wave, 0.5 * (degree - 1)))
    channels = [reverb(mix(*[(start, wave * (1 + side * pan)) for start, wave, pan in notes]), 1.6, 0.3, side + 1)
                for side in (-1, 1)]
    return np.array([fold(wave, length * len(score.leads)) if loop else wave for wave in channels])


LIGHT_BEAT = "kh h sh h kh kh sh h"
OFFBEAT = ". 012 . 012 . 012 . 012"

LOOPS = {
    "hospital": Score(
        104, "C Am7 Fmaj7 G C Em Dm7 G F G Em Am Dm7 G C C",
        "E5 - G5 - C6 - B5 G5 | A5 - - E5 - - . . | F5 - A5 - C6 - A5 F5 | G5 - - D5 - - . . |"
        "E5 - G5 - C6 - D6 E6 | B5 - - G5 - - E5 . | F5 A5 - F5 D5 - E5 F5 | G5 - - - . . . . |"
        "A5 - A5 G5 F5 - A5 - | B5 - B5 A5 G5 - D5 - | G5 - B5 - E6 - D6 B5 | C6 - - A5 - - . . |"
        "F5 - A5 - D6 - C6 A5 | B5 - G5 - A5 - B5 - | C6 - - - - - . . | . . . . . . C5 D5",
        (marimba, flute), bass_line="0 - - 0 2 - 0 -", drums=LIGHT_BEAT, pad=0.2),
    "beach": Score(
        112, "F Bb C F Dm Bb C7 F",
        "A5 - - C6 - - A5 F5 | D5 - F5 Bb5 - - . . | G5 - - E5 - - G5 C6 | A5 - F5 - . . . . |"
        "D6 - - A5 - - F5 A5 | Bb5 - D6 Bb5 - - F5 . | E5 G5 - Bb5 - G5 E5 - | F5 - - - . . . .",
        (steel_drum, marimba, flute), pattern=OFFBEAT, bass_line="0 - - 1 - - 2 -", drums="kh h h sh kh h sh h", pad=0.1),
    "festival": Score(
        120, "D G D A Bm G A D",
        "F#5 A5 D6 - D6 - A5 - | B5 - G5 B5 D6 - . . | A5 - F#5 A5 D6 - F#6 - | E6 - C#6 - A5 - . . |"
        "B5 - D6 - F#6 - D6 B5 | G5 - B5 - D6 - B5 G5 | A5 B5 C#6 - E6 - C#6 - | D6 - - - . . . .",
        (bell, flute), marimba, "0 2 1 2 3 2 1 2", "0 - 2 - 0 - 2 -", LIGHT_BEAT),
    "event_hospital": Score(
        98, "Em Cmaj7 G D Em Am7 Cmaj7 D",
        "B4 - E5 - G5 - - F#5 | E5 - - - . . G5 A5 | B5 - - G5 D5 - G5 - | F#5 - - - . . . . |"
        "G5 - B5 - E6 - - D6 | C6 - - A5 E5 - - . | G5 - B5 - C6 - B5 G5 | A5 - - - - - . .",
        (flute, bell), drums="kh . h k sh . h h", pad=0.4),
    "world_map": Score(
        88, "Gmaj7 Cmaj7 Em7 D Gmaj7 Cmaj7 Am7 D",
        "D5 - - G5 B5 - - - | C6 - B5 - G5 - - - | E5 - - G5 B5 - D6 - | A5 - - - - - . . |"
        "B5 - - D6 F#6 - - - | E6 - D6 - B5 - - - | C6 - - A5 E5 - G5 - | F#5 - - - - - . .",
        (flute,), pattern="0 1 2 3 4 3 2 1", pad=0.5),
    "nursery": Score(
        126, "F C Dm Bb F Gm C F",
        "C6 - A5 - F5 A5 C6 - | G5 - E5 - G5 - . . | A5 - F5 - D5 F5 A5 - | Bb5 - D6 - Bb5 - . . |"
        "A5 C6 F6 - C6 - A5 - | Bb5 - G5 - D6 - Bb5 - | G5 A5 Bb5 - E5 - G5 - | F5 - - - . . . .",
        (bell, marimba), pattern=OFFBEAT, bass_line="0 . 2 . 0 . 2 .", drums="kh h sh h kh h sh h", pad=0.1),
    "surgery_briefing_loop": Score(
        84, "Dm7 Bbmaj7 Gm7 Asus Dm7 Fmaj7 Gm7 A", backing=piano, pattern="0 . 2 . 3 . 2 1", bass_line="0 - - - - - - -",
        drums="b . . . . . h .", pad=0.6),
    "surgery_stage_loop": Score(
        108, "Am Am F G Am Dm F Esus",
        "E5 - - - - - A5 - | G5 - E5 - - - . . | F5 - - - A5 - C6 - | B5 - - - - - . . |"
        "C6 - - - B5 - A5 - | F5 - - - D5 - - - | A5 - - - F5 - A5 - | B5 - - - - - . .",
        (piano, strings), marimba, "0 2 3 2 0 2 3 2", "0 . 0 . 0 . 0 0", "kh h h h kh h sh h", 0.4),
    "surgery_warning_loop": Score(
        144, "Am Bb Am Bb Dm Bb E E", backing=pluck, pattern="0 0 2 0 3 0 2 1", bass_line="0 0 0 0 0 0 0 0",
        drums="bh h sh h bh h sh sh", pad=0.6),
}

# Pieces that are played once: the lead-ins of the surgery loops, and the stings.
ONCE = {
    "surgery_won": Score(132, "F G C", "A5 - C6 - F6 - C6 - | B5 - D6 - G6 - D6 - | E6 - - - - - - -", (bell,),
                         bass_line="0 - - - - - - -", pad=0.5),
    "surgery_failed": Score(84, "Dm Am", "A5 - F5 - E5 - D5 - | C5 - B4 - A4 - - -", pattern=".", pad=0.6,
                            bass_line="0 - - - - - - -"),
    "event_intro": Score(110, "C D", "G5 - C6 - E6 - G6 - | F#6 - - - - - - -", (bell,), pad=0.6),
}
INTROS = {
    "surgery_briefing_intro": Score(84, "Dm7", pattern=".", bass_line="0 - - - - - - -", drums="b . . . b . . ."),
    "surgery_stage_intro": Score(108, "Am", backing=marimba, pattern="0 2 3 2 0 2 3 2", bass_line=".",
                                 drums="h h h h h h sh sh"),
    "surgery_warning_intro": Score(144, "E", pattern=".", bass_line="0 0 0 0 0 0 0 0", drums="s . s . s s s s"),
}

SLOW = {"backing": piano, "pattern": "0 . 2 . 3 . . .", "bass_line": "0 - - - - - - -", "pad": 0.6}

NARRATIVE = {
    "NarrativeNormal": Score(92, "Cmaj7 Fmaj7 Am7 G Cmaj7 Fmaj7 Dm7 G", backing=piano, pattern="0 . 2 3 . 2 1 .",
                             drums=". . h . . . h h"),
    "NarrativeGood": Score(108, "G C Em D G C D G",
                           "B5 - D6 - . . G5 A5 | G5 - E5 - . . . . | G5 - B5 - . . E5 G5 | F#5 - A5 - . . . . |"
                           "B5 - D6 - . . G6 - | E6 - C6 - . . . . | A5 - D6 - C6 - A5 - | G5 - - - . . . .",
                           (marimba,), drums="k . h . k . h h"),
    "NarrativeFunny": Score(124, "C A7 D7 G7 C A7 G7 C",
                            "G5 . F#5 G5 . E5 . . | A5 . G#5 A5 . C#5 . . | D5 F#5 A5 . C6 . A5 . | B5 . G5 . F5 . . . |"
                            "G5 . F#5 G5 . C6 . . | C#6 . A5 . G5 . E5 . | F5 . D5 . B4 . D5 . | C5 . G4 . C5 . . .",
                            (pluck,), marimba, OFFBEAT, "0 . 2 . 0 . 2 .", pad=0),
    "NarrativeSomethingHappened": Score(104, "Em Em C B7 Em Am C B7", pattern="0 . 0 2 . 0 1 .",
                                        bass_line="0 . . 0 . . 0 .", drums="h . h h . h h .", pad=0.4),
    "NarrativeSomethingSeriousHappened": Score(120, "Cm Cm Ab G Cm Fm Ab G", pattern="0 0 1 0 2 0 1 0",
                                               bass_line="0 . 0 . 0 . 0 0", drums="b . . . b . s .", pad=0.7),
    "NarrativeSomeoneDied": Score(56, "Am F Dm E", "E5 - - - C5 - B4 - | A4 - - - - - . . | F5 - - - D5 - A4 - |"
                                  "B4 - - - - - . .", **SLOW),
    "NarrativeRelief": Score(72, "Fmaj7 C Bbmaj7 Csus", "A5 - - - G5 - F5 - | G5 - - - E5 - - - | F5 - - - A5 - D6 - |"
                             "C6 - - - - - . .", (flute,), pad=0.5),
    "NarrativeBadNews": Score(66, "Dm Gm Bb A", "F5 - - - E5 - D5 - | Bb4 - - - - - . . | D5 - - - F5 - D5 - |"
                              "C#5 - - - - - . .", **SLOW),
    "NarrativeAnger": Score(132, "Em F Em F Em G F Bdim", pattern="02 . . 02 . . 02 .", bass_line="0 0 . 0 0 . 0 0",
                            drums="k . s k k . s .", pad=0.5),
    "NarrativeSurprise": Score(116, "D Bb D C D Bb Gm A", backing=bell, pattern="0 1 2 3 5 . . .",
                               bass_line="0 . . . . . 2 .", drums="k . . . h . h h", pad=0.4),
    "NarrativeAmbient": Score(60, "Dmaj7 Gmaj7 Bm7 Asus", backing=bell, pattern="2 . . 3 . . 5 .",
                              bass_line="0 - - - - - - -", pad=0.8),
    "NarrativeMainTheme": Score(84, "C Am7 Fmaj7 G C Em G C",
                                "E5 - G5 - C6 - B5 G5 | A5 - - E5 - - . . | F5 - A5 - C6 - A5 F5 | G5 - - D5 - - . . |"
                                "E5 - G5 - C6 - D6 E6 | B5 - - G5 - - E5 . | D5 - G5 - A5 - B5 - | C6 - - - - - . .",
                                pad=0.6),
}


def ambiences():
    """Room tones that loop."""
    air = noise(12, 80, 700)
    monitor = fold(reverb(effects.repeat(effects.beep("B5", 0.08), 12, 1)), 12)
    chimes = fold(mix((1, effects.sparkle("C6 G6")), (7, effects.sparkle("A5 F6"))), 12)
    return {
        "surgery_ambience": air + 0.25 * monitor + 0.3 * throb(noise(12, 600, 2500), 0.25),
        "nursery_ambience": air + 0.3 * chimes,
    }
