#!/usr/bin/python3
"""Films the episodes and snippets from the shots in content/art/episodes.svg. Needs what filming.py does."""

import pathlib
import subprocess
import sys
import tempfile
from xml.etree import ElementTree
from xml.sax.saxutils import escape

sys.dont_write_bytecode = True
from filming import CONTENT, ENCODING, FPS, HEIGHT, WIDTH, drawing, render, soundtrack
from sounds.music import NARRATIVE

OUTPUT = CONTENT / "server" / "prod1" / "Videos" / "Linux"
SHOT_SECONDS = 4

FILMS = {
    "Episodes/EP01": [
        ("morning", "Forty years ago, one man opened these doors."),
        ("talk?room=reception;a=Nurse;b=Mentor;moodA=normal;moodB=sad", "“I shall miss it, Barry. Look after the new one.”"),
        ("talk?room=operating;table=patient;a=Surgeon;b=Lawyer;moodA=angry;moodB=normal", "“Flats, Mr Crane? Not while I have a patient on this table.”"),
        ("talk?room=ward;a=Mentor;b=PrWoman", "Spring came, and the doors stayed open."),
    ],
    "Episodes/EP02": [
        ("storm", "The night the sea came over the wall at Gullhaven Bay."),
        ("talk?room=ambulance;a=Paramedic;b=Ethan;moodA=surprised;moodB=normal", "“There are twelve more on the pier. I know a way through.”"),
        ("talk?room=icu;a=Doctor;b=Trisha;moodB=surprised", "“He brought in every one of them, Trisha. And he asked for you.”"),
        ("talk?room=ward;a=Ethan;b=Trisha", "The tide went out. The hood stayed on its peg."),
    ],
    "Snippets/SN01": [
        ("storm", "Meanwhile, somewhere along the coast…"),
        ("talk?room=reception;view=night;a=MaskedMan;b=Nurse;moodA=normal;moodB=surprised", "“Look after him. And don't ask who I am.”"),
    ],
}
MUSIC = {"Episodes/EP01": "NarrativeMainTheme", "Episodes/EP02": "NarrativeRelief", "Snippets/SN01": "NarrativeSomethingHappened"}


def still(shot):
    picture = drawing("episodes/" + shot, {})
    picture.attrib.update(width=str(3 * WIDTH), height=str(3 * HEIGHT))
    return render(ElementTree.tostring(picture))


def caption(line):
    width = 60 + 12.4 * len(line)
    return render(f"""<svg xmlns="http://www.w3.org/2000/svg" width="{WIDTH}" height="{HEIGHT}" viewBox="0 0 960 540">
      <rect x="{480 - width / 2}" y="430" width="{width}" height="42" rx="21" fill="#1d3145" opacity=".88"/>
      <text x="480" y="459" text-anchor="middle" font-family="Quicksand" font-weight="bold" font-size="24" fill="#fff">{escape(line)}</text>
    </svg>""".encode())


def film(name, shots, folder):
    inputs, filters = [], ""
    for number, (shot, line) in enumerate(shots):
        for kind, image in (("shot", still(shot)), ("line", caption(line))):
            (folder / f"{kind}{number}.png").write_bytes(image)
            inputs += ["-i", folder / f"{kind}{number}.png"]
        filters += (f"[{2 * number}]zoompan=z=1+on/2000:x=(iw-iw/zoom)/2:y=(ih-ih/zoom)*0.8:d={SHOT_SECONDS * FPS}:s={WIDTH}x{HEIGHT}:fps={FPS}[z];"
                    f"[z][{2 * number + 1}]overlay,fade=in:d=0.3,fade=out:st={SHOT_SECONDS - 0.3}:d=0.3[v{number}];")
    filters += "".join(f"[v{number}]" for number in range(len(shots))) + f"concat=n={len(shots)}"

    inputs += soundtrack(NARRATIVE[MUSIC[name]][:1], len(shots) * SHOT_SECONDS, folder)
    target = OUTPUT / f"{name}_LANG-en.mp4"
    target.parent.mkdir(parents=True, exist_ok=True)
    subprocess.run(["ffmpeg", "-v", "error", "-y", *inputs, "-filter_complex", filters, *ENCODING, target], check=True)


if __name__ == "__main__":
    with tempfile.TemporaryDirectory() as scratch:
        for film_name, film_shots in FILMS.items():
            film(film_name, film_shots, pathlib.Path(scratch))
