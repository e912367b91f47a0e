#!/usr/bin/env python3
"""Speaks for the screen reader: tools/speech/reader.py [UNIT ...]  (the application's own texts without a name)

Short texts are recorded, so that they are heard at once; the application speaks all others when it needs them. The clips
of all languages go into one archive, content/reader/NAME.zip, and a table beside it tells what each of them says. Only
texts that are new or different are spoken again."""
import json, os, sys, tempfile, zipfile
from concurrent.futures import ThreadPoolExecutor
from pathlib import Path

import cast

CONTENT = Path(__file__).resolve().parents[2] / "content"
# What learners meet on every way through the application. Each clip takes about 6 KB.
SOURCES = ["accessibility", "account", "app", "controls", "menu", "roleplay", "startup"]
VOICES = {"en": "edith", "fr": "anna", "de": "anna"}  # The same voices as in AzureTextToSpeech, or a panel would have two.
LONGEST = 16  # Characters.
ALWAYS = "announcements/"  # What is said at any time has to be there at once, however long it is.


def flatten(terms, path=""):
    for name, value in terms.items():
        if isinstance(value, dict):
            yield from flatten(value, f"{path}{name}/")
        elif isinstance(value, str):
            yield path + name, value


def choose(folders, language):
    """Each text once, by its first term."""
    chosen = {}
    for folder in folders:
        for term, text in flatten(json.loads((folder / f"{language}.json").read_text("utf-8"))):
            if 1 < len(text) and (len(text) <= LONGEST or term.startswith(ALWAYS)) and not set(text) & set("{<"):
                chosen.setdefault(text, term)
    return {term: text for text, term in chosen.items()}


def record(name, folders):
    archive = CONTENT / "reader" / f"{name}.zip"
    archive.parent.mkdir(exist_ok=True)
    known = {}
    if archive.exists():
        with zipfile.ZipFile(archive) as old:
            known = {item: old.read(item) for item in old.namelist()}
    texts = {language: choose(folders, language) for language in VOICES}

    def speak(job):
        language, term, text = job
        clip, comment = f"{language}/{term.replace('/', '-')}.ogg", f"{VOICES[language]}: {text}."
        if comment.encode() not in known.get(clip, b"")[:4096]:
            with tempfile.TemporaryDirectory() as folder:
                file = Path(folder, "clip.ogg")
                cast.speak(VOICES[language], language, "neutral", text, file, comment, rate=16000, quality=-1)
                return clip, file.read_bytes()
        return clip, known[clip]

    whole = archive.with_suffix(".new")  # Until all is spoken.
    jobs = [(language, term, text) for language, terms in texts.items() for term, text in terms.items()]
    with ThreadPoolExecutor(max(1, os.cpu_count() // 2)) as pool, zipfile.ZipFile(whole, "w", zipfile.ZIP_DEFLATED) as new:
        for clip, content in pool.map(speak, jobs):
            new.writestr(zipfile.ZipInfo(clip), content, zipfile.ZIP_DEFLATED)  # Without a date: the same clips make the same file.
    whole.replace(archive)
    print(f"{archive.name}: {len(jobs)} clips, {archive.stat().st_size / 1e6:.1f} MB")
    return {"fileName": name, "banks": [
        {"locale": language, "audioDatas": [{"id": term, "text": text} for term, text in terms.items()]}
        for language, terms in texts.items()]}


def write(table, path):
    path.write_text(json.dumps(table, ensure_ascii=False, indent=1) + "\n", "utf-8")


if __name__ == "__main__":
    for unit in sys.argv[1:]:
        write({"type": "ScreenReaderBank"} | record(unit, [CONTENT / "units" / unit / "terms"]), CONTENT / "units" / unit / "reader.json")
    if len(sys.argv) == 1:
        write(record("mirevo", [CONTENT / "terms" / source for source in SOURCES]), CONTENT / "reader" / "mirevo.json")
