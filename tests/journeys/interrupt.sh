#!/usr/bin/env bash
# interrupt.sh JOURNEY SECONDS...: plays the first hour, ends the app after so many seconds, starts it again and takes a
# picture of where the title leads; once for each time. Run by hand, with an optimised journey program: a person sees
# whether the hour goes on there, and whether anything was lost or doubled.
set -euo pipefail
journey=$(realpath "$1")
scripts=$(cd "$(dirname "$0")" && pwd)
shift
for seconds in "$@"; do
    folder=interrupted-$seconds
    rm -rf "$folder"
    mkdir -p "$folder/again"
    ln -s "$scripts/roads" "$folder/again/roads"
    # called alike, it goes on with the same player
    cat >"$folder/again/firsthour.txt" <<'END'
follow roads/title.txt
server {"HeroName": ""}
tap StartButton
frame 150
capture again.png
END
    (
        cd "$folder"
        "$journey" "$scripts/firsthour.txt" >played.log 2>&1 &
        app=$!
        sleep "$seconds"
        kill -9 $app 2>/dev/null || echo "after $seconds seconds it was over"
        wait $app 2>/dev/null || true
        HOVRA_JOURNEY_TAKEN_LINES=0 "$journey" again/firsthour.txt >again.log 2>&1 || cat again.log
        echo "$folder/again.png"
    )
done
