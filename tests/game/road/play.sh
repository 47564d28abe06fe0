#!/usr/bin/env bash
# play.sh GAME ROAD.drive [OPTION…] plays a driver file as a player on an empty machine, then ROAD.2.drive and so on as
# the same player after a restart. Lines "# options: …" in a file are added to the game's options for that file.
# To see it too: play.sh build/dev/bin/keldrath ROAD.drive --offscreen --out /tmp/pictures
set -euo pipefail
shopt -s nullglob
game=$1 road=$2
shift 2
home=$(mktemp -d)
trap 'rm -rf "$home"' EXIT
export MESA_SHADER_CACHE_DIR=${XDG_CACHE_HOME:-$HOME/.cache}
export HOME=$home XDG_DATA_HOME=$home XDG_CONFIG_HOME=$home XDG_CACHE_HOME=$home
export ALSOFT_DRIVERS=${ALSOFT_DRIVERS:-null}
for file in "$road" "${road%.drive}".[2-9].drive; do
    read -ra options <<<"$(sed -n 's/^# options://p' "$file" | tr '\n' ' ')"
    "$game" --headless --drive "$file" --user-dir "$home/keldrath" --out "$home" "${options[@]}" "$@"
done
