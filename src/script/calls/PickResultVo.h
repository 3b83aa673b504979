#pragma once

#include "engine/maths/Vector.h"
#include "engine/objects/Type.h"

namespace script {

/// What a tap in the scene has hit, as scripts read it.
class PickResultVo : public engine::Record {
    ENGINE_TYPE(PickResultVo);

public:
    /// Kinds of the framework's own; display objects have the one that they were created with.
    static constexpr int eSceneElement = 0, eDropItem = 14;

    int type = 0;
    int id = 0;
    engine::Vector3 pos;
    int sortValue = 0;  ///< of an item of the scene: its own id
    int index = 0;      ///< its place in the scene's list
};

}  // namespace script
