#pragma once

#include <memory>
#include <vector>

#include "core/objects/QelmarBehaviour.h"
#include "data/types/LightMaskRegistry.h"
#include "engine/render/Renderer.h"

/// Small lights for scenery that isn't lit otherwise: materials get the nearest of them, or the latest four.
namespace render {

/// A light, from when it first has a range until it is disabled. Without a range it stays as it was.
class SceneLightInfo : public core::QelmarBehaviour {
    ENGINE_TYPE(SceneLightInfo);

public:
    bool UseTransformPosition = true;  ///< else `WorldPosition` is set by hand
    engine::Vector3 WorldPosition;
    bool UseMaterialColor = true;  ///< the node's own "_Color", where it has one, not `LightColor`
    engine::Color LightColor = engine::kWhite;
    float LightRange = 0;
    float LightIntensity = 1;

    void Start() override;
    void OnEnable() override { Refresh(); }
    void Update() override { Refresh(); }
    void OnDisable() override;

private:
    void Refresh();

    std::shared_ptr<data::LightMask> mask_;  ///< while it is registered
    engine::Handle<engine::Material> source_;
};

/// Lights the scenery on its node and below: shaders that can't be lit are replaced until it ends.
class SceneLightChecker : public core::QelmarBehaviour {
    ENGINE_TYPE(SceneLightChecker);

public:
    /// Of what it lights, on the ground.
    float Radius() const { return radius_; }

    void Start() override;
    void Update() override;
    void OnDestroy() override;

private:
    struct Lit {
        engine::Handle<engine::Renderer> renderer;
        engine::Handle<engine::Material> before, now;
    };
    void FindBounds();

    std::vector<Lit> lit_;
    bool isGround_ = false;  ///< it gets all four lights
    bool isDark_ = false;    ///< the materials know that there is no light
    engine::Vector3 center_;
    float radius_ = 0;
};

/// Holds what many objects had of their own before they were merged into this mesh.
class SceneCombinedObjectColorSet : public core::QelmarBehaviour {
    ENGINE_TYPE(SceneCombinedObjectColorSet);

public:
    int m_nShaderType = -1;  ///< which of the lists count
    std::vector<engine::Vector4> m_arrColor, m_arrShadowColor, m_arrRotX;
    std::vector<float> m_arrShadowIntensity, m_arrAmbientIntensity;
    engine::Vector4 m_mainUvOffset, m_secondUvOffset;  ///< scale in x and y, offset in z and w

    /// Gives it to the material, again after that was replaced.
    void Apply();
    void Start() override { Apply(); }
};

}  // namespace render
