# Sourced by ./run, ./test and ./check: sees to it that what they need is installed.

cd "$(dirname "${BASH_SOURCE[0]}")/.."
export DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_NOLOGO=1

if ! dotnet --list-sdks 2>/dev/null | grep -q '^10\.'; then
  echo "Mirevo needs the .NET 10 SDK: https://dotnet.microsoft.com/download" >&2
  exit 1
fi

# Debian keeps ldconfig where only root looks; other systems than Linux have none, and need nothing.
libraries=$(PATH="$PATH:/usr/sbin:/sbin" ldconfig -p 2>/dev/null || true)

has() {
  case "$1" in
    *.so*) [ -z "$libraries" ] || grep -q "$1" <<<"$libraries" ;;
    *) [ -z "$libraries" ] || command -v "$1" >/dev/null ;;
  esac
}

# need NAME PACKAGE...: has the Debian packages installed if there is no such library or program.
missing=()
need() {
  has "$1" || missing+=("${@:2}")
}

# wish NAME PACKAGE...: the same for what makes things better. It may come from the section "non-free". A "no" counts for good.
wished=() unwished=artifacts/unwished
wish() {
  has "$1" || grep -qsxF "$2" $unwished || wished+=("${@:2}")
}

install_missing() {
  [ ${#missing[@]} -gt 0 ] || [ ${#wished[@]} -gt 0 ] || return 0
  echo "Missing system packages: ${missing[*]} ${wished[*]}" >&2
  if ! command -v apt-get >/dev/null; then
    echo "Please install them with your system's package manager." >&2
    [ ${#missing[@]} -eq 0 ]
    return
  fi
  if [ -t 0 ]; then
    read -r -p "Install them now? [Y/n] " answer
    if [[ $answer =~ ^[Nn] ]]; then
      [ ${#missing[@]} -eq 0 ] || return
      mkdir -p artifacts
      printf '%s\n' "${wished[@]}" >>$unwished
      echo "Mirevo does without them, and asks again once $unwished is gone." >&2
      return
    fi
  fi
  [ ${#missing[@]} -eq 0 ] || install_packages "${missing[@]}"
  [ ${#wished[@]} -eq 0 ] || install_non_free "${wished[@]}" || echo "Mirevo does without them." >&2
  missing=() wished=()
}

install_packages() {
  as_root apt-get -qq "${apt_options[@]}" update
  as_root apt-get -qq "${apt_options[@]}" install -y --no-install-recommends "$@" >/dev/null
}

# Few machines have that section among their sources, so it is added to a copy of them.
install_non_free() {
  local sources
  sources=$(mktemp -d)
  chmod 755 "$sources"
  for file in /etc/apt/sources.list /etc/apt/sources.list.d/*.{list,sources}; do
    [ ! -f "$file" ] || sed -E '/^(deb |Components:)/s/\bmain\b/main non-free/' "$file" >"$sources/${file##*/}"
  done
  local apt_options=(-o Dir::Etc::sourcelist=/dev/null -o "Dir::Etc::sourceparts=$sources")
  install_packages "$@"
  local status=$?
  rm -r "$sources"
  return $status
}
apt_options=()

# Asks once whether the speech model may come, which the application fetches beside its work. A "no" stands in speech.json.
offer_speech_model() {
  local folder="${XDG_DATA_HOME:-$HOME/.local/share}/Mirevo/services"
  [ "$(uname)" != Darwin ] || folder="$HOME/Library/Application Support/Mirevo/services"
  local settings="$folder/speech.json" answer
  if [ ! -t 0 ] || compgen -G "$folder/ggml-base.bin*" >/dev/null || grep -qsE '"(recognitionModel|cloudKey)": *"[^"]' "$settings"; then
    return
  fi
  read -r -p "A speech model of 148 MB understands you much better, also in French and German. Fetch it in the background? [Y/n] " answer
  (
    umask 077
    mkdir -p "$folder"
    if [[ ! $answer =~ ^[Nn] ]]; then
      touch "$folder/ggml-base.bin.part"
    else
      [ -e "$settings" ] || echo '{ "recognitionModel": "" }' >"$settings"
      sed -i.old -E 's/"recognitionModel": *""/"recognitionModel": "none"/' "$settings"
      rm "$settings.old"
    fi
  )
}

as_root() {
  if [ "$(id -u)" = 0 ]; then "$@"; else sudo "$@"; fi
}

source tools/packages.sh
has libicuuc.so || need libicuuc.so "$(apt-cache pkgnames libicu 2>/dev/null | grep -E '^libicu[0-9]+$' | sort -V | tail -n 1)"
# Tests end the application as the system does, with "kill", which shells also have built in.
need pkill procps
