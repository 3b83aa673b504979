#pragma once

#include "core/objects/QelmarBehaviour.h"
#include "engine/graphics/Material.h"

namespace engine {
class ParticleSystem;
}

namespace render {

/// Lets a part of a player's outfit change its colours, over and over. Two of them are shown at a time, and the shader
/// goes from one to the other.
class PlayerEffectControl : public core::QelmarBehaviour {
    ENGINE_TYPE(PlayerEffectControl);

public:
    engine::Color Color1 = engine::kWhite, Color2 = engine::kWhite, Color3 = engine::kWhite;
    int nColorNumber = 2;  ///< how many of them count, 2 or 3
    float fSpeed = 1;      ///< the colour changes twice in 1 / fSpeed seconds
    bool bIsBody = true;   ///< else the colours stay as the material has them

    /// Takes the material that the renderer shows.
    void InitData();
    void SetMaterial(engine::Handle<engine::Material> material) { material_ = material; }
    /// Shown from the next change on. Another count than 2 or 3 leaves that one as it is.
    void SetColors(int count, engine::Color color1, engine::Color color2, engine::Color color3);
    void SetColor();
    void ResetColorIndex();

    void CloneTo(QelmarBehaviour* target) const override;
    void OnEnable() override {
        if (bIsBody) SetColor();  // it may have got its first material back
    }
    void Start() override { InitData(); }
    void Update() override;

private:
    engine::Handle<engine::Material> material_;
    int colorIndex_ = 0;
    bool isSecondHalf_ = false, isDrawn_ = false;
};

namespace ParticleSystemProxy {
/// Particles a second, 0 to 110. False, with an error in the log, where that can't be set.
bool SetROTConst(engine::ParticleSystem* particles, float rate);
}  // namespace ParticleSystemProxy

}  // namespace render
