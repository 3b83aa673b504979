/*
 * Turns the descriptions of a template into live nodes and components. Instantiate makes one
 * object from its description; AttachToParent and PostInstantiate then find objects by number in
 * the InstantiateContext, so the context must hold them by that time. Renderers take their mesh
 * and material either from the loader or from BindRelatedResources. Descriptions serve many
 * copies, and what they hold, such as a sprite's own material, is shared between those copies.
 */
#include "resource/template/TemplateInsts.h"

#include "core/objects/ComponentAccessor.h"
#include "core/service/Provided.h"
#include "engine/log/Log.h"
#include "engine/motion/Animation.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/SpriteRenderer.h"
#include "resource/questions/ShaderRegistry.h"

namespace resource {
namespace {

using core::CameraLayer;
using engine::Component;
using engine::Material;
using engine::Node;
using engine::Transform;

constexpr int kDefaultSpriteShader = 40001;

/// Templates bring their own light.
void SwitchOffLight(engine::Renderer& renderer) {
    renderer.receiveShadows = false;
    renderer.shadowCastingMode = renderer.lightProbeUsage = renderer.reflectionProbeUsage = 0;
}

/// None where there is no such resource, which is logged.
template <class T>
bool Bind(engine::Handle<T>& object, const RelatedResources& resources, int id, const char* kind) {
    // What is bound already stays, so binding again does no harm and the map isn't asked.
    if (object) return true;
    auto found = resources.find(id);
    if (found != resources.end()) {
        object = InstanceOf<T>(*found->second);
        return true;
    }
    engine::Log::Error(id == -1 ? std::string("resource has unsolved ") + kind + " error"
                                : "perfab has " + std::to_string(id) + " resource but missing in resourcerelationship");
    return false;
}

// "a.b.C.D" gives "C.D". A name with one dot or none comes back whole, since rfind then finds
// nothing and npos + 1 is 0.
std::string_view LastTwoParts(std::string_view name) {
    const std::size_t last = name.rfind('.');
    return last == name.npos || last == 0 ? name : name.substr(name.rfind('.', last - 1) + 1);
}

}  // namespace

ENGINE_DEFINE(NodeInst, LoaderObject, "Tessark.ResourceSystem.Instantiater.EngineObjectInst.NodeInst") {}
ENGINE_DEFINE(RendererInst, ComponentInst, "Tessark.ResourceSystem.Instantiater.EngineObjectInst.RendererInst") {}
ENGINE_DEFINE(MeshRendererInst, RendererInst, "Tessark.ResourceSystem.Instantiater.EngineObjectInst.MeshRendererInst") {
}
ENGINE_DEFINE(SkinnedMeshRendererInst, RendererInst,
              "Tessark.ResourceSystem.Instantiater.EngineObjectInst.SkinnedMeshRendererInst") {}
ENGINE_DEFINE(SpriteRendererInst, RendererInst,
              "Tessark.ResourceSystem.Instantiater.EngineObjectInst.SpriteRendererInst") {}
ENGINE_DEFINE(BoxColliderInst, ComponentInst, "Tessark.ResourceSystem.Instantiater.EngineObjectInst.BoxColliderInst") {}
ENGINE_DEFINE(PolygonColliderInst, ComponentInst,
              "Tessark.ResourceSystem.Instantiater.EngineObjectInst.PolygonColliderInst") {}
ENGINE_DEFINE(AnimationInst, ComponentInst, "Tessark.ResourceSystem.Instantiater.EngineObjectInst.AnimationInst") {}
ENGINE_DEFINE(CustomAnimationInst, ComponentInst,
              "Tessark.ResourceSystem.Instantiater.EngineObjectInst.CustomAnimationInst") {}

const engine::Type* FindClass(const std::string& name) {
    const engine::Type* type = engine::Type::Find(name);
    if (type) return type;
    // Without an exact match the last two parts decide, so a class is still found under another
    // namespace. Where several fit, the first in the list wins.
    for (const engine::Type* each : engine::Type::All())
        if (LastTwoParts(each->name) == LastTwoParts(name)) return each;
    engine::Log::Error(name + " script missing");
    return nullptr;
}

// Returns null, after logging, where the class can't be added; callers have to check before they
// set fields.
Component* AddNamedComponent(Node& node, const char* typeName) {
    Component* component = core::ComponentAccessor::AddComponentByName(node, typeName);
    if (!component) engine::Log::Error(typeName + std::string(" script missing"));
    return component;
}

// ---- Nodes ----

Transform& NodeInst::Instantiate(Node& node, CameraLayer layer) const {
    Transform& transform = node.GetTransform();
    node.name = name;
    node.layer = static_cast<int>(layer);
    transform.SetLocalPosition(localPosition);
    transform.SetLocalEulerAngles(localEulerAngles);
    transform.SetLocalScale(localScale);
    node.SetActive(active);
    return transform;
}

// A step of its own, because the parent may be made after the child. Both must be in the context
// by then; if either isn't, as with a root that has no parent there, the node stays where it is.
void NodeInst::AttachToParent(const InstantiateContext& context) const {
    auto* own = context.Find<Transform>(transformId);
    auto* parent = context.Find<Transform>(parentId);
    if (own && parent) own->SetParent(parent, false);
}

// ---- Renderers ----

bool RendererInst::BindRelatedResources(const std::shared_ptr<const RelatedResources>& resources) {
    // Stops at the first failure: without its mesh, the material is neither looked up nor logged.
    return Bind(mesh, *resources, meshId, "mesh") && Bind(mat, *resources, materialId, "material");
}

Component* MeshRendererInst::Instantiate(Node& node, CameraLayer, InstantiateContext&) {
    auto* filter = node.AddComponent<engine::MeshFilter>();
    auto* renderer = node.AddComponent<engine::MeshRenderer>();
    SwitchOffLight(*renderer);
    // -1 means that no material is awaited by number, so mesh and material are set at once as
    // shared ones. With any other number both are left to PostInstantiate.
    if (materialId == -1) {
        filter->SetSharedMesh(mesh);
        renderer->SetSharedMaterial(mat);
    }
    return renderer;
}

// The second half of Instantiate for a renderer with a material number. It needs the new renderer
// in the context under componentId, and does nothing where there is none. The filter is on the
// same node, as Instantiate added both.
void MeshRendererInst::PostInstantiate(InstantiateContext& context) {
    auto* renderer = materialId == -1 ? nullptr : context.Find<engine::MeshRenderer>(componentId);
    if (!renderer) return;
    renderer->SetMaterial(mat);
    renderer->GetNode().GetComponent<engine::MeshFilter>()->SetMesh(mesh);
}

Component* SkinnedMeshRendererInst::Instantiate(Node& node, CameraLayer, InstantiateContext& context) {
    auto* renderer = node.AddComponent<engine::SkinnedMeshRenderer>();
    SwitchOffLight(*renderer);
    renderer->motionVectors = 0;
    renderer->quality = 2;
    renderer->SetSharedMesh(mesh);
    renderer->SetSharedMaterial(mat);
    std::vector<engine::Handle<Transform>> bones;
    for (int index : boneIndices) {
        const BoneTable* table = context.boneTable.get();
        const bool isThere = table && index >= 0 && static_cast<std::size_t>(index) < table->transforms.size();
        // A bone that isn't there still takes its place as null, as the mesh refers to bones by
        // their position in this list. With 10 bones in the table, the indices {4, 99} give bone 4
        // and a null, and one error is logged.
        bones.push_back(isThere ? table->transforms[static_cast<std::size_t>(index)] : nullptr);
        if (!bones.back()) engine::Log::Error("Fail in bone searching ->(" + node.name + ")");
    }
    // Counts in this renderer's own list, not in the table: with boneIndices {7, 3}, a
    // rootBoneIndex of 1 means bone 3 of the table. It has to come before SetBones, which takes
    // the list away.
    if (rootBoneIndex >= 0 && static_cast<std::size_t>(rootBoneIndex) < bones.size())
        renderer->rootBone = bones[static_cast<std::size_t>(rootBoneIndex)];
    renderer->SetBones(std::move(bones));
    renderer->SetLocalBounds(localBounds);
    return renderer;
}

Component* SpriteRendererInst::Instantiate(Node& node, CameraLayer, InstantiateContext&) {
    static engine::Handle<Material> s_defaultMaterial;
    // A reference, so that the material made below is kept in the chosen place. A description with
    // a material has one of its own for all its copies, made with that material's shader; those
    // without share a single default.
    engine::Handle<Material>& material = mat ? ownMaterial_ : s_defaultMaterial;
    if (!material)
        material = engine::Create<Material>(mat ? mat->GetShader()
                                                : core::Ask<ShaderRegistry>().GetShader(kDefaultSpriteShader).Get());
    auto* renderer = node.AddComponent<engine::SpriteRenderer>();
    renderer->SetSharedMaterial(material);
    return renderer;
}

void SpriteRendererInst::Destroy() {
    // Only its own material is ended. The default one may still be in use by sprites of other
    // descriptions.
    if (ownMaterial_) engine::DestroyImmediate(ownMaterial_);
}

// ---- Colliders ----

Component* BoxColliderInst::Instantiate(Node& node, CameraLayer, InstantiateContext&) {
    Component* collider = AddNamedComponent(node, "Tessark.CommonSystem.Proxy.UPhysics.BoxCollider2DQuick");
    if (!collider) return nullptr;
    // The class is known by name only, so its fields are set by name too. These strings must match
    // the names that the class gives its fields.
    engine::SetField(collider->GetType(), collider, "offset", offset);
    engine::SetField(collider->GetType(), collider, "size", size);
    return collider;
}

Component* PolygonColliderInst::Instantiate(Node& node, CameraLayer, InstantiateContext&) {
    Component* collider = AddNamedComponent(node, "Tessark.CommonSystem.Proxy.UPhysics.PolygonCollider2DQuick");
    if (!collider) return nullptr;
    engine::SetField(collider->GetType(), collider, "m_offset", offset);
    engine::SetField(collider->GetType(), collider, "m_points", engine::Value::List(points.begin(), points.end()));
    return collider;
}

// ---- Animations ----

Component* AnimationInst::Instantiate(Node& node, CameraLayer, InstantiateContext&) {
    auto* animation = node.AddComponent<engine::Animation>();
    animation->playAutomatically = playAutomatically;
    animation->cullingType = cullingType;
    // An empty handle is passed over, so one lost clip doesn't cost the others.
    for (const engine::Handle<engine::AnimationClip>& clip : clips)
        if (clip) animation->AddClip(*clip);
    return animation;
}

Component* CustomAnimationInst::Instantiate(Node& node, CameraLayer, InstantiateContext&) {
    return AddNamedComponent(node, "Tessark.CommonSystem.Proxy.CustomAnimationController");
}

// Hands over the data once the controller can be found in the context. Where its class was
// missing, Instantiate made none, and nothing is done here.
void CustomAnimationInst::PostInstantiate(InstantiateContext& context) {
    if (auto* controller = context.Find<Component>(componentId)) SetAnimationData(*controller, animationData);
}

}  // namespace resource
