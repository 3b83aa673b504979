#pragma once

#include "core/objects/TrackedObject.h"
#include "engine/maths/Vector.h"

namespace data {

/// A vector that several share: its owner changes it, the others see that.
class Vector4Value : public core::TrackedObject, public engine::Vector4 {
public:
    Vector4Value(float x, float y, float z, float w) : Vector4{x, y, z, w} {}
    void Set(float newX, float newY, float newZ, float newW) { x = newX, y = newY, z = newZ, w = newW; }
};

}  // namespace data
