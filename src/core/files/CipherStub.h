#pragma once

#include <cstdint>

#include "core/stream/QelmarStream.h"

/// Where a game could put a cipher of its own for resources. Without one they pass as they are.
namespace core::CipherStub {

inline void Encrypt(QelmarStream&) {}
inline void Decrypt(QelmarStream&) {}
inline void EncryptTo(const QelmarStream& /*source*/, QelmarStream& /*target*/) {}
inline void DecryptTo(const QelmarStream& /*source*/, QelmarStream& /*target*/) {}
inline void EncryptWith(std::uint32_t /*key*/, QelmarStream&, int /*length*/) {}

}  // namespace core::CipherStub
