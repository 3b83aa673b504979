#pragma once

#include "engine/graphics/Shader.h"
#include "engine/graphics/Texture.h"

namespace ui {

/// What widgets are drawn with where they say nothing else.
class UIDefaultAssets {
public:
    /// Null while the shaders aren't loaded.
    static engine::Shader* DefaultShader();
    /// For live pictures of cameras.
    static engine::Shader* DefaultPhotoShader();
    /// Null for a name that the client's table of shaders lacks.
    static engine::Shader* FindShader(const std::string& name);

    static inline engine::Handle<engine::Texture> UIWhiteColorTex;

private:
    static inline engine::Handle<engine::Shader> shader_, photoShader_;
};

}  // namespace ui
