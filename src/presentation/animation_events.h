#pragma once
#include "engine/object/object.h"

/// What a clip calls on its way, handed on to whoever is wired to it. In the clip:
///     "events": [{"time": 0.5, "call": "OnAnimationInt", "with": [3]}]
namespace QvTool {

class QvAnimationEvent : public Component {
public:
    Event<> onAnimEvent;
    void OnAnimationEvent() { onAnimEvent.Raise(); }
    DESCRIBE(QvAnimationEvent, (Component), (onAnimEvent, OnAnimationEvent))
};

class QvAnimationEvent_Float : public Component {
public:
    Event<float> onAnimEvent;
    void OnAnimationFloat(float value) { onAnimEvent.Raise(value); }
    DESCRIBE(QvAnimationEvent_Float, (Component), (onAnimEvent, OnAnimationFloat))
};

class QvAnimationEvent_Int : public Component {
public:
    Event<int> onAnimEvent;
    void OnAnimationInt(int value) { onAnimEvent.Raise(value); }
    DESCRIBE(QvAnimationEvent_Int, (Component), (onAnimEvent, OnAnimationInt))
};

/// Of an object, whatever its call is named.
class QvAnimationEvent_Object : public Component {
public:
    Event<Ref<Object>> onAnimEvent;
    void OnAnimationBool(Ref<Object> value) { onAnimEvent.Raise(value); }
    DESCRIBE(QvAnimationEvent_Object, (Component), (onAnimEvent, OnAnimationBool))
};

class QvAnimationEvent_String : public Component {
public:
    Event<std::string> onAnimEvent;
    void OnAnimationString(const std::string& value) { onAnimEvent.Raise(value); }
    DESCRIBE(QvAnimationEvent_String, (Component), (onAnimEvent, OnAnimationString))
};

class QvAnimationEvent_Toggle : public Component {
public:
    Event<> eventOn, eventOff;
    void OnAnimationToggle(bool value) { (value ? eventOn : eventOff).Raise(); }
    void OnAnimationToggle(int value) { OnAnimationToggle(value != 0); }  ///< Clips may write 1 and 0.
    DESCRIBE(QvAnimationEvent_Toggle, (Component),
             (eventOn, eventOff, (void(bool))OnAnimationToggle, (void(int))OnAnimationToggle))
};

}  // namespace QvTool
