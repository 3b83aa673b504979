# Sourced by ./play and ./test: installing and building, with a line for each step.

say() { printf '%s\n' "$*"; }
fail() { printf '%s\n' "$*" >&2; exit 1; }

# The lines at the head of the script that was started, whose folder is the current one.
usage() { sed -n '2,/^[^#]/s/^# \{0,1\}//p' "$(basename "$0")"; }

install_packages() {
    local missing
    missing=$(comm -23 <(grep -v '^#' scripts/packages.txt | sort) \
        <(dpkg-query -W -f='${db:Status-Abbrev}${Package}\n' | sed -n 's/^ii *//p' | sort -u) | tr '\n' ' ')
    [ -n "$missing" ] || return 0
    say "Installing what is missing: $missing"
    command -v apt-get >/dev/null || fail "This needs Debian 12 or 13, or a system with its packages."
    local as_root=()
    if [ "$(id -u)" != 0 ]; then
        # Debian's desktop brings sudo along, but not everybody may use it.
        { command -v sudo && sudo true; } >/dev/null || fail "Some packages are missing. Have an administrator run:
  apt-get install --no-install-recommends $missing"
        as_root=(sudo)
    fi
    "${as_root[@]}" apt-get update -qq || say "The package lists could not be refreshed; trying with the old ones."
    # shellcheck disable=SC2086  # one argument for each package
    "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends $missing >/dev/null ||
        fail "These packages can't be had: $missing"
}

# set_up PRESET   One at a time in a folder: the next one waits until this script ends or calls leave_build.
set_up() {
    local preset=$1
    # Clones share what they have compiled. Not from a folder with a blank in its name: ccache leaves that name in the
    # lists of headers, and another clone would watch the wrong files.
    [[ $PWD = *[[:space:]]* ]] || export CCACHE_BASEDIR=$PWD CCACHE_NOHASHDIR=1
    mkdir -p build
    # Where its folder can't be written, for want of a home folder, ccache would stop the build.
    local cache
    cache=$(ccache -k cache_dir)
    { mkdir -p "$cache" && [ -w "$cache" ]; } 2>/dev/null || export CCACHE_DIR=$PWD/build/ccache
    exec 9>"build/$preset.lock"
    flock --nonblock 9 || { say "Waiting for another ./play or ./test that uses build/$preset..."; flock 9; }
    cmake --preset "$preset" >"build/$preset.log" 2>&1 || { cat "build/$preset.log" >&2; fail "The build can't be set up."; }
}
# build PRESET [TARGET...]   After set_up.
build() {
    local preset=$1
    shift
    # A compiler takes up to 1 GB. Where there is less for each, fewer run at once, or the system would end them.
    local room
    room=$(awk '/^MemAvailable/ { print int($2 / 1024 / 1024) }' /proc/meminfo)
    ((room > $(nproc))) || export CMAKE_BUILD_PARALLEL_LEVEL=${CMAKE_BUILD_PARALLEL_LEVEL-$((room > 0 ? room : 1))}
    say "Building ($preset)..."
    cmake --build "build/$preset" --target "${@:-all}" 2>&1 | tee "build/$preset.log" | show_progress ||
        { grep -E -A12 'error|FAILED|undefined' "build/$preset.log" | head -n 80 >&2; fail "The build failed: see build/$preset.log"; }
}
leave_build() { exec 9>&-; }

# Reads what ninja says, and tells how far it is: in place on a terminal, else after each tenth.
show_progress() {
    local line steps part shown=0
    while IFS= read -r line; do
        [[ $line =~ ^\[([1-9][0-9]*)/([0-9]+)\] ]] || continue
        steps=$((BASH_REMATCH[2] - 1))  # Debian 13's ninja counts one that it doesn't take
        part=$((BASH_REMATCH[1] < steps ? 100 * BASH_REMATCH[1] / steps : 100))
        if [ -t 1 ]; then
            printf '\r  %d%%  (%s of %s)  ' "$part" "${BASH_REMATCH[1]}" "${BASH_REMATCH[2]}"
            shown=100
        elif ((part / 10 > shown / 10)); then
            say "  $part%"
            shown=$part
        fi
    done
    if [ -t 1 ] && ((shown)); then echo; fi
}
