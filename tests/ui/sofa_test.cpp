#include <random>

#include "engine/data/files.h"
#include "engine/render/screen_size.h"
#include "engine/ui/canvas.h"
#include "engine/ui/navigation.h"
#include "engine/ui/selectable.h"
#include "engine/ui/selection.h"
#include "input/input_mode.h"
#include "tests/stage.h"
#include "ui/popup_windows.h"

using engine::navigation, engine::Selection, QvTool::UIPopupWindowCtrl;

/// What is wrong with the selection as the player sees it; nothing, if he can go on.
static std::string Trouble() {
    if (!navigation.NeedsSelection()) return "";  // a cursor is led, or the game has the keys for itself
    auto isOffered = [](auto& one) { return one->isFound && one->Answers() && navigation.Reaches(one->object()); };
    if (!navigation.HasSelection())  // a film has no control
        return std::ranges::any_of(engine::world.FindAll<engine::Selectable>(), isOffered) ? "nothing is selected" : "";
    auto& selected = *Selection::Current();
    auto windows = UIPopupWindowCtrl::HasInstance() ? UIPopupWindowCtrl::instance() : nullptr;
    auto top = windows ? windows->CurrentWindow() : nullptr;
    if (top && !top->findsCloseButton && windows->btnClose == Ref(selected)) return "the board would close";
    auto area = selected.Get<engine::UIRect>();
    if (!area) return "";
    auto low = engine::Canvas::ToScreen(selected, area->Corners()[0]);
    auto high = engine::Canvas::ToScreen(selected, area->Corners()[2]);
    auto mask = selected.GetAbove<engine::Mask>();
    auto view = mask ? mask->object().Get<engine::UIRect>() : nullptr;
    auto from = view ? engine::Canvas::ToScreen(selected, view->Corners()[0]) : engine::Vec2{};
    auto to = view ? engine::Canvas::ToScreen(selected, view->Corners()[2]) : engine::screenSize;
    constexpr float hair = 3;
    bool isWhole = low.x >= from.x - hair && low.y >= from.y - hair && high.x <= to.x + hair && high.y <= to.y + hair;
    return isWhole ? "" : selected.name + " is not whole in sight";
}

/// Somebody who presses whatever comes to his mind, and in every room first opens what it offers.
struct Sofa : testing::TestWithParam<std::size_t> {};
static constexpr std::size_t parts = 8;  // so that several machines share the rooms
INSTANTIATE_TEST_SUITE_P(Rooms, Sofa, testing::Range(std::size_t(0), parts));

TEST_P(Sofa, AlwaysShowsWhereOneIs) {
    std::vector<std::string> rooms{"MainMenu", "ToolRoom", "Start"};
    for (auto& file : engine::ContentNames("scenes/puzzles", ".scene.json")) rooms.push_back(file.substr(7));
    const char* keys[][5] = {{"enter", "upArrow", "downArrow", "leftArrow", "rightArrow"},
                             {"buttonSouth", "dpad/up", "dpad/down", "dpad/left", "dpad/right"}};
    std::mt19937 chance{unsigned(GetParam())};
    for (std::size_t number = GetParam(); number < rooms.size(); number += parts) {
        auto& room = rooms[number];
        bool hasPad = number / parts % 2;
        Stage stage(room);
        GameInput::GameInputManager::Load();
        stage.Step(0.25f, 8);
        auto hands = hasPad ? stage.Pad() : stage.Keyboard();
        std::string way;
        for (int i = 0; i < 16; i++) {
            auto* key = keys[hasPad][i == 1 ? 0 : 1 + chance() % 4];
            way += std::string(" ") + key;
            hands.Press(key);
            stage.Step(0.1f);
            hands.Release(key);
            stage.Step(0.25f, i == 1 ? 8 : 2);
            auto trouble = Trouble();
            if (trouble.empty()) continue;
            ADD_FAILURE() << room << ": " << trouble << " after" << way;
            break;
        }
    }
}
