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
from sounds import effects, music, synth

CONTENT = Path(__file__).resolve().parent.parent / "content"
BUILT_IN = CONTENT / "sounds"
NARRATIVE_BUNDLE = "audionarrative"
TABLE = CONTENT / "AssetBundles/basicconfiguration/AudioConfigurationData/events.json"
MUSIC_LOUDNESS = 0.06  # Root mean square, so that all pieces seem equally loud.


def write(path, wave):
    channels = np.atleast_2d(wave)
    assert np.abs(channels).max() < 1, f"{path} clips"
    path.parent.mkdir(parents=True, exist_ok=True)
    subprocess.run(["ffmpeg", "-v", "error", "-y", "-f", "f32le", "-ar", str(synth.RATE), "-ac", str(len(channels)),
                    "-i", "-", "-c:a", "libvorbis", "-q:a", "2", "-fflags", "+bitexact", "-flags", "+bitexact", path],
                   input=channels.T.astype("<f4").tobytes(), check=True)


def write_music(path, wave, loudness=MUSIC_LOUDNESS):
    write(path, wave * loudness / np.sqrt(np.mean(wave**2)))


def without_silent_tail(wave):
    return wave[: np.flatnonzero(np.abs(wave) > 1e-3)[-1] + 1]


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
        for event, (peak, wave) in make().items():
            write(BUILT_IN / f"effects/{event}.ogg", without_silent_tail(wave * peak / np.abs(wave).max()))
            rows.append(row(event, f"effects/{event}", "None", area))
    for event, score in music.NARRATIVE.items():
        write_music(CONTENT / f"AssetBundles/{NARRATIVE_BUNDLE}/{event}.ogg", music.play(score))
        rows.append(row(event, event, NARRATIVE_BUNDLE, "NARRATIVE"))
    for name, score in (music.LOOPS | music.INTROS).items():
        write_music(BUILT_IN / f"music/{name}.ogg", music.play(score))
    for name, score in music.ONCE.items():
        write_music(BUILT_IN / f"music/{name}.ogg", music.play(score, loop=False))
    for name, wave in music.ambiences().items():
        write_music(BUILT_IN / f"music/{name}.ogg", wave, MUSIC_LOUDNESS / 4)
    preload = {"audioeventareatype": "NARRATIVE", "assetbundlename": NARRATIVE_BUNDLE, "audioassetentry": "NarrativeNormal"}
    write_table({"AudioConfigurationEntries": rows, "AudioABConfigurationEntries": [preload]})


if __name__ == "__main__":
    main()
