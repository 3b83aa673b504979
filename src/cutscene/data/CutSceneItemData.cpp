/*
 * Loads, saves, copies and moves the items of a cut-scene, and counts the resources they need.
 * CreateItemData makes the item for a type; its Transfer then goes through one list of values for
 * both reading and writing, as the stream's mode demands, with the base handling times and key
 * chains and the subclass its own values. The order and conditions of these calls are the file
 * format. After reading, the virtual Link joins the keys, and a camera also ties its clips to its
 * position and rotation keys. These links are pointers into the key vectors, so Link must run
 * again once keys are added, removed or copied.
 */
#include "cutscene/data/CutSceneItemData.h"

#include <algorithm>

#include "core/config/GameConfig.h"
#include "core/log/FrameworkLog.h"
#include "cutscene/data/TransferEnum.h"
#include "element/manager/ElementCombineManager.h"
#include "engine/log/Log.h"
#include "media/sound/SoundSingleton.h"
#include "object/tables/ObjectTables.h"
#include "resource/items/ResourceManager.h"

namespace cutscene {

using core::FrameworkLog;
using core::QelmarStream;
using engine::Vector3;
using enum CutSceneKeyType;

// ---- Keys ----

CutSceneItemBaseData::CutSceneItemBaseData(const CutSceneItemBaseData& other)
    : BeginTime(other.BeginTime), EndTime(other.EndTime), type_(other.type_) {
    // The chains are owned, so each is cloned rather than shared. Linking is left to
    // ItemDataOf::Clone, because a virtual call made in this constructor would not reach the
    // camera's Link.
    for (const auto& [type, chain] : other.chains_) chains_[type] = chain->Clone();
}

// The span points to static arrays and stays valid after the call. An empty one has a meaning for
// the file as well: Transfer then leaves out the whole block of keys, its count included.
std::span<const CutSceneKeyType> CutSceneItemBaseData::InvalidKeyType() const {
    static constexpr CutSceneKeyType kOfCameras[] = {ePosition, eRotation, eCamClip},
                                     kOfObjects[] = {ePosition, eRotation, eScale, eAnim, eEquip},
                                     kOfWindows[] = {ePosition, eRotation, eScale, eColor, eUIText1, eUIText2};
    if (type_ == CutSceneItemType::eCSI_Camera) return kOfCameras;
    if (type_ == CutSceneItemType::eCSI_Object) return kOfObjects;
    if (type_ == CutSceneItemType::eCSI_UI) return kOfWindows;
    return {};
}

// The order is that of the enum numbers, since chains_ is a sorted map. An object with scale (2)
// and rotation (3) lists scale first, whereas InvalidKeyType puts rotation before scale.
std::vector<CutSceneKeyType> CutSceneItemBaseData::KeyTypeList() const {
    std::vector<CutSceneKeyType> types;
    for (const auto& [type, chain] : chains_) types.push_back(type);
    return types;
}

// Makes the chain on first use, so a mere look through Keys() or Chain() adds the type to the
// item, and Transfer would then write it. Ask ContainKey first when only reading. The type must be
// one that CreateKeyData has a row for, as the result is dereferenced.
KeyChain& CutSceneItemBaseData::Chain(CutSceneKeyType type) {
    std::unique_ptr<KeyChain>& chain = chains_[type];
    if (!chain) chain = CreateKeyData(type, type_ == CutSceneItemType::eCSI_Camera);
    return *chain;
}

void CutSceneItemBaseData::Link() {
    for (const auto& [type, chain] : chains_) chain->Link();
}

// A missing chain and a chain without a head key end the same way, in an error and null. Callers
// for whom the type is optional therefore test ContainKey first, which keeps the log quiet.
CutSceneKeyBase* CutSceneItemBaseData::GetHeadKey(CutSceneKeyType type) const {
    const auto chain = chains_.find(type);
    if (CutSceneKeyBase* key = chain == chains_.end() ? nullptr : chain->second->Head()) return key;
    engine::Log::Error("CutSceneItemBaseData.GetHeadKey invalie type = " +
                       std::string(CutSceneKeyTypeUtil::TypeToString(type)));
    return nullptr;
}
CutSceneKeyBase* CutSceneItemBaseData::GetEndKey(CutSceneKeyType type) const {
    const auto chain = chains_.find(type);
    if (CutSceneKeyBase* key = chain == chains_.end() ? nullptr : chain->second->End()) return key;
    engine::Log::Error("CutSceneItemBaseData.GetEndKey invalie type = " +
                       std::string(CutSceneKeyTypeUtil::TypeToString(type)));
    return nullptr;
}

// Accepts null, as dynamic_cast passes it on. A null key, a key of another class and a key without
// points all give the zero vector.
static Vector3 FirstPoint(const CutSceneKeyBase* key) {
    const auto* position = dynamic_cast<const CutScenePositionKey*>(key);
    return position && !position->Points.empty() ? position->Points[0] : Vector3();
}
Vector3 CutSceneItemBaseData::GetInitialPos() const {
    if (ContainKey(ePosition)) return FirstPoint(GetHeadKey(ePosition));
    FrameworkLog::Warning("CutSceneItemBaseData.GetInitialPos， 没有添加kq位置关键帧！");
    return {};
}
// Takes the first point of the last key. There is no ContainKey test as in GetInitialPos, so an
// item without positions gets an error from GetEndKey, and the zero vector.
Vector3 CutSceneItemBaseData::GetEntPos() const {
    return FirstPoint(GetEndKey(ePosition));
}
Vector3 CutSceneItemBaseData::GetInitialRot() const {
    const auto* key = ContainKey(eRotation) ? dynamic_cast<CutSceneRotateKey*>(GetHeadKey(eRotation)) : nullptr;
    if (!key) FrameworkLog::Warning("CutSceneItemBaseData.GetInitialRot has no rotation key");
    return key ? key->EulerAngles : Vector3();
}

// ---- Every item ----

void CutSceneItemBaseData::Modify(const CutSceneCtrlData& place) {
    for (const auto& [type, chain] : chains_) chain->Modify(place);
}

// The layout is both times, a short with the number of chains, then for each chain its type as a
// short and its keys. In reading, a type that comes twice lands in the same chain, and the later
// keys replace the earlier ones.
void CutSceneItemBaseData::Transfer(QelmarStream& stream, int version) {
    resource::Transfer(stream, BeginTime, EndTime);
    // Skills, weather, sounds and shakes stop here: their own values follow the times directly,
    // without even a count of 0.
    if (InvalidKeyType().empty()) return;
    int blocks = static_cast<int>(chains_.size());
    resource::TransferShort(stream, blocks);
    if (!stream.IsRead()) {
        for (auto& [type, chain] : chains_) {
            stream.WriteShortByInt(static_cast<int>(type));
            chain->Transfer(stream, version);
        }
        return;
    }
    for (; blocks > 0; --blocks) Chain(CutSceneKeyTypeUtil::ToType(stream.ReadShort())).Transfer(stream, version);
    // Comes after all chains are read, because a camera's Link joins keys of different chains. It
    // needs nothing of the subclass's own values, which are read later.
    Link();
}

// ---- Cameras ----

void CameraCutSceneData::SetFov(float degrees) {
    // The flag follows the value. With CamProperty 1, SetFov(45) gives 1 | 2 = 3; SetFov(-5) then
    // logs an error, stores 0 and goes back to 1. Transfer handles Fov only while the flag is set.
    if (degrees <= 0) engine::Log::Error("CameraCutSceneData.Fov.set 无效的数值 " + std::to_string(degrees));
    Fov = std::max(degrees, 0.0f);
    CamProperty = degrees > 0 ? CamProperty | CameraPropertyFlags::Fov : CamProperty & ~CameraPropertyFlags::Fov;
}
void CameraCutSceneData::SetOrthSize(float size) {
    if (size <= 0) engine::Log::Error("CameraCutSceneData.OrthSize.set 无效的数值 " + std::to_string(size));
    OrthSize = std::max(size, 0.0f);
    CamProperty = size > 0 ? CamProperty | CameraPropertyFlags::OrthSize : CamProperty & ~CameraPropertyFlags::OrthSize;
}

void CameraCutSceneData::Transfer(QelmarStream& stream, int version) {
    // Older files have a string and a number ahead of the times. They are dropped, but must be
    // consumed, or everything after them would be read from the wrong place.
    if (version < eCutVer2_CamAnimClip) {
        std::string unused;
        int alsoUnused = 0;
        resource::Transfer(stream, unused, alsoUnused);
    }
    CutSceneItemBaseData::Transfer(stream, version);
    // The mask goes first because it decides which values follow. With 6 (Fov 2 and OrthSize 4)
    // the stream holds OrthSize, then Fov, and nothing else; in reading, the other members keep
    // the values they had. The order below is that of the file, not of the bits.
    resource::TransferShort(stream, CamProperty);
    const auto transferIf = [&](int mask, auto& value) {
        if (HasProperty(mask)) resource::Transfer(stream, value);
    };
    transferIf(CameraPropertyFlags::Orthographic, bOrthographic);
    transferIf(CameraPropertyFlags::OrthSize, OrthSize);
    transferIf(CameraPropertyFlags::Fov, Fov);
    transferIf(CameraPropertyFlags::FarClip, FarClip);
    transferIf(CameraPropertyFlags::NearClip, NearClip);
    transferIf(CameraPropertyFlags::Color, color);
}

void CameraCutSceneData::Link() {
    // The base goes first, since PassTo looks at clip.Next.
    CutSceneItemBaseData::Link();
    if (ContainKey(eCamClip)) LinkCamClips();
}

namespace {

/// Goes along with the clips, and joins each with the keys before and after it.
template <class Key>
struct KeyCursor {
    std::vector<Key>* keys;
    // Index of the first key that isn't before the current clip. It only moves forward, so keys
    // and clips must both be in order of time.
    std::size_t next = 0;

    // Returns the key that comes after this clip and before the next one, or null. With keys at 0,
    // 2 and 5 and clips at 1 and 3, the clip at 1 is set as NextClip of key 0 and gets key 2; the
    // clip at 3 is set on key 2 and gets key 5. A key at the very time of a clip counts as coming
    // after it.
    Key* PassTo(CutSceneCamAnimClipKey& clip) {
        while (next < keys->size() && clip.KeyTime > (*keys)[next].KeyTime) ++next;
        // The first clip after a key keeps it. Where two clips follow with no key between them,
        // the second finds NextClip taken and leaves it.
        if (next > 0 && !(*keys)[next - 1].NextClip) (*keys)[next - 1].NextClip = &clip;
        const bool follows = next < keys->size() && (!clip.Next || (*keys)[next].KeyTime < clip.Next->KeyTime);
        return follows ? &(*keys)[next] : nullptr;
    }
};

template <class Key>
KeyCursor<Key> Begin(std::vector<Key>& keys) {
    // PassTo fills only empty links, so those of an earlier Link have to go first, or they would
    // be kept.
    for (Key& key : keys) key.NextClip = nullptr;
    return {&keys};
}

}  // namespace

void CameraCutSceneData::LinkCamClips() {
    // Stand in for missing chains, as Keys() would create them and so change what the item
    // contains and writes. Being empty, they make PassTo return null, and no pointer into them
    // outlives this method.
    std::vector<CutSceneCamPosKey> noPositions;
    std::vector<CutSceneCamRotKey> noRotations;
    auto positions = Begin(ContainKey(ePosition) ? Keys<CutSceneCamPosKey>(ePosition) : noPositions);
    auto rotations = Begin(ContainKey(eRotation) ? Keys<CutSceneCamRotKey>(eRotation) : noRotations);
    for (CutSceneCamAnimClipKey& clip : Keys<CutSceneCamAnimClipKey>(eCamClip)) {
        clip.positionAfter = positions.PassTo(clip);
        clip.rotationAfter = rotations.PassTo(clip);
    }
}

void CameraCutSceneData::Modify(const CutSceneCtrlData& place) {
    CutSceneItemBaseData::Modify(place);
    // The keys have already been moved by now; the place is kept beside them for later use, and a
    // further call replaces it.
    CtrlData = place;
}

// Clips are added as relied on, so the cut-scene waits for them. Ids of 0 and less are skipped.
void CameraCutSceneData::GetResList(CutSceneResCounter& resources) const {
    if (!ContainKey(eCamClip)) return;
    for (const CutSceneKeyBase* key = GetHeadKey(eCamClip); key; key = key->Next)
        if (const int id = static_cast<const CutSceneCamAnimClipKey*>(key)->AnimClipID; id > 0) resources.Add(id, true);
}

// ---- Roles ----

void ObjectCutSceneData::Transfer(QelmarStream& stream, int version) {
    CutSceneItemBaseData::Transfer(stream, version);
    resource::Transfer(stream, RoleEditID, DisplayID, DisplayName);
    // Older files don't have the value, and the item keeps its default of true.
    if (version >= eCutVer9_ClonseUse) resource::Transfer(stream, IsUseClone);
    if (RoleEditID == 0) engine::Log::Error("ObjectCutSceneData：：Load Error， 未设置 mCutSceneRoleId");
}

/// The resource of a row of the display table; 0 where there is none.
static int ModelOf(int displayId) {
    const auto table = object::TableOf<object::DisplayConfigTable>();
    const auto row = table ? table->GetInfo(displayId) : nullptr;
    // A negative id also becomes 0, so that 0 is the one sign for "no model".
    return row ? std::max(row->modelResId, 0) : 0;
}

// Nothing here is relied on: the cut-scene can begin before its roles are loaded. A role without a
// model adds nothing at all, not even its equipment or mount.
void ObjectCutSceneData::GetResList(CutSceneResCounter& resources) const {
    const auto add = [&](int id) {
        if (id > 0) resources.Add(id, false);
    };
    const int model = ModelOf(DisplayID);
    if (model == 0) return;
    add(model);
    // In develop mode the table isn't asked, so the resources of animations are left out, while
    // models, mounts and equipment are still added.
    const auto clips = core::GameConfig::UseDevelop() ? nullptr : object::TableOf<object::ObjectAnimResTable>();
    const object::ObjectAnimResInfo* row = clips ? clips->GetInfo(model) : nullptr;
    for (const CutSceneKeyBase* each = ContainKey(eAnim) ? GetHeadKey(eAnim) : nullptr; each; each = each->Next) {
        const auto& key = static_cast<const CutSceneAnimKey&>(*each);
        if (row && key.AnimID > 0) add(row->GetResId(key.AnimID));
        if (key.RideDisplayID != 0) add(ModelOf(key.RideDisplayID));
    }
    for (const CutSceneKeyBase* each = ContainKey(eEquip) ? GetHeadKey(eEquip) : nullptr; each; each = each->Next)
        for (const CutSceneEquipKeyData& action : static_cast<const CutSceneEquipKey&>(*each).EquipActions) {
            // The same ID field has two meanings: for these two types it is a resource itself, for
            // eAttachDisplay a row of the display table that ModelOf has to look up. Detaching
            // needs no resource.
            if (action.Type == EquipKeyAction::eAttachRes || action.Type == EquipKeyAction::eChangePart) add(action.ID);
            if (action.Type == EquipKeyAction::eAttachDisplay) add(ModelOf(action.ID));
        }
}

// ---- Skills ----

void ElementCutSceneData::Transfer(QelmarStream& stream, int version) {
    CutSceneItemBaseData::Transfer(stream, version);
    resource::Transfer(stream, ElementID, ElementName, SrcRoleID, DestRoleID);
    // The role ids must be known by now, as they decide what follows. With source 0 and
    // destination 7, only SrcPos is in the stream.
    if (SrcRoleID == 0) resource::Transfer(stream, SrcPos);
    if (DestRoleID == 0) resource::Transfer(stream, DestPos);
}

// Doesn't call the base, as skills have no key types. The points are overwritten, so a second call
// moves them again from where the first has put them.
void ElementCutSceneData::Modify(const CutSceneCtrlData& place) {
    if (SrcRoleID == 0) SrcPos = place.Transform(SrcPos);
    if (DestRoleID == 0) DestPos = place.Transform(DestPos);
}

void ElementCutSceneData::GetResList(CutSceneResCounter& resources) const {
    if (element::ElementCombineManager* skills = element::ElementCombineManager::Instance)
        for (int id : skills->CollectElementsResIds({&ElementID, 1})) resources.Add(id, false);
}

// ---- Windows, weather, sounds and shakes ----

void UICutSceneData::Transfer(QelmarStream& stream, int version) {
    CutSceneItemBaseData::Transfer(stream, version);
    resource::Transfer(stream, UIResID, UIName);
    if (version >= eCutVer4_UIUserDefID) resource::Transfer(stream, UserDefID);
    if (UIName.empty()) engine::Log::Error("UICutSceneData.Load  mUIName 为空！");
    // Both checks only log, and the item is kept. The resource id is checked only once the engine
    // is initialised.
    if (core::GameConfig::s_bEngineInited && UIResID == 0)
        engine::Log::Error("UICutSceneData.Load  mUIResID=0 , UIName = " + UIName);
}
void UICutSceneData::GetResList(CutSceneResCounter& resources) const {
    if (UIResID != 0) resources.Add(UIResID, false);
}

void EnvCutSceneData::Transfer(QelmarStream& stream, int version) {
    CutSceneItemBaseData::Transfer(stream, version);
    resource::Transfer(stream, Weather);
    // Stricter than the other items, which log and go on: a number outside 0 to 2 throws, in
    // writing as well as in reading.
    if (Weather < 0 || Weather > 2) throw engine::DataError("there is no weather " + std::to_string(Weather));
}

void SoundCutSceneData::Transfer(QelmarStream& stream, int version) {
    CutSceneItemBaseData::Transfer(stream, version);
    resource::Transfer(stream, SoundName, SoundVolume, bUseFadeIn);
    // Which times are present depends on the flags just transferred. Without fade-in only
    // FadeOutTime follows; with fade-in and loop all three values do; with fade-in and no loop
    // FadeOutTime is missing, since the sound plays to its own end.
    if (bUseFadeIn) resource::Transfer(stream, bLoop, FadeInTime);
    if (!bForcePlayOnceIgnoreEndTime()) resource::Transfer(stream, FadeOutTime);
}
void SoundCutSceneData::GetResList(CutSceneResCounter& resources) const {
    const media::SoundSingleton* sounds = media::SoundSingleton::Instance;
    resource::ResourceManager* files = resource::ResourceManager::Instance;
    if (SoundName.empty() || !sounds || !files) return;
    const int id = sounds->CheckSound(SoundName);
    // A sound that can't be found is logged and left out of the count, so the cut-scene doesn't
    // wait for it. One that is found is relied on.
    if (id < 1 || !files->HasResource(id)) return engine::Log::Info("获取声音资源的ID异常，请检查 ： " + SoundName);
    resources.Add(id, true);
}

void ShakeCutSceneData::Transfer(QelmarStream& stream, int version) {
    CutSceneItemBaseData::Transfer(stream, version);
    data::CameraShakeParam& shake = ShakeData;
    // updateScaleFactor_ and directOffset are not in the file, and reading leaves them as they
    // are.
    resource::Transfer(stream, shake.amplitudeX, shake.amplitudeY, shake.amplitudeZ, shake.decayX, shake.decayY,
                       shake.decayZ);
}
void ShakeCutSceneData::SetUpdateScaleFactor(float factor) {
    constexpr float kLeast = 0.1f;
    if (factor < kLeast) FrameworkLog::Warning("ShakeCutSceneData.updateScaleFactor.set 最小取值 0.1f.");
    // Smaller values are raised, not refused: 0.05 becomes 0.1.
    updateScaleFactor_ = std::max(factor, kLeast);
}

// ---- The factory ----

template <class Item>
static std::unique_ptr<CutSceneItemBaseData> MakeItem() {
    return std::make_unique<Item>();
}

// The type is the index into kMakers, so the makers must stand in the order of CutSceneItemType,
// from eCSI_Camera at 0 to eCSI_Shake at 6. eCSI_NONE is 7, just past the end, and a negative
// number turns into a huge one by the cast; both give null.
std::unique_ptr<CutSceneItemBaseData> CreateItemData(CutSceneItemType type) {
    static constexpr std::unique_ptr<CutSceneItemBaseData> (*kMakers[])() = {
        &MakeItem<CameraCutSceneData>, &MakeItem<ObjectCutSceneData>, &MakeItem<ElementCutSceneData>,
        &MakeItem<UICutSceneData>,     &MakeItem<EnvCutSceneData>,    &MakeItem<SoundCutSceneData>,
        &MakeItem<ShakeCutSceneData>,
    };
    const auto number = static_cast<std::size_t>(type);
    if (number < std::size(kMakers)) return kMakers[number]();
    const bool isNone = type == CutSceneItemType::eCSI_NONE;
    engine::Log::Error("未识别的类型资源 " + (isNone ? "eCSI_NONE" : std::to_string(static_cast<int>(type))));
    return nullptr;
}

}  // namespace cutscene
