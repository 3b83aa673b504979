#!/usr/bin/env python3
"""Fails where an include runs against the order of the floors, or where folders include one another in a circle.

A file includes from its own floor and from the floors above it in FLOORS, never from those below.
It also fails where a floor after engine/ includes a library that the engine layer hides, where the USES of a folder's
CMakeLists.txt are not the folders that it includes from, and where nobody calls what makes a folder's classes known.
"""
import pathlib
import re
import sys

FLOORS = ("engine core data client script platform net resource render media ui object scene element "
          "cutscene bridge startup tools bindings").split()
HIDDEN = re.compile(r"^(SDL|GLES|GL/|EGL|AL/|ft2build|freetype|libav|libsw|curl/|png|jpeglib)")
REGISTER = re.compile(r"^void (Register\w+)\(\);", re.M)
CALL = re.compile(r"^ +(?:(\w+)::)?(Register\w+)\(\);", re.M)
INCLUDE = re.compile(r'^\s*#\s*include\s*[<"]([^">]+)[">]', re.M)


def find_circle(includes):
    """Gives the includes along one circle. They come as {folder: {used folder: "which include it is"}}."""
    while ends := [folder for folder, used in includes.items() if not used.keys() & includes.keys()]:
        for folder in ends:
            del includes[folder]
    way = list(includes)[:1]  # each folder that is left leads to another one
    while way and way[-1] not in way[:-1]:
        way.append(next(used for used in includes[way[-1]] if used in includes))
    way = way[way.index(way[-1]):] if way else []
    return [includes[folder][used] for folder, used in zip(way, way[1:])]


def find_unknown(source):
    """Tells of each folder whose Types.h declares a function that nobody calls."""
    calls = set()  # (floor, function)
    for path in source.rglob("*.cpp"):
        own = path.relative_to(source).parts[0]
        calls |= {(floor or own, name) for floor, name in CALL.findall(path.read_text(encoding="utf-8"))}
    for header in sorted(source.glob("*/*/Types.h")):
        for name in REGISTER.findall(header.read_text(encoding="utf-8")):
            if (header.relative_to(source).parts[0], name) not in calls:
                yield f"{header}: nobody calls {name}, so the classes of its folder stay unknown"


def main(root):
    wrong = []
    source = root / "src"
    uses = {}  # of each folder: the folders that it includes from
    steps = {}  # the same for find_circle
    for path in sorted(source.rglob("*")):
        if path.suffix not in (".h", ".cpp", ".inl"):
            continue
        folder = path.parent.relative_to(source).as_posix()
        floor = folder.split("/")[0]
        if floor not in FLOORS:
            wrong.append(f"{path}: there is no floor {floor}")
            continue
        uses.setdefault(folder, set())
        for name in INCLUDE.findall(path.read_text(encoding="utf-8")):
            if floor != "engine" and HIDDEN.match(name):
                wrong.append(f"{path}: only engine/ includes {name}")
            used = name.rpartition("/")[0]
            first = name.split("/")[0]
            if first not in FLOORS or used == folder or not (source / name).exists():
                continue
            if FLOORS.index(first) > FLOORS.index(floor):
                wrong.append(f"{path}: {floor} comes before {first}, so it can't include {name}")
            uses[folder].add(used)
            steps.setdefault(folder, {}).setdefault(used, f"{path} includes {name}")
    if circle := find_circle(steps):
        wrong.append("These includes close a circle between folders:\n  " + "\n  ".join(circle))
    for folder, used in uses.items():
        path = source / folder / "CMakeLists.txt"
        named = re.search(r"\(USES\s([^A-Z)]*)", path.read_text(encoding="utf-8"))
        named = set(named[1].split()) if named else set()
        wrong += [f"{path}: USES lacks {name}" for name in sorted(used - named)]
        wrong += [f"{path}: USES has {name}, from which nothing is included" for name in sorted(named - used)]
    wrong += find_unknown(source)
    print("\n".join(wrong) or "all includes run the right way")
    return bool(wrong)


sys.exit(main(pathlib.Path(sys.argv[1] if len(sys.argv) > 1 else ".").resolve()))
