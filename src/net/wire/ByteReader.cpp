/*
 * Decodes numbers, byte runs and texts from one span, with a single position that the reads move
 * forward. ReadBytes and the text readers throw for a negative count but not for one that is too
 * large. An empty run can therefore mean a count of 0 or too few bytes, and a caller who needs the
 * difference calls Require first.
 */
#include "net/wire/ByteReader.h"

#include "core/log/Errors.h"
#include "engine/strings/Utf8.h"

namespace net {

void ByteReader::SetPosition(int position) {
    if (position < 0) throw core::OutOfRangeError();
    position_ = position;
}

void ByteReader::Require(std::int32_t count) const {
    // Remaining() is never negative, so at the end or behind it only a count of 0 passes.
    if (count < 0 || count > Remaining())
        throw engine::DataError(std::to_string(count) + " expected where " + std::to_string(Remaining()) +
                                " bytes are left");
}

std::uint8_t ByteReader::ReadByte() {
    if (Size(position_) >= data_.size()) throw core::OutOfRangeError();
    return data_[Size(position_++)];
}

std::int64_t ByteReader::ReadLong() {
    if (!packed_) return ReadFixed<std::int64_t>();
    return WireIntCodec::ZigZagDecode64(WireIntCodec::ReadVarint64(data_, position_));
}

core::LongValue ByteReader::ReadQelmarLong() {
    if (packed_) return core::LongValue::From(ReadLong());
    // Read in its own statement because the braces take the low word first. Big-endian 00 00 00 01
    // 00 00 00 02 gives high 1 and low 2, which is 4294967298.
    std::uint32_t high = ReadRawInt();
    return {ReadRawInt(), high};
}

core::Bytes ByteReader::ReadBytes(int count) {
    if (count < 0) throw engine::ArgumentError("a negative count of bytes");
    if (count > Remaining()) return {};
    std::span<const std::uint8_t> bytes = Rest().first(Size(count));
    position_ += count;
    return {bytes.begin(), bytes.end()};
}

core::Bytes ByteReader::ReadOrderedBytes(int count) {
    core::Bytes bytes = ReadBytes(count);
    if (!littleEndian_) std::ranges::reverse(bytes);
    return bytes;
}

bool ByteReader::ReadOrderedBytesInto(std::span<std::uint8_t> target, int count) {
    if (count > Remaining()) return false;
    // Throws for a negative count or a target that is too small, before the position moves.
    Read(target, 0, count);
    position_ += count;
    if (!littleEndian_) std::ranges::reverse(target);
    return true;
}

void ByteReader::Read(std::span<std::uint8_t> target, int offset, int count) const {
    Require(count);
    // Both are widened before the addition, so the sum can't overflow an int.
    if (offset < 0 || Size(offset) + Size(count) > target.size()) throw core::OutOfRangeError();
    std::ranges::copy(Rest().first(Size(count)), target.begin() + offset);
}

std::optional<std::string> ByteReader::ReadRawText(int count) {
    if (count < 0) throw engine::ArgumentError("a text of negative length");
    if (count > Remaining()) return std::nullopt;
    std::span<const std::uint8_t> bytes = Rest().first(Size(count));
    position_ += count;
    return std::string(bytes.begin(), bytes.end());
}

std::optional<std::string> ByteReader::ReadText(int count) {
    std::optional<std::string> text = ReadRawText(count);
    if (text && !engine::IsUtf8(*text)) text = engine::ToUtf8(engine::ToUtf16(*text));
    return text;
}

std::optional<std::string> ByteReader::ReadBigStringAsc() {
    std::optional<std::string> text = ReadRawText(ReadInt());
    // Works byte by byte: a character of three UTF-8 bytes becomes three question marks, and the
    // length stays.
    if (text)
        std::replace_if(
            text->begin(), text->end(), [](char c) { return (c & 0x80) != 0; }, '?');
    return text;
}

}  // namespace net
