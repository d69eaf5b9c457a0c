# Every library the engine layer calls, all from the distribution.
find_package(PkgConfig REQUIRED)
find_package(Boost 1.81 REQUIRED CONFIG)
find_package(fmt REQUIRED)
find_package(ZLIB REQUIRED)
find_package(nlohmann_json REQUIRED)
find_package(Threads REQUIRED)
find_package(box2d REQUIRED)
pkg_check_modules(DEVICES REQUIRED IMPORTED_TARGET sdl2 SDL2_image x11 wayland-client epoxy freetype2 fontconfig openal sndfile)

add_library(libraries INTERFACE)
target_link_libraries(libraries INTERFACE
    Boost::headers fmt::fmt ZLIB::ZLIB nlohmann_json::nlohmann_json Threads::Threads $<LINK_ONLY:box2d::box2d> PkgConfig::DEVICES)
