#pragma once

#include <map>
#include <memory>
#include <string>

#include "core/service/PostEffectKind.h"
#include "render/posteffect/PostEffectsBase.h"
#include "resource/items/ResourceRef.h"

namespace render {

class CameraPerRender;
class CameraPipeline;

/// Kinds that stored data and scripts name.
namespace PostEffectKindUtil {
/// Knows "SceneDistortion" alone. Others are logged and throw engine::ArgumentError.
core::PostEffectKind FromName(const std::string& name);
/// Throws engine::ArgumentError for a number that stored data may not use: also for 11 and 13.
int ValidateKind(int kind);
}  // namespace PostEffectKindUtil

/// One image effect of a world: the component on its camera, and its parameters by name.
///
/// A kind without a row in the table "posteffect", and one whose world has no camera, has no component. Everything
/// then does nothing.
class PostEffect {
public:
    PostEffect(core::PostEffectKind kind, const std::shared_ptr<CameraPipeline>& pipeline);

    core::PostEffectKind PostEffectId() const { return kind_; }
    /// Null without a component.
    PostEffectsBase* PostEffectScript() const { return script_.Get(); }
    /// The camera that draws what distorts the picture, of an eDistortion.
    CameraPerRender* DistrtionScript() const;

    /// Puts the component onto the camera, or takes over the one that is there, and sets what the table says.
    void Attach(const std::shared_ptr<CameraPipeline>& pipeline);
    /// Ends it at once.
    void RemoveComponent();

    void SetEnable(bool on);
    /// An unknown name changes nothing.
    void SetFloat(const std::string& name, float value);
    /// An unknown name is logged.
    void SetTexture(const std::string& name, engine::Handle<engine::Texture> texture);
    /// None until the resource is there.
    void SetTextureByResource(const std::string& name, int resourceId);

    // ---- For code that draws effects pass by pass. The cameras do that by themselves: nothing is told or set. ----

    void OnReset() {}
    void OnRefresh() {}
    engine::Texture* Source() const { return nullptr; }
    void SetSource(engine::Texture*) {}
    engine::RenderTexture* Target() const { return nullptr; }
    void SetTarget(engine::RenderTexture*) {}
    bool Active() const { return false; }
    void SetActive(bool) {}
    bool Visible() const { return false; }
    /// But false ends the component.
    void SetVisible(bool visible) {
        if (!visible) RemoveComponent();
    }

private:
    void OnTextureLoaded(const std::string& name);

    core::PostEffectKind kind_;
    engine::Handle<PostEffectsBase> script_;
    std::map<std::string, resource::ResourceRef> textures_;
};

}  // namespace render
