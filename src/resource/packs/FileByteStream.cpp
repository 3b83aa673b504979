/*
 * Reads and writes typed values in a file by letting a memory stream do the encoding. A read
 * copies the needed bytes into scratch_ and decodes them there; a write encodes into a temporary
 * stream and sends its bytes to the file. Position and length are tracked here, so limits are
 * checked without asking the file.
 */
#include "resource/packs/FileByteStream.h"

#include <algorithm>
#include <cerrno>
#include <cstring>
#include <utility>

#include <sys/stat.h>
#include <unistd.h>

#include "core/log/Errors.h"
#include "engine/log/Error.h"

namespace resource {
namespace {

// Uses errno, so no other call that may change it belongs between the failure and this.
[[noreturn]] void Fail(const char* what, const std::string& path) {
    throw engine::FileError(std::string("can't ") + what + " " + path + ": " + std::strerror(errno));
}

}  // namespace

// Create truncates a file that exists. The "e" keeps the descriptor from being inherited by
// programs that this one executes.
FileByteStream::FileByteStream(const std::string& path, Mode mode, bool bigEndian)
    : m_file(std::fopen(path.c_str(), mode == Mode::Read ? "rbe" : "w+be"), &std::fclose),
      path_(path),
      order_(bigEndian ? "bigEndian" : "littleEndian") {
    struct stat state;
    if (!m_file || fstat(fileno(m_file.get()), &state) != 0) Fail(mode == Mode::Read ? "open" : "create", path);
    length_ = state.st_size;
}

void FileByteStream::Close() {
    // Released first, so that the deleter can't close the file again when Fail throws. Buffered
    // bytes may reach the disk only here, which is why the result counts.
    if (m_file && std::fclose(m_file.release()) != 0) Fail("write", path_);
}

void FileByteStream::Seek(std::int64_t position) {
    if (!m_file || position < 0 || position > length_ || position == position_) return;
    if (fseeko(m_file.get(), position, SEEK_SET) != 0) Fail("seek in", path_);
    position_ = position;
}

void FileByteStream::Reset() {
    if (!m_file) return;
    // Seeking first also flushes buffered writes, which could otherwise land in the file after it
    // was cut.
    if (fseeko(m_file.get(), 0, SEEK_SET) != 0 || ftruncate(fileno(m_file.get()), 0) != 0) Fail("empty", path_);
    position_ = length_ = 0;
}

void FileByteStream::Turn(bool toWriting) {
    // C requires a repositioning between reads and writes on one FILE. Seeking to the current
    // position does that, and is skipped while the direction stays the same.
    if (std::exchange(isWriting_, toWriting) != toWriting && fseeko(m_file.get(), position_, SEEK_SET) != 0)
        Fail("seek in", path_);
}

void FileByteStream::CheckRead(std::size_t size) const {
    if (std::cmp_greater(size, GetRemaining())) throw core::OutOfRangeError("读取字节超出流限制");
}

void FileByteStream::Fill(std::span<std::uint8_t> buffer) {
    CheckRead(buffer.size());
    Turn(false);
    if (std::fread(buffer.data(), 1, buffer.size(), m_file.get()) != buffer.size()) Fail("read", path_);
    position_ += static_cast<std::int64_t>(buffer.size());
}

int FileByteStream::Read(std::span<std::uint8_t> buffer, int count) {
    if (!m_file || buffer.empty() || count == 0) return -1;
    // With a buffer of 100 and 30 bytes left, a negative count reads 30. A count of 40 isn't
    // shortened and throws.
    if (count < 0) count = static_cast<int>(std::min<std::int64_t>(std::ssize(buffer), GetRemaining()));
    return ReadBytes(buffer, count);
}

int FileByteStream::ReadBytes(std::span<std::uint8_t> buffer, int count) {
    if (!m_file || count < 0 || std::ssize(buffer) < count) return -1;
    Fill(buffer.first(static_cast<std::size_t>(count)));
    return count;
}

void FileByteStream::Write(std::span<const std::uint8_t> bytes) {
    if (!m_file || bytes.empty()) return;
    Turn(true);
    if (std::fwrite(bytes.data(), 1, bytes.size(), m_file.get()) != bytes.size()) Fail("write", path_);
    position_ += static_cast<std::int64_t>(bytes.size());
    // Overwriting doesn't lengthen the file: at position 90 of 100, 4 bytes leave the length at
    // 100, while 20 make it 110.
    length_ = std::max(length_, position_);
}

void FileByteStream::WriteRawString(std::string_view text) {
    Write({reinterpret_cast<const std::uint8_t*>(text.data()), text.size()});
}

void FileByteStream::Append(std::size_t size) {
    if (!m_file) return;
    // Checked before the buffer grows, so a damaged count can't cause a huge allocation.
    CheckRead(size);
    const std::size_t before = scratch_->size();
    scratch_->resize(before + size);
    Fill(std::span(*scratch_).subspan(before));
}

core::QelmarStream FileByteStream::Scratch() {
    Stream stream(scratch_, true, order_);
    if (!m_file) stream.Close();
    return stream;
}

std::string FileByteStream::ReadBigString() {
    // ReadUInt leaves its 4 bytes in scratch_, and the text goes behind them, because the memory
    // stream reads the count again. A length of 300 makes 304 bytes.
    const std::size_t length = ReadUInt();
    Append(length);
    return Scratch().ReadBigString();
}

std::string FileByteStream::ReadStringChars(std::uint32_t count) {
    // No count precedes this text, so leftovers of the last read must go.
    scratch_->clear();
    Append(count);
    return Scratch().ReadUTF8Chars(count);
}

std::string FileByteStream::ReadAsciiChars(std::uint32_t count) {
    scratch_->clear();
    Append(count);
    return Scratch().ReadASCIIChars(count);
}

std::vector<std::string> FileByteStream::ReadStringList() {
    std::vector<std::string> list(ReadUShort());
    for (std::string& text : list) text = ReadString();
    return list;
}

}  // namespace resource
