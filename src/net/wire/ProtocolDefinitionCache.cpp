/*
 * Keeps the server's message description and its version in two files, and turns the description
 * into the table of MessageParser. InitData loads both; UpdateVersion then compares them with the
 * server's word and either goes on with what is kept or replaces, saves and applies it. The text
 * is held only until it is applied; afterwards its hash and isApplied_ stand in for it.
 */
#include "net/wire/ProtocolDefinitionCache.h"

#include <optional>
#include <span>
#include <utility>

#include "client/config/BuildConfig.h"
#include "core/files/ClientLog.h"
#include "core/files/FileUtils.h"
#include "engine/log/Log.h"
#include "net/wire/MessageParser.h"

namespace net {
namespace {

using client::BuildConfig;

std::string Wrap(std::string_view text, std::string_view key) {
    return "{\"" + std::string(key) + "\":" + std::string(text) + "}";
}

// Skips the second quote of each pair, so two quotes become one and four become two.
std::string Undouble(std::string_view text) {
    std::string single;
    single.reserve(text.size());
    for (std::size_t i = 0; i < text.size(); ++i) {
        single += text[i];
        if (text.substr(i, 2) == "\"\"") ++i;
    }
    return single;
}

std::optional<std::string> Load(const std::string& name) {
    std::optional<core::Bytes> bytes = core::FileUtils::ReadFile(BuildConfig::GetWritePath() + "/" + name);
    if (!bytes) return std::nullopt;
    return std::string(bytes->begin(), bytes->end());
}

bool Save(const std::string& name, const std::string& text, const char* errorCode) {
    std::span bytes(reinterpret_cast<const std::uint8_t*>(text.data()), text.size());
    if (core::FileUtils::CreateFile(BuildConfig::GetWritePath() + "/", name, bytes)) return true;
    ProtocolDefinitionCache::ShowAlert(
        "提示", std::string("缓存文件到本地失败，请检查空间或权限是否足够。errorCode：") + errorCode, "确定", "取消");
    return false;
}

// FromJson's null is passed on too, so the check afterwards tells whether the text could be read.
bool Use(const std::string& json) {
    MessageParser::SetTable(PoolFirstTypeCC::FromJson(json));
    return MessageParser::Table() != nullptr;
}

}  // namespace

void ProtocolDefinitionCache::InitData() {
    if (auto version = Load(BuildConfig::MESSAGE_VER)) BuildConfig::messageVersion = *version;
    if (auto text = Load(BuildConfig::MESSAGE_DATA)) definitionText_ = *text;
    // Taken while the text is still here: ApplyDefinitions empties it, and UpdateVersion needs the
    // sum later.
    sum_ = std::hash<std::string>()(definitionText_);
}

void ProtocolDefinitionCache::UpdateVersion(const std::string& serverVersion, const std::string& definitionText) {
    std::string& current = BuildConfig::messageVersion;
    engine::Log::Info("CurProtoVersion：" + current + " ServerProtoVersion：" + serverVersion);
    core::ClientLog::Info("当前协议版本号：" + current + " 服务器版本号：" + serverVersion);
    // What is kept under the same version may be damaged, or from somebody else's server.
    const std::size_t sum = std::hash<std::string>()(definitionText);
    // Where the server sends no description, the version alone decides.
    const bool isKnown = current == serverVersion && (definitionText.empty() || sum == sum_);
    // An empty text may have been applied already, which isApplied_ tells. If that is false, or
    // the kept text can't be read, what the server sent replaces it even under the same version.
    if (isKnown && (definitionText_.empty() ? isApplied_ : ApplyDefinitions())) return;
    current = serverVersion;
    sum_ = sum;
    definitionText_ = definitionText;
    // Must come before ApplyDefinitions, which moves the text out and would leave nothing to save.
    SaveFiles();
    ApplyDefinitions();
}

/// The version comes last: it must never stand beside an older description.
void ProtocolDefinitionCache::SaveFiles() const {
    if (Save(BuildConfig::MESSAGE_DATA, definitionText_, "MessageError"))
        Save(BuildConfig::MESSAGE_VER, BuildConfig::messageVersion, "VerError");
}

bool ProtocolDefinitionCache::ApplyDefinitions() {
    const std::string text = std::exchange(definitionText_, {});
    if (text.empty()) return false;
    // The name under which PoolFirstTypeCC::FromJson looks for the entries.
    const char* key = "poolFirstTypeCCAttrs";
    // Servers may double the quotes. Undoing that would break a good text with an empty name in it.
    isApplied_ = Use(Wrap(text, key)) || Use(WrapJsonObject(text, key));
    if (!isApplied_) engine::Log::Error("服务器协议json数据：" + text.substr(0, 1000));
    return isApplied_;
}

std::string WrapJsonObject(std::string_view text, std::string_view key) {
    return Wrap(Undouble(text), key);
}
// With the key k, the text 1,2 becomes {"k":[1,2]}.
std::string WrapJsonArray(std::string_view text, std::string_view key) {
    return Wrap("[" + Undouble(text) + "]", key);
}

}  // namespace net
