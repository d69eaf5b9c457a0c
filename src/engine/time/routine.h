#pragma once
#include <coroutine>
#include <functional>
#include <memory>
#include <utility>

#include "engine/time/clock.h"

namespace engine {

/// When in the frame a waiting routine is asked.
enum class Moment { Any, Frame, EndOfFrame };

using RoutineNumber = std::uint64_t;

/// What a routine waits for. A wait is never over in the moment in which it began.
struct Wait {
    std::function<bool()> over;  ///< None: at once when the moment comes.
    Moment moment = Moment::Frame;

    bool await_ready() const { return moment == Moment::Any && over(); }
    template<class Handle>
    void await_suspend(Handle routine) {
        routine.promise().wait = std::move(*this);
    }
    void await_resume() const {}
};

/// A function that waits: `co_await Seconds(0.5f)`. Runs to its first wait inside the call that starts it.
class Routine {
public:
    struct promise_type {
        Wait wait{nullptr, Moment::Any};
        Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
        std::suspend_always initial_suspend() { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() { throw; }  // out of Step, into the engine's Guard
    };
    using Handle = std::coroutine_handle<promise_type>;

    Routine(Routine&& other) noexcept : handle(std::exchange(other.handle, nullptr)) {}
    Routine& operator=(Routine&& other) noexcept {
        std::swap(handle, other.handle);
        return *this;
    }
    ~Routine() {
        if (handle) handle.destroy();
    }

    /// Goes on to the next wait if this one is over; true at the end.
    bool Step(Moment moment) {
        current = moment;
        auto& wait = handle.promise().wait;
        if ((wait.moment != Moment::Any && wait.moment != moment) || (wait.over && !wait.over())) return false;
        wait.over = nullptr;
        handle.resume();
        return handle.done();
    }
    static inline Moment current = Moment::Frame;

private:
    explicit Routine(Handle h) : handle(h) {}
    Handle handle;
};

inline Wait Until(std::function<bool()> condition) {  ///< Asked once a frame, from the next one on.
    return {[condition = std::move(condition), since = now.frame] { return now.frame > since && condition(); },
            Moment::Frame};
}
inline Wait NextFrame() {
    return {[since = now.frame] { return now.frame > since; }, Moment::Frame};
}
inline Wait EndOfFrame() {  ///< Of this frame; when begun there, of the next one.
    auto first = now.frame + (Routine::current == Moment::EndOfFrame);
    return {[first] { return now.frame >= first; }, Moment::EndOfFrame};
}
inline Wait Seconds(float scaled) {
    return Until([end = now.scaled + scaled] { return now.scaled >= end; });
}
inline Wait RealSeconds(float real) {
    return Until([end = now.real + real] { return now.real >= end; });
}
inline Wait operator co_await(Routine child) {  ///< The inner routine's first part runs at once.
    return {[child = std::make_shared<Routine>(std::move(child))] { return child->Step(Routine::current); },
            Moment::Any};
}

}  // namespace engine
