#pragma once

#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "core/objects/TrackedObject.h"
#include "engine/maths/Geometry.h"
#include "engine/objects/Object.h"

namespace engine {
class Node;
class Transform;
}  // namespace engine

namespace resource {

class BoneReferenceConstructor;
class BoneTreeInst;
class ComponentInst;
class NodeInst;
class NodeReferenceConstructor;

/// The base of the loaders of stored objects, and of the descriptions that they make.
class LoaderObject : public core::TrackedObject {
    ENGINE_TYPE(LoaderObject);

public:
    using TrackedObject::TrackedObject;
};

/// Everything that was read of one template: what nodes and components to make. It owns the descriptions.
///
/// Nodes and components have numbers of their own within the template.
class TemplateData : public core::TrackedObject {
    ENGINE_TYPE(TemplateData);

public:
    int rootId = -1;  ///< of the root's transform
    std::vector<std::shared_ptr<ComponentInst>> components;
    std::vector<std::shared_ptr<NodeInst>> nodes;
    std::unordered_map<int, std::shared_ptr<NodeInst>> nodeById;  ///< by their transforms
    std::unordered_map<int, std::vector<std::shared_ptr<ComponentInst>>> componentsByNode;

    std::shared_ptr<BoneTreeInst> boneTree;
    int boneRootId = -1;  ///< the transform of "bip001"; -1 without one

    /// Other templates whose instances hang below a node or a bone.
    std::vector<std::shared_ptr<NodeReferenceConstructor>> nodeReferences;
    std::vector<std::shared_ptr<BoneReferenceConstructor>> boneReferences;

    void Destroy() override;
};

/// One bone as it is stored.
class BoneData : public engine::Record {
    ENGINE_TYPE(BoneData);

public:
    std::string name;
    int index = -1, parent = -1;
    engine::Vector3 position, scale = engine::kOne;
    engine::Quaternion rotation;
    std::vector<std::shared_ptr<BoneData>> children;
};

/// The bones of one tree of nodes, by their numbers.
struct BoneTable {
    std::vector<engine::Handle<engine::Transform>> transforms;
    /// "|" and the name of each bone on the way down; empty for the root bone.
    std::vector<std::string> paths;
    std::vector<int> instanceIds;  ///< of the transforms
};

/// What the numbers of a template mean in one tree of nodes: in the one that is copied, or in one copy. It
/// owns none of it.
struct InstantiateContext {
    /// Nodes, transforms and components.
    std::unordered_map<int, engine::AnyHandle> objects;
    std::shared_ptr<BoneTable> boneTable;
    engine::Handle<engine::Transform> attachRoot;  ///< for references to a bone without a path
    engine::Handle<engine::Node> root;

    /// None for a number that isn't there, or that means something else.
    template <class T>
    T* Find(int id) const {
        auto found = objects.find(id);
        engine::Object* object = found == objects.end() ? nullptr : found->second.Peek();
        return object && object->GetType().Is(engine::TypeOf<T>()) ? static_cast<T*>(object) : nullptr;
    }
};

/// A template that stands built among the interface templates.
class UIDataEntry : public engine::Record {
    ENGINE_TYPE(UIDataEntry);

public:
    std::shared_ptr<InstantiateContext> context;
    std::shared_ptr<std::unordered_map<int, int>> instanceIdMap;  ///< from an object's own id to its number
    std::shared_ptr<TemplateData> templateData;
    bool willNeverCome = false;  ///< nobody has it, or it is broken
};

/// Many interface templates in one file, each built when it is first asked for. template/ implements it, as a
/// resource.
class UIDataSource {
public:
    virtual ~UIDataSource() = default;
    /// 0 until all are built, then 1.
    virtual float UIDataLoadProgress() const = 0;
    /// False until it is built: ask again in a later frame.
    virtual bool TryGetUIData(int id, UIDataEntry& entry) = 0;
};

}  // namespace resource
