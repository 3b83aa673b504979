/*
 * Turns integers and short strings into the bytes of a pack and back, byte by byte, so the result
 * doesn't depend on the byte order of the machine. All integer functions go through one pair of
 * templates, and strings put their 16-bit count in front through the same functions. A read that
 * comes up short throws, while a write leaves a failure to the state of the stream.
 */
#include "script/state/PackStreamIO.h"

#include <istream>
#include <limits>
#include <ostream>

#include "engine/log/Error.h"

namespace script::PackStreamIO {

namespace {

/// Where the byte that counts 2^(8 * i) stands.
template <class T>
constexpr std::size_t Place(std::size_t i, bool littleEndian) {
    // Of a 32-bit number the lowest byte, i = 0, stands at 0 in little-endian form and at 3 in
    // big-endian form.
    return littleEndian ? i : sizeof(T) - 1 - i;
}

void ReadAll(std::istream& stream, char* to, std::size_t count) {
    if (!stream.read(to, static_cast<std::streamsize>(count))) throw engine::DataError("a script pack ends too early");
}

template <class T>
T Read(std::istream& stream, bool littleEndian) {
    char bytes[sizeof(T)];
    ReadAll(stream, bytes, sizeof bytes);
    // Collected unsigned, so that a high byte of 128 or more can be shifted by 24 without touching
    // a sign. The big-endian bytes 00 00 01 02 give 2 + (1 << 8) = 258.
    std::uint32_t value = 0;
    for (std::size_t i = 0; i < sizeof(T); ++i)
        value |= std::uint32_t{static_cast<std::uint8_t>(bytes[Place<T>(i, littleEndian)])} << (8 * i);
    return static_cast<T>(value);
}

template <class T>
void Write(std::ostream& stream, T value, bool littleEndian) {
    char bytes[sizeof(T)];
    for (std::size_t i = 0; i < sizeof(T); ++i)
        bytes[Place<T>(i, littleEndian)] = static_cast<char>(static_cast<std::uint32_t>(value) >> (8 * i));
    stream.write(bytes, sizeof bytes);
}

}  // namespace

std::int32_t ReadInt32(std::istream& stream, bool littleEndian) {
    return Read<std::int32_t>(stream, littleEndian);
}
std::uint16_t ReadUInt16(std::istream& stream, bool littleEndian) {
    return Read<std::uint16_t>(stream, littleEndian);
}
std::string ReadString(std::istream& stream) {
    // The count has 16 bits, so even a broken one asks for 65535 bytes at most. A count of 0 gives
    // an empty text.
    std::string text(ReadUInt16(stream), '\0');
    ReadAll(stream, text.data(), text.size());
    return text;
}

void WriteInt32(std::ostream& stream, std::int32_t value, bool littleEndian) {
    Write(stream, value, littleEndian);
}
void WriteUInt16(std::ostream& stream, std::uint16_t value, bool littleEndian) {
    Write(stream, value, littleEndian);
}
void WriteString(std::ostream& stream, std::string_view text) {
    // Checked before anything is written: the cast below keeps the low 16 bits, so 65536 would be
    // stored as 0 and the text be read as the next fields.
    if (text.size() > std::numeric_limits<std::uint16_t>::max())
        throw engine::DataError("a text is too long for a pack");
    WriteUInt16(stream, static_cast<std::uint16_t>(text.size()));
    stream.write(text.data(), static_cast<std::streamsize>(text.size()));
}

}  // namespace script::PackStreamIO
