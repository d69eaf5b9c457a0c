/*
 * Reads a JSON file, comments allowed, through a reader that notes complaints instead of logging
 * them. The walk goes on after a complaint, so the record may be partly filled when the answer is
 * false.
 */
#include "engine/data/private_file.h"

#include "engine/data/files.h"
#include "engine/data/reader.h"

namespace engine {

/// Complaints name what they have found. Here they only count.
class SilentReader : public Reader {
public:
    using Reader::Reader;
    void Error(const std::string&) override { isSound = false; }
    bool isSound = true;
};

bool ReadPrivate(const std::filesystem::path& path, const std::function<void(Archive&)>& walk) {
    auto text = ReadFile(path);
    // A file that can't be read becomes the same discarded value as damaged JSON, so one check
    // covers both.
    auto root = text ? Json::parse(*text, nullptr, false, true) : Json(Json::value_t::discarded);
    if (root.is_discarded()) return false;
    SilentReader reader("", root);
    walk(reader);
    return reader.isSound;
}

}  // namespace engine
