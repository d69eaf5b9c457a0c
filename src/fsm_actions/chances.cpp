// Chance decides: each choice is as likely as its weight.
#include "engine/machine/field.h"
#include "tool_core/tools.h"

using engine::AtOnce, engine::Field;

namespace QvTool {

// Copies the weights in the order of the list, so that the index drawn by `QvTools::Odds` fits
// `infos` too. The result points into the caller's own list and holds as long as that list is
// unchanged. An empty list gives null without drawing, which both callers check.
template<class Info>
static const Info* Draw(const std::vector<Info>& infos) {
    std::vector<float> weights;
    for (auto& one : infos) weights.push_back(one.weight);
    return infos.empty() ? nullptr : &infos[std::size_t(QvTools::Odds(weights))];
}

namespace Actions {

/// Sends one of several events.
class PM_Odds : public AtOnce {
public:
    struct PM_OddInfo {
        // Choices start out equal: with two untouched entries, neither is preferred.
        Field<float> weight = 100;
        engine::EventField doEvent;
        DESCRIBE(PM_OddInfo, (), (weight, doEvent))
    };
    std::vector<PM_OddInfo> oddInfos;

protected:
    void Do() override {
        if (auto* drawn = Draw(oddInfos)) Send(drawn->doEvent);
    }
    DESCRIBE(PM_Odds, (AtOnce), (oddInfos))
};
REGISTER(QvTool::Actions::PM_Odds)

}  // namespace Actions

/// Gives a variable one of several values.
template<class T>
class PM_OddsSet : public AtOnce {
public:
    struct PM_OddInfo {
        Field<float> weight = 100;
        Field<T> value;
        DESCRIBE(PM_OddInfo, (), (weight, value))
    };
    std::vector<PM_OddInfo> oddInfos;
    Field<T> storeValue;

protected:
    void Do() override {
        // With no choices the variable keeps what it had.
        if (auto* drawn = Draw(oddInfos)) storeValue.Set(drawn->value);
    }
    DESCRIBE(PM_OddsSet, (AtOnce), (oddInfos, storeValue))
};
using PM_OddsSetFloat = PM_OddsSet<float>;
using PM_OddsSetInt = PM_OddsSet<int>;
using PM_OddsSetString = PM_OddsSet<std::string>;
// A template can't be registered without its type, so a further type needs an alias above and a
// row here. These names lie in `QvTool`, while `PM_Odds` lies in `QvTool::Actions`.
REGISTER(QvTool::PM_OddsSetFloat)
REGISTER(QvTool::PM_OddsSetInt)
REGISTER(QvTool::PM_OddsSetString)

}  // namespace QvTool
