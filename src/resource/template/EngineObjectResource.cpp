/*
 * Ends copies of a node tree and the template node behind them, and gives subclasses a checked
 * cast to a node and a walk down its tree.
 */
#include "resource/template/EngineObjectResource.h"

#include "engine/scene/Node.h"

namespace resource {

ENGINE_DEFINE(EngineObjectResource, ResourceItem, "Tessark.ResourceSystem.EngineObjectResource") {}

void EngineObjectResource::ReleaseInstance(const engine::Value& instance) {
    ResourceItem::ReleaseInstance(instance);
    // Comes after the base, which thus gets the instance while its node still stands.
    if (engine::Node* node = ToNode(instance)) engine::Destroy(node);
}

void EngineObjectResource::ReleaseAssets() {
    DestroyAsset(m_templateNode);
    // IsLoaded looks at this handle, so the resource counts as not loaded from here on.
    m_templateNode = nullptr;
}

engine::Node* EngineObjectResource::ToNode(const engine::Value& instance) {
    engine::Object* object = instance.AsObject().Peek();
    return object && object->GetType().Is(engine::TypeOf<engine::Node>()) ? static_cast<engine::Node*>(object)
                                                                          : nullptr;
}

void EngineObjectResource::SetLayerRecursively(engine::Node& node, core::CameraLayer layer) {
    node.layer = static_cast<int>(layer);
    for (const engine::Transform* child : node.GetTransform().Children()) SetLayerRecursively(child->GetNode(), layer);
}

}  // namespace resource
