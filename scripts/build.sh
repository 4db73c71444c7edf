# What ./play, ./test and ./bench share. All that it says goes to the error stream.
root=$(cd "$(dirname "${BASH_SOURCE[0]}")/.." && pwd)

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

# build PRESET TARGET...: afterwards the programs lie in $programs.
build() {
    local preset=$1
    shift
    programs=$root/build/$preset
    # shellcheck disable=SC2046
    install_missing_packages $(grep '^[a-z]' "$root/scripts/packages.txt")
    if [ ! -f "$programs/build.ninja" ]; then
        say "Building for the first time; this takes a few minutes."
        cmake -S "$root" --preset "$preset" --log-level=WARNING >&2 || fail "The build could not be set up."
        [ -e "$root/compile_commands.json" ] || ln -sf "build/$preset/compile_commands.json" "$root"
    fi
    ninja -C "$programs" "$@" >&2 || fail "The build failed."
}
