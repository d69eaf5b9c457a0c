#pragma once
#include <fmt/format.h>

#include <utility>

#include "engine/data/log.h"

/// The lines of one area of the log. Its number in content/GlobalParams.asset.json turns them on; a missing one, too.
///     static constexpr LogSwitch PipeLog{"pipeLog"};
///     PipeLog("the water has reached {}", row);              its text is only made when it is wanted
///     PipeLog.Of(object(), "{} is linked", row);             the same, with the object that it is about
class LogSwitch {
public:
    constexpr explicit LogSwitch(const char* name, const char* before = "") : name(name), before(before) {}

    explicit operator bool() const;
    template<class... Values>
    void operator()(fmt::format_string<Values...> text, Values&&... values) const {
        Of({}, text, std::forward<Values>(values)...);
    }
    template<class... Values>
    void Of(engine::AnyRef context, fmt::format_string<Values...> text, Values&&... values) const {
        if (*this) engine::LogInfo(before + fmt::format(text, std::forward<Values>(values)...), context);
    }

private:
    const char *name, *before;  // what all its lines begin with
};
