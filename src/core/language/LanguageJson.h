#pragma once

#include <map>
#include <string>
#include <string_view>

#include "core/language/ImageText.h"
#include "core/language/LanguageEntry.h"

/// JSON in the languages' data: objects with the names of the fields. A field may be missing; text that is
/// no JSON, or holds other things than it should, throws engine::DataError.
namespace core::LanguageJson {

ImageTextStyle ReadImageTextStyle(std::string_view text);
/// A list; by their codes.
std::map<std::string, LanguageEntry> ReadLanguageEntries(std::string_view text);

}  // namespace core::LanguageJson
