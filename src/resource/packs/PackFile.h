#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "resource/items/ResKind.h"
#include "resource/packs/FileByteStream.h"

namespace resource {

/// How packs begin: those that the package brings, and those that updates bring. They are alike otherwise.
inline constexpr std::string_view PACK_HEAD = "tsk_pack", VERSION_DIFF_TAG = "tsk";

/// One file of a pack.
struct PackedFile {
    std::string name;  ///< with its folders, without version and extension
    int version = 0;
    ResType kind = ResType::eCustom;
    int id = 0;                             ///< of the resource; 0 where the pack doesn't tell
    std::string md5;                        ///< empty where the pack doesn't tell
    std::int64_t position = 0, length = 0;  ///< of its bytes in the pack

    /// Where it belongs, below the folder of the resources. Plain names have no version.
    std::string Path(bool isPlain = false) const;
};

/// What a pack holds, without the bytes.
struct PackContent {
    std::string head;  ///< of another kind of file where it isn't the one that was asked for; then nothing was read
    std::vector<PackedFile> files;
    bool hasTrailer = false;  ///< something follows the files: their sums, or a word that there are none
    int sumCount = -1;        ///< as announced; -1 without a list of sums

    /// Packs of the package come out only so.
    bool IsWhole() const { return hasTrailer && sumCount <= static_cast<std::int64_t>(files.size()); }
};

/// Throws where the pack is cut off, or names a file that would leave its folder.
PackContent ReadPack(core::QelmarStream& pack, std::string_view head);
PackContent ReadPack(FileByteStream& pack, std::string_view head);

/// Writes a pack, file by file.
class PackWriter {
public:
    PackWriter(const std::string& path, std::string_view head);
    /// Only packs of updates tell the ids.
    void Add(const std::string& name, int version, ResType kind, std::span<const std::uint8_t> bytes, int id = 0);
    /// Adds the sums. Without it there is no good pack.
    void Finish();

private:
    FileByteStream file_;
    bool hasIds_;
    std::int64_t countPosition_;
    std::vector<std::string> sums_;
    std::vector<int> ids_;
};

}  // namespace resource
