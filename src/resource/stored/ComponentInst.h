#pragma once

#include <map>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "core/objects/LayerObjectBase.h"
#include "engine/objects/Delegate.h"
#include "resource/stored/TemplateData.h"

namespace core {
class QelmarStream;
}
namespace engine {
class Component;
class Mesh;
}  // namespace engine

namespace resource {

/// What a template uses of other resources, by their ids.
using RelatedResources = std::map<int, std::shared_ptr<core::InstantiableObject>>;

/// What instances keep ready for whoever shows them.
enum class NodeComponentType : int {
    eAnimation = 0,
    eMeshRenderer = 1,
    eSkinMeshRenderer = 2,
    eParticleSystem = 3,
    eCustomAnimation = 4,
    eUnsupportComponent = 5,
};

/// Says how to make one component of a template.
///
/// Instantiate runs once, on the tree that is copied, and what it sets reaches the copies. PostInstantiate runs
/// on each copy, for what must be its own: references to others of its objects, and to resources.
class ComponentInst : public LoaderObject {
    ENGINE_TYPE(ComponentInst);

public:
    int componentId = -1;
    int nodeId = -1;  ///< the transform of its node

    /// Before Instantiate. False where one is missing.
    virtual bool BindRelatedResources(const std::shared_ptr<const RelatedResources>& /*resources*/) { return true; }
    /// Gives the component, or none where it can't be made.
    virtual engine::Component* Instantiate(engine::Node& node, core::CameraLayer layer, InstantiateContext& context);
    virtual void PostInstantiate(InstantiateContext& /*context*/) {}
    virtual NodeComponentType GooCompType() const { return NodeComponentType::eUnsupportComponent; }
};

/// A mesh of the template, by its place there.
using MeshGetter = engine::Delegate<engine::Handle<engine::Mesh>(int index)>;

/// One that reads a block of data of its own.
class ComponentConstructor : public ComponentInst {
    ENGINE_TYPE(ComponentConstructor);

public:
    void Init(MeshGetter meshGetter) { meshGetter_ = std::move(meshGetter); }
    /// From the block's own little-endian stream. False for a broken one.
    bool ReadCustomData(core::QelmarStream& stream) { return CustomData(stream); }
    void WriteCustomData(core::QelmarStream& stream) { CustomData(stream); }

protected:
    /// Names the values of the block in their order. They are read from a stream that reads, and written to
    /// one that writes: Transfer does both.
    virtual bool CustomData(core::QelmarStream& /*stream*/) { return true; }

    MeshGetter meshGetter_;
};

/// One of the framework's own components, with values for its fields.
class BehaviourInst : public ComponentInst {
    ENGINE_TYPE(BehaviourInst);

public:
    const engine::Type* behaviourType = nullptr;
    std::vector<std::pair<std::string, engine::Value>> fields;
    std::string name;  ///< for its node
    bool enabled = true;

    engine::Component* Instantiate(engine::Node& node, core::CameraLayer layer, InstantiateContext& context) override;
};

/// One whose component is described like a behaviour, and has data besides.
class BehaviourDescConstructor : public ComponentConstructor {
    ENGINE_TYPE(BehaviourDescConstructor);

public:
    /// Filled before the custom data is read.
    BehaviourInst description;

    engine::Component* Instantiate(engine::Node& node, core::CameraLayer layer, InstantiateContext& context) override {
        return description.Instantiate(node, layer, context);
    }
    void PostInstantiate(InstantiateContext& context) override { description.PostInstantiate(context); }
};

/// Which constructor belongs to a token of the template format. Each folder registers its own with its types.
namespace ComponentConstructors {

using Maker = std::shared_ptr<ComponentConstructor> (*)();
/// The tokens of effect behaviours stand behind this one.
inline constexpr int kEffectBehaviour = 543;

void Register(int token, Maker make);
/// None for an unknown token.
std::shared_ptr<ComponentConstructor> Create(int token);
/// By the token behind kEffectBehaviour. An unknown one is logged.
std::shared_ptr<BehaviourDescConstructor> CreateBehaviour(int token);
/// Under which the constructor's class was registered; 0 for none.
int TokenOf(const ComponentConstructor& constructor);

template <class T>
void Register(int token) {
    Register(token, [] { return std::shared_ptr<ComponentConstructor>(std::make_shared<T>()); });
}

}  // namespace ComponentConstructors
}  // namespace resource
