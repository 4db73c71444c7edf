# What ./play, ./test and ./bench share. All that it says goes to the error stream.
root=$(dirname "$(dirname "$(readlink -f "${BASH_SOURCE[0]}")")")

say() { printf '%s\n' "$*" >&2; }
fail() {
    say "$*"
    exit 1
}

# are_installed PACKAGES: in the form of a Debian package's "Depends"
are_installed() {
    local -A versions
    local name version provided choices choice least
    while read -r name version provided; do
        versions[$name]=$version
        for name in ${provided//,/}; do : "${versions[$name]:=$version}"; done
    done < <(dpkg-query -W -f '${db:Status-Status} ${Architecture} ${Package} ${Version} ${Provides}\n' |
        sed -nE "s/^installed (all|$(dpkg --print-architecture)) //p")
    while IFS='|' read -ra choices; do
        for choice in "${choices[@]}"; do
            read -r name _ least <<< "${choice//[()]/}"
            version=${versions[$name]:-}
            if [ "$version" ] && { [ -z "$least" ] || dpkg --compare-versions "$version" ge "$least"; }; then continue 2; fi
        done
        return 1
    done <<< "${1//,/$'\n'}"
}

# install_missing_packages PACKAGES: likewise. Nothing that the player has installed himself is removed for them.
install_missing_packages() {
    local as_root=() satisfy=(apt-get satisfy --no-install-recommends -o APT::Get::AutomaticRemove=false) plan in_the_way
    if ! command -v apt-get > /dev/null; then
        [ -f "${programs:-}/build.ninja" ] ||
            say "This is no Debian. Install what these of its packages hold, by the names that your system has for them:" \
                "$(sed 's/[^,]* | //g; s/1://g; s/,/, /g' <<< "$1")"
        return
    fi
    if are_installed "$1"; then return; fi
    if [ "$(id -u)" != 0 ]; then
        as_root=(sudo)
        say "Some packages are missing. They are installed with sudo, which may ask for your password."
        sudo true || fail "Without sudo, this installs them with root's password. Then start again:"$'\n' \
            "su - -c \"apt-get update; ${satisfy[*]} '$1'\""
    fi
    "${as_root[@]}" apt-get update -qq --error-on=any >&2 ||
        say "The package lists could not be updated; is the network there? Trying with the lists of last time."
    plan=$("${as_root[@]}" "${satisfy[@]}" -q --dry-run "$1" 2>&1) ||
        fail "$plan"$'\n'"So the missing packages cannot be installed."
    in_the_way=$(sed -nE 's/^(Remv|Purg) ([^ ]*).*/\2/p' <<< "$plan" | xargs)
    [ -z "$in_the_way" ] ||
        fail "Nothing was installed, since packages of yours are in the way. If you can do without them, remove them and start" \
            "again: sudo apt-get remove $in_the_way"
    "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive "${satisfy[@]}" -qy --no-remove -o DPkg::Lock::Timeout=600 "$1" >&2 ||
        fail "The missing packages could not be installed; the lines that begin with E: say why."
}

# is_only_to_run PROGRAM: it is there, and this user may not build, as on another user's account or a read-only disk. Even
# a build that has nothing to do writes its log.
is_only_to_run() {
    [ -x "$programs/$1" ] && ! { [ -w "$programs" ] && [ -w "$programs/.ninja_log" ]; } &&
        [[ $(ldd "$programs/$1") != *"not found"* ]]
}

# fail_to_build TEXT: with the reason if that is a full disk, of which compilers and linkers only say that they have crashed.
fail_to_build() {
    local free
    free=$(df -m --output=avail "$programs" | tail -n 1)
    ((free >= 100)) || fail "$1 Only $((free)) MB are free on its disk. Make room, and start again: it goes on where it stopped."
    fail "$1"
}

# set_up_build PRESET [OPTION]
set_up_build() {
    cmake -S "$root" --preset "$1" --log-level=WARNING -Wno-dev "${@:2}" >&2 || fail_to_build "The build could not be set up."
    # Editors look for it there. Not every disk bears links.
    [ -e "$root/compile_commands.json" ] || ln -sf "build/$1/compile_commands.json" "$root" 2> /dev/null || true
}

free_memory() { awk '/^MemAvailable:/ {print int($2 / 1024)}' /proc/meminfo; } # in MB

# limit_of_jobs: an option for ninja, which would start two compilers more than there are cores. Each takes up to 300 MB.
limit_of_jobs() {
    local most=$(($(free_memory) / 300))
    ((most >= $(nproc) + 2)) || echo "-j$((most > 0 ? most : 1))"
}

# are_libraries_new: some were installed after the last whole build. Their files bear older dates, so ninja does not notice.
are_libraries_new() {
    local built=$programs/CMakeFiles/precompiled.dir/cmake_pch.hxx.pch
    [ "$(find /var/lib/dpkg/info -name 'lib*-dev*.list' -newer "$built" -print -quit 2> /dev/null)" ]
}

# build PRESET TARGET...: afterwards the programs lie in $programs. Of two first starts at the same moment, such as a server's
# and a game's, the second waits for the first one's packages and, if it needs the same preset, for its build.
build() {
    local preset=$1 built_for
    shift
    programs=$root/build/$preset
    if is_only_to_run "$1"; then return; fi
    mkdir -p "$programs"
    {
        flock 9
        install_missing_packages "$(grep '^[a-z]' "$root/scripts/packages.txt" | paste -sd ,)" 9<&-
    } 9< "$root/build"
    {
        flock 9
        built_for=$(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' "$programs/CMakeCache.txt" 2> /dev/null) || true
        if [ ! -f "$programs/build.ninja" ]; then
            say "Building for the first time; this takes a few minutes."
            set_up_build "$preset"
        elif [ ! "$built_for" -ef "$root" ]; then
            say "This folder was moved or copied, so the game is built anew; this takes a few minutes."
            set_up_build "$preset" --fresh
        elif are_libraries_new; then
            say "Libraries of this system were updated, so the game is built anew; this may take a few minutes."
            ninja -C "$programs" -t clean > /dev/null
            set_up_build "$preset"
        fi
        ninja -C "$programs" $(limit_of_jobs) "$@" >&2 9<&- || fail_to_build "The build failed."
    } 9< "$programs"
}
