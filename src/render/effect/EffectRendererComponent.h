#pragma once

#include <map>
#include <vector>

#include "core/objects/OnDemand.h"
#include "engine/render/Renderer.h"

namespace render {

/// Gives materials of one render queue places of their own right behind it, so that they always draw in the same order.
class RenderQueueAssigner {
public:
    static constexpr core::OnDemand<RenderQueueAssigner> Instance{};

    /// Moves the renderer's shared material to the next free place. One that stands in this queue for good stays.
    void Assign(const engine::Renderer& renderer);
    /// It was moved before.
    bool Knows(const engine::Material& material) const;

private:
    struct Place {
        engine::Handle<engine::Material> material;
        int queue;
    };
    static bool Find(const std::vector<Place>& places, const engine::Material& material);

    std::map<int, std::vector<Place>> placesByBase_;  ///< by the queue that they came from
};

/// Orders the parts of an effect, the last one first, and is done. Copies of the effect share its materials, which
/// then stay where the first copy put them.
class EffectRendererComponent : public engine::Component {
    ENGINE_TYPE(EffectRendererComponent);

public:
    std::vector<engine::Handle<engine::Renderer>> RenderList;

    void Awake() override;
};

}  // namespace render
