#pragma once
#include "audio/sound_requests.h"
#include "scene_play/pointer_objects.h"

/// A thing of the scene that sounds when it is touched.
///     {"TapPlaySound": {"parms": {"soundName": "Door"}}}
class TapPlaySound : public InputBase, public engine::PointerDownHandler {
public:
    enum class EventType { Press, Click };
    BOOST_DESCRIBE_NESTED_ENUM(EventType, Press, Click)

    EventType triggerType = EventType::Press;
    std::string soundName = "btnSound";  ///< Where `parms` has no name.
    QvTool::ParamsSoundPlay parms;       ///< By default heard from where the object is.

    void SetUpDefaults() override;
    void OnCreate() override;
    void HandlePointerDown(engine::PointerEvent&) override {
        if (triggerType == EventType::Press) parms.Play();
    }
    void OnPointerClick() override {
        if (triggerType == EventType::Click) parms.Play();
    }
    DESCRIBE(TapPlaySound, (InputBase), (triggerType, soundName, parms))
};
