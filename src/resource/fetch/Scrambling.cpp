/*
 * Undoes the scrambling of packed resource files: KeyOf() decides whether a resource needs the
 * package's key, and DescrambleStream() applies a key in place.
 */
#include "resource/fetch/Scrambling.h"

#include <algorithm>

#include "client/config/BuildConfig.h"
#include "engine/strings/Utf8.h"

namespace resource {

core::Bytes Scrambling::PackKey() {
    core::Bytes key;
    // Only the low byte of each UTF-16 unit goes into the key, so U+0141 gives 0x41.
    for (char16_t unit : engine::ToUtf16(client::BuildConfig::GetCurPackResKey()))
        key.push_back(static_cast<std::uint8_t>(unit));
    return key;
}

core::Bytes Scrambling::KeyOf(ResourceItem& resource) {
    auto isPacked = [&] {
        if (ResKindUtil::GetKindExtension(resource.Info()->m_Type) == ".kq") return true;
        if (!resource.IsDynamic()) return false;
        const std::string& url = resource.FullUrl();
        return url.ends_with(".kq") || url.ends_with(ResKindUtil::ResExtEnc());
    };
    core::Bytes key = PackKey();
    return key.empty() || isPacked() ? key : core::Bytes();
}

void Scrambling::DescrambleStream(std::span<std::uint8_t> bytes, std::span<const std::uint8_t> key) {
    constexpr std::size_t kMark = 2, kStep = 6, kMost = 100'000;
    if (key.empty() || bytes.size() < kMark || bytes[0] != 0xFF || bytes[1] != 0xFF) return;
    std::copy(bytes.begin() + kMark, bytes.end(), bytes.begin());
    std::fill(bytes.end() - kMark, bytes.end(), 0);
    const std::size_t length = bytes.size() - kMark;
    // One byte in six is changed, at most 100,000 of them, so nothing from 600,000 on is touched.
    // With 8 bytes after the mark and a two-byte key, bytes 0 and 6 take key[0] and key[1].
    for (std::size_t i = 0; i < kMost && i * kStep < length; ++i) bytes[i * kStep] ^= key[i % key.size()];
}

}  // namespace resource
