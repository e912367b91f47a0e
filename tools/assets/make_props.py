#!/usr/bin/env python3
"""Makes the things that people bring along, as GLB files: a poster, a letter, telephones ...

    apt-get install python3-pil
    python3 make_props.py --fonts ../../content/fonts --out rooms/props [name ...]

Lengths are metres, +y is up; a thing stands on its origin and is seen from +z. The light of the room falls on it. A file
has these nodes; the words in brackets are their extras:

    poster, letter ...         what people look at when a script says so [gaze]; "voice" where somebody speaks from it
"""
import argparse
import io
import os
import numpy as np
from PIL import Image, ImageChops, ImageDraw, ImageFilter, ImageFont
from glb import Glb
from shapes import box, lathe, move, quad, rounded, slab, tube

WOOD, DARK, PAPER = (0.78, 0.62, 0.44), (0.15, 0.16, 0.17), (0.95, 0.94, 0.91)
INK, RED = (40, 46, 58), (196, 52, 40)
fonts = "."


class Picture:
    """Drawn twice as large as it is kept, so that its edges are smooth; lengths are shares of its width."""

    def __init__(self, width, height, ground):
        self.width, self.size = width * 2, (width * 2, height * 2)
        self.image = Image.new("RGB", self.size, ground)
        self.draw = ImageDraw.Draw(self.image)

    def at(self, points):
        return [(x * self.width, y * self.width) for x, y in points]

    def text(self, x, y, text, size, colour, anchor="ls", bold=True):
        font = ImageFont.truetype(os.path.join(fonts, "NotoSans-%s.ttf" % ("Bold" if bold else "Regular")), int(size * self.width))
        self.draw.text((x * self.width, y * self.width), text, colour, font, anchor=anchor)

    def line(self, points, thick, colour):
        """As a pencil draws it, with round ends."""
        points, radius = self.at(points), thick * self.width / 2
        self.draw.line(points, colour, int(2 * radius), joint="curve")
        for x, y in (points[0], points[-1]):
            self.draw.ellipse((x - radius, y - radius, x + radius, y + radius), colour)

    def shape(self, points, colour):
        self.draw.polygon(self.at(points), colour)

    def panel(self, low, high, radius, colour):
        self.draw.rounded_rectangle([*self.at([low])[0], *self.at([high])[0]], radius * self.width, colour)

    def light(self, points, colour, strength, blur):
        """Adds light that fades towards its edges."""
        shine = Image.new("RGB", self.size)
        ImageDraw.Draw(shine).polygon(self.at(points), tuple(int(c * strength) for c in colour))
        self.image = ImageChops.add(self.image, shine.filter(ImageFilter.GaussianBlur(blur * self.width)))
        self.draw = ImageDraw.Draw(self.image)

    def encode(self):
        out = io.BytesIO()
        self.image.resize((self.size[0] // 2, self.size[1] // 2), Image.LANCZOS).save(out, "JPEG", quality=88, subsampling=0)
        return out.getvalue()


# What can be read. Only numbers, names and words that are the same in all our languages.

def poster_art(correct=False, street=False):
    """Lena's line 4 at night, with its headlights on the wet road."""
    cream, warm = (250, 240, 214), (255, 208, 120)
    art = Picture(720, 1010, (24, 38, 60))
    for i in range(40):
        art.draw.rectangle((0, i * 0.018 * art.width, art.width, (i + 1) * 0.018 * art.width), (22 + i // 2, 34 + i, 58 + i))
    art.text(0.07, 0.15, "DEPOT", 0.115, cream)
    art.text(0.93, 0.15, "CORSO", 0.055, warm, "rs")
    art.text(0.06, 0.47, "SA", 0.17, warm)
    art.text(0.93, 0.47, "14", 0.39, cream, "rs")
    art.shape([(0, 1.08), (1, 1.08), (1, 1.41), (0, 1.41)], (20, 25, 36))
    for x, height in ((0, 0.2), (0.13, 0.29), (0.74, 0.25), (0.88, 0.17)):
        art.shape([(x, 1.08 - height), (x + 0.13, 1.08 - height), (x + 0.13, 1.08), (x, 1.08)], (18, 27, 44))
        for i in range(3):
            art.panel((x + 0.03, 1.11 - height + i * 0.06), (x + 0.05, 1.135 - height + i * 0.06), 0.002, (150, 122, 74))
    for side in (-1, 1):
        lamp = 0.5 + side * 0.165
        art.light([(lamp - 0.03, 1.1), (lamp + 0.03, 1.1), (lamp + side * 0.16 + 0.12, 1.42), (lamp + side * 0.16 - 0.12, 1.42)], warm, 0.6, 0.018)
    art.panel((0.27, 0.6), (0.73, 1.12), 0.035, (44, 122, 128))
    art.panel((0.3, 0.70), (0.7, 0.93), 0.02, (128, 164, 176))
    art.shape([(0.33, 0.92), (0.43, 0.71), (0.49, 0.71), (0.39, 0.92)], (158, 188, 196))
    art.panel((0.36, 0.62), (0.64, 0.685), 0.01, (16, 18, 22))
    art.text(0.5, 0.68, "4", 0.068, warm, "ms")
    art.panel((0.27, 1.065), (0.73, 1.12), 0.015, (28, 62, 70))
    for side in (-1, 1):
        art.panel((0.5 + side * 0.165 - 0.035, 1.0), (0.5 + side * 0.165 + 0.035, 1.045), 0.02, (255, 246, 214))
        art.panel((0.5 + side * 0.16 - 0.03, 1.12), (0.5 + side * 0.16 + 0.03, 1.15), 0.004, (10, 12, 16))
        lamp = 0.5 + side * 0.165
        art.light([(lamp - 0.05, 0.99), (lamp + 0.05, 0.99), (lamp + 0.05, 1.06), (lamp - 0.05, 1.06)], warm, 0.7, 0.025)
    for i, x in enumerate((0.12, 0.3, 0.47, 0.66, 0.82)):
        art.panel((x, 1.2 + 0.03 * (i % 3)), (x + 0.1, 1.204 + 0.03 * (i % 3)), 0.002, (126, 122, 112))
    if correct:
        art.shape([(0.69, 0.17), (0.955, 0.18), (0.945, 0.49), (0.685, 0.48)], (244, 240, 228))
        for middle, size, first, last in ((0.265, 0.06, -160, 95), (0.392, 0.072, -95, 160)):
            angles = np.radians(np.linspace(first, last, 24))
            art.line([(0.81 + 1.05 * size * np.cos(a), middle + size * np.sin(a)) for a in angles], 0.026, RED)
    if street:
        art.panel((0.05, 0.505), (0.95, 0.592), 0.004, (244, 240, 228))
        art.text(0.5, 0.577, "Corso 12", 0.08, RED, "ms")
    return art


def letter_text():
    """Two paragraphs that nobody has to read, and room for two names."""
    page = Picture(420, 594, (244, 241, 233))
    page.text(0.1, 0.15, "CORSO", 0.06, INK)
    rows = [0.62] + [0.8, 0.77, 0.79, 0.5, 0] + [0.8, 0.74, 0.78, 0.8, 0.36]
    for i, width in enumerate(rows):
        if width:
            page.line([(0.1, 0.3 + i * 0.06), (0.1 + width, 0.3 + i * 0.06)], 0.012, (120, 124, 130))
    for x in (0.1, 0.56):
        page.line([(x, 1.22), (x + 0.34, 1.22)], 0.005, INK)
    return page


def eleven_figures():
    page = Picture(420, 594, (246, 244, 238))
    for i, figure in enumerate(("6", "41", "60", "14 %", "8", "2", "19", "5", "1", "7 km", "2")):
        page.text(0.12 + 0.45 * (i % 2), 0.2 + 0.215 * (i // 2), figure, 0.15, INK)
    return page


def notes():
    page = Picture(420, 300, (246, 243, 232))
    for i in range(8):
        page.line([(0.03, 0.09 + i * 0.08), (0.97, 0.09 + i * 0.08)], 0.003, (176, 194, 204))
    page.line([(0.5, 0), (0.5, 0.72)], 0.008, (200, 196, 184))
    for i, width in enumerate((0.3, 0.36, 0.22)):
        page.line([(0.07, 0.15 + i * 0.16), (0.07 + width, 0.145 + i * 0.16)], 0.012, (60, 78, 120))
    return page


def display():
    screen = Picture(200, 400, (28, 40, 48))
    screen.text(0.5, 0.75, "14:58", 0.27, (236, 240, 240), "ms")
    screen.panel((0.12, 1.55), (0.88, 1.8), 0.12, (74, 150, 110))
    return screen


def passing_by():
    """The wall of a train with its window; the land outside is a streak."""
    land = Picture(480, 320, (206, 222, 230))
    land.shape([(0, 0.3), (0.2, 0.25), (0.5, 0.29), (0.8, 0.23), (1, 0.27), (1, 0.67), (0, 0.67)], (150, 172, 160))
    land.shape([(0, 0.38), (0.3, 0.36), (0.7, 0.4), (1, 0.37), (1, 0.67), (0, 0.67)], (148, 164, 112))
    for x, height, wide in ((0.04, 0.13, 0.07), (0.2, 0.09, 0.05), (0.41, 0.16, 0.09), (0.63, 0.08, 0.05), (0.83, 0.14, 0.08)):
        land.shape([(x, 0.45), (x + wide / 2, 0.45 - height), (x + wide, 0.45)], (92, 116, 88))
    land.shape([(0, 0.53), (1, 0.53), (1, 0.67), (0, 0.67)], (122, 118, 104))
    streak = land.image.resize((10, land.size[1]), Image.BOX).resize(land.size, Image.BICUBIC)
    wall = Picture(600, 720, (214, 210, 200))
    wall.panel((0.06, 0.1), (0.94, 0.76), 0.07, (58, 62, 66))
    glass = Image.new("L", wall.size)
    ImageDraw.Draw(glass).rounded_rectangle([*wall.at([(0.08, 0.12)])[0], *wall.at([(0.92, 0.74)])[0]], 0.055 * wall.width, 255)
    outside = Image.blend(land.image, streak, 0.6).filter(ImageFilter.GaussianBlur(3)).resize(wall.size)
    wall.image.paste(outside, (0, 0), glass)
    wall.draw = ImageDraw.Draw(wall.image)
    wall.panel((0.08, 0.27), (0.92, 0.285), 0.004, (58, 62, 66))
    wall.panel((0.02, 0.79), (0.98, 0.83), 0.012, (188, 184, 174))
    return wall


# Things. Each is a list of pairs: a shape, and the colour or picture on it.

def poster(**changes):
    """On a stand, as high as the face of somebody who sits."""
    width, height, foot = 0.5, 0.7, 0.86
    sheet = [(box((-0.27, foot - 0.02, -0.012), (0.27, foot + height + 0.02, 0), None), PAPER),
             ([quad((-width / 2, foot + height, 0.002), (width, 0, 0), (0, -height, 0), None)], poster_art(**changes))]
    legs = sum((tube([(x, 0, z), (x * 0.35, foot + height + 0.06, -0.06)], 0.012, None) for x, z in ((-0.3, 0.06), (0.3, 0.06), (0, -0.42))), [])
    ledge = box((-0.3, foot - 0.045, -0.02), (0.3, foot - 0.02, 0.035), None)
    return [(move(shape, (0, 0, 0.08), tip=-2), look) for shape, look in sheet] + [(legs + move(ledge, (0, 0, 0.08), tip=-2), WOOD)]


def page(picture, width=0.21, height=0.297, above=0.002):
    return [([quad((-width / 2, above, -height / 2), (width, 0, 0), (0, 0, height), None)], picture)]


def letter():
    pen = tube([(0.13, 0.008, -0.06), (0.15, 0.008, 0.07)], 0.005, None) + tube([(0.15, 0.008, 0.07), (0.152, 0.006, 0.084)], [0.004, 0.001], None)
    return page(letter_text()) + [(pen, DARK)]


def notebook():
    cover = slab(rounded(0.3, 0.216, 0.008, 3), 0, 0.008, None, 0.002)
    pencil = tube([(0.04, 0.014, -0.07), (0.11, 0.014, 0.06)], 0.004, None)
    return [(cover, (0.55, 0.3, 0.24)), *page(notes(), 0.285, 0.204, above=0.0095), (pencil, WOOD)]


def telephone():
    """For a table: everybody speaks into it, and everybody hears it."""
    arms = sum((move(slab(rounded(0.075, 0.2, 0.035), 0.006, 0.034, None, 0.01), (0.07 * np.sin(a), 0, 0.07 * np.cos(a)), turn=np.degrees(a))
                for a in np.radians([0, 120, 240])), [])
    body = lathe([(0, 0.062), (0.05, 0.06), (0.078, 0.05), (0.092, 0.03), (0.09, 0.006), (0.08, 0)], None, 36)
    cloth = lathe([(0, 0.0655), (0.03, 0.065), (0.052, 0.061)], None, 32)
    lights = sum((move(box((-0.012, 0.034, -0.003), (0.012, 0.0365, 0.003), None), (0.135 * np.sin(a), 0, 0.135 * np.cos(a)), turn=np.degrees(a))
                  for a in np.radians([0, 120, 240])), [])
    return [(arms + body, (0.24, 0.25, 0.27)), (cloth, (0.42, 0.44, 0.46)), (lights, (0.3, 0.85, 0.45))]


def phone():
    case = slab(rounded(0.074, 0.152, 0.012), 0, 0.009, None, 0.002)
    return [(case, DARK), *page(display(), 0.067, 0.134, above=0.0095)]


def train_window():
    """Behind somebody who calls from a train, as high as their head."""
    return [([quad((-0.5, 1.72, 0), (1, 0, 0), (0, -1.2, 0), None)], passing_by())]


POSTER = (0, 1.25, 0.03)  # What people look at.
PROPS = {
    "poster": poster,
    "poster_corrected": lambda: poster(correct=True),
    "poster_finished": lambda: poster(correct=True, street=True),
    "letter": letter,
    "sheet": lambda: page(eleven_figures()),
    "notebook": notebook,
    "telephone": telephone,
    "phone": phone,
    "train_window": train_window,
}


def primitive(glb, shape, look):
    points, normals, uvs, faces, count = [], [], [], [], 0
    for patch in shape:
        corners, shares, triangles = patch.triangles()
        points.append(corners)
        normals.append(np.array([patch.at(s[:1], s[1:], patch.normals)[0, 0] for s in shares]))
        uvs.append(shares[:, ::-1])
        faces.append(triangles + count)
        count += len(corners)
    surface = {"metallicFactor": 0, "roughnessFactor": 1}
    if isinstance(look, Picture):
        surface["baseColorTexture"] = {"index": glb.texture(look.encode(), "image/jpeg")}
    else:
        surface["baseColorFactor"] = [*(float(c) ** 2.2 for c in look), 1]
    attributes = {"POSITION": glb.accessor(np.concatenate(points).astype(np.float32), 34962, True),
                  "NORMAL": glb.accessor(np.concatenate(normals).astype(np.float32), 34962),
                  "TEXCOORD_0": glb.accessor(np.concatenate(uvs).astype(np.float32), 34962)}
    return {"attributes": attributes, "indices": glb.accessor(np.concatenate(faces).astype(np.uint16).ravel(), 34963),
            "material": glb.add("materials", {"pbrMetallicRoughness": surface})}


def main():
    global fonts
    args = argparse.ArgumentParser(description=__doc__.splitlines()[0])
    args.add_argument("--out", default=".")
    args.add_argument("--fonts", default=".")
    args.add_argument("names", nargs="*")
    a = args.parse_args()
    fonts = a.fonts
    os.makedirs(a.out, exist_ok=True)
    for name in a.names or PROPS:
        glb = Glb("make_props.py", "CC0 1.0")
        mesh = glb.add("meshes", {"name": name, "primitives": [primitive(glb, *part) for part in PROPS[name]()]})
        seen, *_ = name.split("_")
        target = {"name": seen, "translation": POSTER if seen == "poster" else (0, 0.03, 0), "extras": {"gaze": True, "voice": seen == "telephone"}}
        glb.j["scenes"][0]["nodes"] += [glb.add("nodes", {"name": "Shape", "mesh": mesh}), glb.add("nodes", target)]
        glb.save(os.path.join(a.out, name + ".glb"))


if __name__ == "__main__":
    main()
