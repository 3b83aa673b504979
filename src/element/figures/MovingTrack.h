#pragma once

#include "element/play/ElementTrack.h"

namespace element {

/// A track that moves, turns or scales its figure. It ends where the figure isn't there when it should begin, or is
/// gone.
class MovingTrack : public ElementTrack {
public:
    using ElementTrack::ElementTrack;

    /// On the ground, or as seen on a flat map. A figure that stands right there keeps its direction.
    static void TurnTo(object::DisplayObject& figure, engine::Vector3 point, bool isFlat = false);

protected:
    /// What the figure is like now. False where there is nothing to do.
    virtual bool Start(const std::shared_ptr<object::DisplayObject>& figure) = 0;
    /// False when it has arrived.
    virtual bool Move(object::DisplayObject& figure, float step) = 0;
    /// Where it was to go, or as it was to be. Only for a figure that has started.
    virtual void PutToEnd(object::DisplayObject& figure) = 0;

    void OnDestroy(bool restore) override;
    /// Riders go with their mount.
    virtual bool MovesMount() const { return false; }

private:
    bool Begin() final;
    bool OnUpdate(float step) final;

    std::shared_ptr<object::DisplayObject> Mover(std::shared_ptr<object::DisplayObject> figure) const;

    bool isMoving_ = false;
};

}  // namespace element
