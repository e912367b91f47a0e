#!/usr/bin/env python3
"""Cuts both hands, with a piece of sleeve, from a person: for learners with a headset who have no body.

    python3 make_hands.py people/amina.glb hands.glb

The file has the person's bones, and the meshes `LeftHand` and `RightHand`.
"""
import sys
import numpy as np
from glb import Glb

SLEEVE, SKIN = 0.3, 0.12        # shares of the forearm that stay, from the wrist on
FINGERS = ("Hand", "Thumb", "Index", "Middle", "Ring", "Little", "Forearm", "LowerArm")


def places(j):
    """Where each node is while the person rests: no bone is turned then."""
    found = {}
    for i, node in enumerate(j["nodes"]):
        found.setdefault(i, np.zeros(3))
        found[i] = found[i] + node.get("translation", [0, 0, 0])
        for child in node.get("children", []):
            found[child] = found[i]
    return found


def clip(corners, triangles, at, along):
    """What lies ahead of a plane. New corners are halfway things between two old ones."""
    away = (corners["POSITION"] - at) @ along
    columns = {name: list(values) for name, values in corners.items()}
    made, kept = {}, []

    def between(a, b):
        key = min(a, b), max(a, b)
        if key not in made:
            t = away[a] / (away[a] - away[b])
            for name, column in columns.items():
                exact = name in ("JOINTS_0", "WEIGHTS_0")
                column.append(column[a if t < 0.5 else b] if exact else column[a] + t * (column[b] - column[a]))
            made[key] = len(columns["POSITION"]) - 1
        return made[key]

    for triangle in triangles:
        shape = []
        for a, b in zip(triangle, np.roll(triangle, -1)):
            if away[a] >= 0:
                shape.append(a)
            if (away[a] >= 0) != (away[b] >= 0):
                shape.append(between(a, b))
        kept += [(shape[0], b, c) for b, c in zip(shape[1:], shape[2:])]
    return {name: np.array(column) for name, column in columns.items()}, np.array(kept), set(made.values())


def close(corners, triangles, edge, along):
    """Fills the open end, or one would look into the sleeve."""
    sides = {(a, b) for t in triangles for a, b in zip(t, np.roll(t, -1)) if a in edge and b in edge}
    sides = [(a, b) for a, b in sides if (b, a) not in sides]
    rim = sorted({a for side in sides for a in side})
    first = len(corners["POSITION"])
    for name, column in corners.items():
        corners[name] = np.vstack([column, column[rim], column[rim].mean(0) if name == "POSITION" else column[rim[0]]])
    corners["NORMAL"][first:] = -along * np.linalg.norm(corners["NORMAL"][0])
    corners["COLOR_0"][first:, :3] = 90             # It is dark in there.
    number = {corner: first + i for i, corner in enumerate(rim)}
    return corners, np.vstack([triangles, [(number[b], number[a], first + len(rim)) for a, b in sides]])


def cut(person, side, elbow, wrist, bones):
    """The parts of one hand: corners, triangles and the primitive that they are from."""
    along = (wrist - elbow) / np.linalg.norm(wrist - elbow)
    for primitive in person.j["meshes"][next(n["mesh"] for n in person.j["nodes"] if n["name"] == "Body")]["primitives"]:
        corners = {name: person.array(accessor).astype(float) for name, accessor in primitive["attributes"].items()}
        weights = np.where(np.isin(corners["JOINTS_0"], bones), corners["WEIGHTS_0"], 0).sum(1) / corners["WEIGHTS_0"].sum(1)
        triangles = person.array(primitive["indices"]).reshape(-1, 3)
        triangles = triangles[(weights[triangles] > 0.5).all(1)]
        if not len(triangles):
            continue
        is_skin = person.j["materials"][primitive["material"]]["name"] == "Skin"
        at = wrist + (elbow - wrist) * (SKIN if is_skin else SLEEVE)
        corners, triangles, edge = clip(corners, triangles, at, along)
        if len(triangles):
            if not is_skin:
                corners, triangles = close(corners, triangles, edge, along)
            used, triangles = np.unique(triangles, return_inverse=True)
            yield {name: values[used] for name, values in corners.items()}, triangles, primitive


def main(source, target):
    person = Glb.load(source)
    hands = Glb("make_hands.py", person.j["asset"].get("copyright", ""))
    old, new = person.j, hands.j
    new.update({key: old[key] for key in ("extensionsUsed", "extensionsRequired") if key in old})
    where = places(old)
    names = [node.get("name") for node in old["nodes"]]
    skin = old["skins"][0]
    new["nodes"] = [dict(node) for node in old["nodes"] if "mesh" not in node]
    binds = hands.accessor(person.array(skin["inverseBindMatrices"]))
    new["skins"] = [{"joints": skin["joints"], "skeleton": skin["skeleton"], "inverseBindMatrices": binds}]
    new["scenes"][0]["nodes"] = [skin["skeleton"]]
    materials = {}

    def material(index):
        if index not in materials:
            made = dict(old["materials"][index])
            colour = dict(made["pbrMetallicRoughness"])
            if "baseColorTexture" in colour:
                image = old["images"][old["textures"][colour["baseColorTexture"]["index"]]["source"]]
                view = old["bufferViews"][image["bufferView"]]
                start = view.get("byteOffset", 0)
                data = bytes(person.bin[start:start + view["byteLength"]])
                colour["baseColorTexture"] = {"index": hands.texture(data, image["mimeType"])}
            made["pbrMetallicRoughness"] = colour
            materials[index] = hands.add("materials", made)
        return materials[index]

    for side in ("Left", "Right"):
        elbow, wrist = (where[names.index(side + bone)] for bone in ("LowerArm", "Hand"))
        bones = [k for k, node in enumerate(skin["joints"]) if names[node].startswith(tuple(side + f for f in FINGERS))]
        parts = []
        for corners, triangles, primitive in cut(person, side, elbow, wrist, bones):
            attributes = {}
            for name, values in corners.items():
                accessor = old["accessors"][primitive["attributes"][name]]
                kind = person.array(primitive["attributes"][name]).dtype
                values = values if kind == np.float32 else np.rint(values)
                attributes[name] = hands.accessor(values.astype(kind), 34962, name == "POSITION", accessor.get("normalized", False))
            parts.append({"attributes": attributes, "material": material(primitive["material"]),
                          "indices": hands.accessor(triangles.astype(np.uint16), 34963)})
        mesh = hands.add("meshes", {"name": side + "Hand", "primitives": parts})
        new["scenes"][0]["nodes"].append(hands.add("nodes", {"name": side + " hand", "mesh": mesh, "skin": 0}))
    hands.save(target)


main(*sys.argv[1:])
