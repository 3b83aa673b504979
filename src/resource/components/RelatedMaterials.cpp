/*
 * Finds materials by id among the related resources and falls back on a plain one that it owns.
 */
#include "resource/components/RelatedMaterials.h"

#include "engine/graphics/Material.h"
#include "engine/log/Log.h"
#include "resource/template/TemplateInsts.h"

namespace resource {

using engine::Material;

engine::Handle<Material> RelatedMaterials::Get(int id, const char* shader) {
    if (resources)
        if (auto found = resources->find(id); found != resources->end()) return InstanceOf<Material>(*found->second);
    engine::Log::Error("Fail to get related resource :" + std::to_string(id));
    // Made at the first miss and reused for later ones, so its shader is the one named then.
    if (!plain_) plain_ = engine::Create<Material>(engine::Shader::Find(shader));
    return plain_;
}

void RelatedMaterials::Destroy() {
    engine::DestroyImmediate(plain_);
    resources.reset();
}

}  // namespace resource
