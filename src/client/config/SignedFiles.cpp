#include "client/config/SignedFiles.h"

#include "client/config/BuildConfig.h"
#include "core/files/Signature.h"
#include "engine/log/Log.h"

namespace client {

bool SignedFiles::NeedSignatures() {
    return BuildConfig::GetArgsValue("updateKey").has_value();
}

bool SignedFiles::IsGood(const std::string& name, std::span<const std::uint8_t> bytes, std::string_view signature) {
    const std::optional<std::string> key = BuildConfig::GetArgsValue("updateKey");
    const std::string digits(signature.substr(0, signature.find_last_not_of(" \r\n") + 1));
    if (!key || core::Signature::IsSigned(*key, name, bytes, digits)) return true;
    engine::Log::Error(name + " has no signature of the publisher, and isn't used");
    return false;
}

}  // namespace client
