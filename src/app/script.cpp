/*
 * Plays a text file of steps, one line after the other, as a player would. The constructor listens
 * to the log and turns the file into lines, checked against the table `steps`. From then on Step
 * wakes the routine Play once a frame, and Play does what the table has for each line. Steps that
 * touch things first wait until these have a place in the window, then leave the gesture to Hands.
 * A wait in vain or a wrong word throws, which Step turns into Fail; an unexpected error in the
 * log leads there too.
 */
#include "app/script.h"

#include <iomanip>
#include <sstream>

#include "engine/application/application.h"
#include "engine/data/files.h"
#include "engine/data/log_events.h"
#include "engine/data/random.h"
#include "engine/machine/machine.h"
#include "engine/maths/numbers.h"
#include "engine/object/world.h"
#include "engine/physics/collider.h"
#include "engine/render/screen_size.h"
#include "engine/ui/canvas.h"
#include "engine/ui/hit_test.h"
#include "front_end/open_scene.h"
#include "front_end/scene_loader.h"
#include "input/cursor.h"
#include "input/gameplay_input.h"
#include "tool_core/records/save_packs.h"
#include "ui/popup_windows.h"

using namespace engine;
using Words = Script::Words;

static constexpr float patience = 30;  // seconds

static float Number(const std::string& word) {
    if (auto number = ParseNumber<float>(word)) return *number;
    throw std::runtime_error("not a number: " + word);
}

// ---- what a script sees ---------------------------------------------------------------------------------------------

/// Asks once a frame what is still in the way, until it is nothing.
static Routine WaitUntilNothing(std::function<std::string()> isInTheWay) {
    // The first question comes at once, so what is already in order costs no frame. A question may
    // also act: those of LookAt and Steer set a stick each time they are asked.
    double end = now.real + patience;
    for (auto why = isInTheWay(); !why.empty(); why = isInTheWay()) {
        if (now.real > end) throw std::runtime_error(fmt::format("waited {} seconds in vain: {}", patience, why));
        co_await NextFrame();
    }
}

/// By name, or by path "Row/Slider". What is switched off isn't there.
static Object* ObjectAt(const std::string& path) {
    auto slash = path.find('/');
    auto* object = world.FindObject(path.substr(0, slash)).Get();
    if (object && slash != path.npos) object = object->Child(path.substr(slash + 1));
    return object && object->ActiveInScene() ? object : nullptr;
}

/// Whether the pointer passes through all that lies there: a bar that is away.
static bool IsOutOfReach(const Object& object) {
    for (auto* group = Around<CanvasGroup>().Of(object); group; group = group->Above())
        if (!group->takesPointer) return true;
    return false;
}

/// The middle of what is seen of an object, in window pixels.
static std::optional<Vec2> PlaceOf(const std::string& name) {
    auto* object = ObjectAt(name);
    if (!object || IsOutOfReach(*object)) return {};
    // The interface is placed through its canvas. A thing of the scene needs a camera, and the
    // middle of its collider goes before its position.
    if (auto area = object->Get<UIRect>()) return Canvas::ToScreen(*object, object->ToScene(area->Local().Centre()));
    auto camera = Camera::Main();
    auto collider = object->Get<Collider>();
    if (!camera) return {};
    return camera->ToPixels(collider ? Vec3(collider->Bounds().Centre()) : object->Position());
}

/// Waits until everything that a line names can be touched. A count of 0 takes as many as there are.
static Routine Find(Words words, std::size_t count, std::vector<Vec2>& places) {
    // This is asked anew each frame, so places must be emptied, or those of a turn that failed
    // halfway would count twice.
    co_await WaitUntilNothing([&]() -> std::string {
        places.clear();
        for (std::size_t i = 1; i < words.size(); i++) {
            // Two numbers in a row are a place, with y down. In "drag Farmer 100 200" Farmer is
            // looked up, 100 takes 200 along, and i then skips it: two places. A number with none
            // behind it is taken for a name.
            auto x = ParseNumber<float>(words[i]);
            auto y = x && i + 1 < words.size() ? ParseNumber<float>(words[i + 1]) : std::nullopt;
            auto place = y ? UpsideDown({*x, *y}) - screenRim : PlaceOf(words[i]);
            if (!place) return "there is nothing to touch called " + words[i];
            if (!Rect{0, 0, screenSize.x, screenSize.y}.Contains(*place)) return "out of sight: " + words[i];
            places.push_back(*place);
            i += y.has_value();
        }
        return {};
    });
    if (count && places.size() != count)
        throw std::runtime_error(fmt::format("names {} places, not {}", places.size(), count));
}

/// What "Farmer.Machine" or "Score.Text.text" reads at this moment.
static std::string Read(const std::string& path) {
    struct AsText : Archive {
        std::string text;
        void Value(bool& value) override { text = value ? "true" : "false"; }
        void Value(int& value) override { text = std::to_string(value); }
        void Value(float& value) override { text = NumberText(value); }
        void Value(std::string& value) override { text = value; }
    } reading;
    // "Farmer.Machine" leaves member empty, "Score.Text.text" fills all three. The last part takes
    // the rest, further dots included.
    std::istringstream parts(path);
    std::string name, kind, member;
    std::getline(std::getline(std::getline(parts, name, '.'), kind, '.'), member);
    auto* object = ObjectAt(name);
    // A missing object is an answer like any other, so "until" goes on waiting for it. A missing
    // component or field throws and ends the script.
    if (!object) return "not there";
    for (auto& part : object->Components()) {
        if (part->type().ShortName() != kind) continue;
        if (auto* machine = dynamic_cast<Machine*>(part.get()); machine && member.empty())
            return std::string(machine->ActiveState());
        auto* field = part->type().FindField(member);
        if (!field) throw std::runtime_error("there is no field " + path);
        field->type->walk(reading, field->in(part.get()));
        return reading.text;
    }
    throw std::runtime_error("there is no component " + path);
}

/// What keeps the words after "until" from being true.
static std::string Unlike(const Words& words) {
    bool isHere = ObjectAt(words[1]);
    if (words.back() == "here" || words.back() == "gone")
        return isHere == (words.back() == "here") ? "" : words[1] + (isHere ? " is here" : " is gone");
    auto equals = words[1].find('=');
    // "until Score.Text.text=5" has two words. With blanks around the sign it has four and is
    // refused; a value with blanks needs quotes around the whole word.
    if (equals == words[1].npos || words.size() != 2) throw std::runtime_error("until what?");
    auto is = Read(words[1].substr(0, equals));
    return is == words[1].substr(equals + 1) ? "" : "it is " + is;
}

// ---- steps ----------------------------------------------------------------------------------------------------------

/// What a tap on that thing would hit instead; empty, if nothing lies in front of it.
static std::string InFrontOf(const std::string& name, Vec2 place) {
    auto* wanted = ObjectAt(name);
    if (!wanted) return {};
    if (!QvTool::UIPopupWindowCtrl::CanBeMeant()) return "A window that has only just come";
    auto hits = HitTest(place);
    // Parents and children count as the thing itself, so the label on a button doesn't lie in
    // front of it.
    auto isMeant = [&](const Hit& hit) {
        return hit.object && (hit.object->IsWithin(*wanted) || wanted->IsWithin(*hit.object));
    };
    auto found = std::ranges::find_if(hits, isMeant);
    // At begin the thing is hit first. At end the pointer doesn't meet it at all; then nothing
    // counts as in front, and the tap goes ahead.
    return found == hits.begin() || found == hits.end() ? "" : hits.front().object->name;
}

static Routine Tap(Hands::Touching touching, const Script::Line& line) {
    std::vector<Vec2> places;
    co_await Find(line.words, 1, places);
    co_await WaitUntilNothing([&]() -> std::string {
        auto other = InFrontOf(line.words[1], places[0]);
        return other.empty() ? "" : fmt::format("{} lies in front of {}", other, line.words[1]);
    });
    co_await Hands::Tap(touching, places[0], line.grip);
}
static Routine Drag(Hands::Touching touching, const Script::Line& line) {
    std::vector<Vec2> places;
    co_await Find(line.words, 0, places);
    if (places.size() < 2) throw std::runtime_error("names no way");
    co_await Hands::Drag(touching, places, line.grip);
}
static Routine Pinch(const Script::Line& line) {
    std::vector<Vec2> places;
    // The last word is the factor and must not be looked up: "pinch Map 2" finds Map and passes on
    // 2.
    co_await Find({line.words.begin(), line.words.end() - 1}, 1, places);
    co_await Hands::Pinch(places[0], Number(line.words.back()), line.grip);
}
static Routine Point(const Script::Line& line) {
    std::vector<Vec2> places;
    co_await Find(line.words, 1, places);
    Hands::Point(places[0]);
}
/// Leads the view with the gamepad's right stick, until a thing of the scene is well inside it or the land ends.
static Routine LookAt(const std::string& name) {
    Vec2 before;
    int still = 0;  // frames
    co_await WaitUntilNothing([&]() -> std::string {
        auto place = PlaceOf(name);
        bool isLed = GameInput::GamePlayInput::Controls() && GameInput::GamePlayInput::ActCamera().Enabled();
        // There is nothing to lead if the thing has no place, the view takes no input or the thing
        // belongs to the interface. The order matters: only a place proves that ObjectAt finds
        // something.
        if (!place || !isLed || ObjectAt(name)->Get<UIRect>()) return {};
        auto way = *place / screenSize - Vec2{0.5f, 0.5f};
        // In a window of 1280x720 this is x from about 179 to 1101 and y from about 158 to 562.
        bool isInside = std::abs(way.x) < 0.36f && std::abs(way.y) < 0.28f;
        // Counts the frames in a row in which the thing moved by less than a pixel. Inside, the
        // stick is let go, and the third such frame shows that the view has settled. Outside, the
        // stick is still pushed, and only the 21st means that the view goes no further.
        still = Distance(*place, std::exchange(before, *place)) < 1 ? still + 1 : 0;
        bool rests = still > (isInside ? 2 : 20);
        Hands::RightStick(isInside || rests ? Vec2{} : Normalised(way));
        return rests ? "" : "the view isn't at " + name;
    });
}

/// As players do: fast from afar, carefully at the end.
static Routine Steer(const Script::Line& line) {
    std::vector<Vec2> places;
    // Find accepts no place outside the window, so the view has to be led there first.
    co_await LookAt(line.words[1]);
    co_await Find(line.words, 1, places);
    co_await WaitUntilNothing([&]() -> std::string {
        // The place is looked up each frame, as the thing may move. For bare numbers, or a thing
        // that has gone, the first place stands.
        auto way = PlaceOf(line.words[1]).value_or(places[0]) - GameInput::CursorCtrl::GetCursorPos();
        bool isThere = Length(way) < 4;
        // From 300 pixels away the stick is pushed fully, from 50 by half, from 10 by the least,
        // 0.2. It keeps its position, so it must be set back on arrival.
        Hands::LeftStick(isThere ? Vec2{} : Normalised(way) * std::clamp(Length(way) / 100, 0.2f, 1.0f));
        return isThere ? "" : "the cursor isn't at " + line.words[1];
    });
}
static Routine Press(const char* device, const Script::Line& line) {
    return Hands::Press(device, {line.words.begin() + 1, line.words.end()}, line.grip);
}
static Routine Open(const std::string& scene) {
    // A load under way may finish first. The second wait keeps the next line from looking for
    // things before the new scene is loaded.
    co_await Until([] { return !LoadingManager::HasInstance() || !LoadingManager::instance()->IsLoadingWithSync(); });
    auto load = OpenScene(scene);
    co_await Until([load] { return load->Done(); });
}

/// Pictures and packs lie beside the folders of progress.
static void AddToPack(const std::string& name, const std::string& desc) {
    auto path = dataFolder.parent_path() / name;
    if (!WriteFile(path, QvTool::AddPreset(ReadFile(path).value_or(""), desc)))
        throw std::runtime_error("can't write " + path.string());
}

/// Each step, with the number of words that it needs, its own name among them. Most are done in a moment.
struct Step {
    // This is the least number: ReadLines lets further words pass and leaves them to the step.
    std::size_t words;
    std::function<Routine(const Script::Line&)> play;
    std::function<void(Script&, const Words&)> act = {};
};
static const std::map<std::string_view, Step> steps{
    {"tap", {2, [](auto& line) { return Tap(Hands::Usual(), line); }}},
    {"drag", {3, [](auto& line) { return Drag(Hands::Usual(), line); }}},
    {"touch", {2, [](auto& line) { return Tap(Hands::Finger, line); }}},
    {"swipe", {3, [](auto& line) { return Drag(Hands::Finger, line); }}},
    {"pinch", {3, Pinch}},
    {"point", {2, Point}},
    {"key", {2, [](auto& line) { return Press("<Keyboard>/", line); }}},
    {"mouse", {2, [](auto& line) { return Press("<Mouse>/", line); }}},
    {"pad", {2, [](auto& line) { return Press("<Gamepad>/", line); }}},
    {"steer", {2, Steer}},
    {"wheel", {2, {}, [](auto&, auto& words) { Hands::Wheel(Number(words[1])); }}},
    {"plug", {2, {}, [](auto&, auto& words) { Hands::Plug(words[1]); }}},
    {"release", {1, {}, [](auto&, auto&) { Hands::Release(); }}},

    {"wait", {2, [](auto& line) -> Routine { co_await RealSeconds(Number(line.words[1])); }}},
    {"until", {2, [](auto& line) { return WaitUntilNothing([&line] { return Unlike(line.words); }); }}},

    {"scene", {2, [](auto& line) { return Open(line.words[1]); }}},
    {"seed", {2, {}, [](auto&, auto& words) { engine::random.Seed(std::uint64_t(std::int64_t(Number(words[1])))); }}},
    {"shot", {2, {}, [](auto&, auto& words) { application->Capture("../" + words[1]); }}},
    {"preset", {3, {}, [](auto&, auto& words) { AddToPack(words[1], words[2]); }}},
    {"expect-error", {2, {}, [](auto& script, auto& words) { script.expected.push_back(words[1]); }}},
    {"quit", {1, {}, [](auto&, auto&) { application->Quit(); }}}};

Routine Script::Play() {
    for (auto& line : lines) {
        // Fail names this line, even if the error comes from the log between two steps. The
        // pointer leads into lines, which must not grow while Play runs.
        current = &line;
        std::fprintf(stderr, "%s:%d\n", file.c_str(), line.number);  // should the game end here, its log tells where
        auto& step = steps.at(line.words[0]);
        if (step.play)
            co_await step.play(line);
        else
            step.act(*this, line.words);
        // Even a step that is done in a moment gets a frame, so that the game can answer before
        // the next line.
        co_await NextFrame();
    }
    application->Quit();
}

void Script::Step() {
    if (application->Quits()) return;
    try {
        playing.Step(Moment::Frame);
    } catch (const std::exception& error) {
        Fail(error.what());
    }
}

// Without a current line, as when the file can't be read, the message names the file alone.
// Nothing is thrown: the caller runs on, and Step does nothing more once the application quits.
void Script::Fail(const std::string& why) {
    auto place = current ? fmt::format("{}:{}: {}", file, current->number, current->text) : file;
    std::fprintf(stderr, "%s: %s\n", place.c_str(), why.c_str());
    failed = true;
    application->Quit();
}

// ---- reading --------------------------------------------------------------------------------------------------------

/// Words, of which those with blanks stand in quotes.
static Words Split(const std::string& text) {
    // A # ends the line even within quotes.
    std::istringstream parts(text.substr(0, text.find('#')));
    Words words;
    for (std::string word; parts >> std::quoted(word);) words.push_back(word);
    return words;
}

Words Script::StartOptions(const std::string& file) {
    std::istringstream text(ReadFile(file).value_or(""));
    Words options;
    for (std::string line; std::getline(text, line);)
        if (line.starts_with("--")) std::ranges::copy(Split(line), std::back_inserter(options));
    return options;
}

void Script::ReadLines(const std::string& whole) {
    std::istringstream text(whole);
    Line line;
    for (line.number = 1; std::getline(text, line.text); line.number++) {
        line.words = Split(line.text);
        // One Line serves all turns, so the grip of the line before must be cleared.
        line.grip = {};
        if (line.words.empty() || line.text.starts_with("--")) continue;
        if (line.words[0] == "hold") {
            line.grip.holds = true;
            line.words.erase(line.words.begin());
        }
        // "tap Farmer for 2" becomes "tap Farmer" with a grip of 2 seconds. If no number follows,
        // "for" stays an ordinary word. More than two words are required, so that the step's name
        // remains.
        if (auto size = line.words.size(); size > 2 && line.words[size - 2] == "for")
            if (auto seconds = ParseNumber<float>(line.words.back())) {
                line.grip.seconds = *seconds;
                line.words.resize(size - 2);
            }
        // The line is kept before it is checked, so that Fail can show it. A lone "hold" has no
        // words left and counts as no step.
        lines.push_back(line);
        auto step = line.words.empty() ? steps.end() : steps.find(line.words[0]);
        if (step != steps.end() && line.words.size() >= step->second.words) continue;
        current = &lines.back();
        return Fail("there is no such step");
    }
}

// Play is created before lines is filled below. Its body must not run before the first Step, or it
// would find nothing to play.
Script::Script(const std::string& name) : file(name), playing(Play()) {
    listening = logged.Add({}, [this](const LogEntry& entry) {
        if (entry.level != LogLevel::Error && entry.level != LogLevel::Exception) return;
        // Each "expect-error" names a part of the message and excuses one entry, for it is struck
        // off when used. It must be played before the error comes, and a second error of the kind
        // needs a second line.
        auto known =
            std::ranges::find_if(expected, [&](auto& part) { return entry.condition.find(part) != std::string::npos; });
        if (known != expected.end())
            expected.erase(known);
        else
            Fail("unexpected in the log: " + entry.condition);
    });
    if (auto text = ReadFile(file))
        ReadLines(*text);
    else
        Fail("there is no such script");
}

// The listener holds this, so it must not outlive the script.
Script::~Script() { logged.Remove(listening); }
