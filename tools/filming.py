"""What the scripts that make the films share. Needs librsvg2-bin, ffmpeg, python3-numpy and fonts-quicksand."""

import base64
import re
import subprocess
from xml.etree import ElementTree

import numpy as np

from make_sounds import CONTENT, levelled
from sounds import arranger, synth

# A film is fitted to the window's width, so 21:9 cuts an eighth off the top and the bottom: put nothing that matters there.
WIDTH, HEIGHT, FPS = 1920, 1080, 30
ENCODING = ["-c:v", "libx264", "-crf", "25", "-tune", "animation", "-refs", "2", "-pix_fmt", "yuv420p", "-c:a", "aac", "-b:a", "96k"]
SVG = "{http://www.w3.org/2000/svg}"


def drawing(name, inherited):
    """A picture of the game as a self-contained SVG element, with its variables and its uses of other pictures resolved."""
    path, _, query = name.partition("?")
    variables = inherited | dict(pair.split("=") for pair in re.split("[;&]", query) if pair)
    sheet, _, symbol = path.rpartition("/")
    own_file = CONTENT / "art" / f"{path}.svg"
    text = (own_file if own_file.exists() else CONTENT / "art" / f"{sheet}.svg").read_text().replace("xlink:href", "href")
    while "var(--" in text:
        text = re.sub(r"var\(--(\w+)(?:,\s*([^()]*))?\)", lambda m: variables.get(m[1], m[2] or ""), text)
    root = ElementTree.fromstring(text)
    parts = {part.get("id"): part for part in root.iter() if part.get("id")}
    top = root if own_file.exists() else parts[symbol]
    top.tag = SVG + "svg"
    needed, seen = [top], {part.get("id") for part in top.iter()}
    definitions = ElementTree.Element(SVG + "defs")
    for element in (each for part in needed for each in part.iter()):
        for key in re.findall(r"#([\w-]+)", " ".join(element.attrib.values())):
            if key in parts and key not in seen:
                seen.add(key)
                needed.append(parts[key])
                definitions.append(parts[key])
        if element.tag == SVG + "use" and not element.get("href").startswith("#"):
            embed(element, drawing(element.get("href"), variables))
    top.append(definitions)
    return top


def embed(element, picture):
    """Turns a use into an image of the picture, drawn large enough to stay sharp."""
    _, _, width, height = map(float, picture.get("viewBox").split())
    scale = float(element.get("width", 0)) / width or float(element.get("height", 0)) / height or 1
    picture.attrib.update(width=str(width * scale * 6), height=str(height * scale * 6))
    element.tag = SVG + "image"
    element.attrib.update(width=element.get("width", str(width * scale)), height=element.get("height", str(height * scale)),
                          href="data:image/png;base64," + base64.b64encode(render(ElementTree.tostring(picture))).decode())


def render(svg, *options):
    return subprocess.run(["rsvg-convert", *options], input=svg, check=True, capture_output=True).stdout


def soundtrack(piece, seconds, folder):
    """The arguments that give ffmpeg the start of a piece, fading out, as an input."""
    channels = [synth.edges(np.resize(each, seconds * synth.RATE), release=1.2) for each in arranger.play(piece, loop=False)]
    levelled(np.array(channels)).T.astype("<f4").tofile(folder / "sound")
    return ["-f", "f32le", "-ar", str(synth.RATE), "-ac", "2", "-i", folder / "sound"]
