#pragma once

#include <memory>

#include "core/enums/WorldTypes.h"
#include "cutscene/data/CutSceneItemData.h"
#include "cutscene/data/CutSceneRoleManager.h"
#include "engine/scene/Node.h"

namespace cutscene {

/// An item as its keys see it: what they act on, and what they tell one another. Whoever plays the item fills it.
struct KeyedItem {
    const CutSceneItemBaseData& data;
    CutSceneRoleManager& roles;
    core::WorldType world = core::WorldType::eTrueWorld;

    engine::Handle<engine::Node> gameObject{};
    std::weak_ptr<object::DisplayObject> displayObj{};
    /// The latest rotation key's. Along a tangent, the position keys turn the item.
    CutSceneDirType curDirType = CutSceneDirType::eEulerKey;
    bool UseTangent() const {
        return curDirType == CutSceneDirType::eTangent || curDirType == CutSceneDirType::eLevelTangent;
    }

    /// Of cameras.
    struct View {
        bool isClipPlaying = false;  ///< from the clip's key to the next one
        engine::Handle<engine::Node> parent{};
        engine::Handle<engine::Node> base{};  ///< in the parent's place, while a clip plays that was placed
    } view{};

    bool IsCamera() const { return data.ItemType() == CutSceneItemType::eCSI_Camera; }
};

}  // namespace cutscene
