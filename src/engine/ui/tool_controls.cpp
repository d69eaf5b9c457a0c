/*
 * Gives each request for a control the next slot in a list that one ToolCanvas keeps, so a control
 * is known from frame to frame by its place in the order of calls, not by its text or area. The
 * first request of a frame starts again at slot 0, and the late update hides the slots that were
 * not reached. Events of the controls only note which object was touched; the request reads that
 * note, and the late update wipes it.
 */
#include "engine/ui/tool_controls.h"

#include <typeindex>

#include "engine/names/register.h"
#include "engine/ui/fields.h"
#include "engine/ui/image.h"

namespace engine {

/// Keeps the controls, in the order in which they are asked for.
class ToolCanvas : public Component {
public:
    Ref<Object> home;  ///< Where the next ones stand; none: here.

    static ToolCanvas& Get() {
        if (auto present = world.Find<ToolCanvas>()) return *present;
        auto& home = world.NewObject("Tool controls");
        auto& canvas = home.Add<Canvas>();
        canvas.sortingOrder = 1000;  // over the game's own
        return home.Add<ToolCanvas>();
    }

    /// The next one. `wire` prepares it, where there was none of that kind yet.
    template<class Control>
    Control& Next(const Rect& area, auto wire) {
        BeginFrame();
        // No control has the type void, so a new slot is sure to be built below.
        if (used == controls.size()) controls.push_back({typeid(void), {}});
        auto& [kind, object] = controls[used++];
        // A slot is used again only if it held the same kind and its object still lives. If a
        // Label now stands where a Button was, the button's object is destroyed and a new one is
        // made and wired.
        if (std::exchange(kind, typeid(Control)) != typeid(Control) || !object) {
            if (object) world.Destroy(*object);
            object = Make();
            // Make has already added an Image, which is the very control that a Label asks for.
            wire(*object->GetOrAdd<Control>());
        }
        object->SetParent(home ? home.Get() : &this->object(), false);
        object->SetActive(true);
        auto place = object->Get<UIRect>();
        place->SetSize(area.Size());
        // Areas count y downwards, the canvas upwards: y = 10 becomes -10, measured from the upper
        // left corner that Make sets as anchor and pivot.
        place->SetAnchoredPosition({area.x, -area.y});
        return *object->Get<Control>();
    }
    auto Touching(Component& control) {
        return [canvas = Ref(*this), self = Ref<Object>(control.object())](auto...) {
            if (canvas) canvas->touched = self;  // a control that stands elsewhere may outlive it
        };
    }
    bool Touched(const Component& control) const { return touched && touched->id() == control.object().id(); }

    void OnLateUpdate() override {
        // Needed when nobody has asked in this frame: `used` would still be the last frame's count
        // and keep those controls visible.
        BeginFrame();
        for (auto i = used; i < controls.size(); i++)
            if (controls[i].second) controls[i].second->SetActive(false);
        touched = {};
    }

private:
    void BeginFrame() {
        if (std::exchange(frame, now.frame) != now.frame) used = 0;
    }
    Object& Make() {
        auto& made = world.NewObject("Control", &object());
        auto& place = made.Add<UIRect>();
        place.SetAnchors({{0, 1}, {0, 1}});
        place.SetPivot({0, 1});
        made.Add<Image>().colour.a = 0.8f;
        auto& words = world.NewObject("Words", &made);
        auto& text = words.Add<Text>();
        text.Area().SetAnchors({{0, 0}, {1, 1}});
        text.Area().SetSizeDelta({});
        text.size = 20;
        text.colour = {0.2f, 0.2f, 0.2f, 1};
        text.takesPointer = false;
        return made;
    }

    std::vector<std::pair<std::type_index, Ref<Object>>> controls;
    std::size_t used = 0;  // in this frame
    std::uint64_t frame = 0;
    Ref<Object> touched;  // by the player, in this frame
    DESCRIBE(ToolCanvas, (Component), ())
};

ToolControls::Within::Within(Object& area) {
    if (area.Get<UIRect>()) ToolCanvas::Get().home = area;
}
ToolControls::Within::~Within() { ToolCanvas::Get().home = {}; }

static Text& Words(const Component& control) { return *control.object().GetBelow<Text>(); }

void ToolControls::Label(const Rect& area, const std::string& text) {
    Words(ToolCanvas::Get().Next<Image>(area, [](Image& back) { back.takesPointer = false; })).text = text;
}

bool ToolControls::Button(const Rect& area, const std::string& text) {
    auto& canvas = ToolCanvas::Get();
    // The handler is added while wiring, once for each object; added at each request, it would
    // pile up frame by frame.
    auto& button =
        canvas.Next<engine::Button>(area, [&](engine::Button& made) { made.onClick.Add(made, canvas.Touching(made)); });
    Words(button).text = text;
    return canvas.Touched(button);
}

std::string ToolControls::TextField(const Rect& area, const std::string& text) {
    auto& field = ToolCanvas::Get().Next<InputField>(area, [](InputField& made) { made.line = Words(made); });
    // While this field listens, the caller's text is not set, or it would replace what is being
    // typed.
    if (InputField::Listening() != Ref<InputField>(field)) field.Set(text);
    return field.Value();
}

float ToolControls::ScrollBar(const Rect& area, float value, float handle, float low, float high) {
    auto& canvas = ToolCanvas::Get();
    auto& bar = canvas.Next<Slider>(area, [&](Slider& made) {
        made.onChange.Add(made, canvas.Touching(made));
        auto& knob = world.NewObject("Handle", &made.object()).Add<Image>();
        knob.colour = {0.4f, 0.4f, 0.4f, 1};
        knob.takesPointer = false;
        made.handle = knob.Area();
    });
    // With a range of 0 to 100, a handle of 20 and an area 200 wide, the value runs from 0 to 80
    // and the handle is 40 wide. It is never narrower than 8.
    bar.least = low;
    bar.most = std::max(low, high - handle);
    bar.handle->SetSize({std::max(8.0f, area.width * handle / (high - low)), area.height});
    // Quietly, because onChange is wired to mark the bar as touched by the player. After a real
    // touch the caller's value is passed over, and the player's is returned.
    if (!canvas.Touched(bar)) bar.SetQuietly(value);
    return bar.Value();
}

REGISTER(engine::ToolCanvas)

}  // namespace engine
