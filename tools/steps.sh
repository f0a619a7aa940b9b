# The steps that ./play and ./check have in common; both read this file. Everything happens in the project's root.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."
jobs=${JOBS:-$(nproc)}

say() { printf '\n== %s\n' "$*"; }
stop() { printf '\n%s\n' "$*" >&2; exit 1; }

# Runs apt-get, which tells its descriptor 3 how far it is.
run_apt() {
    local as_root=()
    [ "$(id -u)" = 0 ] || as_root=(sudo)
    "${as_root[@]}" sh -c 'exec 3>&1 >>build/packages.log 2>&1 </dev/null
        DEBIAN_FRONTEND=noninteractive exec apt-get -q -y -o APT::Status-Fd=3 -o DPkg::Lock::Timeout=600 "$@"' apt "$@" |
        show_apt_progress
}

# Prints one line for every tenth part.
show_apt_progress() {
    local kind package percent text shown=
    while IFS=: read -r kind package percent text; do
        case $kind in
            dlstatus) text="loaded" ;;
            pmstatus) text="installed" ;;
            *) continue ;;
        esac
        percent=$((${percent%%.*} / 10 * 10))
        [ "$text $percent" = "$shown" ] || echo "   $percent % $text"
        shown="$text $percent"
    done
}

# in_turn COMMAND...: runs it when no other ./play or ./check does so in this folder. Only the script itself holds the
# turn, so whatever it leaves behind keeps nobody waiting. Where a folder can't be locked, as on NFS, nobody waits either.
in_turn() {
    exec 9<.
    flock -n 9 2>/dev/null || [ $? != 1 ] || {
        say "Another ./play or ./check is at work in this folder: this one goes on after it"
        flock 9
    }
    "$@" 9<&-
    exec 9<&-
}

# What "sudo ./play" has built belongs to root, and nobody else could go on with it.
check_owner() {
    local foreign
    foreign=$(find build ! -type l ! -uid "$(id -u)" ! -writable -printf '%p belongs to %u' -quit 2>/dev/null) || true
    [ -z "$foreign" ] || stop "$foreign. Type this, then start again: sudo chown -R $(id -un) $(printf %q "$PWD/build")"
}

install_packages() {
    command -v apt-get >/dev/null || stop "This needs Debian 12: the packages in tools/packages.txt come by apt-get."
    local wanted installed missing
    wanted=$(grep -v '^#' tools/packages.txt | grep . | sort)
    installed=$({ dpkg-query -W -f '${Package} ${db:Status-Status}\n' $wanted 2>/dev/null || true; } |
        sed -n 's/ installed$//p' | sort)
    missing=$(comm -23 <(echo "$wanted") <(echo "$installed"))
    [ -n "$missing" ] || return 0

    say "Installing $(wc -w <<<"$missing") packages (only the first time)"
    [ "$(id -u)" = 0 ] || sudo true ||
        stop "Without sudo only the administrator can install them: apt-get install" $missing
    mkdir -p build
    : >build/packages.log
    run_apt update && run_apt install --no-install-recommends $missing || {
        grep -m 3 '^[EW]:' build/packages.log >&2 || true
        stop "The packages could not be installed. Is there a network? All that apt-get said: build/packages.log"
    }
}

# build [TARGET...]: everything without a target
build() {
    say "Building ($jobs jobs)"
    # A folder that was moved or copied can't go on with its old build.
    if ! grep -qsx "CMAKE_HOME_DIRECTORY:INTERNAL=$PWD" build/CMakeCache.txt; then
        rm -rf build
        cmake -G Ninja -B build >/dev/null
    fi
    ninja -C build -j "$jobs" "$@" || stop "The build failed; the first error stands above."
}

make_content() {
    say "Making the content"
    build/content_maker content build/content --jobs "$jobs" || stop "The content has faults; they stand above."
}
