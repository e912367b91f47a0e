#!/usr/bin/env python3
"""Cuts both hands, with their sleeves, from a person: for learners with a headset who have no body.

    python3 make_hands.py people/amina.glb hands.glb

The file has the person's bones, and the meshes `LeftHand` and `RightHand`. Sleeves fade away below the shoulder.
"""
import io
import sys
import numpy as np
from PIL import Image
from glb import Glb

SKIN = 0.12                     # share of the forearm that stays, from the wrist on
GONE, WHOLE = 0.15, 0.6         # shares of the upper arm, from the shoulder on: where the sleeve begins, and where it is whole
CLOTH = (168, 163, 153)
ARM = ("Hand", "Thumb", "Index", "Middle", "Ring", "Little", "Forearm", "LowerArm", "UpperArm")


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
    return {name: np.array(column) for name, column in columns.items()}, np.array(kept, int).reshape(-1, 3)


def cut(person, joints, bones):
    """The parts of one arm: corners, triangles and material."""
    shoulder, elbow, wrist = joints
    down = elbow - shoulder
    for primitive in person.j["meshes"][next(n["mesh"] for n in person.j["nodes"] if n["name"] == "Body")]["primitives"]:
        corners = {name: person.array(accessor).astype(float) for name, accessor in primitive["attributes"].items()}
        weights = np.where(np.isin(corners["JOINTS_0"], bones), corners["WEIGHTS_0"], 0).sum(1) / corners["WEIGHTS_0"].sum(1)
        triangles = person.array(primitive["indices"]).reshape(-1, 3)
        triangles = triangles[(weights[triangles] > 0.5).all(1)]
        if not len(triangles):
            continue
        if person.j["materials"][primitive["material"]]["name"] == "Skin":
            yield *clip(corners, triangles, wrist + (elbow - wrist) * SKIN, wrist - elbow), "Skin"
            continue
        yield *clip(corners, triangles, shoulder + down * WHOLE, down), "Sleeve"
        corners, triangles = clip(*clip(corners, triangles, shoulder + down * GONE, down), shoulder + down * WHOLE, -down)
        share = ((corners["POSITION"] - shoulder) @ down / (down @ down) - GONE) / (WHOLE - GONE)
        corners["TEXCOORD_0"][:, 0] = 65535 * np.clip(share, 0.01, 0.99)
        yield corners, triangles, "Shoulder"


def add_materials(hands, person):
    def add(name, colour, **more):
        look = {"metallicFactor": 0, "roughnessFactor": 0.8, **colour}
        return hands.add("materials", {"name": name, "pbrMetallicRoughness": look, **more})

    old = person.j
    skin = next(m for m in old["materials"] if m["name"] == "Skin")["pbrMetallicRoughness"]["baseColorTexture"]["index"]
    image = old["images"][old["textures"][skin]["source"]]
    view = old["bufferViews"][image["bufferView"]]
    start = view.get("byteOffset", 0)
    skin = hands.texture(bytes(person.bin[start:start + view["byteLength"]]), image["mimeType"])

    fading = Image.new("RGBA", (64, 4))             # The cloth appears from left to right.
    fading.putdata([(*CLOTH, round(255 * x / 63)) for _ in range(4) for x in range(64)])
    data = io.BytesIO()
    fading.save(data, "PNG")
    linear = [((value / 255 + 0.055) / 1.055) ** 2.4 for value in CLOTH]
    return {"Skin": add("Skin", {"baseColorTexture": {"index": skin}}),
            "Sleeve": add("Sleeve", {"baseColorFactor": [*linear, 1]}, doubleSided=True),
            "Shoulder": add("Shoulder", {"baseColorTexture": {"index": hands.texture(data.getvalue(), "image/png")}}, alphaMode="BLEND")}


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
    materials = add_materials(hands, person)
    stored = next(m for m in old["meshes"] if m["name"] == "Body")["primitives"][0]["attributes"]   # All of it alike.

    for side in ("Left", "Right"):
        joints = [where[names.index(side + bone)] for bone in ("UpperArm", "LowerArm", "Hand")]
        bones = [k for k, node in enumerate(skin["joints"]) if names[node].startswith(tuple(side + part for part in ARM))]
        parts = []
        for corners, triangles, material in cut(person, joints, bones):
            used, triangles = np.unique(triangles, return_inverse=True)
            attributes = {}
            for name, values in corners.items():
                kind = person.array(stored[name]).dtype
                values = values[used] if kind == np.float32 else np.rint(values[used])
                normalized = old["accessors"][stored[name]].get("normalized", False)
                attributes[name] = hands.accessor(values.astype(kind), 34962, name == "POSITION", normalized)
            parts.append({"attributes": attributes, "material": materials[material],
                          "indices": hands.accessor(triangles.astype(np.uint16).ravel(), 34963)})
        mesh = hands.add("meshes", {"name": side + "Hand", "primitives": parts})
        new["scenes"][0]["nodes"].append(hands.add("nodes", {"name": side + " hand", "mesh": mesh, "skin": 0}))
    hands.save(target)


main(*sys.argv[1:])
