#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace resource {

/// One line of a version list: the packs that lead from one version of the resources to another.
struct VersionItem {
    struct Part {
        std::string md5;
        std::int64_t size = 0;  ///< bytes
        int SizeKB() const { return static_cast<int>(size / 1024); }
    };

    int m_srcVersion = 0, m_destVersion = 0;
    std::int64_t size = 0;  ///< bytes, of all parts
    std::vector<Part> parts;

    int SizeKB() const { return static_cast<int>(size / 1024); }
    /// The part has this sum. Anything else is logged.
    bool CheckMD5(std::size_t index, std::string_view md5) const;

    /// None for a broken line, which is logged.
    static std::optional<VersionItem> Parse(std::string_view line);
    std::string Write() const;

    /// The line of a whole list that leads the furthest from this version. For a version that no line begins
    /// with, the one that begins with the lowest.
    static std::optional<VersionItem> Choose(std::string_view list, int version);
};

}  // namespace resource
