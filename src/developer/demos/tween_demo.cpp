/*
 * Plays tweeners on demand, either there and back or along the curves that the tools share. One
 * component steps an index through those curves and replays its whole set of tweeners with the
 * chosen one; another clones a player for each curve, so that they can be watched together. Both
 * fetch a curve and its name by index, and both read how many there are on their first frame.
 */
#include "animation/play_tween.h"
#include "engine/names/register.h"
#include "engine/text/text.h"
#include "tool_core/tools.h"
#include "tool_core/ui_extensions.h"

namespace QvTool {

namespace Demo {

/// Plays a set of tweeners there and back.
class Demo_Tween : public Component {
public:
    Ref<QvPlayTween> twn;
    Ref<engine::Text> textCallBack;
    std::string text;
    bool isadd = false;  ///< It has played before.

    void Play(bool isDir) {
        // The exchange returns the old flag, so `resetOnPlay` is set on the first call alone, and
        // before the tween starts.
        if (!std::exchange(isadd, true)) twn->resetOnPlay = true;
        twn->Play(isDir);
        text = isDir ? "forward" : "back";
    }
    void QvDebug() {
        engine::LogInfo(" ---------Play Tween----------");
        twn->PlayForward();
    }
    void QvEditor() {
        // Appends to what `Play` left in `text`: after `Play(true)` the line reads "forward
        // finished!!".
        text += "   finished!!";
        QvExtension::SetText(textCallBack, text);
    }
    DESCRIBE(Demo_Tween, (Component), (twn, textCallBack, text, isadd, Play, QvDebug, QvEditor))
};

REGISTER(QvTool::Demo::Demo_Tween)

}  // namespace Demo

}  // namespace QvTool

namespace QvDemo {

using QvTool::QvCurvesObj, QvTool::QvTweenerBase;

static void PlayBy(QvTweenerBase& tweener, const engine::Curve& curve) {
    tweener.tweenParams.animationCurve = curve;
    tweener.RePlayForward();
}

/// Goes through the shared curves, one after the other.
class Demo_Curves : public Component {
public:
    std::vector<Ref<QvTweenerBase>> twns;
    Ref<engine::Text> txtInfo;
    int index = 0, max = 0;

    // Counted once; curves added later are not reached by stepping.
    void OnFirstFrame() override { max = int(QvCurvesObj::instance()->infos.size()); }
    void OnClickNext() { Show(index + 1); }
    // Adding `max` first keeps the sum from going negative, as % would keep the sign: with 5
    // curves, index 0 gives 0 - 1 + 5 = 4, the last.
    void OnClickPre() { Show(index - 1 + max); }
    void Play() {
        auto info = QvCurvesObj::GetCurveInfo(index);
        txtInfo->text = info.name;
        for (auto& tweener : twns) PlayBy(*tweener, info.curve);
    }
    void SetDuration(float dur) {
        for (auto& tweener : twns) tweener->SetTime(dur);
    }

private:
    void Show(int next) {
        // Without curves, or before the first frame has counted them, the % below would divide by
        // zero.
        if (max == 0) return;
        index = next % max;
        Play();
    }
    DESCRIBE(Demo_Curves, (Component), (twns, txtInfo, index, max, OnClickNext, OnClickPre, Play, SetDuration))
};

class Demo_CurvesPlayer : public Component {
public:
    Ref<engine::Text> txtName;
    Ref<QvTweenerBase> twn;

    void Init(const std::string& name, const engine::Curve& curve) {
        txtName->text = name;
        twn->tweenParams.animationCurve = curve;
    }
    void Play() { twn->RePlayForward(); }
    DESCRIBE(Demo_CurvesPlayer, (Component), (txtName, twn, Play))
};

/// All of them side by side.
class Demo_CurvesCreater : public Component {
public:
    Ref<Demo_CurvesPlayer> cp01;
    std::vector<Ref<Demo_CurvesPlayer>> allCps;

    void OnFirstFrame() override {
        // The template is itself the player of curve 0, so the loop starts at 1 and each clone
        // lands at the place of its curve.
        allCps.push_back(cp01);
        for (int i = 1; i < int(QvTool::QvCurves::Curves().size()); i++) {
            allCps.push_back(QvTool::QvExtension::Clone(cp01));
            // Looks the player up in `allCps`, so the clone must have been added before.
            Init(i);
        }
        Init(0);
    }
    void PlayAll() {
        for (auto& player : allCps) player->Play();
    }
    void SetDuration(float time) {
        for (auto& player : allCps) player->twn->SetTime(time);
    }

private:
    void Init(int index) {
        auto info = QvCurvesObj::GetCurveInfo(index);
        allCps[std::size_t(index)]->Init(info.name, info.curve);
    }
    DESCRIBE(Demo_CurvesCreater, (Component), (cp01, allCps, PlayAll, SetDuration))
};

REGISTER(QvDemo::Demo_Curves)
REGISTER(QvDemo::Demo_CurvesPlayer)
REGISTER(QvDemo::Demo_CurvesCreater)

}  // namespace QvDemo
