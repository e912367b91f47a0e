#!/usr/bin/env python3
"""Makes a unit's files from one that has it written out: tools/speech/take_over.py WRITTEN.json [SECTION ...]

A written unit has sections, questions and endings with their lines, answers and advice, each text in all languages. They
become script.json, conversation.json and terms in the folder of the unit; what stands there already is kept, but for terms
of the same names. Sections and endings can be named if not all of them are wanted."""
import json, re, sys
from pathlib import Path

from speak import UNITS

LANGUAGES = ["en", "fr", "de"]
TAGS = {"talk": "talk", "listen": "listen", "nod": "Nod", "shake": "shakehead", "raise_hand": "raisehand"}
STANCES = ["Defensive", "Aggressive", "Depressed", "Unengaged", "Engaged"]
LEARNER = ("learner", "You")
CONVERSATION = "conversation"
LONGEST_LINE = 130


def direction(line):
    gesture = line.get("gesture", "idle")
    result = {"animation": next((tag for word, tag in TAGS.items() if word in gesture), "idle"),
              "emotion": line.get("mood", "Neutral")}
    if stance := next((name for name in STANCES if name.lower() in gesture), None):
        result["stance"] = stance
    listener = line.get("listener") or "ahead"
    return result | {"lookAt": "user" if listener in LEARNER else listener}


def part(line):
    pause = line.get("overlap") or -line.get("pauseAfter", 0)
    return {"id": line["id"], "character": line["speaker"]} | ({"overlapTime": pause} if pause else {}) | {
        "animations": [direction(line)], "texts": {language: line[language] for language in LANGUAGES}}


def section(name, lines):
    return {"id": name, "parts": [part(line) for line in lines]}


def answer(question, written, feedback):
    name = f"{question['id']}-{written['id']}" if written.get("reply") else ""
    fields = {"scriptSectionID": name, "score": written.get("score", int(written.get("best", False))),
              "category": written.get("kind", ""), "feedbackUIOptions": written.get("feedback", feedback),
              "nextQuestion": written.get("jump") or written.get("next") or ""}
    return {key: value for key, value in fields.items() if value != ""}


def texts_of(question, language):
    texts = {"prompt": question["asks"][language]} if "asks" in question else {}
    for number, written in enumerate(question["answers"], 1):
        texts[f"option{number}"] = written["text"][language]
        if "advice" in written:
            texts[f"feedbackTitle{number}"] = written["title"][language]
            texts[f"feedback{number}"] = written["advice"][language]
    return texts


def write(path, data):
    """Whatever fits stands on one line."""
    text = json.dumps(data, indent=2, ensure_ascii=False)
    for brackets in (r"\{[^{}\[\]]*\}", r"\[[^\[\]]*\]"):
        text = re.sub(brackets, lambda found: join(found[0]), text)
    path.write_text(text + "\n", "utf-8")


def join(text):
    line = re.sub(r"\s*\n\s*", " ", text).replace("[ ", "[").replace(" ]", "]")
    return line if len(line) <= LONGEST_LINE else text


def update(path, changes):
    write(path, (json.loads(path.read_text("utf-8")) if path.exists() else {}) | changes)


def take_over(written, wanted):
    unit = UNITS / written["id"]
    scenes = [scene for scene in written.get("sections", []) + written.get("endings", []) if not wanted or scene["id"] in wanted]
    sections, questions = [section(scene["id"], scene["parts"]) for scene in scenes], []
    settings = written.get("conversation", {})
    for question in written.get("questions", []):
        if question.get("opening"):
            sections.append(section(question["id"], question["opening"]))
        sections += [section(f"{question['id']}-{a['id']}", a["reply"]) for a in question["answers"] if a.get("reply")]
        questions.append({"id": question["id"], "beforePlay": question["id"] if question.get("opening") else question.get("before", ""),
                          "answers": [answer(question, a, settings.get("feedback", "None")) for a in question["answers"]]})
    update(unit / "script.json", {"type": "Script", "speech": "speech/captions.json", "sections": sections})
    if questions:
        repeats = settings.get("repeatUntilCorrectAnswer", written.get("repeatUntilBest", True))
        update(unit / "conversation.json", {"type": "Conversation", "id": CONVERSATION, "script": "script.json", "repeatUntilCorrectAnswer": repeats,
                                            "userDialog": questions})
    card = json.loads((unit / "unit.json").read_text("utf-8"))
    card["texts"] = {"name": written["title"], "description": written["description"]}
    write(unit / "unit.json", card)
    for language in LANGUAGES:
        terms = {"courseMenu" if name == "chapters" else name: {key: text[language] for key, text in texts.items()}
                 for name, texts in written.get("texts", {}).items()}
        if questions:
            terms[CONVERSATION] = {question["id"]: texts_of(question, language) for question in written["questions"]}
        if "allGood" in written.get("review", {}):
            names = {"header": "header", "text": "text", "allGood": "textAllCorrect"}
            terms[CONVERSATION]["results"] = {term: written["review"][name][language] for name, term in names.items()}
        update(unit / "terms" / f"{language}.json", terms)


if __name__ == "__main__":
    take_over(json.loads(Path(sys.argv[1]).read_text("utf-8")), sys.argv[2:])
