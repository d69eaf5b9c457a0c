/*
 * Plays the scenes and their windows by keys or gamepad and measures what they draw. One half
 * presses at random and asks after each press whether the selection is still there and whole in
 * sight; the other compares the boxes of words and controls at several window sizes and in several
 * languages. Both run on a Stage, which has to be loaded first, then prepared, and only then can
 * open a window. Much of what they ask and change is global: the world, the navigation, the size
 * of the screen and the language.
 */
#include <random>

#include "achievements/achievement_manager.h"
#include "engine/application/application.h"
#include "engine/data/files.h"
#include "engine/render/screen_size.h"
#include "engine/render/sprite.h"
#include "engine/text/text_sizes.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/navigation.h"
#include "engine/ui/selectable.h"
#include "engine/ui/selection.h"
#include "front_end/item_story.h"
#include "front_end/main_menu.h"
#include "front_end/poem_panel.h"
#include "input/input_mode.h"
#include "localisation/language.h"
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
    // Having no selection is a fault only while at least one control is found, answers and can be
    // reached.
    if (!navigation.HasSelection())  // a film has no control
        return std::ranges::any_of(engine::world.FindAll<engine::Selectable>(), isOffered) ? "nothing is selected" : "";
    auto& selected = *Selection::Current();
    auto windows = UIPopupWindowCtrl::HasInstance() ? UIPopupWindowCtrl::instance() : nullptr;
    auto top = windows ? windows->CurrentWindow() : nullptr;
    // The close button may be selected only in a window that asks for it by findsCloseButton;
    // elsewhere the next confirm would shut the window under the player.
    if (top && !top->findsCloseButton && windows->btnClose == Ref(selected)) return "the board would close";
    auto area = selected.Get<engine::UIRect>();
    if (!area) return "";
    // Corners 0 and 2 lie opposite each other, so these two give the whole extent on the screen.
    auto low = engine::Canvas::ToScreen(selected, area->Corners()[0]);
    auto high = engine::Canvas::ToScreen(selected, area->Corners()[2]);
    auto mask = selected.GetAbove<engine::Mask>();
    auto view = mask ? mask->object().Get<engine::UIRect>() : nullptr;
    // Under a mask the control has to lie within the mask's area, otherwise within the whole
    // screen.
    auto from = view ? engine::Canvas::ToScreen(selected, view->Corners()[0]) : engine::Vec2{};
    auto to = view ? engine::Canvas::ToScreen(selected, view->Corners()[2]) : engine::screenSize;
    // Rounding and small overhangs are forgiven: with a view that begins at 100, a control that
    // begins at 97 passes and one at 96 doesn't.
    constexpr float hair = 3;
    bool isWhole = low.x >= from.x - hair && low.y >= from.y - hair && high.x <= to.x + hair && high.y <= to.y + hair;
    return isWhole ? "" : selected.name + " is not whole in sight";
}

/// Opened by its button, or where the story does it, by its template. "Book button>Tab 2" goes on in it.
static void Open(Stage& stage, const std::string& window) {
    // Splits at the first '>' and opens the left part before the right: "Book button>Tab 5"
    // presses the book button, lets it settle, then presses the tab. What is on the right may hold
    // a further '>'.
    if (auto page = window.find('>'); page != window.npos) {
        Open(stage, window.substr(0, page));
        return Open(stage, window.substr(page + 1));
    }
    // Has to come before the test for a slash, which this name would pass too, since this panel
    // also needs an item to show.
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
    // Eight frames of a quarter second, so two seconds for the window to arrive before anybody
    // presses or measures.
    stage.Step(0.25f, 8);
}

/// Somebody who pushes into whatever direction comes to his mind, with keys or a gamepad, and once confirms.
struct Presser {
    Stage& stage;
    std::string place;
    bool hasPad;
    // The seed is fixed, so each Presser draws the same directions and a failure comes again in
    // the next run.
    std::mt19937 chance{7};

    // Counts from 0: Play(16, 1) confirms with the second of sixteen presses. The first trouble
    // ends the play, as all later presses would only repeat it, and the message lists the keys
    // that led there.
    void Play(int steps, int confirmsIn) {
        static const char* keys[][5] = {{"enter", "upArrow", "downArrow", "leftArrow", "rightArrow"},
                                        {"buttonSouth", "dpad/up", "dpad/down", "dpad/left", "dpad/right"}};
        auto hands = hasPad ? stage.Pad() : stage.Keyboard();
        std::string way;
        for (int i = 0; i < steps; i++) {
            // hasPad picks the row. Column 0 confirms and 1 to 4 are the directions, hence 1 +
            // chance() % 4. The confirming press draws no number.
            auto* key = keys[hasPad][i == confirmsIn ? 0 : 1 + chance() % 4];
            way += std::string(" ") + key;
            hands.Press(key);
            stage.Step(0.1f);
            hands.Release(key);
            // A confirm may open or close a window, so it gets two seconds to settle, a direction
            // half a second.
            stage.Step(0.25f, i == confirmsIn ? 8 : 2);
            auto trouble = Trouble();
            if (!trouble.empty()) return ADD_FAILURE() << place << ": " << trouble << " after" << way, void();
        }
    }
};

/// Nobody looks at them here, and large ones take longer than all that is played.
struct SmallPictures {
    // The density is global, so the destructor puts it back for the tests that follow.
    SmallPictures() { engine::SetPictureDensity(0.25f); }
    ~SmallPictures() { engine::SetPictureDensity(1); }
};

struct Sofa : testing::TestWithParam<std::size_t> {
    // As a member it is made before the body of the test runs, thus before the first Stage, and
    // goes after the last one.
    SmallPictures small;
};
static constexpr std::size_t parts = 8;  // so that several machines share the rooms
INSTANTIATE_TEST_SUITE_P(Rooms, Sofa, testing::Range(std::size_t(0), parts));

TEST_P(Sofa, AlwaysShowsWhereOneIs) {
    std::vector<std::string> rooms{"ToolRoom", "Start"};
    // Cuts off the seven characters of "scenes/", which leaves names that begin with "puzzles/".
    for (auto& file : engine::ContentNames("scenes/puzzles", ".scene.json")) rooms.push_back(file.substr(7));
    // Each parameter takes every eighth room: 3 plays rooms 3, 11, 19 and so on. Together they
    // play each room once, provided the list has the same order in each run. A parameter beyond
    // the last room plays nothing and passes.
    for (std::size_t number = GetParam(); number < rooms.size(); number += parts) {
        Stage stage(rooms[number]);
        GameInput::GameInputManager::Load();
        stage.Step(0.25f, 8);
        // Keyboard and gamepad take turns within one parameter: room 3 gives 3 / 8 = 0 and the
        // keyboard, room 11 gives 1 and the gamepad, room 19 gives 2 and the keyboard again.
        Presser{stage, rooms[number], number / parts % 2 > 0}.Play(16, 1);
    }
}

// Each scene with what is opened in it, in the forms that Open understands: the name of an object,
// a template with a slash, or a chain with '>'. The names have to match the scenes and templates
// exactly.
static const std::pair<const char*, std::vector<std::string>> scenes[] = {
    {"MainMenu", {"Settings and guide", "About us", "Mini games button", "Seasons", "Spring", "Choose a solar term"}},
    {"Spring",
     {"Pause", "Guide to the keys", "Book button", "Book button>Tab 5", "Achievement button", "Hint button",
      "spring/stone-window", "season/season-end", "spring/kite-note", "popups/letter", "season/item-story",
      "Token of grain"}}};

// Needs a loaded Stage, because it looks for the main menu in it. The menu is refreshed after
// everything is unlocked, or it would go on showing the state from before.
static void Prepare(Stage& stage, const std::string& scene) {
    QvSystem::AchievementManager::Load();
    GameInput::GameInputManager::Load();
    Journey::CurSceneIsSeason = scene == "Spring";
    PuzzleData::instance().UnlockAll();
    if (GameFlow::UIMainMenu::HasInstance()) GameFlow::UIMainMenu::instance()->RefreshState();
    stage.Step(0.25f, 8);
}

TEST(Windows, AlwaysShowWhereOneIs) {
    SmallPictures small;
    for (auto& [scene, windows] : scenes) {
        Stage stage(scene);
        Prepare(stage, scene);
        // The bare scene is played first, before any window lies over it.
        Presser{stage, scene, true}.Play(8, 5);
        for (auto& window : windows)
            for (bool hasPad : {false, true}) {
                // Each window is opened afresh for the keyboard and again for the gamepad, since
                // the confirm in the round before may have closed it or led to another one.
                UIPopupWindowCtrl::HideAll();
                stage.Step(0.25f, 4);
                Open(stage, window);
                Presser{stage, window, hasPad}.Play(12, 8);
            }
    }
}

// ---- how it looks ---------------------------------------------------------------------------------------------------

static std::string PathOf(const Object& object) {
    std::string path = object.name;
    // The length is checked before a name is put in front, so the path may end up longer than 60;
    // the object's own name is always in it.
    for (auto* above = object.Parent(); above && path.size() < 60; above = above->Parent())
        path = above->name + "/" + path;
    return path;
}

/// Canvas units for each pixel of the window.
static float Unit() { return engine::Canvas::height / engine::screenSize.y; }

/// A part of the picture, in those units.
struct Box {
    // Starts inside out, so that the first point added sets both corners. A box without points
    // stays that way, with low above high, and LookAtWords knows blank text by it.
    engine::Vec2 low{INFINITY, INFINITY}, high{-INFINITY, -INFINITY};
    void Add(const Object& object, engine::Vec3 scenePoint) {
        auto at = engine::Canvas::ToScreen(object, scenePoint) * Unit();
        low = {std::min(low.x, at.x), std::min(low.y, at.y)};
        high = {std::max(high.x, at.x), std::max(high.y, at.y)};
    }
    // An edge of more than half the size turns the box inside out, and then it contains no proper
    // box.
    Box Without(engine::Vec2 edge) const { return {low + edge, high - edge}; }
    bool Contains(const Box& other) const {
        return low.x <= other.low.x && low.y <= other.low.y && high.x >= other.high.x && high.y >= other.high.y;
    }
    // Boxes that merely touch don't meet: 0 to 10 and 10 to 20 are apart. Contains, on the other
    // hand, allows equal edges.
    bool Meets(const Box& other) const {
        return low.x < other.high.x && other.low.x < high.x && low.y < other.high.y && other.low.y < high.y;
    }
};
static Box BoxOf(const engine::UIRect& area) {
    Box box;
    for (auto& corner : area.Corners()) box.Add(area.object(), corner);
    return box;
}
// Measures the letters as they are painted, not the area set aside for them. They go into a list
// of its own that is thrown away.
static Box BoxOf(const engine::Text& text) {
    engine::DrawList letters;
    text.Paint(letters, {});
    Box box;
    for (auto& vertex : letters.vertices) box.Add(text.object(), vertex.at);
    return box;
}

/// Whether the player sees it at all, and not just a part in a list that goes on.
static bool IsSeen(const engine::Graphic& graphic) {
    auto mask = graphic.object().GetAbove<engine::Mask>();
    // The alphas multiply: 0.5 in a group of 0.1 gives 0.05 and counts as unseen. Under a mask the
    // whole area has to be inside, so a row cut at the edge of a list isn't judged.
    return graphic.colour.a * graphic.GroupAlpha() > 0.1f && navigation.Reaches(graphic.object()) &&
           (!mask || BoxOf(*mask->object().Get<engine::UIRect>()).Contains(BoxOf(graphic.Area())));
}

/// How far inside a picture the line runs, or the edge, that its words keep clear of.
static const std::map<std::string, engine::Vec2> frames{{"ui/panel", {50, 50}},      {"ui/panel-green", {50, 50}},
                                                        {"ui/panel-dark", {50, 50}}, {"puzzles/sheet", {46, 46}},
                                                        {"menu/tag", {21, 24}},      {"ui/card", {12, 12}},
                                                        {"ui/button", {12, 19}},     {"ui/button-green", {12, 19}},
                                                        {"ui/button-red", {12, 19}}, {"ui/ribbon", {60, 12}},
                                                        {"ui/key", {6, 8}}};

/// The part of a picture that is there for words. Small ones have narrower edges.
static std::optional<Box> InsideOf(const engine::Image& picture) {
    auto frame = frames.find(picture.sprite ? picture.sprite->name : "");
    if (frame == frames.end()) return {};
    auto size = picture.Area().Size();
    auto& border = picture.sprite->border;
    // If the picture is smaller than its two borders together, the frame shrinks with it: borders
    // of 40 and 40 on a shorter side of 60 give 60 / 80 = 0.75.
    float shrinks = border.empty() ? 1 : std::min(1.0f, std::min(size.x, size.y) / (border[0] + border[2]));
    auto box = BoxOf(picture.Area());
    // The width of the box over the picture's own width is its scale on the canvas. An edge of 12
    // that shrinks by 0.75 in a picture drawn at double size becomes 12 * 0.75 * 2 = 18.
    return box.Without(frame->second * (shrinks * (box.high.x - box.low.x) / size.x));
}

static void LookAtWords(const engine::Text& text, std::vector<std::string>& found) {
    auto& object = text.object();
    auto box = BoxOf(text);
    if (box.low.x > box.high.x) return;  // nothing but blanks
    auto say = [&](std::string what) { found.push_back(fmt::format("{} \"{}\" {}", PathOf(object), text.text, what)); };
    auto onScreen = [&](float height) { return engine::Canvas::ToScreen(object, object.ToScene({0, height, 0})); };
    // The height of the letters in real pixels, with all scales applied. Letters of 24 at a scale
    // of 0.7 have 16.8, which is enough on a key but too few elsewhere.
    float pixels = engine::Distance(onScreen(float(ShownSize(text))), onScreen(0));
    auto paper = object.GetAbove<engine::Image>();
    bool isOnKey =
        paper && paper->sprite && (paper->sprite->name == "ui/key" || paper->sprite->name == "ui/pad-button");
    if (pixels < (isOnKey ? 14.9f : 17.9f)) say(fmt::format("has only {} pixels", pixels));
    if (!IsWhole(text)) say("doesn't fit");
    // Climbs from the text itself to the nearest picture that has an entry in frames, and judges
    // by that one alone. Pictures without an entry are passed over.
    for (auto* above = &object; above; above = above->Parent()) {
        auto picture = above->Get<engine::Image>();
        auto inside = picture ? InsideOf(*picture) : std::nullopt;
        if (!inside) continue;
        if (!inside->Contains(box)) say("touches the edge of " + above->name);
        break;
    }
}

static void LookAtControls(std::vector<std::string>& found) {
    constexpr engine::Vec2 shadow{12, 12};  // around each picture
    Box picture{{}, engine::screenSize * Unit()};
    std::vector<std::pair<Ref<engine::Selectable>, Box>> seen;
    for (auto& one : engine::world.FindAll<engine::Selectable>()) {
        auto& object = one->object();
        auto area = object.Get<engine::UIRect>();
        if (!one->IsOn() || !area || !one->target || !IsSeen(*one->target)) continue;
        // Shadows may overlap: areas from 0 to 100 and 80 to 180 shrink to 12 to 88 and 92 to 168,
        // which don't meet.
        auto box = BoxOf(*area).Without(shadow);
        // Left in, it would lie on each control of its window.
        if (box.Contains(picture.Without(shadow))) continue;  // what closes a window by a click beside it
        if (!picture.Contains(box)) found.push_back(PathOf(object) + " reaches out of the picture");
        // Compares with the earlier ones only, so that a pair is reported once. A control inside
        // another may lie on it.
        for (auto& [other, place] : seen)
            if (place.Meets(box) && !object.IsWithin(other->object()) && !other->object().IsWithin(object))
                found.push_back(PathOf(object) + " lies on " + PathOf(other->object()));
        seen.push_back({one, box});
    }
}

/// Arrows alone lead from each control to all others.
static void WalkAround(std::vector<std::string>& found) {
    std::vector<Ref<engine::Selectable>> all, reached;
    for (auto& one : engine::world.FindAll<engine::Selectable>())
        if (one->IsOn() && one->isFound && one->Answers() && one->target && IsSeen(*one->target)) all.push_back(one);
    // Starts from each control in turn, because a way there need not be a way back: if A leads to
    // B and B leads nowhere, A is out of reach from B.
    for (auto& start : all) {
        reached = {start};
        // The list grows while it is walked, so it goes by index; an iterator would not outlive
        // push_back. Since nothing enters twice, the walk ends.
        for (std::size_t i = 0; i < reached.size(); i++)
            for (engine::Vec2 way : {engine::Vec2{0, 1}, {0, -1}, {1, 0}, {-1, 0}}) {
                if (way.x != 0 && reached[i]->object().Get<engine::Slider>()) continue;  // sets it
                auto next = reached[i]->Neighbour(way);
                if (next && !std::ranges::count(reached, next)) reached.push_back(next);
            }
        for (auto& one : all)
            if (!std::ranges::count(reached, one))
                found.push_back(PathOf(one->object()) + " is out of reach from " + start->object().name);
    }
}

/// What somebody who looks at the picture finds wrong with words and controls.
static std::vector<std::string> Blemishes() {
    std::vector<std::string> found;
    for (auto* graphic : engine::SortedGraphics())
        if (auto* text = dynamic_cast<const engine::Text*>(graphic); text && IsSeen(*text)) LookAtWords(*text, found);
    LookAtControls(found);
    WalkAround(found);
    return found;
}

static void LookAround(Stage& stage, const std::string& place) {
    for (engine::Vec2 size : {engine::Vec2{1024, 768}, {1280, 720}, {1600, 900}, {2400, 1080}}) {
        // The size has to be set before the event is raised, and the layouts get two frames to
        // follow before anything is measured.
        engine::screenSize = size;  // the player pulls the window
        engine::onScreenChange.Raise();
        stage.Step(0.25f, 2);
        // These failures don't stop the test, so one run names all blemishes at all sizes.
        for (auto& blemish : Blemishes())
            ADD_FAILURE() << place << " at " << size.x << "x" << size.y << ": " << blemish;
    }
}

// Its tests are registered as Languages/Windows, which keeps them apart from the plain test of the
// suite Windows above.
struct Windows : testing::TestWithParam<QvSystem::LanguageType> {
    SmallPictures small;
};
INSTANTIATE_TEST_SUITE_P(Languages, Windows,
                         testing::Values(QvSystem::LanguageType::En, QvSystem::LanguageType::Cn,
                                         QvSystem::LanguageType::Jp));

TEST_P(Windows, LookWell) {
    for (auto& [scene, windows] : scenes) {
        Stage stage(scene);
        Prepare(stage, scene);
        // Set while the scene already stands, so the texts in it have to change over, not just
        // those opened later.
        QvSystem::StaticLanguage::SetLanguage(GetParam());
        LookAround(stage, scene);
        for (auto& window : windows) {
            UIPopupWindowCtrl::HideAll();
            stage.Step(0.25f, 4);
            Open(stage, window);
            LookAround(stage, window);
        }
    }
}
