/*
 * Copies the asset's raw bytes into a string and drops a leading UTF-8 byte order mark.
 */
#include "engine/bundle/TextAsset.h"

namespace engine {

ENGINE_DEFINE(TextAsset, Object, "TextAsset") {}

std::string TextAsset::Text() const {
    std::string text(bytes.begin(), bytes.end());
    if (text.starts_with("\xEF\xBB\xBF")) text.erase(0, 3);
    return text;
}

}  // namespace engine
