/*
 * Turns a kind of effect into a component on a world's camera and sets that component's fields by
 * name. Attach needs a table row, a component type and a camera node, and if one is lacking it
 * leaves script_ as it was; the setters do nothing while script_ is empty. Textures given by
 * resource number come later, through a callback that finds them in textures_ and hands them to
 * SetTexture.
 */
#include "render/posteffect/PostEffect.h"

#include <algorithm>
#include <iterator>

#include "core/enums/TableTypes.h"
#include "core/log/FrameworkLog.h"
#include "data/table/CsvTableRegistry.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"
#include "engine/scene/Node.h"
#include "render/camera/CameraPipeline.h"
#include "render/posteffect/PostEffectTable.h"
#include "render/posteffect/ScreenEffects.h"

namespace render {

using core::PostEffectKind;

core::PostEffectKind PostEffectKindUtil::FromName(const std::string& name) {
    if (name == "SceneDistortion") return PostEffectKind::eSceneDistortion;
    engine::Log::Error("unknown image effect " + name);
    throw engine::ArgumentError("unknown image effect " + name);
}

int PostEffectKindUtil::ValidateKind(int kind) {
    // 7 and 50 pass, 16 throws. Sixteen numbers are accepted while FindComponentType has thirteen
    // names, so a valid kind can still end up without a component.
    constexpr int kOthers[] = {12, 14, 15, 50, 51, 100};
    if ((kind >= 1 && kind <= 10) || std::find(std::begin(kOthers), std::end(kOthers), kind) != std::end(kOthers))
        return kind;
    throw engine::ArgumentError("no image effect has the number " + std::to_string(kind));
}

namespace {

/// By name, since some of them stand in later folders.
const engine::Type* FindComponentType(PostEffectKind kind) {
    static const std::map<PostEffectKind, const char*> names = {
        {PostEffectKind::eBloom, "Bloom"},
        {PostEffectKind::eMotionBlur, "MotionBlur"},
        {PostEffectKind::eDistortion, "Distortion"},
        {PostEffectKind::eSprite, "SpriteEffect"},
        {PostEffectKind::eGray, "Gray"},
        {PostEffectKind::eDepthOfField, "DepthOfField"},
        {PostEffectKind::eBloomPlus, "BloomPlus"},
        {PostEffectKind::eSceneDistortion, "SceneDistortion"},
        {PostEffectKind::eGlow, "Glow"},
        {PostEffectKind::eDepthDistortionEffect, "DepthDistortionEffect"},
        {PostEffectKind::eGaussianBlur, "GaussianBlur"},
        {PostEffectKind::eMotionBlurPlus, "MotionBlurPlus"},
        {PostEffectKind::eMapMask, "MapMask"},
    };
    const auto found = names.find(kind);
    if (found == names.end()) return nullptr;
    return engine::Type::Find(std::string("Tessark.CommonSystem.Graph.PostEffect.") + found->second);
}

/// Of that very type: a Glow is a Bloom too, and both have a component of their own.
engine::Component* FindComponent(const engine::Node& node, const engine::Type& type) {
    for (engine::Component* component : node.GetComponents(type))
        if (&component->GetType() == &type) return component;
    return nullptr;
}

const PostEffectRow* FindRow(PostEffectKind kind) {
    data::CsvTableRegistry* tables = data::CsvTableRegistry::Instance;
    // The cast gives null for a missing registry or holder as well as for a holder of another
    // type, so callers just see that there is no row.
    const auto table = std::dynamic_pointer_cast<PostEffectTable>(
        tables ? tables->GetHolder(static_cast<int>(core::CsvKind::ePostEffect)) : nullptr);
    return table ? table->GetRow(static_cast<int>(kind)) : nullptr;
}

}  // namespace

PostEffect::PostEffect(PostEffectKind kind, const std::shared_ptr<CameraPipeline>& pipeline) : kind_(kind) {
    Attach(pipeline);
}

void PostEffect::Attach(const std::shared_ptr<CameraPipeline>& pipeline) {
    const PostEffectRow* row = FindRow(kind_);
    const engine::Type* type = FindComponentType(kind_);
    engine::Node* node = pipeline ? pipeline->GetCameraObject() : nullptr;
    if (!row || !type || !node) return;
    engine::Component* old = FindComponent(*node, *type);
    script_ = static_cast<PostEffectsBase*>(old ? old : node->AddComponent(*type));
    // Only for a component made here; one that is taken over isn't told again. The table's values
    // come after it and so have the last word.
    if (!old) script_->OnAdded();
    // Takes only floats and vectors from the row. The result of SetField is dropped, so a name
    // that the component doesn't have isn't logged here.
    for (PostEffectParamKind kind : {PostEffectParamKind::eFloat, PostEffectParamKind::eVector})
        if (const auto parameters = row->parameters.find(kind); parameters != row->parameters.end())
            for (const auto& [name, value] : parameters->second) engine::SetField(*type, script_.Get(), name, value);
}

CameraPerRender* PostEffect::DistrtionScript() const {
    // The cast gives null for an empty script_ and for other effects alike, so neither needs a
    // test of its own.
    const auto* distortion = dynamic_cast<const Distortion*>(script_.Get());
    return distortion ? distortion->MapCamera() : nullptr;
}

void PostEffect::RemoveComponent() {
    // Attach brings back only the table's values, so a later component needs its textures set
    // again.
    textures_.clear();
    engine::DestroyImmediate(script_);
}

void PostEffect::SetEnable(bool on) {
    if (script_) script_->SetEnable(on);
}

void PostEffect::SetFloat(const std::string& name, float value) {
    if (script_) engine::SetField(script_->GetType(), script_.Get(), name, value);
}

void PostEffect::SetTexture(const std::string& name, engine::Handle<engine::Texture> texture) {
    if (!script_) return;
    if (!engine::SetField(script_->GetType(), script_.Get(), name, engine::Value(engine::AnyHandle(texture))))
        engine::Log::Error("后期脚本kq中找不到名为" + name + "的参数");
}

void PostEffect::SetTextureByResource(const std::string& name, int resourceId) {
    if (!script_) return;
    // The former texture goes at once, so it doesn't stay in use while the new one loads, nor when
    // loading fails.
    SetTexture(name, nullptr);
    // The callback keeps this, so the effect must stay at its address until then;
    // PostEffectManager holds it by unique_ptr. The name is copied because the caller's string may
    // be gone by then.
    textures_[name].Load({.id = resourceId}, [this, name] { OnTextureLoaded(name); });
}

void PostEffect::OnTextureLoaded(const std::string& name) {
    // The entry is there even if Load calls back at once, since operator[] has made it before.
    const resource::ResourceRef& resource = textures_.at(name);
    if (!resource.IsThere()) return core::FrameworkLog::Warning("没有找到kq此纹理资源");
    SetTexture(name, engine::Handle<engine::Texture>::Cast(resource->CreateInstance().AsObject()));
}

}  // namespace render
