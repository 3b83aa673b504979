/*
 * Spreads the materials of an effect over neighbouring render queues, so that their order is
 * fixed. Awake picks the materials that the shared assigner hasn't placed yet, has them placed
 * from the back of the list, and switches the component off.
 */
#include "render/effect/EffectRendererComponent.h"

#include <algorithm>

#include "engine/objects/Kinds.h"

namespace render {

ENGINE_DEFINE(EffectRendererComponent, engine::Component, "EffectRendererComponent") {
    type.Stored("RenderList", &EffectRendererComponent::RenderList);
}

bool RenderQueueAssigner::Knows(const engine::Material& material) const {
    return std::ranges::any_of(placesByBase_, [&](const auto& queue) { return Find(queue.second, material); });
}

bool RenderQueueAssigner::Find(const std::vector<Place>& places, const engine::Material& material) {
    return std::ranges::any_of(places, [&](const Place& place) { return place.material.Get() == &material; });
}

void RenderQueueAssigner::Assign(const engine::Renderer& renderer) {
    engine::Material* material = renderer.SharedMaterial();
    if (!material) return;
    int queue = material->RenderQueue();
    std::vector<Place>& places = placesByBase_[queue];
    // Places of destroyed materials are dropped first, which frees their queue numbers.
    std::erase_if(places, [](const Place& place) { return !place.material; });
    if (Find(places, *material)) return;
    // Starts one behind the base: with 3001 and 3002 taken, a material from 3000 gets 3003.
    do ++queue;
    while (std::ranges::find(places, queue, &Place::queue) != places.end());
    material->SetRenderQueue(queue);
    places.push_back({material, queue});
}

void EffectRendererComponent::Awake() {
    RenderQueueAssigner& assigner = *RenderQueueAssigner::Instance;
    std::vector<const engine::Renderer*> fresh;
    for (const auto& renderer : RenderList)
        if (renderer && renderer->SharedMaterial() && !assigner.Knows(*renderer->SharedMaterial()))
            fresh.push_back(renderer.Get());
    // For A, B, C in queue 3000, C gets 3001, B 3002 and A 3003, so the first in the list draws
    // last.
    std::for_each(fresh.rbegin(), fresh.rend(), [&](const engine::Renderer* renderer) { assigner.Assign(*renderer); });
    SetEnabled(false);
}

}  // namespace render
