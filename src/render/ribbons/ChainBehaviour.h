#pragma once

#include <vector>

#include "engine/graphics/Material.h"
#include "engine/render/Camera.h"
#include "render/option/ShownWithObject.h"
#include "render/ribbons/LinkBehaviourBase.h"

namespace render {

/// A beam that grows from `srcPos` to `destPos` whenever it is enabled, and turns its flat side to the camera.
///
/// It is drawn once with each of its materials, one over the other.
class ChainBehaviour : public LinkBehaviourBase, public ShownWithObject {
    ENGINE_TYPE(ChainBehaviour);

public:
    static constexpr int MaxSubChain = 10;

    int mSubChainNum = 1;                ///< how many of the materials count
    float mWidth = 1, mLinkTime = 0.3f;  ///< world units; seconds until it reaches the destination
    std::vector<engine::Handle<engine::Material>> mMaterial =
        std::vector<engine::Handle<engine::Material>>(MaxSubChain);

    /// Makes what it draws, once: a layer for each material that is there.
    void Init();

    int GetTypeCode() const override;
    void SetObjectShown(bool shown) override;
    void CloneTo(QelmarBehaviour* target) const override;
    void OnEnable() override;
    void LateUpdate() override;

private:
    std::size_t LayerCount() const;
    engine::Node* CreateSubChain(engine::Material& material) const;
    /// What it draws, and the camera that it turns to, belong to the world of its node.
    void FollowLayer();
    void UpdateChain();

    std::vector<engine::Handle<engine::Node>> subChains_;
    engine::Handle<engine::Camera> camera_;
    int layer_ = 0;
    float elapsed_ = 0;
    bool isObjectShown_ = true;
};

}  // namespace render
