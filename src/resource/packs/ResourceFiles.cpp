#include "resource/packs/ResourceFiles.h"

#include <chrono>
#include <filesystem>
#include <thread>

#include "engine/base/File.h"
#include "engine/base/Log.h"
#include "engine/base/Utf8.h"

namespace resource {

bool StaysInFolder(const ResInfo& info) {
    return engine::File::StaysInside(info.m_Url + info.name());
}

bool IsSameSum(std::string_view a, std::string_view b) {
    return engine::ToLower(a) == engine::ToLower(b);
}

void DeleteFileFirmly(const std::string& path, const std::string& what) {
    constexpr int kTries = 10;
    for (int i = 0; i < kTries; ++i) {
        std::error_code error;
        std::filesystem::remove(path, error);
        if (!error) return;
        engine::Log::Error(what + "(" + path + ")失败，原因:" + error.message() + ", 重试... ");
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
}

}  // namespace resource
