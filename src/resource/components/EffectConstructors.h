#pragma once

#include "core/animation/AnimRecords.h"
#include "engine/motion/Gradient.h"
#include "resource/stored/ComponentInst.h"

namespace engine {
class Material;
}

/// Constructors of the framework's effects. Their components are classes of later floors, of which they know
/// the names; a component of another class gives none.
namespace resource {

/// Materials of related resources.
class RelatedMaterials {
public:
    std::shared_ptr<const RelatedResources> resources;

    /// None where the resource is no material. For a missing one, which is logged, a plain material with that
    /// shader.
    engine::Handle<engine::Material> Get(int id, const char* shader);
    /// Ends the plain one.
    void Destroy();

private:
    engine::Handle<engine::Material> plain_;
};

class EffectMaterilBehaviourConstructor : public BehaviourDescConstructor {
    ENGINE_TYPE(EffectMaterilBehaviourConstructor);

public:
    int materialId = -1;

    bool BindRelatedResources(const std::shared_ptr<const RelatedResources>& resources) override;
    engine::Component* Instantiate(engine::Node& node, core::CameraLayer layer, InstantiateContext& context) override;
    void PostInstantiate(InstantiateContext& context) override;
    void Destroy() override { materials_.Destroy(); }

protected:
    bool CustomData(core::QelmarStream& stream) override;
    /// The full name of the component's class.
    virtual const char* ComponentName() const { return "Tessark.RenderSystem.SpeEffect.EffectMaterilBehaviour"; }
    virtual void SetFields(engine::Component& /*component*/) {}

private:
    RelatedMaterials materials_;
};

class TrailBehaviourConstructor : public EffectMaterilBehaviourConstructor {
    ENGINE_TYPE(TrailBehaviourConstructor);

public:
    std::vector<engine::Gradient::AlphaKey> alphaKeys;
    std::vector<engine::Gradient::ColorKey> colorKeys;
    core::AnimCurveData width;

protected:
    bool CustomData(core::QelmarStream& stream) override;
    const char* ComponentName() const override { return "Tessark.RenderSystem.SpeEffect.TrailBehaviour"; }
    void SetFields(engine::Component& component) override;
};

class SmokeTrailBehaviourConstructor : public TrailBehaviourConstructor {
    ENGINE_TYPE(SmokeTrailBehaviourConstructor);

protected:
    const char* ComponentName() const override { return "Tessark.RenderSystem.SpeEffect.SmokeTrailBehaviour"; }
};

class LinkTargetBehaviourConstructor : public EffectMaterilBehaviourConstructor {
    ENGINE_TYPE(LinkTargetBehaviourConstructor);

public:
    std::vector<int> segementNum;
    std::vector<float> uvSpeed;
    std::vector<engine::Vector2> randomHeight, randomCenterPos, randomWidth, randomRotate;

protected:
    bool CustomData(core::QelmarStream& stream) override;
    const char* ComponentName() const override { return "Tessark.RenderSystem.SpeEffect.LinkTargetBehaviour"; }
    void SetFields(engine::Component& component) override;

private:
    template <class Use>
    void ForEachList(Use use);
};

class LightingBoltBehaviourConstructor : public EffectMaterilBehaviourConstructor {
    ENGINE_TYPE(LightingBoltBehaviourConstructor);

public:
    std::vector<int> segementNum;
    std::vector<float> uvSpeed, height;
    std::vector<engine::Vector2> randomCenterPos, randomWidth, randomRotate;
    std::vector<float> randomY, randomXZ;

protected:
    bool CustomData(core::QelmarStream& stream) override;
    const char* ComponentName() const override { return "Tessark.RenderSystem.SpeEffect.LightingBoltBehaviour"; }
    void SetFields(engine::Component& component) override;

private:
    template <class Use>
    void ForEachList(Use use);
};

class BillBoardBehaviourConstructor : public BehaviourDescConstructor {
    ENGINE_TYPE(BillBoardBehaviourConstructor);

public:
    int rotAxis = -1;  ///< a core::BillboardAxis; the template can't be built with any other number

    engine::Component* Instantiate(engine::Node& node, core::CameraLayer layer, InstantiateContext& context) override;

protected:
    bool CustomData(core::QelmarStream& stream) override;
};

/// A row of links, each with a material of its own.
class ChainBehaviourConstructor : public BehaviourDescConstructor {
    ENGINE_TYPE(ChainBehaviourConstructor);

public:
    /// As many as the component has room for. The others are left out.
    static constexpr std::size_t kMostLinks = 10;

    float width = 0, linkTime = 0;
    std::vector<int> materialIds;

    bool BindRelatedResources(const std::shared_ptr<const RelatedResources>& resources) override;
    engine::Component* Instantiate(engine::Node& node, core::CameraLayer layer, InstantiateContext& context) override;
    void PostInstantiate(InstantiateContext& context) override;
    void Destroy() override { materials_.Destroy(); }

protected:
    bool CustomData(core::QelmarStream& stream) override;

private:
    RelatedMaterials materials_;
};

}  // namespace resource
