#include "resource/registry/LanguageResources.h"

#include <map>
#include <optional>

#include "core/language/LanguageResources.h"
#include "resource/items/ResourceManager.h"

namespace resource {

namespace {

class Files final : public core::LanguageResources {
public:
    int FindResource(const std::string& name) override { return ResourceManager::Instance->GetResIDByAttachName(name); }
    std::string FontResourceName(int id) override {
        ResInfoPtr info = ResourceManager::Instance->GetResInfo(id);
        return info ? info->m_OrgName : std::string();
    }
    void Load(int id, engine::Delegate<void(const Loaded&)> onLoaded) override {
        ResourceRef& file = held_.emplace(id, ResourceRef())->second;
        file.Load({.id = id}, [&file, id, onLoaded] {
            Loaded loaded{id, {}, nullptr, static_cast<int>(ResLoadState::eNoFile)};
            if (file.Get()) loaded = {id, file->name(), file->Stream().get(), static_cast<int>(file->LoadState())};
            onLoaded(loaded);
        });
    }
    float LoadProgress(int id) override {
        auto held = held_.find(id);
        return held == held_.end() ? 0 : held->second.Progress();
    }
    void Release(int id) override { held_.erase(id); }

private:
    std::multimap<int, ResourceRef> held_;
    core::Provided<core::LanguageResources> provided_{*this};
};

std::optional<Files> s_files;

}  // namespace

void ServeLanguages() {
    s_files.emplace();
}

void StopServingLanguages() {
    s_files.reset();
}

}  // namespace resource
