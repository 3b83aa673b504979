#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>

struct evp_md_ctx_st;

namespace core {

/// The sum of bytes that come piece by piece.
class Md5 {
public:
    Md5();
    void Add(std::span<const std::uint8_t> bytes);
    /// Of all so far. More may follow.
    std::string Text() const;

private:
    std::unique_ptr<evp_md_ctx_st, void (*)(evp_md_ctx_st*)> context_;
};

}  // namespace core

/// MD5 sums as resource lists carry them: 32 capital hexadecimal digits. Any thread.
namespace core::Md5Util {

std::string GetBytesMd5(std::span<const std::uint8_t> bytes);
/// Empty where the file can't be read, which is logged.
std::string GetFileMd5(const std::string& path);
/// The same without a log; `length` is 0 then.
std::string GetFileMd5WithLength(const std::string& path, std::int64_t& length);

}  // namespace core::Md5Util
