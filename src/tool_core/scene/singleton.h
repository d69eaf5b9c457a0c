#pragma once
#include "engine/names/type.h"
#include "engine/object/world.h"

namespace QvTool {

/// What singletons say of themselves in the log.
void LogMissingSingleton(const engine::Type&);
void LogSecondSingleton(Component&);

}  // namespace QvTool

/// An object under which singletons may gather.
struct Singleton_ {
    static Ref<Object> goParent();  ///< Made on first use, and again when it is gone.
};

/// A manager that a scene author places. Code finds it on first use; the first of its kind in a scene wins.
///     class HintManager : public Singleton<HintManager> { ... };
template<class T>
class Singleton : public Component {
public:
    /// None, with an error line, where no scene has one. Ask HasInstance first where that is normal.
    static Ref<T> instance() {
        if (m_instance) return m_instance;
        m_instance = engine::world.Find<T>();
        if (!m_instance)
            QvTool::LogMissingSingleton(engine::Type::Of<T>());
        else if (!std::exchange(m_instance->isInit, true))
            m_instance->Singleton::Begin();  // not a Begin of its own, which is another thing
        return m_instance;
    }
    static bool HasInstance() { return bool(m_instance); }

    virtual bool IsDontDestroy() { return false; }  ///< Whether it survives scene loads.
    virtual void Init() {}                          ///< Once, by the first use or by the creation hook.

    void OnCreate() override {
        if (!m_instance) {
            m_instance = static_cast<T&>(*this);
            if (!isInit) Singleton::Begin();
            isInit = true;
        } else if (m_instance.id() != id()) {
            QvTool::LogSecondSingleton(*this);
            object().SetActive(false);
        }
    }

private:
    void Begin() {
        Init();
        if (IsDontDestroy()) engine::world.KeepForEver(object());
    }
    static inline Ref<T> m_instance;
    bool isInit = false;
    DESCRIBE(Singleton, (Component), ())
};

/// A manager that code makes on demand, on an object of its own. It is there whenever asked for, until the game closes.
template<class T>
class Singleton_Dynamic : public Component {
public:
    static Ref<T> instance() {
        Load();
        return m_instance;
    }
    static void Load() {
        if (m_instance || engine::world.closing) return;
        Object& home = engine::world.NewObject(engine::Type::Of<T>().name);
        m_instance = home.Add<T>();
        if (m_instance->IsDontDestroy()) engine::world.KeepForEver(home);
        m_instance->Init();
    }
    static bool HasInstance() { return bool(m_instance); }

    virtual void Init() {}
    virtual bool IsDontDestroy() { return false; }

private:
    static inline Ref<T> m_instance;
    DESCRIBE(Singleton_Dynamic, (Component), ())
};
