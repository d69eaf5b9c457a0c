#pragma once
#include <string>
#include <vector>

/// Plays the game by a list of steps, one a line, in frames of equal length: every run is the same.
///     wait 1.5                   seconds of the game
///     scene Spring               this one alone, in place of all others
///     tap Farmer                 a click on an object of the scene or a canvas, or at window pixels: tap 640 360.
///                                A name with blanks stands in quotes: tap "Old well". It must be in sight.
///     drag Radish Basket         press, move, release
///     key space
///     until Farmer.Machine=Done  waits up to 30 seconds for a state, or with "until Seed gone" / "until Sprout here"
///     expect-error TEXT          the next such error is no mistake
///     shot village.png           a picture in the data folder
///     quit
/// An error that nobody expected, or a step that can't be done, ends the run as failed.
class Script {
public:
    explicit Script(const std::string& file);
    ~Script();
    void Step();  ///< Before each frame.
    bool Failed() const { return failed; }

private:
    using Words = std::vector<std::string>;
    void Do(const Words&);
    bool Holds(const Words&);
    void Fail(const std::string& why);

    std::vector<std::pair<int, Words>> steps;  // with the number of the line
    std::size_t next = 0;
    double waitUntil = 0, giveUp = 0;
    std::vector<std::string> expected;
    std::vector<std::function<void()>> pending;  // the rest of a gesture, a frame each
    int listening = 0;
    bool failed = false;
};
