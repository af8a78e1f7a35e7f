"""The music. A tune is (chords, melody); arranger.py explains how they are written.

What is heard for long has several tunes, which change hands and rest between quieter passages.
"""

import numpy as np

from . import effects
from .arranger import Passage
from .synth import (bell, clarinet, decay, edges, flute, marimba, mix, noise, piano, pluck, reverb, steel_drum, strings,
                    swell, throb, vibraphone)

LIGHT_BEAT = "kh h sh h kh kh sh h"
BRUSHES = "k . h . w . h h"
OFFBEAT = ". 012 . 012 . 012 . 012"
STRUM = "012 - . 123 - 012 . 123"
HELD = "0 - - - - - - -"
CALM = {"backing": piano, "pattern": "0 - 2 - 3 - 2 -", "bass_line": HELD, "drums": "", "pad": 0.6}

THEME = ("C Am7 Fmaj7 G C Em Dm7 G",
         "E5 - G5 - C6 - B5 G5 | A5 - - E5 - - . . | F5 - A5 - C6 - A5 F5 | G5 - - D5 - - . . |"
         "E5 - G5 - C6 - D6 E6 | B5 - - G5 - - E5 . | F5 A5 - F5 D5 - E5 F5 | G5 - - - . . . .")
THEME_ANSWER = ("F G Em Am Dm7 G C C",
                "A5 - A5 G5 F5 - A5 - | B5 - B5 A5 G5 - D5 - | G5 - B5 - E6 - D6 B5 | C6 - - A5 - - . . |"
                "F5 - A5 - D6 - C6 A5 | B5 - G5 - A5 - B5 - | C6 - - - - - . . | . . . . . . . .")
THEME_SKIPPING = (THEME[0],
                  ". G5 E5 G5 C6 - . . | . A5 E5 A5 C6 - B5 A5 | . A5 F5 A5 C6 - E6 - | D6 - B5 - G5 - . . |"
                  ". G5 E5 G5 C6 - E6 - | . G5 E5 G5 B5 - G5 E5 | D5 F5 A5 C6 A5 - F5 - | G5 - B5 - D6 - . .")
NIGHT_SHIFT = ("Am Em F C Dm7 Am Bb G",
               "C6 - - B5 A5 - E5 - | G5 - - - . . E5 G5 | A5 - - G5 F5 - C5 - | E5 - - - . . . . |"
               "F5 - - E5 D5 - F5 A5 | C6 - - B5 A5 - E5 - | F5 - Bb5 - D6 - C6 Bb5 | B5 - - - D6 - . .")
COURTYARD = ("Fmaj7 Em7 Dm7 Cmaj7 Fmaj7 Em7 Dm7 Gsus",
             ". . A5 C6 E6 - - - | D6 - B5 - G5 - - - | . . F5 A5 C6 - - - | B5 - G5 - E5 - - - |"
             ". . C5 F5 A5 - G5 A5 | B5 - - G5 E5 - G5 - | A5 - F5 - D5 - F5 - | G5 - - - - - . .")
COAST_ROAD = ("Gmaj7 Cmaj7 Em7 D Gmaj7 Cmaj7 Am7 D",
              "D5 - - G5 B5 - - - | E6 - B5 - G5 - - - | E5 - - G5 B5 - D6 - | A5 - - - - - . . |"
              "B5 - - D6 F#6 - - - | E6 - D6 - B5 - - - | C6 - - A5 E5 - G5 - | F#5 - - - - - . .")

BEACH = ("F Bb C F Dm Bb C7 F",
         "A5 - - C6 - - A5 F5 | D5 - F5 Bb5 - - . . | G5 - - E5 - - G5 C6 | A5 - F5 - . . . . |"
         "D6 - - A5 - - F5 A5 | Bb5 - D6 Bb5 - - F5 . | E5 G5 - Bb5 - G5 E5 - | F5 - - - . . . .")
PROMENADE = ("Bb C Am Dm Gm7 C F F7",
             ". D5 F5 Bb5 - A5 Bb5 - | C6 - - G5 - - . . | . C5 E5 A5 - G5 A5 - | F5 - - D5 - - . . |"
             ". G5 Bb5 D6 - C6 Bb5 - | G5 - - E5 - - G5 - | A5 - - C6 - - A5 - | Eb5 - - - . . . .")
LOW_TIDE = ("Gm7 C7 Fmaj7 Dm7 Gm7 Am7 Bbmaj7 Csus",
            "D6 - - - Bb5 - - - | G5 - - - . . E5 G5 | A5 - - - C6 - - - | A5 - - - . . . . |"
            "Bb5 - - - F5 - G5 - | C6 - - - G5 - A5 - | D6 - - - A5 - F5 - | G5 - - - - - . .")

FAIR = ("C F C G Am F G C",
        "E5 G5 C6 - C6 - G5 - | A5 - F5 A5 C6 - . . | G5 - E5 G5 C6 - E6 - | D6 - B5 - G5 - . . |"
        "A5 - C6 - E6 - C6 A5 | F5 - A5 - C6 - A5 F5 | G5 A5 B5 - D6 - B5 - | C6 - - - . . . .")
LANTERNS = ("F G C Am F G Am G",
            "C6 - A5 C6 - A5 F5 - | B5 - G5 B5 - G5 D5 - | E5 - G5 - C6 - D6 - | E6 - - C6 - - . . |"
            "C6 - A5 C6 - A5 F5 - | D6 - B5 D6 - B5 G5 - | A5 - C6 - E6 - C6 - | D6 - - - . . . .")

TENTS = ("Em Cmaj7 G D Em Am7 Cmaj7 D",
         "B4 - E5 - G5 - - F#5 | E5 - - - . . G5 A5 | B5 - - G5 D5 - G5 - | F#5 - - - . . . . |"
         "G5 - B5 - E6 - - D6 | C6 - - A5 E5 - - . | G5 - B5 - E6 - B5 G5 | A5 - - - - - . .")
CANDLES = ("Am F C G Am Dm E7 Am",
           "E5 - A5 - C6 - B5 A5 | F5 - A5 - C6 - . . | G5 - C6 - E6 - D6 C6 | B5 - - G5 D5 - . . |"
           "E5 A5 C6 E6 D6 - C6 - | F5 A5 D6 F6 E6 - D6 - | B5 - G#5 - E5 - G#5 B5 | A5 - - - . . . .")

CRADLES = ("F C Dm Bb F Gm C F",
           "C6 - A5 - F5 A5 C6 - | G5 - E5 - G5 - . . | A5 - F5 - D5 F5 A5 - | Bb5 - D6 - Bb5 - . . |"
           "A5 C6 F6 - C6 - A5 - | Bb5 - G5 - D6 - Bb5 - | G5 A5 C6 - E5 - G5 - | F5 - - - . . . .")
BOTTLES = ("Bb F Gm C Bb F G7 C7",
           "D6 . D6 . Bb5 - F5 - | C6 . C6 . A5 - F5 - | G5 A5 Bb5 . D6 . Bb5 . | C6 - G5 - . . . . |"
           "D6 . D6 . F6 - D6 - | C6 . C6 . A5 - C6 - | B5 . G5 . D6 . B5 . | C6 . Bb5 . G5 . E5 .")
LULLABY = ("Dm Am Bb F Gm Dm Bb C",
           "F5 - - - A5 - - - | E5 - - - C5 - - - | D5 - F5 - Bb5 - - - | A5 - - - - - . . |"
           "Bb5 - - - D6 - - - | A5 - - - F5 - - - | F5 - D5 - F5 - Bb5 - | G5 - - - - - . .")

STEADY_HANDS = ("Am Am F G Am Dm F Esus",
                "E5 - - - - - A5 - | C6 - A5 - - - . . | F5 - - - A5 - C6 - | B5 - - - - - . . |"
                "C6 - - - B5 - A5 - | F5 - - - D5 - - - | A5 - - - F5 - A5 - | B5 - - - - - . .")
GOING_WELL = ("F C Dm Am F C Dm E",
              "A5 - - - C6 - - - | G5 - - - E5 - - - | F5 - - A5 - - D6 - | C6 - - - - - . . |"
              "A5 - - - C6 - F6 - | E6 - - - C6 - - - | D6 - - A5 - - F5 - | G#5 - - - B5 - - -")

GOOD_NEWS = ("G C Em D G C D G",
             "B5 - D6 - . . G5 A5 | G5 - E5 - . . . . | G5 - B5 - . . E5 G5 | F#5 - A5 - . . . . |"
             "B5 - D6 - . . G6 - | E6 - C6 - . . . . | A5 - D6 - C6 - A5 - | G5 - - - . . . .")
TIPTOE = ("C A7 D7 G7 C A7 G7 C",
          "G5 . F#5 G5 . E5 . . | A5 . G#5 A5 . C#5 . . | D5 F#5 A5 . C6 . A5 . | B5 . G5 . F5 . . . |"
          "G5 . F#5 G5 . C6 . . | C#6 . A5 . G5 . E5 . | F5 . D5 . B4 . D5 . | C5 . G4 . C5 . . .")

ward = Passage(100, bass_line="0 - - 0 2 - 0 -", drums=BRUSHES, pad=0.2, swing=0.12)
shore = Passage(112, pattern=OFFBEAT, bass_line="0 - - 1 - - 2 -", drums="kh h h wh kh h wh h", pad=0.1)
fair = Passage(112, backing=marimba, pattern="0 2 1 2 3 2 1 2", bass_line="0 - 2 - 0 - 2 -", drums=LIGHT_BEAT, pad=0.25)
field = Passage(98, drums="kh . h k sh . h h", pad=0.4)
nursery = Passage(126, pattern=OFFBEAT, bass_line="0 . 2 . 0 . 2 .", drums="kh h wh h kh h wh h", pad=0.1, swing=0.18)
briefing = Passage(84, backing=piano, pattern="0 . 2 . 3 . 2 1", bass_line=HELD, drums="b . . . . . h .", pad=0.6)
theatre = Passage(108, backing=marimba, pattern="0 2 3 2 0 2 3 2", bass_line="0 . 0 . 0 . 0 0",
                  drums="kh h h h kh h sh h", pad=0.4)
alarm = Passage(144, pattern="0 0 2 0 3 0 2 1", bass_line="0 0 0 0 0 0 0 0", drums="bh h sh h bh h sh sh", pad=0.6)

LOOPS = {
    "hospital": [
        ward.but(chords="Cmaj7 Fmaj7 Cmaj7 Gsus", drums="", opens=True),
        ward.of(THEME, lead=marimba),
        ward.of(THEME_ANSWER, lead=marimba, drums=LIGHT_BEAT),
        ward.of(COURTYARD, lead=None, opens=True, **CALM),
        ward.of(NIGHT_SHIFT, lead=clarinet, octave=-1, pad=0.4),
        ward.of(THEME_SKIPPING, octave=-1, pattern=STRUM, drums=LIGHT_BEAT, opens=True),
        ward.of(THEME_ANSWER, lead=flute, pattern=STRUM, drums=LIGHT_BEAT),
        ward.of(COURTYARD, lead=vibraphone, opens=True, **CALM),
        ward.of(NIGHT_SHIFT, lead=None, backing=marimba, pattern="0 . 2 3 . 2 4 ."),
        ward.of(THEME, lead=clarinet, octave=-1, pattern=OFFBEAT, opens=True),
        ward.of(THEME_ANSWER, octave=-1, pad=0.5),
    ],
    "beach": [
        shore.but(chords="F Bb F C", opens=True),
        shore.of(BEACH, lead=steel_drum),
        shore.of(PROMENADE, lead=marimba, opens=True),
        shore.of(LOW_TIDE, lead=flute, pattern="0 1 2 3 4 3 2 1", drums="h . h . h . h h", pad=0.5),
        shore.of(BEACH, lead=None, pattern=STRUM, opens=True),
        shore.of(PROMENADE, lead=steel_drum, pattern=STRUM),
        shore.of(LOW_TIDE, lead=vibraphone, octave=-1, opens=True, **CALM),
        shore.of(BEACH, lead=flute),
    ],
    # An event is on for most of the later game, so this goes back to the hospital's tunes between its own.
    "festival": [
        fair.but(chords="C F C G", drums=BRUSHES, opens=True),
        fair.of(FAIR, lead=bell),
        fair.of(LANTERNS, lead=flute),
        fair.of(COURTYARD, octave=-1, opens=True, **CALM),
        fair.of(THEME_SKIPPING, lead=pluck, drums=BRUSHES),
        fair.of(THEME_ANSWER, lead=clarinet, octave=-1, drums=BRUSHES),
        fair.of(NIGHT_SHIFT, lead=None, backing=pluck, drums="", opens=True),
        fair.of(LANTERNS, lead=marimba, backing=pluck, pattern=STRUM),
        fair.of(FAIR, lead=flute, backing=pluck, pattern=STRUM),
        fair.of(NIGHT_SHIFT, lead=vibraphone, **CALM),
    ],
    "nursery": [
        nursery.of(CRADLES, lead=bell),
        nursery.of(BOTTLES, lead=marimba),
        nursery.of(LULLABY, lead=flute, pattern="0 1 2 3 2 1 2 1", drums="h . h . h . h h", pad=0.4),
        nursery.of(CRADLES, lead=clarinet, octave=-1),
        nursery.of(BOTTLES, lead=pluck, backing=marimba),
        nursery.of(LULLABY, lead=None, backing=bell, pattern="3 . 4 . 5 . 4 .", drums=BRUSHES, pad=0.4),
    ],
    "surgery_briefing_loop": [briefing.but(chords="Dm7 Bbmaj7 Gm7 Asus Dm7 Fmaj7 Gm7 A")],
    "surgery_stage_loop": [
        theatre.of(STEADY_HANDS, lead=None),
        theatre.of(STEADY_HANDS),
        theatre.of(GOING_WELL, lead=vibraphone, pad=0.6),
        theatre.of(GOING_WELL, lead=None, backing=pluck, drums="b . h . b . h h"),
        theatre.of(STEADY_HANDS, lead=strings),
    ],
    "surgery_warning_loop": [alarm.but(chords="Am Bb Am Bb Dm Bb E E"),
                             alarm.but(chords="Am F Am F Dm Bb E E", backing=marimba, pattern="3 2 3 4 3 2 3 5")],
}

# The Showground's tune, by the variant of the bundle that holds it.
EVENT_THEMES = {
    "classic": [
        field.of(TENTS, lead=flute, opens=True),
        field.of(COAST_ROAD, octave=-1, pattern="0 1 2 3 4 3 2 1"),
        field.of(TENTS, lead=None, backing=marimba, drums=BRUSHES),
        field.of(TENTS, lead=clarinet, pattern=STRUM, opens=True),
        field.of(COAST_ROAD, lead=vibraphone, **CALM),
    ],
    "festive": [
        fair.of(CANDLES, lead=bell, drums=BRUSHES, opens=True),
        fair.of(NIGHT_SHIFT, lead=vibraphone, **CALM),
        fair.of(CANDLES, lead=clarinet, octave=-1, backing=pluck, pattern=OFFBEAT, opens=True),
        fair.of(LANTERNS, lead=bell),
    ],
}

# Each leads into the loop of its name.
INTROS = {
    "surgery_briefing": [briefing.but(chords="Dm7", pattern=".", drums="b . . . b . . .")],
    "surgery_stage": [theatre.but(chords="Am", bass_line=".", drums="h h h h h h sh sh")],
    "surgery_warning": [alarm.but(chords="E", pattern=".", drums="s . s . s s s s")],
}

ONCE = {
    # Between the opening film and the first dialogue, whose tune it leads to.
    "opening_caption": [Passage(116, "Fmaj7 Gsus", "C5 - F5 - A5 - - - | C6 - - - D6 - - -", backing=piano, pattern=HELD,
                                bass_line=HELD, pad=0.6)],
    "surgery_won": [Passage(132, "F G C", "A5 - C6 - F6 - C6 - | B5 - D6 - G6 - D6 - | E6 - - - - - - -", bell,
                            bass_line=HELD, pad=0.5)],
    "surgery_failed": [Passage(84, "Dm Am", "A5 - F5 - E5 - D5 - | C5 - B4 - A4 - - -", pattern=".", bass_line=HELD, pad=0.6)],
}


def twice(passage, **changes):
    """A passage, and the same again played another way."""
    return [passage, passage.but(**changes)]


talk = Passage(92, backing=piano, pattern="0 . 2 3 . 2 1 .", drums=". . h . . . h h", swing=0.12)
cheer = Passage(108, drums="k . h . k . h h")
slow = Passage(60, backing=piano, pattern="0 . 2 . 3 . . .", bass_line=HELD, pad=0.6)

NARRATIVE = {
    "NarrativeNormal": [talk.but(chords="Cmaj7 Fmaj7 Am7 G Cmaj7 Fmaj7 Dm7 G"),
                        talk.of(COURTYARD, lead=vibraphone, octave=-1),
                        talk.of(NIGHT_SHIFT, lead=None, backing=pluck)],
    "NarrativeGood": [cheer.of(GOOD_NEWS, lead=marimba),
                      cheer.of(COAST_ROAD, lead=clarinet, octave=-1),
                      cheer.of(GOOD_NEWS, lead=None, pattern=STRUM)],
    "NarrativeFunny": twice(Passage(124, *TIPTOE, pluck, backing=marimba, pattern=OFFBEAT, bass_line="0 . 2 . 0 . 2 .",
                                    pad=0, swing=0.25), lead=clarinet, octave=-1, drums=". . w . . . w ."),
    "NarrativeSomethingHappened": twice(
        Passage(104, "Em Em C B7 Em Am C B7", pattern="0 . 0 2 . 0 1 .", bass_line="0 . . 0 . . 0 .",
                drums="h . h h . h h .", pad=0.4),
        lead=clarinet, melody="B4 - - - - - . . | G4 - B4 - E5 - . . | E5 - - - C5 - . . | D#5 - - - - - . . |"
                              "G5 - - - E5 - . . | E5 - C5 - A4 - . . | G4 - C5 - E5 - . . | F#5 - - - D#5 - . ."),
    "NarrativeSomethingSeriousHappened": twice(
        Passage(120, "Cm Cm Ab G Cm Fm Ab G", pattern="0 0 1 0 2 0 1 0", bass_line="0 . 0 . 0 . 0 0",
                drums="b . . . b . s .", pad=0.7),
        lead=strings, melody="G5 - - - - - - - | Eb5 - - - C5 - - - | Eb5 - - - - - - - | D5 - - - - - . . |"
                             "G5 - - - C6 - - - | Ab5 - - - F5 - - - | Eb5 - - - C5 - - - | B4 - - - - - . ."),
    "NarrativeSomeoneDied": twice(slow.but(tempo=56, chords="Am F Dm E", melody="E5 - - - C5 - B4 - | A4 - - - - - . . |"
                                           "F5 - - - D5 - A4 - | B4 - - - - - . ."), lead=None),
    "NarrativeRelief": twice(Passage(72, "Fmaj7 C Bbmaj7 Csus", "A5 - - - G5 - F5 - | G5 - - - E5 - - - |"
                                     "F5 - - - A5 - D6 - | C6 - - - - - . .", flute, pad=0.5), lead=piano, octave=-1),
    "NarrativeBadNews": twice(slow.but(tempo=66, chords="Dm Gm Bb A", melody="F5 - - - E5 - D5 - | Bb4 - - - - - . . |"
                                       "D5 - - - F5 - D5 - | C#5 - - - - - . ."), lead=clarinet, octave=-1),
    "NarrativeAnger": [Passage(132, "Em F Em F Em G F Bdim", pattern="02 . . 02 . . 02 .", bass_line="0 0 . 0 0 . 0 0",
                               drums="k . s k k . s .", pad=0.5)],
    "NarrativeSurprise": [Passage(116, "D Bb D C D Bb Gm A", backing=bell, pattern="2 3 4 5 7 . . .",
                                  bass_line="0 . . . . . 2 .", drums="k . . . h . h h", pad=0.4)],
    "NarrativeAmbient": [slow.but(chords="Dmaj7 Gmaj7 Bm7 Asus Dmaj7 Em7 Gmaj7 Asus", backing=vibraphone,
                                  pattern="3 - - 4 - - 6 -", pad=0.8)],
    "NarrativeMainTheme": [Passage(84, *THEME, octave=-1, pad=0.6), Passage(84, *THEME_ANSWER, flute, pad=0.6)],
}

# For the opening film: it comes home as the title appears.
OPENING = [Passage(100, "C G C", "E5 - G5 - C6 - B5 G5 | D5 - G5 - A5 - B5 - | C6 - - - - - - -", bell,
                   bass_line=HELD, pad=0.7)]


def surgery_ambience(seconds=40):
    """The air, ventilator and monitor of the theatre. It is played once, so it comes and goes softly."""
    monitor = reverb(effects.repeat(effects.beep("B5", 0.08), seconds - 1, 1))
    return edges(mix(noise(seconds, 80, 700), 0.25 * monitor, 0.3 * throb(noise(seconds, 600, 2500), 0.25)), 0.3, 8)


def crowd(seconds=4):
    """A cheer and applause from the Showground. It has no pitch, since it sounds over whichever tune the event has."""
    random = np.random.default_rng(7)
    claps = [(at, random.uniform(0.3, 1) * decay(noise(0.06, low, 2.5 * low, seed), 0.008))
             for seed, (at, low) in enumerate(zip(random.triangular(0, 0.8, seconds, 260), random.uniform(700, 1600, 260)))]
    return reverb(mix(0.5 * swell(throb(noise(seconds - 1, 350, 1300), 3, 0.2)), *claps), 0.8, 0.5)
