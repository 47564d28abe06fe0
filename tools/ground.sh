# What ./play and ./test stand on: the packages, and a build. Both source this file.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."

say() { printf '%s\n' "$*" >&2; }

# Does one thing at a time: ./play and ./test may run at once, and share packages and folders.
in_turn() {
    mkdir -p build
    (
        flock -n 9 || { say "Another build is running: waiting for it"; flock 9; }
        "$@"
    ) 9>build/lock
}

# Installs what tools/packages.txt lists and this machine lacks.
install_packages() {
    if [[ $PWD == *[][\;\#\<\|\"\\]* ]]; then
        say "Please put this folder elsewhere or rename it: CMake takes no path with [ ] ; # < | \" or \\, as in $PWD"
        exit 1
    fi
    in_turn install_missing
}
install_missing() {
    command -v dpkg-query >/dev/null || { say "This is no Debian: please see to the packages in tools/packages.txt yourself."; return; }
    local missing
    missing=$(comm -23 <(sort -u tools/packages.txt) \
        <(dpkg-query -W -f='${db:Status-Status} ${Package}\n' 2>/dev/null | sed -n 's/^installed //p' | sort -u))
    [ -n "$missing" ] || return 0
    say "Installing missing packages, which takes some minutes:" $missing
    local install
    install="$(declare -f install_as_root); install_as_root ${missing//$'\n'/ }"
    if [ "$(id -u)" = 0 ]; then
        bash -c "$install"
    elif command -v sudo >/dev/null && [[ $(LC_ALL=C sudo -nv 2>&1) != *"may not run sudo"* ]]; then
        sudo bash -c "$install"
    else # as on a Debian that was set up with a password for root
        say "This takes the password of root."
        su -l -s /bin/bash -c "$install" ||
            { say "The packages are still missing. Start this again, or install them as root."; exit 1; }
    fi
}
install_as_root() {
    export DEBIAN_FRONTEND=noninteractive LC_ALL=C
    local step errors warnings='' waits=0
    for step in update "install -y --no-install-recommends $*"; do
        until errors=$(apt-get -qq $step 2>&1 >/dev/null </dev/null); do
            if [[ $errors != *"Could not get lock"* ]] || ((++waits > 60)); then
                [ "$step" != update ] || break # one source that is gone, such as the installer's disc, may not matter
                echo "$warnings$errors" >&2 && exit 1
            fi
            ((waits > 1)) || echo "Waiting for another installer, such as the desktop's own" >&2
            sleep 10
        done
        warnings=$errors$'\n' # an update without a network is none to apt-get
    done
}

# Says nothing of what a command prints, unless it fails.
quietly() {
    local log
    log=$(mktemp)
    "$@" >"$log" 2>&1 </dev/null || { cat "$log" >&2; rm "$log"; exit 1; }
    rm "$log"
}

# build PRESET [TARGET…]: as many jobs at once as there are cores, with 1.2 GB of memory each, or $JOBS.
build() { in_turn build_preset "$@"; }
build_preset() {
    local preset=$1 cores memory jobs home
    shift
    cores=$(nproc)
    memory=$(awk '/MemAvailable/ {print int($2 / 1200000)}' /proc/meminfo)
    jobs=${JOBS:-$((memory < 1 ? 1 : memory < cores ? memory : cores))}
    # A folder that was moved or copied is set up anew: its build still names the old place.
    home=$(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' "build/$preset/CMakeCache.txt" 2>/dev/null || true)
    [ "${home:-$PWD}" -ef . ] || rm -rf "build/$preset"
    if [ ! -f "build/$preset/build.ninja" ]; then
        say "Setting up build/$preset: the first build takes about a quarter of an hour"
        quietly cmake --fresh --preset "$preset" # what a full disk left of an earlier try would be believed
    fi
    quietly ninja -C "build/$preset" build.ninja # after an update files have come and gone
    if [ -t 2 ]; then # one line that counts up
        NINJA_STATUS='Building %f of %t ' ninja -C "build/$preset" -j "$jobs" "$@" >&2
    else
        say "Building"
        ninja --quiet -C "build/$preset" -j "$jobs" "$@" >&2
    fi
}
