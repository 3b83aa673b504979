#pragma once

#include "engine/motion/Curve.h"
#include "engine/scene/Node.h"
#include "ui/base/StreamDataBehaviour.h"
#include "ui/base/UIEnums.h"
#include "ui/event/EventDelegate.h"

namespace ui {

/// Moves a value from a start to an end while it is enabled. A kind of its own overrides OnUpdate.
///
///     TweenAlpha* fade = TweenAlpha::Begin(window, 0.3f, 0);
///     fade->SetOnFinished({this, &ShopView::Close});
///
/// A tween that plays once disables itself at its end, forwards or backwards. Main thread only.
class UITweener : public StreamDataBehaviour {
    ENGINE_TYPE(UITweener);

public:
    using Node = engine::Node;

    UITweener();

    TweenMethod method = TweenMethod::eLinear;
    TweenStyle style = TweenStyle::eOnce;
    /// Applied after `method`.
    std::shared_ptr<engine::Curve> animationCurve;
    bool ignoreTimeScale = true;
    float delay = 0;     ///< seconds, after each time that it is enabled
    float duration = 1;  ///< seconds from one end to the other
    bool steeperCurves = false;
    int tweenGroup = 0;           ///< by which those who start tweens choose among several
    bool useFixedUpdate = false;  ///< moves with the fixed steps, in game time
    EventDelegates onFinished;
    engine::Handle<Node> evtReceiver;
    std::string callWhenFinished;  ///< a message to `evtReceiver`

    /// The tween whose end is being told.
    static inline engine::Handle<UITweener> current;

    /// Makes the node's tween of that kind, or a new one, ready to play once from its start, and enables it.
    template <class T>
    static T* Begin(Node& object, float duration, float delay = 0) {
        return static_cast<T*>(Begin(object, engine::TypeOf<T>(), duration, delay));
    }
    static UITweener* Begin(Node& object, const engine::Type& type, float duration, float delay);

    /// 0 to 1.
    float tweenFactor() const { return factor_; }
    void SetTweenFactor(float factor) { factor_ = engine::Clamp01(factor); }
    /// What the factor grows by in a second; negative while it plays backwards.
    float amountPerDelta();
    int direction() { return amountPerDelta() < 0 ? -1 : 1; }

    virtual void Play(bool forward);
    void PlayForward() { Play(true); }
    void PlayReverse() { Play(false); }
    /// To the end where it starts in its present direction.
    void ResetToBeginning();
    /// Plays back what was played, or forwards from the start.
    void Toggle();
    /// Takes the present value for both ends, unless it is under way.
    void Reset();
    /// Shows the value at a part of the way.
    void Sample(float factor, bool isFinished);

    std::shared_ptr<EventDelegate> SetOnFinished(EventCallback callback);
    void SetOnFinished(std::shared_ptr<EventDelegate> entry);
    void AddOnFinished(EventCallback callback, bool oneShot = false);
    void AddOnFinished(const EventDelegate& entry);
    void RemoveOnFinished(const EventDelegate& entry);

    virtual void SetStartToCurrentValue() {}
    virtual void SetEndToCurrentValue() {}

    void Start() override { Advance(); }
    void Update() override;
    void FixedUpdate() override;
    void OnDisable() override { started_ = false; }

protected:
    /// `factor` is eased and can pass 0 and 1 a little.
    virtual void OnUpdate(float /*factor*/, bool /*isFinished*/) {}
    /// Shows the end at once where there is no time to get there.
    void FinishWithoutDuration();

private:
    void Advance();
    void Finish();

    bool started_ = false;
    double startTime_ = 0;
    float duration_ = 0;  ///< for which `amountPerDelta_` was computed
    float amountPerDelta_ = 1000;
    float factor_ = 0;
};

}  // namespace ui
