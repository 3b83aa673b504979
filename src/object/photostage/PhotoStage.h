#pragma once

#include <memory>
#include <string>
#include <vector>

#include "object/display/DisplayObject.h"
#include "object/registry/EmptyDisplayObject.h"
#include "render/camera/CameraPipeline.h"
#include "render/graph/MeshWrapper.h"

namespace object {

/// The camera of a photo world. It draws before those of the interface, and is nobody's main camera.
class PhotoStagePipeline : public render::CameraPipeline {
public:
    using CameraPipeline::CameraPipeline;
    float GetDepth() const override { return static_cast<float>(World()) - 8; }

protected:
    bool CreateCamera() override;
};

/// A place apart from the scene where the interface shows figures: a camera, positions to stand at, and pictures
/// behind them. What stands on it, and the texture that it draws into, are there only while it is active.
///
/// PhotoStageManager leads its life. Figures belong to the registry; the stage moves and turns them. Positions and
/// backgrounds count from 0, and unknown ones do nothing. Main thread only.
class PhotoStage : public core::TrackedObject {
public:
    int Id = 0;
    int Row = 0;  ///< of the table, by which everybody else knows it
    std::string Name;
    int TargetHeight = 512, TargetWidth = 512;  ///< pixels
    bool UseOrtho = true;

    // How the table writes the rest.
    /// "name\name".
    void ReadBackgroundName(const std::string& text);
    /// "texture;x;y;width;height\texture": the resource's id, and the part of the picture that it fills, from -1 to 1.
    void ReadBackgroundId(const std::string& text);
    /// "x_y_z_ax_ay_az_order|x_y_z_qx_qy_qz_qw_order".
    void ReadPhotoPositions(const std::string& text);
    /// "x_y_z_ax_ay_az_pixels_view": place, angles, pixels for each unit and field of view.
    void ReadCameraParam(const std::string& text);

    bool IsActive() const { return isActive_; }
    /// Its own while it is active, else eMaxWorld.
    core::WorldType StageWorldType = core::WorldType::eMaxWorld;
    /// Opens its camera and what that draws into. Then it can be shown.
    void Build();
    void Show();
    void Hide();
    /// In place of another one, which it ends: in the same world, and the same texture.
    void TakeOver(PhotoStage& other);

    // ---- What stands on it ----

    void SetDisplayObject(const std::shared_ptr<DisplayObject>& object, int position);
    void SetEmptyDisplayObject(const std::shared_ptr<EmptyDisplayObject>& object, int position);
    /// Turned as at first.
    void ResetDisplay(int position);
    /// Radians more about its own vertical axis.
    void AddDirection(int position, float angle);
    /// Degrees. With angles of 0 it faces the camera; the raw ones are those of the scene.
    void SetRotate(int position, engine::Vector3 angles) {
        SetRotateRaw(position, angles + engine::Vector3{0, 180, 0});
    }
    void SetRotateRaw(int position, engine::Vector3 angles);
    /// 0 for an unknown position.
    float GetDisplayHeight(int position) const;

    /// -1 is none.
    void UseBackground(int index);

    // ---- Its camera ----

    engine::Vector3 CameraPosition() const { return cameraPosition_; }
    engine::Vector3 CameraRotation() const { return cameraRotation_; }
    void SetCameraPosition(engine::Vector3 position) { cameraPosition_ = position, ApplyCamera(); }
    void SetCameraRotation(engine::Vector3 degrees) { cameraRotation_ = degrees, ApplyCamera(); }
    /// Null where it draws to the screen.
    virtual engine::RenderTexture* Target() const { return nullptr; }
    /// Where on the screen its middle is, from -1 to 1. Not for one with a texture, like the next.
    virtual void SetStagePosition(float /*x*/, float /*y*/) {}
    /// Lower ones lie in front.
    virtual void SetLayer(int /*layer*/) {}
    /// The window has another size.
    virtual void OnReSize() {}

protected:
    struct Position {
        engine::Vector3 place;
        engine::Quaternion defaultTurn, turn;
        float direction = 0;  ///< radians
        std::weak_ptr<DisplayObject> object{};
        std::weak_ptr<EmptyDisplayObject> empty{};
    };
    struct Background {
        int textureId = 0;
        engine::Vector2 offset{-1, -1}, scale{2, 2};
        resource::ResourceRef texture{};
    };

    virtual void OpenTarget() {}
    virtual void CloseTarget() {}
    virtual void TakeTarget(PhotoStage& /*other*/) {}
    virtual float OrthographicSize() const = 0;
    virtual void ApplyProjection() {}
    virtual void ApplyBackgroundPlace(engine::Material& material, const Background& background) const = 0;
    virtual void ApplyOrder() {}

    void ApplyCamera();
    engine::Camera* GetCamera() const { return pipeline_ ? pipeline_->GetCamera() : nullptr; }
    const Background* CurrentBackground() const;

    float unitsPerPixel_ = 1 / 256.0f;
    std::vector<Position> positions_;
    std::shared_ptr<PhotoStagePipeline> pipeline_;
    engine::Handle<engine::Node> backgroundNode_;
    engine::Handle<engine::Material> backgroundMaterial_;

private:
    Position* FindPosition(int position);
    void Turn(Position& position) const;
    void OnBackgroundLoaded();
    void SetBackground(engine::Handle<engine::Texture> texture);
    bool MakeBackground();
    void DropBackground();
    std::string BackgroundName(int index) const;

    bool isActive_ = false;
    std::vector<Background> backgrounds_;
    std::vector<std::string> backgroundNames_;
    int background_ = 0;
    std::shared_ptr<render::ScreenQuad> backgroundQuad_;
    engine::Vector3 cameraPosition_, cameraRotation_;
    float fieldOfView_ = 60;
};

/// Draws into a texture of its own size, which the interface shows.
class RenderTargetStage : public PhotoStage {
public:
    engine::RenderTexture* Target() const override { return target_.Get(); }

protected:
    void OpenTarget() override;
    void CloseTarget() override;
    void TakeTarget(PhotoStage& other) override;
    float OrthographicSize() const override { return unitsPerPixel_ * static_cast<float>(TargetHeight); }
    void ApplyBackgroundPlace(engine::Material& material, const Background& background) const override;

private:
    engine::Handle<engine::RenderTexture> target_;
    std::string targetName_;  ///< in the registry of textures
};

/// Draws behind the interface, straight to the screen.
class BackRenderStage : public PhotoStage {
public:
    void SetStagePosition(float x, float y) override;
    void SetLayer(int layer) override;
    void OnReSize() override { SetStagePosition(place_.x, place_.y); }

protected:
    float OrthographicSize() const override;
    void ApplyProjection() override;
    void ApplyBackgroundPlace(engine::Material& material, const Background& background) const override;
    void ApplyOrder() override;

private:
    engine::Vector2 place_;
    int layerBase_ = 0;
};

}  // namespace object
