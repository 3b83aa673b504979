#pragma once

#include "core/animation/AnimRecords.h"
#include "resource/stored/ComponentInst.h"

namespace resource {

class CameraConstructor : public ComponentConstructor {
    ENGINE_TYPE(CameraConstructor);

public:
    bool enabled = false;
    int cameraType = 0;
    float farClipPlane = 0, nearClipPlane = 0;
    bool allowHDR = false, allowMSAA = false;
    int clearFlags = 0;
    engine::Color background;
    float depth = 0;
    bool orthographic = true;
    float size = 0;  ///< orthographic, or else the field of view
    engine::Rect pixelRect, rect;
    int cullingMask = 0;

    engine::Component* Instantiate(engine::Node& node, core::CameraLayer layer, InstantiateContext& context) override;

protected:
    bool CustomData(core::QelmarStream& stream) override;
};

/// An animation that holds its clips itself and plays the first one.
class AnimationConstructor : public ComponentConstructor {
    ENGINE_TYPE(AnimationConstructor);

public:
    int cullingMode = 0;  ///< 0 always plays, any other number while it is seen
    std::vector<core::AnimClipData> clips;

    engine::Component* Instantiate(engine::Node& node, core::CameraLayer layer, InstantiateContext& context) override;
    NodeComponentType GooCompType() const override { return NodeComponentType::eAnimation; }
    void Destroy() override;

protected:
    bool CustomData(core::QelmarStream& stream) override;

private:
    std::vector<engine::AnyHandle> made_;
};

}  // namespace resource
