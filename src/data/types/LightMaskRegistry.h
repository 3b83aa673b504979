#pragma once

#include <memory>

#include "engine/maths/Vector.h"

namespace engine {
class PropertySheet;
}

namespace data {

/// A light that tints the objects around it through their materials.
struct LightMask {
    engine::Vector3 worldPosition;
    engine::Vector4 maskColor;
    engine::Vector4 centerPos;  ///< the position, and the range in w
};

/// The lights of the scene. Materials get the four that were set last, or the nearest of them.
///
/// Their owners go on changing them after registering. Main thread only.
class LightMaskRegistry {
public:
    using Mask = std::shared_ptr<const LightMask>;

    /// The slot, 0 to 3, that it took from the oldest.
    static int SetData(Mask mask);
    static void RemoveData(const Mask& mask);
    /// Only shows the mask: it is not registered.
    static void SetSlot(Mask mask, int index);
    static bool active() { return active_; }

    /// Mode 1 gives a material, or a renderer's property block, all four slots, any other mode what FindMask finds.
    static void ApplyToMaterial(engine::PropertySheet& material, int mode, engine::Vector3 position, float radius);
    /// The latest whose range reaches a circle on the ground; an all-zero one where none does.
    static const LightMask& FindMask(engine::Vector3 position, float radius);

private:
    static inline bool active_ = false;
};

}  // namespace data
