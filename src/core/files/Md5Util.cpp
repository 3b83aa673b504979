#include "core/files/Md5Util.h"

#include <fstream>
#include <memory>
#include <vector>

#include <openssl/evp.h>

#include "engine/base/Log.h"

namespace core {
namespace {

std::string ToHex(std::span<const std::uint8_t> digest) {
    std::string text;
    for (std::uint8_t byte : digest)
        for (int digit : {byte >> 4, byte & 15}) text += "0123456789ABCDEF"[digit];
    return text;
}

}  // namespace

std::string Md5Util::GetBytesMd5(std::span<const std::uint8_t> bytes) {
    std::uint8_t digest[16];
    EVP_Digest(bytes.data(), bytes.size(), digest, nullptr, EVP_md5(), nullptr);
    return ToHex(digest);
}

std::string Md5Util::GetFileMd5WithLength(const std::string& path, std::int64_t& length) {
    length = 0;
    std::ifstream file(path, std::ios::binary);
    std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> context(EVP_MD_CTX_new(), EVP_MD_CTX_free);
    EVP_DigestInit_ex(context.get(), EVP_md5(), nullptr);
    std::vector<char> buffer(256 * 1024);
    while (file.read(buffer.data(), static_cast<std::streamsize>(buffer.size())) || file.gcount() > 0) {
        EVP_DigestUpdate(context.get(), buffer.data(), static_cast<std::size_t>(file.gcount()));
        length += file.gcount();
    }
    if (!file.eof()) {
        length = 0;
        return "";
    }
    std::uint8_t digest[16];
    EVP_DigestFinal_ex(context.get(), digest, nullptr);
    return ToHex(digest);
}

std::string Md5Util::GetFileMd5(const std::string& path) {
    std::int64_t length;
    std::string sum = GetFileMd5WithLength(path, length);
    if (sum.empty()) engine::Log::Error("要计算MD5的文件不存在:" + path);
    return sum;
}

}  // namespace core
