/*
 * Turns the tuning fields into a camera view once per Update and hands it to the render system.
 * The offset is held twice: CameraBias is what the user edits, bias_ is the same offset in the
 * world. FollowFigure rewrites the first from the second when the axes or the figure change, and
 * Update then derives the second from the first, so the order of these steps matters.
 */
#include "tools/scene/TessarkCameraHelper.h"

#include "core/config/GameConfig.h"
#include "core/config/ScreenConfig.h"
#include "engine/log/Log.h"
#include "object/registry/DisplayObjectService.h"
#include "render/camera/RenderSystemManager.h"

namespace tools {

using engine::Vector3;

ENGINE_DEFINE(TessarkCameraHelper, engine::Component, "TessarkCameraHelper") {
    type.Stored("Copy", &TessarkCameraHelper::Copy)
        .Stored("Paste", &TessarkCameraHelper::Paste)
        .Stored("Use", &TessarkCameraHelper::Use)
        .Stored("Speed", &TessarkCameraHelper::Speed)
        .Stored("Angle", &TessarkCameraHelper::Angle)
        .Stored("CameraBias", &TessarkCameraHelper::CameraBias)
        .Stored("CameraDistance", &TessarkCameraHelper::CameraDistance)
        .Stored("worldBias", &TessarkCameraHelper::worldBias)
        .Stored("Save", &TessarkCameraHelper::Save);
}

void TessarkCameraHelper::Update() {
    auto* cameras = render::RenderSystemManager::Instance;
    if (const engine::Camera* camera = cameras ? cameras->GetMainCamera() : nullptr) {
        axes_.right = camera->GetTransform().Rotation() * engine::kRight;
        axes_.forward = Cross(axes_.right, axes_.up);
    }
    if (std::exchange(Copy, false)) {
        // view_ is still the one from the previous Update here. The clipboard is static, so
        // another helper can paste it.
        s_clipboard = view_;
        engine::Log::Info("Copy camera settings done.");
    }
    if (std::exchange(Paste, false)) {
        view_ = s_clipboard;
        bias_ = view_.position;
        CameraDistance = view_.distance;
        Angle = view_.angle;
        Speed = view_.speed;
        // Makes FollowFigure recompute CameraBias from the pasted offset; otherwise the old
        // CameraBias would overwrite bias_ below.
        isPasted_ = true;
        engine::Log::Info("Paste camera settings done.");
    }
    FollowFigure();
    if (CameraDistance < 0 && core::ScreenConfig::DefaultCameraDepth > 0)
        CameraDistance = core::ScreenConfig::DefaultCameraDepth;
    bias_ =
        worldBias ? CameraBias : axes_.right * CameraBias.x + axes_.up * CameraBias.y + axes_.forward * CameraBias.z;
    view_ = {.position = bias_, .distance = CameraDistance, .angle = Angle, .speed = Speed};
    if (std::exchange(Save, false)) SaveView();
    if (!cameras) return;
    // The view is sent on each Update while Use is on, but the reset is sent once, since
    // isApplied_ then goes off.
    if (Use)
        cameras->BlendToView(view_);
    else if (isApplied_)
        cameras->ResetView();
    isApplied_ = Use;
}

void TessarkCameraHelper::FollowFigure() {
    const auto* objects = object::DisplayObjectService::Instance;
    const auto figure = objects ? objects->GetDisplayObject(objects->GetVIPObject()) : nullptr;
    const int displayId = figure ? figure->GetDisplayId() : displayId_;
    // The exchange stands first so that the paste mark is cleared whatever the other tests give.
    if (!std::exchange(isPasted_, false) && displayId == displayId_ && axes_ == readAxes_) return;
    // With right (0, 0, 1), up (0, 1, 0) and forward (-1, 0, 0), a world offset (3, 0, 0) becomes
    // (0, 0, -3); Update multiplies it back to (3, 0, 0).
    CameraBias = worldBias ? bias_ : Vector3{Dot(axes_.right, bias_), Dot(axes_.up, bias_), Dot(axes_.forward, bias_)};
    displayId_ = displayId;
    readAxes_ = axes_;
}

void TessarkCameraHelper::SaveView() const {
    engine::Log::Info("camera of display id " + std::to_string(displayId_) + ": " + view_.ToString());
}

}  // namespace tools
