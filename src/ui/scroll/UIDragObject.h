#pragma once

#include "ui/base/StreamDataBehaviour.h"
#include "ui/base/UIEnums.h"

/// For templates whose things people move and resize by hand. Each hears the finger that comes down on its own node,
/// which needs a collider, or is what UICamera::fallThrough names.
namespace ui {

class UIWidget;

/// Moves something with the finger. It glides on as `dragEffect` says, and springs back into its panel.
class UIDragObject : public StreamDataBehaviour {
    ENGINE_TYPE(UIDragObject);

public:
    engine::Handle<engine::Transform> target;  ///< the own node where none is set
    DragEffect dragEffect = DragEffect::eMomentumAndSpring;

    // The messages.
    void OnPress(bool isPressed);
    void OnDrag(engine::Vector2 delta);

    void LateUpdate() override;
    void OnDisable() override;

protected:
    engine::Transform& Target() const { return target ? *target : GetTransform(); }
    virtual void MoveBy(engine::Vector2 pixels);
    virtual void SpringBack();

private:
    engine::Vector2 momentum_;
    bool isPressed_ = false, isMoving_ = false;
};

/// Moves a camera, so that what it shows goes with the finger. It springs back to where it shows nothing beside its
/// content.
class UIDraggableCamera : public UIDragObject {
    ENGINE_TYPE(UIDraggableCamera);

public:
    engine::Handle<engine::Transform> content;  ///< none has no end

protected:
    void MoveBy(engine::Vector2 pixels) override;
    void SpringBack() override;
};

/// Resizes a widget by a side or corner.
class UIDragResize : public StreamDataBehaviour {
    ENGINE_TYPE(UIDragResize);

public:
    engine::Handle<UIWidget> target;  ///< the one on the own node where none is set
    Pivot pivot = Pivot::eBottomRight;

    // The messages.
    void OnPress(bool isPressed);
    void OnDrag(engine::Vector2 delta);

private:
    UIWidget* Target() const;

    engine::Vector2 way_;  ///< of the finger, in units
    int startWidth_ = 0, startHeight_ = 0;
};

}  // namespace ui
