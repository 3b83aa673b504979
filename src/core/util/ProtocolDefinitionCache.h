#pragma once

#include <string>
#include <string_view>

#include "core/stream/Bytes.h"
#include "engine/base/Delegate.h"

namespace core {

/// Keeps the server's description of its messages on the disk, so that the next start can read messages
/// before the server has answered. Main thread only.
class ProtocolDefinitionCache {
public:
    static ProtocolDefinitionCache& Inst();

    static constexpr const char *MESSAGE_VER = "messagever.txt", *MESSAGE_DATA = "messageLua.json";
    /// Of the description that is in use; empty before the first.
    static inline std::string messageVersion;

    /// Loads what the last run kept.
    void InitData();
    /// The server's word: its version and description. Only one that is new, or the first good one, is
    /// kept and used.
    void UpdateVersion(const std::string& serverVersion, const std::string& definitionText);

    void SetDefinitionText(std::string text) { definitionText_ = std::move(text); }
    /// Hands the description over and drops it. False where it can't be read.
    bool ApplyDefinitions();

    /// The socket layer takes the description as a JSON object with the one member "poolFirstTypeCCAttrs".
    /// False where it can't read it.
    static inline engine::Delegate<bool(const std::string& json)> ReadDefinitions;
    /// Tells the player that something can't be saved. Both buttons only close it.
    static inline engine::Delegate<void(const std::string& title, const std::string& message,
                                        const std::string& confirm, const std::string& cancel)>
        ShowAlert;

private:
    void SaveFiles() const;

    std::string definitionText_;
    bool isApplied_ = false;
};

/// The server's message "SM_MessageVersion". The socket layer has its id call OnMessageVersion.
struct MessageVersionHandler {
    static constexpr int kMessageId = -1135;
    /// `content` is the packed description. Asks for the login afterwards.
    static void OnMessageVersion(const std::string& version, const Bytes& content);

    static inline engine::Delegate<void()> SendLogin;
};

/// Puts a JSON text into an object as its only member. Doubled quotes become single ones.
std::string WrapJsonObject(std::string_view text, std::string_view key);
/// The same, inside a list.
std::string WrapJsonArray(std::string_view text, std::string_view key);

}  // namespace core
