/*
 * Offers buffer, device and camera types whose drawing calls have empty bodies, so a sequence of
 * upload, bind, clear and present runs through without effect. Queries answer with constants or
 * defaults, except for the viewport, which core::GameConfig supplies.
 */
#pragma once

#include <memory>
#include <span>
#include <string>
#include <string_view>

#include "core/config/GameConfig.h"
#include "core/objects/FixedValue.h"
#include "core/objects/RenderContext.h"
#include "core/objects/TrackedObject.h"

/// What an older display layer drew with, for those who still ask for it. The engine does its work: these keep nothing.
namespace render {

class BufferDesc : public core::TrackedObject {
public:
    BufferDesc(int, int, int, int /*kind*/, std::string_view /*name*/) {}
    virtual void Upload(std::span<const float>, int) {}
    // Null whatever was uploaded before, so a caller has to test it.
    virtual std::shared_ptr<core::TrackedObject> GetHandle() const { return nullptr; }
    virtual void Bind(core::RenderContext&, int, int) {}
    virtual void Unbind(core::RenderContext&) {}
    std::string BufferFormat() const { return {}; }
    int BUFFERID() const { return 0; }
};
class StubGpuBuffer : public BufferDesc {
public:
    // The numbers and the name go to a base constructor that ignores them, so they can't be read
    // back.
    StubGpuBuffer(int a, int b, std::string_view name) : BufferDesc(a, b, 0, 0, name) {}
};

struct RenderDeviceDesc {
    explicit RenderDeviceDesc(core::RenderContext*) {}
    core::FixedValue<int> Width, Height, AntiAlias, BackGrouudColor;
    core::FixedValue<bool> Visible, BufferClear, BackBufferEnableDepthAndStencil;
    core::FixedValue<core::TrackedObject*> CurRenderTarget, CurBackGroundColor;
    core::FixedValue<core::RenderContext*> Context;

    // A compile-time constant: code that waits for the device goes on at once.
    static constexpr bool IsReady = true;
    static std::string DriverInfo() { return {}; }
    static engine::Rect ViewPort() { return core::GameConfig::PhoneSafeArea(); }

    // Width, Height and AntiAlias don't follow what is passed here.
    void ConfigureBackBuffer(int /*width*/, int /*height*/, int /*antiAlias*/) {}
    // CurRenderTarget stays as it is.
    void SetRenderTarget(core::TrackedObject*) {}
    void SetTexture(int /*place*/, core::TrackedObject*) {}
    void SetConstants(int /*place*/, std::span<const float>) {}
    void Upload(BufferDesc&) {}
    void Clear() {}
    void Present() {}
    void Dispose() {}
};

struct CameraDesc {
    CameraDesc(float /*fieldOfView*/, int /*coordinateSystem*/, std::string_view /*name*/) {}
    core::FixedValue<float> FieldOfView, FocalLength;
    core::FixedValue<int> CoordinateSystem;
    core::FixedValue<core::TrackedObject*> Target;
    // Gives the same default vector for every point, so nothing can be placed on the screen by it.
    static engine::Vector3 Project(engine::Vector3) { return {}; }
};

}  // namespace render
