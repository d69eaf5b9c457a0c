/*
 * Turns the text of a record's field into a map or a list and back. ForEachPiece cuts the text at
 * its commas, the constructors store the pieces, and Text joins them again without escaping, so
 * ids and values must not contain the separators. SavedMap keeps its entries in fixed places:
 * Remove empties a place and notes it in freed, and Set fills the place freed last before it adds
 * a new one. Text leaves empty places out, so a map that is read back has none.
 */
#include "tool_core/records/saved_fields.h"

#include <fmt/ranges.h>

#include "engine/maths/numbers.h"

namespace QvTool {

static void ForEachPiece(std::string_view text, auto visit) {
    while (!text.empty()) {
        auto piece = text.substr(0, text.find(','));
        // The last piece has no comma after it, hence the limit. "a,,b" gives "a", "" and "b"; a
        // comma at the very end gives no further piece.
        text.remove_prefix(std::min(text.size(), piece.size() + 1));
        visit(piece);
    }
}

static void Read(std::string_view text, std::string& value) { value = text; }
static void Read(std::string_view text, int& value) {
    if (auto number = engine::ParseNumber<int>(text))
        value = *number;
    else
        engine::LogError(fmt::format("Parse error ! {}", text));
}

/// Damaged pieces are left out, a damaged number reads 0: the rest of the player's progress stays.
template<class V>
SavedMap<V>::SavedMap(std::string_view text) {
    ForEachPiece(text, [this](std::string_view piece) {
        auto colon = piece.find(':');
        if (colon == piece.npos || piece.find(':', colon + 1) != piece.npos)
            return engine::LogError("数据解析错误，长度不一致");
        if (colon == 0) return engine::LogError("数据解析错误，Key为空");
        V value{};
        Read(piece.substr(colon + 1), value);
        // An id that comes twice keeps its first place and takes the later value.
        Set(piece.substr(0, colon), value);
    });
}

template<class V>
std::string SavedMap<V>::Text() const {
    std::string text;
    for (auto& [id, value] : places)
        if (!id.empty()) text += fmt::format("{}{}:{}", text.empty() ? "" : ",", id, value);
    return text;
}

template<class V>
std::size_t SavedMap<V>::Place(std::string_view id) const {
    // Free places have an empty id, so searching for one would find them.
    if (id.empty()) return places.size();
    return std::size_t(std::ranges::find(places, id, [](auto& entry) { return std::string_view(entry.first); }) -
                       places.begin());
}

template<class V>
void SavedMap<V>::Set(std::string_view id, V value) {
    if (id.empty()) return;
    auto place = Place(id);
    if (place == places.size() && !freed.empty()) {
        place = freed.back();
        freed.pop_back();
    }
    if (place == places.size()) places.emplace_back();
    places[place] = {std::string(id), std::move(value)};
}

template<class V>
void SavedMap<V>::Remove(std::string_view id) {
    if (!Has(id)) return;
    // The place must be looked up before the next line wipes the id.
    freed.push_back(Place(id));
    places[freed.back()] = {};
}

template<class V>
int SavedMap<V>::IndexOf(std::string_view id) const {
    if (!Has(id)) return -1;
    // Free places don't count: with rose, a free place and oak, oak is in place 2 but has index 1.
    return int(std::count_if(places.begin(), places.begin() + std::ptrdiff_t(Place(id)),
                             [](auto& entry) { return !entry.first.empty(); }));
}

// The members are defined in this source, so another value type needs its own line here and a Read
// that fits it.
template class SavedMap<int>;
template class SavedMap<std::string>;

SavedList::SavedList(std::string_view text) {
    ForEachPiece(text, [this](std::string_view piece) { emplace_back(piece); });
}
std::string SavedList::Text() const { return fmt::format("{}", fmt::join(*this, ",")); }
bool SavedList::AddOnce(std::string_view id) {
    if (Has(id)) return false;
    emplace_back(id);
    return true;
}

}  // namespace QvTool
