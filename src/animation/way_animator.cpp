/*
 * Moves objects along bezier ways. A controller steps its logged-in animators each frame; an
 * animator moves its percentage according to the mode, eases it, places and turns the object, and
 * then tells which point it has reached. Going over to the next way in wayList hangs on events:
 * the animator listens to its own end event, leaves one controller and logs in to the next, where
 * Init puts it at the start. So the current way may change in the middle of a step, and whatever
 * depends on it must be read again afterwards.
 */
#include "animation/way_animator.h"

#include "engine/names/register.h"
#include "engine/time/launch.h"

namespace QvTool {

// ---- the way's side -------------------------------------------------------------------------------------------------

template<class Set>
Ref<WayBezierOf<Set>> WayControllerOf<Set>::bezier() {
    if (!_bezier) _bezier = object().template Get<WayBezierOf<Set>>();
    return _bezier;
}

template<class Set>
float WayControllerOf<Set>::RecalculatePercentage(float percentage) {
    auto way = bezier();
    if (!way || way->numberOfCurves() == 0) return percentage;
    // Each curve has its own ease. With 4 curves and 0.6 from GetNormalisedT, `at` is 2.4: the
    // ease of point 2 is read at 0.4, and if it gives 0.5 the result is 2.5 / 4 = 0.625.
    float parts = float(way->numberOfCurves()), at = way->GetNormalisedT(percentage) * parts, part = std::floor(at);
    auto& ease = way->GetPoint(int(part))->curve();
    return ease.Keys().empty() ? percentage : (part + ease.Evaluate(std::clamp(at - part, 0.0f, 1.0f))) / parts;
}

template<class Set>
void WayControllerOf<Set>::Login(Ref<WayAnimator> anim) {
    // A second login must not reach Init, which would put a running animator back to its start.
    if (std::ranges::count(anims, anim)) return;
    anims.push_back(anim);
    anim->Init(bezier() ? bezier()->numberOfControlPoints() - 1 : -1);
}
template<class Set>
void WayControllerOf<Set>::Logout(Ref<WayAnimator> anim) {
    std::erase(anims, anim);
}

// Steps a copy of the list, since an animator that changes its way edits `anims` meanwhile. The
// test of curWay passes over one that has left earlier in the same round.
template<class Set>
void WayControllerOf<Set>::OnUpdate() {
    std::erase_if(anims, [](auto& anim) { return !anim; });
    for (auto& anim : std::vector(anims))  // they come and go in their own steps
        if (anim && anim->curWay() == Ref(this)) anim->UpdateEvent(pathTime);
}

// ---- playing --------------------------------------------------------------------------------------------------------

template<class Set>
void WayAnimatorOf<Set>::OnFirstFrame() {
    cam = object().template Get<engine::Camera>();
    // Code may have given it a way before its first frame; that one is kept.
    if (!mCWay) LoginoutRecursion();
}

template<class Set>
void WayAnimatorOf<Set>::Init(int reversedIndex) {
    _percentage = isReversed() ? 1 : 0;
    // Going forward, -1 matches no point, so the first step also tells the point at which it sets
    // out.
    atPointNumber = isReversed() ? reversedIndex : -1;
    lastRotation = {};
    if (playOnStart) Play();
}

template<class Set>
bool WayAnimatorOf<Set>::isReversed() const {
    return mode == modes::reverse || mode == modes::reverseLoop || (mode == modes::pingPong && pingPongDirection < 0);
}

template<class Set>
void WayAnimatorOf<Set>::Play() {
    if (std::exchange(playing, true)) return;
    engine::CancelCalls(*this, "Play");  // sent on early: it has nothing to wait for any more
    float start = isReversed() ? 1 : 0;
    bool loops = mode == modes::loop || mode == modes::reverseLoop;
    // One that stands at its end starts over. A looping one stays there, so that its next step
    // still raises AnimLooped.
    if (!loops && _percentage == 1 - start) _percentage = start;
    // Going on from somewhere along the way is not a start and raises nothing.
    if (_percentage == start) AnimStarted.Raise();
}

template<class Set>
void WayAnimatorOf<Set>::Halt() {
    playing = false;
    // Otherwise the Play that a timed point has ordered would set it going again after a pause or
    // stop.
    engine::CancelCalls(*this, "Play");
}
template<class Set>
void WayAnimatorOf<Set>::Pause() {
    Halt();
    AnimPaused.Raise();
}
template<class Set>
void WayAnimatorOf<Set>::Stop() {
    Halt();
    _percentage = 0;
    AnimStopped.Raise();
}

// Flipping that bit works only as long as the values of each pair in the enum differ by exactly 2.
template<class Set>
void WayAnimatorOf<Set>::Reverse() {
    if (mode == modes::pingPong)
        pingPongDirection = pingPongDirection == -1 ? 1 : -1;
    else
        mode = modes(int(mode) ^ 2);  // once and reverse, loop and reverseLoop
}

template<class Set>
void WayAnimatorOf<Set>::Seek(float place) {
    // Works while paused too. No point is told here; that is left to the next step that plays.
    _percentage = std::clamp(place, 0.0f, 1.0f);
    usePercentage = mCWay ? mCWay->RecalculatePercentage(_percentage) : _percentage;
    lastRotation = {};  // a jump may turn it as far as it likes
    UpdateAnimation();
}

// ---- a step ---------------------------------------------------------------------------------------------------------

/// Once a frame, even if it has gone over to a way that is stepped later.
template<class Set>
void WayAnimatorOf<Set>::UpdateEvent(float pathTime) {
    if (!playing || std::exchange(steppedIn, engine::now.frame) == engine::now.frame) return;
    UpdateAnimationTime(pathTime);
    if (!mCWay) return;  // the last of its ways is gone
    usePercentage = normalised ? mCWay->RecalculatePercentage(_percentage) : _percentage;
    UpdateAnimation();
    // Comes after the placing, so listeners find the object where the point was reached.
    UpdatePointReached();
}

template<class Set>
void WayAnimatorOf<Set>::UpdateAnimationTime(float pathTime) {
    // The share of the way in this frame: 0.02 s with a pathTime of 4 gives 0.005. The lower bound
    // keeps a pathTime of 0 from dividing by zero.
    float step = engine::now.delta / std::max(pathTime, 1e-6f);
    int last = bezier() ? bezier()->numberOfControlPoints() - 1 : -1;
    bool back = isReversed(), isAtEnd = back ? _percentage <= 0 : _percentage >= 1;
    switch (mode) {
        case modes::once:
        case modes::reverse:
            if (isAtEnd) {
                // Cleared before the events, because Play does nothing while it is set and a
                // listener, or Init on the next way, may want to play again.
                playing = false;
                return Reach(back ? 0 : last, AnimFinished);
            }
            break;
        case modes::loop:
        case modes::reverseLoop:
            if (!isAtEnd) break;
            // Set before the events, so that Init on a next way has the last word; the step below
            // is then added to its start.
            _percentage = back ? 1 : 0;
            Reach(back ? 0 : last, AnimLooped);
            break;
        case modes::pingPong:
            _percentage += back ? -step : step;
            if (back ? _percentage > 0 : _percentage < 1) return;
            _percentage = back ? 0.01f : 0.99f;
            // Turned before the events, since their listeners ask isReversed, and Init chooses its
            // start by it.
            pingPongDirection = back ? 1 : -1;
            return Reach(back ? 0 : last, AnimPingPong);
    }
    _percentage = std::clamp(_percentage + (back ? -step : step), 0.0f, 1.0f);
}

// The end event comes last, because it may take the animator to another way.
template<class Set>
void WayAnimatorOf<Set>::Reach(int pointNumber, AnimationEvent& then) {
    AnimPointReached.Raise();
    AnimPointReachedWithNumber.Raise(pointNumber);
    then.Raise();
}

template<class Set>
void WayAnimatorOf<Set>::UpdatePointReached() {
    auto way = bezier();
    if (!way) return;
    int number = way->GetPointNumber(usePercentage), before = std::exchange(atPointNumber, number);
    if (number == before) return;
    // Going back, a change from 3 to 2 means that point 3 was passed, so the one before the change
    // decides about the delay.
    auto point = way->GetPoint(isReversed() ? before : number);
    AnimPointReached.Raise();
    if (!isReversed()) AnimPointReachedWithNumber.Raise(number);
    if (!point || point->delayMode == WayPointOf<Set>::DELAY_MODES::none) return;
    // Pause has to come before CallLater, as it cancels waiting calls of Play. Point delays other
    // than `timed` wait until something calls Play.
    Pause();
    if (point->delayMode == WayPointOf<Set>::DELAY_MODES::timed) engine::CallLater(*this, "Play", point->delayTime);
}

// ---- its place and turn ---------------------------------------------------------------------------------------------

template<class Set>
void WayAnimatorOf<Set>::UpdateAnimation() {
    auto way = bezier();
    if (!way || way->controlPoints().empty()) return;
    object().SetPosition(way->GetPathPosition(usePercentage));
    if (cam) cam->fieldOfView = way->GetPathFOV(usePercentage);
    // Needs the new position, from which the direction to a target is measured.
    Turn(*way);
}

template<class Set>
void WayAnimatorOf<Set>::Turn(WayBezierOf<Set>& way) {
    using viewmodes = typename WayBezierOf<Set>::viewmodes;
    if (way.mode == viewmodes::usercontrolled) return object().SetRotation(Guarded(way.GetPathRotation(usePercentage)));
    if (way.mode == viewmodes::target) {
        if (way.target) LookAlong(way.target->Position() - object().Position());
        return;
    }

    // The direction is taken from 0.05 behind to 0.05 ahead. At 0.02 the point behind is -0.03,
    // which a looped way reads as 0.97 and an open one as 0.
    auto near = [&](float place) {
        bool wraps = way.loop && (place < 0 || place > 1);
        return way.GetPathPosition(wraps ? place - std::floor(place) : std::clamp(place, 0.0f, 1.0f));
    };
    auto ahead = near(usePercentage + 0.05f) - near(usePercentage - 0.05f);
    LookAlong(way.mode == viewmodes::followpath ? ahead : -ahead);
    // The tilt is applied afterwards, because LookAlong sets the whole rotation.
    if (float tilt = way.GetPathTilt(usePercentage); way.mode == viewmodes::followpath && tilt != 0)
        object().SetAngles(object().Angles() - object().Rotation() * Vec3(0, 0, 1) * tilt);
}

template<class Set>
void WayAnimatorOf<Set>::LookAlong(Vec3 direction) {
    // Without a direction, as when the target is at the same place, it keeps its turn.
    if (Normalised(direction) != Vec3()) object().SetRotation(Quaternion::LookTowards(direction));
}

/// Where the way turns suddenly by more than 90 degrees, it keeps its last turn for some frames, so that a short wrong
/// turn between two points is never seen.
template<class Set>
Quaternion WayAnimatorOf<Set>::Guarded(Quaternion turn) {
    // A quaternion and its negative are the same turn, hence the absolute value. Rounding could
    // lift it above 1, where acos has no result.
    float along = std::min(std::abs(Dot(turn, lastRotation)), 1.0f);
    bool isSudden = !Near(lastRotation, Quaternion()) && 2 * std::acos(along) > engine::pi / 2;
    // At most six frames in a row keep the old turn; the seventh takes the new one, however far it
    // is. A default lastRotation means that there is nothing to compare with yet.
    if (isSudden && overRotate < 6) return overRotate++, lastRotation;
    if (!Near(lastRotation, Quaternion())) overRotate = 0;
    return lastRotation = turn;
}

// ---- from way to way ------------------------------------------------------------------------------------------------

template<class Set>
void WayAnimatorOf<Set>::SetParms(std::vector<Ref<WayController>> ways, modes changed) {
    LogoutRecursion();
    // LogoutRecursion does nothing on the way back of a ping-pong, so the way is left here in that
    // case.
    SetCurWay(nullptr);
    curIndex = 0;
    wayList = std::move(ways);
    mode = changed;
    LoginoutRecursion();
}

template<class Set>
void WayAnimatorOf<Set>::SetCurWay(Ref<WayController> way) {
    if (mCWay == way) return;
    if (mCWay) mCWay->Logout(this);
    // Set before Login, which may start playing at once and call listeners.
    mCWay = way;
    if (way) way->Login(this);
}

template<class Set>
Event<>& WayAnimatorOf<Set>::EndOfWay() {
    if (mode == modes::pingPong) return AnimPingPong;
    return mode == modes::loop || mode == modes::reverseLoop ? AnimLooped : AnimFinished;
}

/// Goes over to the next way that exists, and will do so again at its end. Those that loop begin the list anew.
template<class Set>
void WayAnimatorOf<Set>::LoginoutRecursion() {
    int count = int(wayList.size());
    do {
        // At the end of the list it stays on the way that it has, if there is one.
        if (curIndex < 0 || curIndex >= count) return;
        // SetCurWay ignores a way that is already current. Leaving it first lets a looping list of
        // one way log in again and run Init.
        LogoutRecursion();
        SetCurWay(wayList[std::size_t(curIndex++)]);
    } while (!mCWay);
    if (auto* end = &EndOfWay(); heard != end) {
        if (heard) heard->Remove(listener);
        heard = end;
        listener = heard->Add(this, [this] { LoginoutRecursion(); });
    }
    if (heard != &AnimFinished && curIndex == count) curIndex = 0;
}

template<class Set>
void WayAnimatorOf<Set>::LogoutRecursion() {
    if (!mCWay || (mode == modes::pingPong && pingPongDirection < 0)) return;
    if (auto* event = std::exchange(heard, nullptr)) event->Remove(listener);
    SetCurWay(nullptr);
}

// The bodies of these templates are in a source file, so each set has to be instantiated here for
// other sources to link.
template class WayControllerOf<struct QvSet>;
template class WayAnimatorOf<struct QvSet>;
template class WayControllerOf<ZqTool::ZqSet>;
template class WayAnimatorOf<ZqTool::ZqSet>;
REGISTER(QvTool::WayController)
REGISTER(QvTool::WayAnimator)
REGISTER(ZqTool::WayController)
REGISTER(ZqTool::WayAnimator)

}  // namespace QvTool
