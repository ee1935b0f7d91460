# Sourced by who plays the real game on a virtual display.

# Starts a game with its arguments and waits for its window.
open_game() {
    # The sound is mixed and heard by nobody, also where there is no sound card. A player may have none of this machine's fonts.
    SDL_AUDIO_DRIVER=dummy FONTCONFIG_FILE=$PWD/tools/no-fonts.conf "$@" & game=$!
    window=""
    for _ in $(seq 100); do
        window=$(xdotool search --name Lampwarren 2>/dev/null | head -1) && [ -n "$window" ] && return
        kill -0 $game || exit 1
        sleep 0.2
    done
    echo "no window came up"
    exit 1
}

# Presses at a pixel of the window and lets go, at another one if two are given.
click() { # x y [to x, to y]
    xdotool mousemove --window "$window" "$1" "$2" mousedown 1; sleep 0.1
    if [ $# = 4 ]; then
        for part in 1 2 3 4 5 6 7 8; do
            xdotool mousemove --window "$window" $(($1 + ($3 - $1) * part / 8)) $(($2 + ($4 - $2) * part / 8)); sleep 0.03
        done
    fi
    xdotool mouseup 1
}
