# Any compiler serves that destroys the temporaries of a co_await expression exactly once.
include(CheckCXXSourceRuns)
file(READ ${CMAKE_CURRENT_LIST_DIR}/coroutine_check.cpp COROUTINE_CHECK)
set(CMAKE_REQUIRED_FLAGS "-std=c++20")
check_cxx_source_runs("${COROUTINE_CHECK}" COROUTINES_WORK)
unset(CMAKE_REQUIRED_FLAGS)
if(NOT COROUTINES_WORK)
    message(FATAL_ERROR "This compiler miscompiles coroutines. Use clang 17 or newer, as the presets do.")
endif()

add_compile_options(-Wall -Wextra -Wno-overloaded-virtual -Wno-deprecated-declarations -fno-math-errno)
add_link_options(-fuse-ld=lld)

if(SANITIZE)
    if(STRICT)
        add_compile_options(-Werror)
    endif()
    add_compile_options(-fsanitize=address,undefined -fno-sanitize-recover=undefined -fno-omit-frame-pointer -gline-tables-only)
    add_link_options(-fsanitize=address,undefined)
endif()

find_program(CCACHE ccache)
if(CCACHE)
    set(CMAKE_CXX_COMPILER_LAUNCHER ${CMAKE_COMMAND} -E env
        CCACHE_NOHASHDIR=1 CCACHE_DEPEND=1 CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} ${CCACHE})
endif()
