#include "core/containers/ObjectPool.h"

#include <exception>

#include "core/log/Errors.h"
#include "engine/log/Log.h"

namespace core {

ENGINE_DEFINE(PooledObject, TrackedObject, "Tessark.CommonSystem.Pool.PooledObject") {}

void PooledObject::Initialize() {
    throw AbstractMethodError();
}

/// Where the idle records of a pool lie. It stays until the last record that belongs here is gone.
class PoolShelf {
public:
    explicit PoolShelf(int capacity) : capacity_(capacity) { idle.reserve(capacity); }

    void Put(std::unique_ptr<PooledObject> record) {
        if (std::this_thread::get_id() != thread_ || idle.size() >= capacity_) return Destroy(*record);
        record->poolIndex_ = static_cast<int>(idle.size());
        idle.push_back(std::move(record));
    }
    void Clear() {
        while (!idle.empty()) {
            std::unique_ptr<PooledObject> record = std::move(idle.back());
            idle.pop_back();
            Destroy(*record);
        }
    }
    void Close() {
        capacity_ = 0;
        Clear();
    }

    std::vector<std::unique_ptr<PooledObject>> idle;

private:
    static void Destroy(PooledObject& record) {
        try {
            record.Destroy();
        } catch (const std::exception& error) {
            engine::Log::Error(std::string("Destroy of a pooled record: ") + error.what());
        }
    }

    std::size_t capacity_;
    std::thread::id thread_ = std::this_thread::get_id();
};

void GiveBack::operator()(PooledObject* record) const noexcept {
    std::unique_ptr<PooledObject> owned(record);
    if (PoolShelf* shelf = record->home_.get()) shelf->Put(std::move(owned));
}

ObjectPool::ObjectPool(int capacity, Factory makeRecord)
    : makeRecord_(makeRecord), shelf_(std::make_shared<PoolShelf>(capacity)) {
    for (int i = capacity / 4; i > 0; --i) {
        std::unique_ptr<PooledObject> record = makeRecord_();
        record->home_ = shelf_;
        shelf_->Put(std::move(record));
    }
}

ObjectPool::~ObjectPool() {
    shelf_->Close();
}

Pooled<PooledObject> ObjectPool::Create() {
    if (shelf_->idle.empty()) {
        Pooled<PooledObject> fresh(makeRecord_().release());
        fresh->home_ = shelf_;
        return fresh;
    }
    Pooled<PooledObject> record(shelf_->idle.back().release());
    shelf_->idle.pop_back();
    record->Initialize();
    return record;
}

void ObjectPool::Clear() {
    shelf_->Clear();
}
int ObjectPool::Count() const {
    return static_cast<int>(shelf_->idle.size());
}

}  // namespace core
