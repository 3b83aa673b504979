/*
 * Signs named bytes with Ed25519 through OpenSSL and checks such signatures. Keys and signatures
 * come in as digits and are turned into bytes of a fixed length first; signing and checking then
 * build the same message from name and contents, so both must be given the same name. A bad secret
 * key throws, whereas bad input to the check just makes it false.
 */
#include "core/files/Signature.h"

#include <memory>
#include <vector>

#include <openssl/evp.h>
#include <openssl/rand.h>

#include "core/stream/Bytes.h"
#include "engine/log/Error.h"

namespace core {
namespace {

constexpr std::size_t kKeyLength = 32, kSignatureLength = 64;

using Key = std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)>;
using Context = std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)>;

std::string ToDigits(std::span<const std::uint8_t> bytes) {
    std::string digits;
    for (std::uint8_t byte : bytes)
        for (int digit : {byte >> 4, byte & 15}) digits += "0123456789abcdef"[digit];
    return digits;
}

/// Empty where there aren't exactly as many as that.
Bytes FromDigits(const std::string& digits, std::size_t length) {
    // The check comes before the conversion, so stoi meets nothing but digit pairs: a key of 32
    // bytes needs 64 digits, and "a0" becomes 160.
    if (digits.size() != 2 * length || digits.find_first_not_of("0123456789abcdefABCDEF") != digits.npos) return {};
    Bytes bytes;
    for (std::size_t i = 0; i < digits.size(); i += 2)
        bytes.push_back(static_cast<std::uint8_t>(std::stoi(digits.substr(i, 2), nullptr, 16)));
    return bytes;
}

Key SecretKey(const std::string& digits) {
    const Bytes bytes = FromDigits(digits, kKeyLength);
    if (bytes.empty()) throw engine::DataError("the key to sign with is none");
    return {EVP_PKEY_new_raw_private_key(EVP_PKEY_ED25519, nullptr, bytes.data(), bytes.size()), EVP_PKEY_free};
}

// The newline marks where the name ends. Without it, "ab" with contents "c" and "a" with contents
// "bc" would give the same message and share a signature.
Bytes Message(const std::string& name, std::span<const std::uint8_t> bytes) {
    Bytes message(name.begin(), name.end());
    message.push_back('\n');
    message.insert(message.end(), bytes.begin(), bytes.end());
    return message;
}

}  // namespace

std::string Signature::MakeKey() {
    // Ed25519 takes any 32 bytes as a secret key, so random ones need no further test.
    std::uint8_t bytes[kKeyLength];
    if (RAND_bytes(bytes, kKeyLength) != 1) throw engine::Error("the system gives no random numbers");
    return ToDigits(bytes);
}

std::string Signature::PublicKey(const std::string& secretKey) {
    std::uint8_t bytes[kKeyLength];
    std::size_t length = kKeyLength;
    EVP_PKEY_get_raw_public_key(SecretKey(secretKey).get(), bytes, &length);
    return ToDigits(bytes);
}

std::string Signature::Sign(const std::string& secretKey, const std::string& name,
                            std::span<const std::uint8_t> bytes) {
    const Key key = SecretKey(secretKey);
    const Bytes message = Message(name, bytes);
    const Context context(EVP_MD_CTX_new(), EVP_MD_CTX_free);
    std::uint8_t signature[kSignatureLength];
    std::size_t length = kSignatureLength;
    // Ed25519 does its own hashing, so no digest is named, and it takes the message in one call,
    // which is why name and contents are first joined in one buffer.
    if (EVP_DigestSignInit(context.get(), nullptr, nullptr, nullptr, key.get()) != 1 ||
        EVP_DigestSign(context.get(), signature, &length, message.data(), message.size()) != 1)
        throw engine::Error("can't sign " + name);
    return ToDigits(signature);
}

bool Signature::IsSigned(const std::string& publicKey, const std::string& name, std::span<const std::uint8_t> bytes,
                         const std::string& signature) {
    const Bytes keyBytes = FromDigits(publicKey, kKeyLength), given = FromDigits(signature, kSignatureLength);
    if (keyBytes.empty() || given.empty()) return false;
    const Key key(EVP_PKEY_new_raw_public_key(EVP_PKEY_ED25519, nullptr, keyBytes.data(), keyBytes.size()),
                  EVP_PKEY_free);
    const Bytes message = Message(name, bytes);
    const Context context(EVP_MD_CTX_new(), EVP_MD_CTX_free);
    // The order matters: a key that OpenSSL refused is null and stops the chain. Results are
    // compared with 1 because an error may be negative, which would count as true.
    return key && EVP_DigestVerifyInit(context.get(), nullptr, nullptr, nullptr, key.get()) == 1 &&
           EVP_DigestVerify(context.get(), given.data(), given.size(), message.data(), message.size()) == 1;
}

}  // namespace core
