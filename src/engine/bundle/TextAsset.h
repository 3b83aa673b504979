#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/objects/Object.h"
#include "engine/objects/Type.h"

namespace engine {

/// Bytes that travel as an asset: text, tables, scripts, anything that its reader understands. Its kind
/// in bundles is "text".
class TextAsset : public Object {
    ENGINE_TYPE(TextAsset);

public:
    explicit TextAsset(std::vector<std::uint8_t> bytes) : bytes(std::move(bytes)) {}

    std::vector<std::uint8_t> bytes;

    /// Without the mark that some editors put before UTF-8.
    std::string Text() const;
};

}  // namespace engine
