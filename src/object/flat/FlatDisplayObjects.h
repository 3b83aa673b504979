#pragma once

#include "object/display/DisplayObject.h"
#include "object/flat/Object2DAnimPlayer.h"

namespace object {

/// A figure of flat games. What hangs on it becomes a layer of it, which follows its animation and direction.
class FlatDisplayObject : public DisplayObject {
public:
    using DisplayObject::DisplayObject;

protected:
    void CreateFeatures() override;
    void OnItemAttached(AttachItem& item) override;
    void OnItemDetached(AttachItem& item) override;
    void OnChildObjectAttached(DisplayObject& child) override;
    void OnChildObjectDetached(DisplayObject& child) override;

private:
    void Link(MoveObjectWrapper* layer, Part part, int order = 0);
    static void Unlink(MoveObjectWrapper* layer);
};

/// One of pictures, in the game of sprites.
class SpriteObject2D : public FlatDisplayObject {
    ENGINE_TYPE(SpriteObject2D);

public:
    using FlatDisplayObject::FlatDisplayObject;
    /// Also of all that hangs on it.
    void SetCastOutline(int mode, engine::Color color1, engine::Color color2, float width) override;
};

/// One of the other flat game. It has a size of its own, shows how far it sees, and can lean.
class AnimatedObject2D : public FlatDisplayObject {
    ENGINE_TYPE(AnimatedObject2D);

public:
    using FlatDisplayObject::FlatDisplayObject;

    /// How large it is drawn. It changes at once, or in some seconds.
    void SetDisplaySize(engine::Vector3 size) override;
    void ResizeTo(engine::Vector3 size, float time) override;
    /// Of its model.
    engine::Vector3 GetBaseSize() const override;
    bool IsInCameraView() const override;

    /// See ViewMaskFeature and WarpFeature.
    void SetViewRange(float range, float edge);
    void SetViewMaskActive(bool on);
    void SetWarpEnabled(bool on);
    void SetWarp(float x, float y, float strength, float duration);
    /// Below another mount point, or the figure itself for -1. False where it has one already.
    bool AddMountPoint(Part part, const AttachTransform& place, int parentPart);

    bool FrameUpdate(float time, float deltaTime) override;
    void CopyDisplayStateTo(DisplayObject& target) override;

protected:
    void CreateFeatures() override;

private:
    struct Resize {
        engine::Vector3 from, to;
        float elapsed = 0, duration = 0;
        bool isRunning = false;
    };
    Resize resize_;
    float viewRange_ = 1, viewEdge_ = 0.5f;
};

}  // namespace object
