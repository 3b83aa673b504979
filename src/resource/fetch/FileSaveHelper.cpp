/*
 * Hashes a downloaded byte array and writes it to disk on an IO worker, so that the caller waits
 * for neither; the outcome is only logged.
 */
#include "resource/fetch/FileSaveHelper.h"

#include <utility>

#include "core/files/Md5Util.h"
#include "core/log/FrameworkLog.h"
#include "core/parallel/ThreadPool.h"
#include "engine/files/File.h"
#include "engine/log/Log.h"

namespace resource {

using core::FrameworkLog;

void FileSaveHelper::SaveFile(const std::string& path, core::Bytes bytes, const std::string& md5) {
    if (bytes.empty()) return engine::Log::Error("字节数组为空 请检查下文件是否存在 " + path);
    // The bytes move into the closure, so the worker has them to itself whatever the caller does
    // next.
    auto save = [path, md5, bytes = std::move(bytes)](const engine::Value&) {
        const std::string sum = core::Md5Util::GetBytesMd5(bytes);
        const std::string sums = path + " oriMD5: " + md5 + " bytesMD5: " + sum;
        // The comparison is exact, so a sum in small digits would be refused.
        if (md5 != "0" && md5 != sum) return engine::Log::Error("save download file fail " + sums);
        try {
            engine::File::Write(path, bytes);
            FrameworkLog::Log("download file write to disk done" + sums);
        } catch (const std::exception& error) {
            engine::Log::Error("save download file fail " + path + " " + error.what());
        }
    };
    core::ThreadPoolManager::Instance->QueueWork(std::move(save), {}, core::eWorkerIO);
}

}  // namespace resource
