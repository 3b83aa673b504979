#pragma once

#include <atomic>
#include <chrono>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace resource {

/// A file to download to its place on the disk.
struct HttpFile {
    std::string path{};
    std::vector<std::string> addresses{};  ///< of the same file, tried one after another
    /// Of the right file, where that is known. A server that has another one is passed over, unless it is the last.
    std::string md5{};
    /// Bytes. A server that has more isn't asked for them, and the disk stays free.
    std::int64_t longest = 4LL << 30;
    /// The download ends without the file once no address has sent anything new of it for so long. 0 tries for ever.
    std::chrono::milliseconds patience{0};
    /// Once its owner sets it, the download stops within moments and keeps what has come.
    std::shared_ptr<std::atomic<bool>> stop = std::make_shared<std::atomic<bool>>(false);
};

}  // namespace resource
