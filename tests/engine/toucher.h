/*
 * Test components that stand in for real controls: each pointer handler passes its own word to
 * Note, which appends the object's name and that word to one log shared by all Touchers and
 * Draggers. A test sends events, then compares what Take returns; taking empties the log, so the
 * next call gives only what came since.
 */
#pragma once
#include <string>

#include "engine/object/world.h"
#include "engine/reset.h"
#include "engine/ui/pointer_event.h"

/// Writes down what it hears of the pointer, and does one deed at one of them: "drag: off".
class Toucher : public Component,
                public engine::PointerEnterHandler,
                public engine::PointerExitHandler,
                public engine::PointerDownHandler,
                public engine::PointerUpHandler,
                public engine::PointerClickHandler {
public:
    static inline std::string log;
    static inline const bool resets = engine::AtReset([] { log.clear(); });
    static inline engine::Vec2 clickedAt;
    static std::string Take() { return std::exchange(log, {}); }

    std::string doing;
    void HandlePointerEnter(engine::PointerEvent&) override { Note("enter"); }
    void HandlePointerExit(engine::PointerEvent&) override { Note("exit"); }
    void HandlePointerDown(engine::PointerEvent&) override { Note("down"); }
    void HandlePointerUp(engine::PointerEvent&) override { Note("up"); }
    void HandlePointerClick(engine::PointerEvent& event) override {
        clickedAt = event.position;
        Note("click");
    }

protected:
    // The entry is logged before the deed, as the deed may destroy or switch off the very object
    // whose name is read. With doing at "down: off", a press logs "down" and then switches the
    // object off while its handler is still running.
    void Note(std::string what) {
        log += object().name + " " + what + ", ";
        if (doing == what + ": destroy") engine::world.Destroy(object());
        if (doing == what + ": off") object().SetActive(false);
    }
    DESCRIBE(Toucher, (Component), (doing))
};

/// The same for one that can be dragged, and dropped on.
class Dragger : public Toucher,
                public engine::BeginDragHandler,
                public engine::DragHandler,
                public engine::EndDragHandler,
                public engine::DropHandler {
public:
    void HandleBeginDrag(engine::PointerEvent&) override { Note("begin"); }
    void HandleDrag(engine::PointerEvent&) override { Note("drag"); }
    void HandleEndDrag(engine::PointerEvent& event) override { Note(event.dragging ? "end" : "end?"); }
    void HandleDrop(engine::PointerEvent&) override { Note("drop"); }
    DESCRIBE(Dragger, (Toucher), ())
};
