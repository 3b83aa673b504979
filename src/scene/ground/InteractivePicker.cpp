/*
 * Adds the touchable items of a map to the results of ordinary picking. The constructor prepares
 * one result entry for each item and subscribes to the pick event; OnExtendPick then tests the ray
 * against the items and adds the entries of those that are hit.
 */
#include "scene/ground/InteractivePicker.h"

#include "object/model/SceneObjectUtil.h"
#include "object/registry/DisplayObjectService.h"
#include "script/calls/PickResultVo.h"

namespace scene {

using object::DisplayObjectService;

InteractivePicker::InteractivePicker(const InteractiveData& items)
    : items_(items), listener_(DisplayObjectService::s_extendPickResult.Add({this, &InteractivePicker::OnExtendPick})) {
    for (const InteractiveItem& item : items.items) {
        const auto picked = std::make_shared<script::PickResultVo>();
        picked->type = script::PickResultVo::eSceneElement;
        picked->pos = item.position;
        picked->sortValue = item.itemId;
        // Read before the entry is added, so it equals the item's own number.
        picked->index = static_cast<int>(entries_.size());
        entries_.push_back(std::make_shared<object::PickResultItem>(picked, 0, item.pickWeight));
    }
}

InteractivePicker::~InteractivePicker() {
    // The listener points to this object, so it must be gone before the entries are.
    DisplayObjectService::s_extendPickResult.Remove(listener_);
}

void InteractivePicker::OnExtendPick(object::PickResult& pick) {
    if (pick.m_eWorldType != core::WorldType::eTrueWorld) return;
    // Entry and item share a number, so the item list must not change while this lives. All items
    // that are hit are added, not just the first.
    for (std::size_t i = 0; i < entries_.size(); ++i)
        if (items_.items[i].IsHit(pick.m_ray)) pick.Add(entries_[i]);
}

const InteractiveItem* InteractivePicker::PickAtScreenOrigin() const {
    return items_.RaycastItem(object::SceneObjectUtil::ScreenPointToRay({}, core::WorldType::eTrueWorld));
}

}  // namespace scene
