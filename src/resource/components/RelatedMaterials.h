#pragma once

#include "engine/objects/Handle.h"
#include "resource/stored/ComponentInst.h"

namespace engine {
class Material;
}

namespace resource {

/// Materials of related resources, for components of templates.
class RelatedMaterials {
public:
    std::shared_ptr<const RelatedResources> resources;

    /// None where the resource is no material. For a missing one, which is logged, a plain material with that
    /// shader.
    engine::Handle<engine::Material> Get(int id, const char* shader);
    /// Ends the plain one.
    void Destroy();

private:
    engine::Handle<engine::Material> plain_;
};

}  // namespace resource
