#pragma once

#include <memory>

#include "core/enums/ServiceTypes.h"
#include "core/objects/Singleton.h"
#include "core/objects/TrackedObject.h"

namespace core {

/// Stands where an older display layer kept its textures and buffers, for whoever asks for them. It makes none.
class DeviceResourceStub : public Singleton {
public:
    using Resource = std::shared_ptr<TrackedObject>;

    DeviceResourceStub() : Singleton(false, SingletonUpdateType::eContext3DBuffer, eContext3DBuffer) {}
    void InitSingleton() override {}
    void UnInitSingleton() override {}

    Resource CreateTexture(int /*width*/, int /*height*/, int /*format*/, int /*flags*/) { return nullptr; }
    Resource CreateBuffer(int /*count*/, int /*size*/) { return nullptr; }
    void ReleaseTexture(const Resource&) {}
    void ReleaseBuffer(const Resource&) {}
};

}  // namespace core
