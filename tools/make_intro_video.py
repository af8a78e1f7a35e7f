#!/usr/bin/python3
"""Renders the opening film from the loading screen's art. Needs rsvg-convert, ffmpeg and python3-numpy."""

import base64
import functools
import math
import pathlib
import subprocess
import sys
import tempfile

import numpy as np

sys.dont_write_bytecode = True
from make_sounds import CONTENT, levelled
from sounds import arranger, music, synth

# The game asks for this name, whatever the film's size.
OUTPUT = CONTENT / "streaming" / "Intro_960x540_v6.mp4"
SECONDS, FPS = 8, 30
WIDTH, HEIGHT = 1920, 1080
ENCODING = ["-c:v", "libx264", "-crf", "25", "-tune", "animation", "-refs", "2", "-pix_fmt", "yuv420p", "-c:a", "aac", "-b:a", "96k"]


def ease(time, start, end):
    """0 before start, 1 after end, and smooth between."""
    x = min(max((time - start) / (end - start), 0), 1)
    return x * x * (3 - 2 * x)


@functools.cache
def pixels(name, width):
    """A drawing as a PNG in base 64, large enough to stay sharp."""
    command = ["rsvg-convert", "-w", str(2 * width), CONTENT / "art" / "app_core" / f"{name}.svg"]
    return base64.b64encode(subprocess.run(command, check=True, capture_output=True).stdout).decode()


def picture(name, x, y, width, height):
    return f'<image x="{x}" y="{y}" width="{width}" height="{height}" href="data:image/png;base64,{pixels(name, width)}"/>'


# A window as wide as 21:9 cuts an eighth off the top and the bottom, so nothing that matters is there.
def frame(time):
    zoom = 1.18 - 0.18 * ease(time, 0, 5.5)
    title = ease(time, 4.9, 5.7)
    night = 0.75 * (1 - ease(time, 0, 2.2))
    return f"""<svg xmlns="http://www.w3.org/2000/svg" width="{WIDTH}" height="{HEIGHT}" viewBox="0 0 1280 720">
      <clipPath id="ground"><rect width="1280" height="517"/></clipPath>
      <g transform="translate(640 460) scale({zoom}) translate(-640 -460)">
        {picture("valley", 0, 0, 1280, 720)}
        {picture("cloud", 90 + 9 * time, 150, 160, 64)}{picture("cloud", 1040 - 7 * time, 190, 120, 48)}
        <g clip-path="url(#ground)">{picture("hospital", 420, 517 - 280 * ease(time, 1.2, 3.4), 440, 280)}</g>
        {picture("ambulance", -200 + 640 * ease(time, 2.8, 5.2), 484 + math.sin(time * 22) * (1 - title), 160, 90)}
      </g>
      <g opacity="{title}" transform="translate(0 {24 * (1 - title)})">
        {picture("logo", 366, 100, 112, 112)}
        <text x="498" y="190" font-family="Quicksand" font-weight="bold" font-size="98" fill="#fff">Curavale</text>
      </g>
      <rect width="1280" height="720" fill="#1d3145" opacity="{max(night, ease(time, SECONDS - 0.8, SECONDS - 0.1))}"/>
    </svg>"""


def soundtrack(piece, seconds, folder):
    """The arguments that give ffmpeg the start of a piece, fading out, as an input."""
    channels = [synth.edges(np.resize(each, seconds * synth.RATE), release=1.2) for each in arranger.play(piece, loop=False)]
    levelled(np.array(channels)).T.astype("<f4").tofile(folder / "sound")
    return ["-f", "f32le", "-ar", str(synth.RATE), "-ac", "2", "-i", folder / "sound"]


def main():
    with tempfile.TemporaryDirectory() as scratch:
        folder = pathlib.Path(scratch)
        for number in range(SECONDS * FPS):
            subprocess.run(["rsvg-convert", "-o", folder / f"{number}.png"], input=frame(number / FPS).encode(), check=True)
        OUTPUT.parent.mkdir(parents=True, exist_ok=True)
        subprocess.run(["ffmpeg", "-v", "error", "-y", "-framerate", str(FPS), "-i", folder / "%d.png",
                        *soundtrack(music.OPENING, SECONDS, folder), *ENCODING, OUTPUT], check=True)


if __name__ == "__main__":
    main()
