# Sourced by scripts that play the published game on a virtual display. They use two variables that open_game sets:
# $game is the process id of the game, $window the id of its window.

# Starts the game and waits for its window.
open_game() { # path of the game, its arguments
    # The game runs like on a player's computer that has no sound card and none of our fonts.
    SDL_AUDIO_DRIVER=dummy FONTCONFIG_FILE=$PWD/tools/no-fonts.conf "$@" & game=$!
    window=""
    for _ in $(seq 100); do
        window=$(xdotool search --name Lampwarren 2>/dev/null | head -1) && [ -n "$window" ] && return
        kill -0 $game || exit 1
        sleep 0.2
    done
    echo "The game didn't open a window."
    exit 1
}

# Clicks at a position, or drags from it to a second one. Positions are pixels of the window.
click() { # x, y, [x and y to drag to]
    xdotool mousemove --window "$window" "$1" "$2" mousedown 1; sleep 0.1
    if [ $# = 4 ]; then
        for step in 1 2 3 4 5 6 7 8; do
            xdotool mousemove --window "$window" $(($1 + ($3 - $1) * step / 8)) $(($2 + ($4 - $2) * step / 8)); sleep 0.03
        done
    fi
    xdotool mouseup 1
}
