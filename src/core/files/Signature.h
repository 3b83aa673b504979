#pragma once

#include <cstdint>
#include <span>
#include <string>

/// Ed25519 signatures. Keys and signatures are hexadecimal digits. Any thread.
///
/// A file is signed together with its name, so that none can stand for another.
namespace core::Signature {

/// A new secret key.
std::string MakeKey();
/// What others check its signatures with.
std::string PublicKey(const std::string& secretKey);
std::string Sign(const std::string& secretKey, const std::string& name, std::span<const std::uint8_t> bytes);
/// False also for a key or a signature that is none.
bool IsSigned(const std::string& publicKey, const std::string& name, std::span<const std::uint8_t> bytes,
              const std::string& signature);

}  // namespace core::Signature
