#pragma once
#include "content_tables/hints.h"
#include "scene_play/flow_collect_item.h"

namespace GameFlow {

/// Helps whoever is stuck: as long as a wish is open, its hint reveals one line after another. What is revealed stays
/// so, also after a restart.
class HintManager : public Singleton<HintManager> {
public:
    using Lines = ModelHint::Lines;
    std::vector<Ref<Flow_CollectItem>> hintItems;   ///< What a hint may point at. Empty: all that its scene has.
    static inline StaticEvent<Lines> eventOnHints;  ///< All revealed lines, whenever they have changed.

    /// The hint of a wish begins or ends. False where there is no such hint, or nobody to give it.
    static bool LoginHint(std::string_view id);
    static void LogoutHint(std::string_view id);
    /// Leaves the present hint for another; each may be empty. Who asks stands in the log where there is no such hint.
    static void ChangeHint(std::string& present, const std::string& id, AnyRef asker);

    int curCount() const { return int(curFlowHints.size()); }
    bool HasHint() const { return !curFlowHints.empty(); }
    const std::vector<ModelHint*>& GetHintModels() const { return curFlowHints; }
    Lines GetHints() const;         ///< All revealed lines, the oldest wish first.
    bool HasWords() const;          ///< One of them is more than pictures.
    float GetNextHintTime() const;  ///< Seconds until the next line; 0 when none is to come.
    static std::vector<std::string_view> MarkIds(std::string_view line);  ///< Of the things that it shows as icons.
    Ref<Flow_CollectItem> GetItem(std::string_view markId) const;
    std::vector<Ref<Flow_CollectItem>> Missing() const;  ///< What open wishes ask for and nobody has found.
    void GMNextHint();  ///< For testers: the next frame reveals the oldest wish's next line.

    void OnCreate() override;
    void OnUpdate() override;

private:
    bool Login(ModelHint*);
    void Logout(ModelHint*);
    std::vector<ModelHint*> curFlowHints;
    bool hasRefresh = false;
    DESCRIBE(HintManager, (Singleton<HintManager>), (hintItems, GMNextHint))
};

/// Tells the scene that there is something to read, so that the hint button may come, wave and go.
class HintListener : public Component {
public:
    enum class State { None, New, Add, Clear };
    Event<> onNewHint;    ///< A wish has a hint, where there was none.
    Event<> onAddHint;    ///< There is more to read.
    Event<> onClearHint;  ///< No wish is open.

    void SetState(State);
    void OnFirstFrame() override;

private:
    void OnHints(int count);
    State mState = State::None;
    int preHintCount = 0;
    DESCRIBE(HintListener, (Component), (onNewHint, onAddHint, onClearHint))
};

}  // namespace GameFlow
