#pragma once

#include "ui/tween/UITweener.h"

namespace ui {

/// Moves nothing itself: tells how far it is, so that others can move whatever they like.
class TweenCallback : public UITweener {
    ENGINE_TYPE(TweenCallback);

public:
    /// The node's, made when it is missing.
    static TweenCallback& Get(Node& object) { return *object.GetOrAddComponent<TweenCallback>(); }

    engine::Delegate<void(TweenCallback& tween, float factor, bool isFinished)> onUpdate;

    /// The scripts' callback: it gets `intValue` and the factor once a frame.
    struct UpdateProgressVo {
        int callbackId = 0;  ///< 0 for none
        int intValue = 0;
        float floatValue = 0;
    };
    UpdateProgressVo luaOnUpdate;

    // For the listener.
    float from = 0, to = 0;
    engine::Vector3 fromVec, toVec;
    int fromInt = 0, toInt = 0;
    engine::Color fromColor, toColor;
    double fromDouble = 0, toDouble = 0;
    engine::Value paramData;

protected:
    void OnUpdate(float factor, bool isFinished) override;
};

}  // namespace ui
