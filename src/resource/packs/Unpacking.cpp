/*
 * Copies the files of a pack into a folder, passing over those that are there already and
 * comparing sums while it writes. The bytes go through StagedFiles, whose Commit comes only after
 * the last file; leaving earlier, by a wrong sum or an exception, makes its destructor remove the
 * newly added files.
 */
#include "resource/packs/Unpacking.h"

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <thread>

#include "core/files/Md5Util.h"
#include "resource/packs/ResourceFiles.h"
#include "resource/packs/StagedFiles.h"

namespace resource {
namespace {

constexpr std::int64_t kPiece = 256 * 1024;

// The length is compared first because it is cheap, while a sum needs the whole file read. A
// missing file sets the error and counts as not there. Without a sum to check, trustLength
// decides, so by default such a file is written again.
bool IsThere(const std::string& path, const PackedFile& file, const UnpackRules& rules) {
    std::error_code none;
    const std::uintmax_t length = std::filesystem::file_size(path, none);
    if (none || std::cmp_not_equal(length, file.length)) return false;
    if (file.md5.empty() || !rules.checkSums) return rules.trustLength;
    return IsSameSum(core::Md5Util::GetFileMd5(path), file.md5);
}

// One body for both kinds of stream, which only need Seek and ReadBytes.
template <class Stream>
std::optional<WrongSum> UnpackFrom(Stream& pack, const PackContent& content, const std::string& folder,
                                   const UnpackRules& rules) {
    StagedFiles staged(folder);
    core::Bytes buffer(kPiece);
    int sinceRest = 0;
    for (const PackedFile& file : content.files) {
        // Files that are passed over count too. With restAfter 3 it sleeps before the 4th, 8th and
        // 12th file.
        if (rules.restAfter > 0 && ++sinceRest > rules.restAfter) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            sinceRest = 0;
        }
        const std::string path = file.Path(rules.isPlain);
        if (IsThere(folder + "/" + path, file, rules)) continue;
        const bool isChecked = rules.checkSums && !file.md5.empty();
        core::Md5 sum;
        // Needed for each file, as one that was passed over hasn't moved the stream.
        pack.Seek(static_cast<std::size_t>(file.position));
        staged.Begin(path);
        for (std::int64_t left = file.length; left > 0;) {
            // Pieces bound the memory, whatever the file's size: 600 KiB are read as 256, 256 and
            // 88.
            const int count = pack.ReadBytes(buffer, static_cast<int>(std::min(left, kPiece)));
            const std::span piece(buffer.data(), static_cast<std::size_t>(count));
            if (isChecked) sum.Add(piece);
            staged.Write(piece);
            left -= count;
        }
        // Compared before End, so a file with a wrong sum never gets to its place.
        if (isChecked && !IsSameSum(sum.Text(), file.md5)) return WrongSum{folder + path, sum.Text(), file.md5};
        staged.End();
    }
    staged.Commit();
    return std::nullopt;
}

}  // namespace

std::optional<WrongSum> Unpack(core::QelmarStream& pack, const PackContent& content, const std::string& folder,
                               const UnpackRules& rules) {
    return UnpackFrom(pack, content, folder, rules);
}
std::optional<WrongSum> Unpack(FileByteStream& pack, const PackContent& content, const std::string& folder,
                               const UnpackRules& rules) {
    return UnpackFrom(pack, content, folder, rules);
}

}  // namespace resource
