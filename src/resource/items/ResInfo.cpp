/*
 * Keeps the record of one resource, moves it through a stream and builds its paths. The short,
 * changed and full paths are built at the first request and then kept, so name, folder, kind and
 * version have to be settled before that. The paths of pack files are built anew at each call,
 * because an update may raise the version meanwhile.
 */
#include "resource/items/ResInfo.h"

#include <algorithm>

#include "client/config/ResNameEncoder.h"
#include "core/config/GameConfig.h"
#include "core/device/CommonUtil.h"
#include "core/log/FrameworkLog.h"
#include "core/stream/QelmarStream.h"
#include "engine/maths/Random.h"
#include "engine/strings/Convert.h"
#include "resource/items/ResourceItem.h"

namespace resource {

using core::GameConfig;

ENGINE_DEFINE(ResInfo, core::TrackedObject, "Tessark.ResourceSystem.ResInfo") {}

ResInfo::ResInfo(std::string name, std::string folder, int version, ResType kind, std::int64_t size, int id)
    : m_ResID(id),
      m_Type(kind),
      m_Version(version),
      m_Size(size),
      m_OrgName(std::move(name)),
      m_Url(std::move(folder)) {}

void ResInfo::SetName(std::optional<std::string> name) {
    // Only a name that differs from the stored one takes memory of its own. No name at all becomes
    // "none".
    ownName_ = name == m_OrgName ? nullptr : std::make_unique<std::string>(name.value_or("none"));
}

ResInfo::Paths& ResInfo::Known() {
    if (!paths_) paths_ = std::make_unique<Paths>();
    return *paths_;
}

// Reads the fields in the order in which WriteToStream puts them; a change to one needs the same
// change in the other.
void ResInfo::LoadFromStream(core::QelmarStream& stream) {
    m_ResID = stream.ReadInt();
    m_OrgName = stream.ReadString();
    // The name now equals the stored one, which drops an own name from before.
    SetName(m_OrgName);
    m_Size = stream.ReadInt();
    m_Version = stream.ReadInt();
    m_Url = stream.ReadString();
    // A kind that isn't registered is logged and becomes eUnDefine.
    m_Type = ResKindUtil::GetKindByName(stream.ReadString(), true);
    m_ResExr = stream.ReadInt();
    m_MD5 = stream.ReadString();
    m_ExtString = stream.ReadString();
}

void ResInfo::WriteToStream(core::QelmarStream& stream) const {
    stream.WriteInt(m_ResID);
    // The name in use is written, so an own name comes back as the stored one.
    stream.WriteString(name());
    stream.WriteInt(engine::Saturate<std::int32_t>(m_Size));
    stream.WriteInt(m_Version);
    stream.WriteString(m_Url);
    stream.WriteString(ResKindUtil::GetKindName(m_Type));
    stream.WriteInt(m_ResExr);
    stream.WriteString(m_MD5);
    stream.WriteString(m_ExtString);
}

const std::string& ResInfo::GetShortPath() {
    std::string& path = Known().shortPath;
    // The folder brings its own "/": "ui/" and "tree" of kind eTex give "ui/tree.png" in
    // development.
    if (path.empty()) path = m_Url + FileName();
    return path;
}

const std::string& ResInfo::GetChangedShortPath() {
    Paths& known = Known();
    if (known.changedShort.empty()) {
        // Folder and file name are encoded apart; the folder's part is kept for ToString.
        known.changedUrl = client::ResNameEncoder::GetEncodeUrl(m_Url);
        known.changedShort = known.changedUrl + client::ResNameEncoder::GetEncodeStr(FileName());
    }
    return known.changedShort;
}

std::string ResInfo::GetRoot() const {
    bool isRemote = GameConfig::s_bIsFlash || GameConfig::s_bUseRemoteFileServer || !m_bIsFirstRes;
    return isRemote ? ResourceItem::s_strResourceRoot + "/StreamingAssets/" : s_packageRoot;
}

const std::string& ResInfo::GetFullUrl() {
    std::string& address = Known().full;
    if (!address.empty()) return address;
    const std::string root = GetRoot();
    // Only a file with a version on a server has it in its name: "tree" of version 3 becomes
    // "tree_v3" and the extension. Others go by GetPath, which is the encoded one for what the
    // package has.
    if (root.starts_with("http") && m_Version != 0)
        address = core::CommonUtil::CombinePath(
            {root, m_Url, name() + "_v" + std::to_string(m_Version) + ResKindUtil::GetKindExtension(m_Type)});
    else
        address = root + GetPath();
    return address;
}

std::string ResInfo::GetLoadUrl() {
    return GameConfig::s_bUseRemoteFileServer ? AddCacheBuster(GetFullUrl()) : GetFullUrl();
}

std::string ResInfo::AddCacheBuster(const std::string& address) const {
    // With the local cache the version follows the "?", so the address stays the same until the
    // version changes. Without it a random number makes a repeat unlikely.
    if (GameConfig::s_bUseLocalCache) return address + "?" + std::to_string(m_Version);
    return address + "?" + engine::ToText(engine::RandomValue() * 1e8f);
}

std::string ResInfo::GetPackFilePathForVersion(int version) const {
    // The higher version wins: a record of version 5 gives "_v5" for 3 or 0, and "_v7" for 7. Here
    // version 0 is written out too.
    return s_writableRoot + m_Url + name() + "_v" + std::to_string(std::max(version, m_Version)) +
           ResKindUtil::GetKindExtension(m_Type);
}

int ResInfo::OwnUpdate() const {
    const auto& versions = GameConfig::s_dicSingleResVersion;
    // 0 stands for no update, whether the list or the entry is absent.
    if (!versions) return 0;
    const auto found = versions->find(m_ResID);
    return found == versions->end() ? 0 : found->second;
}

std::string ResInfo::GetPackFilePath() const {
    std::string path = GetPackFilePathForVersion(OwnUpdate());
    if (IsUpdatedAlone()) core::FrameworkLog::Log("资源" + std::to_string(m_ResID) + "的加载kq路径是" + path, 2);
    return path;
}

std::string ResInfo::ToString() const {
    auto flag = [](bool value) { return value ? "True" : "False"; };
    // Copies what is there instead of calling Known, so printing builds no path, and those not
    // asked for yet come out empty.
    const Paths known = paths_ ? *paths_ : Paths();
    return std::string("m_CheckCache:") + flag(m_CheckCache) + " m_bFromServer:" + flag(m_bFromServer) +
           " m_Type:" + std::string(ResTypeName(m_Type)) + " m_Version:" + std::to_string(m_Version) +
           " m_ResExr:" + std::to_string(m_ResExr) + " m_ExtString:" + m_ExtString +
           " m_ResID:" + std::to_string(m_ResID) + " m_MD5:" + m_MD5 + " m_OrgName:" + m_OrgName + " m_Url:" + m_Url +
           " m_bIsFirstRes:" + flag(m_bIsFirstRes) + " m_writableFullPath:" + GetPackFilePathForVersion(0) +
           " m_shortPath:" + known.shortPath + " m_fullPath:" + known.full + " m_changedUrl:" + known.changedUrl +
           " m_changedShortPath:" + known.changedShort;
}

}  // namespace resource
