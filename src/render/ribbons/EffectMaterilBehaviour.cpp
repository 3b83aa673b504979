/*
 * Gives an effect a mesh and a renderer on its own node, and a camera transform to face. The shown
 * state is kept in a field, so that a renderer made later by ShowMesh starts hidden if the object
 * is.
 */
#include "render/ribbons/EffectMaterilBehaviour.h"

#include "engine/render/MeshRenderer.h"
#include "engine/scene/Node.h"
#include "render/camera/RenderSystemManager.h"

namespace render {

ENGINE_DEFINE(EffectMaterilBehaviour, core::QelmarBehaviour, "Tessark.RenderSystem.SpeEffect.EffectMaterilBehaviour") {
    type.Stored("material", &EffectMaterilBehaviour::material);
}

// A camera found earlier still counts when none is found now, as camera_ is only overwritten by a
// new one.
bool EffectMaterilBehaviour::FindCamera() {
    const engine::Camera* camera = engine::Camera::Main();
    if (!camera && RenderSystemManager::Instance) camera = RenderSystemManager::Instance->GetMainCamera();
    if (camera) camera_ = &camera->GetTransform();
    return static_cast<bool>(camera_);
}

void EffectMaterilBehaviour::ShowMesh(engine::Handle<engine::Material> shown) {
    DropMesh();
    mesh_ = engine::Create<engine::Mesh>();
    mesh_->MarkDynamic();
    GetNode().GetOrAddComponent<engine::MeshFilter>()->SetSharedMesh(mesh_);
    auto* renderer = GetNode().GetOrAddComponent<engine::MeshRenderer>();
    renderer->SetSharedMaterial(shown);
    renderer->SetEnabled(isObjectShown_);
}

void EffectMaterilBehaviour::SetObjectShown(bool shown) {
    isObjectShown_ = shown;
    if (auto* renderer = GetNode().GetComponent<engine::MeshRenderer>()) renderer->SetEnabled(shown);
}

}  // namespace render
