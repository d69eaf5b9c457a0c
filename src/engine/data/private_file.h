#pragma once
#include <filesystem>
#include <functional>

namespace engine {

class Archive;

/// Shows a JSON file that no log may tell of to `walk`, which fills a described record from it:
///     ReadPrivate(path, [&](auto& file) { engine::Walk(file, settings); })
/// False if it can't be read, is damaged, or says anything that the record doesn't know. Nobody hears more than that.
bool ReadPrivate(const std::filesystem::path&, const std::function<void(Archive&)>& walk);

}  // namespace engine
