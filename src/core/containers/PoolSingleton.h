#pragma once

#include <array>
#include <cassert>
#include <memory>

#include "core/containers/ObjectPool.h"
#include "core/objects/Service.h"

namespace core {

/// The shared pools, one for each kind of record. Main thread only.
///
///     Pooled<SoundParam> request = PoolSingleton::Instance->CreateObject<SoundParam>(PoolObjectType::eSoundParam);
///
/// A service registers the pools of its records when it is initialised, and clears them when it is
/// uninitialised.
class PoolSingleton : public Service<PoolSingleton> {
    ENGINE_TYPE(PoolSingleton);

public:
    PoolSingleton();

    /// Replaces an earlier pool of that kind.
    void RegisterPool(PoolObjectType kind, std::unique_ptr<ObjectPool> pool);
    /// Throws ArgumentError for a kind without a pool. `T` is what the pool of that kind makes.
    template <class T = PooledObject>
    Pooled<T> CreateObject(PoolObjectType kind) {
        Pooled<PooledObject> record = Find(kind).Create();
        assert(dynamic_cast<T*>(record.get()));
        return Pooled<T>(static_cast<T*>(record.release()));
    }
    /// eMaxPoolObject stands for all pools.
    void ClearCache(PoolObjectType kind);

    void InitSingleton() override {}
    void UnInitSingleton() override { pools_ = {}; }

private:
    ObjectPool& Find(PoolObjectType kind) const;

    std::array<std::unique_ptr<ObjectPool>, static_cast<std::size_t>(PoolObjectType::eMaxPoolObject)> pools_;
};

}  // namespace core
