#pragma once
#include <map>
#include <string>
#include <string_view>
#include <utility>
#include <variant>

#include "engine/time/event.h"

namespace engine {

/// What the game keeps from one run to the next: numbers and texts by key, in one file of the data folder.
/// Every frame that changed something has it written, beside the running game; pause and quit wait for it. A kill at
/// any moment leaves a whole file. In place of a damaged one, the last good copy serves; the damaged one is set aside.
/// One that may not be read is an error: the first use throws. An entry of another kind reads as the default.
class Store {
public:
    using Value = std::variant<int, float, std::string>;
    using Entries = std::map<std::string, Value, std::less<>>;

    bool Has(std::string_view key);
    int GetInt(std::string_view key, int otherwise = 0);
    float GetFloat(std::string_view key, float otherwise = 0);
    std::string GetText(std::string_view key, std::string otherwise = "");
    void SetInt(std::string_view key, int value) { Set(key, value); }
    void SetFloat(std::string_view key, float value) { Set(key, value); }
    void SetText(std::string_view key, std::string value) { Set(key, std::move(value)); }
    void Delete(std::string_view key);
    const Entries& Everything() { return All(); }

    void Save();    ///< Has the file written, if anything has changed. The game doesn't wait.
    void Flush();   ///< The same, and waits until it stands on the disk.
    void Forget();  ///< Reads the file anew at the next use; what was not written is lost.

    StaticEvent<bool> onTrouble;  ///< It can't be written; false: now it can again.

private:
    Entries& All();
    void Set(std::string_view key, Value);
    template<class T>
    T Get(std::string_view key, T otherwise);
    void Write(const std::string& text);
    void TakeResult();

    Entries entries;
    bool isRead = false, changed = false;
    bool isWriting = false;  // on the worker, which alone touches the files and `isSound` then
    bool isSound = false;    // the file on disk, not its copy
    bool fails = false;      // said once, not with every try
    double nextTry = 0;      // by the real clock: a full disk stays full for a while
};

inline Store store;

}  // namespace engine
