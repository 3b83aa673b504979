/*
 * Keeps a version and a definition text across runs in two files of the persistent folder, and
 * gives the text to ReadDefinitions. InitData only loads both; the text is read once UpdateVersion
 * hears the server's version, or when ApplyDefinitions is called directly. ApplyDefinitions uses
 * the text up, so isApplied_ remembers whether the last attempt worked. OnMessageVersion drives
 * this and then sends the login.
 */
#include "core/util/ProtocolDefinitionCache.h"

#include <optional>
#include <span>
#include <utility>

#include "core/files/ClientLog.h"
#include "core/files/FileUtils.h"
#include "core/files/ZipUtil.h"
#include "core/parallel/Guarded.h"
#include "engine/base/Log.h"
#include "engine/host/Application.h"

namespace core {
namespace {

std::string Wrap(std::string_view text, std::string_view key) {
    return "{\"" + std::string(key) + "\":" + std::string(text) + "}";
}

std::string Undouble(std::string text) {
    // The search goes on behind the quote that was kept, so each pair loses one: four quotes in a
    // row become two, not one.
    for (std::size_t at = 0; (at = text.find("\"\"", at)) != text.npos; ++at) text.erase(at, 1);
    return text;
}

std::optional<std::string> Load(const char* name) {
    std::optional<Bytes> bytes = FileUtils::ReadFile(engine::Application::PersistentFolder() + "/" + name);
    if (!bytes) return std::nullopt;
    return std::string(bytes->begin(), bytes->end());
}

bool Save(const char* name, const std::string& text, const char* errorCode) {
    std::span bytes(reinterpret_cast<const std::uint8_t*>(text.data()), text.size());
    if (FileUtils::CreateFile(engine::Application::PersistentFolder() + "/", name, bytes)) return true;
    ProtocolDefinitionCache::ShowAlert(
        "提示", std::string("缓存文件到本地失败，请检查空间或权限是否足够。errorCode：") + errorCode, "确定", "取消");
    return false;
}

}  // namespace

ProtocolDefinitionCache& ProtocolDefinitionCache::Inst() {
    static ProtocolDefinitionCache cache;
    return cache;
}

void ProtocolDefinitionCache::InitData() {
    if (auto version = Load(MESSAGE_VER)) messageVersion = *version;
    if (auto text = Load(MESSAGE_DATA)) definitionText_ = *text;
}

void ProtocolDefinitionCache::UpdateVersion(const std::string& serverVersion, const std::string& definitionText) {
    engine::Log::Info("CurProtoVersion：" + messageVersion + " ServerProtoVersion：" + serverVersion);
    ClientLog::Info("当前协议版本号：" + messageVersion + " 服务器版本号：" + serverVersion);
    // After InitData the same version still has to apply the loaded text; later the text is empty
    // and isApplied_ answers. If applying fails, the server's text replaces the stored one
    // although the versions match.
    if (messageVersion == serverVersion && (definitionText_.empty() ? isApplied_ : ApplyDefinitions())) return;
    messageVersion = serverVersion;
    definitionText_ = definitionText;
    // Saving has to come first: ApplyDefinitions empties definitionText_, and an empty description
    // would be written.
    SaveFiles();
    ApplyDefinitions();
}

/// The version comes last: it must never stand beside an older description.
void ProtocolDefinitionCache::SaveFiles() const {
    if (Save(MESSAGE_DATA, definitionText_, "MessageError")) Save(MESSAGE_VER, messageVersion, "VerError");
}

bool ProtocolDefinitionCache::ApplyDefinitions() {
    const std::string text = std::exchange(definitionText_, {});
    // An empty text leaves isApplied_ as it was, so a second call returns false without undoing
    // the first.
    if (text.empty()) return false;
    const char* key = "poolFirstTypeCCAttrs";
    // Servers may double the quotes. Undoing that would break a good text with an empty name in it.
    isApplied_ = ReadDefinitions(Wrap(text, key)) || ReadDefinitions(WrapJsonObject(text, key));
    if (!isApplied_) engine::Log::Error("服务器协议json数据：" + text);
    return isApplied_;
}

void MessageVersionHandler::OnMessageVersion(const std::string& version, const Bytes& content) {
    ClientLog::Info("SM_MessageVersion " + version);
    Guarded("SM_MessageVersion",
            [&] { ProtocolDefinitionCache::Inst().UpdateVersion(version, ZipUtil::GunzipToString(content)); });
    // UpdateVersion reports no result, so the login is sent even where the description couldn't be
    // read.
    SendLogin();
}

std::string WrapJsonObject(std::string_view text, std::string_view key) {
    return Wrap(Undouble(std::string(text)), key);
}
std::string WrapJsonArray(std::string_view text, std::string_view key) {
    return Wrap("[" + Undouble(std::string(text)) + "]", key);
}

}  // namespace core
