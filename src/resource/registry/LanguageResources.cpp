#include "resource/registry/LanguageResources.h"

#include <map>
#include <utility>

#include "core/language/LanguageHooks.h"
#include "resource/base/ResourceManager.h"

namespace resource {

using core::LanguageHooks;

namespace {

std::map<int, ResourcePtr> s_held;

void Load(int id, engine::Delegate<void(const LanguageHooks::Loaded&)> onLoaded) {
    auto answer = [id, onLoaded](const ResourcePtr& resource) {
        LanguageHooks::Loaded loaded{id, {}, nullptr, static_cast<int>(ResLoadState::eNoFile)};
        if (resource)
            loaded = {id, resource->name(), resource->Stream().get(), static_cast<int>(resource->LoadState())};
        onLoaded(loaded);
    };
    ResourcePtr resource = ResourceManager::Instance->LoadResourceById(id, answer);
    if (resource && !s_held.emplace(id, resource).second) ResourceManager::Instance->UnloadResource(resource);
    if (!resource || resource->IsLoaded()) return answer(resource);
    resource->AddFailedEvent(answer);
}

float LoadProgress(int id) {
    auto held = s_held.find(id);
    return held == s_held.end() ? 0 : held->second->Progress();
}

void Release(int id) {
    auto held = s_held.extract(id);
    if (held) ResourceManager::Instance->UnloadResource(held.mapped());
}

}  // namespace

void FillLanguageHooks() {
    LanguageHooks::FindResource =
        +[](const std::string& name) { return ResourceManager::Instance->GetResIDByAttachName(name); };
    LanguageHooks::FontResourceName = +[](int id) {
        ResInfoPtr info = ResourceManager::Instance->GetResInfo(id);
        return info ? info->m_OrgName : std::string();
    };
    LanguageHooks::Load = &Load;
    LanguageHooks::LoadProgress = &LoadProgress;
    LanguageHooks::Release = &Release;
}

void ClearLanguageHooks() {
    LanguageHooks::FindResource = nullptr;
    LanguageHooks::FontResourceName = nullptr;
    LanguageHooks::Load = nullptr;
    LanguageHooks::LoadProgress = nullptr;
    LanguageHooks::Release = nullptr;
    for (const auto& [id, resource] : std::exchange(s_held, {})) ResourceManager::Instance->UnloadResource(resource);
}

}  // namespace resource
