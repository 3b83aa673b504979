#pragma once

#include "object/features/ObjectFeature.h"
#include "object/motion/AnimObjectWrapper.h"

namespace object {

/// Passes animation events on to the model, and to others that shall do the same. A model without animations takes
/// none.
class AnimationEventFeature : public ObjectFeature {
    ENGINE_TYPE(AnimationEventFeature);

public:
    static constexpr FeatureType kSlot = FeatureType::eFT_AnimationEvent;
    using ObjectFeature::ObjectFeature;

    void SetUseAnimationEventTree(bool use, int treeId);
    int GetAnimEventTreeId() const { return node_ ? node_->GetAnimEventTreeId() : 0; }
    /// The trees are loaded, or the model has none.
    bool IsEventTreeReady() const;
    void SetAnimation(int animation);
    void SetEventMode(int mode);
    int GetEventMode() const { return node_ ? node_->GetEventState() : 0; }
    /// Null without a tree, and before the first event.
    const AnimEventLeaf* GetCurAniEventLeaf() const;
    /// 1 while the event can't be interrupted.
    int GetEventLeafState() const { return node_ && node_->GetPlayer() && node_->GetPlayer()->IsLocked(); }
    float GetAnimationProcess() const { return node_ ? node_->GetAnimationProcess() : 0; }

    void PassEvent(std::shared_ptr<AnimEventData> event);
    void ReSetEvent();
    void SetEventTree(std::shared_ptr<AnimEventData> event);
    /// The other one plays the same event, and tells nobody.
    void CopyEventTreeTo(AnimationEventFeature& other) const;

    bool Init() override;
    void SetHandle(std::shared_ptr<MoveObjectWrapper> handle, std::shared_ptr<ModelResInfo> model) override;
    void Deactivate() override;
    void Destroy() override;

private:
    /// Figures that ask for it are shown once they move.
    bool IsAnimationReady();

    std::shared_ptr<AnimObjectWrapper> node_;
    bool waits_ = false;
    std::shared_ptr<AnimEventData> event_;  ///< that plays; none after a reset
};

}  // namespace object
