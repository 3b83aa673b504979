/*
 * Runs the timed parts of an effect: animations and particles that follow its speed, nodes that
 * show for a while, and copies of other nodes. The parts that derive from BaseEffect work with the
 * speed in m_fAnimationRate, and where they override Replay, it starts them over. DelayEffect
 * judges by the elapsed time it is given, while RandTransform adds up frame times itself and needs
 * Replay, which Start calls, before its first Update. RepeatEffect makes its copy in Awake and
 * hands the copy's animation to the EffectControl above it.
 */
#include "render/effectparts/TimedParts.h"

#include <algorithm>
#include <cmath>

#include "engine/log/Log.h"
#include "engine/maths/Random.h"
#include "engine/objects/Kinds.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/Node.h"
#include "engine/scene/Time.h"

namespace render {

using engine::Node;
using engine::Vector3;

ENGINE_DEFINE(AniEffect, BaseEffect, "ZR.EffectMake.AniEffect") {
    type.Stored("m_Ani", &AniEffect::animator_)
        .Stored("m_Anim", &AniEffect::animation_)
        .Stored("m_AniName", &AniEffect::m_AniName)
        .Member("V_Ani", &AniEffect::V_Ani)
        .Member("V_Anim", &AniEffect::V_Anim)
        .Method("SetAniName", &AniEffect::SetAniName);
}
ENGINE_DEFINE(ParticleEffect, BaseEffect, "ZR.EffectMake.ParticleEffect") {
    // Belongs with the particle system's settings: if these were scaled already and this said 1,
    // the next rate would scale them twice.
    type.Stored("scaledBy", &ParticleEffect::scaledBy_);
}
ENGINE_DEFINE(DelayEffect, BaseEffect, "ZR.EffectMake.DelayEffect") {
    type.Stored("v_ShowTime", &DelayEffect::v_ShowTime).Stored("v_ShowTimeLen", &DelayEffect::v_ShowTimeLen);
}
ENGINE_DEFINE(RandTransform, BaseEffect, "ZR.EffectMake.RandTransform") {
    type.Stored("v_ObjList", &RandTransform::v_ObjList)
        .Stored("v_CreateObjNum", &RandTransform::v_CreateObjNum)
        .Stored("v_CreateTime", &RandTransform::v_CreateTime)
        .Stored("v_xWidth", &RandTransform::v_xWidth)
        .Stored("v_yWidth", &RandTransform::v_yWidth)
        .Stored("v_zWidth", &RandTransform::v_zWidth)
        .Stored("v_xRotMax", &RandTransform::v_xRotMax)
        .Stored("v_yRotMax", &RandTransform::v_yRotMax)
        .Stored("v_zRotMax", &RandTransform::v_zRotMax)
        .Stored("v_bHangCurObj", &RandTransform::v_bHangCurObj)
        .Stored("v_bRandIndexAlways", &RandTransform::v_bRandIndexAlways)
        .Stored("v_bRandPosAlways", &RandTransform::v_bRandPosAlways)
        .Stored("v_bRandRotAlways", &RandTransform::v_bRandRotAlways)
        .Stored("m_fDestroyTime", &RandTransform::m_fDestroyTime);
}
ENGINE_DEFINE(RepeatEffect, engine::Component, "ZR.EffectMake.RepeatEffect") {
    type.Stored("m_CopyEffect", &RepeatEffect::m_CopyEffect).Stored("m_Effect", &RepeatEffect::m_Effect);
}
ENGINE_DEFINE(RepeatMark, engine::Component, "ZR.EffectMake.RepeatMark") {
    type.Stored("m_CopyEffect", &RepeatMark::m_CopyEffect);
}
ENGINE_DEFINE(OnTimeDestroy, engine::Component, "ZR.Effect.OnTimeDestroy") {
    type.Stored("v_DestroyTime", &OnTimeDestroy::v_DestroyTime);
}

// ---- Animations ----

void AniEffect::InitAnimation() {
    animation_ = GetNode().GetComponent<engine::Animation>();
    // An Animation goes first; the animator is emptied then, so that only one of the two is
    // driven.
    animator_ = animation_ ? nullptr : GetNode().GetComponent<engine::Animator>();
    SetAnimationRate(m_fAnimationRate);
}

void AniEffect::SetAnimation(engine::Handle<engine::Animation> animation) {
    animator_ = nullptr;
    animation_ = animation;
    SetAnimationRate(m_fAnimationRate);
}

// Needs a default clip even where m_AniName names another; without one there is no state.
engine::Animation::State AniEffect::FindState() const {
    if (!animation_ || !animation_->clip) return nullptr;
    return animation_->GetState(m_AniName.empty() ? animation_->clip->name : m_AniName);
}

void AniEffect::SetAnimationRate(float rate) {
    if (std::isnan(rate)) {
        engine::Log::Error("fZoom is NaN");
        rate = 1;
    }
    // Kept even if nothing can take it yet, since InitAnimation and SetAnimation apply it again.
    m_fAnimationRate = rate;
    if (auto state = FindState())
        state->speed = rate;
    else if (!animation_ && animator_)
        animator_->speed = rate;
}

void AniEffect::Replay() {
    // Replay may come before Start, when nothing has been looked up yet.
    if (!animation_) InitAnimation();
    if (auto state = FindState()) {
        state->time = 0;
        animation_->Play(state->name);
    } else if (!animation_ && animator_) {
        if (!m_AniName.empty()) animator_->Play(m_AniName, engine::Animator::kAnyLayer, 0);
        // A step of no length, so that the animator takes up its state without time moving on.
        animator_->Step(0);
    }
}

// ---- Particles ----

void ParticleEffect::SetAnimationRate(float rate) {
    BaseEffect::SetAnimationRate(rate);
    auto* system = GetNode().GetComponent<engine::ParticleSystem>();
    if (!system) return;
    // Relative to what the settings hold now. From 1 to 2 this is 2: delay and lifetime halve,
    // speed doubles. Back to 1 it is 0.5, which restores them.
    const float faster = m_fAnimationRate / scaledBy_;
    auto scale = [](engine::CurveValue& value, float by) {
        value.constantMin *= by;
        value.constantMax *= by;
        value.curveMultiplier *= by;
    };
    scale(system->main.startDelay, 1 / faster);
    scale(system->main.startLifetime, 1 / faster);
    scale(system->main.startSpeed, faster);
    scaledBy_ = m_fAnimationRate;
}

void ParticleEffect::Replay() {
    if (auto* system = GetNode().GetComponent<engine::ParticleSystem>()) system->Play();
}

// ---- What comes and goes ----

void DelayEffect::UpdateTime(float elapsed) {
    // At rate 2, a show time of 1 and a length of 5 show the node from 0.5 to 3 real seconds, both
    // ends included.
    const float time = elapsed * m_fAnimationRate;
    GetNode().SetActive(time >= v_ShowTime && time <= v_ShowTime + v_ShowTimeLen);
}

void RandTransform::Replay() {
    DestroyCopies();
    m_fDestroyTime = std::max(m_fDestroyTime, 0.0f);
    // At least one, as the next line divides by it.
    v_CreateObjNum = std::max(v_CreateObjNum, 1);
    // Starting at a full interval, the first copy comes with the first frame that adds any time;
    // at rate 0 none comes. One second for 3 copies makes an interval of a third.
    sinceLast_ = interval_ = v_CreateTime / static_cast<float>(v_CreateObjNum);
}

// The oldest goes at once, the next after m_fDestroyTime, the third after twice that. The list is
// emptied right away, so copies still waiting for their end no longer count.
void RandTransform::DestroyCopies() {
    double wait = 0;
    for (const auto& copy : copies_) {
        engine::Destroy(copy, wait);
        wait += m_fDestroyTime;
    }
    copies_.clear();
}

void RandTransform::OnDisable() {
    if (!v_bHangCurObj) DestroyCopies();  // the others are hidden with the node
}

void RandTransform::Update() {
    if (v_ObjList.empty()) return;
    sinceLast_ += engine::Time::DeltaTime() * m_fAnimationRate;
    if (sinceLast_ <= interval_) return;
    // What exceeds the interval is dropped, so a long frame still brings one copy, not several.
    sinceLast_ = 0;

    auto anywhere = [](Vector3 reach) {
        // From -1 to 1 on each axis. Widths are halved before they come here, so a width of 4
        // reaches 2 to each side; turns are not, so 30 means -30 to 30.
        auto part = [] { return engine::RandomValue() * 2 - 1; };
        return Scale(reach, {part(), part(), part()});
    };
    // Copies may have been destroyed elsewhere; they must go before the count decides whether
    // there is room.
    std::erase_if(copies_, [](const auto& copy) { return !copy; });
    const bool isFull = std::ssize(copies_) >= v_CreateObjNum;
    if (v_bRandPosAlways || !isFull)
        place_ = GetTransform().Position() + anywhere(Vector3{v_xWidth, v_yWidth, v_zWidth} / 2);
    // Without v_bRandRotAlways one turn is drawn and used for all copies, even after another
    // Replay.
    if (v_bRandRotAlways || !hasTurn_) turn_ = anywhere({v_xRotMax, v_yRotMax, v_zRotMax});
    hasTurn_ = true;
    if (v_bRandIndexAlways || !isFull) return Spawn();

    // All are there, so one of them moves instead. The turn is added to the rotation it has
    // already. The minimum keeps a random value of 1 inside the list.
    const auto index = static_cast<std::size_t>(engine::RandomValue() * static_cast<float>(copies_.size()));
    if (Node* copy = copies_[std::min(index, copies_.size() - 1)].Get()) {
        copy->GetTransform().SetPosition(place_);
        copy->GetTransform().Rotate(turn_);
    }
}

void RandTransform::Spawn() {
    const auto index = static_cast<std::size_t>(engine::RandomValue() * static_cast<float>(v_ObjList.size()));
    const Node* original = v_ObjList[std::min(index, v_ObjList.size() - 1)].Get();
    if (!original) return;
    engine::Transform& copy = original->Clone()->GetTransform();
    copy.Rotate(turn_);
    if (v_bHangCurObj) copy.SetParent(&GetTransform());
    // Set after the parent, so that the place holds whatever the new parent does to the copy.
    copy.SetPosition(place_);
    // Reached when full only with v_bRandIndexAlways. The oldest is at the front, because new ones
    // are added at the back.
    if (std::ssize(copies_) >= v_CreateObjNum) {
        engine::Destroy(copies_.front());
        copies_.erase(copies_.begin());
    }
    copies_.push_back(&copy.GetNode());
}

void RepeatEffect::Awake() {
    if (m_Effect || !m_CopyEffect) return;
    m_Effect = m_CopyEffect->Clone(&GetTransform());
    m_Effect->name = m_CopyEffect->name;
    engine::Transform& place = m_Effect->GetTransform();
    place.SetLocalPosition({});
    place.SetLocalRotation({});
    place.SetLocalScale(engine::kOne);
    // The copy then shows along with this node, not by a delay of its own.
    engine::DestroyImmediate(m_Effect->GetComponent<DelayEffect>());
    auto* animation = m_Effect->GetComponent<AniEffect>();
    auto* control = GetNode().GetComponentInParent<EffectControl>(true);
    if (animation && control) control->AddEffect(*animation);
}

// Counts from Start in plain seconds; the speed of an effect does not change it.
void OnTimeDestroy::Start() {
    engine::Destroy(&GetNode(), v_DestroyTime);
}

}  // namespace render
