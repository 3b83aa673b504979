#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/enums/WorldTypes.h"
#include "element/data/TrackKinds.h"
#include "engine/objects/Listeners.h"
#include "object/motion/AnimEventData.h"

namespace element {

class ElementCombineParam;
class ElementData;
class ObjectTrackData;

using OnElementPlayEnd = engine::Delegate<void(ElementCombineParam&)>;
using OnElementTrackEnd = engine::Delegate<void(int trackIndex, ElementCombineParam&, ElementTrackType)>;
/// False calls off the tracks that wait for this one.
using OnElementHit =
    engine::Delegate<bool(std::uint32_t combineId, ElementCombineParam&, int trackIndex, ElementTrackType)>;
using OnElementBeAttacked = OnElementHit;     ///< something has reached its target
using OnElementConfigTimeHit = OnElementHit;  ///< a track's HitFrame has come

/// What copies of an ElementCombineParam take along.
struct ElementRequest {
    int ElementId = 0;

    // The caster and the target: figures by their handles, 0 for nobody. Tracks that act on nobody use the positions.
    std::uint32_t SourceId = 0, TargetId = 0;
    float SourceYaw = 0, TargetYaw = 0;  ///< degrees
    engine::Vector3 SourcePos, TargetPos;
    std::vector<std::uint32_t> TargetIds;  ///< for eThroughFly: one after another
    bool UseFlyDirection = false;          ///< flights go that way, and never arrive
    engine::Vector3 FlyDirection;
    /// Figures that lie on the ground, or will: eDropItem throws one to DropPos, eDropFly draws one to a figure.
    std::uint32_t DropItemId = 0, DropFlyId = 0;
    engine::Vector3 DropPos;
    std::vector<engine::Vector3> PosList;  ///< no track reads these two
    std::vector<float> ValueList;

    // How long and how fast. Seconds.
    float MaxTime = 5.1f;                     ///< the combine ends after that, whatever it does
    float Speed = 1;                          ///< of tracks that follow it
    float AnimSpeed = 1, OtherAnimSpeed = 1;  ///< of the caster's animations, and of the target's
    std::map<int, float> AttachTrackTimes;    ///< of eAttachPos tracks: by their place in the element, see below

    // How it looks.
    bool ScaleWithObject = true;  ///< as large as the figure that it acts on, where the track wants that too
    float ScaleAdd = 0, Scale = 1, ScaleX = 1, ScaleZ = 1;
    core::WorldType WorldType = core::WorldType::eTrueWorld;
    std::uint32_t ObjectFlags = 0;  ///< see DisplayInfo::m_uROVMask
    static constexpr int kNoOverride = -32768;
    int AttachOverride = kNoOverride;  ///< takes the place of what tracks say, see DisplayInfo::m_nRenderParam
    /// Resources, by their names in the table of features, in place of those that the tracks name.
    std::string FlyResName, LinearFlyResName, SplineFlyResName, SpecialFlyResName, LinkObjectResName, LightningResName,
        AttachPosResName, AttachBoneResName, WeaponRotResName;

    // What the manager makes of it.
    bool Force = false;             ///< also where too many play already
    bool ForceSound = false;        ///< sounds are heard even if the player's own figure takes no part
    bool CaptureOnPrepare = false;  ///< things start from where the figures are now, not when their track begins

    // Who wants to know. The numbers are those by which scripts know their callbacks.
    OnElementPlayEnd PlayEndCallback;
    OnElementTrackEnd TrackEndCallback;
    OnElementBeAttacked BeAttackedCallback;
    OnElementConfigTimeHit HitCallback;
    object::EventCallback AnimEventEndCallback, AnimEventCallback;
    int PlayEndCallbackId = 0, TrackEndCallbackId = 0, BeAttackedCallbackId = 0, HitCallbackId = 0,
        AnimEventEndCallbackId = 0;
};

/// What belongs to one combine alone.
struct ElementOwnState {
    float BlankTimeCut = 0;      ///< seconds by which all tracks begin and end earlier
    bool DelayByFrames = false;  ///< tracks that change a figure begin a frame later
    engine::Vector3 LinearFlyOffset;
    std::uint32_t CombineId = 0;
    bool Limited = false;  ///< too many play already: this one hits as always, but shows hardly anything
    /// Told of each SetPosition.
    engine::Listeners<engine::Vector3> _SetPostition;
};

/// Everything that the caller decides about one element that plays: who, where, how large, how fast, and who is told.
///
///     const auto param = ElementCombineParam::Take();
///     param->ElementId = kFlare;
///     param->SourceId = keeper, param->TargetId = ship;
///     param->BeAttackedCallback = {this, &Harbour::OnSignal};
///     ElementCombineManager::Instance->CreateCombine(param, true);
///
/// It goes back to its pool when the last holder lets go. Whoever gave it to a combine only reads it from then on,
/// and moves it with SetPosition.
class ElementCombineParam : public core::PooledObject, public ElementRequest, public ElementOwnState {
    ENGINE_TYPE(ElementCombineParam);

public:
    ElementCombineParam();
    static std::shared_ptr<ElementCombineParam> Take();

    /// Moves what stands at a position, in games of type 4.
    void SetPosition(engine::Vector3 position) { _SetPostition.Tell("a new position of an element", position); }
    /// "1,500,4,250": the track at place 1 ends after 500 milliseconds, that at place 4 after 250. Anything that is no
    /// number takes all times away.
    void SetAttachTrackTimes(const std::string& text, const ElementData& element);

    /// The resource that a track shows: its own, or what takes its place. 0 for none.
    int GetResId(const ObjectTrackData& track) const;
    /// Empty where the track keeps its own.
    const std::string& GetReplaceResName(ElementTrackType kind) const;

    void Initialize() override;
    void Destroy() override { Initialize(); }
    void CopyTo(core::TrackedObject* target, bool copyFlag) const override;
    std::shared_ptr<core::TrackedObject> NewInstance() const override { return Take(); }
};

}  // namespace element
