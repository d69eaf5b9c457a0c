/*
 * Keeps keyed numbers and texts in memory and mirrors them in a text file with a check sum, beside
 * a copy of the last good one. The first use reads them through All; later changes only touch the
 * map and set `changed`. Save hands a finished text to the worker, Flush writes on the spot, and
 * both pass the outcome to TakeResult, which arranges another try after a failure.
 */
#include "engine/data/store.h"

#include <fmt/format.h>
#include <zlib.h>

#include <algorithm>
#include <charconv>
#include <utility>

#include "engine/data/escapes.h"
#include "engine/data/files.h"
#include "engine/data/log.h"
#include "engine/data/worker.h"
#include "engine/reset.h"
#include "engine/time/clock.h"

namespace engine {

static const bool UNNAMED = AtReset([] { store.Forget(); });
static std::filesystem::path FilePath() { return dataFolder / "progress.txt"; }
static std::filesystem::path CopyPath() { return dataFolder / "progress.last.txt"; }

// The file has lines of kind, key and value; the last one has the check sum of all before it.

static std::string CheckLine(std::string_view text) {
    auto sum = crc32(0, reinterpret_cast<const Bytef*>(text.data()), uInt(text.size()));
    return fmt::format("check\t{:08x}\n", sum);
}

static std::string Written(const Store::Entries& entries) {
    std::string text;
    // An int 7 under "coins" becomes "int", "coins" and "7" with tabs between. Read splits at
    // newlines and at the first two tabs, so Escaped must leave neither in a key.
    for (auto& [key, value] : entries) {
        auto line = [&](const char* kind, const std::string& rest) {
            text += std::string(kind) + "\t" + Escaped(key) + "\t" + rest + "\n";
        };
        if (auto* number = std::get_if<int>(&value))
            line("int", std::to_string(*number));
        else if (auto* decimal = std::get_if<float>(&value))
            line("float", fmt::format("{}", *decimal));
        else
            line("text", Escaped(std::get<std::string>(value)));
    }
    return text + CheckLine(text);
}

/// False where a single character is not as it was written.
static bool Read(std::string_view text, Store::Entries& entries) {
    // Searches from the end, since a key may end in "check" as well. The rest must equal the
    // computed line exactly, so a file cut short or with anything appended fails, before any entry
    // is touched.
    auto end = text.rfind("check\t");
    if (end == text.npos || text.substr(end) != CheckLine(text.substr(0, end))) return false;
    for (text = text.substr(0, end); !text.empty();) {
        auto line = text.substr(0, text.find('\n'));
        text.remove_prefix(std::min(line.size() + 1, text.size()));
        // In "int\tcoins\t7" the tabs stand at 3 and 9: the key is the 5 characters from 4, the
        // value starts at 10.
        auto first = line.find('\t'), second = line.find('\t', first + 1);
        auto kind = line.substr(0, first), rest = line.substr(second + 1);
        auto& value = entries[Unescaped(line.substr(first + 1, second - first - 1))];
        // The argument's type chooses how to parse, and its value is what remains if the digits
        // can't be read: zero.
        auto number = [&](auto read) {
            std::from_chars(rest.data(), rest.data() + rest.size(), read);
            value = read;
        };
        if (kind == "int")
            number(0);
        else if (kind == "float")
            number(0.0f);
        else
            value = Unescaped(rest);
    }
    return true;
}

/// Somebody may be able to mend it.
static void SetAside(const std::filesystem::path& path) {
    std::filesystem::path kept;
    std::error_code failed;
    // The empty path forces the first round. If number 1 is taken, the second round tries 2, and
    // so on until a name is free.
    for (int number = 1; kept.empty() || std::filesystem::exists(kept, failed); number++)
        kept = dataFolder / fmt::format("progress.damaged-{}.txt", number);
    std::filesystem::rename(path, kept, failed);
    LogWarning(fmt::format("the progress file {} is damaged", path.string()) +
               (failed ? "" : "; it is kept as " + kept.string()));
}

Store::Entries& Store::All() {
    if (isRead) return entries;
    for (auto& path : {FilePath(), CopyPath()}) {
        std::error_code none;
        if (std::filesystem::status(path, none).type() == std::filesystem::file_type::not_found) continue;
        auto text = ReadFile(path);
        // Going on with no entries would let the next save replace progress that is merely
        // unreadable now. isRead stays false, so the next use tries again.
        if (!text) throw std::runtime_error(fmt::format("the progress file {} may not be read", path.string()));
        if (Read(*text, entries)) {
            isSound = path == FilePath();
            break;
        }
        entries.clear();
        SetAside(path);
    }
    isRead = true;
    return entries;
}

bool Store::Has(std::string_view key) { return All().contains(key); }

template<class T>
T Store::Get(std::string_view key, T otherwise) {
    // All must run before `entries` is looked at, as it may fill it. Kinds aren't converted: an
    // int asked for as a float gives `otherwise`.
    auto found = All().find(key);
    auto* value = found == entries.end() ? nullptr : std::get_if<T>(&found->second);
    return value ? *value : otherwise;
}
int Store::GetInt(std::string_view key, int otherwise) { return Get(key, otherwise); }
float Store::GetFloat(std::string_view key, float otherwise) { return Get(key, otherwise); }
std::string Store::GetText(std::string_view key, std::string otherwise) { return Get(key, std::move(otherwise)); }

void Store::Set(std::string_view key, Value value) {
    auto [entry, isNew] = All().try_emplace(std::string(key));
    // A new entry starts as int 0, so without isNew, setting a new key to 0 would look like no
    // change and never be saved.
    if (!isNew && entry->second == value) return;
    entry->second = std::move(value);
    changed = true;
}

void Store::Delete(std::string_view key) {
    auto found = All().find(key);
    if (found == entries.end()) return;
    entries.erase(found);
    changed = true;
}

/// What changes while the worker writes waits for the next frame after it.
void Store::Save() {
    // The exchange stands last, so that `changed` survives while a write is running or the next
    // try isn't due.
    if (isWriting || now.real < nextTry || !std::exchange(changed, false)) return;
    isWriting = true;
    OnWorker([this, text = Written(entries)] { Write(text); },
             [this] {
                 isWriting = false;
                 TakeResult();
             },
             Worker::Writer);
}

void Store::Flush() {
    // Waits first, because Write must not run twice at once. If the worker's result is still to be
    // taken, it is taken here; a failure sets `changed` again, and the text is written once more
    // without regard to nextTry.
    FinishWork(Worker::Writer);
    if (isWriting) TakeResult();
    if (!std::exchange(changed, false)) return;
    Write(Written(entries));
    TakeResult();
}

/// The file that was good until now becomes the copy; the new one then takes its place.
void Store::Write(const std::string& text) {
    std::error_code none;
    std::filesystem::create_directories(dataFolder, none);
    // After a failed write, or when the copy served at reading, the main file is no good source,
    // so the copy stays untouched until a new file has been written.
    if (isSound)
        if (auto good = ReadFile(FilePath())) WriteFile(CopyPath(), *good);
    isSound = WriteFile(FilePath(), text);
}

void Store::TakeResult() {
    // Save cleared the flag before the outcome was known; a failure restores it, so the entries
    // are written again even if nothing else changes.
    changed |= !isSound;
    nextTry = isSound ? 0 : now.real + 1;
    if (std::exchange(fails, !isSound) == fails) return;
    if (fails) LogError("progress can't be saved in " + dataFolder.string());
    onTrouble.Raise(fails);
}

void Store::Forget() {
    entries.clear();
    isRead = changed = isWriting = isSound = fails = false;
    nextTry = 0;
}

}  // namespace engine
