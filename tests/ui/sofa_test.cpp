#include <random>

#include "engine/data/files.h"
#include "engine/render/screen_size.h"
#include "engine/render/sprite.h"
#include "engine/ui/canvas.h"
#include "engine/ui/navigation.h"
#include "engine/ui/selectable.h"
#include "engine/ui/selection.h"
#include "front_end/item_story.h"
#include "front_end/main_menu.h"
#include "front_end/poem_panel.h"
#include "input/input_mode.h"
#include "progress/journey.h"
#include "progress/puzzle_data.h"
#include "scene_play/item_manager.h"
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

/// Opened by its button, or where the story does it, by its template.
static void Open(Stage& stage, const std::string& window) {
    if (window == "season/item-story")
        UIPopupWindowCtrl::OpenDialogByPrefab(engine::LoadTemplate(window))
            ->object()
            .Get<GameFlow::UIIllustrationPopPanel>()
            ->Refresh(GameFlow::ItemManager::GetItemTableData(Season::Spring)[0]);
    else if (window.find('/') != window.npos)
        UIPopupWindowCtrl::OpenDialogByPrefab(engine::LoadTemplate(window));
    else if (auto token = stage[window].Get<PoetryMono>())
        token->ShowPoetry();
    else
        stage.Get<engine::Button>(window).Press();
    stage.Step(0.25f, 8);
}

/// Somebody who pushes into whatever direction comes to his mind, with keys or a gamepad, and once confirms.
struct Presser {
    Stage& stage;
    std::string place;
    bool hasPad;
    std::mt19937 chance{7};

    void Play(int steps, int confirmsIn) {
        static const char* keys[][5] = {{"enter", "upArrow", "downArrow", "leftArrow", "rightArrow"},
                                        {"buttonSouth", "dpad/up", "dpad/down", "dpad/left", "dpad/right"}};
        auto hands = hasPad ? stage.Pad() : stage.Keyboard();
        std::string way;
        for (int i = 0; i < steps; i++) {
            auto* key = keys[hasPad][i == confirmsIn ? 0 : 1 + chance() % 4];
            way += std::string(" ") + key;
            hands.Press(key);
            stage.Step(0.1f);
            hands.Release(key);
            stage.Step(0.25f, i == confirmsIn ? 8 : 2);
            auto trouble = Trouble();
            if (!trouble.empty()) return ADD_FAILURE() << place << ": " << trouble << " after" << way, void();
        }
    }
};

/// Nobody looks at them here, and large ones take longer than all that is played.
struct SmallPictures {
    SmallPictures() { engine::SetPictureDensity(0.25f); }
    ~SmallPictures() { engine::SetPictureDensity(1); }
};

struct Sofa : testing::TestWithParam<std::size_t> {
    SmallPictures small;
};
static constexpr std::size_t parts = 8;  // so that several machines share the rooms
INSTANTIATE_TEST_SUITE_P(Rooms, Sofa, testing::Range(std::size_t(0), parts));

TEST_P(Sofa, AlwaysShowsWhereOneIs) {
    std::vector<std::string> rooms{"ToolRoom", "Start"};
    for (auto& file : engine::ContentNames("scenes/puzzles", ".scene.json")) rooms.push_back(file.substr(7));
    for (std::size_t number = GetParam(); number < rooms.size(); number += parts) {
        Stage stage(rooms[number]);
        GameInput::GameInputManager::Load();
        stage.Step(0.25f, 8);
        Presser{stage, rooms[number], number / parts % 2 > 0}.Play(16, 1);
    }
}

TEST(Windows, AlwaysShowWhereOneIs) {
    SmallPictures small;
    std::pair<const char*, std::vector<std::string>> scenes[] = {
        {"MainMenu", {"Settings and guide", "About us", "Mini games button", "Seasons", "Choose a solar term"}},
        {"Spring",
         {"Pause", "Guide to the keys", "Book button", "Achievement button", "Hint button", "spring/stone-window",
          "season/season-end", "spring/kite-note", "popups/letter", "season/item-story", "Token of grain"}}};
    for (auto& [scene, windows] : scenes) {
        Stage stage(scene);
        GameInput::GameInputManager::Load();
        Journey::CurSceneIsSeason = scene == std::string("Spring");
        PuzzleData::instance().UnlockAll();
        if (GameFlow::UIMainMenu::HasInstance()) GameFlow::UIMainMenu::instance()->RefreshState();
        stage.Step(0.25f, 8);
        Presser{stage, scene, true}.Play(8, 5);
        for (auto& window : windows)
            for (bool hasPad : {false, true}) {
                UIPopupWindowCtrl::HideAll();
                stage.Step(0.25f, 4);
                Open(stage, window);
                Presser{stage, window, hasPad}.Play(12, 8);
            }
    }
}
