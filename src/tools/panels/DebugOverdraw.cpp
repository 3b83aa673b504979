#include "tools/panels/DebugOverdraw.h"

#include "engine/log/Log.h"
#include "engine/panels/Panels.h"
#include "engine/render/RenderSettings.h"
#include "engine/scene/Node.h"
#include "render/camera/RenderSystemManager.h"
#include "scene/maps/SceneEngine.h"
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
void DebugOverdraw::CameraState::SetShader(const char* name) const {
    if (camera) camera->SetReplacementShader(name ? engine::Shader::Find(name) : nullptr, "RenderType");
}

void DebugOverdraw::Toggle() {
    if (current_)
        Close();
    else
        current_ = engine::Create<engine::Node>("OverDrawView")->AddComponent<DebugOverdraw>();
}

void DebugOverdraw::Close() {
    if (current_) engine::DestroyImmediate(&current_->GetNode());
}

void DebugOverdraw::OnEnable() {
    panel_ = engine::Panels::Add({this, &DebugOverdraw::ShowButtons});
    Begin(OverdrawMode::eTrueWorld);
}

void DebugOverdraw::OnDisable() {
    engine::Panels::Remove(panel_);
    if (!isWaiting_) End();
}

void DebugOverdraw::Update() {
    const auto* maps = scene::SceneEngine::Instance;
    const int visit = maps ? maps->GetVisit() : 0;
    const bool isChanging = std::exchange(visit_, visit) != visit || (visit != 0 && !maps->IsCurrentMapLoaded());
    if (std::exchange(isWaiting_, isChanging) == isChanging) return;
    if (isWaiting_)
        End();
    else
        Begin(mode_);
}

void DebugOverdraw::Begin(OverdrawMode mode) {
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
    world_.ClearBlack();
    hadFog_ = std::exchange(engine::RenderSettings::Get().fog, false);
    mode_ = OverdrawMode::eNone;
    SwitchTo(mode);
}

void DebugOverdraw::End() {
    engine::RenderSettings::Get().fog = hadFog_;
    for (const CameraState& state : {world_, interface_}) {
        state.Restore();
        state.SetShader(nullptr);
    }
}

void DebugOverdraw::SwitchTo(OverdrawMode mode) {
    constexpr const char* kShaders[] = {
        nullptr, "Hidden/tessark/other/overdraw", "Hidden/tessark/other/overdraw_opaque_only",
        "Hidden/tessark/other/overdraw_transparent_only", "Hidden/tessark/other/overdraw"};
    mode_ = mode == mode_ ? OverdrawMode::eNone : mode;
    const bool isInterface = mode_ == OverdrawMode::eUI;
    const char* shader = kShaders[static_cast<int>(mode_)];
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
    if (isWaiting_) return;
    for (const auto& [caption, mode] : kButtons) {
        const bool isPressed = engine::Panels::Button(caption, place);
        place.x += kWidth + kGap;
        if (!isPressed) continue;
        if (mode == OverdrawMode::eNone) return Close();
        return SwitchTo(mode);
    }
}

}  // namespace tools
