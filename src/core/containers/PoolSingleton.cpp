#include "core/containers/PoolSingleton.h"

#include <string>

#include "engine/log/Error.h"

namespace core {

ENGINE_DEFINE(PoolSingleton, Singleton, "Tessark.CommonSystem.Pool.PoolSingleton") {}

PoolSingleton::PoolSingleton() : Service(false, SingletonUpdateType::ePoolSingleton, ePoolSingleton) {}

void PoolSingleton::RegisterPool(PoolObjectType kind, std::unique_ptr<ObjectPool> pool) {
    pools_.at(static_cast<std::size_t>(kind)) = std::move(pool);
}

void PoolSingleton::ClearCache(PoolObjectType kind) {
    for (std::size_t i = 0; i < pools_.size(); ++i)
        if (pools_[i] && (kind == PoolObjectType::eMaxPoolObject || i == static_cast<std::size_t>(kind)))
            pools_[i]->Clear();
}

ObjectPool& PoolSingleton::Find(PoolObjectType kind) const {
    auto index = static_cast<std::size_t>(kind);
    if (index >= pools_.size() || !pools_[index])
        throw engine::ArgumentError("no pool for records of kind " + std::to_string(static_cast<int>(kind)));
    return *pools_[index];
}

}  // namespace core
