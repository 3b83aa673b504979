#pragma once

#include <initializer_list>
#include <string>
#include <vector>

#include "engine/graphics/Material.h"
#include "engine/graphics/RenderTexture.h"
#include "engine/render/Camera.h"

namespace render {

/// A texture from the engine's pool, until the end of the block.
class Temporary {
public:
    using Format = engine::RenderTextureFormat;
    Temporary(int width, int height, Format format = Format::Default)
        : texture_(engine::RenderTexture::GetTemporary(width, height, format == Format::Depth ? 24 : 0, format)) {}
    /// As large as another one.
    explicit Temporary(const engine::Texture& like) : Temporary(like.Width(), like.Height()) {}
    ~Temporary() { engine::RenderTexture::ReleaseTemporary(texture_); }
    Temporary(const Temporary&) = delete;
    Temporary& operator=(const Temporary&) = delete;
    engine::RenderTexture* Get() const { return texture_; }
    operator engine::RenderTexture*() const { return texture_; }

private:
    engine::RenderTexture* texture_;
};

/// The base of what cameras do to their finished picture; a component on the camera's node.
///
/// A kind of its own names its shaders, describes its parameters in ENGINE_DEFINE, where the table "posteffect" and
/// the scripts find them by name, and draws:
///
///     void Gray::OnRenderImage(RenderTexture* source, RenderTexture* destination) {
///         if (!PrepareResources()) return Copy(source, destination);
///         paint_->SetVector("_hide_ColorToIlluminance", ColorToIlluminance);
///         Graphics::Blit(source, destination, paint_.Get());
///     }
///
/// What is switched off, or can't run here, leaves the picture as it was.
class PostEffectsBase : public engine::Component, public engine::ImageEffect {
    ENGINE_TYPE(PostEffectsBase);

public:
    /// A shader by its name, and the component's own material of it.
    struct Paint {
        const char* shaderName;
        engine::Handle<engine::Shader> shader{};
        engine::Handle<engine::Material> material{};

        engine::Material* operator->() const { return &*material; }
        engine::Material* Get() const { return material.Get(); }
    };

    bool halfFloatSupported = true, computeSupported = false;
    bool isSupported = true;  ///< cleared by a check that failed, and set when the component is enabled
    bool switchedOn = true;

    /// Whether the effect may run now; makes what it needs. Runs at the start and before every picture.
    virtual bool PrepareResources() { return isSupported; }
    /// The stack of effects has just added it; its parameters follow.
    virtual void OnAdded() {}

    bool IsActive() const { return switchedOn && isSupported; }
    bool IsOn() const override { return switchedOn; }
    /// The stack's switch. The component stays enabled.
    void SetEnable(bool on) { switchedOn = on; }

    /// Switches the component off where the machine lacks something. With `needDepth`, its camera gives depth.
    bool CheckPlatformSupport(bool needDepth = false);
    bool CheckPlatformSupportWithHdr(bool needDepth, bool needHdr);
    /// The material given, if it is of that shader, else a new one, which ends with the component. Without a shader
    /// the component is switched off.
    engine::Handle<engine::Material> ObtainMaterial(engine::Handle<engine::Shader> shader,
                                                    engine::Handle<engine::Material> material);
    /// Leaves the component alone, and makes nothing that can't be drawn.
    engine::Handle<engine::Material> ObtainMaterialIfSupported(engine::Handle<engine::Shader> shader,
                                                               engine::Handle<engine::Material> material);
    void ReportUnsupported() const;
    void MarkUnsupported();
    bool SupportsComputeLevel() const { return computeSupported; }
    /// Always false.
    bool WarnRetiredShader(const engine::Shader& shader);
    /// One texel wide, along the edges, with every pass.
    static void DrawBorderStrips(engine::RenderTexture& destination, engine::Material& material);
    void DestroyOwnedMaterials();

    void OnEnable() override { isSupported = true; }
    void Start() override { PrepareResources(); }
    void OnDestroy() override { DestroyOwnedMaterials(); }

protected:
    /// The usual PrepareResources: checks the machine and makes the materials. False also where one can't be drawn.
    bool Prepare(std::initializer_list<Paint*> paints);
    /// Ends the material now; the next Prepare makes another.
    void Release(Paint& paint);
    static void Copy(engine::RenderTexture* source, engine::RenderTexture* destination);
    engine::Camera* FindCamera() const;

private:
    engine::Handle<engine::Material> Own(engine::Shader& shader);
    /// For messages.
    std::string Describe() const;

    std::vector<engine::Handle<engine::Material>> ownedMaterials_;
};

}  // namespace render
