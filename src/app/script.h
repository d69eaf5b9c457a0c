#pragma once
#include <string>
#include <vector>

#include "app/hands.h"

/// Plays the game as a person would, by a list of steps, one a line, in frames of equal length: every run is the same.
///
/// The first lines may hold start options; those of the command line come before them:
///     --scene Start --platform phone --size 2400x1080 --language ja
///     --date "2026-02-04 08:30"        the clock begins there and goes on with the game
///     --after spring-1                 goes on with the progress that this script left; all others begin anew
///
/// What can be touched is an object of the scene or of a canvas, or a place in pixels from the top left, as in
/// captures. A name with blanks stands in quotes; of several with one name, a path tells which: "Music volume/Slider".
/// The step waits until it is there and in sight.
///     tap "Old well"                   with the mouse, on a phone with a finger; also: tap 640 360
///     drag Radish Basket               by way of others, if more are named
///     touch Farmer                     as tap and drag, but with a finger on every machine
///     swipe Radish Basket
///     pinch Farmer 2                   two fingers around it, until they are twice as far apart
///     point Farmer                     moves the mouse
///     wheel -2                         in notches; away from the player counts up
///     mouse rightButton
///     key enter                        two at once: key leftCtrl z
///     pad buttonSouth
///     pad leftStick 1 0.5              to the right and half up
///     steer Farmer                     leads the view to it, and then the cursor, with both sticks
///     plug PlayStation                 another gamepad from now on: XBox, PlayStation or Switch
/// Each of them can last: "tap Farmer for 1.5". "hold key space" and "hold drag Radish Basket" don't let go, so that
/// others can follow meanwhile, until:
///     release
///
/// Waiting, up to 30 seconds of the game:
///     wait 1.5                         exactly so long
///     until Sprout here                or gone
///     until Farmer.Machine=Done        a state
///     until Score.Text.text=12         a field of a component, as scene files name it
///
/// What no player can do:
///     scene Spring                     this one alone, in place of all others
///     seed 7                           chance begins anew: a game plays alike, whatever came before it
///     preset spring.txt "Rain Water"   adds the present progress to a pack of presets in the data folder
///     shot village.png                 a picture in the data folder
///     expect-error TEXT                the next such error is no mistake
///     quit                             as the end of the list does
/// An error that nobody expected, or a step that can't be done, ends the run as failed.
class Script {
public:
    explicit Script(const std::string& file);
    ~Script();
    void Step();  ///< Before each frame.
    bool Failed() const { return failed; }

    using Words = std::vector<std::string>;
    static Words StartOptions(const std::string& file);  ///< Those in its first lines.

    struct Line {
        int number = 0;
        std::string text;
        Words words;
        Hands::Grip grip;
    };
    std::vector<std::string> expected;  ///< Parts of errors that are no mistakes.

private:
    void ReadLines(const std::string&);
    engine::Routine Play();
    void Fail(const std::string& why);

    std::string file;
    std::vector<Line> lines;
    const Line* current = nullptr;
    engine::Routine playing;
    int listening = 0;
    bool failed = false;
};
