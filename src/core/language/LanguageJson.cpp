/*
 * Turns JSON text into the languages' structs. The macros generate the conversions, which
 * nlohmann::json finds through the namespace of each type, so those of the vectors stand in engine
 * and the others in core. Both readers go through Read, so callers meet engine::DataError instead
 * of the library's exceptions.
 */
#include "core/language/LanguageJson.h"

#include <nlohmann/json.hpp>

#include "engine/log/Error.h"

namespace engine {
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Vector2, x, y)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Vector3, x, y, z)
}  // namespace engine

namespace core {

// The names are both members and JSON keys: a member left out of the list isn't read and keeps its
// default.
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(ImageTextStyle, fontName, fontSize, overflow, alignment, spacingX,
                                                spacingY, shadow, shadowColor, shadowDistance, shadowSize,
                                                shadowDensityX, shadowDensityY, outline, outlineColor, outlineSize,
                                                outlineDensityX, outlineDensityY, outerLight, outerLightColor,
                                                outerLightStrength, gradient, gradientTop, gradientBottom,
                                                centerGradient, centerPosition, gradientCenter, position, rotation,
                                                size, color)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(LanguageEntry, language, sourceFonts, targetFonts, fontResources,
                                                addedFonts, addedFontResources, dictionary)

namespace {
template <class T>
T Read(std::string_view text) {
    try {
        return nlohmann::json::parse(text).get<T>();
    } catch (const nlohmann::json::exception& error) {
        throw engine::DataError(error.what());
    }
}
}  // namespace

ImageTextStyle LanguageJson::ReadImageTextStyle(std::string_view text) {
    return Read<ImageTextStyle>(text);
}

std::map<std::string, LanguageEntry> LanguageJson::ReadLanguageEntries(std::string_view text) {
    std::map<std::string, LanguageEntry> entries;
    // Of two entries with the same code the first stays, as emplace doesn't replace. The key is
    // copied before the entry is moved.
    for (LanguageEntry& entry : Read<std::vector<LanguageEntry>>(text))
        entries.emplace(entry.language, std::move(entry));
    return entries;
}

}  // namespace core
