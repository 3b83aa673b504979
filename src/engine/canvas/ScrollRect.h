#pragma once

#include "engine/maths/Vector.h"
#include "engine/scene/Component.h"

namespace engine {

/// Remembers how far its content is scrolled; it moves nothing.
class ScrollRect : public Component {
    ENGINE_TYPE(ScrollRect);

public:
    Vector2 normalizedPosition;  ///< 0 at the lower left end, 1 at the upper right one
};

}  // namespace engine
