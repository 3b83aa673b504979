#pragma once

#include <array>
#include <map>

#include "engine/render/Camera.h"

namespace tools {

enum class OverdrawMode { eNone, eTrueWorld, eTrueWorld_Opaque, eTrueWorld_Transparent, eUI };
/// Whose drawing it counts.
enum class OverdrawCamera { eTrueWorldCamera, eUICamera };

/// Shows how often each pixel is drawn: by the world's camera, in all or only by what is opaque or clear, or by the
/// interface's. Buttons at the top change over. It leaves cameras and fog as it found them. The world's change only
/// while it is drawn, so maps may come and go meanwhile.
class DebugOverdraw : public engine::Component {
    ENGINE_TYPE(DebugOverdraw);

public:
    /// Opens or closes it.
    static void Toggle();
    static void Close();
    static DebugOverdraw* Current() { return current_.Get(); }

    OverdrawMode Mode() const { return mode_; }
    /// The mode that is on already goes off.
    void SwitchTo(OverdrawMode mode);

    static engine::Shader* OverDrawShader();
    static engine::Shader* OverDrawShaderOpaqueOnly();
    static engine::Shader* OverDrawShaderTransparentOnly();

    void Awake() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    struct CameraState {
        engine::Handle<engine::Camera> camera;
        engine::ClearFlags clearFlags = engine::ClearFlags::Skybox;
        engine::Color background;

        void Save(engine::Camera* from);
        void ClearBlack() const;
        void Restore() const;
        void SetShader(engine::Shader* shader) const;
    };
    void Darken();
    void GiveBack();
    void ShowButtons();

    static inline engine::Handle<DebugOverdraw> current_;
    OverdrawMode mode_ = OverdrawMode::eNone;
    CameraState world_, interface_;
    bool hadFog_ = false;
    int panel_ = 0;
    std::array<int, 2> steps_{};
};

}  // namespace tools
