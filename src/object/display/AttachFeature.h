#pragma once

#include <map>
#include <memory>
#include <vector>

#include "object/display/DisplayObject.h"

namespace object {

/// What hangs on a figure: things, and at most one whole figure at each place. Also what the figure itself hangs on.
///
/// It makes what its model has at first. The figure is shown once all of it hangs there, or can't be had.
class AttachFeature : public ObjectFeature {
    ENGINE_TYPE(AttachFeature);

public:
    static constexpr FeatureType kSlot = FeatureType::eFT_Attach;
    using Part = core::eBoneName;
    using Items = std::vector<std::shared_ptr<AttachItem>>;
    using ObjectFeature::ObjectFeature;

    /// A figure that hangs here.
    struct Child {
        std::uint32_t handle = 0;
        std::weak_ptr<DisplayObject> object;
        int displayId = 0;
        bool isOwn = false;  ///< made here, and ends with its owner; others only let go
        bool isAttached = false;
        bool flag = true;
    };

    // ---- Things ----

    /// False for a thing that hangs there already, and for a second figure at one place.
    bool AttachByInfo(const DisplayAttachInfo& info);
    /// `wholeObject` ends the figure there, else the last thing with that resource goes.
    bool DetachObject(Part part, int resourceId, bool wholeObject);
    /// The thing that an equal info has hung there. Sounds are known by their names, since many share a resource.
    std::shared_ptr<AttachItem> FindItem(const DisplayAttachInfo& info) const;
    void DetachItem(const DisplayAttachInfo& info);
    void DetachSlot(Part part);
    /// In their order. Of all places with eMax_Bone.
    Items GetAttachedList(Part part) const;
    void SetAttachVisible(Part part, int resourceId, bool visible);
    void SetAttachVisibleAt(Part part, int index, bool visible);
    void SetPartSyncFlag(Part part, bool follow, int index);
    /// The figure is visible, and its model shows the thing with this number there.
    bool IsItemShown(Part part, int index) const;
    /// The same, once all that hangs on the figure at first is there.
    bool IsItemShownWhenReady(Part part, int index) const { return isComplete_ && IsItemShown(part, index); }
    void RefreshItemShow(Part part, int index) { SetAttachVisibleAt(part, index, IsItemShown(part, index)); }
    /// Of all things there: how far from their own places, how large, and how turned.
    void SetSlotPosition(Part part, engine::Vector3 offset);
    void SetSlotScale(Part part, engine::Vector3 scale);
    void SetSlotEuler(Part part, engine::Vector3 angles);
    /// Those that follow the owner's animations take over what the model says.
    void RefreshAllAttachments();
    void CopyAttachmentsFrom(const AttachFeature& other, core::WorldType world);

    // ---- Figures ----

    const std::map<Part, Child>& Children() const { return children_; }
    /// None where there is none.
    std::shared_ptr<DisplayObject> GetAnimatedPart(Part part) const;

    // ---- What it hangs on ----

    /// False for itself, and where another figure hangs already.
    bool AttachDisplayObject(DisplayObject& parent, Part part, bool flag);
    /// False, with a warning, where it hangs on another one.
    bool DetachFromParent(std::uint32_t parentHandle);
    /// 0 and eMax_Bone where it hangs on nothing.
    std::uint32_t AttchToHandle() const { return parentHandle_; }
    Part parentBone() const { return parentPart_; }
    std::shared_ptr<DisplayObject> GetParent() const { return parent_.lock(); }
    /// It will hang there once both have their models.
    bool AwaitsSeat() const { return awaitsSeat_; }

    bool Init() override;
    void Update(float time, float deltaTime) override;
    void OnDisplayChanged(int displayId) override;
    void SetHandle(std::shared_ptr<MoveObjectWrapper> handle, std::shared_ptr<ModelResInfo> model) override;
    void Deactivate() override;
    void Destroy() override;

protected:
    /// Where things hang. Flat figures have other places.
    virtual engine::Node* GetBoneObject(Part part);

private:
    void AttachDefaults();
    void DetachDefaults();
    bool AreAllAttached();
    void ShowAttachments(bool visible);
    void HangItem(AttachItem& item);
    bool Remove(std::shared_ptr<AttachItem> item);
    void HangChild(Part part, Child& child);
    void MakeChild(const DisplayAttachInfo& info);
    void LetGo(Part part);
    /// It hangs no more, and stands upright on the ground below.
    void StepDown();
    /// Nobody sees it until it hangs again, or there is nothing to hang on.
    void AwaitSeat(const Child& seat);
    void Note(DisplayObject& parent, Part part);
    int TreeFor(Part part) const;
    bool ShowsItem(const AttachItem& item) const;
    template <class F>
    void ForEachAt(Part part, F&& visit) const;

    Items items_;
    std::map<Part, Child> children_;
    bool isComplete_ = false;                     ///< nothing is on its way
    std::vector<std::pair<Part, int>> defaults_;  ///< of the model that it has now

    std::uint32_t parentHandle_ = 0;
    std::weak_ptr<DisplayObject> parent_;
    Part parentPart_ = Part::eMax_Bone;
    bool awaitsSeat_ = false;
};

}  // namespace object
