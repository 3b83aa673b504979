#include "client/config/TextScrambler.h"

#include <map>

#include "client/config/SplitPackageConst.h"
#include "core/files/FileUtils.h"
#include "engine/files/File.h"

namespace client {
namespace {

void MixWithKey(core::Bytes& bytes) {
    for (std::size_t i = 0; i < bytes.size(); i += 2) bytes[i] ^= SplitPackageConst::STRKEY;
}

}  // namespace

std::string TextScrambler::Decode(const std::string& text) {
    if (SplitPackageConst::STRKEY == 0) return text;
    core::Bytes bytes = core::FileUtils::Base64StringToBytes(text);
    MixWithKey(bytes);
    return {bytes.begin(), bytes.end()};
}

std::string TextScrambler::Encode(const std::string& text) {
    if (SplitPackageConst::STRKEY == 0) return text;
    core::Bytes bytes(text.begin(), text.end());
    MixWithKey(bytes);
    return core::FileUtils::BytesToBase64String(bytes);
}

std::optional<std::string> TextScrambler::DecodeAt(int index) {
    static std::map<int, std::string> s_decoded;
    if (index < 0 || index >= static_cast<int>(texts.size())) return std::nullopt;
    auto known = s_decoded.find(index);
    if (known == s_decoded.end()) {
        known = s_decoded.emplace(index, Decode(texts[static_cast<std::size_t>(index)])).first;
        texts[static_cast<std::size_t>(index)].clear();
    }
    return known->second;
}

void TextScrambler::ScrambleBytes(std::span<std::uint8_t> bytes) {
    if (fileKey.empty()) return;
    for (std::size_t i = 0; i < bytes.size(); ++i) bytes[i] ^= static_cast<std::uint8_t>(fileKey[i % fileKey.size()]);
}

void TextScrambler::ScrambleFile(const std::string& path) {
    if (fileKey.empty()) return;
    std::optional<core::Bytes> bytes = core::FileUtils::ReadFile(path);
    if (!bytes) return;
    ScrambleBytes(*bytes);
    engine::File::Write(path, *bytes);
}

}  // namespace client
