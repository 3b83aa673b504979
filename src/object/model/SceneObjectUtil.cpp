/*
 * Builds scene nodes and works over whole node trees: fitting out a node, hanging nodes together,
 * swapping pieces of clothing, marking bounds and measuring effects. Apart from constants nothing
 * is kept here; what lasts sits in the node's GameObjectOption, whose _op record
 * InitNodeComponents fills and ReplacePartMesh later updates. A change of clothes runs through
 * CollectSuitParts for both models and CollectBoneNodes for the wearer, then ReplacePartMesh,
 * which calls RemapBones for skinned meshes. The object handle stored in the option lets the bone
 * search tell the figure's own nodes from those of other objects.
 */
#include "object/model/SceneObjectUtil.h"

#include <algorithm>
#include <cmath>

#include "core/config/GameConfig.h"
#include "core/enums/GameTypes.h"
#include "core/log/FrameworkLog.h"
#include "engine/graphics/Primitives.h"
#include "engine/log/Log.h"
#include "engine/motion/Animation.h"
#include "engine/motion/Animator.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Collider2D.h"
#include "engine/render/MeshRenderer.h"
#include "object/tables/ObjectTables.h"
#include "render/camera/RenderSystemManager.h"
#include "render/option/GameObjectOption.h"
#include "render/picking/PickShape.h"
#include "render/scenery/PlayerEffectControl.h"

namespace object::SceneObjectUtil {

using core::eBoneName;
using core::FrameworkLog;
using core::ModelPartUtil::GetPartName;
using engine::Node;
using engine::Renderer;
using engine::SkinnedMeshRenderer;
using engine::Transform;
using engine::Vector3;
using render::GameObjectOption;

namespace {

// A half-open range: kEndPart is one past the last piece of equipment.
constexpr int kFirstPart = core::ModelPartUtil::GetModPartBegin(), kEndPart = core::ModelPartUtil::GetModPartEnd();
// The position in this list is the slot number, so moving a name changes the results of both
// GetTextureSlot and GetTextureSlotName.
constexpr std::string_view kTextures[] = {"_MainTex",  "_Texture2", "_Texture3", "_Texture4",
                                          "_Texture5", "_Texture6", "_Texture7", "_Texture8"};

/// On the node and all below it, parents first.
template <class F>
void Walk(Node& node, const F& visit) {
    visit(node);
    // The list of children is copied before the loop, so a visit that adds, removes or reorders
    // siblings can't invalidate the iteration.
    for (const Transform* child : std::vector(node.GetTransform().Children())) Walk(child->GetNode(), visit);
}

// 0 generations gives the transform's own name, 1 its parent's. Climbing past the root ends in an
// empty string.
std::string NameOfParent(const Transform& transform, int generations) {
    const Transform* ancestor = &transform;
    while (ancestor && generations-- > 0) ancestor = ancestor->Parent();
    return ancestor ? ancestor->Name() : "";
}

// Seconds from the start of emission until the last particle is gone. Where the lifetime has no
// curve, that is a particle born at the very end of the duration with the longest life.
float LongestLife(const engine::MainModule& main) {
    using engine::CurveValue;
    const CurveValue& life = main.startLifetime;
    if (life.mode != CurveValue::OneCurve && life.mode != CurveValue::TwoCurves)
        return main.duration + life.constantMax;
    float longest = 0;
    // With curves an early particle can outlive a late one, so 21 birth times are tried with both
    // ends of the random range. With a duration of 4, step 5 is born at 1 s; a life of 5 there
    // gives 6, more than one born at 4 s with a life of 1. The result is a sampled estimate.
    for (int step = 0; step <= 20; ++step) {
        const float time = static_cast<float>(step) / 20;
        for (float random : {0.0f, 1.0f})
            longest = std::max(longest, time * main.duration + life.Evaluate(time, random));
    }
    return longest;
}

/// What the option knows of a part of the model.
render::GameObjectOptionNode* FindRecord(GameObjectOption* option, const Renderer& renderer) {
    if (!option) return nullptr;
    // The main record is recognised by the renderer's address, the others by its name.
    return option->_op->renderer == &renderer ? option->_op.get() : option->FindNode(renderer.Name());
}

void CollectBones(const Node& node, unsigned ownId, BoneNodes& bones) {
    for (const Transform* child : node.GetTransform().Children()) {
        const Node& each = child->GetNode();
        const auto* option = each.GetComponent<GameObjectOption>();
        const unsigned id = option ? option->_iEngineObjectHandle : 0;
        // A child with another object's handle is left out together with its subtree. Handle 0,
        // for no option or no id, counts as part of the figure.
        if (id != 0 && id != ownId) continue;
        // A node with a renderer is no bone, but the search still goes on below it. Of several
        // nodes with one name, the one visited last stays.
        if (!each.GetComponent<Renderer>()) bones[each.name] = &each.GetTransform();
        CollectBones(each, ownId, bones);
    }
}

// Makes the target match the source either way: a control on the source is cloned over, and where
// the source has none the target loses its own.
void CopyEffectControl(Node& from, Node& to) {
    const auto* source = from.GetComponent<render::PlayerEffectControl>();
    auto* own = to.GetComponent<render::PlayerEffectControl>();
    if (source)
        source->CloneTo(own ? own : to.AddComponent<render::PlayerEffectControl>());
    else if (own)
        engine::DestroyImmediate(own);
}

}  // namespace

// ---- Nodes ----

Node& CreateNode(std::string name, const NodeParts& parts) {
    Node& node = *engine::Create<Node>(std::move(name));
    InitNodeComponents(node, parts);
    return node;
}

GameObjectOption& InitNodeComponents(Node& node, const NodeParts& parts) {
    // The option comes first, as its _op record has to exist before parts can be entered in it.
    GameObjectOption& option = EnsureOption(node);
    render::GameObjectOptionNode& record = *option._op;
    auto add = [&]<class T>(T* component) -> T& {
        record.AddPart(*component);
        return *component;
    };
    if (parts.renderer == NodeParts::eSkinned) {
        add(node.AddComponent<SkinnedMeshRenderer>()).SetEnabled(parts.visible);
    } else if (parts.renderer == NodeParts::eMesh) {
        node.AddComponent<engine::MeshFilter>();
        add(node.AddComponent<engine::MeshRenderer>()).SetEnabled(parts.visible);
    }
    option._eWorldType = parts.world;
    // CollectBones compares this handle to decide whose node it is looking at.
    option._iEngineObjectHandle = parts.id;
    // Repeats the renderer's state on the option, so that both agree from the start.
    option.MarkVisible(parts.visible);
    if (parts.animation == NodeParts::eAnimation) add(node.AddComponent<engine::Animation>());
    if (parts.animation == NodeParts::eAnimator) add(node.AddComponent<engine::Animator>());
    if (parts.collider == NodeParts::eFlatBox) add(node.AddComponent<engine::BoxCollider2D>());
    // Pick shapes are not components: the record holds them, and they are built on the node's
    // transform.
    if (parts.collider == NodeParts::ePickBox)
        record.pickShape = std::make_shared<render::PickBox>(node.GetTransform());
    if (parts.collider == NodeParts::ePickSphere)
        record.pickShape = std::make_shared<render::PickSphere>(node.GetTransform());
    return option;
}

GameObjectOption& EnsureOption(Node& node) {
    return *node.GetOrAddComponent<GameObjectOption>();
}

void ForEachRecord(const GameObjectOption& option,
                   const std::function<void(render::GameObjectOptionNode& record)>& change) {
    option._op->ForEach(change);
    for (const render::GameObjectOptionNodePtr& node : option.Nodes()) node->ForEach(change);
}

// The circle takes its radius from the width alone: a size of (2, 1, 1) gives radius 1. Calling
// this again resizes the collider already there instead of adding another.
void SetCollider(Node& node, Vector3 center, Vector3 size) {
    if (core::GameConfig::GameType() == core::eRoundGame2D) {
        auto* circle = node.GetOrAddComponent<engine::CircleCollider2D>();
        circle->offset = {center.x, center.y};
        circle->radius = size.x * 0.5f;
    } else {
        auto* box = node.GetOrAddComponent<engine::BoxCollider>();
        box->center = center;
        box->size = size;
    }
}

void SetDistortion(Node& node, bool distortion) {
    EnsureOption(node).SetDistortion(distortion);
}

void ParentNode(Node& parent, Node& child, bool keepWorld) {
    child.GetTransform().SetParent(&parent.GetTransform(), keepWorld);
}

void AttachChildOption(Node& parent, Node& child, bool keepWorld) {
    ParentNode(parent, child, keepWorld);
    // Entered without a look for an earlier entry. DetachChildOption erases all equal ones, so a
    // single detach also undoes repeated attaching.
    EnsureOption(parent)._next.emplace_back(&EnsureOption(child));
}

void DetachChildOption(Node& parent, Node& child) {
    child.GetTransform().SetParent(nullptr, false);
    std::erase(EnsureOption(parent)._next, engine::Handle<GameObjectOption>(&EnsureOption(child)));
}

void NudgeLocalPosition(Node& node) {
    Transform& transform = node.GetTransform();
    const Vector3 up{0, 0.1f, 0};
    transform.SetLocalPosition(transform.LocalPosition() + up);
    // Reads the position back instead of restoring a saved one, so a move made by a listener in
    // between isn't lost.
    transform.SetLocalPosition(transform.LocalPosition() - up);
}

// ---- A node and all below it ----

void SetLayerRecursive(Node& node, int layer) {
    Walk(node, [layer](Node& each) { each.layer = layer; });
}

// Switches renderers, not nodes: the nodes stay active, and the GameObjectOption isn't told here.
void SetVisible(Node& node, bool visible) {
    Walk(node, [visible](const Node& each) {
        if (auto* renderer = each.GetComponent<Renderer>()) renderer->SetEnabled(visible);
    });
}

void SetActiveRecursive(Node& node, bool active) {
    Walk(node, [active](Node& each) { each.SetActive(active); });
}

// Adds to points without clearing it, since it calls itself with the same array for deeper nodes.
// The starting node itself isn't looked at.
void CollectAttachPoints(Node& node, PartNodes& points) {
    for (const Transform* child : node.GetTransform().Children()) {
        const int part = core::ModelPartUtil::GetPartIndexByName(child->Name());
        if (part < static_cast<int>(eBoneName::eMax_Bone)) points[static_cast<std::size_t>(part)] = &child->GetNode();
        CollectAttachPoints(child->GetNode(), points);
    }
}

BoneNodes CollectBoneNodes(Node& node) {
    BoneNodes bones;
    const auto* option = node.GetComponent<GameObjectOption>();
    // Without an option the own handle is 0, and then a child with any other handle counts as
    // foreign.
    CollectBones(node, option ? option->_iEngineObjectHandle : 0, bones);
    return bones;
}

// ---- Clothes ----

bool CollectSuitParts(Node& model, PartNodes& parts) {
    parts = {};
    bool found = false;
    for (const Transform* child : model.GetTransform().Children()) {
        for (int part = kFirstPart; part < kEndPart; ++part) {
            // The part's name may stand anywhere in the child's name: "mod_chest_02" counts as
            // "mod_chest".
            if (child->Name().find(GetPartName(part)) == std::string::npos) continue;
            engine::Handle<Node>& place = parts[static_cast<std::size_t>(part)];
            // The first piece keeps the place; a second one for the same part is just logged.
            if (place)
                engine::Log::Error(model.name + "套装含有相同的部位" + std::string(GetPartName(part)) + ": " +
                                   place->name + "，" + child->Name());
            else
                place = &child->GetNode();
            found = true;
        }
    }
    return found;
}

// The checks come before the first change, so a false return leaves the model as it was. Only a
// missing record is logged; the other refusals return without a message.
bool ReplacePartMesh(const PartNodes& from, const PartNodes& own, eBoneName part, Node& model, const BoneNodes& bones,
                     bool visible) {
    const auto place = static_cast<std::size_t>(part);
    // Both arrays have the same type, so this bound holds for own as well.
    Node* source = place < from.size() ? from[place].Get() : nullptr;
    if (!source) return false;
    Node* target = own[place].Get();
    auto* look = source->GetComponent<Renderer>();
    auto* shown = target ? target->GetComponent<Renderer>() : nullptr;
    if (target && !look) return false;
    auto* option = model.GetComponent<GameObjectOption>();
    render::GameObjectOptionNode* record = shown ? FindRecord(option, *shown) : nullptr;
    // Past this check option, shown and target can't be null, since a record is found only through
    // them, and the check before it has then ruled out a null look.
    if (!record) {
        engine::Log::Error("model can not find this part!! please check it!!" + model.name +
                           (shown ? "--" + shown->Name() : ""));
        return false;
    }

    auto* skin =
        look->GetType().Is(engine::TypeOf<SkinnedMeshRenderer>()) ? static_cast<SkinnedMeshRenderer*>(look) : nullptr;
    auto* ownSkin =
        shown->GetType().Is(engine::TypeOf<SkinnedMeshRenderer>()) ? static_cast<SkinnedMeshRenderer*>(shown) : nullptr;
    const auto* filter = source->GetComponent<engine::MeshFilter>();
    // A skinned source needs a skinned target to take its bones; another source must have a filter
    // to take the mesh from.
    if (skin ? !ownSkin : !filter) return false;

    engine::Material* material = shown->GetMaterial();
    if (const engine::Material* other = look->SharedMaterial(); material && other) {
        // Copying the properties would bring the other material's colour along, so the model's own
        // is kept aside and put back.
        const engine::Color color = material->MainColor();
        material->CopyPropertiesFrom(*other);
        material->SetMainColor(color);
    }
    if (skin) {
        ownSkin->SetSharedMesh(skin->SharedMesh());
        ownSkin->SetLocalBounds(skin->LocalBounds());
        // A bone that can't be found doesn't stop the change: the function still returns true.
        RemapBones(*skin, *ownSkin, bones);
    } else {
        target->GetOrAddComponent<engine::MeshFilter>()->SetSharedMesh(filter->SharedMesh());
    }
    record->mesh = skin ? ownSkin->SharedMesh() : filter->SharedMesh();
    // Goes to the whole option, not just to the part that has changed.
    option->SetVisible(visible);
    CopyEffectControl(*source, *target);
    return true;
}

void RemapBones(const SkinnedMeshRenderer& source, SkinnedMeshRenderer& target, const BoneNodes& bones) {
    // A skinned mesh refers to its bones by index, so the list must get the source's length and
    // order. Take a source with Hips, Spine, Tail and a target with Hips, Chest: the list grows to
    // three, Hips stays, Spine replaces Chest from the map, and Tail, if the map lacks it, is left
    // empty and logged.
    std::vector<engine::Handle<Transform>> found = target.Bones();
    found.resize(source.Bones().size());
    for (std::size_t i = 0; i < found.size(); ++i) {
        const Transform *bone = source.Bones()[i].Get(), *same = found[i].Get();
        // Most clothes have the same bones in the same order.
        if (bone && same && same->GetNode().name == bone->GetNode().name) continue;
        const auto own = bone ? bones.find(bone->Name()) : bones.end();
        found[i] = own == bones.end() ? nullptr : own->second;
        // A place that is empty in the source stays empty here without a message.
        if (!bone || own != bones.end()) continue;
        const Transform& place = target.GetTransform();
        std::string where;
        if (place.Parent()) where += "  fatherNodeName: " + NameOfParent(place, 1);
        if (place.Parent() && place.Parent()->Parent()) where += "  grandFatherNodeName: " + NameOfParent(place, 2);
        engine::Log::Error("Can not find bone: " + bone->Name() + " in res " + target.Name() + where + " , " +
                           NameOfParent(source.GetTransform(), 1) + NameOfParent(source.GetTransform(), 2));
    }
    target.SetBones(std::move(found));
}

Renderer* GetSingleRenderer(Node& node) {
    const std::vector<Renderer*> renderers = node.GetComponentsInChildren<Renderer>();
    if (renderers.size() == 1) return renderers[0];
    FrameworkLog::Warning("renderer not exist or more than one renderer : " + node.name);
    return nullptr;
}

// ---- Debugging aids ----

void AttachBoundsObject(Node& node) {
    GameObjectOption& option = EnsureOption(node);
    // Made once: calling again doesn't fit an existing cube to changed bounds. Where no cube could
    // be made, the next call tries again.
    if (!option._op->meshMarker) option._op->meshMarker = CreateBoundsMarker(node, option.GetRendererBounds());
}
void AttachSecondBoundsObject(Node& node) {
    GameObjectOption& option = EnsureOption(node);
    if (!option._op->colliderMarker) option._op->colliderMarker = CreateBoundsMarker(node, option.GetColliderBounds());
}

Node* CreateBoundsMarker(Node& node, const engine::Bounds& bounds) {
    const Vector3 size = bounds.Size();
    // The std::max calls further down would let a NaN through as the scale, so it is turned away
    // here.
    if (std::isnan(size.x) || std::isnan(size.y) || std::isnan(size.z)) return nullptr;
    Node* cube = engine::Create<Node>("Cube");
    cube->AddComponent<engine::MeshFilter>()->SetSharedMesh(engine::SharedPrimitive(engine::Primitive::Cube));
    cube->AddComponent<engine::MeshRenderer>();
    Transform& transform = cube->GetTransform();
    // Becomes the offset from the parent, as SetParent is told not to keep the world place: a
    // centre of (3, 2, 0) on a node at (1, 0, 0) gives (2, 2, 0).
    transform.SetLocalPosition(bounds.center - node.GetTransform().Position());
    transform.SetParent(&node.GetTransform(), false);
    // The minimum keeps flat bounds visible: a size of (2, 0, 1) becomes (2, 0.01, 1).
    transform.SetLocalScale({std::max(size.x, 0.01f), std::max(size.y, 0.01f), std::max(size.z, 0.01f)});
    return cube;
}

// ---- Questions ----

engine::Ray ScreenPointToRay(Vector3 screen, core::WorldType world) {
    const auto* renderSystem = render::RenderSystemManager::Instance;
    const engine::Camera* camera =
        renderSystem && world < core::WorldType::eMaxWorld ? renderSystem->GetWorldCamera(world) : nullptr;
    return camera ? camera->ScreenPointToRay(screen) : engine::Ray();
}

int GetTextureSlot(std::string_view property) {
    const auto found = std::ranges::find(kTextures, property);
    return found == std::end(kTextures) ? -1 : static_cast<int>(found - std::begin(kTextures));
}
// A slot out of range, such as the -1 of an unknown name, gives "_MainTex".
std::string_view GetTextureSlotName(int slot) {
    return kTextures[slot >= 0 && slot < static_cast<int>(std::size(kTextures)) ? slot : 0];
}

// Takes the maximum over the node and, by calling itself, its subtree. Each clip of an animator's
// controller counts with its plain length, whether or not it is the one playing.
float GetEffectDuration(const Node& node) {
    float longest = 0;
    if (const auto* animator = node.GetComponent<engine::Animator>(); animator && animator->Controller())
        for (const engine::AnimationClip* clip : animator->Controller()->Clips())
            longest = std::max(longest, clip->Length());
    if (const auto* particles = node.GetComponent<engine::ParticleSystem>()) {
        const engine::MainModule& main = particles->main;
        // A speed of 0 is left out, as it would divide by zero. With a delay of 1, a duration of
        // 3, a constant life of 2 and speed 2, the effect takes (1 + 5) / 2 = 3 seconds.
        if (main.simulationSpeed > 0)
            longest = std::max(longest, (main.startDelay.constantMax + LongestLife(main)) / main.simulationSpeed);
    }
    for (const Transform* child : node.GetTransform().Children())
        longest = std::max(longest, GetEffectDuration(child->GetNode()));
    return longest;
}

// AnimObjectWrapper::EnsureClip takes the 0 as a sign that the model has no such clip.
int GetAnimTableValue(int modelResId, int index) {
    const auto table = TableOf<ObjectAnimResTable>();
    const ObjectAnimResInfo* info = table ? table->GetInfo(modelResId) : nullptr;
    return info ? info->GetResId(index) : 0;
}

}  // namespace object::SceneObjectUtil
