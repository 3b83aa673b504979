#pragma once

#include "cutscene/play/CutSceneItem.h"
#include "cutscene/play/DynBindOriginInfo.h"
#include "engine/objects/Value.h"

namespace cutscene {

/// A role: a figure that is made for it, a copy of a player's own, or that one itself.
///
/// A placeholder goes its way until the figure is loaded.
class ObjectSceneItem : public CutSceneItem {
public:
    using CutSceneItem::CutSceneItem;
    ~ObjectSceneItem() override;

protected:
    bool Start(float time) override;

private:
    using DisplayPtr = std::shared_ptr<object::DisplayObject>;
    const ObjectCutSceneData& Role() const { return static_cast<const ObjectCutSceneData&>(item_.data); }

    /// These give none where there is no such figure, which is logged.
    DisplayPtr MakeFigure();
    DisplayPtr FindPlayer(int number) const;
    DisplayPtr CopyPlayer(const DisplayPtr& player);
    bool PlaceRole(const DisplayPtr& figure);
    void OnDisplayCreated(object::DisplayObject& display, int, const engine::Value&);
    void OnCloneCreated(object::DisplayObject& display, int, const engine::Value&);

    bool isBorrowed_ = false;
    std::unique_ptr<DynBindOriginInfo> origin_;    ///< of a borrowed figure
    std::weak_ptr<object::DisplayObject> copied_;  ///< the player's own, of a copy
    engine::Handle<engine::Node> placeholder_;
};

}  // namespace cutscene
