#!/usr/bin/python3
"""Makes the sound of a hall that is not quiet yet: tools/speech/murmur.py OUT.ogg  (needs ffmpeg and python3-numpy)

Thirty people talk at once, in lines of our units. It is a loop: whoever talks at its end goes on at its beginning."""
import subprocess, sys
from pathlib import Path

import numpy as np

RATE, SECONDS, PEOPLE = 24000, 14, 30
LINES = sorted(Path(__file__).resolve().parents[2].glob("content/units/*/speech/*/*.ogg"))


def run(*command, data=None):
    return subprocess.run(["ffmpeg", "-v", "error", "-y", *map(str, command)], input=data, capture_output=True, check=True).stdout


def hear(line):
    return np.frombuffer(run("-i", line, "-f", "f32le", "-ac", 1, "-ar", RATE, "-"), np.float32)


def murmur():
    chance = np.random.default_rng(4)
    hall = np.zeros(RATE * SECONDS)
    for person in range(PEOPLE):
        near, at = chance.uniform(0.3, 1), chance.integers(len(hall))
        for _ in range(5):
            line = hear(LINES[chance.integers(len(LINES))])
            np.add.at(hall, (at + np.arange(len(line))) % len(hall), near * line)
            at += len(line) + chance.integers(RATE // 4, RATE)
    # From afar, walls take the heights.
    pitch = np.fft.rfftfreq(len(hall), 1 / RATE)
    hall = np.fft.irfft(np.fft.rfft(hall) / (1 + (pitch / 1500) ** 2) * (pitch > 90), len(hall))
    return (hall / np.abs(hall).max() * 0.5).astype(np.float32)


if __name__ == "__main__":
    run("-f", "f32le", "-ac", 1, "-ar", RATE, "-i", "-", "-c:a", "libvorbis", "-q:a", 2, "-bitexact", sys.argv[1], data=murmur().tobytes())
