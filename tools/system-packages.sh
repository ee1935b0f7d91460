# Sourced by ./play, ./test and other scripts. Checks that this computer has what the game needs. Installs missing packages on Debian and
# distributions based on it, if that is possible without a password. Otherwise prints what is missing.

packages="libgl1 libegl1 libgl1-mesa-dri libfontconfig1 libx11-6 libxext6 libxcursor1 libxi6 libxrandr2 libxss1 libxkbcommon0 libpulse0 fonts-nanum fonts-motoya-l-maruberi"

# Ends the script if there is no suitable .NET SDK. Otherwise sets the environment variables that dotnet and the game need.
need_dotnet() {
    # Without these, the first start of dotnet prints a long greeting and creates a web server certificate in the player's home.
    export DOTNET_NOLOGO=1 DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_GENERATE_ASPNET_CERTIFICATE=false
    # Ignore SDKs that global.json doesn't accept: versions before 10, and previews of 10.0.100.
    if ! dotnet --list-sdks 2>/dev/null | grep -vE '^([0-9]\.|10\.0\.100-)' >/dev/null; then
        echo "Lampwarren needs the SDK of .NET 10 or newer: https://dotnet.microsoft.com/download" >&2
        exit 1
    fi
    # dotnet doesn't start without the ICU library, which knows the languages' rules for sorting and formatting. It may be missing if .NET
    # was unpacked by hand. Nothing here needs it, so tell dotnet to work without.
    if [ "$(uname)" = Linux ] && ! PATH=$PATH:/sbin ldconfig -p 2>/dev/null | grep libicuuc >/dev/null; then
        export DOTNET_SYSTEM_GLOBALIZATION_INVARIANT=1
    fi
    # A game that isn't machine code only looks for .NET in the usual folders. So tell it where dotnet found it.
    export DOTNET_ROOT="$(dotnet --list-runtimes | sed -n '1s|^[^[]*\[\(.*\).shared.*|\1|p')"
}

need_packages() { # names of further packages
    [ "$(uname)" = Linux ] || return 0
    if ! command -v dpkg-query >/dev/null; then
        ldconfig -p 2>/dev/null | grep 'libGL\.so\.1' >/dev/null ||
            echo "The game needs OpenGL (libGL), fontconfig and the X11 client libraries of this system." >&2
        return 0
    fi
    local missing="" name installed
    # Newer releases have renamed some packages, for example libgl1 to libgl1t64. So remove this ending.
    installed=$(dpkg-query -W -f='${Package} ${Status}\n' | sed -nE 's/(t64)? install ok installed$//p')
    for name in $packages "$@"; do
        [[ $'\n'$installed$'\n' == *$'\n'$name$'\n'* ]] || missing="$missing $name"
    done
    [ -z "$missing" ] || install_packages "$missing"
}

install_packages() { # names, separated by spaces
    local missing=$1 sudo=""
    if [ "$(id -u)" != 0 ]; then
        if ! command -v sudo >/dev/null || ! sudo -n true 2>/dev/null; then
            echo "Missing system packages. Install them with: sudo apt-get install$missing" >&2
            return 0
        fi
        sudo=sudo
    fi
    echo "Installing system packages:$missing" >&2
    apt_install() { DEBIAN_FRONTEND=noninteractive $sudo apt-get install -y -qq --no-install-recommends "$@" >/dev/null 2>&1; }
    $sudo apt-get update -qq >/dev/null 2>&1 && apt_install $missing && return 0
    # If apt doesn't know one of the packages, it installs none of them. So try again with those that it knows.
    local known="" unknown="" name
    for name in $missing; do
        if apt-get install -s "$name" >/dev/null 2>&1; then known="$known $name"; else unknown="$unknown $name"; fi
    done
    if [ -n "$known" ] && [ -n "$unknown" ] && apt_install $known; then missing=$unknown; fi
    echo "Couldn't install some system packages. Try: apt-get install$missing" >&2
}

has_display() { [ "$(uname)" != Linux ] || [ -n "${DISPLAY:-}${WAYLAND_DISPLAY:-}" ]; }
