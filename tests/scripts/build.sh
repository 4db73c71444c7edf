# What ninja and the player are told on a small machine. Nothing is built: functions stand in for the programs.
set -euo pipefail
source scripts/build.sh
game=$(mktemp -d)
trap 'rm -rf "$game"' EXIT
mkdir -p "$game/build/release"
cp -r scripts "$game"
root=$game
touch "$game/build/release/build.ninja"
echo "CMAKE_HOME_DIRECTORY:INTERNAL=$game" > "$game/build/release/CMakeCache.txt"

memory=16000 disk=9000 builds=true new_libraries=false  # in MB
install_missing_packages() { :; }
are_libraries_new() { $new_libraries; }
cmake() { :; }
nproc() { echo 4; }
free_memory() { echo $memory; }
df() { printf ' Avail\n%6s\n' $disk; }
ninja() { echo "${@:3}" && $builds; }

# expect TEXT: of a build of the client.
expect() {
    local said
    said=$( (build release client) 2>&1) || true
    [[ $said = $1 ]] || fail "With $memory MB of memory and $disk MB of disk free it said: $said"
}

expect "client"
memory=1700 expect "-j5 client"
memory=700 expect "-j2 client"
memory=200 expect "-j1 client"
builds=false expect "client"$'\n'"The build failed."
builds=false disk=12 expect "client"$'\n'"The build failed. Only 12 MB are free *"
new_libraries=true expect "Libraries of this system were updated, *"$'\n'client
