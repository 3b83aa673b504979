/*
 * Reads and writes the keys of cut-scene items, moves them to another place, and makes the chain
 * for a key type. KeysOf transfers a whole chain, first the count and then key after key; each key
 * lets the base class handle its time and interpolation first and goes on with its own values,
 * some of them only from a certain file version on. The order of these calls is the layout of the
 * file, so moving one breaks existing files. CreateKeyData decides which key class a chain holds,
 * and cameras get classes of their own for position and rotation.
 */
#include "cutscene/data/CutSceneKeys.h"

#include "core/config/GameConfig.h"
#include "core/log/FrameworkLog.h"
#include "cutscene/data/TransferEnum.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"

namespace cutscene {

using core::FrameworkLog;
using core::QelmarStream;

// ---- Their files ----

void CutSceneKeyBase::Transfer(QelmarStream& stream, int) {
    resource::Transfer(stream, KeyTime, interpolationCoe);
}

static void TransferMode(QelmarStream& stream, CutSceneTransitionMode& mode, int version) {
    // Before this version the stream has no mode at this place, so nothing is consumed and the key
    // keeps the mode it had.
    if (version >= eCutVer6_TranstionMode) TransferEnum(stream, mode, &CamAnimClipInOutType::ToType);
}

void CutScenePositionKey::Transfer(QelmarStream& stream, int version) {
    CutSceneKeyBase::Transfer(stream, version);
    resource::TransferShortList(stream, Points, [&](engine::Vector3& point) { resource::Transfer(stream, point); });
    // Only logged: the key stays in its chain, and the rest of it is still transferred.
    if (!IsValid()) engine::Log::Error("CutScenePositionKey.Load Invalid point num = " + std::to_string(Points.size()));
    TransferMode(stream, TransitionMode, version);
    resource::TransferShortList(
        stream, StopNodes, [&](CutSceneStopNode& stop) { resource::Transfer(stream, stop.BeginTime, stop.Duration); });
    if (version >= eCutVer5_StopTime) return resource::Transfer(stream, TotalStopTime);
    // Older files lack the total, so it is added up from the stops: two of 0.5 and 1.5 give 2. It
    // starts from 0 so that an earlier total isn't counted again.
    TotalStopTime = 0;
    for (const CutSceneStopNode& stop : StopNodes) TotalStopTime += stop.Duration;
}

void CutSceneScaleKey::Transfer(QelmarStream& stream, int version) {
    CutSceneKeyBase::Transfer(stream, version);
    resource::Transfer(stream, Scale);
    TransferMode(stream, TransitionMode, version);
}

void CutSceneRotateKey::Transfer(QelmarStream& stream, int version) {
    CutSceneKeyBase::Transfer(stream, version);
    // Goes first, as it decides what follows: a role and an offset, or angles. The two tangent
    // types have neither, since their direction comes from the way itself.
    TransferEnum(stream, DirType, &CutSceneDirTypeUtil::IntToType);
    if (DirType == CutSceneDirType::eTargetObject) resource::Transfer(stream, LookRoleID, LookOffset);
    if (DirType == CutSceneDirType::eEulerKey) resource::Transfer(stream, EulerAngles);
    TransferMode(stream, TransitionMode, version);
}

void CutSceneColorKey::Transfer(QelmarStream& stream, int version) {
    CutSceneKeyBase::Transfer(stream, version);
    resource::Transfer(stream, Color);
}

void CutSceneAnimKey::Transfer(QelmarStream& stream, int version) {
    CutSceneKeyBase::Transfer(stream, version);
    resource::Transfer(stream, AnimID, AnimName, AnimBlendTime, RideDisplayID, RideAnimID, ExtraName, RideAnimName);
    if (version >= eCutVer10_AnimPlayLength) resource::Transfer(stream, PlayLength);
}

void CutSceneEquipKey::Transfer(QelmarStream& stream, int version) {
    CutSceneKeyBase::Transfer(stream, version);
    resource::TransferShortList(stream, EquipActions, [&](CutSceneEquipKeyData& action) {
        // An unknown action becomes eNone without a word in the log, and its part, name and id are
        // consumed all the same, which keeps the next action in place.
        TransferEnum(stream, action.Type, &EquipKeyActionUtil::ToType);
        TransferEnum(stream, action.PartType, &core::ModelPartUtil::ToPartType);
        resource::Transfer(stream, action.Name, action.ID);
    });
}

void CutSceneCamAnimClipKey::Transfer(QelmarStream& stream, int version) {
    CutSceneKeyBase::Transfer(stream, version);
    resource::Transfer(stream, SourceName, AnimClipName, AnimClipID, ClipTimeLen);
    if (AnimClipName.empty() || ClipTimeLen <= 0)
        FrameworkLog::Warning("CutSceneCamAnimClipKey.Load Empty AnimationClip Info. name = " + AnimClipName +
                              " , timeLen = " + std::to_string(ClipTimeLen));
    // The id is checked only with the engine initialised. In develop mode a missing one is just a
    // warning, otherwise an error; the key is kept in both cases.
    if (core::GameConfig::s_bEngineInited && AnimClipID < 1) {
        const std::string text = "CutSceneCamAnimClipKey.Load AnimationClip ResID = 0 , name = " + AnimClipName;
        if (core::GameConfig::UseDevelop())
            FrameworkLog::Warning(text);
        else
            engine::Log::Error(text + ",需要在编辑器中启动引擎的情况下重新保存该文件，或者重新打包资源。");
    }
    resource::Transfer(stream, interpolationCoePos, interpolationCoeRot, ClipBeginPos, ClipEndPos, ClipBeginAngle,
                       ClipEndAngle, bUseCtrlData, Offset, YRotAngle);
    // Unlike in TransferMode, both modes are there in every version. Before version 6 each has an
    // extra short in front of it, so the old order is short, InType, short, OutType, and the short
    // must be skipped inside the loop.
    for (CutSceneTransitionMode* mode : {&InType, &OutType}) {
        int unused = 0;
        if (version < eCutVer6_TranstionMode) resource::TransferShort(stream, unused);
        TransferEnum(stream, *mode, &CamAnimClipInOutType::ToType);
    }
}

void CutSceneUITextKey::Transfer(QelmarStream& stream, int version) {
    CutSceneKeyBase::Transfer(stream, version);
    resource::Transfer(stream, Text, AddMode, IsUseTypewriter);
    // The settings of the typewriter are in the stream only when it is used; otherwise
    // TypeWriterInfo stays as it was.
    if (!IsUseTypewriter) return;
    CutSceneTypewriterInfo& info = TypeWriterInfo;
    resource::Transfer(stream, info.CharsPerSecond, info.FadeInTime, info.DelayOnPeriod, info.DelayOnComma,
                       info.DelayOnNewLine);
}

// Reading replaces all keys of the chain, which leaves pointers to the old ones dangling until
// Link has run. A count of 0 or less in the file still makes one key, and that key is read from
// the stream like any other.
template <class Key>
void KeysOf<Key>::Transfer(QelmarStream& stream, int version) {
    int count = static_cast<int>(keys.size());
    resource::TransferShort(stream, count);
    // There is always one, whatever the count says.
    if (stream.IsRead()) keys.assign(static_cast<std::size_t>(std::max(count, 1)), Key());
    for (Key& key : keys) key.Transfer(stream, version);
}

// ---- Places ----

float CutScenePositionKey::GetInterpolation(float time) const {
    // A key with stops gives 0 whatever the time; the base's interpolation counts only for keys
    // without stops.
    return StopNodes.empty() ? CutSceneKeyBase::GetInterpolation(time) : 0;
}
// Overwrites the points, so each further call moves them again.
void CutScenePositionKey::Modify(const CutSceneCtrlData& place) {
    for (engine::Vector3& point : Points) point = place.Transform(point);
}

void CutSceneRotateKey::Modify(const CutSceneCtrlData& place) {
    // Only fixed angles turn with the place. The other types take their direction from the way or
    // from a role. The sum isn't wrapped: 350 and a turn of 20 give 370.
    if (DirType == CutSceneDirType::eEulerKey) EulerAngles.y += place.YRotAngle();
}

// Moves both ends of the clip and turns them around y, so that the ends still fit each other.
// Offset and YRotAngle of the key itself are left alone.
void CutSceneCamAnimClipKey::Modify(const CutSceneCtrlData& place) {
    for (engine::Vector3* point : {&ClipBeginPos, &ClipEndPos}) *point = place.Transform(*point);
    for (engine::Vector3* angles : {&ClipBeginAngle, &ClipEndAngle}) angles->y += place.YRotAngle();
}

// ---- Chains ----

template <class Key>
static std::unique_ptr<KeyChain> MakeChain() {
    return std::make_unique<KeysOf<Key>>();
}

// A row without a third entry has a null makeForCamera, and cameras then get the common class. The
// classes chosen here must match those asked for through Keys(), whose cast throws on a mismatch:
// LinkCamClips, for one, expects CutSceneCamPosKey behind a camera's ePosition. A type without a
// row, such as eMax, is logged and gives null.
std::unique_ptr<KeyChain> CreateKeyData(CutSceneKeyType type, bool ofCamera) {
    struct Row {
        CutSceneKeyType type;
        std::unique_ptr<KeyChain> (*make)();
        std::unique_ptr<KeyChain> (*makeForCamera)() = nullptr;
    };
    using enum CutSceneKeyType;
    static constexpr Row kRows[] = {
        {ePosition, &MakeChain<CutScenePositionKey>, &MakeChain<CutSceneCamPosKey>},
        {eScale, &MakeChain<CutSceneScaleKey>},
        {eRotation, &MakeChain<CutSceneRotateKey>, &MakeChain<CutSceneCamRotKey>},
        {eColor, &MakeChain<CutSceneColorKey>},
        {eAnim, &MakeChain<CutSceneAnimKey>},
        {eEquip, &MakeChain<CutSceneEquipKey>},
        {eCamClip, &MakeChain<CutSceneCamAnimClipKey>},
        {eUIText1, &MakeChain<CutSceneUITextKey>},
        {eUIText2, &MakeChain<CutSceneUITextKey>},
    };
    for (const Row& row : kRows)
        if (row.type == type) return ofCamera && row.makeForCamera ? row.makeForCamera() : row.make();
    engine::Log::Error("CutSceneFactory.CreateKeyData Invalid Type : " +
                       (type == eMax ? "eMax" : std::to_string(static_cast<int>(type))));
    return nullptr;
}

}  // namespace cutscene
