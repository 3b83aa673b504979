/*
 * Lights renderers through property blocks. For a model, Add walks the stored light nodes and the
 * model's own nodes side by side and keeps a part for each renderer it meets; a merged mesh is a
 * single part. Baked values and lamps share the part's block, which Tick refreshes and hands over
 * again.
 */
#include "scene/things/MergeRenderItem.h"

#include <algorithm>

#include "data/types/LightMaskRegistry.h"
#include "engine/scene/Node.h"
#include "engine/strings/Utf8.h"
#include "scene/things/LightMapLoader.h"

namespace scene {

using data::LightMaskRegistry;
using engine::Renderer;

MergeRenderItem::MergeRenderItem(const LightMapInfo& info, const engine::Node& model, const LightMapLoader& lightMaps)
    : isLit_(info.materials.lit), isGround_(info.materials.ground), center_(info.materials.center) {
    if (!info.nodes.empty()) Add(info, info.nodes.front(), model, lightMaps);
}

MergeRenderItem::MergeRenderItem(Renderer& merged) : center_(merged.GetBounds().center) {
    parts_.push_back({.renderer = &merged, .light = {}, .takesLamps = true});
}

MergeRenderItem::~MergeRenderItem() {
    for (const Part& part : parts_)
        if (part.renderer) part.renderer->SetPropertyBlock(nullptr);
}

void MergeRenderItem::Add(const LightMapInfo& info, const LightMapNode& light, const engine::Node& node,
                          const LightMapLoader& lightMaps) {
    if (auto* renderer = light.hasRenderer ? node.GetComponent<Renderer>() : nullptr) {
        Part part{.renderer = renderer, .light = {}, .takesLamps = light.collectMaterial};
        const engine::Material* material = renderer->SharedMaterial();
        const auto texture = lightMaps.GetTexture(light.lightMapIndex);
        if (texture && material && material->HasProperty("_LightMap")) {
            part.light.SetTexture("_LightMap", texture);
            part.light.SetVector("_LightMapOffset", light.scaleOffset);
            part.light.SetFloat("_DecodeConst", 2);
            renderer->SetPropertyBlock(&part.light);
        }
        // Kept even without a baked texture, since the lamps may still fall on it.
        parts_.push_back(std::move(part));
    }
    const std::vector<engine::Transform*>& children = node.GetTransform().Children();
    for (int child : light.children) {
        const LightMapNode& childLight = info.nodes[static_cast<std::size_t>(child)];
        // Pairs are found by name among direct children, so "Wall" meets "wall". A light node
        // without a partner is left out together with those below it.
        const auto found =
            std::ranges::find(children, engine::ToLower(childLight.name),
                              [](const engine::Transform* each) { return engine::ToLower(each->Name()); });
        if (found != children.end()) Add(info, childLight, (*found)->GetNode(), lightMaps);
    }
}

void MergeRenderItem::Tick() {
    if (!isLit_) return;
    for (Part& part : parts_) {
        if (!part.takesLamps || !part.renderer) continue;
        LightMaskRegistry::ApplyToMaterial(part.light, isGround_ ? 1 : 0, center_, 0);
        part.renderer->SetPropertyBlock(&part.light);
    }
}

void MergeRenderItemList::Add(int thing, std::unique_ptr<MergeRenderItem> item) {
    // The earlier item has to go first, as emplace would keep it and drop the new one.
    Remove(thing);
    items_.emplace(thing, std::move(item));
}

void MergeRenderItemList::Update() {
    const bool isDark = !LightMaskRegistry::active();
    // The first frame without lamps still ticks the items, so that their blocks learn of it. If
    // the last lamp goes in frame 10, that frame does the work and frame 11 returns here.
    if (isDark && isDark_) return;
    isDark_ = isDark;
    for (const auto& [thing, item] : items_) item->Tick();
}

}  // namespace scene
