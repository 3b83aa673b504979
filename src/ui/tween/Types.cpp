#include "ui/tween/Types.h"

#include "ui/tween/SpringPosition.h"
#include "ui/tween/TweenCallback.h"
#include "ui/tween/Tweens.h"

namespace ui {

void RegisterTweenTypes() {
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
}

}  // namespace ui
