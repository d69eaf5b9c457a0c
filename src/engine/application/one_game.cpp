#include "engine/application/one_game.h"

#include <fcntl.h>
#include <sys/file.h>

#include <cerrno>

namespace engine {

bool TakeFolder(const std::filesystem::path& folder) {
    std::error_code none;
    std::filesystem::create_directories(folder, none);
    int file = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);  // stays open: the system lets go at the end
    return file < 0 || flock(file, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
}

}  // namespace engine
