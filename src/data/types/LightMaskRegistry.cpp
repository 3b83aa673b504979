/*
 * Keeps the registered masks in a list and the four shown ones in a ring of slots. SetData fills
 * both, RemoveData empties both, and ApplyToMaterial copies from the slots into shader properties.
 */
#include "data/types/LightMaskRegistry.h"

#include <algorithm>
#include <array>
#include <vector>

#include "core/log/Errors.h"
#include "engine/graphics/PropertySheet.h"

namespace data {

namespace {

// Stands in unused slots, so that they can be read without a null check. It must be defined before
// s_slots, which copies it.
const LightMaskRegistry::Mask kEmpty = std::make_shared<LightMask>();
std::array<LightMaskRegistry::Mask, 4> s_slots{kEmpty, kEmpty, kEmpty, kEmpty};
std::vector<LightMaskRegistry::Mask> s_masks;
std::size_t s_nextSlot = 0, s_lastSlot = 0;

struct Properties {
    engine::PropertyId center, color;
};

}  // namespace

int LightMaskRegistry::SetData(Mask mask) {
    s_masks.push_back(mask);
    s_lastSlot = s_nextSlot;
    // After slot 3 comes slot 0, so a fifth mask replaces the first.
    s_nextSlot = (s_nextSlot + 1) % s_slots.size();
    s_slots[s_lastSlot] = std::move(mask);
    active_ = true;
    return static_cast<int>(s_lastSlot);
}

void LightMaskRegistry::RemoveData(const Mask& mask) {
    const Mask removed = mask;  // the caller may have passed what the slots hold
    // Takes out one registration only, while the slots below lose every copy of the mask. An older
    // mask doesn't move up into the freed slot.
    if (auto found = std::find(s_masks.begin(), s_masks.end(), removed); found != s_masks.end()) s_masks.erase(found);
    if (s_masks.empty()) active_ = false;
    std::replace(s_slots.begin(), s_slots.end(), removed, kEmpty);
}

void LightMaskRegistry::SetSlot(Mask mask, int index) {
    // A negative index becomes a huge unsigned number, so one comparison catches both ends.
    if (static_cast<std::size_t>(index) >= s_slots.size()) throw core::OutOfRangeError("SetSlot");
    s_slots[static_cast<std::size_t>(index)] = std::move(mask);
    active_ = true;
}

void LightMaskRegistry::ApplyToMaterial(engine::PropertySheet& material, int mode, engine::Vector3 position,
                                        float radius) {
    // Static, so the property ids are made from their names once and not on each call.
    static const Properties nearest{"_centerPos", "_maskColor"};
    static const Properties slots[] = {{"_centerPos0", "_maskColor0"},
                                       {"_centerPos1", "_maskColor1"},
                                       {"_centerPos2", "_maskColor2"},
                                       {"_centerPos3", "_maskColor3"}};
    auto apply = [&](const Properties& properties, const LightMask& mask) {
        material.SetVector(properties.color, mask.maskColor);
        material.SetVector(properties.center, mask.centerPos);
    };
    if (mode == 1)
        for (std::size_t i = 0; i < s_slots.size(); ++i) apply(slots[i], *s_slots[i]);
    else
        apply(nearest, FindMask(position, radius));
}

const LightMask& LightMaskRegistry::FindMask(engine::Vector3 position, float radius) {
    for (std::size_t back = 0; back < s_slots.size(); ++back) {
        // Goes back from the newest: with s_lastSlot at 1 the order is 1, 0, 3, 2. Adding the size
        // first keeps the unsigned subtraction from wrapping.
        const LightMask& mask = *s_slots[(s_lastSlot + s_slots.size() - back) % s_slots.size()];
        const float range = mask.centerPos.w;
        const engine::Vector3 way = position - mask.worldPosition;
        // Height is ignored. An offset of 3 in x and 4 in z is a distance of 5, which radius 1 and
        // range 4 just reach. The lower limit on the range passes over empty slots.
        if (range > 0.001f && engine::Vector2{way.x, way.z}.Magnitude() <= radius + range) return mask;
    }
    return *kEmpty;
}

}  // namespace data
