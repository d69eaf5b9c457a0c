#pragma once
#include <map>

#include "engine/machine/machine.h"
#include "engine/render/sprite_renderer.h"
#include "tool_core/tables/data_table.h"

/// A picture that takes part in the colour steps of its group while it is on.
class SprColorTarget : public Component {
public:
    Ref<engine::SpriteRenderer> sprite;  ///< By default its own.
    std::string groupName = "Default";
    const std::string& GroupName() const { return groupName; }
    void SetColor(engine::Colour);

    void SetUpDefaults() override { sprite = object().Get<engine::SpriteRenderer>(); }
    void OnEnable() override;
    void OnDisable() override;
    DESCRIBE(SprColorTarget, (Component), (sprite, groupName, SetColor))
};

/// Leads a group of pictures through numbered colours, as a story goes on: blossoms that deepen with every wish. The
/// first step that is asked for shows at once. For each later one the machine gets "fromColor", "toColor" and
/// "fadeTime", and enters its state "Fade", which has to lead the colour there through SetColor.
///     {"SprColorManager": {"managerName": "Blossoms", "tableColorInfo": [["#ffffff", 0], ["#ffd0dc", 2]]}}
class SprColorManager : public Component {
public:
    using Colour = engine::Colour;
    using Targets = std::vector<Ref<SprColorTarget>>;
    struct ColorInfo {
        Colour color{0, 0, 0, 0};
        float fadeTime = 0;
        DESCRIBE(ColorInfo, (), (color, fadeTime))
    };
    using TableColorInfo = QvTool::DataTable<ColorInfo>;

    static constexpr const char* DefaultName = "Default";
    std::string managerName = DefaultName;  ///< The group that it colours.
    Ref<engine::Machine> fsm;               ///< By default its own.
    Colour fromColor;                       ///< As last written by SetColor.
    bool isFirstSet = true;
    TableColorInfo tableColorInfo;  ///< The first row is step 1.

    void FsmToStep(int step);
    void SetToStep(int step);  ///< At once.
    void SetColor(Colour);
    ColorInfo GetColorInfo(int step) const;
    Colour GetColor(int step) const { return GetColorInfo(step).color; }
    float GetFadeTime(int step) const { return GetColorInfo(step).fadeTime; }

    void SetFSMFromValue(Colour value) { SetFSMColor("fromColor", value); }
    void SetFsmToValue(Colour value) { SetFSMColor("toColor", value); }
    void SetFSMFadeTime(float);
    void SetFSMColor(std::string_view name, Colour);

    static void AddTarget(SprColorTarget&);
    static void RemoveTarget(SprColorTarget&);
    static std::string ConvertName(const std::string& name) { return name.empty() ? DefaultName : name; }
    const Targets* GetTargets() const;  ///< None where nobody belongs to its group.

    void SetUpDefaults() override { fsm = object().Get<engine::Machine>(); }

private:
    static inline std::map<std::string, Targets> dictTarget;
    DESCRIBE(SprColorManager, (Component),
             (managerName, fsm, fromColor, isFirstSet, tableColorInfo, FsmToStep, SetToStep, SetColor))
};
