/*
 * Reads an asset bundle as plain bytes, whether its file is scrambled or not. The first three
 * bytes decide how much head to skip, and from then on positions count from the start of the
 * bundle. The position also picks the byte of the key, so Seek and Read must keep it in step with
 * the file. Decode applies the same two steps to a whole file in memory.
 */
#include "resource/fetch/ABFileStream.h"

#include <algorithm>
#include <filesystem>

#include "engine/files/File.h"
#include "engine/log/Error.h"
#include "resource/fetch/Scrambling.h"

namespace resource {
namespace {

constexpr std::size_t kMarks = 3;

/// How many bytes stand before the bundle.
std::size_t HeadSize(std::span<const std::uint8_t> file, std::span<const std::uint8_t> key) {
    // Either mark is enough. A file that starts FF 12 05 has a head of 3 + 5 = 8 bytes, while one
    // that starts 00 11 has none and is plain, as is anything shorter than three bytes.
    if (file.size() < kMarks || (file[0] != 0xFF && file[1] != 0xFF)) return 0;
    if (key.empty()) throw engine::DataError("a scrambled bundle can't be read without a key");
    return kMarks + file[2];
}

// The key repeats along the bundle: with a key of 4 bytes, position 10 starts at key[2]. It
// mustn't be empty, which HeadSize makes sure of before a scrambled bundle gets here.
void Unscramble(std::span<std::uint8_t> bytes, std::int64_t position, std::span<const std::uint8_t> key) {
    std::size_t next = static_cast<std::size_t>(position) % key.size();
    for (std::uint8_t& byte : bytes) {
        byte ^= key[next];
        if (++next == key.size()) next = 0;
    }
}

}  // namespace

ABFileStream::ABFileStream(const std::string& path) : file_(path, std::ios::binary), key_(Scrambling::PackKey()) {
    std::error_code error;
    const std::uintmax_t size = std::filesystem::file_size(path, error);
    if (!file_ || error) throw engine::FileError("can't open " + path);
    std::uint8_t marks[kMarks];
    file_.read(reinterpret_cast<char*>(marks), kMarks);
    ost_ = static_cast<std::int64_t>(HeadSize({marks, static_cast<std::size_t>(file_.gcount())}, key_));
    // A head can claim more than the file holds: 6 bytes with a head of 8 give a length of 0
    // instead of -2.
    length_ = std::max<std::int64_t>(static_cast<std::int64_t>(size) - ost_, 0);
    Seek(0);
}

void ABFileStream::Seek(std::int64_t position) {
    position_ = std::clamp<std::int64_t>(position, 0, length_);
    // Reading up to the end sets the stream's fail bit, and seekg would do nothing until it is
    // cleared.
    file_.clear();
    file_.seekg(ost_ + position_);
}

std::size_t ABFileStream::Read(std::span<std::uint8_t> into) {
    file_.read(reinterpret_cast<char*>(into.data()), static_cast<std::streamsize>(into.size()));
    const auto count = static_cast<std::size_t>(file_.gcount());
    // Has to come before position_ moves on, since the key is aligned to the first byte just read.
    if (NeedDecode()) Unscramble(into.first(count), position_, key_);
    position_ += static_cast<std::int64_t>(count);
    return count;
}

void ABFileStream::CopyToFile(const std::string& path) {
    Seek(0);
    engine::File::Writer writer(path);
    core::Bytes buffer(256 * 1024);
    while (std::size_t count = Read(buffer)) writer.Write({buffer.data(), count});
    // Read gives 0 at the end and on a failure alike; the position tells them apart before the
    // writer finishes.
    if (position_ != length_) throw engine::FileError("can't read all of the bundle for " + path);
    writer.Finish();
}

void ABFileStream::Decode(core::Bytes& file, std::span<const std::uint8_t> key) {
    const std::size_t head = HeadSize(file, key);
    if (head == 0) return;
    file.erase(file.begin(), file.begin() + static_cast<std::ptrdiff_t>(std::min(head, file.size())));
    Unscramble(file, 0, key);
}

}  // namespace resource
