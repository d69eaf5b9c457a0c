/*
 * Takes log entries from whichever thread has them, prints them to the terminal and raises them to
 * listeners. Log delivers at once on the main thread and posts the entry from others, so names and
 * parents are looked up, and listeners called, in one place. LogException turns the exception in
 * flight into such an entry, with a marker in front for the kinds that the crash watch looks for.
 */
#include "engine/data/log.h"

#include <cstdio>
#include <filesystem>
#include <ios>
#include <thread>

#include "engine/data/log_events.h"
#include "engine/object/object.h"
#include "engine/time/posted.h"

namespace engine {

// Set while the program's statics are set up, which has to happen on the main thread.
static const std::thread::id mainThread = std::this_thread::get_id();

std::string NameOf(AnyRef entity) {
    // Tried as an object, then as a component; no entity fails both and gives an empty name.
    if (auto* object = dynamic_cast<Object*>(entity.Get())) return object->name;
    auto* part = dynamic_cast<Component*>(entity.Get());
    return part ? part->object().name + " (" + part->type().name + ")" : "";
}

/// As a scene author finds it: "Village/Square/Farmer (GameFlow.Villager)".
static std::string PlaceOf(AnyRef entity) {
    auto place = NameOf(entity);
    auto* part = dynamic_cast<Component*>(entity.Get());
    // NameOf has already written the object's own name, also for a component, so the climb starts
    // at its parent.
    auto* object = part ? &part->object() : dynamic_cast<Object*>(entity.Get());
    while (object && (object = object->Parent())) place = object->name + "/" + place;
    return place;
}

static void Deliver(const LogEntry& entry) {
    // In the order of LogLevel, whose value is the index.
    static constexpr const char* names[] = {"info", "warning", "error", "assertion", "exception"};
    if (entry.level >= terminalLevel) {
        auto place = entry.stack.empty() ? PlaceOf(entry.context) : entry.stack;
        std::fprintf(stderr, "[%s] %s%s%s\n", names[int(entry.level)], entry.condition.c_str(),
                     place.empty() ? "" : " - ", place.c_str());
    }

    static int depth = 0;
    // Entries deeper than that are still printed above, but no longer raised. The counter needs no
    // lock, as deliveries stay on the main thread.
    if (depth == 8) return;  // a listener that fails at every entry fails at its own, too
    depth++;
    logged.Raise(entry);
    depth--;
}

void Log(LogLevel level, std::string condition, AnyRef context, std::string stack) {
    LogEntry entry{std::move(condition), std::move(stack), level, context};
    if (std::this_thread::get_id() == mainThread) return Deliver(entry);
    Post([entry = std::move(entry)] { Deliver(entry); });
}

static std::string Describe(std::string_view mark, const std::exception& error) {
    return std::string(mark) + ": " + error.what();
}

void LogException(AnyRef context) noexcept {
    std::string condition;
    try {
        // Throws the current exception again to learn its type, so this must be called from inside
        // a catch block; without an exception in flight, the program ends.
        throw;
    } catch (const std::out_of_range& error) {
        condition = Describe(marker::outOfRange, error);
    } catch (const std::ios_base::failure& error) {
        condition = Describe(marker::file, error);
    } catch (const std::filesystem::filesystem_error& error) {
        // The particular kinds stand before std::exception, their base, which would otherwise
        // catch them and lose the marker.
        condition = Describe(marker::file, error);
    } catch (const std::exception& error) {
        condition = error.what();
    } catch (...) {
        condition = "an error of unknown kind";
    }
    // Only the main thread may ask what is alive; a worker has no context.
    Log(LogLevel::Exception, std::move(condition), context, context.Given() ? PlaceOf(context) : "");
}

}  // namespace engine
