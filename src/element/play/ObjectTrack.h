#pragma once

#include "element/play/ElementTrack.h"
#include "element/play/FrameKeyLerpManager.h"
#include "element/play/OwnedObject.h"

namespace element {

/// A track that puts one thing of its own into the scene: an effect, a projectile, a sound. It has the thing shown and
/// hidden with the combine, plays the track's frame keys on it where that is wanted, and takes it away at its end.
///
///     bool SparkTrack::Begin() {
///         const auto& record = Record<SparkTrackData>();
///         return CreateObject({.resId = Param().GetResId(record), .position = GetParamPosition(record.OnSource)});
///     }
///     bool SparkTrack::OnUpdate(float step) {
///         if (Object().IsReady()) Object()->SetPos(...);
///         return true;
///     }
///
/// Its record derives from ObjectTrackData.
class ObjectTrack : public ElementTrack {
public:
    using ElementTrack::ElementTrack;

    bool IsFinished() const override { return ElementTrack::IsFinished() || Record<ObjectTrackData>().ResId == 0; }

protected:
    // ---- Its thing ----

    struct NewObject {
        int resId = 0;
        engine::Vector3 position{};
        engine::Vector3 offset{};      ///< turned and scaled with the figure where withObjectScale says so
        bool withObjectScale = false;  ///< as large as the figure that the track acts on
        bool useYaw = true;            ///< in the track's direction, else in none
        bool withFrameKeys = false;
    };
    /// True also where it is there already, so that a Begin that is called again needs no check. False where there
    /// can't be such a thing; that is logged once a round.
    bool CreateObject(const NewObject& wish);
    /// The same for an info that the kind has made: it says what and where.
    bool SetupCreatedObject(std::shared_ptr<render::DisplayInfo> info, const NewObject& wish);
    /// The kind can be asked for by Object()->... as long as Object() isn't none.
    const OwnedObject& Object() const { return object_; }
    /// Its node is there. Not called any more once the track has ended.
    virtual void OnObjectCreated() {}

    void OnFrameKeys(float time, float step) override;
    void RefreshVisible() override;
    void OnDestroy(bool restore) override;

    // ---- Places ----

    /// The one that the caller gave for the caster or for the target.
    engine::Vector3 GetParamPosition(bool useSource) const { return useSource ? Param().SourcePos : Param().TargetPos; }
    /// Of a figure's mount point. For nobody it is GetParamPosition. False, and nothing changed, while the figure isn't
    /// there.
    bool GetPosition(const Figure& figure, bool useSource, core::eBoneName bone, engine::Vector3& position);

    /// From where, or to where, something flies.
    struct FlightEnd {
        const Figure& figure;  ///< nobody for a position of the caller's
        float yaw = 0;         ///< degrees
    };
    FlightEnd ResolveSourceObject(FlyPathKind mode);
    FlightEnd ResolveTargetObject(FlyPathKind mode);

private:
    enum class Side { eNobody, eTrack, eOther };
    FlightEnd EndAt(Side side, const char* missing);
    void OnNodeReady(object::DisplayElement&, int, const std::shared_ptr<engine::Record>&);

    OwnedObject object_;
    FrameKeyLerpManager keyPlayer_;
    bool isHopeless_ = false;  ///< there can't be such a thing
};

}  // namespace element
