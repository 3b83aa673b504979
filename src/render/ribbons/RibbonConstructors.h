#pragma once

#include "core/animation/AnimRecords.h"
#include "engine/motion/Gradient.h"
#include "resource/components/RelatedMaterials.h"

/// How templates store ribbons, link lines and chains. For a component of another class there is none.
namespace render {

/// An effect with one material.
class EffectMaterilBehaviourConstructor : public resource::BehaviourDescConstructor {
    ENGINE_TYPE(EffectMaterilBehaviourConstructor);

public:
    int materialId = -1;

    bool BindRelatedResources(const std::shared_ptr<const resource::RelatedResources>& resources) override;
    engine::Component* Instantiate(engine::Node& node, core::CameraLayer layer,
                                   resource::InstantiateContext& context) override;
    void PostInstantiate(resource::InstantiateContext& context) override;
    void Destroy() override { materials_.Destroy(); }

protected:
    bool CustomData(core::QelmarStream& stream) override;
    /// Sets what was stored. False for a component of another class.
    virtual bool Fill(engine::Component& component) const;

private:
    resource::RelatedMaterials materials_;
};

class TrailBehaviourConstructor : public EffectMaterilBehaviourConstructor {
    ENGINE_TYPE(TrailBehaviourConstructor);

public:
    std::vector<engine::Gradient::AlphaKey> alphaKeys;
    std::vector<engine::Gradient::ColorKey> colorKeys;
    core::AnimCurveData width;

protected:
    bool CustomData(core::QelmarStream& stream) override;
    bool Fill(engine::Component& component) const override;
};

class SmokeTrailBehaviourConstructor : public TrailBehaviourConstructor {
    ENGINE_TYPE(SmokeTrailBehaviourConstructor);
};

/// What all link lines have.
class LinkLinesConstructor : public EffectMaterilBehaviourConstructor {
public:
    std::vector<int> segementNum;
    std::vector<float> uvSpeed;
    std::vector<engine::Vector2> randomCenterPos, randomWidth, randomRotate;

protected:
    bool Fill(engine::Component& component) const override;
};

class LinkTargetBehaviourConstructor : public LinkLinesConstructor {
    ENGINE_TYPE(LinkTargetBehaviourConstructor);

public:
    std::vector<engine::Vector2> randomHeight;

protected:
    bool CustomData(core::QelmarStream& stream) override;
    bool Fill(engine::Component& component) const override;
};

class LightingBoltBehaviourConstructor : public LinkLinesConstructor {
    ENGINE_TYPE(LightingBoltBehaviourConstructor);

public:
    std::vector<float> height, randomY, randomXZ;

protected:
    bool CustomData(core::QelmarStream& stream) override;
    bool Fill(engine::Component& component) const override;
};

/// A row of links, each with a material of its own. Those that the component has no room for are left out.
class ChainBehaviourConstructor : public resource::BehaviourDescConstructor {
    ENGINE_TYPE(ChainBehaviourConstructor);

public:
    float width = 0, linkTime = 0;
    std::vector<int> materialIds;

    bool BindRelatedResources(const std::shared_ptr<const resource::RelatedResources>& resources) override;
    engine::Component* Instantiate(engine::Node& node, core::CameraLayer layer,
                                   resource::InstantiateContext& context) override;
    void PostInstantiate(resource::InstantiateContext& context) override;
    void Destroy() override { materials_.Destroy(); }

protected:
    bool CustomData(core::QelmarStream& stream) override;

private:
    resource::RelatedMaterials materials_;
};

}  // namespace render
