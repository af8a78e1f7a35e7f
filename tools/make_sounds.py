#!/usr/bin/python3
"""Makes every sound and piece of music under content/, and the table that maps audio events to them.

The results are checked in; run this only after changing tools/sounds/. Needs python3-numpy and ffmpeg.
"""

import json
import subprocess
import sys
from pathlib import Path

import numpy as np

sys.dont_write_bytecode = True
from sounds import arranger, effects, music, synth

CONTENT = Path(__file__).resolve().parent.parent / "content"
BUILT_IN = CONTENT / "sounds"
NARRATIVE_BUNDLE = "audionarrative"
TABLE = CONTENT / "AssetBundles/basicconfiguration/AudioConfigurationData/events.json"
MUSIC_LOUDNESS = 0.06
LOUDEST_EFFECT = 0.16  # Over its loudest fifth of a second: 8.5 dB above the music.


def write(path, wave, movements=()):
    comment = "MOVEMENTS=" + " ".join(f"{start:.4f}" for start in movements)
    channels = np.atleast_2d(wave)
    assert np.abs(channels).max() < 1, f"{path} clips"
    path.parent.mkdir(parents=True, exist_ok=True)
    subprocess.run(["ffmpeg", "-v", "error", "-y", "-f", "f32le", "-ar", str(synth.RATE), "-ac", str(len(channels)),
                    "-i", "-", *["-metadata", comment] * bool(movements), "-c:a", "libvorbis", "-q:a", "2" if len(channels) == 1 else "1", "-fflags", "+bitexact", "-flags", "+bitexact", path],
                   input=channels.T.astype("<f4").tobytes(), check=True)


def levelled(wave, loudness=MUSIC_LOUDNESS):
    return wave * loudness / synth.loudness(wave)


def finished_effect(wave, peak):
    wave = wave * peak / np.abs(wave).max()
    fifth = synth.RATE // 5
    padded = np.pad(wave, (0, fifth))
    loudest = max(synth.loudness(padded[start : start + fifth]) for start in range(0, len(wave), fifth // 4))
    return wave[: np.flatnonzero(np.abs(wave) > 1e-3)[-1] + 1] * min(1, LOUDEST_EFFECT / loudest)


def finished_takes(waves, peak):
    """The takes of one sound, as loud beside each other as they were, and of one length."""
    waves = [finished_effect(wave, peak * np.abs(wave).max() / np.abs(waves[0]).max()) for wave in waves]
    return [np.pad(wave, (0, max(map(len, waves)) - len(wave))) for wave in waves]


def write_effect(event, peak, sound):
    for number, wave in enumerate(finished_takes(sound if isinstance(sound, list) else [sound], peak), 1):
        write(BUILT_IN / f"effects/{event}{f'.{number}' if number > 1 else ''}.ogg", wave)


def row(event, asset, bundle, area):
    fields = {"audioeventstype": event, "audioassetname": asset, "assetbundlename": bundle, "audioeventareatype": area}
    if event in effects.SECONDS_BETWEEN_PLAYS:
        fields["secondstowaitbetweenplays"] = effects.SECONDS_BETWEEN_PLAYS[event]
    return fields


def write_table(lists):
    """Writes one row to a line."""
    parts = [f'  "{name}": [\n' + ",\n".join(f"    {json.dumps(r)}" for r in rows) + "\n  ]" for name, rows in lists.items()]
    TABLE.parent.mkdir(parents=True, exist_ok=True)
    TABLE.write_text("{\n" + ",\n".join(parts) + "\n}\n")


def main():
    rows = []
    for area, make in effects.AREAS.items():
        for event, (peak, sound) in make().items():
            write_effect(event, peak, sound)
            rows.append(row(event, f"effects/{event}", "None", area))
    for event, piece in music.NARRATIVE.items():
        write(CONTENT / f"AssetBundles/{NARRATIVE_BUNDLE}/{event}.ogg", levelled(arranger.play(piece)))
        rows.append(row(event, event, NARRATIVE_BUNDLE, "NARRATIVE"))
    for variant, piece in music.EVENT_THEMES.items():
        write(CONTENT / f"AssetBundles/eventtheme.{variant}/EventTune.ogg", levelled(arranger.play(piece)), arranger.movements(piece))
    for name, piece in music.LOOPS.items():
        loop = arranger.play(piece)
        gain = MUSIC_LOUDNESS / synth.loudness(loop)
        write(BUILT_IN / f"music/{name}.ogg", gain * loop, arranger.movements(piece))
        if (track := name.removesuffix("_loop")) in music.INTROS:
            write(BUILT_IN / f"music/{track}_intro.ogg", gain * arranger.lead_in(music.INTROS[track], loop))
    for name, piece in music.ONCE.items():
        write(BUILT_IN / f"music/{name}.ogg", levelled(arranger.play(piece, loop=False)))
    write(BUILT_IN / "music/event_intro.ogg", levelled(music.crowd(), MUSIC_LOUDNESS / 2))
    write(BUILT_IN / "music/surgery_ambience.ogg", levelled(music.surgery_ambience(), MUSIC_LOUDNESS / 4))
    preload = {"audioeventareatype": "NARRATIVE", "assetbundlename": NARRATIVE_BUNDLE, "audioassetentry": "NarrativeNormal"}
    write_table({"AudioConfigurationEntries": rows, "AudioABConfigurationEntries": [preload]})


if __name__ == "__main__":
    main()
