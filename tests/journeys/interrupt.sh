#!/usr/bin/env bash
# interrupt.sh JOURNEY SECONDS [SCRIPT]: plays the first hour or another journey, and about every so many seconds keeps
# what a kill would leave on the disk. Then the game starts again from each of these moments, and takes a picture of where
# the title leads. An error on the way there fails, and so does a run that is given up though nobody was asked. Run by
# hand: whether all is as it was, a person sees.
set -euo pipefail
journey=$(realpath "$1")
seconds=$2
script=${3:-firsthour}
scripts=$(cd "$(dirname "$0")" && pwd)
export SDL_VIDEODRIVER=offscreen ASAN_OPTIONS=detect_leaks=0

"$journey" "$scripts/$script.txt" >played.log 2>&1 &
app=$!
count=0
while [ ! -d "data-$script" ]; do sleep 0.1; done
while sleep "$(awk "BEGIN {print $RANDOM / 16384 * $seconds}")" && kill -STOP $app 2>/dev/null; do
    count=$((count + 1))
    mkdir -p "moment-$count"
    cp -a "data-$script" "moment-$count/data-again"
    tail -n 1 played.log >"moment-$count/step.txt"
    kill -CONT $app
done
wait $app || tail -n 5 played.log

for moment in $(seq $count); do
    (
        cd "moment-$moment"
        ln -sfn "$scripts/roads" roads
        cat >again.txt <<'END'
follow roads/title.txt
server {"HeroName": ""}
tap StartButton
tap-if-shown Yes
frame 60
expect-hidden NowLoading/Black/Near 60
frame 60
capture again.png
END
        # as if it had been called before, it goes on with the same player
        HOVRA_JOURNEY_TAKEN_LINES=0 "$journey" again.txt >again.log 2>&1 && ! grep "given up" again.log ||
            echo "FAILED, see moment-$moment/again.log"
        rm -rf data-again
        echo "moment-$moment/again.png, killed at $(cat step.txt)"
    )
done
