/*
 * Changes colours of materials and vertices so that they can be put back, and scrolls textures.
 * Both colour helpers work in the same order: Capture lists the parts found with their present
 * colour, and Restore writes those colours again. The list outlives Restore, so colours can be
 * changed and restored repeatedly after one Capture. TextureScroll stands apart and shifts its
 * material's offset on each Update.
 */
#include "core/animation/MaterialColorHelper.h"

#include <cmath>

#include "engine/render/MeshRenderer.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"

namespace core {

ENGINE_DEFINE(TextureScroll, engine::Component, "TextureScroll") {
    type.Stored("speedX", &TextureScroll::speedX).Stored("speedY", &TextureScroll::speedY);
}

namespace {

template <class T>
std::vector<T*> FindParts(const engine::Node& node, bool recursive) {
    if (recursive) return node.GetComponentsInChildren<T>(true);
    T* own = node.GetComponent<T>();
    return own ? std::vector{own} : std::vector<T*>();
}

}  // namespace

std::string MaterialColorHelper::FindColorProperty(const engine::Material& material) {
    // The order is the precedence: a material with several of these is tinted by the first alone.
    for (const char* name : {"_Color", "_TintColor", "_EmisColor"})
        if (material.HasProperty(name)) return name;
    return {};
}

void MaterialColorHelper::Capture(engine::Node& node, bool recursive) {
    captured_.clear();
    for (engine::Renderer* renderer : FindParts<engine::Renderer>(node, recursive)) {
        const engine::Material* material = renderer->SharedMaterial();
        if (!material) continue;
        // Renderers without such a property aren't listed, so Apply and Restore pass them by.
        if (std::string property = FindColorProperty(*material); !property.empty())
            captured_.push_back({renderer, property, material->GetColor(property)});
    }
}

void MaterialColorHelper::Apply(engine::Color color) {
    for (const Tinted& tinted : captured_) tinted.Set(color);
}

void MaterialColorHelper::Restore() {
    for (const Tinted& tinted : captured_) tinted.Set(tinted.color);
}

void MaterialColorHelper::Tinted::Set(engine::Color to) const {
    // The renderer may have gone since Capture; then nothing is done.
    if (engine::Material* material = renderer ? renderer->GetMaterial() : nullptr) material->SetColor(property, to);
}

void MeshColorHelper::Capture(engine::Node* node, bool recursive) {
    // Returns before the list is cleared, so a null node keeps what was captured earlier.
    if (!node) return;
    captured_.clear();
    for (engine::MeshFilter* filter : FindParts<engine::MeshFilter>(*node, recursive))
        if (const engine::Mesh* mesh = filter->SharedMesh())
            captured_.push_back({filter, mesh->Colors().empty() ? engine::kWhite : mesh->Colors()[0]});
}

void MeshColorHelper::Restore() {
    for (const Painted& painted : captured_) SetMeshColor(painted.filter.Get(), painted.color);
}

void MeshColorHelper::SetMeshColor(engine::MeshFilter* filter, engine::Color color) {
    engine::Mesh* mesh = filter ? filter->GetMesh() : nullptr;
    if (mesh) mesh->SetColors(std::vector(static_cast<std::size_t>(mesh->VertexCount()), color));
}

void TextureScroll::Update() {
    auto* renderer = GetNode().GetComponent<engine::Renderer>();
    engine::Material* material = renderer ? renderer->GetMaterial() : nullptr;
    if (!material) return;
    const engine::Vector2 offset = material->GetTextureOffset("_MainTex");
    // Keeps only the fraction, so the offset doesn't grow and lose precision: 0.9 at speed 0.5
    // over 0.4 seconds makes 1.1, stored as 0.1. A negative speed gives fractions down to above
    // -1.
    const auto move = [](float from, float speed) { return std::fmod(from + speed * engine::Time::DeltaTime(), 1.0f); };
    material->SetTextureOffset("_MainTex", {move(offset.x, speedX), move(offset.y, speedY)});
}

}  // namespace core
