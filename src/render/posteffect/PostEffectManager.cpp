/*
 * Keeps the image effects of each world by kind and passes settings on to them. AddPostEffect
 * makes an effect, or tries again to attach one that has no component; the other calls go through
 * GetEffect and reach no effect that wasn't added. Whether a kind is enabled is stored beside the
 * effects, so it can be set before the effect exists. Scripts come in through Add and Get, which
 * hand them the component in place of the PostEffect.
 */
#include "render/posteffect/PostEffectManager.h"

#include "core/config/GameConfig.h"
#include "core/enums/ServiceTypes.h"
#include "core/enums/TableTypes.h"
#include "data/table/CsvTableRegistry.h"
#include "engine/objects/Kinds.h"
#include "engine/scene/Node.h"
#include "render/camera/RenderSystemManager.h"
#include "render/posteffect/PostEffectTable.h"

namespace render {

namespace {

// Scripts get the component, whose fields are the effect's parameters.
PostEffectsBase* ScriptOf(const PostEffect* effect) {
    // Null both for a missing effect and for one without a component, so scripts can't tell the
    // two apart.
    return effect ? effect->PostEffectScript() : nullptr;
}
PostEffectsBase* Add(core::WorldType world, core::PostEffectKind kind) {
    return PostEffectManager::Instance ? ScriptOf(PostEffectManager::Instance->AddPostEffect(world, kind)) : nullptr;
}
PostEffectsBase* Get(core::WorldType world, core::PostEffectKind kind) {
    return PostEffectManager::Instance ? ScriptOf(PostEffectManager::Instance->GetEffect(world, kind)) : nullptr;
}

}  // namespace

// The cast picks the SetFloat that takes enum values; the overload with plain numbers isn't bound
// here.
ENGINE_DEFINE(PostEffectManager, core::Singleton, "Tessark.CommonSystem.Graph.PostEffect.PostEffectManager") {
    using SetFloatOf = void (PostEffectManager::*)(World, Kind, const std::string&, float);
    type.Static("AddPostEffect", &Add)
        .Method("RemovePostEffect", &PostEffectManager::RemovePostEffect)
        .Static("GetEffect", &Get)
        .Method("SetFloat", static_cast<SetFloatOf>(&PostEffectManager::SetFloat))
        .Method("SetEffectEnabled", &PostEffectManager::SetEffectEnabled)
        .Method("SetTexture", &PostEffectManager::SetTexture)
        .Method("SetTextureByResource", &PostEffectManager::SetTextureByResource)
        .Method("SetPassValues", &PostEffectManager::SetPassValues);
}

PostEffectManager::PostEffectManager()
    : Service(true, core::SingletonUpdateType::ePostEffectSingleton, core::ePostEffectSingleton) {}
void PostEffectManager::InitSingleton() {
    data::CsvTableRegistry* tables = data::CsvTableRegistry::Instance;
    // Registers the table in run mode 0 alone. Where it is absent, PostEffect::Attach finds no row
    // and adds no component.
    if (core::GameConfig::s_nRunMode == 0 && tables)
        tables->RegisterKind(static_cast<int>(core::CsvKind::ePostEffect), "posteffect", &PostEffectTable::Create);
}

PostEffect* PostEffectManager::AddPostEffect(World world, Kind kind) {
    // The world may have got its camera, or another one, after the last call.
    RenderSystemManager* cameras = RenderSystemManager::Instance;
    const std::shared_ptr<CameraPipeline> pipeline = cameras ? cameras->GetPipeline(world) : nullptr;
    WorldSet& set = worlds_[world];
    std::unique_ptr<PostEffect>& effect = set.effects[kind];
    // An effect made while the world had no camera stays in the map without a component, and a
    // later call attaches it here.
    if (!effect)
        effect = std::make_unique<PostEffect>(kind, pipeline);
    else if (!effect->PostEffectScript())
        effect->Attach(pipeline);
    // A kind that was never switched counts as on; a false from SetEffectEnabled also holds for a
    // component made just now.
    const auto enabled = set.enabled.find(kind);
    effect->SetEnable(enabled == set.enabled.end() || enabled->second);
    return effect.get();
}

PostEffect* PostEffectManager::GetEffect(World world, Kind kind) const {
    // Uses find, so that asking for an unknown world or kind adds no empty entry.
    const auto set = worlds_.find(world);
    if (set == worlds_.end()) return nullptr;
    const auto effect = set->second.effects.find(kind);
    return effect == set->second.effects.end() ? nullptr : effect->second.get();
}

void PostEffectManager::RemovePostEffect(World world, Kind kind) {
    PostEffect* effect = GetEffect(world, kind);
    if (!effect) return;
    // PostEffect has no destructor that ends its component, so this must come before the erase.
    // The enabled entry stays: a kind that was switched off is still off when it is added again.
    effect->RemoveComponent();
    worlds_[world].effects.erase(kind);
}

void PostEffectManager::SetEffectEnabled(World world, Kind kind, bool enabled) {
    worlds_[world].enabled[kind] = enabled;
    if (PostEffect* effect = GetEffect(world, kind)) effect->SetEnable(enabled);
}

void PostEffectManager::SetFloat(World world, Kind kind, const std::string& name, float value) {
    if (PostEffect* effect = GetEffect(world, kind)) effect->SetFloat(name, value);
}

void PostEffectManager::SetTexture(World world, Kind kind, const std::string& name,
                                   engine::Handle<engine::Texture> texture) {
    if (PostEffect* effect = GetEffect(world, kind)) effect->SetTexture(name, texture);
}

void PostEffectManager::SetTextureByResource(World world, Kind kind, const std::string& name, int resourceId) {
    if (PostEffect* effect = GetEffect(world, kind)) effect->SetTextureByResource(name, resourceId);
}

void PostEffectManager::SetPassValues(World world, Kind kind, int pass, const std::string& name,
                                      std::vector<float> values, bool isFloat) {
    if (!GetEffect(world, kind)) return;
    WorldSet& set = worlds_[world];
    // Pass records are found by the effect's place among those of its world, counted from 0: the
    // third effect has place 2.
    const auto place = std::distance(set.effects.begin(), set.effects.find(kind));
    PostEffectPass* record = set.passes.Get(static_cast<int>(place), pass);
    // Both lists take the same vector of floats, and isFloat only picks the list. Without a record
    // the values are dropped.
    if (record) PostEffectPass::Set(isFloat ? record->floats : record->vectors, name, std::move(values));
}

void PostEffectManager::SetFloat(int world, int kind, const std::string& name, float value) {
    // ValidateKind throws for a bad number before an effect is looked up, so the cast sees only
    // accepted kinds.
    SetFloat(core::WorldTypeConvert::MapWorldType(world), static_cast<Kind>(PostEffectKindUtil::ValidateKind(kind)),
             name, value);
}

}  // namespace render
