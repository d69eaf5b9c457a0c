#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// Where scenes, pictures, sounds and texts are read from, and where progress is written to.
inline std::filesystem::path contentFolder = "content";
inline std::filesystem::path dataFolder = ".";

std::optional<std::string> ReadFile(const std::filesystem::path&);
std::optional<std::string> ReadContent(const std::string& path);  ///< Relative to the content folder.
bool ContentExists(const std::string& path);                      ///< Any text may be asked for.

/// Everything of one kind in a content folder and below it, by name and in order:
///     ContentNames("puzzles", ".asset.json")   gives "puzzles/flip/levels/01" and so on
std::vector<std::string> ContentNames(const std::string& folder, std::string_view ending);

/// Writes beside the old file and then takes its place, so that a crash or a power cut leaves one of the two whole.
/// It waits for the disk, which may take longer than a frame.
bool WriteFile(const std::filesystem::path&, std::string_view text);

}  // namespace engine
