#!/usr/bin/env python3
"""Fails where an include runs against the order of the floors.

A file includes from its own floor and from the floors above it in FLOORS, never from those below.
It also fails where a floor after engine/ includes a library that the engine layer hides.
"""
import pathlib
import re
import sys

FLOORS = ("engine core data client script platform net resource render media ui object scene element "
          "cutscene bridge startup bindings tools").split()
HIDDEN = re.compile(r"^(SDL|GLES|GL/|EGL|AL/|ft2build|freetype|libav|libsw|curl/|stb)")
INCLUDE = re.compile(r'^\s*#\s*include\s*[<"]([^">]+)[">]', re.M)


def main(root):
    wrong = []
    source = root / "src"
    for path in sorted(source.rglob("*")):
        if path.suffix not in (".h", ".cpp", ".inl"):
            continue
        floor = path.relative_to(source).parts[0]
        if floor not in FLOORS:
            wrong.append(f"{path}: there is no floor {floor}")
            continue
        for name in INCLUDE.findall(path.read_text(encoding="utf-8")):
            first = name.split("/")[0]
            if first in FLOORS and (source / name).exists() and FLOORS.index(first) > FLOORS.index(floor):
                wrong.append(f"{path}: {floor} comes before {first}, so it can't include {name}")
            if floor != "engine" and HIDDEN.match(name):
                wrong.append(f"{path}: only engine/ includes {name}")
    print("\n".join(wrong) or "all includes run the right way")
    return bool(wrong)


sys.exit(main(pathlib.Path(sys.argv[1] if len(sys.argv) > 1 else ".").resolve()))
