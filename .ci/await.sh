# What the scripts with several programs share: a folder for their files, which goes with the programs at the end. After
# a failure the end of each game's log is printed.
folder=$(mktemp -d)
finish() {
    [ $? = 0 ] || tail -n 30 "$folder"/*/client.log >&2 || true
    kill $(jobs -p) 2> /dev/null || true
    wait
    rm -rf "$folder"
}
trap finish EXIT

# await FILE TEXT: until the program that writes the file has printed the text.
await() {
    for _ in $(seq 1200); do
        grep -qs "$2" "$1" && return
        sleep 0.1
    done
    cat "$1"
    echo "never printed: $2" >&2
    return 1
}
