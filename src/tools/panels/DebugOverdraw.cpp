/*
 * Puts a counting shader on the world's or the interface's camera and takes it off again. Awake
 * notes both cameras, OnEnable hooks up the buttons and two frame steps, and SwitchTo then decides
 * which camera gets a shader. The world's background and fog change anew each frame, between
 * Darken and GiveBack, while the interface's background stays changed until SwitchTo or OnDisable
 * restores it.
 */
#include "tools/panels/DebugOverdraw.h"

#include "engine/log/Log.h"
#include "engine/panels/Panels.h"
#include "engine/render/RenderSettings.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "render/camera/RenderSystemManager.h"
#include "ui/input/UICamera.h"

namespace tools {

ENGINE_DEFINE(DebugOverdraw, engine::Component, "DebugOverdraw") {}

void DebugOverdraw::CameraState::Save(engine::Camera* from) {
    camera = from;
    clearFlags = from->clearFlags;
    background = from->background;
}
void DebugOverdraw::CameraState::ClearBlack() const {
    if (!camera) return;
    camera->clearFlags = engine::ClearFlags::SolidColor;
    camera->background = engine::kBlack;
}
void DebugOverdraw::CameraState::Restore() const {
    if (!camera) return;
    camera->clearFlags = clearFlags;
    camera->background = background;
}
void DebugOverdraw::CameraState::SetShader(engine::Shader* shader) const {
    if (camera) camera->SetReplacementShader(shader, "RenderType");
}

// Nothing here or in Close empties current_: the next call relies on the handle testing false once
// its object is destroyed.
void DebugOverdraw::Toggle() {
    if (current_)
        Close();
    else
        current_ = engine::Create<engine::Node>("OverDrawView")->AddComponent<DebugOverdraw>();
}

void DebugOverdraw::Close() {
    if (current_) engine::DestroyImmediate(&current_->GetNode());
}

// A camera that isn't found leaves its state empty. The state's methods then do nothing, so the
// other camera can still be used.
void DebugOverdraw::Awake() {
    const auto* cameras = render::RenderSystemManager::Instance;
    if (engine::Camera* world = cameras ? cameras->GetMainCamera() : nullptr)
        world_.Save(world);
    else
        engine::Log::Error("no trueworld camera!!!");
    ui::UICamera* first = ui::UICamera::first();
    if (engine::Camera* camera = first ? first->cachedCamera() : nullptr)
        interface_.Save(camera);
    else
        engine::Log::Error("no ui camera!!!");
}

void DebugOverdraw::OnEnable() {
    using engine::Frame::AddStep, engine::Phase;
    panel_ = engine::Panels::Add({this, &DebugOverdraw::ShowButtons});
    // The orders -1 and 1 put Darken before the drawing of the cameras and GiveBack after it.
    steps_ = {AddStep(Phase::Cameras, {this, &DebugOverdraw::Darken}, -1),
              AddStep(Phase::Cameras, {this, &DebugOverdraw::GiveBack}, 1)};
    SwitchTo(OverdrawMode::eTrueWorld);
}

void DebugOverdraw::OnDisable() {
    engine::Panels::Remove(panel_);
    for (int step : steps_) engine::Frame::RemoveStep(step);
    interface_.Restore();
    // The world needs no Restore, since GiveBack did that in the frame. Setting mode_ back matters
    // as well: otherwise SwitchTo in the next OnEnable would find eTrueWorld already on and turn
    // it off.
    for (const CameraState& state : {world_, interface_}) state.SetShader(nullptr);
    mode_ = OverdrawMode::eNone;
}

void DebugOverdraw::Darken() {
    // Saved anew each frame, so that GiveBack returns what the camera has now and not what it had
    // in Awake.
    if (engine::Camera* world = world_.camera.Get()) world_.Save(world);
    world_.ClearBlack();
    hadFog_ = std::exchange(engine::RenderSettings::Get().fog, false);
}

void DebugOverdraw::GiveBack() {
    world_.Restore();
    engine::RenderSettings::Get().fog = hadFog_;
}

engine::Shader* DebugOverdraw::OverDrawShader() {
    return engine::Shader::Find("Hidden/tessark/other/overdraw");
}
engine::Shader* DebugOverdraw::OverDrawShaderOpaqueOnly() {
    return engine::Shader::Find("Hidden/tessark/other/overdraw_opaque_only");
}
engine::Shader* DebugOverdraw::OverDrawShaderTransparentOnly() {
    return engine::Shader::Find("Hidden/tessark/other/overdraw_transparent_only");
}

void DebugOverdraw::SwitchTo(OverdrawMode mode) {
    if (mode == OverdrawMode::eNone) return engine::Log::Error("ShouldNotHappen!");
    // The order follows OverdrawMode, whose value is the index: eUI is 4 and shares the shader of
    // eTrueWorld.
    constexpr engine::Shader* (*kShaders[])() = {nullptr, &OverDrawShader, &OverDrawShaderOpaqueOnly,
                                                 &OverDrawShaderTransparentOnly, &OverDrawShader};
    // With eUI on, a second eUI gives eNone: the shader is null for both cameras, and the
    // interface gets its background back.
    mode_ = mode == mode_ ? OverdrawMode::eNone : mode;
    const bool isInterface = mode_ == OverdrawMode::eUI;
    engine::Shader* shader = mode_ == OverdrawMode::eNone ? nullptr : kShaders[static_cast<int>(mode_)]();
    world_.SetShader(isInterface ? nullptr : shader);
    interface_.SetShader(isInterface ? shader : nullptr);
    if (isInterface)
        interface_.ClearBlack();
    else
        interface_.Restore();
}

void DebugOverdraw::ShowButtons() {
    constexpr struct {
        const char* caption;
        OverdrawMode mode;
    } kButtons[] = {{"OverDraw", OverdrawMode::eTrueWorld},
                    {"OpaqueOnly", OverdrawMode::eTrueWorld_Opaque},
                    {"TranOnly", OverdrawMode::eTrueWorld_Transparent},
                    {"OverDrawUI", OverdrawMode::eUI},
                    {"关闭", OverdrawMode::eNone}};
    constexpr float kWidth = 98, kGap = 2;
    engine::Rect place{250, 0, kWidth, 25};
    for (const auto& [caption, mode] : kButtons) {
        const bool isPressed = engine::Panels::Button(caption, place);
        place.x += kWidth + kGap;
        if (!isPressed) continue;
        // Close destroys this very component, so the loop must end here without touching a member.
        if (mode == OverdrawMode::eNone) return Close();
        return SwitchTo(mode);
    }
}

}  // namespace tools
