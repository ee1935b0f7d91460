# Sourced by who builds the game: a second build in this folder waits until the first one has ended, however it ends.
# What dotnet and git leave running would keep the lock, so they are started with 9>&-.
if [ -z "${LAMPWARREN_BUILDS:-}" ]; then
    export LAMPWARREN_BUILDS=yes
    mkdir -p artifacts
    exec 9> artifacts/lock
    # macOS has no flock, but Perl.
    flock 9 2>/dev/null || perl -e 'flock STDOUT, 2' >&9 2>/dev/null || true
fi
