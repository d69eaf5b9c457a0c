#pragma once
#include <boost/describe/class.hpp>
#include <boost/describe/enum.hpp>

// DESCRIBE(Class, (Bases), (fields and operations)) as the last line of a class gives its members their names at run
// time: for scene files, copies, clips, state machines and wired events. At most 52 names a list; a base with a comma
// in its name needs an alias first; of overloads, each is listed as `(void (int)) Open`. An enumeration gets its names
// by BOOST_DESCRIBE_ENUM(Season, Spring, Summer) behind it.
#define DESCRIBE(C, Bases, Members) BOOST_DESCRIBE_CLASS(C, Bases, (), (), Members)
