#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/enums/ModelParts.h"
#include "cutscene/data/CutSceneCtrlData.h"
#include "cutscene/data/CutSceneEnums.h"
#include "engine/maths/Geometry.h"

namespace cutscene {

/// What an item is like from a time on. Times are seconds from the start of the cut-scene.
///
/// The keys of each type form a KeyChain, in the order of time. Each class has one list of its values, `Transfer`,
/// by which files are read and written.
class CutSceneKeyBase {
public:
    virtual ~CutSceneKeyBase() = default;

    float KeyTime = 0;
    float interpolationCoe = 0;  ///< times the seconds since the key is how far the next one is reached, 0 to 1
    const CutSceneKeyBase* Next = nullptr;

    /// It moves on until the next key.
    virtual bool NeedInterpolate() const { return Next != nullptr; }
    virtual float GetInterpolation(float time) const { return (time - KeyTime) * interpolationCoe; }
    virtual void Modify(const CutSceneCtrlData& /*place*/) {}
    virtual void Transfer(core::QelmarStream& stream, int version);
};

/// Its item stands still for a while.
struct CutSceneStopNode {
    float BeginTime = 0, Duration = 0;
    float EndTime() const { return BeginTime + Duration; }
};

class CutScenePositionKey : public CutSceneKeyBase {
public:
    static constexpr std::size_t MaxPointCount = 3;
    /// Where it is, and up to two points that bend the way to the next key. A key with more or none moves nothing.
    std::vector<engine::Vector3> Points;
    CutSceneTransitionMode TransitionMode = CutSceneTransitionMode::eSmooth;
    std::vector<CutSceneStopNode> StopNodes;
    float TotalStopTime = 0;

    bool IsValid() const { return !Points.empty() && Points.size() <= MaxPointCount; }
    /// 0 with stops: whoever moves the item passes over them.
    float GetInterpolation(float time) const override;
    void Modify(const CutSceneCtrlData& place) override;
    void Transfer(core::QelmarStream& stream, int version) override;
};

class CutSceneScaleKey : public CutSceneKeyBase {
public:
    engine::Vector3 Scale = engine::kOne;
    CutSceneTransitionMode TransitionMode = CutSceneTransitionMode::eSmooth;

    void Transfer(core::QelmarStream& stream, int version) override;
};

class CutSceneRotateKey : public CutSceneKeyBase {
public:
    CutSceneDirType DirType = CutSceneDirType::eEulerKey;
    engine::Vector3 EulerAngles;  ///< degrees
    int LookRoleID = 0;
    engine::Vector3 LookOffset;
    CutSceneTransitionMode TransitionMode = CutSceneTransitionMode::eSmooth;

    void Modify(const CutSceneCtrlData& place) override;
    void Transfer(core::QelmarStream& stream, int version) override;
};

/// A direction in another form. No type of key makes one, so no file has any.
class CutSceneQuaternionKey : public CutSceneKeyBase {
public:
    engine::Quaternion Rotation;
};

/// Changes nothing that is seen.
class CutSceneColorKey : public CutSceneKeyBase {
public:
    engine::Color Color = engine::kWhite;

    void Transfer(core::QelmarStream& stream, int version) override;
};

class CutSceneAnimKey : public CutSceneKeyBase {
public:
    int AnimID = 0;
    std::string AnimName;
    float AnimBlendTime = 0;
    /// A figure of its own that carries the role. 0 for none.
    int RideDisplayID = 0, RideAnimID = 0;
    std::string ExtraName, RideAnimName;
    float PlayLength = 0;  ///< a rider gets off after so many seconds; 0 for never

    void Transfer(core::QelmarStream& stream, int version) override;
};

struct CutSceneEquipKeyData {
    EquipKeyAction Type = EquipKeyAction::eNone;
    core::eBoneName PartType = core::eBoneName::eWeapon_l;
    std::string Name;
    int ID = 0;  ///< of a resource, or of a row of the display table
};
class CutSceneEquipKey : public CutSceneKeyBase {
public:
    std::vector<CutSceneEquipKeyData> EquipActions;

    void Transfer(core::QelmarStream& stream, int version) override;
};

/// A recorded flight of the camera.
class CutSceneCamAnimClipKey : public CutSceneKeyBase {
public:
    std::string SourceName, AnimClipName;
    int AnimClipID = 0;
    /// Afterwards the camera goes on to the next keys or the next clip: InType says how it moves, OutType how it turns.
    CutSceneTransitionMode InType = CutSceneTransitionMode::eSmooth, OutType = CutSceneTransitionMode::eSmooth;
    bool bUseCtrlData = false;  ///< the clip has a place of its own
    engine::Vector3 Offset;
    float YRotAngle = 0;
    /// At its first and its last moment.
    engine::Vector3 ClipBeginPos, ClipEndPos, ClipBeginAngle, ClipEndAngle;
    float ClipTimeLen = 0;
    float interpolationCoePos = 0, interpolationCoeRot = 0;
    float ClipTimeEnd() const { return KeyTime + ClipTimeLen; }
    const CutSceneCamAnimClipKey* NextClip() const { return static_cast<const CutSceneCamAnimClipKey*>(Next); }

    /// The keys that follow it. Not in the file.
    const CutScenePositionKey* positionAfter = nullptr;
    const CutSceneRotateKey* rotationAfter = nullptr;

    bool NeedInterpolate() const override { return Next || positionAfter || rotationAfter; }
    float GetInterpolation(float) const override { return 0; }
    void Modify(const CutSceneCtrlData& place) override;
    void Transfer(core::QelmarStream& stream, int version) override;
};

/// Keys of cameras know the clip that begins after them. Not in the file.
template <class Key>
class BeforeClip : public Key {
public:
    const CutSceneCamAnimClipKey* NextClip = nullptr;
    bool NeedInterpolate() const override { return NextClip || Key::NeedInterpolate(); }
};
using CutSceneCamPosKey = BeforeClip<CutScenePositionKey>;
using CutSceneCamRotKey = BeforeClip<CutSceneRotateKey>;

/// How a text appears letter by letter. Times are seconds.
struct CutSceneTypewriterInfo {
    float CharsPerSecond = 0, FadeInTime = 0;
    float DelayOnPeriod = 0, DelayOnComma = 0, DelayOnNewLine = 0;
};
/// Nobody shows it: the scripts write into the window that they are told of.
class CutSceneUITextKey : public CutSceneKeyBase {
public:
    std::string Text;
    bool AddMode = false, IsUseTypewriter = false;
    CutSceneTypewriterInfo TypeWriterInfo;

    void Transfer(core::QelmarStream& stream, int version) override;
};

/// All keys of one type. Whoever changes the list links it again.
class KeyChain {
public:
    virtual ~KeyChain() = default;
    virtual std::unique_ptr<KeyChain> Clone() const = 0;
    /// Null while there are none.
    virtual CutSceneKeyBase* Head() = 0;
    virtual CutSceneKeyBase* End() = 0;
    virtual void Link() = 0;
    virtual void Modify(const CutSceneCtrlData& place) = 0;
    /// With their count.
    virtual void Transfer(core::QelmarStream& stream, int version) = 0;
};

template <class Key>
class KeysOf : public KeyChain {
public:
    std::vector<Key> keys;

    std::unique_ptr<KeyChain> Clone() const override { return std::make_unique<KeysOf>(*this); }
    Key* Head() override { return keys.empty() ? nullptr : &keys.front(); }
    Key* End() override { return keys.empty() ? nullptr : &keys.back(); }
    void Link() override {
        const CutSceneKeyBase* next = nullptr;
        for (auto key = keys.rbegin(); key != keys.rend(); next = &*key++) key->Next = next;
    }
    void Modify(const CutSceneCtrlData& place) override {
        for (Key& key : keys) key.Modify(place);
    }
    void Transfer(core::QelmarStream& stream, int version) override;
};

/// Keys of cameras have classes of their own. Null for a type that there isn't, which is logged.
std::unique_ptr<KeyChain> CreateKeyData(CutSceneKeyType type, bool ofCamera);

}  // namespace cutscene
