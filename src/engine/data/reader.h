#pragma once
// For the engine's source files only: the one place that knows the JSON library.
#include <nlohmann/json.hpp>

#include <functional>
#include <map>

#include "engine/names/type.h"

namespace engine {

using Json =
    nlohmann::basic_json<nlohmann::ordered_map, std::vector, std::string, bool, std::int64_t, std::uint64_t, float>;

/// Fills described things from a JSON tree. Every complaint names the file and the path to the value; reading goes on.
class Reader : public Archive {
public:
    Reader(std::string file, const Json& root) : path{{std::move(file), &root}} {}

    const Json& Now() const { return *path.back().second; }
    const std::string& File() const { return path.front().first; }
    const Json* Find(std::string_view member) const;
    std::string Text(std::string_view member, std::string otherwise = {}) const;

    void Value(bool&) override;
    void Value(int&) override;
    void Value(float&) override;
    void Value(std::string&) override;
    void Value(Colour&) override;
    void Value(std::any&) override;
    Entity* Target(Entity*, const std::type_info& wanted) override;
    std::shared_ptr<void> Asset(std::shared_ptr<void>, const std::type_info& kind) override;
    std::size_t List(std::size_t) override;
    using Archive::Enter;
    /// A record may be written as a list of its members.
    bool Enter(std::string_view member, std::size_t place) override;
    bool Enter(std::size_t element) override;
    void Leave() override { path.pop_back(); }
    void Members(std::initializer_list<const char*>) override;
    std::vector<std::string> Keys(std::vector<std::string>) override;
    void Error(const std::string&) override;

    /// Writes the members of the present node into the described fields of `object`.
    void Fill(void* object, const Type&, std::initializer_list<std::string_view> others = {});

    /// Walks a list of things made by name, each "Type" or {"Type": {fields}}; `use` finds the fields as the present
    /// node.
    void Each(std::string_view list, const std::function<void(const Type&)>& use);

    /// What references of this file can name: objects and components by their "id", else by name.
    std::shared_ptr<std::multimap<std::string, Entity*, std::less<>>> targets =
        std::make_shared<std::multimap<std::string, Entity*, std::less<>>>();

protected:
    const Json& Around() const { return *path[path.size() - 2].second; }  ///< What the present node is a member of.

private:
    Entity* Named(const std::string&) const;
    std::string PathInside(const std::string& name) const;
    std::vector<std::pair<std::string, const Json*>> path;
};

/// Parses a file of the content folder; comments are allowed. None, with an error line, where it is missing or damaged.
std::shared_ptr<const Json> ReadJson(const std::string& path);
/// The same for a text; the name stands in complaints.
std::shared_ptr<const Json> ParseJson(const std::string& name, std::string_view text);

}  // namespace engine
