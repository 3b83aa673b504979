#include "core/files/CipherUtil.h"

#include <limits>
#include <memory>

#include <openssl/evp.h>

namespace core {
namespace {

std::optional<Bytes> RunAes(std::span<const std::uint8_t> bytes, bool encrypt) {
    constexpr std::size_t size = 16, longest = std::numeric_limits<int>::max() - size;
    if (CipherUtil::aesKey.size() != size || CipherUtil::aesVector.size() != size) return std::nullopt;
    if (bytes.size() > longest) return std::nullopt;
    std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    Bytes result(bytes.size() + size);
    int length = 0, rest = 0;
    if (!EVP_CipherInit_ex(context.get(), EVP_aes_128_cbc(), nullptr, CipherUtil::aesKey.data(),
                           CipherUtil::aesVector.data(), encrypt) ||
        !EVP_CipherUpdate(context.get(), result.data(), &length, bytes.data(), static_cast<int>(bytes.size())) ||
        !EVP_CipherFinal_ex(context.get(), result.data() + length, &rest))
        return std::nullopt;
    result.resize(static_cast<std::size_t>(length + rest));
    return result;
}

}  // namespace

std::optional<Bytes> CipherUtil::AesEncrypt(std::span<const std::uint8_t> bytes) {
    return RunAes(bytes, true);
}
std::optional<Bytes> CipherUtil::AesDecrypt(std::span<const std::uint8_t> bytes) {
    return RunAes(bytes, false);
}

void CipherUtil::XorEncrypt(std::span<std::uint8_t> bytes) {
    if (xorKey.empty()) return;
    for (std::size_t i = 0; i < bytes.size(); i += 2) bytes[i] ^= xorKey[i % xorKey.size()];
}

}  // namespace core
