#pragma once

#include <memory>

#include "object/node/ObjectWrapper.h"
#include "scene/blocks/EntityBlocks.h"

namespace scene {

/// One thing of a 3D map, whether or not its object is there: what the map's file says of it, and what became of it.
class SceneEntity3D {
public:
    /// Of things that belong to no list.
    static constexpr int kNoNumber = -1;

    /// The number is its place among all things of the map. The record outlives it.
    SceneEntity3D(int number, DisplayInfoPtr info, const EntityExtendRecord& record);

    int GetNumber() const { return number_; }
    const render::DisplayInfo& GetInfo() const { return *info_; }
    const EntityExtendRecord& GetRecord() const { return *record_; }

    /// Whether one sees it, once it is there. Triggers switch it. What is hidden when it comes into view isn't loaded.
    void SetDisplayFlag(bool shown);
    bool GetDisplayFlag() const { return isShown_; }

    /// Null while it is out of view. Its node comes some frames later.
    const std::shared_ptr<object::ObjectWrapper>& GetElement() const { return element_; }
    /// It appears some time after that, where the file wants it so.
    void SetElement(std::shared_ptr<object::ObjectWrapper> element);
    /// Whether there is nothing more to wait for.
    bool HasArrived() const {
        return !element_ || element_->IsInited() || element_->HasFailed() || element_->IsDestroyed();
    }

private:
    int number_;
    bool isShown_;
    DisplayInfoPtr info_;
    const EntityExtendRecord* record_;
    std::shared_ptr<object::ObjectWrapper> element_;
};

}  // namespace scene
