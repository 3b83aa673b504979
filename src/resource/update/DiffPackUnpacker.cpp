/*
 * Checks a pack's tag and its number of sums, unpacks it into the folder and hands the list of its
 * files to the caller. A refusal at any step is logged and returns false before `files` is
 * touched.
 */
#include "resource/update/DiffPackUnpacker.h"

#include <iterator>
#include <mutex>

#include "core/log/FrameworkLog.h"
#include "engine/log/Log.h"

namespace resource {

using core::FrameworkLog;

bool DiffPackUnpacker::UnZipFromStream(FileByteStream& pack, const std::string& folder, PackKind kind,
                                       const UnpackRules& rules, std::vector<PackedFile>& files) {
    // An update that was given up may still unpack, and takes its files back where it fails.
    static std::mutex s_turn;
    // Held until the return, so the packs of all updaters are unpacked one at a time and a failed
    // one has finished before the next begins.
    std::lock_guard lock(s_turn);
    PackContent content = ReadPack(pack, VERSION_DIFF_TAG);
    if (content.head != VERSION_DIFF_TAG) {
        engine::Log::Error("UnZipFromStream VERSION_DIFF_TAG = " + content.head);
        return false;
    }
    const bool isExtension = kind == PackKind::Extension;
    // A negative count skips this test. With 3 sums for 4 files the pack is refused before Unpack
    // runs.
    if (rules.checkSums && content.sumCount >= 0 && std::cmp_not_equal(content.sumCount, content.files.size())) {
        FrameworkLog::Warning(
            (isExtension ? "解压的文件MD5验证数据不完整, nMD5Count=" : "解压kq的文件MD5验证数据kq不完整, nMD5Count=") +
            std::to_string(content.sumCount) + ",nFileCount=" + std::to_string(content.files.size()));
        return false;
    }
    if (std::optional<WrongSum> wrong = Unpack(pack, content, folder, rules)) {
        FrameworkLog::Warning((isExtension ? "解压后的文件MD5验证不通过," : "解压kq后的文件MD5验证不通过,") +
                              wrong->path + ", 文件MD5=" + wrong->actual + ",正确MD5=" + wrong->expected);
        return false;
    }
    std::ranges::move(content.files, std::back_inserter(files));
    return true;
}

}  // namespace resource
