#!/usr/bin/env bash
# Plays driver files one after the other, as one player on an empty machine: play.sh GAME FILE...
set -euo pipefail
game=$1
shift
home=$(mktemp -d)
trap 'rm -rf "$home"' EXIT
export HOME=$home XDG_DATA_HOME=$home XDG_CONFIG_HOME=$home XDG_CACHE_HOME=$home
for file in "$@"; do
    "$game" --headless --drive "$file" --out "$home"
done
