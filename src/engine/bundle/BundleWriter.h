#pragma once

#include <cstdint>
#include <filesystem>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// Writes the files that AssetBundle reads.
///
/// All numbers are little-endian and unsigned. The file begins with "ASSETS1\n", the number of assets
/// (4 bytes) and the length of the list (4). The list holds for each asset the length of its name (2),
/// the name, the length of its kind (2), the kind, and the number of its bytes (8). The bytes of all
/// assets follow in the same order.
class BundleWriter {
public:
    /// Throws ArgumentError for a name that is empty, too long or already there.
    void Add(std::string name, std::string kind, std::span<const std::uint8_t> bytes);
    void Add(std::string name, std::string kind, std::string_view bytes);

    std::vector<std::uint8_t> Bytes() const;
    void Write(const std::filesystem::path& path) const;

private:
    std::vector<std::string> names_;
    std::vector<std::uint8_t> list_, data_;
};

}  // namespace engine
