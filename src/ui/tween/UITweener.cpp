/*
 * Moves a factor between 0 and 1 with the frames or the fixed steps, eases it, passes it through a
 * curve and hands the result to OnUpdate of the derived kind. Advance does the moving, and the
 * sign of amountPerDelta_ is the direction, so Play and Toggle turn a tween round without touching
 * factor_ themselves. While started_ is false, the next Advance takes a new start time and the
 * delay counts again.
 */
#include "ui/tween/UITweener.h"

#include <cmath>

#include "engine/log/Log.h"
#include "engine/objects/Kinds.h"
#include "engine/scene/Time.h"
#include "ui/event/RealTime.h"
#include "ui/event/UITools.h"

namespace ui {
namespace {

using engine::kPi;

std::shared_ptr<engine::Curve> MakeStraightCurve() {
    return std::make_shared<engine::Curve>(
        std::vector<engine::Keyframe>{{.time = 0, .value = 0, .inTangent = 0, .outTangent = 1},
                                      {.time = 1, .value = 1, .inTangent = 1, .outTangent = 0}});
}

/// All tweens that Begin makes ready share one.
const std::shared_ptr<engine::Curve>& StraightCurve() {
    static const std::shared_ptr<engine::Curve> curve = MakeStraightCurve();
    return curve;
}

// Four pieces of parabolas with the same steepness, which meet at the value 1. At 0.5 the second
// piece applies: 7.5625 times 0.045454 squared, plus 0.75, is about 0.766.
float Bounce(float x) {
    constexpr float kSteepness = 7.5625f;
    constexpr struct {
        float end, middle, height;
    } kLeaps[] = {{0.363636f, 0, 0}, {0.727272f, 0.545454f, 0.75f}, {0.90909f, 0.818181f, 0.9375f}};
    for (const auto& leap : kLeaps)
        if (x < leap.end) return kSteepness * (x - leap.middle) * (x - leap.middle) + leap.height;
    return kSteepness * (x - 0.9545454f) * (x - 0.9545454f) + 0.984375f;
}

float Ease(float x, TweenMethod method, bool steeper) {
    switch (method) {
        case TweenMethod::eLinear:
            return x;
        case TweenMethod::eEaseIn:
            x = 1 - std::sin(kPi / 2 * (1 - x));
            return steeper ? x * x : x;
        case TweenMethod::eEaseOut:
            x = std::sin(kPi / 2 * x);
            return steeper ? 1 - (1 - x) * (1 - x) : x;
        case TweenMethod::eEaseInOut: {
            x -= std::sin(2 * kPi * x) / (2 * kPi);
            if (!steeper) return x;
            // Squares the distance to the nearer end, on both halves alike. At 0.25 the sine
            // leaves x at about 0.091, so rest is about 0.18 and the result about 0.017.
            const float side = 2 * x - 1, rest = 1 - std::abs(side);
            return std::copysign(1 - rest * rest, side) / 2 + 0.5f;
        }
        case TweenMethod::eBounceIn:
            return Bounce(x);
        case TweenMethod::eBounceOut:
            // The same leaps turned round, so they come near the start and not near the end.
            return 1 - Bounce(1 - x);
    }
    return x;
}

}  // namespace

ENGINE_DEFINE(UITweener, StreamDataBehaviour, "Tessark.CommonSystem.UICommon.Tweening.UITweener") {
    type.Stored("method", &UITweener::method)
        .Stored("style", &UITweener::style)
        .Stored("animationCurve", &UITweener::animationCurve)
        .Stored("ignoreTimeScale", &UITweener::ignoreTimeScale)
        .Stored("delay", &UITweener::delay)
        .Stored("duration", &UITweener::duration)
        .Stored("steeperCurves", &UITweener::steeperCurves)
        .Stored("tweenGroup", &UITweener::tweenGroup)
        .Stored("useFixedUpdate", &UITweener::useFixedUpdate)
        .Stored("onFinished", &UITweener::onFinished)
        .Stored("evtReceiver", &UITweener::evtReceiver)
        .Stored("callWhenFinished", &UITweener::callWhenFinished)
        .Method("PlayForward", &UITweener::PlayForward)
        .Method("PlayReverse", &UITweener::PlayReverse)
        .Method("ResetToBeginning", &UITweener::ResetToBeginning)
        .Method("Toggle", &UITweener::Toggle)
        .Method("Play", &UITweener::Play)
        .Method("SetStartToCurrentValue", &UITweener::SetStartToCurrentValue)
        .Method("SetEndToCurrentValue", &UITweener::SetEndToCurrentValue);
}

UITweener::UITweener() : animationCurve(MakeStraightCurve()) {}

UITweener* UITweener::Begin(Node& object, const engine::Type& type, float duration, float delay) {
    UITweener* tween = nullptr;
    // Takes the first tween of group 0 and leaves tweens of other groups alone, so that these can
    // run beside it.
    for (engine::Component* component : object.GetComponents(type)) {
        auto* candidate = static_cast<UITweener*>(component);
        if (!tween && candidate->tweenGroup == 0) tween = candidate;
    }
    if (!tween) tween = static_cast<UITweener*>(object.AddComponent(type));
    if (!tween) {
        engine::Log::Error("Unable to add  to " + UITools::GetHierarchyPath(&object));
        return nullptr;
    }
    tween->started_ = false;
    tween->factor_ = 0;
    // Setting duration_ too keeps amountPerDelta() from computing the speed again. The method,
    // steeperCurves, ignoreTimeScale and useFixedUpdate of a reused tween stay as they were.
    tween->duration = tween->duration_ = duration;
    tween->delay = delay;
    tween->style = TweenStyle::eOnce;
    tween->amountPerDelta_ = duration > 0 ? 1 / duration : 1000;
    tween->animationCurve = StraightCurve();
    tween->evtReceiver = nullptr;
    tween->callWhenFinished.clear();
    tween->onFinished.clear();
    tween->SetEnabled(true);
    return tween;
}

// ---- Playing ----

float UITweener::amountPerDelta() {
    if (duration == 0) return 1000;
    if (duration != duration_) {
        duration_ = duration;
        // Keeps the direction: when a tween that plays backwards gets a duration of 0.5 after 1,
        // its speed goes from -1 to -2.
        amountPerDelta_ = std::copysign(1 / duration, amountPerDelta_);
    }
    return amountPerDelta_;
}

void UITweener::Play(bool forward) {
    const float speed = std::abs(amountPerDelta());
    amountPerDelta_ = forward ? speed : -speed;
    // A tween that is under way keeps its start time, so turning it round doesn't wait for the
    // delay again. The way back begins where factor_ stands.
    if (!IsEnabled()) {
        SetEnabled(true);
        started_ = false;
    }
    Advance();
}

void UITweener::ResetToBeginning() {
    started_ = false;
    factor_ = amountPerDelta() < 0 ? 1 : 0;
    Sample(factor_, false);
}

void UITweener::Toggle() {
    // At 0 there is nothing to play back, so the direction becomes forwards whatever it was.
    amountPerDelta_ = factor_ > 0 ? -amountPerDelta() : std::abs(amountPerDelta());
    SetEnabled(true);
}

void UITweener::Reset() {
    if (started_) return;
    SetStartToCurrentValue();
    SetEndToCurrentValue();
}

void UITweener::Update() {
    if (!useFixedUpdate) Advance();
}

void UITweener::FixedUpdate() {
    if (useFixedUpdate) Advance();
}

void UITweener::Advance() {
    // The fixed steps run in game time, so useFixedUpdate overrides ignoreTimeScale.
    const bool isReal = ignoreTimeScale && !useFixedUpdate;
    const double now = isReal ? RealTime::time() : engine::Time::Now();
    float delta = isReal           ? RealTime::deltaTime()
                  : useFixedUpdate ? engine::Time::FixedDeltaTime()
                                   : engine::Time::DeltaTime();
    if (!started_) {
        started_ = true;
        startTime_ = now + delay;
        // The last frame's time lies before the start and must not move the factor.
        delta = 0;
    }
    if (now < startTime_) return;

    factor_ += duration == 0 ? 1 : delta * amountPerDelta();
    const bool isInside = factor_ >= 0 && factor_ <= 1;
    if (style == TweenStyle::eOnce) {
        // Exactly 1 is still inside, so a tween with a duration ends on the first step that goes
        // beyond: 0.95 + 0.1 gives 1.05, which Finish clamps to 1.
        if (duration == 0 || !isInside) return Finish();
    } else if (!isInside) {
        // What goes beyond an end goes on from the other one, or comes back.
        const float beyond = factor_ < 0 && style == TweenStyle::ePingPong ? -factor_ : factor_;
        // Looping, 1.2 becomes 0.2 and -0.3 becomes 0.7, since floor rounds down to -1. With
        // ping-pong, 1.2 becomes 0.8 and -0.3 becomes 0.3, and the direction turns.
        const float part = beyond - std::floor(beyond);
        if (style == TweenStyle::ePingPong) {
            factor_ = factor_ > 1 ? 1 - part : part;
            amountPerDelta_ = -amountPerDelta_;
        } else {
            factor_ = part;
        }
    }
    Sample(factor_, false);
}

void UITweener::Finish() {
    factor_ = engine::Clamp01(factor_);
    Sample(factor_, true);
    // Comes before the callbacks, so that one of them can start this tween again and it stays
    // enabled.
    SetEnabled(false);
    // A callback that makes this tween finish again, such as by Play with a duration of 0, sets
    // off no second round of callbacks; otherwise the two could call each other without end.
    if (current == this) return;
    const engine::Handle<UITweener> before = current;
    current = this;
    EventDelegate::ExecuteAll(onFinished);
    if (evtReceiver && !callWhenFinished.empty()) evtReceiver->SendMessage(callWhenFinished, this);
    current = before;
}

void UITweener::FinishWithoutDuration() {
    // Unlike Finish, this leaves factor_ alone and tells no callbacks.
    if (duration > 0) return;
    Sample(1, true);
    SetEnabled(false);
}

void UITweener::Sample(float factor, bool isFinished) {
    // Only the input is clamped; the curve can still lead beyond 0 and 1. Without a curve the
    // eased part goes on as it is.
    float part = Ease(engine::Clamp01(factor), method, steeperCurves);
    if (animationCurve) part = animationCurve->Evaluate(part);
    OnUpdate(part, isFinished);
}

// ---- Callbacks ----

std::shared_ptr<EventDelegate> UITweener::SetOnFinished(EventCallback callback) {
    return EventDelegate::Set(onFinished, std::move(callback));
}
void UITweener::SetOnFinished(std::shared_ptr<EventDelegate> entry) {
    EventDelegate::Set(onFinished, std::move(entry));
}
void UITweener::AddOnFinished(EventCallback callback, bool oneShot) {
    EventDelegate::AddCallback(onFinished, std::move(callback), 0, oneShot);
}
void UITweener::AddOnFinished(const EventDelegate& entry) {
    EventDelegate::AddDelegate(onFinished, entry);
}
void UITweener::RemoveOnFinished(const EventDelegate& entry) {
    EventDelegate::Remove(onFinished, entry);
}

}  // namespace ui
