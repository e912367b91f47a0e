#!/usr/bin/env python3
"""Speaks the scripts of units: ./run speak UNIT ... (all units without a name)

Each line gets a clip in each of its languages, "speech/en/LINE.ogg", and its captions with their times. Only lines that
are new, or have another text, voice or mood, are spoken again; clips without a line are deleted."""
import json, os, re, sys
from concurrent.futures import ThreadPoolExecutor
from pathlib import Path

import cast

UNITS = Path(__file__).resolve().parents[2] / "content" / "units"
MOODS = {"Happy": "cheerful", "Angry": "angry", "Sad": "sad", "Fear": "sad", "Indecision": "calm"}
LONGEST_CAPTION = 100  # Characters: two lines on the screen.


def read(file):
    """A last comma too many is forgiven, as the application does."""
    try:
        return json.loads(re.sub(r'("(?:[^"\\]|\\.)*")|,(?=\s*[}\]])', lambda found: found[1] or "", file.read_text("utf-8-sig")))
    except (OSError, ValueError) as error:
        sys.exit(f"{file.relative_to(UNITS.parent)}: {error}")


def mood_of(part):
    own = [d["emotion"] for d in part.get("animations", []) if "emotion" in d and not d.get("subject")]
    return MOODS.get(own[0] if own else "", "neutral")


def split(text):
    """Captions of about the same length, which end where somebody would breathe."""
    if len(text) <= LONGEST_CAPTION:
        return [text]
    ends = [m.start() for m in re.finditer(r"(?<=[.?!:;,…]) (?![?!:;»])", text)] or [m.start() for m in re.finditer(" ", text)]
    middle = min(ends, key=lambda end: abs(end - len(text) / 2) + (20 if text[end - 1] == "," else 0))
    return split(text[:middle]) + split(text[middle + 1:])


def captions(text, clip):
    pieces = split(text)
    if len(pieces) == 1:
        return [{"part": text, "timeCode": 0}]
    seconds, breaths = cast.listen(clip)
    result, offset = [], 0
    for piece in pieces:
        expected = seconds * offset / len(text)
        time = min(breaths or [expected], key=lambda breath: abs(breath - expected)) if offset else 0
        result.append({"part": piece, "timeCode": round(time, 2)})
        offset += len(piece) + 1
    return result


def speak_sections(unit, speech, sections):
    people = {member["character"]: member["bankID"]
              for member in read(unit / "scenario.json")["castGroups"][0]["cast"]}
    record = unit / speech
    jobs, spoken = [], {}
    for part in (part for section in sections for part in section["parts"]):
        person = people.get(part["character"], part["character"].lower())  # Who calls is not in the cast.
        for language, text in part.get("texts", {}).items():
            if language not in cast.CAST["people"].get(person, {}):
                sys.exit(f"{unit.name}, line \"{part['id']}\": \"{part['character']}\" has no voice in \"{language}\". Who plays whom stands in scenario.json.")
            clip = record.parent / language / f"{part['id']}.ogg"
            jobs.append((language, part["id"], person, mood_of(part), text, clip))

    def speak(job):
        language, line, person, mood, text, clip = job
        comment = f"{person}, {mood}: {text}"
        if not clip.exists() or comment.encode() not in clip.read_bytes()[:4096]:
            clip.parent.mkdir(parents=True, exist_ok=True)
            cast.speak(person, language, mood, text, clip, comment)
            print(clip.relative_to(UNITS), flush=True)
        return language, line, captions(text, clip)

    with ThreadPoolExecutor(os.cpu_count()) as pool:
        for language, line, parts in pool.map(speak, jobs):
            spoken.setdefault(language, {})[line] = parts
    for clip in set(record.parent.glob("*/*.ogg")) - {job[-1] for job in jobs}:
        clip.unlink()
    languages = ",\n".join(
        f'    "{language}": {{\n' + ",\n".join(
            f"      {json.dumps(line)}: {json.dumps(parts, ensure_ascii=False)}" for line, parts in lines.items()) + "\n    }"
        for language, lines in spoken.items())
    record.write_text('{\n  "captions": {\n' + languages + "\n  }\n}\n", "utf-8")


if __name__ == "__main__":
    for unit in [UNITS / name for name in sys.argv[1:]] or sorted(UNITS.glob("*/")):
        if not unit.is_dir():
            sys.exit(f"There is no unit \"{unit.name}\".")
        scripts = {}  # Several may keep their clips in one place.
        for script in map(read, sorted(unit.rglob("*.json"))):
            if "speech" in script and "sections" in script:
                scripts.setdefault(script["speech"], []).extend(script["sections"])
        for speech, sections in scripts.items():
            speak_sections(unit, speech, sections)
