#include "resource/packs/SingleResUpdateTask.h"

#include <algorithm>
#include <filesystem>

#include "core/log/FrameworkLog.h"
#include "core/text/RuntimeUtil.h"
#include "engine/log/Log.h"
#include "engine/strings/Convert.h"
#include "resource/items/ResourceManager.h"
#include "resource/packs/ResourceFiles.h"

namespace resource {

using core::FrameworkLog;

constexpr std::int64_t kSpare = 64 << 20;

void SingleResUpdateTask::Init(const std::vector<std::string>& args) {
    Clear();
    m_resVersions.clear();
    if (args.empty()) return;
    ResourceManager& resources = *ResourceManager::Instance;
    if (ResInfoPtr table = resources.GetResInfo(1)) m_resInfoVersion = table->m_Version;
    for (const std::string& text : args) {
        const std::size_t mark = text.find('_');
        const auto id = engine::ParseNumber<int>(std::string_view(text).substr(0, mark));
        const auto version = mark == text.npos ? 0 : engine::ParseNumber<int>(std::string_view(text).substr(mark + 1));
        if (!id || !version) {
            engine::Log::Error(version ? "单独热kq更传入的参数" + text + "格式不对,正确kq格式例如:资源ID_版本号,请检查!"
                                       : "单独jinhua传kq入的参数" + text + "格式不对,正确格kq式例如:2_3004,请检查!");
            m_hasError = true;
            return;
        }
        ResInfoPtr info = resources.GetResInfo(*id);
        if (!info || !StaysInFolder(*info)) {
            FrameworkLog::Warning("单独热kq更传入资源ID和版本号找不到相kq应配置,请检查参kq数是否正常:" + text);
            continue;
        }
        if (*version > 0 && *version < info->m_Version) {
            FrameworkLog::Warning("the device has a newer file than " + text);
            continue;
        }
        if (!m_resVersions.contains(*id)) {
            m_resList.push_back(info);
            m_totalBytes += info->m_Size;
        }
        m_resVersions[*id] = *version;
        FrameworkLog::Log("jinhua res " + info->m_OrgName + " resIDAndVersion=" + text);
    }
}

void SingleResUpdateTask::StartUpdate() {
    m_index = 0;
    m_doneKB = 0;
    m_startTime = core::RuntimeUtil::RealTimer();
    m_hasError = false;
    m_isDone = m_resList.empty();
    if (!m_isDone) DownloadRes();
}

void SingleResUpdateTask::DownloadRes() {
    ResInfo& info = *m_resList[m_index];
    const int version = m_resVersions[info.m_ResID];
    m_curRelPath = version < 1 ? info.GetShortPath()
                               : info.m_Url + info.name() + "_" + std::to_string(version) +
                                     ResKindUtil::GetKindExtension(info.m_Type);
    m_curLocalPath = info.GetPackFilePathForVersion(version);
    // The table knows another version's size.
    download_.StartSigned({.path = FileDownload::Beside(m_curLocalPath),
                           .addresses = ServerAddresses(m_curRelPath, true),
                           .longest = 4 * info.m_Size + kSpare},
                          m_curRelPath, {this, &SingleResUpdateTask::OnResDownloaded});
}

void SingleResUpdateTask::OnResDownloaded() {
    std::error_code none;
    const bool isGood =
        !download_.Md5().empty() && !std::filesystem::is_empty(FileDownload::Beside(m_curLocalPath), none);
    if (!FileDownload::TakePlace(m_curLocalPath, isGood)) {
        m_hasError = true;
        m_errorText = download_.DiskError().empty() ? "单独jinhua下载失败,请检查服务器配置是否正确: " + m_curRelPath
                                                    : download_.DiskErrorText();
        return FrameworkLog::Warning(m_errorText);
    }
    m_doneKB += static_cast<int>(m_resList[m_index]->m_Size / 1024);
    ++m_index;
    FrameworkLog::Log("jinhua download ok " + m_curLocalPath + " " + std::to_string(m_index) + " / " +
                      std::to_string(m_resList.size()));
    m_isDone = m_index == m_resList.size();
    if (!m_isDone) DownloadRes();
}

int SingleResUpdateTask::GetDoneKB() const {
    if (m_isDone) return GetTotalKB();
    if (!download_.IsRunning()) return m_doneKB;
    const auto size = static_cast<double>(m_resList[m_index]->m_Size);
    return m_doneKB + static_cast<int>(std::min(download_.Progress(), 0.99f) * size / 1024);
}

float SingleResUpdateTask::GetSpeed() const {
    return static_cast<float>(GetDoneKB() / std::max(core::RuntimeUtil::RealTimer() - m_startTime, 0.01));
}

void SingleResUpdateTask::Clear() {
    download_.Stop();
    m_resList.clear();
    m_totalBytes = 0;
    m_isDone = m_hasError = false;
    m_errorText.clear();
}

}  // namespace resource
