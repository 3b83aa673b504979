#pragma once

#include <optional>

#include "core/stream/QelmarStream.h"
#include "engine/objects/Value.h"

/// Values of any type, as templates store them: behind a number that says which type it is.
namespace resource::TypedValue {

enum Token : int {
    kShort = 521,
    kInt = 522,
    kFloat = 523,
    kDouble = 524,
    kString = 525,
    kColor = 526,
    kVector2 = 527,
    kVector3 = 528,
    kVector4 = 529,
    kQuaternion = 530,
    kBool = 531,
    kRect = 613
};

/// The fewest bytes of such a value; 0 for a number that stands for no type.
std::size_t SmallestSize(int token);
/// The value behind the number. None for a number that stands for no type; then nothing is read.
std::optional<engine::Value> Read(core::QelmarStream& stream, int token);
void Write(core::QelmarStream& stream, int token, const engine::Value& value);
/// What suits the value; 0 for a list, an object or none.
int TokenFor(const engine::Value& value);

}  // namespace resource::TypedValue
