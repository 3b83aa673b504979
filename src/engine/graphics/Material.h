#pragma once

#include "engine/graphics/Shader.h"

namespace engine {

/// A shader with values for its properties.
///
/// What was set stays when the shader changes. What was not set reads as the shader's own default.
class Material : public Object, public PropertySheet {
    ENGINE_TYPE(Material);

public:
    /// A material without a shader keeps its values and draws nothing.
    explicit Material(Shader* shader = nullptr);
    /// Also name, queue, keywords and pass switches.
    Material* Copy() const;
    void CopyPropertiesFrom(const Material& other);

    Shader* GetShader() const { return shader_.Get(); }
    void SetShader(Shader* shader);

    /// The shader has it; without a shader: it was set.
    bool HasProperty(PropertyId id) const;

    /// Of "_MainTex" and "_Color".
    Texture* MainTexture() const;
    void SetMainTexture(Handle<Texture> texture);
    Color MainColor() const;
    void SetMainColor(Color color);

    /// The shader's unless it was set here.
    int RenderQueue() const;
    /// -1 goes back to the shader's.
    void SetRenderQueue(int queue) { queue_ = queue; }

    void EnableKeyword(std::string_view keyword);
    void DisableKeyword(std::string_view keyword);
    bool IsKeywordEnabled(std::string_view keyword) const;
    const std::vector<std::string>& Keywords() const { return keywords_; }

    int PassCount() const { return GetShader() ? GetShader()->PassCount() : 0; }
    int FindPass(std::string_view passName) const { return GetShader() ? GetShader()->FindPass(passName) : -1; }
    /// Switches every pass that answers to the name, see Shader::PassSwitch.
    void SetPassEnabled(std::string_view passSwitch, bool enabled);
    bool IsPassEnabled(std::string_view passSwitch) const;

private:
    Handle<Shader> shader_;
    int queue_ = -1;
    std::vector<std::string> keywords_, disabledPasses_;
};

}  // namespace engine
