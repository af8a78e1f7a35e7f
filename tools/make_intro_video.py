#!/usr/bin/env python3
"""Renders the opening film from the loading screen's art. Needs rsvg-convert and ffmpeg."""

import base64
import math
import pathlib
import struct
import subprocess
import tempfile
import wave

CONTENT = pathlib.Path(__file__).resolve().parent.parent / "content"
OUTPUT = CONTENT / "streaming" / "Intro_960x540_v6.mp4"
SECONDS, FPS, SAMPLE_RATE = 8, 24, 22050

# (start in seconds, semitones above middle C)
TUNE = [(0.3, 0), (0.9, 4), (1.5, 7), (2.1, 9), (2.7, 7), (3.3, 12), (3.9, 9), (4.5, 14), (5.2, 16), (5.2, 12), (5.2, 7)]


def ease(time, start, end):
    """0 before start, 1 after end, and smooth between."""
    x = min(max((time - start) / (end - start), 0), 1)
    return x * x * (3 - 2 * x)


def picture(name, x, y, width, height):
    data = base64.b64encode((CONTENT / "art" / "app_core" / f"{name}.svg").read_bytes()).decode()
    return f'<image x="{x}" y="{y}" width="{width}" height="{height}" href="data:image/svg+xml;base64,{data}"/>'


def frame(time):
    zoom = 1.18 - 0.18 * ease(time, 0, 5.5)
    title = ease(time, 4.9, 5.7)
    night = 0.75 * (1 - ease(time, 0, 2.2))
    return f"""<svg xmlns="http://www.w3.org/2000/svg" width="960" height="540" viewBox="0 0 1280 720">
      <clipPath id="ground"><rect width="1280" height="517"/></clipPath>
      <g transform="translate(640 460) scale({zoom}) translate(-640 -460)">
        {picture("valley", 0, 0, 1280, 720)}
        {picture("cloud", 90 + 9 * time, 150, 160, 64)}{picture("cloud", 1040 - 7 * time, 190, 120, 48)}
        <g clip-path="url(#ground)">{picture("hospital", 420, 517 - 280 * ease(time, 1.2, 3.4), 440, 280)}</g>
        {picture("ambulance", -200 + 640 * ease(time, 2.8, 5.2), 484 + math.sin(time * 22) * (1 - title), 160, 90)}
      </g>
      <g opacity="{title}" transform="translate(0 {24 * (1 - title)})">
        {picture("logo", 366, 64, 112, 112)}
        <text x="498" y="154" font-family="Quicksand" font-weight="bold" font-size="98" fill="#fff">Curavale</text>
      </g>
      <rect width="1280" height="720" fill="#1d3145" opacity="{max(night, ease(time, SECONDS - 0.8, SECONDS - 0.1))}"/>
    </svg>"""


def chime(time):
    notes = ((time - start, 261.63 * 2 ** (step / 12)) for start, step in TUNE if time >= start)
    return sum(0.2 * min(age * 80, 1) * math.exp(-2 * age) * math.sin(math.tau * pitch * age) for age, pitch in notes)


def main():
    with tempfile.TemporaryDirectory() as folder:
        for number in range(SECONDS * FPS):
            subprocess.run(["rsvg-convert", "-o", f"{folder}/{number}.png"], input=frame(number / FPS).encode(), check=True)
        with wave.open(f"{folder}/tune.wav", "wb") as sound:
            sound.setparams((1, 2, SAMPLE_RATE, 0, "NONE", ""))
            samples = (chime(i / SAMPLE_RATE) for i in range(SECONDS * SAMPLE_RATE))
            sound.writeframes(b"".join(struct.pack("<h", int(32767 * sample)) for sample in samples))
        OUTPUT.parent.mkdir(parents=True, exist_ok=True)
        subprocess.run(
            ["ffmpeg", "-v", "error", "-y", "-framerate", str(FPS), "-i", f"{folder}/%d.png", "-i", f"{folder}/tune.wav",
             "-c:v", "libx264", "-crf", "26", "-pix_fmt", "yuv420p", "-c:a", "aac", "-b:a", "48k", OUTPUT],
            check=True)


if __name__ == "__main__":
    main()
