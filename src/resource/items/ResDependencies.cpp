/*
 * Holds the resources that another one waits for and, apart from them, the ids that the table of
 * relations names. The ids are only looked up here; whoever loads them hands the resources to
 * AddDependency. Unload gives the resources back to the manager and leaves the ids.
 */
#include "resource/items/ResDependencies.h"

#include <algorithm>

#include "data/table/CsvTableRegistry.h"
#include "engine/log/Log.h"
#include "resource/items/ResTables.h"
#include "resource/items/ResourceManager.h"

namespace resource {

bool ResDependencies::AreDependenciesLoaded() const {
    // True for an empty list.
    return std::ranges::all_of(resources_, [](const ResourcePtr& resource) {
        return resource->IsDestroyed() || resource->LoadState() == ResLoadState::eNoFile || resource->IsLoaded();
    });
}

void ResDependencies::AddDependency(ResourcePtr resource) {
    if (resource) return resources_.push_back(std::move(resource));
    // Counts from 1: with two held, an empty one is reported as number 3.
    engine::Log::Error(name_ + " 依赖的第" + std::to_string(Count() + 1) + "个资源为空");
}

ResourcePtr ResDependencies::FindDependency(int id) const {
    auto found = std::ranges::find(resources_, id, [](const ResourcePtr& resource) { return resource->ResID(); });
    return found == resources_.end() ? nullptr : *found;
}

const std::vector<int>& ResDependencies::GetDependencyIds(int resourceId) {
    data::CsvTableRegistry* tables = data::CsvTableRegistry::Instance;
    // Only a list with ids in it is kept, so a resource without relations is looked up again at
    // each call.
    if (!ids_.empty() || !tables) return ids_;
    auto relations = std::dynamic_pointer_cast<ResRelationTable>(
        tables->GetHolder(static_cast<int>(core::CsvKind::eResourceReleaseship)));
    hasRow_ = relations && relations->GetRelation(resourceId);
    if (hasRow_) ids_ = relations->GetRelatedIds(resourceId);
    return ids_;
}

void ResDependencies::SetLocked(bool locked) {
    for (const ResourcePtr& resource : resources_) resource->SetLocked(locked);
}

void ResDependencies::Unload() {
    // The list is emptied before the manager is called, so a call that comes back here finds
    // nothing to unload twice.
    std::vector<ResourcePtr> resources = std::move(resources_);
    resources_.clear();
    if (!ResourceManager::Instance) return;
    for (const ResourcePtr& resource : resources) ResourceManager::Instance->UnloadResource(resource);
}

}  // namespace resource
