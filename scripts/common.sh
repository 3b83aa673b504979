# Sourced by ./play and ./test: installing and building, with a line for each step.

say() { printf '%s\n' "$*"; }
fail() { printf '%s\n' "$*" >&2; exit 1; }

install_packages() {
    local missing
    missing=$(grep -v '^#' scripts/packages.txt | xargs dpkg-query -W -f='${db:Status-Abbrev}${Package}\n' 2>&1 |
        sed -n -e 's/^dpkg-query: no packages found matching //p' -e '/^ii/!s/^.. //p' | sort -u)
    [ -n "$missing" ] || return 0
    say "Installing what is missing:" $missing
    command -v apt-get >/dev/null || fail "This needs Debian 12 or a system with its packages."
    local as_root=()
    if [ "$(id -u)" != 0 ]; then
        command -v sudo >/dev/null || fail "Run this once as root, or install: $missing"
        as_root=(sudo)
    fi
    "${as_root[@]}" apt-get update -qq || say "The package lists could not be refreshed; trying with the old ones."
    "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends $missing >/dev/null ||
        fail "These packages can't be had: $missing"
}

# build PRESET [TARGET...]
build() {
    local preset=$1
    shift
    export CCACHE_BASEDIR=$PWD CCACHE_NOHASHDIR=1
    say "Building ($preset)..."
    mkdir -p build
    cmake --preset "$preset" >"build/$preset.log" 2>&1 || { cat "build/$preset.log" >&2; fail "The build can't be set up."; }
    cmake --build "build/$preset" --target "${@:-all}" >"build/$preset.log" 2>&1 ||
        { grep -E -A12 'error|FAILED|undefined' "build/$preset.log" | head -n 80 >&2; fail "The build failed: see build/$preset.log"; }
}
