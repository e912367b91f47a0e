#!/usr/bin/env python3
"""Makes letters that float in the room: a mesh for each, from the font of the interface.

    python3 make_letters.py ../../content/fonts/NotoSans-Bold.ttf ABEHJLNORU letters.glb
"""
import sys
import numpy as np
from fontTools.pens.recordingPen import DecomposingRecordingPen
from fontTools.ttLib import TTFont
from glb import Glb

HEIGHT, DEPTH = 0.05, 0.014         # metres: of a capital letter, and from its front to its back
CURVE = 5                           # pieces of each curve


def outlines(font, letter):
    """Closed lines in metres around the middle of the letter; those of holes run the other way round."""
    glyphs = font.getGlyphSet()
    pen = DecomposingRecordingPen(glyphs)
    glyphs[font.getBestCmap()[ord(letter)]].draw(pen)
    lines = []
    for step, points in pen.value:
        if step == "moveTo":
            lines.append([points[0]])
        elif step == "lineTo":
            lines[-1].append(points[0])
        elif step == "qCurveTo":
            corners = list(points)
            for i, control in enumerate(corners[:-1]):
                last = i == len(corners) - 2
                end = corners[-1] if last else tuple((a + b) / 2 for a, b in zip(control, corners[i + 1]))
                start = np.array(lines[-1][-1], float)
                for t in np.linspace(0, 1, CURVE + 1)[1:]:
                    lines[-1].append((1 - t) ** 2 * start + 2 * t * (1 - t) * np.array(control) + t * t * np.array(end))
    lines = [np.array(line, float) for line in lines]
    lines = [line[:-1] if np.allclose(line[0], line[-1]) else line for line in lines]
    high = font["OS/2"].sCapHeight
    everything = np.vstack(lines)
    middle = (everything.min(0) + everything.max(0)) / 2
    return [(line - middle) * HEIGHT / high for line in lines]


def area(line):
    x, y = line.T
    return (x @ np.roll(y, -1) - y @ np.roll(x, -1)) / 2


def cross(a, b, c):
    return (b[0] - a[0]) * (c[1] - a[1]) - (b[1] - a[1]) * (c[0] - a[0])


def join(outer, holes):
    """One line around everything, which goes to each hole and back."""
    outer = list(outer if area(outer) > 0 else outer[::-1])
    for hole in sorted(holes, key=lambda line: -line[:, 0].max()):
        hole = hole if area(hole) < 0 else hole[::-1]
        start = int(np.argmax(hole[:, 0]))
        point = hole[start]
        edges = [np.array([a, b]) for a, b in zip(outer, outer[1:] + outer[:1])]

        def free(i):
            return not any(cross(point, outer[i], a) * cross(point, outer[i], b) < -1e-16
                           and cross(a, b, point) * cross(a, b, outer[i]) < -1e-16 for a, b in edges)
        near = min((i for i in range(len(outer)) if outer[i][0] > point[0] and free(i)),
                   key=lambda i: np.linalg.norm(outer[i] - point))
        round_hole = list(np.roll(hole, -start, 0)) + [point]
        outer = outer[:near + 1] + round_hole + outer[near:]
    return np.array(outer)


def fill(line):
    """Triangles inside a line that runs to the left, cut off one by one."""
    left, triangles = list(range(len(line))), []
    while len(left) > 3:
        for k in range(len(left)):
            a, b, c = left[k - 1], left[k], left[(k + 1) % len(left)]
            if cross(line[a], line[b], line[c]) <= 1e-12:
                continue
            inside = [p for p in left if p not in (a, b, c) and not any(np.allclose(line[p], line[q]) for q in (a, b, c))
                      and cross(line[a], line[b], line[p]) >= 0 and cross(line[b], line[c], line[p]) >= 0
                      and cross(line[c], line[a], line[p]) >= 0]
            if not inside:
                triangles.append((a, b, c))
                del left[k]
                break
        else:
            del left[min(range(len(left)), key=lambda k: abs(cross(line[left[k - 1]], line[left[k]], line[left[(k + 1) % len(left)]])))]
    return triangles + [tuple(left)]


def solid(lines):
    """Front, back and sides: positions, normals and triangles."""
    places, normals, triangles = [], [], []
    outer = [line for line in lines if np.sign(area(line)) == np.sign(area(max(lines, key=lambda one: abs(area(one)))))]
    for line in outer:
        holes = [hole for hole in lines if not any(hole is one for one in outer)]
        flat = join(line, holes)
        faces = fill(flat)
        for side in (1, -1):
            first = len(places)
            places += [(x, y, side * DEPTH / 2) for x, y in flat]
            normals += [(0, 0, side)] * len(flat)
            triangles += [tuple(first + i for i in (face if side > 0 else face[::-1])) for face in faces]
    for line in lines:
        line = line if (area(line) > 0) == any(line is one for one in outer) else line[::-1]
        for a, b in zip(line, np.roll(line, -1, 0)):
            first, way = len(places), (b - a) / max(np.linalg.norm(b - a), 1e-9)
            places += [(*a, DEPTH / 2), (*a, -DEPTH / 2), (*b, -DEPTH / 2), (*b, DEPTH / 2)]
            normals += [(way[1], -way[0], 0)] * 4
            triangles += [(first, first + 1, first + 2), (first, first + 2, first + 3)]
    return np.array(places, np.float32), np.array(normals, np.float32), np.array(triangles, np.uint16)


def main(font, letters, target):
    font, glb = TTFont(font), Glb("make_letters.py", "SIL Open Font License 1.1")
    look = glb.add("materials", {"name": "Letter", "pbrMetallicRoughness": {"baseColorFactor": [1, 1, 1, 1], "roughnessFactor": 0.5}})
    for letter in letters:
        places, normals, triangles = solid(outlines(font, letter))
        mesh = glb.add("meshes", {"name": letter, "primitives": [{
            "attributes": {"POSITION": glb.accessor(places, 34962, True), "NORMAL": glb.accessor(normals, 34962)},
            "indices": glb.accessor(triangles.ravel(), 34963), "material": look}]})
        glb.j["scenes"][0]["nodes"].append(glb.add("nodes", {"name": letter, "mesh": mesh}))
    glb.save(target)


main(*sys.argv[1:])
