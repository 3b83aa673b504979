#pragma once

#include <memory>
#include <string>

#include "core/enums/ModelParts.h"
#include "element/data/ElementDataRecord.h"
#include "element/data/TrackKinds.h"
#include "engine/maths/Vector.h"

namespace element {

/// One track of an element: what happens, to whom and when. Each kind adds fields of its own.
class TrackData : public ElementDataRecord {
public:
    ElementTrackType Kind = ElementTrackType::eNone;  ///< set by Create

    bool OnSource = true;       ///< it acts on the caster, else on the target
    bool ValueOnSource = true;  ///< whose direction it uses
    /// Seconds from the element's start. They pass faster with the caller's speed where it follows that.
    float StartTime = 0, EndTime = 0;
    bool UseCombineSpeed = true;
    bool Enabled = true;
    int TrackIndex = -1;      ///< its name: for links, and in reports of hits
    int LinkTrackIndex = -1;  ///< the one that it waits for; -1 for none
    TrackLinkType LinkType = TrackLinkType::eNone;
    int HitFrame = -1;  ///< when it hits, in thirtieths of a second; -1 and 0 for never
    bool AuxFlag = true;

    float duration() const { return EndTime - StartTime; }
    bool CanPlayForever() const { return !HasTrait(Kind, kOnceOnly); }
    bool IsEndless() const { return HasTrait(Kind, kEndless); }
    int GetStartDelayFrames() const { return HasTrait(Kind, kDelayed) ? 1 : 0; }

    void Transfer(RecordStream& stream) override;

    /// With its defaults. None for a kind that nobody has registered, see ElementTrackFactory.
    static std::shared_ptr<TrackData> Create(ElementTrackType kind);
    std::shared_ptr<TrackData> Clone() const;
    /// The other one is of the same kind.
    void CopyTo(TrackData& target) const;
    /// Each kind's class, once.
    struct Class {
        std::shared_ptr<TrackData> (*make)() = nullptr;
        void (*copy)(const TrackData& from, TrackData& to) = nullptr;
    };
    static void Register(ElementTrackType kind, Class type);

    /// A whole track, with the number of its kind before it.
    static void TransferAny(RecordStream& stream, std::shared_ptr<const TrackData>& track);
};

/// A track that shows something of its own, or plays a sound.
class ObjectTrackData : public TrackData {
public:
    int ResId = 0;        ///< 0: the track does nothing
    std::string ResName;  ///< the same in the table of features
    bool ScaleWithObject = true;
    bool AllowResReplace = true;  ///< the caller may choose another resource: see ElementCombineParam::GetResId

    void Transfer(RecordStream& stream) override;
};

/// What a track shows hangs on a figure, or begins there.
class AttachBoneTrackData : public ObjectTrackData {
public:
    engine::Vector3 AttachOffset;
    bool ScaleByModel = true;
    core::eBoneName AttachPoint = core::eBoneName::eEffect;
    bool AttachFlag = true, AttachOption = true, AttachFlag2 = false;
    int AttachMode = 0;  ///< see DisplayAttachInfo::m_nRenderValue
    float GrowScale = 0;
    bool UseGrowScale = false;

    void Transfer(RecordStream& stream) override;
};

/// A figure plays an animation event. Others read it too, to know what an element asks of its figures.
class AnimationTrackData : public TrackData {
public:
    int ActionId = 1;
    int SecondActionId = 10;  ///< the event
    float AnimSpeedScale = 1;
    int EventEndFrame = 0;  ///< above 0, it freezes at the end of an event that nothing follows; no other effect

    void Transfer(RecordStream& stream) override;
};

/// No track has these two.
class AttachOffsetRecordA : public AttachBoneTrackData {
public:
    engine::Vector3 Offset;
    void Transfer(RecordStream& stream) override;
};
class AttachOffsetRecordB : public AttachOffsetRecordA {
public:
    core::eBoneName Bone = core::eBoneName::eEffect;
    void Transfer(RecordStream& stream) override;
};

}  // namespace element
