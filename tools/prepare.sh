# Sourced by ./run, ./test and ./check: sees to it that what they need is installed.

cd "$(dirname "${BASH_SOURCE[0]}")/.."
export DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_NOLOGO=1

if ! dotnet --list-sdks 2>/dev/null | grep -q '^10\.'; then
  echo "Mirevo needs the .NET 10 SDK: https://dotnet.microsoft.com/download" >&2
  exit 1
fi

# Debian keeps ldconfig where only root looks; other systems than Linux have none, and need nothing.
libraries=$(PATH="$PATH:/usr/sbin:/sbin" ldconfig -p 2>/dev/null || true)

# need LIBRARY PACKAGE...: has the Debian packages installed if the dynamic linker does not know the library.
missing=()
need() {
  [ -z "$libraries" ] || grep -q "$1" <<<"$libraries" || missing+=("${@:2}")
}

install_missing() {
  [ ${#missing[@]} -gt 0 ] || return 0
  echo "Missing system packages: ${missing[*]}" >&2
  if ! command -v apt-get >/dev/null; then
    echo "Please install them with your system's package manager." >&2
    return 1
  fi
  if [ -t 0 ]; then
    read -r -p "Install them now? [Y/n] " answer
    [[ $answer =~ ^[Nn] ]] && return 1
  fi
  local sudo=()
  [ "$(id -u)" = 0 ] || sudo=(sudo)
  "${sudo[@]}" apt-get update -qq
  "${sudo[@]}" apt-get install -y -qq --no-install-recommends "${missing[@]}" >/dev/null
  missing=()
}

need libEGL.so.1 libegl1 libegl-mesa0
need libGL.so.1 libgl1 libgl1-mesa-dri
need libicuuc.so "$(apt-cache pkgnames libicu 2>/dev/null | grep -E '^libicu[0-9]+$' | sort -V | tail -n 1)"
