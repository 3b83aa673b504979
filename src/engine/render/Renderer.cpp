/*
 * Keeps a renderer's materials and its place in the list of active renderers. A material slot is
 * shared until GetMaterial or GetMaterials puts a copy in it; copies_ remembers these copies until
 * OnDismantle hands them to PrivateCopies. OnEnable and OnDisable enter and leave the list, and
 * each renderer knows its own index there, so leaving needs no search.
 */
#include "engine/render/Renderer.h"

#include <algorithm>

#include "engine/objects/Kinds.h"
#include "engine/render/PrivateCopies.h"
#include "engine/scene/Time.h"
#include "engine/scene/Transform.h"

namespace engine {
namespace {
std::vector<Renderer*>& ActiveList() {
    static std::vector<Renderer*>& active = *new std::vector<Renderer*>;
    return active;
}
}  // namespace

ENGINE_DEFINE(Renderer, Component, "Renderer") {
    type.Stored("materials", &Renderer::materials_)
        .Stored("sortingLayer", &Renderer::sortingLayer)
        .Stored("sortingOrder", &Renderer::sortingOrder)
        .Stored("receiveShadows", &Renderer::receiveShadows)
        .Stored("shadowCastingMode", &Renderer::shadowCastingMode)
        .Stored("lightProbeUsage", &Renderer::lightProbeUsage)
        .Stored("reflectionProbeUsage", &Renderer::reflectionProbeUsage)
        .Stored("motionVectors", &Renderer::motionVectors)
        .Stored("lightmapIndex", &Renderer::lightmapIndex)
        .Stored("lightmapScaleOffset", &Renderer::lightmapScaleOffset)
        .Method("MaterialNumbers", &Renderer::MaterialNumbers)
        .Method("SetMaterialNumbers", &Renderer::SetMaterialNumbers);
}

const std::vector<Renderer*>& Renderer::Active() {
    return ActiveList();
}

void Renderer::OnEnable() {
    place_ = static_cast<int>(ActiveList().size());
    ActiveList().push_back(this);
}

// Fills the gap with the last renderer, which is why the list has no order. If A leaves A, B, C,
// then C gets place 0 and the list is C, B.
void Renderer::OnDisable() {
    if (place_ < 0) return;
    std::vector<Renderer*>& active = ActiveList();
    active.back()->place_ = place_;
    active[static_cast<std::size_t>(place_)] = active.back();
    active.pop_back();
    // Has to come last: when this renderer is itself the last one, the lines above write its old
    // place back.
    place_ = -1;
}

void Renderer::OnDismantle() {
    Component::OnDismantle();
    for (const Handle<Material>& copy : copies_) PrivateCopies::Leave(copy);
}

bool Renderer::IsVisible() const {
    // Seen in frame 9, it is visible in frames 9 and 10 and no longer in 11. The first value, -2,
    // is too old even for frame 0.
    return lastSeen_ + 1 >= Time::FrameCount();
}

Matrix4x4 Renderer::LocalToWorld() const {
    return GetTransform().LocalToWorldMatrix();
}
void Renderer::Draw(DrawList&) {}

void Renderer::SetPropertyBlock(const MaterialPropertyBlock* block) {
    if (block)
        block_ = *block;
    else
        block_.Clear();
}

// Expects an index within the materials. An empty slot stays empty and is not marked, so a
// material put there later can still be copied.
void Renderer::MakePrivate(std::size_t index) {
    // The flags are not stored with the materials and can be fewer; those added here say shared.
    private_.resize(materials_.size());
    if (private_[index] || !materials_[index]) return;
    materials_[index] = copies_.emplace_back(materials_[index]->Copy());
    private_[index] = true;
}

Material* Renderer::GetMaterial() {
    if (materials_.empty()) return nullptr;
    MakePrivate(0);
    return materials_[0].Get();
}

// Goes through GetMaterial, so even reading makes the first material private. Without a material
// it gives a default vector.
Vector4 Renderer::MaterialNumbers(std::string property) {
    Material* material = GetMaterial();
    return material ? material->GetVector(property) : Vector4();
}
void Renderer::SetMaterialNumbers(std::string property, Vector4 numbers) {
    if (Material* material = GetMaterial()) material->SetVector(property, numbers);
}

Material* Renderer::SharedMaterial() const {
    return materials_.empty() ? nullptr : materials_[0].Get();
}

void Renderer::SetFirst(Handle<Material> material, bool isPrivate) {
    // Makes a first slot where there is none; further slots keep their materials and flags.
    if (materials_.empty()) materials_.emplace_back();
    private_.resize(materials_.size());
    materials_[0] = material;
    private_[0] = isPrivate;
}
void Renderer::SetMaterial(Handle<Material> material) {
    SetFirst(material, true);
}
void Renderer::SetSharedMaterial(Handle<Material> material) {
    SetFirst(material, false);
}

void Renderer::SetSharedMaterials(std::vector<Handle<Material>> materials) {
    materials_ = std::move(materials);
    // Copies made before stay in copies_ until the renderer ends, even if no slot holds them now.
    private_.assign(materials_.size(), false);
}
std::vector<Handle<Material>> Renderer::GetMaterials() {
    for (std::size_t i = 0; i < materials_.size(); ++i) MakePrivate(i);
    return materials_;
}

}  // namespace engine
