#pragma once

#include <string>

#include "core/enums/WorldTypes.h"
#include "core/objects/TrackedObject.h"
#include "resource/stored/TemplateData.h"

namespace resource {

class TemplateResource;

/// Hangs an instance of another template below a bone of each copy.
class BoneReferenceConstructor : public core::TrackedObject {
    ENGINE_TYPE(BoneReferenceConstructor);

public:
    /// As BoneTable has it. Empty for the context's attachRoot.
    std::string bonePath;
    std::shared_ptr<TemplateResource> templateResource;

    /// Without such a bone it stands at the top of the scene, which is logged. None where nothing was made.
    engine::Node* Attach(const InstantiateContext& context, core::CameraLayer layer) const;

protected:
    /// What it hangs there; none for nothing.
    virtual engine::Transform* CreateReferenceTransform(core::CameraLayer layer) const;
};

/// Hangs nothing there.
class EmptyBoneReferenceConstructor : public BoneReferenceConstructor {
    engine::Transform* CreateReferenceTransform(core::CameraLayer) const override { return nullptr; }
};

/// The same below a node. Where there is no such node, nothing is made.
class NodeReferenceConstructor : public core::TrackedObject {
    ENGINE_TYPE(NodeReferenceConstructor);

public:
    int referenceId = -1;  ///< stored only
    int nodeId = -1;
    std::shared_ptr<TemplateResource> templateResource;

    engine::Node* Attach(const InstantiateContext& context, core::CameraLayer layer) const;

protected:
    virtual engine::Transform* CreateReferenceTransform(core::CameraLayer layer) const;
};

class EmptyNodeReferenceConstructor : public NodeReferenceConstructor {
    engine::Transform* CreateReferenceTransform(core::CameraLayer) const override { return nullptr; }
};

}  // namespace resource
