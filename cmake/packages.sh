# All that the game needs of a machine with Debian 12 or newer, or Ubuntu 24.04. Used by ./play and ./test.
# Of "one|other", the first that the machine knows is taken; N is the version of the compiler.
compilers=(clang-19 clang-21 clang-20 clang-18 clang-17)
packages=(clang-N lld-N cmake ninja-build ccache pkg-config "libboost1.81-dev|libboost-dev"
    libsdl2-dev libsdl2-image-dev libx11-dev libwayland-dev libepoxy-dev libfreetype-dev libfontconfig-dev libopenal-dev
    libsndfile1-dev libbox2d-dev nlohmann-json3-dev zlib1g-dev libfmt-dev
    libgl1-mesa-dri                                            # draws in software where there is no graphics driver
    "fonts-lxgw-wenkai|fonts-noto-cjk|fonts-wqy-microhei")
comforts=("libdecor-0-plugin-1-cairo|libdecor-0-plugin-1-gtk")  # the window's title, where the desktop draws none: who can't
                                                                # have it plays without
test_packages=(libclang-rt-N-dev llvm-N libgtest-dev)
desktop_packages=(xvfb openbox xdotool)  # for tests/desktop

fail() { echo "$1" >&2; exit 1; }
known() { apt-cache madison "$1" | grep -q "Packages$"; }  # "show" also knows names that nothing can be installed by
installed() { [[ $present == *" $1 "* ]]; }
list_installed() { present=" $(dpkg-query -W -f '${db:Status-Status}:${Package}\n' | sed -n 's/^installed://p' | tr '\n' ' ')"; }

first() {  # TEST NAME...: the first name that passes
    local name test=$1
    for name in "${@:2}"; do "$test" "$name" && echo "$name" && return; done
    return 1
}
missing() {  # PACKAGE...: those of which no choice is installed
    local one
    for one in "${@//-N/-$clang}"; do first installed ${one//|/ } >/dev/null || echo "$one"; done
}

install_missing() {
    command -v apt-get >/dev/null || fail "This script knows Debian and Ubuntu only. You need: ${packages[*]} $*"
    list_installed
    clang=$(first installed "${compilers[@]}") && clang=${clang#clang-} || clang=19

    local as=env one wanted=() needed
    [ "$(id -u)" = 0 ] || as=sudo
    needed=$(missing "${packages[@]}" "$@")
    if [ -z "$needed" ]; then
        [ $as = env ] || return 0  # no password is asked for a comfort alone
    elif command -v $as >/dev/null; then
        $as apt-get update -qq || fail "The list of packages can't be read. Is there a network?"
    else
        known apt || fail "Only root can install what is missing here. First, he runs: apt-get update"
    fi
    installed "clang-$clang" || { clang=$(first known "${compilers[@]}") && clang=${clang#clang-}; } ||
        fail "This system is too old: it has no clang 17 or newer."
    for one in $(missing "${packages[@]}" "$@"); do
        wanted+=("$(first known ${one//|/ })") || fail "This system doesn't know the package $one."
    done
    for one in $(missing "${comforts[@]}"); do wanted+=($(first known ${one//|/ })); done
    [ ${#wanted[@]} = 0 ] && return
    command -v $as >/dev/null ||
        fail "Only root can install what is missing here: apt-get install --no-install-recommends ${wanted[*]}"
    echo "Installing: ${wanted[*]}"
    $as env DEBIAN_FRONTEND=noninteractive DEBCONF_NOWARNINGS=yes \
        apt-get install -y -qq --no-install-recommends -o DPkg::Lock::Timeout=600 "${wanted[@]}" >/dev/null ||
        [ -z "$needed" ] || fail "The packages above could not be installed."
}

build() {  # other compilers and libraries warn of more: that stops nobody but .ci/run
    local home
    home=$(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' "build/$1/CMakeCache.txt" 2>/dev/null)
    [[ -f build/$1/build.ninja && $home -ef . ]] ||  # the folder may have another name by now
        cmake --fresh --preset "$1" -DCMAKE_CXX_COMPILER="clang++-$clang" -DSTRICT="${strict:-OFF}" >/dev/null ||
        fail "The build can't be prepared; the reason stands above."
    cmake --build --preset "$1" || fail "The $1 build failed; the reason stands above."
}

side_by_side() {  # PRESET [OPTION...]: ctest is silent about what passes only in a terminal. It ends with this script.
    local run=(setpriv --pdeathsig TERM ctest --preset "$1" -j "$(nproc)" "${@:2}")
    if [ -t 1 ]; then
        "${run[@]}"
    else
        "${run[@]}" | grep --line-buffered -avE '^ +Start +[0-9]+: | Test +#[0-9]+: .* Passed '
        return "${PIPESTATUS[0]}"
    fi
}
