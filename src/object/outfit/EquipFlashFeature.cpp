/*
 * Keeps a list of running flashes and fades them frame by frame. StartFlash only records a flash;
 * Update writes its value to the material, lowers it, and drops it after a last write of 0. A
 * whole object is written through its option or node by node, while the parts of a merged mesh
 * share one array that goes to the renderer in one piece.
 */
#include "object/outfit/EquipFlashFeature.h"

#include <algorithm>
#include <utility>

#include "core/config/GameConfig.h"
#include "engine/log/Log.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Node.h"
#include "render/option/GameObjectOption.h"

namespace object {

ENGINE_DEFINE(EquipFlashFeature, ObjectFeature, "Tessark.ObjectSystem.CoreObject.Features.EquipFlashFeature") {}

namespace {

constexpr const char* kFlash = "_FlashCol";

// The property is looked for on the shared material first, so GetMaterial is called only for
// renderers whose material has it.
void SetFlashRecursive(engine::Node& node, float value) {
    auto* renderer = node.GetComponent<engine::Renderer>();
    if (const engine::Material* look = renderer ? renderer->SharedMaterial() : nullptr;
        look && look->HasProperty(kFlash))
        renderer->GetMaterial()->SetFloat(kFlash, value);
    for (const engine::Transform* child : node.GetTransform().Children()) SetFlashRecursive(child->GetNode(), value);
}

}  // namespace

void EquipFlashFeature::StartFlash(engine::Node& object, float value, int part) {
    // Valid parts run from -1, the whole object, to 4. Others are dropped, since they would index
    // outside partValues_.
    if (part < kWhole || part >= kMergedParts) {
        if (core::GameConfig::UseDevelop()) engine::Log::Error("合并材质闪白赋kq值错误");
        return;
    }
    if (part != kWhole)
        for (Flash& flash : flashes_)
            if (flash.part != kWhole) flash.object = &object;  // the newest mesh shows them all
    // The same object and part restarts with the new value. Flashes of other parts on the same
    // mesh stay.
    std::erase_if(flashes_, [&](const Flash& flash) { return flash.object.Get() == &object && flash.part == part; });
    flashes_.push_back({&object, part, value});
}

void EquipFlashFeature::StopFlash(engine::Node& object) {
    // The predicate also writes the 0, because an erased flash gets no further update.
    std::erase_if(flashes_, [&](const Flash& flash) {
        if (flash.object.Get() != &object) return false;
        Apply({flash.object, flash.part, 0});
        return true;
    });
}

void EquipFlashFeature::Redirect(Place from, Place to) {
    for (Flash& flash : flashes_) {
        if (flash.object.Get() != from.object || flash.part != from.part) continue;
        // The old place is cleared before the flash moves. From part 1 to part 3 of one mesh at
        // 0.4, slot 1 becomes 0 and slot 3 becomes 0.4.
        Apply({flash.object, flash.part, 0});
        flash = {to.object, to.part, flash.value};
        Apply(flash);
    }
}

void EquipFlashFeature::Update(float, float deltaTime) {
    std::erase_if(flashes_, [&](Flash& flash) {
        if (!flash.object) {
            // The node is gone and can't be written to, but its slot must be cleared, or the next
            // array sent for another part would carry the old value.
            if (flash.part != kWhole) partValues_[static_cast<std::size_t>(flash.part)] = 0;
            return true;
        }
        Apply(flash);
        // With SpendTime 1 and frames of 0.25 s, a flash of 1 shows 1, 0.75, 0.5, 0.25 and 0, then
        // falls below 0 and ends. A SpendTime of 0 or less ends it in this same update and avoids
        // the division.
        flash.value = SpendTime > 0 ? flash.value - deltaTime / SpendTime : -1;
        if (flash.value >= 0) return false;
        Apply({flash.object, flash.part, 0});
        return true;
    });
}

void EquipFlashFeature::Apply(const Flash& flash) {
    engine::Node& node = *flash.object;
    if (flash.part == kWhole) {
        auto* option = node.GetComponent<render::GameObjectOption>();
        return option ? option->SetFlash(flash.value) : SetFlashRecursive(node, flash.value);
    }
    // The slot is set first, then all five values are sent, so one part's flash keeps those of the
    // others.
    partValues_[static_cast<std::size_t>(flash.part)] = flash.value;
    auto* renderer = node.GetComponent<engine::Renderer>();
    if (renderer && renderer->SharedMaterial()) renderer->GetMaterial()->SetFloatArray(kFlash, partValues_);
}

void EquipFlashFeature::CopyTo(core::TrackedObject* target, bool copyFlag) const {
    ObjectFeature::CopyTo(target, copyFlag);
    auto* other = dynamic_cast<EquipFlashFeature*>(target);
    if (!other) return;
    // Flashes are added to those the target already has, while the part values are replaced.
    std::ranges::copy(flashes_, std::back_inserter(other->flashes_));
    other->partValues_ = partValues_;
}

void EquipFlashFeature::Destroy() {
    // The list is emptied before the writes. Flashes whose node is gone are skipped, as Apply
    // dereferences the handle.
    for (const Flash& flash : std::exchange(flashes_, {}))
        if (flash.object) Apply({flash.object, flash.part, 0});
    ObjectFeature::Destroy();
}

}  // namespace object
