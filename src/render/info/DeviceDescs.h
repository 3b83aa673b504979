#pragma once

#include <memory>
#include <span>
#include <string>

#include "core/config/GameConfig.h"
#include "core/objects/RenderContext.h"
#include "core/objects/TrackedObject.h"

/// What an older display layer drew with. The engine does its work now: these answer whoever asks, and do nothing.
namespace render {

class BufferDesc {
public:
    virtual ~BufferDesc() = default;
    virtual void Upload(std::span<const float>, int) {}
    virtual void Bind(core::RenderContext&, int, int) {}
    virtual std::shared_ptr<core::TrackedObject> GetHandle() const { return nullptr; }
    virtual void Unbind(core::RenderContext&) {}
    std::string BufferFormat() const { return {}; }
    int BUFFERID() const { return 0; }
};
using StubGpuBuffer = BufferDesc;

struct RenderDeviceDesc {
    static constexpr int Width = 0, Height = 0, AntiAlias = 0, BackGrouudColor = 0;
    static constexpr bool Visible = false, BufferClear = false, BackBufferEnableDepthAndStencil = false;
    static constexpr bool IsReady = true;
    static std::string DriverInfo() { return {}; }
    static engine::Rect ViewPort() { return core::GameConfig::PhoneSafeArea(); }
};

struct CameraDesc {
    static constexpr float FieldOfView = 0, FocalLength = 0;
    static constexpr int CoordinateSystem = 0;
    static engine::Vector3 Project(engine::Vector3) { return {}; }
};

}  // namespace render
