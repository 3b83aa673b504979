#pragma once

#include <array>

#include "resource/stored/ComponentInst.h"

namespace data {
class MergedEffectData;
}
namespace engine {
class AnimationClip;
class Material;
class Sprite;
}  // namespace engine

namespace resource {

/// Says how to make one node of a template. Nodes, transforms and components have numbers of their own there.
class NodeInst : public LoaderObject {
    ENGINE_TYPE(NodeInst);

public:
    int transformId = -1, objectId = -1;
    int parentId = -1;  ///< of the parent's transform; -1 for the root
    std::string name;
    engine::Vector3 localPosition, localEulerAngles, localScale;
    bool active = true;

    engine::Transform& Instantiate(engine::Node& node, core::CameraLayer layer) const;
    void AttachToParent(const InstantiateContext& context) const;
};

class RendererInst : public ComponentInst {
    ENGINE_TYPE(RendererInst);

public:
    engine::Handle<engine::Mesh> mesh;
    engine::Handle<engine::Material> mat;
    /// Of resources that are bound later; -1 for none.
    int meshId = -1, materialId = -1;

    bool BindRelatedResources(const std::shared_ptr<const RelatedResources>& resources) override;
};

/// A mesh and what draws it. With a material that was bound later, each copy gets both for itself.
class MeshRendererInst : public RendererInst {
    ENGINE_TYPE(MeshRendererInst);

public:
    engine::Component* Instantiate(engine::Node& node, core::CameraLayer layer, InstantiateContext& context) override;
    void PostInstantiate(InstantiateContext& context) override;
    NodeComponentType GooCompType() const override { return NodeComponentType::eMeshRenderer; }
};

class SkinnedMeshRendererInst : public RendererInst {
    ENGINE_TYPE(SkinnedMeshRendererInst);

public:
    int rootBoneIndex = 0;         ///< a place among boneIndices
    std::vector<int> boneIndices;  ///< numbers of the template's bones
    engine::Bounds localBounds;

    engine::Component* Instantiate(engine::Node& node, core::CameraLayer layer, InstantiateContext& context) override;
    NodeComponentType GooCompType() const override { return NodeComponentType::eSkinMeshRenderer; }
};

/// Its sprite comes from whoever shows the copy.
class SpriteRendererInst : public RendererInst {
    ENGINE_TYPE(SpriteRendererInst);

public:
    engine::Component* Instantiate(engine::Node& node, core::CameraLayer layer, InstantiateContext& context) override;
    void Destroy() override;

private:
    engine::Handle<engine::Material> ownMaterial_;
};

class BoxColliderInst : public ComponentInst {
    ENGINE_TYPE(BoxColliderInst);

public:
    engine::Vector2 offset, size{1, 1};

    engine::Component* Instantiate(engine::Node& node, core::CameraLayer layer, InstantiateContext& context) override;
};

class PolygonColliderInst : public ComponentInst {
    ENGINE_TYPE(PolygonColliderInst);

public:
    engine::Vector2 offset;
    std::array<engine::Vector2, 5> points;

    engine::Component* Instantiate(engine::Node& node, core::CameraLayer layer, InstantiateContext& context) override;
};

class AnimationInst : public ComponentInst {
    ENGINE_TYPE(AnimationInst);

public:
    bool playAutomatically = false;
    int cullingType = 1;
    std::vector<engine::Handle<engine::AnimationClip>> clips;

    engine::Component* Instantiate(engine::Node& node, core::CameraLayer layer, InstantiateContext& context) override;
    NodeComponentType GooCompType() const override { return NodeComponentType::eAnimation; }
};

/// Plays what the template's merged effect does.
class CustomAnimationInst : public ComponentInst {
    ENGINE_TYPE(CustomAnimationInst);

public:
    std::shared_ptr<data::MergedEffectData> animationData;

    /// Gives the data to the component, whose class a later floor brings.
    static inline engine::Delegate<void(engine::Component& controller, const std::shared_ptr<data::MergedEffectData>&)>
        SetAnimationData;

    engine::Component* Instantiate(engine::Node& node, core::CameraLayer layer, InstantiateContext& context) override;
    void PostInstantiate(InstantiateContext& context) override;
    NodeComponentType GooCompType() const override { return NodeComponentType::eCustomAnimation; }
};

/// A class by its full name, or by the last two parts where nothing has the full one: files spell some
/// namespaces in two ways. None where it is missing, which is logged.
const engine::Type* FindClass(const std::string& name);
/// Adds a component that a later floor brings, by its full name. None where it is missing, which is logged.
engine::Component* AddNamedComponent(engine::Node& node, const char* typeName);

/// What the resource stands for; none where that is something else.
template <class T>
engine::Handle<T> InstanceOf(core::InstantiableObject& resource) {
    engine::Object* object = resource.CreateInstance(core::CameraLayer::eCL_Default).AsObject().Peek();
    return object && object->GetType().Is(engine::TypeOf<T>()) ? static_cast<T*>(object) : nullptr;
}

}  // namespace resource
