#pragma once

#include <memory>
#include <vector>

#include "core/objects/QelmarBehaviour.h"
#include "engine/graphics/Material.h"

namespace data {
class MergedEffectData;
}

namespace render {

/// Plays an effect whose objects were merged into a few meshes.
///
/// The meshes hang on nodes below its own that are called "merger0", "merger1" and so on. Each gets a material of its
/// own, and the data moves what the materials show.
class CustomAnimationController : public core::QelmarBehaviour {
    ENGINE_TYPE(CustomAnimationController);

public:
    /// For copies of templates, before the component starts.
    void Bind(std::shared_ptr<data::MergedEffectData> effect);
    /// From the beginning. An effect that lacks a mesh is logged and stands still.
    void Restart();
    void SetSpeed(float speed) { m_fSpeed = speed; }
    float m_fSpeed = 1;

    void Start() override;
    void Update() override;
    void OnDestroy() override;

private:
    void CollectNodes(engine::Transform& transform);
    void GatherMaterials();
    void Play();

    std::shared_ptr<data::MergedEffectData> effect_;
    std::vector<engine::Handle<engine::Node>> nodes_;          ///< by their numbers
    std::vector<engine::Handle<engine::Material>> materials_;  ///< the same
    double startTime_ = 0;
    bool isPlaying_ = false;
};

}  // namespace render
