# Sourced by who builds the game: a second build in this folder waits until the first one has ended, however it ends.
# What dotnet and git leave running would keep the lock, so they are started with 9>&-.
if [ -z "${LAMPWARREN_BUILDS:-}" ]; then
    export LAMPWARREN_BUILDS=yes
    mkdir -p artifacts
    exec 9> artifacts/lock
    # macOS has no flock, but Perl. 1 says that somebody else builds; in a folder that knows no locks nobody waits.
    if command -v flock >/dev/null; then lock() { flock "$@" 9; }
    else lock() { perl -e 'exit !flock STDOUT, @ARGV ? 6 : 2' -- "$@" >&9; }; fi
    lock -n 2>/dev/null || if [ $? = 1 ]; then
        echo "Waiting for another build in this folder. If Ctrl+Z has stopped it, \"fg\" lets it go on." >&2
        lock 2>/dev/null || true
    fi
fi
