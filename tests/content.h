/*
 * Fills a temporary folder with the given files and points the engine at it until the object dies,
 * so declare it before the Stage that reads from it.
 */
#pragma once
#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <string>
#include <utility>

#include "engine/data/files.h"

/// A content folder of the test's own, in place of the game's.
struct Content {
    explicit Content(std::initializer_list<std::pair<std::string, std::string>> files) {
        engine::contentFolder = folder;
        for (auto& [path, text] : files) {
            std::filesystem::create_directories((folder / path).parent_path());
            std::ofstream(folder / path) << text;
        }
    }
    ~Content() {
        std::filesystem::remove_all(folder);
        engine::contentFolder = before;
    }

private:
    // The process id keeps tests running in parallel processes out of each other's folders.
    std::filesystem::path before = engine::contentFolder,
                          folder = testing::TempDir() + "content" + std::to_string(getpid());
};
