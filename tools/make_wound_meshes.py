#!/usr/bin/python3
"""Makes the meshes of the wounds, in content/meshes/wounds/.

The results are checked in; run this only after changing it. Meshes lie in the x-y plane, with z towards the viewer.
Vertex colours are the markers that the wounds read.
"""

import math
from pathlib import Path

FOLDER = Path(__file__).resolve().parent.parent / "content/meshes/wounds"
YELLOW, RED, GREEN, BLUE = (1, 1, 0), (1, 0, 0), (0, 1, 0), (0, 0, 1)
SKIN = (1.2, 0.6)
SPACING = 0.03
COLUMNS = [SPACING * i for i in range(-20, 21)]
INCISIONS = {"closed": (0, 0), "cut": (0.025, 0.025), "upper": (0.1, 0.025), "lower": (0.025, 0.1),
             "open": (0.1, 0.1), "wide_upper": (0.2, 0.025), "wide_lower": (0.025, 0.2)}
INCISION_ROWS = (0.11, 0.14, 0.17, 0.2, 0.25, 0.3)


class Mesh:
    def __init__(self):
        self.vertices, self.uvs, self.submeshes = [], [], [[]]

    def vertex(self, x, y, uv, z=0, marker=()):
        self.vertices.append((x, y, z, *marker))
        self.uvs.append(uv)
        return len(self.vertices)

    def join(self, rows, closed=False):
        """Fills the space between each row of vertices and the next."""
        for first, second in zip(rows, rows[1:]):
            for i in range(len(first) if closed else len(first) - 1):
                j = (i + 1) % len(first)
                self.submeshes[-1].append(tuple(dict.fromkeys((first[i], first[j], second[j], second[i]))))

    def next_submesh(self):
        self.submeshes.append([])

    def write(self, name):
        def line(kind, numbers):
            return " ".join([kind, *(f"{round(number, 4) + 0:g}" for number in numbers)])

        lines = [line("v", each) for each in self.vertices] + [line("vt", each) for each in self.uvs]
        for number, faces in enumerate(self.submeshes):
            lines += [f"usemtl part{number}"] + [line("f", face) for face in faces]
        FOLDER.mkdir(parents=True, exist_ok=True)
        (FOLDER / f"{name}.obj").write_text("\n".join(lines) + "\n")


def planar(x, y, size=SKIN):
    return x / size[0] + 0.5, y / size[1] + 0.5


def around(segments):
    return [(math.cos(math.tau * i / segments), math.sin(math.tau * i / segments)) for i in range(segments)]


def skin_row(mesh, y):
    return [mesh.vertex(x, y, planar(x, y)) for x in COLUMNS]


def add_disc(mesh, x, y, z, radius, segments, rings):
    mesh.next_submesh()
    rows = [[mesh.vertex(x, y, (0.5, 0.5), z)] * segments]
    for ring in range(1, rings + 1):
        share = ring / rings
        rows.append([mesh.vertex(x + c * radius * share, y + s * radius * share, planar(c * share, s * share, (2, 2)), z)
                     for c, s in around(segments)])
    mesh.join(rows, closed=True)


def slit():
    """Skin whose middle row is doubled from x = -0.3 to 0.3. The next rows leave the walls room to open."""
    mesh = Mesh()
    right, left = [], []
    for column, x in enumerate(COLUMNS):
        if 10 < column < 30:
            right.append(mesh.vertex(x, 0, planar(x, 0), marker=GREEN))
            left.append(mesh.vertex(x, 0, planar(x, 0), marker=BLUE))
        else:
            right.append(mesh.vertex(x, 0, planar(x, 0), marker={10: YELLOW, 30: RED}.get(column, ())))
            left.append(right[-1])
    mesh.join([skin_row(mesh, SPACING * i) for i in range(-10, -2)] + [right])
    mesh.join([left] + [skin_row(mesh, SPACING * i) for i in range(3, 11)])
    return mesh


def incision(upper, lower):
    """One shape of the skin that the tool actions open and close: its two lips stand this far from the middle.

    Only the lips move, unless they would pass the next row: then they push all the skin before them.
    """
    mesh = Mesh()
    for side, opening in (1, upper), (-1, lower):
        gapes = [opening * max(0, 1 - (x / 0.3) ** 2) ** 0.6 * (abs(x) < 0.299) for x in COLUMNS]
        rows = []
        for y in 0, *INCISION_ROWS:
            share = 1 - y / INCISION_ROWS[-1] if y == 0 or opening > INCISION_ROWS[0] else 0
            rows.append([mesh.vertex(x, side * (y + gape * share), planar(x, side * y)) for x, gape in zip(COLUMNS, gapes)])
        mesh.join(rows)
    return mesh


def splinter():
    """A quad that is free after a pull of 0.1 along y."""
    mesh = Mesh()
    mesh.join([[mesh.vertex(x, y, planar(x, y, (0.2, 0.27))) for x in (-0.1, 0.1)] for y in (-0.135, 0.135)])
    mesh.vertex(0, -0.1, (0.5, 0), marker=RED)
    mesh.vertex(0, 0, (0.5, 0.5), marker=GREEN)
    return mesh


def polyps():
    mesh = Mesh()
    mesh.join([skin_row(mesh, SPACING * i) for i in range(-10, 11)])
    for x, y, radius in (-0.33, 0.06, 0.125), (0.01, -0.09, 0.135), (0.34, 0.08, 0.115):
        add_disc(mesh, x, y, 0.005, radius, 16, 3)
    return mesh


def tumor_bed():
    """Skin around a hole with a green rim, and the tissue that fills the hole."""
    mesh = Mesh()
    hole, free, segments = 0.15, 0.21, 40
    rows = [[mesh.vertex(c * hole, s * hole, planar(c * hole, s * hole), marker=GREEN) for c, s in around(segments)]]
    for ring in range(7):
        rows.append([])
        for c, s in around(segments):
            edge = 1 / max(abs(c) * 2 / SKIN[0], abs(s) * 2 / SKIN[1])
            radius = free + (edge - free) * ring / 6
            rows[-1].append(mesh.vertex(c * radius, s * radius, planar(c * radius, s * radius)))
    mesh.join(rows, closed=True)
    add_disc(mesh, 0, 0, 0, hole, segments, 5)
    return mesh


BONE = (1.02, 0.27)
BONE_ROWS = (-0.135, -0.075, -0.038, 0, 0.038, 0.075, 0.135)
# Where the bone ends or is broken, at each of those heights.
BREAKS = (
    (-0.51,) * 7,
    (-0.33, -0.33, -0.3, -0.34, -0.31, -0.34, -0.34),
    (-0.04, -0.04, -0.085, -0.075, -0.13, -0.15, -0.15),
    (0.05, 0.05, 0.06, 0.115, 0.105, 0.15, 0.15),
    (0.34, 0.34, 0.315, 0.345, 0.3, 0.32, 0.32),
    (0.51,) * 7,
)


def bone_piece(number, centre):
    """The bone between two breaks, around its own centre. The second sub-mesh is the marrow along its broken edges."""
    mesh = Mesh()
    lefts, rights = BREAKS[number], BREAKS[number + 1]
    marrow_left = 0.009 if number > 0 else 0
    marrow_right = 0.009 if number < len(BREAKS) - 2 else 0
    rows = [[mesh.vertex(x - centre, y, planar(x, y, BONE)) for x in (a, a + marrow_left, b - marrow_right, b)]
            for y, a, b in zip(BONE_ROWS, lefts, rights)]
    mesh.join([row[1:3] for row in rows])
    mesh.next_submesh()
    mesh.join([row[:2] for row in rows])
    mesh.join([row[2:] for row in rows])
    return mesh


FOREARMS = {"broken": (0.11, 0.11), "upper_set": (0, 0.11), "lower_set": (0.11, 0)}


def forearm(upper, lower):
    """Two bones, each broken once. The broken end of each one's right half sticks out this far."""
    mesh = Mesh()
    end = BONE[0] / 2
    for side, offset, at in (1, upper, -0.12), (-1, lower, 0.06):
        crack = [(at + notch, side * y) for notch, y in ((0, 0), (0, 0.04), (0.02, 0.06), (-0.01, 0.08), (0.01, 0.135))]
        mesh.join([[mesh.vertex(x, y, planar(x, y, BONE)) for x in (-end, edge - 0.002)] for edge, y in crack])
        mesh.join([[mesh.vertex(edge + 0.002, y + side * offset, planar(edge, y, BONE)),
                    mesh.vertex(end, y, planar(end, y, BONE))] for edge, y in crack])
    return mesh


def main():
    for make in slit, splinter, polyps, tumor_bed:
        make().write(make.__name__)
    for name, lips in INCISIONS.items():
        incision(*lips).write(f"incision_{name}")
    for name, offsets in FOREARMS.items():
        forearm(*offsets).write(f"forearm_{name}")
    for number, centre in enumerate((0, -0.2, 0, 0.2, 0)):
        bone_piece(number, centre).write(f"bone{number}")


if __name__ == "__main__":
    main()
