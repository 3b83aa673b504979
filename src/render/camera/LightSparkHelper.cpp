/*
 * Gathers in Start the shared materials of the renderers below its node, and in Update writes into
 * each the way from this node to LightObj.
 */
#include "render/camera/LightSparkHelper.h"

#include "engine/render/Renderer.h"
#include "engine/scene/Node.h"

namespace render {

ENGINE_DEFINE(LightSparkHelper, core::QelmarBehaviour, "Tessark.RenderSystem.LightSparkHelper") {
    type.Stored("LightObj", &LightSparkHelper::LightObj).Stored("UseFront", &LightSparkHelper::UseFront);
}

void LightSparkHelper::Start() {
    for (const engine::Renderer* renderer : GetNode().GetComponentsInChildren<engine::Renderer>())
        if (engine::Material* material = renderer->SharedMaterial()) materials_.push_back(material);
}

void LightSparkHelper::Update() {
    if (!LightObj) return;
    // Not normalised, so the length is the distance: a node at (1, 1, 0) and a light at (3, 4, 0)
    // give (2, 3, 0).
    const engine::Vector3 way = LightObj->GetTransform().Position() - GetTransform().Position();
    for (const engine::Handle<engine::Material>& material : materials_)
        if (material) material->SetVector("_LightDir", {way.x, way.y, way.z, UseFront ? 0.0f : 1.0f});
}

}  // namespace render
