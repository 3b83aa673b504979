#pragma once

#include <cstdint>
#include <optional>
#include <span>

#include "core/stream/Bytes.h"

/// The two ciphers of stored data. Keys are set before other threads use them.
namespace core::CipherUtil {

/// AES-128: 16 bytes each, or both operations give none.
inline Bytes aesKey = {'T', 'e', 's', 's', 'a', 'r', 'k', '.', 'C', 'i', 'p', 'h', 'e', 'r', '1', '6'};
inline Bytes aesVector = {0x3C, 0x91, 0x07, 0xE5, 0x6A, 0x2F, 0xB8, 0x54,
                          0xD3, 0x1E, 0x89, 0x70, 0xC6, 0x4B, 0xFA, 0x25};

/// CBC with PKCS#7 padding. None after a failure, such as a text that was cut or has another key.
std::optional<Bytes> AesEncrypt(std::span<const std::uint8_t> bytes);
std::optional<Bytes> AesDecrypt(std::span<const std::uint8_t> bytes);

/// What script files are scrambled with. Without a key they are left as they are.
inline Bytes xorKey = {0x5D, 0xA3};

/// Changes every second byte in place, from the first on. The key is counted along with all bytes, so of
/// one with two bytes only the first ever counts.
void XorEncrypt(std::span<std::uint8_t> bytes);
inline void XorDecrypt(std::span<std::uint8_t> bytes) {
    XorEncrypt(bytes);
}

}  // namespace core::CipherUtil
