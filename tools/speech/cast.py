"""Speaks as one of our people, whose voices stand in content/voices."""
import json, re, subprocess, tempfile
from pathlib import Path

VOICES = Path(__file__).resolve().parents[2] / "content" / "voices"
CAST = json.loads((VOICES / "cast.json").read_text("utf-8"))


def run(*command, text=None):
    done = subprocess.run([str(c) for c in command], input=text, capture_output=True, encoding="utf-8")
    if done.returncode:
        raise RuntimeError(f"{command[0]}: {done.stderr.strip()[-500:]}")
    return done.stderr


def synthesise(voice, text, wav):
    text = voice["markup"].replace("TEXT", text)
    if voice["engine"] == "rhvoice":
        run("RHVoice-test", "-p", voice["voice"], "-o", wav, text=text)
    elif voice["engine"] == "flite":
        run("flite", "-voice", voice["voice"], "-t", text, "-o", wav)
    else:
        run("pico2wave", "-l", voice["voice"], "-w", wav, text)


def speak(person, language, mood, text, out, comment="", rate=24000, quality=1):
    """Writes an Ogg file, usually of about 5 KB a second."""
    voice, mood = CAST["people"][person][language], CAST["moods"][mood]
    for sign, words in CAST["signs"][language].items():
        text = text.replace(sign, words)
    with tempfile.TemporaryDirectory() as folder:
        plain, shaped = Path(folder, "plain.wav"), Path(folder, "shaped.wav")
        synthesise(voice, text, plain)
        run("praat", "--run", VOICES / "voice.praat", plain, shaped, voice["pitch"] * mood["pitch"], voice["formants"],
            voice["range"] * mood["range"], voice["pace"] * mood["pace"], voice["breath"] + mood["breath"])

        gains = [gain + more for gain, more in zip(voice["filter"], mood["filter"])]
        tone = "firequalizer=gain_entry='" + ";".join(f"entry({f},{g})" for f, g in zip(CAST["bands"], gains)) + "'"
        # Heard three times over, or the shortest lines would be too short to measure.
        report = run("ffmpeg", "-stream_loop", 2, "-i", shaped, "-af", f"{tone},ebur128", "-f", "null", "-")
        gain = CAST["loudness"] + mood["loudness"] - float(re.findall(r"I: +(\S+) LUFS", report)[-1])
        run("ffmpeg", "-y", "-i", shaped, "-af", f"{tone},volume={gain:.2f}dB", "-ar", rate, "-c:a", "libvorbis",
            "-q:a", quality, "-bitexact", "-map_metadata", -1, "-metadata", f"comment={comment}", out)


def listen(clip):
    """How long it is, and the moments at which somebody goes on after a breath."""
    report = run("ffmpeg", "-i", clip, "-af", "silencedetect=noise=-42dB:d=0.15", "-f", "null", "-")
    hours, minutes, seconds = re.findall(r"time=(\d+):(\d+):([\d.]+)", report)[-1]
    breaths = [float(end) for end in re.findall(r"silence_end: (\S+)", report)]
    return int(hours) * 3600 + int(minutes) * 60 + float(seconds), breaths
