#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/assets.h"

/// The settings that designers tune: named numbers and texts in content/GlobalParams.asset.json.
/// A missing name gives -1, -1.0 or an empty text, and says so in the log: a missing log switch therefore counts as on.
class GlobalParams : public engine::DataAsset {
public:
    static constexpr const char* PATH = "GlobalParams";

    static int GetInt(std::string_view name);
    static float GetFloat(std::string_view name);
    static std::string GetString(std::string_view name);
    static double GetDouble(std::string_view name);  ///< A text read as a decimal number; 0 where it is none.
    static bool HasInt(std::string_view name);
    static bool HasFloat(std::string_view name);
    static bool HasString(std::string_view name);
    static std::shared_ptr<GlobalParams> instance();

    template<class T>
    struct Param {
        std::string name;
        T value{};
        DESCRIBE(Param, (), (name, value))
    };
    std::vector<Param<int>> intParams;
    std::vector<Param<float>> floatParams;
    std::vector<Param<std::string>> stringParams;

    void Init();  ///< Makes the look-ups follow the lists.
    int GetIntParm(std::string_view name) const;
    float GetFloatParm(std::string_view name) const;
    std::string GetStringParm(std::string_view name) const;
    void OnLoad() override { Init(); }

private:
    template<class T>
    using Table = std::map<std::string, T, std::less<>>;
    Table<int> dictInt;
    Table<float> dictFloat;
    Table<std::string> dictString;
    DESCRIBE(GlobalParams, (engine::DataAsset), (intParams, floatParams, stringParams))
};
