#!/usr/bin/env bash
# Runs scripts/common.sh with stand-ins for the programs that would change this machine.
set -euo pipefail
cd "$(dirname "$0")/.."
bin=$(mktemp -d)
trap 'rm -rf "$bin"' EXIT

# stand_in NAME   The program's body comes from the standard input.
stand_in() { { echo '#!/bin/bash'; cat; } >"$bin/$1"; chmod +x "$bin/$1"; }
stand_in dpkg-query <<'END'
for name; do
    case $name in -*) continue ;; esac
    asked=1
    grep "ii $name\$" "$(dirname "$0")/installed" || { echo "dpkg-query: kein Paket gefunden" >&2; failed=1; }
done
[ "${asked-}" ] || cat "$(dirname "$0")/installed"
exit "${failed-0}"
END
stand_in apt-get <<<'echo "$*" >>"$(dirname "$0")/calls"'
stand_in id <<<'echo 0'

# install MISSING...   Runs install_packages on a machine that lacks these, and prints what apt-get was asked for.
install() {
    : >"$bin/calls"
    for package in $(grep -v '^#' scripts/packages.txt); do
        case " $* " in *" $package "*) echo "rc $package" ;; *) echo "ii $package" ;; esac
    done >"$bin/installed"
    PATH=$bin:$PATH bash -c 'set -euo pipefail; . scripts/common.sh; install_packages' >/dev/null || return
    cat "$bin/calls"
}
expect() { [ "$1" = "$2" ] || { printf 'expected: %s\nbut was:  %s\n' "$2" "$1"; exit 1; }; }

expect "$(install)" ""
expect "$(install ccache lld)" "update -qq
install -y -qq --no-install-recommends ccache lld"
stand_in apt-get <<<'exit 1'
if message=$(install lld 2>&1); then
    echo "a failed installation counts as done"
    exit 1
fi
expect "$message" "These packages can't be had: lld "

stand_in cmake </dev/null
unset CCACHE_DIR XDG_CACHE_HOME
expect "$(common=$PWD/scripts/common.sh && cd "$bin" && HOME=/proc PATH=$bin:$PATH \
    bash -c '. "$0"; set_up x; ccache -k cache_dir' "$common")" "$bin/build/ccache"
