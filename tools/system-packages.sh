# Sourced by ./play, ./test and tools/smoke: makes sure that what the game needs of the system is there.
# On Debian and its relatives it installs what is missing when it may; elsewhere it names it.

packages="libgl1 libegl1 libgl1-mesa-dri libfontconfig1 libx11-6 libxext6 libxcursor1 libxi6 libxrandr2 libxss1 libxkbcommon0 libpulse0 fonts-nanum fonts-motoya-l-maruberi"

need_dotnet() {
    # Else the first start greets at length, and leaves a certificate for servers in the player's home.
    export DOTNET_NOLOGO=1 DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_GENERATE_ASPNET_CERTIFICATE=false
    # There may be only a runtime, or SDKs that global.json doesn't take: older ones, and previews of the first.
    if dotnet --list-sdks 2>/dev/null | grep -vE '^([0-9]\.|10\.0\.100-)' >/dev/null; then
        # Unpacked by hand, .NET may lack the library that knows how each language sorts and counts. Nothing here needs it.
        [ "$(uname)" != Linux ] || PATH=$PATH:/sbin ldconfig -p 2>/dev/null | grep libicuuc >/dev/null || export DOTNET_SYSTEM_GLOBALIZATION_INVARIANT=1
        # A game that isn't machine code looks for .NET in the usual places only, so it is told where dotnet has it.
        export DOTNET_ROOT="$(dotnet --list-runtimes | sed -n '1s|^[^[]*\[\(.*\).shared.*|\1|p')"
        return
    fi
    echo "Lampwarren needs the SDK of .NET 10 or newer: https://dotnet.microsoft.com/download" >&2
    exit 1
}

need_packages() { # names of further packages
    [ "$(uname)" = Linux ] || return 0
    if ! command -v dpkg-query >/dev/null; then
        ldconfig -p 2>/dev/null | grep -q 'libGL\.so\.1' ||
            echo "The game needs OpenGL (libGL), fontconfig and the X11 client libraries of this system." >&2
        return 0
    fi
    # A newer release may carry a package under a longer name, such as libgl1t64.
    local missing="" name installed
    installed=$(dpkg-query -W -f='${Package} ${Status}\n' | sed -nE 's/(t64)? install ok installed$//p')
    for name in $packages "$@"; do
        [[ $'\n'$installed$'\n' == *$'\n'$name$'\n'* ]] || missing="$missing $name"
    done
    [ -z "$missing" ] && return 0
    local sudo=""
    if [ "$(id -u)" != 0 ]; then
        if command -v sudo >/dev/null && sudo -n true 2>/dev/null; then sudo=sudo
        else
            echo "Missing system packages. Install them with: sudo apt-get install$missing" >&2
            return 0
        fi
    fi
    echo "Installing system packages:$missing" >&2
    apt_install() { DEBIAN_FRONTEND=noninteractive $sudo apt-get install -y -qq --no-install-recommends "$@" >/dev/null 2>&1; }
    $sudo apt-get update -qq >/dev/null 2>&1 && apt_install $missing && return 0
    # Where a release has renamed one, apt installs none of them.
    local known="" unknown=""
    for name in $missing; do
        if apt-get install -s "$name" >/dev/null 2>&1; then known="$known $name"; else unknown="$unknown $name"; fi
    done
    if [ -n "$known" ] && [ -n "$unknown" ] && apt_install $known; then missing=$unknown; fi
    echo "Couldn't install them; try: apt-get install$missing" >&2
}

has_display() { [ "$(uname)" != Linux ] || [ -n "${DISPLAY:-}${WAYLAND_DISPLAY:-}" ]; }
