#pragma once

#include <map>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "cutscene/data/CutSceneKeys.h"
#include "data/types/CameraRecords.h"

namespace cutscene {

/// The resources that a cut-scene shows. It begins once those that are relied on are there.
class CutSceneResCounter {
public:
    void Add(int id, bool rely) {
        if (resources_.emplace(id, rely).second) relyCount_ += rely;
    }
    const std::map<int, bool>& Resources() const { return resources_; }
    int NeedResCount() const { return static_cast<int>(resources_.size()); }
    int RelyResCount() const { return relyCount_; }

private:
    std::map<int, bool> resources_;  ///< by id, whether they are relied on
    int relyCount_ = 0;
};

/// One thing that happens in a cut-scene: what it is, when it comes and goes, and its keys.
///
/// Each class has one list of its values, `Transfer`, by which files are read and written. Plain data: the classes of
/// play/ and preview/ show it.
class CutSceneItemBaseData {
public:
    explicit CutSceneItemBaseData(CutSceneItemType type) : type_(type) {}
    virtual ~CutSceneItemBaseData() = default;
    virtual std::unique_ptr<CutSceneItemBaseData> Clone() const = 0;

    CutSceneItemType ItemType() const { return type_; }
    float BeginTime = 0, EndTime = 0;  ///< seconds from the start of the cut-scene

    // ---- Keys ----

    /// The types that such an item can have, in the order in which they act. Empty for one that has no keys at all.
    std::span<const CutSceneKeyType> InvalidKeyType() const;
    /// Those that this one has.
    std::vector<CutSceneKeyType> KeyTypeList() const;
    bool ContainKey(CutSceneKeyType type) const { return chains_.contains(type); }
    /// Null, with an error in the log, where there is none.
    CutSceneKeyBase* GetHeadKey(CutSceneKeyType type) const;
    CutSceneKeyBase* GetEndKey(CutSceneKeyType type) const;
    /// To write them. Link() comes afterwards.
    template <class Key>
    std::vector<Key>& Keys(CutSceneKeyType type) {
        return dynamic_cast<KeysOf<Key>&>(Chain(type)).keys;
    }
    virtual void Link();

    /// Where it stands at first, and at last.
    engine::Vector3 GetInitialPos() const;
    engine::Vector3 GetInitialRot() const;  ///< degrees
    engine::Vector3 GetEntPos() const;

    // ---- All that a cut-scene does with its items ----

    virtual void GetResList(CutSceneResCounter& /*resources*/) const {}
    virtual void Modify(const CutSceneCtrlData& place);
    virtual void Transfer(core::QelmarStream& stream, int version);

protected:
    CutSceneItemBaseData(const CutSceneItemBaseData& other);
    KeyChain& Chain(CutSceneKeyType type);

private:
    CutSceneItemType type_;
    std::map<CutSceneKeyType, std::unique_ptr<KeyChain>> chains_;
};

/// Gives an item its kind, and copies.
template <class Item, CutSceneItemType type>
class ItemDataOf : public CutSceneItemBaseData {
public:
    ItemDataOf() : CutSceneItemBaseData(type) {}
    std::unique_ptr<CutSceneItemBaseData> Clone() const override {
        auto copy = std::make_unique<Item>(static_cast<const Item&>(*this));
        copy->Link();
        return copy;
    }
};

/// The settings that a camera changes. All others stay as they are, but for the field of view, which is then 60.
struct CameraPropertyFlags {
    static constexpr int None = 0, Orthographic = 1, Fov = 2, OrthSize = 4, FarClip = 8, NearClip = 16, Color = 32;
};

class CameraCutSceneData : public ItemDataOf<CameraCutSceneData, CutSceneItemType::eCSI_Camera> {
public:
    int CamProperty = CameraPropertyFlags::None;
    bool bOrthographic = false;
    float Fov = 35, OrthSize = 5, FarClip = 27, NearClip = 0.3f;
    engine::Color color = engine::kBlack;
    /// Where the whole cut-scene was placed, if it was.
    std::optional<CutSceneCtrlData> CtrlData;

    bool HasProperty(int mask) const { return (CamProperty & mask) != 0; }
    /// Changes it from now on. A size of 0 and less is refused, and leaves the camera's own.
    void SetFov(float degrees);
    void SetOrthSize(float size);

    void Link() override;
    void GetResList(CutSceneResCounter& resources) const override;
    void Modify(const CutSceneCtrlData& place) override;
    void Transfer(core::QelmarStream& stream, int version) override;

private:
    void LinkCamClips();
};

/// A role. Others name it by its edit id.
class ObjectCutSceneData : public ItemDataOf<ObjectCutSceneData, CutSceneItemType::eCSI_Object> {
public:
    int RoleEditID = 0;
    int DisplayID = 0;  ///< row of the display table
    std::string DisplayName;
    bool IsUseClone = true;  ///< a player's figure stays where it is, and a copy plays the role

    void GetResList(CutSceneResCounter& resources) const override;
    void Transfer(core::QelmarStream& stream, int version) override;
};

/// A skill. It goes from role to role, or between points where a role is 0.
class ElementCutSceneData : public ItemDataOf<ElementCutSceneData, CutSceneItemType::eCSI_Element> {
public:
    int ElementID = 0;
    std::string ElementName;
    int SrcRoleID = 0, DestRoleID = 0;
    engine::Vector3 SrcPos, DestPos;

    void GetResList(CutSceneResCounter& resources) const override;
    void Modify(const CutSceneCtrlData& place) override;
    void Transfer(core::QelmarStream& stream, int version) override;
};

/// A window.
class UICutSceneData : public ItemDataOf<UICutSceneData, CutSceneItemType::eCSI_UI> {
public:
    int UIResID = 0;
    std::string UIName;
    int UserDefID = 0;  ///< by which the scripts know it

    void GetResList(CutSceneResCounter& resources) const override;
    /// Windows stay where they are on the screen.
    void Modify(const CutSceneCtrlData&) override {}
    void Transfer(core::QelmarStream& stream, int version) override;
};

/// 0 rain, 1 snow, 2 none. It changes nothing.
class EnvCutSceneData : public ItemDataOf<EnvCutSceneData, CutSceneItemType::eCSI_Env> {
public:
    int Weather = 2;

    void Transfer(core::QelmarStream& stream, int version) override;
};

class SoundCutSceneData : public ItemDataOf<SoundCutSceneData, CutSceneItemType::eCSI_Sound> {
public:
    std::string SoundName;
    float SoundVolume = 0.3f;
    bool bUseFadeIn = true, bLoop = false;
    float FadeInTime = 0, FadeOutTime = 0;

    /// It plays to its own end, however long the item lasts.
    bool bForcePlayOnceIgnoreEndTime() const { return bUseFadeIn && !bLoop; }
    void GetResList(CutSceneResCounter& resources) const override;
    void Transfer(core::QelmarStream& stream, int version) override;
};

/// The view shakes for as long as the item lasts.
class ShakeCutSceneData : public ItemDataOf<ShakeCutSceneData, CutSceneItemType::eCSI_Shake> {
public:
    data::CameraShakeParam ShakeData{.directOffset = true};
    float updateScaleFactor() const { return updateScaleFactor_; }
    /// At least 0.1.
    void SetUpdateScaleFactor(float factor);

    void Transfer(core::QelmarStream& stream, int version) override;

private:
    float updateScaleFactor_ = 1;
};

/// Null for a type that there isn't, which is logged.
std::unique_ptr<CutSceneItemBaseData> CreateItemData(CutSceneItemType type);

}  // namespace cutscene
