#pragma once
/// The name of a static object that works by being made and is never asked for. Many sources may stand in one:
///     static const bool UNNAMED = AtReset([] { carried = {}; });
#define UNNAMED UNNAMED_JOIN(__COUNTER__)
#define UNNAMED_JOIN(number) UNNAMED_AS(number)
#define UNNAMED_AS(number) unnamed##number
