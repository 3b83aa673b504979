#pragma once

#include "core/objects/QelmarBehaviour.h"
#include "engine/maths/Geometry.h"

namespace render {

/// The base of what is drawn between two points. Whoever drives the link moves them.
class LinkBehaviourBase : public core::QelmarBehaviour {
    ENGINE_TYPE(LinkBehaviourBase);

public:
    engine::Vector3 srcPos, destPos;  ///< in the world

    void CloneTo(QelmarBehaviour* target) const override;
};

}  // namespace render
