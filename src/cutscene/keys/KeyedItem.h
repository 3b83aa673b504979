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
        const CutSceneCamAnimClipKey* clip = nullptr;  ///< the current one; null before the first
        /// A clip leads it in place of such a key: while it plays, and from there to the next key.
        bool IsLed(const CutSceneKeyBase& key, float time) const {
            return clip && (time < clip->ClipTimeEnd() || key.KeyTime < clip->KeyTime);
        }
        engine::Handle<engine::Node> parent{};
        engine::Handle<engine::Node> base{};  ///< in the parent's place, while a clip plays that was placed
    } view{};

    bool IsCamera() const { return data.ItemType() == CutSceneItemType::eCSI_Camera; }
};

}  // namespace cutscene
