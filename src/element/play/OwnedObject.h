#pragma once

#include <cassert>
#include <memory>

#include "object/node/MoveObjectWrapper.h"

namespace element {

/// Something that its owner has put into the scene: an effect, a model, a sound. It leaves the scene with this.
///
///     spark_ = OwnedObject(info, {this, &SparkTrack::OnSparkReady});
///     if (spark_.IsReady()) spark_->SetPos(place);
///
/// It is there at once, and its node some frames later. It can also be taken away by the registry, when all objects
/// end: then this is none.
class OwnedObject {
public:
    OwnedObject() = default;
    /// None where there can't be such a thing, which is logged. `onReady` is called once, when its node is there, and
    /// never after this has let go.
    explicit OwnedObject(std::shared_ptr<render::DisplayInfo> info, const object::DisplayCreateCallback& onReady = {});
    OwnedObject(OwnedObject&& other) noexcept { *this = std::move(other); }
    OwnedObject& operator=(OwnedObject&& other) noexcept;
    ~OwnedObject() { Reset(); }

    void Reset();
    /// Null for none.
    object::MoveObjectWrapper* Get() const {
        // In another life it is somebody else's.
        return object_ && object_->GetId() == id_ && !object_->IsReleased() && !object_->IsDestroyed() ? object_.get()
                                                                                                       : nullptr;
    }
    explicit operator bool() const { return Get(); }
    object::MoveObjectWrapper* operator->() const {
        assert(Get());
        return object_.get();
    }
    /// Its node is there.
    bool IsReady() const { return object_ && object_->GetId() == id_ && object_->IsInited(); }

private:
    std::shared_ptr<object::MoveObjectWrapper> object_;
    std::uint32_t id_ = 0;
    bool isFlagged_ = false;
};

}  // namespace element
