#pragma once
#include <filesystem>

namespace engine {

/// Keeps a folder to this game until it ends, in whatever way: two that write the same progress would lose it.
/// False: another game has it.
bool TakeFolder(const std::filesystem::path&);

}  // namespace engine
