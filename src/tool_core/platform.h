#pragma once
#include <vector>

#include "engine/names/describe.h"
#include "engine/object/object.h"

/// Whether the game runs inside an editor. It never does: scenes are files.
struct X {
    static constexpr bool IsEditor() { return false; }
    static constexpr bool EditorDebug() { return false; }
};

namespace QvTool {

BOOST_DEFINE_ENUM_CLASS(PlatformType, PC, Console, Mobiles)

/// Does something else on computers, consoles and phones, as soon as it is created.
class PlatformBaseMono : public Component {
public:
    static PlatformType CurPlatformType();  ///< Fixed by the first question.
    static bool IsMobiles() { return CurPlatformType() == PlatformType::Mobiles; }
    static bool IsConsole() { return CurPlatformType() == PlatformType::Console; }
    static bool IsPc() { return CurPlatformType() == PlatformType::PC; }
    static constexpr bool isSimulationBuild = true;
    // What designers noted in the global parameters. The start option --platform is what chooses another layout.
    static bool isSimulationCustom();
    static int customPlatform();

    virtual void OnMobiles() = 0;
    virtual void OnPC() = 0;
    virtual void OnConsole() = 0;
    void OnCreate() override;
    DESCRIBE(PlatformBaseMono, (Component), ())
};

/// Makes a copy of the template for this platform.
class PlatformCreatePrefab : public PlatformBaseMono {
public:
    Ref<Object> goParent;  ///< Where it goes; none: below this object.
    Ref<Object> prbMobiles, prbPC, prbConsole;
    bool isChangeLayer = true;
    bool isPrefabSize = false;
    Ref<Object> CurInstance;
    int siblingIndex = -1;  ///< Its place among its siblings; below 0: the last.

    Ref<Object> Parent() { return goParent ? goParent : object(); }
    virtual void CreatePrefab(Ref<Object> prefab);
    void OnMobiles() override { CreatePrefab(prbMobiles); }
    void OnPC() override { CreatePrefab(prbPC); }
    void OnConsole() override { CreatePrefab(prbConsole); }
    DESCRIBE(PlatformCreatePrefab, (PlatformBaseMono),
             (goParent, prbMobiles, prbPC, prbConsole, isChangeLayer, isPrefabSize, CurInstance, siblingIndex))
};

/// The same for several, one after the other; then its work is done and it goes.
class PlatformCreatePrefabs : public PlatformBaseMono {
public:
    using Prefabs = std::vector<Ref<Object>>;
    Ref<Object> goParent;
    Prefabs prbsMobiles, prbsPC, prbsConsole;
    int siblingStartIndex = -1;
    bool isChangeLayer = true;
    bool isPrefabSize = false;

    Ref<Object> Parent() { return goParent ? goParent : object(); }
    virtual void CreatePrefab(const Prefabs&);
    void OnMobiles() override { CreatePrefab(prbsMobiles); }
    void OnPC() override { CreatePrefab(prbsPC); }
    void OnConsole() override { CreatePrefab(prbsConsole); }
    DESCRIBE(PlatformCreatePrefabs, (PlatformBaseMono),
             (goParent, prbsMobiles, prbsPC, prbsConsole, siblingStartIndex, isChangeLayer, isPrefabSize))
};

/// Calls what the scene wires to this platform.
class PlatformDoEvent : public PlatformBaseMono {
public:
    Event<> onEventConsole, onEventMobile, onEventPc;
    void OnMobiles() override { onEventMobile.Raise(); }
    void OnPC() override { onEventPc.Raise(); }
    void OnConsole() override { onEventConsole.Raise(); }
    DESCRIBE(PlatformDoEvent, (PlatformBaseMono), (onEventConsole, onEventMobile, onEventPc))
};

/// Shows one of three objects. One may serve several platforms.
class PlatformActiveObj : public PlatformBaseMono {
public:
    Ref<Object> goMobiles, goPC, goConsole;
    Ref<Object> curShowGo() const { return mShowGo; }
    void SetCurShowGo(Ref<Object>);
    void OnMobiles() override { ShowOnly(goMobiles); }
    void OnPC() override { ShowOnly(goPC); }
    void OnConsole() override { ShowOnly(goConsole); }

private:
    void ShowOnly(Ref<Object>);
    Ref<Object> mShowGo;
    DESCRIBE(PlatformActiveObj, (PlatformBaseMono), (goMobiles, goPC, goConsole))
};

}  // namespace QvTool
