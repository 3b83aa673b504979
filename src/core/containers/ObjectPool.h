#pragma once

#include <memory>
#include <optional>
#include <string>
#include <thread>
#include <vector>

#include "core/enums/ServiceTypes.h"
#include "core/objects/TrackedObject.h"

namespace core {

class PoolShelf;

/// The base of the records that pools keep for their next use.
class PooledObject : public TrackedObject {
    ENGINE_TYPE(PooledObject);

public:
    explicit PooledObject(PoolObjectType kind, std::optional<std::string> name = std::nullopt)
        : TrackedObject(std::move(name)), kind_(kind) {}

    PoolObjectType TypeValue() const { return kind_; }
    /// The latest place in the pool, -1 before the first.
    int poolIndex() const { return poolIndex_; }

    /// Resets a record that is taken again. New ones are not initialised: they are as constructed.
    virtual void Initialize();

private:
    friend class PoolShelf;
    friend class ObjectPool;
    friend struct GiveBack;

    PoolObjectType kind_;
    int poolIndex_ = -1;
    std::shared_ptr<PoolShelf> home_;
};

struct GiveBack {
    void operator()(PooledObject* record) const noexcept;
};

/// Owns a record and gives it back to its pool when it lets go, so nothing goes back twice.
///
/// Turns into a std::shared_ptr where there are several holders; then the last one gives it back.
/// A record that was made without a pool is deleted.
template <class T>
using Pooled = std::unique_ptr<T, GiveBack>;

/// Keeps up to `capacity` records of one kind; the last one given back is the first taken again.
///
/// Records that don't fit are destroyed, and so are those that come back after their pool is gone.
/// Taking and giving back is for the thread that made the pool. Another thread may let go of a record
/// too, which is then destroyed.
class ObjectPool {
public:
    using Factory = std::unique_ptr<PooledObject> (*)();

    /// A quarter of the capacity is made at once.
    ObjectPool(int capacity, Factory makeRecord);
    ObjectPool(const ObjectPool&) = delete;
    virtual ~ObjectPool();

    Pooled<PooledObject> Create();
    /// Destroys the records that wait here.
    void Clear();
    int Count() const;

private:
    Factory makeRecord_;
    std::shared_ptr<PoolShelf> shelf_;
};

/// A pool of records that are made without arguments.
template <class T>
std::unique_ptr<ObjectPool> MakePool(int capacity) {
    return std::make_unique<ObjectPool>(capacity, [] { return std::unique_ptr<PooledObject>(std::make_unique<T>()); });
}

}  // namespace core
