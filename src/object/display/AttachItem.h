#pragma once

#include <memory>
#include <optional>
#include <string>

#include "object/motion/AnimObjectWrapper.h"

namespace object {

using AttachCallback = engine::Delegate<void(std::uint32_t elementId)>;
using AttachLoadedCallback = engine::Delegate<void(engine::Node& object, const engine::Value& userValue)>;

/// What to hang on a figure, and where.
///
///     auto info = DisplayAttachInfo::CreateByName(eBoneName::eWeapon_r, "lantern");
///     info.m_offset = {0, 0.1f, 0};
///     keeper.AttachByInfo(info);
struct DisplayAttachInfo {
    /// `animated` hangs a display object of its own, with that display id, else a resource. One of them fits each
    /// place.
    static DisplayAttachInfo Create(core::eBoneName part, int id, bool animated = false, std::uint32_t mask = 0);
    /// The resource by its name in the table of features; m_nResId is 0 where there is none.
    static DisplayAttachInfo CreateByName(core::eBoneName part, const std::string& name, bool animated = false,
                                          std::uint32_t mask = 0, int displayId = 0);
    /// A sound by its name in the sound configuration, and the resource by which it is taken off again.
    static DisplayAttachInfo CreateSound(core::eBoneName part, int id, const std::string& name);

    core::eBoneName m_ePart = core::eBoneName::eMax_Bone;
    int m_nResId = 0;
    std::string m_strName;
    bool m_bAnimated = false;
    std::uint32_t m_uROVMask = 0;
    core::WorldType m_eWorldType = core::WorldType::eTrueWorld;

    engine::Vector3 m_offset;
    float m_fScale = 1;
    bool m_bScaleByModel = false;    ///< times the height of the owner's model
    bool m_bScaleWithParent = true;  ///< times the owner's own size
    bool m_bScaledItem = false;      ///< it stays larger than the owner's scale by m_fScaleOffset
    float m_fScaleOffset = 0;
    float m_fUpdateScale = 1;      ///< the speed of its animations
    bool m_bNeedRotation = false;  ///< of flat objects
    bool m_bFollowOwner = false;   ///< it plays the owner's animation events
    bool m_bOwnerFlag = false, m_bInfoFlag = true, m_bInfoFlag3 = true;
    core::ObjectType m_eObjectType = core::ObjectType::eMaxObjectTypeNums;  ///< else its resource says so
    int m_nRenderValue = 0;                                                 ///< see ObjectWrapper::SetRenderParam
    bool m_bSoundItem = false;

    /// Both once, when it hangs there.
    AttachCallback m_onAttached{};
    AttachLoadedCallback m_onLoaded{};
    engine::Value m_userValue = 0;
};

/// One thing that hangs on a figure: a weapon, an effect, a sound.
///
/// The owner's attach feature makes it, hangs it at its place once it is loaded, and ends it. Main thread only.
class AttachItem {
public:
    AttachItem(const DisplayAttachInfo& info, float scale, const AttachTransform& place);
    AttachItem(const AttachItem&) = delete;
    virtual ~AttachItem();

    const DisplayAttachInfo& Info() const { return info_; }
    core::eBoneName Part() const { return info_.m_ePart; }
    int ResId() const { return info_.m_nResId; }
    /// Null until it was asked for. The second is also null for a kind that isn't animated.
    MoveObjectWrapper* Wrapper() const { return wrapper_.get(); }
    AnimObjectWrapper* AnimWrapper() const { return dynamic_cast<AnimObjectWrapper*>(wrapper_.get()); }

    /// Asks for it, once. `layer` and `treeId` are the owner's.
    virtual void Create(core::CameraLayer layer, int treeId);
    bool IsReadyToAttach() const { return !isAttached_ && wrapper_ && wrapper_->IsInited(); }
    bool IsAttached() const { return isAttached_; }
    /// It hangs there, can't be had, or has ended by itself, as sounds do.
    bool IsDone() const {
        return isAttached_ || (isAskedFor_ && (!wrapper_ || wrapper_->HasFailed() || wrapper_->IsDestroyed()));
    }
    void Attach(engine::Node& place, float parentScale, engine::Vector3 ownerScale, core::WorldType world);
    /// The owner gets another model: it waits for that one's places.
    void TakeOff();
    /// After a change of the owner's scale.
    virtual void ApplyOwnerScale(engine::Vector3 /*scale*/) {}

    /// Its own wish; it is seen only with its owner.
    bool GetAttachVisible() const { return isVisible_; }
    void SetAttachVisible(bool visible);
    void SetOwnerVisible(bool visible);
    void SetShow(bool show);
    void SetShield(bool shield);
    void SetFollowOwner(bool follow) { info_.m_bFollowOwner = follow; }
    void SetColor(engine::Color color);
    /// As it was set last; its own colours at first.
    engine::Color GetColor() const { return color_; }

    /// From the place that it has by its info or the owner's model.
    void SetLocalOffset(engine::Vector3 offset);
    void SetLocalScale(engine::Vector3 scale);
    void SetLocalEulerAngles(engine::Vector3 angles);

    /// Who makes sounds that hang on figures. Without one they are items like others.
    using SoundMaker = std::shared_ptr<AttachItem> (*)(const DisplayAttachInfo&, float, const AttachTransform&);
    static inline SoundMaker s_makeSound = nullptr;
    static std::shared_ptr<AttachItem> Make(const DisplayAttachInfo& info, float scale, const AttachTransform& place);

protected:
    /// What is made for it. None where there is no such thing.
    virtual std::shared_ptr<render::DisplayInfo> MakeInfo();

    float scale_;
    engine::Vector3 parentScale_ = engine::kOne;

private:
    void ApplyVisible();

    DisplayAttachInfo info_;
    AttachTransform place_;
    engine::Vector3 offset_;
    std::optional<engine::Vector3> slotScale_;  ///< once it was set
    std::shared_ptr<MoveObjectWrapper> wrapper_;
    std::uint32_t id_ = 0;  ///< the element's; in another life it has another one, and is no longer ours
    engine::Color color_ = engine::kWhite;
    bool isAskedFor_ = false, isAttached_ = false, isTold_ = false;
    bool isVisible_ = true, isOwnerVisible_ = true, isShown_ = true, isShielded_ = false;
};

/// One whose size is its owner's plus a fixed part.
class ScaledAttachItem : public AttachItem {
public:
    using AttachItem::AttachItem;
    void ApplyOwnerScale(engine::Vector3 scale) override;
};

}  // namespace object
