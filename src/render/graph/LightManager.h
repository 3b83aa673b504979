#pragma once

#include <array>

#include "core/objects/Service.h"
#include "engine/render/Light.h"
#include "engine/scene/Node.h"

namespace render {

/// Owns the lights of 3D scenes, which are made once and switched on and off with their nodes.
///
/// Scenes set up the lights that they borrow, and switch them off again when they end. Main thread only.
class LightManager : public core::Service<LightManager> {
    ENGINE_TYPE(LightManager);

public:
    static constexpr int kPointLights = 128;

    LightManager();

    /// Lights of the true world. Their nodes are off until a scene switches them on.
    engine::Light* GetModelLight() const { return directional_[0].Get(); }
    engine::Light* GetSceneLight() const { return directional_[1].Get(); }
    /// 0 and 1 are the two above; then small, normal, big and tips photos, the custom world, cut-scenes. None for
    /// others.
    engine::Light* GetWorldLight(int index) const;
    void ActivateWorldLight(int index);

    /// The nearest index that there is.
    engine::Light* GetPointLight(int index) const;
    void SetPointLightActive(int index, bool active);
    /// False for a light that is off or doesn't exist: it stays as it was.
    bool SetPointLight(int index, engine::Vector3 position, float range, float intensity, engine::Color color);
    static void HideAllPointLights();

    void InitSingleton() override;
    void UnInitSingleton() override;
    bool UnInitOnQuit() const override { return false; }

private:
    engine::Handle<engine::Node> root_;
    std::array<engine::Handle<engine::Light>, 8> directional_;
    std::array<engine::Handle<engine::Light>, kPointLights> point_;
};

}  // namespace render
