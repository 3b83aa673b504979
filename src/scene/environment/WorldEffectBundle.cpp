/*
 * Shows one particle effect as four copies and leads over from the one before, which is kept in
 * last_. SetRecord decides whether the effect stays, comes back out of last_ or has to be loaded;
 * SetProgress changes the emission rates and drops last_ at the end. Update makes the copies once
 * the resource is there and puts them at their places when these change.
 */
#include "scene/environment/WorldEffectBundle.h"

#include <utility>

#include "core/config/GameConfig.h"
#include "core/math/MathEx.h"
#include "engine/log/Log.h"
#include "render/scenery/PlayerEffectControl.h"

namespace scene {

using engine::Vector2;
using engine::Vector3;

// ---- Four copies ----

void WorldEffectBundle::Copies::Load(int id) {
    effect = id;
    // Only the first copy is asked for here. Make gets the others when it has arrived.
    nodes[0].Load(id);
}

void WorldEffectBundle::Copies::Make(Vector3 rotation) {
    if (areMade || effect == kNone || nodes[0].IsOnItsWay()) return;
    for (std::size_t i = 0; i < nodes.size(); ++i) {
        if (i > 0) nodes[i].Load(effect);
        engine::Node* node = nodes[i].Get().Get();
        if (!node) {
            // The reset below sets the effect to kNone, so Make doesn't try again in the next
            // frame.
            engine::Log::Error("天气系统加载资源(" + std::to_string(effect) + ")失败");
            *this = {};
            return;
        }
        node->GetTransform().SetLocalEulerAngles(rotation);
        particles[i] = node->GetComponentInChildren<engine::ParticleSystem>(true);
    }
    areMade = true;
    // The transition may have begun during loading. SetRate only kept the number then, and the
    // particles get it now.
    SetRate(rate);
}

void WorldEffectBundle::Copies::SetActive(bool isActive) {
    if (!areMade) return;
    for (const auto& node : nodes)
        if (node.Get()) node.Get()->SetActive(isActive);
}

void WorldEffectBundle::Copies::SetRate(float particlesPerSecond) {
    rate = particlesPerSecond;
    if (!particles[0]) return;
    for (const engine::Handle<engine::ParticleSystem>& each : particles)
        render::ParticleSystemProxy::SetROTConst(each.Get(), rate);
}

// ---- Changes ----

void WorldEffectBundle::SetRecord(const WorldWeatherRecord& record) {
    if (record.effectId == kNone) return Stop();
    const bool isSame = record.effectId == shown_.effect, isUnchanged = isSame && record.emissionRate == targetRate_;
    if (isSame) {
        last_ = {};
    } else if (record.effectId == last_.effect) {
        std::swap(shown_, last_);
        shown_.SetActive(true);
    } else {
        last_ = std::exchange(shown_, {});
        // Keeps SetProgress from lowering its rate, so it rains on in full until the new effect
        // has all its particles.
        last_.effect = kNone;
        shown_.Load(record.effectId);
    }
    // Copies that come or come back have old places or none, so the next Update has to place them
    // even if the focus stands still.
    arePlaced_ &= isSame;
    startRate_ = shown_.rate;
    targetRate_ = record.emissionRate;
    if (isUnchanged) return;
    rotation_ = record.rotation;
    scatters_ = record.scatter;
    // Squares are 10 wide and copies start from their middles: a margin of 1 lets them stand up to
    // 4 aside.
    range_ = 5 - record.margin;
    height_ = record.height;
    for (Vector2& aside : aside_)
        if (scatters_) Scatter(aside);
}

void WorldEffectBundle::Scatter(Vector2& aside) const {
    aside.x = core::MathEx::RandomRange(-range_, range_);
    aside.y = core::MathEx::RandomRange(-range_, range_);
}

void WorldEffectBundle::Stop() {
    // A pass stops unused bundles again and again. Returning here keeps the effect in last_ that
    // could still come back.
    if (shown_.effect == kNone) return;
    last_ = std::exchange(shown_, {});
    last_.SetActive(false);
    stoppedRate_ = last_.rate;
}

void WorldEffectBundle::SetProgress(float part) {
    shown_.SetRate(engine::Lerp(startRate_, targetRate_, part));
    if (last_.effect != kNone) last_.SetRate(stoppedRate_ * (1 - part));
    if (part == 1) last_ = {};
}

void WorldEffectBundle::Update(const WeatherSlots& slots, bool hasMoved) {
    shown_.Make(rotation_);
    if (!shown_.areMade || (arePlaced_ && !hasMoved)) return;
    arePlaced_ = true;
    const bool isFlat = core::GameConfig::Is2DGame();
    for (std::size_t i = 0; i < aside_.size(); ++i) {
        // Only a place that has gone elsewhere gets a new random offset, so the copies at the
        // others don't jump.
        if (scatters_ && slots.areNew[i]) Scatter(aside_[i]);
        Vector3 place = slots.positions[i] + Vector3{aside_[i].x, height_, 0};
        (isFlat ? place.y : place.z) += aside_[i].y;
        if (engine::Node* node = shown_.nodes[i].Get().Get()) node->GetTransform().SetLocalPosition(place);
    }
}

}  // namespace scene
