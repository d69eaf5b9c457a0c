// What only the picture room needs: things to drag about, places to drop them, night and wind.
#include "engine/maths/interpolate.h"
#include "engine/names/register.h"
#include "engine/object/world.h"
#include "engine/physics/collider.h"
#include "engine/render/camera.h"
#include "engine/render/light.h"
#include "engine/render/sprite_renderer.h"
#include "engine/text/text.h"
#include "engine/ui/handlers.h"

using namespace engine;

namespace PictureRoom {

/// Follows the pointer while it is dragged; flies back unless a DropPlace has taken it.
class Draggable : public Component, public BeginDragHandler, public DragHandler, public EndDragHandler {
public:
    Event<> onTaken;
    void OnFirstFrame() override { home = object().Position(); }
    void HandleBeginDrag(PointerEvent&) override {
        taken = false;
        Lift(true);
    }
    void HandleDrag(PointerEvent& event) override {
        if (auto camera = Camera::Main())
            object().SetPosition({camera->ToScene(event.position).xy(), object().Position().z});
    }
    void HandleEndDrag(PointerEvent&) override {
        Lift(false);
        if (!taken) Start(FlyHome());
    }
    void Take(Vec3 place) {
        taken = true;
        object().SetPosition(place);
        onTaken.Raise();
    }

private:
    /// In the hand it lets the pointer through to what lies beneath.
    void Lift(bool up) {
        if (auto collider = object().Get<Collider>()) collider->SetEnabled(!up);
        if (auto picture = object().Get<SpriteRenderer>()) picture->sortingLayer = up ? "Drag" : "Default";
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
    bool taken = false;
    DESCRIBE(Draggable, (Component), (onTaken))
};

/// Takes what is dropped on it.
class DropPlace : public Component, public DropHandler {
public:
    int held = 0;
    Event<int> onCount;
    void HandleDrop(PointerEvent& event) override {
        for (auto& thing : event.dragged ? event.dragged->GetAll<Draggable>() : std::vector<Ref<Draggable>>())
            thing->Take(object().Position() + Vec3{-0.5f + 0.5f * float(held % 3), 0.45f, 0});
        if (event.dragged) onCount.Raise(++held);
    }
    DESCRIBE(DropPlace, (Component), (held, onCount))
};

/// Writes a number behind the words that its text begins with.
class Counter : public Component {
public:
    void ShowNumber(int number) {
        auto text = object().Get<Text>();
        text->text = text->text.substr(0, text->text.find(':') + 2) + std::to_string(number);
    }
    DESCRIBE(Counter, (Component), (ShowNumber))
};

/// Day and night over a while, and how strongly everything sways.
class Weather : public Component {
public:
    Ref<Light> sky;
    Ref<Object> lanterns;
    Colour day{1, 1, 1, 1}, night{0.36f, 0.42f, 0.72f, 1};

    void SetNight(bool on) { Start(Turn(on)); }
    void SetWind(float strength) {
        for (auto& renderer : world.FindAll<SpriteRenderer>())
            if (renderer->values.floats.contains("_Horizontal")) renderer->values.floats["_Horizontal"] = strength;
    }

private:
    Routine Turn(bool toNight) {
        auto from = sky->colour, to = toNight ? night : day;
        if (toNight) lanterns->SetActive(true);
        for (float time = 0; time < 1.5f; time += now.delta) {
            sky->colour = LerpUnclamped(from, to, time / 1.5f);
            co_await NextFrame();
        }
        sky->colour = to;
        if (!toNight) lanterns->SetActive(false);
    }
    DESCRIBE(Weather, (Component), (sky, lanterns, day, night, SetNight, SetWind))
};

REGISTER(PictureRoom::Draggable)
REGISTER(PictureRoom::DropPlace)
REGISTER(PictureRoom::Counter)
REGISTER(PictureRoom::Weather)

}  // namespace PictureRoom
