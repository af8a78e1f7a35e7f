#!/usr/bin/python3
"""Renders the opening film from the loading screen's art. Needs what filming.py does."""

import base64
import functools
import math
import pathlib
import subprocess
import sys
import tempfile
from xml.etree import ElementTree

sys.dont_write_bytecode = True
from filming import CONTENT, ENCODING, FPS, HEIGHT, WIDTH, drawing, render, soundtrack
from sounds import music

# The game asks for this name, whatever the film's size.
OUTPUT = CONTENT / "streaming" / "Intro_960x540_v6.mp4"
SECONDS = 8


def ease(time, start, end):
    """0 before start, 1 after end, and smooth between."""
    x = min(max((time - start) / (end - start), 0), 1)
    return x * x * (3 - 2 * x)


@functools.cache
def pixels(name, width):
    """A drawing as a PNG in base 64, large enough to stay sharp."""
    return base64.b64encode(render(ElementTree.tostring(drawing(f"app_core/{name}", {})), "-w", str(2 * width))).decode()


def picture(name, x, y, width, height):
    return f'<image x="{x}" y="{y}" width="{width}" height="{height}" href="data:image/png;base64,{pixels(name, width)}"/>'


def frame(time):
    zoom = 1.18 - 0.18 * ease(time, 0, 5.5)
    title = ease(time, 4.9, 5.7)
    night = 0.75 * (1 - ease(time, 0, 2.2))
    return f"""<svg xmlns="http://www.w3.org/2000/svg" width="{WIDTH}" height="{HEIGHT}" viewBox="0 0 1280 720">
      <clipPath id="ground"><rect width="1280" height="517"/></clipPath>
      <g transform="translate(640 460) scale({zoom}) translate(-640 -460)">
        {picture("seafront", -320, 0, 1920, 720)}
        {picture("cloud", 90 + 9 * time, 150, 160, 64)}{picture("cloud", 1040 - 7 * time, 190, 120, 48)}
        <g clip-path="url(#ground)">{picture("hospital", 420, 517 - 280 * ease(time, 1.2, 3.4), 440, 280)}</g>
        {picture("ambulance", -200 + 640 * ease(time, 2.8, 5.2), 484 + math.sin(time * 22) * (1 - title), 160, 90)}
      </g>
      <g opacity="{title}" transform="translate(0 {24 * (1 - title)})">
        {picture("logo", 366, 96, 112, 112)}
        <text x="498" y="186" font-family="Quicksand" font-weight="bold" font-size="98" fill="#fff" stroke="#0b7573" stroke-width="10" stroke-linejoin="round" paint-order="stroke">Curavale</text>
      </g>
      <rect width="1280" height="720" fill="#1d3145" opacity="{max(night, ease(time, SECONDS - 0.8, SECONDS - 0.1))}"/>
    </svg>"""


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
