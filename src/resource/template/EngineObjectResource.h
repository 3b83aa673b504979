#pragma once

#include "resource/items/ResourceItem.h"

namespace resource {

/// The base of the kinds whose instances are copies of a tree of nodes.
class EngineObjectResource : public ResourceItem {
    ENGINE_TYPE(EngineObjectResource);

public:
    using ResourceItem::ResourceItem;
    ResFormat Format() const override { return ResFormat::Asset(ResFormat::eInSteps); }
    bool IsLoaded() const override { return static_cast<bool>(m_templateNode); }
    /// Ends the copy.
    void ReleaseInstance(const engine::Value& instance) override;

protected:
    void ReleaseAssets() override;

    /// None where the value is no node.
    static engine::Node* ToNode(const engine::Value& instance);
    static void SetLayerRecursively(engine::Node& node, core::CameraLayer layer);
};

}  // namespace resource
