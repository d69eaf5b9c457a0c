#pragma once
#include <map>
#include <string>
#include <string_view>
#include <variant>

namespace engine {

/// What the game keeps from one run to the next: numbers and texts by key, in one file of the data folder.
/// It is written at the end of every frame that changed something. A kill at any moment leaves a whole file, and a
/// damaged one is replaced by the last good copy. An entry of another kind reads as the default.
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

    void Flush();   ///< Writes the file now, if anything has changed.
    void Forget();  ///< Reads the file anew at the next use; what was not written is lost.

private:
    Entries& All();
    void Set(std::string_view key, Value);
    template<class T>
    T Get(std::string_view key, T otherwise);

    Entries entries;
    bool isRead = false, changed = false;
    bool isSound = false;  // the file on disk, not its copy
    bool fails = false;    // said once, not with every frame
};

inline Store store;

}  // namespace engine
