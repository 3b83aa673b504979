#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "engine/objects/Type.h"
#include "engine/objects/Value.h"

namespace core {

/// What an object in a JSON text becomes.
class JsonObject : public engine::Record {
    ENGINE_TYPE(JsonObject);

public:
    std::map<std::string, engine::Value, std::less<>> members;
};

/// Reads and writes JSON leniently: commas may be missing or too many, and what follows the first value
/// is ignored. Main thread only.
///
/// An escape such as \u4e2d is not decoded: it reads as the text &#x4e2d;.
namespace JsonCodec {

/// Numbers are doubles, objects are JsonObject. None also where the text is broken: ask
/// LastDecodeSuccessful. A malformed number throws engine::DataError.
engine::Value Decode(std::string_view text);
/// None where something inside can't be written, such as an engine object or an infinite number.
std::optional<std::string> Encode(const engine::Value& value);

bool LastDecodeSuccessful();
/// Where reading stopped, in UTF-16 units; -1 after a success.
int GetLastErrorIndex();
/// The text around that place.
std::string GetLastErrorSnippet();

}  // namespace JsonCodec
}  // namespace core
