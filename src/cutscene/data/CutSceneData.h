#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/enums/WorldTypes.h"
#include "cutscene/data/CutSceneItemData.h"
#include "cutscene/data/CutSceneRoleManager.h"

namespace cutscene {

/// A whole cut-scene, as its file has it.
///
/// Plain data, which several players may show at once: each one that places it makes a copy. The names are those that
/// authors know.
class CutSceneData {
public:
    static constexpr int kVersion = eCutVer12_TerrainAreaEffect;
    static constexpr int kPlayerSlots = 3;

    CutSceneData() = default;
    CutSceneData(const CutSceneData&) = delete;
    /// Files of all versions. Throws engine::DataError, which names what is wrong.
    static std::shared_ptr<CutSceneData> Load(core::QelmarStream& stream);
    /// In the newest version.
    void Write(core::QelmarStream& stream);
    /// The roles are those of the copy.
    std::shared_ptr<CutSceneData> Clone() const;

    struct Settings {
        bool IsTrueWold = false;          ///< it plays in the game's own world, else in one of its own
        bool bCutSceneSoundOnly = false;  ///< all other sounds are silent
        bool bNeedGameUI = false;         ///< the game's windows stay
        bool IsFog = true;                ///< off, it is pushed out of sight
        bool bOnlyCutScene = false;       ///< its camera shows nothing but its own objects
        bool bUseTerrainAreaEffect = false;
        float TotalTime = 0;  ///< seconds
        bool IsNeedUIRoot = false;
        int SceneID = 0;  ///< for authors
        /// Its place, unless the request has another.
        bool UseCtrlData = false;
        std::optional<CutSceneCtrlData> CtrlData{};
    };
    Settings settings;
    core::WorldType WorldType() const {
        return settings.IsTrueWold ? core::WorldType::eTrueWorld : core::WorldType::eCutSceneWorld;
    }

    std::vector<std::unique_ptr<CutSceneItemBaseData>> items;
    /// A role is known from then on.
    void Add(std::unique_ptr<CutSceneItemBaseData> item);
    CutSceneRoleManager RoleManager;

    /// Roles that the players' own figures play: the first, the second or the third player's. -1 for all others.
    int GetMultiPlayerIdx(int roleEditId) const;
    void SetMultiPlayerIdx(int roleEditId, int slot);
    bool IsMultiPlayerRole(int roleEditId) const { return playerSlots_.contains(roleEditId); }

    // ---- The part that is played again and again, for authors. Seconds; frames are a thirtieth. ----

    float CutSceneStartTime() const { return startFrame_ * kFrame; }
    float CutSceneEndTime() const { return endFrame_ * kFrame; }
    /// Ignored behind the end, which has to be set first.
    void SetCutSceneStartFrame(float frame);
    void SetCutSceneEndFrame(float frame);

    CutSceneResCounter GetResList() const;
    void ModifyItems(const CutSceneCtrlData& place);
    std::vector<std::string> GetSoundNames() const;

private:
    static constexpr float kFrame = 1 / 30.0f;

    void Transfer(core::QelmarStream& stream, int version);
    void TransferItems(core::QelmarStream& stream, int version);
    void TransferPlayers(core::QelmarStream& stream, int version);

    std::map<int, int> playerSlots_;  ///< by role
    float startFrame_ = 0, endFrame_ = 0;
};

}  // namespace cutscene
