// What only the picture room needs: things to drag about, places to drop them, and wind.
#include "engine/names/register.h"
#include "engine/object/world.h"
#include "engine/physics/collider.h"
#include "engine/render/camera.h"
#include "engine/render/sprite_renderer.h"
#include "engine/text/text.h"
#include "engine/ui/handlers.h"

using namespace engine;

namespace PictureRoom {

class Draggable;

/// Takes what is dropped on it, until it is dragged out again.
class DropPlace : public Component, public DropHandler {
public:
    Event<int> onCount;
    void HandleDrop(PointerEvent& event) override;
    void Replace(Ref<Draggable> old, Ref<Draggable> wanted);

private:
    std::array<Ref<Draggable>, 3> held;
    DESCRIBE(DropPlace, (Component), (onCount))
};

/// Follows the pointer while it is dragged; flies back unless a DropPlace has taken it.
class Draggable : public Component, public BeginDragHandler, public DragHandler, public EndDragHandler {
public:
    void OnFirstFrame() override {
        home = object().Position();
        order = Picture().sortingOrder;
    }
    void HandleBeginDrag(PointerEvent&) override {
        StopRoutines();
        if (auto left = std::exchange(place, nullptr)) left->Replace(*this, nullptr);
        Picture().sortingOrder = order;
        Lift(true);
    }
    void HandleDrag(PointerEvent& event) override {
        if (auto camera = Camera::Main())
            object().SetPosition({camera->ToScene(event.position).xy(), object().Position().z});
    }
    void HandleEndDrag(PointerEvent&) override {
        Lift(false);
        if (!place) Start(FlyHome());
    }
    void LieIn(DropPlace& taker, Vec3 spot) {
        place = taker;
        object().SetPosition(spot);
        Picture().sortingOrder = taker.object().Get<SpriteRenderer>()->sortingOrder - 1;  // its foot behind the rim
    }

private:
    SpriteRenderer& Picture() const { return *object().Get<SpriteRenderer>(); }
    /// In the hand it lets the pointer through to what lies beneath.
    void Lift(bool up) {
        object().Get<Collider>()->SetEnabled(!up);
        Picture().sortingLayer = up ? "Drag" : "Default";
    }
    Routine FlyHome() {
        auto from = object().Position();
        for (float time = 0; time < 0.3f; time += now.delta) {
            float part = time / 0.3f;
            object().SetPosition(from + (home - from) * (part * part * (3 - 2 * part)));
            co_await NextFrame();
        }
        object().SetPosition(home);
    }
    Vec3 home;
    int order = 0;
    Ref<DropPlace> place;
    DESCRIBE(Draggable, (Component), ())
};

void DropPlace::Replace(Ref<Draggable> old, Ref<Draggable> wanted) {
    auto spot = std::ranges::find(held, old);
    if (spot == held.end()) return;
    *spot = wanted;
    if (wanted) wanted->LieIn(*this, object().Position() + Vec3{0.32f * float(spot - held.begin() - 1), 0.75f, 0});
    onCount.Raise(int(std::ranges::count_if(held, [](auto& thing) { return bool(thing); })));
}
void DropPlace::HandleDrop(PointerEvent& event) {
    if (auto thing = event.dragged ? event.dragged->Get<Draggable>() : nullptr) Replace(nullptr, thing);
}

/// Writes a number behind the words that its text begins with.
class Counter : public Component {
public:
    void ShowNumber(int number) {
        auto text = object().Get<Text>();
        text->text = text->text.substr(0, text->text.find(':') + 2) + std::to_string(number);
    }
    DESCRIBE(Counter, (Component), (ShowNumber))
};

/// Fills a list with words: each row is a copy of its first child, whose texts take one each.
class WordList : public Component {
public:
    std::vector<std::vector<std::string>> rows;
    void OnFirstFrame() override {
        auto& pattern = *object().Children().at(0);
        for (auto& words : rows) {
            if (words.empty()) continue;
            auto& row = &words == &rows.front() ? pattern : world.Copy(pattern, &object());
            row.name = words.back();
            for (std::size_t i = 0; auto& text : row.GetAllBelow<Text>()) text->text = words.at(i++);
        }
    }
    DESCRIBE(WordList, (Component), (rows))
};

/// Whenever a text comes into sight, a brush writes it anew.
class Brush : public Component {
public:
    float speed = 10;  ///< Characters in a second.
    void OnCreate() override {
        object().Get<Text>()->onPaint.Add(*this, [this](std::vector<Vertex>& corners) {
            for (std::size_t i = 0; i < corners.size(); i++) {
                float written = std::clamp(float(now.scaled - start) * speed - float(i / 6), 0.0f, 1.0f);
                corners[i].colour[3] = std::uint8_t(float(corners[i].colour[3]) * written);
                corners[i].at.y += (1 - written) * 12;
            }
        });
    }
    void OnEnable() override { start = now.scaled; }

private:
    double start = 0;
    DESCRIBE(Brush, (Component), (speed))
};

/// How strongly everything sways.
class Weather : public Component {
public:
    void SetWind(float strength) {
        for (auto& renderer : world.FindAll<SpriteRenderer>())
            if (renderer->values.floats.contains("_Horizontal")) renderer->values.floats["_Horizontal"] = strength;
    }
    DESCRIBE(Weather, (Component), (SetWind))
};

REGISTER(PictureRoom::Draggable)
REGISTER(PictureRoom::DropPlace)
REGISTER(PictureRoom::Counter)
REGISTER(PictureRoom::WordList)
REGISTER(PictureRoom::Brush)
REGISTER(PictureRoom::Weather)

}  // namespace PictureRoom
