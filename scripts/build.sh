# What ./play, ./test and ./bench share. All that it says goes to the error stream.
root=$(dirname "$(dirname "$(readlink -f "${BASH_SOURCE[0]}")")")

say() { printf '%s\n' "$*" >&2; }
fail() {
    say "$*"
    exit 1
}

# install_missing_packages PACKAGES: in the form of a Debian package's "Depends"
install_missing_packages() {
    local as_root=()
    if ! command -v apt-get >/dev/null; then
        [ -f "${programs:-}/build.ninja" ] ||
            say "This is no Debian. Install what these of its packages hold, by the names that your system has for them: ${1//,/, }"
        return
    fi
    if dpkg-checkbuilddeps -d "$1" /dev/null 2>/dev/null; then return; fi
    if [ "$(id -u)" != 0 ]; then
        as_root=(sudo)
        say "Some packages are missing. They are installed with sudo, which may ask for your password."
    fi
    "${as_root[@]}" apt-get update -qq >&2 || say "The package lists could not be updated; trying with those that are there."
    "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get satisfy -y -q --no-install-recommends "$1" >&2 ||
        fail "The packages could not be installed."
}

# is_only_to_run PROGRAM: it is there, and this user may not build, as on another user's account or a read-only disk. Even
# a build that has nothing to do writes its log.
is_only_to_run() {
    [ -x "$programs/$1" ] && ! { [ -w "$programs" ] && [ -w "$programs/.ninja_log" ]; } &&
        [[ $(ldd "$programs/$1") != *"not found"* ]]
}

# set_up_build PRESET [OPTION]
set_up_build() {
    cmake -S "$root" --preset "$1" --log-level=WARNING -Wno-dev "${@:2}" >&2 || fail "The build could not be set up."
    [ -e "$root/compile_commands.json" ] || ln -sf "build/$1/compile_commands.json" "$root"
}

# build PRESET TARGET...: afterwards the programs lie in $programs.
build() {
    local preset=$1 built_for lock
    shift
    programs=$root/build/$preset
    if is_only_to_run "$1"; then return; fi
    install_missing_packages "$(grep '^[a-z]' "$root/scripts/packages.txt" | paste -sd ,)"
    # Of two starts at the same moment, such as a server's and a game's, the second waits for the first one's build.
    mkdir -p "$programs"
    exec {lock}< "$programs"
    flock "$lock"
    built_for=$(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' "$programs/CMakeCache.txt" 2> /dev/null) || true
    if [ ! -f "$programs/build.ninja" ]; then
        say "Building for the first time; this takes a few minutes."
        set_up_build "$preset"
    elif [ ! "$built_for" -ef "$root" ]; then
        say "This folder was moved or copied, so the game is built anew; this takes a few minutes."
        set_up_build "$preset" --fresh
    fi
    ninja -C "$programs" "$@" >&2 {lock}<&- || fail "The build failed."
    exec {lock}<&-
}
