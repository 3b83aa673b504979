#pragma once

#include <atomic>
#include <cstdint>
#include <filesystem>
#include <memory>
#include <string>
#include <vector>

#include "engine/bundle/ReadStream.h"

namespace engine {

/// What a bundle stores. Used by the sources of this folder only, on one thread at a time.
class BundleContent {
public:
    struct Entry {
        std::string name, kind;
        std::int64_t start, size;
    };

    /// Reads the list of assets. Throws DataError where it isn't sound.
    explicit BundleContent(std::shared_ptr<ReadStream> stream);

    const std::vector<Entry>& Entries() const { return entries_; }
    std::vector<std::uint8_t> Read(const Entry& entry);
    /// Reads everything into memory and lets go of the stream. Gives up when `isGivenUp` rises.
    void ReadAhead(std::atomic<float>& progress, const std::atomic<bool>& isGivenUp);

private:
    std::shared_ptr<ReadStream> stream_;
    std::vector<Entry> entries_;
};

std::shared_ptr<ReadStream> OpenFileStream(const std::filesystem::path& path);
std::shared_ptr<ReadStream> MakeMemoryStream(std::vector<std::uint8_t> bytes);

}  // namespace engine
