#pragma once

#include <string>

#include "engine/graphics/Material.h"

namespace ui {

/// Materials of draw calls that ended, by the name of their shader and the way they clip. The name is that of the
/// plain shader; its variants are called "Hidden/<name> 1" to "3" and "Hidden/<name> (TextureClip)".
///
/// Taking makes a new material where none is left; for an unknown shader that is logged, and the default one stands in.
/// Returning gives false where the pool is full: the caller then destroys the material. Main thread only.
namespace UIDrawCallMaterialPool {

/// The names of what panels clip by, the innermost one first.
inline constexpr const char *ClipRange[] = {"_ClipRange0", "_ClipRange1", "_ClipRange2", "_ClipRange4"},
                            *ClipArgs[] = {"_ClipArgs0", "_ClipArgs1", "_ClipArgs2", "_ClipArgs3"};

engine::Material* TakeMaterial(const std::string& shaderName);
/// One for each panel that clips: 1 to 3.
engine::Material* TakeClipMaterial(const std::string& shaderName, int clipLevels);
engine::Material* TakeTextureClipMaterial(const std::string& shaderName);
bool ReturnMaterial(engine::Material* material, const std::string& shaderName);
bool ReturnClipMaterial(engine::Material* material, const std::string& shaderName, int clipLevels);
bool ReturnTextureClipMaterial(engine::Material* material, const std::string& shaderName);
void ClearAll();

}  // namespace UIDrawCallMaterialPool

/// The same for merged draw calls.
namespace MergerMaterialPool {

/// Null where none is left.
engine::Material* TakeMaterial(const std::string& shaderName);
bool ReturnMaterial(engine::Material* material);
void Clear();

}  // namespace MergerMaterialPool
}  // namespace ui
