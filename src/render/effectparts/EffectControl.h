#pragma once

#include <cstdint>
#include <vector>

#include "engine/graphics/Material.h"
#include "engine/scene/Component.h"

namespace render {

class EffectControl;

/// The base of the parts that an effect is made of. They work by themselves too.
class BaseEffect : public engine::Component {
    ENGINE_TYPE(BaseEffect);

public:
    float m_fAnimationRate = 1;  ///< the speed of the whole effect, always above 0

    virtual void SetAnimationRate(float rate) { m_fAnimationRate = rate > 0 ? rate : 0.0001f; }
    virtual void BindControl(EffectControl* /*control*/) {}
    virtual void Replay() {}
    /// Each frame: the seconds since the effect began.
    virtual void UpdateTime(float /*elapsed*/) {}

protected:
    /// The material that its mesh, still or moved by bones, has for itself. Null without one.
    engine::Material* FindOwnMaterial() const;
};

/// Sits on the root of an effect, and starts, speeds up and times all its parts together.
class EffectControl : public engine::Component {
    ENGINE_TYPE(EffectControl);

public:
    std::int64_t V_BeLongId = 0;  ///< anybody's, like the next
    engine::Handle<engine::Node> V_EffRoot;
    float m_fSpeed = 1;
    std::vector<engine::Handle<BaseEffect>> v_EffectList;

    /// All parts begin anew.
    void Restart();
    void SetSpeed(float speed);

    void AddEffect(BaseEffect& effect) { v_EffectList.push_back(&effect); }
    /// Forgets parts that were destroyed.
    void RemoveMissing();
    /// Looks for all parts anew. Animations and particles get a part that drives them.
    void CollectEffects();

    void Awake() override;
    void OnEnable() override;
    void Start() override;
    void Update() override;

private:
    void CollectFrom(engine::Node& node);
    template <class T>
    void AddOnce(engine::Node& node);
    template <class F>
    void ForEachPart(F&& use) const;

    double playStartTime_ = 0;
};

}  // namespace render
