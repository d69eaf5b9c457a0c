/*
 * Starts punches of position, rotation or scale on the component's own object through the engine's
 * path tweens. Each Play takes the shared settings from GetHashtable, adds its own amount and
 * hands the result over. The arguments name OnStarted and OnCompleted as callbacks, and those
 * raise the component's events.
 */
#include "animation/punches.h"

#include "engine/names/register.h"
#include "tool_core/enum_tools.h"

namespace QvTool {

using engine::PathTween;

std::optional<engine::Curve> CurveOf(PathEase ease) {
    // The curve is looked up by the enumerator's own name; if none is found, easetype stays unset.
    auto* curve = QvCurvesObj::GetAnimationCurve(EnumTools::NameOf(ease));
    return curve ? std::optional(*curve) : std::nullopt;
}

engine::PathTweenArgs PathTweenPlayer::GetHashtable() const {
    engine::PathTweenArgs args{
        .time = time, .easetype = CurveOf(easyType), .onstart = "OnStarted", .oncomplete = "OnCompleted"};
    if (delay != 0) args.delay = delay;
    if (loopType != engine::PathLoop::none) args.looptype = loopType;
    return args;
}

void PathTween_PunchPos::Play() {
    auto args = GetHashtable();
    args.amount = value.amount;
    if (value.isLookTarget) {
        args.looktarget = value.lookPostion;
        // An object, if set, replaces the point in the same argument.
        if (value.looktarget) args.looktarget = value.looktarget;
        args.looktime = value.looktime;
    }
    PathTween::PunchPosition(object(), std::move(args));
}
void PathTween_PunchRot::Play() {
    auto args = GetHashtable();
    args.amount = value;
    PathTween::PunchRotation(object(), std::move(args));
}
void PathTween_PunchScale::Play() {
    auto args = GetHashtable();
    args.amount = value;
    PathTween::PunchScale(object(), std::move(args));
}

REGISTER(QvTool::PathTween_PunchPos)
REGISTER(QvTool::PathTween_PunchRot)
REGISTER(QvTool::PathTween_PunchScale)

}  // namespace QvTool

REGISTER(QvPathTweenBehaviour)
