/*
 * Describes one resource and works out the addresses it can be loaded from: under a root that is
 * remote or in the package, or as a versioned file in the writable folder. The short, changed and
 * full paths are built on first request and kept, with an empty string meaning not built yet. The
 * fields they come from must therefore be final before that first request. The writable path is
 * worked out anew each time.
 */
#include "resource/base/ResInfo.h"

#include <algorithm>

#include "core/base/FrameworkLog.h"
#include "core/config/GameConfig.h"
#include "core/stream/QelmarStream.h"
#include "core/util/CommonUtil.h"
#include "engine/base/Convert.h"
#include "engine/base/Random.h"
#include "resource/base/ResNameEncoder.h"
#include "resource/base/ResourceItem.h"

namespace resource {

using core::GameConfig;

ENGINE_DEFINE(ResInfo, core::TrackedObject, "Tessark.ResourceSystem.ResInfo") {}

// The base copies the name first; m_OrgName may then take it by move, as bases are initialised
// before members.
ResInfo::ResInfo(std::string name, std::string folder, int version, ResType kind, std::int64_t size, int id)
    : TrackedObject(name),
      m_ResID(id),
      m_Type(kind),
      m_Version(version),
      m_Size(size),
      m_OrgName(std::move(name)),
      m_Url(std::move(folder)) {}

void ResInfo::LoadFromStream(core::QelmarStream& stream) {
    m_ResID = stream.ReadInt();
    m_OrgName = stream.ReadString();
    SetName(m_OrgName);
    m_Size = stream.ReadInt();
    m_Version = stream.ReadInt();
    m_Url = stream.ReadString();
    m_Type = ResKindUtil::GetKindByName(stream.ReadString(), true);
    m_ResExr = stream.ReadInt();
    m_MD5 = stream.ReadString();
    m_ExtString = stream.ReadString();
}

// Order and types must match LoadFromStream field for field. The current name is written, and on
// loading it becomes m_OrgName too.
void ResInfo::WriteToStream(core::QelmarStream& stream) const {
    stream.WriteInt(m_ResID);
    stream.WriteString(name());
    // The stream has 32 bits for it: 3,000,000,000 bytes are stored as 2,147,483,647.
    stream.WriteInt(engine::Saturate<std::int32_t>(m_Size));
    stream.WriteInt(m_Version);
    stream.WriteString(m_Url);
    stream.WriteString(ResKindUtil::GetKindName(m_Type));
    stream.WriteInt(m_ResExr);
    stream.WriteString(m_MD5);
    stream.WriteString(m_ExtString);
}

const std::string& ResInfo::GetShortPath() {
    if (m_shortPath.empty()) m_shortPath = m_Url + FileName();
    return m_shortPath;
}

const std::string& ResInfo::GetChangedShortPath() {
    if (m_changedShortPath.empty()) {
        m_changedUrl = ResNameEncoder::GetEncodeUrl(m_Url);
        m_changedShortPath = m_changedUrl + ResNameEncoder::GetEncodeStr(FileName());
    }
    return m_changedShortPath;
}

std::string ResInfo::GetRoot() const {
    // The package serves only first resources, and only while both switches are off.
    bool isRemote = GameConfig::s_bIsFlash || GameConfig::s_bUseRemoteFileServer || !m_bIsFirstRes;
    return isRemote ? ResourceItem::s_strResourceRoot + "/StreamingAssets/" : s_packageRoot;
}

const std::string& ResInfo::GetFullUrl() {
    if (!m_fullPath.empty()) return m_fullPath;
    const std::string root = GetRoot();
    // With version 7, a name such as tree becomes tree_v7 plus the extension. Version 0 and roots
    // that aren't http use GetPath.
    if (root.starts_with("http") && m_Version != 0)
        m_fullPath = core::CommonUtil::CombinePath(
            {root, m_Url, name() + "_v" + std::to_string(m_Version) + ResKindUtil::GetKindExtension(m_Type)});
    else
        m_fullPath = root + GetPath();
    return m_fullPath;
}

std::string ResInfo::GetLoadUrl() {
    return GameConfig::s_bUseRemoteFileServer ? AddCacheBuster(GetFullUrl()) : GetFullUrl();
}

std::string ResInfo::AddCacheBuster(const std::string& address) const {
    // The version keeps the address the same until the version changes; otherwise a random number
    // makes a repeated load look like a new address.
    if (GameConfig::s_bUseLocalCache) return address + "?" + std::to_string(m_Version);
    return address + "?" + engine::ToText(engine::RandomValue() * 1e8f);
}

std::string ResInfo::GetPackFilePathForVersion(int version) {
    // The higher version wins: asked for 3 with m_Version 5, the name ends in _v5 before its
    // extension.
    m_writableFullPath = s_writableRoot + m_Url + name() + "_v" + std::to_string(std::max(version, m_Version)) +
                         ResKindUtil::GetKindExtension(m_Type);
    return m_writableFullPath;
}

std::string ResInfo::GetPackFilePath() {
    // 0 stands for no update of its own, and then m_Version wins in GetPackFilePathForVersion.
    int ownUpdate = 0;
    if (const auto& versions = GameConfig::s_dicSingleResVersion)
        if (auto found = versions->find(m_ResID); found != versions->end()) ownUpdate = found->second;
    GetPackFilePathForVersion(ownUpdate);
    if (m_Version < ownUpdate)
        core::FrameworkLog::Log("资源" + std::to_string(m_ResID) + "的加载kq路径是" + m_writableFullPath, 2);
    return m_writableFullPath;
}

// Paths show as they are kept; those not asked for yet come out empty.
std::string ResInfo::ToString() const {
    auto flag = [](bool value) { return value ? "True" : "False"; };
    return std::string("m_CheckCache:") + flag(m_CheckCache) + " m_bFromServer:" + flag(m_bFromServer) +
           " m_Type:" + std::string(ResTypeName(m_Type)) + " m_Version:" + std::to_string(m_Version) +
           " m_ResExr:" + std::to_string(m_ResExr) + " m_ExtString:" + m_ExtString +
           " m_ResID:" + std::to_string(m_ResID) + " m_MD5:" + m_MD5 + " m_OrgName:" + m_OrgName + " m_Url:" + m_Url +
           " m_bIsFirstRes:" + flag(m_bIsFirstRes) + " m_writableFullPath:" + m_writableFullPath +
           " m_shortPath:" + m_shortPath + " m_fullPath:" + m_fullPath + " m_changedUrl:" + m_changedUrl +
           " m_changedShortPath:" + m_changedShortPath;
}

}  // namespace resource
