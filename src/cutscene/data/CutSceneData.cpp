/*
 * Reads and writes a cut-scene with one set of Transfer methods, where the stream's direction
 * decides whether a field is filled or stored. Load checks the version and passes it down; Write
 * uses the newest. Settings come first, then items, then player slots, and that order matters: Add
 * makes roles known to RoleManager, and SetMultiPlayerIdx accepts only known ones. The remaining
 * methods ask or change all items in turn.
 */
#include "cutscene/data/CutSceneData.h"

#include "cutscene/data/TransferEnum.h"
#include "engine/log/Error.h"
#include "engine/log/Log.h"

namespace cutscene {

using core::QelmarStream;

// ---- The file ----

std::shared_ptr<CutSceneData> CutSceneData::Load(QelmarStream& stream) {
    const int version = stream.ReadShort();
    // A newer file may hold fields that this code doesn't know, and reading on would take them for
    // others.
    if (version < 0 || version > kVersion)
        throw engine::DataError("CutSceneData.Load 使用老版本的剧情代码（version=" + std::to_string(kVersion) +
                                "），读取新版本的剧情文件 ver = " + std::to_string(version) +
                                "\n出现该错误说明代码版本太老！");
    auto data = std::make_shared<CutSceneData>();
    data->Transfer(stream, version);
    return data;
}

void CutSceneData::Write(QelmarStream& stream) {
    stream.WriteShortByInt(kVersion);
    Transfer(stream, kVersion);
}

void CutSceneData::Transfer(QelmarStream& stream, int version) {
    // The order of these calls is the layout of the file. A new field needs a version of its own
    // and a check like those below; in older files it is skipped and keeps its default, as IsFog
    // stays true.
    Settings& s = settings;
    resource::Transfer(stream, s.IsTrueWold, s.bCutSceneSoundOnly, s.bNeedGameUI);
    if (version >= eCutVer7_FogConfig) resource::Transfer(stream, s.IsFog);
    if (version >= eCutVer8_OnlyCutScene) resource::Transfer(stream, s.bOnlyCutScene);
    if (version >= eCutVer12_TerrainAreaEffect) resource::Transfer(stream, s.bUseTerrainAreaEffect);
    resource::Transfer(stream, s.TotalTime, s.IsNeedUIRoot);
    if (version >= eCutVer1_ScreenID) resource::Transfer(stream, s.SceneID);
    bool hasPlace = s.CtrlData.has_value();
    resource::Transfer(stream, s.UseCtrlData, hasPlace);
    // The flag stands before the place, so a reader knows whether one follows. When reading there
    // is none yet, and emplace makes it; when writing the existing one is used.
    if (hasPlace) (s.CtrlData ? *s.CtrlData : s.CtrlData.emplace()).Transfer(stream);
    TransferItems(stream, version);
    TransferPlayers(stream, version);
}

void CutSceneData::TransferItems(QelmarStream& stream, int version) {
    int count = static_cast<int>(items.size());
    resource::TransferShort(stream, count);
    for (int i = 0; i < count; ++i) {
        // The type precedes the item's own data, because a reader needs it to create the right
        // object.
        auto type = stream.IsRead() ? CutSceneItemType::eCSI_NONE : items[static_cast<std::size_t>(i)]->ItemType();
        TransferEnum(stream, type, &CutSceneItemTypeUtil::IntToType);
        try {
            if (!stream.IsRead()) {
                items[static_cast<std::size_t>(i)]->Transfer(stream, version);
                continue;
            }
            auto item = CreateItemData(type);
            // An item's length isn't stored, so one of unknown type can't be skipped and the whole
            // load has to fail.
            if (!item) throw engine::DataError("nobody knows its type");
            item->Transfer(stream, version);
            // Only after its Transfer does the item have its RoleEditID, which Add looks at.
            Add(std::move(item));
        } catch (const std::exception& error) {
            throw engine::DataError("item " + std::to_string(i + 1) + " of " + std::to_string(count) +
                                    " of the cut-scene: " + error.what());
        }
    }
}

void CutSceneData::TransferPlayers(QelmarStream& stream, int version) {
    // Files from eCutVer11_DynBindMVP3 on have three slots, those from eCutVer3_DynBindMVP on have
    // one, and older ones none.
    const int slots = version >= eCutVer11_DynBindMVP3 ? kPlayerSlots : version >= eCutVer3_DynBindMVP ? 1 : 0;
    for (int slot = 0; slot < slots; ++slot) {
        // 0 is written for a slot without a role, and a reader passes over it.
        int role = 0;
        for (const auto& [id, place] : playerSlots_)
            if (place == slot) role = id;
        resource::Transfer(stream, role);
        if (stream.IsRead() && role > 0) SetMultiPlayerIdx(role, slot);
    }
}

void CutSceneData::Add(std::unique_ptr<CutSceneItemBaseData> item) {
    const auto* role = dynamic_cast<const ObjectCutSceneData*>(item.get());
    if (role && role->RoleEditID != 0) RoleManager.AddRole(*role);
    items.push_back(std::move(item));
}

std::shared_ptr<CutSceneData> CutSceneData::Clone() const {
    auto copy = std::make_shared<CutSceneData>();
    copy->settings = settings;
    // Add fills the copy's RoleManager with the copied items, where copying the manager would keep
    // the roles of this one. The slots can be taken over as they are, since they hold only
    // numbers.
    for (const auto& item : items) copy->Add(item->Clone());
    copy->playerSlots_ = playerSlots_;
    copy->startFrame_ = startFrame_;
    copy->endFrame_ = endFrame_;
    return copy;
}

// ---- Players' roles ----

int CutSceneData::GetMultiPlayerIdx(int roleEditId) const {
    const auto slot = playerSlots_.find(roleEditId);
    return slot == playerSlots_.end() ? -1 : slot->second;
}

void CutSceneData::SetMultiPlayerIdx(int roleEditId, int slot) {
    if (slot < 0 || slot >= kPlayerSlots)
        return engine::Log::Error("multiPlayer Idx Out of Range! " + std::to_string(slot));
    // The role's item has to be added before. A refused call is logged and changes nothing.
    if (!RoleManager.CheckRoleEditID(roleEditId))
        return engine::Log::Error("无效的RoleEditID " + std::to_string(roleEditId));
    playerSlots_[roleEditId] = slot;
}

// ---- What is asked of all items ----

CutSceneResCounter CutSceneData::GetResList() const {
    CutSceneResCounter resources;
    for (const auto& item : items) item->GetResList(resources);
    return resources;
}

void CutSceneData::ModifyItems(const CutSceneCtrlData& place) {
    // Changes the items themselves, so data that others show as well has to be cloned first.
    for (const auto& item : items) item->Modify(place);
}

std::vector<std::string> CutSceneData::GetSoundNames() const {
    std::vector<std::string> names;
    for (const auto& item : items)
        if (const auto* sound = dynamic_cast<const SoundCutSceneData*>(item.get())) names.push_back(sound->SoundName);
    return names;
}

void CutSceneData::SetCutSceneStartFrame(float frame) {
    // The end is 0 at first, so a start above 0 is ignored until an end has been set.
    if (CutSceneEndTime() >= frame * kFrame) startFrame_ = frame;
}
void CutSceneData::SetCutSceneEndFrame(float frame) {
    // Needs TotalTime. With 10 seconds, frame 150 is at 5 seconds and is taken, while frame 330 at
    // 11 seconds leaves the old end.
    if (settings.TotalTime >= frame * kFrame) endFrame_ = frame;
}

}  // namespace cutscene
