/*
 * Checks that the letters in a key hint follow the layout of the keyboard, while names of keys and
 * buttons stay whole.
 */
#include "engine/text/text.h"
#include "tests/stage.h"

TEST(PrintedLetters, AreThoseOfThePlayersKeyboard) {
    Stage stage(R"([{"name": "Key", "parts": ["engine.Text", "GameInput.PrintedLetters"]}])");
    auto& key = stage.Get<engine::Text>("Key").text;
    for (auto [written, french] :
         {std::pair{"W", "Z"}, {"A  D", "Q  D"}, {"R3", "R3"}, {"Esc", "Esc"}, {"← Q", "← A"}}) {
        key = written;
        stage.Step();
        EXPECT_EQ(key, written);
        // Each place stands for a letter from A to Z and holds what is printed there: place A
        // holds Q, Q holds A and W holds Z.
        engine::devices.keyboard.letters = "QBCDEFGHIJKLMNOPARSTUVZXYW";
        stage.Step(0.25f, 2);
        EXPECT_EQ(key, french);
        engine::devices.keyboard.letters = "ABCDEFGHIJKLMNOPQRSTUVWXYZ";
    }
}
