#pragma once

#include <string>
#include <string_view>

#include "core/objects/OnDemand.h"
#include "engine/objects/Delegate.h"

namespace net {

/// Keeps the server's description of its messages on the disk, so that the next login needn't bring it again.
/// BuildConfig::messageVersion tells which is in use. Main thread only.
class ProtocolDefinitionCache {
public:
    static constexpr core::OnDemand<ProtocolDefinitionCache> Instance{};

    /// Loads what the last run kept.
    void InitData();
    /// The server's word: its version and description. Only one that differs from what is kept, or the
    /// first good one, is kept and used.
    void UpdateVersion(const std::string& serverVersion, const std::string& definitionText);

    void SetDefinitionText(std::string text) { definitionText_ = std::move(text); }
    /// Has messages read by the description, and drops it. False where it can't be read.
    bool ApplyDefinitions();

    /// Tells the player that something can't be saved. Both buttons only close it.
    static inline engine::Delegate<void(const std::string& title, const std::string& message,
                                        const std::string& confirm, const std::string& cancel)>
        ShowAlert;

private:
    void SaveFiles() const;

    std::string definitionText_;
    std::size_t sum_ = 0;  ///< of the description that is kept
    bool isApplied_ = false;
};

/// Puts a JSON text into an object as its only member. Doubled quotes become single ones.
std::string WrapJsonObject(std::string_view text, std::string_view key);
/// The same, inside a list.
std::string WrapJsonArray(std::string_view text, std::string_view key);

}  // namespace net
