#pragma once

#include <cstdint>
#include <fstream>
#include <span>
#include <string>
#include <vector>

#include "core/stream/Bytes.h"
#include "engine/files/File.h"

/// Script packs: one file with many, each packed on its own.
///
///     int32 count, then for each file:
///     string folder, string name, int32 raw length, int32 stored length, stored bytes
///
/// Numbers and strings are those of PackStreamIO; the bytes are a block of Lz4Codec, or the file as it is.
/// The files are sorted by PackEntry::Key, byte by byte, so equal content gives equal packs. The packs are
/// called ".zip", which they are not.
namespace script {

struct PackEntry {
    std::string folder;  ///< begins with "/"; empty for the pack's own folder
    std::string name;
    std::int32_t rawLength = 0, storedLength = 0;
    std::int64_t dataPosition = 0;

    std::string Key() const { return folder + "/" + name; }
};

class ScriptPackReader {
public:
    /// Throws FileError where there is no such pack, and DataError for one that is cut or no pack at all.
    explicit ScriptPackReader(const std::string& path);

    const std::vector<PackEntry>& Entries() const { return entries_; }
    /// As they lie in the pack. Valid until the next call.
    std::span<const std::uint8_t> ReadStored(const PackEntry& entry);
    /// The file itself. Throws DataError where it can't be unpacked.
    core::Bytes ReadFile(const PackEntry& entry);

private:
    std::ifstream file_;
    std::vector<PackEntry> entries_;
    core::Bytes buffer_;
};

/// The pack takes its place with Finish; without that it leaves no trace.
class ScriptPackWriter {
public:
    /// `count` files will come, in their order.
    ScriptPackWriter(const std::string& path, std::size_t count);

    /// Takes folder, name and raw length of the entry.
    void Add(const PackEntry& entry, std::span<const std::uint8_t> stored);
    void Finish();

private:
    engine::File::Writer file_;
    std::size_t missing_;
};

}  // namespace script
