# Sourced by scripts that build or test. Locks keep two of them from changing the same files at the same time.
# A lock belongs to an open file. It is released when the last process that inherited this file ends, even after a crash.
# Start programs that stay in memory, such as dotnet's build servers, without the file (9>&-), or they keep the lock.

# Waits until no other script builds in this folder. Then keeps the others waiting until the calling shell ends.
lock_builds() {
    # A script that was started by another one of ours must not wait for its own parent.
    [ -z "${LAMPWARREN_HAS_BUILD_LOCK:-}" ] || return 0
    export LAMPWARREN_HAS_BUILD_LOCK=yes
    mkdir -p artifacts
    exec 9> artifacts/lock
    wait_for_lock 9 "another build"
}

wait_for_lock() { # number of the open file, what the other process is doing
    local status=0
    lock_file "$1" -n || status=$?
    # Any other status means that this disk knows no locks. Then nobody waits.
    if [ $status = 1 ]; then
        echo "Waiting for $2 in this folder. If you stopped it with Ctrl+Z, continue it with \"fg\"." >&2
        lock_file "$1" || true
    fi
}

lock_file() { # number of the open file, and -n to return 1 at once instead of waiting
    if command -v flock >/dev/null; then
        flock ${2:-} "$1" 2>/dev/null
    else
        # macOS has no flock command, but its Perl can lock: 2 waits, 6 doesn't.
        perl -e 'exit !flock STDOUT, @ARGV ? 6 : 2' -- ${2:-} 2>/dev/null >&"$1"
    fi
}
