/*
 * Runs everything that floats over the world, once for each call of PrepareRender. Update first
 * moves holders, effects and texts, then lets holders and effects add their pictures to two shared
 * layers, and finally shows both. A layer needs its material from SetImageSprites before anything
 * on it is seen.
 */
#include "object/floating/FloatStringManager.h"

#include "core/config/GameConfig.h"
#include "engine/log/Log.h"

namespace object {

ENGINE_DEFINE(FloatStringManager, core::Singleton,
              "Tessark.ObjectSystem.CombineObject.FloatString.FloatStringManager") {
    type.Method("OnResourcesReady", &FloatStringManager::OnResourcesReady)
        .Method("GetActiveFloatStringCount", &FloatStringManager::GetActiveFloatStringCount)
        .Method("LoadTextFont", &FloatStringManager::LoadTextFont)
        .Method("SetTextFont", &FloatStringManager::SetTextFont)
        .Method("GetHolderCount", &FloatStringManager::GetHolderCount)
        .Method("SheetCount", &FloatStringManager::SheetCount);
}

void LocalFloatStringManager::SetFlowEffect(const std::vector<int>& values, const std::string& effect,
                                            const DisplayObject* target, core::eBoneName mountPoint,
                                            engine::Vector3 offset) {
    effects_.SetFlowEffect(effect, {values, target, mountPoint, offset});
}

void LocalFloatStringManager::SetImageSprites(const FloatSpriteList& sprites, engine::Handle<engine::Material> material,
                                              core::CombineType type) {
    // Registering fails for just those types that have no layer, so the result of Of needs no
    // check below.
    if (!FloatSpriteRegistry::Instance->RegisterSprites(sprites, type)) return engine::Log::Error("暂时没得支持");
    layers_.Of(type)->SetMaterial(material);
}

// The list holds a reference of its own, so a holder goes on being updated and drawn after the
// caller lets go of it.
std::shared_ptr<Image3DHolder> LocalFloatStringManager::CreateHolder() {
    return holders_.emplace_back(std::make_shared<Image3DHolder>());
}

void LocalFloatStringManager::Update(double time, float deltaTime) {
    for (const auto& holder : holders_) holder->Update(deltaTime);
    effects_.Update(time);
    texts_.Update();
    // Both layers begin before anyone adds, since a holder or effect may fill either; they are
    // shown only when all have added.
    layers_.clear.Begin();
    layers_.solid.Begin();
    for (const auto& holder : holders_) holder->FillBatches(layers_);
    effects_.FillBatches(layers_);
    layers_.clear.Show();
    layers_.solid.Show();
}

FloatStringManager::FloatStringManager()
    : Service(true, core::SingletonUpdateType::eFloatStringEffectManager, core::eFloatStringEffectManager) {}
// The new size is read from the screen, not from the arguments, and before the base runs, so that
// it is already in place there.
void FloatStringManager::OnReSize(float width, float height) {
    FloatScreenSize::Update();
    Singleton::OnReSize(width, height);
}

// The pictures are gathered before the base prepares its own rendering.
void FloatStringManager::PrepareRender() {
    Update(core::GameConfig::Time(), core::GameConfig::DTime());
    Singleton::PrepareRender();
}

}  // namespace object
