#pragma once

#include "core/base/TrackedObject.h"
#include "core/types/WorldTypes.h"

namespace core {

/// Something that can give an engine object of itself: a resource its mesh, texture, material or node.
class LayerObjectBase : public TrackedObject {
    ENGINE_TYPE(LayerObjectBase);

public:
    /// The object belongs on that layer where it is a node.
    virtual engine::AnyHandle CreateInstance(CameraLayer layer);
};
using InstantiableObject = LayerObjectBase;

}  // namespace core
