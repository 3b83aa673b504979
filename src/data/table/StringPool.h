#pragma once

#include <cstdint>
#include <string>
#include <unordered_map>
#include <vector>

#include "core/stream/QelmarStream.h"

namespace data {

/// The texts that the binary tables of one pack share; their cells hold indexes.
class StringPool {
public:
    static StringPool Read(core::QelmarStream& stream);
    void Write(core::QelmarStream& stream) const;

    /// Throws OutOfRangeError.
    const std::string& At(std::int32_t index) const;
    std::size_t Count() const { return texts_.size(); }

    /// The index of the text, which is added when it is new.
    std::int32_t Add(const std::string& text);

private:
    std::vector<std::string> texts_;
    std::unordered_map<std::string, std::int32_t> indexes_;
};

}  // namespace data
