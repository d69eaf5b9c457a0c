#pragma once
#include <string>

#include "engine/object/object.h"

/// Registers its object under a name, by which anybody can find it, also while it is inactive. The first of a name
/// wins.
class QvFindObj : public Component {
public:
    std::string findName;
    bool deactiveOnAwake = false;  ///< Switches the marked object off once it is registered.

    void SetUpDefaults() override { findName = object().name; }
    void OnCreate() override;
    void OnDestroy() override;
    virtual Ref<Object> GetGameObj() { return object(); }

    static Ref<QvFindObj> Get(const std::string& name);
    static Ref<Object> GetObj(const std::string& name);
    static Ref<Object> GetTransform(const std::string& name) { return GetObj(name); }
    DESCRIBE(QvFindObj, (Component), (findName, deactiveOnAwake))
};

/// Registers another object than its own.
class QvFindTarget : public QvFindObj {
public:
    Ref<Object> target;
    Ref<Object> GetGameObj() override { return target ? target : object(); }
    DESCRIBE(QvFindTarget, (QvFindObj), (target))
};

namespace QvTool {

/// Looks an object up by its name and hands it to whoever is wired to it.
class QvFindObjGetEvent : public Component {
public:
    std::string objName;
    Ref<Object> goTarget;
    Event<Ref<Object>> eventOnGet;  ///< Only for another object than the one before.
    void DoGet();
    void OnFirstFrame() override { DoGet(); }
    DESCRIBE(QvFindObjGetEvent, (Component), (objName, goTarget, eventOnGet, DoGet))
};

}  // namespace QvTool
