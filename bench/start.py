#!/usr/bin/env python3
"""How long the client takes from the start of its process to the scripts' first call, step by step.

    bench/start.py [PROGRAM] [RUNS]

PROGRAM is build/release/app/client unless given. Each run starts the sample game twice, off-screen and in a
folder of its own: as it was just installed, when it also has to update itself, and once more. A line is the
moment at which something begins, in milliseconds since the process did: the median of all runs, as the client's
log tells it.
"""
import os
import re
import statistics
import subprocess
import sys
import tempfile
import time

STEP = re.compile(r"^(.*?) *—— Step \d+ Start ")
FIRST_CALL = "Lua引擎初始化耗时1 "
END = "InitCommandQueue All Complete"


def follow(client, log):
    """The lines of a log that grows, each as soon as it stands there, until the client ends."""
    while not os.path.exists(log) and client.poll() is None:
        time.sleep(0.001)
    with open(log, encoding="utf-8", errors="replace") as lines:
        line = ""
        while client.poll() is None:
            line += lines.readline()
            if line.endswith("\n"):
                yield line
                line = ""
            else:
                time.sleep(0.001)


def start(program, folder):
    """Moments by what begins, in their order."""
    log = folder + "/log.txt"
    os.remove(log)
    begin = time.monotonic()
    client = subprocess.Popen([program, "--headless", "--seconds", "60", "--folder", folder],
                              stdout=subprocess.DEVNULL, stderr=subprocess.DEVNULL)
    moments = {}
    try:
        for line in follow(client, log):
            now = (time.monotonic() - begin) * 1000
            if "Game.Awake" in line:
                moments["the root node"] = now
            if step := STEP.match(line):
                moments[step[1]] = now
            if FIRST_CALL in line:
                moments.setdefault("THE SCRIPTS' FIRST CALL", now)
            if END in line:
                return moments
    finally:
        client.kill()
        client.wait()
    sys.exit("The client didn't come up: " + " ".join(client.args))


def main():
    program = sys.argv[1] if len(sys.argv) > 1 else "build/release/app/client"
    runs = int(sys.argv[2]) if len(sys.argv) > 2 else 5
    installed, later = [], []
    for _ in range(runs):
        with tempfile.TemporaryDirectory() as folder:
            # The packs of the sample game are made at its very first start, which players never see.
            subprocess.run([program, "--headless", "--seconds", "0", "--folder", folder], check=True,
                           stdout=subprocess.DEVNULL, stderr=subprocess.DEVNULL)
            subprocess.run(["rm", "-rf", folder + "/player"], check=True)
            installed.append(start(program, folder))
            later.append(start(program, folder))
    print(f"{'':26}{'installed':>10}{'later':>10}")
    for name in installed[0]:
        columns = (statistics.median(run[name] for run in kind) for kind in (installed, later))
        print(f"{name:26}" + "".join(f"{moment:10.0f}" for moment in columns))


main()
