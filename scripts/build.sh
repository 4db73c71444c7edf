# What ./play, ./test and ./bench share. All that it says goes to the error stream.
root=$(dirname "$(dirname "$(readlink -f "${BASH_SOURCE[0]}")")")

say() { printf '%s\n' "$*" >&2; }
fail() {
    say "$*"
    exit 1
}

# install_missing_packages PACKAGE...
install_missing_packages() {
    if ! command -v dpkg-query >/dev/null; then
        say "This is no Debian: see to it that these packages are installed: $*"
        return
    fi
    local missing as_root=()
    missing=$(comm -23 <(printf '%s\n' "$@" | sort -u) \
        <(dpkg-query -W -f '${db:Status-Status} ${Package}\n' | sed -n 's/^installed //p' | sort -u) | xargs)
    [ -n "$missing" ] || return 0
    if [ "$(id -u)" != 0 ]; then
        as_root=(sudo)
        say "Some packages are missing. They are installed with sudo, which may ask for your password."
    fi
    say "Installing: $missing"
    "${as_root[@]}" apt-get update -qq >&2 || say "The package lists could not be updated; trying with those that are there."
    # shellcheck disable=SC2086
    "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -q --no-install-recommends $missing >&2 ||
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
    cmake -S "$root" --preset "$1" --log-level=WARNING "${@:2}" >&2 || fail "The build could not be set up."
    [ -e "$root/compile_commands.json" ] || ln -sf "build/$1/compile_commands.json" "$root"
}

# build PRESET TARGET...: afterwards the programs lie in $programs.
build() {
    local preset=$1 built_for
    shift
    programs=$root/build/$preset
    if is_only_to_run "$1"; then return; fi
    # shellcheck disable=SC2046
    install_missing_packages $(grep '^[a-z]' "$root/scripts/packages.txt")
    built_for=$(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' "$programs/CMakeCache.txt" 2> /dev/null) || true
    if [ ! -f "$programs/build.ninja" ]; then
        say "Building for the first time; this takes a few minutes."
        set_up_build "$preset"
    elif [ ! "$built_for" -ef "$root" ]; then
        say "This folder was moved or copied, so the game is built anew; this takes a few minutes."
        set_up_build "$preset" --fresh
    fi
    # Of two starts at the same moment, such as a server's and a game's, the second waits for the first one's build.
    flock -o "$programs" ninja -C "$programs" "$@" >&2 || fail "The build failed."
}
