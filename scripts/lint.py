"""Runs clang-tidy for ./test --lint: lint.py BUILD_FOLDER [PATH...]

clang-tidy spends most of its time on the library and engine headers, once for each translation unit. So many sources
are joined into one unit, and a source is skipped while it and its headers are as they were at its last clean run.
"""

import bisect
import functools
import hashlib
import json
import math
import os
import re
import shlex
import subprocess
import sys
import tempfile
from concurrent.futures import ThreadPoolExecutor
from dataclasses import dataclass
from pathlib import Path

ROOT = Path(__file__).resolve().parent.parent
CONFIG = ROOT / ".clang-tidy"
ENGINE_HEADER = ROOT / "src/engine/Engine.h"
INCLUDE_FOLDERS = [ROOT / "src", ROOT / "tests", ROOT / "benchmarks"]
SOURCES_PER_UNIT = 64
JOBS = int(os.environ.get("LINT_JOBS", len(os.sched_getaffinity(0))))

# Both have a Key, a Ref and an AnyOf, so sources that use all of one clash with those that use all of the other.
WHOLE_NAMESPACE = re.compile(r"^using namespace (engine|testing);", re.M)
INCLUDE = re.compile(r'^#include "(.+?)"', re.M)
PREAMBLE = re.compile(r"(?:(?:#include.*|#define.*[^\\\n]|//.*)?\n)*")
DIAGNOSTIC_START = re.compile(r"^(?=\S.*?:\d+:\d+: (?:warning|error|fatal error): )", re.M)
GUTTER = re.compile(r"^ +\d* \|", re.M)  # its line numbers are those of the joined file
PLACE = re.compile(r"^(\S.*?):\d+:\d+: ", re.M)


@functools.cache
def text_of(path):
    return path.read_text(encoding="utf-8")


@functools.cache
def includes_of(path):
    candidates = (folder / name for name in INCLUDE.findall(text_of(path)) for folder in [path.parent, *INCLUDE_FOLDERS])
    return [candidate.resolve() for candidate in candidates if candidate.is_file()]


@dataclass(frozen=True)
class Source:
    path: Path
    flags: tuple

    @functools.cached_property
    def inputs(self):
        """The source and every header of ours that it reads."""
        found, waiting = set(), [self.path, ENGINE_HEADER]
        while waiting:
            path = waiting.pop()
            if path not in found:
                found.add(path)
                waiting += includes_of(path)
        return found

    @functools.cached_property
    def fingerprint(self):
        texts = map(text_of, [CONFIG, Path(__file__), *sorted(self.inputs)])
        return hashlib.sha256("\0".join([*self.flags, *texts]).encode()).hexdigest()


class Unit:
    """Sources pasted into one file. They are not included, as some checks look only at the main file."""

    def __init__(self, sources, folder):
        self.sources = sources
        self.path = Path(folder) / "unit.cpp"
        self._starts, self._origins = [], []
        preambles, bodies = [], []
        for source in sources:
            text = text_of(source.path)
            preamble = PREAMBLE.match(text).group()
            preambles.append((source, 1, preamble))
            bodies.append((source, 1 + preamble.count("\n"), text[len(preamble):] + "\n"))
        # The includes come first, so that no header sees another source's using-directives.
        line = 1
        with self.path.open("w", encoding="utf-8") as file:
            for source, first_line, text in preambles + bodies:
                self._starts.append(line)
                self._origins.append((source.path, first_line - line))
                line += text.count("\n")
                file.write(text)

    def diagnose(self, *command):
        """Runs a tool and returns its diagnostics, each with its notes, located in the real files."""
        neighbours = sorted({f"-iquote{source.path.parent}" for source in self.sources})
        result = subprocess.run([*command, *self.sources[0].flags, *neighbours], text=True, errors="replace",
                                stdout=subprocess.PIPE, stderr=subprocess.STDOUT)
        output = re.sub(rf"{re.escape(str(self.path))}:(\d+)", self._real_place, result.stdout)
        diagnostics = DIAGNOSTIC_START.split(GUTTER.sub("  |", output))[1:]
        if result.returncode and not diagnostics:
            return [f"{command[0]} failed with {result.returncode} [clang-diagnostic-error]\n{output}"]
        return diagnostics

    def _real_place(self, match):
        line = int(match[1])
        path, offset = self._origins[bisect.bisect_right(self._starts, line) - 1]
        return f"{path}:{line + offset}"


def lint_flags(command):
    """The flags of a compile command that decide what the code means, with the precompiled header read as text."""
    words, flags = shlex.split(command), []
    for word, following in zip(words, words[1:]):
        if word == "-isystem":
            flags += [word, following]
        elif word.startswith(("-D", "-I", "-isystem", "-std=")):
            flags.append(word)
    if f"-I{ROOT}/tests/." in flags:
        flags += ["-include", "gmock/gmock.h"]
    return (*flags, "-include", str(ENGINE_HEADER), "-w", "-ferror-limit=0", "-ftemplate-backtrace-limit=0")


def read_sources(build, paths):
    sources = {}
    for entry in json.loads(text_of(build / "compile_commands.json")):
        path = Path(entry["file"]).resolve()
        if not path.is_relative_to(build) and any(path.is_relative_to(wanted) for wanted in paths):
            sources.setdefault(path, Source(path, lint_flags(entry["command"])))
    return [sources[path] for path in sorted(sources)]


def batches_of(sources):
    """Neighbours are linted together, as they share headers. A few sources are dealt out to all jobs instead, since
    neighbours that clashed would only meet again."""
    size = min(SOURCES_PER_UNIT, math.ceil(len(sources) / JOBS))
    groups = {}
    for source in sources:
        namespaces = frozenset(WHOLE_NAMESPACE.findall(text_of(source.path)))
        groups.setdefault((source.flags, namespaces), []).append(source)
    batches = []
    for alike in groups.values():
        count = math.ceil(len(alike) / size)
        if size < SOURCES_PER_UNIT:
            batches += [alike[start::count] for start in range(count)]
        else:
            batches += [alike[start * size:(start + 1) * size] for start in range(count)]
    return sorted(batches, key=len, reverse=True)


def places_of(diagnostic):
    return [Path(path).resolve() for path in PLACE.findall(diagnostic)]


def blamed_for(errors, sources):
    """The sources in which compile errors arise."""
    paths = {source.path for source in sources}
    blamed = {next((path for path in places_of(error) if path in paths), None) for error in errors}
    return [source for source in sources if source.path in blamed]


class Linter:
    def __init__(self, build):
        self.findings = set()
        self._stamps = build / "lint"
        self._stamps.mkdir(exist_ok=True)

    def is_clean(self, source):
        return (self._stamps / source.fingerprint).exists()

    def lint(self, sources):
        """Lints sources together. Returns those whose names clash with the others', which need another unit."""
        clashing = []
        if len(sources) > 1:
            clashing = blamed_for(self._compile(sources), sources[1:])
            sources = [source for source in sources if source not in clashing]
        findings = self._tidy(sources)
        if len(sources) > 1 and any("[clang-diagnostic-error]" in finding for finding in findings):
            half = len(sources) // 2
            return clashing + self.lint(sources[:half]) + self.lint(sources[half:])
        self._record(sources, findings)
        return clashing

    def _compile(self, sources):
        with tempfile.TemporaryDirectory() as folder:
            unit = Unit(sources, folder)
            return unit.diagnose("clang++-19", "-fsyntax-only", unit.path)

    def _tidy(self, sources):
        with tempfile.TemporaryDirectory() as folder:
            unit = Unit(sources, folder)
            return unit.diagnose("clang-tidy-19", "--quiet", f"--config-file={CONFIG}", unit.path, "--")

    def _record(self, sources, findings):
        """Prints the new findings, and stamps the sources that none of them concerns."""
        clean = sources
        for finding in findings:
            places = places_of(finding)[:1]
            concerned = [source for source in sources if source.inputs.intersection(places)] or sources
            clean = [source for source in clean if source not in concerned]
            headline = finding.splitlines()[0]
            if headline not in self.findings:
                self.findings.add(headline)
                print(finding.replace(f"{ROOT}/", ""), end="", flush=True)
        for source in clean:
            (self._stamps / source.fingerprint).touch()


def main(build, *paths):
    build = Path(build).resolve()
    sources = read_sources(build, [Path(path).resolve() for path in paths] or [ROOT])
    if not sources:
        sys.exit(f"There is no source file in {' '.join(paths)}.")
    linter = Linter(build)
    waiting = [source for source in sources if not linter.is_clean(source)]
    with ThreadPoolExecutor(JOBS) as pool:
        while waiting:
            print(f"Linting {len(waiting)} of {len(sources)} sources.", file=sys.stderr)
            waiting = [source for clashing in pool.map(linter.lint, batches_of(waiting)) for source in clashing]
    if linter.findings:
        sys.exit(f"The lint FAILED. Findings: {len(linter.findings)}.")
    print("The lint is clean.")


if __name__ == "__main__":
    main(*sys.argv[1:])
