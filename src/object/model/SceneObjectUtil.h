#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <unordered_map>

#include "core/enums/ModelParts.h"
#include "core/enums/WorldTypes.h"
#include "engine/scene/Node.h"

namespace engine {
class Renderer;
class SkinnedMeshRenderer;
}  // namespace engine
namespace render {
class GameObjectOption;
class GameObjectOptionNode;
}  // namespace render

/// What models are put together with. Main thread only.
///
/// A change of clothes, for instance:
///
///     PartNodes own, suit;
///     CollectSuitParts(figure, own);
///     CollectSuitParts(clothes, suit);
///     ReplacePartMesh(suit, own, eBoneName::ePart_leg, figure, CollectBoneNodes(figure), true);
namespace object::SceneObjectUtil {

/// By core::eBoneName.
using PartNodes = std::array<engine::Handle<engine::Node>, core::ModelPartUtil::GetPartNameCount()>;
using BoneNodes = std::unordered_map<std::string, engine::Handle<engine::Transform>>;

// ---- Nodes ----

struct NodeParts {
    enum Renderer { eNoRenderer, eSkinned, eMesh } renderer = eNoRenderer;
    enum Animation { eNoAnimation, eAnimation, eAnimator } animation = eNoAnimation;
    enum Collider { eNoCollider, ePickBox, ePickSphere, eFlatBox } collider = eNoCollider;
    bool visible = true;
    core::WorldType world = core::WorldType::eTrueWorld;
    std::uint32_t id = 0;  ///< of the element that it belongs to
};
engine::Node& CreateNode(std::string name, const NodeParts& parts = {});
/// Adds the option component, which knows the other parts.
render::GameObjectOption& InitNodeComponents(engine::Node& node, const NodeParts& parts);
render::GameObjectOption& EnsureOption(engine::Node& node);
/// On all that the option knows of the object's nodes.
void ForEachRecord(const render::GameObjectOption& option,
                   const std::function<void(render::GameObjectOptionNode& record)>& change);
/// A box; in the game of round colliders a circle.
void SetCollider(engine::Node& node, engine::Vector3 center, engine::Vector3 size);
void SetDistortion(engine::Node& node, bool distortion);

void ParentNode(engine::Node& parent, engine::Node& child, bool keepWorld);
/// The child's option is shown and hidden with the parent's from then on.
void AttachChildOption(engine::Node& parent, engine::Node& child, bool keepWorld);
void DetachChildOption(engine::Node& parent, engine::Node& child);
/// Moves it and back, for whoever waits for a change of its place.
void NudgeLocalPosition(engine::Node& node);

// ---- A node and all below it ----

void SetLayerRecursive(engine::Node& node, int layer);
void SetVisible(engine::Node& node, bool visible);
void SetActiveRecursive(engine::Node& node, bool active);
/// Those below the node that bear the name of a mount point. Of several with one name, the last.
void CollectAttachPoints(engine::Node& node, PartNodes& points);
/// Those below the node that show nothing. Whatever else hangs on the figure has bones of its own.
BoneNodes CollectBoneNodes(engine::Node& node);

// ---- Clothes ----

/// The node's own children that are pieces of equipment: "mod_chest" to "mod_shoes". False where there are none.
bool CollectSuitParts(engine::Node& model, PartNodes& parts);
/// Gives the model's own part the mesh, material and skin of the other one. Its colour stays. False, with an error
/// in the log, where that can't be.
bool ReplacePartMesh(const PartNodes& from, const PartNodes& own, core::eBoneName part, engine::Node& model,
                     const BoneNodes& bones, bool visible);
/// The target's mesh follows the bones of the same names. A missing one is logged and leaves its place empty.
void RemapBones(const engine::SkinnedMeshRenderer& source, engine::SkinnedMeshRenderer& target, const BoneNodes& bones);
/// The only one on active nodes. Null, with a warning, where there is none or several.
engine::Renderer* GetSingleRenderer(engine::Node& node);

// ---- Debugging aids: cubes that mark the bounds of what the node shows, and of its collider ----

void AttachBoundsObject(engine::Node& node);
void AttachSecondBoundsObject(engine::Node& node);
/// Null for bounds that are no numbers.
engine::Node* CreateBoundsMarker(engine::Node& node, const engine::Bounds& bounds);

// ---- Questions ----

/// From the camera of that world through a point of the screen. Without a camera it starts nowhere and goes forward.
engine::Ray ScreenPointToRay(engine::Vector3 screen, core::WorldType world);
/// 0 to 7 for "_MainTex", "_Texture2" to "_Texture8"; -1 for another name.
int GetTextureSlot(std::string_view property);
std::string_view GetTextureSlotName(int slot);
/// Seconds until the last clip or particle below the node is over.
float GetEffectDuration(const engine::Node& node);
/// Of the table of models' animations; 0 where it has nothing.
int GetAnimTableValue(int modelResId, int index);

}  // namespace object::SceneObjectUtil
