/*
 * Saves a text or a LocalDataMainLocalSpaceInfo in a fixed binary layout and reads it back. Stream
 * works in both directions, so one Walk for each type describes the layout once. Write and
 * BinaryReadOf both call Head, Walk and End in this order, and a changed step changes what is
 * written and what is accepted alike. Failures come out as exceptions that name the path.
 */
#include "tool_core/records/binary_files.h"

#include <bit>
#include <concepts>
#include <cstring>
#include <stdexcept>

#include "engine/data/files.h"

using QvTool::LocalDataMainLocalSpaceInfo;

static_assert(std::endian::native == std::endian::little, "the format counts from the lowest byte");

namespace {

/// Both directions in one: what a file says of itself is written, or must stand there exactly.
class Stream {
public:
    Stream() = default;
    // The constructor settles the direction: with a file the stream reads from `at` onwards,
    // without one it appends to `bytes`.
    explicit Stream(std::string file) : bytes(std::move(file)), reads(true) {}
    std::string bytes;

    template<std::integral Number>
    void Value(Number& number) {
        if (!reads) return void(bytes.append(reinterpret_cast<const char*>(&number), sizeof number));
        std::memcpy(&number, Take(sizeof number), sizeof number);
    }
    template<std::integral Number>
    void Exactly(Number expected) {
        // When writing, `found` keeps the expected value and the check passes; when reading, Value
        // replaces it with what the file holds.
        auto found = expected;
        Value(found);
        Check(found == expected);
    }
    // The parameter types fix the width in the file: one byte for a mark, four for a number.
    void Mark(std::uint8_t kind) { Exactly(kind); }
    void Number(std::int32_t number) { Exactly(number); }

    void Text(std::string& text) {
        auto length = std::uint32_t(text.size());
        Length(length);
        if (reads)
            text.assign(Take(length), length);
        else
            bytes += text;
    }
    void Exactly(const std::string& expected) {
        auto found = expected;
        Text(found);
        Check(found == expected);
    }

    /// How many follow, each of at least so many bytes.
    template<class T>
    void Count(std::vector<T>& list, std::size_t least) {
        auto count = std::int32_t(list.size());
        Value(count);
        if (!reads) return;
        // Tested before the resize, so that a damaged count can't ask for a huge list. With 20
        // bytes left and 8 for each entry, at most 2 pass.
        Check(count >= 0 && std::size_t(count) <= (bytes.size() - at) / least);
        list.resize(std::size_t(count));
    }
    static void Check(bool isSound) {
        if (!isSound) throw std::runtime_error("it is damaged, or of another kind");
    }
    void End() {
        Mark(11);
        Check(!reads || at == bytes.size());
    }

private:
    /// Seven bits a byte, the lowest first; the eighth one says that there are more.
    void Length(std::uint32_t& length) {
        std::uint32_t rest = length;
        if (reads) length = 0;
        // A length of 300 becomes the bytes 172 (44 plus the sign for more) and 2; reading gives
        // 44 + 2 * 128 = 300.
        for (int shift = 0;; shift += 7) {
            auto byte = std::uint8_t((rest & 127) | (rest > 127 ? 128 : 0));
            Value(byte);
            rest >>= 7;
            if (reads) {
                // The fifth byte may add just three bits and no sign for more, so a length stays
                // below 2^31 and the loop ends.
                Check(shift < 28 || byte < 8);
                length |= std::uint32_t(byte & 127) << shift;
            }
            if (byte < 128) return;
        }
    }
    const char* Take(std::size_t count) {
        // `at` never passes the end, so the subtraction can't wrap around; the check must come
        // before the move to keep it so.
        Check(count <= bytes.size() - at);
        return bytes.data() + std::exchange(at, at + count);
    }
    std::size_t at = 0;
    bool reads = false;
};

}  // namespace

static void Head(Stream& stream) {
    stream.Mark(0);
    for (int number : {1, -1, 1, 0}) stream.Number(number);  // the record that it is about, no header, version 1.0
}

static void Walk(Stream& stream, std::string& text) {
    stream.Mark(6);
    stream.Number(1);
    stream.Text(text);
}

static void Walk(Stream& stream, LocalDataMainLocalSpaceInfo& index) {
    stream.Mark(12);  // where its class is at home
    stream.Number(2);
    stream.Exactly("Seasons");

    stream.Mark(5);
    stream.Number(1);
    stream.Exactly("QvTool._LocalDataMainLocalSpaceInfo");
    stream.Number(2);
    stream.Exactly("dictTick");
    stream.Exactly("classNames");
    for (auto kind : {7, 6, 9}) stream.Mark(std::uint8_t(kind));  // a list of numbers and one of texts; 64 bits each
    stream.Number(2);
    for (int list : {3, 4}) {  // both follow
        stream.Mark(9);
        stream.Number(list);
    }

    stream.Mark(15);
    stream.Number(3);
    std::vector<std::int64_t> numbers;  // slot and time by turns
    for (auto& [slot, ticks] : index.dictTick) numbers.insert(numbers.end(), {slot, ticks});
    stream.Count(numbers, sizeof numbers[0]);
    stream.Mark(9);
    for (auto& number : numbers) stream.Value(number);
    // The list is rebuilt from `numbers` in both directions. When writing, this yields the same
    // pairs again.
    index.dictTick.clear();
    // An odd count would leave a slot without its time, and the loop below would read past the
    // end.
    Stream::Check(numbers.size() % 2 == 0);
    for (std::size_t i = 0; i < numbers.size(); i += 2) {
        // A slot is stored in 64 bits but kept as an int, so one that doesn't fit is refused
        // instead of being cut.
        Stream::Check(std::in_range<int>(numbers[i]));
        index.dictTick.push_back({int(numbers[i]), numbers[i + 1]});
    }

    stream.Mark(17);
    stream.Number(4);
    // The smallest entry is an empty text: one byte of mark, four of number and one of length.
    stream.Count(index.classNames, 6);
    // The names are numbered on from the two lists, 3 and 4: two names get 5 and 6, and reading
    // insists on the same numbers.
    for (int number = 5; auto& name : index.classNames) {
        stream.Mark(6);
        stream.Number(number++);
        stream.Text(name);
    }
}

// Takes its own copy, because Walk needs data that it can change even when it writes. The file is
// touched only once all bytes are ready.
template<class T>
static void Write(T data, const std::string& pathName) {
    Stream stream;
    Head(stream);
    Walk(stream, data);
    stream.End();
    if (!engine::WriteFile(pathName, stream.bytes)) throw std::runtime_error("can't write " + pathName);
}

namespace QvTools {

void BinarySaveTo(const std::string& data, const std::string& pathName) { Write(data, pathName); }
void BinarySaveTo(const LocalDataMainLocalSpaceInfo& data, const std::string& pathName) { Write(data, pathName); }

template<class T>
T BinaryReadOf(const std::string& pathName) {
    T data;
    // A file that doesn't exist is no error and gives empty data; one that can't be read or is
    // damaged throws.
    if (!std::filesystem::exists(pathName)) return data;
    auto file = engine::ReadFile(pathName);
    if (!file) throw std::runtime_error("can't read " + pathName);
    try {
        Stream stream(std::move(*file));
        Head(stream);
        Walk(stream, data);
        stream.End();
    } catch (const std::exception& error) {
        throw std::runtime_error("can't read " + pathName + ": " + error.what());
    }
    return data;
}
// The template's body stands only here, so these two lines provide the types that other files can
// read.
template std::string BinaryReadOf(const std::string&);
template LocalDataMainLocalSpaceInfo BinaryReadOf(const std::string&);

}  // namespace QvTools
