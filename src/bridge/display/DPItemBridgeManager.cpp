/*
 * Keeps a map from numbers that scripts choose to things on the ground. CreateItem adds an entry,
 * while Release and SetPos go through Find, which throws for a number that isn't there.
 */
#include "bridge/display/DPItemBridgeManager.h"

#include <map>
#include <memory>
#include <string>

#include "engine/log/Error.h"
#include "engine/objects/Guard.h"
#include "object/quads/DropItems.h"

namespace bridge {

namespace {

using Items = std::map<int, std::shared_ptr<object::DropItem>>;

/// They go when the game releases them, not when the program ends.
Items& All() {
    static Items& items = *new Items;
    return items;
}

Items::iterator Find(int id) {
    const auto found = All().find(id);
    if (found == All().end()) throw engine::ArgumentError("nothing lies on the ground as " + std::to_string(id));
    return found;
}

}  // namespace

void DPItemBridgeManager::CreateItem(int id) {
    // Both errors below end in Guard, so the caller isn't told of them.
    engine::Guard(("DPItemBridgeManager->CreateItem id = " + std::to_string(id)).c_str(), [id] {
        if (All().contains(id)) throw engine::ArgumentError("something lies on the ground as " + std::to_string(id));
        object::DropItemCreator* creator = object::DropMergeManager::background();
        if (!creator) throw engine::NullReferenceError("DropItemCreator");
        // The right side is evaluated first, so a creator that throws leaves no empty entry
        // behind.
        All()[id] = creator->CreateItem(id);
    });
}

void DPItemBridgeManager::Release(int id) {
    const auto found = Find(id);
    // This copy keeps the thing alive past the erase. The number is free again before Release
    // runs, even if that throws.
    const std::shared_ptr<object::DropItem> item = found->second;
    All().erase(found);
    item->Release();
}

void DPItemBridgeManager::SetPos(int id, engine::Vector3 position) {
    Find(id)->second->SetPosition(position);
}

}  // namespace bridge
