/*
 * Reads whole files into memory, lists content by its ending and replaces files in one step.
 * Content paths are joined to contentFolder, and a file that can't be opened gives none. WriteFile
 * fills a neighbour ending in ".new" and renames it over the target once its bytes are on the
 * disk.
 */
#include "engine/data/files.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <fstream>
#include <sstream>
#include <string_view>
#include <utility>

namespace engine {

std::optional<std::string> ReadFile(const std::filesystem::path& path) {
    std::ifstream file(path, std::ios::binary);
    // A folder may open like a file, so it is ruled out separately. An empty file is no failure:
    // it gives an empty text.
    if (!file || std::filesystem::is_directory(path)) return {};
    std::ostringstream text;
    text << file.rdbuf();
    return std::move(text).str();
}

std::optional<std::string> ReadContent(const std::string& path) { return ReadFile(contentFolder / path); }

bool ContentExists(const std::string& path) {
    std::error_code none;  // a long text is no name
    return std::filesystem::is_regular_file(contentFolder / path, none);
}

std::vector<std::string> ContentNames(const std::string& folder, std::string_view ending) {
    std::vector<std::string> names;
    std::error_code none;
    // With the error code, a missing folder gives an empty list instead of an exception.
    for (auto& file : std::filesystem::recursive_directory_iterator(contentFolder / folder, none)) {
        auto path = file.path().lexically_relative(contentFolder).generic_string();
        if (path.ends_with(ending)) names.push_back(path.substr(0, path.size() - ending.size()));
    }
    std::ranges::sort(names);
    return names;
}

/// Until then a written file may be lost with the power. Some file systems need none of it and say so.
static bool ReachesTheDisk(int file) { return fsync(file) == 0 || errno == EINVAL; }

bool WriteFile(const std::filesystem::path& path, std::string_view text) {
    auto fresh = path;
    fresh += ".new";
    int file = open(fresh.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0644);
    if (file < 0) return false;
    bool good = true;
    // One write may take less than it is given; the rest is offered again.
    for (auto rest = text; good && !rest.empty();) {
        auto written = write(file, rest.data(), rest.size());
        good = written > 0;
        if (good) rest.remove_prefix(std::size_t(written));
    }
    good = good && ReachesTheDisk(file);
    // close stands first in the condition so that it also runs after a failed write.
    good = close(file) == 0 && good;
    std::error_code error;
    // Renaming before the data is on the disk could leave the final name on an incomplete file
    // after a power cut.
    if (good) std::filesystem::rename(fresh, path, error);
    if (!good || error) {
        std::filesystem::remove(fresh, error);  // a full disk has no room for it
        return false;
    }
    // The name is kept in the folder, which has to reach the disk by itself. The file is already
    // in place, so a failure here doesn't change the result.
    if (int folder = open(path.parent_path().c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC); folder >= 0) {
        ReachesTheDisk(folder);  // its new name
        close(folder);
    }
    return true;
}

}  // namespace engine
