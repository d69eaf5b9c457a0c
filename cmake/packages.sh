# All that the game needs of a Debian 12 or Ubuntu machine. Used by ./play and ./test.
packages=(clang-19 lld-19 cmake ninja-build ccache pkg-config
    libsdl2-dev libsdl2-image-dev libepoxy-dev libfreetype-dev libopenal-dev libsndfile1-dev libbox2d-dev
    nlohmann-json3-dev zlib1g-dev libfmt-dev libgl1-mesa-dri)
boost=(libboost1.81-dev libboost-dev)                       # the first that this machine knows
fonts=(fonts-lxgw-wenkai fonts-noto-cjk fonts-wqy-microhei)
test_packages=(libclang-rt-19-dev libgtest-dev)

fail() { echo "$1" >&2; exit 1; }
installed() { [ "$(dpkg-query -W -f='${db:Status-Abbrev}' "$1" 2>/dev/null)" = "ii " ]; }
known() { apt-cache show "$1" >/dev/null 2>&1; }

install_missing() {
    command -v apt-get >/dev/null || fail "This script knows Debian and Ubuntu only. You need: ${packages[*]} $*"
    local missing=() one has
    for one in "${packages[@]}" "$@"; do installed "$one" || missing+=("$one"); done
    for list in boost fonts; do
        declare -n choices=$list
        has=
        for one in "${choices[@]}"; do installed "$one" && has=yes; done
        [ "$has" ] || missing+=("$list")
    done
    [ ${#missing[@]} = 0 ] && return
    local root=()
    if [ "$(id -u)" != 0 ]; then
        command -v sudo >/dev/null || fail "These packages are missing, and only root can install them: ${missing[*]}"
        root=(sudo)
    fi
    "${root[@]}" apt-get update -qq || fail "The list of packages can't be read. Is there a network?"
    local wanted=()
    for one in "${missing[@]}"; do
        if [ "$one" = boost ] || [ "$one" = fonts ]; then
            declare -n choices=$one
            for has in "${choices[@]}"; do known "$has" && break; done
            one=$has
        fi
        wanted+=("$one")
    done
    echo "Installing: ${wanted[*]}"
    DEBIAN_FRONTEND=noninteractive "${root[@]}" apt-get install -y -qq --no-install-recommends "${wanted[@]}" >/dev/null ||
        fail "The packages above could not be installed."
}

build() {
    [ -f "build/$1/build.ninja" ] || cmake --preset "$1" >/dev/null || fail "The build can't be prepared; the reason stands above."
    cmake --build --preset "$1" || fail "The $1 build failed; the reason stands above."
}
