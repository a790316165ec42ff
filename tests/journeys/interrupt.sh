#!/usr/bin/env bash
# interrupt.sh JOURNEY [SCRIPT]: plays the first hour or another journey, and keeps what a kill would leave on the disk
# whenever that has changed. Then the game starts again from each of these moments, and takes a picture of where the title
# leads. An error on the way there fails, and so does a run that is given up though nobody was asked. Run by hand: whether
# all is as it was, a person sees.
set -euo pipefail
journey=$(realpath "$1")
script=${2:-firsthour}
scripts=$(cd "$(dirname "$0")" && pwd)
export SDL_VIDEODRIVER=offscreen ASAN_OPTIONS=detect_leaks=0 HOVRA_JOURNEY_KEEPS_DATA=1

# The player's files here and on the server, without what is downloaded: the moments share that.
list_files() {
    find "data-$script" \( -name 'Android_*' -o -iname '*cache*' \) -prune -o -type f -printf "$1" 2>/dev/null || true
}

"$journey" "$scripts/$script.txt" >played.log 2>&1 &
app=$!
count=0
kept=
while [ ! -d "data-$script" ] && kill -0 $app 2>/dev/null; do sleep 0.1; done
while sleep 0.05 && kill -0 $app 2>/dev/null; do
    [ "$(list_files '%P %s %T@\n')" != "$kept" ] && kill -STOP $app || continue
    kept=$(list_files '%P %s %T@\n')
    count=$((count + 1))
    mkdir -p "moment-$count"
    cp -al "data-$script" "moment-$count/data-again"
    (cd "data-$script" && xargs -0 cp -p --parents --remove-destination -t "../moment-$count/data-again") < <(list_files '%P\0')
    tail -n 1 played.log >"moment-$count/step.txt"
    kill -CONT $app || true # the last thing it wrote
done
wait $app || tail -n 5 played.log

for moment in $(seq $count); do
    (
        cd "moment-$moment"
        cp -a data-again data-own && rm -r data-again && mv data-own data-again # the game writes into what is shared
        ln -sfn "$scripts/roads" roads
        cat >again.txt <<'END'
follow roads/title.txt
server {"HeroName": ""}
tap StartButton
tap-if-shown Yes
tap-if-shown Yes 4
tap-if-shown Yes 8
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
