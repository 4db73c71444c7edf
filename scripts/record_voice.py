#!/usr/bin/env python3
"""Speaks the announcer's lines into sound files, with the band and the click of a field radio.

    scripts/record_voice.py [NAME ...]    all of assets/resources/Sounds/Voice/lines.txt, or only the named lines

It needs the Debian packages festival, festvox-ru and sox. The files are committed, so the game needs none of them.
"""
import shutil
import subprocess
import sys
import tempfile
from pathlib import Path

FOLDER = Path(__file__).resolve().parent.parent / "assets/resources/Sounds/Voice"
RATE = "16000"
TRIM = "silence 1 0.01 0.5% reverse silence 1 0.01 0.5% reverse"
RADIO = (f"norm -9 {TRIM} tempo -s 1.08 highpass 250 lowpass 6000 equalizer 3000 1q 6 "
         f"compand 0.005,0.08 -60,-60,-30,-16,0,-8 overdrive 3 rate {RATE} norm -5 pad 0.04 0.04")
CLICK = "synth 0.03 square 1400 fade 0.001 0.03 0.025 vol 0.2"
SQUELCH = "synth 0.1 whitenoise vol 0.25 highpass 900 fade 0.002 0.1 0.07"


def read_lines():
    rows = (row.strip() for row in (FOLDER / "lines.txt").read_text(encoding="utf-8").splitlines())
    return dict(row.split(" ", 1) for row in rows if row and not row.startswith("#"))


def sox(*files, effects=""):
    # -R seeds the noise, so that an unchanged line gives an unchanged file.
    subprocess.run(["sox", "-R", "-V1", *map(str, files), *effects.split()], check=True)


def speak(lines, work):
    """Runs the synthesiser once for all lines: loading its voice takes longer than speaking."""
    commands = ["(voice_msu_ru_nsh_clunits)"]
    for name, words in lines.items():
        text = words.replace("\\", "").replace('"', "")
        commands.append(f'(utt.save.wave (utt.synth (Utterance Text "{text}")) "{name}.wav" \'riff)')
    (work / "speak.scm").write_text("\n".join(commands), encoding="utf-8")
    subprocess.run(["festival", "--batch", "speak.scm"], cwd=work, check=True)


def record(lines, work):
    click, voice, squelch = work / "click.au", work / "voice.au", work / "squelch.au"
    sox("-r", RATE, "-n", click, effects=CLICK)
    sox("-r", RATE, "-n", squelch, effects=SQUELCH)
    speak(lines, work)
    for name in lines:
        sox(work / f"{name}.wav", voice, effects=RADIO)
        sox(click, voice, squelch, "-e", "mu-law", FOLDER / f"{name}.wav")


def main(names):
    if not (shutil.which("festival") and shutil.which("sox")):
        sys.exit("First: sudo apt-get install festival festvox-ru sox")
    lines = read_lines()
    if unknown := set(names) - set(lines):
        sys.exit(f"lines.txt has no {', '.join(sorted(unknown))}")
    with tempfile.TemporaryDirectory() as work:
        record({name: lines[name] for name in names or lines}, Path(work))


if __name__ == "__main__":
    main(sys.argv[1:])
