#pragma once

#include <vector>

#include "engine/graphics/Texture.h"

namespace render {

enum class ShadowTechnique : int { eShadowMap = 0, ePSSM = 1, eNone = 2 };

/// One light for all, for code that asks for it. There is none: materials and the lights of scenes decide how things
/// are lit, and what is set here is ignored.
namespace LightingSettings {

inline void SetLightDir(engine::Vector3) {}
inline const std::vector<float>* LightDir() {
    return nullptr;
}
inline engine::Vector3 LightDirVector3D() {
    return {};
}
inline ShadowTechnique ShadowMode() {
    return ShadowTechnique::eShadowMap;
}
inline engine::Texture* ErrorTexture() {
    return nullptr;
}

}  // namespace LightingSettings
}  // namespace render
