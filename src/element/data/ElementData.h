#pragma once

#include "element/data/FrameKeysEx.h"
#include "element/data/TrackData.h"

namespace element {

/// What an element asks of whoever plays it.
class ElementSettings : public ElementDataRecord {
public:
    bool RequiresTarget = false, RequiresSource = false;
    bool ExtraFlag1 = false, ExtraFlag2 = false;
    float MinBlankTime = ElementDataConst::kPlayTime;  ///< seconds

    void Transfer(RecordStream& stream) override;
};

/// An element: a skill, a blow, a firework, as a set of tracks that are timed against each other.
class ElementData : public ElementDataRecord {
public:
    int Id = 0;
    std::string Name, Description;
    float MaxPlayTime = 5;  ///< seconds
    bool PlayForever = false;
    bool Loop = false;            ///< starts over when all tracks have ended
    bool CasterDependent = true;  ///< what it needs depends on its figures
    int GroupId = 0;              ///< its limit is shared with others of the group; 0 for none
    ElementSettings Settings;
    std::vector<std::shared_ptr<const TrackData>> Tracks;
    /// Of the track at the same place. None, and missing ones, have no keys.
    std::vector<std::shared_ptr<const TrackFrameKeys>> FrameKeys;
    std::vector<FrameKeyExSet> FrameKeysEx;  ///< not in files

    void Transfer(RecordStream& stream) override;
};

/// What others want to know of an element's main animation.
struct ElementAnimationInfo {
    float StartTime = 5, AttackTime = -1;  ///< seconds
    int ActionId = 1, SecondActionId = 10;

    void Reset() { *this = {}; }
    /// False, and nothing changed, for an element without an animation.
    bool Fill(const ElementData& element);
};

}  // namespace element
