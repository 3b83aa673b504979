/*
 * Reads and writes packs as a row of entries, each a head followed by its stored bytes. The reader
 * walks over all heads once, when it is constructed, and notes where the data lies, so that files
 * can be read later in any order by seeking; these reads share one stream and one buffer. The
 * writer goes straight forward: the count first, then Add for each file, then Finish, which throws
 * unless the calls of Add match the count.
 */
#include "script/state/ScriptPack.h"

#include <sstream>

#include "client/log/CLog.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "engine/strings/Convert.h"
#include "script/state/Lz4Codec.h"
#include "script/state/PackStreamIO.h"

namespace script {

using engine::DataError;

namespace {

// An entry with two empty strings and no data: two 16-bit counts and two 32-bit lengths, 12 bytes.
constexpr std::int64_t kSmallestEntry = 2 + 2 + 4 + 4;

std::span<const std::uint8_t> BytesOf(std::string_view text) {
    return {reinterpret_cast<const std::uint8_t*>(text.data()), text.size()};
}

}  // namespace

ScriptPackReader::ScriptPackReader(const std::string& path) : file_(path, std::ios::binary | std::ios::ate) {
    if (!file_) throw engine::FileError("can't open the script pack " + path);
    const std::int64_t size = file_.tellg();
    file_.seekg(0);
    const std::int32_t count = PackStreamIO::ReadInt32(file_);
    // Bounds the count by what the file could hold before memory is taken for it: 100 bytes have
    // room for 100 / 12 = 8 entries at most.
    if (count < 0 || count > size / kSmallestEntry) throw DataError(path + " is no script pack");
    entries_.resize(static_cast<std::size_t>(count));
    for (PackEntry& entry : entries_) {
        entry.folder = PackStreamIO::ReadString(file_);
        entry.name = PackStreamIO::ReadString(file_);
        entry.rawLength = PackStreamIO::ReadInt32(file_);
        entry.storedLength = PackStreamIO::ReadInt32(file_);
        entry.dataPosition = file_.tellg();
        // The position is just behind the head, so the difference is what is left of the file.
        // This has to come before the seek, as seeking past the end needn't fail.
        if (entry.rawLength < 0 || entry.storedLength < 0 || entry.storedLength > size - entry.dataPosition)
            throw DataError("the script pack " + path + " is broken at " + entry.Key());
        file_.seekg(entry.storedLength, std::ios::cur);
    }
}

std::span<const std::uint8_t> ScriptPackReader::ReadStored(const PackEntry& entry) {
    const auto length = static_cast<std::size_t>(entry.storedLength);
    // The buffer grows and never shrinks, so it may be longer than this entry, and the span
    // returned is cut to the entry's length. Growing may move the bytes, which ends earlier spans.
    if (buffer_.size() < length) buffer_.resize(length);
    // Flags left by a read that failed would make this seek and read fail too.
    file_.clear();
    file_.seekg(entry.dataPosition);
    if (!file_.read(reinterpret_cast<char*>(buffer_.data()), entry.storedLength))
        throw DataError("can't read " + entry.Key() + " from its script pack");
    return std::span(buffer_).first(length);
}

core::Bytes ScriptPackReader::ReadFile(const PackEntry& entry) {
    const auto stored = ReadStored(entry);
    std::optional<core::Bytes> file = Lz4Codec::Decompress(stored);
    // Bytes that aren't a block are taken as the plain file if both lengths agree. An empty file
    // comes this way too, with 0 and 0, and gives no warning.
    if (!file && entry.storedLength == entry.rawLength) {
        if (!stored.empty()) engine::Log::Warning("文件解压失败，用原始数据 " + entry.Key());
        file.emplace(stored.begin(), stored.end());
    }
    // A block carries a length of its own, and the result has to agree with the one in the entry's
    // head.
    if (!file || file->size() != static_cast<std::size_t>(entry.rawLength))
        throw DataError("can't unpack " + entry.Key());
    return std::move(*file);
}

ScriptPackWriter::ScriptPackWriter(const std::string& path, std::size_t count) : file_(path), missing_(count) {
    std::ostringstream head;
    PackStreamIO::WriteInt32(head, engine::Saturate<std::int32_t>(count));
    file_.Write(BytesOf(head.view()));
}

void ScriptPackWriter::Add(const PackEntry& entry, std::span<const std::uint8_t> stored) {
    std::ostringstream head;
    PackStreamIO::WriteString(head, entry.folder);
    PackStreamIO::WriteString(head, entry.name);
    PackStreamIO::WriteInt32(head, entry.rawLength);
    // Counted from the bytes at hand, so the caller needn't fill in storedLength.
    PackStreamIO::WriteInt32(head, engine::Saturate<std::int32_t>(stored.size()));
    file_.Write(BytesOf(head.view()));
    file_.Write(stored);
    // One call too many wraps the unsigned number from 0 to its largest value, so Finish notices
    // that as well.
    --missing_;
}

void ScriptPackWriter::Finish() {
    if (missing_ != 0) throw DataError("a script pack has another number of files than it says");
    file_.Finish();
}

}  // namespace script
