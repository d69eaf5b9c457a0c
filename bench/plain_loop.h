/*
 * Gives the drawing benchmarks a yardstick: the mean time to write four vertices for each picture
 * into memory that was allocated beforehand. Callers divide their own time for a frame or a page
 * by it.
 */
#pragma once
#include <benchmark/benchmark.h>

#include <chrono>
#include <vector>

#include "engine/render/gpu.h"

namespace bench {

/// Seconds that the plainest loop needs to write the corners of that many pictures.
inline double PlainLoop(int sprites) {
    std::vector<engine::Vec2> places(std::size_t(sprites), engine::Vec2{1, 2});
    std::vector<engine::Vertex> corners(places.size() * 4);
    constexpr int rounds = 200;
    auto start = std::chrono::steady_clock::now();
    for (int round = 0; round < rounds; round++) {
        // Back to the start in each round: the same corners are overwritten, four for each place,
        // which is just the size of the buffer.
        auto* corner = corners.data();
        for (auto& place : places)
            for (auto offset : {engine::Vec2{0, 0}, engine::Vec2{0, 1}, engine::Vec2{1, 1}, engine::Vec2{1, 0}})
                *corner++ = {place + offset, offset, {255, 255, 255, 255}};
        // Nobody reads the corners, so without these two calls the compiler could leave out the
        // writing.
        benchmark::DoNotOptimize(corners.data());
        benchmark::ClobberMemory();
    }
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count() / rounds;
}

}  // namespace bench
