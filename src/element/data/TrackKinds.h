#pragma once

#include <string>
#include <string_view>

namespace element {

/// What a track of an element does. Files store the numbers.
enum class ElementTrackType : int {
    eNone = 0,
    eAttachBone = 1,
    eAttachPos = 2,
    eSound = 3,
    eFly = 4,
    eLinkObject = 5,
    eKnockBack = 6,
    eAniamtion = 7,
    eSlowMotion = 8,
    eColorEx = 9,
    eAfterImage = 10,
    eHide = 11,
    eCameraEffect = 12,
    eSplineFly = 13,
    eMove = 14,
    eSpiral = 15,
    eBlur = 16,
    eDistortion = 17,
    eFootPrint = 18,
    ePostSprite = 19,
    eSceneLight = 20,
    eHeadTitle = 21,
    eLinerFly3D = 22,
    eInverseVisible = 23,
    eObjectRotate = 24,
    eRandomFly = 25,
    eCharge = 26,
    eTeleport = 27,
    eLightingBolt = 28,
    eDisplayDead = 29,
    eDropFly = 30,
    eWeaponRot = 31,
    eSpecialFly = 32,
    eAttackedShake = 33,
    eDropItem = 34,
    eObjectScale = 35,
    eThroughFly = 36,
    eKnockBack2D = 37,
    eRandomFly2D = 38,
    ePostEffect = 39,
    eFollowObject = 40,
    eFlyVarySpeed = 41,
    eDissolveAttachBone = 42,
    eDissolveAttachPostion = 43,
    eSplineFly3D = 44,
};

/// What every track of a kind has in common. The table in TrackKinds.cpp has a row for each kind.
enum TrackTraits : unsigned {
    kEndless = 1,    ///< it ends when it has arrived, not by the clock, and then reports that its target is hit
    kOnceOnly = 2,   ///< an element that plays forever doesn't lengthen it
    kDelayed = 4,    ///< waits a frame where the caller asks for a delay by frames
    kMutes = 8,      ///< shows nothing where its element is shown too often already
    kHitsLate = 16,  ///< its HitFrame counts for nothing, since it hits when it arrives

    kIn3D = 32,
    kIn2D = 64,
    kUnused = 128,  ///< tools don't offer it
};
bool HasTrait(ElementTrackType kind, TrackTraits trait);

/// The names of the kinds, for tools and logs.
class ElementTrackTypeNames {
public:
    /// eNone for an unknown number.
    static ElementTrackType ToKind(int value);
    /// "nullres" for an unknown kind.
    static std::string_view KeyName(ElementTrackType kind);
    static std::string_view DisplayName(ElementTrackType kind);
    static std::string_view Description(ElementTrackType kind);
    /// Of the kinds up to 43, with a comma behind each.
    static std::string KeyNameList();
    /// -1 for an unknown name. Kinds 23, 24, 39 and 41 are known by other names than KeyName gives.
    static int KindFromName(std::string_view name);

    static bool IsExcludedKind(ElementTrackType kind) { return HasTrait(kind, kUnused); }
    static bool IsKindFor3D(ElementTrackType kind) { return HasTrait(kind, kIn3D) && !IsExcludedKind(kind); }
    static bool IsKindFor2D(ElementTrackType kind) { return HasTrait(kind, kIn2D) && !IsExcludedKind(kind); }
};

// ---- What the fields of tracks say. The functions take what files store; unknown numbers mean the value that is named
// first, and are logged where the function says so. ----

/// Names notwithstanding: eLinkStart begins when the linked track has ended, eLinkEnd together with it.
enum class TrackLinkType : int { eLinkStart = 0, eNone = -1, eLinkEnd = 1 };
TrackLinkType ToLinkType(int value);

enum class FrameKeyChannelKind : int { eNone = 0, eRotation = 1, eScale = 2, eOffset = 3 };
FrameKeyChannelKind ToChannelKind(int value);

enum class FrameKeyValueType : int { eFloat = 0, eVector2 = 1, eVector3 = 2, eVector4 = 3 };
/// Logs unknown numbers.
FrameKeyValueType ToValueType(int value);

enum class ElementScaleMode : int { eOneScale = 0, eNumScale = 1, eGridRepeat = 2 };
ElementScaleMode ToScaleMode(int value);

enum class LinkTargetMode : int { eLink2Obj = 1, eLink2Pos = 0 };
LinkTargetMode ToLinkTargetMode(int value);

enum class SplineBlendMode : int { eSinToLiner = 0, eLinerToSin = 1 };
SplineBlendMode ToSplineBlendMode(int value);

/// From where to where something flies: positions that the caller gives, or figures. "Src" is the one that the track
/// acts on, "Dest" the other one.
enum class FlyPathKind : int {
    eSrc2Dest = 3,
    ePos2Pos = 0,
    ePos2Dest = 1,
    eSrc2Pos = 2,
    eDest2Src = 4,
    eSrc2Src = 5,
    eDest2Dest = 6,
};
/// Logs unknown numbers.
FlyPathKind ToFlyPathKind(int value);

enum class TrackHitKind : int {
    eCollideTarObj = 0,      ///< it has reached its target
    eCollideConfigTime = 1,  ///< its HitFrame has come
};
enum class TrackRunState : int { eWaitingInit = 0, eWaitingStart = 1, eRuning = 2, eComplete = 3 };

}  // namespace element
