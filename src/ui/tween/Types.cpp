/*
 * Makes the tween types known to the engine and offers springs to code that asks for NodeSprings.
 * RegisterTweenTypes does both.
 */
#include "ui/tween/Types.h"

#include "ui/base/UIQuestions.h"
#include "ui/tween/ActiveAnimation.h"
#include "ui/tween/SpringPosition.h"
#include "ui/tween/TweenCallback.h"
#include "ui/tween/Tweens.h"
#include "ui/tween/UIAnimationGroup.h"

namespace ui {
namespace {

class Springs : public NodeSprings {
public:
    // The flags are set after SpringPosition::Begin, which doesn't touch them; this is in time,
    // since the motion happens in Update. They overwrite what a template stored: `target` is a
    // local position here, and the spring runs on real time.
    void Begin(engine::Node& node, engine::Vector3 target, float strength) override {
        SpringPosition& spring = *SpringPosition::Begin(node, target, strength);
        spring.ignoreTimeScale = true;
        spring.worldSpace = false;
    }
    // Leaves the node where it is and doesn't go through Finish, so `onFinished` isn't called. A
    // node without a spring gets none.
    void Stop(engine::Node& node) override {
        if (auto* spring = node.GetComponent<SpringPosition>()) spring->SetEnabled(false);
    }
};

}  // namespace

void RegisterTweenTypes() {
    // Declared before `provided`, which refers to it, so it is also destroyed after it.
    static Springs springs;
    static const core::Provided<NodeSprings> provided(springs);
    engine::TypeOf<UITweener>();
    engine::TypeOf<TweenAlpha>();
    engine::TypeOf<TweenColor>();
    engine::TypeOf<TweenWidth>();
    engine::TypeOf<TweenHeight>();
    engine::TypeOf<TweenPosition>();
    engine::TypeOf<TweenRotation>();
    engine::TypeOf<TweenScale>();
    engine::TypeOf<TweenTransform>();
    engine::TypeOf<TweenBezier>();
    engine::TypeOf<TweenCallback>();
    engine::TypeOf<SpringPosition>();
    engine::TypeOf<ActiveAnimation>();
    engine::TypeOf<MyUIAnimationGroup>();
    engine::TypeOf<MyUIAnimation>();
    engine::TypeOf<MyUIAnimationStruct>();
    engine::TypeOf<MyUIAnimationItemStruct>();
    engine::TypeOf<MyUIAnimationItemScaleData>();
    engine::TypeOf<MyAnimationItemPartExtendData>();
    engine::TypeOf<MyUIAnimationSectionStruct>();
    engine::TypeOf<MyUIAnimationSectionItemStruct>();
}

}  // namespace ui
