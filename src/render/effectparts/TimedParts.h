#pragma once

#include <string>
#include <vector>

#include "engine/motion/Animation.h"
#include "engine/motion/Animator.h"
#include "render/effectparts/EffectControl.h"

namespace render {

/// Plays the animation of its node at the effect's speed. Where there are clips and states, it plays clips.
class AniEffect : public BaseEffect {
    ENGINE_TYPE(AniEffect);

public:
    std::string m_AniName;  ///< clip or state; empty is the default clip

    const engine::Handle<engine::Animator>& V_Ani() const { return animator_; }
    const engine::Handle<engine::Animation>& V_Anim() const { return animation_; }
    void InitAnimation();
    void SetAnimation(engine::Handle<engine::Animation> animation);
    void SetAniName(std::string name) { m_AniName = std::move(name); }

    /// 0 holds it.
    void SetAnimationRate(float rate) override;
    void Replay() override;
    void Start() override { InitAnimation(); }

private:
    /// None where there is no such clip.
    engine::Animation::State FindState() const;

    engine::Handle<engine::Animator> animator_;
    engine::Handle<engine::Animation> animation_;
};

/// Speeds the particles of its node up with the effect.
class ParticleEffect : public BaseEffect {
    ENGINE_TYPE(ParticleEffect);

public:
    void SetAnimationRate(float rate) override;
    void Replay() override;

private:
    float scaledBy_ = 1;  ///< the rate that the system's settings hold
};

/// Shows its node only for a while. The times are those of the effect at speed 1.
class DelayEffect : public BaseEffect {
    ENGINE_TYPE(DelayEffect);

public:
    float v_ShowTime = 0, v_ShowTimeLen = 5;  ///< from then on, for so many seconds

    void UpdateTime(float elapsed) override;
};

/// Puts copies of other nodes in random places around its own, one after the other, and then goes on moving them.
class RandTransform : public BaseEffect {
    ENGINE_TYPE(RandTransform);

public:
    std::vector<engine::Handle<engine::Node>> v_ObjList;
    int v_CreateObjNum = 3;                             ///< there are never more
    float v_CreateTime = 1;                             ///< seconds until there are that many
    float v_xWidth = 0, v_yWidth = 0, v_zWidth = 0;     ///< the box around the node where they may lie
    float v_xRotMax = 0, v_yRotMax = 0, v_zRotMax = 0;  ///< degrees, to both sides
    bool v_bHangCurObj = true;                          ///< they become children
    bool v_bRandIndexAlways = false;                    ///< a new one takes the place of the oldest
    bool v_bRandPosAlways = false, v_bRandRotAlways = false;
    float m_fDestroyTime = 0;  ///< seconds between the ends of two of them

    void Replay() override;
    void Start() override { Replay(); }
    void Update() override;
    void OnDisable() override;
    void OnDestroy() override { DestroyCopies(); }

private:
    void DestroyCopies();
    void Spawn();

    std::vector<engine::Handle<engine::Node>> copies_;  ///< the oldest first
    engine::Vector3 place_, turn_;
    bool hasTurn_ = false;
    float sinceLast_ = 0, interval_ = 0;
};

/// Puts a copy of another part below its node, so that an effect can use one part twice.
class RepeatEffect : public engine::Component {
    ENGINE_TYPE(RepeatEffect);

public:
    engine::Handle<engine::Node> m_CopyEffect, m_Effect;  ///< the original; the copy, if it is there already

    void Awake() override;
};

/// Marks a part that others are copied from.
class RepeatMark : public engine::Component {
    ENGINE_TYPE(RepeatMark);

public:
    engine::Handle<engine::Node> m_CopyEffect;
};

/// Ends its node some seconds after its start.
class OnTimeDestroy : public engine::Component {
    ENGINE_TYPE(OnTimeDestroy);

public:
    float v_DestroyTime = 5;

    void Start() override;
};

}  // namespace render
