/*
 * Computes MD5 sums with OpenSSL, piece by piece, so that a file of any size needs one fixed
 * buffer. Bytes in memory and files both go through the same running sum and its text form.
 */
#include "core/files/Md5Util.h"

#include <fstream>
#include <vector>

#include <openssl/evp.h>

#include "engine/log/Log.h"

namespace core {

Md5::Md5() : context_(EVP_MD_CTX_new(), EVP_MD_CTX_free) {
    EVP_DigestInit_ex(context_.get(), EVP_md5(), nullptr);
}

void Md5::Add(std::span<const std::uint8_t> bytes) {
    EVP_DigestUpdate(context_.get(), bytes.data(), bytes.size());
}

std::string Md5::Text() const {
    // Finishing a context ends it, so a copy is finished and the original can take more bytes.
    Md5 ended;
    EVP_MD_CTX_copy_ex(ended.context_.get(), context_.get());
    std::uint8_t digest[16];
    EVP_DigestFinal_ex(ended.context_.get(), digest, nullptr);
    std::string text;
    for (std::uint8_t byte : digest)
        for (int digit : {byte >> 4, byte & 15}) text += "0123456789ABCDEF"[digit];
    return text;
}

std::string Md5Util::GetBytesMd5(std::span<const std::uint8_t> bytes) {
    Md5 sum;
    sum.Add(bytes);
    return sum.Text();
}

std::string Md5Util::GetFileMd5WithLength(const std::string& path, std::int64_t& length) {
    length = 0;
    std::ifstream file(path, std::ios::binary);
    Md5 sum;
    std::vector<std::uint8_t> buffer(256 * 1024);
    // The last read usually falls short and fails, yet its bytes count: 300 KiB come as 256 and
    // then 44.
    while (file.read(reinterpret_cast<char*>(buffer.data()), static_cast<std::streamsize>(buffer.size())) ||
           file.gcount() > 0) {
        sum.Add({buffer.data(), static_cast<std::size_t>(file.gcount())});
        length += file.gcount();
    }
    // A file that didn't open has no end-of-file mark, while an empty one has, and gets the sum of
    // no bytes.
    if (!file.eof()) {
        length = 0;
        return "";
    }
    return sum.Text();
}

std::string Md5Util::GetFileMd5(const std::string& path) {
    std::int64_t length;
    std::string sum = GetFileMd5WithLength(path, length);
    if (sum.empty()) engine::Log::Error("要计算MD5的文件不存在:" + path);
    return sum;
}

}  // namespace core
