#pragma once

#include <string>
#include <vector>

namespace core {

/// What one language brings with it.
struct LanguageEntry {
    std::string language;  ///< its code, such as "english"
    /// The n-th source font is replaced by the n-th target font, which lies in the n-th resource.
    std::vector<std::string> sourceFonts, targetFonts, fontResources;
    std::vector<std::string> addedFonts, addedFontResources;
    std::string dictionary;  ///< a resource
};

}  // namespace core
