#!/usr/bin/env bash
# Starts the program that players get (its path follows) where a lot goes wrong. Each time it says so once, and ends when asked.
set -euo pipefail
program=$(realpath "$1")
day=$(mktemp -d)
trap 'jobs -p | xargs -r kill 2>/dev/null; umount "$day/disk" 2>/dev/null || true; rm -rf "$day"' EXIT

fail() {
    echo "On a bad day, $1" >&2
    cat "$day/said" >&2
    exit 1
}

screen() {
    rm -f "$day/number"
    Xvfb -displayfd 3 -screen 0 800x800x24 -nolisten tcp "$@" 3>"$day/number" 2>/dev/null &
    until [ -s "$day/number" ]; do sleep 0.1; done
    DISPLAY=:$(<"$day/number")
    export DISPLAY
}

begin() {
    "$program" --save "$1" 2>"$day/said" &
    game=$!
    xdotool search --sync --name "Tolva 2" >/dev/null
    sleep 5
}

end() {
    kill -"${1:-TERM}" $game
    timeout 10 tail --pid=$game -f /dev/null || fail "the game cannot be ended"
    wait $game || fail "the game ends with an error"
}

expect() {
    [ "$(grep -c "$1" "$day/said")" = 1 ] || fail "the game does not say once: $1"
}

screen -extension GLX
"$program" --save "$day/save" 2>"$day/said" && fail "there is a window without OpenGL"
expect "There is no display with OpenGL"

screen
openbox >/dev/null 2>&1 &

begin "$day/save"
grep -q "$(dirname "$program")/libcoreclr.so" /proc/$game/maps || fail "the game needs a .NET of the machine"
xdotool search --name "Tolva 2" windowminimize
sleep 1
"$program" --save "$day/save" 2>/dev/null || fail "nobody hears a second start"
timeout 10 xdotool search --sync --onlyvisible --name "Tolva 2" >/dev/null || fail "a second start shows no window"
xdotool search --name "Tolva 2" windowminimize
sleep 1
end

begin "$day/save"
end HUP

# Nobody can make a folder below a file.
begin "$day/said/save"
end
expect "could not be saved"

mkdir "$day/disk"
if mount -t tmpfs -o size=64k tmpfs "$day/disk" 2>/dev/null; then
    begin "$day/disk"
    dd if=/dev/zero of="$day/disk/rest" 2>/dev/null || true
    # A match brings more notes than the last block has room for.
    xdotool key Return
    sleep 5
    end
    expect "could not be saved"
fi
echo "The bad day is over"
