#!/usr/bin/env bash
# Starts the program that players get (its path follows) where a lot goes wrong. Each time it says so once, and ends when asked.
set -euo pipefail
program=$(realpath "$1")
start=("$program")
day=$(mktemp -d)
trap 'kill $(jobs -p) 2>/dev/null || true; umount "$day/disk" 2>/dev/null || true; rm -rf "$day"' EXIT

fail() {
    echo "On a bad day, $1" >&2
    cat "$day/said" >&2
    exit 1
}

screen() {
    rm -f "$day/number"
    Xvfb -displayfd 3 -screen 0 800x800x24 -nolisten tcp "$@" 3>"$day/number" 2>/dev/null &
    screen=$!
    until [ -s "$day/number" ]; do sleep 0.1; done
    DISPLAY=:$(<"$day/number")
    export DISPLAY
}

# Until the game says or notes it; what follows is done again and again meanwhile. A busy machine may need minutes.
await() {
    for _ in {1..600}; do
        grep -qs "$1" "$day/said" "$save/notes.jsonl" && return
        kill -0 $game 2>/dev/null || fail "the game ends before this: $1"
        "${@:2}"
        sleep 0.5
    done
    fail "the game does not come to this: $1"
}

# A game that cannot save notes nothing either: what it says instead follows the folder.
begin() {
    save=$1
    rm -f "$save/notes.jsonl"
    "${start[@]}" --save "$save" 2>"$day/said" &
    game=$!
    await "${2:-Open HomeScreenView}"
}

minimise() {
    timeout 300 xdotool search --name "Tolva 2" windowminimize --sync || fail "the window stays"
}

end() {
    kill -"${1:-TERM}" $game
    timeout 300 tail --pid=$game -f /dev/null || fail "the game cannot be ended"
    wait $game || fail "the game ends with an error"
}

expect() {
    [ "$(grep -c "$1" "$day/said")" = 1 ] || fail "the game does not say once: $1"
}

# The saved state of the first days came to a game that had begun without it.
expect_kept() {
    expect "is kept in"
    cmp "$day/save/preferences" "$1"/kept-*/preferences || fail "another saved state is lost"
}

mv "$(dirname "$program")/data/ranks.json" "$day/"
"$program" --save "$day/save" 2>"$day/said" && fail "the game begins without its ranks"
expect "ranks.json is missing"
head -c 300 "$day/ranks.json" >"$(dirname "$program")/data/ranks.json"
"$program" --save "$day/save" 2>"$day/said" && fail "the game begins with a part of its ranks"
mv "$day/ranks.json" "$(dirname "$program")/data/"
expect "ranks.json is missing or cut short"

screen -extension GLX
"$program" --save "$day/save" 2>"$day/said" && fail "there is a window without OpenGL"
expect "There is no display with OpenGL"

screen
openbox >/dev/null 2>&1 &

begin "$day/save"
! grep -q libcoreclr.so /proc/$game/maps || fail "the game needs a .NET of the machine"
minimise
"$program" --save "$day/save" 2>/dev/null || fail "nobody hears a second start"
timeout 300 xdotool search --sync --onlyvisible --name "Tolva 2" >/dev/null || fail "a second start shows no window"
minimise
end

begin "$day/save"
end HUP

# What was made for players leaves the sources as they were.
start=(dotnet run -c Release --project "$(dirname "$0")/../../../src/Tolva2.Desktop" --)
begin "$day/sources"
end
start=("$program")

# Nobody can make a folder below a file.
begin "$day/said/save" "could not be saved"
end
expect "could not be saved"

# The disk comes a little later than the game.
begin "$day/late"
cp "$day/save/preferences" "$day/late/"
await "is kept in" xdotool key Return
end
expect_kept "$day/late"

# Nobody may enter the folder at first. Root may enter any.
mkdir "$day/closed"
cp "$day/save/preferences" "$day/closed/"
if [ "$(id -u)" = 0 ]; then
    # The sources may lie where only root may look.
    cp -r "$(dirname "$program")" "$day/game"
    chmod 755 "$day"
    chown -R nobody "$day/closed"
    start=(setpriv --reuid nobody --clear-groups env HOME="$day" "$day/game/$(basename "$program")")
fi
chmod 0 "$day/closed"
begin "$day/closed" "could not be saved"
chmod 700 "$day/closed"
await "is kept in" xdotool key Return
end
expect "could not be saved"
expect_kept "$day/closed"
start=("$program")

mkdir "$day/disk"
if mount -t tmpfs -o size=64k tmpfs "$day/disk" 2>/dev/null; then
    begin "$day/disk"
    dd if=/dev/zero of="$day/disk/rest" 2>/dev/null || true
    # A match brings more notes than the last block has room for.
    await "could not be saved" xdotool key Return
    end
    expect "could not be saved"
fi

# The screen goes, in the middle of a match.
begin "$day/match"
await "Open GameScreenView" xdotool key Return
kill "$screen"
timeout 300 tail --pid=$game -f /dev/null || fail "the game stays without a screen"
expect "The display is gone"
grep -q game_finished "$day/match/notes.jsonl" || fail "the match is lost with the screen"
echo "The bad day is over"
