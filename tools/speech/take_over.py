#!/usr/bin/env python3
"""Makes a unit's files from one that has it written out: tools/speech/take_over.py WRITTEN.json [SECTION ...]

A written unit has sections, questions and endings with their lines, answers and advice, each text in all languages. They
become script.json, conversation.json and terms in the folder of the unit; what stands there already is kept, but for terms
of the same names. If sections of the script are named, nothing but those is replaced."""
import json, re, sys
from pathlib import Path

from speak import UNITS

LANGUAGES = ["en", "fr", "de"]
TAGS = {"talk": "talk", "listen": "listen", "nod": "Nod", "shake": "shakehead", "raise_hand": "raisehand"}
STANCES = ["Defensive", "Aggressive", "Depressed", "Unengaged", "Engaged"]
LEARNER = ("learner", "You")
THINGS = {"table": "sheet"}
CONVERSATION = "conversation"
REVIEW = {"header": "header", "text": "text", "allGood": "textAllCorrect"}
LONGEST_LINE = 130

# What a hall does: script targets and their commands. In the middle of a scene, people look up from their talk first.
HALL = {"restless": ["Murmur play"], "attentive": ["Murmur stop", "Audience Cue_FollowConversation"],
        "clap": ["Applause play", "Audience Cue_Clap"]}
LOOK_UP = {"attentive": ["Audience Cue_ScanRoom"]}


def direction(line):
    gesture = line.get("gesture", "idle")
    result = {"animation": next((tag for word, tag in TAGS.items() if word in gesture), "idle"),
              "emotion": line.get("mood", "Neutral")}
    if stance := next((name for name in STANCES if name.lower() in gesture), None):
        result["stance"] = stance
    listener = line.get("listener") or "ahead"
    return result | {"lookAt": "user" if listener in LEARNER else listener}


def directions(line):
    """Whoever is looked at looks back. So the speaker comes after the others, and who looks at a thing comes last."""
    speaker, others = direction(line), [
        {"subject": other["who"]} | direction(other | {"listener": THINGS.get(other["looksAt"], other["looksAt"])})
        for other in line.get("others", [])]
    if not others:
        return [speaker]
    return sorted(others + [speaker | {"attractAvatarsAttention": False}],
                  key=lambda one: (one["lookAt"] in THINGS.values(), "subject" not in one))


def part(line, hall=None):
    """hall: what the audience does from the beginning of the scene on."""
    pause = line.get("overlap") or -line.get("pauseAfter", 0)
    change = line.get("audience")
    commands = [command.split() for command in LOOK_UP.get(change, []) + HALL.get(change or hall, [])]
    return {"id": line["id"], "character": line["speaker"]} | ({"overlapTime": pause} if pause else {}) | {
        "animations": directions(line)} | ({"triggers": [
            {"triggerType": "ScriptTarget", "target": target, "animationID": command} for target, command in commands]} if commands else {}) | {
        "texts": {language: line[language] for language in LANGUAGES}}


def section(name, lines, hall=None):
    return {"id": name, "parts": [part(line, hall if i == 0 else None) for i, line in enumerate(lines)]}


def answer(question, written, feedback):
    name = f"{question['id']}-{written['id']}" if written.get("reply") else ""
    fields = {"scriptSectionID": name, "score": written.get("score", int(written.get("best", False))),
              "category": written.get("kind", ""), "feedbackUIOptions": written.get("feedback", feedback),
              "nextQuestion": written.get("jump") or written.get("next") or ""}
    return {key: value for key, value in fields.items() if value != ""}


def in_language(texts, language):
    """The texts of one language out of whatever holds them."""
    if not isinstance(texts, dict):
        return None
    if language in texts:
        return texts[language]
    own = {name: in_language(inner, language) for name, inner in texts.items()}
    return {name: text for name, text in own.items() if text}


def advice(text):
    """The answer that advice begins with stands in its title already."""
    text = re.sub(r"^[“„«][^”“»]*[”“»]\s*:\s+", "", text)
    return text[0].upper() + text[1:]


def title(texts):
    """The answer that advice begins with, in each language."""
    found = {language: re.match(r"[“„«][^”“»]*[”“»]", text) for language, text in texts.items()}
    return {language: match[0] for language, match in found.items() if match}


def texts_of(question):
    texts = {"prompt": question.get("asks")}
    for number, written in enumerate(question["answers"], 1):
        texts |= {f"option{number}": written["text"], f"feedbackTitle{number}": written.get("title") or title(written.get("advice", {})),
                  f"feedback{number}": {language: advice(text) for language, text in written.get("advice", {}).items()}}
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


def sections_of(written):
    scenes = written.get("sections", []) + [ending for ending in written.get("endings", []) if "parts" in ending]
    sections = [section(scene["id"], scene["parts"], scene.get("audience")) for scene in scenes]
    for question in written.get("questions", []):
        if question.get("opening"):
            sections.append(section(question["id"], question["opening"], question.get("audience")))
        sections += [section(f"{question['id']}-{a['id']}", a["reply"]) for a in question["answers"] if a.get("reply")]
    for question in written.get("ownQuestions", []):
        sections += [section(f"{question['id']}-ask", question["opening"]), section(f"{question['id']}-thanks", question["thanks"])]
    return settle(sections)


def settle(sections):
    """Stances last until the next one: whoever has one in a line needs one in each."""
    lines = [(one.get("subject", part["character"]), one) for scene in sections for part in scene["parts"] for one in part["animations"]]
    changing = {person for person, direction in lines if "stance" in direction}
    for person, direction in lines:
        if person in changing:
            direction.setdefault("stance", "Neutral")
    return sections


def conversation_of(written):
    settings = written.get("conversation", {})
    repeats = settings.get("repeatUntilCorrectAnswer", written.get("repeatUntilBest", True))
    return {"type": "Conversation", "id": CONVERSATION, "script": "script.json", "repeatUntilCorrectAnswer": repeats, "userDialog": [
        {"id": question["id"], "beforePlay": question["id"] if question.get("opening") else question.get("before", ""),
         "answers": [answer(question, a, settings.get("feedback", "None")) for a in question["answers"]]}
        for question in written["questions"]]}


def observation_texts(written):
    """What there is to notice, the rules of each round, and the advice after them."""
    texts = {name: written[name] for name in ("observationUI", "results")}
    for one in written["behaviours"]:
        texts |= {one["key"]: one["title"], f"{one['key']}/header": one["header"], f"{one['key']}/description": one["description"]}
    endings = {ending["id"]: {"title": ending["title"], "text": ending["advice"]} for ending in written["endings"]}
    rules = {name: rule | {"prompt": {"desktop": rule["prompt"], "vr": rule["prompt"]}} for name, rule in written["rules"].items()}
    return {written["id"]: texts, "rules": rules, "endings": endings}


def own_question_texts(written):
    """A choice of questions that the learner answers in their own words, and what is asked of them then."""
    questions, recording = written["ownQuestions"], written["recording"]
    lines = [written["texts"]["chapters"]["minute"]] + recording["reminders"]
    return {"choose": written["texts"]["choose"] | {question["id"]: question["label"] for question in questions},
            recording["id"]: {question["id"]: question["asks"] for question in questions} | {
                "reminderPanel": {"text": {language: "\n".join(line[language] for line in lines) for language in LANGUAGES}}}}


def reading_texts(written):
    readings = written["readings"]
    return {"sentence": readings["sentence"],
            "reading": {name: reading["instruction"] for name, reading in readings.items() if "instruction" in reading}}


def analysis_texts(written):
    """The cards of what is measured: each grade has a text, and some have a title."""
    analysis, cards, lists = written["analysis"], {}, {}
    for card in analysis["cards"]:
        texts = cards[card["id"]] = {"button": card["title"]} | {
            name: card[name] for name in ("title", "subtitle", "statistics", "generic") if name in card}
        for number, grade in enumerate(card["grades"]):
            texts |= {f"grade{number}": grade["text"]} | ({f"gradeTitle{number}": grade["title"]} if "title" in grade else {})
        if "list" in card:
            lists[card["id"]] = card["list"]
        for bucket in card.get("buckets", []):
            lists |= {bucket["id"]: bucket["list"], f"{bucket['id']}/title": bucket["title"]}
    times = {name: analysis[name] for name in ("minutes", "seconds")}
    return {analysis["id"]: {"analysisMain": analysis["analysisMain"], "analysis": times | cards} | lists}


def summary_of(written):
    """A list is one text, with a line for each of its entries."""
    return {f"summary{name}": {language: "\n".join(text[language] for text in (texts if isinstance(texts, list) else [texts]))
                               for language in LANGUAGES}
            for name, texts in zip(("Header", "Message", "DoList", "DontList"), written["summary"].values())}


def terms_of(written):
    texts = dict(written.get("texts", {}))
    if written.get("behaviours"):
        texts |= observation_texts(written)
    if choices := written.get("again", {}).get("choices"):
        buttons = {choice["id"]: choice.get("text", choice) for choice in choices}
        texts["again"] = {"title": written["again"]["asks"]} | buttons
        if "quiet" in written["again"]:
            texts["quiet"] = written["again"]["quiet"] | buttons
    if written.get("ownQuestions"):
        texts |= own_question_texts(written)
    if "tutorial" in written:
        texts["tutorial"] = written["tutorial"]
    if "readings" in written:
        texts |= reading_texts(written)
    if "analysis" in written:
        texts |= analysis_texts(written)
    if "summary" in written:
        texts |= summary_of(written)
    if "chapters" in texts:
        texts["courseMenu"] = texts.pop("chapters")
    if written.get("questions"):
        review = {REVIEW[name]: text for name, text in written.get("review", {}).items() if name in REVIEW}
        texts[CONVERSATION] = {question["id"]: texts_of(question) for question in written["questions"]} | {"results": review}
    return texts


def replace_sections(script, sections, wanted):
    """Each in its place; those that are new come last."""
    named = {one["id"]: one for one in sections if one["id"] in wanted}
    if unknown := set(wanted) - set(named):
        sys.exit(f"There is no section {', '.join(sorted(unknown))}. There are {', '.join(one['id'] for one in sections)}.")
    kept = [named.pop(one["id"], one) for one in json.loads(script.read_text("utf-8"))["sections"]]
    update(script, {"sections": kept + list(named.values())})


def take_over(written, wanted):
    unit = UNITS / written["id"]
    script, sections = unit / "script.json", sections_of(written)
    if wanted:
        return replace_sections(script, sections, wanted)
    update(unit / "unit.json", {"texts": {"name": written["title"], "description": written["description"]}})
    update(script, {"type": "Script", "speech": "speech/captions.json", "sections": sections})
    if written.get("questions"):
        update(unit / "conversation.json", conversation_of(written))
    for language in LANGUAGES:
        update(unit / "terms" / f"{language}.json", in_language(terms_of(written), language))


if __name__ == "__main__":
    take_over(json.loads(Path(sys.argv[1]).read_text("utf-8")), sys.argv[2:])
