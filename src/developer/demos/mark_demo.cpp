// What the marks of fields are made for, as tool_core/marks.h tells them.
#include <fmt/format.h>

#include "engine/data/log.h"
#include "engine/names/register.h"

using engine::LogInfo;

namespace QvTool {

/// Fields that would show under conditions, and with buttons.
class Demo_PropertyAttribute : public Component {
public:
    // Add counts it up and Nav counts it down, and it may go below zero.
    int intValue = 0;
    float timeScale = 1, time = 0;
    std::string tip = "<--- Stay with 'Tip' !";
    bool show1 = false, hide1 = true, show2 = false;
    int intShow1 = 0, intShow2 = 0, intShow3 = 0, intShow4 = 0;
    Ref<Object> find1;

    void Add() {
        LogInfo("add");
        intValue++;
    }
    void Nav() {
        LogInfo("nav");
        intValue--;
    }
    // True only while hide1 is set and both show1 and show2 are off. The initial values give true;
    // setting either show1 or show2 is enough to make it false, whatever hide1 says.
    bool HideTest1() const { return !show1 && !show2 && hide1; }
    // HideTest1 isn't listed, so the description knows the fields and the two actions but not the
    // condition.
    DESCRIBE(Demo_PropertyAttribute, (Component),
             (intValue, timeScale, time, tip, show1, intShow1, hide1, intShow2, show2, intShow3, intShow4, find1, Add,
              Nav))
};

REGISTER(QvTool::Demo_PropertyAttribute)

namespace Demo {

/// Fields that would have several marks, and lists to choose from.
class DemoMultiAttributes : public Component {
public:
    std::string title, title2, content = "content at here!", popupString;
    int amount = 1, amount2 = 1, intValue100 = 0, intValue300 = 0, mbField1 = 0, mbField2 = 0, mbField3 = 0,
        deField1 = 0, deField2 = 0, colorInfo = 0, colorInfoBox = 0, popupInt = 0;
    bool showContent = false;
    Event<> eventContent;

    void Log1() { LogInfo("Log1"); }
    void Log2() { LogInfo("Log2"); }
    void Log3() { LogInfo("Log3"); }
    // The number comes from the caller: Log4(3) writes "Log4 - index is 3".
    void Log4(int index) { LogInfo(fmt::format("Log4 - index is {}", index)); }
    // Writes popupString as it stands, without looking it up among the ids; while it is empty, the
    // line ends after "is".
    void LogString() { LogInfo("current popupstring is " + popupString); }
    // popupInt starts at 0, which is none of the ids in GetIntIds, so 0 is written until another
    // value has been set.
    void LogInt() { LogInfo(fmt::format("current popupint is {}", popupInt)); }

    // Pairs with GetStringIds by position: "B - this is B" at index 1 belongs to the id "B" at
    // index 1. Whoever adds, removes or moves an entry must do the same in the other list.
    static std::vector<std::string> GetStringDesc() { return {"A - this is a", "B - this is B", "C - this is C"}; }
    static std::vector<std::string> GetStringIds() { return {"A", "B", "C"}; }
    // Paired in the same way with GetIntIds: index 2 holds "1003 - gh" here and 1003 there.
    static std::vector<std::string> GetIntDesc() { return {"1001 - abcd", "1002 - ef", "1003 - gh"}; }
    static std::vector<int> GetIntIds() { return {1001, 1002, 1003}; }
    DESCRIBE(DemoMultiAttributes, (Component),
             (title, amount, title2, amount2, showContent, content, eventContent, intValue100, intValue300, mbField1,
              mbField2, mbField3, deField1, deField2, colorInfo, colorInfoBox, popupString, popupInt, Log1, Log2, Log3,
              Log4, LogString, LogInt))
};

REGISTER(QvTool::Demo::DemoMultiAttributes)

}  // namespace Demo

}  // namespace QvTool
