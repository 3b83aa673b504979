#pragma once

#include <cstdint>
#include <iosfwd>
#include <string>
#include <string_view>

/// The fields of script packs and of lists beside them. Packs have the big-endian form of all numbers.
///
/// Reading past the end throws DataError.
namespace script::PackStreamIO {

std::int32_t ReadInt32(std::istream& stream, bool littleEndian = false);
std::uint16_t ReadUInt16(std::istream& stream, bool littleEndian = false);
/// UTF-8 behind a big-endian 16-bit count of bytes.
std::string ReadString(std::istream& stream);

void WriteInt32(std::ostream& stream, std::int32_t value, bool littleEndian = false);
void WriteUInt16(std::ostream& stream, std::uint16_t value, bool littleEndian = false);
/// Throws DataError for more than 65535 bytes.
void WriteString(std::ostream& stream, std::string_view text);

}  // namespace script::PackStreamIO
