#pragma once

#include "engine/scene/Node.h"
#include "ui/base/StreamDataBehaviour.h"

namespace render {
class BoxCollider2DQuick;
}

/// What keeps its size or its place whatever the screen's shape. Sizes are those of the interface, of which the part of
/// the screen without notches shows as much as the UIRoot decides.
namespace ui {

class UIRoot;
class UISprite;
class UIWidget;

/// Catches the touches of the whole screen, behind a dialog.
class AutoBoxCollider : public StreamDataBehaviour {
    ENGINE_TYPE(AutoBoxCollider);

public:
    bool isThrough = false;  ///< touches go on to what lies behind
    bool isAwakeAdjust = false, isUpdateAdjust = false;
    engine::Handle<UISprite> background;

    bool IsThrough() const { return isThrough; }
    void SetIsThrough(bool through);
    /// `background` dims what lies behind.
    void SetMaskVisible(bool show);
    /// Fits it to the screen, where either changed.
    void Refresh();

    void Awake() override;
    void Start() override { Refresh(); }
    void Update() override;

private:
    render::BoxCollider2DQuick& Collider();

    engine::Vector3 fittedPosition_ = engine::kOne;
    engine::Vector2 fittedSize_;
};

/// Stretches a background over the whole screen.
class AutoFullScreenBG : public StreamDataBehaviour {
    ENGINE_TYPE(AutoFullScreenBG);

public:
    bool isAwakeAdjust = false, isUpdateAdjust = false;
    bool isForceFullScreen = true;  ///< off, only the direction in which the screen is longer is stretched
    bool isNeedExtendBg = true;
    engine::Vector2 extendSize{5, 5};  ///< is added

    void Refresh();

    void Awake() override;
    void Start() override { Refresh(); }
    void Update() override;

private:
    engine::Handle<UIWidget> widget_;
    int originalW_ = 0, originalH_ = 0;
};

/// Keeps its node where something in the world is, or where it was.
class AutoUpdatePosition : public StreamDataBehaviour {
    ENGINE_TYPE(AutoUpdatePosition);

public:
    bool isWorld = false;     ///< follows `target`, right below the UIRoot alone
    bool isFixedPos = false;  ///< stays, whatever its parent does
    engine::Handle<engine::Transform> target;

    void SetIsWorld(bool world) { isWorld = world; }
    void SetIsFixedPos(bool fixed);
    void SetTarget(engine::Transform* transform) { target = transform; }

    void Awake() override;
    void Update() override;

private:
    engine::Handle<engine::Transform> uiRoot_;
    engine::Vector3 lastPos_;
};

/// Keeps its node's size while its parents grow and shrink.
class AutoUpdateScale : public StreamDataBehaviour {
    ENGINE_TYPE(AutoUpdateScale);

public:
    bool isWorld = true;  ///< off, the local scale is kept
    engine::Vector3 fixScale;

    void Awake() override;
    void LateUpdate() override;

private:
    engine::Handle<engine::Transform> uiRoot_;
    engine::Vector3 rootScale_ = engine::kOne;
};

/// Puts one node where another one is, in each frame.
class UIBindPosition : public engine::Component {
    ENGINE_TYPE(UIBindPosition);

public:
    engine::Handle<engine::Node> bindGO, target;

    void Update() override;
};

}  // namespace ui
