/*
 * Renders what lies below the nodes in distortionObjs into a texture with one shared material, by
 * changing those parts just while this camera draws. OnPreCull moves them to the camera's layer
 * and swaps their materials, noting the old ones in replaced_; OnPostRender gives those back. The
 * texture and the shared material last from OnEnable to OnDisable.
 */
#include "render/posteffect/CameraPerRender.h"

#include "engine/render/MeshRenderer.h"
#include "engine/scene/Node.h"

namespace render {

ENGINE_DEFINE(CameraPerRender, core::QelmarBehaviour, "Tessark.CommonSystem.Graph.PostEffect.CameraPerRender") {}

namespace {
// Goes down depth first and leaves out the start itself, so a listed node keeps its own layer and
// material.
template <class F>
void ForAllBelow(const engine::Transform& transform, const F& visit) {
    for (engine::Transform* child : transform.Children()) {
        visit(child->GetNode());
        ForAllBelow(*child, visit);
    }
}
}  // namespace

void CameraPerRender::OnEnable() {
    engine::Camera* camera = GetNode().GetComponent<engine::Camera>();
    if (!camera) return;
    target_ = engine::Create<engine::RenderTexture>(camera->PixelWidth(), camera->PixelHeight(), 24);
    target_->name = "renderTarget";
    camera->SetTargetTexture(target_);
    material_ = engine::Create<engine::Material>(engine::Shader::Find("hidden/textured_distortion_map"));
    material_->SetTexture("_Texture2", pattern_);
}

void CameraPerRender::OnDisable() {
    // The camera lets go of the texture first, so that it isn't left drawing into a destroyed one.
    if (engine::Camera* camera = GetNode().GetComponent<engine::Camera>()) camera->SetTargetTexture(nullptr);
    engine::DestroyImmediate(target_);
    engine::DestroyImmediate(material_);
}

void CameraPerRender::Init(int layer, engine::Handle<engine::Texture> pattern) {
    layer_ = layer;
    pattern_ = pattern;
    // Before OnEnable there is no material; the pattern then waits in pattern_ until OnEnable sets
    // it.
    if (material_) material_->SetTexture("_Texture2", pattern);
}

void CameraPerRender::OnPreCull() {
    replaced_.clear();
    for (const engine::Handle<engine::Node>& object : distortionObjs) {
        if (!object) continue;
        ForAllBelow(object->GetTransform(), [this](engine::Node& part) {
            part.layer = layer_;
            auto* renderer = part.GetComponent<engine::Renderer>();
            // Renderers that have no MeshFilter and aren't skinned meshes change layer but keep
            // their own material.
            if (!renderer || (!part.GetComponent<engine::MeshFilter>() &&
                              !renderer->GetType().Is(engine::TypeOf<engine::SkinnedMeshRenderer>())))
                return;
            replaced_.push_back({renderer, renderer->SharedMaterial()});
            renderer->SetSharedMaterial(material_);
        });
    }
}

void CameraPerRender::OnPostRender() {
    for (const engine::Handle<engine::Node>& object : distortionObjs)
        if (object) ForAllBelow(object->GetTransform(), [](engine::Node& part) { part.layer = 0; });
    // Taking the list out leaves replaced_ empty; renderers that have gone in the meantime are
    // skipped.
    for (const auto& [renderer, material] : std::exchange(replaced_, {}))
        if (renderer) renderer->SetSharedMaterial(material);
}

}  // namespace render
