#!/usr/bin/env python3
"""Builds benchmarks, runs them, and prints what each work costs beside its yardstick.

    bench/run.py            all of them; takes some minutes
    bench/run.py Lists      those whose program or work has this in its name
    bench/run.py Scale      a program without a yardstick, such as this one, prints its times alone

A yardstick is measured in the same run, since machines differ: the runs of a pair are interleaved at random, and the
ratio is that of the medians. Call it on a quiet machine.
"""
import json
import os
import pathlib
import re
import statistics
import subprocess
import sys

PROJECT = pathlib.Path(__file__).resolve().parent.parent
PROGRAMS = PROJECT / "build" / "bench"

# Program, work, yardstick and the highest ratio that we accept; then, where that is out of reach, the reason.
PAIRS = [
    ("Scene", "FrameWithMovingNodes", "PlainLoop", 3, "two objects and a virtual call for each"),
    ("Stream", "ReadThroughStream/200000", "ReadThroughPointer/200000", 2),
    ("Tables", "LoadTable", "InflateOnly", 2),
    ("RealTable", "ListOfResources/100000", "InflateByZlib/100000", 2),
    ("Packs", "Ours/real_time", "Unzip/real_time", 1.2),
    ("Packs", "Ours/real_time", "Lz4AndTar/real_time", 1.2),
    ("Binder", "CallFromScript/Bound", "CallFromScript/ByHand", 1.3),
    ("BoundCalls", "Run/Getter_Bound", "Run/Getter_ByHand", 1.25),
    ("BoundCalls", "Run/MethodThreeFloats_Bound", "Run/MethodThreeFloats_ByHand", 1.1),
    ("Protobuf", "Run/EncodePb", "Run/EncodeJson", 2),
    ("Protobuf", "Run/DecodePb", "Run/DecodeJson", 1.2),
    ("ScriptedFigures", "MovedFromLua", "MovedFromCpp", 2),
    ("Interface", "PanelStepStanding", "ReadChangedFlags", 3),
    ("Interface", "PanelStepRecoloured", "FillPlainVertices", 2),
    ("Interface", "PanelStepMoved", "FillPlainVertices", 1.6),
    ("Interface", "ListScrolling", "ListStanding", 2),
    ("Labels", "LabelsWithNewTexts", "PlacedPlainTexts", 2),
    ("Labels", "ShrunkLabel/40", "ShrunkLabel/20", 3),
    ("Lists", "LongListSetData/100000", "LongListSetData/100", 1.5),
    ("Lists", "LongListScrolledFrame/100000", "LongListScrolledFrame/100", 1.5),
    ("Lists", "ListFrameGliding", "ListFrameAtRest", 1.3),
    ("Picking", "PickOne", "ReadTransforms", 1.3),
    ("Windows", "OpenWindow/Fortieth", "OpenWindow/First", 1.3),
    ("Windows", "OpenAndDestroyWindow", "CopyTree", 1.3),
    ("Windows", "IdleFrameOfWindows", "IdleFrameOfPanels", 1.02),
    ("Windows", "ReadFromLua/Found", "ReadFromLua/Known", 1.5),
    ("SceneObjects", "GetShader", "LookUp", 1.5),
    ("SceneObjects", "PickPoint", "LoopOverRectangles", 5, "each box asks where its node stands"),
    ("SceneObjects", "BuildOption", "CopyModel", 0.1, "a fifth of it compares names of bones"),
    ("ImageEffects", "BloomBlurAndGrey", "PlainCopies", 1.2, "they read more points than a copy does"),
    ("Trails", "MovingTrails", "WrittenMeshes", 1.5),
    ("Sounds", "PlayWithPlayer_BesideStudio", "PlayWithStudio", 1.3),
    ("Sounds", "MoveWithPlayer_BesideStudio", "MoveWithStudio", 1.2),
    ("Figures", "IdleFigures", "VirtualCalls", 2),
    ("Figures", "CachedFigures", "FreshCopies", 0.1, "half of it wakes their 50 nodes"),
    ("Figures", "CulledFigures", "AnimatedFigures", 0.05),
    ("Outfits", "CachedSuits", "FreshSuits", 0.1, "five pieces find 40 bones each"),
    ("Outfits", "MergeOnMainThread/0", "MergeInline/1", 0.25, "half of it copies lists into the mesh"),
    ("Floating", "PackedNumbers", "MovedSprites", 0.1),
    ("Floating", "DroppedThings", "MovedMeshes", 0.05),
    ("Paths", "FindWays/City", "FindByTextbook/City", 0.33),
    ("Paths", "FindWays/Maze", "FindByTextbook/Maze", 0.33),
    ("Paths", "FindWays/Rooms", "FindByTextbook/Rooms", 0.33),
    ("Paths", "FindWays/Obstacles", "FindByTextbook/Obstacles", 0.33),
    ("Paths", "FindWays/Maze", "FloodFill/Maze", 1.5),
    ("Paths", "RefuseWays/Rooms", "FindByTextbook/Rooms", 0.01),
    ("Paths", "CloseAndOpenAGate/Rooms", "FindByTextbook/Rooms", 0.01),
    ("CutScenes", "FrameOfRoles", "PlainPlaces", 1.5),
    ("CutScenes", "ReadKeys", "ReadValues", 2),
    ("Elements", "ReadElements", "ReadElementValues", 3),
    ("Elements", "PlayAndDeleteElement", "MakeAndReleaseEffect", 1.3, "a combine and its track are made for it"),
    ("Elements", "FlyAfterShips", "PlaceSparksAtShips", 1.5),
    ("Maps", "ReadMap", "ReadPlainValues", 1.5, "each thing gets a record"),
    ("FlatMaps", "ScrollOverThings", "LoopOverThings", 0.2),
    ("Things", "WalkAmongThings", "TestBoxes", 3),
    ("Things", "DrawMergedStones", "DrawStones", 0.1),
    ("Weather", "LetItRain", "LetParticlesFall", 1.1),
]


def build(programs):
    environment = dict(os.environ, CCACHE_BASEDIR=str(PROJECT), CCACHE_NOHASHDIR="1")
    targets = ["bench_" + program for program in programs]
    for command in (["cmake", "--preset", "bench"], ["cmake", "--build", "build/bench", "--target", *targets]):
        result = subprocess.run(command, cwd=PROJECT, env=environment, capture_output=True, text=True)
        if result.returncode:
            sys.exit(result.stdout[-4000:] + result.stderr[-4000:])


def measure(program, names):
    """Each run's time by the name of its benchmark."""
    pattern = "^(" + "|".join(re.escape(name) for name in sorted(names)) + ")$"
    scratch = PROGRAMS / "scratch" / program
    scratch.mkdir(parents=True, exist_ok=True)
    result = subprocess.run([PROGRAMS / f"bench_{program}", "--benchmark_filter=" + pattern,
                             "--benchmark_repetitions=7", "--benchmark_enable_random_interleaving=true",
                             "--benchmark_min_time=0.1", "--benchmark_out=times.json"],
                            cwd=scratch, capture_output=True)
    times = {}
    for run in json.loads((scratch / "times.json").read_text())["benchmarks"] if result.returncode == 0 else []:
        if run["run_type"] == "iteration":
            kind = "real_time" if run["run_name"].endswith("/real_time") else "cpu_time"
            times.setdefault(run["run_name"], []).append(run[kind])
    return times


def main():
    wanted = sys.argv[1] if len(sys.argv) > 1 else ""
    pairs = [pair for pair in PAIRS if wanted in pair[0] or wanted in pair[1]]
    if (PROJECT / "bench" / f"{wanted}.cpp").exists() and wanted not in [pair[0] for pair in PAIRS]:
        print("Building the benchmark...", flush=True)
        build([wanted])
        sys.exit(subprocess.run([PROGRAMS / f"bench_{wanted}"]).returncode)
    if not pairs or wanted.startswith("-"):
        sys.exit(__doc__)
    print("Building the benchmarks...", flush=True)
    programs = list(dict.fromkeys(pair[0] for pair in pairs))
    build(programs)
    print(f"\n{'work':<46}{'beside':<34}{'ratio':>8}{'goal':>8}")
    for program in programs:
        own = [pair for pair in pairs if pair[0] == program]
        times = measure(program, {name for pair in own for name in pair[1:3]})
        for _, work, yardstick, goal, *reason in own:
            name = f"{program}: {work.removesuffix('/real_time')}"
            if work not in times or yardstick not in times:
                print(f"{name:<46}nothing was measured", flush=True)
                continue
            ratio = statistics.median(times[work]) / statistics.median(times[yardstick])
            late = "  " + ": ".join(["missed", *reason]) if ratio > goal else ""
            print(f"{name:<46}{yardstick.removesuffix('/real_time'):<34}{ratio:>8.2f}{goal:>8}{late}", flush=True)


main()
