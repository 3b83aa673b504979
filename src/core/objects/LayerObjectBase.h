#pragma once

#include "core/enums/WorldTypes.h"
#include "core/objects/TrackedObject.h"
#include "engine/objects/Value.h"

namespace core {

/// Something that can give what it stands for: a resource its mesh, texture, material or node.
class LayerObjectBase : public TrackedObject {
    ENGINE_TYPE(LayerObjectBase);

public:
    /// An engine object, or a record. A node belongs on that layer.
    virtual engine::Value CreateInstance(CameraLayer layer);
};
using InstantiableObject = LayerObjectBase;

}  // namespace core
