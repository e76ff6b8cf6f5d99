#!/usr/bin/env bash
# Tests the published program while something outside the game fails: missing files, no display, a full disk, and more.
# Each time, the game must log one message about it, and must still quit without an error.
# Usage: system-failures.sh PROGRAM. Needs Xvfb, xdotool and openbox.
set -euo pipefail
program=$(realpath "$1")
game_command=("$program")
temp=$(mktemp -d)
errors=$temp/errors
trap 'kill $(jobs -p) 2>/dev/null || true; umount "$temp/disk" 2>/dev/null || true; rm -rf "$temp"' EXIT

fail() {
    echo "Failed: $1" >&2
    cat "$errors" >&2
    exit 1
}

# Starts a virtual display. The arguments are more options for Xvfb.
start_display() {
    rm -f "$temp/number"
    Xvfb -displayfd 3 -screen 0 800x800x24 -nolisten tcp "$@" 3>"$temp/number" 2>/dev/null &
    display_process=$!
    until [ -s "$temp/number" ]; do sleep 0.1; done
    DISPLAY=:$(<"$temp/number")
    export DISPLAY
}

# Waits until the game writes a text to its error output or its analytics notes. Further arguments are a command to repeat
# meanwhile. On a busy computer, this can take minutes.
wait_for() {
    for _ in {1..600}; do
        grep -qs "$1" "$errors" "$save/notes.jsonl" && return
        kill -0 $game 2>/dev/null || fail "the game has quit before it wrote '$1'"
        "${@:2}"
        sleep 0.5
    done
    fail "the game did not write '$1'"
}

# Starts the game with a folder for saves, and waits for a text, by default for the home screen. If the game cannot save, it writes
# no notes either, so the caller must give a text of the error output.
start_game() {
    save=$1
    rm -f "$save/notes.jsonl"
    "${game_command[@]}" --save "$save" 2>"$errors" &
    game=$!
    wait_for "${2:-Open HomeScreenView}"
}

minimise_window() {
    timeout 300 xdotool search --name "Tolva 2" windowminimize --sync || fail "the window cannot be minimised"
}

# Ends the game with a signal, by default TERM.
quit_game() {
    kill -"${1:-TERM}" $game
    timeout 300 tail --pid=$game -f /dev/null || fail "the game does not quit"
    wait $game || fail "the game quits with an error"
}

check_logged_once() {
    [ "$(grep -c "$1" "$errors")" = 1 ] || fail "the game must log '$1' exactly once"
}

# Checks a folder in which the game has started without its save, because the save became readable only later. The game must have
# kept a copy of it.
check_save_was_kept() {
    check_logged_once "is kept in"
    cmp "$temp/save/preferences" "$1"/kept-*/preferences || fail "the older save is lost"
}

# A data file is missing.
mv "$(dirname "$program")/data/ranks.json" "$temp/"
"$program" --save "$temp/save" 2>"$errors" && fail "the game starts without ranks.json"
check_logged_once "ranks.json is missing"

# A data file is incomplete.
head -c 300 "$temp/ranks.json" >"$(dirname "$program")/data/ranks.json"
"$program" --save "$temp/save" 2>"$errors" && fail "the game starts with an incomplete ranks.json"
mv "$temp/ranks.json" "$(dirname "$program")/data/"
check_logged_once "ranks.json is missing or cut short"

# The display has no OpenGL.
start_display -extension GLX
"$program" --save "$temp/save" 2>"$errors" && fail "the game starts without OpenGL"
check_logged_once "There is no display with OpenGL"

start_display
openbox >/dev/null 2>&1 &

# The program is started twice. The second one must only bring the window of the first one to the front.
start_game "$temp/save"
! grep -q libcoreclr.so /proc/$game/maps || fail "the game uses a .NET that is installed on the computer"
minimise_window
"$program" --save "$temp/save" 2>/dev/null || fail "the second start fails"
timeout 300 xdotool search --sync --onlyvisible --name "Tolva 2" >/dev/null || fail "the second start does not show the window"
minimise_window
quit_game

# The terminal in which the game was started is closed.
start_game "$temp/save"
quit_game HUP

# The game still starts from its source code after it was published.
game_command=(dotnet run -c Release --project "$(dirname "$0")/../../../src/Tolva2.Desktop" --)
start_game "$temp/source-build"
quit_game
game_command=("$program")

# The folder for saves cannot be created, because its parent is a file.
start_game "$errors/save" "could not be saved"
quit_game
check_logged_once "could not be saved"

# The disk with the save appears only after the game has started.
start_game "$temp/late"
cp "$temp/save/preferences" "$temp/late/"
wait_for "is kept in" xdotool key Return
quit_game
check_save_was_kept "$temp/late"

# The folder with the save is not accessible at first. Root can access every folder, so another user must start the game.
mkdir "$temp/closed"
cp "$temp/save/preferences" "$temp/closed/"
if [ "$(id -u)" = 0 ]; then
    # That user may have no access to the folder of the source code, so copy the program.
    cp -r "$(dirname "$program")" "$temp/game"
    chmod 755 "$temp"
    chown -R nobody "$temp/closed"
    game_command=(setpriv --reuid nobody --clear-groups env HOME="$temp" "$temp/game/$(basename "$program")")
fi
chmod 0 "$temp/closed"
start_game "$temp/closed" "could not be saved"
chmod 700 "$temp/closed"
wait_for "is kept in" xdotool key Return
quit_game
check_logged_once "could not be saved"
check_save_was_kept "$temp/closed"
game_command=("$program")

# The disk is full. This is skipped if the script may not mount a disk.
mkdir "$temp/disk"
if mount -t tmpfs -o size=64k tmpfs "$temp/disk" 2>/dev/null; then
    start_game "$temp/disk"
    dd if=/dev/zero of="$temp/disk/rest" 2>/dev/null || true
    # Play a match, because its notes need more space than the last block of the file has left.
    wait_for "could not be saved" xdotool key Return
    quit_game
    check_logged_once "could not be saved"
fi

# The display disappears during a match.
start_game "$temp/match"
wait_for "Open GameScreenView" xdotool key Return
kill "$display_process"
timeout 300 tail --pid=$game -f /dev/null || fail "the game does not quit without a display"
check_logged_once "The display is gone"
grep -q game_finished "$temp/match/notes.jsonl" || fail "the match was not saved when the display disappeared"
echo "All system failures were handled"
