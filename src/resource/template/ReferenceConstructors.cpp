/*
 * Hangs copies of other templates into a tree of nodes. Attach finds the parent through the tree's
 * InstantiateContext, gets a new transform from the virtual CreateReferenceTransform, and Place
 * joins the two. A bone that can't be found still gets its copy made, while a node number that is
 * unknown stops before anything is made.
 */
#include "resource/template/ReferenceConstructors.h"

#include <algorithm>

#include "engine/log/Log.h"
#include "engine/scene/Node.h"
#include "resource/template/TemplateResource.h"

namespace resource {
namespace {

using core::CameraLayer;
using engine::Node;
using engine::Transform;

Transform* MakeInstance(TemplateResource& resource, CameraLayer layer) {
    engine::Object* object = resource.CreateInstance(layer).AsObject().Peek();
    const bool isNode = object && object->GetType().Is(engine::TypeOf<Node>());
    return isNode ? &static_cast<Node*>(object)->GetTransform() : nullptr;
}

// A null parent is passed on and leaves the instance at the top of the scene. A null instance, as
// the Empty kinds give, ends as no node.
Node* Place(Transform* instance, Transform* parent) {
    if (!instance) return nullptr;
    instance->SetParent(parent, false);
    return &instance->GetNode();
}

}  // namespace

ENGINE_DEFINE(BoneReferenceConstructor, core::TrackedObject,
              "Tessark.ResourceSystem.Instantiater.EngineObjectInst.ReferenceObjectConstructor."
              "BoneReferenceConstructor") {}
ENGINE_DEFINE(NodeReferenceConstructor, core::TrackedObject,
              "Tessark.ResourceSystem.Instantiater.EngineObjectInst.ReferenceObjectConstructor."
              "NodeReferenceConstructor") {}

Transform* BoneReferenceConstructor::CreateReferenceTransform(CameraLayer layer) const {
    return MakeInstance(*templateResource, layer);
}
Transform* NodeReferenceConstructor::CreateReferenceTransform(CameraLayer layer) const {
    return MakeInstance(*templateResource, layer);
}

Node* BoneReferenceConstructor::Attach(const InstantiateContext& context, CameraLayer layer) const {
    Transform* parent = context.attachRoot.Get();
    if (!bonePath.empty()) {
        // Stands in for a missing table, so that the search fails and is logged like that for an
        // unknown bone.
        static const BoneTable s_none;
        const BoneTable& table = context.boneTable ? *context.boneTable : s_none;
        // Paths and transforms run in step: a path found at place 5 means transforms[5]. The whole
        // path has to match.
        auto bone = std::ranges::find(table.paths, bonePath);
        const bool isThere = bone != table.paths.end();
        parent = isThere ? table.transforms[static_cast<std::size_t>(bone - table.paths.begin())].Get() : nullptr;
        if (!isThere) engine::Log::Error("找不到骨骼中的节点 (" + bonePath + ")");
    }
    return Place(CreateReferenceTransform(layer), parent);
}

Node* NodeReferenceConstructor::Attach(const InstantiateContext& context, CameraLayer layer) const {
    if (context.objects.contains(nodeId))
        return Place(CreateReferenceTransform(layer), context.Find<Transform>(nodeId));
    engine::Log::Error("找不到引用prefab挂接点 " + std::to_string(nodeId));
    return nullptr;
}

}  // namespace resource
