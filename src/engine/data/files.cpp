#include "engine/data/files.h"

#include <fcntl.h>
#include <unistd.h>

#include <fstream>
#include <sstream>

namespace engine {

std::optional<std::string> ReadFile(const std::filesystem::path& path) {
    std::ifstream file(path, std::ios::binary);
    if (!file || std::filesystem::is_directory(path)) return {};
    std::ostringstream text;
    text << file.rdbuf();
    return std::move(text).str();
}

std::optional<std::string> ReadContent(const std::string& path) { return ReadFile(contentFolder / path); }

bool WriteFile(const std::filesystem::path& path, std::string_view text) {
    auto fresh = path;
    fresh += ".new";
    int file = open(fresh.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0644);
    if (file < 0) return false;
    bool good = true;
    for (auto rest = text; good && !rest.empty();) {
        auto written = write(file, rest.data(), rest.size());
        good = written > 0;
        if (good) rest.remove_prefix(std::size_t(written));
    }
    good = close(file) == 0 && good;
    std::error_code error;
    if (good) std::filesystem::rename(fresh, path, error);
    return good && !error;
}

}  // namespace engine
