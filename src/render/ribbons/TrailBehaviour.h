#pragma once

#include <memory>
#include <vector>

#include "engine/motion/Curve.h"
#include "engine/motion/Gradient.h"
#include "render/ribbons/EffectMaterilBehaviour.h"

namespace render {

/// A ribbon along the way that its node took: what trails and smoke trails have in common.
///
/// It keeps a short list of places, and the shader makes the ribbon of them. Only so many may be seen at a time: one
/// too many is logged and stays unseen until it is enabled again.
class RibbonBehaviour : public EffectMaterilBehaviour {
    ENGINE_TYPE(RibbonBehaviour);

public:
    RibbonBehaviour();

    bool billBoard = false;          ///< faces the camera
    float minVertexDistance = 0.1f;  ///< it has to move that far
    float Time = 0.5f;               ///< seconds until a place is forgotten
    int segementNum = 10;
    std::shared_ptr<engine::Curve> width;      ///< from the newest place at 0 to the oldest at 1
    std::shared_ptr<engine::Gradient> colors;  ///< likewise
    bool AutoDestruct = false;                 ///< ends `Time` after its start; smoke doesn't
    bool UVForceExpand = true;                 ///< a short ribbon shows the whole texture, too
    float AutoResetDistance = 2;               ///< a jump that far begins a new ribbon

    /// Begins a new ribbon with the next frame.
    virtual void Reset();
    bool IsShown() const { return isActive_; }

    void CloneTo(QelmarBehaviour* target) const override;
    void OnEnable() override;
    void OnDisable() override;
    void Update() override;

protected:
    struct TrailPoint {
        engine::Vector3 position, side;
        double time = 0;
        engine::Vector3 shake{};  ///< where smoke drifts to
    };
    struct Limits {
        int segments;
        int shown;  ///< at a time
        const char* message;
    };
    virtual Limits GetLimits() const = 0;
    virtual int& ShownCount() const = 0;
    virtual engine::Handle<engine::Material> PrepareMaterial() { return material; }
    /// Before a new place is taken. False leaves the ribbon as it is.
    virtual bool Advance(double /*now*/) { return true; }
    /// May move the place aside.
    virtual void Shake(TrailPoint& /*point*/) {}
    virtual engine::Vector3 SideOfRibbon() const = 0;
    /// How often the joints' texture coordinates are to be stretched.
    virtual void WriteUvScale(float scale) = 0;
    virtual void ApplyColorsAndWidths() = 0;

    int Segments() const { return static_cast<int>(positions_.size()) / 2 - 1; }
    /// Where a place lies in `width` and `colors`.
    float PartOf(int point) const {
        return point < std::ssize(points_) ? 1 - static_cast<float>(point) / static_cast<float>(points_.size()) : 0;
    }
    /// Across the last movement, as seen from above or, for one that faces it, from the camera.
    engine::Vector3 AcrossWay(engine::Vector3 otherwise) const;
    void SetHalfWidth(int joint, float halfWidth);

    std::vector<TrailPoint> points_;  ///< the oldest first
    engine::Vector3 movement_;        ///< the last one
    double startTime_ = 0;
    /// Two corners for each joint. The shader finds its place in the normal, and side and half width in the tangent.
    std::vector<engine::Vector3> positions_, normals_;
    std::vector<engine::Vector4> tangents_;
    std::vector<engine::Color> meshColors_;

private:
    void EnsureRenderer();
    void ValidateSettings();
    void BuildMesh();
    bool AddPoint(double now);
    bool RebuildPoints(double now);

    engine::Vector3 lastPlace_;
    double lastTime_ = 0, interval_ = 0.01;
    bool isCounted_ = false, isActive_ = false, hasChanged_ = false;
};

class TrailBehaviour : public RibbonBehaviour {
    ENGINE_TYPE(TrailBehaviour);

public:
    static constexpr int S_MAX_NUM_VALUE = 41;  ///< joints

    int GetTypeCode() const override;
    void Update() override;

protected:
    Limits GetLimits() const override;
    int& ShownCount() const override { return s_shown; }
    engine::Vector3 SideOfRibbon() const override;
    void WriteUvScale(float scale) override;
    void ApplyColorsAndWidths() override;

private:
    /// What the mesh's colours and widths were read from.
    struct Source {
        std::size_t points = 0;
        const engine::Gradient* colors = nullptr;
        const engine::Curve* width = nullptr;
        const engine::Mesh* mesh = nullptr;
        friend bool operator==(const Source&, const Source&) = default;
    };
    static inline int s_shown = 0;
    Source source_;
};

/// Wobbles aside, grows thin and fades.
class SmokeTrailBehaviour : public RibbonBehaviour {
    ENGINE_TYPE(SmokeTrailBehaviour);

public:
    static constexpr int S_MAX_NUM_VALUE = 21, s_MaxDrawNumGameObject = 5;

    // Each update takes away so much for each second since the start.
    float WidthDecline = 0, GlobalAlphaDecline = 0;
    float SegmentAlphaDecline = 0;  ///< of each place, by its own age
    float WidthShakeStrong = 0;     ///< world units
    bool WidthSinShake = true;      ///< else at random
    bool WidthShakeIngoreY = true;  ///< drifts on the level
    int WidthSinCycle = 4;          ///< places for half a wave
    float WidthShakeSpeed = 1.3f;   ///< how fast places drift
    bool StartRandomAngle = false;

    int GetTypeCode() const override;
    void CloneTo(QelmarBehaviour* target) const override;
    void Reset() override;
    void OnDestroy() override;

protected:
    Limits GetLimits() const override;
    int& ShownCount() const override { return s_shown; }
    engine::Handle<engine::Material> PrepareMaterial() override;
    bool Advance(double now) override;
    void Shake(TrailPoint& point) override;
    engine::Vector3 SideOfRibbon() const override;
    void WriteUvScale(float scale) override;
    void ApplyColorsAndWidths() override;

private:
    static inline int s_shown = 0;
    engine::Handle<engine::Material> ownMaterial_;
    std::vector<engine::Vector4> drifts_;
    double now_ = 0;
    float widthFactor_ = 1, fade_ = 0;
    int shakes_ = 0;
};

}  // namespace render
