# Which packages count as missing, and what becomes of them. Nothing is installed: functions stand in for the programs.
set -euo pipefail
source scripts/build.sh

dpkg-query() {
    cat <<'TEXT'
installed amd64 clang-21 1:21.1 clang-compiler, c++-compiler
installed all cmake 3.31
installed i386 libpng-dev 1.6 libpng16-dev
config-files amd64 ccache 4.1
installed amd64 libboost-dev 1.74
TEXT
}
dpkg() {
    if [ "$1" = --print-architecture ]; then echo amd64; else printf '%s\n' "$4" "$2" | sort -CV; fi
}
id() { echo $user; }
sudo() { $may_use_sudo && "$@"; }
env() { "${@:2}"; }
apt-get() {
    if [[ $1 = satisfy ]]; then [[ $* = *--dry-run* ]] && echo "$would_do" || echo "installed: ${*: -1}"; fi
}

# expect TEXT PACKAGES
expect() {
    local said
    said=$( (install_missing_packages "$2") 2>&1) || true
    [[ $said = $1 ]] || fail "Of '$2' it said: $said"
}

user=0 may_use_sudo=true would_do="Inst something"
expect "" "clang-19 | clang-21 (>= 1:19), c++-compiler,cmake"
for missing in "cmake, libpng-dev" ccache "libboost1.81-dev | libboost-dev (>= 1.81)"; do expect "installed: $missing" "$missing"; done
would_do=$'Remv mine [1.0]\nPurg too [2.0]\nInst libpng-dev' expect "Nothing was installed, *: sudo apt-get remove mine too" libpng-dev
user=1000 expect "Some packages are missing. *installed: libpng-dev" libpng-dev
user=1000 may_use_sudo=false expect "Some packages are missing. *su - -c \"apt-get update; apt-get satisfy * 'libpng-dev'\"" libpng-dev
