#pragma once

#include <memory>
#include <string>
#include <vector>

namespace resource {

class ResourceItem;
using ResourcePtr = std::shared_ptr<ResourceItem>;

/// What a resource needs loaded before it can be parsed. Holds a reference to each until Unload.
class ResDependencies {
public:
    /// The owner's name, for messages.
    explicit ResDependencies(std::string name) : name_(std::move(name)) {}

    int Count() const { return static_cast<int>(resources_.size()); }
    const std::vector<ResourcePtr>& Resources() const { return resources_; }
    bool HasDependencies() const { return !resources_.empty(); }
    /// One that can't be loaded keeps nobody waiting.
    bool AreDependenciesLoaded() const;
    /// None is logged and left out.
    void AddDependency(ResourcePtr resource);
    /// None where there is no such id.
    ResourcePtr FindDependency(int id) const;

    /// As the table of relations has them, besides those that were added.
    const std::vector<int>& GetDependencyIds(int resourceId);
    void AddDependencyId(int id) { ids_.push_back(id); }
    /// The table had a row for the owner.
    bool HasDependencyInfo() const { return hasRow_; }

    /// Goes on to the dependencies of the dependencies.
    void SetLocked(bool locked);
    void Unload();

private:
    std::string name_;
    std::vector<ResourcePtr> resources_;
    std::vector<int> ids_;
    bool hasRow_ = false;
};

}  // namespace resource
