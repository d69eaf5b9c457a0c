/*
 * Formats through fmt, whose plain specs ignore the locale: 2.5 at two decimals is "2.50".
 */
#include "engine/maths/numbers.h"

#include <fmt/format.h>

namespace engine {

std::string NumberText(float number) { return fmt::format("{}", number); }
std::string NumberText(float number, int decimals) { return fmt::format("{:.{}f}", number, decimals); }

}  // namespace engine
